// Chance. The whole game draws from one source, which tests seed to get the same run again.
// What needs a row of numbers of its own (the same songs for all players on one day) makes a RandomSource.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace engine {

class RandomSource {
public:
    explicit RandomSource(uint64_t seed);

    // From a up to, but not including, b; a when there is nothing between.
    int Int(int a, int b);
    // Both ends may come.
    float Float(float a, float b);
    float Float01() { return Float(0, 1); }
    bool Chance(float probability) { return probability > 0 && Float01() <= probability; }

    template <class T>
    void Shuffle(std::vector<T>& list) {
        for (size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[Index(i)]);
    }
    // The list must not be empty.
    template <class List>
    auto& Pick(List& list) {
        return list[Index(std::size(list))];
    }
    size_t Index(size_t count);

    // "3f2504e0-4f89-41d3-9a0c-0305e82c3301"
    std::string Guid();

private:
    uint64_t Next();
    uint64_t state;
};

class Random {
public:
    static RandomSource& Shared();
    static void Seed(uint64_t seed);

    static int Int(int a, int b) { return Shared().Int(a, b); }
    static float Float(float a, float b) { return Shared().Float(a, b); }
    static float Float01() { return Shared().Float01(); }
    static bool Chance(float probability) { return Shared().Chance(probability); }
    static std::string Guid() { return Shared().Guid(); }
    template <class T>
    static void Shuffle(std::vector<T>& list) {
        Shared().Shuffle(list);
    }
    template <class List>
    static auto& Pick(List& list) {
        return Shared().Pick(list);
    }
};

// Hills and valleys between 0 and 1 that pass smoothly into each other, one about every whole number, the same at
// every call: for things that sway, shake or drift.
float Noise(float x, float y);

}  // namespace engine
