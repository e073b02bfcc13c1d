/*
 * Feeds grades straight into the events of a real song scene and checks what the streak pays and
 * shows: the digits, the call-out, the milestones and the bar. No tile is pressed; Grade stands in
 * for the player and raises the event itself. Bonuses are caught on the message bus in the order
 * they are paid. A test that needs its own configuration sets it before Begin, because the combo
 * manager reads it when it is created.
 */
#include "gameplay/core/combo/ComboManager.h"

#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/core/combo/CallOutText.h"
#include "gameplay/effects/streak/NewComboEffect.h"
#include "gameplay/effects/streak/PerfectContinuity.h"
#include "gameplay/effects/streak/ProgressBarEffect.h"
#include "gameplay/testing/SongScene.h"

namespace gameplay {
namespace {

class Streaks : public testing::Test, protected SongScene {
protected:
    void Begin() {
        ASSERT_TRUE(Open());
        digits = Scenes::FindFirst<PerfectContinuity>();
        scope = play->Object()->GetInParents<LifetimeScope>()->GetContainer();
        app::MessageBus::Subscribe(app::MessageBusType::BonusScore, {app.Owner(), [this](const app::Message& message) {
                                                                         paid.push_back(message.data.Get<int>(0));
                                                                     }});
    }
    static void Configure(const config::CallOutTextConfig& config) {
        app::Singleton::FeatureConfig()->CallOutTextConfig.Set(true, config);
    }
    void Grade(int times, HitPrecision grade = HitPrecision::PERFECT, bool isEarly = false) {
        for (int i = 0; i < times; ++i) {
            // The streak is counted first and the event raised after it, since the listeners read
            // Counter while they handle the event.
            Scenes::FindFirst<NoteHitPrecisionLogic>()->PerfectStreak(grade);
            NoteHitPrecisionLogic::OnTileHit_PointerDown.Raise({core->NextTile(), {}, grade, isEarly});
        }
        // The whole batch falls into one step, so even 300 presses take no time on the screen.
        app.Step();
    }
    // As a player reads them, from left to right.
    std::string Shown() const {
        std::string text;
        for (const auto& word : Scenes::FindFirst<NewComboEffect>()->Object()->GetAllInChildren<WorldText>())
            text += word->Text();
        auto slots = digits->Object()->GetAllInChildren<SpriteRenderer>();
        // The scene lists the digit slots from right to left. The names lose their first seven
        // characters, "digits/", and slots without a sprite or material are passed over.
        std::ranges::reverse(slots);
        for (const auto& slot : slots)
            if (slot->sprite && slot->material)
                text += slot->sprite->Name() == "digits/times" ? " x" : slot->sprite->Name().substr(7);
        return text;
    }

