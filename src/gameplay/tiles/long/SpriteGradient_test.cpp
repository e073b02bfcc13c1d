/*
 * Checks the gradient first on a bare sprite, then on whole held tiles that have gone through
 * Setup. Painted reads what the material holds, not the fields of the gradient, so sharing and
 * alpha are seen as they are drawn. The last test leaves colours aside and follows a gloss over
 * the body from setup through a hit to completion.
 */
#include "gameplay/tiles/long/SpriteGradient.h"

#include "config/remote/DefaultConfig.h"
#include "config/remote/TileConfig.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/TileGlossController.h"
#include "gameplay/tiles/long/TileLongDefault.h"

namespace gameplay {
namespace {

Color WithAlpha(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

class Gradients : public testing::Test, protected TestBoard {
protected:
    Ref<SpriteGradient> Make() {
        const auto object = SceneObject::Make("Sprite", app.Owner());
        object->AddComponent<SpriteRenderer>();
        const auto gradient = object->AddComponent<SpriteGradient>();
        gradient->colorInfos = {{"warm", {Color::Red, Color::Blue}, Color::White},
                                {"half", {Color::Green}, Color::White}};
        return gradient;
    }
    // No material counts as white, because Apply takes the material off for a white pair.
    static Color Painted(const Ref<SpriteGradient>& gradient, const char* property) {
        const auto& material = gradient->GetComponent<SpriteRenderer>()->material;
        return material ? material->GetColor(property) : Color::White;
    }
    Ref<TileLongDefault> MakeTile(NoteDataType type) {
        const auto tile = app.Instantiate<TileLongDefault>("gameplay/tiles/TileLongDefault");
        // At a speed of 5, with scale and content speed at 1, the body gets five units for each
        // second of the note, and at least the 4.8 of the head.
        tile->Setup(MakeNote(type, 1, 0, 2), 0, 0, 2.7f, 4.8f, 5, 1, core->syncLine, 0, 1);
        return tile;
    }
};

TEST_F(Gradients, TakeTheColoursOfANameAndFadeWithTheSprite) {
    const auto gradient = Make();
    gradient->Refresh("warm");
    EXPECT_EQ(Painted(gradient, SpriteGradient::TOP_COLOR), Color::Blue);
    EXPECT_EQ(Painted(gradient, SpriteGradient::BOT_COLOR), Color::Red);
    // One colour only: bottom turns green, and top stays blue from the pair before.
    gradient->Refresh("half");
    EXPECT_EQ(Painted(gradient, SpriteGradient::TOP_COLOR), Color::Blue);
    EXPECT_EQ(Painted(gradient, SpriteGradient::BOT_COLOR), Color::Green);
    gradient->GetComponent<SpriteRenderer>()->SetAlpha(0.5f);
    gradient->Refresh("warm");
    EXPECT_EQ(Painted(gradient, SpriteGradient::TOP_COLOR), WithAlpha(Color::Blue, 0.5f));
    // An unknown name keeps the pair, whose alpha is 0.5 by now, and Apply multiplies it by the
    // sprite's 0.5 once more.
    gradient->Refresh("nobody's");
    EXPECT_EQ(Painted(gradient, SpriteGradient::BOT_COLOR), WithAlpha(Color::Red, 0.25f));

    // Sprites with the same upper colour share all.
    const auto other = Make();
    // The first sprite's upper colour has come to blue at 0.25 as well, so both find the same
    // material and the yellow shows on the first too.
    other->SetColorAndApply(WithAlpha(Color::Blue, 0.25f), Color::Yellow);
    EXPECT_EQ(Painted(gradient, SpriteGradient::BOT_COLOR), Color::Yellow);
    other->SetColorAndApply(Color::White, Color::White);
    EXPECT_FALSE(other->GetComponent<SpriteRenderer>()->material);
}

TEST_F(Gradients, OnlyHoldNotesTakeTheRemoteColours) {
    auto colours = MakeShared<config::TileConfig>();
    colours->enable = true;
    // The entry that is no colour must not take the second place, or blue would not become the
    // upper colour.
    colours->tiles = {{.type = "holder", .colors = {"#FF0000", "no colour", "#0000FF"}}};
    auto settings = MakeShared<config::DefaultConfig>();
    settings->tileConfig = colours;
    config::ConfigManager::Instance()->configsFrb->defaultConfig = settings;
    const auto hold = MakeTile(NoteDataType::Hold);
    EXPECT_EQ(hold->TileType(), TileLong::Type::HOLD);
    EXPECT_EQ(Painted(hold->spriteGradient, SpriteGradient::BOT_COLOR), Color::Red);
    EXPECT_EQ(Painted(hold->spriteGradient, SpriteGradient::TOP_COLOR), Color::Blue);
    // A Multi note makes a NORMAL tile, and UpdateColors returns for it before it reads the remote
    // colours.
    EXPECT_EQ(Painted(MakeTile(NoteDataType::Multi)->spriteGradient, SpriteGradient::TOP_COLOR), Color::White);
}

TEST_F(Gradients, AGlossCoversTheBodyUntilTheTileIsDone) {
    const auto tile = MakeTile(NoteDataType::Multi);
    const auto& object = tile->Object();
    object->SetActive(false);
    const auto shine = SceneObject::Make("Gloss", object)->AddComponent<SpriteRenderer>();
    shine->sprite = tile->spriteLong->sprite;
    shine->drawMode = SpriteDrawMode::Sliced;
    tile->glossController = object->AddComponent<TileGlossController>();
    tile->glossController->glossRenderer = shine;
    // The tile comes on again only now that glossRenderer is set.
    object->SetActive(true);
    // Setup ran in MakeTile, before the tile had a gloss controller, so the signal is raised by
    // hand.
    core->OnTile_Setup.Raise(tile);
    EXPECT_TRUE(shine->IsEnabled());
    tile->SetNewLength(20);
    EXPECT_NEAR(shine->Bounds().height, tile->spriteLong->Bounds().height, 0.001);
    EXPECT_NEAR(shine->Bounds().width, tile->spriteLong->Bounds().width, 0.001);
    // A hit alone must leave the gloss on; the completed signal puts it out.
    tile->DoHitEffect(Vector3::Zero);
    EXPECT_TRUE(shine->IsEnabled());
    core->OnTileHit_Completed.Raise(tile);
    EXPECT_FALSE(shine->IsEnabled());
}

}  // namespace
}  // namespace gameplay
