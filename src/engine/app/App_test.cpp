#include "engine/app/TestApp.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/task/Post.h"

namespace engine {
namespace {

std::string steps;

class StepProbe : public Component {
public:
    void OnStart() override {
        steps += "start ";
        RunRoutine(Wait());
    }
    void OnFrame() override {
        steps += "frame ";
        if (std::exchange(isFirst, false))
            Post([] {
                steps += "post ";
                Post([] { steps += "later-post "; });
            });
    }
    void OnLateFrame() override { steps += "late "; }
    void OnPauseApp(bool paused) override { steps += paused ? "pause " : "resume "; }
    void OnQuitApp() override { steps += "quit "; }
    void OnDestroy() override { steps += Playing() ? "destroy " : "destroy-after "; }
    Routine Wait() {
        co_await NextFrame();
        steps += "routine ";
        co_await FrameEnd();
        steps += "end ";
    }
    bool isFirst = true;
    static void Describe(TypeBuilder<StepProbe>& t) { t.Base<Component>(); }
};

TEST(App, RunsTheStepsOfAFrameInOrder) {
    steps.clear();
    TestApp app;
    app.Owner()->AddComponent<StepProbe>();
    app.Step();
    EXPECT_EQ(std::exchange(steps, ""), "start frame post late ");
    app.Step();
    EXPECT_EQ(std::exchange(steps, ""), "frame later-post routine late end ");
    App::PauseApp(true);
    App::PauseApp(true);
    App::PauseApp(false);
    App::Quit();
    EXPECT_FALSE(App::HasQuit());
    app.Step();
    EXPECT_EQ(steps, "pause resume frame late quit destroy-after ");
    EXPECT_TRUE(App::HasQuit());
}

TEST(App, EachTestBeginsOnANewInstallation) {
    for (int i = 0; i < 2; ++i) {
        TestApp app;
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
