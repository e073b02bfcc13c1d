// The three scopes that live as long as the game, each within the one before: the project's, with what every scene
// needs; that of all scenes, with the signals they share; and the game's, with the features that are switched on. That
// one waits for the remote config when there is a network. Scenes are built under the last one that is ready.
//
// The templates "project_root", "services/scenes_root" and "game_root" hold them. Services and features join them as
// installers in those files; nothing here has to know them.
#pragma once
#include "app/scopes/SceneScopes.h"
#include "engine/task/Task.h"

namespace config {
class GameSettingInitial;
}

namespace app {

// Made before any scene.
class ProjectRootLifetimeScope : public RootLifetimeScope {
public:
    static void Describe(TypeBuilder<ProjectRootLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    Asset<ScriptableObjectInstaller> _analyticInstaller;
    Asset<ScriptableObjectInstaller> _loadingProcessInstaller;
    std::vector<Asset<ScriptableObjectInstaller>> scriptableObjectInstallers;
    Ref<config::GameSettingInitial> _gameSettingInitial;
};

// Whom the scene stack asks for the parent of the next scene's scopes.
class ISceneRootScopeAdapter {
public:
    virtual ~ISceneRootScopeAdapter() = default;
    virtual Ref<LifetimeScope> GetRoot() = 0;
};

class GameRootLifetimeScope : public LifetimeScope {
public:
    // For objects that no scope makes; none until the game's own is built.
    static Ref<Container> Services();
    Task<> InstallAsync();
    static void Describe(TypeBuilder<GameRootLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    std::vector<Asset<ScriptableObjectInstaller>> _installers;  // each an IGameLifetimeInstaller
};

class ScenesRootLifetimeScope : public SceneLifetimeScope, public ISceneRootScopeAdapter {
public:
    // The game's scope once it is built, else this one.
    Ref<LifetimeScope> GetRoot() override;
    // Online the game's scope waits for the remote values; a screen that opened meanwhile would lack its services.
    static bool IsGameRootPending() { return _isGameRootPending; }
    static void Describe(TypeBuilder<ScenesRootLifetimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    Task<> BuildGameRootAsync(Ref<Container> resolver);

    Ref<GameRootLifetimeScope> _gameRoot;  // its template
    static inline Static<Ref<GameRootLifetimeScope>> _gameRootInstance;
    static inline Static<bool> _isGameRootPending{false};
};

// Registers components of a scene as what they are.
class GeneralMonoInstaller : public MonoInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<GeneralMonoInstaller>& t);

private:
    std::vector<Ref<Component>> _monoBehaviours;
};

}  // namespace app
