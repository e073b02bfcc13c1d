/*
 * Checks slides in three layers: the ribbon's mesh by itself, the renderer that builds it late in
 * a frame, and the whole tile on a test board with fingers and a running song. The Slides fixture
 * puts a slide at second 1, runs the song up to it and counts completed hits. Most of its tests
 * then press where the ribbon crosses the sync line and move, rest or lift the finger.
 */
#include "gameplay/tiles/slide/SlideTile.h"

#include "app/MessageBus.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/HitBox.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/slide/SlideTileRenderer.h"

namespace gameplay {
namespace {

TEST(LineMesh, ShowsAPartAndKeepsTheFormOfItsEnds) {
    LineMesh ribbon;
    const auto mesh = ribbon.mesh = Mesh::Make();
    // A single point has no direction and makes no piece, so the mesh must stay empty.
    ribbon.points = {{0, 0}};
    ribbon.BuildBetween(0, 9);
    EXPECT_TRUE(mesh->triangles.empty());

    const auto texture = Texture::Make(Picture(10, 400));  // four units high
    ribbon.sprite = Sprite::Make(texture, {}, {.bottom = 100, .top = 100});
    ribbon.points = {{0, 0}, {0, 2}, {4, 10}};
    ribbon.width = 2;
    ribbon.BuildBetween(1, 6);
    // Height 6 is halfway up the piece from (0, 2) to (4, 10), so the cut falls at x 2. With a
    // width of 2 the right edge is then at 3.
    EXPECT_EQ(ribbon.meshPoints, (std::vector<Vector2>{{0, 1}, {0, 2}, {2, 6}}));
    EXPECT_EQ(mesh->vertices.back(), (Vector3{3, 6, 0}));
    // Two pieces, each of two triangles with three indices.
    EXPECT_EQ(mesh->triangles.size(), 12u);
    // The part begins one unit up a picture of four, hence 0.25: cutting the foot off does not
    // move the picture along the ribbon.
    EXPECT_FLOAT_EQ(mesh->uvs.front().y, 0.25f);
    ribbon.BuildBetween(0, 99);
    EXPECT_EQ(ribbon.meshPoints.back(), (Vector2{4, 10}));
    EXPECT_FLOAT_EQ(mesh->uvs[mesh->uvs.size() - 3].y, 0.75f);  // a unit below its end, as in the picture

    ribbon.pointColors = {Color::Red, Color::White, Color::Black};
    // Past the last of three colours the last one holds. With repeat, 7 wraps round to 1, the
    // second colour.
    EXPECT_EQ(ribbon.GetColorByIndex(7), Color::Black);
    ribbon.repeat = true;
    EXPECT_EQ(ribbon.GetColorByIndex(7), Color::White);
}

TEST(LineMesh, IsCutAtItsLimitAndShowsThePicturesTopInTheEndZone) {
    LineMesh ribbon;
    ribbon.points = {{0, 0}, {0, 4}, {4, 8}};
    ribbon.width = 2;
    ribbon.limitY = 5;
    ribbon.offsetY = 2;
    ribbon.uvOffsetY = 0.5f;
    ribbon.limitBottomY = 1;
    ribbon.limitTopY = 0.5f;
    // Takes the left vertex of each row and adds 1, half the width, so that the text shows the
    // middle of the ribbon with its height and v.
    const auto rows = [&] {
        std::string text;
        for (std::size_t i = 0; i < ribbon.mesh->vertices.size(); i += 2)
            text += Format("{0},{1}:{2} ", ribbon.mesh->vertices[i].x + 1, ribbon.mesh->vertices[i].y,
                           ribbon.mesh->uvs[i].y);
        return text;
    };
    ribbon.Build();
    // The limit of 5 cuts the slanted piece at (1, 5). The end zone starts 2 below it, at 3, and
    // there v climbs from 0.5 to 1, passing 0.75 at the bend, which has two rows.
    EXPECT_EQ(rows(), "0,0:0 0,3:0.5 0,4:0.75 0,4:0.75 1,5:1 ");
    EXPECT_EQ(ribbon.endPosition, (Vector2{1, 5}));
    // These points leave out 1 at the bottom and 0.5 at the top, so they run from height 1 to 4.5.
    EXPECT_EQ(ribbon.limitedPoints, (std::vector<Vector2>{{0, 1}, {0, 4}, {0.5f, 4.5f}}));
    ribbon.Build2();
    // Build2 lays no end zone: v reaches 0.5 at the bend and stays there.
    EXPECT_EQ(rows(), "0,0:0 0,4:0.5 1,5:0.5 ");
    ribbon.points.resize(1);
    ribbon.Build();
    EXPECT_EQ(ribbon.mesh->triangles.size(), 12u) << "one point leaves the mesh alone";
    ribbon.points.clear();
    ribbon.Build();
    EXPECT_EQ(rows(), "");

    RectMesh rectangle;
    rectangle.Build();
    EXPECT_EQ(rectangle.mesh->Bounds(), (Rect{-5, -5, 10, 10}));
}

TEST(SlideTileRenderer, BuildsAZigZagLateInTheFrame) {
    TestApp app;
    const auto ribbon = app.Owner()->AddComponent<SlideTileRenderer>();
    ribbon->roundSegment = true;
    ribbon->Init({0, 0}, {2, 0}, {1, 8.5f}, 4);
    ribbon->Build(false);
    // Build has only set the flag; the points appear with the late step of the next frame.
    EXPECT_TRUE(ribbon->points().empty());
    app.Step();
    EXPECT_EQ(ribbon->points(), (std::vector<Vector2>{{0, 0}, {2, 4}, {0, 8}})) << "without its last half unit";
    // The middle runs from x 0 to 2, the ribbon adds a width of 1, and the outline 0.15 more.
    EXPECT_FLOAT_EQ(app.Owner()->FindChild("Stroke")->GetComponent<MeshRenderer>()->LocalBounds().width, 3.15f);
    ribbon->InitWithPoints({{0, 0}, {0, 2}, {2, 4}, {2, 9}}, {1, 3});
    ribbon->Build(true);
    app.Step();
    // Height 3 is halfway between (0, 2) and (2, 4), so the end lies at x 1.
    EXPECT_EQ(ribbon->EndPosition(), (Vector2{1, 3}));
}

class Slides : public testing::Test, protected TestBoard {
protected:
    Slides() { UseRealTiles(); }

