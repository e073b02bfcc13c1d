/*
 * Checks flicks at two levels. A table feeds the bare detector with ways around its limits of
 * length and angle, and a fixture plays a short song on a test board and throws its first tile
 * with a simulated finger. The board tests tell a wrong move by the song ending, and a harmless
 * one by it still playing.
 */
#include "gameplay/tiles/flick/TileFlick.h"

#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

TEST(Swipe, IsJudgedOnceItIsLongEnough) {
    using enum SwipeResult;
    // The detector below needs 50 pixels and allows 90 degrees. So {50, 0} still passes for up,
    // exactly at the limit, while {-40, 40} is about 57 long and 45 degrees off left.
    const struct {
        int velocity;
        Vector2 way;
        SwipeResult result;
    } cases[] = {
        {98, {0, 50}, Success},   {98, {0, 49}, InProgress},      {98, {0, -49}, InProgress},
        {98, {50, 0}, Success},   {98, {50, -1}, WrongDirection}, {98, {0, -50}, WrongDirection},
        {96, {0, -50}, Success},  {97, {-40, 40}, Success},       {97, {40, 40}, WrongDirection},
        {99, {40, -40}, Success}, {99, {-50, 0}, WrongDirection}, {100, {0, 50}, Success},
    };
    for (const auto& [velocity, way, result] : cases) {
        NoteData note;
        note.velocity = velocity;
        SwipeDetector detector(1, 90, nullptr);
        const PointerEvent drag{.press = {.screen = {300, 400}}, .now = {.screen = Vector2{300, 400} + way}};
        EXPECT_FALSE(detector.IsCurrentlyDragging());
        EXPECT_EQ(detector.ProcessDrag(drag, GetNoteDirection(note)), InProgress) << "the first one only starts it";
        EXPECT_TRUE(detector.IsCurrentlyDragging());
        EXPECT_EQ(detector.FlickStartScreenPosition(), drag.press.screen);
        EXPECT_EQ(detector.ProcessDrag(drag, GetNoteDirection(note)), result)
            << velocity << ": " << way.x << ", " << way.y;
    }
}

class Flicks : public testing::Test, protected TestBoard {
protected:
    // Upwards, on its line.
    Flicks() {
        UseRealTiles();
        auto note = MakeNote(NoteDataType::Single_Flick, 1, 1);
        note->velocity = 98;
        SetUpSong({note, Tap(1.25f)});
        Start();
        RunTo(1);
        // The tile is fetched only once the song has run to its note.
        tile = TileOf(0);
        place = Pixels(tile->trans->Position().XY() + Vector2{0, 2.4f});
    }
    void Throw(Vector2 way, int finger = 0) {
        app.Press(place, finger);
        app.Step();
        // Without a way no move is sent, so the tile gets a press and a release only, which is a
        // tap.
        if (way != Vector2::Zero) app.Move(place + way, finger);
        app.Step();
        app.Release(finger);
        app.Step();
    }

    Ref<TileBase> tile;
    Vector2 place;
};

TEST_F(Flicks, CountOnceTheyAreThrown) {
    Throw({0, 30});  // not far enough, and harmless
    EXPECT_FALSE(tile->isHit);
    Throw({0, 60});
    EXPECT_TRUE(tile->isHit);
    // Downwards would be wrong for this arrow, but OnDrag leaves a hit tile before it judges
    // anything.
    Throw({0, -60});  // it is done
    EXPECT_TRUE(core->isPlaying);
}

TEST_F(Flicks, TapsAreWrong) {
    Throw({});
    EXPECT_TRUE(core->isEnded);
    EXPECT_FALSE(tile->isHit);
}

TEST_F(Flicks, OtherWaysAreWrong) {
    // About 170 degrees away from up, and longer than the least distance.
    Throw({10, -60});
    EXPECT_TRUE(core->isEnded);
}

TEST_F(Flicks, WhileTheBoardIsLockedNothingHappens) {
    core->lockTap = true;
    // A tap and a good throw: the first would end the song and the second would hit, were the
    // board not locked.
    Throw({});
    Throw({0, 60});
    EXPECT_TRUE(core->isPlaying);
    EXPECT_FALSE(tile->isHit);
}

}  // namespace
}  // namespace gameplay
