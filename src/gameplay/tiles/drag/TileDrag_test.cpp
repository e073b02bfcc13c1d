/*
 * Plays held tiles on a test board and checks where their paths run, how progress grows and when
 * the bonus is earned. `DragTiles` lays one held note at a time, gathers bonuses and hold ticks
 * from the core's events, and plays it with a skilled player or with single presses. Two small
 * kinds defined here try the base without a clock. The last tests take the rounding of corners and
 * the cutting of a ribbon by themselves.
 */
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/testing/TreeForTests.h"
#include "gameplay/testing/SkilledPlayer.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/drag/LongNoteHoldCut.h"
#include "gameplay/tiles/drag/RoundedPath.h"
#include "gameplay/tiles/drag/TileTrace.h"
#include "gameplay/tiles/drag/TileWavy.h"

namespace gameplay {
namespace {

using enum NoteDataType;

class DragTiles : public testing::Test, protected TestBoard {
protected:
    DragTiles() {
        UseRealTiles();
        core->OnTileHit_Completed.Add(app.Owner(), [this](const Ref<TileBase>& done) {
            // The song also has a plain tap, whose bonus must not be counted here.
            if (done.As<TileDragBase>()) bonuses.push_back(done->bonus);
        });
        core->OnTileHoldEvent.Add(app.Owner(), [this](const Ref<TileBase>&, Vector3) { ++ticks; });
    }
    // From the second lane, due at 1 s and held for 1.5 s.
    void Lay(NoteDataType type, std::vector<int> lanes, std::vector<float> parts = {}) {
        const auto note = MakeNote(type, 1, 1, 1.5f);
        note->forceLanePos = true;
        note->segmentLane = std::move(lanes);
        note->segmentNoteDuration = std::move(parts);
        SetUpSong({note, Tap(4)});
        tile = TileOf(0).As<TileDragBase>();
        // A test may lay several tiles in turn, so each starts with empty counts.
        bonuses.clear();
        ticks = 0;
    }
    float LaneAt(float share) const {
        // The distance from lane 0 in lane widths, so 0.5 is halfway between lanes 0 and 1.
        return (tile->GetPosXByY(tile->startY + share * tile->CurrentLength()) - core->GetXByLane(0)) / core->tileSizeX;
    }
    // The pixel where a lane crosses the line, which is where a tile is pressed when it is due.
    Vector2 OnLine(int lane) const { return Pixels({core->GetXByLane(lane), core->syncLine->Position().y}); }
    void FollowUntil(double time) {
        // Ends with the game too, for the play clock stands still with the board and might not
        // reach `time`.
        SkilledPlayer player(app, core);
        while (core->isPlaying && core->elapsedTime < time) player.Frame();
    }

