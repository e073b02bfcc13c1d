// Where songs come from when the content service recommends them.
#pragma once
#include "config/Room.h"

namespace config {

struct RVDConfig {
    std::string recommendAPI;
    std::string urlTutorial;
    std::string urlMainSong;
    std::string urlSongpack;
    std::string urlArtist;
    std::string botPos;
    std::string localizeIntro;
    int versionMain = 0;
    int versionTutorial = 0;
    int versionPack = 0;
    int versionArtist = 0;
    int limitRecentID = 0;
    int minSongStartForRecommend = 0;
    bool useLongRecommendList = false;
    std::string songLengthToDisplay;
    bool forceMotif = false;  // how charts become tiles
    bool removeTile = false;  // how charts become tiles
    bool enable = false;

    // That of the player's tests, found once.
    static Shared<RVDConfig> GetCurrentConfig();
    static void Describe(TypeBuilder<RVDConfig>& t);
};

}  // namespace config
