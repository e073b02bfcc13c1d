/*
 * Plays a queue of courses into a stereo mix. Mix cuts its block where a waiting course begins;
 * Begin points the stretcher at the new sound, and Play draws frames from Resample, by way of
 * Filter if the course has one, and adds them with a ramped gain. Resample reads from a window
 * that Fetch tops up from the stretcher. The window outlives a change of course, so what was
 * fetched before is still heard first. Pitch comes from the resampling step, and the stretcher
 * makes up the difference to the wanted speed.
 */
#include "engine/sound/Voice.h"

#include <numbers>

namespace engine {
namespace {

// Samples between the given ones are found with a windowed sine cardinal over 16 of them.
constexpr int taps = 16, before = taps / 2 - 1;
constexpr int phases = 256;
constexpr int framesAtOnce = 256;
constexpr double fastest = 16;  // frames of the sound for each frame heard
constexpr int windowSize = framesAtOnce * int(fastest) + 2 * taps;
constexpr double rampSeconds = 0.01;

using Kernel = std::array<float, 2 * taps>;  // each weight twice, for both sides

// The extra row, shifted by a whole sample, lets Between blend towards the next row even from
// phase 255.
std::array<Kernel, phases + 1> MakeKernels() {
    std::array<Kernel, phases + 1> kernels;
    for (int phase = 0; phase <= phases; ++phase) {
        double sum = 0;
        std::array<double, taps> exact;
        for (int i = 0; i < taps; ++i) {
            const double x = i - before - double(phase) / phases, turn = std::numbers::pi * x;
            const double edge = std::cos(turn / taps);
            exact[i] = (x == 0 ? 1 : std::sin(turn) / turn) * edge * edge;
            sum += exact[i];
        }
        // Divided by their sum, the weights of each row add up to 1, so a constant level passes
        // unchanged at every phase.
        for (int i = 0; i < 2 * taps; ++i) kernels[phase][i] = float(exact[i / 2] / sum);
    }
    return kernels;
}

const std::array<Kernel, phases + 1> kernels = MakeKernels();

// `part` must be below 1, or the row after `phase` lies outside the table. A part of 0.3 gives
// 76.8: row 76, blended 0.8 of the way to row 77.
void Between(const float* stereo, float part, float* out) {
    const float exact = part * phases;
    const int phase = int(exact);
    const float rest = exact - phase;
    const Kernel &a = kernels[phase], &b = kernels[phase + 1];
    std::array<float, 4> sums{};  // four at once, as processors like it
    for (int i = 0; i < 2 * taps; i += 4) {
        for (int k = 0; k < 4; ++k) sums[k] += (a[i + k] + rest * (b[i + k] - a[i + k])) * stereo[i + k];
    }
    out[0] = sums[0] + sums[2];
    out[1] = sums[1] + sums[3];
}

// Unlike std::clamp it turns NaN into `low`, as the comparison fails.
double Within(double value, double low, double high) { return value > low ? std::min(value, high) : low; }

}  // namespace

Voice::Voice(int outputRate, float volume)
    : volume(volume),
      outputRate(outputRate),
      gain(volume),
      window(2 * windowSize),
      silentFrames(taps),
      part(2 * framesAtOnce) {}

Voice::~Voice() {
    delete current;
    while (waiting) delete std::exchange(waiting, waiting->next);
}

// Takes ownership. Courses begin in the order they were added, whatever their `at`, because Mix
// looks only at the first.
void Voice::Add(Course* course) {
    course->next = nullptr;
    Course** end = &waiting;
    while (*end) end = &(*end)->next;
    *end = course;
}

bool Voice::Silent() const { return silentFrames >= taps; }

void Voice::Mix(float* stereo, int count, int64_t now, HandOver<Course>& done) {
    while (count > 0) {
        int frames = count;
        if (waiting && waiting->at <= now) {
            Course* course = std::exchange(waiting, waiting->next);
            if (waiting && waiting->at <= now) {  // already outdated
                done.Give(course);
                continue;
            }
            Begin(*course, now);
            if (current) done.Give(current);
            current = course;
        }
        // With `now` at 1000 and the next course at 1100, 256 frames are played as 100 and then
        // 156.
        if (waiting) frames = int(std::min<int64_t>(frames, waiting->at - now));
        Play(stereo, frames);
        stereo += 2 * frames;
        now += frames;
        count -= frames;
    }
}

void Voice::Begin(const Course& course, int64_t now) {
    if (!course.sound) {
        stretcher.Stop();
        return;
    }
    if (Silent()) {
        std::fill_n(window.begin(), 2 * before, 0.f);
        filled = before;
        at = before;
        gain = volume;
    }
    silentFrames = 0;
    const int rate = course.sound->Rate();
    // Resampling at pitch 2 alone would also double the speed. For a speed of 1.5 the stretcher
    // therefore runs at 0.75.
    const double pitch = Within(course.pitch, 0.01, 16), stretch = Within(course.speed / pitch, 0.25, 4);
    step = Within(pitch * rate / outputRate, 0.001, fastest);

    const double late = course.at == Course::atOnce ? 0 : double(now - course.at) / outputRate;
    const double ahead = filled - at;  // frames that have left the stretcher, but are not heard yet
    // The new sound joins the window behind the `ahead` frames, so it starts that much further in
    // to be on time. Begun 480 samples late at 48000, it also skips 0.01 s times the speed.
    stretcher.Begin(*course.sound, (course.place + late * course.speed) * rate + ahead * stretch, stretch, course.loop);
}

void Voice::Play(float* stereo, int count) {
    const float most = float(1 / (rampSeconds * outputRate));
    while (count > 0 && !Silent()) {
        const int frames = std::min(count, framesAtOnce);
        current->filter ? Filter(part.data(), frames) : Resample(part.data(), frames);
        const float wanted = volume;
        int ramp = 0;
        for (; ramp < frames && gain != wanted; ++ramp) {
            gain += std::clamp(wanted - gain, -most, most);
            stereo[2 * ramp] += gain * part[2 * ramp];
            stereo[2 * ramp + 1] += gain * part[2 * ramp + 1];
        }
        const float steady = gain;
        for (int i = 2 * ramp; i < 2 * frames; ++i) stereo[i] += steady * part[i];
        stereo += 2 * frames;
        count -= frames;
    }
}

void Voice::Filter(float* stereo, int count) {
    while (count > 0) {
        if (filteredLeft == 0) {
            // AudioFilter::frames must be a multiple of framesAtOnce, or the last piece would be
            // written past the end of the buffer.
            for (int i = 0; i < AudioFilter::frames; i += framesAtOnce) Resample(filtered.data() + 2 * i, framesAtOnce);
            current->filter->OnAudioFilterRead(filtered);
            filteredLeft = AudioFilter::frames;
        }
        const int frames = std::min(count, filteredLeft);
        stereo = std::copy_n(filtered.end() - 2 * filteredLeft, 2 * frames, stereo);
        filteredLeft -= frames;
        count -= frames;
    }
}

void Voice::Fetch(int count) {
    if (count <= 0) return;
    const bool silent = stretcher.Silent();
    stretcher.Read(window.data() + 2 * filled, count);
    filled += count;
    // A read that begins with sound and ends in silence doesn't count, so the voice is silent only
    // after 16 frames that were fetched from a silent stretcher.
    if (silent) silentFrames += count;
    if (!stretcher.Playing() && current && current->sound) ended = current->number;
}

void Voice::Resample(float* stereo, int count) {
    // The last frame heard needs 8 frames to its right, so the window must be filled to its index
    // plus 9.
    Fetch(int(at + (count - 1) * step) + taps - before - filled);
    for (int i = 0; i < count; ++i) {
        const double exact = at + i * step;
        const int frame = int(exact);
        const float rest = float(exact - frame);
        if (rest == 0) {
            stereo[2 * i] = window[2 * frame];
            stereo[2 * i + 1] = window[2 * frame + 1];
        } else {
            // A rest just below 1 can round up to 1 as a float, which would lead past the last
            // kernel.
            Between(window.data() + 2 * (frame - before), std::min(rest, 0.999999f), stereo + 2 * i);
        }
    }
    at += count * step;
    // No step is longer than the 16 taps, which keeps `used` within `filled`: if the last frame
    // was read at index f, at least f + 9 are filled, and `at` has moved to f + 16 at most, less
    // 7.
    const int used = int(at) - before;
    std::copy(window.begin() + 2 * used, window.begin() + 2 * filled, window.begin());
    filled -= used;
    at -= used;
}

}  // namespace engine
