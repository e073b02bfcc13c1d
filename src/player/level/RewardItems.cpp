/*
 * Gives the coins and songs of a level and fills in what the popup shows of them. Coins are only
 * asked for, by a signal on the bus. A song is picked and unlocked here, and then written back
 * into the item, so its data is complete only after ApplyReward.
 */
#include "player/level/RewardItems.h"

#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "player/wallet/CurrencyService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongGift.h"
#include "songs/unlock/SongUtilities.h"

namespace player {

using songs::SongUtilities;

REGISTER_TYPE(JourneyRewardAssetConfig);

void RewardItemAssetData::Describe(TypeBuilder<RewardItemAssetData>& t) {
    using D = RewardItemAssetData;
    t.Fields<&D::ItemName, &D::ItemIcon, &D::ItemTemplate>();
}

void JourneyRewardAssetConfig::Describe(TypeBuilder<JourneyRewardAssetConfig>& t) {
    t.Base<SettingsAsset>();
    t.Field<&JourneyRewardAssetConfig::_rewardItemData>();
}

CoinRewardItem::CoinRewardItem(RewardItemData data, RewardItemAssetData look, Ref<app::SignalBus> signalBus)
    : IRewardItem(std::move(data), std::move(look)), _signalBus(std::move(signalBus)) {
    if (Data.RewardItemId.empty()) Data.RewardItemId = "coin";
}

void CoinRewardItem::ApplyReward() {
    _signalBus->Fire(ModifyCurrencySignal{CurrencyType::Coin,
                                          Data.Amount,
                                          {.ModifyReason = "player_level_milestone_reward",
                                           .ModifySourceId = "player_level_reward_service",
                                           .InstanceUpdate = true}});
}

void SongRewardItem::ApplyReward() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    if (!catalogue) return;
    // An id that the catalogue does not know is treated like no id, and the choice falls to the
    // songs still left.
    auto song = Data.RewardItemId.empty() ? nullptr : catalogue->GetSongDataItemById(Data.RewardItemId);
    // One that the player has never tried, if there is one.
    auto left = song ? std::vector{song} : songs::SongGift::Left();
    // Songs without a record move to the front and keep their order; those with one stay behind as
    // a fallback. A named song is alone in the list and so is taken in either case.
    std::ranges::stable_partition(left, [](const auto& row) { return !SongUtilities::IsOwnedByPlayer(row); });
    if (left.empty()) return;
    song = left.front();

    // One that was only tried has a record, too, and is still locked.
    if (!SongUtilities::IsOwnedByPlayer(song) || !SongUtilities::IsOpenForGood(song))
        SongUtilities::UnlockSong(song, UNLOCK_METHOD::LEVEL_REWARD, "level_journey_reward");
    app::MessageBus::Announce({app::MessageBusType::OnBuySong});
    // The popup must show the song that was really given. Filling the id also makes IsEmpty false
    // for an item that came without one.
    coverUrl = song->squareCover;
    Data.RewardItemId = song->IdToString();
    Data.ItemName = song->songName;
    Data.ItemSubText = song->singerName;
}

}  // namespace player
