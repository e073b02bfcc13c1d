// Where something lies within what is around it: row (upper, middle, lower) and column in one.
#pragma once
#include "engine/base/Type.h"
#include "engine/base/Vector.h"

namespace engine {

enum class Alignment {
    UpperLeft = 0,
    UpperCenter = 1,
    UpperRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    LowerLeft = 6,
    LowerCenter = 7,
    LowerRight = 8,
};
void Describe(EnumBuilder<Alignment>& e);

// As a share of the free space: 0 left or below, 1 right or above.
constexpr Vector2 ShareOf(Alignment alignment) {
    const int number = static_cast<int>(alignment);
    return {static_cast<float>(number % 3) / 2, 1 - static_cast<float>(number / 3) / 2};
}

}  // namespace engine
