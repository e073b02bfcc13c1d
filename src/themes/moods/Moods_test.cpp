/*
 * Checks how backgrounds, mood effects, tiles and decorations answer the messages of a running
 * theme. Each test puts an object on the board, sends moods or other announcements, lets the app's
 * clock run where a fade or a delay is involved, and then reads the state of the scene. Strings
 * such as "01000" have one digit per object of a list, in list order, with 1 for an active one.
 * The order of announcements and clock steps is part of what is tested, so moving a line can
 * change what a test proves.
 */
#include "app/MessagePayloads.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/GameSettingInitial.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/effects/StarCrownManager.h"
#include "themes/core/ThemeController.h"
#include "themes/moods/DynamicBackgroundGroup.h"
#include "themes/moods/MoodChangeController.h"
#include "themes/moods/MoodFollowers.h"
#include "themes/testing/ThemeBoard.h"

namespace themes {
namespace {

using ::app::MessageBusType;

class MoodObjects : public testing::Test, protected ThemeBoard {
protected:
    // The controller is made on the first call and kept in core for later ones. The flag is set
    // before the message goes out, so a listener that reads isInfeverMode in answer to the colour
    // finds the new state.
    void Fever(bool on) {
        if (!core->fever) core->fever = core->Object()->AddComponent<gameplay::FeverModeController>();
        core->fever->isInfeverMode = on;
        Announce(MessageBusType::FeverModeColor, on ? Color::Yellow : Color::White);
    }
};

TEST_F(MoodObjects, BackgroundsSnapAtFirstThenPlayOutAndDropWhatComesMeanwhile) {
    const auto group = PutOn<DynamicBackgroundGroup>("theme_06");
    const auto& screens = group->backgroundPool;
    // The first mood shows its screen without any clock step, so there is no fade to wait for.
    Mood(1);
    EXPECT_EQ(Active(screens), "01000");
    // Mood 2 starts a fade away from screen 1. Mood 3 comes while it runs and is dropped: after
    // 0.9 seconds in all, screen 2 is the one left.
    Mood(2);
    Mood(3);
    app.RunSeconds(0.4);
    EXPECT_EQ(Active(screens), "01100");
    // The outgoing screen is drawn above the incoming one, so its falling alpha uncovers the new
    // picture.
    EXPECT_GT(screens[1]->GetInChildren<SpriteRenderer>()->sortingOrder,
              screens[2]->GetInChildren<SpriteRenderer>()->sortingOrder);
    EXPECT_NEAR(screens[1]->GetInChildren<SpriteRenderer>()->color.a, 0.5f, 0.15f);
    app.RunSeconds(0.5);
    EXPECT_EQ(Active(screens), "00100");

    Mood(4);  // neither a replay nor being hidden leaves it stuck in a switch
    group->OnReplay({});
    app.RunSeconds(1);
    EXPECT_EQ(Active(screens), "10000");
    Mood(0);
    Mood(3);
    // Hiding the group during the fade to 3 has to end that switch, or mood 1 would be dropped
    // like any mood that comes during a fade.
    for (const bool on : {false, true}) group->Object()->SetActive(on);
    Mood(1);
    app.RunSeconds(1);
    EXPECT_EQ(Active(screens), "01000");
    EXPECT_EQ(screens[1]->GetInChildren<SpriteRenderer>()->color.a, 1);

    const auto picture = Assets::Load<Sprite>("ui/star");
    group->ApplyAssets({nullptr, picture});
    EXPECT_EQ(screens[1]->FindChild("BackgroundTransition")->GetComponent<SpriteRenderer>()->sprite, picture);
    ::app::Singleton::FeatureConfig()->SwitchBackgroundAnim.Set(false);
    EXPECT_FALSE(PutOn<DynamicBackgroundGroup>("theme_06")->Object()->IsActive());
}

TEST_F(MoodObjects, BackgroundsWithoutMotionChangeAtOnceAboveOrBelowTheOldOne) {
    const auto group = PutOn<DynamicBackgroundGroup>("theme_06");
    // Without an animator the change needs no clock step. The sibling index tells the stacking: 4
    // is the last of five places, above the others, and 0 the first, below them.
    group->expectAnimator = false;
    Mood(0);
    Mood(2);
    EXPECT_EQ(Active(group->backgroundPool), "00100");
    EXPECT_EQ(group->backgroundPool[2]->SiblingIndex(), 4);
    group->newBackgroundOnTop = false;
    Mood(3);
    EXPECT_EQ(Active(group->backgroundPool), "00010");
    EXPECT_EQ(group->backgroundPool[3]->SiblingIndex(), 0);
}

TEST_F(MoodObjects, ShowTheMoodsEffectAndStepAsideDuringFever) {
    for (const auto* name : {"moodDefault", "moods/leaves"}) {
        const LogLines log;
        const auto moods = PutOn<MoodChangeController>(name);
        EXPECT_FALSE(moods->initialMoodChange->IsActive());
        Mood(0);
        app.Step();
        EXPECT_TRUE(moods->anim->IsIn("Rests"));
        Mood(2);
        app.Step();
        EXPECT_TRUE(moods->anim->IsIn("Swells"));
        // The first four digits are the mood effects, the last two those of the transition: mood 2
        // lights the second of the former and the first of the latter.
        EXPECT_EQ(Active(moods->moodEffect) + Active(moods->moodChangeTransition->_effects), "010010");
        Fever(true);
        // A mood that comes during fever is not lost. The four mood effects stay dark until fever
        // ends, and then 9, being beyond the list, lights the last of them.
        Mood(9);
        EXPECT_EQ(Active(moods->moodEffect) + Active(moods->moodChangeTransition->_effects), "000001");
        Fever(false);
        EXPECT_EQ(Active(moods->moodEffect), "0001");

        for (const int star : {2, 4}) gameplay::StarCrownManager::onStarChange.Raise(star, true);
        EXPECT_EQ(Active(moods->starEffect), "010");
        EXPECT_TRUE(moods->particleTransition->IsPlaying());
        core->OnChangeCurrentScale.Raise(1.5f);
        EXPECT_EQ(moods->anim->speed, 1.5f);
        EXPECT_EQ(log.Count(".json"), 0);
    }
    // Under this test setting fever does not hold the mood effects back, so mood 3 lights the
    // third at once.
    JoinTest("AB_FEVER_MODE5", "30|off");
    const auto moods = PutOn<MoodChangeController>("moodDefault");
    Fever(true);
    Mood(3);
    EXPECT_EQ(Active(moods->moodEffect), "0010");
}

TEST_F(MoodObjects, WhoDrawsAThemeSeesHisSkiesAndNoTransitions) {
    config::GameSettingInitial::Instance()->bDevMode = true;
    const auto theme = PutOn<ThemeController>("theme_01");
    const auto drawn = Assets::Load<Sprite>("skies/fair_0");
    // Only the first sky is given, so the second keeps the theme's own picture.
    const ::app::CreativeThemeChangeEventData drawings{.background_0 = drawn};
    Announce(MessageBusType::CreativeThemeChange, drawings);
    EXPECT_EQ(theme->bgSprite->sprite, drawn);
    EXPECT_EQ(theme->GetBackgroundSprites()[1]->Name(), "backgrounds/bright");
    const auto moods = PutOn<MoodChangeController>("moodDefault");
    // The first announcement came before this object existed, so its transition is still on; it
    // takes the repeated one to switch it off.
    EXPECT_TRUE(moods->moodChangeTransition->Object()->IsActive());
    Announce(MessageBusType::CreativeThemeChange, drawings);
    EXPECT_FALSE(moods->moodChangeTransition->Object()->IsActive());
}

TEST_F(MoodObjects, LeaveAThemeAloneThatHasItsOwn) {
    struct OwnMoods : Tracked, IThemeManager {
        std::string GetCurrentThemeID() const override { return "CAT"; }
        bool IsNotUsingDefaultMoodChange(const std::string& id) const override { return id == "CAT"; }
        bool IsDynamicBackgroundTheme() const override { return false; }
    };
    const auto manager = MakeShared<OwnMoods>();
    const auto moods = PutOn<MoodChangeController>("moodDefault");
    moods->_themeManager = Ref<OwnMoods>(manager.Get());
    Mood(2);
    EXPECT_EQ(Active(moods->moodEffect), "0000");
}

TEST_F(MoodObjects, FollowersCatchUpWithTheLastBackgroundUnlessAMoodComes) {
    const auto name = [](const auto& handler) { return handler->_tileSpriteMoodMapping[0].Renderer->sprite->Name(); };
    player::GlobalService::Instance()->bgIdxMoodChange = 4;
    auto lamp = PutOn<TileVisualOnMoodChangeHandler>("lamps/ripples");
    // The wait is longer than the handler's default delay of 0.05 seconds, so the catch-up with
    // background 4 has run.
    app.RunSeconds(0.1);
    EXPECT_EQ(name(lamp), "lamps/ripples_2");
    lamp = PutOn<TileVisualOnMoodChangeHandler>("lamps/ripples");
    // Mood 2 comes before the delay is over, so the catch-up must not replace it with 4. Neither
    // mood 7 nor a text in place of a number changes the picture.
    Mood(2);
    Mood(7);
    Announce(MessageBusType::MoodChange, "four");
    app.RunSeconds(0.1);
    EXPECT_EQ(name(lamp), "lamps/ripples_1");

    const auto moon = PutOn<ChangeSpriteByEvent>("theme_02");
    for (const int index : {3, 5}) Announce(MessageBusType::ChangeSprite, index);
    EXPECT_EQ(moon->spriteTile->sprite, moon->arrSprTile[3]);
}

}  // namespace
}  // namespace themes
