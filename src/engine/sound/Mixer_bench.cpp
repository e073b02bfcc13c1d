/*
 * Measures how long mixing takes, as a share of the time the mixed sound lasts. The courses loop,
 * so the voices stay busy however many iterations run. Sounds are made before the measured loop,
 * and the clock is read right around Mix, so the counters hold mixing alone.
 */
#include "engine/sound/Mixer.h"

#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/testing/TestSounds.h"

namespace engine {
namespace {

constexpr int rate = 48000, buffer = 512;

void Play(Mixer& mixer, WaveformPointer sound, double speed) {
    Course course;
    course.sound = std::move(sound);
    course.speed = speed;
    course.loop = true;
    mixer.Send(mixer.Add(0.1f), course);
}

// One second of a busy moment: a song at 1.25 in its pitch, and effects of another rate.
void MixOneSecond(benchmark::State& state) {
    Mixer mixer(rate);
    Play(mixer, test_sounds::PluckedPiece(20).sound, 1.25);
    for (int i = 0; i < state.range(0); ++i) Play(mixer, test_sounds::Tone(300 + 20 * i, 1, 44100), 1);

    std::vector<float> block(2 * buffer);
    double longest = 0, spent = 0;
    int64_t blocks = 0;
    for (auto _ : state) {
        // Rounds up to whole buffers: 48000 / 512 is 93.75, so 94 are mixed.
        for (int frames = 0; frames < rate; frames += buffer, ++blocks) {
            const auto start = std::chrono::steady_clock::now();
            mixer.Mix(block.data(), buffer);
            const double took = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
            longest = std::max(longest, took);
            spent += took;
        }
    }
    // Seconds that one buffer lasts, 512 / 48000 or about 10.7 ms: the time there is to mix the
    // next.
    const double length = double(buffer) / rate;
    state.counters["of_real_time"] = spent / (blocks * length);
    state.counters["longest_buffer"] = longest / length;  // above 1 it would be heard
}
BENCHMARK(MixOneSecond)->Arg(0)->Arg(16)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace engine
