/*
 * Checks the order of a frame's steps and that each test app starts with nothing saved. A probe
 * component appends a word to one shared text whenever a step reaches it, and the test compares
 * that text after each frame. The probe also starts a post, a routine, a delayed call and a second
 * probe, so that their places in the order show as well.
 */
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/motion/After.h"
#include "engine/task/Post.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/Layout.h"
#include "engine/ui/PointerEvents.h"

namespace engine {
namespace {

std::string steps;

// Notes each step that reaches it; as a text would, it tells a fitter its size and draws itself.
class StepProbe : public Element, public PointerDownHandler {
public:
    void OnPointerDown(const PointerEvent&) override { steps += "touch "; }
    void OnStart() override {
        steps += "start ";
        RunRoutine(Wait());
        After(this, 0, [] { steps += "delayed "; });
    }
    void OnFrame() override {
        steps += "frame ";
        // Only the first frame posts. The inner post is made while posts run, and must wait for
        // the next frame.
        if (!std::exchange(isFirst, false)) return;
        Post([] {
            steps += "post ";
            Post([] { steps += "later-post "; });
        });
    }
    void OnLateFrame() override {
        steps += "late ";
        // Empty until the routine has made a second probe; from then on that one is destroyed in
        // its first late step.
        Destroy(other);
    }
    float PreferredHeight(float) override {
        // Layout may ask for the height several times in a frame, so repeated calls are noted
        // once.
        if (!steps.ends_with("layout ")) steps += "layout ";
        return 100;
    }
    void Draw(Painter&, const Affine&, const Rect&, Color) override { steps += "draw "; }
    void OnPauseApp(bool paused) override { steps += paused ? "pause " : "resume "; }
    void OnQuitApp() override { steps += "quit "; }
    // Tells an object destroyed during play from one that goes in the final teardown.
    void OnDestroy() override { steps += Playing() ? "destroy " : "destroy-after "; }
    Routine Wait() {
        co_await NextFrame();
        steps += "routine ";
        co_await FrameEnd();
        steps += "end ";
        const auto next = SceneObject::Make("next")->AddComponent<StepProbe>();
        // Keeps the second probe from posting, which would add words to the expected text.
        next->isFirst = false;
        other = next->Object();
    }
    Ref<SceneObject> other;
    bool isFirst = true;
    static void Describe(TypeBuilder<StepProbe>& t) { t.Base<Element>(); }
};

TEST(App, RunsTheStepsOfAFrameInOrder) {
    steps.clear();
    TestApp app({.drawing = true, .game = false});
    const auto canvas = SceneObject::Make("canvas")->AddComponent<Canvas>();
    const auto probe = SceneObject::Make("probe", canvas->Object())->AddComponent<StepProbe>();
    probe->Object()->AddComponent<ContentFitter>()->verticalFit = FitMode::PreferredSize;
    app.Step();
    EXPECT_EQ(std::exchange(steps, ""), "start frame post late layout draw ");
    // The middle of the 540 by 1170 screen, where the probe lies.
    app.Press({270, 585});
    app.Step();
    // The routine and the call delayed by 0 seconds were begun in the first frame, yet both run
    // only in the second.
    EXPECT_EQ(std::exchange(steps, ""), "touch frame later-post routine delayed late layout draw end ");
    app.Step();
    EXPECT_EQ(std::exchange(steps, ""), "start frame frame late layout draw destroy ")
        << "what has been destroyed hears of no later step";
    // The second call changes nothing, so "pause" is expected once.
    App::PauseApp(true);
    App::PauseApp(true);
    App::PauseApp(false);
    App::Quit();
    // Quit alone ends nothing: the next frame runs all its steps, and only then come "quit" and
    // the teardown.
    EXPECT_FALSE(App::HasQuit());
    app.Step();
    EXPECT_EQ(steps, "pause resume frame late layout draw quit destroy-after ");
    EXPECT_TRUE(App::HasQuit());
}

TEST(App, EachTestBeginsOnANewInstallation) {
    // The first round saves a 1, which the second would read if both shared a folder or the
    // settings stayed in memory.
    for (int i = 0; i < 2; ++i) {
        TestApp app({.game = false});
        EXPECT_EQ(Settings::GetInt("plays", 0), 0);
        EXPECT_EQ(Time::Game(), 0);
        Settings::SetInt("plays", 1);
        Settings::Flush();
        app.RunSeconds(0.5, 1.0 / 30);
        EXPECT_NEAR(Time::Game(), 0.5, 1e-4);
    }
}

}  // namespace
}  // namespace engine
