#include "engine/sound/Tempo.h"

#include <kiss_fftr.h>

#include <bit>
#include <numbers>

namespace engine {
namespace {

constexpr int stepsPerSecond = 200;
constexpr double slowestTempo = 60, fastestTempo = 200, likeliestTempo = 120;
constexpr int farthestBeats = 4;

// How much new sound begins in each step: the rise of the lower half of the spectrum against two steps before.
std::vector<float> Rises(const Waveform& sound) {
    constexpr int longest = 1024;
    // Some 20 ms of sound at any rate: a longer part hears a stroke before its time.
    const int size = std::clamp(int(std::bit_floor(unsigned(sound.Rate()) / 40)), 64, longest), bins = size / 4;
    const std::unique_ptr<kiss_fftr_state, void (*)(void*)> plan(kiss_fftr_alloc(size, 0, nullptr, nullptr),
                                                                 &std::free);
    std::array<float, longest> hann, mono;
    for (int i = 0; i < size; ++i) hann[i] = float(0.5 - 0.5 * std::cos(2 * std::numbers::pi * i / size));
    std::array<float, 2 * longest> stereo;
    std::array<kiss_fft_cpx, longest / 2 + 1> spectrum;
    std::array<std::array<float, longest / 4>, 2> before{};

    std::vector<float> rises(size_t(sound.Seconds() * stepsPerSecond));
    for (size_t step = 0; step < rises.size(); ++step) {
        sound.Copy(int64_t(step) * sound.Rate() / stepsPerSecond - size / 2, size, false, stereo.data());
        for (int i = 0; i < size; ++i) mono[i] = (stereo[2 * i] + stereo[2 * i + 1]) / 2 * hann[i];
        kiss_fftr(plan.get(), mono.data(), spectrum.data());
        auto& levels = before[step % 2];
        for (int bin = 0; bin < bins; ++bin) {
            const auto [re, im] = spectrum[bin];
            const float level = std::log(1 + 3 * std::sqrt(re * re + im * im));
            rises[step] += std::max(level - std::exchange(levels[bin], level), 0.f);
        }
    }
    return rises;
}

// Less the mean over 0.2 s to each side, so that a loud passage counts no more than a soft one.
std::vector<float> AboveSurroundings(const std::vector<float>& rises) {
    constexpr size_t reach = stepsPerSecond / 5;
    std::vector<double> sums(rises.size() + 1);
    for (size_t i = 0; i < rises.size(); ++i) sums[i + 1] = sums[i] + rises[i];
    std::vector<float> strength(rises.size());
    for (size_t i = 0; i < rises.size(); ++i) {
        const size_t from = i - std::min(i, reach), to = std::min(i + reach + 1, rises.size());
        strength[i] = rises[i] - float((sums[to] - sums[from]) / double(to - from));
    }
    return strength;
}

// How well the strength repeats after a time: its autocorrelation.
class Repeats {
public:
    explicit Repeats(const std::vector<float>& strength)
        : byLag(size_t(farthestBeats * stepsPerSecond * 60 / (slowestTempo - 2)) + 4) {
#pragma clang fp reassociate(on)
        for (size_t lag = 0; lag < std::min(byLag.size(), strength.size()); ++lag) {
            float sum = 0;
            for (size_t i = lag; i < strength.size(); ++i) sum += strength[i] * strength[i - lag];
            byLag[lag] = sum;
        }
    }

    bool IsFlat() const { return !(byLag[0] > 1); }

    // Between the steps it is read on a cubic curve: a straight line would always peak on a step.
    double After(double beats, double tempo) const {
        const double lag = beats * stepsPerSecond * 60 / tempo, t = lag - std::floor(lag);
        const float* near = &byLag[size_t(lag) - 1];
        const double a = near[0], b = near[1], c = near[2], d = near[3];
        return b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    }

private:
    std::vector<float> byLag;
};

// All of the piece laid upon one half beat. At the right tempo its strokes fall together there, and make a peak.
struct Fold {
    double peak = 0;
    double place = 0;  // of the peak, in seconds
};

Fold FoldOverHalfBeat(const std::vector<float>& strength, double tempo) {
    const double halfBeat = stepsPerSecond * 30 / tempo;
    const int places = int(halfBeat);
    std::vector<double> sums(places);
    double at = 0;  // in the half beat, counted in places
    const double step = places / halfBeat;
    for (const float stroke : strength) {
        const int place = int(at);
        const double part = at - place;
        sums[place] += stroke * (1 - part);
        sums[place + 1 < places ? place + 1 : 0] += stroke * part;
        if ((at += step) >= places) at -= places;
    }
    const auto near = [&](int place) { return sums[(place + places) % places]; };
    Fold fold;
    for (int place = 0; place < places; ++place) {
        const double before = near(place - 1), here = near(place), after = near(place + 1);
        const double sum = before + here + after;
        if (!(sum > fold.peak)) continue;
        fold = {sum, (place + (after - before) / sum) / step / stepsPerSecond};
    }
    return fold;
}

template <class Score>
double BestTempo(double from, double to, double step, Score score) {
    double best = from, most = score(from);
    for (double tempo = from + step; tempo <= to; tempo += step) {
        if (const double reached = score(tempo); reached > most) most = reached, best = tempo;
    }
    return best;
}

}  // namespace

Tempo EstimateTempo(const Waveform& sound) {
    const auto strength = AboveSurroundings(Rises(sound));
    const Repeats repeats(strength);
    if (repeats.IsFlat()) return {};

    // Without the half beat, syncopated music is heard in threes.
    const double rough = BestTempo(slowestTempo, fastestTempo, 0.25, [&](double tempo) {
        double sum = 0;
        for (const double beats : {0.5, 1.0, 2.0, 4.0}) sum += repeats.After(beats, tempo);
        const double octaves = std::log2(tempo / likeliestTempo);
        return sum * std::exp(-octaves * octaves / 2);
    });
    // One step more, and the last stroke lies a quarter of a half beat further on.
    const double step = std::min(7.5 / sound.Seconds(), 1.);
    const auto peak = [&](double tempo) { return FoldOverHalfBeat(strength, tempo).peak; };
    const double near = BestTempo(rough - 1, rough + 1, step, peak);
    const double tempo = BestTempo(near - step, near + step, step / 16, peak);
    return {tempo, FoldOverHalfBeat(strength, tempo).place};
}

}  // namespace engine
