/*
 * Plays short songs on a test board and checks what the effects of held tiles show, and that they
 * clear up after themselves. Some tests press a tile through the app's input and look below the
 * shared effects object; others set up a ConvergenceEffect by hand and raise the tile's events
 * themselves. The last one builds a strong tile from JSON and has no song. Several look twice,
 * once while an effect is seen and once after it should be gone, so the times they run in between
 * matter.
 */
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/TreeForTests.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/streak/EffectContent.h"
#include "gameplay/effects/tap/ConvergenceEffect.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"
#include "gameplay/effects/tap/LongNoteHoldIdleEffect.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/long/TileLongDefault.h"
#include "gameplay/tiles/short/TileStrong.h"
#include "gameplay/tiles/slide/SlideTile.h"

namespace gameplay {
namespace {

class HoldEffects : public testing::Test, protected TestBoard {
protected:
    HoldEffects() {
        UseRealTiles();
        core->Object()->AddComponent<NoteHitPrecisionLogic>();
    }
    // Presses the first tile of the song at the line, and stays there.
    Ref<TileBase> PressFirst(const NoteList& notes) {
        // The effects have to exist before the song starts, and the songs given here have their
        // first note at 1, which is why RunTo stops there. The finger stays down until a test
        // calls Release.
        effects = Instantiate("gameplay/tap_effects");
        SetUpSong(notes, 1, 20);
        Start();
        RunTo(1);
        const auto tile = TileOf(0);
        app.Press(Pixels({core->GetXByLane(tile->lane), core->perfectLine->Position().y}));
        app.Step();
        return tile;
    }
    // Counts the particles below the core's object. ConvergenceEffect hangs its burst there when
    // the tile is completed, while its sparks stay below the effect itself.
    int Flying() const {
        int count = 0;
        for (const auto& particles : core->trans->GetAllInChildren<ParticleSystem>())
            count += particles->ParticleCount();
        return count;
    }

