/*
 * Checks the measurements on a square wave whose levels can be worked out by hand. Its mean square
 * is 1 in the first second and 0.25 in the next, so 0.625 over both, which is -2.04 dB.
 */
#include "songs/audio/DSPHelper.h"

#include "engine/testing/TestApp.h"

namespace songs {
namespace {

// Two channels: a second at full scale, then one at half of it.
Asset<AudioClip> LoudThenSoftSquare() {
    std::vector<float> samples(2 * 16000);
    // The sign changes every 20 samples, which is 10 frames. Both channels of a frame share it, so
    // mixing them for the loudness cancels nothing.
    for (std::size_t i = 0; i < samples.size(); ++i) samples[i] = (i / 20 % 2 ? -1 : 1) * (i < 16000 ? 1.f : 0.5f);
    return AudioClip::FromSamples("square", samples, 2, 8000);
}

TEST(DSPHelper, MeasuresWhatLiesWithinTheClip) {
    TestApp app;
    const auto clip = LoudThenSoftSquare();
    EXPECT_NEAR(DSPHelper::CalculateAverageDB(clip, -3, 1), 0, 0.01);
    EXPECT_NEAR(DSPHelper::CalculateAverageDB(clip, 1, 16000), -6.02, 0.01);
    EXPECT_NEAR(DSPHelper::CalculateAverageDB(clip), -2.04, 0.01);
    EXPECT_TRUE(std::isnan(DSPHelper::CalculateAverageDB(clip, 1, 1)));
    EXPECT_TRUE(std::isnan(DSPHelper::CalculateAverageDB(nullptr)));
    EXPECT_NEAR(DSPHelper::CalculateVolumeAdjustment(-20, -26), 0.501, 0.001);
}

TEST(DSPHelper, MakesACopyAtTheWantedLoudness) {
    TestApp app;
    const auto clip = LoudThenSoftSquare();
    // The mean square times the mean of the squared weights: 0.0375, or about -14.26.
    EXPECT_NEAR(DSPHelper::CalculateLUFS(clip), 10 * std::log10(0.625 * 0.06), 0.01);
    const auto copy = DSPHelper::AdjustAudioClipLUFS(clip, -30);
    EXPECT_NEAR(DSPHelper::CalculateLUFS(copy), -30, 0.01);
    EXPECT_EQ(copy->Name(), "square AdjustedClip");
    EXPECT_EQ(copy->Frames(), clip->Frames());
    EXPECT_NEAR(DSPHelper::CalculateAverageDB(clip), -2.04, 0.01) << "the original stays";
}

}  // namespace
}  // namespace songs
