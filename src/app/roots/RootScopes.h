// The three scopes that live as long as the game, each within the one before: the project's, with what every scene
// needs; that of all scenes, with the signals they share; and the game's, which waits for the settings that decide
// which features it takes in. Scenes are built under the last one that is ready.
//
// Their bodies register the signal buses; services and installers follow with the package of the start.
#pragma once
#include "app/scopes/SceneScopes.h"
#include "engine/task/Task.h"

namespace app {

class ProjectRootLifetimeScope : public RootLifetimeScope {
public:
    static void Describe(TypeBuilder<ProjectRootLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

    Asset<ScriptableObjectInstaller> _analyticInstaller;
    Asset<ScriptableObjectInstaller> _loadingProcessInstaller;
    std::vector<Asset<ScriptableObjectInstaller>> scriptableObjectInstallers;
};

// Whom the scene stack asks for the parent of the next scene's scopes.
class ISceneRootScopeAdapter {
public:
    virtual ~ISceneRootScopeAdapter() = default;
    virtual Ref<LifetimeScope> GetRoot() = 0;
};

class GameRootLifetimeScope : public LifetimeScope {
public:
    Task<> InstallAsync();
    static void Describe(TypeBuilder<GameRootLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

    std::vector<Asset<ScriptableObjectInstaller>> _installers;
};

class ScenesRootLifetimeScope : public SceneLifetimeScope, public ISceneRootScopeAdapter {
public:
    // The game's scope once it is built, else this one.
    Ref<LifetimeScope> GetRoot() override;
    static void Describe(TypeBuilder<ScenesRootLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

    std::string _gameRoot;  // its template
    static inline Static<Ref<GameRootLifetimeScope>> _gameRootInstance;
};

// Registers components of a scene as what they are.
class GeneralMonoInstaller : public MonoInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<GeneralMonoInstaller>& t);

protected:
    std::vector<Ref<Component>> _monoBehaviours;
};

}  // namespace app
