/*
 * Builds a strip of triangles along a row of points and hands it to the painter. Draw puts two
 * corners at each point, one on either side of the line, with Across giving the direction and
 * length so that the stroke keeps its width around bends. A closed line gets one more step that
 * returns to the first point.
 */
#include "engine/draw/LineRenderer.h"

#include "engine/draw/SpriteShape.h"

namespace engine {

namespace {

constexpr float sharpest = 2;  // how far a corner may reach out, in widths of the line

// To the left of the way through `point`, as long as keeps the strip even around the corner.
Vector2 Across(Vector2 before, Vector2 point, Vector2 after) {
    Vector2 in = (point - before).Normalized(), out = (after - point).Normalized();
    // At the ends of an open line Draw passes the point itself as its neighbour, which gives no
    // direction; the other side's is taken then.
    if (in == Vector2::Zero) in = out;
    if (out == Vector2::Zero) out = in;
    const Vector2 middle = (in + out).Normalized();
    if (middle == Vector2::Zero) return {-in.y, in.x};  // straight back
    const Vector2 across{-middle.y, middle.x};
    // The reach to a mitred corner is 1 / cos of half the turn: 1.41 for a right angle, 2 for a
    // turn of 120 degrees, and held there for sharper ones. The 0.01 avoids a division by nearly
    // nothing.
    return across * std::min(1 / std::max(Dot(middle, in), 0.01f), sharpest);
}

}  // namespace

void LineRenderer::SetPoint(int index, Vector3 point) {
    if (index < 0) return;
    if (static_cast<size_t>(index) >= points.size()) points.resize(static_cast<size_t>(index) + 1);
    points[static_cast<size_t>(index)] = point;
}

// Replaces the points and closes the line. Angles fall from 90 degrees, so the points run
// clockwise; with 48 the second stands at 82.5.
void LineRenderer::SetCircle(float radius, int count) {
    loop = true;
    points.resize(static_cast<size_t>(std::max(count, 3)));
    for (size_t i = 0; i < points.size(); ++i) {
        const float angle = 90 - 360.0f * static_cast<float>(i) / static_cast<float>(points.size());
        points[i] = {radius * Cos(angle), radius * Sin(angle), 0};
    }
}

Rect LineRenderer::LocalBounds() const {
    if (points.empty()) return {};
    Vector2 low = points.front().XY(), high = low;
    for (const Vector3& point : points) {
        low = Min(low, point.XY());
        high = Max(high, point.XY());
    }
    // Half the width times the longest reach, which holds for a width curve of at most 1.
    return Rect::FromCorners(low, high).Grown(width * sharpest / 2);
}

// Points in world space need no placement by the object.
Rect LineRenderer::Bounds() const { return worldSpace ? LocalBounds() : Renderer::Bounds(); }

void LineRenderer::Draw(Painter& painter, const Affine& view) {
    if (points.size() < 2 || width <= 0 || color.a <= 0) return;
    const Affine place = worldSpace ? view : view * Object()->Placement();
    const Texture* texture = sprite ? sprite->GetTexture().Get() : nullptr;
    const Rect part = texture ? texture->Part() : Rect{0, 0, 1, 1};
    // The closing step has corners of its own, since it needs share 1 where the first has 0. There
    // are at least two steps, so share never divides by 0.
    const size_t count = points.size(), steps = loop ? count + 1 : count;

    corners.clear();
    indices.clear();
    for (size_t i = 0; i < steps; ++i) {
        const auto at = [&](size_t index) { return points[loop ? index % count : std::min(index, count - 1)].XY(); };
        // On a closed line the first step looks back to the last point and the closing step ahead
        // to the second, so both get the same direction and the ends meet.
        const Vector2 point = at(i), before = i > 0 ? at(i - 1) : loop ? at(count - 1) : point, after = at(i + 1);
        const float share = static_cast<float>(i) / static_cast<float>(steps - 1);
        const float wide = width * (widthCurve.Empty() ? 1 : widthCurve.At(share));
        const Vector2 half = Across(before, point, after) * (wide / 2);
        const Tint tint = TintOf(colors == Gradient() ? color : colors.At(share) * color);
        const float u = part.x + part.width * share;
        corners.push_back({place.Point(point + half), {u, part.y}, {share, 1}, tint});
        corners.push_back({place.Point(point - half), {u, part.y + part.height}, {share, 0}, tint});
        if (i == 0) continue;
        const auto now = static_cast<uint32_t>(i * 2);
        // Two triangles between the former pair of corners and this one: for the second point 0,
        // 1, 3 and 3, 2, 0.
        indices.insert(indices.end(), {now - 2, now - 1, now + 1, now + 1, now, now - 2});
    }
    UseSprite(painter, sprite.Get());
    UseMaterial(painter);
    painter.Triangles(corners, indices);
}

void LineRenderer::Describe(TypeBuilder<LineRenderer>& t) {
    t.Base<Renderer>();
    t.Fields<&LineRenderer::points, &LineRenderer::worldSpace, &LineRenderer::loop, &LineRenderer::width,
             &LineRenderer::widthCurve, &LineRenderer::colors, &LineRenderer::color, &LineRenderer::sprite>();
}
REGISTER_COMPONENT(LineRenderer);

}  // namespace engine
