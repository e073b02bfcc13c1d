// Where a flat thing lies: turned, scaled and moved in the plane. Objects are placed with it, and pictures drawn.
// The short form of Matrix.
#pragma once
#include "engine/base/Matrix.h"
#include "engine/base/Rect.h"

namespace engine {

struct Affine {
    Vector2 x{1, 0};  // where one step to the right leads
    Vector2 y{0, 1};  // where one step up leads
    Vector2 origin;

    Affine() = default;
    constexpr Affine(Vector2 x, Vector2 y, Vector2 origin) : x(x), y(y), origin(origin) {}
    explicit Affine(const Matrix& m) : x{m.m[0], m.m[1]}, y{m.m[4], m.m[5]}, origin{m.m[12], m.m[13]} {}

    constexpr Vector2 Point(Vector2 p) const { return origin + x * p.x + y * p.y; }
    constexpr Vector2 Direction(Vector2 d) const { return x * d.x + y * d.y; }
    // Undoes it; all zero where nothing can.
    constexpr Affine Inverse() const {
        const float area = Cross(x, y);
        if (area == 0) return {{0, 0}, {0, 0}, {0, 0}};
        const Vector2 across{y.y / area, -x.y / area}, up{-y.x / area, x.x / area};
        return {across, up, -(across * origin.x + up * origin.y)};
    }
    // The upright rectangle around a placed one.
    constexpr Rect Around(const Rect& r) const {
        const Vector2 a = Point(r.Min()), w = x * r.width, h = y * r.height;
        const Vector2 low = Min(a, a + w), high = Max(a, a + w);
        return Rect::FromCorners(Min(low, low + h), Max(high, high + h));
    }
};

// (a * b) applies b first.
constexpr Affine operator*(const Affine& a, const Affine& b) {
    return {a.Direction(b.x), a.Direction(b.y), a.Point(b.origin)};
}

}  // namespace engine
