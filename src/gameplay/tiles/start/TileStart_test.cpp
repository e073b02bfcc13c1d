/*
 * Checks start tiles on a test board by tapping where they stand and reading the core's state.
 * StartTile loads the packaged tile and opens it with Reset; StartKinds swaps it for a small tree
 * with the class under test, so the same tap helper works for each kind. The last test uses the
 * unlock tile, which must call back and start nothing.
 */
#include "gameplay/tiles/start/TileStart.h"

#include "engine/device/Haptics.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/testing/TreeForTests.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/effects/StartNoteIdleFX.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/TileUnlockTheme.h"
#include "gameplay/tiles/start/TileStartKinds.h"

namespace gameplay {
namespace {

class StartTile : public testing::Test, protected TestBoard {
protected:
    StartTile() {
        UseRealTiles();
        SetUpSong(Taps(40));
        start = app.Instantiate<TileStart>("gameplay/tiles/TileStart");
        // The visible flag is static and may have been closed by an earlier test. Reset opens it
        // and puts the tile in lane 2.
        start->Reset();
        app.Step();
    }
    // Aims 2.4 above the tile's origin, which in the tree made by Use is the middle of the hit
    // box.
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
    // The hidden tile must take no second tap: the counts below stay at one hide and one start.
    app.Tap(Place());
    EXPECT_EQ(hidden, 1);
    EXPECT_EQ(session->CountSongStart(), before + 1);

    int hits = 0;
    core->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { ++hits; });
    for (int i = 0; i < 40; ++i) {
        // The notes are played 0.25 seconds apart from second 1, so the last of the 40 comes at
        // 10.75.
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
    // Only the core is set back by hand. The tile's flag stays closed, so the tile is shown again
    // but its tap must not start a game.
    core->isPlaying = false;
    start->ShowAtLane(1);
    app.Tap(Place());
    EXPECT_FALSE(core->isPlaying);
    int taps = 0;
    start->InitForUnlockTheme({app.Owner(), [&] { ++taps; }}, app.Owner());
    start->ToggleInteractableState(true);
    // Half a second outlasts the fade of 0.3 seconds.
    app.RunSeconds(0.5);
    EXPECT_TRUE(start->textUnlock->Object()->IsActive());
    app.Tap(Place());
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(core->isPlaying);
    // Leaving the preview is enough for the next tap to start the song, as the flag was opened
    // above.
    start->HideAdsStateUnlock();
    app.Tap(Place());
    EXPECT_TRUE(core->isPlaying);
}

class StartKinds : public StartTile {
protected:
    // In place of the packaged tile.
    void Use(const std::string& kind, const std::string& fields = "") {
        // The packaged tile must go first, or it would stand in the same lane and could take the
        // taps.
        start->Hide();
        // The fields are pasted in before "UI", so a text given for them must end with a comma.
        start = MakeTree<TileStart>(R"({ "components": [{ "is": ")" + kind + R"(", )" + fields + R"(
                "UI": "@texts", "sprite": "@lamp", "SprStart": "@word" }],
            "children": [
                { "id": "lamp", "components": [{ "is": "SpriteRenderer", "sprite": "tiles/start" },
                                               { "is": "HitBox", "size": [2.46, 4.8], "offset": [0, 2.4] }] },
                { "id": "word", "components": [{ "is": "SpriteRenderer", "sprite": "ui/star" }] },
                { "id": "texts", "position": [0, 1], "scale": 0.01,
                  "components": [{ "is": "RectTransform" }, { "is": "Canvas", "mode": "World" }],
                  "children": [{ "components": [{ "is": "Label" }] }] }] })");
        start->Reset();
        app.Step();
    }
    bool BeginsTheSong() {
        app.Tap(Place());
        return core->isPlaying && !start->Object()->IsActive();
    }
};

