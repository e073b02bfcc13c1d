/*
 * Encodes test tones in every format of the table and reads them back whole, cut off and damaged.
 * Whole files must match exactly in rate, channels and length; for the others the tests allow a
 * margin or just set an upper bound.
 */
#include "engine/sound/SoundFile.h"

#include <sndfile.h>

#include "engine/testing/TestMusic.h"

namespace engine {
namespace {

using namespace test_sounds;

constexpr std::pair<const char*, int> formats[] = {
    {"wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16},          {"wav float", SF_FORMAT_WAV | SF_FORMAT_FLOAT},
    {"aiff", SF_FORMAT_AIFF | SF_FORMAT_PCM_16},        {"ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS},
    {"mp3", SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III},
};

// Samples lie frame by frame, so the first channel is every Channels()-th one.
std::vector<float> Left(const Waveform& sound) {
    const auto samples = SamplesOf(sound);
    std::vector<float> left;
    for (int64_t i = 0; i < sound.Frames(); ++i) left.push_back(samples[i * sound.Channels()]);
    return left;
}

TEST(SoundFile, ReadsWhatSongsComeIn) {
    for (const auto& [name, format] : formats) {
        const auto file = SoundFileOf(*Tone(440, 2, 44100), format);
        const auto sound = ReadSound(file);
        ASSERT_TRUE(sound) << name;
        EXPECT_EQ(sound->Rate(), 44100) << name;
        EXPECT_EQ(sound->Channels(), 2) << name;
        // 2 seconds at 44100 are 88200 frames. For MP3 this holds only because the decoder cuts
        // off the encoder's padding.
        EXPECT_EQ(sound->Frames(), 88200) << name;
        EXPECT_EQ(ReadSoundLength(file), 2) << name;
        EXPECT_NEAR(LevelAt(440, Left(*sound), 44100), 0.5, 0.02) << name;
    }
}

// A download that broke off plays as far as it goes, and its length is that.
TEST(SoundFile, CutOffFilesEndEarly) {
    for (const auto& [name, format] : formats) {
        const auto file = SoundFileOf(*Tone(440, 4, 44100), format);
        // Six tenths of the bytes of 4 seconds are about 2.4 seconds.
        const auto part = std::string_view(file).substr(0, file.size() * 6 / 10);
        const auto sound = ReadSound(part);
        ASSERT_TRUE(sound) << name;
        EXPECT_NEAR(sound->Seconds(), 2.4, 0.8) << name;  // Ogg pages are long
        EXPECT_NEAR(ReadSoundLength(part), sound->Seconds(), 0.1) << name;
    }
}

TEST(SoundFile, AnMp3GoesOnBehindADamagedPlace) {
    const auto file = Mp3File(*Tone(440, 10, 44100));
    uint32_t seed = 1;
    // Starts from a fixed seed, so each run damages the file in the same way. The shift takes the
    // upper 8 bits.
    const auto noise = [&seed] { return char((seed = seed * 1664525 + 1013904223) >> 24); };
    for (const bool isNoise : {false, true}) {
        auto damaged = file;
        // 10,000 bytes are far fewer than the 2^18 that the decoder may skip in search of the next
        // frame.
        for (size_t at = file.size() / 2; at < file.size() / 2 + 10'000; ++at) damaged[at] = isNoise ? noise() : '\0';
        const auto sound = ReadSound(damaged);
        ASSERT_TRUE(sound);
        EXPECT_NEAR(sound->Seconds(), 9.7, 0.25) << isNoise;
    }
}

TEST(SoundFile, DamagedHeadersAreHarmless) {
    for (const auto& [name, format] : formats) {
        const auto file = SoundFileOf(*Tone(440, 0.3, 44100), format);
        // One byte at a time, with three values each: 600 damaged files for each format.
        for (size_t at = 0; at < 200; ++at) {
            for (const char value : {'\x00', '\x7f', '\xff'}) {
                auto damaged = file;
                damaged[at] = value;
                // The tone has only 13230 frames, so a huge sound would mean that a damaged length
                // was believed.
                if (const auto sound = ReadSound(damaged)) ASSERT_LT(sound->Size(), 10'000'000) << name << at;
                ASSERT_LT(ReadSoundLength(damaged), 100000) << name << at;
            }
        }
        // Only has to return, whatever the answer; size 0 is the empty file.
        for (size_t size = 0; size < 100; ++size) ReadSound(std::string_view(file).substr(0, size));
    }
    EXPECT_FALSE(ReadSound("This is no sound at all, though it goes on for a while and a bit more."));
    EXPECT_EQ(ReadSoundLength(""), 0);
}

}  // namespace
}  // namespace engine
