/*
 * Plays tap tiles of several kinds on a test board, and theme decorations on small trees of their
 * own, and checks what is to be seen after a hit, a message or some time. The board tests prepare
 * an inactive template, hand it to the core with a song of four taps, and then act on the tile
 * that TileOf gives back, not on the template. Waits are chosen to end just before or just after a
 * duration of the tested code.
 */
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/TileConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/testing/TreeForTests.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/FitWidthAspect.h"
#include "gameplay/core/bl_Rotator.h"
#include "gameplay/effects/EffectPlayer.h"
#include "gameplay/testing/TestBoard.h"
#include "gameplay/tiles/TileColorize.h"
#include "gameplay/tiles/TileUnlockTheme.h"
#include "gameplay/tiles/short/TileShortCustom.h"
#include "gameplay/tiles/short/TileShortRed.h"

namespace gameplay {
namespace {

class ShortKinds : public testing::Test, protected TestBoard {
protected:
    // A template of this class, for every tap of the song.
    template <class T>
    Ref<T> Template() {
        // Switched off before any component is added, so that the template itself does not act as
        // a tile on the board.
        const auto object = SceneObject::Make("Template", core->Object());
        object->SetActive(false);
        const auto lamp = SceneObject::Make("Lamp", object);
        const auto tile = object->AddComponent<T>();
        tile->sprite = lamp->AddComponent<SpriteRenderer>();
        tile->sprite->sprite = Assets::Load<Sprite>("tiles/short");
        lamp->AddComponent<HitBox>();
        return tile;
    }
    // The template must be complete before this call, because the song starts at its end. The
    // prefab and the type of the notes are set before the song is set up from them.
    void SetUpTapsOf(const Ref<TileBase>& prefab, NoteDataType type) {
        UseRealTiles();
        core->SetTilePrefabs({prefab});
        auto notes = Taps(4);
        for (const auto& note : notes) note->type = type;
        SetUpSong(notes);
        Start();
    }
};

TEST_F(ShortKinds, ATilesSignFollowsTheMood) {
    const auto prefab = Template<TileShortCustom>();
    prefab->useMoodChange = true;
    prefab->iconSprite = SceneObject::Make("Icon", prefab->Object())->AddComponent<SpriteRenderer>();
    for (int i = 0; i < 4; ++i) prefab->moodChangeIcons.push_back(Assets::Load<Sprite>("digits/" + std::to_string(i)));
    SetUpTapsOf(prefab, NoteDataType::Single);
    const auto tile = TileOf(0).As<TileShortCustom>();
    // The mood is a place in mapIndexForIcon, {0, 0, 1, 2, 3}, and the entry there is the icon.
    // Mood 3 finds entry 2. Moods outside the list take its nearest end: -1 gives the first entry,
    // 0, and 7 gives the last, 3.
    for (const auto [mood, icon] : {std::pair{-1, 0}, {1, 0}, {3, 2}, {7, 3}}) {
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::MoodChange, mood});
        // Longer than the 0.1 seconds of timeChangeIcon, after which the sign changes.
        app.RunSeconds(0.15);
        EXPECT_EQ(tile->iconSprite->sprite, prefab->moodChangeIcons[icon]) << mood;
    }
    int completed = 0;
    core->OnTileHit_Completed.Add(app.Owner(), [&](const Ref<TileBase>&) { ++completed; });
    RunTo(1);
    Touch(tile);
    EXPECT_EQ(completed, 1);
    // The sign goes with the hit; it must not stay on a tile that has been played.
    EXPECT_FALSE(tile->iconSprite->Object()->IsActive());
}

TEST_F(ShortKinds, RedTilesMayBeLeftAloneAndAreGoneDuringFever) {
    SetUpTapsOf(Template<TileShortRed>(), NoteDataType::Red_Tile_Single);
    // The colour alone says whether fever is on: red begins it here and white ends it.
    const auto fever = [](Color color) {
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::FeverModeColor, color});
    };
    RunTo(1);
    const auto tile = TileOf(0);
    fever(Color::Red);
    // Picture and hit box have to go together, or an unseen tile could still be touched.
    EXPECT_FALSE(tile->sprite->IsEnabled() || tile->hit_box->IsEnabled());
    fever(Color::White);
    Touch(tile);
    EXPECT_TRUE(tile->isHit);
    // A broken red tile stays faintly visible, with the alpha that its DoHitEffect sets.
    EXPECT_FLOAT_EQ(tile->sprite->color.a, 0.2f);
    // One of the four tiles was touched. The others leave the board unplayed, and none of them may
    // be recorded as the tile the player died of.
    app.RunUntil([&] { return core->activeTiles.empty(); });
    EXPECT_FALSE(core->lastDieTile);
}

TEST_F(ShortKinds, AFlashingTileGivesWayToItsParticles) {
    const auto prefab = Template<TileShortCustomMeow>();
    prefab->spriteEffectOverLay = SceneObject::Make("Flash", prefab->Object())->AddComponent<SpriteRenderer>();
    prefab->spriteEffectOverLay->sprite = prefab->sprite->sprite;
    prefab->FxHitTile = SceneObject::Make("Sparks", prefab->Object())->AddComponent<ParticleSystem>();
    SetUpTapsOf(prefab, NoteDataType::Single);
    RunTo(1);
    const auto tile = TileOf(0).As<TileShortCustomMeow>();
    // Stopped first, so that particles already playing cannot pass for those of the hit.
    tile->FxHitTile->StopAndClear();
    EXPECT_EQ(tile->spriteEffectOverLay->color.a, 0);
    Touch(tile);
    app.RunSeconds(0.1);
    EXPECT_TRUE(tile->FxHitTile->IsPlaying());
    // Looked at after 0.1 seconds, while the flash still shows; the main picture is already gone
    // by then.
    EXPECT_GT(tile->spriteEffectOverLay->color.a, 0.3f);
    EXPECT_EQ(tile->sprite->color.a, 0);
}

