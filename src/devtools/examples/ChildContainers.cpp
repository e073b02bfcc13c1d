/*
 * Builds a child container at run time and fills it with a component that uses services of two
 * levels. The spawner builds the parent, names it as the parent scope and builds a copy of the
 * child; the child's OnBuilt then instantiates its prefab, whose component receives the services
 * in Construct and uses them in OnStart.
 */
#include "devtools/examples/ChildContainers.h"

namespace devtools::injection {

REGISTER_COMPONENT(ChildContainerMono);
REGISTER_COMPONENT(ParentContainer);
REGISTER_COMPONENT(ChildContainer);
REGISTER_COMPONENT(ChildContainerSpawner);

void ChildContainerMono::Describe(TypeBuilder<ChildContainerMono>& t) {
    t.Base<Component>();
    t.ConstructOptional<&ChildContainerMono::Construct>();
}

void ChildContainerMono::Construct(const Ref<ParentContainerService>& parentService,
                                   const Ref<ChildContainerService>& childService, const Ref<ILogger>& logger) {
    _parentService = parentService;
    _childService = childService;
    _logger = logger;
}

void ChildContainerMono::OnStart() {
    // Either service may be null here, and is then reported through the logger.
    _parentService ? _parentService->PerformAction() : _logger->LogError("Parent service is not injected properly.");
    _childService ? _childService->PerformAction() : _logger->LogError("Child service is not injected properly.");
}

void ChildContainer::Describe(TypeBuilder<ChildContainer>& t) {
    t.Base<LifetimeScope>();
    t.Field<&ChildContainer::_prefab>();
}

void ChildContainer::Configure(ContainerBuilder& builder) {
    // The prefab needs a finished container to be injected from, so it is made in this callback
    // and not during Configure.
    builder.OnBuilt.Add(this, &ChildContainer::OnBuilt);
    builder.Register<ChildContainerService>(Lifetime::Transient);
}

void ChildContainer::OnBuilt(Ref<Container> built) {
    const auto logger = built->Resolve<ILogger>();
    logger->LogInfo("ChildContainer built: " + Object()->Name());
    logger->LogInfo("Instantiate prefab: " + _prefab->Object()->Name());
    // Instantiated through the container, so that the copy is injected from it; the copy lies
    // below this object.
    built->Instantiate(_prefab, Object());
}

void ChildContainerSpawner::Describe(TypeBuilder<ChildContainerSpawner>& t) {
    t.Base<Component>();
    t.Fields<&ChildContainerSpawner::_parentContainer, &ChildContainerSpawner::_childContainerPrefab>();
    t.Operation<&ChildContainerSpawner::SpawnChildContainer>();
}

void ChildContainerSpawner::SpawnChildContainer() {
    if (!_parentContainer || !_childContainerPrefab)
        return Log::Error("Parent container or child container prefab is not set.");
    // The scene stack names its own scope as the parent of all that is built while a scene loads.
    const ParentOverride scene(Object()->GetInParents<LifetimeScope>());
    // Built before the child, which needs a finished container as its parent.
    _parentContainer->Build();
    // Lasts until the function returns, and so still covers the child's Build in the next line.
    const ParentOverride parent(_parentContainer);
    Instantiate(_childContainerPrefab, Object())->Build();
}

}  // namespace devtools::injection
