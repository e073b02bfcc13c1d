/*
 * Shows one example scene wired in several ways, by letting one of several installers fill its
 * container. The scene context first cuts its installers down to the selected one; the lifetime
 * scope then adds the logger, hands installer C its parent object and lets the base class
 * configure the rest. All three installers register an example service, move logic and a
 * TestLogic, but with different classes and lifetimes. Installer C also sets up one of two
 * factories, and instantiates the matching spawner once the container is built.
 */
#include "devtools/examples/ExampleInstallers.h"

#include "devtools/DeveloperEntry.h"
#include "engine/ui/Touches.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace devtools::injection {

REGISTER_COMPONENT(ExampleSceneContext);
REGISTER_COMPONENT(ExampleSceneLifeTimeScope);
REGISTER_TYPE(ExampleSOInstallerA);
REGISTER_TYPE(ExampleSOInstallerB);
REGISTER_TYPE(ExampleSOInstallerC);
DEVELOPER_ENTRY("Sandboxes/Injection example", From::Home, [] { OpenSandbox("InjectionExample"); });

namespace {

// Resolves the concrete class for TestLogic's "service" parameter, whatever is registered as
// IExampleClassService. The installer therefore has to register Service under its own type as
// well.
template <class Service>
void RegisterTestLogicWith(ContainerBuilder& builder) {
    builder.Register<TestLogic>(Lifetime::Transient).With("service", [](const Ref<Container>& container) {
        return Ref<IExampleClassService>(container->Resolve<Service>());
    });
}

}  // namespace

// ---- the scene

void ExampleSceneContext::Describe(TypeBuilder<ExampleSceneContext>& t) {
    t.Base<SceneContext>();
    t.Fields<&ExampleSceneContext::_randomInstallerSelection, &ExampleSceneContext::_installerSelector>();
}

void ExampleSceneContext::InitSceneInstaller() {
    // Empties the list, so that a selector outside its range leaves no installer from it at all.
    const auto all = std::exchange(_scriptObjectInstallers, {});
    // The random choice overwrites the selector that was set in the scene; an empty list is left
    // without a draw.
    if (_randomInstallerSelection && !all.empty()) _installerSelector = Random::Int(0, static_cast<int>(all.size()));
    if (_installerSelector >= 0 && _installerSelector < std::ssize(all))
        _scriptObjectInstallers = {all[static_cast<size_t>(_installerSelector)]};
    // Comes last, so that the base class finds the shortened list.
    SceneContext::InitSceneInstaller();
}

void ExampleSceneLifeTimeScope::Describe(TypeBuilder<ExampleSceneLifeTimeScope>& t) {
    t.Base<SceneLifetimeScope>();
    t.Field<&ExampleSceneLifeTimeScope::_installerCExampleParent>();
}

void ExampleSceneLifeTimeScope::Configure(ContainerBuilder& builder) {
    builder.Register<ExampleLogger>(Lifetime::Singleton).As<ILogger>();
    // Installer C has to know the parent by the time the container is built, since ShowFactories
    // places the spawner below it. For the other installers the cast gives null.
    for (const auto& installer : GetInstallers())
        if (const auto third = installer.As<ExampleSOInstallerC>())
            third->SetExampleParentTransform(_installerCExampleParent);
    SceneLifetimeScope::Configure(builder);
}

void ExampleSceneLifeTimeScope::OnFrame() {
    if (!Touches::WasKeyPressed(Key::Space)) return;
    // Taken before the scene is closed or loaded anew, because this object belongs to it.
    const auto scene = Object()->SceneRoot()->Name();
    const auto stack = *navigation::SSSceneManager::m_Instance;
    // Without a scene stack the scene is simply loaded again; with one it is closed and opened
    // through the stack.
    if (!stack) return void(Scenes::Load(scene));
    stack->Close();
    OpenSandbox(scene);
}

// ---- the installers

void ExampleSOInstaller::Describe(TypeBuilder<ExampleSOInstaller>& t) {
    t.Base<ScriptableObjectInstaller>();
    t.Field<&ExampleSOInstaller::_exampleService>();
}

// Of the two registrations the last one counts. The copies lie in the example's scene, and go with it.
void ExampleSOInstaller::RegisterCopiesOfService(ContainerBuilder& builder) const {
    builder.RegisterInstance(_exampleService);
    // The factory holds a plain pointer to this installer, which has to outlive the container. The
    // scene's scope is looked up at each call, so it must exist when a copy is resolved.
    builder.RegisterFactory<ExampleServiceMono>(Lifetime::Transient, [this](const Ref<Container>& container) {
        return container->Instantiate(_exampleService, Scenes::FindFirst<ExampleSceneLifeTimeScope>()->Object());
    });
}

void ExampleSOInstallerA::Describe(TypeBuilder<ExampleSOInstallerA>& t) {
    t.Base<ExampleSOInstaller>();
    t.Field<&ExampleSOInstallerA::_movingObjectModel>();
}