    Ref<SceneObject> effects;
};

// Half a second into a hold of 2 the tile is still far from complete, so the release ends it
// early. One step later the sparks must be gone and the tile's own picture and mask restored.
TEST_F(HoldEffects, SparksReplaceTheWickAndGoAtOnceWhenTheTileIsLetGo) {
    app::Singleton::FeatureConfig()->LongNoteHoldTick.Set(true, {.HoldParticleEnabled = true});
    const auto tile = PressFirst({Hold(1, 2)}).As<TileLongDefault>();
    app.RunSeconds(0.5);
    const auto shown = effects->GetAllInChildren<LongNoteHoldEffectContainer>();
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(shown[0]->Object()->Name(), "Perfect");
    EXPECT_FALSE(tile->spriteEffect->Object()->IsActive());
    EXPECT_EQ(tile->spriteLine->maskInteraction, MaskInteraction::VisibleOutsideMask);
    app.Release();
    app.Step();
    EXPECT_FALSE(effects->GetInChildren<GamePlayTapEffect>());
    EXPECT_TRUE(tile->spriteEffect->Object()->IsActive());
    EXPECT_EQ(tile->spriteLine->maskInteraction, MaskInteraction::None);
}

TEST_F(HoldEffects, HeldToItsEndTheTileIsPutBackAfterTheBurst) {
    app::Singleton::FeatureConfig()->LongNoteHoldTick.Set(true, {.HoldParticleEnabled = true});
    const auto tile = PressFirst({Hold(1, 1)}).As<TileLongDefault>();
    bool isComplete = false;
    core->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { isComplete = true; });
    // The finger is never lifted, so the hold runs to its end and the burst plays.
    ASSERT_TRUE(app.RunUntil([&] { return isComplete; }));
    app.RunSeconds(0.1);
    // The burst is found by its place among the children, so a new order in the template breaks
    // this line.
    EXPECT_GT(effects->GetInChildren<LongNoteHoldEffectContainer>()
                  ->Object()
                  ->Child(2)
                  ->GetComponent<ParticleSystem>()
                  ->ParticleCount(),
              0);
    app.RunSeconds(0.5);
    EXPECT_FALSE(effects->GetInChildren<GamePlayTapEffect>());
    EXPECT_EQ(tile->spriteLong->maskInteraction, MaskInteraction::None);
}

TEST_F(HoldEffects, LeaveNoSignOfAFingerOnLampsThatNobodyHoldsYet) {
    app::Singleton::FeatureConfig()->LongNoteHoldTick.Set(true, {.HoldParticleEnabled = true});
    NoteList notes;
    // The holds start every 0.5 and last 0.4, the last from 15.5 to 15.9, just inside the limit of
    // 16 below. The lanes go round from 0 to 3.
    for (int i = 0; i < 30; ++i) notes.push_back(Hold(1 + 0.5f * static_cast<float>(i), 0.4f, i % 4));
    effects = Instantiate("gameplay/tap_effects");
    SetUpSong(notes, 1, 20);
    core->_isAutoPlay = true;
    Start();
    std::set<std::string> signs;
    app.RunUntil(
        [&] {
            // Looked at again and again during the song, since a sign could be lit only briefly.
            // Tiles already hit may show theirs. Collecting names lets a failure tell which part
            // was lit.
            for (const auto& one : core->activeTiles) {
                const auto tile = one.As<TileLongDefault>();
                if (tile->isHit) continue;
                for (const auto& part : {tile->effectTouch, tile->blinkEffect, tile->endHitEffect})
                    if (part && part->IsActive()) signs.insert(part->Name());
            }
            return !core->isPlaying;
        },
        16);
    EXPECT_THAT(signs, testing::IsEmpty());
}

// Goes through both kinds of tile, each completed and let go. Either way OnComplete must come
// exactly once.
TEST_F(HoldEffects, ConvergenceFollowsRibbonsAndIsFreeAgainHoweverTheyEnd) {
    for (const auto type : {NoteDataType::Slide, NoteDataType::Wavy}) {
        for (const bool isCompleted : {true, false}) {
            const auto note = MakeNote(type, 1, 1, 1.5f);
            note->laneSlider = 2;
            note->segmentLane = {2, 1};
            SetUpSong({note}, 1, 20);
            const auto tile = TileOf(0);
            const auto effect = app.Instantiate<ConvergenceEffect>("gameplay/effects/convergence");
            int completed = 0;
            // Plays the owner's part: without ResetState here the effect would stay active and
            // complete again on later frames.
            effect->OnComplete = {app.Owner(),
                                  [&](const Ref<GamePlayTapEffect>& done) { ++completed, done->ResetState(); }};
            effect->SetUp(OnTileHit_PointerDownArgs{.Tile = tile});
            effect->PlayEffect(0);
            const Vector2 foot = effect->Object()->Position().XY();
            // Follow adds _yOffset for a slide but not for a ribbon, which is why only the slide
            // is expected to be raised.
            const float raised = type == NoteDataType::Slide ? 2 : 0;
            EXPECT_LT(Distance(foot, {core->GetXByLane(tile->lane), tile->startY + raised}), 0.01f);
            if (const auto slide = tile.As<SlideTile>()) {
                slide->progress = 0.5f;
                app.Step();
                EXPECT_NEAR(effect->Object()->Position().y - foot.y, slide->roundLength / 2, 0.01f);
            }
            if (isCompleted) {
                tile->OnTileHit_Completed.Raise(tile);
                app.RunSeconds(0.1);
                EXPECT_GT(Flying(), 0) << "its burst stays on the screen";
            } else {
                tile->OnTileHit_PointerUp.Raise(tile, {});
                app.RunSeconds(0.1);
                // Letting go stops the sparks but doesn't complete. That takes CleanUpTiles, after
                // which OnLateFrame finds the tile off the board.
                EXPECT_EQ(completed, 0);
                core->CleanUpTiles();
            }
            app.RunSeconds(0.5);
            EXPECT_EQ(completed, 1);
            // The burst was moved away to the core when the tile was completed, so the count shows
            // that it has come back.
            EXPECT_EQ(effect->Object()->ChildCount(), 2);
        }
    }
}

TEST_F(HoldEffects, ConvergenceCanBeAsWideAsWhatIsHeld) {
    for (const auto type : {NoteDataType::Wavy, NoteDataType::Multi}) {
        const auto note = MakeNote(type, 1, 1, 1.5f);
        note->segmentLane = {2, 1};
        SetUpSong({note}, 1, 20);
        const auto effect = MakeTree<ConvergenceEffect>(R"({ "template": "gameplay/effects/convergence", "components": [
            { "is": "SpriteRenderer", "sprite": "light/glow" }, { "is": "SpriteAspect", "_aspectType": "FitParent" }] })");
        effect->SetUp(OnTileHit_PointerDownArgs{.Tile = TileOf(0)});
        const auto held = TileOf(0).As<TileLongDefault>();
        const auto size = effect->GetComponent<SpriteRenderer>()->Bounds().Size();
        // A long tile lends its width, so x is compared with its sprite. For a ribbon FitToTile
        // fixes the height at 1.2, so y is compared instead.
        EXPECT_NEAR(held ? size.x : size.y, held ? held->spriteLong->Bounds().width : 1.2f, 0.01f);
        DestroyNow(effect->Object());
    }
}

TEST_F(HoldEffects, NothingIsLeftOfAStrongTileButItsPlainEffect) {
    const auto tree = R"({ "components": [{ "is": "TileStrong", "sprite": "@lamp" }], "children": [
        { "id": "lamp", "components": [{ "is": "SpriteRenderer", "sprite": "tiles/short" }, { "is": "HitBox" }] },
        { "name": "Effect", "active": false, "components": [{ "is": "EffectNormal" }] }] })";
    const Ref<SceneObject> root = BuildTree(ReadJson(tree).value(), "test");
    // The tree is built by hand and not by the board, so its components have to be begun before
    // the tile is set up.
    World::Get().Begin(*root, nullptr);
    const auto tile = root->GetComponent<TileStrong>();
    tile->Setup(Tap(1), 0, 0, 2, 4.8f, 1, 1, core->syncLine, 0, 1);
    EXPECT_TRUE(tile->sprite->IsEnabled());
    tile->Hit({});
    EXPECT_FALSE(tile->sprite->IsEnabled());
    // The effect starts out inactive in the tree, so the search has to include inactive objects.
    const auto effect = root->GetInChildren<EffectNormal>(true);
    effect->OnShowEffect(0);
    EXPECT_TRUE(effect->Object()->IsActive());
    effect->OnHideEffect();
    EXPECT_FALSE(effect->Object()->IsActive());
}

}  // namespace
}  // namespace gameplay
