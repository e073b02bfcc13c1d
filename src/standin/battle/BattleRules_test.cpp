/*
 * Plays whole matches against the battle rules with a clock of its own and checks what each player
 * hears. RulesTable sends requests and moves time on, and after each of these it sorts the pushes
 * into one list per sid. Tests compare those lists as short strings of push types, whose numbers
 * follow the Tell enum. Names, scores and statuses come from the last room that Take has seen, so
 * Rows has to be called after Take. The cases run from quick matches, kicks and late players to
 * the room limit, and end with a thousand random games.
 */
#include "standin/battle/BattleRules.h"

#include <ranges>

#include "engine/base/Text.h"
#include "standin/Songs.h"

namespace standin {
namespace {

// The rules, a clock, and what each player has been sent. Players go by their sids, which are their names.
struct RulesTable {
    explicit RulesTable(std::uint64_t seed = 1) : random(seed) {}

    Json Ask(const std::string& sid, int type, const Json& data = {}) {
        auto reply = rules.Request(sid, Json::Object({{"type", type}, {"data", data}}), now);
        Collect();
        return reply;
    }
    int Code(const std::string& sid, int type, const Json& data = {}) {
        return Ask(sid, type, data)["result_code"].Int();
    }
    void Login(const std::string& sid) {
        const int level = levels.contains(sid) ? levels[sid] : 1;
        Ask(sid, 1, Json::Object({{"user_id", sid}, {"user_name", sid}, {"elo", 1000}, {"level", level}}));
    }
    // The first is its host. Gives what is needed to join it.
    Json OpenRoom(const std::vector<std::string>& sids, const std::string& password = "key") {
        for (const auto& sid : sids) Login(sid);
        auto key = Json::Object({{"room_name", "Room"}, {"password", password}});
        key.Set("unique_id", Ask(sids[0], 7, key)["unique_id"]);
        for (const auto& sid : sids | std::views::drop(1)) Ask(sid, 8, key);
        return key;
    }
    Json StartMatch(const std::vector<std::string>& sids) {
        const auto key = OpenRoom(sids);
        Ask(sids[0], 12);
        // Just past the 2 seconds a lobby gets, so the move to gameplay is out and everybody may
        // get ready. The last one starts play; the countdown is still ahead.
        Pass(2.1);
        for (const auto& sid : sids) Ask(sid, 13);
        heard.clear();
        return key;
    }
    void Pass(double seconds, double step = 0.1) {
        // Half a step is taken off the end so that rounding neither adds nor loses a step: 2.1
        // seconds are 21 steps of 0.1.
        for (const double end = now + seconds - step / 2; now < end; Collect()) rules.Advance(now += step);
    }
    void Drop(const std::string& sid) {
        rules.Drop(sid, now);
        Collect();
    }
    void Collect() {
        for (const auto& push : rules.TakePushes())
            for (const auto& sid : push.to) heard[sid].push_back(push.message);
    }

    // The types of his pushes since the last time, as "1 4 3:2", with the reasons of kicks.
    std::string Take(const std::string& sid) {
        std::vector<std::string> types;
        for (const auto& push : std::exchange(heard[sid], {})) {
            types.push_back(push["type"].ToText() + (push.Has("reason") ? ":" + push["reason"].ToText() : ""));
            if (push.Has("list_player_view")) last = push;
        }
        return Join(types, " ");
    }
    // Of the last room that was taken: "name score status, ...".
    std::string Rows() const {
        std::vector<std::string> rows;
        for (const auto& row : last["list_player_view"].Items())
            rows.push_back(Format("{0} {1} {2}", row["user_name"].Text(), row["score"].Int(), row["status"].Int()));
        return Join(rows, ", ");
    }

