/*
 * Tells TypeBuilder which members of the settings records count as fields, and finds the link of a
 * table for a player's country. A GameConfigModel has its values from the initializers in the
 * class, before anything is read into it. Its seven LinkConfig members are described records in
 * turn, each a list of links with their countries, and the lookup chooses among the entries of one
 * such list. The lookup changes nothing and keeps nothing, so its answer depends only on what the
 * list holds at the time of the call.
 */
#include "config/remote/GameConfigModel.h"

namespace config {

// Has no initializer in the class, so it gets its start here: an empty JSON list, in which code
// that walks the entries simply finds none.
GameConfigModel::GameConfigModel() : dataCoinAbtest(Json::List()) {}  // of ConfigCoinData

// The pointer leads into listData itself, not to a copy. It holds only while this LinkConfig lives
// and its list stays unchanged, so copy the url before settings are read again.
const LinkConfig::Data* LinkConfig::GetDataWithCoutryCode(std::string_view countryCode) const {
    // The whole list is searched for the country before the default is tried, so it doesn't matter
    // where the default stands. With entries "default" and "VN", a call with "VN" passes over the
    // first and returns the second; "FR" finds nothing in the first round and gets the default in
    // the second. Of two entries for one country the earlier wins.
    for (const auto wanted : {countryCode, std::string_view(DEFAULT)})
        for (const auto& data : listData)
            if (data.country == wanted) return &data;
    // An empty list ends here too. LinkConfig::Default puts in a default entry, but a list from
    // elsewhere may lack one, so callers have to test the result.
    return nullptr;
}

void LinkConfig::Data::Describe(TypeBuilder<Data>& t) { t.Fields<&Data::url, &Data::country>(); }

void LinkConfig::Describe(TypeBuilder<LinkConfig>& t) { t.Field<&LinkConfig::listData>(); }

void GameVersionModel::Describe(TypeBuilder<GameVersionModel>& t) {
    using G = GameVersionModel;
    // The ends of these names vary between _Version and _version; copy them from the struct
    // exactly.
    t.Fields<&G::config, &G::localization, &G::ConfigSongData_Version, &G::ConfigSongDataKid_Version,
             &G::ConfigUserLevel_Version, &G::ConfigCosmeticShop_version, &G::ConfigGacha_version,
             &G::ConfigLevelReward_version, &G::ConfigDailyReward_version, &G::ConfigUserSongPack_Version,
             &G::ConfigKidSongPack_Version, &G::Config_IAP_version, &G::ConfigSpecialSong_Version,
             &G::ConfigGenreSong_Version, &G::ConfigOnlineSong_Version, &G::ConfigArtistDiscovery_Version,
             &G::ConfigSongShard_Version, &G::ConfigKidModeAvatar_Version, &G::ConfigTutorialSongList_Version>();
}

void GameConfigModel::Describe(TypeBuilder<GameConfigModel>& t) {
    using G = GameConfigModel;
    // Each member of the class appears once in these calls, in the order of declaration. A new
    // setting needs an entry here as well, or TypeBuilder is not told of it.
    t.Fields<&G::usingFirebaseConfig, &G::usesnowingame, &G::localizeConfigSong, &G::listPercenABTestBtnPlayHome,
             &G::cacheimgcross, &G::rubyLessThanToshowOffser, &G::USING_CODE_ONOFF_MULTI_TOUCH, &G::IS_SERVER_TIME,
             &G::IS_QUEST_LOGIN, &G::AlwayshowFullAds, &G::videoAdsRewardRuby, &G::videoAdsRewardRubyLimitTime,
             &G::videoAdsRewardLife, &G::dataCoinAbtest, &G::listlimitTouchFalseUp, &G::listlimitTouchFalseDown,
             &G::listDistanSyncConfig, &G::listlimitTouchFalseUp1, &G::listlimitTouchFalseDown1,
             &G::listDistanSyncConfig1>();
    // The breaks between the calls are no grouping by subject: this one starts with the third set
    // of touch limits, while the first two sets stand in the call before.
    t.Fields<&G::listlimitTouchFalseUp2, &G::listlimitTouchFalseDown2, &G::listDistanSyncConfig2,
             &G::levelShowOnboarding, &G::enableSwichPlayBtnHome, &G::listPercenABTestOnBoardingSonglist,
             &G::listPercenABTestConfigSong2, &G::listPercenABTestVideoOnboarding, &G::listConfigSong2,
             &G::useBackupGamePlay, &G::listVolumeOP2, &G::listABSmooth, &G::abTestPercent_Aug2Themes,
             &G::defaultThemes, &G::percentDiscount, &G::enableTapStream, &G::tapStreamAccountName,
             &G::tapStreamSDKSecret, &G::freeStorageForContinue, &G::MAXFPS>();
    t.Fields<&G::REFRESH_SYNC_SAVE_DATA_TIME, &G::COFF_UPDATE_TIME_SERVER, &G::TIME_DISCONNECT_ALLOW,
             &G::TIME_SYNC_LIMIT, &G::FILE_LOCAL_CONFIG_SONGDATA, &G::FILE_LOCAL_CONFIG_LEVEL,
             &G::FILE_LOCAL_CONFIG_QUEST, &G::FILE_LOCAL_CONFIG_LEVEL_REWARD, &G::FILE_LOCAL_CONFIG_DAILY_REWARD,
             &G::ConfigSongData_Link, &G::ConfigSongData_Link2, &G::ConfigSurvey_Link, &G::ConfigUserLevel_Link,
             &G::ConfigQuest_Link, &G::ConfigLevelReward_Link, &G::ConfigDailyReward_Link, &G::configSongPack_url,
             &G::localizationURL, &G::supportedLanguages, &G::TIME_SMOOTH_BEGIN>();
    t.Fields<&G::TIME_SMOOTH_END, &G::AUDIO_DELAY_MIDI, &G::AUDIO_DELAY_PLAY, &G::TIME_DELAY_INTERRUPT,
             &G::DELAY_TIME_FOR_SYNC, &G::ANDROID_ADD_DISTANCE, &G::PERPECT_MODE, &G::PERPECT_LINE,
             &G::PERPECT_LOCATION, &G::PERPECT_LOCATION_Y_SPRITE, &G::TIME_MAXIMUM_SKIP_NOTE, &G::DISTANCE_PERFECT,
             &G::DISTANCE_GOOD, &G::DISTANCE_WITH_NOTE, &G::SCORE_PERFECT, &G::SCORE_GREAT, &G::SCORE_GOOD,
             &G::SCORE_BAD, &G::NOTE_CENTER, &G::KEY_AUDIO_LATENCY>();
    t.Fields<&G::DEFAULT_AUDIO_LATENCY, &G::FACTOR_PERFECT, &G::FACTOR_GREAT, &G::FACTOR_GOOD,
             &G::ConfigArtistDiscoveryURL, &G::kidModeAvatarConfigs, &G::ENABLE_LOG_ANALYTICS, &G::ENABLE_APPFLYER,
             &G::ENABLE_FACEBOOK, &G::ENABLE_CHARTBOOST, &G::ENABLE_OFFERWALL, &G::ENABLE_LOCALPUSH,
             &G::ENABLE_CORANALYTIC, &G::ENABLE_REMOVE_OLDSONGS, &G::lastNoteTutorial, &G::step2NoteTutorial,
             &G::IS_USE_GM, &G::sessionTime, &G::REWARD_FIRST_TIME_LOGIN, &G::lives_exchange_values>();
    t.Fields<&G::lives_exchange_prices, &G::lives_exchange_values_coin, &G::coins_exchange_values,
             &G::startingPriceToContinue, &G::enableTips, &G::tipsKey, &G::valueContinue, &G::overlapValue,
             &G::abTestChangePitchGameplay, &G::abTestChangePitchGameplayPercent, &G::limmitReportQuestInOneSession,
             &G::IS_CHECK_HARDDISK, &G::scoreRangeForShowFriend, &G::tilesRangeForShowNextFriend,
             &G::defaultAbFriendInGame, &G::minScoreForShow, &G::percentShop, &G::timeOutLoading, &G::throwTimeOnline,
             &G::gachaKeyQuality>();
    t.Fields<&G::cacheBoundDifficulty, &G::fanpageClick, &G::isShowProgressScoreInGame, &G::isEnableMakingOnline,
             &G::onAutoModeOnline, &G::isShowElo, &G::levelShowOnboardingOnline, &G::timeoutFirebaseConfig,
             &G::getFrebase, &G::songDataConfigs, &G::songKidDataConfigs, &G::levelDataConfigs, &G::songPackDataConfigs,
             &G::songPackKidConfigs, &G::artistDiscoveryConfigs, &G::tutorialConfigs>();
}

}  // namespace config
