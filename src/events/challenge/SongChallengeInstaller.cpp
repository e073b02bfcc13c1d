/*
 * Registers the challenge's objects with the dependency containers of three scopes. The root
 * installer goes first, if the feature is on: it offers the controller, the model and the two
 * scene installers, keyed so that a scene can find its own. Those installers then add what home or
 * the result screen needs, built around the root's controller. Install merely describes how things
 * are made; OnContainerBuilt then resolves the objects that have to exist from the beginning.
 */
#include "events/challenge/SongChallengeInstaller.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "config/flags/FeatureConfig.h"
#include "events/challenge/SongChallengeHomeNotificationController.h"
#include "events/challenge/SongChallengeResult.h"
#include "ui/navigation/Scenes.h"

namespace events {

REGISTER_TYPE(SongChallengeInstaller);
REGISTER_TYPE(SongChallengeHomeInstaller);
REGISTER_TYPE(SongChallengeResultInstaller);

void SongChallengeInstaller::Describe(TypeBuilder<SongChallengeInstaller>& t) {
    using I = SongChallengeInstaller;
    t.Base<ScriptableObjectInstaller>();
    t.Fields<&I::_assetConfig, &I::_homeInstaller, &I::_resultInstaller>();
}

bool SongChallengeInstaller::CanInstall() const {
    return app::Singleton::FeatureConfig()->SongChallengeConfig.IsEnabled();
}

// False means that the challenge is off or that its registration threw. The exception is logged
// and stops here, so the caller can go on without the challenge.
bool SongChallengeInstaller::TryInstall(ContainerBuilder& builder) {
    if (!CanInstall()) return false;
    try {
        Install(builder);
        return true;
    } catch (const std::exception& error) {
        app::LogV2::LogError(
            Format("[{0}] Failed to install dependencies: {1}", "SongChallengeInstaller", error.what()));
        return false;
    }
}

void SongChallengeInstaller::Install(ContainerBuilder& builder) {
    constexpr auto key = EventChallengeType::SongChallenge;
    ScriptableObjectInstaller::Install(builder);
    // The factory runs after Install has returned, so it keeps its own handle on the assets
    // instead of reaching through this installer.
    const auto make = [assets = _assetConfig](const Ref<Container>& container) {
        return container->Make<SongChallengeController>(container->Resolve<SongChallengeModel>(), assets);
    };
    // One singleton answers to all three types, so whoever asks for the timer gets the very
    // controller that runs the schedule. The key is part of the registration: a lookup by
    // interface has to name SongChallenge, as the home installer does.
    builder.RegisterFactory<SongChallengeController>(Lifetime::Singleton, make)
        .AsSelf()
        .As<IEventChallengeTimer>()
        .As<IEventChallengeController>()
        .Keyed(key);
    // Registered after the controller that needs it, which does no harm: the factory resolves the
    // model when it runs, not here.
    builder.Register<SongChallengeModel>(Lifetime::Singleton);
    builder.RegisterInstance(_assetConfig);
    // The key pairs the challenge with a scene, which keeps this installer apart from the
    // result's, registered under the same base type.
    builder.RegisterInstance(_homeInstaller)
        .AsSelf()
        .As<app::ScriptableObjectInstaller>()
        .Keyed({key, navigation::Scenes::MergeSceneUI_3});
    builder.RegisterInstance(_resultInstaller)
        .AsSelf()
        .As<app::ScriptableObjectInstaller>()
        .Keyed({key, navigation::Scenes::ResultUI});
}

void SongChallengeInstaller::OnContainerBuilt(Ref<Container> resolver) {
    // The controller is made here if nobody has asked for it yet. The result of InitAsync is not
    // awaited, so the container does not wait for it.
    SongChallengeController::Of(resolver)->InitAsync();
}

// In both scenes the signal is declared before OnContainerBuilt makes the one who listens to it.

void SongChallengeHomeInstaller::Install(ContainerBuilder& builder) {
    using Notification = SongChallengeHomeNotificationController;
    builder.RegisterFactory<Notification>(Lifetime::Singleton, [](const Ref<Container>& container) {
        // TryResolve gives null where no challenge is registered; the notification controller
        // accepts that and stays silent.
        return container->Make<Notification>(
            container->Resolve<app::SignalBus>(),
            container->TryResolve<IEventChallengeTimer>(EventChallengeType::SongChallenge));
    });
    app::DeclareSignal<SongChallengeUGUIOpenSignal>(builder);
    ScriptableObjectInstaller::Install(builder);
}

void SongChallengeHomeInstaller::OnContainerBuilt(Ref<Container> resolver) {
    // The result is dropped on purpose: the constructor subscribes to the signal and the scene
    // message, and without this call nothing here would build it.
    resolver->Resolve<SongChallengeHomeNotificationController>();
}

void SongChallengeResultInstaller::Install(ContainerBuilder& builder) {
    using List = SongChallengeResultSongListController;
    using Processor = SongChallengeSongResultProcessor;
    const auto makeList = [](const Ref<Container>& container) {
        // The list is handed the container itself as well as the controller and the bus.
        return container->Make<List>(container, SongChallengeController::Of(container),
                                     container->Resolve<app::SignalBus>());
    };
    const auto makeProcessor = [](const Ref<Container>& container) {
        return container->Make<Processor>(SongChallengeController::Of(container),
                                          container->Resolve<SongChallengeModel>(),
                                          container->Resolve<app::SignalBus>());
    };
    // Both are offered to the result screen through its general interfaces, and Scoped ties them
    // to the scope of that screen.
    builder.RegisterFactory<List>(Lifetime::Scoped, makeList).As<results::IResultSongListController>();
    builder.RegisterFactory<Processor>(Lifetime::Scoped, makeProcessor).As<results::ISongResultProcessor>();
    app::DeclareSignal<SongChallengeSongResultComplete>(builder);
    ScriptableObjectInstaller::Install(builder);
}

void SongChallengeResultInstaller::OnContainerBuilt(Ref<Container> resolver) {
    // Builds the list at once. The processor is left until someone asks for it.
    resolver->Resolve<results::IResultSongListController>();
}

}  // namespace events
