/*
 * Drives the streak displays by raising the hit events that the game raises, and checks what is
 * then visible. The streak tests share a board with the stages template on it; the others build a
 * small tree or open a whole song scene. Counter and the hit events are static, so a test sets the
 * streak first and then raises the hit.
 */
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/WorldText.h"
#include "engine/testing/TreeForTests.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/effects/stages/ComboVFXController.h"
#include "gameplay/effects/stages/RevealOnFirstEvent.h"
#include "gameplay/effects/stages/StageLevelController.h"
#include "gameplay/effects/stages/StreakManager2.h"
#include "gameplay/effects/stages/StreakTextEffect.h"
#include "gameplay/effects/streak/EffectGameplaySpawner.h"
#include "gameplay/effects/streak/NewComboEffect.h"
#include "gameplay/effects/streak/NormalComboEffect.h"
#include "gameplay/testing/SongScene.h"
#include "gameplay/testing/TestBoard.h"
#include "themes/ThemeUtils.h"
#include "themes/core/CosmeticController.h"
#include "themes/core/ThemeConfig.h"
#include "themes/core/ThemeController.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {
namespace {

// Holds a board with the stages template and the feature flag set. The thresholds are given out of
// order, with 25 marked as skipped, so the tests also rely on the controller sorting them into 10,
// 25, 50, 60, 70, 80.
class StreakStages : public testing::Test, protected TestBoard {
protected:
    StreakStages()
        : TestBoard({}, Source, {R"({ "template": "gameplay/stages/stages", "active": true })", [] {
                                     app::Singleton::FeatureConfig()->ComboVFXConfig.Set(
                                         true, {{{50}, {10}, {25, 0, true}, {60}, {70}, {80}}});
                                 }}) {
        app.Step();
    }
    void Hit(int streak) {
        // The controller reads the counter while it handles the event, so the streak has to be in
        // place before the hit is raised. A streak of 0 is sent as GOOD, which doesn't pass as a
        // streak hit.
        Counter::current_perfect_streak = streak;
        NoteHitPrecisionLogic::OnTileHit_PointerDown.Raise(
            {.Hit = streak > 0 ? HitPrecision::GREAT : HitPrecision::GOOD});
    }
    // Finds a view only while it is active, so an empty result means that no number is shown.
    Ref<ComboVFXView> View() const { return stages->Object()->GetInChildren<ComboVFXView>(); }

