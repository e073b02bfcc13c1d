/*
 * Names the mission kinds and lists the saved fields of rewards, tasks and packs for the record
 * system. The descriptions nest: a pack holds tasks, and a task holds its reward.
 */
#include "player/quests/Quest.h"

namespace player {

void Describe(EnumBuilder<QuestType>& e) {
    using enum QuestType;
    e.Values<INVALID, CollectCrown, CollectStar, PlaySong, PlaySongCrown, PlayNewSong, ReachAny3Stars, ReachAny3Crowns,
             PlayQuickMatch, WinQuickMatch, PlayCustomMatch, AchieveScore, AchieveNewHighscore, PerfectStreak,
             HaveSongsInArtistAlbum, Wishlist, Login, PlayNewSongInDays, ReachAny3StarsInDays, PlayHotTagSong,
             PlayNewTagSong, Reach3Stars, Reach3Crowns>();
}

void Describe(EnumBuilder<QuestRewardType>& e) {
    using enum QuestRewardType;
    // The number 8 has no name here, yet a drawn pack can carry it by a cast, so code looking for
    // it compares the number.
    e.Values<INVALID, SONG_SHARD, MULTIPLIER, CHECKPOINT, SHIELD, INF_MULTIPLIER, INF_CHECKPOINT, INF_SHIELD, SONGS>();
}

void QuestReward::Describe(TypeBuilder<QuestReward>& t) { t.Fields<&QuestReward::type, &QuestReward::quantity>(); }

void Quest::Describe(TypeBuilder<Quest>& t) {
    t.Fields<&Quest::packId, &Quest::questType, &Quest::requirement, &Quest::rewards, &Quest::count,
             &Quest::valueForQuest>();
}

void QuestPack::Describe(TypeBuilder<QuestPack>& t) { t.Fields<&QuestPack::quests, &QuestPack::previousPack>(); }

}  // namespace player
