// The scopes that the game's own derive from: one for the whole project, and one for each scene, which takes its
// services from installers. A SceneContext beside a scene's scope gathers those before the scope builds.
#pragma once
#include "app/scopes/Installers.h"
#include "engine/scene/LifetimeScope.h"

namespace app {

class RootLifetimeScope : public LifetimeScope {
public:
    static void Describe(TypeBuilder<RootLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;
};

class SceneLifetimeScope : public LifetimeScope {
public:
    using Installers = std::vector<Ref<IInstaller>>;

    const Installers& GetInstallers() const { return _installers; }
    void SetInstaller(Installers installers) { _installers = std::move(installers); }
    // The scope above, known before this one is built; none for the project's.
    Ref<LifetimeScope> GetParentReference();
    static void Describe(TypeBuilder<SceneLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    Installers _installers;
};

class SceneContext : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<SceneContext>& t);

protected:
    // Who derives from it adds to the lists, then calls this.
    virtual void InitSceneInstaller();

    Ref<SceneLifetimeScope> _sceneLifetimeScope;
    std::vector<Ref<MonoInstaller>> _monoInstallers;
    std::vector<Asset<ScriptableObjectInstaller>> _scriptObjectInstallers;
    std::vector<std::shared_ptr<SceneInstaller>> _installers;
};

}  // namespace app
