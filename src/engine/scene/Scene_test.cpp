/*
 * Drives the scene code by hand, frame by frame, and compares what happened with a text.
 * Components and listeners append words to one shared string; a test builds objects or writes
 * scene files into a temporary folder, steps frames, then takes the string and compares it whole,
 * so a missing, extra or misplaced hook shows alike. The fixture sets up and tears down around
 * each test, because the world, the assets and the data folder are global.
 */
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Binding.h"
#include "engine/scene/World.h"
#include "engine/task/FrameDriver.h"

namespace engine {
namespace {

// Each entry ends in a space. Taking the text through Heard() empties it, so an expectation covers
// only what came since the last one.
std::string heard;

// Writes down its hooks; a word in `plan` makes it misbehave in one of them.
class Probe : public Component {
public:
    std::string plan;
    Ref<Probe> other;
    Ref<SceneObject> child;
    int frames = 0;

    void Note(const char* hook) { heard += Object()->Name() + "." + hook + " "; }
    void OnCreate() override {
        Note("create");
        if (plan == "hide") Object()->SetActive(false);
        if (plan.starts_with("load ")) Scenes::Load(plan.substr(5));
    }
    void OnEnable() override {
        Note("enable");
        if (plan == "destroy") Destroy(Object());
    }
    void OnStart() override { Note("start"); }
    void OnFrame() override {
        ++frames;
        if (plan == "destroy now") {
            DestroyNow(Object());
            plan = "still here";  // the memory waits for the end of the frame
        }
        if (plan == "make" && frames == 1) SceneObject::Make("made", Object())->AddComponent<Probe>();
    }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override {
        Note("destroy");
        if (child) heard += "(" + child->Name() + ") ";
        if (other) heard += "[" + other->Object()->Name() + "] ";
    }
    void Say(std::string word) { heard += word + " "; }
    Routine WaitAndSay() {
        co_await NextFrame();
        heard += "routine ";
    }

    static void Describe(TypeBuilder<Probe>& t) {
        t.Base<Component>();
        t.Fields<&Probe::plan, &Probe::other, &Probe::child>();
        t.Operation<&Probe::Say>();
    }
};
REGISTER_COMPONENT(Probe);

class EarlyProbe : public Probe {
public:
    static void Describe(TypeBuilder<EarlyProbe>& t) {
        t.Base<Probe>();
        t.ExecutionOrder(-10);
    }
};
REGISTER_COMPONENT(EarlyProbe);

class SceneTest : public testing::Test {
protected:
    // GAME_DATA leads the file lookup to this test's own folder. The string is cleared here
    // because the teardown of an earlier test may still have written hooks to it.
    SceneTest() {
        World::Get().playing = true;
        heard.clear();
        folder = Files::Temporary("scene-test");
        std::filesystem::create_directories(folder);
        setenv("GAME_DATA", folder.c_str(), 1);
    }
    // The world goes first, while the assets and files its objects may use still exist. The
    // packaged lookup is renewed last, when variable and folder are gone.
    ~SceneTest() override {
        World::Get().TearDown();
        Assets::Clear();
        unsetenv("GAME_DATA");
        Files::Delete(folder);
        Files::FindPackagedAgain();
    }
    // One frame of a sixtieth of a second. Starts come before frames, so a component made during
    // RunFrames has its OnStart only in the next call. FinishFrame comes last: there destroyed
    // objects get their hooks and scene loads are carried out.
    void Frame() {
        auto& world = World::Get();
        Time::Advance(1.0 / 60, host += 1.0 / 60);
        world.RunStarts();
        world.RunFrames();
        FrameDriver::RunPosts();
        FrameDriver::RunWaits();
        world.RunLateFrames();
        FrameDriver::RunFrameEnd();
        world.FinishFrame();
    }
    void File(const std::string& name, const std::string& text) {
        Files::Write(folder + "/" + name, text);
        Files::FindPackagedAgain();
    }
    std::string Heard() { return std::exchange(heard, ""); }

