/*
 * Checks the sandbox in the app on a simulated phone. One test plays two rounds to their ends and
 * looks at what the session and the player's data keep; the others share a fixture that opens the
 * sandbox and taps the button of one show. Each show is followed up to the round that comes after
 * it, with isPlaying telling the two apart. If LOOK is set in the environment, the phone draws and
 * pictures go to the folder it names.
 */
#include "devtools/sandboxes/BoardSandbox.h"

#include "devtools/DeveloperEntry.h"
#include "devtools/sandboxes/PerfectContinuityTester.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "gameplay/effects/FakeNoteStarting.h"
#include "gameplay/effects/SkipTileEffect.h"
#include "gameplay/effects/hints/TileTutorial.h"
#include "gameplay/effects/streak/PerfectContinuity.h"
#include "gameplay/testing/SkilledPlayer.h"
#include "gameplay/tiles/drag/LongNoteHoldCut.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "start/testing/Phone.h"

namespace devtools {
namespace {

TEST(BoardSandbox, PlaysItsNotesAgainAndAgainAndBooksNothing) {
    app::Phone phone;
    phone.isDrawing = std::getenv("LOOK");
    phone.KnowTheGame();
    phone.TurnOn();
    ASSERT_TRUE(phone.WaitFor("MergeSceneUI_3"));
    phone.app->RunSeconds(2);
    const auto session = player::GlobalService::Instance();
    // A song of the test's own, so that the last check can tell by identity that this very object
    // was put back.
    const auto song = MakeShared<songs::ConfigSongDataItem>();
    session->SetCurrentSongPlay(song);
    ASSERT_TRUE(RunEntry("Sandboxes/Board"));
    ASSERT_TRUE(phone.WaitFor("BoardSandbox"));
    const auto board = gameplay::GamePlayCore::Instance();
    int rounds = 0;
    board->OnGameEndRound.Add(phone.app->Owner(), [&](int) { ++rounds; });
    board->OnLoseGame.Add(phone.app->Owner(), [] { ADD_FAILURE() << "lost"; });
    for (int round = 1; round <= 2; ++round) {
        ASSERT_TRUE(phone.app->RunUntil([&] { return board->isPlaying; }));
        // Two in the second round as well shows both that the extras were laid anew and that the
        // former copies are gone.
        EXPECT_EQ(Scenes::FindAll<gameplay::LongNoteHoldCut>().size(), 2u);
        gameplay::SkilledPlayer player(*phone.app, board);
        // Ends with the round itself; the frame number starts from 0 in each round.
        for (int frame = 0; board->isPlaying; ++frame) {
            player.Frame();
            if (phone.isDrawing && round == 1 && frame % 110 == 0)
                phone.app->WritePicture(Format("{0}/sandbox-{1:D4}.png", std::getenv("LOOK"), frame));
        }
        // An end reported twice for one round would make the count run ahead of the loop.
        EXPECT_EQ(rounds, round);
        EXPECT_EQ(player::PlayerDataService::Instance()->GetTappedCount(), 0);
        EXPECT_EQ(Scenes::FindAll<gameplay::LongNoteHoldCut>().size(), 1u) << "the one that holds itself has gone";
    }
    phone.app->Back();
    EXPECT_TRUE(phone.WaitFor("MergeSceneUI_3"));
    // Waited for, not checked at once, since the sandbox's OnDestroy may come later than the home
    // scene.
    EXPECT_TRUE(phone.app->RunUntil([&] { return session->CurrentSongPlay() == song; }, 2));
}

class BoardShows : public testing::Test, protected app::Phone {
protected:
    void Open(const char* button) {
        isDrawing = std::getenv("LOOK");
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(2);
        ASSERT_TRUE(RunEntry("Sandboxes/Board") && WaitFor("BoardSandbox"));
        // Gives the first round time to start, so that the tap interrupts a running one and the
        // check below means something.
        app->RunSeconds(1.5);
        board = gameplay::GamePlayCore::Instance();
        ASSERT_TRUE(TapText(button));
        EXPECT_FALSE(board->isPlaying);
    }
    void Picture(const std::string& name) {
        if (isDrawing) app->WritePicture(std::getenv("LOOK") + ("/sandbox-" + name + ".png"));
    }

