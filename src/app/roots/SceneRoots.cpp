/*
 * Gives play, home and result a signal bus of their own and declares the signals that each uses.
 * The scopes differ in order: play registers its bus before the base call that runs the
 * installers, home and result after it. The contexts add nothing to SceneContext but a type of
 * their own.
 */
#include "app/roots/SceneRoots.h"

#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/GameplaySignals.h"
#include "app/signals/MenuSignals.h"

namespace app {

// Only signals of play are declared here. One that belongs to a scope above, such as
// SongUnlockSignal, is still heard there when it is fired on this bus.
void GameplayLifetimeScope::Configure(ContainerBuilder& builder) {
    RegisterSignalBus(builder);
    DeclareSignal<StartCameraZoomSignal, StopCameraZoomSignal, ReviveSignal, SongEndEffectSignal, GameplayReadySignal,
                  ShowReviveAdsPopupSignal, PlayerFailSignal, ReviveContinueSignal, ApplyThemeSignal,
                  TilesetAppliedSignal, CameraLoseProgressCompleteSignal, ReplayButtonClickedSignal, ReplaySignal,
                  TriggerOldReviveVisualSignal, StageChangedSignal, RevivePurchasedWithCoinsSignal,
                  ReviveInsufficientCoinsSignal, ReviveTimeCountdownSignal, ReviveTimeOutSignal>(builder);
    SceneLifetimeScope::Configure(builder);
}

// The installers run inside the base call, before the bus is in the builder. An installer that
// needs the bus itself can resolve it in OnContainerBuilt, when all registrations are done.
void HomeSceneLifetimeScope::Configure(ContainerBuilder& builder) {
    SceneLifetimeScope::Configure(builder);
    RegisterSignalBus(builder);
    DeclareSignal<BotItemTimerNotification, HomeSongListFilterSignal, OnClickSongCardSignal, SongCardFocusVisualSignal>(
        builder);
}

// The two song card signals are declared here as well as for home, because each scene's
// declarations go into its own container and end with it.
void ResultSceneLifetimeScope::Configure(ContainerBuilder& builder) {
    SceneLifetimeScope::Configure(builder);
    RegisterSignalBus(builder);
    DeclareSignal<OnClickSongCardSignal, SongResultReplaySignal, SongCardFocusVisualSignal>(builder);
}

// None of these five types has fields of its own, so each names only its base.
void GameplayLifetimeScope::Describe(TypeBuilder<GameplayLifetimeScope>& t) { t.Base<SceneLifetimeScope>(); }
void HomeSceneLifetimeScope::Describe(TypeBuilder<HomeSceneLifetimeScope>& t) { t.Base<SceneLifetimeScope>(); }
void HomeSceneContext::Describe(TypeBuilder<HomeSceneContext>& t) { t.Base<SceneContext>(); }
void ResultSceneLifetimeScope::Describe(TypeBuilder<ResultSceneLifetimeScope>& t) { t.Base<SceneLifetimeScope>(); }
void ResultSceneContext::Describe(TypeBuilder<ResultSceneContext>& t) { t.Base<SceneContext>(); }
REGISTER_COMPONENT(GameplayLifetimeScope);
REGISTER_COMPONENT(HomeSceneLifetimeScope);
REGISTER_COMPONENT(HomeSceneContext);
REGISTER_COMPONENT(ResultSceneLifetimeScope);
REGISTER_COMPONENT(ResultSceneContext);

}  // namespace app
