// One tournament a week, from Monday to Monday in UTC. A player's score is the sum of what his records have gained, and
// in his first tournament also what he brought along; 29 bots gather theirs evenly. He is told of the next tournament
// only when he has claimed his rank's reward or has none, for his game moves on as soon as it knows of one. What he
// gains until then counts for the next one already.
#include "engine/base/Number.h"
#include "standin/Bots.h"
#include "standin/profile/Profiles.h"
#include "standin/ranking/RankingForm.h"

namespace standin {

// CheckTournament, CheckRank and ClaimReward first settle the week with WeekOf, which may add the
// player to the running one; UpdateScore skips that and credits the running week. Bots and players
// meet in Standings, from which rank, prize and next week are worked out anew each time.
class Tournaments : public Service {
    static constexpr int BotCount = 29, SongShard = 1;
    static constexpr int64_t Week = 7 * 86'400'000LL;
    static constexpr int64_t FirstMonday = 1'704'067'200'000;  // 1 January 2024, UTC

    struct Prize {
        int limit;  // the band's last rank, or the stars that a milestone takes
        int shards;
    };
    // Ascending, as ShardsOf takes the first band that fits: rank 7 gets 5 shards, rank 21 none.
    static constexpr Prize Bands[] = {{1, 20}, {2, 14}, {3, 10}, {10, 5}, {20, 2}};
    static constexpr Prize Milestones[] = {{15, 2}, {40, 4}, {80, 6}};

    void Routes(Router& r) override {
        // The check for an id stands here once for the five methods routed below. Their payload
        // goes out as JSON text within the JSON answer.
        const auto route = [&](const char* path, Json (Tournaments::*payload)(const std::string&, const Json&)) {
            r.Post(path, RankingForm([=, this](const Json& data) {
                       const auto player = data["appsflyer_id"].Text();
                       if (player.empty()) return RankingResult(-2, {{"detail", "no such player"}});
                       return RankingResult(1, {{"rawdata", (this->*payload)(player, data).Write()}});
                   }));
        };
        route("/api/checkTournament", &Tournaments::CheckTournament);
        route("/api/checkRank", &Tournaments::CheckRank);
        route("/api/updateScore", &Tournaments::UpdateScore);
        route("/api/claimReward", &Tournaments::ClaimReward);
        route("/api/updateName", &Tournaments::UpdateName);
        r.Post("/api/getRewards",
               RankingForm([](const Json&) { return RankingResult(1, {{"rawdata", Rewards().Write()}}); }));
    }

    void Prepare(Database& db) override {
        db.Run(
            "CREATE TABLE IF NOT EXISTS contestants (appsflyer_id TEXT PRIMARY KEY, facebook_id DEFAULT '', name "
            "DEFAULT '');"
            "CREATE TABLE IF NOT EXISTS tournament_scores (week INTEGER, appsflyer_id TEXT, gains DEFAULT 0, "
            "first_score DEFAULT 0, claimed DEFAULT 0, PRIMARY KEY (week, appsflyer_id))");
    }

    // Weeks count from 1, also for a clock before the first Monday; nine days after it week 2
    // runs.
    static int Current() { return int(std::max<int64_t>(Now().UnixMs() - FirstMonday, 0) / Week) + 1; }
    static int64_t StartOf(int week) { return FirstMonday + (week - 1) * Week; }
    static std::string DateOf(int week) { return ToText(DateTime::FromUnixMs(StartOf(week)), "s") + "Z"; }
    static std::string IdOf(int week) { return "weekly|" + ToText(week); }

    static Json Shards(int count) { return Json::List({Json::Object({{"type", SongShard}, {"quantity", count}})}); }

    static int ShardsOf(int rank) {
        const auto band = std::ranges::find_if(Bands, [=](const Prize& prize) { return rank <= prize.limit; });
        return band == std::end(Bands) ? 0 : band->shards;
    }

