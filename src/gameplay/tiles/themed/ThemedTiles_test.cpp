/*
 * Lays the real templates of themed tiles on a board, plays the first note with them and checks
 * what shows and what is counted. Lay builds the song from one template and hands back its first
 * tile; PressFirst then starts the song and puts a finger on that tile, so Lay has to come first.
 * Tests that call Setup again on a tile play its reuse for another note.
 */
#include "gameplay/tiles/themed/ThemedTiles.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/TileOverlay.h"
#include "gameplay/tiles/themed/SkinManager.h"
#include "gameplay/tiles/themed/TileCharacter.h"
#include "gameplay/tiles/themed/TileLongCustom.h"
#include "gameplay/tiles/themed/TileLongCustomMeow.h"
#include "gameplay/tiles/themed/TileLongDecor.h"
#include "themes/testing/ThemeBoard.h"

namespace gameplay {
namespace {

// One board serves one Lay: the count of completions starts at zero and is not reset, hence a new
// board for each case of a loop.
struct LampBoard : themes::ThemeBoard {
    // The first note is played with this lamp of a theme.
    template <class T>
    Ref<T> Lay(const std::string& lamp, const Shared<NoteData>& note) {
        UseRealTiles();
        core->SetTilePrefabs({Assets::Load<Template>("themes/lamps/" + lamp)->Root()->GetComponent<TileBase>()});
        // The tap at 9 lies beyond the point that any test here runs to, so the song still goes on
        // after the first tile.
        SetUpSong({note, Tap(9)});
        core->OnTileHit_Completed.Add(app.Owner(), [this](const Ref<TileBase>&) { ++completions; });
        return TileOf(0).As<T>();
    }
    void PressFirst() {
        Start();
        RunTo(1);
        app.Press(Pixels({TileOf(0)->startX, core->syncLine->Position().y}));
        app.Step();
    }

