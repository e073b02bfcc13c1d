// The all-time leaderboards. A board is named by a key, "leaderboard:GAME:REGION:highest:METRIC", and keeps the highest
// submission of each player. Bots stand among them, a little above what they have on the game's weekly boards.
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"
#include "standin/Bots.h"
#include "standin/profile/Profiles.h"

namespace standin {

// Submit stores what players send, and Read puts a board together anew at each call: Board mixes
// the bots with the stored rows and sorts them, then ItemOf adds profiles and ranks. No rank is
// stored, so none can go stale.
class Leaderboards : public Service {
    struct Metric {
        const char *name, *first, *second;  // the totals that make its primary score
    };
    // The first name is the total that Submit stores and BotTotals loads. "xp" is the first of no
    // metric, so it is neither stored among the totals nor known for bots.
    static constexpr Metric Metrics[] = {{"star_crown", "star", "crown"},
                                         {"crown_star", "crown", "star"},
                                         {"score_star", "score", "star"},
                                         {"unique_song_star", "uniqueSongPlayed", "star"},
                                         {"user_level", "level", "xp"}};
    struct Entry {
        std::string id;
        double primaryScore;
        Json totals;
    };

    void Routes(Router& r) override {
        r.Post("/spin-off/leaderboards", [this](const Call& call) { return Submit(call); });
        r.Get("/spin-off/leaderboards", [this](const Call& call) { return Read(call); });
    }

    void Prepare(Database& db) override {
        db.Run(
            "CREATE TABLE IF NOT EXISTS boards (key TEXT, player TEXT, primaryScore REAL, totals, PRIMARY KEY (key, "
            "player))");
    }

    Answer Submit(const Call& call) {
        const auto request = call.body.size() > 100'000 ? Json() : call.JsonBody();
        const auto player = request["firebaseId"].Text();
        if (player.empty() || !request["data"].IsList()) return Answer::Text("an id and data are needed", 400);
        // Gathered from the whole request before anything is stored, so with stars in one item and
        // crowns in the next, the rows of both items hold both. Where two items send the same
        // total, the later one stands.
        auto totals = Json::Object();
        for (const auto& item : request["data"].Items())
            for (const auto& metric : Metrics)
                if (const auto* total = item["metrics"].Find(metric.first)) totals.Set(metric.first, total->Int());
        Db().Transaction([&] {
            // An equal score still refreshes the totals, a lower one changes nothing: after 30012,
            // a 30011 is passed over. The update keeps the row's rowid, by which Board orders
            // ties.
            for (const auto& item : request["data"].Items())
                for (const auto& key : item["keys"].Items())
                    Db().Run(
                        "INSERT INTO boards VALUES (?, ?, ?, ?) ON CONFLICT DO UPDATE SET primaryScore = "
                        "excluded.primaryScore, totals = excluded.totals WHERE excluded.primaryScore >= primaryScore",
                        {key.Text(), player, item["metrics"]["primaryScore"].Number(), totals});
        });
        return Answer::Of(Json::Object({{"body", nullptr}}), 201);
    }

    // By the bot's name.
    const Json& BotTotals() {
        // The files are read once and the result is kept as long as the service lives. While no
        // bot has been found the field stays null, and the next call tries the files again.
        if (!botTotals.IsNull()) return botTotals;
        for (const auto& metric : Metrics) {
            const auto file = Files::Packaged(std::string("leaderboards/weekly_global_") + metric.name, {".json"});
            const auto weekly = ReadJson(Files::Read(file).bytes).value_or(Json());
            for (const auto& bot : weekly["bots"].Items())
                botTotals.Edit(bot["name"].Text()).Set(metric.first, bot["maxScore"].Int());
        }
        return botTotals;
    }

    // The best first; a player ties below the bots, and below those who came before him.
    std::vector<Entry> Board(const std::string& key, const std::string& region, const Metric& metric) {
        std::vector<Entry> entries;
        for (const auto& bot : Bots()) {
            // Read has lowered the region, so a country code has to be in lower case to match.
            if (region != "global" && region != bot.countryCode) continue;
            const auto& totals = BotTotals()[bot.name];
            // The first total outweighs the second: 3 stars and 12 crowns make 30012. This holds
            // while the second stays below 10000. A player's score is taken as he sent it.
            entries.push_back({bot.id, totals[metric.first].Number() * 10000 + totals[metric.second].Number(), totals});
        }
        const auto players =
            Db().Query("SELECT player, primaryScore, totals FROM boards WHERE key = ? ORDER BY rowid", {key});
        for (const auto& row : players.rows)
            entries.push_back({row[0].Text(), row[1].Number(), ReadJson(row[2].Text()).value_or(Json())});
        // The sort must be stable: the bots were added first and the players by rowid, and equal
        // scores keep that order.
        std::ranges::stable_sort(entries, std::greater(), &Entry::primaryScore);
        return entries;
    }

    Json ItemOf(const Entry& entry, int rank, int count) {
        const auto* bot = FindBot(entry.id);
        const auto user =
            bot ? Json::Object({{"name", bot->name}, {"avatar", bot->avatarId}, {"region", bot->countryCode}})
                : Other<Profiles>().User(entry.id);
        // The rankPercentage is a fraction: rank 5 of 20 gives 0.25.
        return Json::Object({{"firebaseId", entry.id},
                             {"name", user["name"].Text("Unknown")},
                             {"avatar", user["avatar"].Text()},
                             {"region", user["region"].Text()},
                             {"customInfo", entry.totals},
                             {"rank", rank},
                             {"rankPercentage", double(rank) / count}});
    }

    Answer Read(const Call& call) {
        const auto key = Split(call.Query("key"), ':');
        // The length is tested within the search, so a key without exactly five parts finds no
        // metric and ends in the 404. After that key[2] is known to exist.
        const auto metric =
            std::ranges::find_if(Metrics, [&](const Metric& known) { return key.size() == 5 && key[4] == known.name; });
        if (metric == std::end(Metrics)) return Answer::Text("There is no such board.", 404);

        const auto board = Board(call.Query("key"), Lower(key[2]), *metric);
        const auto only = call.Query("firebaseId");
        const int count = int(board.size());
        const int offset = std::max(ParseInt(call.Query("offset")).value_or(0), 0);
        const int limit = std::clamp(ParseInt(call.Query("limit")).value_or(100), 0, 100);
        auto items = Json::List();
        // With a firebaseId, offset and limit do not count, and the entry keeps its rank on the
        // whole board. Otherwise i - offset is compared, since offset + limit could overflow for
        // an offset near the largest int.
        for (int i = 0; i < count; ++i)
            if (only.empty() ? i >= offset && i - offset < limit : board[i].id == only)
                items.Add(ItemOf(board[i], i + 1, count));
        return Answer::Of(Json::Object({{"body", items}}));
    }

    Json botTotals;
};
REGISTER_SERVICE("ranking", Leaderboards);

}  // namespace standin
