/*
 * Turns a line of points into rows of two corners and joins neighbouring rows with triangles.
 * BuildBetween picks its rows by height and asks Stretching for their place on the picture; Build
 * and Build2 make a row for each point up to the cut. Points must climb from first to last,
 * because heights are looked up in that order. The lists and the mesh are used again, so each
 * build empties what it is about to fill.
 */
#include "gameplay/tiles/slide/LineMesh.h"

namespace gameplay {

namespace {

// How far up the picture each height of the line shows it.
struct Stretching {
    // Borders keep their drawn height unless the line is too short for both; then they shrink by
    // the same factor. A picture 5 high with borders of a fifth and a length of 10 gives lower 1
    // and upper 9. With length 1 the factor is 0.5, and both meet at 0.5. Without a sprite the
    // whole picture is stretched evenly.
    Stretching(const Sprite* sprite, float length) : length(length) {
        if (!sprite || sprite->PixelSize().y <= 0) return;
        const auto& border = sprite->Border();
        foot = border.bottom / sprite->PixelSize().y;
        head = border.top / sprite->PixelSize().y;
        const float height = sprite->Size().y;
        const float fit = std::min(1.f, length / std::max((foot + head) * height, 0.001f));
        lower = foot * height * fit;
        upper = length - head * height * fit;
    }
    // The divisions hold for heights from 0 to length: a height below lower needs a lower border,
    // one above upper an upper border. In the example above, height 5 is halfway between and shows
    // 0.5.
    float At(float y) const {
        if (y < lower) return foot * y / lower;
        if (y > upper) return 1 - head * (length - y) / (length - upper);
        return Lerp(foot, 1 - head, InverseLerp(lower, upper, y));
    }

