/*
 * Puts themes on a test board and checks what they show after stars, moods, presses and messages.
 * The fixture joins gtest with ThemeBoard, and a test usually puts a theme on, sends it an event,
 * lets the app's time run and then reads the theme's public fields. The waits are chosen around
 * the length of a fade or a loop, so a changed duration in a theme can fail a test here although
 * its end state is right.
 */
#include "config/ABTestManager.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/sound/AudioClip.h"
#include "themes/core/Lake.h"
#include "themes/decor/Motions.h"
#include "themes/decor/SpectrumController.h"
#include "themes/testing/ThemeBoard.h"
#include "themes/variants/AnimalThemes.h"
#include "themes/variants/CrossfadeTheme.h"
#include "themes/variants/PhaseFadeTheme.h"
#include "themes/variants/SkyThemes.h"
#include "themes/variants/StageThemes.h"
#include "themes/variants/ThemeBlueSky.h"
#include "themes/variants/ThemeFaded.h"
#include "themes/variants/ThemeIndependenceDay.h"
#include "themes/variants/ThemeSummer.h"
#include "themes/variants/ThemeValley.h"
#include "themes/variants/ThemeWithVideoPlayer.h"
#include "themes/variants/ThemeWorldCup.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace themes {
namespace {

using ::app::MessageBusType;

class Variants : public testing::Test, protected ThemeBoard {
protected:
    // Gives the place of the shown sprite in the theme's list of skies. A sprite outside the list
    // gives the list's size, so it can't pass for one of the skies.
    static int Sky(const Ref<ThemeController>& theme) {
        const auto& skies = theme->moodChangeBgs;
        return static_cast<int>(std::ranges::find(skies, theme->bgSprite->sprite) - skies.begin());
    }
    // A short note in lane 1 and a long one in lane 2, of which only the board's events are used.
    void LayTiles() {
        SetUpSong({Tap(0.1f, 1), Hold(0.3f, 1, 2)});
        tapped = TileOf(0);
        held = TileOf(1);
    }
    // Raises the core's event itself, so the test needs no touch on the screen and no wait until
    // the tile arrives.
    void Press(const Ref<gameplay::TileBase>& tile) { core->OnTileHit_PointerDown.Raise(tile, {}); }
    void Complete(const Ref<gameplay::TileBase>& tile) { core->OnTileHit_Completed.Raise(tile); }

    Ref<gameplay::TileBase> tapped, held;
};

TEST_F(Variants, StarsChangeTheSkyOnlyInSongsWithoutMoodsAndWithTheShop) {
    JoinTest("AB_COSMETIC_SHOP");
    const auto theme = PutOn<ThemeNormal>("theme_01");
    std::vector<int> skies;
    // Star 1 brings sky 2 and star 3 brings sky 4; stars 4 and 0 then leave sky 4 in place.
    for (const int star : {1, 3, 4, 0}) {
        Star(star);
        app.RunSeconds(0.2);
        skies.push_back(Sky(theme));
    }
    EXPECT_EQ(skies, (std::vector{2, 4, 4, 4}));
    // With a mood map in the song, star 1, which led to sky 2 above, no longer moves the sky away
    // from 4.
    player::GlobalService::Instance()->moodMapListNew = {{0, 1}};
    Star(1);
    app.RunSeconds(0.2);
    EXPECT_EQ(Sky(theme), 4);
}

TEST_F(Variants, AShoreHasMoreToShowInATestAndInSongsWithMoods) {
    // Puts the theme on anew for each reading, so that a test joined or a mood map set since the
    // last one counts. The digits stand for the first child of stateBg, the first child of
    // stateEffect and perfectLineInArea, with 1 for active.
    const auto seen = [&] {
        const auto theme = PutOn<ThemeNormal>("theme_01");
        return Active(
            {theme->stateBg->Object()->Child(0), theme->stateEffect->Object()->Child(0), theme->perfectLineInArea});
    };
    EXPECT_EQ(seen(), "000");
    player::GlobalService::Instance()->moodMapListNew = {{0, 1}};
    EXPECT_EQ(seen(), "010");
    JoinTest("AB_BG_ACTION_PHASE");
    EXPECT_EQ(seen(), "110");
    JoinTest("AB_PERFECT_LINE_OPTIMIZATION3");
    // Just the third digit is compared, as this test is about the hit line and not about the two
    // shore effects.
    EXPECT_EQ(seen()[2], '1');
}

TEST_F(Variants, TheHitLineHasTheLookOfItsTest) {
    // Builds a theme with no more than a line and its inner sprite. It is built twice from the
    // same text, so the joined test is the one difference between the two looks.
    const auto build = [&] {
        return Build<ThemeNormal>(
            R"({ "components": [{ "is": "ThemeNormal", "perfectImg": "@line", "perfectLineInArea": "@inner" }],
            "children": [{ "id": "line", "components": [{ "is": "ClipPlayer" }] }, { "id": "inner", "components": [{ "is": "SpriteRenderer" }] }] })");
    };
    auto theme = build();
    EXPECT_EQ(theme->perfectImg->LocalScale().y, 214.33f);
    EXPECT_TRUE(theme->perfectLineAnim->IsEnabled() && !theme->perfectLineInArea->IsActive());
    EXPECT_EQ(theme->GetTapEffectColor(3), Color::White);
    JoinTest("AB_PERFECT_LINE_OPTIMIZATION3");
    theme = build();
    EXPECT_EQ(theme->perfectImg->LocalScale().y, 85);
    EXPECT_TRUE(!theme->perfectLineAnim->IsEnabled() && theme->perfectLineInArea->IsActive());
}

