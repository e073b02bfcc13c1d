// The client of the leaderboard service. It submits the player's lifetime totals after every better record, reads
// boards for the leaderboard screen, and after a song looks whether there is a rank-up to show.
//
//     RunRoutine(LeaderboardServices::Instance()->GetStarLeaderboard("global", "alltime", false, show, fail));
//
// Only all-time boards come from the server, and are cached until the next successful submission; daily and weekly ones
// are packaged bots (LocalFileFetcher). A submission that has failed is repeated at the next start.
#pragma once
#include "app/Singletons.h"
#include "engine/data/Json.h"
#include "rankings/boards/Repository.h"

namespace engine {
class WebRequest;
}

namespace rankings {

class LocalFileFetcher;
struct RankUpPopupData;

enum class TimeScope : int { Daily = 0, Weekly = 1, AllTime = 2 };
void Describe(EnumBuilder<TimeScope>& e);
std::string ScopeName(TimeScope scope);  // as it travels: "daily", "weekly", "alltime"

class LeaderboardServices : public app::MonoSingleton<LeaderboardServices> {
public:
    static constexpr auto LeaderboardSubmittedKey = "LeaderboardSubmitted";
    static constexpr auto LeaderboardRankUpPopupShowed = "LeaderboardRankUpPopupShowed";
    static constexpr auto MetricStar = "star_crown";
    static constexpr auto MetricCrown = "crown_star";
    static constexpr auto MetricScore = "score_star";
    static constexpr auto MetricUniqueSong = "unique_song_star";
    static constexpr auto MetricUserLevel = "user_level";
    static std::string BaseUrl();

    struct CustomInfo {
        int level = 0, star = 0, crown = 0, score = 0, uniqueSongPlayed = 0;
        static void Describe(TypeBuilder<CustomInfo>& t);
    };
    struct LeaderboardItem {
        std::string firebaseId, name, avatar, region;
        CustomInfo customInfo;
        int rank = 0;  // 1 is the first
        float rankPercentage = 0;

        std::string ToString() const;
        static void Describe(TypeBuilder<LeaderboardItem>& t);
    };
    using Board = std::vector<LeaderboardItem>;
    using OnBoard = Callback<Board>;
    struct BoardKey {
        std::string metric, region;
        std::string ToText() const { return metric + " " + region; }
    };

    // ---- reading; a region is "global" or a country's code, and with isCurrentUser only the player's entry comes

    Routine GetStarLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                               OnFetchError onError);
    Routine GetCrownLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                OnFetchError onError);
    Routine GetScoreLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                OnFetchError onError);
    Routine GetUniqueSongLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                     OnFetchError onError);
    Routine GetLevelLeaderboard(std::string region, std::string timeScope, bool isCurrentUser, OnBoard callback,
                                OnFetchError onError);
    Routine GetLeaderboard(std::string metric, std::string timeScope, std::string region, bool isCurrentUser,
                           OnBoard callback, OnFetchError onError);
    static Routine GetLeaderboardFromAPI(std::string metric, std::string region, bool isCurrentUser, OnBoard onSuccess,
                                         OnFetchError onError);
    bool IsLive(const std::string& timeScope) const { return _realDataScopes.contains(timeScope); }

    // ---- submitting

    static void StartLeaderboardSync();
    static void RetryFailedLeaderboardSync();
    Task<> SubmitLeaderboardAsync();
    static bool HasLeaderboardSubmissionFailed();
    static void MarkLeaderboardSubmitted();
    static void MarkLeaderboardNotSubmitted();

    // ---- the rank-up, which is shown once, on the daily board, from level 2 on

    void CheckForRankUpAfterGame(int starsEarned);
    Routine SubmitScoreAndCheckForRankUp(std::string metricToCheck, int starsEarned);
    Task<> ProcessRankUpDataAsync(Board leaderboard, int oldStars, int newStars, std::string metricToCheck);
    // None when the stars gained pass nobody. `player` is his entry with the new stars. Any thread.
    static std::optional<RankUpPopupData> FindRankUp(Board leaderboard, LeaderboardItem player, int oldStars);
    // In a board that is sorted by stars; a player ties below all who have as many.
    static int FindRankInLeaderboard(const Board& leaderboard, int stars);
    static void ShowLeaderboardRankUpPopup(const RankUpPopupData& popupData);

    static std::string GenerateLeaderboardKey(const std::string& bundleId, const std::string& scope,
                                              const std::string& metric);
    static WebRequest CreateRequest(const std::string& path, std::string method, std::string json);
    static CustomInfo PlayerTotals();  // of the profile, now

    static void Describe(TypeBuilder<LeaderboardServices>& t) { t.Base<MonoSingleton>(); }

private:
    using BoardFetcher = Fetcher<BoardKey, Board>;
    struct LeaderboardFetcher : BoardFetcher {
        Routine Fetch(BoardKey key, OnBoard onSuccess, OnFetchError onError) override;
    };
    struct CurrentUserLeaderboardFetcher : BoardFetcher {
        Routine Fetch(BoardKey key, OnBoard onSuccess, OnFetchError onError) override;
    };

    Repository<BoardKey, Board>& GetRepository(const std::string& key, BoardFetcher& fetcher);
    rankings::LocalFileFetcher& LocalFileFetcher();
    Task<> SubmitAndLogFailure();
    Routine CheckWithLiveBoards(std::string metric);

    std::set<std::string> _realDataScopes{ScopeName(TimeScope::AllTime)};
    std::map<std::string, Repository<BoardKey, Board>> _repositories;
    LeaderboardFetcher _leaderboardFetcher;
    CurrentUserLeaderboardFetcher _userLeaderboardFetcher;
    std::shared_ptr<rankings::LocalFileFetcher> _localFileFetcher_instance;
};

struct RankUpPopupData {
    int NewRank = 0, OldRank = 0;
    int TotalPlayersInLeaderboard = 0;
    // From three rows above the new rank to three below the old one; the player stands at the new rank.
    LeaderboardServices::Board LeaderboardSlice;
};

}  // namespace rankings
