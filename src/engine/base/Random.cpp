/*
 * Draws repeatable numbers by stepping a 64-bit state and mixing it, and computes smooth noise
 * with the same mixer but no state. Random's static methods share one source, seeded by the system
 * until Seed replaces it. Each draw moves the state, so adding or leaving out one changes all that
 * follow.
 */
#include "engine/base/Random.h"

#include <cstdio>
#include <random>

#include "engine/base/Number.h"

namespace engine {
namespace {

Static<RandomSource>& Source() {
    static Static<RandomSource> source{RandomSource(uint64_t{std::random_device()()} << 32 | std::random_device()())};
    return source;
}

// splitmix64: small, quick, and good from any seed.
uint64_t Mix(uint64_t value) {
    value = (value ^ value >> 30) * 0xbf58476d1ce4e5b9;
    value = (value ^ value >> 27) * 0x94d049bb133111eb;
    return value ^ value >> 31;
}

// At each corner of the grid the ground slopes its own way; what that slope gives at a distance from there.
float Slope(int64_t column, int64_t row, float x, float y) {
    const uint64_t turn = Mix(static_cast<uint64_t>(column) * 0x9e3779b97f4a7c15 + static_cast<uint64_t>(row)) >> 40;
    // The 24 bits fit a float exactly and give an angle from 0 to just under 360.
    const float degrees = static_cast<float>(turn) * (360.0f / (1 << 24));
    return x * Cos(degrees) + y * Sin(degrees);
}

// Its first and second derivatives are 0 at 0 and 1, so neighbouring cells join without a crease.
float Ease(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

}  // namespace

RandomSource::RandomSource(uint64_t seed) : state(seed) {}

uint64_t RandomSource::Next() { return Mix(state += 0x9e3779b97f4a7c15); }

int RandomSource::Int(int a, int b) {
    if (b <= a) return a;
    // In 64 bits, since b - a may not fit an int. For Int(-2, 2) the range is 4, and the product
    // shifted down gives 0 to 3, hence -2 to 1.
    const uint64_t range = static_cast<int64_t>(b) - a;
    return static_cast<int>(a + static_cast<int64_t>((Next() >> 32) * range >> 32));
}

float RandomSource::Float(float a, float b) {
    const float share = static_cast<float>(Next() >> 40) / 0xffffff;
    // A share of 1 returns b itself, as a + (b - a) may round to something else.
    return share < 1 ? a + (b - a) * share : b;
}

// Scales 32 random bits to 0 up to count - 1; a count of 0 gives 0.
size_t RandomSource::Index(size_t count) { return static_cast<size_t>((Next() >> 32) * count >> 32); }

std::string RandomSource::Guid() {
    const uint64_t high = (Next() & ~0xf000ull) | 0x4000;                // version 4: random
    const uint64_t low = (Next() & ~(0xc0ull << 56)) | (0x80ull << 56);  // the usual variant
    char text[37];
    std::snprintf(text, sizeof text, "%08x-%04x-%04x-%04x-%012llx", static_cast<unsigned>(high >> 32),
                  static_cast<unsigned>(high >> 16 & 0xffff), static_cast<unsigned>(high & 0xffff),
                  static_cast<unsigned>(low >> 48), static_cast<unsigned long long>(low & 0xffffffffffff));
    return text;
}

RandomSource& Random::Shared() { return *Source(); }
void Random::Seed(uint64_t seed) { Source() = RandomSource(seed); }

float Noise(float x, float y) {
    const float left = std::floor(x), low = std::floor(y), dx = x - left, dy = y - low;
    const int64_t column = ToLong(left), row = ToLong(low);
    const float bottom = Lerp(Slope(column, row, dx, dy), Slope(column + 1, row, dx - 1, dy), Ease(dx));
    const float top = Lerp(Slope(column, row + 1, dx, dy - 1), Slope(column + 1, row + 1, dx - 1, dy - 1), Ease(dx));
    // At whole coordinates all distances that count are 0, so the result is 0.5. The blend reaches
    // at most about 0.7071 either way, which the factor brings to 0.5.
    return Clamp01(0.5f + Lerp(bottom, top, Ease(dy)) * 0.7071f);
}

}  // namespace engine
