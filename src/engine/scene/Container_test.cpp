/*
 * Checks the container from two sides: services resolved in code, and components in small scenes
 * that get theirs from a scope. Bell and Clock write their end to one shared string, as callbacks
 * do, so a single comparison covers the order and number of calls. Tests make containers with
 * ContainerBuilder, or read a tree from JSON and start it with World::Begin, where TestScope
 * registers whatever the test has put in its configure function. The fixture resets the string,
 * the counter and the statics, so that no test depends on another.
 */
#include "engine/base/Format.h"
#include "engine/base/Static.h"
#include "engine/scene/Assets.h"
#include "engine/scene/LifetimeScope.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"
#include "engine/task/FrameDriver.h"

namespace engine {
namespace {

std::string heard;

class Speaker {
public:
    virtual ~Speaker() = default;
    virtual std::string Say() = 0;
};

// Counts the bells made since the test began, so a bell's number tells how many came before it.
int bells = 0;
class Bell : public Tracked, public Speaker, public Disposable {
public:
    int number = ++bells;
    std::string Say() override { return "bell " + std::to_string(number); }
    void Dispose() override { heard += Say() + " ends "; }
};

// Made with an argument of its own and a service.
class Clock : public Tracked, public Speaker, public Disposable {
public:
    Clock(int hour, Ref<Bell> bell) : hour(hour), bell(bell) {}
    std::string Say() override { return Format("clock {0}, {1}", hour, bell->Say()); }
    void Dispose() override { heard += Say() + " ends "; }
    // No test registers an int, so hour has to come from With; the names follow the order of the
    // constructor's arguments.
    static void Describe(TypeBuilder<Clock>& t) { t.Constructor<int, Ref<Bell>>({"hour", "bell"}); }

    int hour;
    Ref<Bell> bell;
};

class Right;
// Members are filled after an object is made and known, which is what lets these two refer to each
// other.
class Left : public Tracked {
public:
    Ref<Right> other;
    static void Describe(TypeBuilder<Left>& t) { t.Inject<&Left::other>(); }
};
class Right : public Tracked {
public:
    Ref<Left> other;
    static void Describe(TypeBuilder<Right>& t) { t.Inject<&Right::other>(); }
};
class Hen : public Tracked {
public:
    explicit Hen(Ref<Hen>) {}
    static void Describe(TypeBuilder<Hen>& t) { t.Constructor<Ref<Hen>>(); }
};

class Listener : public Component {
public:
    Ref<Speaker> speaker;
    Ref<Left> missing;
    Ref<Left> optional;
    std::vector<Ref<Speaker>> all;
    Handler<Ref<Bell>()> makeBell;
    Ref<Bell> constructed;
    // Noted during OnCreate, because a check after the scene has begun could not tell whether the
    // services came in time.
    bool hadAllInCreate = false;

    void Construct(const Ref<Bell>& bell) { constructed = bell; }
    void OnCreate() override { hadAllInCreate = speaker && constructed; }
    static void Describe(TypeBuilder<Listener>& t) {
        t.Base<Component>();
        t.Inject<&Listener::speaker>();
        t.InjectOptional<&Listener::optional>();
        t.InjectOptional<&Listener::makeBell>();
        t.Inject<&Listener::all>();
        t.ConstructOptional<&Listener::Construct>();
    }
};
REGISTER_COMPONENT(Listener);

// Names just its own member, yet gets those of Listener through Base. Nothing is registered under
// spare, so this required member gives one log line.
class NeedyListener : public Listener {
public:
    Ref<Left> needed;
    static void Describe(TypeBuilder<NeedyListener>& t) {
        t.Base<Listener>();
        t.Inject<&NeedyListener::needed>("spare");
    }
};
REGISTER_COMPONENT(NeedyListener);

// A scope whose services are told by the test.
class TestScope : public LifetimeScope {
public:
    // Static because the scopes are made from JSON by type name, so a test cannot hand them
    // anything before they build. Left empty, a scope registers nothing of its own.
    static inline Static<std::function<void(TestScope&, ContainerBuilder&)>> configure;
    int bell = 0;
    void Configure(ContainerBuilder& builder) override {
        if (*configure) (*configure)(*this, builder);
    }
    static void Describe(TypeBuilder<TestScope>& t) {
        t.Base<LifetimeScope>();
        t.Field<&TestScope::bell>();
    }
};
REGISTER_COMPONENT(TestScope);

class OtherScope : public LifetimeScope {};
REGISTER_COMPONENT(OtherScope);

class ContainerTest : public testing::Test {
protected:
    ContainerTest() {
        World::Get().playing = true;
        heard.clear();
        bells = 0;
    }
    ~ContainerTest() override {
        // Reads none when the test has disposed of the container itself, so it is not ended twice.
        if (container) container->Dispose();
        World::Get().TearDown();
        StaticBase::ResetAll();
    }
    Ref<Container> Build(ContainerBuilder& builder) { return container = builder.Build(); }
    // As a scene file would be built; it comes to life with World::Begin.
    Ref<SceneObject> Tree(const std::string& json, bool isTemplate = false) {
        return BuildTree(ReadJson(json).value(), "test", isTemplate);
    }