TEST_F(StartKinds, OneHandsItsWordToTheIdleEffect) {
    Use("TileStartCustom", R"("_startIdleFxLocalPosition": [0, 4, 0],)");
    const auto idle = app.Instantiate<StartNoteIdleFX>("gameplay/effects/start_idle");
    start->InitIdleFx(idle);
    // The base puts the effect at 2.5; a 4 shows that the kind's own field was applied afterwards.
    EXPECT_EQ(idle->Object()->LocalPosition().y, 4);
    EXPECT_FALSE(start->SprStart->IsActive());
    EXPECT_TRUE(std::ranges::any_of(idle->Object()->GetAllInChildren<ParticleSystem>(true), [](const auto& system) {
        return system->sprite == Assets::Load<Sprite>("ui/star");
    }));
    EXPECT_TRUE(BeginsTheSong());
}

TEST_F(StartKinds, OneNeverShowsItsText) {
    Use("TileStartCustomMeow");
    start->textStart->Object()->SetActive(true);
    start->HideAdsStateUnlock();
    EXPECT_FALSE(start->textStart->Object()->IsActive());
    EXPECT_TRUE(BeginsTheSong());
    // Hiding ran OnDisable, which empties SprStart for a moment; it must be back.
    EXPECT_TRUE(start->SprStart);
}

TEST_F(StartKinds, OneLowersItsTextOnceHoweverOftenItIsPlaced) {
    Use("TileStartMiau");
    const auto height = [&] { return start->UI->Object()->LocalPosition().y; };
    start->ShowAtLane(1);
    // The canvas stands at 1 in the tree. Placing it several times gives 1 - 0.5 = 0.5 and no
    // less; the offset 1 then counts from 1 again and gives 2.
    EXPECT_FLOAT_EQ(height(), 0.5f);
    start.As<TileStartMiau>()->SetUIVerticalOffset(1);
    EXPECT_FLOAT_EQ(height(), 2);
    start.As<TileStartMiau>()->ResetUIPosition();
    EXPECT_FLOAT_EQ(height(), 1);
    EXPECT_TRUE(BeginsTheSong());
}

TEST_F(StartKinds, ACharacterMakesAFaceWhenTappedAndIsItselfForTheNextRun) {
    Use("TileCharacterStart", R"("headRenderer": "@word", "bodyRenderer": "@lamp", "headNormal": "ui/star",
        "headTappedSprite": "ui/crown",)");
    const auto head = start->SprStart->GetComponent<SpriteRenderer>();
    const auto scale = head->Object()->LocalScale();
    EXPECT_TRUE(BeginsTheSong());
    EXPECT_EQ(head->sprite, Assets::Load<Sprite>("ui/crown"));
    start->Reset();
    // Shorter than the 0.3 seconds of the hit, so a squash that survived the restart would still
    // show in the scale.
    app.RunSeconds(0.1);
    EXPECT_EQ(head->sprite, Assets::Load<Sprite>("ui/star"));
    EXPECT_EQ(head->Object()->LocalScale(), scale);
}

TEST_F(StartTile, ATileThatUnlocksAThemeStandsOnTheLineAndBeginsNothing) {
    const auto tile = MakeTree<TileUnlockTheme>(R"({ "id": "it", "components": [
        { "is": "SpriteRenderer", "sprite": "tiles/start" }, { "is": "HitBox", "size": [2, 4], "offset": [0, 2] },
        { "is": "TileUnlockTheme", "sprite": "@it" }] })");
    int taps = 0;
    tile->OnTapUnlockTheme = {tile, [&] { ++taps; }};
    tile->SetLane(0);
    app.Step();
    const auto place = tile->Object()->Position().XY();
    EXPECT_FLOAT_EQ(place.x, core->GetXByLane(0));
    EXPECT_NEAR(place.y + tile->sprite->Bounds().height / 2, core->perfectLine->Position().y, 1e-3);
    app.Tap(Pixels(place + Vector2{0, 2}));
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(core->isPlaying);
}

}  // namespace
}  // namespace gameplay
