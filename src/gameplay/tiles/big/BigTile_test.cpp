/*
 * Plays a short song on a board with real tiles, where a big tile of three taps is followed by
 * single ones. The fixture starts the song and counts completions; the tests move the time on and
 * tap, either at the line or on the tile itself.
 */
#include "gameplay/tiles/big/BigTile.h"

#include "engine/draw/WorldText.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

class BigTiles : public testing::Test, protected TestBoard {
protected:
    BigTiles() {
        UseRealTiles();
        core->Object()->AddComponent<NoteHitPrecisionLogic>();
        auto note = MakeNote(NoteDataType::Big_Tile, 1, 1, 0.75f);
        note->forceLanePos = true;
        note->numberOfTap = 3;
        // The big note starts at 1 and lasts 0.75, so the next tile begins just where it ends.
        SetUpSong({note, Tap(1.75f), Tap(3)});
        core->OnTileHit_Completed.Add(app.Owner(), [this](auto&) { ++completed; });
        Start();
        tile = TileOf(0).As<BigTile>();
    }
    // On the line, whatever lies there.
    void TapLine(float x) { app.Tap(Pixels({x, core->syncLine->Position().y})); }
    std::string Number() const { return tile->textTapCount->Text(); }

    Ref<BigTile> tile;
    int completed = 0;
};

TEST_F(BigTiles, TapsInTimeFillItWithTheGradeOfTheFirst) {
    EXPECT_NEAR(tile->trans->Position().x, (core->GetXByLane(1) + core->GetXByLane(2)) / 2, 0.001f);
    EXPECT_EQ(Number(), "3");
    // The tile reaches one lane's width to each side of its middle, so 0.9 of it is still inside.
    const float edge = core->tileSizeX * 0.9f;  // far out
    float fill = 0;
    EXPECT_FALSE(core->IsItBigTile());
    for (int i = 0; i < 3; ++i) {
        // The taps fall at 1, 1.1875 and 1.375, on alternate sides.
        RunTo(1 + 0.1875f * static_cast<float>(i));
        TapLine(tile->trans->Position().x + (i % 2 ? edge : -edge));
        EXPECT_EQ(Number(), std::to_string(2 - i));
        EXPECT_GT(tile->fillSprite->size.y, std::exchange(fill, tile->fillSprite->size.y));
    }
    EXPECT_FLOAT_EQ(fill, tile->ContentSize().y);
    EXPECT_TRUE(core->IsItBigTile());
    EXPECT_EQ(Counter::perfect, 3);
    EXPECT_EQ(completed, 3);
    RunTo(1.75f);
    Touch(TileOf(1));  // which it leaves alone
    EXPECT_TRUE(TileOf(1)->isHit);
    EXPECT_TRUE(core->isPlaying);
}

TEST_F(BigTiles, ASlowHandFinishesItWhileItSounds) {
    for (const float time : {1.0f, 1.3f, 1.6f}) {
        RunTo(time);
        TapLine(tile->trans->Position().x);
    }
    EXPECT_EQ(Number(), "0");
}

TEST_F(BigTiles, FurtherTapsCountAndRefusedOnesDoNot) {
    RunTo(0.95f);
    // One more than the tile asks for: the number stops at 0, yet the fourth is completed, too.
    for (int i = 0; i < 4; ++i) Touch(tile);
    EXPECT_EQ(Number(), "0");
    EXPECT_EQ(completed, 4);
    // An ended game refuses the tap, so the count of completions stays at 4.
    core->isEnded = true;
    Touch(tile);
    EXPECT_EQ(completed, 4);
    EXPECT_TRUE(tile->isHit);  // still
}

}  // namespace
}  // namespace gameplay
