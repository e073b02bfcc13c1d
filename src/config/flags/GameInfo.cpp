/*
 * Makes the packaged game information loadable by naming its fields to the type description, and
 * works out the two answers that are more than a stored field: the default theme and the avatar
 * sets on offer. Both are computed on each call from the tables as they stand at that moment, so
 * nothing has to be refreshed after loading or after a change of theme.
 */
#include "config/flags/GameInfo.h"

#include "engine/draw/Sprite.h"
#include "engine/sound/AudioClip.h"

namespace config {

void Describe(EnumBuilder<UserAvatarSet>& e) {
    using enum UserAvatarSet;
    e.Values<Default, DozuvEdo, ZOD, Roblox, ZOD_CHIBI>();
}

void MaxAdInfo::Describe(TypeBuilder<MaxAdInfo>& t) {
    using M = MaxAdInfo;
    t.Fields<&M::InterstitialAdUnitId, &M::RewardedAdUnitId, &M::BannerAdUnitId, &M::AppOpenAdUnitId>();
}

void AvatarSetData::Describe(TypeBuilder<AvatarSetData>& t) { t.Field<&AvatarSetData::Prefix>(); }

std::string GameInfo::DefaultTheme() const {
    // A theme set through SetDefaultTheme wins over the table, even when the table lacks it or has
    // it as false.
    if (!_defaultTheme.empty()) return _defaultTheme;
    std::string last;
    // The loop runs to the end on purpose, so that the last enabled theme wins: A true, B true, C
    // false gives B. With none enabled the result is an empty string.
    for (const auto& [theme, isEnabled] : _cachedThemesInfo)
        if (isEnabled) last = theme;
    return last;
}

std::vector<UserAvatarSet> GameInfo::ListAvatarSets() const {
    std::vector<UserAvatarSet> sets;
    for (const auto& [set, data] : _listAvatarSets) sets.push_back(set);
    // Without a table the single configured set is the whole list, and a value still at the enum's
    // zero becomes Default. Callers can therefore take the first element without a check.
    if (sets.empty()) sets.push_back(_avatarSet == UserAvatarSet() ? UserAvatarSet::Default : _avatarSet);
    return sets;
}

void GameInfo::Describe(TypeBuilder<GameInfo>& t) {
    using G = GameInfo;
    t.Base<app::kit::GameInfo>();
    t.Fields<&G::_appStoreUrl, &G::_privacyUrl, &G::_termOfServiceUrl, &G::_profileLeaderboardId>();
    t.Fields<&G::_ironSourceAppKey, &G::_ironSourceInterstitialAdUnitId, &G::_appsFlyerAppId, &G::_appsFlyerDevKey,
             &G::_isAdMobTestModeEnabled, &G::_appOpenAdKey, &G::_interstitialAdKey, &G::_maxAdInfo>();
    t.Fields<&G::_facebookAppName, &G::_facebookAppID, &G::_facebookClientToken, &G::_facebookAutoLogAppEvents>();
    t.Fields<&G::_forceRemoteConfig, &G::_showLogo, &G::_showFPSCounter>();
    t.Fields<&G::_defaultSongCover, &G::_backgroundDefault, &G::_logo, &G::_splashLogo, &G::_splashBackground,
             &G::_idleBGM>();
    t.Fields<&G::_mainSongListName, &G::_mainSongListUrl, &G::_albumName, &G::_albumUrl, &G::_useSquareSongCover>();
    t.Fields<&G::_assetBundleDomainName, &G::_assetBundleOverridePath>();
    // _defaultTheme is left out of these lists, as it is set by code and not read from the file.
    t.Fields<&G::_avatarSet, &G::_avatarSetPriority, &G::_listAvatarSets, &G::_offloadInclusionTable,
             &G::_cachedThemesInfo>();
}
REGISTER_TYPE(GameInfo);

}  // namespace config
