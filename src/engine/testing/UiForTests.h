// A screen of 1080 x 2340 pixels that nobody sees, an overlay canvas on it, and frames with fingers and layout, for
// tests below the app.
#pragma once
#include "engine/base/Time.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Motion.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Touches.h"

namespace engine {

class UiTest : public testing::Test {
protected:
    UiTest() {
        StaticBase::ResetAll();
        World::Get().playing = true;
        Screen::Pretend(1080, 2340);
        canvas = SceneObject::Make("Canvas")->AddComponent<Canvas>();
    }
    ~UiTest() override {
        Motion::Clear();
        World::Get().TearDown();
        StaticBase::ResetAll();
    }

    void Frame(double seconds = 1.0 / 60) {
        auto& world = World::Get();
        Time::Advance(seconds, host += seconds);
        Touches::BeginFrame();
        Pointers::Dispatch();
        world.RunStarts();
        world.RunFrames();
        Motion::Step();
        world.RunLateFrames();
        Canvas::LayoutAll();
        world.FinishFrame();
    }
    void Frames(int count) {
        while (count-- > 0) Frame();
    }

    static void Finger(FingerReport::Kind kind, Vector2 position, std::int64_t finger = 1) {
        Touches::Feed({finger, kind, position});
    }
    void Tap(Vector2 position) {
        Finger(FingerReport::Down, position);
        Finger(FingerReport::Up, position);
        Frames(2);
    }
    // In even steps, one a frame; the finger stays down.
    void Drag(Vector2 from, Vector2 to, int steps = 5) {
        Finger(FingerReport::Down, from);
        Frame();
        for (int i = 1; i <= steps; ++i) {
            Finger(FingerReport::Move, Lerp(from, to, static_cast<float>(i) / static_cast<float>(steps)));
            Frame();
        }
    }

    // A rectangle around a point of the screen.
    Ref<RectTransform> MakeRect(const std::string& name, Vector2 middle, Vector2 size,
                                const Ref<SceneObject>& parent = nullptr) {
        auto rect = SceneObject::Make(name, parent ? parent : canvas->Object())->AddComponent<RectTransform>();
        rect->SetSizeDelta(size);
        rect->Object()->SetPosition(middle);
        return rect;
    }

    Ref<Canvas> canvas;
    double host = 0;
};

}  // namespace engine
