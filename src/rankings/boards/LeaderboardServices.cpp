/*
 * Turns the player's totals into ranking numbers and posts them, answers board requests, and works
 * out which rows a rank-up shows. A live read goes from GetLeaderboard through a repository to a
 * fetcher that ends in GetLeaderboardFromAPI; other time scopes branch off to the local fetcher at
 * once. A successful submission marks the repositories dirty, which is how writing affects later
 * reading. Two saved flags steer later calls: one asks for a submission to be repeated, the other
 * sends SubmitScoreAndCheckForRankUp to the live boards once the popup has been shown.
 */
#include "rankings/boards/LeaderboardServices.h"

#include "analytics/AnalyticsHelper.h"
#include "app/Deployment.h"
#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/data/WebRequest.h"
#include "engine/task/Worker.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/UserProfileServices.h"
#include "rankings/bots/LocalFileFetcher.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace rankings {

using player::PlayerDataService;
using player::UserProfileServices;

namespace {

using Services = LeaderboardServices;

constexpr auto BoardsPath = "spin-off/leaderboards";
constexpr int PageSize = 100;
constexpr double BoardSeconds = 10;

// Numbers the submissions, so that one whose answer comes late can tell whether a newer one has
// begun.
Static<int> submissions{0};  // so far

struct LeaderboardResponse {
    Services::Board body;
    static void Describe(TypeBuilder<LeaderboardResponse>& t) { t.Field<&LeaderboardResponse::body>(); }
};

// The service ranks by one number of single precision: the board's own total, and a second one that breaks ties.
struct Metrics {
    int level = 0;
    float primaryScore = 0;
    static void Describe(TypeBuilder<Metrics>& t) { t.Fields<&Metrics::level, &Metrics::primaryScore>(); }
};
struct StarMetrics : Metrics {
    int star = 0;
    static void Describe(TypeBuilder<StarMetrics>& t) { t.Base<Metrics>(), t.Field<&StarMetrics::star>(); }
};
struct CrownMetrics : Metrics {
    int crown = 0;
    static void Describe(TypeBuilder<CrownMetrics>& t) { t.Base<Metrics>(), t.Field<&CrownMetrics::crown>(); }
};
struct ScoreMetrics : Metrics {
    float score = 0;
    static void Describe(TypeBuilder<ScoreMetrics>& t) { t.Base<Metrics>(), t.Field<&ScoreMetrics::score>(); }
};
struct UniqueSongMetrics : Metrics {
    int uniqueSongPlayed = 0;
    static void Describe(TypeBuilder<UniqueSongMetrics>& t) {
        t.Base<Metrics>(), t.Field<&UniqueSongMetrics::uniqueSongPlayed>();
    }
};
struct UserLevelMetrics : Metrics {
    int xp = 0;
    static void Describe(TypeBuilder<UserLevelMetrics>& t) { t.Base<Metrics>(), t.Field<&UserLevelMetrics::xp>(); }
};

// The same metrics go to every board named in keys. They are held as Json because the five metric
// types have different fields but must share one vector.
struct LeaderboardRequestItem {
    std::vector<std::string> keys;
    Json metrics;  // one of those above
    static void Describe(TypeBuilder<LeaderboardRequestItem>& t) {
        t.Fields<&LeaderboardRequestItem::keys, &LeaderboardRequestItem::metrics>();
    }
};

struct LeaderboardRequest {
    std::string bundleId, firebaseId;
    std::vector<LeaderboardRequestItem> data;
    static void Describe(TypeBuilder<LeaderboardRequest>& t) {
        t.Fields<&LeaderboardRequest::bundleId, &LeaderboardRequest::firebaseId, &LeaderboardRequest::data>();
    }
};

// Answers what is missing, or "".
std::string FindBundleId(std::string& bundleId) {
    // bundleId is written only on success. An id that is itself empty is not reported here, so
    // MakeSubmission tests for that afterwards.
    const auto manager = app::Singleton::GameConfigManager();
    if (!manager) return "GameConfigManager is null.";
    if (!manager->GameInfo()) return "GameInfo is null.";
    bundleId = manager->GameInfo()->ProfileLeaderboardId();
    return "";
}

// None when there is nothing to submit, or nobody to submit it for.
std::optional<LeaderboardRequest> MakeSubmission() {
    // The comma operator logs the reason and then yields none, so a refusal is a single return.
    // Cases that are no error return nullopt directly and leave no log.
    const auto refuse = [](const std::string& why) { return Log::Error(why), std::nullopt; };
    if (!PlayerDataService::IsInstanceValid()) return refuse("PlayerDataService instance is null.");
    LeaderboardRequest request{.firebaseId = UserProfileServices::Instance()->FirebaseId()};
    if (request.firebaseId.empty()) return refuse("FirebaseId is null or empty.");
    const auto service = PlayerDataService::Instance();
    const auto profile = service->GetPlayerData();
    if (!profile) return refuse("Player data is null.");
    // Must follow the check of the profile, which PlayerTotals dereferences.
    const auto totals = Services::PlayerTotals();
    const float score = profile->GetTotalScore();
    // Level and songs played do not count here: a player at level 3 with no stars, crowns or score
    // submits nothing.
    if (service->IsUseTestSongList() || (totals.star == 0 && totals.crown == 0 && score == 0)) return std::nullopt;
    if (const auto problem = FindBundleId(request.bundleId); !problem.empty()) return refuse(problem);
    if (request.bundleId.empty()) return refuse("Bundle ID is null or empty.");
    if (profile->country.empty()) return refuse("Region is null or empty.");

    // The first number outweighs the second as long as the second stays below 10000. With 320
    // stars and 45 crowns the star board gets 3200045, which beats 320 stars and 44 crowns
    // (3200044) but not 321 stars and none (3210000).
    const auto ranked = [&](float first, int second) { return Metrics{totals.level, first * 10000 + float(second)}; };
    const auto add = [&](const char* metric, const auto& metrics) {
        // One item carries both the worldwide and the country's key, so the five calls below make
        // five items for ten boards.
        request.data.push_back({{Services::GenerateLeaderboardKey(request.bundleId, "global", metric),
                                 Services::GenerateLeaderboardKey(request.bundleId, profile->country, metric)},
                                ToJson(metrics)});
    };
    const int stars = totals.star, crowns = totals.crown, songs = totals.uniqueSongPlayed;
    add(Services::MetricStar, StarMetrics{ranked(float(stars), crowns), stars});
    add(Services::MetricCrown, CrownMetrics{ranked(float(crowns), stars), crowns});
    // Takes the profile's own float, not the whole number that PlayerTotals has capped.
    add(Services::MetricScore, ScoreMetrics{ranked(score, stars), score});
    add(Services::MetricUniqueSong, UniqueSongMetrics{ranked(float(songs), stars), songs});
    add(Services::MetricUserLevel, UserLevelMetrics{ranked(float(totals.level), profile->xp), profile->xp});
    return request;
}

void MarkSubmission(int flag) {
    // Flushed at once, because the flag has to outlast a game that ends before the answer arrives.
    Settings::SetInt(Services::LeaderboardSubmittedKey, flag);
    Settings::Flush();
}

}  // namespace

