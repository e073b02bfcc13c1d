/*
 * Checks that the start tile can be tapped after every kind of set-up, and that the burst comes at
 * its time. The first tests put a scene controller and the effects on a test board and do the
 * steps of a set-up by hand. The later ones open the whole gameplay scene, to cover replays,
 * leaving and coming back, and the burst with its flags.
 */
#include "gameplay/effects/StartingSceneFXController.h"

#include "app/registry/OffloadFeaturesManager.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/effects/StartNoteIdleFX.h"
#include "gameplay/effects/tap/SimpleTapEffect.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/start/TileStart.h"

namespace gameplay {
namespace {

// The scene's controller makes a start tile, sets the board up and shows the tile, in this order.
class StartNote : public testing::Test, protected TestBoard {
protected:
    StartNote() {
        UseRealTiles();
        scene = core->Object()->AddComponent<GamePlaySceneController>();
        effects = app.Instantiate<StartingSceneFXController>("gameplay/start_note");
    }
    void SetUpRun() {
        // The idle effect sits on the old tile and goes with it, so each set-up has to bring a new
        // one.
        if (scene->startTile) Destroy(scene->startTile->Object());
        scene->startTile = app.Instantiate<TileStart>("gameplay/tiles/TileStart");
        // The new tile must be in the scene by now, for the effects look for it when the game is
        // set up.
        SetUpSong(Taps(40));
        scene->startTile->ShowAtLane(2);
        app.Step();
    }
    Ref<StartNoteIdleFX> Idle() const { return scene->startTile->Object()->GetInChildren<StartNoteIdleFX>(); }
    // Taps a little above the tile's own position, and tells whether that has started the run.
    bool TapStartTile() {
        app.Tap(Pixels(scene->startTile->Object()->Position().XY() + Vector2{0, 2.4f}));
        return core->isPlaying;
    }

    Ref<GamePlaySceneController> scene;
    Ref<StartingSceneFXController> effects;
};

TEST_F(StartNote, CanBeTappedAtEverySetUp) {
    for (const char* run : {"first", "after a loss", "set up twice"}) {
        SCOPED_TRACE(run);
        SetUpRun();
        // The second set-up comes before any tap, so it replaces a tile whose effect is already
        // playing.
        if (run == std::string("set up twice")) SetUpRun();
        ASSERT_TRUE(Idle());
        EXPECT_TRUE(Idle()->MainSystem()->IsPlaying());
        EXPECT_EQ(scene->startTile->sprite->color.a, 1);
        EXPECT_TRUE(TapStartTile());
        EXPECT_TRUE(effects->Object()->GetInChildren<SimpleTapEffect>());
        // The flash lasts 0.3 s and then destroys itself, so after half a second none may be left.
        app.RunSeconds(0.5);
        EXPECT_FALSE(effects->Object()->GetInChildren<SimpleTapEffect>());
        core->Lose();
        app.RunSeconds(0.5);
    }
    // No new tile is made here: the one that was tapped before must be ready for a tap again.
    core->ReplayGame();  // in the same scene, with the same tile
    app.Step();
    EXPECT_TRUE(TapStartTile());
}

TEST_F(StartNote, WaitsForTheShowBeforeTheRun) {
    // The show has to be there before the set-up, which is when the effects ask whether one is
    // ahead. The first tap must then do nothing.
    Instantiate("gameplay/shows/opening");
    app.Step();
    SetUpRun();
    EXPECT_FALSE(TapStartTile());
    app.RunSeconds(1.3);  // this song has no record
    EXPECT_TRUE(TapStartTile());
}

TEST(StartNoteInTheGame, CanBeTappedWhateverCameBefore) {
    SongScene game;
    const auto canBegin = [&] {
        game.app.RunSeconds(1.5);
        game.TapStartTile();
        return game.core->isPlaying;
    };
    // Opens the scene four times in one game. The second time it is left without a tap, and the
    // next start must work all the same.
    for (const bool isPlayed : {true, false, true, true}) {  // or left before it began
        ASSERT_TRUE(game.Open());
        if (isPlayed) {
            EXPECT_TRUE(canBegin());
            game.core->ReplayGame();
            EXPECT_TRUE(canBegin());
        }
        game.play->BackToMainMenu();
        // The scene has to be gone before the next round opens it again.
        ASSERT_TRUE(game.app.RunUntil([&] { return !game.play; }));
    }
}

TEST(StartBurst, ComesAtOnceOrAfterItHasGathered) {
    using enum config::StartExplosionType;
    const struct {
        config::StartExplosionType type;
        const char* burst;
        double seconds;
    } cases[] = {{Instant, "InstantBurst", 0.2}, {Default, "LateBurst", 2.7}};
    for (const auto& [type, burst, seconds] : cases) {
        SCOPED_TRACE(burst);
        const char* look = std::getenv("LOOK");
        SongScene scene("mountain-king", {.drawing = look != nullptr});
        scene.app.drawsAll = false;
        // The manager has to outlive the change of scene in `Open`. The flag is set before the
        // features are fetched, and both before the scene opens.
        if (!*app::Singleton::OffloadFeaturesManager) Scenes::KeepAcrossScenes(Instantiate("Singleton"));
        app::Singleton::FeatureConfig()->StartExplode.Set(true, {type});
        (*app::Singleton::OffloadFeaturesManager)->FetchFeaturesEnableStatus();
        ASSERT_TRUE(scene.Open());
        scene.app.RunSeconds(2);
        scene.TapStartTile();
        ASSERT_TRUE(scene.app.RunUntil([&] { return scene.core->isPlaying; }));
        scene.PlayFor(seconds);
        std::vector<std::string> busy;
        for (const auto& sparks : scene.core->trans->FindChild("StartBurst")->GetAllInChildren<ParticleSystem>())
            if (sparks->ParticleCount() > 5) busy.push_back(sparks->Object()->Name());
        // Exactly one system may have more than five particles: the other kind of burst must be
        // still, and so must the gathering by the time of the late one.
        EXPECT_THAT(busy, testing::ElementsAre(burst));
        if (look) scene.app.WritePicture(Format("{0}/start-{1}.png", look, burst));
    }
}

}  // namespace
}  // namespace gameplay
