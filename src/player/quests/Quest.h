// The quests of missions, which are switched off (QuestManager.h); those that players have are in DailyQuestModel.h.
//
// Packs of three tasks, each with its reward, as the profile keeps them. Kinds are numbers in saved profiles.
#pragma once
#include "player/Room.h"

namespace player {

enum class QuestType : int {
    INVALID = 0,
    CollectCrown = 1,
    CollectStar = 2,
    PlaySong = 3,
    PlaySongCrown = 4,
    PlayNewSong = 5,
    ReachAny3Stars = 6,
    ReachAny3Crowns = 7,
    PlayQuickMatch = 8,
    WinQuickMatch = 9,
    PlayCustomMatch = 10,
    AchieveScore = 11,
    AchieveNewHighscore = 12,
    PerfectStreak = 13,
    HaveSongsInArtistAlbum = 14,
    Wishlist = 15,
    Login = 16,
    PlayNewSongInDays = 17,
    ReachAny3StarsInDays = 18,
    PlayHotTagSong = 19,
    PlayNewTagSong = 20,
    Reach3Stars = 21,
    Reach3Crowns = 22,
};
void Describe(EnumBuilder<QuestType>& e);

// 8 is in use and grants nothing.
enum class QuestRewardType : int {
    INVALID = 0,
    SONG_SHARD = 1,
    MULTIPLIER = 2,
    CHECKPOINT = 3,
    SHIELD = 4,
    INF_MULTIPLIER = 5,
    INF_CHECKPOINT = 6,
    INF_SHIELD = 7,
    SONGS = 9,
};
void Describe(EnumBuilder<QuestRewardType>& e);

struct QuestReward {
    QuestRewardType type = QuestRewardType::INVALID;
    int quantity = 0;
    static void Describe(TypeBuilder<QuestReward>& t);
};

struct Quest {
    int packId = 0;
    QuestType questType = QuestType::INVALID;
    float requirement = 0;
    QuestReward rewards;
    float count = 0;            // may pass the requirement
    std::string valueForQuest;  // the song or artist that some kinds ask for
    static void Describe(TypeBuilder<Quest>& t);
};

struct QuestPack {
    std::vector<Quest> quests;
    int previousPack = -1;  // the template that its rewards were drawn from
    static void Describe(TypeBuilder<QuestPack>& t);
};

}  // namespace player
