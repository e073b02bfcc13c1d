// Small questions about numbers.
#pragma once

namespace app {

struct MathExtensions {
    // Both ends count as inside.
    static constexpr bool IsInRange(double number, double min, double max) { return min <= number && number <= max; }
};

}  // namespace app
