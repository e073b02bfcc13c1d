/*
 * Builds the chain of containers from which scenes get their services. The project's scope
 * registers its installers and shared tools; the scope of all scenes announces itself to the scene
 * stack and, once its own container is built, makes the game's scope beneath it. That one waits
 * for the feature flags when the device is online, then runs its installers one by one. Until its
 * container exists, GetRoot answers with the scope of all scenes, so the order of these steps
 * decides which services a new scene can see.
 */
#include "start/roots/RootScopes.h"

#include "app/kit/FileUtils.h"
#include "app/kit/GenericLogger.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/ProjectSignals.h"
#include "config/ConfigManager.h"
#include "config/GameSettingInitial.h"
#include "config/flags/FeatureRemoteConfig.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "ui/navigation/stack/SSApplication.h"

namespace app {

// --- the project

void ProjectRootLifetimeScope::Configure(ContainerBuilder& builder) {
    RootLifetimeScope::Configure(builder);
    // Either installer may be left empty in the template; an empty one is skipped, as in the list
    // further down.
    for (const auto& installer : {_analyticInstaller, _loadingProcessInstaller})
        if (installer) installer->Install(builder);
    RegisterSignalBus(builder);
    DeclareSignal<ToastSignal, LoadingProcessSequenceStartSignal>(builder);
    if (_gameSettingInitial) builder.RegisterInstance(_gameSettingInitial);
    builder.Register<kit::GenericLogger>(Lifetime::Singleton).As<kit::ILogger>();
    builder.Register<FileUtils>(Lifetime::Singleton).As<IFileUtility>();
    for (const auto& installer : scriptableObjectInstallers)
        if (installer) installer->Install(builder);
}

void ProjectRootLifetimeScope::Describe(TypeBuilder<ProjectRootLifetimeScope>& t) {
    using S = ProjectRootLifetimeScope;
    t.Base<RootLifetimeScope>();
    t.Fields<&S::_analyticInstaller, &S::_loadingProcessInstaller, &S::scriptableObjectInstallers,
             &S::_gameSettingInitial>();
}
REGISTER_COMPONENT(ProjectRootLifetimeScope);

// --- all scenes

void ScenesRootLifetimeScope::Configure(ContainerBuilder& builder) {
    RegisterSignalBus(builder);
    DeclareSignal<SongResultProcessedSignal, VfxToggleSignal, SongUnlockSignal>(builder);
    SceneLifetimeScope::Configure(builder);
    navigation::SSApplication::SetSceneRootScope(this);
    // The game's scope is made from the finished container, so this has to wait until the build is
    // over.
    builder.OnBuilt.Add(this, [this](const Ref<Container>& resolver) { BuildGameRootAsync(resolver); });
}

Task<> ScenesRootLifetimeScope::BuildGameRootAsync(Ref<Container> resolver) {
    // Without a template there is no game scope, and GetRoot goes on returning this one.
    if (!_gameRoot) co_return;
    const ParentOverride within(this);
    _gameRootInstance = resolver->Instantiate(_gameRoot);
    const Ref<GameRootLifetimeScope> game = _gameRootInstance;
    game->Object()->SetParent(Object());
    // Set before the first wait and cleared on both ways out. If it stayed set after an exception,
    // whoever asks IsGameRootPending would be told to wait for a scope that no longer comes.
    _isGameRootPending = true;
    try {
        co_await game->InstallAsync();
    } catch (...) {
        _isGameRootPending = false;
        throw;
    }
    _isGameRootPending = false;
}

Ref<LifetimeScope> ScenesRootLifetimeScope::GetRoot() {
    // The instance exists during the whole wait, but its container does not, so both are checked.
    if (_gameRootInstance && _gameRootInstance->GetContainer()) return *_gameRootInstance;
    return this;
}

void ScenesRootLifetimeScope::Describe(TypeBuilder<ScenesRootLifetimeScope>& t) {
    t.Base<SceneLifetimeScope>();
    t.Field<&ScenesRootLifetimeScope::_gameRoot>();
}
REGISTER_COMPONENT(ScenesRootLifetimeScope);

// --- the game

Ref<Container> GameRootLifetimeScope::Services() {
    const auto game = Scenes::FindFirst<GameRootLifetimeScope>();
    return game ? game->GetContainer() : nullptr;
}

Task<> GameRootLifetimeScope::InstallAsync() {
    // Offline there is no wait at all: Build follows at once, within the same call.
    if (Device().IsOnline()) {
        // The feature flags are complete when a fetch has ended, also a failed one.
        co_await Until(
            [] { return config::FeatureRemoteConfig::IsCompleted() && config::ConfigManager::IsInstanceValid(); });
        co_await NextFrame();
    }
    Build();
}

void GameRootLifetimeScope::Configure(ContainerBuilder& builder) {
    LifetimeScope::Configure(builder);
    for (const auto& entry : _installers) {
        // Gives null for an empty entry and for an installer of another kind; both end in the
        // warning below.
        auto* installer = dynamic_cast<IGameLifetimeInstaller*>(entry.Get());
        bool isInstalled = false;
        // An exception leaves isInstalled false, so an installer that throws is reported like one
        // that declines, and the loop goes on with the next.
        if (installer) Guarded([&] { isInstalled = installer->TryInstall(builder); });
        if (isInstalled) continue;
        const auto name = entry ? entry->Name() : "(none)";
        Log::Warning("[GameRootLifetimeScope] Installer " + name + " cannot install its dependencies.");
    }
}

void GameRootLifetimeScope::Describe(TypeBuilder<GameRootLifetimeScope>& t) {
    t.Base<LifetimeScope>();
    t.Field<&GameRootLifetimeScope::_installers>();
}
REGISTER_COMPONENT(GameRootLifetimeScope);

// --- services in a scene

void GeneralMonoInstaller::Install(ContainerBuilder& builder) {
    MonoInstaller::Install(builder);
    for (const auto& component : _monoBehaviours) builder.RegisterInstance(component).AsSelf();
}

void GeneralMonoInstaller::Describe(TypeBuilder<GeneralMonoInstaller>& t) {
    t.Base<MonoInstaller>();
    t.Field<&GeneralMonoInstaller::_monoBehaviours>();
}
REGISTER_COMPONENT(GeneralMonoInstaller);

}  // namespace app
