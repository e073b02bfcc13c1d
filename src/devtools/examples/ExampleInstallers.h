// How the scene "InjectionExample" is set up: its context picks one of three installers, and its scope adds the logger.
// A registers types behind interfaces, B one class in several roles, and C factories. The space key builds all anew.
#pragma once
#include "app/scopes/SceneScopes.h"
#include "devtools/examples/MovingObjects.h"

namespace devtools::injection {

class ExampleSceneContext : public app::SceneContext {
public:
    static void Describe(TypeBuilder<ExampleSceneContext>& t);

protected:
    void InitSceneInstaller() override;

private:
    bool _randomInstallerSelection = false;
    int _installerSelector = 0;
};

class ExampleSceneLifeTimeScope : public app::SceneLifetimeScope {
public:
    void OnFrame() override;
    static void Describe(TypeBuilder<ExampleSceneLifeTimeScope>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    Ref<SceneObject> _installerCExampleParent;
};

// What all three have: a service that is a component, of which each user gets a copy.
class ExampleSOInstaller : public app::ScriptableObjectInstaller {
public:
    static void Describe(TypeBuilder<ExampleSOInstaller>& t);

protected:
    void RegisterCopiesOfService(ContainerBuilder& builder) const;

    Ref<ExampleServiceMono> _exampleService;
};

class ExampleSOInstallerA : public ExampleSOInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<ExampleSOInstallerA>& t);

private:
    Asset<SineMovementModel> _movingObjectModel;
};

class ExampleSOInstallerB : public ExampleSOInstaller {
public:
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<ExampleSOInstallerB>& t);

private:
    Asset<LinearMovementModel> _movingObjectModel;
};

class ExampleSOInstallerC : public ExampleSOInstaller {
public:
    Ref<SceneObject> DemoRoot, FactoryDemoRoot;
    bool _usingFactoryWithContext = true;

    virtual void SetExampleParentTransform(const Ref<SceneObject>& parent);
    void Install(ContainerBuilder& builder) override;
    static void Describe(TypeBuilder<ExampleSOInstallerC>& t);

private:
    void RegisterFactories(ContainerBuilder& builder) const;
    void ShowFactories(Ref<Container> built);

    Ref<MovingObject> _moveObjectPrefab;
    Asset<SineMovementModel> _sineMoveModels;
    Asset<LinearMovementModel> _linearMoveModels;
    Ref<SpawnerWithNormalFactory> _spawnerWithContext;
    Ref<SpawnerWithLambdaFactory> _spawnerWithoutContext;
};

}  // namespace devtools::injection
