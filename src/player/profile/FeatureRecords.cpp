/*
 * Lists the fields of the small records kept inside the profile, so that the type builder knows
 * them. Records that hold other records, such as the shop's and the battle ranking's, rely on
 * those having a Describe of their own. Only the countdown of unlimited boosts at the end changes
 * any data.
 */
#include "player/profile/FeatureRecords.h"

#include "engine/base/Time.h"

namespace player {

void Describe(EnumBuilder<LaunchedType>& e) {
    using enum LaunchedType;
    e.Values<None, Reward, Mission>();
}

void AccountInfo::Describe(TypeBuilder<AccountInfo>& t) {
    t.Fields<&AccountInfo::type, &AccountInfo::facebook_id, &AccountInfo::account_id, &AccountInfo::name,
             &AccountInfo::email>();
}

// The first three are whole numbers of boosts and the last three are seconds left, so the two
// groups must not be mixed up.
void ItemInventory::Describe(TypeBuilder<ItemInventory>& t) {
    t.Fields<&ItemInventory::boostShield, &ItemInventory::boostCheckpoint, &ItemInventory::boostMultiplier,
             &ItemInventory::infShield, &ItemInventory::infCheckpoint, &ItemInventory::infMultiplier>();
}

void ShopItemProgress::Describe(TypeBuilder<ShopItemProgress>& t) {
    t.Fields<&ShopItemProgress::itemId, &ShopItemProgress::progressAmount>();
}

void ShopData::Describe(TypeBuilder<ShopData>& t) {
    t.Fields<&ShopData::currentTileId, &ShopData::currentThemeId, &ShopData::shopItemProgress>();
}

void RankingMatchHistory::Describe(TypeBuilder<RankingMatchHistory>& t) {
    t.Fields<&RankingMatchHistory::season, &RankingMatchHistory::rank, &RankingMatchHistory::claimed>();
}

void BattleRankingTrace::Describe(TypeBuilder<BattleRankingTrace>& t) {
    t.Fields<&BattleRankingTrace::isPlayed, &BattleRankingTrace::lastTimePlayed>();
}

// The history and the trace of the last battle are records themselves and are described above. The
// rank starts at 0, which means none yet, not a place.
void LocalRankBMData::Describe(TypeBuilder<LocalRankBMData>& t) {
    t.Fields<&LocalRankBMData::curRank, &LocalRankBMData::curSeason, &LocalRankBMData::curPoints,
             &LocalRankBMData::total_battle, &LocalRankBMData::total_win, &LocalRankBMData::curAvatarType,
             &LocalRankBMData::curAvatarFrameType, &LocalRankBMData::allAvatar, &LocalRankBMData::history,
             &LocalRankBMData::battleRankingTrace>();
}

// The cooldown is optional, so no date differs from every real one. Both last indexes start at -1,
// which cannot be mistaken for the first entry, 0.
void GiveAwayRewardsData::Describe(TypeBuilder<GiveAwayRewardsData>& t) {
    t.Fields<&GiveAwayRewardsData::CountSongStart, &GiveAwayRewardsData::ShowedCount,
             &GiveAwayRewardsData::DeclineDayCount, &GiveAwayRewardsData::CooldownDate,
             &GiveAwayRewardsData::LastSongIndex, &GiveAwayRewardsData::LastThemeIndex>();
}

void AppShortcutReturnData::Describe(TypeBuilder<AppShortcutReturnData>& t) {
    t.Fields<&AppShortcutReturnData::launchedType, &AppShortcutReturnData::completed,
             &AppShortcutReturnData::currentSongCount, &AppShortcutReturnData::targetSongToReward,
             &AppShortcutReturnData::lastSongCountShowInPopup, &AppShortcutReturnData::adsShowedFirstTime,
             &AppShortcutReturnData::check2ndTime>();
}

// A new record's timeCache is the moment it was made, not 0, so a zero test does not tell whether
// it was ever set.
void DailyRewardWithAds::Describe(TypeBuilder<DailyRewardWithAds>& t) {
    t.Fields<&DailyRewardWithAds::timeCache, &DailyRewardWithAds::isActive, &DailyRewardWithAds::realActive>();
}

// PlayerDataModel writes timeOpen, claimed and loop, and makes the record when one of the latter
// two is first set.
void DailyRewardNormalUserClaimed::Describe(TypeBuilder<DailyRewardNormalUserClaimed>& t) {
    t.Fields<&DailyRewardNormalUserClaimed::timeOpen, &DailyRewardNormalUserClaimed::currentClaimed,
             &DailyRewardNormalUserClaimed::claimed, &DailyRewardNormalUserClaimed::loop>();
}

// Takes the length of the current frame, so it must run once in a frame; a second call would use
// up the time twice. The delta is unscaled, so slowing or stopping the game's time scale does not
// stretch a boost. With 0.01 seconds left, a frame of 0.02 gives 0, not a negative rest.
void ItemInventory::ReduceBuffDuration() {
    for (auto* seconds : {&infShield, &infCheckpoint, &infMultiplier})
        *seconds = std::max(*seconds - Time::UnscaledDelta(), 0.f);
}

}  // namespace player
