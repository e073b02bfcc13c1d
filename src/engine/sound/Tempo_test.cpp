#include "engine/sound/Tempo.h"

#include "engine/data/Files.h"
#include "engine/sound/SoundFile.h"
#include "engine/testing/TestMusic.h"

namespace engine {
namespace {

using namespace test_sounds;

auto IsHeardAs(int tempo) { return ::testing::AnyOf(tempo, 2 * tempo, tempo % 2 ? tempo : tempo / 2); }

TEST(Tempo, OfDrumsIsTheWholeNumberOrItsDoubleOrHalf) {
    for (const int tempo : {61, 72, 80, 90, 121, 135, 159, 174, 187, 199, 200}) {
        const int rate = tempo % 2 ? 44100 : 48000;
        EXPECT_THAT(EstimateTempo(*DrumPattern(tempo, 30, rate).sound), IsHeardAs(tempo)) << tempo;
    }
}

TEST(Tempo, OfSyncopatedPianoMusicAsMp3) {
    for (const auto& [name, tempo] : {std::pair("the-entertainer", 75), std::pair("maple-leaf-rag", 84)}) {
        const auto music = ReadSound(Files::Read(Files::Packaged(std::string("cached_songs/") + name + ".ogg")).bytes);
        ASSERT_TRUE(music) << name;
        EXPECT_THAT(EstimateTempo(*ReadSound(Mp3File(*music))), IsHeardAs(tempo)) << name;
    }
}

TEST(Tempo, SilenceHasNone) {
    for (const size_t frames : {0, 100, 48000 * 5})
        EXPECT_EQ(EstimateTempo(Waveform(48000, 1, std::vector<int16_t>(frames))), -1) << frames;
}

}  // namespace
}  // namespace engine