    // Declared before `rules`, which is constructed with it and keeps a reference.
    RandomSource random;
    BattleRules rules{random, {[](auto&) { return 0; }, [](auto&, int) {}}};
    std::map<std::string, std::vector<Json>> heard;
    std::map<std::string, int> levels;  // of others than beginners
    Json last;
    double now = 0;
};

struct BattleRulesTest : testing::Test, RulesTable {};

TEST_F(BattleRulesTest, AloneAQuickMatchIsFilledWithPracticePlayers) {
    Login("a");
    int lastSong = 0;
    for (int match = 0; match < 20; ++match) {
        Ask("a", 14);
        // Gathering lasts 8 seconds: silent at 7.9, while at 8.1 the full list is there.
        Pass(7.9);
        EXPECT_EQ(Take("a"), "");
        Pass(0.2);
        EXPECT_EQ(Take("a"), "1");
        EXPECT_EQ(Rows(), "a 0 0, Practice 1 0 0, Practice 2 0 0, Practice 3 0 0");
        EXPECT_EQ(last["list_player_view"][1]["elo"].Int(), 900);
        EXPECT_EQ(last["list_player_view"][3]["avatarType"].Text(), "CommonPractice");
        // One second to the start, and up to two more until the practice players are ready. Of
        // their getting ready `a` hears nothing, as he is not ready himself.
        Pass(3.3);
        EXPECT_EQ(Take("a"), "4");
        const int song = last["songData"]["songId"].Int();
        EXPECT_EQ((*Songs::Find(song))["levelUnlock"], "0");
        EXPECT_NE(std::exchange(lastSong, song), song);
        // He is the last, so his own status push is followed by the start at once.
        Ask("a", 13);
        EXPECT_EQ(Take("a"), "7 8");

        Pass(2.9);
        EXPECT_EQ(Take("a"), "");
        Ask("a", 15, 1);
        // With the only person fallen, the practice players fall within 14.5 seconds.
        Pass(15);
        EXPECT_THAT(Take("a"), testing::EndsWith("9 11"));
        EXPECT_THAT(Rows(), testing::EndsWith("a 1 2"));
    }
    EXPECT_EQ(rules.RoomCount(), 2u);
}

TEST_F(BattleRulesTest, BeginnersAmongThemselvesGetEasySongs) {
    // The level of the second player; the first has 1. A 3 is already too much for easy songs
    // only.
    for (const int level : {2, 3}) {
        std::set<std::string> difficulties;
        for (int match = 0; match < 12; ++match) {
            const std::vector sids{Format("a{0}-{1}", level, match), Format("b{0}-{1}", level, match)};
            levels[sids[1]] = level;
            OpenRoom(sids);
            Ask(sids[0], 12);
            Pass(2.1);
            Take(sids[0]);
            difficulties.insert((*Songs::Find(last["songData"]["songId"].Int()))["Difficulty"]);
        }
        EXPECT_EQ(difficulties == std::set<std::string>{"Easy"}, level < 3) << level;
    }
}

TEST_F(BattleRulesTest, FourPeopleNeedNotWait) {
    for (const char* sid : {"a", "b", "c", "d", "e"}) {
        Login(sid);
        Ask(sid, 14);
    }
    EXPECT_EQ(Take("a") + Take("e"), "1");
    EXPECT_EQ(Rows(), "a 0 0, b 0 0, c 0 0, d 0 0");
}

TEST_F(BattleRulesTest, OnlyTheHostRulesAnOpenRoom) {
    auto key = OpenRoom({"a", "b", "c", "d"});
    Login("e");
    heard.clear();
    // Requests that a guest may not make; below, the host's own, malformed or out of turn. Neither
    // may cause a push.
    for (const auto& [type, data] : {std::pair<int, Json>{4, "c"}, {5, Json::Object()}, {6, true}, {12, {}}, {19, {}}})
        EXPECT_EQ(Code("b", type, data), 0) << type;
    for (const auto& [type, data] :
         {std::pair<int, Json>{4, "a"}, {5, 7}, {6, "yes"}, {13, {}}, {11, 5}, {21, 4}, {99, {}}})
        EXPECT_EQ(Code("a", type, data), 0) << type;
    EXPECT_EQ(Take("a"), "");
    // No password is given, yet the answer is RoomFull: that comes before WrongPassword.
    EXPECT_EQ(Code("e", 8, Json::Object({{"unique_id", key["unique_id"]}})), 5);
    Ask("a", 4, "b");
    Drop("c");
    EXPECT_EQ(Take("b"), "3:1");
    EXPECT_EQ(Take("d"), "1 1");
    EXPECT_EQ(Rows(), "a 0 0, d 0 0");
    // Asking for a quick match takes the host out of his room, which closes it for `d`.
    Ask("a", 14);
    EXPECT_EQ(Take("d"), "3:3");
    EXPECT_EQ(Code("e", 8, key), 3);
}

TEST_F(BattleRulesTest, WhoIsNotReadyInTimeIsLeftBehind) {
    const auto key = OpenRoom({"a", "b", "c"});
    OpenRoom({"x", "y"});
    heard.clear();
    for (const char* host : {"a", "x"}) Ask(host, 12);
    Pass(1.9);
    EXPECT_EQ(Take("c"), "");
    EXPECT_EQ(Code("y", 8, key), 4);
    Pass(0.2);
    for (const char* sid : {"a", "b", "x"}) Ask(sid, 13);
    // The move went out about 2 seconds in, so loading ends at about 37; this is 36.6.
    Pass(34.5);
    EXPECT_EQ(Take("a"), "4 7 7");
    Pass(1);
    EXPECT_EQ(Take("a"), "7 8");
    EXPECT_EQ(Take("c"), "4 3:2");
    // `y` never got ready, so `x` is alone and gets ErrorToPlay instead of a start.
    EXPECT_EQ(Take("x"), "4 7 10");
}

TEST_F(BattleRulesTest, AMatchEndsWhenTheLastRunnerLeads) {
    const auto key = StartMatch({"a", "b", "c", "d"});
    Ask("b", 11, 50);
    Ask("b", 15, 20);
    Ask("c", 11, 10);
    Drop("c");
    // The score of 50 is repeated to keep `a` from being silent; `d` is silent and goes after 20
    // seconds. Level with the fallen `b`, `a` has not won yet.
    for (int second = 0; second < 21; ++second) {
        Ask("a", 11, 50);
        Pass(1);
    }
    EXPECT_THAT(Take("d"), testing::EndsWith("3:4"));
    // Once for the fall of `b`, once for the new scores and the leaving of `c`, once for the kick
    // of `d`.
    EXPECT_EQ(Take("a"), "9 9 9");
    // One more point decides it. The fall at 99 comes after the end and no longer counts.
    Ask("a", 11, 51);
    Pass(0.1);
    Ask("a", 15, 99);
    EXPECT_EQ(Take("a"), "11");
    EXPECT_EQ(Rows(), "a 51 1, b 50 2, c 10 3, d 0 3");

    // The room opens again for those who come back.
    heard.clear();
    EXPECT_EQ(Code("d", 8, key), 4);
    // The host's fetch opens the room again; `b` is only absent and returns without the password.
    Ask("a", 17);
    EXPECT_EQ(Take("a") + Take("b"), "1");
    EXPECT_EQ(Rows(), "a 0 0");
    EXPECT_EQ(Code("b", 8, Json::Object({{"unique_id", key["unique_id"]}})), 1);
    EXPECT_EQ(Take("b"), "1");
    EXPECT_EQ(Rows(), "a 0 0, b 0 0");
}

TEST_F(BattleRulesTest, ARoomWithoutItsHostEndsWithItsMatch) {
    StartMatch({"a", "b"});
    // He leaves a score of 0 behind, which 5 beats at the next Advance.
    Ask("a", 9);
    Ask("b", 11, 5);
    Pass(0.1);
    EXPECT_EQ(Take("b") + Take("a"), "11");
    EXPECT_EQ(Code("b", 17), 3);
}

TEST_F(BattleRulesTest, APracticePlayerKeepsALonelyHostCompany) {
    const auto key = OpenRoom({"a"}, "");
    OpenRoom({"locked"});
    Pass(5.1);
    EXPECT_EQ(Take("locked") + Take("a"), "1");
    EXPECT_THAT(Rows(), testing::StartsWith("a 0 0, Practice "));
    Ask("locked", 8, key);
    Take("a");
    EXPECT_EQ(Rows(), "a 0 0, locked 0 0");
    Drop("locked");
    Pass(5.1);
    EXPECT_EQ(Take("a"), "1 1");
    // Kicked by the host, the practice player does not come back, not even after 30 seconds.
    Ask("a", 4, last["list_player_view"][1]["sid"]);
    Pass(30);
    EXPECT_EQ(Take("a"), "1");
    EXPECT_EQ(Rows(), "a 0 0");
}

TEST_F(BattleRulesTest, ThereIsAlwaysAPracticeRoomAndNeverTooManyRooms) {
    Login("a");
    const auto practice = Ask("a", 2)["room_list"][0];
    // A stay of 7 seconds is short of the 8 until the start. The second stay begins a new count,
    // though 20 seconds passed in the empty room.
    for (const double stay : {7.0, 8.1}) {
        Ask("a", 9);
        Pass(20);
        Ask("a", 8, practice);
        Pass(stay);
    }
    EXPECT_EQ(Take("a"), "1 1 4");
    EXPECT_EQ(rules.RoomCount(), 2u);
    Drop("a");
    EXPECT_EQ(rules.RoomCount(), 1u);
    for (int host = 0; host < 210; ++host) OpenRoom({ToText(host)});
    // At the limit `209` has no room of his own, and no quick match can be made either.
    Ask("209", 14);
    EXPECT_EQ(Take("209"), "10");
    EXPECT_EQ(rules.RoomCount(), BattleRules::MostRooms);
}

TEST(PracticeRun, BetterPlayersGetFurther) {
    RandomSource random(1);
    for (const int song : {1, -5}) {
        const PracticeRun weak(song, 0, random), fair(song, 1, random), strong(song, 2, random);
        EXPECT_TRUE(weak.fallsAt <= fair.fallsAt && fair.fallsAt < strong.fallsAt);
        EXPECT_TRUE(weak.ScoreAt(-1) == 0 && weak.ScoreAt(1e3) > 0 && strong.ScoreAt(1e3) > weak.ScoreAt(1e3));
    }
}

TEST(BattleRulesAtRandom, EveryMatchEndsWithOneResultAtMost) {
    const Json rubbish[] = {{}, true, -7, 1e300, "b", Json::List({1}), Json::Object({{"sid", 3}, {"room_name", "x"}})};
    const std::vector<std::string> sids = {"a", "b", "c", "d", "e"};
    int results = 0;
    for (std::uint64_t seed = 0; seed < 1000; ++seed) {
        RulesTable table(seed);
        // A second source, seeded differently, so that the players' moves do not follow the rules'
        // own draws.
        RandomSource dice(~seed);
        const auto key = table.OpenRoom({"a"}, "");
        for (const auto& sid : sids | std::views::drop(1)) {
            table.Login(sid);
            table.Ask(sid, dice.Chance(0.5f) ? 8 : 14, key);
        }
        for (int turn = 0; turn < 200; ++turn) {
            const auto& sid = dice.Pick(sids);
            const int move = dice.Int(0, 100);
            if (move < 1)
                table.Drop(sid), table.Login(sid);
            else if (move < 4)
                table.Ask(sid, 8, key);
            else if (move < 14)
                table.Ask(sid, dice.Int(-1, 24), dice.Pick(rubbish));
            else if (move < 22)
                table.Ask(sid, 12);
            else if (move < 50)
                table.Ask(sid, 13);
            else if (move < 75)
                table.Ask(sid, move < 70 ? 11 : 15, dice.Int(0, turn));
            else
                table.Pass(1, 0.5);
        }
        // Longer than loading and silence together, 35 and 20 seconds, so without requests every
        // match must end.
        table.Pass(100, 2);

        for (const auto& sid : sids) {
            // Scores and results may only come between the start and the result or a kick, so a
            // second result for one match fails the assertion.
            bool isPlaying = false;
            for (const auto& push : table.heard[sid]) {
                const int type = push["type"].Int();
                ASSERT_TRUE(isPlaying || (type != 9 && type != 11)) << seed;
                if (type == 8 || type == 11 || type == 3) isPlaying = type == 8;
                results += type == 11;
            }
            const int status = table.Ask(sid, 17)["status"].Int();
            ASSERT_TRUE(status != BattleRoom::WaitSync && status != BattleRoom::Running) << seed;
        }
        for (const auto& sid : sids) table.Drop(sid);
        ASSERT_EQ(table.rules.RoomCount(), 1u) << seed;
    }
    // Keeps the test from passing because hardly a match was ever finished.
    EXPECT_GT(results, 1000);
}

}  // namespace
}  // namespace standin
