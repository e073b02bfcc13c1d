/*
 * Measures the time of one motion step per iteration over 500 objects, either with an endless
 * tween on each or with none and their positions set in a plain loop.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Time.h"
#include "engine/motion/Motion.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Scenes.h"

namespace {

using namespace engine;

// A frame of 500 moving objects; beside it, what setting their places costs by itself.
void Move(benchmark::State& state, bool tweened) {
    std::vector<Ref<SceneObject>> objects;
    for (int i = 0; i < 500; ++i) objects.push_back(SceneObject::Make("moved"));
    if (tweened)
        for (const auto& object : objects) MoveLocalTo(object, Vector2(1, 2), 1).Loop(-1, Loops::BackAndForth);
    // Counts up by a sixtieth of a second per iteration, and the untweened run also uses it as a
    // changing x.
    double host = 0;
    for (auto _ : state) {
        Time::Advance(1.0 / 60, host += 1.0 / 60);
        Motion::Step();
        if (!tweened)
            for (const auto& object : objects) object->SetLocalPosition(Vector2(static_cast<float>(host), 1));
    }
    // The tweens loop without end, so they are cleared before their objects go.
    Motion::Clear();
    for (const auto& object : objects) DestroyNow(object);
}
BENCHMARK_CAPTURE(Move, tweens, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Move, by_hand, false)->Unit(benchmark::kMicrosecond);

}  // namespace
