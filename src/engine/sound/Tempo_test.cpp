/*
 * Checks EstimateTempo on drum patterns, piano music, a single stroke and silence. Where the tempo
 * is known, the estimate may also be its half or its double, each within 0.02.
 */
#include "engine/sound/Tempo.h"

#include "engine/data/Files.h"
#include "engine/sound/SoundFile.h"
#include "engine/testing/TestMusic.h"

namespace engine {
namespace {

using namespace test_sounds;

auto IsHeardAs(double tempo) {
    const auto is = [](double beats) { return ::testing::DoubleNear(beats, 0.02); };
    return ::testing::AnyOf(is(tempo), is(2 * tempo), is(tempo / 2));
}

TEST(Tempo, OfDrumsIsExactAndItsStrokesAreFound) {
    constexpr int rates[] = {44100, 8000, 48000, 22050, 16000};
    // The rates take turns, so the sixth tempo, 121, is made at 44100 again.
    for (int number = 0; const double tempo : {61., 72., 80., 90.5, 103.3, 121., 135., 159.2, 174., 187., 199., 200.}) {
        const auto [sound, strokes] = DrumPattern(tempo, 30, rates[number++ % std::size(rates)]);
        const auto [beats, stroke] = EstimateTempo(*sound);
        EXPECT_THAT(beats, IsHeardAs(tempo)) << tempo;
        // The remainder is the signed distance to the nearest half beat, so a stroke on any half
        // beat will do. The faster of both tempos sets the grid: 120 against 60 gives 0.25 s.
        EXPECT_LT(std::abs(std::remainder(stroke - strokes[0], 30 / std::max(tempo, beats))), 0.004) << tempo;
    }
}

TEST(Tempo, OfSyncopatedPianoMusicAsMp3) {
    for (const auto& [name, tempo] : {std::pair("the-entertainer", 75), std::pair("maple-leaf-rag", 84)}) {
        const auto music = ReadSound(Files::Read(Files::Packaged(std::string("cached_songs/") + name + ".ogg")).bytes);
        ASSERT_TRUE(music) << name;
        EXPECT_THAT(EstimateTempo(*ReadSound(Mp3File(*music))).beats, IsHeardAs(tempo)) << name;
    }
}

TEST(Tempo, OfASingleStrokeIsSomeTempo) { EXPECT_GT(EstimateTempo(*DrumPattern(120, 0.6).sound).beats, 50); }

TEST(Tempo, SilenceHasNone) {
    // No frames, fewer than one 5 ms step of the analysis, and five seconds of zeros.
    for (const size_t frames : {0, 100, 48000 * 5})
        EXPECT_EQ(EstimateTempo(Waveform(48000, 1, std::vector<int16_t>(frames))).beats, -1) << frames;
}

}  // namespace
}  // namespace engine
