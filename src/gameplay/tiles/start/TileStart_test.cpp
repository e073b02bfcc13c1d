#include "gameplay/tiles/start/TileStart.h"

#include "engine/device/Haptics.h"
#include "engine/ui/Label.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

class StartTile : public testing::Test, protected TestBoard {
protected:
    StartTile() {
        UseRealTiles();
        SetUpSong(Taps(40));
        start = app.Instantiate<TileStart>("gameplay/tiles/TileStart");
        start->Reset();
        app.Step();
    }
    Vector2 Place() const { return Pixels(start->Object()->Position().XY() + Vector2{0, 2.4f}); }

    Ref<TileStart> start;
};

TEST_F(StartTile, ATapBeginsTheSongAndItsLampsArePlayed) {
    const auto session = player::GlobalService::Instance();
    const int before = session->CountSongStart();
    int hidden = 0;
    TileStart::onStartNormal.Add(app.Owner(), [&] { ++hidden; });
    app.Tap(Place());
    EXPECT_TRUE(core->isPlaying);
    EXPECT_FALSE(start->Object()->IsActive());
    EXPECT_FALSE(start->CheckConditionToStart());
    app.Tap(Place());
    EXPECT_EQ(hidden, 1);
    EXPECT_EQ(session->CountSongStart(), before + 1);

    int hits = 0;
    core->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { ++hits; });
    for (int i = 0; i < 40; ++i) {
        RunTo(1 + 0.25f * static_cast<float>(i));
        Touch(TileOf(i));
    }
    EXPECT_EQ(hits, 40);
    EXPECT_FALSE(core->isEnded);

    start->Reset();  // for another run
    EXPECT_TRUE(start->Object()->IsActive());
}

TEST_F(StartTile, WaitsWhileTheOpeningRunsAndWhenItStandsForATheme) {
    app.Tap(Place());
    core->isPlaying = false;
    start->ShowAtLane(1);
    app.Tap(Place());
    EXPECT_FALSE(core->isPlaying);
    int taps = 0;
    start->InitForUnlockTheme({app.Owner(), [&] { ++taps; }}, app.Owner());
    start->ToggleInteractableState(true);
    app.RunSeconds(0.5);
    EXPECT_TRUE(start->textUnlock->Object()->IsActive());
    app.Tap(Place());
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(core->isPlaying);
    start->HideAdsStateUnlock();
    app.Tap(Place());
    EXPECT_TRUE(core->isPlaying);
}

}  // namespace
}  // namespace gameplay
