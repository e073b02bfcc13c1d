// Records that travel around the profile: what the cloud answers, what a conflict popup is asked, and small counters
// kept with saved games.
#pragma once
#include "engine/base/Event.h"
#include "player/profile/PlayerDataModel.h"

namespace player {

struct CloudLoginResult {
    int result_code = 0;  // 1 accepted, 2 to be compared with the device's copy, 100 replaces it; 0 and less failed
    std::string extra;
    bool is_new = false;      // the cloud has made a new user
    int64_t server_time = 0;  // milliseconds since 1970
    Shared<PlayerDataModel> data;
    static void Describe(TypeBuilder<CloudLoginResult>& t);
};

struct SyncTimeResult {
    int result_code = 0;
    int64_t server_time = 0;  // milliseconds since 1970
    static void Describe(TypeBuilder<SyncTimeResult>& t);
};

struct LinkAccountResult {
    int result_code = 0;
    std::string extra;
    std::vector<AccountInfo> data;
    static void Describe(TypeBuilder<LinkAccountResult>& t);
};

// The cloud's profile, offered in place of the device's; true takes it.
struct ConflictDataHandle {
    Shared<PlayerDataModel> data;
    Callback<bool> callbackResult;
};

struct EndGameData {
    int StarsEarned = 0;
    static void Describe(TypeBuilder<EndGameData>& t);
};

struct SongEndlessInfo {
    int songId = 0;
    int totalPlay = 0;
    static void Describe(TypeBuilder<SongEndlessInfo>& t);
};

struct ListSongEndlessInfo {
    std::vector<SongEndlessInfo> songEndlessInfos;

    // A song's first entry counts only when a video was watched for it.
    void Add(int songId, bool adsWatched);
    int GetTotalPlay(int songId) const;  // -1 when it has no entry
    static void Describe(TypeBuilder<ListSongEndlessInfo>& t);
};

struct SpecialSongItemData {
    int songId = 0;
    int adsViewed = 0;
    static void Describe(TypeBuilder<SpecialSongItemData>& t);
};

struct SpecialSongData {
    std::vector<SpecialSongItemData> specialSongViewed;

    void AddView(int songId);
    void UpdateView(int songId, int adsViewed);
    const SpecialSongItemData* GetItemData(int songId) const;
    int GetViewItemData(int songId) const;
    static void Describe(TypeBuilder<SpecialSongData>& t);

private:
    SpecialSongItemData& Entry(int songId);
};

}  // namespace player
