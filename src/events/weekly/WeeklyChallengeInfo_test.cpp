/*
 * Checks how Parse reads ragged text and how it ranks its bots, by properties that hold whatever
 * scores are drawn.
 */
#include "events/weekly/WeeklyChallengeInfo.h"

#include "engine/testing/TestApp.h"

namespace events {
namespace {

using Bots = WeeklyChallengeLeaderBoardData::Bots;

// Not awaited by the tests: it runs up to the first wait, so a short list is already there when
// the call returns.
Task<> Take(std::string csv, std::optional<Bots>* bots) { *bots = co_await WeeklyChallengeLeaderBoardData::Parse(csv); }

TEST(WeeklyChallengeBots, AreReadByTheirColumnsWhateverEndsALine) {
    TestApp game({.game = false});
    std::optional<Bots> bots;
    Take("\r\nId,Name\r1,\"Bot Alder\",x,\"de\",7,more\r\n\n2, ,,,many\n3", &bots);
    ASSERT_EQ(bots->size(), 3u);
    const auto alder = std::ranges::find(*bots, "Bot Alder", &WeeklyChallengeLeaderBoardItem::Name);
    ASSERT_NE(alder, bots->end());
    EXPECT_EQ(alder->CountryCode, "de");
    EXPECT_EQ(alder->Level, 7);
    EXPECT_EQ(std::ranges::count_if(*bots, [](const auto& bot) { return !bot.Name && bot.Level == 0; }), 2);
}

TEST(WeeklyChallengeBots, ThreeInTenAreEasyToBeatAndALongListTakesItsTime) {
    TestApp game({.game = false});
    // 31 of 100, not 30, because 100 * 0.3f comes out just above 30 as a float and place 30 still
    // counts.
    for (const auto [count, easy] : {std::pair(0, 0), std::pair(10, 3), std::pair(100, 31)}) {
        std::string csv = "header\n";
        for (int row = 0; row < count; ++row) csv += "1,Bot\n";
        std::optional<Bots> bots;
        Take(csv, &bots);
        // Parse waits a frame after each 65th bot, so 100 rows need one wait.
        EXPECT_EQ(bots.has_value(), count < 65);
        ASSERT_TRUE(game.RunUntil([&] { return bots.has_value(); }, 1));
        EXPECT_EQ(std::ranges::count_if(*bots, [](const auto& bot) { return bot.Scores <= 500; }), easy);
        EXPECT_TRUE(std::ranges::is_sorted(*bots, std::greater(), &WeeklyChallengeLeaderBoardItem::Scores));
    }
}

}  // namespace
}  // namespace events
