/*
 * Replaces each inner corner of a line with a short curve between a point before it and one after
 * it; the two ends stay in place.
 */
#include "gameplay/tiles/drag/RoundedPath.h"

namespace gameplay {

Vector2 BezierPoint(Vector2 a, Vector2 b, Vector2 c, float t) { return Lerp(Lerp(a, b, t), Lerp(b, c, t), t); }

std::vector<Vector2> ApplyRoundedCorners(const std::vector<Vector2>& points, float radius, int segments) {
    if (radius <= 0 || segments <= 0 || points.size() <= 2) return points;
    std::vector<Vector2> rounded{points.front()};
    for (std::size_t i = 1; i + 1 < points.size(); ++i) {
        const Vector2 corner = points[i], in = corner - points[i - 1], out = points[i + 1] - corner;
        // Half a leg at most, so that the curves at both its ends cannot overlap: legs of 1 and 4
        // with radius 0.8 give 0.5.
        const float reach = std::min({in.Length() / 2, out.Length() / 2, radius});
        // A leg of almost no length has no usable direction, so its corner is kept.
        if (reach < 1e-5f || Near(Dot(in.Normalized(), out.Normalized()), -1)) {
            rounded.push_back(corner);
            continue;
        }
        const Vector2 from = corner - in.Normalized() * reach, to = corner + out.Normalized() * reach;
        for (int step = 0; step <= segments; ++step)
            rounded.push_back(BezierPoint(from, corner, to, static_cast<float>(step) / static_cast<float>(segments)));
    }
    rounded.push_back(points.back());
    return rounded;
}

}  // namespace gameplay
