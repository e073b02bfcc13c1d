// What remote config can change without a new release, apart from its switches (FeatureConfig.h). The names are
// those of the remote values; what they leave out keeps the value that stands here.
//
//     const auto& settings = *ConfigManager::Instance()->configsFrb;
//     if (settings.TutorialFlow && settings.TutorialFlow->freeRevive) ...            // AbTestRecords.h
//
// Records within it stand in headers of their own, so that a change there concerns only those who read them; one that
// has no value here may be none. Fields without a word are read by nobody; they are kept and written back.
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"
#include "engine/base/Event.h"
#include "engine/data/Json.h"

namespace config {

struct ABConfigData;
struct ABDecadeTutorial;
struct AbTestModel;
struct AbtestVersionModel;
struct AdSongFail;
struct AssetBundleConfig;
struct CorAdsV2Config;
struct CorGlobalConfig;
struct DefaultConfig;
struct FSProgressionModel;
struct ForceUpdateConfig;
struct GameSpinoffConfig;
struct GenreConfig;
struct HighValueUserConfig;
struct Layout2020Config;
struct LoadingScreenConfig;
struct LykObservability;
struct NewGameplayConfig;
struct OpenAppAdModel;
struct RVDConfig;
struct RatingModel;
struct RequireUpdateConfig;
struct RestartReviveConfig;
struct RevivePackageConfig;
struct ReviveTutorialConfig;
struct ReviveUI;
struct ReviveUIConfig;
struct SQLiteDBCleanConfig;
struct ThemeShopConfig;
struct TutorialFlowConfig;
struct TutorialSongList;

// How a held tile trembles.
struct LongNoteHaptic {
    float intensity = 0.4f;
    float sharpness = 0;
    float interval = 0.1f;  // seconds
    static void Describe(TypeBuilder<LongNoteHaptic>& t);
};

class GameConfigFirebase {
public:
    GameConfigFirebase();
    ~GameConfigFirebase();
    static void Describe(TypeBuilder<GameConfigFirebase>& t);

    // --- answers found in the fields below

    std::vector<Shared<AbTestModel>>& GetListAllAbtest();
    std::vector<Shared<AbTestModel>> GetListAllABTestRun() const;
    std::vector<std::string> GetLogV2Config() const;
    const std::vector<TutorialSongList>& TutSongList();
    const NewGameplayConfig& MusicalizationConfig();
    const Layout2020Config& DiscoveryLayout() const;
    LongNoteHaptic GetLongNoteHapticSetting() const;
    ReviveUI abReviveUI() const;
    bool ShowSongRewardInBattleResult() const;
    int RevivePackageVariant() const;
    int FreeReviveCount() const;
    int SongFailCount() const;
    bool ForReviveUser() const;
    bool GetFSCommercialBreakType() const { return fs_commercial_break_new_ui; }
    int AnalyticOption() const { return 1; }
    bool useSuperpowered() const { return true; }
    bool useFacebookLogin() const { return false; }
    const std::vector<std::string>& GetadsFullQueue() const { return adsFullQueue; }
    const std::vector<std::string>& GetadsVideoQueue() const { return adsVideoQueue; }
    const std::vector<std::string>& GetlistRegionOgury() const { return listRegionOgury; }
    // Asks the service for new values whatever their age, and tells whether that worked. FireBaseConfigManager, which
    // applies them, asks by itself.
    static void Fetchdata(Callback<bool> callback);
    // After a field has been changed: what was found before is found anew.
    void setDirty();

    // --- configuration bookkeeping, logging and diagnostics

