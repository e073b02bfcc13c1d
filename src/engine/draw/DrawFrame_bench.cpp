// What a lively board costs the main thread: 300 sprites and 5 particle systems, and beside them objects that are
// hidden, which should cost nothing.
#include "engine/Precompiled.h"  // benchmarks do without it otherwise

#include <benchmark/benchmark.h>
#include <time.h>

#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// Counts only the time that the calling thread spends on the processor, so waiting and the work of
// other threads stay out of the result.
double MainThreadSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// Builds the scene once, outside the measured loop. The argument is the number of hidden objects,
// so the runs with 0 and 10000 should take about as long as each other.
void Frame(benchmark::State& state) {
    Screen::Open({.width = 540, .height = 1170, .hidden = true});
    const auto camera = SceneObject::Make("camera")->AddComponent<Camera>();
    camera->orthographicSize = 9.6f;
    Picture picture(64, 64);
    std::fill(picture.pixels.begin(), picture.pixels.end(), uint8_t{128});
    const auto sprite = Sprite::Make(Texture::Make(picture));
    const auto board = SceneObject::Make("board");
    for (int i = 0; i < 300; ++i) {
        const auto lane = SceneObject::Make("lane", board);
        const auto renderer = SceneObject::Make("tile", lane)->AddComponent<SpriteRenderer>();
        renderer->sprite = sprite;
        renderer->sortingOrder = i % 5;
        // 9 and 19 share no divisor, so the first 171 tiles each get a cell of their own and the
        // other 129 lie over some of them.
        renderer->Object()->SetPosition(Vector2{static_cast<float>(i % 9 - 4), static_cast<float>(i % 19 - 9)});
    }
    std::vector<Ref<ParticleSystem>> effects;
    for (int i = 0; i < 5; ++i) {
        const auto effect = SceneObject::Make("effect", board)->AddComponent<ParticleSystem>();
        effect->sprite = sprite;
        effect->loop = true;
        effect->rate = 30;
        effects.push_back(effect);
    }
    const auto hidden = SceneObject::Make("hidden");
    hidden->SetActive(false);
    for (int i = 0; i < state.range(0); ++i) SceneObject::Make("", hidden)->AddComponent<SpriteRenderer>();

    for (auto _ : state) {
        const double start = MainThreadSeconds();
        board->SetPosition(Vector2{0, 0});
        // A fixed step, so that the effects advance alike however long a round really takes.
        for (const auto& effect : effects) effect->Simulate(1.0f / 60);
        DrawFrame();
        Screen::Show();
        state.SetIterationTime(MainThreadSeconds() - start);
    }
    // The library may call this function several times, and objects left over would add to the
    // next call's cost.
    World::Get().TearDown();
}
BENCHMARK(Frame)->Arg(0)->Arg(10000)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
