// Settings that come with the build and are replaced by a downloaded file: limits of play, links of tables, languages.
// ConfigManager::Instance()->configs holds them.
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"
#include "engine/data/Json.h"

namespace config {

// Where a table lies for players of each country.
struct LinkConfig {
    struct Data {
        // Default fills this struct by position, link first and country second. Both are strings,
        // so swapping the two members would still compile and would put the link where the country
        // belongs.
        std::string url;
        std::string country;
        static void Describe(TypeBuilder<Data>& t);
    };
    // GetDataWithCoutryCode compares this text exactly, so an entry in a downloaded list counts as
    // the default only if its country is "default" in lower case.
    static constexpr const char* DEFAULT = "default";  // the country of the entry for all others

    // The braces stand, from outside in, for the LinkConfig, its listData and one Data. A member
    // added before listData would take over the place of the list.
    static LinkConfig Default(const std::string& url) { return {{{url, DEFAULT}}}; }
    // Letter case counts. Null when there is neither this country nor a default.
    const Data* GetDataWithCoutryCode(std::string_view countryCode) const;

    // May hold any number of entries in any order; the lookup goes through them one by one and
    // needs no sorting.
    std::vector<Data> listData;
    static void Describe(TypeBuilder<LinkConfig>& t);
};

// Each member has a value from construction on: its initializer, the list set by the constructor
// for dataCoinAbtest, or empty for strings and lists that have neither. Give a new number or bool
// an initializer too, since without one it would hold an undefined value.
class GameConfigModel {
public:
    GameConfigModel();
    static void Describe(TypeBuilder<GameConfigModel>& t);

    // Joins the name to the folder as it stands and encodes nothing: "kid_songdata.txt" becomes
    // the path "/ConfigGenenal/kid_songdata.txt" of the media service. The folder's spelling is
    // part of the address, and GenreConfig writes the same folder out by itself, so a move has to
    // be made in both places.
    static std::string ContentFile(const std::string& name) {
        return app::ServiceAddress("media", "/ConfigGenenal/" + name);
    }
    // This and the addresses below are functions, so each call asks app::ServiceAddress anew. The
    // initializers of this class call them, which means that ServiceAddress must already work when
    // a GameConfigModel is constructed.
    static std::string DEFAULT_SONG_URL() { return ContentFile("Cantivo_SongData_2019_Jan2.txt"); }
    static std::string DEFAULT_KID_SONG_URL() { return ContentFile("kid_songdata.txt"); }
    static std::string DEFAULT_LEVEL_URL() { return ContentFile("Cantivo_level_2018_Mar1.txt"); }
    static std::string DEFAULT_SONG_PACK_URL() { return ContentFile("Cantivo_Songpack_2019_Apr1.csv"); }
    static std::string DEFAULT_SONG_PACK_KID_URL() { return ContentFile("kid_songpack.txt"); }
    static std::string DEFAULT_ARTIST_DICOVERY_URL() { return ContentFile("Discovery_mapping_artist.txt"); }
    static std::string DEFAULT_TUTORIAL_SONG_URL() { return ContentFile("Cantivo_SongData_Tutorial.txt"); }
    // Belongs to the geolocation service and not to the media service, so it does not go through
    // ContentFile.
    static std::string CHECK_GEO_IP_URL() { return app::ServiceAddress("geolocation", "/ip"); }

