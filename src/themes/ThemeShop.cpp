/*
 * Builds the strip of themes, loads the one that is tapped and keeps the id of the selected theme
 * for the whole game. OnStart filters and orders the ids into items, and the list asks for each
 * cell by index. A tap goes through StartLoadTheme to the cosmetic controller, whose callbacks
 * report progress and end in OnLoadComplete or OnLoadError. One load runs at a time, guarded by
 * waitingLoadingTheme, and EndLoading lifts that guard on either way out.
 */
#include "themes/ThemeShop.h"

#include "analytics/AnalyticsHelper.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/scene/Assets.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/session/GlobalService.h"
#include "themes/ThemeUtils.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeController.h"
#include "themes/moods/DynamicBackgroundGroup.h"
#include "themes/shop/StripList.h"
#include "themes/shop/ThemeLists.h"
#include "themes/shop/ThemeShopItem.h"
#include "themes/templates/TemplateThemeManager.h"

namespace themes {

namespace {

// Empty means not built yet; the first call of themesForFree or defaultThemes fills its list.
Static<ThemeShop::Ids> freeThemeIds, defaultThemePaths;

std::string DefaultThemeId() {
    const auto id = app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme();
    return id.empty() ? "DEFAULT" : id;
}

bool Lists(const auto& ids, std::string_view id) { return std::ranges::find(ids, id) != std::end(ids); }

}  // namespace

// GetDisplayableThemes also removes ids from this shared list, so it can shrink during the run.
Static<ThemeShop::Ids> ThemeShop::themesToUnlock{Ids(std::begin(BuiltInThemeOrder), std::end(BuiltInThemeOrder))};

const ThemeShop::Ids& ThemeShop::themesForFree() {
    // Built on demand because the default id comes from the game config, which has to be there by
    // then. A default that changes later is not picked up.
    if (freeThemeIds->empty()) freeThemeIds = Ids{DefaultThemeId(), "NEW_DEFAULT_NO_BG"};
    return *freeThemeIds;
}

const ThemeShop::Ids& ThemeShop::defaultThemes() {
    // The configured theme comes first as a lower-case path. With the default id "DEFAULT" that is
    // "themes/default", which then stands in the list twice.
    if (defaultThemePaths->empty())
        defaultThemePaths = Ids{"themes/" + Lower(DefaultThemeId()), "themes/default", "moodchanges/default",
                                "themes/mooddefault", "themes/new_gameplay_element"};
    return *defaultThemePaths;
}

// The answer does not depend on the id; the free list only decides whether the unlock is also
// written to the settings.
bool ThemeShop::IsThemeUnlocked(const std::string& themeId) {
    if (Lists(themesForFree(), themeId)) SaveThemeLocally(themeId);
    return true;
}

// Cells ask each time they scroll into view, so the disk is only written when that changes something.
void ThemeShop::SaveThemeLocally(const std::string& themeId) {
    const auto key = themeId + "_Unlocked";
    if (Settings::GetInt(key) == 1) return;
    Settings::SetInt(key, 1);
    Settings::Flush();
}

ThemeShopItemState ThemeShop::GetStateThemeItem(const std::string& themeId) const {
    return IsThemeUnlocked(themeId) ? ThemeShopItemState::UNLOCKED : ThemeShopItemState::NONE;
}

// --- the strip

void ThemeShop::OnEnable() {
    if (startTile) startTile->Object()->SetActive(false);
}

void ThemeShop::OnStart() {
    // Without a list no items are made. IndexOf then gives -1, and StartLoadTheme returns before
    // it touches the list.
    if (!mLoopListView) return;
    // The items must exist before SetUp, which takes their number.
    InitThemeItemData();
    mLoopListView->SetUp(static_cast<int>(themeShopItemsAll.size()), {this, &ThemeShop::OnGetItemByIndex});
}

bool ThemeShop::IsTemplateTheme(const std::string& themeId) const {
    return _templateThemeManager && _templateThemeManager->IsTemplateTheme(themeId);
}

ThemeShop::Ids ThemeShop::GetDisplayableThemes() const {
    // This erases from the static list itself although the method is const: an id the controller
    // rejects is gone for later calls too.
    if (_CosmeticController)
        std::erase_if(*themesToUnlock, [&](const std::string& id) { return !_CosmeticController->IsThemeValid(id); });
    const auto& flag = app::Singleton::FeatureConfig()->ExcludedThemes;
    if (!flag.IsEnabled()) return *themesToUnlock;
    const auto excluded = flag.Config();
    auto shown = excluded.FilterExcludedThemes(*themesToUnlock);
    // The strip is never empty through exclusion: the default theme remains.
    if (shown.empty()) return {DefaultThemeId()};
    // The selected and the default theme are offered even when excluded, at the end. If the filter
    // leaves A, and B is selected and excluded while A is the default, the result is A, B. An id
    // that is absent for another reason is not added.
    for (const auto& id : {*themeSelected, DefaultThemeId()})
        if (!id.empty() && excluded.IsThemeExcluded(id) && !Lists(shown, id)) shown.push_back(id);
    return shown;
}

void ThemeShop::InitThemeItemData() {
    const auto& packaged = app::Singleton::GameConfigManager()->GameInfo()->CachedThemesInfo();
    for (const auto& id : GetDisplayableThemes()) {
        const bool isTemplate = IsTemplateTheme(id), isSelected = id == *themeSelected;
        // Skips ids already in the strip. While the order is still the built-in one, an id also
        // has to be a template theme, the selected one or packaged with the game.
        if (IndexOf(id) >= 0 || !(*isOrderListed || isTemplate || isSelected || packaged.Has(id))) continue;
        themeShopItemsAll.push_back(MakeShared<ThemeShopItemData>(
            ThemeShopItemData{.themeId = id,
                              .state = GetStateThemeItem(id),
                              .OnClick = {this, &ThemeShop::ThemeShopItemData_OnClick},
                              .isSelected = isSelected,
                              .coverUrl = isTemplate ? _templateThemeManager->GetTemplateThemeCoverUrl(id) : ""}));
    }
    // When the configured action phase theme is a country theme, all country themes move to the
    // front. The partition is stable, so the order within both groups stays.
    if (Lists(CountryThemes, player::GlobalService::Instance()->actionPhaseThemes))
        std::ranges::stable_partition(themeShopItemsAll,
                                      [](const auto& item) { return Lists(CountryThemes, item->themeId); });
    // Done last so that the selected theme beats the country themes. From A, B, C with C a country
    // theme and B selected, the first step gives C, A, B and this one B, C, A.
    std::ranges::stable_partition(themeShopItemsAll, [](const auto& item) { return item->isSelected; });
}

int ThemeShop::IndexOf(const std::string& themeId) const {
    const auto found = std::ranges::find(themeShopItemsAll, themeId, [](const auto& item) { return item->themeId; });
    return found == themeShopItemsAll.end() ? -1 : static_cast<int>(found - themeShopItemsAll.begin());
}

void ThemeShop::OnGetItemByIndex(Ref<SceneObject> cell, int index) {
    const auto& item = themeShopItemsAll[static_cast<std::size_t>(index)];
    // State and selection are read anew for each cell shown, since the item may have been made
    // before another theme was chosen.
    item->state = GetStateThemeItem(item->themeId);
    item->isSelected = item->themeId == *themeSelected;
    cell->GetInChildren<ThemeShopItem>(true)->Init(item);
}

void ThemeShop::RefreshSongDataItem() const {
    if (mLoopListView) mLoopListView->RefreshShown();
}

void ThemeShop::BackToStart() const { mLoopListView->GlideToStart(0.5f); }

// --- one is chosen

void ThemeShop::ThemeShopItemData_OnClick(Ref<ThemeShopItem> cell) {
    // A tap on the theme that is already on does nothing.
    if (cell->ThemeID() != *themeSelected) StartLoadTheme(cell->ThemeID());
}

void ThemeShop::StartLoadTheme(const std::string& themeId) {
    const int index = IndexOf(themeId);
    if (waitingLoadingTheme || index < 0) return;
    themeShopItemIsLoading = themeShopItemsAll[static_cast<std::size_t>(index)];
    // Item and flag are set before the controller is called, so a callback that comes at once
    // finds them in place.
    themeShopItemIsLoading->isLoading = waitingLoadingTheme = true;
    themeShopItemIsLoading->progress = 0;
    mLoopListView->Refresh(index);
    Show(_loadingTheme, true);
    _CosmeticController->StartLoadThemeFromShop(themeShopItemIsLoading->themeId, {this, &ThemeShop::OnLoadComplete},
                                                {this, &ThemeShop::OnLoadError}, {this, &ThemeShop::OnLoadProgress});
}

void ThemeShop::OnLoadProgress(const Ref<IThemeLoader>& loader) {
    themeShopItemIsLoading->progress = loader->Progress();
    mLoopListView->Refresh(IndexOf(themeShopItemIsLoading->themeId));
}

// Needed on every way out of a load; until it has run, StartLoadTheme ignores all requests.
void ThemeShop::EndLoading() {
    themeShopItemIsLoading->isLoading = waitingLoadingTheme = false;
    Show(_loadingTheme, false);
    RefreshSongDataItem();
}

// The strip is hidden from the start of the run on, also while that stands still after a loss.
void ThemeShop::OnLoadComplete(const Ref<IThemeLoader>& loader) {
    const auto core = gameplay::GamePlayCore::Instance();
    // If the run has begun or the strip is hidden by now, the loaded theme is dropped and the
    // selection stays as it was.
    if (!core || core->isPlaying || !Object()->IsActive()) return EndLoading();
    const auto themeId = themeShopItemIsLoading->themeId;
    // Set before EndLoading, whose refresh then already marks the new theme as selected.
    themeSelected = themeId;
    EndLoading();
    _CosmeticController->ApplyThemesByThemeLoader(loader, themeId);
    _CosmeticController->LoadMoodChangeForTheme(themeId);
    // Comes after the theme is applied, so that the tiles are taken from the new one.
    core->ReloadTileSet();
    LogPreview(themeId, true);
    OnThemeLoaded.Raise();
}

void ThemeShop::OnLoadError(const Ref<IThemeLoader>&) {
    // The id is copied because the retry below puts another item in themeShopItemIsLoading.
    const auto failed = themeShopItemIsLoading->themeId;
    EndLoading();
    LogPreview(failed, false);
    // EndLoading has to run before this, or the request would be ignored. A failure of the default
    // theme itself is not retried, which keeps this from going round forever.
    if (failed != DefaultThemeId()) StartLoadTheme(DefaultThemeId());
}

void ThemeShop::LogPreview(const std::string& themeId, bool success) const {
    // The position is counted from 1; an id that is not in the strip gives -1 + 1 = 0.
    analytics::AnalyticsHelper::LogThemePreviewEvent(themeId, IndexOf(themeId) + 1, "free", "action_phase", success);
}

// --- about the theme on the board

bool ThemeShop::IsNotUsingDefaultMoodChange(const std::string& themeId) const {
    return Lists(ThemesWithOwnMoodChange, themeId);
}

bool ThemeShop::IsDynamicBackgroundTheme() const {
    const auto theme = _CosmeticController ? _CosmeticController->GetCurTheme() : nullptr;
    if (!theme) return false;
    // The exchange remembers the theme and returns the one before, so the children are searched
    // only when the theme has changed. Otherwise the stored answer is used.
    if (std::exchange(_lastCheckedTheme, theme) != theme)
        _isCurrentThemeUIBackground = theme->Object()->GetInChildren<DynamicBackgroundGroup>(true) != nullptr;
    return _isCurrentThemeUIBackground;
}

Ref<SceneObject> ThemeShop::GetThemeMoodObject() const {
    moodDefault = Assets::Load<Template>("themes/" + ThemeUtils::GetMoodObjectName("DEFAULT"));
    // Checked before the theme is asked, so a missing default throws even when the theme has a
    // mood object of its own.
    if (!moodDefault) throw std::runtime_error("Default mood object not found in Resources/themes/moodDefault");
    const auto theme = _CosmeticController ? _CosmeticController->GetCurTheme() : nullptr;
    return theme && theme->customMoodObject ? theme->customMoodObject : moodDefault->Root();
}

void ThemeShop::Describe(TypeBuilder<ThemeShop>& t) {
    t.Base<Component>();
    t.Fields<&ThemeShop::mLoopListView, &ThemeShop::_loadingTheme, &ThemeShop::startTile>();
    t.Operation<&ThemeShop::BackToStart>();
    t.InjectOptional<&ThemeShop::_CosmeticController>();
    t.InjectOptional<&ThemeShop::_templateThemeManager>();
}
REGISTER_COMPONENT(ThemeShop);

}  // namespace themes