TEST_F(Variants, TheWaterFollowsTheHitLineAndTakesTheColourOfAnySky) {
    const auto lake = PutOn<Lake>("china_01");
    const auto before = lake->water->color;
    Mood(2);
    app.RunSeconds(3.3);
    // Blue less red is compared rather than one channel, so that water which merely grew brighter
    // wouldn't pass.
    EXPECT_GT(lake->water->color.b - lake->water->color.r, before.b - before.r + 0.05f);
    const float foot = lake->water->Bounds().y;
    core->perfectLine->SetLocalPosition(Vector2{0, -2});
    // The water is read after this message, since moving the line alone doesn't tell the theme
    // about it.
    Announce(MessageBusType::SyncLineChanged, {});
    EXPECT_NEAR(lake->water->Bounds().Max().y, core->perfectLine->Position().y, 0.001f);
    // The foot stays where it was while the top meets the line, so the water is stretched and not
    // moved.
    EXPECT_NEAR(lake->water->Bounds().y, foot, 0.001f);
}

TEST_F(Variants, StarsBringTheirThingsInTheirOrder) {
    struct {
        std::string theme;
        std::function<std::vector<Ref<SceneObject>>(const Ref<ThemeController>&)> things;
        // One group of digits for each of stars 1 to 3, a digit per thing, and a space after each
        // group because the loop below adds one. For worldcup, "10 11 11 " means that star 1
        // brings the cloud, star 2 adds the smoke and star 3 changes neither.
        std::string shown;  // after each star
    } cases[] = {
        {"bluesky",
         [](auto t) {
             const auto b = t.template As<ThemeBlueSky>();
             return std::vector{b->chim, b->song, b->botbien};
         },
         "100 100 111 "},
        {"valley",
         [](auto t) {
             const auto v = t.template As<ThemeValley>();
             return std::vector{v->effectLacay, v->effectChim};
         },
         "10 10 11 "},
        {"worldcup",
         [](auto t) {
             const auto w = t.template As<ThemeWorldCup>();
             return std::vector{w->cloud2, w->smoke2};
         },
         "10 11 11 "},
        {"rockconcert",
         [](auto t) {
             const auto r = t.template As<ThemeRock>();
             return std::vector{r->fireUp, r->musicNote2};
         },
         "10 10 11 "},
        {"xmas", [](auto t) { return t.template As<CrossfadeTheme>()->_effectsPhase; }, "11000 11100 11100 "},
        {"japan_01", [](auto t) { return t.template As<CrossfadeTheme>()->_effectsPhase; }, "10000 11000 11100 "},
        {"popular_faded", [](auto t) { return t.template As<ThemeFaded>()->effectsPhase; }, "010 001 001 "}};
    for (const auto& [name, things, expected] : cases) {
        const auto theme = PutOn<ThemeController>(name);
        std::string seen;
        for (int star = 1; star <= 3; ++star) {
            Star(star);
            app.RunSeconds(2.1);
            seen += Active(things(theme)) + " ";
        }
        EXPECT_EQ(seen, expected) << name;
    }
}

