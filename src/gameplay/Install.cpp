/*
 * Registers what the gameplay scene's container hands out. InstallPlay adds the scene's own parts,
 * leaving out those that are none or switched off by the configuration. InstallLoseProcesses adds
 * the handler of a loss and the processes of its chain, chosen by the player's state and the kind
 * of offer.
 */
#include "gameplay/Install.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/GameplayTutorialManager.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/core/combo/ComboManager.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/revive/LoseProcesses.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/tiles/IStarCrownBar.h"
#include "player/profile/PlayerDataService.h"

namespace gameplay {

namespace {

// All processes are registered under the same interface, so the chain is told apart and ordered by
// priority, which each receives as a parameter of that name.
template <class Process>
void AddProcess(ContainerBuilder& builder, int priority) {
    builder.Register<Process>(Lifetime::Transient)
        .template As<IGameplayProcessChain<OnLoseProcessContext>>()
        .With("priority", priority);
}

}  // namespace

void InstallPlay(ContainerBuilder& builder, const PlayParts& parts) {
    if (parts.controller) builder.RegisterInstance(parts.controller).As<ISceneController>().AsSelf();
    if (parts.core) builder.RegisterInstance(parts.core).AsInterfaces().AsSelf();
    builder.Register<GameplayTutorialManager>(Lifetime::Singleton).AsInterfaces().AsSelf();
    // A bar that does not implement IStarCrownBar is left out, just like none.
    if (const auto bar = parts.progressBar.As<IStarCrownBar>()) builder.RegisterInstance(bar);
    if (parts.combo && app::Singleton::FeatureConfig()->CallOutTextConfig.IsEnabled()) {
        builder.RegisterInstance(parts.combo).AsInterfaces().AsSelf();
    } else {
        // Keeps IComboProgress resolvable when there is no combo or its texts are switched off.
        builder.Register<NullComboProgress>(Lifetime::Singleton).As<IComboProgress>();
    }
    // Has no such substitute: otherwise ISnapPosition is not registered here, and its users must
    // manage without.
    if (parts.grades && app::Singleton::FeatureConfig()->SnapPerfectZone.IsEnabled())
        builder.RegisterInstance(parts.grades).As<ISnapPosition>();
}

void InstallLoseProcesses(ContainerBuilder& builder, const Ref<Container>& above) {
    builder.Register<GameplayOnLoseProcessHandler>(Lifetime::Scoped)
        .As<GameplayProcessHandler<OnLoseProcessContext>>()
        .AsSelf();
    // The order matters: IsReviveFree is asked only once the player's profile is known to be
    // found.
    if (above && above->TryResolve<player::PlayerDataService>() && IsReviveFree())
        AddProcess<GameplayTutorialReviveProcess>(builder, 100);
    AddProcess<GameplayMechanicReviveProcess>(builder, 10);
    // Just one of the two offers is registered, so they can share the priority -100.
    if (GamePlayLoseLogic::IsNewOffer()) {
        AddProcess<GameplayReviveProcess>(builder, -100);
    } else {
        AddProcess<GameplayOldReviveVisualProcess>(builder, -100);
    }
}

}  // namespace gameplay