    Ref<PerfectContinuity> digits;
    Ref<Container> scope;
    std::vector<int> paid;
};

TEST_F(Streaks, FillTheDigitsAndPayOnceAtEachStage) {
    Begin();
    Grade(24);
    EXPECT_EQ(Shown(), "PERFECT x24");
    // 24 of the 25 presses to the first stage fill 0.96.
    EXPECT_FLOAT_EQ(digits->Fill(), 0.96f);
    EXPECT_TRUE(paid.empty());
    const int before = Counter::score;
    Grade(1);
    EXPECT_EQ(paid, std::vector{10});
    // The press scores as well, so the total grows by more than the bonus of 10.
    EXPECT_GT(Counter::score, before + 10);
    EXPECT_EQ(digits->ColorIndex(), 1);
    // At 0.4 seconds the call-out is fully visible; at 1.2 seconds it has faded out.
    app.RunSeconds(0.4);
    const auto callOut = Scenes::FindFirst<CallOutText>()->Object()->GetInChildren<WorldText>();
    EXPECT_EQ(callOut->Text(), "+10");
    EXPECT_EQ(callOut->color.a, 1);
    app.RunSeconds(0.8);
    EXPECT_EQ(callOut->color.a, 0);

    // GREAT carries the streak on, 25 + 300 = 325, while the word changes with the latest grade.
    Grade(300, HitPrecision::GREAT);
    EXPECT_EQ(paid, (std::vector{10, 20, 40, 60, 80, 100}));
    EXPECT_EQ(Shown(), "GREAT x325");
    EXPECT_EQ(digits->Fill(), 1);  // the last colour stays
}

TEST_F(Streaks, MayCallTheirStagesOutWithAPicture) {
    Begin();
    auto& stage = Scenes::FindFirst<ComboVisualHandler>()->Thresholds().front();
    // A particle would take the place of the picture, so it has to go.
    stage.Particle = nullptr;
    stage.Sprite = Assets::Load<Sprite>("ui/star");
    Grade(25);
    const auto callOut = Scenes::FindFirst<CallOutText>();
    EXPECT_EQ(callOut->GetComponent<SpriteRenderer>()->sprite, stage.Sprite);
    EXPECT_EQ(callOut->Object()->GetInChildren<WorldText>()->Text(), "+10");
}

TEST_F(Streaks, BeginAnewAfterAWorsePressAReviveOrAReplay) {
    Begin();
    const auto signals = scope->Resolve<app::SignalBus>();
    const std::function<void()> breaks[] = {
        [&] { Grade(1, HitPrecision::GOOD); }, [&] { signals->Fire(app::ReviveSignal()); },
        [&] { signals->Fire(app::ReplaySignal()); }, [&] { core->OnShieldHit_Completed.Raise(core->NextTile(), {}); }};
    for (const auto& breakIt : breaks) {
        // The stage at 25 pays 10, and the other 5 presses fill a fifth of the way to 50. The same
        // payment in each round proves that the break before it sent the stages back to the first.
        Grade(30);
        EXPECT_EQ(std::exchange(paid, {}), std::vector{10});
        EXPECT_FLOAT_EQ(digits->Fill(), 0.2f);
        breakIt();
        EXPECT_EQ(digits->Fill(), 0);
        EXPECT_EQ(digits->ColorIndex(), 0);
    }
    // The last break was the hit on a shield, which reads as LATE.
    EXPECT_EQ(Shown(), "LATE");
    Grade(1, HitPrecision::BAD, true);
    EXPECT_EQ(Shown(), "EARLY");
    const auto drops = Scenes::FindFirst<NewComboEffect>()->Object()->FindChild("Shown/Less");
    EXPECT_GT(drops->GetComponent<ParticleSystem>()->ParticleCount(), 0);
}

TEST_F(Streaks, WithoutABarPassOverSkippedStagesAndRepeatTheLast) {
    // Stages 2 and 8 are skipped. The streak pays at 4, 6 and 10, then the last stage again at 15;
    // the next would be 20, past the 19 presses. Times 1.5, the points 5, 3, 2 and 2 become 7.5,
    // 4.5, 3 and 3, rounded to 8, 4, 3 and 3.
    Configure({.ThresholdDatas = {{2, 1, true}, {4, 5}, {6, 3}, {8, 7, true}, {10, 2}}, .HitAfterMaxThreshold = 5});
    auto& multiplier = app::Singleton::FeatureConfig()->ScoreMultiplier;
    multiplier.Set(true, {.Multiplier = 1.5f});
    Begin();
    Grade(19);
    EXPECT_EQ(paid, (std::vector{8, 4, 3, 3}));  // halves go to the even neighbour
}

TEST_F(Streaks, HaveAsManyStagesAsRemoteConfigNames) {
    // An empty override leaves the configuration's own defaults, whose eight stages all fall
    // within 100 presses.
    Configure({});
    Begin();
    Grade(100);
    EXPECT_EQ(paid, (std::vector{5, 10, 15, 20, 25, 30, 40, 50}));
}

TEST_F(Streaks, AreStillCountedWhereTheyAreNotPaid) {
    // With the flag off the combo manager destroys its object, so nothing is paid. The digits do
    // not depend on it and go on counting, while the bar stays hidden.
    app::Singleton::FeatureConfig()->CallOutTextConfig.Set(false);
    Begin();
    Grade(30);
    EXPECT_EQ(Shown(), "PERFECT x30");
    EXPECT_TRUE(paid.empty());
    EXPECT_FALSE(scope->Instantiate("gameplay/streak/bar", core->trans->FindChild("Screen"))->IsActive());
}

TEST_F(Streaks, HaveMilestonesThatGoOnBeyondTheirList) {
    Begin();
    std::vector<int> reached;
    // The listener notes the streak at the moment of the call, which works because Counter is
    // updated before the event.
    NewComboEffect::OnStreakMilestoneAchieved.Add(app.Owner(),
                                                  [&] { reached.push_back(Counter::current_perfect_streak); });
    Grade(420);
    EXPECT_EQ(reached, (std::vector{25, 50, 100, 150, 200, 300, 400}));
}

TEST_F(Streaks, OnABarJumpAheadAndAreFollowedAfterAPause) {
    // With one stage at 10, five presses fill half the bar, here a width of 225. The preview jumps
    // there at once, and the fill follows after a pause.
    Configure({.ThresholdDatas = {{10, 5}}, .UseProgressBar = true});
    Begin();
    const auto bar = scope->Instantiate("gameplay/streak/bar", core->trans->FindChild("Screen"));
    const auto width = [&](const char* name) { return bar->FindChild(name)->GetComponent<RectTransform>()->Width(); };
    const auto group = bar->GetComponent<CanvasGroup>();
    app.RunSeconds(0.2);
    EXPECT_EQ(group->alpha, 0);
    Grade(5);
    app.RunSeconds(0.3);
    EXPECT_EQ(group->alpha, 1);
    EXPECT_FLOAT_EQ(width("Preview"), 225);
    EXPECT_EQ(width("Fill"), 0);
    const auto isSeen = [&](const char* light) {
        return bar->FindChild(light)->GetComponent<ParticleSystem>()->ParticleCount() > 0;
    };
    EXPECT_FALSE(isSeen("Fill/End/Spark") || isSeen("Fill/End/Flash"));
    // The lights at the end of the fill are dark while it waits and must both be seen within 2
    // seconds.
    EXPECT_TRUE(app.RunUntil([&] { return isSeen("Fill/End/Spark") && isSeen("Fill/End/Flash"); }, 2));
    app.RunSeconds(1.2);
    EXPECT_NEAR(width("Fill"), 225, 1);
    // Without further presses the bar fades away again.
    EXPECT_LT(group->alpha, 0.1f);
}

}  // namespace
}  // namespace gameplay