    std::string checkversion_config;  // label of the configuration's version
    std::string logV2Config;          // comma-separated log tags to enable
    std::vector<std::string> eventBlacklist2;
    // Device ids allowed to use the remote log viewer of the developer tools.
    std::vector<std::string> remoteLogviewerWhiteList;
    // Extra analytics logging feature flag read by the analytics start-up and the game-config model.
    bool ENABLE_LOG_ANALYTICS = false;
    // Minimum notes of a song before the result screen sends its analytics event on bad notes.
    int numNotesStartAnalytic = 50;
    float noteBadPercent = 0.3f;  // share of bad notes above which that analytics event is sent
    // Days after install on which the start-up pipeline logs a retention event.
    std::vector<int> retentionLogDay = {0, 1, 2, 3, 4, 5, 6, 7, 30, 60};
    bool useEventGateway = false;
    int analyticOption = 0;
    Shared<SQLiteDBCleanConfig> sqliteDBCleanConfig;  // clean-up rule of the local event database
    // Observability settings handed to the content SDK bridge once at entry into the game and then cleared.
    Shared<LykObservability> ObserveConfig;
    // When set, the touch handling of the note-mode play controller logs a hit-map event for each touch.
    bool IS_HEAT_MAP = false;
    bool isShowGMSetting = false;
    bool OPEN_GM = false;
    bool safe_mode = false;
    bool activeRollbackData = false;
    std::string Countrycode = "VN";
    std::string firebaseName;
    // Show the privacy-consent form at entry into the game when consent has not been given yet.
    bool showCMPPopup = false;

    // --- A/B tests

    std::vector<Shared<AbtestVersionModel>> listAllAbtest_2019Jan2;  // the current test lists
    std::vector<Shared<AbtestVersionModel>> listAllAbtest;           // older test lists
    std::vector<Shared<AbtestVersionModel>> listAllAbtest_Jun2_hotUpdate;
    std::vector<int> abtestexp = {70, 15, 15};
    std::vector<float> abtestexpValue = {1.0f, 2.0f, 3.0f, 2.0f, 2.0f, 2.0f, 1.0f, 1.0f, 1.0f};
    std::vector<float> abtestexpValueok = {0.2f, 0.2f, 0.2f};
    Shared<ABConfigData> configDataABTest;
    Shared<ABDecadeTutorial> decadeTutorial;  // decade-tutorial test settings read by the tutorial
    Json demographic_data;
    std::string surveyConditions;

    // --- endpoints, links and content locations

    // Endpoint given to the object-database client at its start.
    std::string newParseUrl = app::ServiceAddress("parse", "/parse/");
    std::string newBattleUrl = app::ServiceAddress("battle", "/socket.io/?EIO=4&transport=websocket");
    std::string newShareUrl = app::ServiceAddress("share", "/shareResult");  // where shared results are posted
    std::string newRankingUrl = app::ServiceAddress("ranking", "/");
    std::string tournamentUrl = "http://localhost:6666";
    // Opened by the forced-update step of the start-up pipeline.
    std::string linkUpdateGame = app::ServiceAddress("store", "/store/apps/details?id=com.vek.pianotessaro");
    int versionCodeForceUpdate = 0;  // version code used by the forced-update check of the start-up pipeline
    // Opened by the buttons that invite the player to follow that page.
    std::string FAN_PAGE_URL = app::ServiceAddress("social", "/lampfall");
    // Opened by the home screen's music-service button.
    std::string appleMusicLink = app::ServiceAddress("music", "/subscribe");
    bool showAppleMusicButton = false;  // shows that button
    // Terms-of-use link of the settings screen.
    std::string termsOfUserLinkIOS = app::ServiceAddress("documents", "/terms");
    // Privacy-policy link of the settings screen.
    std::string privatePolicesIOS = app::ServiceAddress("documents", "/privacy");
    bool isActiveConditionIOS = true;
    std::string songlist_main;
    std::string songlist_ota_url;       // location of the main song list downloaded over the air
    std::string album_ota_url;          // location of the album list
    std::string song_metadata_ota_url;  // location of the song metadata
    std::string theme_ota_url;
    std::string songlist_tutorial =
        app::ServiceAddress("media", "/zelkor/kesh-global/manual_content/piano_qx3/tutorial_default.txt");
    Shared<GenreConfig> genreConfig;  // genre screen configuration
    Json genreConfigStaging;
    std::string genre_rvd;        // genre layout of the discovery screen under the content-backend test
    Shared<RVDConfig> RvdConfig;  // content-backend settings used when neither RVD test applies
    Json serverParseConfig;