    Ref<TileDragBase> tile;
    std::vector<int> bonuses;
    int ticks = 0;
};

TEST_F(DragTiles, RunWhereTheirNotesLeadAndAnyOfThemCanBePlayed) {
    // A trace needs a lane for each part after the first. Lanes {2, 3} with two parts therefore
    // end in lane 2, and four parts with the one lane {0} use only two of them. A part of -1 has
    // no length, and lane 9 is taken as the last one, 3.
    const struct {
        NoteDataType type;
        std::vector<int> lanes;
        std::vector<float> parts;
        float middle, end;  // lanes
    } cases[] = {
        {Wavy, {2, 1}, {}, 2, 1},
        {Wavy, {0}, {}, 0.5f, 0},
        {Wavy, {}, {}, 1, 1},
        {Wavy, {1, 1}, {}, 1, 1},
        {Wavy, {2, 2, 2}, {}, 1, 1},
        {Wavy, {99, -5}, {}, 3, 1},
        {Trace_Tile, {2, 3}, {0.5f, 0.5f, 0.5f}, 2, 3},
        {Trace_Tile, {}, {}, 1, 1},
        {Trace_Tile, {2, 3}, {0.5f, 1}, 2, 2},
        {Trace_Tile, {0}, {0.5f, 0.1f, 0.5f, 0.4f}, 0, 0},
        {Trace_Tile, {2, 9}, {0.5f, -1, 9}, 3, 3},
    };
    for (const auto& [type, lanes, parts, middle, end] : cases) {
        SCOPED_TRACE(testing::PrintToString(lanes) + testing::PrintToString(parts));
        Lay(type, lanes, parts);
        EXPECT_NEAR(LaneAt(0.5f), middle, 0.05);
        EXPECT_NEAR(LaneAt(1), end, 0.05);
        EXPECT_EQ(tile->GetCorrectEndLane(), RoundToInt(end));
        EXPECT_GE(tile->Renderer()->mesh->triangles.size(), 6u);
        Start();
        // The hold ends at 2.5 s, which leaves 0.3 s to spare.
        FollowUntil(2.8);
        EXPECT_EQ(bonuses, std::vector{6});
        // Ticks come about every 0.15 s of the 1.5 s; one more or less depends on the frames.
        EXPECT_NEAR(ticks, 10, 1);
        core->Stop();
    }
}

TEST_F(DragTiles, LeavingThePathOrLiftingTheFingerEndsThemWithoutABonus) {
    for (const bool lifts : {false, true}) {
        // Straight on for 0.5 s, then over to lane 3, away from a finger that rests in lane 1.
        Lay(Trace_Tile, {3}, {0.5f, 1});
        Start();
        RunTo(1);
        app.Press(OnLine(1));
        RunTo(1.2f);
        EXPECT_TRUE(tile->isHit && tile->IsHold());
        if (lifts) app.Release();
        RunTo(1.7f);
        const float reached = tile->GetCompletePercent();
        const int ticked = ticks;
        // The resting finger loses the path soon after 0.5 of 1.5 s, and with the clock's lead
        // that is (0.5 + 0.075) / 1.5, about 0.38. Lifted at 1.2 s it gets to about half of that.
        EXPECT_NEAR(reached, lifts ? 0.22 : 0.4, 0.06);
        // A second finger, in the lane that the path leads to.
        app.Press(OnLine(3), 1);
        RunTo(2.6f);
        EXPECT_EQ(tile->GetCompletePercent(), reached) << "it cannot be taken up again";
        EXPECT_EQ(ticks, ticked);
        EXPECT_TRUE(bonuses.empty());
        EXPECT_TRUE(core->isPlaying);
        app.Release(0);
        app.Release(1);
        core->Stop();
    }
}

TEST_F(DragTiles, OnlyTheLowerEndTakesAPressAndNobodyCanHurryThem) {
    Lay(Wavy, {});
    Start();
    RunTo(1);
    // On the body, but away from the lower end.
    app.Tap(OnLine(1) + Vector2{0, 400});
    EXPECT_FALSE(tile->isHit);
    app.Press(OnLine(1));
    app.Step();
    // The finger runs ahead along the straight path. At 2.2 s the clock stands near (1.2 + 0.075)
    // / 1.5 = 0.85, so a bonus by then could only come from hurrying.
    app.Move(OnLine(1).WithY(1150));
    RunTo(2.2f);
    EXPECT_TRUE(tile->isHit);
    EXPECT_TRUE(bonuses.empty());
}

TEST_F(DragTiles, UnderTheNewLookTheyShrinkAndCountWhenLetGo) {
    app::Singleton::FeatureConfig()->NewUIXLongNote.Set(true);
    for (const auto& [type, name] : {std::pair{Wavy, "TileWavyDissolve"}, {Trace_Tile, "TileTraceDissolve"}}) {
        // The first prefab stays, and the dissolving kind takes the place of the held one.
        core->SetTilePrefabs({core->Object()->GetInChildren<TileProvider>()->Prefabs[0],
                              TemplateTree(std::string("gameplay/tiles/") + name)->GetComponent<TileBase>()});
        Lay(type, {1}, {0.5f, 1});
        Start();
        RunTo(1);
        app.Press(OnLine(1));
        RunTo(1.6f);
        // The lower edge of what is left. The clock is at 0.675 of 1.5 s, so a little under half
        // is gone.
        EXPECT_NEAR(tile->Renderer()->mesh->Bounds().y, 0.5 * tile->CurrentLength(), 1.5) << name;
        // The wipe stays on the line, a quarter up the screen: (0.25 * 2 - 1) * -1.3.
        EXPECT_NEAR(tile->Renderer()->WipeYPos(), 0.65, 0.01);
        app.Release();
        app.Step();
        // Let go at less than half, it still counts, once, and the tile is put away.
        EXPECT_EQ(bonuses.size(), 1u);
        EXPECT_FALSE(tile->Object()->IsActive());
        core->Stop();
    }
}

// A kind that has neither a clock nor a form.
class PlainPath : public TileDragBaseRenderer {
public:
    Vector2 GetPositionAtHeight(float normalizedHeight) const override { return {0, normalizedHeight * Height()}; }
    void UpdateMesh() override { GenerateShrinkingMesh(Height()); }
    static void Describe(TypeBuilder<PlainPath>& t) { t.Base<TileDragBaseRenderer>(); }

private:
    // Leaves the mesh empty, for the test reads only heights and progress.
    void GenerateMeshInternal(Mesh&, float, float) const override {}
};
REGISTER_COMPONENT(PlainPath);

// The least a kind must supply: a renderer and a held height. It adds no clock, so progress comes
// from the base alone.
class PulledTile : public TileDragBase {
public:
    Ref<PlainPath> path;
    Ref<TileDragBaseRenderer> Renderer() const override { return path; }
    static void Describe(TypeBuilder<PulledTile>& t) {
        t.Base<TileDragBase>();
        t.Field<&PulledTile::path>();
    }

private:
    void SetupNoteMesh() override {}
    void UpdateRenderer(float progress) override { path->SetHoldHeight(progress * path->Height()); }
};
REGISTER_COMPONENT(PulledTile);

TEST_F(DragTiles, WithoutAClockTheyFollowTheFinger) {
    const auto pulled = MakeTree<PulledTile>(R"({ "id": "it", "components": [
        { "is": "PlainPath" }, { "is": "HitPolygon" }, { "is": "PulledTile", "path": "@it", "_polygonCollider": "@it" }] })");
    int ends = 0;
    pulled->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { ++ends; });
    // One second at a speed of 19.2 makes the path 19.2 long.
    pulled->Setup(MakeNote(Wavy, 1, 0, 1), 0, 0, 2, 4.8f, 19.2f, 1, core->syncLine, 0, 1);
    // Half the width of 2, times the collider's 1.2, is 1.2.
    EXPECT_EQ(pulled->GetComponent<HitPolygon>()->points[2], (Vector2{1.2f, 19.2f})) << "a rectangle";
    pulled->Hit({0, 1, 0});
    // The finger is done at the ring, so progress is a share of 17.8 and not of 19.2.
    const float way = 19.2f - TileDragBase::RingBelowTop;
    for (const float sunk : {0.f, 8.f}) {
        // The press stays at height 1 while the body sinks, so with 8 sunk it is 9 up the path: 9
        // / 17.8, about 0.51.
        pulled->trans->SetPosition(Vector2{0, -sunk});
        app.Step();
        EXPECT_NEAR(pulled->GetCompletePercent(), (1 + sunk) / way, 1e-3);
        EXPECT_NEAR(pulled->path->HoldHeight(), 19.2f * (1 + sunk) / way, 0.02f);
    }
    EXPECT_EQ(ends, 0);
    // Now it is 19 up, past the ring at 17.8, and the tile completes once.
    pulled->trans->SetPosition(Vector2{0, -18});
    app.Step();
    EXPECT_EQ(ends, 1);
}