    static Json Rewards() {
        auto bands = Json::List(), milestones = Json::List();
        for (const auto& [rank, shards] : Bands) bands.Add(Json::Object({{"rank", rank}, {"reward", Shards(shards)}}));
        // The list's size before adding numbers the milestones from 1: 15 stars are milestone 1,
        // 40 are 2 and 80 are 3.
        for (const auto& [stars, shards] : Milestones)
            milestones.Add(
                Json::Object({{"milestone", milestones.Size() + 1}, {"totalStar", stars}, {"reward", Shards(shards)}}));
        return Json::Object({{"tour_reward", bands}, {"personal_reward", milestones}});
    }

    // The week that he names, where he has taken part in it; else he joins the one that runs.
    int WeekOf(const std::string& player, const Json& data) {
        const auto id = data["tournament_id"].Text();
        // Without a bar, find gives npos, and npos + 1 is 0, so the whole text is parsed. The
        // comparison with IdOf then turns it down: "12" gives 12, but is not "weekly|12".
        const int named = ParseInt(id.substr(id.find('|') + 1)).value_or(0);
        if (id == IdOf(named) && named <= Current() && !Entry(player, named).IsNull()) return named;
        Join(player);
        return Current();
    }

    void Join(const std::string& player) {
        // Can be repeated, since rows already there are left alone. Both rows are needed:
        // Standings joins them, and the updates of names and gains would change nothing without
        // them.
        Db().Run("INSERT OR IGNORE INTO contestants (appsflyer_id) VALUES (?)", {player});
        Db().Run("INSERT OR IGNORE INTO tournament_scores (week, appsflyer_id) VALUES (?, ?)", {Current(), player});
    }

    Json Entry(const std::string& player, int week) {
        return Db().First("SELECT * FROM tournament_scores WHERE week = ? AND appsflyer_id = ?", {week, player});
    }

    // The best first. Every week has other bots, of whom most play little.
    std::vector<Json> Standings(int week) {
        std::vector<Json> rows;
        // A past week stays at 1, so its bots keep their final scores and do not move when a rank
        // is worked out weeks later.
        const double passed = std::clamp(double(Now().UnixMs() - StartOf(week)) / Week, 0.0, 1.0);
        for (int i = 0; i < std::min<int>(BotCount, Bots().size()); ++i) {
            const auto& bot = Bots()[(size_t(week) * 13 + i * 7) % Bots().size()];
            // The final scores grow by a constant factor from bot to bot: 500 for i = 0, about
            // 3536 for 14 and 25000 for 28. Halfway through the week the last one has 12500.
            const double last = 500 * std::pow(50, double(i) / (BotCount - 1));
            rows.push_back(Json::Object({{"appsflyer_id", bot.id},
                                         {"facebook_id", bot.id},
                                         {"name", bot.name},
                                         {"score", std::lround(last * passed)}}));
        }
        // The cap keeps the sum within an int, as which the sort reads it.
        auto players = Db().Query(
                               "SELECT c.*, min(gains + first_score, 2000000000) AS score FROM tournament_scores s "
                               "JOIN contestants c "
                               "USING (appsflyer_id) WHERE week = ? ORDER BY s.rowid",
                               {week})
                           .ToJson();
        // A name from Profiles goes before the one that the contestant sent; without a profile the
        // lookup gives no text and his own name stays.
        for (auto& player : players.EditItems()) {
            if (const auto name = Other<Profiles>().User(player["facebook_id"].Text())["name"]; name.IsText())
                player.Set("name", name);
            rows.push_back(player);
        }
        std::ranges::stable_sort(rows, std::greater(), [](const Json& row) { return row["score"].Int(); });
        return rows;
    }

    static int RankIn(const std::vector<Json>& rows, const std::string& player) {
        // A player who is not in the rows gets the place after the last, not 0.
        const auto own = std::ranges::find(rows, player, [](const Json& row) { return row["appsflyer_id"].Text(); });
        return int(own - rows.begin()) + 1;
    }