    // --- platform SDK identifiers and feature flags

    bool ENABLE_APPFLYER = true;  // enables the attribution SDK
    std::string APPSFLYER_DEV_KEY = app::PackagedKey("APPSFLYER_DEV_KEY");
    std::string APPSFLYER_DEV_KEY_IOS = app::PackagedKey("APPSFLYER_DEV_KEY_IOS");
    std::string APPSFLYER_APP_ID = app::PackagedKey("APPSFLYER_APP_ID");
    bool ENABLE_CLEVERTAP = false;
    std::string CLEVERTAP_ID = app::PackagedKey("CLEVERTAP_ID");
    std::string CLEVERTAP_TOKEN = app::PackagedKey("CLEVERTAP_TOKEN");
    std::string CLEVERTAP_REGION = "sg1";
    int CLEVERTAP_DEBUG_LEVEL = 0;
    std::string onesignal_app_id = app::PackagedKey("onesignal_app_id");
    std::string PARSE_DOT_NET_KEY = app::PackagedKey("PARSE_DOT_NET_KEY");
    Json signInWithAppleConfig;

    // --- ads, rewarded videos and cross-promotion

    bool IS_SHOW_ADS = true;
    int adsInterval = 60;
    std::vector<std::string> adsVideoQueue = {"ironsrc"};  // rewarded-video network list
    // Full-screen-ad network list, handled like adsVideoQueue.
    std::vector<std::string> adsFullQueue = {"ogury", "ironsrc"};
    std::vector<std::string> adsVideoQueueIOS = {"ironsrc"};
    std::vector<std::string> adsFullQueueIOS = {"ironsrc"};
    std::vector<std::string> listRegionOgury = {"US", "GB", "IT", "FR", "ES", "DE", "AE", "SA", "HK",
                                                "PK", "BT", "MV", "NP", "LK", "JP", "KR", "CA"};
    std::vector<std::string> listRegionOguryIOS = {"US", "GB", "IT", "FR", "ES", "DE"};
    std::string oguryApiKey = app::PackagedKey("oguryApiKey");
    // App key of the ad-mediation SDK, read by its adapter.
    std::string ironSourceAppKey = app::PackagedKey("ironSourceAppKey");
    std::string ironSourceAppKeyIOS = app::PackagedKey("ironSourceAppKeyIOS");
    Json adsConfigP1;
    Shared<CorAdsV2Config> adsConfig;  // ad-front configuration
    float TotalWaitingAds = 15;        // seconds to wait for a rewarded video before giving up
    int limitWatchVideoReward = 5;     // rewarded videos per day that grant a reward
    int videoAdsRewardRuby = 5;        // diamonds granted by a rewarded video
    int videoAdsSpecialGiftRuby = 5;   // diamonds of the special-gift video
    // Coins per counted tile of the video reward that doubles a song's coins (the grant is that product plus 1,
    // truncated).
    float coinPerTile = 0.5259289f;
    std::vector<int> DailyAdOfferReward = {5, 500, 30};  // daily video offer
    int numRewardAdsForCheckPoint = 0;
    bool IconPlayAdsWithoutAdsLabel = false;  // shows the play-by-video icon without its label
    std::string offerWallPlacement = "DefaultOfferWall";
    bool useOfferWall = true;  // enables the offerwall buttons
    bool show_banner = true;
    Shared<OpenAppAdModel> open_app_ad;            // app-open ad settings
    Shared<AdSongFail> ad_song_fail;               // full-screen ad after a failed song
    bool fs_commercial_break_new_ui = false;       // new layout of the full-screen-ad break
    Shared<FSProgressionModel> fs_progression;     // reward progression for watched full-screen ads
    std::vector<std::string> crossPromotionStore;  // each entry is eight fields separated by "#"
    bool onCrossInFirstSession = true;
    bool isActiveCpro = false;  // enables the cross-promotion segment decision

    // --- economy, rewards and online play

