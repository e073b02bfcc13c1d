// The whole program for a test: no window, no waiting, and time that passes only when the test says so.
//
//     TestApp app({.drawing = false});
//     auto view = app.Instantiate<ReviveView>("popups/revive");
//     app.RunSeconds(5);
//     EXPECT_FALSE(view->IsOpen());
//
// Every test begins alike: class-wide variables, settings, saved files, time and chance are as on the first start
// of a new installation. What is expensive, such as the drawing context and its pictures, stays from test to test.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/app/App.h"
#include "engine/scene/Scenes.h"

namespace engine {

class TestApp {
public:
    struct Options {
        std::uint64_t seed = 1;
        bool drawing = false;
        bool game = true;  // false: the engine alone, as its own tests want it
        int width = 540;
        int height = 1170;
        std::string scene = "-";  // none; "" is the game's first
        std::string saves;        // a folder to keep saves in, for a test of a second start
    };

    TestApp() : TestApp(Options()) {}
    explicit TestApp(const Options& options);
    ~TestApp();
    TestApp(const TestApp&) = delete;
    TestApp& operator=(const TestApp&) = delete;

    void Step(double seconds = 1.0 / 60);
    void RunSeconds(double seconds, double frame = 1.0 / 60);
    // False when it has not come true within the time.
    bool RunUntil(const std::function<bool()>& test, double atMost = 30, double frame = 1.0 / 60);
    // Time that something takes within a frame, as Time::Real sees it.
    void Spend(double seconds);

    // An object that lives as long as the test, for handlers and parents.
    const Ref<SceneObject>& Owner() const { return owner; }
    template <class T>
    Ref<T> Instantiate(const std::string& path) {
        const auto made = engine::Instantiate(path);
        return made ? made->GetInChildren<T>(true) : Ref<T>();
    }

    // Fingers, in pixels from the lower left; what they do is noticed in the next frame.
    void Press(Vector2 place, int finger = 0);
    void Move(Vector2 place, int finger = 0);
    void Release(int finger = 0);
    void Tap(Vector2 place, int finger = 0);  // with the frames that it takes
    void Back();
    void Type(const std::string& text);  // into the field that has the keyboard; for keys see InputField::Feed

    // What is to be seen now, as a PNG, to look at.
    void WritePicture(const std::string& file);
    bool drawsAll = true;  // false: only frames whose pictures are written, which takes a tenth of the time

private:
    Ref<SceneObject> owner;
    std::string folder;
    bool isOwnFolder = false;
    bool isDrawing = false;
    std::map<int, Vector2> fingers;
};

}  // namespace engine
