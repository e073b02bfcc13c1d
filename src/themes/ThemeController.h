// A theme on the board: the background with a picture for each mood, the lines between the lanes, and the tiles. It is
// the root of a template; the cosmetic controller makes one instance of the chosen theme. Kinds of themes override
// what they do otherwise.
// A face: it hands out its tiles; background and lines come later.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/core/TileSet.h"
#include "gameplay/effects/ChorusVFX.h"
#include "themes/ThemeConfig.h"

namespace app {
class SignalBus;
struct Message;
struct ReplaySignal;
}  // namespace app
namespace navigation {
class ScaleToFill;
}

namespace themes {

class ThemeController : public Component {
public:
    static constexpr const char* BG_MAIN = "bgMain";
    static constexpr const char* PERFECT_AREA = "PerfectArea";

    bool isDark = false;
    std::vector<Ref<gameplay::TileBase>> tiles;  // templates
    Ref<gameplay::TileStart> tileStart;          // likewise
    Ref<SpriteRenderer> spriteLose;
    Asset<Sprite> icon;
    bool canSwitchTileSet = true;
    bool isSelectTheme = false;
    gameplay::ChorusVFXId chorusId = gameplay::ChorusVFXId::Default;
    bool usingChorusTile = false;

    Ref<SpriteRenderer> bgSprite;
    std::vector<Asset<Sprite>> moodChangeBgs;
    std::vector<int> mapIndexForBg{0, 1, 2, 3, 4};  // from a mood to its background
    float timeChangeBg = 0.1f;                      // seconds from the message to the change
    Ref<navigation::ScaleToFill> scale;
    Ref<SceneObject> perfectImg;
    Ref<SceneObject> laneLine;  // copied between the lanes
    std::vector<Ref<SceneObject>> normalLine;
    std::vector<Ref<SceneObject>> feverLine;
    bool shouldSwitchLine = false;
    Ref<SceneObject> customMoodObject;
    Asset<themes::ThemeConfig> _themeConfig;

    const gameplay::TileSet& GetTileSet();  // made at the first call
    bool IsFullBackground() const { return moodChangeBgs.size() > 4; }
    const Asset<themes::ThemeConfig>& ThemeConfig() const { return _themeConfig; }
    void ChangeMoodColor(int index);
    void SetupMoodChangeColors();
    bool IsLaneSeparatorsHidden() const;

    virtual void OnReplay(const app::ReplaySignal& signal);
    virtual void OnSyncLineChanged(const app::Message& message);
    virtual void OnChangeActionPhase(const app::Message& message);
    virtual void ShowBlurBG(Callback<> done) { done(); }
    virtual void OnMoodChange(const app::Message& message);
    virtual void ChangeBgMainSprite(int index);
    virtual int ValidateMoodIndex(int index) const;
    virtual const std::vector<Asset<Sprite>>& GetBackgroundSprites() const { return moodChangeBgs; }
    virtual void ReplacePerfectAreaVisual();
    virtual void InitThemeVisual();
    virtual Routine DelayChangeBG(float seconds, int index);

    static void Describe(TypeBuilder<ThemeController>& t);

protected:
    Ref<app::SignalBus> _signalBus;
    float fadeOutDuration = 1;

private:
    std::optional<gameplay::TileSet> tileSet;
    std::vector<Color> _moodChangeColors;
    Asset<Sprite> _spriteBgInitial;
};

}  // namespace themes
