// What the profile remembers of each song: the best result, and how the song came to the player.
#pragma once
#include "player/Room.h"

namespace player {

enum class UNLOCK_METHOD : int {
    NORMAL = 0,
    WORD_HUNT = 1,
    MISSION = 2,
    INTERSTITIAL_ADS_REWARD_SONG4 = 3,
    ACTION_REWARD_SONG = 4,
    INTERSTITIAL_ADS_REWARD_SONG3 = 5,
    REWARD_AD = 6,
    WEEKLY_CHALLENGE_REWARD = 7,
    APP_SHORTCUT_RETURN_GIFT = 8,
    APP_SHORTCUT_RETURN_MISSION_REWARD = 9,
    GIVE_AWAY_REWARD = 10,
    NOTE_COLLECTION_REWARD = 11,
    SONG_CHALLENGE = 12,
    COIN = 13,
    LEVEL_REWARD = 14,
    FREE_TUTORIAL = 100,
};
void Describe(EnumBuilder<UNLOCK_METHOD>& e);

struct SmallPlayerSongModel {
    int star = 0;
    int crown = 0;
    int score = 0;
    int scoreMult = 0;
    static void Describe(TypeBuilder<SmallPlayerSongModel>& t);
};

struct PlayerSongModel {
    int id = -1;  // 0 or less: the song is known by lykId alone
    int star = 0;
    int crown = 0;
    int score = 0;  // without the multiplier; -1 when the song was unlocked, but never played
    float Accuracy = 0;
    int scoreMult = 0;  // as played
    int numAdsCheckPoint = 0;
    int unlockMethod = 0;  // an UNLOCK_METHOD
    std::string songUnlockType;
    std::string lykId;
    bool isFavourite = false;
    bool isWatchRewarded = false;
    int highScoreCount = 0;
    int playedCount = 0;
    bool played = false;

    std::string GetCorrectId() const { return id >= 1 ? IdToString() : lykId; }
    std::string IdToString() const { return ToText(id); }
    int Star() const { return star; }
    int Crown() const { return crown; }
    int Score() const { return score; }
    bool IsAdReward() const { return isWatchRewarded || unlockMethod == int(UNLOCK_METHOD::REWARD_AD); }
    SmallPlayerSongModel MakeSmall() const { return {star, crown, score, scoreMult}; }
    static void Describe(TypeBuilder<PlayerSongModel>& t);

private:
    // What others read in saved profiles beside the fields; here it is worked out.
    template <class T>
    void Ignore(const T&) {}
};

// As older profiles hold them.
struct RankPlayerSongModel {
    std::string Key;
    Shared<PlayerSongModel> Value;
    static void Describe(TypeBuilder<RankPlayerSongModel>& t);
};

struct SongHistoryData {
    int songID = 0;
    std::string lykID;
    int64_t lastTimePlayed = 0;  // seconds since 1970
    static void Describe(TypeBuilder<SongHistoryData>& t);
};

struct CheckpointDataModel {
    std::string songId;
    int score = 0;
    int star = 0;
    static void Describe(TypeBuilder<CheckpointDataModel>& t);
};

// What a finished song has changed in its record.
struct UpdateSongDataResult {
    bool IsNewHighScore = false;  // anything that was saved, also crowns alone
    int NewStar = 0;              // gained over the record
    int RepeatedStar = 0;         // the record before
    int NewCrown = 0;
    int RepeatedCrown = 0;
};

}  // namespace player
