/*
 * Encodes waveforms with libsndfile into a string instead of a file on disk, and makes a drum
 * piece together with the times of its strokes. Both public writers share WriteSound and differ in
 * the format and in whether the result is to be large. The strokes are returned as they were
 * placed, so a test can compare what it measures with exact times.
 */
#include "engine/testing/TestMusic.h"

#include <sndfile.h>

namespace engine::test_sounds {
namespace {

// What libsndfile takes for a file: the callbacks get it as their user pointer and share its
// position.
struct File {
    std::string bytes;
    sf_count_t at = 0;
};

std::string WriteSound(const Waveform& sound, int format, bool isLarge) {
    File file;
    SF_VIRTUAL_IO io{};
    io.get_filelen = [](void* f) { return sf_count_t(static_cast<File*>(f)->bytes.size()); };
    io.seek = [](sf_count_t offset, int whence, void* f) {
        auto& file = *static_cast<File*>(f);
        const sf_count_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? file.at : sf_count_t(file.bytes.size());
        return file.at = base + offset;
    };
    io.read = [](void* to, sf_count_t count, void* f) {
        auto& file = *static_cast<File*>(f);
        count = std::min<sf_count_t>(count, file.bytes.size() - file.at);
        std::memcpy(to, file.bytes.data() + file.at, count);
        file.at += count;
        return count;
    };
    io.write = [](const void* from, sf_count_t count, void* f) {
        auto& file = *static_cast<File*>(f);
        // Grows only when the write reaches past the end: 4 bytes at 40 in a file of 1000 replace
        // those bytes and keep the rest, as a header filled in later needs.
        file.bytes.resize(std::max<size_t>(file.bytes.size(), file.at + count));
        std::memcpy(file.bytes.data() + file.at, from, count);
        file.at += count;
        return count;
    };
    io.tell = [](void* f) { return static_cast<File*>(f)->at; };
    SF_INFO info{};
    info.samplerate = sound.Rate();
    info.channels = sound.Channels();
    info.format = format;
    SNDFILE* out = sf_open_virtual(&io, SFM_WRITE, &info, &file);
    if (!out) throw std::runtime_error(sf_strerror(nullptr));
    if (isLarge) {
        // Constant rate and the least compression make the file large; both are set before the
        // first samples are encoded.
        int mode = SF_BITRATE_MODE_CONSTANT;
        double compression = 0;
        sf_command(out, SFC_SET_BITRATE_MODE, &mode, sizeof mode);
        sf_command(out, SFC_SET_COMPRESSION_LEVEL, &compression, sizeof compression);
    }
    const auto samples = SamplesOf(sound);
    constexpr int64_t part = 4096;  // the Ogg writer fails on long ones
    // Counted in frames, hence the factor for channels in the pointer. 10000 frames go out as
    // 4096, 4096 and 1808.
    for (int64_t i = 0; i < sound.Frames(); i += part) {
        sf_writef_float(out, samples.data() + i * sound.Channels(), std::min(part, sound.Frames() - i));
    }
    // Closing writes what is still held back, so the bytes are complete only after it.
    sf_close(out);
    return file.bytes;
}

}  // namespace

std::string SoundFileOf(const Waveform& sound, int format) { return WriteSound(sound, format, false); }
std::string Mp3File(const Waveform& sound) {
    return WriteSound(sound, SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, true);
}

Piece DrumPattern(double beatsPerMinute, double seconds, int rate) {
    struct Drum {
        double hertz, tone, noise, decay;
    };
    constexpr Drum bass{70, 0.6, 0.15, 14}, snare{190, 0.3, 0.4, 18}, hat{0, 0, 0.2, 25};
    uint32_t seed = 7;
    const auto strike = [&](const Drum& drum) {
        // Half a second is enough: even the slowest decay, 14, is down to e^-7, about 0.001, by
        // then.
        std::vector<float> sound(rate / 2);
        for (size_t i = 0; i < sound.size(); ++i) {
            // Scales 32 bits to -1 up to 1. The seed runs on from strike to strike, so the two
            // hats differ, yet each call gives the same piece.
            const double time = double(i) / rate, noise = (seed = seed * 1664525 + 1013904223) / 2147483648.0 - 1;
            const double tone = std::cos(2 * std::numbers::pi * drum.hertz * time);
            sound[i] = float((drum.tone * tone + drum.noise * noise) * std::exp(-drum.decay * time));
        }
        return sound;
    };
    const std::array bar{strike(bass), strike(hat), strike(snare), strike(hat)};

    std::vector<float> stereo(2 * size_t(seconds * rate));
    std::vector<double> strokes;
    // Computed from the count rather than summed, so no rounding error builds up. At 120 beats a
    // minute the strokes lie at 0.5, 0.75 and 1.0 s.
    for (double time = 0.5; time < seconds; time = 0.5 + double(strokes.size()) * 30 / beatsPerMinute) {
        const auto& sound = bar[strokes.size() % bar.size()];
        const size_t first = 2 * size_t(time * rate);
        // Added, because strokes less than half a second apart overlap; i / 2 puts each mono
        // sample into both channels.
        for (size_t i = 0; i < 2 * sound.size() && first + i < stereo.size(); ++i) stereo[first + i] += sound[i / 2];
        strokes.push_back(time);
    }
    return {std::make_shared<Waveform>(rate, 2, stereo), strokes};
}

}  // namespace engine::test_sounds
