/*
 * Applies the rules of quests and their rewards: it counts progress, finds the words for names and
 * descriptions, and books rewards into the player's profile. Progress runs through Count, and Set
 * turns a new total into an addition for it, so completion is reported from one place. Both kinds
 * of reward end in the same switch, where shards may become coins by way of CoinsFor. The figures
 * of a pack are worked out from its quests at each call, so no separate flag has to be kept in
 * step.
 */
#include "player/quests/QuestRules.h"

#include "analytics/AnalyticsHelper.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTestRecords.h"
#include "config/tables/ArtistTables.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongGift.h"

namespace player {

using analytics::AnalyticsHelper;

namespace {

// The name is fixed English text, while descriptionKey is looked up in the localisation.
struct RewardWords {
    QuestRewardType type;
    const char* name;
    const char* descriptionKey;
};
// Rows are found by type, so their order is free. A kind without a row gets the fallback texts of
// GetName and GetDescription.
constexpr RewardWords RewardsWords[] = {
    {QuestRewardType::SONG_SHARD, "Song Shard", "1145"},
    {QuestRewardType::MULTIPLIER, "Multiplier Boost", "1146"},
    {QuestRewardType::CHECKPOINT, "Checkpoint", "1143"},
    {QuestRewardType::SHIELD, "Shield", "1144"},
    {QuestRewardType::INF_MULTIPLIER, "Infinite Multiplier", "1147"},
    {QuestRewardType::INF_CHECKPOINT, "Infinite Checkpoint", "1148"},
    {QuestRewardType::INF_SHIELD, "Infinite Shield", "1149"},
    {QuestRewardType::SONGS, "Free Song", "1188"},
};

// Null for a kind without a row, so callers test the result before they use it.
const RewardWords* WordsOf(QuestRewardType type) {
    const auto found = std::ranges::find(RewardsWords, type, &RewardWords::type);
    return found == std::end(RewardsWords) ? nullptr : found;
}

// "" for a kind that is none.
std::string QuestText(const std::string& prefix, QuestType type) {
    // Both bounds follow the order of the enum. A type placed after Reach3Crowns would get empty
    // texts until the upper bound moves with it.
    const bool isKnown = type > QuestType::INVALID && type <= QuestType::Reach3Crowns;
    return isKnown ? Localization::Get(prefix + ToText(type)) : "";
}

std::string Highlighted(const std::string& text) { return "<color=#ffff00>" + text + "</color>"; }

void PostCompleteProcess(const Quest& quest) { AnalyticsHelper::LogQuestCompleted(int(quest.questType)); }

}  // namespace

// ---- rewards

int CoinsFor(const QuestReward& reward) {
    // The result is 0 for every other kind, and for shards as long as a song is left to open with
    // them.
    if (reward.type != QuestRewardType::SONG_SHARD || songs::SongGift::IsAnyLeftForCoins()) return 0;
    // At least 1, because the configured number is a divisor below.
    const int shardsOfSong = std::max(config::ABTestManager::Instance()->ABTestNextEvolution().unlockShard, 1);
    // Multiplying before dividing keeps the fraction until the end. If a song were worth 500 coins
    // and took 10 shards, 3 shards would give 500 * 3 / 10 = 150.
    return songs::SongGift::CoinsInstead() * reward.quantity / shardsOfSong;
}

void Reward(const QuestReward& reward, const std::string& shard_source) {
    auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    switch (reward.type) {
        case QuestRewardType::SONG_SHARD:
            // A positive result from Pay ends the case here, so the same reward is not added as
            // shards too.
            if (songs::SongGift::Pay(CoinsFor(reward), shard_source) > 0) break;
            profile.SyncLocalData()->CurrentSongShard += reward.quantity;
            AnalyticsHelper::LogSongShardReceived(reward.quantity, shard_source);
            break;
        case QuestRewardType::MULTIPLIER:
            profile.Inventory()->boostMultiplier += reward.quantity;
            break;
        case QuestRewardType::CHECKPOINT:
            profile.Inventory()->boostCheckpoint += reward.quantity;
            break;
        case QuestRewardType::SHIELD:
            profile.Inventory()->boostShield += reward.quantity;
            break;
        case QuestRewardType::INF_MULTIPLIER:
            profile.Inventory()->infMultiplier += float(reward.quantity);
            break;
        case QuestRewardType::INF_CHECKPOINT:
            profile.Inventory()->infCheckpoint += float(reward.quantity);
            break;
        case QuestRewardType::INF_SHIELD:
            profile.Inventory()->infShield += float(reward.quantity);
            break;
        default:
            break;
    }
}

std::string GetName(const QuestReward& reward) { return WordsOf(reward.type) ? WordsOf(reward.type)->name : "No Name"; }

std::string GetDescription(const QuestReward& reward) {
    // Asked first, so that shards which turn into coins are not described as shards.
    if (CoinsFor(reward) > 0) return Localization::Get("gift.no_song_left");
    return WordsOf(reward.type) ? Localization::Get(WordsOf(reward.type)->descriptionKey) : "Nothing to see here";
}

std::string GetRewardTypeEventData(const QuestReward& reward) {
    return Lower(ToText(reward.type)) + "_" + ToText(reward.quantity);
}

void QuestRewardPack::Describe(TypeBuilder<QuestRewardPack>& t) {
    t.Fields<&QuestRewardPack::type, &QuestRewardPack::quantity>();
}

void Reward(const QuestRewardPack& reward, const std::string& shard_source) {
    const bool hasShards = config::ABTestManager::Instance()->ABTestNextEvolution().isUsingSongShard;
    // With shards switched off the lower bound moves up to MULTIPLIER, and a shard reward then
    // gives nothing. The range test relies on the order of the enum.
    const auto first = hasShards ? QuestRewardType::SONG_SHARD : QuestRewardType::MULTIPLIER;
    if (reward.type >= first && reward.type <= QuestRewardType::SHIELD)
        Reward(QuestReward{reward.type, reward.quantity}, shard_source);
}

std::string GetName(const QuestRewardPack& reward) {
    if (reward.type == QuestRewardType::CHECKPOINT) return "Checkpoint Boost";
    if (reward.type == QuestRewardType::SHIELD) return "Shiled Boost";
    return reward.type == QuestRewardType::SONGS ? "No Name" : GetName(QuestReward{reward.type, reward.quantity});
}

// ---- quests

bool Count(Quest& quest, float amount) {
    // A completed quest takes no more, which also keeps its completion from being logged twice.
    if (IsCompleted(quest)) return false;
    // The count is not cut off at the requirement: 4 of 5 plus 3 gives 7.
    quest.count += amount;
    if (IsCompleted(quest)) PostCompleteProcess(quest);
    return true;
}

// With a count of 3, an amount of 5 adds 2, while an amount of 3 or less changes nothing and
// answers false.
bool Set(Quest& quest, float amount) { return amount > quest.count && Count(quest, amount - quest.count); }

// Testing completion first caps the result at 1 and keeps a requirement of 0 from being divided
// by, as a count of 0 already fulfils it.
float GetProgress(const Quest& quest) { return IsCompleted(quest) ? 1 : quest.count / quest.requirement; }

std::string GetProgressText(const Quest& quest) { return Format("{0:N0}/{1:N0}", quest.count, quest.requirement); }

std::string GetName(const Quest& quest, bool colorNumber) {
    const auto holder = config::ConfigManager::Instance();
    const auto text = QuestText("Quest.", quest.questType);
    if (quest.questType == QuestType::HaveSongsInArtistAlbum) {
        const auto& artists = holder->configArtistDiscovery;
        const auto artist = artists ? artists->GetArtistById(quest.valueForQuest) : nullptr;
        // An artist who is not found is shown by the raw id, so the sentence keeps a subject.
        return Replace(text, "{0}", Highlighted(artist ? artist->name : quest.valueForQuest));
    }
    if (quest.questType == QuestType::Reach3Stars || quest.questType == QuestType::Reach3Crowns) {
        const auto& songs = holder->configSongData();
        const auto song = songs ? songs->GetSongDataItemById(std::string_view(quest.valueForQuest)) : nullptr;
        // A song that is not found leaves the place empty, unlike an artist. Song titles are not
        // coloured, whatever colorNumber says.
        return Replace(text, "{0}", song ? song->songName : "");
    }
    return Replace(text, "{0}", colorNumber ? Highlighted(ToText(quest.requirement)) : ToText(quest.requirement));
}

std::string GetDescription(const Quest& quest) { return QuestText("Quest.Desc.", quest.questType); }

int NumCompleted(const QuestPack& pack) {
    return int(std::ranges::count_if(pack.quests, [](const Quest& quest) { return IsCompleted(quest); }));
}

float Progress(const QuestPack& pack) {
    // An empty pack counts as finished, in line with IsCompleted, where 0 equals 0. Two of three
    // quests give about 0.67.
    return pack.quests.empty() ? 1 : float(NumCompleted(pack)) / float(pack.quests.size());
}

REGISTER_TYPE(ScriptableQuest);

void ScriptableQuest::Describe(TypeBuilder<ScriptableQuest>& t) {
    t.Base<SettingsAsset>();
    t.Field<&ScriptableQuest::data>();
}

}  // namespace player
