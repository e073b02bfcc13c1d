/*
 * Chooses the moment for the two level tutorials and keeps in Settings which of them has had its
 * turn. The signal of the first level sets a flag in memory unless the home scene is already
 * current; when that scene has loaded, the flag is taken and the tutorial starts.
 * CheckAndPlayTutorial is the common way in, for this class and for the views, and finds a
 * tutorial in the container by its type.
 */
#include "ui/home/journey/LevelTutorialSystem.h"

#include "app/MessageBus.h"
#include "engine/data/Settings.h"
#include "ui/home/journey/PlayerLevelAnalytic.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

namespace home {

using navigation::SceneManager;
using navigation::TutorialConfiguration;

void Describe(EnumBuilder<LevelJourneyTutorialType>& e) {
    using enum LevelJourneyTutorialType;
    e.Values<FirstLevelUp, JourneyRewardOnboard>();
}

LevelTutorialSystem::LevelTutorialSystem(Ref<Container> resolver, const Ref<app::SignalBus>& signalBus,
                                         Ref<player::IPlayerLevelService> levelService,
                                         Ref<PlayerLevelAnalytic> analytic)
    : _resolver(std::move(resolver)), _levelService(std::move(levelService)), _analytic(std::move(analytic)) {
    signalBus->Subscribe<player::PlayerLevelChangedSignal>({this, &LevelTutorialSystem::OnPlayerLevelUp});
    app::MessageBus::Subscribe(app::MessageBusType::OnSceneLoaded,
                               {this, [this](const app::Message&) { OnSceneLoaded(); }});
}

void LevelTutorialSystem::Describe(TypeBuilder<LevelTutorialSystem>& t) {
    t.Constructor<Ref<Container>, Ref<app::SignalBus>, Ref<player::IPlayerLevelService>, Ref<PlayerLevelAnalytic>>();
}

void LevelTutorialSystem::OnPlayerLevelUp(const player::PlayerLevelChangedSignal& signal) {
    // Lets through only the step away from level 0, and only while the stored key is still 0. The
    // key is written below, so a second start from level 0 on the same settings changes nothing.
    if (signal.OldLevel != 0 || signal.NewLevel < 1 || Settings::GetInt(LEVEL_JOURNEY_ONBOARD_TRIGGER_KEY) != 0) return;
    _analytic->LogJourneyOnboardImpression();
    Settings::SetInt(LEVEL_JOURNEY_ONBOARD_TRIGGER_KEY, 1);
    Settings::Flush();
    // Also for who leaves the result before its bar has filled, or whose song counts only at the next start.
    _cacheShowFirstlevelUpTutorial = SceneManager::Instance()->CurrentScene != navigation::Scenes::MergeSceneUI_3;
}

bool LevelTutorialSystem::CanPlayTutorial(LevelJourneyTutorialType type) const {
    // FirstLevelUp has no condition of its own here, because its callers check for the first
    // level. A value outside the enum is refused.
    if (type != LevelJourneyTutorialType::JourneyRewardOnboard) return type == LevelJourneyTutorialType::FirstLevelUp;
    return Settings::GetInt(MAP_ONBOARD_TRIGGER_KEY) != 1 && _levelService->GetPlayerLevel() > 0;
}

void LevelTutorialSystem::CheckAndPlayTutorial(LevelJourneyTutorialType type) {
    const auto tutorial = _resolver->TryResolve<TutorialConfiguration>(type);
    if (!tutorial || !CanPlayTutorial(type)) return;
    if (type == LevelJourneyTutorialType::JourneyRewardOnboard) {
        // Stored before the steps run, so a tutorial that is broken off doesn't return at the next
        // opening.
        Settings::SetInt(MAP_ONBOARD_TRIGGER_KEY, 1);
        Settings::Flush();
    } else if (SceneManager::Instance()->CurrentScene == navigation::Scenes::ResultUI) {
        // On the result screen the tutorial itself has to wait: the flag keeps it for the home
        // scene, and another tutorial leads there if one is registered under that key.
        _cacheShowFirstlevelUpTutorial = true;
        if (const auto wayHome = _resolver->TryResolve<TutorialConfiguration>(FORCE_HOME_TUT_CONFIG_KEY))
            wayHome->RunTutorialSteps(_resolver, LevelAnalyticConstant::LEVEL_JOURNEY_ONBOARD_TRIGGERED_EVENT, true);
        return;
    }
    tutorial->RunTutorialSteps(_resolver, "", true);
}

Task<> LevelTutorialSystem::OnSceneLoaded() {
    co_await NextFrame();
    co_await Seconds(_delayShowCacheTutorial);
    // The scene is tested first, so && leaves the flag set while some other scene loads. The
    // exchange then clears it, and a later visit home doesn't repeat the tutorial.
    if (SceneManager::Instance()->CurrentScene == navigation::Scenes::MergeSceneUI_3 &&
        std::exchange(_cacheShowFirstlevelUpTutorial, false))
        CheckAndPlayTutorial(LevelJourneyTutorialType::FirstLevelUp);
}

}  // namespace home
