// Which theme a song is played in, and where it comes from: it loads the theme, puts it on the board and answers what
// others ask about it. A component beside the gameplay scene's controller, which calls StartLoadCosmetic, waits until
// IsThemesReady and then calls ApplyThemes.
//
// Usually the song names its theme (the song's way). A party, the player's choice in the shop or a developer may put
// another in its place, which is then loaded as a background (the background's way; IsLoadCosmetic). A theme that does
// not come gives way to the default one; only when that fails, too, OnError tells the player.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/core/TileSet.h"
#include "gameplay/effects/ChorusVFX.h"
#include "themes/IThemeManager.h"
#include "themes/ThemeProviders.h"
#include "themes/core/IThemeLoader.h"

namespace engine {
class Container;
}
namespace app {
struct Message;
}
namespace gameplay {
class ComboVisualHandler;
class SliceAnim;
class TileOverridedData;
}  // namespace gameplay

namespace themes {

class ChorusASLoader;
class TemplateThemeManager;
class ThemeConfig;
class ThemeController;
class ThemeSelectionLoader;

class IGameplayCosmeticController {
public:
    virtual ~IGameplayCosmeticController() = default;
    // Not started yet; none for a template theme whose template this build does not know.
    virtual Task<Shared<IThemeLoader>> GetThemeLoader(std::string themeId) = 0;
};

class CosmeticController : public Component, public IThemeTapEffectProvider, public IGameplayCosmeticController {
public:
    using LoaderCallback = IThemeLoader::Report;
    static constexpr const char* linkSliceAnim = "gameplay/slice_anim";
    static constexpr const char* THEME_LOCAL = "themes/default";

    Event<const std::string&> OnError;  // with a text for the player
    Event<> OnProgress;
    Event<> OnFinish;
    Event<const Ref<gameplay::SliceAnim>&> OnLoadedSliceAnim;
    Event<> OnThemeApplied;

    Ref<ThemeController> dataTheme;  // as applied
    float themeProgress = 0;         // 0 to 1
    float themeSelectionProgress = 0;
    Ref<SceneObject> themesParent;
    Ref<SceneObject> tranSliceAnim;

    // ---- for the song

    void StartLoadCosmetic();
    void OnParsedMidiCompleted();
    bool IsThemesReady();
    void ApplyThemes();  // in place of the one before
    // The theme's; before them those that the player has equipped in the shop, until a theme is picked in the strip.
    gameplay::TileSet GetTileSet() const;
    Task<Shared<IThemeLoader>> GetThemeLoader(std::string themeId) override;
    bool IsThemeValid(std::string_view name) const;
    static bool IsSupportSliceAnim(std::string_view name);
    const Ref<ThemeController>& GetCurTheme() const { return dataTheme; }
    const Ref<ThemeController>& CurrentTheme() const { return dataTheme; }
    const Ref<SceneObject>& GetThemeParent() const { return themesParent; }
    bool IsLoadCosmetic() const { return _loadCosmetic; }
    void ResetProgress() { themeProgress = themeSelectionProgress = 0; }
    void LoadCosmetic(const std::string& themeId) { LoadBgTheme(themeId); }
    // Gives a background up that has not come within half a minute; at most four times in a row.
    Routine WaitForTimeOut();

    // ---- for the theme shop

    // Exactly one of the first two comes. The theme on the board stays until another is applied.
    void StartLoadThemeFromShop(const std::string& themeId, LoaderCallback onComplete, LoaderCallback onError,
                                LoaderCallback onProgress);
    void ApplyThemesByThemeLoader(const Ref<IThemeLoader>& loader, const std::string& themeId);
    void LoadMoodChangeForTheme(const std::string& themeId);

    // ---- about the theme on the board