TEST_F(Variants, ACrossfadeLeavesTheThingsOfItsMood) {
    // The second change comes 1 s into the first. After 1.5 s more the cover holds sky 1 at half
    // its alpha, after 2.5 s the things of mood 0 are still out, and after 3.1 s those of mood 3
    // have replaced them and the cover is off.
    const auto theme = PutOn<CrossfadeTheme>("leaves");
    EXPECT_FALSE(theme->_blurRender->IsEnabled());
    theme->ChangeBgMainSprite(1);
    app.RunSeconds(1);
    theme->ChangeBgMainSprite(3);
    app.RunSeconds(1.5);
    EXPECT_EQ(theme->_blurRender->sprite, theme->moodChangeBgs[1]);
    EXPECT_NEAR(theme->_blurRender->color.a, 0.5f, 0.02f);
    app.RunSeconds(1);
    EXPECT_EQ(Active(theme->_effectsPhase), "10000");  // the first fade never ended
    app.RunSeconds(0.6);
    EXPECT_EQ(Active(theme->_effectsPhase), "00010");
    EXPECT_FALSE(theme->_blurRender->IsEnabled());
}

TEST_F(Variants, AStarThatComesDuringAFadeIsNotHiddenByIt) {
    for (const auto* name : {"theme_08", "theme_03"}) {
        const auto theme = PutOn<PhaseFadeTheme>(name);
        // The three stars come without a frame between them, so the later ones meet a fade that
        // has hardly begun.
        Star(1);
        Star(2);
        Star(5);
        EXPECT_EQ(theme->blurEffect->sprite, theme->effectsPhase[1]->sprite);
        app.RunSeconds(3.1);
        // Star 5 ends at the third picture, and the two before it must be off, whichever fade was
        // under way when it came.
        for (std::size_t i = 0; i < 3; ++i) EXPECT_EQ(theme->effectsPhase[i]->Object()->IsActive(), i == 2) << name;
        EXPECT_FALSE(theme->blurEffect->Object()->IsActive());
    }
}

TEST_F(Variants, TheCoverOfATrialReportsOnceAndAfterItsFade) {
    for (const auto* name : {"polarbear", "theme_08", "theme_03", "popular_faded"}) {
        const auto theme = PutOn<ThemeController>(name);
        int reports = 0;
        // The cover is asked for twice in a row, yet one report is due, and not before the fade
        // has run its time.
        for (int i = 0; i < 2; ++i) theme->ShowBlurBG({app.Owner(), [&] { ++reports; }});
        EXPECT_EQ(reports, 0) << name;
        app.RunSeconds(1.1);
        EXPECT_EQ(reports, 1) << name;
    }
    bool isTold = false;
    PutOn<ThemeController>("default")->ShowBlurBG({app.Owner(), [&] { isTold = true; }});
    EXPECT_TRUE(isTold);  // it has none
}

TEST_F(Variants, LoopsBeginWithTheirStarsAndEndWithTheTheme) {
    const auto town = PutOn<ThemeIndependenceDay>("independenceday");
    Star(1);
    app.RunSeconds(4.9);
    // Star 1 starts neither the planes nor the fireworks, even after nearly five seconds; star 2
    // has to come first.
    EXPECT_FALSE(town->planes->IsPlaying() || town->fireworks[0]->pars->IsAlive());
    Star(2);
    EXPECT_TRUE(app.RunUntil([&] { return town->fireworks[0]->pars->IsAlive(); }, 4));
    EXPECT_TRUE(app.RunUntil([&] { return town->planes->IsPlaying(); }, 9.2));

    const auto beach = PutOn<ThemeSummer>("summer");
    // Star 1 alone wouldn't do for the ball, the clouds' colour and their shortened delay
    // together, so both stars are sent before the three are checked.
    for (const int star : {1, 3}) Star(star);
    EXPECT_EQ(beach->clouds[1]->randomDelay, beach->speed_1_star_clouds - 5);
    EXPECT_EQ(beach->clouds[1]->rend->color, beach->colorClouds);
    EXPECT_TRUE(app.RunUntil([&] { return beach->ballAnm->IsPlaying(); }, 20.1));

    const auto race = PutOn<ThemeWorldCup>("worldcup");
    // The goal runs for 5 s: it still plays at 4.8 s, and by 5.3 s it has stopped and the fade to
    // 0.1, which takes 0.1 s, is over too.
    Star(5);
    app.RunSeconds(4.8);
    EXPECT_TRUE(race->goal->IsPlaying());
    app.RunSeconds(0.5);
    EXPECT_FALSE(race->goal->IsPlaying());
    EXPECT_NEAR(race->goalRend->color.a, 0.1f, 0.001f);
}