    std::string folder;
    double host = 0;
};

// Switches the object off before the probe is added, so no hook runs until a test activates it,
// and plan is set before OnCreate reads it. A probe that is never activated stays silent.
Ref<Probe> MakeProbe(const std::string& name, const Ref<SceneObject>& parent = nullptr, const std::string& plan = "") {
    auto object = SceneObject::Make(name, parent);
    object->SetActive(false);
    auto probe = object->AddComponent<Probe>();
    probe->plan = plan;
    return probe;
}

TEST_F(SceneTest, HooksComeOnceAndInOrder) {
    auto a = MakeProbe("a");
    auto b = MakeProbe("b", a->Object());
    b->Object()->SetActive(true);
    EXPECT_EQ(Heard(), "") << "what was never active hears nothing";
    // Wakes both objects: the creates of the whole tree come before the first enable, so OnEnable
    // finds its neighbours created.
    a->Object()->SetActive(true);
    EXPECT_EQ(Heard(), "a.create b.create a.enable b.enable ");
    Frame();
    EXPECT_EQ(Heard(), "a.start b.start ");
    // a runs in all three frames and b misses the middle one, hence 3 and 2 below. Enabling again
    // repeats neither create nor start.
    b->SetEnabled(false);
    Frame();
    b->SetEnabled(true);
    Frame();
    EXPECT_EQ(Heard(), "b.disable b.enable ");
    EXPECT_EQ(a->frames, 3);
    EXPECT_EQ(b->frames, 2);

    auto hides = MakeProbe("hides", nullptr, "hide");
    hides->Object()->SetActive(true);
    // Destroy inside OnEnable makes the reference none at once, yet disable and destroy are heard
    // only at the end of the frame, behind the hooks of makes and made. OnStart never comes.
    auto dies = MakeProbe("dies", nullptr, "destroy");
    dies->Object()->SetActive(true);
    EXPECT_FALSE(dies);
    // The child is made during RunFrames, after this frame's starts, so made.start belongs to the
    // next frame.
    auto makes = MakeProbe("makes", nullptr, "make");
    makes->Object()->SetActive(true);
    Frame();
    EXPECT_EQ(Heard(),
              "hides.create dies.create dies.enable makes.create makes.enable makes.start made.create made.enable "
              "dies.disable dies.destroy ");
    Frame();
    EXPECT_EQ(Heard(), "made.start ");

    auto now = MakeProbe("now", nullptr, "destroy now");
    now->Object()->SetActive(true);
    Frame();
    EXPECT_EQ(Heard(), "now.create now.enable now.start now.disable now.destroy ");
}

TEST_F(SceneTest, DestroyedTreesReadAsNoneUntilTheirLastHooks) {
    auto service = MakeProbe("service");
    auto user = MakeProbe("user");
    auto child = SceneObject::Make("child", user->Object());
    user->child = child;
    user->other = service;
    service->Object()->SetActive(true);
    user->Object()->SetActive(true);
    Frame();
    Heard();

    // The routine is still waiting when its owner is destroyed, so its word must not turn up in
    // any later text.
    user->RunRoutine(user->WaitAndSay());
    const auto parent = SceneObject::Make("parent");
    user->Object()->SetParent(parent);
    const auto object = user->Object();
    Destroy(object);
    // The reference already reads as none, so the second call returns at once and no hook comes
    // twice.
    Destroy(object);
    Destroy(service->Object());
    EXPECT_TRUE(!user && !child && !service && parent->ChildCount() == 0);
    EXPECT_EQ(Heard(), "");
    Frame();
    // Both disables come before the first destroy. In its last hook user can read child and
    // service again, although both have read as none since the calls above.
    EXPECT_EQ(Heard(), "service.disable user.disable user.destroy (child) [service] service.destroy ");
    Frame();
    EXPECT_EQ(Heard(), "");
}

// Objects often end in the middle of what they are doing.
TEST_F(SceneTest, ObjectsMayEndFromWithinTheirOwnCode) {
    class Mortal : public Component {
    public:
        Event<> onEnd;
        std::string name = "a name that is long enough to lie on the heap";
        // Uses its members after Destroy, so the memory must last beyond the call; the heap string
        // lets a memory checker notice a write that comes too late. The object reads as inactive
        // at once, so "ended" is heard before "destroy".
        void End() {
            Destroy(Object());
            name += "!";
            heard += IsActiveAndEnabled() ? "alive " : "ended ";
        }
        void EndNow() {
            DestroyNow(Object());
            name += "!";
            heard += "ended-now ";
        }
        void OnDestroy() override { heard += "destroy "; }
        // Runs on to its next wait after ending its own owner, and must not be resumed from there.
        Routine EndLater(bool now) {
            co_await NextFrame();
            now ? EndNow() : End();
            name += "?";
            co_await NextFrame();
            heard += "never ";
        }
        static void Describe(TypeBuilder<Mortal>& t) {
            t.Base<Component>();
            t.Operations<&Mortal::End, &Mortal::EndNow>();
        }
    };
    const auto make = [] { return SceneObject::Make("mortal")->AddComponent<Mortal>(); };
    const auto after = [&](int frames) {
        while (frames-- > 0) Frame();
        return Heard();
    };
    for (const bool now : {false, true}) {
        const std::string expected = now ? "destroy ended-now " : "ended destroy ";
        auto mortal = make();
        mortal->RunRoutine(mortal->EndLater(now));
        EXPECT_EQ(after(3), expected) << "from a routine";

        mortal = make();
        mortal->onEnd.Add(mortal, now ? &Mortal::EndNow : &Mortal::End);
        // Its owner is the object that the first listener has just ended, so it must be skipped in
        // the middle of the raise. The event itself is a member of that object and has to last
        // until Raise returns.
        mortal->onEnd.Add(mortal, [] { heard += "never "; });
        mortal->onEnd.Raise();
        EXPECT_EQ(after(1), expected) << "from its own event";

        mortal = make();
        Binding{mortal, now ? "EndNow" : "End", {}, {}}.Run();
        EXPECT_EQ(after(1), expected) << "from a button bound in data";
    }
}

TEST_F(SceneTest, CopiesPointToTheirOwnParts) {
    auto original = MakeProbe("tile");
    auto inner = MakeProbe("inner", original->Object());
    original->child = inner->Object();
    inner->other = original;
    original->Object()->SetLocalPosition(Vector3{1, 2, 3});

    const auto copy = Instantiate(original);
    EXPECT_EQ(copy->child, copy->Object()->Child(0));
    EXPECT_EQ(copy->child->GetComponent<Probe>()->other, copy);
    EXPECT_EQ(copy->Object()->LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_FALSE(copy->Object()->IsActive());
    // The copy is inactive like its original, so this word is all that is heard: a call by name
    // needs no active object.
    EXPECT_TRUE(copy->Object()->Call("Say", "hello"));
    EXPECT_EQ(Heard(), "hello ");
}

TEST_F(SceneTest, FilesWithFaultsAreReportedAndTheRestLoads) {
    File("templates/lamp.json", R"({ "components": [{ "is": "Probe", "plan": "from template" }], "children": [
        { "name": "Wick", "position": [0, 1, 0] }] })");
    // Holds three faults: an unknown component Lantern, an unknown field colour and a reference to
    // an id that nobody has. Each costs one line in the log.
    File("scenes/board.json", R"({ "name": "Board", "components": [
            { "is": "Probe", "child": "@lamp/Wick", "other": "@lamp:Probe" },
            { "is": "Lantern" },
            { "is": "Probe", "colour": 3, "other": "@nobody" }],
        "children": [
            { "name": "Lamp", "template": "lamp", "id": "lamp", "position": [5, 0, 0],
              "components": [{ "is": "Probe", "plan": "own" }, { "is": "EarlyProbe" }, { "is": "EarlyProbe" }] },
            { "name": "Bead", "parent": "@lamp/Wick", "position": [1, 0, 0], "scale": 2, "rotation": 90 }] })");
    LogLines lines;
    Scenes::Load("board", Scenes::Mode::Additive);
    EXPECT_FALSE(Scenes::Root("board")) << "nothing is built inside the call";
    Frame();
    EXPECT_EQ(lines.Texts().size(), 3u) << testing::PrintToString(lines.Texts());
    EXPECT_EQ(lines.Count("Lantern") + lines.Count("colour") + lines.Count("other"), 3) << lines.Texts()[2];

    const auto root = Scenes::Root("board");
    const auto lamp = root->FindChild("Lamp");
    EXPECT_EQ(root->GetComponent<Probe>()->child, lamp->FindChild("Wick"));
    EXPECT_EQ(root->GetComponent<Probe>()->other->plan, "own");
    EXPECT_EQ(lamp->GetComponents<EarlyProbe>().size(), 2u);
    // Two EarlyProbes, which count by inheritance, plus one plain Probe: the Probe entry in the
    // board changes the template's own component instead of adding another.
    EXPECT_EQ(lamp->GetComponents<Probe>().size(), 3u);
    lamp->SetLocalPosition(Vector2{10, 0});
    // Along x, 10 of Lamp plus 0 of Wick plus 1 of Bead give 11; the 1 in y comes from Wick.
    EXPECT_EQ(Scenes::Find("Bead")->Position(), (Vector3{11, 1, 0})) << "what hangs on a placed template moves with it";
    EXPECT_EQ(Scenes::Find("Bead")->LocalScale(), (Vector3{2, 2, 2}));
    EXPECT_EQ(Scenes::Find("Bead")->LocalRotation(), (Vector3{0, 0, 90}));
    EXPECT_EQ(Heard().find("Lamp.create"), 0u) << "earlier execution order first";
}

