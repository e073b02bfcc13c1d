/*
 * Holds the player's profile and the rules for changing it: songs, favourites, checkpoints,
 * rubies, linked accounts and daily rewards. Song access goes through SongData, which first brings
 * two stores together. Optional records are made when first asked for, and dates are kept as text
 * and parsed on reading. Many setters ask for a save themselves, but several leave that to the
 * caller, so check this before relying on one.
 */
#include "player/profile/PlayerDataModel.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/device/SystemHelper.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "songs/catalogue/ConfigSongData.h"

namespace player {

namespace {

// The new record is put into the member itself, so the next call finds the same one. The result
// refers to that member and lasts only as long as its owner.
template <class T>
const Shared<T>& Made(Shared<T>& record) {
    if (!record) record = MakeShared<T>();
    return record;
}

// Unlocked, but never played.
Shared<PlayerSongModel> NewRecord(const songs::ConfigSongDataItem& song) {
    auto record = MakeShared<PlayerSongModel>();
    record->id = song.id;
    // SongPlayed takes any score from 0 up as played, so -1 has to mark a song that is merely
    // unlocked.
    record->score = -1;
    record->lykId = song.lykID;
    return record;
}

}  // namespace

PlayerDataModel::PlayerDataModel(Ref<PlayerDataService> service) : service(std::move(service)) {
    device_id = device_sync_name = config::SystemHelper::deviceUniqueID();
    SetupDeviceInfo();

    const auto holder = config::ConfigManager::Instance();
    const auto& flow = holder->configsFrb->TutorialFlow;
    const auto& catalogue = holder->configSongData();
    // Without a loaded catalogue, or when the tutorial flow needs rearranging, the profile starts
    // with no song at all. The catalogue therefore has to be there before a new profile is made.
    if (!catalogue || catalogue->IsEmpty() || (flow && flow->NeedRearrange())) return;
    const auto& first = *catalogue->records.front();
    last_song_played_id = first.IdToString();
    auto record = NewRecord(first);
    // Lifts the first song from -1 to 0, so SongPlayed holds for it from the start.
    record->score = 0;
    SetSongData(first.GetCorrectSongId(), record);
}

void PlayerDataModel::SetupDeviceInfo() {
    device_model = Device().model;
    device_name = Device().name;
    device_os = Device().system;
}

std::string PlayerDataModel::DeviceSyncName() {
    if (device_sync_name.empty()) device_sync_name = config::SystemHelper::deviceUniqueID();
    return device_sync_name;
}

void PlayerDataModel::AddUnlockAvatar(const std::string& id) {
    if (unlockedAvatars.Has(id)) return;
    unlockedAvatars.Set(id, id);
    NeedSave();
}

// There is one account for each type. A second of the same type is refused, even with another id,
// until the first is removed.
bool PlayerDataModel::AddLinkAccount(const AccountInfo& info) {
    if (linked_accounts.Has(info.type)) return false;
    linked_accounts.Set(info.type, info);
    return true;
}

// Removes only if the id matches the linked one, so a stale request cannot drop a different
// account. The removal stands last in the chain and runs only when all the checks before it hold.
bool PlayerDataModel::RemoveLinkAccount(const std::string& type, std::string_view id) {
    const auto* account = linked_accounts.Find(type);
    return !type.empty() && !id.empty() && account && account->account_id == id && linked_accounts.Remove(type);
}

void PlayerDataModel::SetRuby(int value) {
    // total_ruby counts gains only: going from 10 to 15 adds 5, and dropping to 3 leaves it alone.
    // This must come before Change, which overwrites the old amount.
    if (value > ruby) total_ruby += value - ruby;
    Change(ruby, value);
}

// Reading also repairs the stored value: 0 becomes 100, while 130 stays.
int PlayerDataModel::Elo_system() { return elo_system = std::max(elo_system, 100); }

// Moves the records of song_data into new_song_data on first use and then lets song_data go, so
// later calls return at once. If new_song_data already has entries, they win and song_data is
// dropped unread. Go through this method, since new_song_data alone may still lack the records.
Dictionary<std::string, Shared<PlayerSongModel>>& PlayerDataModel::SongData() {
    if (!song_data) return new_song_data;
    if (new_song_data.IsEmpty())
        for (const auto& [key, record] : *song_data)
            if (auto& best = new_song_data[key]; !best || best->score < record->score) best = record;
    song_data.reset();
    return new_song_data;
}

Shared<PlayerSongModel> PlayerDataModel::GetPlayerSongData(const std::string& key) { return SongData().Get(key); }

// Songs with a positive id are keyed by its text, the others by their content id.
Shared<PlayerSongModel> PlayerDataModel::GetPlayerSongData(int id, const std::string& contentId) {
    return GetPlayerSongData(id > 0 ? ToText(id) : contentId);
}

std::vector<Shared<PlayerSongModel>> PlayerDataModel::PlayerSongs() {
    std::vector<Shared<PlayerSongModel>> records;
    for (const auto& [key, record] : SongData()) records.push_back(record);
    return records;
}

void PlayerDataModel::SetSongData(const Shared<songs::ConfigSongDataItem>& song, bool watchAds,
                                  UNLOCK_METHOD unlockMethod) {
    auto& record = SongData()[song->GetCorrectSongId()];
    // A song that already has a record keeps it unchanged, and the new method and ad mark are
    // ignored. SetUnlockMethod is the one that overwrites. Here the song must not be null.
    if (record) return;
    record = NewRecord(*song);
    record->isWatchRewarded = watchAds;
    record->unlockMethod = int(unlockMethod);
}

void PlayerDataModel::SetUnlockMethod(const Shared<songs::ConfigSongDataItem>& song, UNLOCK_METHOD method,
                                      std::string songUnlockType) {
    if (!song) return;
    auto& record = SongData()[song->GetCorrectSongId()];
    if (!record) record = NewRecord(*song);
    record->unlockMethod = int(method);
    record->songUnlockType = std::move(songUnlockType);
    NeedSave();
}

// Judges by the score, whereas GetPlayedSongIDs goes by the played flag that MarkSongPlayed sets.
// The two can differ: the first song of a new profile has score 0 before anyone has played it.
bool PlayerDataModel::SongPlayed(const std::string& key) {
    const auto record = GetPlayerSongData(key);
    return record && record->score >= 0;
}

void PlayerDataModel::MarkSongPlayed(const std::string& key) {
    if (const auto record = GetPlayerSongData(key)) {
        record->played = true;
        ++record->playedCount;
    }
}

std::vector<std::string> PlayerDataModel::GetPlayedSongIDs() {
    std::vector<std::string> ids;
    for (const auto& [key, record] : SongData())
        if (record->played) ids.push_back(key);
    return ids;
}

int PlayerDataModel::SongStarAndCrownCount(const std::string& key) {
    const auto record = GetPlayerSongData(key);
    return record ? record->star + record->crown : 0;
}

void PlayerDataModel::UpdateNumAdsCheckPoint(const std::string& key, int count) {
    // The comma keeps both steps under the condition, so a song without a record causes no save.
    if (const auto record = GetPlayerSongData(key)) record->numAdsCheckPoint = count, NeedSave();
}

// Text such as "12|abc" gives id 12 and "abc"; "12" alone gives an empty second part, and an id
// that is no number becomes 0. If the text is blank, the plain last_song_played_id is used and the
// catalogue supplies the second part. Nothing is returned only when that id is no number either.
std::optional<PlayerDataModel::SongPair> PlayerDataModel::LastSongPlayNewID() const {
    if (last_song_played_id_new && !IsBlank(*last_song_played_id_new)) {
        const auto parts = Split(*last_song_played_id_new, '|');
        return SongPair{ParseInt(parts[0]).value_or(0), parts.size() > 1 ? parts[1] : ""};
    }
    const auto id = ParseInt(last_song_played_id.value_or(""));
    if (!id) return std::nullopt;
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    const auto song = catalogue ? catalogue->GetSongDataItemById(*id) : nullptr;
    return SongPair{*id, song ? song->lykID : ""};
}

void PlayerDataModel::SetLastSongPlayNewID(const std::optional<SongPair>& song) {
    // No song is stored as empty text, which makes the getter fall back to last_song_played_id and
    // not report none.
    Change(last_song_played_id_new, song ? Format("{0}|{1}", song->id, song->lykId) : "");
}

void PlayerDataModel::ClaimSongPackToday() {
    lastTimeClaimSongPackReward = DateTime::Now().Ticks();
    // Each call counts a day without comparing dates, so it must be called once for each claim.
    ++numDayClaimSongPackReward;
    NeedSave();
}

bool PlayerDataModel::IsUnlockSongByRewardAds() {
    return SyncLocalData()->CountVideoAdsSongUnlock()->GetNumVideoAdsUnlock() > 0;
}

void PlayerDataModel::SaveSongCheckpoint(const std::string& songId, int score, int star, bool force) {
    const auto* old = songCheckpointsMap.Find(songId);
    // Stars weigh more than score. Against 2 stars and 500 points, 1 star with 900 is refused, as
    // is an equal result, while 2 stars with 501 replaces it. With force even a worse one is
    // stored.
    if (old && !force && (star < old->star || (star == old->star && score <= old->score))) return;
    songCheckpointsMap.Set(songId, {songId, score, star});
    NeedSaveOnly();
}

std::optional<CheckpointDataModel> PlayerDataModel::GetSongCheckpoint(const std::string& songId) const {
    const auto* checkpoint = songCheckpointsMap.Find(songId);
    return checkpoint ? std::optional(*checkpoint) : std::nullopt;
}

std::vector<SongHistoryData>& PlayerDataModel::ListSongPlayed() {
    constexpr std::size_t kept = 120;
    // Reading sorts the list itself, newest first, and cuts it to 120, so the oldest entries are
    // lost for good. Positions and references taken before a call may no longer fit after it.
    std::ranges::stable_sort(listSongPlayed, std::greater(), &SongHistoryData::lastTimePlayed);
    if (listSongPlayed.size() > kept) listSongPlayed.resize(kept);
    return listSongPlayed;
}

// True comes back only when the song has just become a favourite. Removing it gives false, and so
// does asking for the state it already has, in which case nothing is logged or announced.
bool PlayerDataModel::SetFavorite(const Shared<songs::ConfigSongDataItem>& song, bool isTrue, std::string_view from) {
    if (!song) return false;
    NeedSave();
    const auto key = song->GetCorrectSongId();
    if (isTrue == IsFavorite(key)) return false;
    if (isTrue)
        favorite.push_back(key);
    else
        std::erase(favorite, key);
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        isTrue ? "Favorite_chose" : "Favorite_remove", {{"from", std::string(from)}, {"song", song->songName}});
    app::MessageBus::Announce({app::MessageBusType::FavoriteChanged});
    return isTrue;
}

