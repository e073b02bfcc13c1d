/*
 * Gives the remote configuration its starting records and registers its fields with the type
 * builder. The constructor fills the records that should exist before any remote value arrives,
 * and Describe lists the members that take part in reading and writing. Both live here because
 * they need the full definitions of records that the class header only declares. A new setting
 * therefore needs its member in the header, its entry in Describe and, if it is a record that must
 * not be null, an initializer in the constructor.
 */
#include "config/remote/ABConfigData.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/AbTests.h"
#include "config/remote/AdsConfig.h"
#include "config/remote/CorGlobalConfig.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/KeptConfig.h"
#include "config/remote/MenuConfig.h"
#include "config/remote/NewGameplayConfig.h"
#include "config/remote/RVDConfig.h"
#include "config/remote/ReviveConfig.h"
#include "config/remote/ServiceConfig.h"
#include "engine/data/Record.h"

namespace config {

void LongNoteHaptic::Describe(TypeBuilder<LongNoteHaptic>& t) {
    // GetLongNoteHapticSetting starts from a default-constructed record, so its starting values
    // are intensity 0.4, sharpness 0 and interval 0.1.
    t.Fields<&LongNoteHaptic::intensity, &LongNoteHaptic::sharpness, &LongNoteHaptic::interval>();
}

// Records made here are non-null from the start, so revive_package answers with its own counts
// rather than the fallback of 2 in FreeReviveCount. ObserveConfig, configDataABTest,
// decadeTutorial, RvdConfig, revive_tutorial, revive_ui, TutorialFlow and requireUpdateConfig get
// no initializer and start as none, so their readers must check first. The Json members are filled
// by serializing a default record, which gives them that record's shape while they stay untyped.
// Members are initialized in the order of their declaration, whatever the order of this list.
GameConfigFirebase::GameConfigFirebase()
    : sqliteDBCleanConfig(MakeShared<SQLiteDBCleanConfig>()),
      genreConfig(MakeShared<GenreConfig>()),
      genreConfigStaging(ToJson(GenreConfig())),
      serverParseConfig(ToJson(ServerConfig::Of("QX3_V2"))),
      signInWithAppleConfig(ToJson(SignInWithAppleConfig())),
      adsConfigP1(ToJson(ConfigAdsPhase1())),
      adsConfig(MakeShared<CorAdsV2Config>()),
      open_app_ad(MakeShared<OpenAppAdModel>()),
      ad_song_fail(MakeShared<AdSongFail>()),
      fs_progression(MakeShared<FSProgressionModel>()),
      highValueUserContinueConfig(MakeShared<HighValueUserConfig>()),
      revive_package(MakeShared<RevivePackageConfig>()),
      restart_revive(MakeShared<RestartReviveConfig>()),
      spinoffConfig(MakeShared<GameSpinoffConfig>()),
      sr_config(ToJson(config::sr_config())),
      themeShopConfig(MakeShared<ThemeShopConfig>()),
      loadingScreenConfig(MakeShared<LoadingScreenConfig>()),
      assetBundleConfig(MakeShared<AssetBundleConfig>()),
      layout2020(MakeShared<Layout2020Config>()),
      layout_rvd(MakeShared<Layout2020Config>()),
      surveySuggestionConfig(ToJson(SongSuggestionSurveyConfig())),
      promotePopularSong(ToJson(PromotePopularSong())),
      songBannerConfig(ToJson(SongBannerConfig())),
      rating_pop_up(MakeShared<RatingModel>()),
      forceUpdateConfig(MakeShared<ForceUpdateConfig>()),
      globalConfig(MakeShared<CorGlobalConfig>()),
      defaultConfig(MakeShared<DefaultConfig>()) {}

// Defaulted here rather than in the header, since destroying the members needs the complete types
// that the includes above provide.
GameConfigFirebase::~GameConfigFirebase() = default;

// The groups follow the sections of the class header, which makes a forgotten member easy to spot.
// The three private caches are left out on purpose of their role: they are derived from these
// fields and cleared by setDirty.
void GameConfigFirebase::Describe(TypeBuilder<GameConfigFirebase>& t) {
    using G = GameConfigFirebase;
    t.Fields<&G::checkversion_config, &G::logV2Config, &G::eventBlacklist2, &G::remoteLogviewerWhiteList,
             &G::ENABLE_LOG_ANALYTICS, &G::numNotesStartAnalytic, &G::noteBadPercent, &G::retentionLogDay,
             &G::useEventGateway, &G::analyticOption, &G::sqliteDBCleanConfig, &G::ObserveConfig, &G::IS_HEAT_MAP,
             &G::isShowGMSetting, &G::OPEN_GM, &G::safe_mode, &G::activeRollbackData, &G::Countrycode, &G::firebaseName,
             &G::showCMPPopup>();
    // GetListAllAbtest merges the first two lists and keeps the result, so a change to either
    // needs setDirty. GetListAllABTestRun reads the first list afresh each time.
    t.Fields<&G::listAllAbtest_2019Jan2, &G::listAllAbtest, &G::listAllAbtest_Jun2_hotUpdate, &G::abtestexp,
             &G::abtestexpValue, &G::abtestexpValueok, &G::configDataABTest, &G::decadeTutorial, &G::demographic_data,
             &G::surveyConditions>();
    // genreConfig is a typed record while genreConfigStaging is plain Json, although both start
    // from the same GenreConfig defaults.
    t.Fields<&G::newParseUrl, &G::newBattleUrl, &G::newShareUrl, &G::newRankingUrl, &G::tournamentUrl,
             &G::linkUpdateGame, &G::versionCodeForceUpdate, &G::FAN_PAGE_URL, &G::appleMusicLink,
             &G::showAppleMusicButton, &G::termsOfUserLinkIOS, &G::privatePolicesIOS, &G::isActiveConditionIOS,
             &G::songlist_main, &G::songlist_ota_url, &G::album_ota_url, &G::song_metadata_ota_url, &G::theme_ota_url,
             &G::songlist_tutorial, &G::genreConfig, &G::genreConfigStaging, &G::genre_rvd, &G::RvdConfig,
             &G::serverParseConfig>();
    t.Fields<&G::ENABLE_APPFLYER, &G::APPSFLYER_DEV_KEY, &G::APPSFLYER_DEV_KEY_IOS, &G::APPSFLYER_APP_ID,
             &G::ENABLE_CLEVERTAP, &G::CLEVERTAP_ID, &G::CLEVERTAP_TOKEN, &G::CLEVERTAP_REGION,
             &G::CLEVERTAP_DEBUG_LEVEL, &G::onesignal_app_id, &G::PARSE_DOT_NET_KEY, &G::signInWithAppleConfig>();
    // The lists ending in IOS are values of their own; GetadsVideoQueue, GetadsFullQueue and
    // GetlistRegionOgury return the ones without that ending.
    t.Fields<&G::IS_SHOW_ADS, &G::adsInterval, &G::adsVideoQueue, &G::adsFullQueue, &G::adsVideoQueueIOS,
             &G::adsFullQueueIOS, &G::listRegionOgury, &G::listRegionOguryIOS, &G::oguryApiKey, &G::ironSourceAppKey,
             &G::ironSourceAppKeyIOS, &G::adsConfigP1, &G::adsConfig, &G::TotalWaitingAds, &G::limitWatchVideoReward,
             &G::videoAdsRewardRuby, &G::videoAdsSpecialGiftRuby, &G::coinPerTile, &G::DailyAdOfferReward,
             &G::numRewardAdsForCheckPoint, &G::IconPlayAdsWithoutAdsLabel, &G::offerWallPlacement, &G::useOfferWall,
             &G::show_banner, &G::open_app_ad, &G::ad_song_fail, &G::fs_commercial_break_new_ui, &G::fs_progression,
             &G::crossPromotionStore, &G::onCrossInFirstSession, &G::isActiveCpro>();
    // No names are passed, only members, and the member names are those of the remote values.
    // Spellings such as coinForOnlie must therefore stay as they are, or the remote value no
    // longer finds its field.
    t.Fields<&G::coins_exchange_prices, &G::lives_exchange_prices_coin, &G::secondsPerLife, &G::rubyForOnline,
             &G::coinForOnlie, &G::pointForRankBattle, &G::rubyForLikePage, &G::scoreToDropDiamond, &G::rubyOpenGame,
             &G::valueExpPerScore, &G::expOverMax, &G::maxDiamondPerGame, &G::idxLeaderBoard, &G::maxMultiplier,
             &G::enableDoubleExpMar1, &G::levelShowDoubleExpMar1, &G::timeForDoubleEXPMar1,
             &G::cacheItemClaimedRewardLevel, &G::cacheLevelItemRewardShow,
             &G::coinRewardWhenOffContinueItemInDailyBonus, &G::isActiveDailyBonus, &G::saleSongInChart,
             &G::listSaleInChart, &G::highValueUserContinueConfig>();
    // revive_ui may be none, in which case abReviveUI answers with a default ReviveUI. The
    // separate revive_package_variant is not what RevivePackageVariant returns; that is worked out
    // from the type within revive_package.
    t.Fields<&G::startingPriceToContinue, &G::maxContinuePerGame, &G::improveContinue, &G::valueContinue,
             &G::countdownTimeContinue, &G::reduceTimeContinue, &G::isContinueByContinueItem, &G::revive_package,
             &G::revive_tutorial, &G::revive_ui, &G::restart_revive, &G::revive_package_variant,
             &G::first_free_revive_count, &G::first_reward_revive_count, &G::revive_package_reward_revive_count>();
    // tutorialSongList, newGameplayConfig and longNoteHaptic are registered as strings that hold
    // JSON, so their content is parsed only when its getter is called. The first two results are
    // cached until setDirty; the haptic one is parsed on each call.
    t.Fields<&G::TutorialFlow, &G::tutorialSongList, &G::isStartSongCard, &G::introSongIds, &G::newGameplayConfig,
             &G::longNoteHaptic, &G::volumeSfx, &G::isStaticPerfectLine, &G::maxTileHit, &G::enableStarCrownBar,
             &G::enable_chorus_moodchange, &G::isActiveBoxEvent, &G::activeBestScore, &G::ignoreLYKSongList,
             &G::spinoffConfig, &G::sr_config, &G::themeShopConfig, &G::loadingScreenConfig, &G::assetBundleConfig>();
    // layout2020 and layout_rvd must not become null, because DiscoveryLayout dereferences
    // whichever it picks. showSongRewardInBattleResult is only the fallback for a local setting of
    // 0 or 1.
    t.Fields<&G::artistLimit, &G::songLabelConfig, &G::sotd_config, &G::INGAME_POPUP, &G::INGAME_POPUP_Test,
             &G::LOCAL_NOTI, &G::LOCAL_NOTI_Test, &G::showXmasSnow2, &G::showXmasHat2, &G::showXmasIntro,
             &G::missionTemplate1, &G::missionTemplate2, &G::rewardTemplate, &G::onlineChallenge,
             &G::showSongRewardInBattleResult, &G::TIME_WAIT_LOAD_MENU, &G::isActivePopupEvent, &G::timeStartEvent,
             &G::timeEndEvent, &G::layout2020, &G::layout_rvd, &G::timeNextSongPopular, &G::OffPopularSongs3,
             &G::levelShowOnboardingAlbum, &G::configPopUpSurvay, &G::surveySuggestionConfig, &G::promotePopularSong,
             &G::songBannerConfig, &G::levelShowBottomBar, &G::rating_pop_up, &G::forceUpdateConfig,
             &G::requireUpdateConfig, &G::globalConfig, &G::defaultConfig>();
}

}  // namespace config
