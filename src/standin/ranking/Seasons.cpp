// Battle seasons of 14 days, one after the other. Thirty bots gather their points evenly over each; whoever has points
// at its end can claim the reward of his band, until he reports that he has.
#include "standin/Bots.h"
#include "standin/Service.h"
#include "standin/ranking/RankingForm.h"

namespace standin {

// Nothing runs when a season ends: its number follows from the clock, and ranks are worked out
// from the points whenever they are asked for. PostScore adds to the running season; once that is
// over, GetUserSeason offers the reward and SetClaimed marks it as taken.
class Seasons : public Service {
    static constexpr int Days = 14, BotCount = 30;
    static constexpr int64_t Length = Days * 86'400'000LL;
    static constexpr int64_t FirstStart = 1'704'067'200'000;  // Monday, 1 January 2024, UTC

    struct Band {
        int rank;
        const char *avatar, *frame;
        int diamonds;
    };
    // Ascending by the band's last rank, as GetUserSeason takes the first that fits: rank 4 falls
    // into the band of 10.
    static constexpr Band Bands[] = {{1, "LegendaryCrane", "FrameGold", 60}, {2, "EpicKoi", "FrameSilver", 45},
                                     {3, "EpicKoi", "FrameSilver", 35},      {10, "EpicKoi", "FrameBronze", 20},
                                     {50, "RareMoth", "FrameBronze", 10},    {100, "CommonFirefly", "FrameBronze", 5}};

    void Routes(Router& r) override {
        // The inner lambda copies the member pointer, because the handler is called after Routes
        // has returned.
        const auto route = [&](const char* path, Json (Seasons::*answer)(const Json&)) {
            r.Post(path, RankingForm([=, this](const Json& data) { return (this->*answer)(data); }));
        };
        route("/api/fetchSeason", &Seasons::FetchSeason);
        route("/api/top", &Seasons::Top);
        route("/api/rankMe", &Seasons::RankMe);
        route("/api/getUserSeason", &Seasons::GetUserSeason);
        route("/api/setClaimed", &Seasons::SetClaimed);
        route("/api/postScore", &Seasons::PostScore);
        route("/api/postProfile", &Seasons::PostProfile);
        route("/api/getAllAvatar", &Seasons::GetAllAvatar);
    }

    void Prepare(Database& db) override {
        db.Run(
            "CREATE TABLE IF NOT EXISTS season_players (facebook_id TEXT PRIMARY KEY, facebook_name, level, country, "
            "avatarType, avatarFrameType);"
            "CREATE TABLE IF NOT EXISTS season_points (season INTEGER, facebook_id TEXT, battle_points, total_battle, "
            "total_win, claimed DEFAULT 0, PRIMARY KEY (season, facebook_id))");
    }

    // Seasons count from 1, and a clock before the first start gives 1 as well. Twenty days after
    // it, 20 / 14 is cut to 1, so season 2 runs.
    static int Current() { return int(std::max<int64_t>(Now().UnixMs() - FirstStart, 0) / Length) + 1; }
    // Also gives a season's end, as the start of the next: season 2 begins on 15 January 2024,
    // when season 1 ends.
    static int64_t StartOf(int season) { return FirstStart + (season - 1) * Length; }

    static Json RewardOf(const Band& band) {
        return Json::Object({{"rank", band.rank},
                             {"rank_frame", band.frame},
                             {"avatar", Json::List({band.avatar})},
                             {"diamond", band.diamonds},
                             {"coin", 0},
                             {"songs", Json::List()}});
    }

    // The best first. Every season has other bots, of whom most play little.
    std::vector<Json> Standings(int season) {
        std::vector<Json> rows;
        // Stops at 1 after the end, so that the bots' points in a past season no longer grow and a
        // rank asked for later is still the final one.
        const double passed = std::clamp(double(Now().UnixMs() - StartOf(season)) / Length, 0.0, 1.0);
        for (int i = 1; i <= std::min<int>(BotCount, Bots().size()); ++i) {
            // Steps of 7 reach different bots as long as their number is not a multiple of 7. With
            // no bots the loop does not run, so nothing is divided by zero.
            const auto& bot = Bots()[(size_t(season) * 11 + i * 7) % Bots().size()];
            // For i = 30 the points start at 300, are 1650 at half time and end at 3000; for i = 1
            // they go from 10 to 13. The square sets the last few bots far ahead.
            rows.push_back(Json::Object({{"facebook_id", bot.id},
                                         {"facebook_name", bot.name},
                                         {"country", bot.countryCode},
                                         {"level", bot.level},
                                         {"battle_points", i * 10 + int(passed * 3 * i * i)}}));
        }
        // Players without points stay out, and the join needs a profile, which PostScore writes
        // first. They are added after the bots, so the stable sort puts a bot above a player with
        // equal points.
        const auto players =
            Db().Query(
                    "SELECT p.*, battle_points, total_battle, total_win FROM season_points JOIN season_players p USING "
                    "(facebook_id) WHERE season = ? AND battle_points > 0 ORDER BY season_points.rowid",
                    {season})
                .ToJson();
        rows.insert(rows.end(), players.Items().begin(), players.Items().end());
        std::ranges::stable_sort(rows, std::greater(), [](const Json& row) { return row["battle_points"].Int(); });
        return rows;
    }

