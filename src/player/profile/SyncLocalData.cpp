/*
 * Keeps small per-player lists and counters, and tells the record system which members belong to
 * the saved profile. Lookups run through plain vectors from front to back, and an entry appears
 * only when something is first recorded for it. SyncLocalData holds its parts by shared pointer,
 * and two of its getters make a missing part before handing it out.
 */
#include "player/profile/SyncLocalData.h"

#include "engine/base/Log.h"

namespace player {

void MuteUser::Describe(TypeBuilder<MuteUser>& t) { t.Fields<&MuteUser::listUserIdMuted>(); }

void CountVideoAdsSongUnlock::Describe(TypeBuilder<CountVideoAdsSongUnlock>& t) {
    t.Fields<&CountVideoAdsSongUnlock::id, &CountVideoAdsSongUnlock::videoWatchedCount>();
}

void VideoAdsSongUnlock::Describe(TypeBuilder<VideoAdsSongUnlock>& t) { t.Fields<&VideoAdsSongUnlock::listWatched>(); }

void SongID::Describe(TypeBuilder<SongID>& t) { t.Fields<&SongID::id, &SongID::lykId>(); }

void RewardSongData::Describe(TypeBuilder<RewardSongData>& t) {
    t.Fields<&RewardSongData::CurrentWatched, &RewardSongData::CurrentDailyClaim, &RewardSongData::DayOfYear,
             &RewardSongData::Year, &RewardSongData::SongRewarded, &RewardSongData::SongRewardedNew>();
}

void SyncLocalData::Describe(TypeBuilder<SyncLocalData>& t) {
    t.Fields<&SyncLocalData::current_game_time, &SyncLocalData::songFirstPlayed, &SyncLocalData::muteUser,
             &SyncLocalData::countVideoAdsSongUnlock, &SyncLocalData::shopData, &SyncLocalData::wordHuntReward,
             &SyncLocalData::wordHuntCycle, &SyncLocalData::CurrentSongShard, &SyncLocalData::CurrentDailyShard,
             &SyncLocalData::LastDate, &SyncLocalData::battleModeRanking>();
    t.Field<&SyncLocalData::rewardSongData>().Json("RewardSongData");
    // The getter supplies the value for writing, and on reading the setter drops it, so only the
    // countVideoAdsSongUnlock field above restores the counts.
    t.Property<&SyncLocalData::CountVideoAdsSongUnlock, &SyncLocalData::Ignore>("CountVideoAdsSongUnlock")
        .Json("CountVideoAdsSongUnlock");
}

bool MuteUser::CheckUserMute(std::string_view user_id, std::string_view device_id) const {
    return std::ranges::any_of(listUserIdMuted, [&](const auto& id) { return id == user_id || id == device_id; });
}

void MuteUser::AddUserMute(const std::string& id) {
    // The one id stands for both arguments, so an id already in the list is neither added nor
    // logged again.
    if (CheckUserMute(id, id)) return;
    listUserIdMuted.push_back(id);
    Log::Info("--add mute : " + id);
}

void MuteUser::RemoveUserMute(std::string_view user_id, std::string_view device_id) {
    // Every match goes, so a user muted once by user id and once by device id loses both entries.
    std::erase_if(listUserIdMuted, [&](const auto& id) { return id == user_id || id == device_id; });
}

int VideoAdsSongUnlock::GetVideoWatched(int songID) const {
    const auto entry = std::ranges::find(listWatched, songID, &CountVideoAdsSongUnlock::id);
    return entry == listWatched.end() ? 0 : entry->videoWatchedCount;
}

int VideoAdsSongUnlock::SetVideoWatched(int songID) {
    auto entry = std::ranges::find(listWatched, songID, &CountVideoAdsSongUnlock::id);
    // insert may move the vector's storage, so the iterator is taken anew from its result. A first
    // video enters with 0 and leaves as 1.
    if (entry == listWatched.end()) entry = listWatched.insert(entry, {songID, 0});
    return ++entry->videoWatchedCount;
}

const Shared<VideoAdsSongUnlock>& SyncLocalData::CountVideoAdsSongUnlock() {
    if (!countVideoAdsSongUnlock) countVideoAdsSongUnlock = MakeShared<VideoAdsSongUnlock>();
    return countVideoAdsSongUnlock;
}

const Shared<RewardSongData>& SyncLocalData::GetRewardSongData() {
    if (!rewardSongData) rewardSongData = MakeShared<RewardSongData>();
    const auto today = DateTime::Today();
    // Year and day are compared together, so the same day number in another year is another day.
    // The stored date is not touched here.
    if (std::pair(rewardSongData->Year, rewardSongData->DayOfYear) != std::pair(today.Year(), today.DayOfYear()))
        rewardSongData->CurrentDailyClaim = 0;
    return rewardSongData;
}

}  // namespace player