TEST_F(DragTiles, WhatIsSetOnARibbonShowsAtOnce) {
    Lay(Wavy, {2, 1});
    const auto wavy = tile->Renderer().As<TileWavyRenderer>();
    const auto width = wavy->NoteWidth();
    // The neighbouring lane is one note width away, and there and back makes one whole wave.
    EXPECT_FLOAT_EQ(wavy->BendFactor(), width);
    EXPECT_FLOAT_EQ(wavy->WaveLength(), wavy->Height());
    const auto left = [&] { return wavy->mesh->Bounds().x; };
    const float before = left();
    wavy->SetWidthOffset(1);
    // The offset counts in note widths; the pivot below takes the same width back.
    EXPECT_NEAR(left(), before + width, 1e-3);
    wavy->SetPivot({1, 0});
    EXPECT_NEAR(left(), before, 1e-3);
    // Half a wave on, the path begins at its far side, one `BendFactor` over.
    wavy->SetWaveOffset(0.5f);
    EXPECT_NEAR(wavy->GetPositionAtHeight(0).x, width, 1e-3) << "it begins where it swung to";
    const auto rows = wavy->mesh->vertices.size();
    wavy->SetSegmentsPerWave(10);
    EXPECT_LT(wavy->mesh->vertices.size(), rows);

    Lay(Trace_Tile, {2}, {0.5f, 1});
    const auto trace = tile->Renderer().As<TileTraceRenderer>();
    trace->SetCornerRadius(0);
    trace->UpdateMesh();
    // Without rounding each point gives one row of two vertices.
    EXPECT_EQ(trace->mesh->vertices.size(), 2 * trace->Points.size());
}

