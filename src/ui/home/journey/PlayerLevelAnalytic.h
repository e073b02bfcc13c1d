// Tells analytics of the level journey: levels, its tutorials, openings of its tab, and each gift.
#pragma once
#include "app/SignalBus.h"
#include "engine/scene/Container.h"
#include "player/level/LevelSignals.h"
#include "player/level/PlayerLevelModel.h"
#include "ui/home/Room.h"

namespace app {
struct Message;
}
namespace navigation {
struct TutorialStepFinishedSignal;
}

namespace home {

// Also used by LevelTutorialSystem, which passes the onboarding name along when it runs the
// tutorial that leads home.
struct LevelAnalyticConstant {
    static constexpr const char* USER_LEVEL_UP_EVENT = "journey_level_up";
    static constexpr const char* LEVEL_JOURNEY_ONBOARD_TRIGGERED_EVENT = "journey_ob_start";
    static constexpr const char* JOURNEY_TUTORIAL_CLICK_EVENT = "journey_ob_click";
    static constexpr const char* JOURNEY_TAB_OPEN_EVENT = "journey_tab_open";
    static constexpr const char* JOURNEY_REWARD_CLAIM_EVENT = "journey_reward_claim";
};

// The constants are inherited privately: this class uses them without a prefix, while other code
// has to name LevelAnalyticConstant.
class PlayerLevelAnalytic : public Tracked, LevelAnalyticConstant {
public:
    PlayerLevelAnalytic(const Ref<app::SignalBus>& signalBus, const Ref<Container>& resolver,
                        Ref<player::PlayerLevelModel> model);

    // LevelTutorialSystem calls this just before it stores the key that stops a second call.
    void LogJourneyOnboardImpression() const;
    void LogJourneyTabOpen() const;

    static void Describe(TypeBuilder<PlayerLevelAnalytic>& t);

private:
    void OnPlayerLevelUp(const player::PlayerLevelChangedSignal& signal);
    void OnTutorialStepFinished(const navigation::TutorialStepFinishedSignal& signal);
    void OnJourneyRewardGranted(const player::JourneyGrantedRewardSignal& signal);
    void OnSceneTypeChanged(const app::Message& message);

    Ref<player::PlayerLevelModel> _model;
    // Begins with the name given to the tutorial that leads home, since the constructor looks up
    // only the two journey types. The constructor adds the IDs it finds to this one.
    std::set<std::string> tutorialIds{LEVEL_JOURNEY_ONBOARD_TRIGGERED_EVENT};
};

}  // namespace home