    std::vector<int> coins_exchange_prices = {10, 100, 500};  // prices of the coin-shop exchange items
    std::vector<int> lives_exchange_prices_coin = {500, 900, 1800};
    int secondsPerLife = 300;
    int rubyForOnline = 1;                                    // diamonds needed to enter an online match
    std::vector<int> coinForOnlie = {200, 100, 0, 0};         // coins for places 1 to 4 of an online match
    std::vector<int> pointForRankBattle = {100, 50, 30, 10};  // ranking points for places 1 to 4
    int rubyForLikePage = 20;
    int scoreToDropDiamond = 450;
    int rubyOpenGame = 10;
    int valueExpPerScore = 10;
    int expOverMax = 90;
    int maxDiamondPerGame = 5;
    int idxLeaderBoard = 4;
    int maxMultiplier = 0;  // cap of the reward multiplier, 0 meaning 20
    // When true, the daily video offer (double experience) opens only once the player reaches levelShowDoubleExpMar1.
    bool enableDoubleExpMar1 = true;
    int levelShowDoubleExpMar1 = 9;  // level from which that offer opens
    int timeForDoubleEXPMar1 = 2;    // hours of double experience granted by the offer
    int cacheItemClaimedRewardLevel = 1;
    int cacheLevelItemRewardShow = 0;  // level reward item shown first
    // Coins given instead of a continue item in the daily bonus when continue items are off.
    int coinRewardWhenOffContinueItemInDailyBonus = 100;
    bool isActiveDailyBonus = false;  // shows the daily bonus entry of the home screen
    bool saleSongInChart = true;      // each week the songs of the chart get a sale discount
    std::vector<float> listSaleInChart = {0.1f, 0.15f, 0.2f, 0.25f, 0.3f};  // discount rates
    // Continue-offer variant for players holding many diamonds.
    Shared<HighValueUserConfig> highValueUserContinueConfig;

    // --- continue and revive

    int startingPriceToContinue = 5;  // diamond price of the first continue
    int maxContinuePerGame = 6;       // continues allowed in one run
    bool improveContinue = true;      // the improved continue popup of note mode
    // Progress thresholds that allow a continue in note mode.
    std::vector<float> valueContinue = {0.8f, 0.8f, 0.8f, 0.8f};
    float countdownTimeContinue = 5;               // seconds of the continue countdown
    float reduceTimeContinue = 1;                  // seconds taken off the countdown by a tap on the background
    bool isContinueByContinueItem = false;         // continues are paid with continue items
    Shared<RevivePackageConfig> revive_package;    // extra revive package
    Shared<ReviveTutorialConfig> revive_tutorial;  // revive tutorial
    Shared<ReviveUIConfig> revive_ui;              // revive screen look
    Shared<RestartReviveConfig> restart_revive;    // restart offered on the revive screen
    int revive_package_variant = 0;
    int first_free_revive_count = 1;
    int first_reward_revive_count = 2;
    int revive_package_reward_revive_count = 2;

    // --- gameplay, tutorial and loading

    Shared<TutorialFlowConfig> TutorialFlow;  // steps of the first-session flow
    std::string tutorialSongList;             // JSON array of TutorialSongList
    bool isStartSongCard = false;
    std::vector<std::string> introSongIds;  // songs whose audio is preloaded for the intro
    std::string newGameplayConfig;          // JSON of NewGameplayConfig
    std::string longNoteHaptic;             // JSON {"intensity", "sharpness", "interval"} of the long-note haptic
    float volumeSfx = 0.6f;
    bool isStaticPerfectLine = false;  // the perfect line does not move with the touches
    float maxTileHit = 2;
    bool enableStarCrownBar = true;  // shows the star and crown bar in play
    bool enable_chorus_moodchange = true;
    bool isActiveBoxEvent = true;  // bonus boxes appear on tiles
    bool activeBestScore = false;  // shows the player's best-score marker on the progress tiles
    std::vector<int> ignoreLYKSongList;
    // Interval and tutorial settings shared with the ad front and note generation.
    Shared<GameSpinoffConfig> spinoffConfig;
    Json sr_config;
    Shared<ThemeShopConfig> themeShopConfig;          // theme shop feature flags
    Shared<LoadingScreenConfig> loadingScreenConfig;  // song loading screen
    Shared<AssetBundleConfig> assetBundleConfig;      // asset loading feature flags