void Describe(EnumBuilder<TimeScope>& e) { e.Values<TimeScope::Daily, TimeScope::Weekly, TimeScope::AllTime>(); }
// Derived from the enumerator's name, so AllTime gives "alltime". Renaming an enumerator would
// change the text that IsLive compares and that the local fetcher is given.
std::string ScopeName(TimeScope scope) { return Lower(ToText(scope)); }

void Services::CustomInfo::Describe(TypeBuilder<CustomInfo>& t) {
    using C = CustomInfo;
    t.Fields<&C::level, &C::star, &C::crown, &C::score, &C::uniqueSongPlayed>();
}

void Services::LeaderboardItem::Describe(TypeBuilder<LeaderboardItem>& t) {
    using L = LeaderboardItem;
    t.Fields<&L::firebaseId, &L::name, &L::avatar, &L::region, &L::customInfo, &L::rank, &L::rankPercentage>();
}

std::string Services::LeaderboardItem::ToString() const {
    return "LeaderboardItem: { " +
           Format("FirebaseId: {0}, Name: {1}, Avatar: {2}, Region: {3}, CustomInfo: {4}, Rank: {5}", firebaseId, name,
                  avatar, region, WriteRecord(customInfo), rank) +
           " }";
}

// Paths such as BoardsPath have no leading slash and are appended directly.
std::string Services::BaseUrl() { return app::ServiceAddress("ranking", "/"); }