// ---- what themes hang on and around their tiles

TEST(EffectPlayer, AnObjectShowsForAWhileFromItsLastHit) {
    TestApp app;
    const auto brief = MakeTree<EffectPlayer>(R"({ "components": [{ "is": "EnableEffectPlayer", "_duration": 1 }] })");
    const auto lasting = MakeTree<EffectPlayer>(R"({ "components": [{ "is": "EnableEffectPlayer" }] })");
    // The second round ends 1.4 seconds after the first hit but 0.7 after the second. With a
    // duration of 1 the object is still there only if a new hit starts the time again.
    for (int hit = 0; hit < 2; ++hit) {
        brief->Play();
        app.RunSeconds(0.7);
        EXPECT_TRUE(brief->Object()->IsActive()) << hit;
    }
    // Now 1.1 seconds have gone by since the last hit, which is more than the duration.
    app.RunSeconds(0.4);
    EXPECT_FALSE(brief->Object()->IsActive());
    // Without a duration no time switches it off; Clear does.
    EXPECT_TRUE(lasting->Object()->IsActive());
    lasting->Clear();
    EXPECT_FALSE(lasting->Object()->IsActive());
}

TEST(EffectPlayer, ParticlesPlayAndAreCleared) {
    TestApp app;
    const auto effect = MakeTree<EffectPlayer>(R"({ "id": "it", "components": [
        { "is": "ParticleSystem" }, { "is": "ParticleEffectPlayer", "_onPlay": ["@it"] }] })");
    const auto sparks = effect->GetComponent<ParticleSystem>();
    // Cleared before it is played, so that the particles seen afterwards come from Play.
    effect->Clear();
    EXPECT_FALSE(sparks->IsAlive());
    effect->Play();
    EXPECT_TRUE(sparks->IsPlaying());
}

TEST(TileColorize, KeepsTheFirstSetThatHasColours) {
    TestApp app;
    auto& settings = config::ConfigManager::Instance()->configsFrb->defaultConfig;
    settings = MakeShared<config::DefaultConfig>();
    settings->tileConfig->tiles = {
        {.type = "bare"}, {.type = "red", .colors = {"#FF0000"}}, {.type = "blue", .colors = {"#0000FF"}}};
    const auto colours = app.Owner()->AddComponent<TileColorize>();
    // The order of the cases matters, as they share one component. Disabled settings, an unknown
    // type and a type without colours leave the callback uncalled, so found stays empty. Then
    // "red" is kept, and asking for "blue" afterwards still gives red.
    const struct {
        bool enable;
        const char *asked, *found;
    } cases[] = {
        {false, "red", ""}, {true, "none", ""}, {true, "bare", ""}, {true, "red", "red"}, {true, "blue", "red"}};
    for (const auto& each : cases) {
        settings->tileConfig->enable = each.enable;
        std::string found;
        colours->Init(each.asked, {colours, [&] { found = colours->configItem->type; }});
        EXPECT_EQ(found, each.found) << each.asked;
    }
}

TEST(Decorations, TurnAndBeginToSwayByThemselves) {
    TestApp app;
    const auto wheel = SceneObject::Make("Wheel")->AddComponent<bl_Rotator>();
    wheel->Speed = 10;
    const auto tree = MakeTree<Animator>(R"({ "components": [{ "is": "Animator" }, { "is": "TreeAnimation" }] })");
    EXPECT_FALSE(tree->GetBool("isAnim"));
    app.RunSeconds(2.25);
    // Speed 10 turns the wheel by 40 degrees a second, and 2.25 seconds make 90. The tolerance of
    // 1.5 degrees is less than 0.04 seconds of turning.
    EXPECT_NEAR(wheel->Object()->LocalRotation().z, 90, 1.5);
    EXPECT_TRUE(tree->GetBool("isAnim"));
}

TEST(FitWidthAspect, WaitsUnseenUntilThePictureHasItsSize) {
    TestApp app;
    const auto fit = MakeTree<FitWidthAspect>(R"({ "id": "me", "components": [
            { "is": "RectTransform", "sizeDelta": [1, 7] }, { "is": "CanvasGroup" },
            { "is": "FitWidthAspect", "target": "@picture", "me": "@me", "meGroup": "@me", "nativeSizeTarget": [20, 10] }],
        "children": [{ "name": "Picture", "id": "picture", "components": [{ "is": "RectTransform", "sizeDelta": [0, 0] }] }] })");
    const auto me = fit->GetComponent<RectTransform>();
    const auto picture = fit->Object()->FindChild("Picture")->GetComponent<RectTransform>();
    app.RunSeconds(0.2);
    // The picture still has no size, so there is nothing to fit to and the group stays
    // transparent.
    EXPECT_EQ(fit->GetComponent<CanvasGroup>()->alpha, 0);
    picture->SetSize({300, 100});
    app.RunSeconds(0.2);
    EXPECT_EQ(fit->GetComponent<CanvasGroup>()->alpha, 1);
    // The native size 20 by 10 is twice as wide as high. At a height of 100 that makes 200, which
    // fits into 300; the own height of 7 is left alone.
    EXPECT_EQ(me->Size(), (Vector2{200, 7}));
    picture->SetSize({80, 100});
    fit->OnChange();
    app.Step();
    // The same 200 would be wider than the picture now, so its width of 80 is the limit.
    EXPECT_EQ(me->Size(), (Vector2{80, 7}));
}

}  // namespace
}  // namespace gameplay
