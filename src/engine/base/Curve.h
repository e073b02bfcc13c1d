// A value that changes over time, drawn by hand: keys joined by smooth lines, as in speed, size and fade settings.
// Before the first and behind the last key it keeps their values.
#pragma once
#include <initializer_list>
#include <vector>

namespace engine {

class Curve {
public:
    struct Key {
        float time = 0, value = 0;
        // The slope with which the line arrives and leaves; infinite ones make a step.
        float in = 0, out = 0;
        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    Curve(std::initializer_list<Key> keys) : Curve(std::vector<Key>(keys)) {}
    explicit Curve(std::vector<Key> keys);  // in any order

    static Curve Constant(float value) { return {{0, value}}; }
    static Curve Linear(float fromTime, float from, float toTime, float to);
    static Curve EaseInOut(float fromTime, float from, float toTime, float to);

    // 0 without keys.
    float At(float time) const;
    const std::vector<Key>& Keys() const { return keys; }
    float Start() const { return keys.empty() ? 0 : keys.front().time; }
    float End() const { return keys.empty() ? 0 : keys.back().time; }
    bool Empty() const { return keys.empty(); }
    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> keys;
};

}  // namespace engine
