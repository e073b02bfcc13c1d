// An upright rectangle: its lower left corner and its size.
#pragma once
#include "engine/base/Vector.h"

namespace engine {

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    static constexpr Rect FromCorners(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
    static constexpr Rect Around(Vector2 center, Vector2 size) {
        return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    }

    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Empty() const { return !(width > 0 && height > 0); }

    // The left and lower edges belong to the rectangle, the right and upper ones do not.
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    constexpr bool Overlaps(const Rect& r) const {
        return r.x < x + width && x < r.x + r.width && r.y < y + height && y < r.y + r.height;
    }

    // The point at the given share of width and height, and the share at which a point lies.
    constexpr Vector2 At(Vector2 share) const { return {x + width * share.x, y + height * share.y}; }
    constexpr Vector2 ShareOf(Vector2 p) const {
        return {width == 0 ? 0 : (p.x - x) / width, height == 0 ? 0 : (p.y - y) / height};
    }

    constexpr Rect Moved(Vector2 by) const { return {x + by.x, y + by.y, width, height}; }
    // Each edge moved outwards; below 0 shrinks.
    constexpr Rect Grown(float by) const { return {x - by, y - by, width + 2 * by, height + 2 * by}; }
    // The smallest rectangle around both, and what they have in common (size 0 where that is nothing).
    constexpr Rect Union(const Rect& r) const {
        return FromCorners(engine::Min(Min(), r.Min()), engine::Max(Max(), r.Max()));
    }
    constexpr Rect Intersection(const Rect& r) const {
        const Vector2 low = engine::Max(Min(), r.Min());
        return FromCorners(low, engine::Max(low, engine::Min(Max(), r.Max())));
    }
    bool operator==(const Rect&) const = default;
};

}  // namespace engine
