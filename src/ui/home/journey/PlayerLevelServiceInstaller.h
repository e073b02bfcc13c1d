// Brings levels, their gifts, tutorials and analytics into the game's root scope. Experience is counted always; the
// level flag brings the formula and the milestones, and makes this level the one that players see.
#pragma once
#include "app/scopes/Installers.h"
#include "player/level/RewardItems.h"
#include "ui/home/journey/LevelTutorialSystem.h"
#include "ui/navigation/tutorials/steps/TutorialSteps.h"

namespace home {

class PlayerLevelServiceInstaller : public app::ScriptableObjectInstaller, public app::IGameLifetimeInstaller {
public:
    bool CanInstall() const override { return true; }
    bool TryInstall(ContainerBuilder& builder) override { return Install(builder), true; }
    void Install(ContainerBuilder& builder) override;
    void OnContainerBuilt(Ref<Container> resolver) override;
    static void Describe(TypeBuilder<PlayerLevelServiceInstaller>& t);

private:
    static Task<> ApplyRemoteConfigAsync(Ref<Container> resolver);

    Dictionary<LevelJourneyTutorialType, Asset<navigation::TutorialConfiguration>> _tutorialConfigurations;
    Asset<player::JourneyRewardAssetConfig> _rewardAssetConfig;
};

}  // namespace home
