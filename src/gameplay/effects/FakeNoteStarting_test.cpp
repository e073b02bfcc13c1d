/*
 * Taps a bare start tile on a test board, without burst parts or animator, so the delay is the 0.5
 * seconds of the fade alone.
 */
#include "gameplay/effects/FakeNoteStarting.h"

#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

TEST(FakeNoteStarting, OneTapBeginsTheRunAfterItsBurstAndOneThatIsRefusedWaitsOn) {
    TestBoard board;
    const auto tile = board.app.Owner()->AddComponent<FakeNoteStarting>();
    const auto tap = [&] {
        tile->OnPointerClick({});
        board.app.RunSeconds(0.2);
    };
    board.app.Step();
    tap();  // the opening still runs
    tile->ToggleInteractableState(true);
    tap();
    // Well past the fade, so Begin has run and been refused.
    board.app.RunSeconds(1);
    ASSERT_TRUE(tile);  // there is no song yet

    board.SetUpSong(TestBoard::Taps(40));
    int starts = 0;
    board.core->OnGameStart.Add(board.core, [&](int) { ++starts; });
    tap();
    EXPECT_EQ(starts, 0);
    // Comes 0.2 seconds after the first, while the tile is locked, and must not cause a second
    // start.
    tap();
    board.app.RunSeconds(1);
    EXPECT_EQ(starts, 1);
    EXPECT_FALSE(tile);
}

}  // namespace
}  // namespace gameplay
