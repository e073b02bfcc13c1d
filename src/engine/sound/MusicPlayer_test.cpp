/*
 * Tests the music player on two real WAV files, 20 and 10 seconds long, written anew for each
 * test. Their samples are rulers: PlaceOn turns a heard sample back into its place in the song, so
 * what is heard can be compared with Position. Decoding ends when FinishDecoding says so, which
 * lets a test look at the time before it.
 */
#include "engine/sound/MusicPlayer.h"

#include "engine/base/Log.h"
#include "engine/data/Files.h"
#include "engine/task/FrameDriver.h"
#include "engine/testing/SoundTest.h"

namespace engine {
namespace {

using namespace test_sounds;

class MusicPlayerTest : public SoundTest {
protected:
    MusicPlayerTest() {
        Files::Write(song, WavFile(*Ruler(20, 44100)));
        Files::Write(other, WavFile(*Ruler(10)));
    }
    void FinishDecoding() {
        FrameDriver::FinishJobs();
        FrameDriver::RunPosts();
        FrameDriver::RunWaits();
    }
    // The place in a song of this length that the sample heard right now comes from.
    double Heard(double length) const { return PlaceOn(length, heard[size_t(HeardSample())]); }

    MusicPlayer& music = Sound::Music();
    const std::string song = Files::Temporary("music_test/song.wav"), other = Files::Temporary("music_test/other.wav");
};

TEST_F(MusicPlayerTest, PlaysFromAnyPlaceAtAnySpeed) {
    ASSERT_TRUE(music.Open(song));
    // The length is there although nothing is decoded yet.
    EXPECT_EQ(music.Duration(), 20);
    EXPECT_FALSE(music.IsReady());
    music.Seek(2);
    music.Play();
    EXPECT_TRUE(music.IsPlaying());
    EXPECT_EQ(music.Position(), 2);
    Run(0.3);
    FinishDecoding();  // what was missed meanwhile is left out
    Run(0.2);
    EXPECT_TRUE(music.IsReady());
    // 2 plus the 0.5 s that ran, decoded or not, less about 0.02 s until the first sample was
    // heard.
    EXPECT_NEAR(music.Position(), 2.48, 0.02);
    EXPECT_NEAR(Heard(20), music.Position(), 0.002);

    music.SetSpeed(1.5);
    music.SetKeepPitch(true);
    music.Seek(6);
    Run(1);
    // One second at 1.5 from 6 on would be 7.5; the delay before the seek is heard takes about
    // 0.03 of it.
    EXPECT_NEAR(music.Position(), 7.47, 0.03);
    EXPECT_NEAR(Heard(20), music.Position(), 0.02);  // pieces of 60 ms follow each other
    music.SetKeepPitch(false);
    Run(1);
    EXPECT_NEAR(Heard(20), music.Position(), 0.002);
}

TEST_F(MusicPlayerTest, OpensWhatIsNotOpenYet) {
    const LogLines lines;
    EXPECT_FALSE(music.Open(song + "x"));
    EXPECT_EQ(music.Duration(), 0);

    music.Open(song);
    FinishDecoding();
    Frame();
    music.Seek(3);
    EXPECT_TRUE(music.Open(song));  // left alone
    EXPECT_EQ(music.Position(), 3);
    // A failed Open comes back before Close, so the 20 seconds of the old song remain.
    EXPECT_FALSE(music.Open(song + "x"));
    EXPECT_EQ(music.Duration(), 20);

    music.Play();
    EXPECT_TRUE(music.Open(other));
    EXPECT_EQ(music.Duration(), 10);
    // A new song doesn't go on playing by itself: Open closes the old one, which pauses and goes
    // to 0.
    EXPECT_FALSE(music.IsPlaying());
    EXPECT_EQ(music.Position(), 0);
    music.Close();
    EXPECT_EQ(music.Duration(), 0);
    music.Play();
    EXPECT_FALSE(music.IsPlaying());
    // Close has cleared the path, so the same file counts as new.
    EXPECT_TRUE(music.Open(other));
}

TEST_F(MusicPlayerTest, KeepsWithinLimits) {
    music.Open(song);
    // NaN ends at the lower limit, because it fails the comparison with it.
    const std::pair<double, double> speeds[] = {{0.5, 1}, {1.25, 1.25}, {9, 4}, {NAN, 1}};
    for (const auto& [asked, expected] : speeds) {
        music.SetSpeed(asked);
        EXPECT_EQ(music.Speed(), expected);
    }
    // Nothing is decoded here, so the upper limit is the length read by Open.
    const std::pair<double, double> places[] = {{-3, 0}, {200, 20}, {NAN, 0}};
    for (const auto& [asked, expected] : places) {
        music.Seek(asked);
        EXPECT_EQ(music.Position(), expected);
    }
    music.SetVolume(0.5f);
    // Unlike speed and place, a volume of NaN is ignored and the last one stays.
    music.SetVolume(NAN);
    EXPECT_EQ(music.Volume(), 0.5f);
    music.SetVolume(2);
    EXPECT_EQ(music.Volume(), 1);
}

}  // namespace
}  // namespace engine
