/*
 * Tests the scopes together: signals that climb from a scene's bus to those above, the end of that
 * bus with its scene, and the way of installers from a context to the scope. The scopes are put
 * together by hand, project first, then the one of all scenes, then the scene. Note writes each
 * call into a shared string, whose order is then compared.
 */
#include "app/scopes/AppStateCallBack.h"
#include "app/scopes/SignalBusContainerExtension.h"
#include "app/signals/GameplaySignals.h"
#include "app/signals/ProjectSignals.h"
#include "engine/testing/TestApp.h"
#include "start/roots/RootScopes.h"
#include "start/roots/SceneRoots.h"

namespace app {
namespace {

// Declared by Project alone, so it is heard there only if it climbs from the scene past the scope
// between.
struct Everywhere {};
// Outlives a single test, so one that reads it clears it first.
std::string installed;

class Note : public MonoInstaller {
public:
    // The base call hooks up the two callbacks below; without it "built" and "disposed" would
    // never be written.
    void Install(ContainerBuilder& builder) override {
        MonoInstaller::Install(builder);
        installed += Object()->Name() + " ";
    }
    void OnContainerBuilt(Ref<Container>) override { installed += "built "; }
    void OnDisposeCallBack(Ref<Container>) override { installed += "disposed "; }
    static void Describe(TypeBuilder<Note>& t) { t.Base<MonoInstaller>(); }
};

// RootLifetimeScope registers no bus of its own, so this adds the topmost one.
class Project : public RootLifetimeScope {
public:
    static void Describe(TypeBuilder<Project>& t) { t.Base<RootLifetimeScope>(); }

protected:
    void Configure(ContainerBuilder& builder) override {
        RootLifetimeScope::Configure(builder);
        RegisterSignalBus(builder);
        DeclareSignal<Everywhere>(builder);
    }
};

// Lets the test fill the protected list that a template would fill otherwise.
class Context : public SceneContext {
public:
    void Add(const Ref<MonoInstaller>& installer) { _monoInstallers.push_back(installer); }
    static void Describe(TypeBuilder<Context>& t) { t.Base<SceneContext>(); }
};

TEST(Scopes, AScenesBusReachesTheProjectsAndEndsWithTheScene) {
    TestApp game;
    const auto project = game.Owner()->AddComponent<Project>();
    LifetimeScope::SetProjectScope(project);
    EXPECT_TRUE(project->GetContainer()->Resolve<AppStateCallBack>());

    const auto scenes = SceneObject::Make("scenes")->AddComponent<ScenesRootLifetimeScope>();
    const ParentOverride within(scenes);
    const auto scene = SceneObject::Make("scene");
    const auto bus = scene->AddComponent<GameplayLifetimeScope>()->GetContainer()->Resolve<SignalBus>();
    int heard = 0;
    const auto above = project->GetContainer()->Resolve<SignalBus>();
    above->Subscribe(SignalBus::Plain<Everywhere>(game.Owner(), [&](const Everywhere&) { ++heard; }));
    const auto between = scenes->GetContainer()->Resolve<SignalBus>();
    between->Subscribe(SignalBus::Plain<SongUnlockSignal>(game.Owner(), [&](const SongUnlockSignal&) { heard += 10; }));
    bus->Fire(Everywhere());
    bus->Fire(SongUnlockSignal());
    bus->Fire(ReviveSignal());
    // Everywhere adds 1 at the project and SongUnlockSignal 10 at the scope between, each once,
    // which makes 11. ReviveSignal has no handler here and adds nothing.
    EXPECT_EQ(heard, 11);

    Destroy(scene);
    // The step lets the destruction finish. After it the reference to the scene's bus is empty,
    // while the project's bus lives on with its scope.
    game.Step();
    EXPECT_FALSE(bus);
    EXPECT_TRUE(above);
}

TEST(Scopes, AContextHandsItsInstallersToTheScope) {
    TestApp game;
    installed.clear();
    const auto scene = SceneObject::Make("scene");
    // While the object is inactive its components do not wake, which leaves time to fill the
    // context before the scope builds.
    scene->SetActive(false);
    const auto scope = scene->AddComponent<SceneLifetimeScope>();
    const auto context = scene->AddComponent<Context>();
    for (const auto* name : {"a", "b"}) context->Add(SceneObject::Make(name, scene)->AddComponent<Note>());
    LogLines lines;
    context->Add(nullptr);
    scene->SetActive(true);
    // Both installers run before either hears that the container is built. The empty third entry
    // is logged and left out, so it writes nothing.
    EXPECT_EQ(installed, "a b built built ");
    EXPECT_EQ(lines.Count("an installer of scene is missing"), 1);
    Destroy(scene);
    game.Step();
    EXPECT_EQ(installed, "a b built built disposed disposed ");
}

}  // namespace
}  // namespace app