    // Makes a slide with one piece for each entry of lanes, all of the same length. The lists are
    // sized before lanes is moved into the note, since it is empty afterwards.
    static Shared<NoteData> Slide(int lane, std::vector<int> lanes, float part = 0.5f) {
        auto note = MakeNote(NoteDataType::Slide, 1, lane, part * static_cast<float>(lanes.size()));
        note->forceLanePos = true;
        note->segmentMidi.assign(lanes.size(), RoundToInt(part * 960));
        note->segmentDurationScaled.assign(lanes.size(), part);
        note->segmentLane = std::move(lanes);
        return note;
    }
    // Sets up a fresh board each time, so slide always means the latest one, while completed keeps
    // counting. The counter is attached before the song starts.
    void Play(const Shared<NoteData>& note) {
        SetUpSong({note, Tap(3)});
        core->OnTileHit_Completed.Add(app.Owner(), [this](auto&) { ++completed; });
        Start();
        slide = TileOf(0).As<SlideTile>();
        RunTo(1);
    }
    // Presses what lies on the line, and follows it there.
    void Press(int finger = 0) { app.Press(OnLine(), finger); }
    // The ribbon moves on with every step, so the finger is placed anew before each one. Only the
    // song's clock ends the loop, so the song must be running.
    void Follow(float until) {
        while (core->elapsedTime < until) {
            app.Move(OnLine());
            app.Step();
        }
    }
    Vector2 OnLine() const {
        const float y = core->syncLine->Position().y;
        return Pixels({slide->GetPosXByY(y), y});
    }