    // --- home, lists, events and prompts

    int artistLimit = 500;                       // artists shown in the artist grid
    std::vector<std::string> songLabelConfig;    // song label definitions
    std::string sotd_config;                     // JSON of the song-of-the-day configuration
    std::vector<std::string> INGAME_POPUP;       // in-game popup definitions
    std::vector<std::string> INGAME_POPUP_Test;  // test variants of them
    std::vector<std::string> LOCAL_NOTI;         // local notification definitions
    std::vector<std::string> LOCAL_NOTI_Test;    // test variants of them
    bool showXmasSnow2 = false;                  // seasonal snow on the splash and in themes
    bool showXmasHat2 = false;                   // seasonal hats on cards and popups
    bool showXmasIntro = false;                  // seasonal intro on the home screen
    // First quest template.
    std::string missionTemplate1 =
        R"([{"mission":1,"values":[5]},{"mission":2,"values":[10]},{"mission":4,"values":[5]},{"mission":9,"values":[3]},{"mission":12,"values":[3]},{"mission":16,"values":[2]}])";
    // Second quest template.
    std::string missionTemplate2 =
        R"([{"mission":3,"values":[2,3,4,5]},{"mission":6,"values":[1]},{"mission":7,"values":[1]},{"mission":8,"values":[5]},{"mission":11,"values":[1000,1500,2000]},{"mission":13,"values":[50,100]},{"mission":14,"values":[1]}])";
    // Quest reward template.
    std::string rewardTemplate =
        R"([{"rewards":[4],"values":[3],"percent":225},{"rewards":[3],"values":[3],"percent":225},{"rewards":[4,3],"values":[1,2],"percent":225},{"rewards":[3,4],"values":[1,2],"percent":225},{"rewards":[9],"values":[1],"percent":5},{"rewards":[8],"values":[1],"percent":5}])";
    bool onlineChallenge = true;                // online challenge entry on the home screen and in the inbox
    bool showSongRewardInBattleResult = false;  // shows the song reward on the battle result screen
    float TIME_WAIT_LOAD_MENU = 1;              // seconds the menu waits before loading its scene
    bool isActivePopupEvent = false;            // event popup on the home screen
    // Start dates of the event popups.
    std::vector<std::string> timeStartEvent = {"2018/3/27", "2018/3/27", "2018/3/27"};
    std::vector<std::string> timeEndEvent = {"2018/4/7", "2018/4/7", "2018/4/7"};  // end dates of the event popups
    Shared<Layout2020Config> layout2020;                                           // discovery layout
    Shared<Layout2020Config> layout_rvd;  // discovery layout under the content-backend test
    float timeNextSongPopular = 12;       // hours between changes of the promoted popular pack
    bool OffPopularSongs3 = false;
    int levelShowOnboardingAlbum = 6;
    std::vector<std::string> configPopUpSurvay = {"on", "3", "VN"};
    Json surveySuggestionConfig;
    Json promotePopularSong;
    Json songBannerConfig;
    int levelShowBottomBar = 3;                       // level from which the bottom bar shows
    Shared<RatingModel> rating_pop_up;                // rating prompt settings
    Shared<ForceUpdateConfig> forceUpdateConfig;      // update popup link
    Shared<RequireUpdateConfig> requireUpdateConfig;  // forced and optional update versions
    Shared<CorGlobalConfig> globalConfig;             // global settings
    Shared<DefaultConfig> defaultConfig;              // default settings

private:
    Shared<std::vector<TutorialSongList>> tutSongList;
    Shared<NewGameplayConfig> _music_config;
    std::optional<std::vector<Shared<AbTestModel>>> tmpAbtestListModel;
};

}  // namespace config