    Ref<Container> container;
};

TEST_F(ContainerTest, LifetimesAndParents) {
    ContainerBuilder outer;
    // Three registrations of one class under different keys do not hide each other; a request
    // finds the one whose key is equal.
    outer.Register<Bell>(Lifetime::Transient);
    outer.Register<Bell>(Lifetime::Singleton).Keyed("one");
    outer.Register<Bell>(Lifetime::Scoped).Keyed(Lifetime::Scoped);
    const auto parent = Build(outer);
    const auto child = ContainerBuilder(parent).Build();

    EXPECT_NE(parent->Resolve<Bell>(), parent->Resolve<Bell>());
    EXPECT_EQ(parent->Resolve<Bell>("one"), child->Resolve<Bell>("one"));
    EXPECT_EQ(child->Resolve<Bell>(Lifetime::Scoped), child->Resolve<Bell>(Lifetime::Scoped));
    // Registered once in the parent, but kept by whichever container is asked.
    EXPECT_NE(parent->Resolve<Bell>(Lifetime::Scoped), child->Resolve<Bell>(Lifetime::Scoped));
    // Each builder registers its own container, so the child does not reach up to its parent's.
    EXPECT_EQ(child->Resolve<Container>(), child);
    EXPECT_FALSE(child->TryResolve<Speaker>());
    EXPECT_THROW(child->Resolve<Speaker>(), NotRegistered);
    EXPECT_THROW(child->Resolve<Bell>("two"), NotRegistered);

    // This bell ends with the child although the parent registered it, while the parent's
    // singleton stays.
    const auto own = child->Resolve<Bell>(Lifetime::Scoped);
    child->Dispose();
    EXPECT_FALSE(own);
    EXPECT_FALSE(child);
    EXPECT_TRUE(parent->Resolve<Bell>("one"));
}

TEST_F(ContainerTest, OneObjectBehindSeveralFacesAndAllOfOneKind) {
    ContainerBuilder builder;
    builder.Register<Bell>(Lifetime::Singleton).AsSelf().AsInterfaces();
    builder.Register<Clock>(Lifetime::Singleton).As<Speaker>().With("hour", 3);
    // As took the clock above away from requests for Clock, so this one alone answers there. It is
    // not offered as Speaker in turn, so ResolveAll below gives the bell and clock 3, two in all.
    builder.Register<Clock>(Lifetime::Singleton).With("hour", [](const Ref<Container>&) { return 4; });
    Build(builder);
    // Asking for clock 3 makes bell 1 on the way, for its constructor; clock 4 then reuses that
    // singleton.
    EXPECT_EQ(container->Resolve<Speaker>()->Say(), "clock 3, bell 1") << "the last one counts";
    EXPECT_EQ(container->Resolve<Clock>()->Say(), "clock 4, bell 1");
    const auto all = container->ResolveAll<Speaker>();
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0].As<Bell>(), container->Resolve<Bell>());

    // What uses others ends before them.
    container->Dispose();
    EXPECT_EQ(heard, "clock 4, bell 1 ends clock 3, bell 1 ends bell 1 ends ");
}

TEST_F(ContainerTest, ServicesThatWantEachOther) {
    ContainerBuilder builder;
    builder.Register<Left>(Lifetime::Singleton);
    builder.Register<Right>(Lifetime::Singleton);
    builder.Register<Hen>(Lifetime::Singleton);
    Build(builder);
    const auto left = container->Resolve<Left>();
    EXPECT_EQ(left->other->other, left);
    // Making a Hen asks for a Hen while the singleton's depth is 1, which is its limit. The throw
    // takes the depth back to 0, so the second try starts afresh and fails for the same reason.
    EXPECT_THROW(container->Resolve<Hen>(), std::runtime_error);
    EXPECT_THROW(container->Resolve<Hen>(), std::runtime_error) << "and it can be asked again";
}

