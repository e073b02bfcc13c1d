// Which theme a song is played in, and where it comes from: it loads the theme, puts it on the board and answers what
// others ask about it. A component beside the gameplay scene's controller.
// A face: there is no theme, and that is ready at once.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/core/TileSet.h"
#include "themes/IThemeManager.h"
#include "themes/ThemeProviders.h"

namespace gameplay {
class SliceAnim;
}

namespace themes {

class IThemeLoader;
class ThemeController;

class CosmeticController : public Component, public IThemeTapEffectProvider {
public:
    using LoaderCallback = Callback<Ref<IThemeLoader>>;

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

    void StartLoadCosmetic();
    void OnParsedMidiCompleted() {}
    bool IsThemesReady() const;
    void ApplyThemes();
    gameplay::TileSet GetTileSet() const;
    static bool IsThemeValid(const std::string& name);
    const Ref<ThemeController>& GetCurTheme() const { return dataTheme; }
    bool IsLoadCosmetic() const { return false; }

    // From the theme shop.
    void StartLoadThemeFromShop(const std::string& themeId, LoaderCallback onComplete, LoaderCallback onError,
                                LoaderCallback onProgress);
    void ApplyThemesByThemeLoader(const Ref<IThemeLoader>& loader, const std::string& themeId);
    void LoadMoodChangeForTheme(const std::string& themeId);

    Color GetTapEffectColor(int type) const override;
    Asset<gameplay::GameplayTapEffectConfig> GetTapEffectConfig() const override;
    std::vector<gameplay::TapEffectType> GetExcludedTapEffectTypes() const override;
    Vector2 GetScoreIngameOffset() const;

    static void Describe(TypeBuilder<CosmeticController>& t);

private:
    Ref<IThemeTapEffectProvider> TapEffects() const;
};

}  // namespace themes
