/*
 * Describes the settings of menus, lists and prompts to TypeBuilder and answers the few questions
 * that take more than reading a field. GetOrder and CheckCountryShowBannerDay0 work only from the
 * record they are called on, so their answers follow whatever was last read into it.
 * linkUpdateGame uses none of its record's fields and asks the game's GameConfigManager instead.
 */
#include "config/remote/MenuConfig.h"

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace config {

void RatingModel::Describe(TypeBuilder<RatingModel>& t) {
    t.Fields<&RatingModel::fist_show, &RatingModel::re_open_after>();
}

void ForceUpdateConfig::Describe(TypeBuilder<ForceUpdateConfig>& t) {
    t.Fields<&ForceUpdateConfig::isForceLogin, &ForceUpdateConfig::versionCodeForce, &ForceUpdateConfig::canCloseLogin,
             &ForceUpdateConfig::canCloseForceUpdate, &ForceUpdateConfig::exceptBundleId,
             &ForceUpdateConfig::timesSongPlayedShowPopup>();
}

void RequireUpdateConfig::Describe(TypeBuilder<RequireUpdateConfig>& t) {
    t.Fields<&RequireUpdateConfig::forceVersion, &RequireUpdateConfig::optionalVersion,
             &RequireUpdateConfig::forceSpecificVersions, &RequireUpdateConfig::maxShow,
             &RequireUpdateConfig::showPerSession, &RequireUpdateConfig::showPerDay>();
}

void LoadingIconConfig::Describe(TypeBuilder<LoadingIconConfig>& t) {
    t.Fields<&LoadingIconConfig::label, &LoadingIconConfig::imageUrl>();
}

void LoadingScreenConfig::Describe(TypeBuilder<LoadingScreenConfig>& t) { t.Field<&LoadingScreenConfig::icons>(); }

void AssetBundleConfig::Describe(TypeBuilder<AssetBundleConfig>& t) {
    t.Fields<&AssetBundleConfig::loadSongAndThemeInParallel, &AssetBundleConfig::preloadDefaultTheme,
             &AssetBundleConfig::preloadManifest, &AssetBundleConfig::delayLoadAlbumImage,
             &AssetBundleConfig::lowerAlbumImagePriority, &AssetBundleConfig::manifestTimeout>();
}

void ThemeShopConfig::Describe(TypeBuilder<ThemeShopConfig>& t) {
    t.Fields<&ThemeShopConfig::themeShopEnable, &ThemeShopConfig::useTapToStartTile>();
}

int GenreConfigInfo::GetOrder(int Pos) const {
    const auto parts = Split(order, '|');
    // Only place 1 looks at the second part, and only if there is one; place 0 leaves this empty
    // and takes the first part below.
    const auto second = Pos == 1 && parts.size() > 1 ? ParseInt(parts[1]) : std::nullopt;
    // A second part that is missing or no number falls back to the first, and a first that is no
    // number gives 1000. So "2|9" gives 2 for place 0 and 9 for place 1, "2" gives 2 for both,
    // "2|x" gives 2 for place 1, and "x" gives 1000.
    return second ? *second : ParseInt(parts[0]).value_or(1000);
}

void GenreConfigInfo::Describe(TypeBuilder<GenreConfigInfo>& t) {
    t.Fields<&GenreConfigInfo::genre, &GenreConfigInfo::coverPath, &GenreConfigInfo::iconPath,
             &GenreConfigInfo::iconrectPath, &GenreConfigInfo::songCover, &GenreConfigInfo::order,
             &GenreConfigInfo::name>();
}

void GenreConfig::Describe(TypeBuilder<GenreConfig>& t) {
    t.Fields<&GenreConfig::genre_song_url, &GenreConfig::genreInfos>();
}

void DiscoveryCateModel::Describe(TypeBuilder<DiscoveryCateModel>& t) {
    t.Fields<&DiscoveryCateModel::id, &DiscoveryCateModel::name, &DiscoveryCateModel::localized,
             &DiscoveryCateModel::pos, &DiscoveryCateModel::limit, &DiscoveryCateModel::packid>();
}

void Layout2020Config::Describe(TypeBuilder<Layout2020Config>& t) {
    t.Fields<&Layout2020Config::enable, &Layout2020Config::data>();
}

void GameSpinoffConfig::Describe(TypeBuilder<GameSpinoffConfig>& t) {
    t.Fields<&GameSpinoffConfig::ISAdsInterval, &GameSpinoffConfig::me_start15_ads, &GameSpinoffConfig::tutorialsongIds,
             &GameSpinoffConfig::limitTimePush, &GameSpinoffConfig::backToResultScreenWhenTimeOutEndlessMode,
             &GameSpinoffConfig::countryEnableBannerDay0>();
}

std::string ForceUpdateConfig::linkUpdateGame() const {
    // GameConfigManager and its GameInfo must exist by the time this is called, so it can't serve
    // while the settings are still being set up.
    const auto& page = app::Singleton::GameConfigManager()->GameInfo()->AppStoreUrl();
    // A page from GameInfo wins; the built-in store address is used only when that page is empty.
    return page.empty() ? app::ServiceAddress("store", "/store/apps/details?id=com.vek.pianotessaro") : page;
}

bool GameSpinoffConfig::CheckCountryShowBannerDay0(std::string_view countryCode) const {
    // Only the code passed in is lowered, not the list: "VN" matches an entry "vn", but no code
    // matches an entry "VN". The count turns into true from one match on, so duplicates do no
    // harm, and an empty list gives false for every country.
    return std::ranges::count(countryEnableBannerDay0, Lower(countryCode));
}

}  // namespace config