TEST_F(ContainerTest, CallbacksInOrderAndFailuresAmongThem) {
    const auto owner = SceneObject::Make("owner");
    ContainerBuilder builder;
    builder.Register<Bell>(Lifetime::Singleton);
    builder.OnBuilt.Add(owner, [](const Ref<Container>& made) { heard += made->Resolve<Bell>()->Say() + " "; });
    builder.OnBuilt.Add(owner, [](const Ref<Container>&) { throw std::runtime_error("no"); });
    builder.OnBuilt.Add(owner, [](const Ref<Container>&) { heard += "built "; });
    builder.OnDispose.Add(owner, [](const Ref<Container>& ending) { heard += ending->Resolve<Bell>()->Say() + "? "; });
    const LogLines lines;
    Build(builder)->Dispose();
    // The first two words and built come from the handlers on either side of the one that throws.
    // The question mark shows the bell still resolvable in OnDispose, before its own Dispose runs.
    EXPECT_EQ(heard, "bell 1 built bell 1? bell 1 ends ");
    EXPECT_EQ(lines.Count("no"), 1);
}

TEST_F(ContainerTest, ChannelsReachAllThenFail) {
    ContainerBuilder builder;
    Build(builder);
    const auto owner = SceneObject::Make("owner");
    const auto channel = container->Resolve<Channel<int>>();
    EXPECT_EQ(channel, container->Resolve<Channel<int>>());
    EXPECT_NE(channel, container->Resolve<Channel<int>>("other"));
    const Handler<void(const int&)> twice(owner, [](int value) { heard += std::to_string(value) + " "; });
    channel->Subscribe(twice);
    auto second = channel->Subscribe(twice);
    auto failing = channel->Subscribe(owner, [](int) { throw std::runtime_error("first"); });
    channel->Subscribe(owner, [](int) { heard += "last "; });
    // The failure comes out after all subscribers were served: 1 and 1 from the pair, then last
    // from behind the one that throws.
    EXPECT_THROW(channel->Publish(1), std::runtime_error);
    EXPECT_EQ(std::exchange(heard, ""), "1 1 last ");
    second.End();
    // A second End does nothing; had it taken the other subscription of the same handler, the 2
    // below would be missing.
    second.End();
    failing.End();
    channel->Publish(2);
    EXPECT_EQ(std::exchange(heard, ""), "2 last ");

    const LogLines lines;
    TaskSource<> slow;
    channel->SubscribeAsync(owner, [slow](int, CancelToken) { return slow.AsTask(); });
    channel->SubscribeAsync(owner, [](int, CancelToken) -> Task<> { throw std::runtime_error("at once"); });
    channel->SubscribeAsync(owner, [](int, CancelToken) { return heard += "started ", ReadyTask(); });
    const auto publishing = channel->PublishAsync(3);
    // The plain subscribers get nothing from PublishAsync, as neither 3 nor last shows up. The
    // async ones are all started at once, even the one behind the throw.
    EXPECT_EQ(heard, "started ");
    FrameDriver::RunWaits();
    // One subscriber has failed already, yet the task waits for the slow one before it reports
    // that.
    EXPECT_FALSE(publishing.Done());
    slow.Complete();
    FrameDriver::RunWaits();
    EXPECT_TRUE(publishing.Failed());
    EXPECT_THROW(publishing.Result(), std::runtime_error);
}

