/*
 * Plays short songs on a test board and checks how tiles that span it take input, and how they
 * burst, dissolve or leave the line. In the fixture, Begin puts one such note in front of two
 * taps, RunTo moves the song on, and presses at the line's height stand for the player; two
 * counters gather what the core reports. Two cases do without the fixture: one opens a whole song
 * scene, the other builds a bare tree with a dissolving sprite.
 */
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/testing/TreeForTests.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/GameplayTapEffectController.h"
#include "gameplay/effects/rapid/SpamNoteCameraShake.h"
#include "gameplay/effects/rapid/SpamNoteVisualHandler.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/wide/DissolveEffect.h"
#include "gameplay/tiles/wide/TileAllLaneFlick.h"
#include "gameplay/tiles/wide/TileAllLaneStrong.h"
#include "gameplay/tiles/wide/TileSpam.h"

namespace gameplay {
namespace {

using enum NoteDataType;

class WideTiles : public testing::Test, protected TestBoard {
protected:
    WideTiles() {
        app::MessageBus::Instance()->Initialize();
        app::Singleton::FeatureConfig()->SpamNote.Set(true, {.SpamAmount = 2});
        UseRealTiles();
        core->Object()->AddComponent<NoteHitPrecisionLogic>();
        effects = app.Instantiate<GameplayTapEffectController>("gameplay/tap_effects");
        // Hits and completions are counted apart, since a rapid tile takes many hits and completes
        // once.
        core->OnTileHit_PointerDown.Add(app.Owner(), [this](const Ref<TileBase>&, Vector3) { ++hits; });
        core->OnTileHit_Completed.Add(app.Owner(), [this](const Ref<TileBase>&) { ++completed; });
    }
    // Due at 1 s.
    Ref<TileBase> Begin(NoteDataType type, float duration = 0, int velocity = 70, float scale = 1) {
        const auto note = MakeNote(type, 1, 1, duration);
        note->forceLanePos = true;
        note->velocity = velocity;
        // The first tap after the tile falls due 0.75 s after the note's end, and the cases stop
        // short of it, because a missed tap would end the run. For a note of 2 s it is due at 3.75
        // s, and the latest stop is 3.6 s.
        SetUpSong({note, Tap(duration + 1.75f), Tap(duration + 4)}, scale);
        Start();
        // Cleared for each song, so that a case which begins several can expect the same counts
        // every round.
        hits = completed = 0;
        return TileOf(0);
    }
    Vector2 OnLine(int lane) const { return Pixels({core->GetXByLane(lane), core->syncLine->Position().y}); }
    std::size_t EffectsShown() const { return effects->Object()->GetAllInChildren<GamePlayTapEffect>().size(); }

