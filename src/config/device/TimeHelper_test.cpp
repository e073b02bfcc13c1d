/*
 * Tests the date helpers along with the game's clock, the device's names and the screen lock.
 * Tests that need the session, running time or components set up a TestApp first; plain counting
 * of days does without. Spans measured against a running clock are compared with a tolerance,
 * since time passes between taking "now" and asking.
 */
#include "config/device/TimeHelper.h"

#include "config/device/EnginePasscode.h"
#include "config/device/SystemHelper.h"
#include "config/device/TimeManager.h"
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "player/session/GlobalService.h"

namespace config {
namespace {

TEST(TimeHelper, CountsDays) {
    // Two minutes across midnight make a next day; almost 24 hours within one date don't.
    EXPECT_TRUE(TimeHelper::IsNextDay({2025, 6, 2, 23, 59}, {2025, 6, 3, 0, 1}));
    EXPECT_FALSE(TimeHelper::IsNextDay({2025, 6, 2, 0, 1}, {2025, 6, 2, 23, 59}));
    EXPECT_FALSE(TimeHelper::IsNextDay({2025, 6, 3}, {2025, 6, 2}));
    EXPECT_EQ(TimeHelper::ConvertStringToDate("2024-2-29", '-'), DateTime(2024, 2, 29));
    // In turn: no leap year, too few parts, no date at all, and nothing.
    for (const auto* bad : {"2025-2-29", "2025-6", "soon", ""})
        EXPECT_EQ(TimeHelper::ConvertStringToDate(bad, '-'), DateTime(1970, 1, 1)) << bad;
    EXPECT_EQ(TimeHelper::GetDifferenceDayBetweenTimestampsWithNow("yesterday"), 0);
    // Two and a half days count as two whole ones.
    EXPECT_EQ(TimeHelper::GetDifferenceDayBetweenTimestampsWithNow(DateTime::Now().AddDays(-2.5).Ticks()), 2);
}

TEST(TimeHelper, TellsWhatIsLeftUntilADate) {
    const TestApp game;
    // Seven hours between local time and UTC, so a method that took one for the other would miss
    // by far more than the tolerance.
    WallClock::Use({.offset = [](DateTime) { return Span::Hours(7); }});
    // 0.01 hours are 36 seconds.
    const auto near = [](Span span, double hours) { return std::abs(span.TotalHours() - hours) < 0.01; };
    const auto server = player::GlobalService::Instance()->GetCurrentUTCTime();
    EXPECT_TRUE(near(TimeHelper::GetTimeSpanUTCInServer(server.Ticks(), 2), 2));
    // Three hours ago plus two hours is one hour past, hence the negative span.
    EXPECT_TRUE(near(TimeHelper::GetTimeSpanUTCInServer(server.AddHours(-3).Ticks(), 2), -1));
    EXPECT_TRUE(TimeHelper::IsClosingDate(server.AddHours(1).Ticks()));
    EXPECT_FALSE(TimeHelper::IsClosingDate(server.AddHours(-1).Ticks()));
    // The second argument is in minutes here: 30 of them are 0.5 hours.
    EXPECT_TRUE(near(TimeHelper::GetTimeSpanCountDownLocal(DateTime::Now().Ticks(), 30), 0.5));
    const auto later = player::GlobalService::Instance()->GetCurrentTime().AddHours(4);
    // A date ahead gives a positive span too, as the sign is dropped.
    EXPECT_TRUE(near(TimeHelper::GetDifferenceTimeSpanBetweenTimestampsWithNow(later.Ticks()), 4));

    const DateTime day(2024, 2, 29, 12);
    EXPECT_EQ(TimeHelper::UnixTimeStampToDateTime(TimeHelper::DateTimeToUnixTimeStamp(day)), day);
    EXPECT_EQ(TimeHelper::ParseLongToDateTime(day.Ticks()), day);
}

TEST(TimeManager, GoesByRealTimeAlone) {
    TestApp game;
    const auto clock = TimeManager::Instance();
    // Local and UTC time are set apart from each other; the two hours between them must survive as
    // both run on.
    clock->SetGameTime({2025, 3, 3, 10, 15});
    clock->SetUtcGameTime({2025, 3, 3, 8, 15});
    game.RunSeconds(2);
    EXPECT_NEAR((clock->GetGameTime() - DateTime(2025, 3, 3, 10, 15)).TotalSeconds(), 2, 0.1);
    EXPECT_NEAR((clock->GetGameTime() - clock->GetUtcGameTime()).TotalHours(), 2, 0.01);
    // Can be compared exactly, since two seconds after 10:15 it is still 3 March.
    EXPECT_EQ(clock->GetEndOfDay(), DateTime(2025, 3, 4) - Span::Ms(1));
}

TEST(SystemHelper, ANewIdOfTheDeviceIsThatOfItsNetworkToo) {
    const TestApp game;
    EXPECT_TRUE(SystemHelper::deviceUniqueID().starts_with("anr_"));
    SystemHelper::SetNewDeviceId("own");
    // The first request for the network's name, which fixes it at "own"; the next id no longer
    // reaches it.
    EXPECT_EQ(SystemHelper::deviceNetworkUniqueID(), "own");
    SystemHelper::SetNewDeviceId("other");
    EXPECT_EQ(SystemHelper::deviceNetworkUniqueID(), "own") << "asked for before";
    SystemHelper::ChangeNetworkIdForTesting("third");
    EXPECT_EQ(SystemHelper::deviceNetworkUniqueID(), "third");
}

TEST(EnginePasscode, TellsHowTheScreenLockWasPassed) {
    TestApp game;
    game.Owner()->AddComponent<EnginePasscode>();
    std::string told;
    *EnginePasscode::onEvaluatePolicyFinished = {game.Owner(), [&](std::string message) { told = message; }};
    EXPECT_FALSE(EnginePasscode::IsTouchIDSetup());
    // Not awaited: the lock in use here answers at once, so the text has arrived by the next line.
    EnginePasscode::EvaluatePolicy();
    EXPECT_EQ(told, EnginePasscode::PASSCODE_NOT_SET);
}

}  // namespace
}  // namespace config
