/*
 * Plays a plucked piece through a Stretcher until it falls silent. At speed 1 the samples must
 * come out unchanged, and at higher speeds at least nine tenths of the strokes must land at their
 * old time divided by the speed.
 */
#include "engine/sound/Stretcher.h"

#include "engine/testing/TestSounds.h"

namespace engine {
namespace {

using namespace test_sounds;

std::vector<float> PlayAll(const Waveform& sound, double speed) {
    Stretcher stretcher;
    stretcher.Begin(sound, 0, speed, false);
    std::vector<float> left, block(2 * 512);
    while (!stretcher.Silent()) {
        // Blocks are read whole, so the result is a multiple of 512 frames and may run past the
        // end of the sound.
        stretcher.Read(block.data(), 512);
        for (size_t i = 0; i < block.size(); i += 2) left.push_back(block[i]);
    }
    return left;
}

TEST(Stretcher, NotesStayInTime) {
    const auto piece = PluckedPiece(40);
    const auto original = PlayAll(*piece.sound, 1);
    EXPECT_TRUE(
        std::equal(original.begin(), original.begin() + piece.sound->Frames(), SamplesOf(*piece.sound).begin()));

    for (const double speed : {1.25, 1.5}) {
        const auto played = PlayAll(*piece.sound, speed);
        EXPECT_NEAR(played.size() * speed, original.size(), 4000);
        size_t right = 0;
        for (const double note : piece.notes) {
            // A stroke found at 3 in the original is expected at 2 when the speed is 1.5.
            const double struck = StrokeNear(note, original) / speed;
            right += std::abs(StrokeNear(struck, played) - struck) < 0.002;
        }
        EXPECT_GE(right, piece.notes.size() * 9 / 10) << speed;
    }
}

}  // namespace
}  // namespace engine
