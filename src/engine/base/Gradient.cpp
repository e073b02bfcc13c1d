/*
 * Looks up a colour by blending the two keys around a time, with colour and opacity blended apart
 * and then joined. The constructor sorts both key lists, which the binary search in Blend relies
 * on.
 */
#include "engine/base/Gradient.h"

#include <algorithm>

namespace engine {
namespace {

template <class Key, class Part>
Part Blend(const std::vector<Key>& keys, float time, Part Key::* part, Part otherwise) {
    if (keys.empty()) return otherwise;
    // Finds the first key later than time, so last.time <= time < next->time and the division
    // below never meets a zero, even where keys share a time.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return keys.front().*part;
    if (next == keys.end()) return keys.back().*part;
    const Key& last = next[-1];
    return Lerp(last.*part, *next.*part, (time - last.time) / (next->time - last.time));
}

}  // namespace

Gradient::Gradient(Color from, Color to) : Gradient({{0, from}, {1, to}}, {{0, from.a}, {1, to.a}}) {}

Gradient::Gradient(std::vector<ColorKey> colorKeys, std::vector<AlphaKey> alphaKeys)
    : colors(std::move(colorKeys)), alphas(std::move(alphaKeys)) {
    // Stable, so of keys with equal times the one given last counts at that time.
    std::ranges::stable_sort(colors, {}, &ColorKey::time);
    std::ranges::stable_sort(alphas, {}, &AlphaKey::time);
}

Color Gradient::At(float time) const {
    return Blend(colors, time, &ColorKey::color, Color::White).WithAlpha(Blend(alphas, time, &AlphaKey::alpha, 1.0f));
}

}  // namespace engine
