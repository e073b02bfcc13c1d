// A theme on the board: the background with a picture for each mood, the lines between the lanes, and the tiles. It is
// the root of a template; the cosmetic controller puts one copy of the chosen theme under the board's camera. Messages
// drive it: MoodChange brings another background, FeverModeColor tints it, SyncLineChanged moves the hit line. When the
// background has changed it announces ChangeSprite and MoodColorChange, which tiles and effects follow.
//
// Kinds of themes override what they do otherwise. Whatever a template lacks is passed over.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/core/TileSet.h"
#include "gameplay/effects/ChorusVFX.h"
#include "themes/core/ThemeConfig.h"

namespace engine {
class ClipPlayer;
class Container;
}  // namespace engine
namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app
namespace songs {
class ConfigSongPackItem;
}
namespace navigation {
class ScaleToFill;
class VisualState;
}  // namespace navigation

namespace themes {

class ThemeController : public Component {
public:
    static constexpr const char* BG_MAIN = "bgMain";
    static constexpr const char* PERFECT_AREA = "PerfectArea";

    // Where players choose among themes: how wide the view is that the new one fills.
    [[clang::no_destroy]] static inline Event<float> OnSetupThemeComplese;
    [[clang::no_destroy]] static inline Event<const songs::ConfigSongPackItem&, std::string> OnTrialFinished;

    bool isDark = false;
    std::vector<Ref<gameplay::TileBase>> tiles;  // templates
    Ref<gameplay::TileStart> tileStart;          // likewise
    Ref<SpriteRenderer> spriteLose;
    Asset<Sprite> icon;
    bool canSwitchTileSet = true;
    bool isSelectTheme = false;
    gameplay::ChorusVFXId chorusId = gameplay::ChorusVFXId::Default;
    bool usingChorusTile = false;

    Ref<SpriteRenderer> bgSprite;  // else the child "bgMain" of `scale`
    std::vector<Asset<Sprite>> moodChangeBgs;
    std::vector<int> mapIndexForBg{0, 1, 2, 3, 4};  // from a mood to its background
    float timeChangeBg = 0.1f;                      // seconds from the message to the change
    Ref<navigation::ScaleToFill> scale;             // makes the background fill the view
    Ref<SceneObject> perfectImg;                    // the hit line, until a PerfectArea takes its place
    Ref<SpriteRenderer> perfectSpriteRenderer;      // these three are for kinds of themes
    Ref<ClipPlayer> perfectAnimation;
    Vector3 size{0.01041667f, 0.01041667f, 0.01041667f};
    Ref<navigation::VisualState> stateEffect;
    Ref<SceneObject> customMoodObject;  // template
    Asset<themes::ThemeConfig> _themeConfig;

    // Copied between the lanes. The original is part of the theme and lies where nobody sees it.
    Ref<SceneObject> laneLine;
    std::vector<Ref<SceneObject>> normalLine;
    std::vector<Ref<SceneObject>> feverLine;  // change places with the normal ones in fever,
    bool shouldSwitchLine = false;            // where this is set

    Ref<SceneObject> snowLayer;
    Ref<SceneObject> snowflake;          // copied onto
    Ref<SceneObject> perfectLineObject;  // this

    const gameplay::TileSet& GetTileSet();  // made at the first call
    bool IsFullBackground() const { return moodChangeBgs.size() > 4; }
    const Asset<themes::ThemeConfig>& ThemeConfig() const { return _themeConfig; }
    void ChangeMoodColor(int index);
    void SetupMoodChangeColors();
    bool IsLaneSeparatorsHidden() const;

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

    virtual void OnReplay(const app::ReplaySignal& signal);
    virtual void OnSyncLineChanged(const app::Message& message);
    virtual void OnChangeActionPhase(const app::Message&) {}
    virtual void ShowBlurBG(Callback<> done) { done(); }
    virtual void OnMoodChange(const app::Message& message);
    virtual void ChangeBgMainSprite(int index);  // the index of a mood
    virtual int ValidateMoodIndex(int index) const;
    virtual const std::vector<Asset<Sprite>>& GetBackgroundSprites() const { return moodChangeBgs; }
    virtual void ReplacePerfectAreaVisual();
    virtual void InitThemeVisual();
    virtual Routine DelayChangeBG(float seconds, int index);

    static void Describe(TypeBuilder<ThemeController>& t);

protected:
    void AnnounceBackground(int index);              // tells tiles and effects which one is shown
    int MapMood(int mood, std::size_t count) const;  // to one of so many backgrounds

    Ref<app::SignalBus> _signalBus;
    Ref<Container> _resolver;
    float fadeOutDuration = 1;

private:
    app::MessageBus::Listeners Listeners();
    Ref<SceneObject> Copy(const Ref<SceneObject>& original, const Ref<SceneObject>& parent) const;
    void MakeLines(std::vector<Ref<SceneObject>>& lines, const Ref<SceneObject>& original);
    void PlaceLines();
    void FitBackground();
    void MakeFeverLines();
    void LetItSnow();
    void OnFeverModeActivate(const app::Message& message);
    void OnCreativeThemeChange(const app::Message& message);

    std::optional<gameplay::TileSet> tileSet;
    std::vector<Color> _moodChangeColors;
    Asset<Sprite> _spriteBgInitial;
};

}  // namespace themes
