/*
 * Gathers the installers of a scene and runs them when its scope builds. SceneContext joins its
 * lists into one and gives that to the scope, whose Configure lets each installer register its
 * services, so the hand-over has to come before the build. The root scope also makes the component
 * that passes on the states of the app.
 */
#include "app/scopes/SceneScopes.h"

#include "app/scopes/AppStateCallBack.h"
#include "engine/base/Log.h"

namespace app {

void AppStateCallBack::Describe(TypeBuilder<AppStateCallBack>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(AppStateCallBack);

void RootLifetimeScope::Configure(ContainerBuilder& builder) {
    LifetimeScope::Configure(builder);
    // The component sits on a child of the scope's object, and the container hands out this same
    // instance.
    builder.RegisterInstance(SceneObject::Make("AppStateCallBack", Object())->AddComponent<AppStateCallBack>());
}

void RootLifetimeScope::Describe(TypeBuilder<RootLifetimeScope>& t) { t.Base<LifetimeScope>(); }
REGISTER_COMPONENT(RootLifetimeScope);

void SceneLifetimeScope::Configure(ContainerBuilder& builder) {
    LifetimeScope::Configure(builder);
    // There is no test for none here: SceneContext leaves empty entries out, and anyone else who
    // calls SetInstaller must do so too.
    for (const auto& installer : _installers) installer->Install(builder);
}

// The project's scope is ruled out first, since the last fallback would otherwise name it as its
// own parent. A parent already set comes before one that is searched for.
Ref<LifetimeScope> SceneLifetimeScope::GetParentReference() {
    if (IsProjectScope()) return nullptr;
    if (Parent()) return Parent();
    const auto found = FindParent();
    return found ? found : ProjectScope();
}

void SceneLifetimeScope::Describe(TypeBuilder<SceneLifetimeScope>& t) { t.Base<LifetimeScope>(); }
REGISTER_COMPONENT(SceneLifetimeScope);

void SceneContext::OnCreate() {
    if (!_sceneLifetimeScope) _sceneLifetimeScope = GetComponent<SceneLifetimeScope>();
    if (!_sceneLifetimeScope) Log::Error("[SceneContext] SceneLifeTimeScope of " + Object()->Name() + " is null!");
    InitSceneInstaller();
}

void SceneContext::InitSceneInstaller() {
    if (!_sceneLifetimeScope) return;
    SceneLifetimeScope::Installers all;
    const auto add = [&](IInstaller* installer) {
        if (installer)
            all.emplace_back(installer);
        else
            Log::Error("[SceneContext] an installer of " + Object()->Name() + " is missing");
    };
    // Configure runs the installers in this order: components of the scene, settings assets, then
    // those made in code. The last are owned by this context, and the scope only gets references
    // to them.
    for (const auto& installer : _monoInstallers) add(installer.Get());
    for (const auto& installer : _scriptObjectInstallers) add(installer.Get());
    for (const auto& installer : _installers) add(installer.get());
    _sceneLifetimeScope->SetInstaller(std::move(all));
}

void SceneContext::Describe(TypeBuilder<SceneContext>& t) {
    t.Base<Component>();
    // Lower numbers wake earlier. This lets the context hand over its list before the scope on the
    // same object builds, even when the scope was added first.
    t.ExecutionOrder(-7000);
    t.Fields<&SceneContext::_sceneLifetimeScope, &SceneContext::_monoInstallers,
             &SceneContext::_scriptObjectInstallers>();
}
REGISTER_COMPONENT(SceneContext);

}  // namespace app
