/*
 * Fills the containers of the play, home and result scenes. Each scope registers the components
 * that its scene holds, calls the install functions of the rooms concerned and declares the
 * signals that live as long as the scene. The contexts of home and result add installers to their
 * lists before the base class works through them, and in this way the song challenge joins without
 * being known here by type. The choices depend on feature flags and on the play mode at the moment
 * the scene is made; a later change takes effect with the next scene.
 */
#include "start/roots/SceneRoots.h"

#include "app/registry/Singleton.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/GameplaySignals.h"
#include "app/signals/MenuSignals.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "events/EventChallengeHelper.h"
#include "gameplay/Install.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/core/combo/ComboManager.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "player/session/GlobalService.h"
#include "results/Install.h"
#include "themes/Install.h"
#include "themes/ThemeShop.h"
#include "themes/core/CosmeticController.h"
#include "ui/home/Install.h"
#include "ui/navigation/Scenes.h"

namespace app {

namespace {

Ref<Container> Above(const Ref<LifetimeScope>& parent) { return parent ? parent->GetContainer() : nullptr; }

// What the song challenge adds to a scene; none while it is switched off.
Asset<ScriptableObjectInstaller> ChallengeInstaller(const Ref<SceneLifetimeScope>& scope, navigation::Scenes scene) {
    // The installer is looked up in the scope above, because the scene's own container is still to
    // be built. A missing scope, parent or container gives null, and the callers then add nothing.
    const auto above = scope ? Above(scope->GetParentReference()) : nullptr;
    if (!above) return nullptr;
    // The key joins the kind of event with the scene, so one challenge can keep separate
    // installers for home and result under the same type.
    const ServiceKey key{events::EventChallengeType::SongChallenge, scene};
    return Asset<ScriptableObjectInstaller>::To(above->TryResolve<ScriptableObjectInstaller>(key).Get());
}

}  // namespace

// --- play

Ref<Component>& GameplayLifetimeScope::ChosenProgressBar() {
    // Returns the field itself and not a copy, since OnCreate tells the chosen bar from the others
    // by its address. With the flag off the variant is not looked at, and an unknown variant falls
    // back to the old bar.
    const auto& flag = Singleton::FeatureConfig()->NewProgressBar;
    if (!flag.IsEnabled()) return _oldProgressBarObject;
    switch (flag.Config().Variant) {
        case config::ProgressBarVariant::New_TopBar:
            return _newTopPositionProgressBarObject;
        case config::ProgressBarVariant::New_DefaultPosition:
            return _newDefaultPositionProgressBarObject;
        default:
            return _oldProgressBarObject;
    }
}

void GameplayLifetimeScope::OnCreate() {
    const auto& chosen = ChosenProgressBar();
    for (auto* bar :
         {&_oldProgressBarObject, &_newDefaultPositionProgressBarObject, &_newTopPositionProgressBarObject}) {
        // Bars that the scene does not have are passed over; the chosen one may be missing too,
        // which is why it is checked again below.
        if (bar == &chosen || !*bar) continue;
        // The field is emptied along with the object, so that nothing registered later can refer
        // to a destroyed bar.
        Destroy((*bar)->Object());
        *bar = nullptr;
    }
    // The bars may lie inactive in the scene, so the one that stays is switched on here.
    if (chosen) chosen->Object()->SetActive(true);
    // The base class comes last, so that it finds the scene with its final bar.
    SceneLifetimeScope::OnCreate();
}

void GameplayLifetimeScope::Configure(ContainerBuilder& builder) {
    // The bar is asked for a second time here. The answer fits what OnCreate has kept as long as
    // the flag does not change in between; otherwise the field would be empty.
    gameplay::InstallPlay(builder, {.controller = _gamePlaySceneController,
                                    .core = _gamePlayCore,
                                    .grades = _noteHitPrecisionLogic,
                                    .combo = _comboManager,
                                    .progressBar = ChosenProgressBar()});
    // Takes the container above as well, because which processes join depends on services that
    // already exist, while this scope's own container is still being put together.
    gameplay::InstallLoseProcesses(builder, Above(Parent()));
    themes::InstallThemes(builder, _cosmeticController, _themeShop);
    RegisterSignalBus(builder);
    DeclareSignal<StartCameraZoomSignal, StopCameraZoomSignal, ReviveSignal, SongEndEffectSignal, GameplayReadySignal,
                  ShowReviveAdsPopupSignal, PlayerFailSignal, ReviveContinueSignal, ApplyThemeSignal,
                  TilesetAppliedSignal, CameraLoseProgressCompleteSignal, ReplayButtonClickedSignal, ReplaySignal,
                  TriggerOldReviveVisualSignal, StageChangedSignal, RevivePurchasedWithCoinsSignal,
                  ReviveInsufficientCoinsSignal, ReviveTimeCountdownSignal, ReviveTimeOutSignal>(builder);
    SceneLifetimeScope::Configure(builder);
}

void GameplayLifetimeScope::Describe(TypeBuilder<GameplayLifetimeScope>& t) {
    using S = GameplayLifetimeScope;
    t.Base<SceneLifetimeScope>();
    t.Fields<&S::_gamePlaySceneController, &S::_cosmeticController, &S::_themeShop, &S::_noteHitPrecisionLogic,
             &S::_comboManager, &S::_gamePlayCore, &S::_oldProgressBarObject, &S::_newDefaultPositionProgressBarObject,
             &S::_newTopPositionProgressBarObject>();
}
REGISTER_COMPONENT(GameplayLifetimeScope);

// --- home

void HomeSceneLifetimeScope::Configure(ContainerBuilder& builder) {
    SceneLifetimeScope::Configure(builder);
    home::InstallSongList(builder);
    RegisterSignalBus(builder);
    DeclareSignal<BotItemTimerNotification, HomeSongListFilterSignal, OnClickSongCardSignal, SongResultReplaySignal,
                  SongCardFocusVisualSignal>(builder);
}

void HomeSceneContext::InitSceneInstaller() {
    if (Singleton::FeatureConfig()->SongChallengeConfig.IsEnabled())
        if (const auto challenge = ChallengeInstaller(_sceneLifetimeScope, navigation::Scenes::MergeSceneUI_3))
            _scriptObjectInstallers.push_back(challenge);
    // Has to follow the additions: the base class installs what is in the lists when it is called.
    SceneContext::InitSceneInstaller();
}

void HomeSceneLifetimeScope::Describe(TypeBuilder<HomeSceneLifetimeScope>& t) { t.Base<SceneLifetimeScope>(); }
void HomeSceneContext::Describe(TypeBuilder<HomeSceneContext>& t) { t.Base<SceneContext>(); }
REGISTER_COMPONENT(HomeSceneLifetimeScope);
REGISTER_COMPONENT(HomeSceneContext);

// --- result

void ResultSceneLifetimeScope::Configure(ContainerBuilder& builder) {
    SceneLifetimeScope::Configure(builder);
    // The card view is optional, and a scene without one registers nothing for it.
    if (_songResultCardView) builder.RegisterInstance(_songResultCardView).AsSelf();
    RegisterSignalBus(builder);
    DeclareSignal<OnClickSongCardSignal, SongResultReplaySignal, SongCardFocusVisualSignal>(builder);
}

void ResultSceneContext::InitSceneInstaller() {
    // Exactly one side books a result. The default installer stays out during a song challenge,
    // since the challenge brings its own processor and two would compete for the same interface.
    if (player::GlobalService::Instance()->playmode != player::GAME_PLAY_MODE::SONG_CHALLENGE) {
        _installers.push_back(std::make_shared<results::DefaultResultSceneInstaller>());
    } else if (const auto challenge = ChallengeInstaller(_sceneLifetimeScope, navigation::Scenes::ResultUI)) {
        _scriptObjectInstallers.push_back(challenge);
    }
    SceneContext::InitSceneInstaller();
}

void ResultSceneLifetimeScope::Describe(TypeBuilder<ResultSceneLifetimeScope>& t) {
    t.Base<SceneLifetimeScope>();
    t.Field<&ResultSceneLifetimeScope::_songResultCardView>();
}
void ResultSceneContext::Describe(TypeBuilder<ResultSceneContext>& t) { t.Base<SceneContext>(); }
REGISTER_COMPONENT(ResultSceneLifetimeScope);
REGISTER_COMPONENT(ResultSceneContext);

}  // namespace app
