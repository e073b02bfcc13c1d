// For those who draw a number with a sprite for each digit.
#pragma once
#include <vector>

#include "engine/draw/Sprite.h"
#include "gameplay/Room.h"

namespace gameplay {

// The units first; none below 1.
inline std::vector<int> SplitDigits(int number) {
    std::vector<int> digits;
    for (; number > 0; number /= 10) digits.push_back(number % 10);
    return digits;
}

// None where a template's list is too short.
inline Asset<Sprite> SpriteAt(const std::vector<Asset<Sprite>>& sprites, int index) {
    return index >= 0 && index < std::ssize(sprites) ? sprites[index] : nullptr;
}

}  // namespace gameplay
