/*
 * Describes to TypeBuilder the records that are kept as JSON until someone reads them, and builds
 * the server with which a ServerConfig can start. The initializers in each struct give the
 * starting values, and its Describe names the members that take part. Records nest by way of their
 * own descriptions: SignInWithAppleConfig holds a ServerConfig, which holds a list of Server.
 */
#include "config/remote/KeptConfig.h"

namespace config {

// The id goes into both the path and the record: "QX3_V2_APPLE" gives the path
// "/QX3_V2_APPLE/parse/" and the same appId. The client key does not depend on the id. timeOut
// isn't named and so keeps its 10 seconds. The three strings of Server are filled by position, so
// their order in the struct matters.
ServerConfig ServerConfig::Of(const std::string& appId) {
    return {.servers = {
                {app::ServiceAddress("parse", "/" + appId + "/parse/"), appId, app::PackagedKey("parseClientKey")}}};
}

void ServerConfig::Server::Describe(TypeBuilder<Server>& t) {
    t.Fields<&Server::address, &Server::appId, &Server::clientKey>();
}

void ServerConfig::Describe(TypeBuilder<ServerConfig>& t) {
    t.Field<&ServerConfig::timeOut>();
    // A config made by Of already has a server in this list before anything is read, so it matters
    // how a list that is read treats entries already there. Only this field asks for Replaced().
    t.Field<&ServerConfig::servers>().Replaced();
}

void SignInWithAppleConfig::Describe(TypeBuilder<SignInWithAppleConfig>& t) {
    t.Fields<&SignInWithAppleConfig::enableSignIn, &SignInWithAppleConfig::enableServer,
             &SignInWithAppleConfig::serverConfig>();
}

void ConfigAdsPhase1::Describe(TypeBuilder<ConfigAdsPhase1>& t) {
    t.Fields<&ConfigAdsPhase1::ironsrcRetryDelay, &ConfigAdsPhase1::oguryRetryDelay>();
}

void SongSuggestionSurveyConfig::Describe(TypeBuilder<SongSuggestionSurveyConfig>& t) {
    using S = SongSuggestionSurveyConfig;
    t.Fields<&S::enable, &S::must_show, &S::song_start, &S::title1, &S::title2, &S::option1, &S::option2>();
}

void PromotePopularSong::Describe(TypeBuilder<PromotePopularSong>& t) {
    t.Fields<&PromotePopularSong::isActive, &PromotePopularSong::path, &PromotePopularSong::colorText,
             &PromotePopularSong::idSongPack>();
}

void SongBannerConfig::Describe(TypeBuilder<SongBannerConfig>& t) {
    t.Fields<&SongBannerConfig::enable, &SongBannerConfig::tabName>();
}

void sr_config::Describe(TypeBuilder<sr_config>& t) {
    using S = sr_config;
    // isBlockLevelUp is an int in spite of its name, so it is described as a number and not as a
    // bool.
    t.Fields<&S::minArtistSelect, &S::maxArtistSelect, &S::minGenreSelect, &S::maxGenreSelect, &S::isBlockLevelUp,
             &S::NumberArtistDefault, &S::MaxArtistExpand, &S::TutResult, &S::TutResultTimer, &S::NotiDay,
             &S::totalUnlockSongs, &S::totalLockSongs, &S::NumberDaysFreeDailyMix>();
}

void PromoteAlbumResult::Describe(TypeBuilder<PromoteAlbumResult>& t) {
    t.Fields<&PromoteAlbumResult::songId, &PromoteAlbumResult::albumId, &PromoteAlbumResult::position>();
}

void ConfigCoinData::Describe(TypeBuilder<ConfigCoinData>& t) {
    // videoAdsRewardLife starts at 2 here; the field of the same name in GameConfigModel is a
    // separate one and starts at 5.
    t.Fields<&ConfigCoinData::linkSongData, &ConfigCoinData::linkLevelConfig, &ConfigCoinData::linkQuestConfig,
             &ConfigCoinData::eventName, &ConfigCoinData::videoAdsRewardLife>();
}

void AdsPopUpModel::Describe(TypeBuilder<AdsPopUpModel>& t) {
    t.Fields<&AdsPopUpModel::message, &AdsPopUpModel::imageUrl, &AdsPopUpModel::linkUrl>();
}

void CrossPromotionModel::Describe(TypeBuilder<CrossPromotionModel>& t) {
    using C = CrossPromotionModel;
    t.Fields<&C::crossname, &C::title, &C::textbtn, &C::subtitle, &C::socialcontext, &C::enableinandroid,
             &C::enableinios, &C::iconURL, &C::appstoreURL, &C::googleplayURL>();
}

void AppShortcutConfig::Describe(TypeBuilder<AppShortcutConfig>& t) {
    t.Fields<&AppShortcutConfig::AmountToReward, &AppShortcutConfig::SongRewardId>();
}

void TutorialCachingConfig::Describe(TypeBuilder<TutorialCachingConfig>& t) {
    // These two fields are given JSON names that differ from their members, so a member can be
    // renamed without changing the JSON, but not the text in quotes.
    t.Field<&TutorialCachingConfig::IsSkipped>().Json("is_skipped");
    t.Field<&TutorialCachingConfig::CachedSongIds>().Json("cached_song_ids");
}

}  // namespace config