const Shared<ItemInventory>& PlayerDataModel::Inventory() { return Made(inventory); }
const Shared<player::SyncLocalData>& PlayerDataModel::SyncLocalData() { return Made(sync_local_data); }

const Shared<player::ShopData>& PlayerDataModel::ShopData() {
    auto& data = SyncLocalData()->shopData;
    // Asked before the record is made, because afterwards it could not be told that it is new.
    if (!data) NeedSave();
    return Made(data);
}

const Shared<LocalRankBMData>& PlayerDataModel::BattleModeRanking() {
    auto& data = SyncLocalData()->battleModeRanking;
    if (!data) NeedSave();
    auto& avatars = Made(data)->allAvatar;
    std::set<std::string> seen;
    // Drops repeated avatars on every call and keeps the first of each in its place: a, b, a
    // becomes a, b.
    std::erase_if(avatars, [&](const std::string& id) { return !seen.insert(id).second; });
    return data;
}

// A missing or unreadable time gives the default DateTime, while FirstDateSOTD tells the caller
// that there is none.
DateTime PlayerDataModel::WordHuntLastCycleTime() const {
    return DateTime::Parse(wordHuntLastCycleTime.value_or("")).value_or(DateTime());
}

void PlayerDataModel::SetWordHuntLastCycleTime(DateTime time) { Change(wordHuntLastCycleTime, ToText(time)); }