TEST(RoundedPath, ACornerTakesAtMostHalfOfEachLeg) {
    // Half of the 0.3 leg is 0.15, less than the radius of 0.2, so the corner starts at 0.15 and
    // ends 0.15 along the next leg. Four segments make five points, seven with both ends.
    const auto path = ApplyRoundedCorners({{0, 0}, {0, 0.3f}, {1, 0.3f}}, 0.2f, 4);
    ASSERT_EQ(path.size(), 7u);
    EXPECT_NEAR(path[1].y, 0.15, 1e-6);
    EXPECT_NEAR(path[5].x, 0.15, 1e-6);
    // A full turn back leaves no room for an arc, and the point stays as it is.
    EXPECT_EQ(ApplyRoundedCorners({{0, 0}, {0, 2}, {0, 1}}, 0.2f, 4).size(), 3u) << "it folds back";
}

TEST(LongNoteHoldCut, AHoldEatsTheRibbonUpToItsEnd) {
    TestBoard board;
    auto& app = board.app;
    const auto object = SceneObject::Make("Ribbon", app.Owner());
    object->AddComponent<HitPolygon>();
    const auto ribbon = object->AddComponent<LongNoteMesh>();
    ribbon->UpdatePoints({{0, 2}, {0, 0}});
    const auto mesh = object->GetComponent<MeshRenderer>()->mesh;
    EXPECT_EQ(mesh->triangles.size(), 30u);
    // The ribbon reaches 0.8 further than the 2 between its points.
    EXPECT_NEAR(mesh->Bounds().height, 2.8, 1e-5);

    const auto cut = object->AddComponent<LongNoteHoldCut>();
    const auto held = SceneObject::Make("Held", app.Owner()), end = SceneObject::Make("End", app.Owner());
    cut->longNoteMesh = ribbon;
    cut->ObjectsToPlayAtHoldPosition = {held};
    cut->ObjectsToPlayAtHoldPositionOnDestroy = {end};
    app.Press(board.Pixels({1, 0.5f}));
    app.Step();
    EXPECT_FALSE(cut->IsHolding()) << "beside it";
    // Sliding onto the ribbon starts the hold, but the cut is made at 0.5, where the finger went
    // down, and not at 1.5.
    app.Move(board.Pixels({0, 1.5f}));
    app.Step();
    EXPECT_NEAR(ribbon->points.front().y, 0.5, 0.02) << "at the height of the press";
    EXPECT_TRUE(held->IsActive());
    // Frames are coarser than the threshold at the top.
    for (int frame = 0; frame < 9 && object; ++frame) {
        // The top has 1.5 to sink from 2 to 0.5, which takes seven steps of 0.22; nine leave some
        // to spare. The loop also ends once the ribbon is destroyed.
        object->SetPosition(object->Position() - Vector3{0, 0.22f, 0});
        app.Step();
    }
    EXPECT_FALSE(object);
    EXPECT_FALSE(held->IsActive());
    // The end effect may be off by one step at most.
    EXPECT_NEAR(end->Position().y, 0.5, 0.22);
}

}  // namespace
}  // namespace gameplay