std::string Services::GenerateLeaderboardKey(const std::string& bundleId, const std::string& scope,
                                             const std::string& metric) {
    // Submitting and reading both build their keys here; they must agree, or a board would be read
    // under another key than the one it was filled under.
    return UserProfileServices::GenerateLeaderboardKey(bundleId, scope, metric);
}

WebRequest Services::CreateRequest(const std::string& path, std::string method, std::string json) {
    WebRequest request(std::move(method), BaseUrl() + path, std::move(json));
    request.SetHeader("Content-Type", "application/json");
    request.SetTimeLimit(BoardSeconds);
    return request;
}

Services::CustomInfo Services::PlayerTotals() {
    // Needs a loaded profile; MakeSubmission and ProcessRankUpDataAsync look for one before they
    // call.
    auto& profile = *PlayerDataService::Instance()->GetPlayerData();
    // A score above 2147483647 is cut to that value before it becomes an int. The comparison is
    // made in double, which holds this limit exactly, whereas float would round it up to
    // 2147483648.
    return {profile.LevelNew(), profile.GetTotalStar(), profile.GetTotalCrown(),
            ToInt(std::min<double>(profile.GetTotalScore(), INT32_MAX)), profile.GetTotalUniqueSongPlayed()};
}

// ---- reading

Routine Services::GetStarLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                     OnFetchError onError) {
    // GetLeaderboard takes the time scope before the region, the reverse of this signature. Both
    // are strings, so a swap would compile unnoticed.
    return GetLeaderboard(MetricStar, timeScope, region, isCurrentUser, callback, onError);
}
Routine Services::GetCrownLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                      OnFetchError onError) {
    return GetLeaderboard(MetricCrown, timeScope, region, isCurrentUser, callback, onError);
}
Routine Services::GetScoreLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                      OnFetchError onError) {
    return GetLeaderboard(MetricScore, timeScope, region, isCurrentUser, callback, onError);
}
Routine Services::GetUniqueSongLeaderboard(std::string region, std::string timeScope, bool isCurrentUser,
                                           OnBoard callback, OnFetchError onError) {
    return GetLeaderboard(MetricUniqueSong, timeScope, region, isCurrentUser, callback, onError);
}
Routine Services::GetLevelLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                      OnFetchError onError) {
    return GetLeaderboard(MetricUserLevel, timeScope, region, isCurrentUser, callback, onError);
}

Routine Services::GetLeaderboard(std::string metric, std::string timeScope, std::string region, bool isCurrentUser,
                                 OnBoard callback, OnFetchError onError) {
    // The local boards know no single-player request: isCurrentUser is dropped here, and the
    // callback gets whatever the fetcher delivers for the scope, region and metric.
    if (!IsLive(timeScope)) return LocalFileFetcher().Fetch({timeScope, region, metric}, callback, onError);
    const auto board = metric + ":" + region;
    // BoardKey holds only metric and region, so the prefix keeps the player's own entry apart from
    // the full board. The star board of the world is cached as
    // "full-leaderboard:star_crown:global".
    auto& repository = isCurrentUser ? GetRepository("user-leaderboard:" + board, _userLeaderboardFetcher)
                                     : GetRepository("full-leaderboard:" + board, _leaderboardFetcher);
    return repository.Get({metric, region}, callback, onError);
}

