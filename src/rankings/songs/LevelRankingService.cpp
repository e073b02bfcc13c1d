/*
 * Turns results stored by player into sorted lists by song, and keeps the player's own place in
 * them up to date. The friends' records come from the cloud or the cache file into infoAllSong;
 * Rebuild enters them song by song, sorts each list, and ends in FinishParseUpdate, which saves
 * and announces the store. Slow reading and writing of JSON goes to workers, the rest is spread
 * over frames. Initial and a finished sync must come before AddorUpdateMeScore takes a result. The
 * world's ranking and the top list of a song are separate requests with their own held answers.
 */
#include "rankings/songs/LevelRankingService.h"

#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/ParseEngine.h"
#include "assets/files/FileUtilities.h"
#include "config/MultiplierSystem.h"
#include "engine/data/Settings.h"
#include "engine/device/CloudFunctions.h"
#include "engine/device/Device.h"
#include "engine/task/Worker.h"
#include "player/profile/PlayerDataService.h"
#include "rankings/OwnPlayer.h"
#include "rankings/songs/SongTop.h"
#include "social/identity/PlatformIdentity.h"

namespace rankings {

using app::LogV2;
using assets::FileUtilities;

REGISTER_COMPONENT(LevelRankingService);

namespace {

constexpr auto RankCacheFile = "LocalRankCache";

// Lets two dates of a year be compared by subtraction: 1 March 2027 is 2027 * 1000 + 60 = 2027060,
// and 4 March is 3 more.
int DayNumber() { return DateTime::Now().Year() * 1000 + DateTime::Now().DayOfYear(); }

}  // namespace

// ---- the player's row

void LevelRankingService::LoadPlayerMe() {
    // The same object is filled again on later calls, so whoever holds it sees the new values.
    if (!playerMe) playerMe = MakeShared<OnePlayerRankingData>();
    auto& profile = OwnProfile();
    playerMe->id = profile.facebook_id;
    playerMe->name = profile.facebook_name;
    playerMe->level = OwnLevel();
    playerMe->totalCrown = profile.GetTotalCrown();
    playerMe->totalStar = profile.GetTotalStar();
    playerMe->multiplier = OwnMultiplier();
    // Starts from an empty set, so the results are exactly those of the profile at this moment.
    auto& results = playerMe->new_rank.emplace();
    for (const auto& record : profile.PlayerSongs()) results.Set(record->GetCorrectId(), record->MakeSmall());
}

void LevelRankingService::AddorUpdateMeScore(const std::string& songId, int crown, int star, int scoreMult) {
    if (!isInitial) return LogV2::LogWarning("Level Ranking System is not initial");
    if (!playerMe) return LogV2::LogWarning("Level Ranking System is not initial playerMe");
    // A result that is refused here is already counted if it reached the profile before the
    // friends' answer came, because LoadPlayerMe reads the profile again then.
    if (!isSyncFinish) return LogV2::LogWarning("We should wait for user finish sync all friends list data");
    // The plain score is worked back from the multiplied one: 500 with a multiplier of 2 gives
    // 250. The lower bound of 1 prevents a division by zero.
    const auto entry = MakeShared<InfoPlayerInSong>(playerMe->id, playerMe->name, crown, star,
                                                    scoreMult / std::max(OwnMultiplier(), 1), scoreMult,
                                                    playerMe->multiplier, playerMe->level, playerMe->country);
    if (!infoAllSong.AddorUpdateMeScore(songId, entry)) return;
    playerMe->totalCrown = OwnProfile().GetTotalCrown();
    playerMe->totalStar = OwnProfile().GetTotalStar();
    playerMe->multiplier = OwnMultiplier();
}

int LevelRankingService::GetRankMeBySong(const std::string& songId) {
    const auto song = infoAllSong.DicSong().Get(songId);
    return song ? song->rankMe : -1;
}

Shared<InfoPlayerInSong> LevelRankingService::GetYouBeatPlayerBySong(const std::string& songId) {
    const auto song = infoAllSong.DicSong().Get(songId);
    // Both places count from 0, and a negative old place means he was not in the list, so any
    // place is a gain. If 250 points lift him from 3 to 1 among friends with 300, 200 and 100, the
    // one at index 2, with 200, is returned.
    if (!song || song->rankMe < 0 || (song->rankMeOld >= 0 && song->rankMe >= song->rankMeOld)) return nullptr;
    return song->rankMe + 1 < std::ssize(song->listPlayer) ? song->listPlayer[song->rankMe + 1] : nullptr;
}

void LevelRankingService::IdsAvailable(const std::string& userID, const std::string& pushToken) {
    OwnProfile().SetOneSignalUserID(userID);
    OwnProfile().SetOneSignal(pushToken);
    player::PlayerDataService::Instance()->ForceSave(true);
    LogV2::Log("UserID: " + userID);
}

// ---- the cache file

void LevelRankingService::Initial() {
    OnLoadLocal();
    // Set even when no friends were cached, since it stands for the player's row and not for
    // theirs.
    isInitial = true;
}

void LevelRankingService::OnLoadLocal() {
    // The player's row doubles as the mark that this has run. A sync sets it too, so a late call
    // cannot empty the store that the sync is filling.
    if (playerMe) return;
    LoadPlayerMe();
    infoAllSong = {};
    // A cache saved on day 2027060 still serves on 2027062 and is passed over from 2027063 on.
    // Without a network its age does not matter. The sum is made in 64 bits, so it cannot
    // overflow.
    if (int64_t(Settings::GetInt(DATE_USE_LOCAL)) + 2 < DayNumber() && Device().IsOnline()) return;
    LoadLocalFromCache();
    // Offline there is no answer to wait for, so even an empty store is rebuilt, which gives the
    // player his own lists and announces the end.
    if (!infoAllSong.GetAllFriendByList().empty() || !Device().IsOnline()) Rebuild({});
}

void LevelRankingService::LoadLocalFromCache() {
    infoAllSong = {};
    const auto file = FileUtilities::LoadFile(RankCacheFile);
    // A missing file is no error: the store stays empty, and the log tells of it only while
    // debugLocal is set.
    if (!file && debugLocal) LogV2::LogWarning("Khong co du lieu local phan ranking level");
    if (const auto json = file ? FileUtilities::DecodeData(*file) : ""; !json.empty())
        usingLocalData = FileUtilities::JsonDeserialize(json, infoAllSong);
}

// Many friends take longer to write than a frame has, so a worker writes a copy of them.
void LevelRankingService::SaveToLocal() {
    Settings::SetInt(DATE_USE_LOCAL, DayNumber());
    // Each record is copied, not just its pointer, because the main thread may change the
    // originals while the worker writes. The songs' lists are left out, as Rebuild makes them
    // again from the friends.
    AllSongRanking copy;
    copy.lastUpdate = infoAllSong.lastUpdate;
    for (const auto& [id, record] : infoAllSong.dicFriend)
        if (record) copy.dicFriend.Set(id, MakeShared<OnePlayerRankingData>(*record));
    OnWorker(
        [copy = std::move(copy), path = FileUtilities::GetWritablePath(RankCacheFile)] {
            FileUtilities::SaveFile(FileUtilities::EncodeData(WriteRecord(copy)), path, true);
        },
        AtEnd::Finished);
}

// ---- the query for friends

void LevelRankingService::SyncNewFromServer(Callback<bool> onComplete) {
    // Comes first because the friends are looked up by the id in this row.
    LoadPlayerMe();
    listFriend = social::SocialSignIn::Current().FriendsOf(playerMe->id);
    QueryLevelRankFriendsInParse(listFriend, onComplete);
}

void LevelRankingService::RetryInitFriendData(Callback<bool> onComplete) {
    usingLocalData = false;
    SyncNewFromServer(onComplete);
}

// Testers go behind the friends, and none is asked for twice: b and c with the testers a and b
// become b, c, a. The list is a copy, so listFriend does not gain them.
void LevelRankingService::QueryLevelRankFriendsInParse(std::vector<std::string> friendsId, Callback<bool> onComplete) {
    for (const auto& id : listFriendTester)
        if (!std::ranges::count(friendsId, id)) friendsId.push_back(id);
    const auto ids = Json::List(std::vector<Json>(friendsId.begin(), friendsId.end()));
    AskForFriends(Json::Object({{"friends_id", ids}}), onComplete);
}

Task<> LevelRankingService::AskForFriends(Json parameters, Callback<bool> onComplete) {
    const int query = ++friendQueries;
    auto answer = co_await CloudFunctions::Current().Call("QueryLevelRankFriendsInParse", parameters).With(LifeToken());
    LogV2::Log("Got callback");
    // Reading the records of many friends could hold up a frame, so a worker does it.
    const auto reading = OnWorker([json = std::move(answer.result)] { return PayloadOf<CloudFriendDataResult>(json); });
    const auto payload = co_await reading.With(LifeToken());
    // Checked after both waits, since a newer query may have begun during either. The older caller
    // gets false, but no failure is announced, because the newer query will tell the end.
    if (query != friendQueries) co_return onComplete(false);

    if (!answer.error.empty()) LogV2::LogError("GetGlobalRankingData: Result PARSE failted : " + answer.error);
    // An error text alone is only logged; what decides is whether the records could be read. On
    // this path the caller hears before the failure is announced, while on success the
    // announcement comes first.
    if (!payload) {
        onComplete(false);
        co_return FailParseUpdate();
    }
    LoadPlayerMe();  // he may have finished a song since he asked
    infoAllSong = {};
    infoAllSong.dicFriend = payload->data;
    Settings::SetInt("count_friend_data", int(payload->data.Count()) + 1);
    Rebuild(onComplete);
}

void LevelRankingService::FinishParseUpdate() {
    // Writing cached data back would stamp it with today's date, and it would never grow too old.
    if (!usingLocalData) {
        infoAllSong.lastUpdate = DateTime::Now().Ticks();
        SaveToLocal();
    }
    app::MessageBus::Announce({app::MessageBusType::FinishSyncLevelRanking});
    isSyncFinish = true;
    isFailSyncData = false;
}

void LevelRankingService::FailParseUpdate() {
    LogV2::LogError("Call FailParseUpdate");
    // From here on AddorUpdateMeScore refuses results until a later sync succeeds.
    isSyncFinish = false;
    isFailSyncData = true;
    app::MessageBus::Announce({app::MessageBusType::FailSyncLevelRanking});
}

// ---- the songs' lists

// One that is under way would go on writing into the new store.
void LevelRankingService::Rebuild(Callback<bool> onComplete) {
    // A stopped routine never reaches its own callback, so its caller is told of the failure here,
    // before onRebuilt is replaced.
    if (rebuild.Running()) {
        rebuild.Stop();
        onRebuilt(false);
    }
    onRebuilt = onComplete;
    rebuild = RunRoutine(IEUpdateNewRankingData(infoAllSong.GetAllFriendByList(),
                                                {this, &LevelRankingService::FinishParseUpdate}, onComplete));
}

// Adds the player to the list, then drops empty pointers and rows without an id, his own included
// while he has none. The later loops rely on this and follow each pointer unchecked. Both callers
// pass their own copy, so he does not end up among the stored friends.
void LevelRankingService::BeginUpdate(Players& listplayer) {
    if (!playerMe) LoadPlayerMe();
    listplayer.push_back(playerMe);
    std::erase_if(listplayer, [](const auto& player) { return !player || player->id.empty(); });
    infoAllSong.lastUpdate = DateTime::Now().Ticks();
}

void LevelRankingService::Enter(const OnePlayerRankingData& player, const std::string& songId,
                                const player::SmallPlayerSongModel& result) {
    // The lookup makes an empty slot for a song that is new, which the next line fills. The entry
    // goes in unsorted; Order must run before any place is read.
    auto& song = infoAllSong.DicSong()[songId];
    if (!song) song = MakeShared<InfoInASong>(songId, SongPlayers());
    song->AddOrUpdatePlayer(MakeShared<InfoPlayerInSong>(player.id, player.name, result.crown, result.star,
                                                         result.score, result.scoreMult, player.multiplier,
                                                         player.level, player.country));
}

void LevelRankingService::Order(InfoInASong& song) const {
    if (song.listPlayer.empty()) return;
    SortBy<CompareInfoPlayerInSong>(song.listPlayer);
    // The place is a position in the sorted list, so it can be found only after the sort.
    song.UpdateRankMe(playerMe ? playerMe->id : "");
}

Routine LevelRankingService::IEUpdateNewRankingData(Players listplayer, Callback<> cbAfterParse,
                                                    Callback<bool> completeCb) {
    BeginUpdate(listplayer);
    int handled = 0;
    for (const auto& player : listplayer) {
        const auto results = player->RankDict();  // a copy: the player's own may be renewed meanwhile
        for (const auto& [songId, result] : results) {
            Enter(*player, songId, result);
            // The count is compared before it grows, so the pause comes after the 101st entry: 250
            // entries are done as 101, 101 and 48.
            if (handled++ < MAX_PROCESS_PER_FRAME) continue;
            handled = 0;
            co_await NextFrame();
        }
    }
    // Sorting waits until all players are entered, so each list is sorted once and not after each
    // friend.
    co_await IERefreshRankingData();
    cbAfterParse();
    completeCb(true);
}

// A song weighs as much as the entries that are sorted for it.
Routine LevelRankingService::IERefreshRankingData() {
    size_t handled = 0;
    // Goes by index and reads the count anew each time, as a song may be added during a pause.
    for (size_t index = 0; index < infoAllSong.DicSong().Count(); ++index) {
        auto& song = *infoAllSong.DicSong().ValueAt(index);
        Order(song);
        handled += std::max<size_t>(song.listPlayer.size(), 1);
        // Lists of 26 pause after the fourth, at 104. A longer list is never split: one of 200 is
        // sorted whole and then ends the frame.
        if (handled <= MAX_PROCESS_PER_FRAME) continue;
        handled = 0;
        co_await NextFrame();
    }
}

// Neither announces nor saves anything, and leaves the sync flags as they are.
void LevelRankingService::UpdateNewRankingData(Players listplayer) {
    BeginUpdate(listplayer);
    for (const auto& player : listplayer)
        for (const auto& [songId, result] : player->RankDict()) Enter(*player, songId, result);
    RefreshRankingData();
}

void LevelRankingService::RefreshRankingData() {
    for (const auto& [id, song] : infoAllSong.DicSong()) Order(*song);
}

// ---- the world

void LevelRankingService::GetGlobalRankingData(bool isUpdateNew, int limit, int skipIndex, OnGlobalRanking callback) {
    // When a ranking is held it is given back at once, and the limit and the start index play no
    // part.
    if (globalRankingData && !isUpdateNew) return callback(globalRankingData);
    AskForGlobalRanking(Json::Object({{"skip_index", skipIndex},
                                      {"limit", limit},
                                      {"user_id", OwnProfile().facebook_id},
                                      {"total_ranking", OwnProfile().GetTotalRanking()}}),
                        callback);
}

Task<> LevelRankingService::AskForGlobalRanking(Json parameters, OnGlobalRanking callback) {
    const auto answer =
        co_await app::ParseEngine::CallFunctionAsync<Json>("GetGlobalRanking", parameters).With(LifeToken());
    if (answer.code != 0) {
        LogV2::LogError("GetGlobalRankingData: Result PARSE failted" + answer.error);
        callback(nullptr);
        co_return LogV2::LogWarning("Lay du lieu cache");
    }
    const auto ranking = PayloadOf<GlobalRankingData>(answer.result);
    // As with a failed call, the caller gets none, and the ranking held before stays.
    if (!ranking || ranking->result_code != 1) co_return callback(nullptr);
    Settings::SetText("GlobalRankingData2", answer.result.Write());
    // The ranking is stored before the callback runs, so the callback can already read it from the
    // service.
    callback(globalRankingData = ranking);
}

void LevelRankingService::FetchGlobalLeaderboard(int id, const std::string& lykId, int score) {
    const auto songId = id > 0 ? ToText(id) : lykId;
    // The shared answer to a lower score would keep the new record from the server.
    const bool isBetter = score > sentScores[songId];
    // An unknown song starts at 0, so a score of 0 is not better. Scores of 50, 40 and 60 in turn
    // are sent as forced, shared and forced.
    if (isBetter) sentScores[songId] = score;
    AskForSongTop(songId, SongTopParameters(id, lykId, score, IsMultiplierUsed()), isBetter);
}

Task<> LevelRankingService::AskForSongTop(std::string songId, Json parameters, bool isForced) {
    const int request = ++songRequests;
    fetchingGlobalLeaderboard = true;
    const auto answer = co_await app::ParseEngine::CallFunctionAsync<Json>(SongTopRequest(songId), parameters, isForced)
                            .With(LifeToken());
    if (answer.code != 0) LogV2::LogError("GetGlobalLevelRanking  error");
    // The flag stays set, because the newer request is still running and will clear it.
    if (request != songRequests) co_return;
    // The list and its song change together, which is what GlobalPlaceIn relies on. An unreadable
    // answer leaves both as they were.
    if (const auto top = PayloadOf<SongRankingGlobal>(answer.result)) {
        globalLeaderboardWithMultiplier = top;
        songOfLeaderboard = songId;
    }
    fetchingGlobalLeaderboard = false;
}

int LevelRankingService::GlobalPlaceIn(const std::string& songId) const {
    if (!globalLeaderboardWithMultiplier || songId != songOfLeaderboard) return 0;
    return std::max(globalLeaderboardWithMultiplier->index_me, 0);
}

}  // namespace rankings
