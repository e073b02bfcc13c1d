/*
 * Builds a ribbon along a line of points. `UpdateMesh` rounds the corners, measures the length and
 * then builds the strip, in that order, since the strip and the lookup by height both use the
 * rounded points and `_height`.
 */
#include "gameplay/tiles/drag/TileTraceRenderer.h"

#include "gameplay/tiles/Strips.h"
#include "gameplay/tiles/drag/RoundedPath.h"

namespace gameplay {

void TileTraceRenderer::UpdateMesh() {
    _smoothedPoints = ApplyRoundedCorners(Points, _cornerRadius, _cornerSegments);
    _height = 0;
    for (std::size_t i = 1; i < _smoothedPoints.size(); ++i)
        _height += Distance(_smoothedPoints[i - 1], _smoothedPoints[i]);
    GenerateShrinkingMesh(_height);
    UpdateMaterial();
}

void TileTraceRenderer::GenerateMeshInternal(Mesh& into, float width, float visibleHeight) const {
    // With legs of 4 and 6 and 5 left to show, the cut is at 5. The first leg ends at 4 and is
    // skipped; the strip starts (5 - 4) / 6 up the second, at share 0.5.
    const float cut = std::max(_height - visibleHeight, 0.f);
    float walked = 0;
    for (std::size_t i = 1; i < _smoothedPoints.size(); ++i) {
        const Vector2 from = _smoothedPoints[i - 1], to = _smoothedPoints[i];
        const float length = Distance(from, to);
        const float before = std::exchange(walked, walked + length);
        // `walked` is already the end of this leg. A leg of almost no length has no direction to
        // divide out.
        if (walked < cut || length < 1e-5f) continue;
        const Vector2 way = (to - from) / length, side = Vector2{way.y, -way.x} * (width / 2);
        if (into.vertices.empty()) {
            const Vector2 first = Lerp(from, to, (cut - before) / length);
            AddStripRow(into, first - side, first + side, cut / _height);
        }
        // Shares are of the whole path, so what remains keeps its values while it shrinks.
        AddStripRow(into, to - side, to + side, walked / _height);
    }
}

// Counts height and not length, so the upper end is reached a little before 1.
Vector2 TileTraceRenderer::GetPositionAtHeight(float normalizedHeight) const {
    if (_smoothedPoints.size() < 2) return {};
    const float y = _smoothedPoints.front().y + normalizedHeight * _height;
    // Finds the first point at or above y, which suits a path that does not descend.
    const auto upper = std::ranges::find_if(_smoothedPoints, [y](Vector2 point) { return point.y >= y; });
    if (upper == _smoothedPoints.begin()) return *upper;
    if (upper == _smoothedPoints.end()) return _smoothedPoints.back();
    return Lerp(upper[-1], *upper, InverseLerp(upper[-1].y, upper->y, y));
}

void TileTraceRenderer::Describe(TypeBuilder<TileTraceRenderer>& t) {
    t.Base<TileDragBaseRenderer>();
    t.Fields<&TileTraceRenderer::Points, &TileTraceRenderer::_cornerRadius, &TileTraceRenderer::_cornerSegments>();
}
REGISTER_COMPONENT(TileTraceRenderer);
REGISTER_COMPONENT(TileTraceDissolveRenderer);

}  // namespace gameplay
