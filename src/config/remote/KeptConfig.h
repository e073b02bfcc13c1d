// Records that remote config sends and no screen of this game reads. The settings keep them as JSON, so that nothing is
// lost on its way through an older or newer game; who needs one reads it:
//
//     const auto banner = ReadRecord<SongBannerConfig>(settings.songBannerConfig);
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"

namespace config {

// Where an object database listens, and how the game is known there.
struct ServerConfig {
    struct Server {
        std::string address, appId, clientKey;
        static void Describe(TypeBuilder<Server>& t);
    };
    float timeOut = 10;  // seconds
    std::vector<Server> servers;

    // One server, which knows the game by this name.
    static ServerConfig Of(const std::string& appId);
    static void Describe(TypeBuilder<ServerConfig>& t);
};

struct SignInWithAppleConfig {
    bool enableSignIn = true;
    bool enableServer = true;
    ServerConfig serverConfig = ServerConfig::Of("QX3_V2_APPLE");
    static void Describe(TypeBuilder<SignInWithAppleConfig>& t);
};

struct ConfigAdsPhase1 {
    float ironsrcRetryDelay = 1;  // seconds
    float oguryRetryDelay = 30;
    static void Describe(TypeBuilder<ConfigAdsPhase1>& t);
};

struct SongSuggestionSurveyConfig {
    bool enable = true;
    bool must_show = true;
    int song_start = 5;
    std::string title1, title2;
    std::vector<std::string> option1, option2;
    static void Describe(TypeBuilder<SongSuggestionSurveyConfig>& t);
};

struct PromotePopularSong {
    bool isActive = false;
    std::string path = "textures/promotepopup_thinkingoutloud";
    std::string colorText = "#39FF92FF";
    int idSongPack = 10;
    static void Describe(TypeBuilder<PromotePopularSong>& t);
};

struct SongBannerConfig {
    bool enable = false;
    std::string tabName;
    static void Describe(TypeBuilder<SongBannerConfig>& t);
};

// Choosing artists and genres in a player's first minutes.
struct sr_config {
    int minArtistSelect = 0, maxArtistSelect = 0, minGenreSelect = 0, maxGenreSelect = 0;
    int isBlockLevelUp = 0;
    int NumberArtistDefault = 0, MaxArtistExpand = 0;
    int TutResult = 0;
    float TutResultTimer = 15;  // seconds
    int NotiDay = 0;
    int totalUnlockSongs = 3, totalLockSongs = 2;
    int NumberDaysFreeDailyMix = 2;
    static void Describe(TypeBuilder<sr_config>& t);
};

struct PromoteAlbumResult {
    int songId = 0, albumId = 0;
    int position = 1;
    static void Describe(TypeBuilder<PromoteAlbumResult>& t);
};

// Tables for one group of an older test of prices.
struct ConfigCoinData {
    std::string linkSongData, linkLevelConfig, linkQuestConfig, eventName;
    int videoAdsRewardLife = 2;
    static void Describe(TypeBuilder<ConfigCoinData>& t);
};

struct AdsPopUpModel {
    std::string message, imageUrl, linkUrl;
    static void Describe(TypeBuilder<AdsPopUpModel>& t);
};

// Another game that is recommended in a list of songs.
struct CrossPromotionModel {
    std::string crossname, title, textbtn, subtitle, socialcontext;
    bool enableinandroid = false, enableinios = false;
    std::string iconURL, appstoreURL, googleplayURL;
    static void Describe(TypeBuilder<CrossPromotionModel>& t);
};

// Of two features that this game has in another form: a song for those who come back by a shortcut, and songs that are
// loaded before the tutorial.
struct AppShortcutConfig {
    int AmountToReward = 3;
    int SongRewardId = -1;
    static void Describe(TypeBuilder<AppShortcutConfig>& t);
};

struct TutorialCachingConfig {
    bool IsSkipped = false;
    std::vector<int> CachedSongIds;
    static void Describe(TypeBuilder<TutorialCachingConfig>& t);
};

}  // namespace config
