// The part of the profile that came later and is synchronised as one piece: muted chat users, videos watched towards
// songs, rewards of the day.
#pragma once
#include "player/profile/FeatureRecords.h"

namespace player {

struct MuteUser {
    std::vector<std::string> listUserIdMuted;

    bool CheckUserMute(std::string_view user_id, std::string_view device_id) const;  // either is enough
    void AddUserMute(const std::string& id);
    void RemoveUserMute(std::string_view user_id, std::string_view device_id);
    static void Describe(TypeBuilder<MuteUser>& t);
};

struct CountVideoAdsSongUnlock {
    int id = 0;
    int videoWatchedCount = 0;
    static void Describe(TypeBuilder<CountVideoAdsSongUnlock>& t);
};

struct VideoAdsSongUnlock {
    std::vector<CountVideoAdsSongUnlock> listWatched;

    int GetVideoWatched(int songID) const;
    int SetVideoWatched(int songID);  // one more; gives the new count
    int GetNumVideoAdsUnlock() const { return int(listWatched.size()); }
    static void Describe(TypeBuilder<VideoAdsSongUnlock>& t);
};

struct SongID {
    int id = 0;
    std::string lykId;
    static void Describe(TypeBuilder<SongID>& t);
};

struct RewardSongData {
    int CurrentWatched = 0;
    int CurrentDailyClaim = 0;
    int DayOfYear = DateTime::Now().DayOfYear();
    int Year = DateTime::Now().Year();
    std::vector<int> SongRewarded;  // of older profiles
    std::vector<SongID> SongRewardedNew;
    static void Describe(TypeBuilder<RewardSongData>& t);
};

struct SyncLocalData {
    int64_t current_game_time = 0;  // ticks of the server's clock in local time
    std::vector<std::string> songFirstPlayed;
    Shared<MuteUser> muteUser = MakeShared<MuteUser>();
    Shared<VideoAdsSongUnlock> countVideoAdsSongUnlock = MakeShared<VideoAdsSongUnlock>();
    Shared<ShopData> shopData;
    bool wordHuntReward = false;
    int wordHuntCycle = 0;
    int CurrentSongShard = 0;
    int CurrentDailyShard = 0;
    DateTime LastDate;
    Shared<LocalRankBMData> battleModeRanking;

    int64_t GetCurrentTime() const { return current_game_time; }
    void SetCurrentTime(int64_t ticks) { current_game_time = ticks; }
    const Shared<VideoAdsSongUnlock>& CountVideoAdsSongUnlock();
    // What was claimed on an earlier day no longer counts.
    const Shared<RewardSongData>& GetRewardSongData();
    static void Describe(TypeBuilder<SyncLocalData>& t);

private:
    void Ignore(const Shared<VideoAdsSongUnlock>&) {}  // saved twice, read once

    Shared<RewardSongData> rewardSongData = MakeShared<RewardSongData>();
};

}  // namespace player