    Color GetTapEffectColor(int type) const override;
    Asset<gameplay::GameplayTapEffectConfig> GetTapEffectConfig() const override;
    std::vector<gameplay::TapEffectType> GetExcludedTapEffectTypes() const override;
    Ref<SceneObject> GetEffectGameplayController() const;  // template of the effect of a streak
    Ref<gameplay::ComboVisualHandler> GetComboVisualHandler() const;
    Vector2 GetScoreIngameOffset() const;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<CosmeticController>& t);

private:
    using Loader = Shared<IThemeLoader>;
    struct ShopReports {
        LoaderCallback onComplete, onError, onProgress;
    };

    void EvaluateLoadCosmetic();
    Task<> ReadEquippedTiles();
    Ref<SceneObject> Copy(const Ref<SceneObject>& original, const Ref<SceneObject>& parent) const;
    Asset<ThemeConfig> Config() const;
    Ref<IThemeTapEffectProvider> TapEffects() const;

    Routine LoadTheme();
    void LoadThemeDefault(bool isFromError);
    void LoadThemeWith(Shared<IThemeLoader> loader);
    void LoadTheme_OnComplete(const Ref<IThemeLoader>& loader);
    void LoadTheme_OnError(const Ref<IThemeLoader>& loader);
    void LoadTheme_OnProgress(const Ref<IThemeLoader>& loader);

    void LoadCosmetic();
    bool LoadCosmeticShop();
    void LoadBgTheme(const std::string& themeId);
    Routine StartWithPictures(Loader background);
    void LoadCosmetic_OnComplete(const Ref<IThemeLoader>& loader);
    void LoadCosmetic_OnError(const Ref<IThemeLoader>& loader);
    void LoadCosmetic_OnProgress(const Ref<IThemeLoader>& loader);

    Routine LoadForShop(std::string themeId, ShopReports reports);
    Loader TakeFromShop(const Ref<IThemeLoader>& loader);

    void PutOn(const Asset<Template>& theme);
    void LoadSliceAnim(std::string themeId);
    void ShowSliceAnim(const Asset<Template>& loaded);

    void OnMoodChange(const app::Message& message);
    void OnCreativeThemeChange(const app::Message& message);
    void OnGameplayEndlessStart(const app::Message& message);
    bool IsChorusWanted(bool asBackground) const;
    void ChorusProgress(int moodIndex);
    void LoadChorus(const Ref<ThemeController>& theme);
    void LoadChorus(gameplay::ChorusVFXId chorusId);
    void OnLoadChorusError(gameplay::ChorusVFXId chorusId, const std::string& error);
    void OnLoadChorusComplete(gameplay::ChorusVFXId chorusId, const Asset<Template>& loaded);
    void SetUpTile(int loop);
    void ClearCurrentChorus();

    Ref<Container> _resolver;
    Ref<TemplateThemeManager> _templateThemeManager;
    Ref<ThemeSelectionLoader> themeSelectionLoader;
    Ref<IThemeManager> _themeManager;
    Ref<IThemeMoodProvider> _themeMoodProvider;

    bool _loadCosmetic = false;
    Loader _bgTheme;
    Loader _themeLoader;
    bool isLoaderOnItsWay = false;
    std::vector<Loader> shopLoaders;
    ShopReports shopReports;  // of a background that the shop has asked for
    float timer = 0;          // seconds
    int counterReload = 0;

    Asset<Template> appliedTheme;  // its tiles are copied while a song is played
    Asset<Template> themeOfEquippedTiles;
    Ref<gameplay::SliceAnim> _dataSliceAnim;
    Ref<SceneObject> _dataMoodChange;

    bool _status = false;  // the chorus is played
    Ref<SceneObject> _moodFever;
    Ref<gameplay::ChorusVFX> _chorusDefault;
    Ref<gameplay::ChorusVFX> _currentChorus;
    Dictionary<gameplay::ChorusVFXId, Ref<gameplay::ChorusVFX>> _chorusLoaded;
    Shared<ChorusASLoader> chorusLoader;
    Shared<gameplay::TileOverridedData> tileOverrideAdded;
};

}  // namespace themes