    Ref<SlideTile> slide;
    int completed = 0;
};

TEST_F(Slides, AFingerDrawnToTheRingCompletesThem) {
    Play(Slide(0, {2, 3}));
    Press();
    Follow(1.5f);
    EXPECT_TRUE(slide->isHit);
    // The sum is 13.25 of 19.2 units, about 0.69. In it, 9.6 is what passes in half a second, and
    // 1.25 is how far the filling runs ahead of the finger.
    EXPECT_NEAR(slide->progress, (2.4f + 1.25f + 9.6f) / 19.2f, 0.05f);
    EXPECT_EQ(completed, 0);
    app.Tap(OnLine(), 1);  // a second finger changes nothing
    EXPECT_EQ(completed, 0);
    Follow(1.9f);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(slide->bonus, 4);  // lamps long
    // The slide was counted when it was complete, so lifting the finger now must not count it
    // again.
    app.Release();
    app.Step();
    EXPECT_EQ(completed, 1);
    EXPECT_TRUE(core->isPlaying);
}

TEST_F(Slides, LeavingThemEndsThemEarly) {
    // The ribbon crosses from lane 0 to lane 3 within half a second. A resting finger is still
    // close enough after 0.1 seconds, but far off it at the end.
    Play(Slide(0, {3, 3}));
    Press();
    app.RunSeconds(0.1);
    EXPECT_EQ(completed, 0);
    app.RunSeconds(0.4);  // the finger rests while the ribbon goes its way
    EXPECT_EQ(completed, 1);
    EXPECT_LT(slide->progress, 0.9f);
    EXPECT_TRUE(core->isPlaying);
}

TEST_F(Slides, OnlyTheirLowerEndCanBePressed) {
    Play(Slide(1, {1, 1}));
    const float x = slide->GetPosXByY(0);
    // The ribbon stays in lane 1, so the same x lies on it at both heights and only the height
    // decides: 6 units above the foot is refused, 2 is taken.
    app.Tap(Pixels({x, slide->trans->Position().y + 6}));
    EXPECT_FALSE(slide->isHit);
    app.Tap(Pixels({x, slide->trans->Position().y + 2}));
    EXPECT_TRUE(slide->isHit);
    // A tap also lifts the finger, which ends the slide at once, and it still counts.
    EXPECT_EQ(completed, 1);
}

TEST_F(Slides, LeaveTheirNeighboursToAnotherFinger) {
    auto beside = Tap(1, 2);
    beside->forceLanePos = true;
    SetUpSong({Slide(1, {1, 1}), beside, Tap(3)});
    Start();
    RunTo(1);
    const float line = core->syncLine->Position().y;
    // Lane 2 is beside the ribbon in lane 1 too, but a tile of its own lies there and takes this
    // finger.
    app.Press(Pixels({core->GetXByLane(2), line}), 0);
    app.Press(Pixels({core->GetXByLane(0), line}), 1);  // beside the ribbon, on which nothing else lies
    app.Step();
    EXPECT_TRUE(TileOf(0)->isHit);
    EXPECT_TRUE(TileOf(1)->isHit);
    EXPECT_TRUE(core->isPlaying);
}

TEST_F(Slides, LeadWhereTheChartSays) {
    // Gives the lanes at foot, middle and ring as fractions. With two equal pieces the middle is
    // where they meet.
    const auto lanesOf = [this](const Shared<NoteData>& note) {
        Play(note);
        const auto at = [&](float y) {
            return (slide->GetPosXByY(slide->trans->Position().y + y) - core->GetXByLane(0)) / core->tileSizeX;
        };
        return std::array{at(0), at(slide->roundLength / 2), at(slide->roundLength)};
    };
    const auto expect = [](const std::array<float, 3>& lanes, const std::array<float, 3>& expected) {
        for (int i = 0; i < 3; ++i) EXPECT_NEAR(lanes[i], expected[i], 0.01f);
    };
    expect(lanesOf(Slide(1, {3, 0})), {1, 3, 0});
    expect(lanesOf(Slide(2, {0, 0}, 0.24f)), {2, 0.5f, 0});  // too short for whole lanes
    auto damaged = Slide(1, {3, 0});
    damaged->segmentDurationScaled.pop_back();
    // The second piece has lost its duration, so only the first is laid and the ribbon stays in
    // lane 3. Without any lanes it goes straight up from its own.
    expect(lanesOf(damaged), {1, 3, 3});
    damaged->segmentLane.clear();
    expect(lanesOf(damaged), {1, 1, 1});
}

TEST_F(Slides, TakeAnotherLaneAndLengthWhenTheBoardIsLaidOutAnew) {
    Play(Slide(2, {1, 2}));
    EXPECT_EQ(slide->GetLastArrowOfFirstSegIdx(), 1);
    slide->UpdateLanePos(0, core->GetXByLane(0));
    slide->SetNewLength(12);
    slide->Refresh();
    EXPECT_FLOAT_EQ(slide->GetYTop(), slide->trans->Position().y + 12);
    EXPECT_FLOAT_EQ(slide->GetSizeRender().y, 12);
    EXPECT_EQ(slide->lane, 0);
}

TEST_F(Slides, CanBeJudgedMoreStrictlyWhenTheyAreLeft) {
    Play(Slide(0, {2, 3}));
    EXPECT_FALSE(slide->CheckWrong({})) << "nobody has pressed it";
    Press();
    Follow(1.4f);
    // Under way and well past a quarter of 8 units, so it is wrong. With the delay above 0 that is
    // only an answer; at 0 the same call ends the run.
    EXPECT_TRUE(slide->CheckWrong({}));
    EXPECT_TRUE(core->isPlaying);
    slide->delayForEnd = 0;
    EXPECT_TRUE(slide->CheckWrong({}));
    EXPECT_TRUE(core->isEnded);
}

TEST_F(Slides, ArrowsBurstInTurnAndTheIconFollowsTheMood) {
    SetUpSong({Slide(0, {2}, 1.5f), Tap(3)});
    // Taken before Start, so that icons and mood are in place when the song begins. It hides the
    // fixture's slide, which is not set here.
    const auto slide = TileOf(0).As<SlideTile>();
    // One and a half seconds make 28.8 units. Pieces of 8 start at 0, 8, 16 and 24, so the last
    // begins between the two heights tried here.
    EXPECT_TRUE(slide->ShouldDead(slide->trans->Position() + Vector3{0, 23, 0}));
    EXPECT_FALSE(slide->ShouldDead(slide->trans->Position() + Vector3{0, 25, 0}));
    slide->useMoodChange = true;
    slide->iconSprite = slide->firstArrow->GetComponent<SpriteRenderer>();
    for (const char* name : {"ui/star", "ui/coin", "ui/crown"})
        slide->moodChangeFirstIcon.push_back(Assets::Load<Sprite>(name));
    // Mood 2 maps to icon 1 in mapIndexForIcon, which is the coin.
    slide->OnMoodChange({app::MessageBusType::MoodChange, 2});
    core->_isAutoPlay = true;
    Start();
    std::string bursts;
    app.RunUntil([&] {
        // Each number is noted once, when its burst is first seen alive, so the text gives the
        // order in which they began.
        for (const char number : {'0', '1', '2'})
            if (slide->particles[number - '0']->IsAlive() && bursts.find(number) == bursts.npos) bursts += number;
        return slide->progress >= slide->MaxPercent();
    });
    EXPECT_EQ(bursts, "012");
    EXPECT_EQ(slide->iconSprite->sprite, slide->moodChangeFirstIcon[1]);
    slide->ChangeBgMainSprite(7);
    EXPECT_EQ(slide->iconSprite->sprite, slide->moodChangeFirstIcon[1]) << "there is no fourth icon";
}

}  // namespace
}  // namespace gameplay
