/*
 * Runs the real installer and signal bus through one player's story and compares the analytics
 * events as text. Experience, tab changes, tutorial steps and a claim follow one another, and each
 * stage builds on the level and the waiting gifts left by the one before. Take returns what was
 * sent since its last call, so each expectation covers its own stage only.
 */
#include "ui/home/journey/PlayerLevelAnalytic.h"

#include "analytics/testing/SentEvents.h"
#include "app/MessageBus.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/ProjectSignals.h"
#include "engine/testing/TestApp.h"
#include "player/level/PlayerLevelRewardService.h"
#include "player/wallet/CurrencyService.h"
#include "ui/home/journey/PlayerLevelServiceInstaller.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

namespace home {
namespace {

TEST(PlayerLevelAnalytic, TellsOfEachLevelVisitTapAndGift) {
    const TestApp game;
    ContainerBuilder builder;
    app::RegisterSignalBus(builder);
    // The installer declares the level signals itself; these three belong to other features and
    // have to be declared here.
    app::DeclareSignal<navigation::TutorialStepFinishedSignal, player::ModifyCurrencySignal,
                       app::SongResultProcessedSignal>(builder);
    Assets::Load<PlayerLevelServiceInstaller>("PlayerLevelServiceInstaller")->Install(builder);
    const auto resolver = builder.Build();
    const auto signals = resolver->Resolve<app::SignalBus>();
    analytics::SentEvents sent;

    // One gain crosses two levels, and each is reported. The onboarding event stands between them
    // because it follows the step from level 0 and isn't repeated for level 2.
    signals->Fire(player::AddExpSignal{450});
    EXPECT_EQ(sent.Take(), "journey_level_up(level=1) journey_ob_start(accumulated_count=1) journey_level_up(level=2)");

    using enum navigation::MergeSceneType;
    // HOME lies between the two visits and must send nothing, so three changes give two events.
    for (const auto tab : {LEVEL_JOURNEY, HOME, LEVEL_JOURNEY})
        app::MessageBus::AnnouceHighPriorityMessage({app::MessageBusType::SetSceneType, tab});
    EXPECT_EQ(sent.Take(),
              "journey_tab_open(current_level=2 claimable_reward=2 accumulated_count=1) "
              "journey_tab_open(current_level=2 claimable_reward=2 accumulated_count=2)");

    // The first ID is built into the analytic's set, the next two come from the installed
    // tutorials, and the last is unknown and must be dropped.
    for (const char* tutorial : {"journey_ob_start", "first_level_up", "journey_reward", "another"})
        signals->Fire(navigation::TutorialStepFinishedSignal{{tutorial, "step", {{"tap", tutorial}}}});
    EXPECT_EQ(sent.Take(),
              "journey_ob_click(tap='journey_ob_start') journey_ob_click(tap='first_level_up') "
              "journey_ob_click(tap='journey_reward')");

    // Both milestones are claimed together at level 2, so level_claimed differs while
    // current_level is the same.
    resolver->Resolve<player::PlayerLevelRewardService>()->GrantAllCachedReward();
    EXPECT_EQ(sent.Take(),
              "journey_reward_claim(level_claimed=1 current_level=2 reward_type='Coin' reward_id='coin' "
              "reward_amount=50) "
              "journey_reward_claim(level_claimed=2 current_level=2 reward_type='Coin' reward_id='coin' "
              "reward_amount=50)");
    resolver->Dispose();
}

}  // namespace
}  // namespace home