Repository<Services::BoardKey, Services::Board>& Services::GetRepository(const std::string& key,
                                                                         BoardFetcher& fetcher) {
    // An existing repository is kept along with its cache; only a new key creates one. References
    // into a std::map survive later insertions, so a read under way is not disturbed when another
    // board is added.
    return _repositories.try_emplace(key, Ref<BoardFetcher>(&fetcher)).first->second;
}

LocalFileFetcher& Services::LocalFileFetcher() {
    if (!_localFileFetcher_instance) {
        Log::Info("<color=lime>Initializing LocalFileFetcher for the first time...</color>");
        // Inside the class the plain name means this method, so the type has to be qualified.
        _localFileFetcher_instance = std::make_shared<rankings::LocalFileFetcher>();
    }
    return *_localFileFetcher_instance;
}

Routine Services::LeaderboardFetcher::Fetch(BoardKey key, OnBoard onSuccess, OnFetchError onError) {
    // The two fetchers differ only in this flag, which the key cannot carry.
    return GetLeaderboardFromAPI(key.metric, key.region, false, onSuccess, onError);
}

Routine Services::CurrentUserLeaderboardFetcher::Fetch(BoardKey key, OnBoard onSuccess, OnFetchError onError) {
    return GetLeaderboardFromAPI(key.metric, key.region, true, onSuccess, onError);
}

Routine Services::GetLeaderboardFromAPI(std::string metric, std::string region, bool isCurrentUser, OnBoard onSuccess,
                                        OnFetchError onError) {
    Log::Info(Format("GetLeaderboardFromAPI => region: {0}, isCurrentUser: {1}", region, isCurrentUser));
    std::string bundleId;
    if (const auto problem = FindBundleId(bundleId); !problem.empty()) co_return onError(problem);
    const auto playerId = UserProfileServices::Instance()->FirebaseId();
    if (playerId.empty()) co_return onError("FirebaseId is null or empty.");

    WebFields query{{"bundleId", bundleId},
                    {"key", GenerateLeaderboardKey(bundleId, region, metric)},
                    {"offset", "0"},
                    {"limit", ToText(PageSize)}};
    // This field alone turns the request for a page into one for the player's entry.
    if (isCurrentUser) query.emplace_back("firebaseId", playerId);
    auto request = WebRequest::Get(BaseUrl() + BoardsPath + "?" + WebQuery(query));
    request.SetTimeLimit(BoardSeconds);
    co_await request;
    if (request.Failure() != WebFailure::None) co_return onError(request.Error());

    Log::Info("Operation successful.");
    std::string problem;
    auto response = ReadRecord<LeaderboardResponse>(request.Body(), {.problem = &problem});
    if (!response) co_return onError(problem);
    // Callers get at most 100 rows, even if the answer holds more than the limit asked for.
    if (response->body.size() > PageSize) response->body.resize(PageSize);
    onSuccess(std::move(response->body));
}

// ---- submitting

void Services::StartLeaderboardSync() {
    // The task is not awaited, so SubmitAndLogFailure has to deal with exceptions itself. Without
    // an instance nothing is sent.
    if (const auto services = Instance()) services->SubmitAndLogFailure();
}

void Services::RetryFailedLeaderboardSync() {
    if (HasLeaderboardSubmissionFailed()) StartLeaderboardSync();
}

// Any value but 1 counts as failed, including the 0 written when a submission starts. One cut off
// by the end of the game is therefore repeated too.
bool Services::HasLeaderboardSubmissionFailed() { return Settings::GetInt(LeaderboardSubmittedKey) != 1; }
void Services::MarkLeaderboardSubmitted() { MarkSubmission(1); }
void Services::MarkLeaderboardNotSubmitted() { MarkSubmission(0); }

