// How the quests of Quest.h count, what they are called, and what their rewards give.
#pragma once
#include "engine/scene/Assets.h"
#include "player/quests/Quest.h"

namespace player {

void Reward(const QuestReward& reward, const std::string& shard_source);  // into the profile, which the caller saves
// What shards are worth to a player who has all songs that they open; else 0.
int CoinsFor(const QuestReward& reward);
std::string GetName(const QuestReward& reward);
std::string GetDescription(const QuestReward& reward);
std::string GetRewardTypeEventData(const QuestReward& reward);  // "song_shard_5"

// A reward of an older kind: boosts, and shards while these are in use.
struct QuestRewardPack {
    QuestRewardType type = QuestRewardType::INVALID;
    int quantity = 0;
    static void Describe(TypeBuilder<QuestRewardPack>& t);
};
void Reward(const QuestRewardPack& reward, const std::string& shard_source);
std::string GetName(const QuestRewardPack& reward);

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

// A pack as a settings file.
class ScriptableQuest : public SettingsAsset {
public:
    QuestPack data;
    static void Describe(TypeBuilder<ScriptableQuest>& t);
};

}  // namespace player
