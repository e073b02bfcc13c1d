// Settings of many corners of the game, under "defaultConfig".
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"
#include "config/flags/TileFlags.h"
#include "engine/data/Json.h"

namespace config {

// These four types are only declared here because DefaultConfig holds them through Shared. Code
// that reads their fields must include the header that defines them.
struct BattleRankingConfig;
struct Continue2ButtonConfig;
struct IDFAConfig;
struct TileConfig;

// What the end of a pass pays.
struct EndLoopBonusConfig {
    // Off with a number of 0 by default, so a config that leaves this record out leaves the bonus
    // disabled.
    bool enable = false;
    std::string bonus_type = "diamond";
    int number = 0;
    static void Describe(TypeBuilder<EndLoopBonusConfig>& t);
};

struct ShowFullAdsUniqueSongConfig {
    bool enable = false;
    int number = 0;
    static void Describe(TypeBuilder<ShowFullAdsUniqueSongConfig>& t);
};

struct AdsIntervalConfig {
    std::string type = "is";
    float adsInterval = 1;
    static void Describe(TypeBuilder<AdsIntervalConfig>& t);
};

struct DefaultConfig {
    std::string enable_haptic_tile = "None";
    HapticTypeConfig hapticTileType = HapticTypeConfig::None;  // read from the name above
    EndLoopBonusConfig endLoopBonusConfig;
    ShowFullAdsUniqueSongConfig showFullAdsUniqueSongConfig;
    std::string online_pool_song_url =
        app::ServiceAddress("media", "/ConfigGenenal/Cantivo_SongData_2020_CNUS_online.txt");
    std::string new_online_song_url = app::ServiceAddress("media", "/ConfigGenenal/BM_custommatch_NEW_songdata.txt");
    // Held as raw Json, so nothing in this declaration fixes the shape of these three values.
    Json useSuperpowered;
    Json useFacebookLogin;
    Json analyticOptConfig;
    AdsIntervalConfig adsIntervalConfig;
    Shared<Continue2ButtonConfig> continue2ButtonConfig;
    Shared<TileConfig> tileConfig;
    Shared<IDFAConfig> idfaConfig;
    Shared<BattleRankingConfig> battleRankConfig;
    // Default member initializers run whenever a DefaultConfig is constructed, unless the
    // constructor sets the member itself. PackagedKey must therefore already be usable when the
    // first one is made.
    std::string APPSFLYER_DEV_KEY_ANDROID = app::PackagedKey("APPSFLYER_DEV_KEY_ANDROID");
    std::string APPSFLYER_DEV_KEY_IOS = app::PackagedKey("APPSFLYER_DEV_KEY_IOS");
    std::string APPSFLYER_APP_ID = app::PackagedKey("APPSFLYER_APP_ID");
    std::string APPSFLYER_PACKAGE_NAME = "com.vek.pianotessaro";
    std::string access_key_ranking = app::PackagedKey("access_key_ranking");
    float speedMoveText = -50;  // of texts that are wider than their box
    float timeDelayRunText = 2;
    bool ActiveMoreGame = true;
    float abDisplayOffsetAboveSongCard = 0;
    bool logFullAdsStuck = false;
    bool removeAllCurrency = false;
    int maxReportBR = 3;

    // Defined out of line, so that this header can do with mere declarations of the records held
    // through Shared.
    DefaultConfig();
    void Parse();
    static void Describe(TypeBuilder<DefaultConfig>& t);
};

}  // namespace config
