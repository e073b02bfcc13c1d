// A scene stack for tests, with scenes that are written on the spot and tell what happens to them:
//
//     TEST_F(StackTest, ...) {
//         Scene("Home");
//         Begin();
//         stack->Screen("Home");
//         Settle();
//         EXPECT_EQ(Heard(), "Home on, Home set, Home front, Home show, Home start");
//     }
//
// Everything else that the game is packaged with is there, too.
#pragma once
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/scene/Assets.h"
#include "engine/testing/TestApp.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

// Writes down what it is told; the stack's test registers it.
class WitnessScreen : public SSController {
public:
    static inline std::vector<std::string> heard;
    std::string plan;  // a hook in which it fails

    void Hear(const std::string& what) {
        heard.push_back(Object()->Name() + " " + what);
        if (plan == what) throw std::runtime_error("as planned");
    }
    void OnEnableFS() override { Hear("start"); }
    void OnSet(const Value& data) override { Hear(data ? "set " + data.ToText() : "set"); }
    void OnShow() override { Hear("show"); }
    void OnHide() override { Hear("hide"); }
    void OnFocus(bool isFocus) override { Hear(isFocus ? "front" : "behind"); }
    void OnEnable() override {
        SSController::OnEnable();
        Hear("on");
    }
    void OnDisable() override { Hear("off"); }
    void OnDestroy() override { Hear("gone"); }

    static void Describe(TypeBuilder<WitnessScreen>& t) {
        t.Base<SSController>();
        t.Field<&WitnessScreen::plan>();
    }
};

class StackTest : public testing::Test {
protected:
    StackTest() {
        folder = Files::Temporary("stack-test");
        auto roots = folder;
        for (const auto& root : PackagedRoots()) roots += ":" + root;
        setenv("GAME_DATA", roots.c_str(), 1);
        Files::FindPackagedAgain();
        app.emplace();
        const auto object = SceneObject::Make("Stack");
        object->SetActive(false);
        stack = object->AddComponent<SSSceneManager>();
        WitnessScreen::heard.clear();
    }
    ~StackTest() override {
        app.reset();
        Assets::Clear();
        unsetenv("GAME_DATA");
        Files::Delete(folder);
        Files::FindPackagedAgain();
    }

    // `fields` go to the controller, `children` lie below the root: "{...}, {...}".
    void Scene(const std::string& name, const std::string& fields = "", const std::string& children = "") {
        File(name, R"({ "components": [{ "is": "SSRoot" }, { "is": "WitnessScreen")" +
                       (fields.empty() ? "" : ", " + fields) + R"( }], "children": [)" + children + "] }");
    }
    void File(const std::string& name, const std::string& text) {
        Files::Write(folder + "/scenes/" + name + ".json", text);
        Files::FindPackagedAgain();
    }
    void Begin() { stack->Object()->SetActive(true); }
    void Settle() {
        app->RunUntil([&] { return !stack->M_IsBusy(); });
        app->RunSeconds(0.1);
    }
    // Since the last call, one after the other.
    static std::string Heard() {
        std::string all;
        for (const auto& line : std::exchange(WitnessScreen::heard, {})) all += (all.empty() ? "" : ", ") + line;
        return all;
    }

    std::string folder;
    std::optional<TestApp> app;
    Ref<SSSceneManager> stack;
};

}  // namespace navigation
