// What options of single tests set, and the flow of a new player's first minutes.
#pragma once
#include "config/Room.h"

namespace config {

struct TutorialFlowConfig {
    bool genreSelect = true;
    bool newSong1m = true;
    bool phases = false;
    bool freeRecmd = true;
    bool skipTutorial = false;
    bool freeRevive = true;
    int resultScreen = 1;

    // One of the two is enough, so this is true with the starting values and turns false when both
    // genreSelect and freeRecmd are off.
    bool NeedRearrange() const { return genreSelect || freeRecmd; }
    static void Describe(TypeBuilder<TutorialFlowConfig>& t);
};

struct TutorialSongList {
    int id = 0;
    std::string name;
    std::vector<int> song_ids;
    static void Describe(TypeBuilder<TutorialSongList>& t);
};

// The switches start off and the single counts at 0, so an untouched record turns nothing on;
// shardClaimPerRank alone starts with entries.
struct AbTestNextEvolution {
    bool isUsingMultiplier = false;
    bool isUsingMission = false;
    bool isUsingLeaderboard = false;
    bool isUsingResultScreen = false;
    bool isUsingReviveScreen = false;
    bool isUsingBooster = false;
    bool isUsingTournament = false;
    bool isUsingEmoticon = false;
    bool isUsingSpectator = false;
    bool isUsingCustomMatch = false;
    bool isUsingSongShard = false;
    std::vector<int> shardClaimPerRank = {4, 3, 2, 1};
    int shardClaim = 0;
    int unlockShard = 0;
    int dailyShard = 0;
    int maxSongResult = 0;
    static void Describe(TypeBuilder<AbTestNextEvolution>& t);
};

struct ABPerfectLineOptimization {
    int numSongsToOnboardingAP = 3;
    bool alwaysShowOnboardingSetting = true;
    static void Describe(TypeBuilder<ABPerfectLineOptimization>& t);
};

struct ABCosmeticShop {
    bool enable = false;
    int idRewardTile = 0;
    int idRewardTheme = 0;
    int requiredME = 0;
    int version = 0;
    std::string url;
    static void Describe(TypeBuilder<ABCosmeticShop>& t);
};

// On from the start, unlike ABCosmeticShop, which stays off until something sets enable.
struct ABTestSongOfTheDay {
    bool enabled = true;
    int quantity = 40;
    Dictionary<int, std::string> promotedByDaydiff;
    static void Describe(TypeBuilder<ABTestSongOfTheDay>& t);
};

struct AbTestRedTileData {
    std::string songDataUrl;
    std::vector<std::string> config;  // "3:text"

    // A reference into this record, valid as long as the record lives, whereas Config builds a new
    // vector on each call.
    const std::string& SongDataUrl() const { return songDataUrl; }
    // Those with the highest number first.
    std::vector<std::string> Config() const;
    static void Describe(TypeBuilder<AbTestRedTileData>& t);
};

// The first value is also what optionSuggest starts with, so finding it there does not show that
// an option was chosen.
enum class SuggestionOption { Ab_levelpopup, Ab_removelevel, Ab_removecomplete };

// Has no Describe, unlike the records above. At most one of the three checks is true at a time,
// since optionSuggest holds a single value.
struct SongSuggestionOption {
    bool isInAbtest = false;
    int numberSongSuggest = 0;
    SuggestionOption optionSuggest{};
    std::string urlSongList;

    // isInAbtest guards all three checks: a fresh record already holds Ab_levelpopup, yet
    // isRemovePopup is false until isInAbtest is set.
    bool isRemoveLevel() const { return isInAbtest && optionSuggest == SuggestionOption::Ab_removelevel; }
    bool isRemoveComplete() const { return isInAbtest && optionSuggest == SuggestionOption::Ab_removecomplete; }
    bool isRemovePopup() const { return isInAbtest && optionSuggest == SuggestionOption::Ab_levelpopup; }
};

}  // namespace config