Task<> Services::SubmitAndLogFailure() {
    // Taken before the wait, so that the handler can still ask it when this object's life has
    // ended. An exception that follows from that end is not logged.
    const auto life = LifeToken();
    try {
        co_await SubmitLeaderboardAsync();
    } catch (const std::exception& failure) {
        if (!life.Cancelled()) Log::Error(Format("SubmitLeaderboardAsync encountered an error: {0}", failure.what()));
    }
}

Task<> Services::SubmitLeaderboardAsync() {
    auto submission = MakeSubmission();
    if (!submission) co_return;
    // If submission 1 is answered after 2 has begun, 1 no longer equals the counter and leaves the
    // flag alone; only the success of 2 may set it.
    const int number = ++*submissions;
    MarkLeaderboardNotSubmitted();  // the game may end before the answer has come
    // The submission is moved into the worker's function, which then owns all it writes and shares
    // nothing with the main thread.
    const auto json = OnWorker([submission = std::move(*submission)] { return WriteRecord(submission); });
    auto request = CreateRequest(BoardsPath, "POST", co_await json.With(LifeToken()));
    request.Send();
    co_await request.Finished().With(LifeToken());
    // Written again because another submission may have set the flag to 1 while this one was
    // waiting.
    if (request.Failure() != WebFailure::None) co_return MarkLeaderboardNotSubmitted();

    Log::Info("Operation successful.");
    // New totals can move the player on any board, so every cached one is marked, also when this
    // submission is no longer the newest.
    for (auto& [key, repository] : _repositories) repository.SetIsCacheDirty(true);
    if (number == *submissions) MarkLeaderboardSubmitted();  // else the newer totals have yet to arrive, or have failed
}

// ---- the rank-up

void Services::CheckForRankUpAfterGame(int starsEarned) {
    RunRoutine(SubmitScoreAndCheckForRankUp(MetricStar, starsEarned));
}

Routine Services::SubmitScoreAndCheckForRankUp(std::string metricToCheck, int starsEarned) {
    const auto totals = PlayerTotals();
    // The popup has had its one showing, or the player is still at level 1: only the live boards
    // are brought up to date.
    if (Settings::GetInt(LeaderboardRankUpPopupShowed) == 1 || totals.level < 2) {
        co_await CheckWithLiveBoards(metricToCheck);
        co_return;
    }
    // The totals must already include the song just played. With 500 stars now and 3 earned, the
    // old count is 497; a negative starsEarned stands for 200 and gives 300.
    const int newStars = totals.star, oldStars = newStars - (starsEarned < 0 ? 200 : starsEarned);
    Log::Info(Format("[Fake Mode] Old Stars: {0}, New Stars: {1}", oldStars, newStars));
    const auto scene = navigation::SceneManager::Instance()->CurrentScene;
    const OnBoard process(this, [=, this](Board board) {
        if (board.size() < 20) return Log::Error("Fake leaderboard data not enough to test.");
        // A player who has gone on meanwhile may be playing again; his rank-up comes after a later song.
        if (navigation::SceneManager::Instance()->CurrentScene != scene) return;
        ProcessRankUpDataAsync(std::move(board), oldStars, newStars, metricToCheck);
    });
    const OnFetchError complain(
        this, [](const std::string& error) { Log::Error("Error fetching fake data for popup: " + error); });
    co_await GetLeaderboard(metricToCheck, ScopeName(TimeScope::Daily), "global", false, process, complain);
}

// Shows nothing; the board is fresh when the player comes to look at it.
Routine Services::CheckWithLiveBoards(std::string metric) {
    Log::Info("<color=yellow>--- Starting SubmitScoreAndCheckForRankUp process with real API---</color>");
    co_await GetLeaderboard(metric, ScopeName(TimeScope::AllTime), "global", true, {}, {});
    // The full board is read after the submission because success has marked its cache dirty; read
    // earlier, it would lack the new totals.
    const auto submission = SubmitLeaderboardAsync();
    co_await Until([submission] { return submission.Done(); });
    if (!submission.Failed()) co_await GetLeaderboard(metric, ScopeName(TimeScope::AllTime), "global", false, {}, {});
}

