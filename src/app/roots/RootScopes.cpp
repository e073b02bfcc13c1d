/*
 * Decides what the long-lived scopes put into their containers and which of them is the parent for
 * scenes. Each Configure adds to the builder it is given: base registrations, installers, a signal
 * bus and the signals declared for it. The order of these calls differs between the scopes and
 * settles what is already in the builder when an installer runs.
 */
#include "app/roots/RootScopes.h"

#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/ProjectSignals.h"

namespace app {

void ProjectRootLifetimeScope::Configure(ContainerBuilder& builder) {
    RootLifetimeScope::Configure(builder);
    // An empty slot is skipped. These two run before the bus is registered, while the installers
    // of the list below run after the bus and its signals.
    for (const auto& installer : {_analyticInstaller, _loadingProcessInstaller})
        if (installer) installer->Install(builder);
    RegisterSignalBus(builder);
    DeclareSignal<ToastSignal, LoadingProcessSequenceStartSignal>(builder);
    for (const auto& installer : scriptableObjectInstallers)
        if (installer) installer->Install(builder);
}

void ProjectRootLifetimeScope::Describe(TypeBuilder<ProjectRootLifetimeScope>& t) {
    using S = ProjectRootLifetimeScope;
    t.Base<RootLifetimeScope>();
    t.Fields<&S::_analyticInstaller, &S::_loadingProcessInstaller, &S::scriptableObjectInstallers>();
}
REGISTER_COMPONENT(ProjectRootLifetimeScope);

void ScenesRootLifetimeScope::Configure(ContainerBuilder& builder) {
    // The base call at the end runs the scene's installers, so the bus and its signals are already
    // in the builder by then.
    RegisterSignalBus(builder);
    DeclareSignal<SongResultProcessedSignal, VfxToggleSignal, SongUnlockSignal>(builder);
    SceneLifetimeScope::Configure(builder);
}

Ref<LifetimeScope> ScenesRootLifetimeScope::GetRoot() {
    // The container tells a built scope from one that merely exists and could not serve as a
    // parent yet.
    if (_gameRootInstance && _gameRootInstance->GetContainer()) return *_gameRootInstance;
    return this;
}

void ScenesRootLifetimeScope::Describe(TypeBuilder<ScenesRootLifetimeScope>& t) {
    t.Base<SceneLifetimeScope>();
    t.Field<&ScenesRootLifetimeScope::_gameRoot>();
}
REGISTER_COMPONENT(ScenesRootLifetimeScope);

Task<> GameRootLifetimeScope::InstallAsync() {
    // Nothing is awaited, so the container has been built when the task ends.
    Build();
    co_return;
}

void GameRootLifetimeScope::Configure(ContainerBuilder& builder) { LifetimeScope::Configure(builder); }

void GameRootLifetimeScope::Describe(TypeBuilder<GameRootLifetimeScope>& t) {
    t.Base<LifetimeScope>();
    t.Field<&GameRootLifetimeScope::_installers>();
}
REGISTER_COMPONENT(GameRootLifetimeScope);

void GeneralMonoInstaller::Install(ContainerBuilder& builder) {
    // The base call hooks OnContainerBuilt and OnDisposeCallBack to the builder; without it
    // neither would reach this installer.
    MonoInstaller::Install(builder);
    for (const auto& component : _monoBehaviours) builder.RegisterInstance(component).AsSelf();
}

void GeneralMonoInstaller::Describe(TypeBuilder<GeneralMonoInstaller>& t) {
    t.Base<MonoInstaller>();
    t.Field<&GeneralMonoInstaller::_monoBehaviours>();
}
REGISTER_COMPONENT(GeneralMonoInstaller);

}  // namespace app
