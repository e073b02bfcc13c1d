/*
 * Registers the level services as singletons, creates those that must listen from the start, and
 * feeds them the configuration of the level flag. Install only describes the objects;
 * OnContainerBuilt resolves them and then starts ApplyRemoteConfigAsync, which applies the
 * configuration once at the start and again if a fetch ends later. Both rounds go through
 * ApplyLevelFlag, so they set the same things.
 */
#include "ui/home/journey/PlayerLevelServiceInstaller.h"

#include "app/registry/Singleton.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/FeatureRemoteConfig.h"
#include "player/level/PlayerLevelRewardService.h"
#include "player/level/PlayerLevelService.h"
#include "ui/home/journey/PlayerLevelAnalytic.h"

namespace home {

REGISTER_TYPE(PlayerLevelServiceInstaller);

namespace {

void ApplyLevelFlag(Container& resolver) {
    const auto& flag = app::Singleton::FeatureConfig()->PlayerLevelConfig;
    // With the flag off neither the formula nor the milestones are handed over, and the services
    // keep what they have.
    if (!flag.IsEnabled()) return;
    player::LevelRewardMilestone milestones;
    milestones.ApplyRemoteConfig(flag.Config());
    resolver.Resolve<player::PlayerLevelExpCalculator>()->ApplyRemoteConfig(flag.Config());
    resolver.Resolve<player::PlayerLevelRewardService>()->ApplyLevelRewardConfigs(std::move(milestones));
}

}  // namespace

void PlayerLevelServiceInstaller::Describe(TypeBuilder<PlayerLevelServiceInstaller>& t) {
    using I = PlayerLevelServiceInstaller;
    t.Base<ScriptableObjectInstaller>();
    t.Fields<&I::_tutorialConfigurations, &I::_rewardAssetConfig>();
}

void PlayerLevelServiceInstaller::Install(ContainerBuilder& builder) {
    using namespace player;
    app::DeclareSignal<AddExpSignal, PlayerLevelChangedSignal, PlayerExpChangedSignal, PlayExpChangeEffectSignal,
                       JourneyGrantedRewardSignal, LevelRewardCachedSignal>(builder);
    // The type is the key under which LevelTutorialSystem and PlayerLevelAnalytic look a tutorial
    // up. A type without an entry is simply not found there.
    for (const auto& [type, tutorial] : _tutorialConfigurations) builder.RegisterInstance(tutorial).Keyed(type);
    builder.Register<LevelTutorialSystem>(Lifetime::Singleton);
    // One object under two names: the views ask for the interface, and both ways lead to the same
    // state.
    builder.Register<PlayerLevelService>(Lifetime::Singleton).AsSelf().As<IPlayerLevelService>();
    builder.Register<PlayerLevelModel>(Lifetime::Singleton);
    // Registered only when set; the journey view takes it as optional and then leaves its icons
    // empty.
    if (_rewardAssetConfig) builder.RegisterInstance(_rewardAssetConfig);
    builder.Register<PlayerLevelRewardService>(Lifetime::Singleton);
    builder.Register<PlayerLevelExpCalculator>(Lifetime::Singleton);
    builder.Register<SongResultExpReward>(Lifetime::Singleton);
    builder.Register<PlayerLevelAnalytic>(Lifetime::Singleton);
    ScriptableObjectInstaller::Install(builder);
}

// Each subscribes as it is made, before any screen does.
void PlayerLevelServiceInstaller::OnContainerBuilt(Ref<Container> resolver) {
    resolver->Resolve<player::IPlayerLevelService>();
    // Comes before LevelTutorialSystem, so its subscription to level changes is the earlier one
    // and the level-up event is logged ahead of the onboarding event.
    resolver->Resolve<PlayerLevelAnalytic>();
    resolver->Resolve<player::PlayerLevelRewardService>();
    resolver->Resolve<LevelTutorialSystem>();
    resolver->Resolve<player::SongResultExpReward>();
    ApplyRemoteConfigAsync(resolver);
}

// Until a fetch has ended the packaged record counts: levels must cost the same without a network.
Task<> PlayerLevelServiceInstaller::ApplyRemoteConfigAsync(Ref<Container> resolver) {
    ApplyLevelFlag(*resolver);
    // If the fetch had ended before the call above, that call already used its values and a second
    // round would add nothing.
    if (config::FeatureRemoteConfig::IsCompleted()) co_return;
    // The wait also ends when the container has gone, as it might otherwise never finish; the
    // check below then skips the update.
    co_await Until([resolver] { return !resolver || config::FeatureRemoteConfig::IsCompleted(); });
    if (resolver) ApplyLevelFlag(*resolver);
}

}  // namespace home
