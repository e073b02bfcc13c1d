/*
 * Plays short songs on a test board with real tiles and follows a held tile from its length
 * through press, fill and release to its bonus. Play runs the song until the held note is due;
 * Press and Release then move a finger on the sync line and step one frame, so that the board has
 * seen it before anything is checked. Listeners on the core count completions and ticks. Tests
 * that repeat a song in a loop subscribe for each pass and end that subscription before the next.
 */
#include "gameplay/tiles/long/TileLongDefault.h"

#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

class HeldTile : public testing::Test, protected TestBoard {
protected:
    HeldTile() { UseRealTiles(); }

    // A held note and taps behind it, played until the held one is due.
    void Play(float duration = 1) {
        auto notes = Taps(8, 1 + duration);
        notes.insert(notes.begin(), Hold(1, duration));
        SetUpSong(notes);
        tile = TileOf(0).As<TileLongDefault>();
        // Counts the held tile only, so taps behind it that get hit leave the number alone.
        core->OnTileHit_Completed.Add(app.Owner(), [this](const Ref<TileBase>& done) { completed += done == tile; });
        core->OnTileHoldEvent.Add(app.Owner(), [this](const Ref<TileBase>&, Vector3) { ++ticks; });
        Start();
        RunTo(1);
    }
    // On the line, in the tile's lane.
    void Press(int finger = 0) {
        app.Press(Pixels({TileOf(0)->startX, core->syncLine->Position().y}), finger);
        app.Step();
    }
    void Release(int finger = 0) {
        app.Release(finger);
        app.Step();
    }

    Ref<TileLongDefault> tile;
    int completed = 0;
    int ticks = 0;
};

TEST_F(HeldTile, IsAsLongAsTheBoardScrollsWhileItSounds) {
    Play();
    const auto length = [&](float seconds, float scale, float contentSpeed) {
        tile->Setup(Hold(1, seconds), 0, 0, 2.7f, 4.8f, 5, scale, core->syncLine, 0, contentSpeed);
        return tile->GetSizeRender().y;
    };
    // The lengths fit seconds * speed / scale - sizeY * (contentSpeed - 1), but not less than
    // sizeY: 2 * 5 = 10; 10 - 4.8 * 0.5 = 7.6; 10 / 1.25 = 8; and 0.1 * 5 = 0.5 is raised to 4.8.
    EXPECT_FLOAT_EQ(length(2, 1, 1), 10);
    EXPECT_FLOAT_EQ(length(2, 1, 1.5f), 7.6f);
    EXPECT_FLOAT_EQ(length(2, 1.25f, 1), 8);
    EXPECT_FLOAT_EQ(length(0.1f, 1, 1), 4.8f);
}

TEST_F(HeldTile, IsFilledUpToTheFingerAndPaysAtItsEnd) {
    Play();
    Press();
    const float length = tile->GetSizeRender().y;
    float filled = 0;
    for (int i = 0; i < 20; ++i) {
        app.Step();
        // The exchange hands back the height of the frame before while it stores the new one, so
        // the fill has to grow in each single frame.
        EXPECT_GT(tile->spriteEffect->Bounds().height, std::exchange(filled, tile->spriteEffect->Bounds().height));
    }
    EXPECT_NEAR(tile->spriteEffect->Bounds().Max().y, core->syncLine->Position().y + tile->distanFillNoteWithTouch,
                0.01);
    EXPECT_EQ(completed, 0);
    app.RunSeconds(0.6);
    EXPECT_EQ(completed, 2);  // score listeners count on both
    // A begun tile height counts as a whole one: a length of 10 with tiles of 4.8 would pay 3.
    EXPECT_EQ(tile->bonus, CeilToInt(length / tile->tileSizeY));
    // The finger is still down here; the hold ends by itself once the tile is complete.
    EXPECT_FALSE(tile->IsHold());
    EXPECT_FLOAT_EQ(tile->spriteLong->color.a, 0.2f);
    const int ticked = std::exchange(ticks, 0);
    EXPECT_GE(ticked, 4);
    app.RunSeconds(0.1);
    EXPECT_EQ(ticks, 0);
}

TEST_F(HeldTile, LetGoEarlyNeitherPaysNorLoses) {
    Play(2);
    Press();
    Press(1);  // a second finger on it changes nothing
    Release(1);
    EXPECT_TRUE(tile->IsHold());
    app.RunSeconds(0.3);
    Release();
    app.RunSeconds(0.1);
    EXPECT_FLOAT_EQ(tile->spriteLong->color.a, 0.2f);
    // Pressing it again must not take the hold up anew.
    Press();
    Release();
    core->_isAutoPlay = true;  // what comes behind
    app.RunSeconds(2);
    EXPECT_EQ(completed, 0);
    EXPECT_EQ(tile->bonus, 0);
    EXPECT_TRUE(core->isPlaying);
}

