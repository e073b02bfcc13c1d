// Songs and packs that are bought, unlocked or won. Stub: nothing can be had yet.
#include "player/profile/PlayerDataService.h"
#include "songs/ConfigSongDataItem.h"

namespace player {

void Describe(EnumBuilder<RewardLevelState>& e) {
    using enum RewardLevelState;
    e.Values<Lock, Unlock, Claimed>();
}

// ---- songs and packs

bool PlayerDataService::IsSongPurchased(const Song& song) { return song && IsSongPurchased(song->IdToString()); }
bool PlayerDataService::CanBuySong(const Song&) { return false; }
bool PlayerDataService::BuySong(const Song&) { return false; }
bool PlayerDataService::BuySong(const std::string&) { return false; }
void PlayerDataService::UnlockSong(const Song&) {}
bool PlayerDataService::UnlockWithShard(const Song&) { return false; }
bool PlayerDataService::BuySongPack(const Pack&) { return false; }
bool PlayerDataService::BuySongPackByET(const Pack&) { return false; }
bool PlayerDataService::CheckSongPackBought(const Pack&) { return false; }
bool PlayerDataService::IsSongBought() { return false; }

bool PlayerDataService::IsSongUnlock(const Song& song) {
    const auto record = GetSongData(song);
    return record && song->levelUnlock == -1 && (record->IsAdReward() || record->unlockMethod > 0);
}

// ---- rewards

RewardLevelState PlayerDataService::GetStateLevelReward(int) { return RewardLevelState::Lock; }
void PlayerDataService::AddLevelRewardForUser(const config::ConfigLevelRewardModel&) {}

const Shared<DailyRewardNormalUserClaimed>& PlayerDataService::GetUserDailyReward() {
    auto& reward = GetPlayerData()->dailyRewardNormal;
    if (!reward) reward = MakeShared<DailyRewardNormalUserClaimed>();
    return reward;
}

bool PlayerDataService::CanShowDailyRewardNormalPopUp() { return false; }
void PlayerDataService::ResetDailyRewardState() {}
void PlayerDataService::UpdateDayClaimDailyReward(int) {}
void PlayerDataService::GMClaimReward(int) {}
void PlayerDataService::PlaySong(const Song&) {}
void PlayerDataService::UpdateStateDailyRewardAds(bool) {}
void PlayerDataService::UpdateRealRewardAdsWhenPlaySong() {}
bool PlayerDataService::IsActveDailyRewardWithAdsForDoubleExp() { return false; }
Span PlayerDataService::TimeSpanWaitClaimSongPackReward() { return {}; }
bool PlayerDataService::CanOfferSongPackReward() { return false; }
int PlayerDataService::GetAmountSongPackReward() { return 0; }
const PlayerDataService::SongList& PlayerDataService::GetListSongPackReward(bool) { return listSongPackReward; }
void PlayerDataService::OnClaimSongPackReward() {}
std::string PlayerDataService::NumSongUnlockTracking() { return "song_package_1"; }
std::optional<PlayerDataModel::SongPair> PlayerDataService::GetTodaySOTD() { return std::nullopt; }

}  // namespace player