    Ref<GameplayTapEffectController> effects;
    int hits = 0, completed = 0;
};

TEST_F(WideTiles, TheStrongOneIsTappedOnAnyString) {
    int announced = 0;
    app::MessageBus::Subscribe(app::MessageBusType::AllLaneStrongHit, {app.Owner(), [&](const app::Message& message) {
                                                                           announced += message.data.Get<int>(0);
                                                                       }});
    // The note lies in lane 1; the taps go to the two outermost lanes, which shows that its own
    // lane doesn't matter.
    for (const int lane : {0, 3}) {
        const auto tile = Begin(All_Lane_Strong);
        EXPECT_NEAR(tile->sprite->Bounds().Center().x, 0, 1e-4);
        EXPECT_EQ(tile->sprite->color.a, 1);
        RunTo(1);
        app.Tap(OnLine(lane));
        EXPECT_EQ(completed, 1);
        EXPECT_EQ(EffectsShown(), 1u);
        RunTo(1.6f);
        EXPECT_EQ(EffectsShown(), 0u);
        core->Stop();
    }
    // The sum over both rounds, so each hit must have added 1.
    EXPECT_EQ(announced, 2);
}

TEST_F(WideTiles, TheFlickShowsItsWayAndDissolvesWhenThrown) {
    // The note's velocity chooses the way of the throw: 97 is to the left, 98 is up. The tile
    // hands it to the material as two floats.
    for (const auto& [velocity, way] : {std::pair{97, Vector2{-1, 0}}, {98, Vector2{0, 1}}}) {
        const auto tile = Begin(All_Lane_Flick, 0, velocity);
        const auto& material = tile->sprite->material;
        EXPECT_EQ((Vector2{material->GetFloat("_WayX"), material->GetFloat("_WayY")}), way);
        EXPECT_EQ(material->GetFloat("_CutOffAmount"), 0);
        EXPECT_EQ(tile->Object()->FindChild("Arrows")->GetAllInChildren<SpriteRenderer>().size(), 4u);
        RunTo(0.95f);
        // The press comes 0.05 s before the note is due. A step after the press and another after
        // the move give the game a frame to see each before the finger lifts.
        app.Press(OnLine(3));
        app.Step();
        app.Move(OnLine(3) + way * 30);
        app.Step();
        app.Release();
        EXPECT_EQ(completed, 1);
        EXPECT_EQ(EffectsShown(), 1u);
        RunTo(1.25f);
        EXPECT_EQ(material->GetFloat("_CutOffAmount"), 1);
        // The sprite stays opaque: the cut-off in the material makes it vanish, not its alpha.
        EXPECT_EQ(tile->sprite->color.a, 1);
        RunTo(1.6f);
        EXPECT_EQ(EffectsShown(), 0u);
        core->Stop();
    }
}

// Runs at normal and at one and a half times the speed with the same times and counts, since the
// tile's taps and duration are reckoned in seconds of the song.
TEST_F(WideTiles, TheRapidOneStandsOnTheLineForItsNoteAtAnySpeed) {
    for (const float scale : {1.f, 1.5f}) {
        const auto tile = Begin(Spam, 2, 70, scale).As<TileSpam>();
        const auto board = tile->Object()->Parent();
        EXPECT_EQ(tile->TapsLeft(), 14);
        RunTo(0.82f);
        app.Tap(OnLine(0));
        EXPECT_EQ(hits, 0) << "it has not stopped yet";
        RunTo(1.5f);
        // The taps go round the lanes 0, 1, 2, 3, 0. Five of the 14 are used up, which leaves 9.
        for (int tap = 0; tap < 5; ++tap) app.Tap(OnLine(tap % 4));
        EXPECT_EQ(hits, 5);
        EXPECT_EQ(tile->TapsLeft(), 9);
        EXPECT_GT(tile->Object()->FindChild("Heart")->LocalScale().x, 1);
        RunTo(2.6f);
        // At 2.6 s, long after it was due, it still stands 2.4 units below the line, so it no
        // longer scrolls.
        EXPECT_NEAR(tile->trans->Position().y + 2.4, core->syncLine->Position().y, 1e-3);
        RunTo(2.8f);
        // The note would last until 3 s, but the tile ends earlier by its cutoff. It counts as hit
        // although 9 taps were left.
        EXPECT_TRUE(tile->isHit && !tile->IsInTapPhase());
        RunTo(3.6f);
        EXPECT_EQ(completed, 1);
        EXPECT_EQ(tile->Object()->Parent(), board);
        core->Stop();
    }
}

TEST_F(WideTiles, TheRapidOneLeavesTheCameraWithTheBoardAndAfterALoss) {
    auto tile = Begin(Spam, 2).As<TileSpam>();
    const auto board = tile->Object()->Parent();
    RunTo(1.5f);
    core->Stop();
    // Stopping in the middle of the tap phase must undo what the phase changed: both the parent
    // and the sorting order.
    EXPECT_EQ(tile->Object()->Parent(), board);
    EXPECT_EQ(tile->sprite->sortingOrder, 0);

    tile = Begin(Spam, 2).As<TileSpam>();
    RunTo(1.1f);
    // The run is lost through a wrong click on the tap after the rapid tile, while the rapid one
    // stands on the line.
    core->LoseClickWrong(TileOf(1), {});
    EXPECT_EQ(tile->trans->Position().y, tile->startY);
    core->Continue();
    Touch(tile);
    EXPECT_TRUE(core->isPlaying && tile->IsInTapPhase()) << "the board waits for this very tile";
}

// The tap due at 1 s is never touched and ends the run, yet the rapid tile behind it reaches the
// line. After the continue it must start afresh at its own time, 1.25 s.
TEST_F(WideTiles, TheRapidOneComesAgainWhenTheTileBeforeItWasMissed) {
    SetUpSong({Tap(1), MakeNote(Spam, 1.25f, 1, 2), Tap(5)});
    Start();
    const auto missed = TileOf(0);
    const auto rapid = TileOf(1).As<TileSpam>();
    RunTo(3);
    ASSERT_TRUE(core->isEnded && rapid->startY < core->syncLine->Position().y) << "it had come to the line";

    // As the loss takes board and clock back.
    const float way = missed->trans->Position().y + core->tileSizeY / 2 - core->syncLine->Position().y;
    // The distance is the missed tile's middle less the line's height: with the middle at 2 and
    // the line at 10 it is -8, which brings the line back onto the tile. The clock is then set by
    // the same tile, before the run continues.
    core->trans->SetPosition(core->trans->Position().XY() + Vector2{0, way});
    core->ReCaculateSync(missed);
    core->Continue();
    Touch(missed);
    RunTo(1.1f);
    ASSERT_TRUE(core->isPlaying);
    // Checked on both sides of 1.25 s, so a phase left over from before the loss would show at 1.1
    // s.
    EXPECT_FALSE(rapid->IsInTapPhase());
    RunTo(1.3f);
    EXPECT_TRUE(rapid->IsInTapPhase());
}

TEST_F(WideTiles, TheRapidOnePlaysItselfAndShakesUnderItsFlag) {
    app::Singleton::FeatureConfig()->CameraShake.Set(true);
    const auto shake = SceneObject::Make("Shake", core->trans)->AddComponent<SpamNoteCameraShake>();
    core->_isAutoPlay = true;
    Begin(Spam, 2);
    RunTo(2);
    EXPECT_NE(shake->Object()->LocalPosition(), Vector3::Zero);
    RunTo(3.5f);
    // One tap of tolerance, as the automatic taps fall on frames.
    EXPECT_NEAR(hits, 14, 1);
    EXPECT_EQ(shake->Object()->LocalPosition(), Vector3::Zero);
    core->Stop();

    // Without a time unit no number of taps can be worked out. The tile must still be playable and
    // end with a single hit.
    song->noteTimeUnit = 0;
    Begin(Spam, 2);
    RunTo(3.5f);
    EXPECT_EQ(hits, 1) << "without a unit it asks for no taps";
}

TEST(RapidTile, LeavesTheLineWhenTheSongBeginsAgain) {
    SongScene scene("maple-leaf-rag");
    ASSERT_TRUE(scene.Open());
    scene.app.RunSeconds(1.2);
    scene.TapStartTile();
    Ref<TileSpam> tile;
    // Gives up after 7200 frames, two minutes at 60 frames a second. The cast yields null while
    // the next tile is of another kind, so the loop goes on until a rapid one is in its tap phase.
    for (int frame = 0; frame < 60 * 120 && !(tile && tile->IsInTapPhase()); ++frame) {
        scene.player->Frame();
        tile = scene.core->NextTile().As<TileSpam>();
    }
    ASSERT_TRUE(tile);
    const auto scope = scene.play->Object()->GetInParents<LifetimeScope>();
    // The signal is fired on the bus of the scene's own scope, where the tile listens.
    scope->GetContainer()->Resolve<app::SignalBus>()->Fire(app::ReplaySignal());
    EXPECT_FALSE(tile->IsInTapPhase());
    EXPECT_NE(tile->Object()->Parent(), scene.core->trans);
}

// With a delay of 0.2 s nothing has begun at 0.1 s, it is under way at 0.4 s, and it is complete
// by 0.9 s. The reversal has to end both the amount and the state.
TEST(DissolveEffect, CanBeginByItselfAndBeTakenBack) {
    TestApp app;
    const auto effect = MakeTree<DissolveEffect>(R"({ "id": "it", "components": [
        { "is": "SpriteRenderer", "sprite": "tiles/short", "material": "thrown_up" },
        { "is": "DissolveEffect", "_spriteRenderer": "@it", "_dissolveOnEnable": true, "_dissolveDelay": 0.2 }] })");
    const auto amount = [&] { return effect->GetComponent<SpriteRenderer>()->material->GetFloat("_CutOffAmount"); };
    app.RunSeconds(0.1);
    EXPECT_FALSE(effect->IsDissolving());
    app.RunSeconds(0.3);
    EXPECT_TRUE(effect->IsDissolving());
    app.RunSeconds(0.5);
    EXPECT_EQ(amount(), 1);
    effect->ReverseDissolve();
    app.RunSeconds(0.6);
    EXPECT_EQ(amount(), 0);
    EXPECT_FALSE(effect->IsDissolving());
}

TEST_F(WideTiles, ALongRedOneBreaksAnywhereAndMayBeLeftAlone) {
    auto tile = Begin(Red_Tile_Multi, 0.7f);
    // The length follows the duration at 19.2 units a second: 0.7 s make 13.44.
    EXPECT_NEAR(tile->GetSizeRender().y, 0.7 * 19.2, 1e-3);
    // The note is over at 1.7 s; left untouched, it doesn't end the run.
    RunTo(2.4f);
    EXPECT_TRUE(core->isPlaying);
    core->Stop();

    tile = Begin(Red_Tile_Multi, 0.7f);
    // Half a second into the note, so the tap meets the body and not the head. One tap completes
    // it, and it stays visible but faint.
    RunTo(1.5f);
    app.Tap(OnLine(1));
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(tile->sprite->color.a, 0.2f);
}

}  // namespace
}  // namespace gameplay