    int completions = 0;
};

TEST(ThemedTiles, HeldOnesCompleteEachInItsOwnWayAndOnlyWhenHeldToTheEnd) {
    // What each template gives when it is held to its end. gourd_held tells of its completion once
    // from CompleteTile and once after it, and leaves its body at an alpha of 0.4. paw_held tells
    // once, adds no bonus and hides its body, so its alpha is 0.
    struct {
        std::string lamp;
        int completions;
        bool pays;
        float alpha;
    } cases[] = {{"gourd_held", 2, true, 0.4f}, {"sparkler_held", 2, true, 0.4f}, {"lily_held", 2, true, 0.4f},
                 {"paw_held", 1, false, 0},     {"tassel_held", 3, true, 0.2f},   {"ice_held", 2, true, 0.2f},
                 {"round_held", 2, true, 0.2f}, {"blossom_held", 2, true, 0.2f},  {"ripples_held", 2, true, 0.2f}};
    for (const auto& [lamp, completions, pays, alpha] : cases)
        for (const bool isLetGo : {false, true}) {
            SCOPED_TRACE(lamp);
            LampBoard board;
            ::app::Singleton::FeatureConfig()->NewDefaultTheme.Set(false);
            const auto tile = board.Lay<TileLong>(lamp, board.Hold(1, 1));
            board.PressFirst();
            board.RunTo(1.3f);
            EXPECT_EQ(board.completions, 0);
            EXPECT_GT(tile->GetCompletePercent(), 0.3f);
            // Let go here, before its end, the tile may neither complete nor pay, and the song has
            // to go on all the same.
            if (isLetGo) board.app.Release();
            board.RunTo(1.9f);
            EXPECT_EQ(board.completions, isLetGo ? 0 : completions);
            EXPECT_EQ(tile->bonus > 0, pays && !isLetGo);
            if (!isLetGo) EXPECT_EQ(tile->spriteLong->color.a, alpha);
            EXPECT_TRUE(board.core->isPlaying);
        }
}

TEST(ThemedTiles, HeldOnesBearTheirSignsAboveTheLowerEnd) {
    for (const std::string lamp : {"held", "gourd_held", "sparkler_held", "lily_held", "paw_held", "tassel_held",
                                   "ice_held", "round_held", "blossom_held", "ripples_held"}) {
        SCOPED_TRACE(lamp);
        LampBoard board;
        const auto note = board.Hold(1, 1);
        note->velocity = 20;  // strong
        const auto tile = board.Lay<TileLong>(lamp, note);
        board.app.RunSeconds(0.3);
        const auto mark = tile->Object()->GetInChildren<TileOverlay>(true);
        ASSERT_TRUE(mark);
        const auto parts = mark->Object()->GetAllInChildren<SpriteRenderer>(true);
        const auto flame = std::ranges::find(parts, "Flame", [](const auto& part) { return part->Object()->Name(); });
        ASSERT_NE(flame, parts.end());
        EXPECT_NEAR((*flame)->Object()->Position().y - tile->trans->Position().y, tile->tileSizeY / 2, 0.3f);
    }
}

TEST(ThemedTiles, OneFillOnlyGrowsTheOtherFollowsAndABodyIsEaten) {
    for (const auto& [lamp, shrinks] : {std::pair("gourd_held", false), std::pair("sparkler_held", true)}) {
        LampBoard board;
        const auto tile = board.Lay<TileLongCustom>(lamp, board.Hold(1, 2));
        board.PressFirst();
        board.RunTo(1.5f);
        const float height = tile->spriteEffect->size.y;
        EXPECT_NEAR(height, board.core->syncLine->Position().y + 1.38f - tile->trans->Position().y, 0.4f);
        // Lifting the tile by 3 brings the foot of the fill nearer to the finger, so a lower fill
        // would do. One that keeps the larger of its old and new height stays as it is; one that
        // takes the new height outright gets shorter.
        tile->trans->SetPosition(tile->trans->Position().XY() + Vector2{0, 3});
        board.app.Step();
        EXPECT_EQ(tile->spriteEffect->size.y < height, shrinks) << lamp;
    }
    LampBoard board;
    const auto tile = board.Lay<TileLongCustomMeow>("paw_held", board.Hold(1, 2));
    const float top = tile->spriteLong->Bounds().Max().y;
    // The end that counts for this tile lies 4 units under its drawn top.
    EXPECT_NEAR(tile->GetYTop(), top - 4, 0.01f);
    board.PressFirst();
    board.RunTo(1.5f);
    // The body is eaten from below: its upper edge stays while its lower edge keeps near the sync
    // line, with the head on it.
    EXPECT_NEAR(tile->spriteLong->Bounds().Max().y, top, 0.01f);
    EXPECT_NEAR(tile->spriteLong->Bounds().y, board.core->syncLine->Position().y - 2.4f, 0.8f);
    EXPECT_NEAR(tile->spriteLong->Bounds().y, tile->headTile->Bounds().y, 0.4f);
}

TEST(ThemedTiles, SignsFollowTheMoodThroughTheirTable) {
    LampBoard board;
    const auto tile = board.Lay<TileLongCustom>("gourd_held", board.Hold(1, 1));
    const auto icons = tile->moodChangeIcons;
    // With the table 0, 0, 1, 2, 3, mood 3 takes picture 2. Mood 7 lies past the end and takes the
    // last entry, 3; mood -1 lies before the start and takes the first, 0.
    for (const auto& [mood, icon] : {std::pair(7, 3u), {-1, 0u}, {3, 2u}}) {
        board.Mood(mood);
        board.app.RunSeconds(0.15);
        EXPECT_EQ(tile->iconSprite->sprite, icons[icon]) << mood;
    }
    // Mood 4 asks for picture 3, which is now gone. The change is dropped as a whole, so the touch
    // sign keeps the picture of mood 3.
    tile->moodChangeIcons.pop_back();
    tile->ChangeBgMainSprite(4);
    EXPECT_EQ(tile->touchSprite->sprite, icons[2]);
}

TEST(ThemedTiles, DotsStandEveryThreeUnitsAndNoneAboveAShorterNote) {
    LampBoard board;
    const auto tile = board.Lay<TileLongAnime>("blossom_held", board.Hold(1, 1));
    const auto dots = [&](float length) {
        tile->SetNewLength(length);
        std::vector<int> heights;
        for (const auto& child : tile->Object()->Children())
            if (child->Name().starts_with("Petals") && child->IsActive())
                heights.push_back(RoundToInt(child->LocalPosition().y * 10));
        return heights;
    };
    // The first dot stands at 5.4 and the others 3 apart: a length of 12.4 has room for 5.4, 8.4
    // and 11.4, but not for 14.4. The shorter lengths come after it on purpose, for the dots made
    // for the long one must then be switched off.
    EXPECT_EQ(dots(12.4f), (std::vector{54, 84, 114}));
    EXPECT_EQ(dots(6), std::vector{54});
    EXPECT_EQ(dots(5.3f), std::vector<int>());
}

TEST(ThemedTiles, ARoundOneVanishesWithItsLineAndComesBackWhole) {
    LampBoard board;
    const auto tile = board.Lay<TileShortCircular>("round", board.Tap(1));
    board.PressFirst();
    board.app.RunSeconds(0.1);
    EXPECT_EQ(tile->sprite->color.a, 0);
    EXPECT_FALSE(tile->dotLine->IsActive());
    tile->Setup(board.Tap(2), 0, 50, 2, 4.8f, 1, 1, board.core->syncLine, 5, 1);
    EXPECT_EQ(tile->sprite->color.a, 1);
    EXPECT_TRUE(tile->dotLine->IsActive());
}

TEST(ThemedTiles, ABlossomLeavesItsPetalsWhereTheFingerWas) {
    LampBoard board;
    const auto petals = board.Lay<TileShort>("blossom", board.Tap(1))->Object()->FindChild("Print");
    board.PressFirst();
    EXPECT_TRUE(petals->IsActiveInScene());
    EXPECT_NEAR(petals->Position().y, board.core->syncLine->Position().y, 0.4f);
    board.app.RunSeconds(0.4);
    EXPECT_FALSE(petals->IsActiveInScene());
}

TEST(ThemedTiles, ACharacterWearsTheSkinOfTheMoodAndBouncesOnce) {
    LampBoard board;
    const std::string json = R"({ "components": [{ "is": "SkinManager", "skinSet": "themes/skins" }] })";
    const auto manager = board.Build<SkinManager>(json);
    EXPECT_FALSE(Instantiate(manager->Object()));  // a second one removes itself
    const auto& skins = manager->skinSet->skins;
    const auto tile = board.Lay<TileCharacter>("smiling", board.Tap(1));
    board.app.Step();
    EXPECT_NEAR(tile->bodyRenderer->Bounds().height, 3.8f, 0.03f);
    // Each mood message moves one skin on, even with the same number, and after skin 2 comes skin
    // 0 again.
    for (const auto skin : {1u, 2u, 0u, 1u}) {
        board.Mood(0);
        EXPECT_EQ(tile->headRenderer->sprite, skins[skin].headNormal);
    }
    // Skin 0 returns at once, without a mood. The next mood brings skin 1, whose tapped body has
    // to show after the press.
    manager->ResetSkinCycle();
    EXPECT_EQ(tile->headRenderer->sprite, skins[0].headNormal);
    board.Mood(0);
    board.PressFirst();
    EXPECT_EQ(tile->bodyRenderer->sprite, skins[1].bodyTapped);
    const auto size = [&] { return tile->headRenderer->Object()->LocalScale().x; };
    float least = 1;
    // Sampled frame by frame, the head has to come near its squash of 0.8. After twelve frames it
    // is larger than at rest, so the bounce is still under way when Setup cuts it short.
    for (int frame = 0; frame < 12; ++frame, board.app.Step()) least = std::min(least, size());
    EXPECT_NEAR(least, 0.8f, 0.04f);
    EXPECT_GT(size(), 1);
    tile->Setup(board.Tap(2), 0, 50, 2, 4.8f, 1, 1, board.core->syncLine, 5, 1);  // in the middle of it
    EXPECT_EQ(size(), 1);
    // The height given to Setup, not the 3.8 that is drawn.
    EXPECT_EQ(tile->tileSizeY, 4.8f);
}

}  // namespace
}  // namespace gameplay