    bool usingFirebaseConfig = false;
    bool usesnowingame = false;
    std::vector<std::string> localizeConfigSong;
    // The entries add up to 100, as they do in the other filled lists with "Percen" in their
    // names. Whoever raises one entry has to lower another to keep that sum.
    std::vector<int> listPercenABTestBtnPlayHome = {50, 50};
    bool cacheimgcross = true;
    int rubyLessThanToshowOffser = 50;
    bool USING_CODE_ONOFF_MULTI_TOUCH = true;
    bool IS_SERVER_TIME = true;
    bool IS_QUEST_LOGIN = false;
    bool AlwayshowFullAds = false;
    int videoAdsRewardRuby = 5;
    int videoAdsRewardRubyLimitTime = 50;
    int videoAdsRewardLife = 5;
    // Kept as raw JSON, so its entries get no check of their members here; who needs one reads it
    // into a ConfigCoinData.
    Json dataCoinAbtest;
    // The three lists of a set, Up, Down and Distan, have four entries each, and so have the sets
    // ending in 1 and 2. In each set the limits fall from entry to entry while the distances rise,
    // here from 100 to 300.
    std::vector<int> listlimitTouchFalseUp = {5, 3, 1, 0};
    std::vector<int> listlimitTouchFalseDown = {6, 3, 2, 0};
    std::vector<int> listDistanSyncConfig = {100, 150, 220, 300};
    std::vector<int> listlimitTouchFalseUp1 = {6, 4, 3, 2};
    std::vector<int> listlimitTouchFalseDown1 = {6, 4, 3, 2};
    std::vector<int> listDistanSyncConfig1 = {150, 220, 300, 400};
    std::vector<int> listlimitTouchFalseUp2 = {6, 5, 4, 3};
    std::vector<int> listlimitTouchFalseDown2 = {6, 5, 4, 3};
    std::vector<int> listDistanSyncConfig2 = {150, 220, 300, 400};
    int levelShowOnboarding = 4;
    bool enableSwichPlayBtnHome = true;
    std::vector<int> listPercenABTestOnBoardingSonglist = {50, 50};
    // Starts empty, unlike the other lists of its kind, so its size has to be tested before an
    // entry is taken.
    std::vector<int> listPercenABTestConfigSong2;
    // Holds floats where the similar lists hold ints. The first entry is 0 and the other two share
    // the 100.
    std::vector<float> listPercenABTestVideoOnboarding = {0, 50, 50};
    std::vector<std::string> listConfigSong2;
    bool useBackupGamePlay = false;
    std::vector<float> listVolumeOP2 = {0.75f, 1, 1, 0.75f, 0.625f, 0.5f, 0.25f, 0};
    // 82 + 6 + 6 + 6 = 100.
    std::vector<int> listABSmooth = {82, 6, 6, 6};
    // 80 + 4 × 5 = 100, so a sixth entry has to take its part from the five that are there.
    std::vector<int> abTestPercent_Aug2Themes = {80, 5, 5, 5, 5};
    int defaultThemes = -1;
    int percentDiscount = 50;
    bool enableTapStream = true;
    std::string tapStreamAccountName = "corvellejsc";
    // The text is the name under which the key is looked up, not the key itself. The lookup runs
    // for each GameConfigModel that is constructed.
    std::string tapStreamSDKSecret = app::PackagedKey("tapStreamSDKSecret");
    int freeStorageForContinue = 500;
    int MAXFPS = 60;
    float REFRESH_SYNC_SAVE_DATA_TIME = 30;
    float COFF_UPDATE_TIME_SERVER = 60;
    // A 64-bit whole number, while the times around it are floats, so it cannot hold a fraction.
    std::int64_t TIME_DISCONNECT_ALLOW = 1800;
    float TIME_SYNC_LIMIT = 0.1f;
    std::string FILE_LOCAL_CONFIG_SONGDATA = "SongData";
    std::string FILE_LOCAL_CONFIG_LEVEL = "configlevel";
    std::string FILE_LOCAL_CONFIG_QUEST = "configQuest";
    std::string FILE_LOCAL_CONFIG_LEVEL_REWARD = "configLevelReward";
    std::string FILE_LOCAL_CONFIG_DAILY_REWARD = "configDailyReward";
    // This link and the four after it start empty. The built-in addresses of the song and level
    // tables stand in songDataConfigs and levelDataConfigs instead.
    std::string ConfigSongData_Link;
    std::string ConfigSongData_Link2;
    std::string ConfigSurvey_Link;
    std::string ConfigUserLevel_Link;
    std::string ConfigQuest_Link;
    std::string ConfigLevelReward_Link = ContentFile("Cantivo_level_reward_mar3.txt");
    std::string ConfigDailyReward_Link = ContentFile("Cantivo_DailyReward.txt");
    // Not the file of DEFAULT_SONG_PACK_URL, with which songPackDataConfigs starts: 2018_May2
    // here, 2019_Apr1 there. A change to one leaves the other as it is.
    std::string configSongPack_url = ContentFile("Cantivo_Songpack_2018_May2.csv");
    std::string localizationURL;
    // A flag does not lead back to one language, because both forms of Chinese share "china". Some
    // flags are named after a country and others after a language, so a flag's name has to be
    // looked up and can't be derived from the key.
    Dictionary<std::string, std::string> supportedLanguages = {{"English", "england"},
                                                               {"French", "france"},
                                                               {"German", "germany"},
                                                               {"Spanish", "spain"},
                                                               {"Portuguese", "portugal"},
                                                               {"Japanese", "japan"},
                                                               {"Russian", "russian"},
                                                               {"Korean", "korean"},
                                                               {"Italian", "italy"},
                                                               {"Chinese (Simplified)", "china"},
                                                               {"Chinese (Traditional)", "china"},
                                                               {"Indonesian", "indo"},
                                                               {"Turkish", "turkish"},
                                                               {"Vietnamese", "vietnam"},
                                                               {"Hindi", "hindi"},
                                                               {"Arabic", "arabic"}};  // language, flag
    float TIME_SMOOTH_BEGIN = 0.15f;
    float TIME_SMOOTH_END = 0.15f;
    float AUDIO_DELAY_MIDI = 0.1f;
    float AUDIO_DELAY_PLAY = 0.1f;
    float TIME_DELAY_INTERRUPT = 0.5f;
    float DELAY_TIME_FOR_SYNC = 0.1f;
    float ANDROID_ADD_DISTANCE = 0;
    bool PERPECT_MODE = true;
    bool PERPECT_LINE = true;
    float PERPECT_LOCATION = -600;
    float PERPECT_LOCATION_Y_SPRITE = 120;
    float TIME_MAXIMUM_SKIP_NOTE = 0.01f;
    // Smaller than DISTANCE_GOOD, 250 against 450, so the better rating has the narrower limit.
    float DISTANCE_PERFECT = 250;
    float DISTANCE_GOOD = 450;
    float DISTANCE_WITH_NOTE = 400;
    int SCORE_PERFECT = 5;  // stays 5: GameSettingInitial sets it after reading
    int SCORE_GREAT = 3;
    int SCORE_GOOD = 2;
    int SCORE_BAD = 1;
    float NOTE_CENTER = 240;
    std::string KEY_AUDIO_LATENCY = "Audio_Latencyv3.90";
    float DEFAULT_AUDIO_LATENCY = 0;
    // The factors rise from PERFECT to GOOD, 0.3, 0.5, 0.75, whereas the scores fall in that
    // order, 5, 3, 2.
    float FACTOR_PERFECT = 0.3f;
    float FACTOR_GREAT = 0.5f;
    float FACTOR_GOOD = 0.75f;
    // The same file as in DEFAULT_ARTIST_DICOVERY_URL, written out a second time, so a new file
    // name has to be entered in both.
    std::string ConfigArtistDiscoveryURL = ContentFile("Discovery_mapping_artist.txt");
    // The %20 is a blank already encoded for a URL, which is needed because ContentFile joins the
    // name unchanged.
    std::string kidModeAvatarConfigs = ContentFile("Avt_Kid%20Mode_map.txt");
    bool ENABLE_LOG_ANALYTICS = true;
    bool ENABLE_APPFLYER = true;
    bool ENABLE_FACEBOOK = false;
    bool ENABLE_CHARTBOOST = true;
    bool ENABLE_OFFERWALL = true;
    bool ENABLE_LOCALPUSH = true;
    bool ENABLE_CORANALYTIC = false;
    bool ENABLE_REMOVE_OLDSONGS = false;
    int lastNoteTutorial = 8;
    int step2NoteTutorial = 4;
    bool IS_USE_GM = true;
    int sessionTime = 30;
    int REWARD_FIRST_TIME_LOGIN = 10;
    // Starts empty, as do the two lists below, while coins_exchange_values starts with three
    // entries. An index that fits that list need not fit these.
    std::vector<int> lives_exchange_values;
    std::vector<int> lives_exchange_prices;
    std::vector<int> lives_exchange_values_coin;
    std::vector<int> coins_exchange_values = {100, 1100, 15000};
    int startingPriceToContinue = 5;
    bool enableTips = false;
    std::vector<std::string> tipsKey;
    std::vector<float> valueContinue = {0.8f, 0.8f, 0.8f, 0.8f};
    float overlapValue = 0.2f;
    int abTestChangePitchGameplay = -1;
    int abTestChangePitchGameplayPercent = 100;
    int limmitReportQuestInOneSession = 1;
    bool IS_CHECK_HARDDISK = true;
    int scoreRangeForShowFriend = 10;
    int tilesRangeForShowNextFriend = 5;
    int defaultAbFriendInGame = -1;
    int minScoreForShow = 100;
    int percentShop = -1;
    float timeOutLoading = 30;
    float throwTimeOnline = 40;
    std::vector<int> gachaKeyQuality = {1, 3, 8, 15};
    std::vector<float> cacheBoundDifficulty;
    int fanpageClick = 1;
    bool isShowProgressScoreInGame = true;
    bool isEnableMakingOnline = true;
    bool onAutoModeOnline = true;
    bool isShowElo = true;
    int levelShowOnboardingOnline = 9;
    float timeoutFirebaseConfig = 3;
    bool getFrebase = true;
    // Each GameConfigModel gets its own list with a single default entry. Until other entries are
    // read, GetDataWithCoutryCode therefore returns the built-in link for every country, for
    // example DEFAULT_SONG_URL for "VN".
    LinkConfig songDataConfigs = LinkConfig::Default(DEFAULT_SONG_URL());
    LinkConfig songKidDataConfigs = LinkConfig::Default(DEFAULT_KID_SONG_URL());
    LinkConfig levelDataConfigs = LinkConfig::Default(DEFAULT_LEVEL_URL());
    LinkConfig songPackDataConfigs = LinkConfig::Default(DEFAULT_SONG_PACK_URL());
    LinkConfig songPackKidConfigs = LinkConfig::Default(DEFAULT_SONG_PACK_KID_URL());
    LinkConfig artistDiscoveryConfigs = LinkConfig::Default(DEFAULT_ARTIST_DICOVERY_URL());
    LinkConfig tutorialConfigs = LinkConfig::Default(DEFAULT_TUTORIAL_SONG_URL());
};

// The newest version of each table; a file on the device counts as long as it has the same.
struct GameVersionModel {
    // Each counter starts at 1, not 0, so a model into which nothing was read reports version 1
    // for each table. The counters are independent: raising one leaves the files of the other
    // tables valid. A new counter has to be added to Describe as well.
    int config = 1;
    int localization = 1;
    int ConfigSongData_Version = 1;
    int ConfigSongDataKid_Version = 1;
    int ConfigUserLevel_Version = 1;
    int ConfigCosmeticShop_version = 1;
    int ConfigGacha_version = 1;
    int ConfigLevelReward_version = 1;
    int ConfigDailyReward_version = 1;
    int ConfigUserSongPack_Version = 1;
    int ConfigKidSongPack_Version = 1;
    int Config_IAP_version = 1;
    int ConfigSpecialSong_Version = 1;
    int ConfigGenreSong_Version = 1;
    int ConfigOnlineSong_Version = 1;
    int ConfigArtistDiscovery_Version = 1;
    int ConfigSongShard_Version = 1;
    int ConfigKidModeAvatar_Version = 1;
    int ConfigTutorialSongList_Version = 1;
    static void Describe(TypeBuilder<GameVersionModel>& t);
};

}  // namespace config
