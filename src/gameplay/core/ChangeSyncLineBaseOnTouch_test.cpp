#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"

#include "config/AbtestController.h"
#include "config/GameConst.h"
#include "devtools/GMTool.h"
#include "engine/draw/LineRenderer.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

class MovingLine : public testing::Test, protected TestBoard {
protected:
    MovingLine() { Join("AB_PERFECT_LINE_OPTIMIZATION3"); }  // for all others the line is fixed
    static void Join(const char* name) {
        const auto test = MakeShared<config::AbTestModel>();
        test->abName = name;
        config::AbtestController::Instance()->listAllAbtestModel.push_back(test);
    }
    void Begin(NoteList notes) {
        songs::canMovePerfectLine = true;
        config::ConfigManager::Instance()->configsFrb->isStaticPerfectLine = false;
        line = core->Object()->GetOrAddComponent<ChangeSyncLineBaseOnTouch>();
        for (const auto& note : notes) note->forceLanePos = true;
        SetUpSong(std::move(notes));
        Start();
    }
    // When the tile's middle is so far above the line's usual place.
    void TouchAt(int note, float above) {
        const auto tile = TileOf(note);
        // The position is the tile's lower end; 2.4 higher is its middle.
        app.RunUntil([&] { return tile->trans->Position().y + 2.4f <= core->trans->Position().y - 4.8f + above; }, 9,
                     1e-3);
        tile->Hit(tile->trans->Position() + Vector3{0, 2.4f, 0});
    }
    float Moved(const Ref<SceneObject>& which) const { return which->LocalPosition().y + 4.8f; }
    // Seconds by which the tile will reach the line after its due time: 2.4 units too high is 2.4
    // / 19.2 = 0.125.
    double Lateness(int note) const {
        const auto tile = TileOf(note);
        const double above = tile->trans->Position().y + 2.4 - core->syncLine->Position().y;
        return above / 19.2 - (core->DueTime(*tile->noteData) - core->elapsedTime);
    }

    Ref<ChangeSyncLineBaseOnTouch> line;
};

TEST_F(MovingLine, FollowsAFirstTouchWithinLimits) {
    // A touch 2.4 away is within the 2.5 that count as near; 11 and -4 are cut to the limits of 8
    // and -2.4.
    for (const auto [above, moved] : {std::pair{2.4f, 0.f}, {4.f, 4.f}, {11.f, 8.f}, {-4.f, -2.4f}}) {
        Begin({Tap(1), Tap(3, 1)});
        TouchAt(0, above);
        EXPECT_NEAR(Moved(core->syncLine), moved, 0.03) << above;
        EXPECT_EQ(Moved(core->perfectLine), 0) << "outside its A/B test";
        EXPECT_NEAR(Lateness(1), 0, 0.001) << above;
        RunTo(2);
        EXPECT_NEAR(core->GetAudioTime(), core->elapsedTime, 0.02 + config::GameConst::NORMAL_SYNC_VAL) << above;
        core->Stop();
    }
}

TEST_F(MovingLine, StaysWhereTheChartOrTheRemoteConfigFixesIt) {
    for (const bool byChart : {true, false}) {
        Begin({Tap(1), Tap(3, 1)});
        // Set after Begin, which puts both flags to the values that let the line move.
        songs::canMovePerfectLine = !byChart;
        config::ConfigManager::Instance()->configsFrb->isStaticPerfectLine = !byChart;
        TouchAt(0, 5);
        EXPECT_NEAR(Moved(core->syncLine), 0, 1e-4);
        core->Stop();
    }
}

TEST_F(MovingLine, GoingDownItDropsOrShortensWhatWouldComeIntoView) {
    for (const bool isLong : {false, true}) {
        // At the second touch the third tile's lower end is at 9, just under the top edge at 9.6,
        // so it counts as seen. The fourth follows 0.25 s later, 4.8 units higher, and so has no
        // room to sink.
        Begin({Tap(0.5f), Tap(1, 1), Tap(2, 2), isLong ? Hold(2.25f, 1, 3) : Tap(2.25f, 3), Tap(3.5f)});
        // The first note is hit on the line, so that the next touch takes the path that shifts
        // tiles.
        TouchAt(0, 0);
        TouchAt(1, -3);
        EXPECT_NEAR(Moved(core->syncLine), -2.4, 1e-3);
        EXPECT_NEAR(Lateness(4), 0, 0.001);
        EXPECT_NEAR(Lateness(2), 0.125, 0.001) << "what is seen stays";
        ASSERT_EQ(static_cast<bool>(TileOf(3)), isLong);
        if (isLong) EXPECT_NEAR(TileOf(3)->trans->Position().y, TileOf(2)->GetYTop(), 1e-3);
        core->Stop();
    }
}

// The fourth is dropped; what follows would else lie in the lane of the third, or in any.
TEST_F(MovingLine, BehindAGapTilesFindAnotherLaneOrGo) {
    for (const bool isMusical : {false, true}) {
        Begin({Tap(0.5f), Tap(1, 1), Tap(2, 2), Tap(2.25f, 3), Tap(3.5f, 2), Tap(4, 1)});
        core->useMusicalization = core->removeTileSameLane = isMusical;
        TileOf(4)->noteData->forceLanePos = false;
        TouchAt(0, 0);
        TouchAt(1, -3);
        EXPECT_FALSE(TileOf(3));
        ASSERT_EQ(static_cast<bool>(TileOf(4)), !isMusical);
        // The third tile lies in lane 2, so lane 1 or 3 is expected.
        if (!isMusical) EXPECT_NE(TileOf(4)->lane % 2, 0);
        EXPECT_TRUE(TileOf(5));
        core->Stop();
    }
}

TEST_F(MovingLine, InItsTestTheSeenLineGoesAlong) {
    // Joined before Begin, since the option is kept once it has been read.
    Join("AB_MOVING_PERFECT_LINE");
    Begin({Tap(1), Tap(3, 1)});
    TouchAt(0, 4);
    EXPECT_NEAR(Moved(core->perfectLine), 4, 0.03);
    line->ResetPerfectLine();
    EXPECT_NEAR(Moved(core->perfectLine), 0, 1e-4);

    Settings::SetInt(config::GameConst::PREF_IS_FIXED_PERFECT_LINE, 1);
    Settings::SetFloat(config::GameConst::PREF_PERFECT_LINE_POSITION, 0.5f);
    ChangeSyncLineBaseOnTouch::SetPerfectAreaPosition();
    // Half of the screen's height instead of a quarter: 0.25 * 19.2 = 4.8.
    EXPECT_NEAR(Moved(core->perfectLine), 4.8, 1e-3);
}

TEST(PerfectZone, IsOutlinedForDevelopers) {
    SongScene scene;
    // Has to be set before the scene opens, because OnCreate reads it.
    devtools::GMTool::isShowDebugLine = true;
    ASSERT_TRUE(scene.Open());
    const auto zone = scene.core->trans->FindChild("PerfectZoneOutline");
    EXPECT_TRUE(zone->IsActive());
    const auto& corners = zone->GetComponent<LineRenderer>()->points;
    ASSERT_EQ(corners.size(), 5u);
    EXPECT_FLOAT_EQ(corners[1].y, scene.core->getDistantPerfect());
}

}  // namespace
}  // namespace gameplay
