// Holds what the cloud tells of other players: the friends' results in every song, the world's ranking by crowns, and
// the top list of the song just played. RankingsAtHome starts it; results and ranking screens read it.
//
// The friends' store is rebuilt over several frames, from a query or from the cache file. FinishSyncLevelRanking or
// FailSyncLevelRanking tells the end; until then readers may see a part of it. Nothing is retried by itself.
#pragma once
#include "app/Singletons.h"
#include "engine/data/Record.h"
#include "rankings/songs/AllSongRanking.h"

namespace rankings {

class LevelRankingService : public app::SingletonMonoDontDestroy<LevelRankingService> {
public:
    using Players = AllSongRanking::Players;
    using OnGlobalRanking = Callback<Shared<GlobalRankingData>>;

    static constexpr int MAX_PROCESS_PER_FRAME = 100;  // song entries
    static constexpr auto DATE_USE_LOCAL = "use_local_friend_cache";

    // ---- friends

    void Initial();
    void OnLoadLocal();  // once: the player's row, and the cached friends unless they are too old
    void QueryLevelRankFriendsInParse(std::vector<std::string> friendsId, Callback<bool> onComplete = {});
    // Both reload the player's row and ask for the friends of his account; a retry also renews the cache file.
    void SyncNewFromServer(Callback<bool> onComplete = {});
    void RetryInitFriendData(Callback<bool> onComplete = {});

    void LoadPlayerMe();
    void AddorUpdateMeScore(const std::string& songId, int crown, int star, int scoreMult);

    bool IsInit() const { return isInitial && playerMe; }
    bool IsSyncFinish() const { return isSyncFinish; }
    bool IsFailSyncData() const { return isFailSyncData; }
    const std::vector<std::string>& GetListFriends() const { return listFriend; }
    int GetRankMeBySong(const std::string& songId);  // from 0; -1 for a song that nobody has played
    // Who stands next below the player, when his last result has moved him up; else none.
    Shared<InfoPlayerInSong> GetYouBeatPlayerBySong(const std::string& songId);

    Routine IEUpdateNewRankingData(Players listplayer, Callback<> cbAfterParse, Callback<bool> completeCb);
    Routine IERefreshRankingData();
    void UpdateNewRankingData(Players listplayer);  // the same in one go
    void RefreshRankingData();
    void FinishParseUpdate();
    void FailParseUpdate();
    void LoadLocalFromCache();
    void SaveToLocal();

    // ---- the world

    // The callback gets what is held, else the server's answer, or none when that has failed.
    void GetGlobalRankingData(bool isUpdateNew, int limit, int skipIndex, OnGlobalRanking callback = {});
    // This is also how a song's best score reaches the server. Only the answer to the last call counts.
    void FetchGlobalLeaderboard(int id, const std::string& lykId, int score);
    // From 1; 0 when the list that is held is another song's, or he is not placed.
    int GlobalPlaceIn(const std::string& songId) const;

    // ---- for the push service and for developers

    void IdsAvailable(const std::string& userID, const std::string& pushToken);
    void SetDebugLocal(bool isLocal) { debugLocal = isLocal; }
    void AddFriendTester(std::vector<std::string> list = {}) { listFriendTester = std::move(list); }
    template <class T>
    static T GetObject(const Json& dictionary) {
        return ReadRecord<T>(dictionary).value_or(T());
    }

    AllSongRanking infoAllSong;
    Shared<OnePlayerRankingData> playerMe;
    Shared<GlobalRankingData> globalRankingData;
    Shared<SongRankingGlobal> globalLeaderboardWithMultiplier;
    bool fetchingGlobalLeaderboard = false;
    bool dataNotMatch = false;

    static void Describe(TypeBuilder<LevelRankingService>& t) { t.Base<SingletonMonoDontDestroy>(); }

private:
    Task<> AskForFriends(Json parameters, Callback<bool> onComplete);
    Task<> AskForGlobalRanking(Json parameters, OnGlobalRanking callback);
    Task<> AskForSongTop(std::string songId, Json parameters, bool isForced);
    void Rebuild(Callback<bool> onComplete);
    void BeginUpdate(Players& listplayer);
    void Enter(const OnePlayerRankingData& player, const std::string& songId,
               const player::SmallPlayerSongModel& result);
    void Order(InfoInASong& song) const;

    bool isInitial = false, isSyncFinish = false, isFailSyncData = false;
    bool debugLocal = true;
    bool usingLocalData = false;  // the store came from the cache file, and is not written back
    std::vector<std::string> listFriend, listFriendTester;

    RoutineHandle rebuild;
    Callback<bool> onRebuilt;
    int friendQueries = 0, songRequests = 0;  // so far; an answer to an earlier one is dropped
    std::string songOfLeaderboard;
    std::map<std::string, int> sentScores;  // by song
};

}  // namespace rankings
