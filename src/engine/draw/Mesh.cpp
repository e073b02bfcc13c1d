/*
 * Empties the lists of a mesh and measures the box about all its vertices, including those that no
 * triangle uses; without vertices it is a default rectangle.
 */
#include "engine/draw/Mesh.h"

#include "engine/base/Type.h"

namespace engine {

void Mesh::Clear() {
    vertices.clear();
    colors.clear();
    uvs.clear();
    triangles.clear();
}

Rect Mesh::Bounds() const {
    if (vertices.empty()) return {};
    Vector2 low = vertices.front().XY(), high = low;
    for (const Vector3& vertex : vertices) {
        low = Min(low, vertex.XY());
        high = Max(high, vertex.XY());
    }
    return Rect::FromCorners(low, high);
}

void Mesh::Describe(TypeBuilder<Mesh>& t) { t.Base<AssetObject>(); }

}  // namespace engine
