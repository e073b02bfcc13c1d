/*
 * Turns milestone levels into rewards in two stages, with the model's lists as the shared state. A
 * level that is reached first goes into the cached list, either on a level change or through
 * ValidateMilestoneReward. GrantAllCachedReward later builds the items of each waiting level,
 * applies them and moves the level to the claimed list. The table of milestones must be filled
 * from the config before this, since without a valid one nothing is cached or granted.
 */
#include "player/level/PlayerLevelRewardService.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongGift.h"

namespace player {

void LevelRewardMilestone::ApplyRemoteConfig(const config::PlayerLevelConfig& config) {
    RewardMap.Clear();
    // Milestones without rewards are dropped, and a level that is already a milestone is passed
    // over, so the first of two entries for it stays.
    for (const auto& milestone : config.RewardMilestones)
        if (!milestone.Rewards.empty() && !IsMilestoneLevel(milestone.Level))
            RewardMap.Set(milestone.Level, milestone.Rewards);
}

std::vector<int> LevelRewardMilestone::GetMilestoneLevels() const {
    std::vector<int> levels;
    for (const auto& [level, rewards] : RewardMap) levels.push_back(level);
    return levels;
}

PlayerLevelRewardService::PlayerLevelRewardService(Ref<app::SignalBus> signalBus, Ref<PlayerLevelModel> model)
    : _signalBus(std::move(signalBus)), _model(std::move(model)) {
    _signalBus->Subscribe<PlayerLevelChangedSignal>({this, &PlayerLevelRewardService::OnPlayerLevelChanged});
}

void PlayerLevelRewardService::Describe(TypeBuilder<PlayerLevelRewardService>& t) {
    t.Constructor<Ref<app::SignalBus>, Ref<PlayerLevelModel>>();
    // May be missing; the items then get a default look.
    t.InjectOptional<&PlayerLevelRewardService::_assetConfig>();
}

// ---- what waits

int PlayerLevelRewardService::CacheReached() {
    int added = 0;
    for (const int level : table->GetMilestoneLevels()) {
        // Makes repeated calls harmless. At level 7, with milestones 3, 5 and 10 and 3 already
        // claimed, only 5 is added.
        if (level > _model->GetPlayerLevel() || _model->IsClaimed(level) || _model->IsCached(level)) continue;
        _model->AddMilestoneRewardCached(level);
        ++added;
    }
    return added;
}

void PlayerLevelRewardService::OnPlayerLevelChanged(const PlayerLevelChangedSignal&) {
    if (!IsValid()) return;
    if (const int level = _model->GetPlayerLevel(); table->IsMilestoneLevel(level))
        _model->AddMilestoneRewardCached(level);
    // Picks up lower milestones that are neither claimed nor waiting, such as those a newer config
    // has added.
    CacheReached();
    _model->Save();
}

void PlayerLevelRewardService::ValidateMilestoneReward() {
    if (!IsValid()) return app::LogV2::LogError("Error validating milestone reward: there are no milestones");
    // Announced only when something new waits; the save below happens either way.
    if (CacheReached() > 0) _signalBus->Fire(LevelRewardCachedSignal());
    _model->Save();
}

// ---- what is given

std::vector<Shared<IRewardItem>> PlayerLevelRewardService::GetRewardItems(int level) const {
    std::vector<Shared<IRewardItem>> items;
    if (!IsValid()) return items;
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    for (const auto& reward : table->RewardMap.Get(level)) {
        const auto look =
            _assetConfig ? _assetConfig->GetRewardItemAssetData(reward.RewardType) : RewardItemAssetData();
        RewardItemData data{.RewardItemId = reward.RewardId, .LevelReward = level, .Amount = reward.RewardAmount};
        // An amount of zero still makes an item, a negative one does not.
        if (reward.RewardType == LevelRewardType::Coin && data.Amount >= 0)
            items.push_back(MakeShared<CoinRewardItem>(data, look, _signalBus));
        if (reward.RewardType != LevelRewardType::Song || !catalogue) continue;

        // An id the catalogue does not know is treated like no id.
        const bool isNamed = !reward.RewardId.empty() && catalogue->GetSongDataItemById(reward.RewardId);
        // No more songs are promised than the catalogue holds.
        const int count = std::min<int>(reward.RewardAmount, int(catalogue->GetAllSongInRecord().size()));
        data.Amount = 1;
        // A named song is given even when the amount is 0, since isNamed counts as 1. With a known
        // id and an amount of 3, the first item carries the id and the other two have none.
        for (int song = 0; song < std::max<int>(count, isNamed); ++song) {
            if (song > 0 || !isNamed) data.RewardItemId.clear();
            items.push_back(MakeShared<SongRewardItem>(data, look));
        }
    }
    return items;
}

Shared<IRewardItem> PlayerLevelRewardService::PayCoinsInstead(int level) {
    const RewardItemData data{.LevelReward = level, .Amount = songs::SongGift::PayCoinsInstead("level_journey")};
    // Null tells the caller that no coins were paid, and it then lists the original item.
    if (data.Amount == 0) return nullptr;
    const auto look =
        _assetConfig ? _assetConfig->GetRewardItemAssetData(LevelRewardType::Coin) : RewardItemAssetData();
    return MakeShared<CoinRewardItem>(data, look, _signalBus);
}

void PlayerLevelRewardService::GrantAllCachedReward() {
    if (!IsValid()) return app::LogV2::LogError("Error granting reward: there are no milestones");
    std::vector<Shared<IRewardItem>> granted;
    // Takes the front anew each round; the loop ends because each round removes its level from the
    // list.
    while (!_model->GetMilestoneRewardsCached().empty()) {
        const int level = static_cast<int>(_model->GetMilestoneRewardsCached().front());
        for (const auto& item : GetRewardItems(level)) {
            // Caught for each item, so one that fails is logged and left out while the others are
            // still given.
            try {
                item->ApplyReward();
                // Asked only after ApplyReward, as an item may turn out empty there. The coin item
                // that replaces it is listed but not applied.
                const auto coins = item->IsEmpty() ? PayCoinsInstead(level) : nullptr;
                granted.push_back(coins ? coins : item);
            } catch (const std::exception& error) {
                app::LogV2::LogError(std::string("Error granting reward: ") + error.what());
            }
        }
        _model->AddMilestoneRewardClaimed(level);
        _model->RemoveMilestoneRewardCached(level);
        // Saved once both lists have changed, so the record does not show the level as claimed and
        // waiting at once.
        _model->Save();
    }
    // One signal covers all the levels granted, and carries the player's present level, not that
    // of a milestone.
    if (!granted.empty()) _signalBus->Fire(JourneyGrantedRewardSignal{_model->GetPlayerLevel(), granted});
}

}  // namespace player
