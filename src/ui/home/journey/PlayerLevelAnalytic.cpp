/*
 * Translates signals and messages of the level journey into analytics events. The constructor
 * gathers the tutorial IDs that belong to the journey, whitelists the event names and subscribes;
 * from then on each handler turns what it receives into event parameters. The level and the number
 * of waiting gifts are read from the shared model at the moment of logging. Only the onboarding
 * event comes from outside, through a direct call by LevelTutorialSystem.
 */
#include "ui/home/journey/PlayerLevelAnalytic.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/MyFireBaseAnalytic.h"
#include "app/MessageBus.h"
#include "player/level/RewardItems.h"
#include "ui/home/journey/LevelTutorialSystem.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

namespace home {

using analytics::AnalyticsHelper;

PlayerLevelAnalytic::PlayerLevelAnalytic(const Ref<app::SignalBus>& signalBus, const Ref<Container>& resolver,
                                         Ref<player::PlayerLevelModel> model)
    : _model(std::move(model)) {
    using enum LevelJourneyTutorialType;
    // The IDs come from the tutorials registered under these types, so a renamed ID needs no
    // change here. A type without a tutorial adds nothing, and its steps are then not reported.
    for (const auto type : {FirstLevelUp, JourneyRewardOnboard})
        if (const auto tutorial = resolver->TryResolve<navigation::TutorialConfiguration>(type))
            tutorialIds.insert(tutorial->TutorialID());
    // The names go in before the subscriptions below, so no handler can log an event that isn't
    // listed yet. A new event has to be added here too.
    analytics::MyFireBaseAnalytic::Whitelist->insert({USER_LEVEL_UP_EVENT, LEVEL_JOURNEY_ONBOARD_TRIGGERED_EVENT,
                                                      JOURNEY_TUTORIAL_CLICK_EVENT, JOURNEY_TAB_OPEN_EVENT,
                                                      JOURNEY_REWARD_CLAIM_EVENT});
    using A = PlayerLevelAnalytic;
    signalBus->Subscribe<player::PlayerLevelChangedSignal>({this, &A::OnPlayerLevelUp});
    signalBus->Subscribe<navigation::TutorialStepFinishedSignal>({this, &A::OnTutorialStepFinished});
    signalBus->Subscribe<player::JourneyGrantedRewardSignal>({this, &A::OnJourneyRewardGranted});
    app::MessageBus::Subscribe(app::MessageBusType::SetSceneType, {this, &A::OnSceneTypeChanged});
}

void PlayerLevelAnalytic::Describe(TypeBuilder<PlayerLevelAnalytic>& t) {
    t.Constructor<Ref<app::SignalBus>, Ref<Container>, Ref<player::PlayerLevelModel>>();
}

void PlayerLevelAnalytic::LogJourneyOnboardImpression() const {
    // This way of logging adds a running accumulated_count for the event, which the plain
    // LogAnalyticDic calls below don't have.
    AnalyticsHelper::LogEventWithAccummulatedUpdate(LEVEL_JOURNEY_ONBOARD_TRIGGERED_EVENT);
}

void PlayerLevelAnalytic::LogJourneyTabOpen() const {
    // claimable_reward counts the milestones that wait, not their single gifts: a milestone with
    // two gifts counts once.
    AnalyticsHelper::LogEventWithAccummulatedUpdate(
        JOURNEY_TAB_OPEN_EVENT, {{"current_level", _model->GetPlayerLevel()},
                                 {"claimable_reward", static_cast<int>(_model->GetMilestoneRewardsCached().size())}});
}

void PlayerLevelAnalytic::OnPlayerLevelUp(const player::PlayerLevelChangedSignal& signal) {
    AnalyticsHelper::LogAnalyticDic(USER_LEVEL_UP_EVENT, {{"level", signal.NewLevel}});
}

void PlayerLevelAnalytic::OnTutorialStepFinished(const navigation::TutorialStepFinishedSignal& signal) {
    // The signal comes for tutorials of other features as well, and the set of IDs keeps those
    // out.
    if (!tutorialIds.contains(signal.MetaData.TutorialID)) return;
    AnalyticsHelper::Parameters parameters;
    for (const auto& [key, value] : signal.MetaData.AnalyticParameters) parameters.Set(key, value);
    AnalyticsHelper::LogAnalyticDic(JOURNEY_TUTORIAL_CLICK_EVENT, std::move(parameters));
}

void PlayerLevelAnalytic::OnJourneyRewardGranted(const player::JourneyGrantedRewardSignal& signal) {
    // Sends one event for each item. level_claimed is the milestone that gave it, while
    // current_level is read now and can be higher: a gift of level 1 taken at level 2 reports 1
    // and 2.
    for (const auto& item : signal.RewardItems)
        AnalyticsHelper::LogAnalyticDic(JOURNEY_REWARD_CLAIM_EVENT, {{"level_claimed", item->Data.LevelReward},
                                                                     {"current_level", _model->GetPlayerLevel()},
                                                                     {"reward_type", Format("{0}", item->Type())},
                                                                     {"reward_id", item->Data.RewardItemId},
                                                                     {"reward_amount", item->Data.Amount}});
}

void PlayerLevelAnalytic::OnSceneTypeChanged(const app::Message& message) {
    // The message announces a change to whichever tab, so it is compared first; coming back to the
    // journey counts as another opening.
    if (message.data.Get<navigation::MergeSceneType>() == navigation::MergeSceneType::LEVEL_JOURNEY)
        LogJourneyTabOpen();
}

}  // namespace home