    // The first week after this one in which he has won something that he has not claimed; else the one that runs.
    int NextFor(const std::string& player, int week) {
        // Starts after the given week. From week 10, with week 14 running, no part taken in 11,
        // rank 25 in 12 and an unclaimed rank 3 in 13, the answer is 13. The entry is looked up
        // first, which spares the standings of weeks without him.
        while (++week < Current())
            if (const auto entry = Entry(player, week); !entry.IsNull() && entry["claimed"].Int() == 0)
                if (ShardsOf(RankIn(Standings(week), player)) > 0) return week;
        return Current();
    }

    Json CheckRank(const std::string& player, const Json& data) {
        const int week = WeekOf(player, data);
        const auto rows = Standings(week);
        const bool isOver = week < Current(), isClaimed = Entry(player, week)["claimed"].Int() != 0;
        // An unclaimed prize holds him at this week and leaves both next fields empty. The running
        // week may have no row of his yet when it is named as the next; WeekOf adds it once he
        // asks for it.
        const bool mayGoOn = isOver && (isClaimed || ShardsOf(RankIn(rows, player)) == 0);
        const int next = mayGoOn ? NextFor(player, week) : 0;
        return Json::Object({{"tournament_id", IdOf(week)},
                             {"type", 0},
                             {"is_claimed", isClaimed},
                             {"season_name", "Tournament_" + ToText(week)},
                             {"start_time", DateOf(week)},
                             {"end_time", DateOf(week + 1)},
                             {"status", isOver ? 3 : 2},
                             {"players", Json::List(rows)},
                             {"next_tournament_id", mayGoOn ? IdOf(next) : ""},
                             {"next_tournament_date", mayGoOn ? DateOf(next) : ""}});
    }

    // A first_score sent again does not add up: 300, then 500, then 200 leaves 500, in the
    // earliest of his weeks.
    Json CheckTournament(const std::string& player, const Json& data) {
        // Called for its effect: the player's rows must be there before the two updates below.
        // CheckRank finds the week again for itself.
        WeekOf(player, data);
        UpdateName(player, data);
        // Also when that one is over: who begins on a Sunday may look in again on Monday.
        Db().Run(
            "UPDATE tournament_scores SET first_score = max(first_score, ?1) WHERE appsflyer_id = ?2 AND "
            "week = (SELECT min(week) FROM tournament_scores WHERE appsflyer_id = ?2)",
            {data["first_score"].Int(), player});
        return CheckRank(player, data);
    }

    Json UpdateName(const std::string& player, const Json& data) {
        // An empty name leaves the old one, while facebook_id is overwritten even with an empty
        // text, after which Standings finds no profile for him.
        Db().Run("UPDATE contestants SET facebook_id = ?, name = coalesce(nullif(?, ''), name) WHERE appsflyer_id = ?",
                 {data["facebook_id"].Text(), data["name"].Text(), player});
        return Json::Object();
    }

    Json UpdateScore(const std::string& player, const Json& data) {
        // The gain goes to the running week, whichever tournament the request names, so his row
        // there has to exist before the update. A negative gain counts as 0.
        Join(player);
        Db().Run("UPDATE tournament_scores SET gains = gains + ? WHERE week = ? AND appsflyer_id = ?",
                 {std::max(data["score"].Int(), 0), Current(), player});
        return Json::Object();
    }

    Json ClaimReward(const std::string& player, const Json& data) {
        const int week = WeekOf(player, data), rank = RankIn(Standings(week), player);
        // The order matters: a running week is ruled out before the update can mark it. The update
        // tests and sets the mark in one statement, so a second claim changes no row and is
        // answered with rank -1.
        const bool isNew =
            week < Current() &&
            Db().Run("UPDATE tournament_scores SET claimed = 1 WHERE week = ? AND appsflyer_id = ? AND NOT claimed",
                     {week, player}) > 0;
        // A rank without a prize has been marked as claimed by now, but is answered like a
        // refusal.
        if (!isNew || ShardsOf(rank) == 0) return Json::Object({{"rank", -1}, {"reward", Json::List()}});
        return Json::Object({{"rank", rank}, {"reward", Shards(ShardsOf(rank))}});
    }
};
REGISTER_SERVICE("ranking", Tournaments);

}  // namespace standin