// Hit boxes reach below their tiles, here over the end of the one that is held.
TEST_F(HeldTile, LeavesATapOnTheNextOneToThat) {
    const NoteList notes{Hold(1, 1, 1), Tap(2, 1), Tap(3, 2)};
    for (const auto& note : notes) note->forceLanePos = true;
    SetUpSong(notes);
    Start();
    RunTo(1);
    Press();
    app.RunSeconds(0.5);
    const auto next = TileOf(1);
    const Vector2 place = next->trans->Position().XY() - Vector2{0, 0.3f};
    // Makes sure that the two touch ranges do overlap here; otherwise the tap would prove nothing.
    ASSERT_TRUE(TileOf(0)->IsYInsideTouchableRange(WithZ(place, 0)));
    app.Tap(Pixels(place), 1);
    EXPECT_TRUE(next->isHit);
    EXPECT_TRUE(TileOf(0)->IsHold());
}

TEST_F(HeldTile, TakenAwayUnderTheFingerComesBackFresh) {
    Play();
    Press();
    app.RunSeconds(0.2);
    ASSERT_TRUE(tile->effectTouch->IsActive());
    // The song is replaced while the finger is still down, so neither the hold nor its touch
    // effect may pass over to the new tiles.
    SetUpSong({Hold(1, 1), Hold(3, 1), Hold(5, 1)});
    for (const auto& fresh : tile->Object()->Parent()->GetAllInChildren<TileLongDefault>()) {
        EXPECT_FALSE(fresh->IsHold());
        EXPECT_FALSE(fresh->effectTouch->IsActive());
    }
    ticks = 0;
    Start();
    app.RunSeconds(0.5);
    Release();
    EXPECT_EQ(ticks, 0);
}

TEST_F(HeldTile, IsMissedAsSoonAsItsHeadHasGone) {
    Play(3);
    app.RunUntil([&] { return core->isEnded; }, 600);
    EXPECT_EQ(core->lastDieTile, tile);
    // The top is still above the line when the game ends, so the miss doesn't wait for the whole
    // length to go by.
    EXPECT_GT(tile->GetYTop(), core->syncLine->Position().y);
}

TEST_F(HeldTile, TicksFollowTheSongsSpeedAndRestWithIt) {
    struct Case {
        float unit, scale;
        double wait;
    };
    // A tick comes each half note unit, divided by the song's scale: 500 ms gives 0.25 s, and
    // 0.125 s at scale 2. Units of 1 and 0 fall back to 0.2 s.
    for (const auto& [unit, scale, wait] :
         {Case{1, 1, 0.2}, Case{500, 1, 0.25}, Case{500, 2, 0.125}, Case{0, 1, 0.2}}) {
        song->noteTimeUnit = static_cast<int>(unit);
        SetUpSong({Hold(1, 4), Tap(6)}, scale);
        ticks = 0;
        auto subscription = core->OnTileHoldEvent.Add(app.Owner(), [this](const Ref<TileBase>&, Vector3) { ++ticks; });
        Start();
        RunTo(1);
        Press();
        app.RunSeconds(wait * 2.5);
        EXPECT_EQ(ticks, 2) << unit << " ms at " << scale;
        core->Pause();
        app.RunSeconds(1);
        // One tick more may come after the pause, and then no other, though a second would have
        // room for at least four.
        EXPECT_EQ(ticks, 3);
        core->Resume();
        app.RunSeconds(wait * 1.5);
        EXPECT_EQ(ticks, 4);
        Release();
        // Left in place, it would count along in the next pass and double the ticks.
        subscription.End();
        core->ReplayGame();
    }
}

TEST_F(HeldTile, ScoresAlikeAtAnyFrameRate) {
    for (const double rate : {30, 60, 144}) {
        SetUpSong({Hold(1, 4), Tap(6)}, 1.5f);  // a tick in 83 ms
        ticks = 0;
        auto subscription = core->OnTileHoldEvent.Add(app.Owner(), [this](const Ref<TileBase>&, Vector3) { ++ticks; });
        Start();
        RunTo(1, 1 / rate);
        Press();
        // 2.04 s hold 24 ticks of 83.3 ms. At 30 frames a second a tick lasts 2.5 frames; were
        // each wait rounded up to 3 frames, only 20 would fit, so the time left over has to carry
        // on into the next tick.
        for (double time = 0; time < 2.04; time += 1 / rate) app.Step(1 / rate);
        EXPECT_EQ(ticks, 24) << rate;
        Release();
        subscription.End();
        core->ReplayGame();
    }
}

}  // namespace
}  // namespace gameplay
