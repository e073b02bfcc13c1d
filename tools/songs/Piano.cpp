#include "Piano.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>

namespace songs {
namespace {

constexpr size_t Block = 64;  // frames; the synthesizer hears commands between two blocks

struct Command {
    size_t frame = 0;
    int order = 0;  // at one time: notes end, then the pedal moves, then notes begin
    int key = 0, value = 0;
};

size_t FrameOf(double time) { return size_t(std::llround(time * sounds::Rate / Block)) * Block; }

// Two voices share each key: where one strikes what the other still holds, it sounds anew until both let go.
std::vector<Note> Keystrokes(const Piece& piece) {
    std::vector<Note> strokes;
    std::map<int, size_t> latest;
    for (Note note : piece.notes) {
        const auto [found, isFirst] = latest.try_emplace(note.key, strokes.size());
        if (!isFirst && strokes[found->second].end > note.start + 0.001) {
            Note& held = strokes[found->second];
            note.end = std::max(note.end, held.end);
            if (note.start - held.start < 0.02) {
                held.end = note.end;
                held.velocity = std::max(held.velocity, note.velocity);
                continue;
            }
            held.end = note.start;
        }
        found->second = strokes.size();
        strokes.push_back(note);
    }
    return strokes;
}

std::vector<Command> Commands(const Piece& piece) {
    std::vector<Command> commands;
    for (const Note& note : Keystrokes(piece)) {
        commands.push_back({FrameOf(note.start), 2, note.key, note.velocity});
        // A key that is struck anew has to come up before.
        commands.push_back({std::max(FrameOf(note.end - 0.015), FrameOf(note.start) + Block), 0, note.key, 0});
    }
    for (const Pedal& pedal : piece.pedals) commands.push_back({FrameOf(pedal.time), 1, 0, pedal.down ? 127 : 0});
    std::stable_sort(commands.begin(), commands.end(), [](const Command& a, const Command& b) {
        return a.frame != b.frame ? a.frame < b.frame : a.order < b.order;
    });
    return commands;
}

// Out of a phone a piano sounds as from the next room: what is above some 2500 Hz, the hammers, comes nearer.
void Brighten(sounds::Recording& recording) {
    constexpr float more = 0.9f;
    const float speed = float(1 - std::exp(-2 * M_PI * 2500 / sounds::Rate));
    float low[2] = {};
    for (size_t i = 0; i < recording.samples.size(); ++i) {
        float& sample = recording.samples[i];
        low[i % 2] += speed * (sample - low[i % 2]);
        sample += more * (sample - low[i % 2]);
    }
}

// What rings on is lifted, so that a held note is heard until it ends, and a soft passage in a noisy place. New notes
// are seen coming: they find the gain where it was.
void Sustain(sounds::Recording& recording) {
    constexpr size_t Step = sounds::Rate / 100;
    constexpr double Share = 0.35, Most = 8;  // of what is missing, in dB
    std::vector<double> levels(recording.Frames() / Step + 1);
    for (size_t i = 0; i < recording.samples.size(); ++i)
        levels[i / 2 / Step] += recording.samples[i] * recording.samples[i];
    for (double& level : levels) level = 10 * std::log10(level + 1e-12);
    auto sorted = levels;
    const auto loud = sorted.begin() + long(sorted.size() * 9 / 10);
    std::nth_element(sorted.begin(), loud, sorted.end());

    const auto around = [&](size_t i, size_t before, size_t after, const auto& take) {
        for (size_t n = i - std::min(i, before); n <= std::min(i + after, levels.size() - 1); ++n) take(n);
    };
    std::vector<double> lifts, gains;
    for (size_t i = 0; i < levels.size(); ++i) {
        double coming = levels[i];
        around(i, 0, 8, [&](size_t n) { coming = std::max(coming, levels[n]); });
        lifts.push_back(std::clamp(Share * (*loud - coming), 0.0, Most));
    }
    for (size_t i = 0; i < lifts.size(); ++i) {
        double sum = 0, count = 0;
        around(i, 4, 4, [&](size_t n) { sum += lifts[n], ++count; });
        gains.push_back(std::pow(10, sum / count / 20));
    }
    for (size_t i = 0; i < recording.samples.size(); ++i) {
        const size_t at = i / 2 / Step, next = std::min(at + 1, gains.size() - 1);
        const double way = double(i / 2 % Step) / Step;
        recording.samples[i] *= float(gains[at] + way * (gains[next] - gains[at]));
    }
}

}  // namespace

sounds::Recording Play(const Piece& piece, const std::string& soundFont) {
    const std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)> settings(new_fluid_settings(),
                                                                                  delete_fluid_settings);
    fluid_settings_setnum(settings.get(), "synth.sample-rate", sounds::Rate);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.5);
    fluid_settings_setint(settings.get(), "synth.polyphony", 512);
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);  // only the piano out of all instruments
    fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
    fluid_settings_setnum(settings.get(), "synth.reverb.room-size", 0.55);
    fluid_settings_setnum(settings.get(), "synth.reverb.damp", 0.35);
    fluid_settings_setnum(settings.get(), "synth.reverb.width", 0.8);
    fluid_settings_setnum(settings.get(), "synth.reverb.level", 0.35);
    fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
    fluid_set_log_function(FLUID_INFO, nullptr, nullptr);
    const std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)> synth(new_fluid_synth(settings.get()),
                                                                         delete_fluid_synth);
    if (fluid_synth_sfload(synth.get(), soundFont.c_str(), 1) == FLUID_FAILED)
        throw Fault(soundFont + ": no instruments here");
    fluid_synth_set_gen(synth.get(), 0, GEN_FILTERFC, 1200);  // in cents: this piano muffles soft notes

    const double tail = 8;
    sounds::Recording recording;
    recording.samples.resize(2 * (FrameOf(piece.end + tail) + Block));
    size_t frame = 0;
    const auto playUntil = [&](size_t end) {
        float* out = recording.samples.data();
        fluid_synth_write_float(synth.get(), int(end - frame), out, int(2 * frame), 2, out, int(2 * frame) + 1, 2);
        frame = end;
    };
    for (const Command& command : Commands(piece)) {
        if (command.frame > frame) playUntil(command.frame);
        if (command.order == 0) fluid_synth_noteoff(synth.get(), 0, command.key);
        if (command.order == 1) fluid_synth_cc(synth.get(), 0, 64, command.value);
        if (command.order == 2) fluid_synth_noteon(synth.get(), 0, command.key, command.value);
    }
    playUntil(recording.Frames());
    Brighten(recording);
    Sustain(recording);

    if (piece.loops) {
        const size_t length = size_t(piece.end * sounds::Rate);
        for (size_t i = length * 2; i < recording.samples.size(); ++i)
            recording.samples[i - length * 2] += recording.samples[i];
        recording.samples.resize(length * 2);
    }
    return recording;
}

}  // namespace songs
