/*
 * Tests points against touch areas in the object's own space. A polygon gives its bounds from its
 * extreme corners and decides by crossings whether a point is inside; without points it has empty
 * bounds and contains nothing.
 */
#include "engine/ui/HitBox.h"

namespace engine {

Rect HitPolygon::LocalBounds() const {
    if (points.empty()) return {};
    Vector2 low = points.front(), high = low;
    for (const Vector2 point : points) {
        low = Min(low, point);
        high = Max(high, point);
    }
    return Rect::FromCorners(low, high);
}

// Inside is what a ray to the right leaves through an odd number of sides.
bool HitPolygon::Contains(Vector2 local) const {
    bool isInside = false;
    for (std::size_t i = 0, last = points.size() - 1; i < points.size(); last = i++) {
        const Vector2 a = points[i], b = points[last];
        // Skips level sides, which would divide by zero below, and counts a corner at exactly this
        // height for one end only. In a square from 0 to 2, the point (1, 1) crosses just the
        // right side: one flip, inside.
        if ((a.y > local.y) == (b.y > local.y)) continue;
        if (local.x < a.x + (b.x - a.x) * (local.y - a.y) / (b.y - a.y)) isInside = !isInside;
    }
    return isInside;
}

void HitArea::Describe(TypeBuilder<HitArea>& t) {
    t.Base<Component>();
    t.Field<&HitArea::rank>();
}

void HitBox::Describe(TypeBuilder<HitBox>& t) {
    t.Base<HitArea>();
    t.Fields<&HitBox::size, &HitBox::offset>();
}
REGISTER_COMPONENT(HitBox);

void HitPolygon::Describe(TypeBuilder<HitPolygon>& t) {
    t.Base<HitArea>();
    t.Field<&HitPolygon::points>();
}
REGISTER_COMPONENT(HitPolygon);

void Describe(EnumBuilder<HitRank>& e) { e.Values<HitRank::Normal, HitRank::Done, HitRank::Backdrop>(); }

}  // namespace engine