    float length;
    float foot = 0, head = 0;  // shares of the picture
    float lower = 0, upper = length;
};

// Where the line through two points is so high; a level one gives the x of the first.
Vector2 OnLineAt(Vector2 from, Vector2 to, float y) {
    // The line goes on beyond both points, so callers choose a height between them if they want to
    // stay on the piece.
    const Vector2 way = to - from;
    return {std::abs(way.y) < 1e-5f ? from.x : from.x + way.x * (y - from.y) / way.y, y};
}

}  // namespace

float LineMesh::XAt(float y) const {
    if (points.empty()) return 0;
    // Finds the first point at or above y and blends with the one before. On (0, 4.8) to (2, 9.6),
    // height 7.2 is halfway and gives x 1.
    const auto upper = std::ranges::find_if(points, [y](Vector2 point) { return point.y >= y; });
    if (upper == points.begin()) return points.front().x;
    if (upper == points.end()) return points.back().x;
    const auto lower = upper - 1;
    return Lerp(lower->x, upper->x, InverseLerp(lower->y, upper->y, y));
}

Color LineMesh::GetColorByIndex(int index) const {
    const int count = static_cast<int>(pointColors.size());
    if (count == 0) return Color::White.WithAlpha(alpha);
    // With two colours, index 3 gives the second either way: as 3 % 2 when repeating, else as the
    // last one.
    return pointColors[repeat ? index % count : std::min(index, count - 1)].WithAlpha(alpha);
}

void LineMesh::LayRows(float fromY, float toY, std::initializer_list<float> more) {
    const auto add = [&](float y) {
        if (y >= fromY && y <= toY) meshPoints.push_back({XAt(y), y});
    };
    for (const float y : more) add(y);
    for (const auto& point : points) add(point.y);
    std::ranges::sort(meshPoints, {}, &Vector2::y);
    // Rows closer than 0.0001 become one, since a bend, a border and an end may share a height and
    // would make pieces without any. Sorting must come first, as only neighbours are compared.
    const auto [first, last] =
        std::ranges::unique(meshPoints, [](float a, float b) { return b - a < 1e-4f; }, &Vector2::y);
    meshPoints.erase(first, last);
}

void LineMesh::AddVertex(Vector2 middle, Color color, float v) {
    vertices.resize(vertices.size() + 2);
    colors.resize(vertices.size());
    uvs.resize(vertices.size());
    UpdateVertex(vertices.size() - 1, middle, color, v);
}

// `right` is the index of the row's right corner; the left one comes just before it. The width is
// laid out level, however steep the line is.
void LineMesh::UpdateVertex(std::size_t right, Vector2 middle, Color color, float v) {
    const float half = width * scaleWidth / 2;
    vertices[right - 1] = {middle.x - half, middle.y, 0};
    vertices[right] = {middle.x + half, middle.y, 0};
    colors[right - 1] = colors[right] = color;
    uvs[right - 1] = {0, v};
    uvs[right] = {1, v};
}

void LineMesh::JoinRows() {
    // A single row makes no surface and leaves the mesh untouched. BuildBetween has cleared it by
    // then, so a part without height disappears.
    if (vertices.size() < 4) return;
    for (int k = 0; k + 4 <= static_cast<int>(vertices.size()); k += 2)
        triangles.insert(triangles.end(), {k, k + 2, k + 3, k, k + 3, k + 1});
    Internal_Build();
}

void LineMesh::BuildBetween(float fromY, float toY) {
    Clear();
    meshPoints.clear();
    if (points.size() < 2) return;
    fromY = std::max(fromY, 0.f);
    toY = std::min(toY, points.back().y);
    const Stretching picture(sprite.Get(), points.back().y);
    // The picture's borders get rows of their own, because between two rows the place on the
    // picture changes evenly and could not bend there.
    LayRows(fromY, toY, {fromY, toY, picture.lower, picture.upper});
    for (int i = 0; i < static_cast<int>(meshPoints.size()); ++i)
        AddVertex(meshPoints[i], GetColorByIndex(i), picture.At(meshPoints[i].y));
    endPosition = {XAt(toY), toY};
    JoinRows();
}

void LineMesh::Build() {
    limitedPoints.clear();
    BuildToLimit(false);
    CalcLimitedPoints();
}

void LineMesh::Build2() { BuildToLimit(true); }

void LineMesh::BuildToLimit(bool isFull) {
    ClearLists();
    meshPoints.clear();
    if (points.empty()) return Clear();
    const int last = static_cast<int>(points.size()) - 1;
    for (int i = 0; i <= last; ++i) {
        // The first point is never cut, as there is no piece below it to cut.
        const bool mayBeCut = i > 0 && limitY > 0, isCut = mayBeCut && points[i].y > limitY;
        // The zone's rows go in before the last row and only into the mesh; meshPoints does not
        // get them. A line cut before its last piece ends without a zone.
        if (mayBeCut && !isFull && offsetY > 0 && i == last) AddEndZone(last);
        endPosition = isCut ? OnLineAt(points[i - 1], points[i], limitY) : points[i];
        const float share = last > 0 ? static_cast<float>(i) / static_cast<float>(last) : 0;
        if (isFull) {
            // Tints start over here even without `repeat`.
            const int color = pointColors.empty() ? 0 : i % static_cast<int>(pointColors.size());
            AddVertex(endPosition, GetColorByIndex(color), std::min(uvOffsetY, share));
        } else {
            AddVertex(endPosition, GetColorByIndex(i), i > 0 && i < last && uvOffsetY != 0 ? uvOffsetY : share);
        }
        if (isFull || meshPoints.empty() || Distance(meshPoints.back(), endPosition) >= 1e-5f)
            meshPoints.push_back(endPosition);
        if (isCut) break;
    }
    JoinRows();
}

// Where the last piece is shorter than the zone, that reaches around the bend into the piece before.
void LineMesh::AddEndZone(int last) {
    const Vector2 bend = points[last - 1];
    // With a zone of 2, a cut at 10 and the bend at 9, 1 is missing. For uvOffsetY 0.6, v at the
    // bend is 0.6 + 1 / 2 * 0.4 = 0.8. The caller makes sure that offsetY is above 0.
    const float missing = std::max(offsetY - (limitY - bend.y), 0.f);
    const float v = uvOffsetY + missing / offsetY * (1 - uvOffsetY);
    if (missing > 0 && last >= 2) {
        const Color color = GetColorByIndex(last - 1);
        // The row already laid at the bend moves down to where the zone begins, here height 8, and
        // a new one takes its place at the bend.
        UpdateVertex(vertices.size() - 1, OnLineAt(points[last - 2], bend, bend.y - missing), color, uvOffsetY);
        AddVertex(bend, color, v);
    }
    AddVertex(OnLineAt(bend, points[last], std::max(limitY - offsetY, bend.y)), GetColorByIndex(last), v);
}

void LineMesh::CalcLimitedPoints() {
    if (meshPoints.size() < 2) return;
    limitedPoints = meshPoints;
    // Both ends slide along their own piece, so the shortened line stays on the ribbon.
    if (limitBottomY > 0)
        limitedPoints.front() = OnLineAt(meshPoints[0], meshPoints[1], meshPoints[0].y + limitBottomY);
    if (limitTopY <= 0) return;
    const Vector2 before = meshPoints[meshPoints.size() - 2], end = meshPoints.back();
    limitedPoints.pop_back();
    // Measured from limitY, not from the last point. A level last piece has no such height, so its
    // end is dropped.
    if (before.y != end.y) limitedPoints.push_back(OnLineAt(before, end, limitY - limitTopY));
}

void LineMesh::SetAlpha(float newAlpha) {
    alpha = newAlpha;
    // The corners are recoloured without a new build; later builds take the alpha from the field.
    for (auto& color : colors) color.a = alpha;
    if (mesh && !colors.empty()) mesh->colors = colors;
}

std::array<Vector2, 4> LineMesh::GetRectVertices(Vector2 p1, Vector2 p2, float w) {
    const Vector2 half{w / 2, 0};
    // Upper left, upper right, lower right, lower left, when p2 is above p1.
    return {p2 - half, p2 + half, p1 + half, p1 - half};
}

void LineMesh::Describe(TypeBuilder<LineMesh>& t) {
    using L = LineMesh;
    t.Fields<&L::sprite, &L::pointColors, &L::repeat, &L::offsetY, &L::uvOffsetY, &L::limitTopY, &L::limitBottomY>();
}

}  // namespace gameplay
