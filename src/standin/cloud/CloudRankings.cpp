// The cloud's functions for rankings: of each song, of the world by crowns, of friends, of the three challenges, and
// the chart of songs. Players' best scores are kept; all else is bots, whose results follow from their names.
#include "engine/data/WebRequest.h"
#include "standin/Bots.h"
#include "standin/Songs.h"
#include "standin/profile/Profiles.h"

namespace standin {

// Answers each ranking from two sources, rows in the database for players and computed rows for
// bots. Bot results are not stored: they are drawn from seeds made of names, so the same question
// gives the same bots and scores, also after a restart. A player's own result is written before
// the list is built, so that his answer already includes it.
class CloudRankings : public Service {
    static constexpr int BotsOfASong = 30, ListLength = 100;

    void Routes(Router& r) override {
        // Registers one function under its name and wraps what the method returns in "result". The
        // inner lambda copies the method pointer, since it outlives this call, and refuses large
        // bodies before they are parsed.
        const auto function = [&](const std::string& name, Json (CloudRankings::*result)(const Json&)) {
            r.Post("/functions/" + name, [=, this](const Call& call) {
                if (call.body.size() > 100'000) return Answer::Text("too large", 400);
                return Answer::Of(Json::Object({{"result", (this->*result)(call.JsonBody())}}));
            });
        };
        function("GetEachSongTop100", &CloudRankings::GetEachSongTop100);
        function("GetSongLeadMult", &CloudRankings::GetSongLeadMult);
        function("GetGlobalRanking", &CloudRankings::GetGlobalRanking);
        function("QueryLevelRankFriendsInParse", &CloudRankings::QueryFriends);
        function("GetMyScore", &CloudRankings::GetMyScore);
        function("GetWordBestScore", &CloudRankings::GetChallengeLeader);
        function("GetChallengeLeader", &CloudRankings::GetChallengeLeader);
        function("GetTotalUser", &CloudRankings::GetTotalUser);
        function("GetSongChartRanking", &CloudRankings::GetSongChartRanking);
    }

    void Prepare(Database& db) override {
        // The primary keys carry the rules: one row per player and board, which the ON CONFLICT in
        // SongTop needs, and one crown total per player.
        db.Run(
            "CREATE TABLE IF NOT EXISTS song_scores (board TEXT, facebook_id TEXT, facebook_name, level, score, "
            "multiplier, "
            "country, PRIMARY KEY (board, facebook_id));"
            "CREATE TABLE IF NOT EXISTS crowns (user_id TEXT PRIMARY KEY, total_ranking)");
    }

    // A hash in base 131 that wraps at 64 bits: "ab" gives 97 * 131 + 98 = 12805. Reading unsigned
    // bytes keeps it equal on platforms where char is signed. Any change here gives the bots other
    // scores and places.
    static uint64_t SeedOf(std::string_view text) {
        uint64_t seed = 0;
        for (const unsigned char c : text) seed = seed * 131 + c;
        return seed;
    }

    // Shuffles a copy of the bots by the board's name and keeps the first `count`, or fewer if
    // there are not so many. One board name thus gives the same bots each time.
    static std::vector<Bot> BotsOf(const std::string& board, size_t count) {
        auto bots = Bots();
        RandomSource(SeedOf(board)).Shuffle(bots);
        bots.resize(std::min(count, bots.size()));
        return bots;
    }

    // The same in a song's top list and among friends.
    static int ScoreOf(const Bot& bot, const std::string& song) {
        // Bot and song together make the seed, so a bot is good at one song and poor at another. A
        // bot of level 10 with a luck of 0.5 gets 120 + 0.5 * 3500 = 1870.
        const float luck = RandomSource(SeedOf(song + bot.id)).Float01();
        return 120 + int(luck * float(1500 + 200 * bot.level));
    }

    // From two to four more than nothing above twice the level: a bot of level 10 has 20 to 24
    // crowns.
    static int CrownsOf(const Bot& bot) { return bot.level * 2 + int(SeedOf(bot.id) % 5); }

    // Sorts them, and gives the place of `id` from 1, or -1.
    static int Rank(std::vector<Json>& rows, const char* by, const char* idField, const std::string& id) {
        // Highest first. The sort is stable, so rows with equal values keep the order in which the
        // caller added them, bots before players.
        std::ranges::stable_sort(rows, std::greater(), [by](const Json& row) { return row[by].Whole(); });
        const auto own = std::ranges::find(rows, id, [idField](const Json& row) { return row[idField].Text(); });
        return own == rows.end() ? -1 : int(own - rows.begin()) + 1;
    }

    // ---- songs

    Json GetEachSongTop100(const Json& asked) { return SongTop(asked, false); }
    // The same list on a board of its own, where bot scores are multiplied and byCurMult can
    // narrow the rows.
    Json GetSongLeadMult(const Json& asked) { return SongTop(asked, true); }

    Json SongTop(const Json& asked, bool isMultiplied) {
        const auto number = asked["song_id"].Text(), user = asked["user_id"].Text();
        // A song_id of "0" or below is no usable number, and lyk_id names the song instead: "-1"
        // with "abc" leads to the board "plain abc".
        const auto song = number == "0" || number.starts_with('-') ? asked["lyk_id"].Text() : number;
        // The prefix keeps a player's two scores for one song apart in the shared table.
        const auto board = (isMultiplied ? "multiplied " : "plain ") + song;
        const int multiplier = asked["multiplier"].Int(1);
        // A request without a user or with a score of 0 just reads the list. Otherwise the stored
        // score can rise but not fall, name and level take the newest values, and an empty country
        // leaves the old one.
        if (!user.empty() && asked["score"].Int() > 0)
            Db().Run(
                "INSERT INTO song_scores VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7) ON CONFLICT DO UPDATE SET facebook_name = "
                "?3, "
                "level = ?4, score = max(score, ?5), multiplier = ?6, country = coalesce(nullif(?7, ''), country)",
                {board, user, asked["user_name"].Text(), asked["level"].Int(), asked["score"].Int(), multiplier,
                 asked["country"].Text()});

        std::vector<Json> rows;
        // Chosen by the song and not by the board, so that the plain and the multiplied list show
        // the same bots.
        for (const auto& bot : BotsOf(song, BotsOfASong)) {
            // One step more for each seven levels: a bot of level 20 has a factor of 3.
            const int factor = isMultiplied ? 1 + bot.level / 7 : 1;
            rows.push_back(Json::Object({{"facebook_id", bot.id},
                                         {"facebook_name", bot.name},
                                         {"level", bot.level},
                                         {"score", ScoreOf(bot, song) * factor},
                                         {"multiplier", factor},
                                         {"country", bot.countryCode}}));
        }
        // The columns are named like the fields of the bots' rows, so both kinds can be sorted and
        // sent as one list.
        const auto players = Db().Query(
                                     "SELECT facebook_id, facebook_name, level, score, multiplier, country FROM "
                                     "song_scores WHERE board = ? ORDER BY rowid",
                                     {board})
                                 .ToJson();
        rows.insert(rows.end(), players.Items().begin(), players.Items().end());
        // Filtered before ranking, so that places count among the rows of this multiplier alone.
        if (isMultiplied && asked["byCurMult"].Bool())
            std::erase_if(rows, [=](const Json& row) { return row["multiplier"].Int() != multiplier; });
        // Taken before the list is cut: a player in place 120 gets index_me 120, though his row is
        // not among the 100 sent.
        const int own = Rank(rows, "score", "facebook_id", user);
        rows.resize(std::min<size_t>(rows.size(), ListLength));
        for (int rank = 0; auto& row : rows) row.Set("rank", ++rank);
        return Json::Object({{"result_code", 1}, {"index_me", own}, {"data", Json::List(rows)}});
    }

    // Makes the chart anew for each request from the number of the week. Nothing is stored, since
    // last week's chart can be drawn again from its own number.
    Json GetSongChartRanking(const Json&) {
        // Unix time starts on a Thursday, and four days later comes the first Monday. Day 10 is
        // still in week 0, and day 11 begins week 1.
        constexpr int64_t Week = 7 * 86'400'000LL, FirstMonday = 4 * 86'400'000LL;
        const int64_t week = (Now().UnixMs() - FirstMonday) / Week;
        // Shuffles the listed songs with the week as seed and keeps ten, or fewer if fewer are
        // listed.
        const auto chartOf = [](int64_t seed) {
            std::vector<int> ids;
            for (const auto& song : Songs::Listed()) ids.push_back(song.Id());
            RandomSource(seed).Shuffle(ids);
            ids.resize(std::min<size_t>(ids.size(), 10));
            return ids;
        };
        const auto before = chartOf(week - 1);
        auto data = Json::List();
        for (int rank = 1; const int id : chartOf(week)) {
            const auto was = std::ranges::find(before, id);
            // Points fall from 1000 for the first to 100 for the tenth. A song that was not in
            // last week's chart gets 21 as its previous place, which is beyond any place in it.
            data.Add(Json::Object({{"id", id},
                                   {"point", 1100 - 100 * rank},
                                   {"rank", rank},
                                   {"previous", was == before.end() ? 21 : int(was - before.begin()) + 1}}));
            ++rank;
        }
        return Json::Object({{"result_code", 1},
                             {"last_time", ToText(DateTime::FromUnixMs(FirstMonday + week * Week), "s")},
                             {"data", data}});
    }

    // ---- players

    Json GetGlobalRanking(const Json& asked) {
        const auto user = asked["user_id"].Text();
        // Unlike a song's score, a total is replaced by the newest one, even if that is lower.
        if (!user.empty())
            Db().Run("INSERT OR REPLACE INTO crowns VALUES (?, ?)", {user, asked["total_ranking"].Int()});
        std::vector<Json> rows;
        const auto add = [&](const std::string& id, const std::string& name, const std::string& country, int level,
                             int total) {
            // A total holds the crowns in units of 10000, and the division drops what lies below
            // them.
            rows.push_back(Json::Object({{"user_id", id},
                                         {"user_name", name},
                                         {"country", country},
                                         {"level", level},
                                         {"total_ranking", total},
                                         {"total_crown", total / 10000}}));
        };
        // The level breaks ties between equal crowns: 22 crowns at level 10 make 221000. Levels
        // below 100 cannot spill over into the crowns.
        for (const auto& bot : Bots())
            add(bot.id, bot.name, bot.countryCode, bot.level, CrownsOf(bot) * 10000 + bot.level * 100);
        // The crowns table has no level, so the highest one sent with the player's song scores is
        // used.
        const auto players = Db().Query(
                                     "SELECT *, (SELECT max(level) FROM song_scores WHERE facebook_id = user_id) AS "
                                     "level FROM crowns ORDER BY user_id")
                                 .ToJson();
        for (const auto& player : players.Items()) {
            const auto profile = Other<Profiles>().User(player["user_id"].Text());
            add(player["user_id"].Text(), profile["name"].Text(), profile["region"].Text(), player["level"].Int(1),
                player["total_ranking"].Int());
        }
        // The place counts in the whole ranking, so it has to be found before the page is cut out.
        const int own = Rank(rows, "total_ranking", "user_id", user);
        // With skip_index 20 and limit 10, places 21 to 30 remain. Both numbers are clamped to the
        // rows there are, so erase stays inside the list and resize can only shorten it.
        rows.erase(rows.begin(), rows.begin() + std::clamp<int>(asked["skip_index"].Int(), 0, rows.size()));
        rows.resize(std::clamp<int>(asked["limit"].Int(ListLength), 0, rows.size()));
        return Json::Object(
            {{"result_code", 1}, {"index_me", own}, {"server_time", Now().UnixMs()}, {"data", Json::List(rows)}});
    }

    Json QueryFriends(const Json& asked) {
        auto data = Json::Object();
        for (const auto& id : asked["friends_id"].Items()) {
            // Ids that belong to no bot are left out of the answer, without an error.
            const auto* bot = FindBot(id.Text());
            if (!bot) continue;
            auto results = Json::Object();
            int stars = 0;
            for (const auto& song : Songs::Listed()) {
                // Stars go up at 400 and 800 points, crowns at 1600, 3200 and 4800, both up to 3.
                // A score of 1870 gives three stars and one crown.
                const int score = ScoreOf(*bot, ToText(song.Id())), star = std::min(score / 400 + 1, 3);
                results.Set(ToText(song.Id()), Json::Object({{"star", star},
                                                             {"crown", std::min(score / 1600, 3)},
                                                             {"score", score},
                                                             {"scoreMult", score}}));
                stars += star;
            }
            // totalCrown is the number behind the bot's place in the global ranking, not the sum
            // of the crowns per song above.
            data.Set(bot->id, Json::Object({{"id", bot->id},
                                            {"name", bot->name},
                                            {"level", bot->level},
                                            {"totalStar", stars},
                                            {"totalCrown", CrownsOf(*bot)},
                                            {"multiplier", 1},
                                            {"country", bot->countryCode},
                                            {"new_rank", results}}));
        }
        return Json::Object({{"result_code", 1}, {"server_time", Now().UnixMs()}, {"data", data}});
    }

    // ---- challenges

    Json GetMyScore(const Json& asked) {
        // Challenge scores of players are not kept, so each type asked for gets 0.
        auto scores = Json::Object();
        for (const auto& type : asked["challengeTypes"].Items()) scores.Set(type.Text(), 0);
        return scores;
    }

    Json GetChallengeLeader(const Json& asked) {
        // Hours and minutes left until midnight: at 14:20 this is "9-39". It stands in the same
        // object as the boards, which are keyed by type.
        auto boards = Json::Object({{"leftDay", Format("{0}-{1}", 23 - Now().Hour(), 59 - Now().Minute())}});
        for (const auto& type : asked["challengeTypes"].Items()) {
            // The date is part of the name that seeds the bots and their scores, so each day
            // brings another board.
            const auto board = type.Text() + ToText(Now(), "yyyyMMdd");
            std::vector<Json> rows;
            for (const auto& bot : BotsOf(board, 10))
                rows.push_back(Json::Object({{"facebook_id", bot.id},
                                             {"fbUsername", bot.name},
                                             {"fbAvatar", "https://social.invalid/" + EscapeUrl(bot.id) + "/picture"},
                                             {"score", ScoreOf(bot, board)}}));
            // Called for the sorting alone, the place is not used.
            Rank(rows, "score", "facebook_id", "");
            boards.Set(type.Text(), Json::List(rows));
        }
        return boards;
    }

    // Counts the bots; players are not added.
    Json GetTotalUser(const Json&) { return Json::Object({{"total", Bots().size()}}); }
};
REGISTER_SERVICE("cloud", CloudRankings);

}  // namespace standin