TEST_F(ContainerTest, ComponentsGetTheirServicesBeforeTheyAreCreated) {
    *TestScope::configure = [](TestScope& scope, ContainerBuilder& builder) {
        builder
            .RegisterFactory<Bell>(Lifetime::Singleton,
                                   [&scope](const Ref<Container>& made) {
                                       // Made through the container, so that it ends with it. Its
                                       // number is overwritten with the scope's, to show which
                                       // scope served a listener; the counter goes up all the
                                       // same.
                                       auto bell = made->Make<Bell>();
                                       bell->number = scope.bell;
                                       return bell;
                                   })
            .AsSelf()
            .As<Speaker>();
        builder.RegisterFactory<Handler<Ref<Bell>()>>(Lifetime::Transient, [](const Ref<Container>& made) {
            return Handler<Ref<Bell>()>(made, [made] { return made->Make<Bell>(); });
        });
    };
    const auto tree = Tree(R"({ "name": "tree", "children": [
        { "name": "stray", "components": [ { "is": "Listener" } ] },
        { "name": "outer", "components": [ { "is": "TestScope", "bell": 100 } ], "children": [
            { "name": "under", "components": [ { "is": "NeedyListener" } ] },
            { "name": "inner", "components": [ { "is": "TestScope", "bell": 200 }, { "is": "Listener" } ], "children": [
                { "name": "sleeper", "active": false, "components": [ { "is": "Listener" } ] } ] } ] } ] })");
    const auto bellOf = [&](const std::string& path) {
        const auto listener = tree->FindChild(path)->GetComponent<Listener>();
        return listener->speaker.As<Bell>()->number;
    };

    const LogLines lines;
    World::Get().Begin(*tree, nullptr);
    EXPECT_EQ(bellOf("stray"), 100) << "what stands under no scope is served by the first";
    EXPECT_EQ(bellOf("outer/under"), 100);
    EXPECT_EQ(bellOf("outer/inner"), 200);
    // Inactive, so it has had no OnCreate, but it is injected with the rest.
    EXPECT_EQ(bellOf("outer/inner/sleeper"), 200);
    const auto needy = tree->FindChild("outer/under")->GetComponent<Listener>();
    EXPECT_TRUE(needy->hadAllInCreate);
    EXPECT_EQ(needy->all.size(), 1u);
    // The two scopes made bells 1 and 2 and renumbered them 100 and 200, so the next one takes 3
    // from the counter.
    EXPECT_EQ(needy->makeBell()->number, 3) << "after one for each scope";
    EXPECT_EQ(lines.Texts(),
              std::vector<std::string>{"NeedyListener.needed needs Left (spare), which is not registered"});

    // A copy made by a container gets that one's services, but for what has a scope of its own.
    const auto outer = tree->FindChild("outer")->GetComponent<LifetimeScope>()->GetContainer();
    const auto original = Tree(R"({ "name": "copy", "components": [ { "is": "Listener" } ], "children": [
        { "name": "scope", "components": [ { "is": "TestScope", "bell": 7 }, { "is": "Listener" } ] } ] })",
                               true);
    const auto copy = outer->Instantiate(original);
    World::Get().Free(*original);
    EXPECT_EQ(copy->GetComponent<Listener>()->speaker.As<Bell>()->number, 100);
    EXPECT_TRUE(copy->GetComponent<Listener>()->hadAllInCreate);
    // The copying container stops at the scope, which serves its own object with its own bell.
    EXPECT_EQ(copy->FindChild("scope")->GetComponent<Listener>()->speaker.As<Bell>()->number, 7);

    const auto bell = needy->speaker;
    Destroy(tree);
    // Destroy alone leaves the bell standing; it ends in FinishFrame, and the Ref held here does
    // not keep it alive.
    EXPECT_TRUE(bell);
    World::Get().FinishFrame();
    EXPECT_FALSE(bell);
}

TEST_F(ContainerTest, ScopesFindTheirParents) {
    const auto scope = [&](const std::string& name, const std::string& fields = "") {
        const auto tree =
            Tree(R"({ "name": ")" + name + R"(", "components": [ { "is": "TestScope")" + fields + " } ] }");
        World::Get().Begin(*tree, nullptr);
        return tree->GetComponent<LifetimeScope>();
    };
    const auto project = scope("project");
    LifetimeScope::SetProjectScope(project);
    EXPECT_EQ(scope("plain")->Parent(), project);

    // Overrides end in any order; the newest open one counts.
    const auto a = scope("a"), b = scope("b");
    std::optional<ParentOverride> first(a), second(b);
    EXPECT_EQ(scope("x")->Parent(), b);
    first.reset();
    EXPECT_EQ(scope("x")->Parent(), b);
    // Opened again and now newer than second, so a counts instead of b.
    first.emplace(a);
    EXPECT_EQ(scope("x")->GetContainer()->Parent(), a->GetContainer());
    first.reset();
    second.reset();
    EXPECT_EQ(scope("x")->Parent(), project);

    LogLines lines;
    // No OtherScope exists yet, so the scope logs that and stays without a container.
    EXPECT_FALSE(scope("lost", R"(, "parentType": "OtherScope")")->GetContainer());
    EXPECT_EQ(lines.Count("lost could not find parent reference of type : OtherScope"), 1);
    const auto other = SceneObject::Make("other")->AddComponent<OtherScope>();
    EXPECT_EQ(scope("found", R"(, "parentType": "OtherScope")")->Parent(), other);

    const auto late = scope("late", R"(, "autoBuild": false)");
    EXPECT_FALSE(late->GetContainer());
    late->Build();
    EXPECT_TRUE(late->GetContainer());
}

}  // namespace
}  // namespace engine
