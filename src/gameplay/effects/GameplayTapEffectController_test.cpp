/*
 * Plays hits on a test board and looks at the lights that GameplayTapEffectController leaves among
 * its children. The first test lets a song of forty taps run and touches each tile in turn; the
 * arrow test raises the hit event itself with tiles it has built, so no song position matters
 * there. Begin creates the controller before the song is set up and started, and a flag must
 * therefore be changed before Begin is called.
 */
#include "gameplay/effects/GameplayTapEffectController.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/tap/FlickTapEffects.h"
#include "gameplay/effects/tap/SimpleTapEffect.h"
#include "gameplay/testing/TestBoard.h"

namespace gameplay {
namespace {

class TapEffects : public testing::Test, protected TestBoard {
protected:
    TapEffects() {
        UseRealTiles();
        core->Object()->AddComponent<NoteHitPrecisionLogic>();
    }
    void Begin() {
        effects = app.Instantiate<GameplayTapEffectController>("gameplay/tap_effects");
        SetUpSong(Taps(40));
        Start();
        app.Step();
    }
    // With all set, lights that are switched off count too. That tells how many objects were made,
    // while the default tells how many shine now.
    std::vector<Ref<SimpleTapEffect>> Flashes(bool all = false) const {
        return effects->Object()->GetAllInChildren<SimpleTapEffect>(all);
    }

    Ref<GameplayTapEffectController> effects;
};

TEST_F(TapEffects, EachHitFlashesInItsTilesPlaceAndFewLightsServeThemAll) {
    Begin();
    EXPECT_EQ(Flashes().size(), 0);
    for (int i = 0; i < 40; ++i) {
        RunTo(1 + 0.25f * static_cast<float>(i));
        const auto tile = TileOf(i);
        ASSERT_TRUE(tile);
        // Read before the touch, so that the comparison holds the place the tile had when it was
        // hit.
        const auto place = tile->sprite->Object()->Position();
        Touch(tile);
        ASSERT_GE(Flashes().size(), 1) << i;
        EXPECT_TRUE(std::ranges::any_of(Flashes(), [&](const auto& f) { return f->Object()->Position() == place; }));
        EXPECT_LT(tile->sprite->color.a, 0.2f);  // only the flash is seen
    }
    // Forty hits may leave at most three objects, lit or resting, which is possible only if the
    // lights are used again.
    EXPECT_LE(Flashes(true).size(), 3);
    const auto flash = Flashes(true).front();
    flash->SetUp(core->syncLine);
    EXPECT_EQ(flash->Object()->Position(), core->syncLine->Position());
    core->Lose();
    app.RunSeconds(0.5);
    EXPECT_EQ(Flashes().size(), 0);
}

TEST_F(TapEffects, AnArrowFliesTheWayItsTileWasThrown) {
    Begin();
    const struct {
        int velocity;
        Vector2 way;
    } cases[] = {{96, {0, -1}}, {97, {-1, 0}}, {98, {0, 1}}, {99, {1, 0}}};
    // For 97 the way is {-1, 0}, so the product is the arrow's x offset with its sign turned: it
    // exceeds 1 only if the arrow is more than one unit to the left of its effect.
    for (const auto& c : cases) {
        const auto tile = app.Owner()->AddComponent<PlainTile>();
        tile->sprite = app.Owner()->GetOrAddComponent<SpriteRenderer>();
        tile->noteData = MakeNote(NoteDataType::Single_Flick, 1, 0);
        tile->noteData->velocity = c.velocity;
        tile->shownType = NoteDataType::Single_Flick;
        NoteHitPrecisionLogic::OnTileHit_PointerDown.Raise({tile, {}, HitPrecision::GREAT});
        app.RunSeconds(0.1);
        const auto flick = effects->Object()->GetInChildren<SimpleFlickEffect>();
        ASSERT_TRUE(flick) << c.velocity;
        const auto arrow = flick->Object()->FindChild("Arrow")->Position() - flick->Object()->Position();
        EXPECT_GT(Dot(arrow.XY(), c.way), 1) << c.velocity;
        // The effect must be gone before the next round, or the search there could find this arrow
        // instead of its own.
        app.RunSeconds(0.5);
        EXPECT_FALSE(effects->Object()->GetInChildren<SimpleFlickEffect>());
    }
}

TEST_F(TapEffects, CanBeSwitchedOff) {
    app::Singleton::UseCodeDefaults()->SimpleTapEffect.Set(false);
    Begin();
    RunTo(1);
    Touch(TileOf(0));
    EXPECT_EQ(Flashes(true).size(), 0);
}

}  // namespace
}  // namespace gameplay
