// A container that is made while the scene runs, below one that was chosen as its parent. Its component gets services
// of both, and the logger from the scene's scope above them.
#pragma once
#include "devtools/examples/ExampleServices.h"
#include "engine/scene/LifetimeScope.h"

namespace devtools::injection {

// Its logger is injected after construction, so PerformAction may be called only on an instance
// that a container has made.
class ParentContainerService : public Tracked {
public:
    void PerformAction() const { logger->LogInfo("Run service logic from : ParentContainerService"); }
    static void Describe(TypeBuilder<ParentContainerService>& t) { t.Inject<&ParentContainerService::logger>(); }

private:
    Ref<ILogger> logger;
};

// The counterpart that the child container registers itself; its log line shows which of the two
// levels answered.
class ChildContainerService : public Tracked {
public:
    void PerformAction() const { logger->LogInfo("Run service logic from: ChildContainerService"); }
    static void Describe(TypeBuilder<ChildContainerService>& t) { t.Inject<&ChildContainerService::logger>(); }

private:
    Ref<ILogger> logger;
};

// Sits on the prefab that ChildContainer instantiates. Construct has to run before OnStart, which
// uses what it stored.
class ChildContainerMono : public Component {
public:
    void Construct(const Ref<ParentContainerService>& parentService, const Ref<ChildContainerService>& childService,
                   const Ref<ILogger>& logger);
    void OnStart() override;
    static void Describe(TypeBuilder<ChildContainerMono>& t);

private:
    Ref<ParentContainerService> _parentService;
    Ref<ChildContainerService> _childService;
    Ref<ILogger> _logger;
};

// Registers the one service that the child does not have, so the child can get it only through its
// parent.
class ParentContainer : public LifetimeScope {
public:
    static void Describe(TypeBuilder<ParentContainer>& t) { t.Base<LifetimeScope>(); }

protected:
    void Configure(ContainerBuilder& builder) override { builder.Register<ParentContainerService>(Lifetime::Scoped); }
};

class ChildContainer : public LifetimeScope {
public:
    static void Describe(TypeBuilder<ChildContainer>& t);

protected:
    void Configure(ContainerBuilder& builder) override;

private:
    // Called when this scope's container is ready; reads the prefab's name, so _prefab has to be
    // assigned.
    void OnBuilt(Ref<Container> built);

    Ref<ChildContainerMono> _prefab;
};

class ChildContainerSpawner : public Component {
public:
    // Does nothing but log an error if either reference is unset.
    void SpawnChildContainer();
    void OnStart() override { SpawnChildContainer(); }
    static void Describe(TypeBuilder<ChildContainerSpawner>& t);

private:
    // This one is built where it stands, while the prefab below is copied under the spawner.
    Ref<ParentContainer> _parentContainer;
    Ref<ChildContainer> _childContainerPrefab;
};

}  // namespace devtools::injection