TEST_F(Variants, LightsAnswerPresses) {
    LayTiles();
    const auto gate = PutOn<ThemeWithFigure>("circular");
    Press(tapped);
    app.RunSeconds(0.15);
    // The second press falls 0.15 s after the first. The light is on at that moment and off again
    // 0.1 s later, so repeated presses don't hold it on.
    Press(tapped);
    EXPECT_TRUE(gate->backgroundLightVFX->IsActive());
    app.RunSeconds(0.1);
    EXPECT_FALSE(gate->backgroundLightVFX->IsActive());
    gate->ChangeBgMainSprite(9);
    EXPECT_EQ(gate->girlSprite->sprite, gate->modeChangeGirls[4]);

    const auto stage = PutOn<ThemeStage>("concert");
    Press(tapped);
    app.RunSeconds(0.3);
    // The press lifts the light to nearly full after 0.3 s, and by 0.7 s it is back at exactly
    // 0.5, its value at rest.
    EXPECT_NEAR(stage->stageLight->color.a, 1, 0.06f);
    app.RunSeconds(0.4);
    EXPECT_EQ(stage->stageLight->color.a, 0.5f);

    const auto raft = PutOn<ThemeRock>("rockconcert");
    Press(tapped);
    EXPECT_TRUE(raft->spectrum->IsHit());
    // The effect swings between full and clear, about 4 s each way, so readings 4.02 s apart meet
    // it near opposite ends. The small excess adds up over the three passes, hence the tolerance.
    for (const float first : {1.0f, 0.0f, 1.0f}) {
        app.RunSeconds(4.02);
        EXPECT_NEAR(raft->effects[0]->color.a, first, 0.05f);
    }
    core->OnGameEndRound.Raise(0);
    EXPECT_FALSE(raft->spectrum->IsHit());
}

TEST_F(Variants, FiguresMoveWhileTilesArePlayed) {
    LayTiles();
    const auto jetty = PutOn<ThemeMemeCat2>("cat");
    const auto once = jetty->_animDecors[static_cast<std::size_t>(tapped->lane)];
    const auto looped = jetty->_animDecors[static_cast<std::size_t>(held->lane)];
    // The figure for a lane has to stand over that lane, or it would answer the wrong tile.
    EXPECT_NEAR(looped->Object()->Position().x, core->GetXByLane(held->lane), 0.001f);
    Press(tapped);
    Complete(tapped);
    Press(held);
    EXPECT_TRUE(once->IsPlaying() && jetty->_backgroundCatAnimator->IsIn("Spinning"));
    app.RunSeconds(2);
    // After 2 s the figure of the short tile has finished, while that of the held tile has started
    // over; a time below 0.3 s shows that it loops rather than lingers on its end.
    EXPECT_TRUE(!once->IsPlaying() && looped->IsPlaying() && looped->_spriteAnimation->Time() < 0.3f);
    core->OnTileHit_PointerUp.Raise(held, {});
    // Letting go ends the figure and its light, but the cat in the background waits for the tile's
    // completion.
    EXPECT_FALSE(looped->IsPlaying() || looped->_lightEffect->IsEnabled());
    Complete(held);
    EXPECT_TRUE(jetty->_backgroundCatAnimator->IsIn("Neutral"));

    const auto mouse = PutOn<ThemeRatDance>("zod")->_backgroundRatAnimator;
    // The same press and completion come twice: the mouse still moves 2 s into the first and
    // stands still after the second.
    for (const float speed : {1.0f, 0.0f}) {
        Press(tapped);
        app.RunSeconds(2);
        Complete(tapped);
        EXPECT_EQ(mouse->speed, speed);
    }
    core->OnLoseGame.Raise();
    EXPECT_TRUE(mouse->GetBool("IsSessionDone"));
    core->OnContinueGame.Raise();
    EXPECT_FALSE(mouse->GetBool("IsSessionDone"));
    core->OnEndGame.Raise();
    // A new start has to clear what the end of the last game left, just as a continued game clears
    // what a loss set.
    core->OnGameStart.Raise(0);
    EXPECT_FALSE(mouse->GetBool("IsSessionDone"));
}

