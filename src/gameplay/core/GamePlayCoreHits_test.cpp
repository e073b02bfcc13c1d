/*
 * Plays short made-up songs on a test board and checks what touches do to it: which tiles are
 * taken and in what order, which touches end a run, and how a run goes on after a loss or an
 * interruption. A test sets up a song, starts it, runs the board to a moment and only then
 * touches, because the place of a tile depends on the clock. The fixture gathers the order numbers
 * of the tiles hit in one list, which the tests compare with the expected sequence.
 */
#include "engine/app/App.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/testing/TestBoard.h"
#include "player/session/GlobalService.h"

namespace gameplay {
namespace {

class BoardTaps : public testing::Test, protected TestBoard {
protected:
    // The listener is added once and outlives each SetUpSong, so a test that plays several songs
    // has to clear the hits itself.
    BoardTaps() {
        core->OnTileHit_PointerDown.Add(
            app.Owner(), [&](const Ref<TileBase>& tile, Vector3) { hits.push_back(tile->noteData->noteOrder); });
    }
    // As high as the tile, in a lane where there is none.
    void TouchBeside(const Ref<TileBase>& tile) {
        // The tile's position is its foot, so half its height brings the touch to the middle. Two
        // lanes further is never the tile's own lane: 1 gives 3, and 3 gives 1.
        const float y = tile->trans->Position().y + tile->tileSizeY / 2;
        app.Tap(Pixels({core->GetXByLane((tile->lane + 2) % 4), y}));
    }
    const std::string& Reason() const { return *GamePlaySceneController::reasonGameLose; }

