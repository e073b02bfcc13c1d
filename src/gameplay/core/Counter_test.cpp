/*
 * Checks that counting under the score's key leaves the score alone, what Clear resets, and which
 * praise follows from given results. The counters are static, so each praise case clears them
 * first and then writes its own values.
 */
#include "gameplay/core/Counter.h"

namespace gameplay {
namespace {

TEST(Counter, NamedCountsStandBesideTheScore) {
    Counter::AddScore(40);
    EXPECT_EQ(Counter::GetHideScore(), 40);
    EXPECT_EQ(Counter::Count(Counter::KeyHeart, 2) + Counter::Count(Counter::KeyHeart, 3), 2 + 5);
    Counter::Count(Counter::KeyScore, 5);
    // GetQuantity answers from the score itself, so the 5 just counted shows up only in listScore.
    EXPECT_EQ(Counter::GetQuantity(Counter::KeyScore), 40);
    EXPECT_EQ(*Counter::listScore, std::vector{5});
    Counter::Remove(Counter::KeyScore);
    EXPECT_TRUE(Counter::listScore->empty());

    Counter::bonusTileHit = 2;
    Counter::continue_count = 1;
    Counter::time_played = 9.5f;
    Counter::Clear();
    EXPECT_EQ(Counter::GetQuantity(Counter::KeyScore) + Counter::GetQuantity(Counter::KeyHeart), 0);
    EXPECT_EQ(Counter::continue_count + Counter::time_played, 0);
    EXPECT_EQ(Counter::bonusTileHit, 2);
}

TEST(Counter, PraiseFollowsStarsAndStreak) {
    // least and most bound the random draws; where they are equal the answer is fixed, such as 10
    // for an unbroken streak.
    struct {
        int star, continues, great, good, longest, streak, least, most;
    } const cases[] = {
        {3, 0, 0, 0, 90, 90, 10, 10}, {3, 0, 1, 0, 90, 90, 10, 10}, {3, 0, 0, 0, 60, 30, 1, 1},
        {3, 0, 1, 0, 60, 30, 2, 5},   {5, 0, 0, 1, 90, 90, 2, 5},   {2, 0, 0, 0, 90, 90, 6, 9},
        {3, 1, 0, 0, 90, 90, 6, 9},
    };
    for (const auto& c : cases) {
        Counter::Clear();
        Counter::star = c.star;
        Counter::continue_count = c.continues;
        Counter::great = c.great;
        Counter::good = c.good;
        Counter::perfect_streak = c.longest;
        Counter::current_perfect_streak = c.streak;
        const int state = Counter::GetTextStateWhenFinishSong();
        // The pointer difference is the index of the failing case.
        EXPECT_TRUE(state >= c.least && state <= c.most) << "case " << &c - cases << ": " << state;
    }
}

}  // namespace
}  // namespace gameplay
