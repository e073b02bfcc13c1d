// Settings of the whole game, under "globalConfig".
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"

namespace config {

struct SelectionThemeV2Data {
    int type = 0;
    std::string name;
    static void Describe(TypeBuilder<SelectionThemeV2Data>& t);
};

// When players choose a theme before a song.
struct SelectionThemeV2Config {
    int songStartX = 0;
    int levelX = -1;  // -1: songStartX counts
    std::vector<SelectionThemeV2Data> listTheme;
    Shared<SelectionThemeV2Data> themePlayed;
    static void Describe(TypeBuilder<SelectionThemeV2Config>& t);
};

struct CorGlobalConfig {
    bool OnPermissionPopup = true;
    float waittingShowAds = 3;
    float limit_time_show_ad_tutorial = 30;
    float ContinueCloseBtnShowAfterTime = 2;
    bool useSuperpowered_iOS = true;
    bool useFacebookLogin_iOS = true;
    bool turnOnGoogleFeature = false;
    int ab_unlock_endless_mode_win = -1;
    float beginDistanceBySecond_endless = 2500;
    float speed_ab_unlock_endless_mode_win = 1;
    bool turnOnPromotionSongList = false;
    bool enableMoreGameBtn = true;
    bool enableRewardVideo = true;  // off: what a video would earn is given without one
    std::vector<int> ListAlbumIcon = {9,  10, 11, 12, 13,
                                      14, 15, 16, 17};  // song packs that have the background of an album
    bool enableFlowOpenGM = false;                      // the hidden way to the developers' menu
    std::string passwordGM = app::PackagedKey("passwordGM");
    float timeoutLogin = 30;
    std::string special_song_url = app::ServiceAddress("media", "/ConfigGenenal/Cantivo_SongData_2019_Specialsong.txt");
    bool genre_4tabs = false;
    bool enable_genre_tab = false;
    int dailyquest_session = 0;
    std::vector<int> dailyquest_timeeachsession;
    bool enable_questsongs = false;
    std::vector<std::string> lstEventSendToAF = {"ruby_from_video_rewarded_new_2", "ruby_receive_video_2_2",
                                                 "EventBox_Claim", "Dailyreward_show"};
    std::vector<std::string> lstNewEventAFV2;
    Shared<SelectionThemeV2Config> configSelectionThemeV2;

    CorGlobalConfig();
    // The events that attribution is meant to hear, too. Analytics go by AppsFlyerAnalyticConfig instead.
    std::set<std::string> hashAFEvent() const { return {lstEventSendToAF.begin(), lstEventSendToAF.end()}; }
    static void Describe(TypeBuilder<CorGlobalConfig>& t);
};

}  // namespace config
