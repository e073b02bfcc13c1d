#include "player/profile/PlayerDataService.h"

#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "assets/files/FileUtilities.h"
#include "engine/data/Settings.h"
#include "songs/ConfigSongDataItem.h"

namespace player {

REGISTER_COMPONENT(PlayerDataService);

void PlayerDataService::Describe(TypeBuilder<PlayerDataService>& t) { t.Base<SingletonMono>(); }

void Describe(EnumBuilder<RewardLevelState>& e) {
    using enum RewardLevelState;
    e.Values<Lock, Unlock, Claimed>();
}

namespace {

constexpr std::string_view FileName = "ProfileService";

template <class Key>
PlayerDataService::Counts<Key> Sorted(const Dictionary<Key, int>& counts) {
    PlayerDataService::Counts<Key> sorted(counts.begin(), counts.end());
    std::ranges::stable_sort(sorted, std::greater(), &std::pair<Key, int>::second);
    return sorted;
}

}  // namespace

// ---- the profile and its file

void PlayerDataService::Init() {
    if (std::exchange(isInit, true)) return;
    isNewUser = !assets::FileUtilities::IsFileExist(FileName);
    if (auto saved = assets::GenericSaveLoad::LoadObjectFromFile<PlayerDataModel>(FileName); saved && !isNewUser)
        playerData = MakeShared<PlayerDataModel>(std::move(*saved));
    else
        playerData = MakeShared<PlayerDataModel>(Ref<PlayerDataService>(this));
    playerData->SetupDeviceInfo();
}

const Shared<PlayerDataModel>& PlayerDataService::GetPlayerData() {
    Init();
    return playerData;
}

void PlayerDataService::Save() { ForceSave(false); }

void PlayerDataService::ForceSave(bool isForce) {
    if (!playerData || !(isForce || playerData->is_need_save)) return;
    playerData->is_need_save = false;
    assets::GenericSaveLoad::SaveObjectToFile(*playerData, FileName);
}

void PlayerDataService::ForceSaveButNotNeedSync() {
    GetPlayerData()->is_need_sync = false;
    ForceSave(true);
}

void PlayerDataService::SetDataFromServer(Shared<PlayerDataModel> newPlayer) { playerData = std::move(newPlayer); }
void PlayerDataService::ResetPlayerData(const CloudLoginResult&) {}
std::optional<int> PlayerDataService::GetPlayerLevelAPI() { return std::nullopt; }

// ---- the tutorial

bool PlayerDataService::isTutorialDone() { return !forceTutorial && Settings::GetInt("IS_NEW_USER", -1) > 0; }

void PlayerDataService::SetTutorialDone(bool value) {
    if (value) Settings::SetInt("IS_NEW_USER", 1);
    _isTurorialDone = value;
}

int PlayerDataService::Tutorial2Step() { return std::max(GetPlayerData()->tutorial2Step, tempTutorial2Step); }

void PlayerDataService::SetTutorialState(bool isDone) {
    SetTutorial2Step(isDone ? 0 : 2);
    forceTutorial = isDone;
}

void PlayerDataService::CaculateInstallDay() {}
void PlayerDataService::CalculateInstallDay0h(bool) {}

// ---- what was played

bool PlayerDataService::IsTapStarted(int songId) const { return std::ranges::count(tapped, songId) > 0; }
void PlayerDataService::SetTapStarted(int songId) { tapped.push_back(songId); }
int PlayerDataService::GetTappedCount() const { return int(tapped.size()); }
void PlayerDataService::AddSongPlayed(int, const std::string&) {}
void PlayerDataService::CaculateCategoryPosition(GAME_PLAY_MODE, const Song&) {}

PlayerDataService::Counts<std::string> PlayerDataService::GetSortedGenrePlayed() {
    return Sorted(GetPlayerData()->countGenre);
}
PlayerDataService::Counts<int> PlayerDataService::GetSortedAlbumPlayed() {
    return Sorted(GetPlayerData()->countAlbums);
}
PlayerDataService::Counts<std::string> PlayerDataService::GetSortedArtistPlayed() {
    return Sorted(GetPlayerData()->countArtist);
}

void PlayerDataService::AddSongRecommendPlayed(int id) {
    auto& played = GetPlayerData()->dailyMix_ListSongPlayed;
    if (!std::ranges::count(played, id)) played.push_back(id);
}

// ---- currencies

void PlayerDataService::AddCoin(int value, Callback<>) {
    if (value == 0) return;
    const auto& data = GetPlayerData();
    oldCoin = data->Coin();
    data->SetCoin(oldCoin + value);
    Save();
    app::MessageBus::Announce({app::MessageBusType::CoinChanged, app::ChangedData{oldCoin, data->Coin()}});
}

void PlayerDataService::AddRuby(int value, bool) {
    const auto& data = GetPlayerData();
    const int before = data->Ruby();
    data->SetRuby(before + value);
    Save();
    app::MessageBus::Announce({app::MessageBusType::DiamondChanged, app::ChangedData{before, data->Ruby()}});
}

void PlayerDataService::AddGachaKey(int value) {
    GetPlayerData()->SetGacha_key(std::max(GetGachaKey() + value, 0));
    Save();
}

// ---- battles and the linked account

void PlayerDataService::AddWinLoseOnlineResult(bool isWin) {
    GetPlayerData()->UpdateWinLose(isWin);
    Save();
}
std::string PlayerDataService::RecentRoomNum() { return recentRoomNum; }
void PlayerDataService::SetRecentRoomNum(std::string room) { recentRoomNum = std::move(room); }
void PlayerDataService::LinkFacebook(const Json&) {}
void PlayerDataService::UnlinkFacebook() {}
bool PlayerDataService::IsLoggedIn() { return false; }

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

// ---- the catalogue

void PlayerDataService::BuildCacheCategoryPosition() {}
void PlayerDataService::ArrangeSongBasedOnData() {}
std::vector<PlayerDataModel::SongPair> PlayerDataService::GetMostProgressSong() { return {}; }
int PlayerDataService::GetTotalScoreAtStar(int, int, float, float, float) { return 0; }

// ---- questions

Shared<PlayerSongModel> PlayerDataService::GetSongData(const Song& song) {
    return song ? GetPlayerData()->GetPlayerSongData(song->GetCorrectSongId()) : nullptr;
}

int PlayerDataService::GetNumberOfStars(const Song& song) {
    const auto record = GetSongData(song);
    return record ? record->star : -1;
}

bool PlayerDataService::GetDevMode() const { return Settings::GetInt("gm_tool_dev_mode") == 1; }
bool PlayerDataService::IsUseTestSongList() const { return Settings::GetInt("gm_tool_use_test_song_list") == 1; }
bool PlayerDataService::IsHideBottomBar() { return !GetDevMode(); }
PlayerDataService::Song PlayerDataService::GetRandomSongUserCollected() { return nullptr; }

}  // namespace player
