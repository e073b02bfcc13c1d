/*
 * Tests that key presses, raised as Touches::OnFingerKey events, reach the board as finger touches
 * do. Each test sets up a short song on the TestBoard and then looks at the tiles, the board, its
 * letters or the number of touches. A step or a short run stands between a press and its check, so
 * that the board can handle it.
 */
#include "engine/draw/WorldText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Touches.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

// Whole songs are played by keys in AllKinds_test.cpp.
class KeyFingersTest : public testing::Test, protected TestBoard {
protected:
    void Key(int string, bool isDown, float after = 0) { Touches::OnFingerKey.Raise(string, isDown, after); }
    void Tap(int string) {
        Key(string, true);
        Key(string, false);
        app.RunSeconds(0.05);
    }
};

TEST_F(KeyFingersTest, AreJudgedAsFingersAre) {
    auto notes = Taps(6);
    notes[0]->type = notes[1]->type = NoteDataType::Dual_Single;
    SetUpSong(notes);
    Start();
    const double frame = 1.0 / 20;
    Tap(3);  // on free water
    RunTo(1, frame);
    const float seen = TileOf(0)->trans->Position().y;
    const auto first = TileOf(0), second = TileOf(1);
    Key(first->lane, true);
    // The second key goes down half a frame, 0.025 s, into the step, so its tile must be judged
    // where it stood then: at a speed of 10, that is 0.25 units below where it was seen.
    Key(second->lane, true, static_cast<float>(frame / 2));
    app.Step(frame);
    EXPECT_TRUE(first->isHit && second->isHit);
    EXPECT_NEAR(second->PositionOnHit().y, seen - core->currentCameraSpeed * frame / 2, 1e-3);
    Key(first->lane, false);
    Key(second->lane, false);

    RunTo(1.5f);
    const auto next = TileOf(2);
    // Two strings on is never the lamp's own: from lane 3 it gives (3 + 2) % 4 = 1.
    Tap((next->lane + 2) % 4);
    EXPECT_EQ(core->lastDieTile, next) << "the wrong string";
    core->Continue();
    app.RunSeconds(1);
    Tap((next->lane + 2) % 4);
    EXPECT_FALSE(core->isPlaying);
    Tap(next->lane);
    EXPECT_TRUE(core->isPlaying && next->isHit) << "the lamp that is marked";
}

TEST_F(KeyFingersTest, ReachALampThatHasSunkBelowTheLine) {
    SetUpSong({TestBoard::Tap(1), TestBoard::Tap(3)});
    Start();
    RunTo(1.3f);
    const auto late = TileOf(0);
    // The press has to go to the sunk lamp and not to the line: with the line at 0, a foot at -2
    // and a tile size of 2, PlaceToPress gives min(0, -2 + 1.9) = -0.1.
    Tap(late->lane);
    EXPECT_TRUE(late->isHit);
}

TEST_F(KeyFingersTest, DoNothingUnderAPopup) {
    SetUpSong(Taps(4));
    Start();
    RunTo(1);
    const auto popup = SceneObject::Make("Popup", app.Owner());
    popup->AddComponent<RectTransform>();
    popup->AddComponent<Canvas>();
    popup->AddComponent<Image>();
    app.Step();
    Key(TileOf(0)->lane, true);
    app.Step();
    // OnKey returns before it feeds a touch, so there is none to count.
    EXPECT_EQ(Touches::Count(), 0);
    EXPECT_FALSE(TileOf(0)->isHit);
}

// Else the next board would not hear their first press, for it would be of a finger that is down already.
TEST_F(KeyFingersTest, AreLetGoWhenTheirBoardHasGone) {
    SetUpSong(Taps(4));
    const Ref<SceneObject> board = core->Object();
    Key(0, true);
    Key(1, true);
    app.Step();
    EXPECT_EQ(Touches::Count(), 2);
    Destroy(Ref<Component>(core));  // as at the end of a duel
    app.Step();
    // A release is still passed on without the core, which only a press needs.
    Key(0, false);
    app.RunSeconds(0.1);
    EXPECT_EQ(Touches::Count(), 1);
    // Key 1 is still down here, and OnDestroy of the fingers lets it go.
    Destroy(board);
    app.RunSeconds(0.1);
    EXPECT_EQ(Touches::Count(), 0);
}

TEST_F(KeyFingersTest, ShowTheirLettersOnlyWhileTheBoardWaits) {
    // KeyFingers makes its letters from the keys in OnCreate, so the keys have to be set before
    // the board is instantiated.
    Touches::fingerKeys->assign({"D", "F", "J", "K"});
    core = app.Instantiate<GamePlayCore>("gameplay/board");
    core->source = core->Object()->AddComponent<AudioSource>();
    UseTiles(plain);
    SetUpSong(Taps(4));
    const auto letters = [this] {
        app.Step();
        std::string seen;
        for (const auto& text : core->Object()->GetAllInChildren<WorldText>()) seen += text->Text();
        return seen;
    };
    EXPECT_EQ(letters(), "DFJK");
    Start();
    EXPECT_EQ(letters(), "");
    core->Lose();
    core->Continue();
    EXPECT_EQ(letters(), "DFJK") << "for the lamp that is marked";
    Tap(TileOf(0)->lane);
    core->Stop();
    EXPECT_EQ(letters(), "") << "the pass is over";
}

}  // namespace
}  // namespace gameplay
