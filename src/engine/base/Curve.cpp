/*
 * Reads a curve as cubic Hermite pieces between neighbouring keys, found by binary search, which
 * needs the constructor's sorting by time.
 */
#include "engine/base/Curve.h"

#include <algorithm>
#include <cmath>

namespace engine {

Curve::Curve(std::vector<Key> list) : keys(std::move(list)) { std::ranges::stable_sort(keys, {}, &Key::time); }

Curve Curve::Linear(float fromTime, float from, float toTime, float to) {
    const float slope = toTime == fromTime ? 0 : (to - from) / (toTime - fromTime);
    return {{fromTime, from, slope, slope}, {toTime, to, slope, slope}};
}

Curve Curve::EaseInOut(float fromTime, float from, float toTime, float to) { return {{fromTime, from}, {toTime, to}}; }

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const Key &a = next[-1], &b = *next;
    // A step holds the left value until the next key's time; at that very time upper_bound has
    // already moved on.
    if (!std::isfinite(a.out) || !std::isfinite(b.in)) return a.value;

    // The search puts time at or after a and before b, so length is above zero.
    const float length = b.time - a.time, t = (time - a.time) / length, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * length * b.in;
}

}  // namespace engine