    // The base class has set up the board by the time this member looks for the controller.
    Ref<ComboVFXController> stages = Scenes::FindFirst<ComboVFXController>();
};

TEST_F(StreakStages, FollowTheStreakAndTellOfEachChangeOnce) {
    std::vector<int> told;
    stages->Object()
        ->GetInParents<LifetimeScope>()
        ->GetContainer()
        ->Resolve<app::SignalBus>()
        ->Subscribe<app::StageChangedSignal>(
            {app.Owner(), [&](const app::StageChangedSignal& signal) { told.push_back(signal.StageIndex); }});
    EXPECT_FALSE(View()) << "before the first hit";
    const auto halo = stages->Object()->FindChild("Shown/Halo")->GetComponent<navigation::VisualState>();
    // Each row holds the streak, its stage and the state of the halo. A streak of 30 stays in
    // stage 1 because 25 is skipped, and 999 passes six thresholds but is held at the last stage,
    // 5. Stage 3 is level 3 / 2 + 1 = 2, which is state 1.
    const std::array<int, 3> cases[] = {{0, 0, 0},  {0, 0, 0},  {9, 0, 0},   {10, 1, 0},
                                        {30, 1, 0}, {50, 3, 1}, {999, 5, 2}, {0, 0, 0}};
    for (const auto& [streak, stage, level] : cases) {
        SCOPED_TRACE(streak);
        Hit(streak);
        EXPECT_EQ(halo->state(), level);
        ASSERT_EQ(static_cast<bool>(View()), streak > 0);
        // After a miss there is no view left to ask for its place or text.
        if (streak == 0) continue;
        EXPECT_EQ(View()->Object()->SiblingIndex(), stage);
        EXPECT_EQ(View()->GetComponent<WorldText>()->Text(), std::to_string(streak));
    }
    // The first 0 comes from the step from -1 to 0. The second miss and the streaks 9 and 30 keep
    // the stage, so they add nothing.
    EXPECT_EQ(told, (std::vector{0, 1, 3, 5, 0}));
}

TEST_F(StreakStages, ANumberPopsGrowsAndSettles) {
    const auto text = SceneObject::Make("Text");
    // This text stands apart from the stages of the board, so the hits below reach its effect
    // without the controller.
    const auto effect = text->AddComponent<StreakTextEffect>();
    // Lets the time pass first and only then reads the scale.
    const auto after = [&](double seconds) { return app.RunSeconds(seconds), text->LocalScale().x; };
    Hit(1);
    EXPECT_NEAR(after(0.1), 1.01f * 1.5f, 0.01f);
    Hit(40);
    EXPECT_NEAR(after(0.25), 1.4f, 0.005f);
    EXPECT_NEAR(text->LocalRotation().z, 15, 3.01f);
    // The same streak is triggered directly here and has to pop beyond twice the size, then settle
    // to 1 within the next eight seconds.
    effect->TriggerEffect(40);
    EXPECT_GT(after(0.1), 2);
    EXPECT_NEAR(after(8), 1, 0.005f);
    Hit(1);  // after a loss
    EXPECT_GT(after(0.1), 1.4f);
    Hit(0);
    // A lost streak puts scale and rotation back almost at once, so both are compared exactly and
    // not within a tolerance.
    EXPECT_EQ(after(0.02), 1);
    EXPECT_EQ(text->LocalRotation().z, 0);

    const auto count = app.Instantiate<StreakManager2>("developer/streak_count");
    count->Add(2.7f);
    // The count is shown without its fraction, and taking away more than there is stops at 0.
    EXPECT_EQ(count->GetComponent<WorldText>()->Text(), "2");
    count->Add(-5);
    EXPECT_EQ(count->Value(), 0);
}

TEST(RevealOnFirstEvent, WaitsForTheKindsThatItsTemplateNames) {
    TestApp app;
    const std::pair<const char*, std::function<void()>> kinds[] = {
        {"_onTileHitPointerDown", [] { NoteHitPrecisionLogic::OnTileHit_PointerDown.Raise({}); }},
        {"_onTileHitPointerUp", [] { NoteHitPrecisionLogic::OnTileHit_PointerUp.Raise(nullptr, {}, 0); }},
        {"_onHitPrecisionDetermined",
         [] { NoteHitPrecisionLogic::OnHitPrecisionDetermined.Raise(0, HitPrecision::BAD); }},
        {"_onStreakMilestone", [] { NewComboEffect::OnStreakMilestoneAchieved.Raise(); }}};
    for (const auto& [named, happen] : kinds) {
        std::string fields;
        // All four switches are written out, because pointer down is on by default and would
        // otherwise reveal the part in the other three cases.
        for (const auto& [kind, unused] : kinds)
            fields += Format(", \"{0}\": {1}", kind, kind == named ? "true" : "false");
        const auto hidden =
            MakeTree<RevealOnFirstEvent>("{ \"components\": [{ \"is\": \"RevealOnFirstEvent\"" + fields + " }] }");
        // The step lets OnStart hide the object, which is its own target as no other is named.
        app.Step();
        for (const auto& [kind, other] : kinds)
            if (kind != named) other();
        EXPECT_FALSE(hidden->Object()->IsActive()) << named;
        // The second round checks that Hide makes the component wait for the same event again.
        for (int time = 0; time < 2; ++time) {
            happen();
            EXPECT_TRUE(hidden->Object()->IsActive()) << named;
            hidden->Hide();
        }
    }
}

TEST(StageLevelController, TakesTheLevelsOfItsMapAndElseTwoStagesForEach) {
    const TestApp app;
    const auto levels = MakeTree<StageLevelController>(R"({ "components": [
        { "is": "VisualState", "stateNames": ["1", "2", "3", "4", "5", "6"] },
        { "is": "StageLevelController", "_exactLevelMap": [1, 0, 5] }] })");
    // Stage 2 takes level 5 from the map, so state 4. Stage 1 has a 0 there and falls to the rule,
    // 1 / 2 + 1 = 1, and stage 3 lies beyond the map and gets level 2. Stage 40 would be level 21
    // and is held at 6, and -1 ends at level 1.
    for (const auto& [stage, state] : {std::pair(2, 4), {1, 0}, {3, 1}, {40, 5}, {-1, 0}}) {
        levels->OnStageChanged(stage);
        EXPECT_EQ(levels->GetComponent<navigation::VisualState>()->state(), state) << stage;
    }
}

TEST(EffectGameplaySpawner, ShowsOneDisplayAndCopiesThatOfAThemeOnce) {
    SongScene scene;
    ASSERT_TRUE(scene.Open());
    const auto cosmetics = scene.play->GetComponent<themes::CosmeticController>();
    const auto config = Asset(new themes::ThemeConfig);
    const auto own = Assets::Load<Template>("gameplay/streak/plain");
    config->_comboEffect = own->Root();
    // The theme's display is used, left and used again, so the last round would show a second copy
    // if one were made.
    for (const bool hasOwn : {true, false, true}) {
        cosmetics->dataTheme->_themeConfig = hasOwn ? config : nullptr;
        cosmetics->OnThemeApplied.Raise();
        const auto& camera = scene.core->trans;
        // Hidden objects are counted here, so the theme's copy has to remain while the default
        // display is shown. The lookups below see only active ones.
        EXPECT_EQ(camera->GetAllInChildren<NormalComboEffect>(true).size(), 1u);
        EXPECT_EQ(static_cast<bool>(camera->GetInChildren<NormalComboEffect>()), hasOwn);
        EXPECT_EQ(static_cast<bool>(camera->GetInChildren<NewComboEffect>()), !hasOwn);
        EXPECT_FALSE(camera->GetInChildren<ComboVFXController>());
    }
    // The parts between underscores are joined with a capital first letter and the rest in lower
    // case, and empty parts drop out. An empty id gives an empty name, without "mood".
    for (const auto& [id, name] :
         {std::pair{"NEW_DEFAULT", "moodNewDefault"}, {"xmas2024", "moodXmas2024"}, {"_A__B", "moodAB"}, {"", ""}})
        EXPECT_EQ(themes::ThemeUtils::GetMoodObjectName(id), name);
}

}  // namespace
}  // namespace gameplay