std::optional<DateTime> PlayerDataModel::FirstDateSOTD() const { return DateTime::Parse(firstDateSOTD.value_or("")); }

void PlayerDataModel::SetFirstDateSOTD(std::optional<DateTime> day) {
    Change(firstDateSOTD, day ? Text(ToText(*day)) : std::nullopt);
}

DateTime PlayerDataModel::UserFirstPlayDate() {
    // The first call fixes today as the first day, and later calls return that stored day. Text
    // that cannot be parsed gives today without replacing what is stored.
    if (!userFirstPlayDate || userFirstPlayDate->empty()) SetUserFirstPlayDate(DateTime::Today());
    return DateTime::Parse(*userFirstPlayDate).value_or(DateTime::Today());
}

void PlayerDataModel::SetUserFirstPlayDate(DateTime day) { Change(userFirstPlayDate, ToText(day)); }

void PlayerDataModel::SetRewardToLoop() { Made(dailyRewardNormal)->loop = true, NeedSave(); }
void PlayerDataModel::ActiveReward(bool isActive) { Made(dailyRewardNormal)->claimed = isActive, NeedSave(); }

void PlayerDataModel::ResetTimeDailyReward(int64_t time) {
    // Unlike the two setters above, this makes no record: if there is none, the time is dropped,
    // though a save is still asked for.
    if (dailyRewardNormal) dailyRewardNormal->timeOpen = time;
    NeedSave();
}

}  // namespace player