TEST_F(Variants, SkiesComeWipedInOrInTheirOrderOrWithAMaterial) {
    const auto mist = PutOn<ThemeNewDefault>("new_default");
    Mood(2);
    app.RunSeconds(0.77);
    // The old sky stays in the sprite while the threshold falls from 1 to about 0. After that the
    // sprite takes sky 2 and the threshold returns to 1, ready for the next wipe.
    EXPECT_EQ(Sky(mist), 0);
    EXPECT_NEAR(mist->bgSprite->material->GetFloat("_ThreshHold"), 0, 0.06f);
    app.RunSeconds(0.8);
    EXPECT_EQ(Sky(mist), 2);
    EXPECT_EQ(mist->bgSprite->material->GetFloat("_ThreshHold"), 1);
    // The packaged material must not have gained a texture, or every other user of it would
    // inherit this theme's sky.
    EXPECT_EQ(Assets::Load<Material>("themes/wipe")->GetTexture("_NextTex"), nullptr);

    const auto moon = PutOn<SequentialMoodChangeThemeController>("theme_02");
    for (const auto& [wraps, expected] :
         {std::pair(true, std::vector{3, 4, 0}), std::pair(false, std::vector{3, 4, 4})}) {
        moon->_wrapAround = wraps;
        moon->SetMoodIndex(3);
        // Index 5 is out of range and is ignored, so 3 stays current.
        moon->SetMoodIndex(5);
        EXPECT_EQ(moon->GetCurrentMoodIndex(), 3);
        std::vector<int> skies;
        for (int i = 0; i < 3; ++i) {
            // The number in the message doesn't matter to this theme. Each change shows the
            // current sky and moves on: 3, then 4, then 0 where it wraps, or 4 again where it
            // doesn't.
            Mood(1);
            app.RunSeconds(0.2);
            skies.push_back(Sky(moon));
        }
        EXPECT_EQ(skies, expected);
    }

    const auto gourds = PutOn<ThemeHalloween>("halloween");
    Mood(3);
    Announce(MessageBusType::FeverModeColor, Color::Yellow);
    app.RunSeconds(0.2);
    EXPECT_EQ(gourds->bgSprite->material, gourds->_halloweenMaterials[3]);
    // The fever colour was announced above, yet this background keeps its white, since its look
    // comes from the material of the mood.
    EXPECT_EQ(gourds->bgSprite->color, Color::White);
    EXPECT_TRUE(gourds->GetStartBtnSound() && gourds->GetSongFinishSound() && gourds->GetMoodChangeSFX()->Has(4));
    // The loudness is worked out by this call, so it has to come before Average_dBs is read.
    gourds->_themeConfig->CacheTapSFXAudioVariables();
    EXPECT_LT(gourds->GetMoodChangeSFX()->Get(4).Average_dBs, -5);
    using enum gameplay::TapEffectType;
    EXPECT_EQ(gourds->GetTapEffectConfig()->TryGetTapEffect(ShortTile)->EffectDuration, 0.45f);
    EXPECT_EQ(gourds->GetExcludedTapEffectTypes(), std::vector{Convergence});
}

TEST_F(Variants, VideosTakeTurnsWithTheClipThatWasPreparedForTheNextMood) {
    LayTiles();
    // The map names mood 3 as the next, which is the clip that the second player has to prepare.
    core->moodMap = {{100, 3}};
    const auto theme = PutOn<ThemeWithVideoPlayer>("theme_04");
    const auto first = theme->_videoPlayerA, second = theme->_videoPlayerB;
    Mood(1);  // too early
    EXPECT_TRUE(first->IsPlaying() && !second->IsPlaying());
    app.RunSeconds(0.5);
    EXPECT_FALSE(theme->_videoPlaceHolder->Object()->IsActive());
    EXPECT_EQ(second->Clip(), theme->_moodVideoClips[3]);

    int pictures = 0;
    for (int frame = 0; frame < 300; ++frame) {  // longer than the clip
        const auto before = theme->bgSprite->sprite;
        app.Step();
        // Counts the frames in which the picture changed. The clip shows a new one every fourth
        // frame, so 300 frames give about 75, and a clip that stopped at its end would give fewer.
        pictures += theme->bgSprite->sprite != before;
    }
    EXPECT_NEAR(pictures, 75, 2);

    Mood(3);
    EXPECT_TRUE(second->IsPlaying() && !first->IsPlaying());
    // The zoom reaches its peak at 0.18 s.
    app.RunSeconds(0.18);
    EXPECT_NEAR(theme->bgSprite->Object()->LocalScale().x, 1.2f, 0.02f);
    theme->OnPauseApp(true);
    EXPECT_FALSE(second->IsPlaying());
    theme->OnPauseApp(false);
    app.RunSeconds(1.3);
    // Resuming starts the active player alone. The other has been prepared anew by now, and 1.48 s
    // after the change the zoom, which takes 1.38 s, has ended.
    EXPECT_TRUE(second->IsPlaying() && !first->IsPlaying() && first->IsPrepared());
    EXPECT_EQ(theme->bgSprite->Object()->LocalScale().x, 1);
}

}  // namespace
}  // namespace themes
