/*
 * Plays generated tones through the component and records the left channel of the output to check
 * pitch, time, clicks and silence. Begin sets a clip and starts it; Hear runs the game and
 * collects samples. IsSilent listens through Hear, so each such check also moves the song on by
 * 0.3 seconds unless it is paused.
 */
#include "songs/audio/samples/AudioScript.h"

#include "engine/base/Log.h"
#include "engine/sound/Sound.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestSounds.h"

namespace songs {
namespace {

using namespace engine::test_sounds;

class AudioScriptTest : public ::testing::Test {
protected:
    AudioScriptTest() {
        script->_audioSource = game.Owner()->AddComponent<AudioSource>();
        script->_audioSource->SetLoop(true);
    }
    ~AudioScriptTest() override { Sound::Listen({}); }

    void Begin(WaveformPointer sound, float speed) {
        script->_audioSource->SetClip(Asset<AudioClip>(new AudioClip(std::move(sound))));
        script->InitAndPlay(speed);
    }
    // What is heard once a change has arrived.
    std::vector<float> Hear(double seconds) {
        game.RunSeconds(0.1);
        std::vector<float> left;
        Sound::Listen([&left](std::span<const float> stereo) {
            for (size_t i = 0; i < stereo.size(); i += 2) left.push_back(stereo[i]);
        });
        game.RunSeconds(seconds);
        // The listener writes into a local by reference, so it must be gone before the function
        // returns.
        Sound::Listen({});
        return left;
    }
    bool IsSilent() {
        return std::ranges::all_of(Hear(0.2), [](float sample) { return sample == 0; });
    }

    TestApp game;
    const LogLines lines;
    const Ref<Corvelle::AudioScript> script = game.Owner()->AddComponent<Corvelle::AudioScript>();
};

TEST_F(AudioScriptTest, TheSpeedChangesAndThePitchStaysWithoutAClick) {
    for (const auto& [speed, rate, channels] : {std::tuple(0.25f, 48000, 2), {0.7f, 22050, 1}, {1.5f, 44100, 2}}) {
        Begin(Tone(440, 4, rate, channels), speed);
        // The tolerance is about one hop, 512 / 48000 = 0.0107 seconds, as a part of a hop at the
        // end is not counted.
        EXPECT_NEAR(script->length(), 4 - 2048 / 48000., 0.011) << speed;
        const auto heard = Hear(0.9);
        // Hear has run 0.1 + 0.9 = 1 second, so the time in the clip equals the speed.
        EXPECT_NEAR(script->time(), speed, 0.05 * speed + 0.011) << speed;
        EXPECT_NEAR(LevelAt(440, {heard.begin(), heard.begin() + 4800}), 0.5, 0.03) << speed;
        float steepest = 0;
        for (size_t i = 1; i < heard.size(); ++i) steepest = std::max(steepest, std::abs(heard[i] - heard[i - 1]));
        // A 440 Hz sine of level 0.5 at 48000 changes by at most 0.5 * 2 * pi * 440 / 48000 =
        // 0.029 between samples; a larger step is a click.
        EXPECT_LT(steepest, 0.035) << speed;
    }
}

TEST_F(AudioScriptTest, IsSilentWhenPausedStoppedOrAtItsEnd) {
    Begin(Tone(440, 0.04), 1);
    EXPECT_TRUE(IsSilent()) << "shorter than its first frame";

    Begin(Tone(440, 3), 1);
    EXPECT_FALSE(IsSilent());
    script->Pause(true);
    EXPECT_TRUE(IsSilent());
    const float paused = script->time();
    script->SetSourceTime(script->length());
    EXPECT_EQ(script->time(), paused);
    // From 2.5, the 0.3 seconds of IsSilent and 0.2 more reach 3.0, past the length of about 2.96.
    script->SetSourceTime(2.5f);
    script->Pause(false);
    EXPECT_FALSE(IsSilent());
    game.RunSeconds(0.2);
    EXPECT_TRUE(IsSilent());

    script->PlaySong(2);
    EXPECT_FALSE(IsSilent());
    script->Stop();
    EXPECT_TRUE(IsSilent());
    EXPECT_EQ(script->time(), 0);
}

}  // namespace
}  // namespace songs