    std::vector<int> hits;
};

TEST_F(BoardTaps, TilesAreTakenFromBelow) {
    SetUpSong(Taps(6));
    Start();
    RunTo(1);
    // Tile 0 is still open, so this touch is ignored: it neither takes tile 1 nor ends the run.
    Touch(TileOf(1));
    EXPECT_EQ(hits, std::vector<int>());
    EXPECT_TRUE(core->isPlaying);
    Touch(TileOf(0));
    Touch(TileOf(1));
    EXPECT_EQ(hits, (std::vector{0, 1}));
}

TEST_F(BoardTaps, TwoThumbsTakeAPairInEitherOrder) {
    auto notes = Taps(4);
    notes[0]->type = notes[1]->type = NoteDataType::Dual_Single;
    // With first = 0 the hits must be 0, 1; with first = 1 they must be 1, 0.
    for (const int first : {0, 1}) {
        hits.clear();
        SetUpSong(notes);
        Start();
        RunTo(1);
        // Both fingers go down before the one step, so the board gets them in the same frame and
        // has to keep their order.
        app.Press(Pixels(TileOf(first)->trans->Position().XY() + Vector2{0, 1}), 0);
        app.Press(Pixels(TileOf(1 - first)->trans->Position().XY() + Vector2{0, 1}), 1);
        app.Step();
        EXPECT_EQ(hits, (std::vector{first, 1 - first}));
        // Both fingers must be up before the next round presses them again.
        app.Release(0);
        app.Release(1);
        app.Step();
    }
}

// The second one comes down half a frame later.
TEST_F(BoardTaps, FingersAreJudgedByTheirOwnTimeNotByTheFrames) {
    auto notes = Taps(4);
    notes[0]->type = notes[1]->type = NoteDataType::Dual_Single;
    SetUpSong(notes);
    Start();
    // A frame of 0.05 s puts the second finger 0.025 s after the first.
    const double frame = 1.0 / 20;
    RunTo(1, frame);
    const float seen = TileOf(0)->trans->Position().y;
    for (int i = 0; i < 2; ++i) {
        const auto place = Pixels(TileOf(i)->trans->Position().XY() + Vector2{0, 1});
        // Fed directly, so that each report can carry its own time within the frame.
        Touches::Feed({i, FingerReport::Down, place, static_cast<float>(i * frame / 2)});
    }
    app.Step(frame);
    // The first finger is judged by where the tile stood before the step, the second by where it
    // had sunk to 0.025 s later. At a speed of 10 units a second that would be 0.25 lower.
    EXPECT_FLOAT_EQ(TileOf(0)->PositionOnHit().y, seen);
    EXPECT_NEAR(TileOf(1)->PositionOnHit().y, seen - core->currentCameraSpeed * frame / 2, 1e-3);
}

TEST_F(BoardTaps, ATapBesideATileEndsTheRunAndOneOnFreeWaterDoesNot) {
    SetUpSong({Tap(1), Tap(3)});
    Start();
    RunTo(1);
    app.Tap(Pixels({core->GetXByLane(0), core->top->Position().y - 1}));
    EXPECT_TRUE(core->isPlaying);

    // The same touch is made with the flag on and then off, so the flag alone decides whether the
    // run ends.
    player::GlobalService::Instance()->isBlockOnFreeRevive = true;
    TouchBeside(TileOf(0));
    EXPECT_TRUE(core->isPlaying);
    player::GlobalService::Instance()->isBlockOnFreeRevive = false;
    TouchBeside(TileOf(0));
    EXPECT_TRUE(core->isEnded);
    // The tile to blame is the one that was missed, not something in the lane that was touched.
    EXPECT_EQ(core->lastDieTile, TileOf(0));
    EXPECT_EQ(Reason(), "wrong_note");
    Touch(TileOf(0));
    EXPECT_EQ(hits, std::vector<int>()) << "nothing can be taken after the end";
}

TEST_F(BoardTaps, EachLossHasItsReason) {
    SetUpSong(Taps(4));
    Start();
    // Nothing is touched, so the tiles leave the screen long before this.
    RunTo(20);
    EXPECT_EQ(Reason(), "tile_go_out_of_screen");

    SetUpSong({Tap(1), MakeNote(NoteDataType::Red_Tile_Single, 1.25f, 1)});
    Start();
    RunTo(1);
    // The event is raised by hand, so only the way from a wrong hit to its reason is tested, not
    // the touch.
    TileOf(1)->OnTileHit_Wrong.Raise(TileOf(1), {});
    EXPECT_EQ(Reason(), "red_tile_note");
}

TEST_F(BoardTaps, ALostRunGoesOnWithATouchOnTheMarkedTile) {
    SetUpSong(Taps(8));
    Start();
    RunTo(1);
    Touch(TileOf(0));
    RunTo(1.25f);
    TouchBeside(TileOf(1));
    // The parent is what gets moved and switched on and off; noteResume is only the picture on it.
    const auto marker = core->noteResume->Object()->Parent();
    const double clock = core->elapsedTime;
    EXPECT_FALSE(marker->IsActive());

    // The loss alone shows no marker. It comes with Continue, and the clock stands until a touch.
    core->Continue();
    EXPECT_TRUE(marker->IsActive());
    EXPECT_EQ(marker->Position().XY(), TileOf(1)->trans->Position().XY());
    app.RunSeconds(1);
    TouchBeside(TileOf(1));  // harmless while the board waits
    EXPECT_FALSE(core->isEnded || core->isPlaying);
    EXPECT_EQ(core->elapsedTime, clock);

    // One press does both: it sets the board going and takes the marked tile.
    app.Press(Pixels(TileOf(1)->trans->Position().XY() + Vector2{0, 1}));
    app.Step();
    EXPECT_TRUE(core->isPlaying);
    EXPECT_FALSE(marker->IsActive());
    EXPECT_EQ(hits, (std::vector{0, 1}));
    EXPECT_EQ(core->elapsedTime, clock) << "the frame of the press shows the board as it stood";
}

TEST_F(BoardTaps, AfterAnInterruptionTheFirstTouchOnlyGoesOn) {
    // No frame runs between the two calls.
    const auto interrupt = [] {
        App::PauseApp(true);
        App::PauseApp(false);
    };
    const auto marker = core->noteResume->Object()->Parent();
    SetUpSong({Tap(1), Tap(1.25f), Tap(4)}, 1, 6);
    Start();
    // The first tile is still two seconds off, so the marker stands at the line instead of on a
    // tile.
    RunTo(-1);  // nothing can be seen yet
    interrupt();
    EXPECT_TRUE(core->IsPausedByInterupt() && marker->IsActive());
    app.Tap(Pixels(marker->Position().XY() + Vector2{0, 1}));
    EXPECT_TRUE(core->isPlaying);
    EXPECT_FALSE(marker->IsActive());

    RunTo(1);
    interrupt();
    EXPECT_TRUE(marker->IsActive());
    EXPECT_EQ(marker->Position().XY(), TileOf(0)->trans->Position().XY()) << "which can be seen";
    // The same touch would end a running board. Here it is used up by going on.
    TouchBeside(TileOf(0));
    EXPECT_TRUE(core->isPlaying);
    RunTo(1.05f);
    Touch(TileOf(0));
    RunTo(1.25f);
    Touch(TileOf(1));
    interrupt();
    EXPECT_TRUE(marker->IsActive()) << "the next tile is far away";
    core->UnPauseInterup();
    RunTo(4);
    Touch(TileOf(2));
    interrupt();
    EXPECT_TRUE(core->isPlaying) << "nothing is left to touch";
}

// Somebody whose thumbs rest about the line or a little below it, who taps a little early or late, and lifts a finger
// only after the next one is down: through trills on one lane, at each speed.
TEST_F(BoardTaps, NoGoodTapIsLost) {
    UseRealTiles();
    for (const float scale : {1.0f, 1.25f, 1.5f}) {
        auto notes = Taps(200);
        // Notes come in blocks of 40 for one lane, and the first 20 of each block are forced onto
        // it. Note 45 is forced onto lane 1, note 65 is not forced.
        for (std::size_t i = 0; i < notes.size(); ++i) {
            notes[i]->forceLanePos = i % 40 < 20;
            notes[i]->laneIndex = static_cast<int>(i / 40) % 4;
        }
        hits.clear();
        SetUpSong(notes, scale);
        Start();
        int next = 0;
        float late = 0;
        while (next < 200 && core->isPlaying) {
            app.Step(Random::Float(0.015f, 0.018f));
            const auto tile = TileOf(next);
            // A negative value of late makes the press come before the note is due.
            if (!tile || core->elapsedTime < core->DueTime(*tile->noteData) + late) continue;
            const float place = core->syncLine->Position().y + Random::Float(-1.9f, 0.3f);
            // The thumbs take turns, and the other one lifts only after this press. For note 3,
            // finger 1 goes down and then finger 0 comes up.
            app.Press(Pixels({core->GetXByLane(tile->lane), place}), next % 2);
            app.Step();
            app.Release((next + 1) % 2);
            late = Random::Float(-0.075f, 0.075f);
            ++next;
        }
        EXPECT_EQ(hits.size(), 200u) << "at " << scale << " the run ended with " << Reason();
        // The last finger is still down here and would carry over into the next speed.
        app.Release(0);
        app.Release(1);
        app.Step();
    }
}

}  // namespace
}  // namespace gameplay
