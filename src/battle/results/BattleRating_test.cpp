/*
 * Checks RatingChange and RatingPlace with tables of small rooms, each list standing in order of
 * place.
 */
#include "battle/results/BattleRating.h"

#include "engine/testing/TestApp.h"

namespace battle {
namespace {

TEST(BattleRating, ItGrowsByThoseBelowAndShrinksByThoseAbove) {
    TestApp app;
    // In the first row, place 1 gains 500 / 1000 * 10 + 2000 / 1000 * 10 = 25 from those below and
    // loses 10 to the one above, which leaves 15.
    const struct {
        std::vector<int> ratings;
        int place, change;
    } cases[] = {
        {{1000, 1000, 500, 2000}, 1, 15},
        {{1000, 1000, 1000, 500}, 3, -15},
        {{1000, 1000, 1000, 1000}, 0, 30},
        {{1000, 1010}, 0, 11},  // away from zero
        {{1000, 1010}, 1, -11},
        {{1000}, 0, 0},
        {{1000, 1000}, 2, 0},
        {{}, -1, 0},
        // What a server should not send.
        {{0, 1000, 1000}, 1, 10},
        {{0, 200}, 0, 20},
        {{1, INT32_MAX}, 1, -1'000'000},
    };
    for (const auto& one : cases) {
        Standings players;
        for (const int elo : one.ratings) players.push_back(MakeShared<ServerPlayerView>(ServerPlayerView{.elo = elo}));
        EXPECT_EQ(RatingChange(players, one.place), one.change) << testing::PrintToString(one.ratings) << one.place;
    }
}

TEST(BattleRating, WhoLeavesEarlyIsPlacedBehindAllWhoStillRun) {
    // In "r-rr" he leaves from place 1 with two running below, so 3. In "-rrr" he still runs and
    // is counted himself, so 1 + 3 = 4, past the list. A score of 0 gives the last place even in a
    // finished room.
    const struct {
        std::string running;  // "r" for each who does; he is the second
        int score;
        bool isFinished;
        int place;
    } cases[] = {{"r-rr", 5, false, 3}, {"r-r-", 5, false, 2}, {"-rrr", 5, false, 4},
                 {"r-rr", 5, true, 1},  {"----", 0, true, 3},  {"rr", 5, false, 1}};
    for (const auto& one : cases) {
        Standings players;
        // The sid is the index, so "1" is the second player.
        for (const char mark : one.running)
            players.push_back(MakeShared<ServerPlayerView>(
                ServerPlayerView{.sid = ToText(players.size()), .score = one.score, .status = mark == 'r' ? 1 : 2}));
        EXPECT_EQ(RatingPlace(players, "1", one.isFinished), one.place) << one.running;
        // An unknown sid is rated last.
        EXPECT_EQ(RatingPlace(players, "missing", one.isFinished), std::ssize(players) - 1);
    }
}

}  // namespace
}  // namespace battle
