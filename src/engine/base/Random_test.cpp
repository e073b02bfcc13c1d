/*
 * Checks the ranges and the repeatability of random numbers, the smoothness of noise, and how
 * curves and gradients blend between their keys. Fixed seeds make each run draw the same numbers.
 */
#include "engine/base/Random.h"

#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"

namespace engine {
namespace {

TEST(Random, EveryNumberComesAndNoneBeyond) {
    RandomSource source(7);
    std::map<int, int> counts;
    for (int i = 0; i < 4000; ++i) ++counts[source.Int(-2, 2)];
    ASSERT_EQ(counts.size(), 4u);
    // Chance alone scatters each count by about 27, so 120 leaves ample room.
    for (const auto& [number, count] : counts) EXPECT_NEAR(count, 1000, 120) << number;
    EXPECT_EQ(source.Int(5, 5), 5);
    EXPECT_EQ(source.Int(5, 1), 5);
    // The widest possible range, whose width doesn't fit an int.
    const int any = source.Int(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
    EXPECT_NE(any, source.Int(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));

    std::vector<int> cards{1, 2, 3, 4, 5, 6, 7, 8}, mixed = cards;
    source.Shuffle(mixed);
    EXPECT_NE(mixed, cards);
    EXPECT_THAT(mixed, testing::UnorderedElementsAreArray(cards));
    EXPECT_THAT(source.Guid(),
                testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));

    Random::Seed(3);
    const std::string first = Random::Guid();
    Random::Seed(3);
    EXPECT_EQ(Random::Guid(), first);
}

TEST(Noise, IsSmoothAndFillsItsRange) {
    float least = 1, most = 0;
    for (float x = -20; x < 20; x += 0.01f) {
        // The slanting path crosses cells in both directions.
        const float here = Noise(x, 0.3f * x);
        EXPECT_LT(std::abs(Noise(x + 0.01f, 0.3f * x) - here), 0.05f) << x;
        least = std::min(least, here);
        most = std::max(most, here);
    }
    EXPECT_LT(least, 0.25f);
    EXPECT_GT(most, 0.75f);
}

TEST(Curve, KeysSlopesAndEnds) {
    const Curve curve({{2, 10, 0, 0}, {0, 0, 0, 0}});
    EXPECT_EQ(curve.At(-1), 0);
    // A quarter of the way between flat keys: 3 * 0.25^2 - 2 * 0.25^3 = 0.15625, times 10. The
    // keys are given out of order on purpose of the check.
    EXPECT_FLOAT_EQ(curve.At(0.5f), 1.5625f);
    EXPECT_FLOAT_EQ(curve.At(1), 5);
    EXPECT_EQ(curve.At(3), 10);
    EXPECT_FLOAT_EQ(Curve::Linear(1, 0, 3, 8).At(1.5f), 2);
    // An infinite slope holds the value until the next key.
    const Curve step{{0, 1, 0, INFINITY}, {1, 2}};
    EXPECT_EQ(step.At(0.99f), 1);
    EXPECT_EQ(step.At(1), 2);
    EXPECT_EQ(Curve().At(1), 0);

    const Gradient gradient({{1, Color::Blue}, {0, Color::Red}}, {{0.5f, 1}, {1, 0}});
    // Three quarters of the way from red to blue, while alpha, with keys of its own, is halfway
    // from 1 to 0.
    EXPECT_EQ(gradient.At(0.75f), (Color{0.25f, 0, 0.75f, 0.5f}));
    EXPECT_EQ(gradient.At(-1), Color::Red);
    EXPECT_EQ(Gradient().At(0.5f), Color::White);
}

}  // namespace
}  // namespace engine
