// Decides when the hand shows the level journey: the way to its tab after the first level, by way of home when that
// came on the result screen, and the way to the gift when the tab is first opened.
#pragma once
#include "app/SignalBus.h"
#include "engine/scene/Container.h"
#include "player/level/IPlayerLevelService.h"
#include "player/level/LevelSignals.h"
#include "ui/home/Room.h"

namespace app {
struct Message;
}

namespace home {

class PlayerLevelAnalytic;

enum class LevelJourneyTutorialType : int { FirstLevelUp = 0, JourneyRewardOnboard = 1 };
void Describe(EnumBuilder<LevelJourneyTutorialType>& e);

class LevelTutorialSystem : public Tracked {
public:
    static constexpr const char* LEVEL_JOURNEY_ONBOARD_TRIGGER_KEY = "LEVEL_JOURNEY_ONBOARD_TRIGGER";
    static constexpr const char* MAP_ONBOARD_TRIGGER_KEY = "LEVEL_JOURNEY_MAP_ONBOARD_TRIGGER";
    static constexpr const char* FORCE_HOME_TUT_CONFIG_KEY = "ForceHomeTutorialConfig";

    LevelTutorialSystem(Ref<Container> resolver, const Ref<app::SignalBus>& signalBus,
                        Ref<player::IPlayerLevelService> levelService, Ref<PlayerLevelAnalytic> analytic);

    bool CanPlayTutorial(LevelJourneyTutorialType type) const;
    void CheckAndPlayTutorial(LevelJourneyTutorialType type);  // one that is not packaged is left out

    static void Describe(TypeBuilder<LevelTutorialSystem>& t);

private:
    static constexpr double _delayShowCacheTutorial = 0.25;

    void OnPlayerLevelUp(const player::PlayerLevelChangedSignal& signal);
    Task<> OnSceneLoaded();

    Ref<Container> _resolver;
    Ref<player::IPlayerLevelService> _levelService;
    Ref<PlayerLevelAnalytic> _analytic;
    bool _cacheShowFirstlevelUpTutorial = false;  // it waits for home
};

}  // namespace home