    Ref<gameplay::GamePlayCore> board;
};

TEST_F(BoardShows, ThePracticeLampFallsUntilItIsTappedPerfectly) {
    Open("Practice");
    const auto lamp = Scenes::FindFirst<gameplay::TileTutorial>()->Object();
    // How far the point half a tile above the lamp's position still is from the perfect line; it
    // shrinks as the lamp falls.
    const auto above = [&] { return lamp->Position().y + board->tileSizeY / 2 - board->perfectLine->Position().y; };
    // From much too early to a perfect tap. The second try lies only 0.1 inside the distance for a
    // great one, and still has to be refused.
    const std::pair<float, const char*> tries[] = {
        {8, "practice.far"}, {board->getDistantGreat() - 0.1f, "practice.near"}, {0.1f, "grade.perfect"}};
    for (const auto& [distance, hint] : tries) {
        // After a refused tap the lamp has to be high up again first. Without this wait the next
        // one could be met at once by a lamp that is already low.
        ASSERT_TRUE(app->RunUntil([&] { return above() > 15; }));
        ASSERT_TRUE(app->RunUntil([&] { return above() <= distance; }));
        Picture(hint);
        app->Tap(board->cam->WorldToScreen(lamp->Position() + Vector3{0, 2, 0}).XY());
        app->RunSeconds(0.5);
        EXPECT_EQ(lamp->Parent()->GetInChildren<Label>()->Text(), Localization::Get(hint));
        EXPECT_FALSE(board->isPlaying);
    }
    // With the half second after the last tap, this leaves 1.8 s for the round to begin by itself.
    app->RunSeconds(1.3);
    EXPECT_TRUE(board->isPlaying);
    EXPECT_FALSE(lamp->IsActive());
}

TEST_F(BoardShows, AStartTileTellsWhatIsPlayedAndBeginsTheRound) {
    Open("Begin");
    const auto session = player::GlobalService::Instance();
    // Read while the tile still waits for its tap, so that the check at the end covers the start
    // that the tap causes.
    const int starts = session->CountSongStart();
    const auto tile = Scenes::FindFirst<gameplay::FakeNoteStarting>();
    app->RunSeconds(0.5);
    EXPECT_EQ(tile->Object()->GetInChildren<Label>()->Text(), "Sandbox");
    Picture("announcement");
    app->Tap(board->cam->WorldToScreen(WithZ(tile->sprite->Bounds().Center(), 0)).XY());
    app->RunSeconds(0.2);
    Picture("announcement-burst");
    EXPECT_FALSE(board->isPlaying);
    ASSERT_TRUE(app->RunUntil([&] { return board->isPlaying; }, 1.5));
    // The sandbox puts the count back in a callback that is deferred from the start event, so it
    // needs a moment to run.
    app->RunSeconds(0.1);
    EXPECT_FALSE(tile);
    EXPECT_EQ(session->CountSongStart(), starts);
}

TEST_F(BoardShows, SkippingStreamsTenTilesPastAndCountsUp) {
    Open("Skip");
    const auto show = gameplay::SkipTileEffect::Instance();
    const auto shown = [&] { return show->Object()->GetAllInChildren<gameplay::TileBase>(); };
    app->RunSeconds(14);
    Picture("skip");
    auto tiles = shown();
    ASSERT_GE(tiles.size(), 5u);
    // Brings the tiles into order of height, so that the loop can compare each one with its
    // neighbour below.
    std::ranges::sort(tiles, {}, [](const auto& tile) { return tile->startY; });
    for (std::size_t i = 1; i < tiles.size(); ++i) {
        EXPECT_NEAR(tiles[i]->startY - tiles[i - 1]->startY, board->tileSizeY, 0.01f);
        // Neighbours lie in lanes of unlike parity: 1 after 2 passes, 1 after 3 does not.
        EXPECT_NE(tiles[i]->lane % 2, tiles[i - 1]->lane % 2);
    }
    // Half of the final 1500, give or take 60: the count is caught on its way, between 690 and
    // 810.
    EXPECT_NEAR(gameplay::Counter::score, 750, 60);
    ASSERT_TRUE(app->RunUntil([&] { return gameplay::Counter::score == 1500; }));
    app->RunSeconds(1);
    EXPECT_EQ(gameplay::Counter::star, 3);
    const auto digits = Scenes::FindFirst<PerfectContinuityTester>()->GetComponent<gameplay::PerfectContinuity>();
    EXPECT_GE(digits->ColorIndex(), 2) << "they have filled by themselves";
    EXPECT_TRUE(shown().empty());
    // With true, tiles that are switched off count too: all ten still exist, though the call above
    // finds none.
    EXPECT_EQ(show->Object()->GetAllInChildren<gameplay::TileBase>(true).size(), 10u);
    EXPECT_FALSE(board->isPlaying);
    // The next round thus begins between 1 and 2.1 s after the score is full.
    app->RunSeconds(1.1);
    EXPECT_TRUE(board->isPlaying);
}

}  // namespace
}  // namespace devtools
