/*
 * Checks the fever controller and the bonus for holds against tables of inputs and expected
 * results. The streak test sets up a player's test option, then sends streaks to one controller,
 * whose state carries over from step to step.
 */
#include "gameplay/core/FeverModeController.h"

#include "config/AbtestController.h"
#include "engine/testing/TreeForTests.h"
#include "gameplay/core/BonusScoreInLongTile.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

TEST(FeverModeController, FollowsTheStreak) {
    // Order matters within a row: 20 turns fever on when it comes after 19, but off when it comes
    // after 21. A count that is no number, as in "many", leaves the default of 30.
    const std::pair<const char*, std::vector<std::pair<int, bool>>> variants[] = {
        {"20|off", {{19, false}, {20, true}, {21, true}, {20, false}, {25, true}, {0, false}}},
        {"many|off", {{29, false}, {30, true}, {31, true}, {30, false}}},
        {"20|on", {{50, false}}},
        {"", {{30, true}}},
    };
    for (const auto& [option, streaks] : variants) {
        TestApp app;
        const auto test = MakeShared<config::AbTestModel>();
        test->abName = "AB_FEVER_MODE5";
        test->listData = {option};
        config::AbtestController::Instance()->listAllAbtestModel = {test};
        const auto fever = app.Owner()->AddComponent<FeverModeController>();
        for (const auto& [streak, isOn] : streaks) {
            fever->CheckFeverModeCondition(streak);
            EXPECT_EQ(fever->isInfeverMode, isOn) << option << " at " << streak;
        }
    }
    TestApp app;  // a player who is in no test
    const auto fever = app.Owner()->AddComponent<FeverModeController>();
    fever->CheckFeverModeCondition(100);
    EXPECT_FALSE(fever->isInfeverMode);
}

TEST(FeverModeController, HasAColourForEachPhase) {
    TestApp app;
    const auto fever = MakeTree<FeverModeController>(
        R"({ "components": [{ "is": "FeverModeController", "changeColor": ["#FF0000", "#FFFF00", "#00FF00"] }] })");
    const Color red{1, 0, 0}, yellow{1, 1, 0}, green{0, 1, 0};
    // Phase 9 with three colours stops at the last, and the one before it is then yellow, so the
    // stored phase itself has to be limited. Phase 0 has no predecessor and gives red twice.
    for (const auto& [phase, now, before] : {std::tuple{0, red, red}, {1, yellow, red}, {9, green, yellow}}) {
        fever->UpdatePhaseColor(phase);
        EXPECT_EQ(fever->GetCurrentColor(), now) << phase;
        EXPECT_EQ(fever->GetPrevColor(), before) << phase;
    }
}

TEST(BonusScoreInLongTile, CountsTheLampsThatAHoldWasLong) {
    TestBoard board;
    const auto bonus = board.app.Owner()->AddComponent<BonusScoreInLongTile>();
    // The counts fit four lamps a second, rounded: 0.625 s gives 2.5 and so 3, while 40 s would
    // give 160 but ends at 99.
    for (const auto& [seconds, count] : {std::pair{0.1f, 0}, {0.625f, 3}, {2.5f, 10}, {40.0f, 99}}) {
        board.SetUpSong({TestBoard::Hold(1, seconds)});
        EXPECT_EQ(bonus->AddAndShowScore(board.TileOf(0)), count) << seconds;
    }
}

}  // namespace
}  // namespace gameplay
