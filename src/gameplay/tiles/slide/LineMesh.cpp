#include "gameplay/tiles/slide/LineMesh.h"

namespace gameplay {

namespace {

// How far up the picture each height of the line shows it.
struct Stretching {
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
    float At(float y) const {
        if (y < lower) return foot * y / lower;
        if (y > upper) return 1 - head * (length - y) / (length - upper);
        return Lerp(foot, 1 - head, InverseLerp(lower, upper, y));
    }

    float length;
    float foot = 0, head = 0;  // shares of the picture
    float lower = 0, upper = length;
};

}  // namespace

float LineMesh::XAt(float y) const {
    if (points.empty()) return 0;
    const auto upper = std::ranges::find_if(points, [y](Vector2 point) { return point.y >= y; });
    if (upper == points.begin()) return points.front().x;
    if (upper == points.end()) return points.back().x;
    const auto lower = upper - 1;
    return Lerp(lower->x, upper->x, InverseLerp(lower->y, upper->y, y));
}

Color LineMesh::GetColorByIndex(int index) const {
    const int count = static_cast<int>(pointColors.size());
    if (count == 0) return Color::White;
    return pointColors[repeat ? index % count : std::min(index, count - 1)];
}

void LineMesh::LayRows(float fromY, float toY, std::initializer_list<float> more) {
    const auto add = [&](float y) {
        if (y >= fromY && y <= toY) meshPoints.push_back({XAt(y), y});
    };
    for (const float y : more) add(y);
    for (const auto& point : points) add(point.y);
    std::ranges::sort(meshPoints, {}, &Vector2::y);
    const auto [first, last] =
        std::ranges::unique(meshPoints, [](float a, float b) { return b - a < 1e-4f; }, &Vector2::y);
    meshPoints.erase(first, last);
}

void LineMesh::Build(Mesh& mesh, float fromY, float toY) {
    mesh.Clear();
    meshPoints.clear();
    if (points.size() < 2) return;
    fromY = std::max(fromY, 0.f);
    toY = std::min(toY, points.back().y);
    const Stretching picture(sprite.Get(), points.back().y);
    LayRows(fromY, toY, {fromY, toY, picture.lower, picture.upper});

    for (int i = 0; i < static_cast<int>(meshPoints.size()); ++i) {
        const auto [x, y] = meshPoints[i];
        for (const int side : {0, 1}) {
            mesh.vertices.push_back({x + (static_cast<float>(side) - 0.5f) * width, y, 0});
            mesh.uvs.push_back({static_cast<float>(side), picture.At(y)});
            mesh.colors.push_back(GetColorByIndex(i));
        }
        const int left = 2 * i;
        if (i > 0)
            mesh.triangles.insert(mesh.triangles.end(), {left - 2, left, left + 1, left - 2, left + 1, left - 1});
    }
}

void LineMesh::Describe(TypeBuilder<LineMesh>& t) {
    t.Fields<&LineMesh::sprite, &LineMesh::pointColors, &LineMesh::repeat>();
}

}  // namespace gameplay