// Packs come from servers: one fault in them must not end the game.
TEST_F(SceneTest, TemplatesThatLeadBackToThemselvesComeWithoutTheirInnerSelves) {
    File("templates/day.json", R"({ "children": [{ "name": "Night", "template": "night" }] })");
    File("templates/night.json", R"({ "children": [{ "name": "Day", "template": "day" }, { "name": "Moon" }] })");
    // Here the circle runs through a field: child names the very template that is being read. It
    // stays none, and plan is still read.
    File("templates/mirror.json", R"({ "components": [{ "is": "Probe", "child": "mirror", "plan": "shine" }] })");
    LogLines lines;
    const auto day = Assets::Load<Template>("day");
    ASSERT_TRUE(day && day->Root()->FindChild("Night/Moon"));
    EXPECT_FALSE(day->Root()->FindChild("Night/Day")->FindChild("Night"));
    const auto probe = Assets::Load<Template>("mirror")->Root()->GetComponent<Probe>();
    EXPECT_EQ(probe->plan, "shine");
    EXPECT_FALSE(probe->child);
    EXPECT_EQ(lines.Count("leads back to itself"), 2);
}

TEST_F(SceneTest, ASingleLoadLeavesOnlyWhatIsKept) {
    File("scenes/first.json",
         R"({ "components": [{ "is": "Probe", "plan": "load second" }], "children": [{ "name": "kept", "keep": true,
        "components": [{ "is": "Probe" }] }] })");
    File("scenes/second.json", R"({ "components": [{ "is": "Probe" }] })");
    std::vector<std::string> loaded;
    MakeProbe("watcher");
    const auto watcher = Scenes::FindAll<Probe>()[0];
    // The watcher has to outlive the single loads, since the listener below belongs to it. It is
    // never activated and so adds no hooks to the text.
    Scenes::KeepAcrossScenes(watcher->Object());
    Scenes::OnLoaded.Add(watcher, [&](const Ref<SceneObject>& root) { heard += "loaded:" + root->Name() + " "; });
    Scenes::Load("first");
    auto missing = Scenes::Load("third");
    {
        LogLines lines;
        // One frame carries out all three loads, also second, which is asked for only while first
        // is being created. No start is heard, because loads come after the frame's starts.
        Frame();
        EXPECT_EQ(lines.Count("third"), 1);
    }
    EXPECT_TRUE(missing.IsDone() && !missing.Worked());
    EXPECT_EQ(Heard(),
              "first.create kept.create first.enable kept.enable loaded:first first.disable first.destroy "
              "second.create second.enable loaded:second ")
        << "who asks for the next scene while it is created still comes up whole";
    EXPECT_TRUE(Scenes::Find("kept") && !Scenes::Find("first"));
}

}  // namespace
}  // namespace engine
