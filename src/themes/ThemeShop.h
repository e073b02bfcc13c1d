// A strip of themes on the water while a song waits: a tap on one puts it on at once, for this run. Its statics tell
// the whole game which theme is on and which are offered. It is also the scene's theme manager, which works while the
// strip is hidden, or has no list at all.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "themes/IThemeManager.h"

namespace gameplay {
class TileStart;
}

namespace themes {

class CosmeticController;
class IThemeLoader;
class StripList;
class TemplateThemeManager;
class ThemeController;
class ThemeShopItem;
struct ThemeShopItemData;
enum class ThemeShopItemState : int;

class ThemeShop : public Component, public IThemeManager, public IThemeMoodProvider {
public:
    using Ids = std::vector<std::string>;

    static inline Static<std::string> themeSelected;  // the id of the theme on the board
    static Static<Ids> themesToUnlock;                // the order of the strip, before it is filtered
    // A list has replaced the built-in order, of which this game has only some themes. Until then the others are not
    // offered.
    static inline Static<bool> isOrderListed;
    static const Ids& themesForFree();
    // Paths of the themes that come with the game, the default one first.
    static const Ids& defaultThemes();
    static bool IsThemeUnlocked(const std::string& themeId);  // all are
    static void SaveThemeLocally(const std::string& themeId);

    Event<> OnThemeLoaded;               // a chosen theme is on
    Ref<gameplay::TileStart> startTile;  // the scene may take it in place of the theme's

    ThemeShopItemState GetStateThemeItem(const std::string& themeId) const;
    Ids GetDisplayableThemes() const;
    const std::vector<Shared<ThemeShopItemData>>& Items() const { return themeShopItemsAll; }
    void StartLoadTheme(const std::string& themeId);  // ignored while another loads, and for what is not in the strip
    bool CanLoadTheme() const { return !waitingLoadingTheme; }
    void RefreshSongDataItem() const;
    void BackToStart() const;
    void Hide() { Object()->SetActive(false); }

    std::string GetCurrentThemeID() const override { return themeSelected; }
    bool IsNotUsingDefaultMoodChange(const std::string& themeId) const override;
    bool IsDynamicBackgroundTheme() const override;
    Ref<SceneObject> GetThemeMoodObject() const override;  // throws when the game's own is missing

    void OnEnable() override;
    void OnStart() override;
    static void Describe(TypeBuilder<ThemeShop>& t);

private:
    void InitThemeItemData();
    bool IsTemplateTheme(const std::string& themeId) const;
    int IndexOf(const std::string& themeId) const;  // -1: not in the strip
    void OnGetItemByIndex(Ref<SceneObject> cell, int index);
    void ThemeShopItemData_OnClick(Ref<ThemeShopItem> cell);
    void OnLoadProgress(const Ref<IThemeLoader>& loader);
    void OnLoadComplete(const Ref<IThemeLoader>& loader);
    void OnLoadError(const Ref<IThemeLoader>& loader);
    void EndLoading();
    void LogPreview(const std::string& themeId, bool success) const;

    Ref<StripList> mLoopListView;
    Ref<SceneObject> _loadingTheme;
    Ref<CosmeticController> _CosmeticController;
    Ref<TemplateThemeManager> _templateThemeManager;  // may be none

    std::vector<Shared<ThemeShopItemData>> themeShopItemsAll;
    Shared<ThemeShopItemData> themeShopItemIsLoading;  // or the last one that was
    bool waitingLoadingTheme = false;

    mutable Asset<Template> moodDefault;
    mutable Ref<ThemeController> _lastCheckedTheme;
    mutable bool _isCurrentThemeUIBackground = false;
};

}  // namespace themes