    // Rank and points; both 0 for somebody who has none.
    std::pair<int, int> PlaceOf(const std::string& id, int season) {
        for (int rank = 1; const auto& row : Standings(season)) {
            if (row["facebook_id"].Text() == id) return {rank, row["battle_points"].Int()};
            ++rank;
        }
        return {0, 0};
    }

    Json FetchSeason(const Json&) {
        const int season = Current();
        auto rewards = Json::List();
        for (const auto& band : Bands) rewards.Add(RewardOf(band));
        const auto data = Json::Object({{"season", season},
                                        {"detail", "Stand-in"},
                                        {"status", "running"},
                                        {"total_players", Standings(season).size()},
                                        {"time_start", StartOf(season)},
                                        {"time_end", StartOf(season + 1)},
                                        {"duration", Days},
                                        {"season_rewards", rewards}});
        return RankingResult(1, {{"data", data}, {"time_left", StartOf(season + 1) - Now().UnixMs()}});
    }

    Json Top(const Json&) {
        auto rows = Standings(Current());
        // The minimum is needed because resizing to a plain 100 would lengthen a shorter list with
        // empty rows.
        rows.resize(std::min<size_t>(rows.size(), 100));
        return RankingResult(1, {{"data", Json::List(std::move(rows))}});
    }

    Json RankMe(const Json& data) {
        const auto [rank, points] = PlaceOf(data["facebook_id"].Text(), Current());
        return RankingResult(1, {{"rank_me", rank}, {"battle_points", points}});
    }

    // The code tells the state: 1 for a season that is not over, 3 for one without points or
    // already claimed, 2 with the reward, -2 without an id.
    Json GetUserSeason(const Json& data) {
        const auto id = data["facebook_id"].Text();
        const int season = data["season"].Int();
        if (id.empty()) return RankingResult(-2, {{"detail", "no such player"}});
        if (season >= Current()) return RankingResult(1);
        const auto open = Db().First(
            "SELECT 1 FROM season_points WHERE season = ? AND facebook_id = ? AND battle_points > 0 AND NOT claimed",
            {season, id});
        if (open.IsNull()) return RankingResult(3);
        // The query above has found points, so he is in the standings and his rank is at least 1;
        // a rank of 0 would fit the first band.
        const int rank = PlaceOf(id, season).first;
        // The search leaves out the last band and so falls back to it: rank 150 still gets the
        // reward of the band of 100.
        const auto band = std::find_if(Bands, std::end(Bands) - 1, [=](const Band& b) { return rank <= b.rank; });
        return RankingResult(
            2, {{"final_rank", rank}, {"season", season}, {"current_season", Current()}, {"data", RewardOf(*band)}});
    }

    Json SetClaimed(const Json& data) {
        // The running season cannot be claimed. A second report matches the row again and is
        // answered with 1 too.
        const int changed =
            Db().Run("UPDATE season_points SET claimed = 1 WHERE season = ? AND season < ? AND facebook_id = ?",
                     {data["season"].Int(), Current(), data["facebook_id"].Text()});
        return RankingResult(changed > 0 ? 1 : -2);
    }

    Json PostProfile(const Json& data) {
        if (data["facebook_id"].Text().empty()) return RankingResult(-2, {{"detail", "no such player"}});
        // One profile serves all seasons, so a new name shows in the past standings too.
        Db().Run("INSERT OR REPLACE INTO season_players VALUES (?, ?, ?, ?, ?, ?)",
                 {data["facebook_id"].Text(), data["facebook_name"].Text(), data["level"].Int(), data["country"].Text(),
                  data["avatarType"].Text(), data["avatarFrameType"].Text()});
        return RankingResult(1);
    }

    Json PostScore(const Json& data) {
        // Goes first, because Standings joins the points to the profile; without an id its refusal
        // is passed on.
        if (const auto known = PostProfile(data); known["result_code"].Int() != 1) return known;
        // The first battle makes the row, later ones add to it: 30 points with index 0, then 45
        // with index 1, give 75 points, 2 battles and 1 win. A missing index counts as -1, which
        // is no win.
        Db().Run(
            "INSERT INTO season_points VALUES (?, ?, ?, 1, ?, 0) ON CONFLICT DO UPDATE SET "
            "battle_points = battle_points + excluded.battle_points, total_battle = total_battle + 1, "
            "total_win = total_win + excluded.total_win",
            {Current(), data["facebook_id"].Text(), data["battle_points"].Int(), data["index"].Int(-1) == 0});
        return RankingResult(1, {{"season", Current()}});
    }

    Json GetAllAvatar(const Json&) {
        auto ids = Json::List();
        // Three bands share EpicKoi, so the six bands give four names.
        for (const auto& band : Bands)
            if (!std::ranges::count(ids.Items(), Json(band.avatar))) ids.Add(band.avatar);
        return RankingResult(1, {{"data", ids}});
    }
};
REGISTER_SERVICE("ranking", Seasons);

}  // namespace standin
