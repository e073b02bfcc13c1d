// What a lively frame of play costs the main thread, all twelve steps of it: 300 sprites that move, 40 labels, 5 of
// them counting, and 5 particle systems. At most a millisecond, and 10,000 hidden objects beside them cost nothing.
// Tiles come into play as copies of a template: 200 of 13 objects each, in less than 10 ms.
#include "engine/Precompiled.h"  // benchmarks do without it otherwise

#include <benchmark/benchmark.h>

#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Assets.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Label.h"

namespace engine {
namespace {

void Frame(benchmark::State& state) {
    TestApp app({.drawing = true, .game = false});
    SceneObject::Make("camera")->AddComponent<Camera>()->orthographicSize = 9.6f;
    const auto sprite = Assets::Load<Sprite>("board/bead");
    const auto board = SceneObject::Make("board");
    for (int i = 0; i < 300; ++i) {
        const auto lane = SceneObject::Make("lane", board);
        const auto renderer = SceneObject::Make("tile", lane)->AddComponent<SpriteRenderer>();
        renderer->sprite = sprite;
        renderer->sortingOrder = i % 5;
        renderer->Object()->SetPosition(Vector2{static_cast<float>(i % 9 - 4), static_cast<float>(i % 19 - 9)});
    }
    for (int i = 0; i < 5; ++i) {
        const auto effect = SceneObject::Make("effect", board)->AddComponent<ParticleSystem>();
        effect->sprite = sprite;
        effect->loop = true;
        effect->rate = 30;
    }
    const auto canvas = SceneObject::Make("canvas")->AddComponent<Canvas>();
    std::vector<Ref<Label>> labels;
    for (int i = 0; i < 40; ++i) {
        const auto label = SceneObject::Make("label", canvas->Object())->AddComponent<Label>();
        label->Object()->SetLocalPosition(
            Vector2{static_cast<float>(i % 4 * 100 - 200), static_cast<float>(i * 20 - 400)});
        label->SetText("Moonlight");
        labels.push_back(label);
    }
    const auto hidden = SceneObject::Make("hidden");
    hidden->SetActive(false);
    for (int i = 0; i < state.range(0); ++i) SceneObject::Make("", hidden)->AddComponent<SpriteRenderer>();
    app.RunSeconds(2);  // until particles come and go

    int score = 0;
    for (auto _ : state) {
        const auto frame = [&] {
            board->SetPosition(Vector2{0, static_cast<float>(score % 60) / 60});
            ++score;
            for (int i = 0; i < 5; ++i) labels[static_cast<std::size_t>(i)]->SetText(score + i);
            app.Step();
        };
        state.SetIterationTime(MsOf(frame) / 1000);
    }
}
BENCHMARK(Frame)->Arg(0)->Arg(10000)->UseManualTime()->Unit(benchmark::kMicrosecond);

void Copy200Tiles(benchmark::State& state) {
    TestApp app({.game = false});
    const auto tile = SceneObject::Make("tile");
    tile->SetActive(false);
    for (int i = 0; i < 13; ++i) {
        const auto part = i == 0 ? tile : SceneObject::Make("part", i < 5 ? tile : tile->Child(i % 4));
        part->AddComponent<SpriteRenderer>();
        part->AddComponent<HitBox>();
    }
    for (auto _ : state) {
        const auto set = SceneObject::Make("set");
        const auto copy = [&] {
            for (int i = 0; i < 200; ++i) Instantiate(tile, set)->SetActive(true);
        };
        state.SetIterationTime(MsOf(copy) / 1000);
        DestroyNow(set);
        app.Step();
    }
}
BENCHMARK(Copy200Tiles)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
