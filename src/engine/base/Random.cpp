#include "engine/base/Random.h"

#include <cstdio>
#include <random>

namespace engine {
namespace {

Static<RandomSource>& Source() {
    static Static<RandomSource> source{RandomSource(uint64_t{std::random_device()()} << 32 | std::random_device()())};
    return source;
}

}  // namespace

RandomSource::RandomSource(uint64_t seed) : state(seed) {}

// splitmix64: small, quick, and good from any seed.
uint64_t RandomSource::Next() {
    uint64_t value = state += 0x9e3779b97f4a7c15;
    value = (value ^ value >> 30) * 0xbf58476d1ce4e5b9;
    value = (value ^ value >> 27) * 0x94d049bb133111eb;
    return value ^ value >> 31;
}

int RandomSource::Int(int a, int b) {
    if (b <= a) return a;
    const uint64_t range = static_cast<int64_t>(b) - a;
    return static_cast<int>(a + static_cast<int64_t>((Next() >> 32) * range >> 32));
}

float RandomSource::Float(float a, float b) {
    const float share = static_cast<float>(Next() >> 40) / 0xffffff;
    return share < 1 ? a + (b - a) * share : b;
}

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

}  // namespace engine
