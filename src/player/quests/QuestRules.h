// How the quests of Quest.h count, what they are called, and what their rewards give.
#pragma once
#include "player/quests/Quest.h"

namespace player {

void Reward(const QuestReward& reward, const std::string& shard_source);  // into the profile, which the caller saves
std::string GetName(const QuestReward& reward);
std::string GetDescription(const QuestReward& reward);
std::string GetRewardTypeEventData(const QuestReward& reward);  // "song_shard_5"

inline bool IsCompleted(const Quest& quest) { return quest.count >= quest.requirement; }
// Both answer whether the quest has changed; Set never lowers the count.
bool Count(Quest& quest, float amount);
bool Set(Quest& quest, float amount);
float GetProgress(const Quest& quest);  // 0 to 1
std::string GetProgressText(const Quest& quest);
std::string GetName(const Quest& quest, bool colorNumber);
std::string GetDescription(const Quest& quest);

int NumCompleted(const QuestPack& pack);
inline bool IsCompleted(const QuestPack& pack) { return NumCompleted(pack) == std::ssize(pack.quests); }
float Progress(const QuestPack& pack);  // 0 to 1

}  // namespace player
