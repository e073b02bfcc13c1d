/*
 * Tests that a Playback says what is truly heard, by comparing it with the samples the output has
 * mixed. A Ruler shows the place each sample comes from, and a Tone shows clicks and wrong pitch.
 * Run and Frame move the time on, and heard grows with it, so a size taken before a change marks
 * where its effects may begin.
 */
#include "engine/sound/Playback.h"

#include "engine/testing/SoundTest.h"

namespace engine {
namespace {

using namespace test_sounds;

using PlaybackTest = SoundTest;

TEST_F(PlaybackTest, BeginsToTheSampleWhereItsFrameIs) {
    for (const double wait : {0.1, 0.123, 0.2501}) {
        Playback playback;
        playback.SetSound(Ruler(1));
        Frame(wait);
        // The frame's own moment plus one buffer, which is where a Play in this frame must begin.
        const auto sample = size_t(std::llround(time * rate)) + buffer;
        playback.Play();
        Run(0.1);
        EXPECT_EQ(heard[sample - 1], 0);
        EXPECT_EQ(heard[sample], SamplesOf(*Ruler(1))[0]);
        EXPECT_EQ(heard[sample + 100], SamplesOf(*Ruler(1))[100]);
        playback.Pause();
        // Lets the pause be heard, so the next round finds silence before its own first sample.
        Run(0.1);
    }
}

TEST_F(PlaybackTest, PositionIsWhatIsHeard) {
    // The second rate makes the mixer convert the sound, which must not shift the place.
    for (const int soundRate : {48000, 44100}) {
        Playback playback;
        playback.SetSound(Ruler(20, soundRate));
        playback.Seek(3);
        playback.Play();
        EXPECT_EQ(playback.Position(), 3);
        // Gets past the delay before the first sample, during which the position would stand at 3
        // and fail the check that it grows.
        Run(0.04);
        double last = 3;
        for (int frame = 0; frame < 240; ++frame) {
            if (frame == 100) playback.SetSpeed(1.5, 1.5);
            if (frame == 200) playback.SetSpeed(1, 1);
            Frame();
            const double position = playback.Position();
            const double truth = PlaceOn(20, heard[size_t(HeardSample())]);
            ASSERT_NEAR(position, truth, 0.002) << frame;
            ASSERT_GT(position, last);
            last = position;
        }
        // 240 frames at 60 a second are 4 s, and the 100 frames at speed 1.5 add 0.5 * 100 / 60,
        // about 0.83.
        EXPECT_NEAR(last, 3 + 4 + 0.5 * 100 / 60, 0.05);
    }
}

// A sound that is decoded late goes on where it would be by now.
TEST_F(PlaybackTest, LateSoundIsMadeUp) {
    Playback playback;
    playback.SetLength(10);
    playback.Seek(1);
    playback.Play();
    Run(0.5);
    playback.SetSound(Ruler(10));
    Run(0.2);
    EXPECT_NEAR(PlaceOn(10, heard[size_t(HeardSample())]), playback.Position(), 0.0005);
    // 1 plus the 0.7 s that ran, less about 0.02 s of delay. The 0.5 s without a sound count in
    // full.
    EXPECT_NEAR(playback.Position(), 1.68, 0.01);
}

TEST_F(PlaybackTest, NothingClicks) {
    // A full-scale tone of 200 Hz at 48000 samples a second stays near 0.0007, while a single step
    // of 0.01 gives about 0.01.
    const auto steepest = [&](size_t from) {  // second difference: small for a low tone, large for any step
        float most = 0;
        for (size_t i = from; i + 2 < heard.size(); ++i) {
            most = std::max(most, std::abs(heard[i] - 2 * heard[i + 1] + heard[i + 2]));
        }
        return most;
    };
    Playback playback;
    playback.SetSound(Tone(200, 20));
    playback.Play();
    Run(0.2);
    // These run in order on the same playback, each from the state the last one left: play needs
    // the pause before it. The seeks land inside a period of the tone, as 7.0012 s is 1400.24
    // periods, so a bare jump would show.
    const std::pair<const char*, std::function<void()>> changes[] = {
        {"seek", [&] { playback.Seek(7.0012); }},
        {"seek back", [&] { playback.Seek(0.4013); }},
        {"faster", [&] { playback.SetSpeed(1.25, 1); }},
        {"again faster", [&] { playback.SetSpeed(1.5, 1); }},
        {"seek while faster", [&] { playback.Seek(3.0031); }},
        {"several at once",
         [&] {
             playback.Seek(9.0031);
             playback.SetSpeed(2, 1);
             playback.Pause();
             playback.Play();
         }},
        {"pause", [&] { playback.Pause(); }},
        {"play", [&] { playback.Play(); }},
        {"pitch", [&] { playback.SetSpeed(1.5, 1.5); }},
        {"as it was", [&] { playback.SetSpeed(1, 1); }},
        {"quiet", [&] { playback.SetVolume(0.1f); }},
        {"loud", [&] { playback.SetVolume(1); }},
        {"app pauses", [&] { Sound::PauseApp(true); }},
        {"app goes on", [&] { Sound::PauseApp(false); }},
    };
    for (const auto& [name, change] : changes) {
        const size_t from = heard.size();
        change();
        Run(0.15);
        // The stretch begins with the first sample mixed after the change, so the moment of change
        // is in it.
        EXPECT_LT(steepest(from), 0.006f) << name;
    }
}

TEST_F(PlaybackTest, KeepsThePitchWhenFaster) {
    for (const double speed : {1.25, 1.5}) {
        Playback playback;
        playback.SetSound(Tone(440, 3, 44100));
        playback.SetSpeed(speed, 1);
        playback.Play();
        const double start = time;
        const size_t first = heard.size();
        while (playback.IsPlaying() && time < start + 5) Frame();
        // The 3 s last 2.4 s at speed 1.25 and 2 s at 1.5.
        EXPECT_NEAR(time - start, 3 / speed, 0.05);
        // Leaves out the beginning and the end, where the level isn't steady.
        const std::vector<float> middle(heard.begin() + first + 10000, heard.begin() + first + 58000);
        EXPECT_NEAR(LevelAt(440, middle), 0.5, 0.03);
        // Where the tone would be if its pitch followed the speed: 550 or 660 Hz.
        EXPECT_LT(LevelAt(440 * speed, middle), 0.005);
    }
}

TEST_F(PlaybackTest, EndsAndBeginsAnew) {
    Playback playback;
    playback.SetSound(Ruler(0.5));
    playback.Play();
    Run(0.4);
    EXPECT_TRUE(playback.IsPlaying());
    Run(0.2);
    EXPECT_FALSE(playback.IsPlaying());
    EXPECT_TRUE(playback.HasEnded());
    // The legs outlive the end, and the place is held at the length.
    EXPECT_EQ(playback.Position(), 0.5);

    playback.Play();
    EXPECT_EQ(playback.Position(), 0);
    playback.SetLoop(true);
    Run(1.2);
    EXPECT_TRUE(playback.IsPlaying());
    // 1.2 s less about 0.02 s of delay is 1.18, which is 0.18 into the third round of 0.5 s.
    EXPECT_NEAR(playback.Position(), 0.18, 0.01);
    EXPECT_NEAR(PlaceOn(0.5, heard[size_t(HeardSample())]), playback.Position(), 0.001);
}

TEST_F(PlaybackTest, AtOnceIsWithinOneBuffer) {
    Run(0.1);
    Playback playback;
    playback.SetSound(Ruler(0.5));
    // The index of the next sample to be mixed, the earliest at which anything new can be heard.
    const size_t mixed = heard.size();
    playback.PlayAtOnce();
    Frame();
    EXPECT_NEAR(heard[mixed], 0.01f, 1e-4);
    EXPECT_LE(mixed / double(rate), time + buffer / double(rate));
}

TEST_F(PlaybackTest, StandsStillWithTheApp) {
    Playback song, paused;
    song.SetSound(Ruler(10));
    paused.SetSound(Ruler(10));
    song.Play();
    paused.Play();
    Run(1);
    paused.Pause();
    // The position is what is heard, so it settles only once the pause has come through.
    Run(0.1);
    const double place = song.Position(), pausedPlace = paused.Position();

    Sound::PauseApp(true);
    song.Seek(5);  // the game's own pause hook
    host += 60;    // no frames meanwhile
    start += 60;
    Sound::PauseApp(false);
    Run(1);
    // 5 plus the second that ran, less the delay; the 60 s without frames don't count.
    EXPECT_NEAR(song.Position(), 5.98, 0.02);
    EXPECT_GT(song.Position(), place);
    // The app going on must not wake what the game itself had paused.
    EXPECT_EQ(paused.Position(), pausedPlace);
    EXPECT_FALSE(paused.IsPlaying());
}

}  // namespace
}  // namespace engine