void ExampleSOInstallerA::Install(ContainerBuilder& builder) {
    ExampleSOInstaller::Install(builder);
    RegisterCopiesOfService(builder);
    // Also registered as MoveLogicModel, so that move logic can ask for its model without knowing
    // the concrete type.
    builder.RegisterInstance(_movingObjectModel).AsSelf().As<MoveLogicModel>();
    // Here the interface and TestLogic get different classes: whoever asks for
    // IExampleClassService receives the single C, TestLogic a B of its own.
    builder.Register<ExampleClassServiceC>(Lifetime::Singleton).As<IExampleClassService>();
    builder.Register<SineWaveMoveLogic>(Lifetime::Transient).As<IMoveLogic>();
    builder.Register<ExampleClassServiceB>(Lifetime::Transient);
    RegisterTestLogicWith<ExampleClassServiceB>(builder);
}

void ExampleSOInstallerB::Describe(TypeBuilder<ExampleSOInstallerB>& t) {
    t.Base<ExampleSOInstaller>();
    t.Field<&ExampleSOInstallerB::_movingObjectModel>();
}

void ExampleSOInstallerB::Install(ContainerBuilder& builder) {
    ExampleSOInstaller::Install(builder);
    RegisterCopiesOfService(builder);
    builder.RegisterInstance(_movingObjectModel).AsSelf().As<MoveLogicModel>();
    builder.Register<LinearMoveLogic>(Lifetime::Transient).As<IMoveLogic>();
    // One registration serves both names, so in this installer TestLogic and users of the
    // interface get the same class, though not the same instance, as it is transient.
    builder.Register<ExampleClassServiceB>(Lifetime::Transient).AsSelf().As<IExampleClassService>();
    RegisterTestLogicWith<ExampleClassServiceB>(builder);
}

void ExampleSOInstallerC::Describe(TypeBuilder<ExampleSOInstallerC>& t) {
    using C = ExampleSOInstallerC;
    t.Base<ExampleSOInstaller>();
    t.Fields<&C::_moveObjectPrefab, &C::_sineMoveModels, &C::_linearMoveModels, &C::_usingFactoryWithContext,
             &C::_spawnerWithContext, &C::_spawnerWithoutContext>();
}

void ExampleSOInstallerC::SetExampleParentTransform(const Ref<SceneObject>& parent) {
    DemoRoot = parent;
    // Found by its exact name, dashes and spaces included, so renaming the object in the scene
    // breaks the link. Without a parent both roots become null.
    FactoryDemoRoot = parent ? parent->FindChild("------------- FactoryDemo -------------") : nullptr;
}

void ExampleSOInstallerC::Install(ContainerBuilder& builder) {
    ExampleSOInstaller::Install(builder);
    // The spawner is injected when it is instantiated, so this has to wait until all registrations
    // below are built.
    builder.OnBuilt.Add(this, &ExampleSOInstallerC::ShowFactories);
    builder.RegisterInstance(_moveObjectPrefab);
    builder.RegisterInstance(_linearMoveModels);
    builder.RegisterInstance(_sineMoveModels);
    RegisterCopiesOfService(builder);
    // Registered as itself too, because RegisterTestLogicWith resolves the concrete class.
    builder.Register<ExampleClassServiceC>(Lifetime::Singleton).AsSelf().As<IExampleClassService>();
    RegisterTestLogicWith<ExampleClassServiceC>(builder);
    RegisterFactories(builder);
}

void ExampleSOInstallerC::RegisterFactories(ContainerBuilder& builder) const {
    // Both kinds of logic share the interface; their own types are what tells them apart when one
    // of them is wanted.
    builder.Register<SineWaveMoveLogic>(Lifetime::Transient).As<IMoveLogic>().AsSelf();
    builder.Register<LinearMoveLogic>(Lifetime::Transient).As<IMoveLogic>().AsSelf();
    // The same flag picks the spawner in ShowFactories, so each spawner finds the kind of factory
    // that was registered for it.
    if (_usingFactoryWithContext) {
        builder.Register<MovingObjectFactory>(Lifetime::Singleton)
            .As<IFactory<MovingObject, MovingObjectType>>()
            .As<IGameObjectFactory<MovingObject, MovingObjectType>>();
        return;
    }
    using Make = SpawnerWithLambdaFactory::Make;
    // Two steps: the outer function runs when a Make is resolved, logs and fetches the prefab
    // once; the inner one runs for each object wanted and instantiates that prefab through the
    // container, so that each copy is injected.
    builder.RegisterFactory<Make>(Lifetime::Transient, [](const Ref<Container>& container) {
        container->Resolve<ILogger>()->LogInfo("Creating MovingObject using lambda factory without context.");
        return Make(container, [container, prefab = container->Resolve<MovingObject>()] {
            return container->Instantiate(prefab);
        });
    });
}

void ExampleSOInstallerC::ShowFactories(Ref<Container> built) {
    const char* how = _usingFactoryWithContext ? "with" : "without";
    built->Resolve<ILogger>()->LogInfo(Format("Using factory {0} context for MovingObject creation.", how));
    // Only the spawner that is chosen by the flag has to be assigned.
    built->Instantiate(_usingFactoryWithContext ? _spawnerWithContext->Object() : _spawnerWithoutContext->Object(),
                       FactoryDemoRoot);
}

}  // namespace devtools::injection