Task<> Services::ProcessRankUpDataAsync(Board leaderboard, int oldStars, int newStars, std::string) {
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    const auto playerId = UserProfileServices::Instance()->FirebaseId();
    if (!profile || playerId.empty()) co_return;
    auto totals = PlayerTotals();
    // The profile may have gained stars while the board was loading; the count from the song's end
    // is kept so that it matches oldStars.
    totals.star = newStars;
    const LeaderboardItem player{playerId, "You", profile->avatarId, profile->country, totals};
    const auto work = OnWorker([=, board = std::move(leaderboard)] { return FindRankUp(board, player, oldStars); });
    if (const auto data = co_await work.With(LifeToken())) ShowLeaderboardRankUpPopup(*data);
}

std::optional<RankUpPopupData> Services::FindRankUp(Board leaderboard, LeaderboardItem player, int oldStars) {
    // The player must not compete with his own earlier entry, which could otherwise hold a place
    // above or below him.
    std::erase_if(leaderboard, [&](const LeaderboardItem& item) { return item.firebaseId == player.firebaseId; });
    // FindRankInLeaderboard needs descending stars. Being stable, the sort leaves players with
    // equal stars in the order in which they came.
    std::ranges::stable_sort(leaderboard, std::greater(), [](const auto& item) { return item.customInfo.star; });
    for (int rank = 0; auto& item : leaderboard) item.rank = ++rank;
    // Both ranks are sought in the same board without the player. With rows of 90, 80, 70, 60 and
    // 50 stars, going from 55 to 75 leads from rank 5 to rank 3.
    const int oldRank = FindRankInLeaderboard(leaderboard, oldStars);
    const int newRank = FindRankInLeaderboard(leaderboard, player.customInfo.star);
    // Also covers an empty board, where both ranks are 1. Past this line newRank is at most the
    // number of rows, since oldRank is at most one more, so the index below is valid.
    if (newRank >= oldRank) return std::nullopt;

    player.rank = newRank;
    // The player takes over the row at this index; nothing is inserted, so the size and the ranks
    // of the other rows stay as they are.
    leaderboard[newRank - 1] = std::move(player);
    // These are indexes, one less than the ranks. From rank 10 to 3 among 19 rows, first is -1
    // raised to 0 and last is 12, which gives ranks 1 to 13. The upper bound matters when the old
    // rank lies at or just past the end.
    const int count = int(leaderboard.size()), first = std::max(0, newRank - 4),
              last = std::min(count - 1, oldRank + 2);
    return RankUpPopupData{newRank, oldRank, count, {leaderboard.begin() + first, leaderboard.begin() + last + 1}};
}

int Services::FindRankInLeaderboard(const Board& leaderboard, int stars) {
    // The comparison is strict: in 80, 70, 70, 60 a player with 70 stars gets rank 4. If nobody
    // has fewer, the end of the board gives its size plus one.
    const auto passed =
        std::ranges::find_if(leaderboard, [=](const auto& item) { return item.customInfo.star < stars; });
    return int(passed - leaderboard.begin()) + 1;
}

void Services::ShowLeaderboardRankUpPopup(const RankUpPopupData& popupData) {
    analytics::AnalyticsHelper::LogNormalAnalytic("leaderboard_popup_imp", "popup_type", "rank_up");
    // Saved before the popup is loaded, so it is not offered again even if the game ends while
    // loading.
    Settings::SetInt(LeaderboardRankUpPopupShowed, 1);
    Settings::Flush();
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::LeaderboardRankupPopup, popupData);
}

}  // namespace rankings
