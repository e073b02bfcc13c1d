/*
 * Plays songs through the running test game and judges them by what comes out of the mixer. The
 * fixture writes a tone of 440 Hz and 20 seconds to a temporary file and collects the samples that
 * Sound hands to its listener. Tests move the game's time on and measure how strong a pitch is in
 * the second just heard.
 */
#include "songs/audio/CantivoNativeAudio.h"

#include "engine/data/Files.h"
#include "engine/sound/Sound.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestSounds.h"

namespace songs {
namespace {

class CantivoNativeAudioTest : public ::testing::Test {
protected:
    CantivoNativeAudioTest() {
        Files::Write(song, engine::test_sounds::WavFile(*engine::test_sounds::Tone(440, 20)));
        Sound::Listen([this](std::span<const float> stereo) {
            // Stereo samples alternate between the channels, so steps of two keep one of them.
            for (size_t i = 0; i < stereo.size(); i += 2) heard.push_back(stereo[i]);
        });
    }
    std::vector<float> HearSecond() {
        heard.clear();
        game.RunSeconds(1);
        return heard;
    }

    // Stands first among the members: the app is then built before the instance is asked for, and
    // torn down after it.
    TestApp game;
    const std::string song = Files::Temporary("tone.wav");
    const Ref<CantivoNativeAudio> music = CantivoNativeAudio::Instance();
    std::vector<float> heard;
};

TEST_F(CantivoNativeAudioTest, FasterSongsKeepTheirPitch) {
    using engine::test_sounds::LevelAt;
    music->OpenAudio(song);
    for (const float speed : {1.f, 1.25f, 1.5f}) {
        music->SetChangePitch(false);
        music->PlayAtPostion(5, 0.8f, speed);
        EXPECT_EQ(music->GetCurrentTimeInClip(), 5);
        // Lets the change of speed or pitch pass before the measured second begins.
        game.RunSeconds(0.2);
        const float before = music->GetCurrentTimeInClip();
        EXPECT_GT(LevelAt(440, HearSecond()), 0.3) << speed;
        // The place counts seconds of the song: at speed 1.5 a second of the game moves it by 1.5.
        EXPECT_NEAR(music->GetCurrentTimeInClip() - before, speed, 0.002);

        music->SetChangePitch(true);
        game.RunSeconds(0.2);
        // With the pitch following the speed, the tone moves from 440 to 550 Hz at 1.25, and to
        // 660 at 1.5.
        EXPECT_GT(LevelAt(440 * speed, HearSecond()), 0.3) << speed;
    }

    music->SetPlayOrPause(false);
    game.RunSeconds(0.1);
    const float place = music->GetCurrentTimeInClip();
    // 660 Hz is what the last round of the loop left playing, so its absence shows the pause.
    EXPECT_LT(LevelAt(660, HearSecond()), 0.001);
    EXPECT_EQ(music->GetCurrentTimeInClip(), place);
    music->PlayMuteAtStart();
    EXPECT_EQ(music->GetCurrentTimeInClip(), 0);
}

TEST_F(CantivoNativeAudioTest, TellsWhetherASongIsOpen) {
    EXPECT_EQ(SP::duration(), 0);
    EXPECT_GT(music->GetClipLength(), 0);
    EXPECT_LT(music->GetClipLength(), 0.001);

    music->OpenAudio(song);
    EXPECT_EQ(music->GetClipLength(), 20);
    music->SetPlayingSpeed(1.5f);
    music->Seek(7);
    music->OpenAudio(song);  // goes on
    EXPECT_EQ(music->GetCurrentTimeInClip(), 7);

    music->CloseAudio();
    const LogLines lines;
    music->OpenAudio(song + "x");
    // A failed opening leaves no length behind, and does not keep the next one from working.
    EXPECT_EQ(SP::duration(), 0);
    music->OpenAudio(song);
    EXPECT_EQ(music->GetClipLength(), 20);
}

TEST_F(CantivoNativeAudioTest, PackagedSongsSound) {
    int songs = 0;
    for (const auto& name : Files::PackagedBelow("cached_songs")) {
        if (!name.ends_with(".ogg")) continue;
        ++songs;
        music->OpenAudio(Files::Packaged(name));
        EXPECT_GT(music->GetClipLength(), 20) << name;
        music->PlayAtPostion(music->GetClipLength() / 2, 1, 1);
        game.RunSeconds(0.1);
        EXPECT_GT(std::ranges::max(HearSecond()), 0.05) << name;
    }
    // Without this the test would pass when the loop finds no song at all.
    EXPECT_GT(songs, 0);
}

}  // namespace
}  // namespace songs
