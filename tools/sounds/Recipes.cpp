/*
 * Cooks sound effects from text, one effect a line: a name, a loudness, then tones and perhaps a
 * room, parted by "|". Cook reads and checks all parts of a line before it makes any sound,
 * because the buffer has to be long enough for the latest tone. Add then mixes each tone into that
 * buffer, and AddRoom lays echoes over the sum. Levelling, cutting and fading come last, as they
 * concern the finished sound.
 */
#include "Recipes.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <random>
#include <sstream>
#include <stdexcept>

namespace sounds {
namespace {

// Times are read in milliseconds, but Cook turns them into seconds before Add sees them.
struct Tone {
    std::string wave;
    double from = 0, to = 0;  // Hz
    double start = 0, length = 0;
    double gain = 0;
};

// A partial of a struck thing: how many times the pitch, how loud, how much sooner it is gone.
struct Partial {
    // The haste multiplies the decay: with 1 a partial has fallen to e^-4.5, about 1 percent, at
    // the tone's end, with 2 already halfway through.
    double ratio, gain, haste;
};
// An empty list of partials is what makes Add filter noise instead of summing sines.
const std::map<std::string, std::vector<Partial>> Waves{
    {"sine", {{1, 1, 1}}},
    {"warm", {{1, 1, 1}, {2, 0.22, 1.6}, {3, 0.08, 2.4}}},
    {"bell", {{1, 1, 1}, {2.01, 0.35, 1.4}, {3.02, 0.2, 2.2}, {5.43, 0.1, 4}}},
    {"wood", {{1, 1, 1}, {2.8, 0.3, 3}, {5.2, 0.12, 6}}},
    {"noise", {}},
};

// Adds to what is there, so tones may overlap, but never enlarges the buffer: the caller must have
// made room for start plus length.
void Add(const Tone& tone, Recording& recording) {
    const size_t first = size_t(tone.start * Rate), frames = size_t(tone.length * Rate);
    const auto& partials = Waves.at(tone.wave);
    // A seed taken from the pitch gives the same noise at each run.
    std::minstd_rand random(unsigned(tone.from) + 7);
    std::uniform_real_distribution<double> any(-1, 1);
    double phase = 0, low = 0, band = 0;
    for (size_t i = 0; i < frames; ++i) {
        const double time = double(i) / Rate, part = double(i) / double(frames);
        // Glides by equal ratios, as the ear hears pitch: from 200 to 800 Hz it is at 400 halfway.
        // Neither end may be zero.
        const double pitch = tone.from * std::pow(tone.to / tone.from, part);
        // The phase is summed step by step, so that the wave stays unbroken while the pitch moves.
        phase += 2 * M_PI * pitch / Rate;
        double value = 0;
        // Capping the pitch at a sixth of the rate keeps width at 2 * sin(30°) = 1 or less.
        if (partials.empty()) {
            // What is left of noise around the pitch.
            const double width = 2 * std::sin(M_PI * std::min(pitch, Rate / 6.0) / Rate);
            // The band has to use the new low. If both were worked out from the old values, the
            // filter would swell without end at widths above 0.8.
            low += width * band;
            band += width * (any(random) - low - 0.8 * band);
            value = band * std::exp(-4.5 * part);
        }
        for (const auto& partial : partials)
            value += partial.gain * std::sin(phase * partial.ratio) * std::exp(-4.5 * part * partial.haste);
        // Rises over 3 ms and closes over the last twelfth, so that a tone neither starts nor
        // stops with a click.
        const double swell = std::min(1.0, time / 0.003), close = std::min(1.0, (1 - part) * 12);
        const float sample = float(value * swell * close * tone.gain);
        recording.samples[2 * (first + i)] += sample;
        recording.samples[2 * (first + i) + 1] += sample;
    }
}

// A small room: echoes that thin out, a little different for each ear.
void AddRoom(Recording& recording, double share) {
    // The echoes are fed from a copy; otherwise each delay would also repeat what the ones before
    // it had added.
    const std::vector<float> dry = recording.samples;
    for (size_t ear = 0; ear < 2; ++ear)
        for (const size_t delay : {1367, 1583, 1811, 2053}) {
            std::vector<float> line(delay + ear * 37, 0.0f);
            float dull = 0;
            for (size_t i = 0; i < dry.size() / 2; ++i) {
                // The slot holds what was written one line length ago, so it must be heard before
                // it is overwritten. Each round passes on 0.72 of a dulled echo, which therefore
                // gets darker and dies away.
                float& echo = line[i % line.size()];
                recording.samples[2 * i + ear] += float(share) * echo;
                dull += 0.45f * (echo - dull);
                echo = dry[2 * i + ear] + 0.72f * dull;
            }
        }
}

}  // namespace

std::vector<Effect> Cook(const std::string& file, const std::string& text) {
    std::vector<Effect> effects;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        // Counted before blank lines are skipped, so that faults name the line in the file.
        ++number;
        const auto fault = [&](const std::string& what) {
            return std::runtime_error(file + ":" + std::to_string(number) + ": " + what);
        };
        std::istringstream parts(line.substr(0, line.find("//")));
        std::string part;
        if (!std::getline(parts, part, '|')) continue;
        std::istringstream head(part);
        Effect effect;
        if (!(head >> effect.name)) continue;
        double loudness = -20;
        // With nothing after the name, -20 stays.
        head >> loudness;

        std::vector<Tone> tones;
        double room = 0, end = 0;
        while (std::getline(parts, part, '|')) {
            std::istringstream words(part);
            Tone tone;
            std::string pitch;
            words >> tone.wave;
            if (tone.wave == "room") {
                if (!(words >> room)) throw fault("\"room\" needs its share");
                continue;
            }
            // Checked here because Waves.at in Add would throw without file and line.
            if (!Waves.contains(tone.wave)) throw fault("\"" + tone.wave + "\" is no wave");
            if (!(words >> pitch >> tone.start >> tone.length >> tone.gain) || tone.length <= 0 || tone.start < 0)
                throw fault("a tone needs Hz, start and length in ms, and gain");
            const size_t glide = pitch.find('>');
            // For "880>440" atof stops at the ">" and gives 880. Text that is no number gives 0,
            // which the check for 20 Hz turns down.
            tone.from = std::atof(pitch.c_str());
            tone.to = glide == pitch.npos ? tone.from : std::atof(pitch.c_str() + glide + 1);
            if (tone.from < 20 || tone.to < 20) throw fault("\"" + pitch + "\" can't be heard");
            tone.start /= 1000;
            tone.length /= 1000;
            end = std::max(end, tone.start + tone.length);
            tones.push_back(tone);
        }
        if (tones.empty()) throw fault("\"" + effect.name + "\" has no tones");

        // Echoes get a second to ring out; the extra frame makes up for rounding down.
        effect.recording.samples.resize(2 * size_t((end + (room > 0 ? 1 : 0.01)) * Rate + 1));
        for (const auto& tone : tones) Add(tone, effect.recording);
        if (room > 0) AddRoom(effect.recording, room);
        EvenOut(effect.recording, loudness);
        // Cuts the silence but leaves at least 64 frames, and does so before the fade, which
        // belongs on the final end.
        effect.recording.samples.resize(2 * std::max(size_t(EndOfSound(effect.recording) * Rate), size_t(64)));
        FadeOut(effect.recording, 0.01);
        effects.push_back(std::move(effect));
    }
    return effects;
}

}  // namespace sounds
