// What 5,000 turned quads of 64 pixels cost the main thread, beside SDL's own renderer in the same run.
// Ours should take at most an eighth of SDL's from 20 textures, and no more than SDL's from one atlas.
// "whole frame" is the work of all threads: without a graphics card those of the driver paint the pixels. A third more
// than SDL's is the price of pictures that stay fine when they are made small, and of clips with a soft upper edge.
#include "engine/Precompiled.h"  // benchmarks do without it otherwise

#include <GLES3/gl3.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "engine/base/Number.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Screen.h"
#include "engine/testing/ProcessorTime.h"
#include "engine/testing/TestApp.h"

namespace engine {
namespace {

constexpr int quads = 5000, pictures = 20, side = 64, width = 540, height = 1170;

Picture Atlas() {
    Picture atlas(side * pictures, side);
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < atlas.width; ++x) {
            const bool disc = std::hypot(x % side - 31.5f, y - 31.5f) < 31;
            for (int c = 0; c < 4; ++c) atlas.Row(y)[x * 4 + c] = disc ? 255 : 0;
        }
    return atlas;
}

struct Place {
    float x, y, degrees;
};
std::vector<Place> Places(int frame) {
    std::vector<Place> places(quads);
    for (int i = 0; i < quads; ++i)
        places[static_cast<size_t>(i)] = {static_cast<float>(i * 37 % width), static_cast<float>(i * 91 % height),
                                          static_cast<float>(i + frame)};
    return places;
}

// Of one frame: this thread's work as its time, and that of all threads.
class FrameCost {
public:
    void Begin() { main = ProcessorMs(), all = ProcessorMs(CLOCK_PROCESS_CPUTIME_ID); }
    // Waits for the pixels: else the next frame's clear would spare much of the work.
    void End(benchmark::State& state) {
        const double mainTaken = ProcessorMs() - main;
        glFinish();
        state.SetIterationTime(mainTaken / 1000);
        mainSum += mainTaken;
        allSum += ProcessorMs(CLOCK_PROCESS_CPUTIME_ID) - all;
        state.counters["whole frame"] = allSum / ++frames;
    }
    double Main() const { return mainSum / frames; }
    double Whole() const { return allSum / frames; }

private:
    double main = 0, all = 0, mainSum = 0, allSum = 0, frames = 0;
};
FrameCost ours;

void Ours(benchmark::State& state) {
    const TestApp app({.drawing = true, .game = false});  // sees to the memory that frames need
    Painter painter;
    Sheet atlas(Atlas());
    ours = {};
    int frame = 0;
    for (auto _ : state) {
        const auto places = Places(++frame);
        ours.Begin();
        painter.Begin(width, height);
        painter.Clear(Color::Black);
        painter.UseSheet(&atlas);
        for (size_t i = 0; i < quads; ++i) {
            const float sine = Sin(places[i].degrees), cosine = Cos(places[i].degrees);
            const Affine place({cosine, sine}, {-sine, cosine}, {places[i].x, places[i].y});
            painter.Quad(place, {-32, -32, 64, 64},
                         {static_cast<float>(i % pictures) / pictures, 0, 1.0f / pictures, 1}, Color::White);
        }
        painter.End();
        Screen::Show();
        ours.End(state);
    }
}
BENCHMARK(Ours)->Iterations(40)->UseManualTime()->Unit(benchmark::kMillisecond);

void Sdl(benchmark::State& state) {
    const auto textures = static_cast<size_t>(state.range(0));
    Screen::Close();  // SDL's renderer needs a context of its own
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "1");  // smooth, as ours
    SDL_Init(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    const Picture atlas = Atlas();
    std::vector<SDL_Texture*> sheets;
    for (size_t i = 0; i < textures; ++i) {
        const int sheetWidth = textures == 1 ? atlas.width : side;
        sheets.push_back(
            SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, sheetWidth, side));
        SDL_UpdateTexture(sheets.back(), nullptr, atlas.pixels.data(), atlas.width * 4);
        SDL_SetTextureBlendMode(sheets.back(), SDL_BLENDMODE_BLEND);
    }
    FrameCost sdl;
    int frame = 0;
    for (auto _ : state) {
        const auto places = Places(++frame);
        sdl.Begin();
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        for (size_t i = 0; i < quads; ++i) {
            const SDL_Rect part = {textures == 1 ? static_cast<int>(i % pictures) * side : 0, 0, side, side};
            const SDL_FRect at = {places[i].x - 32, places[i].y - 32, 64, 64};
            SDL_RenderCopyExF(renderer, sheets[i % textures], &part, &at, places[i].degrees, nullptr, SDL_FLIP_NONE);
        }
        SDL_RenderPresent(renderer);
        sdl.End(state);
    }
    state.counters["ours / SDL, main thread"] = ours.Main() / sdl.Main();
    state.counters["ours / SDL, whole frame"] = ours.Whole() / sdl.Whole();
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
BENCHMARK(Sdl)->Arg(1)->Arg(pictures)->Iterations(40)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
