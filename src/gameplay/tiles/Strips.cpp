/*
 * Builds ribbons row by row and prepares the renderer of their outline. Rows have to be added in
 * order from one end, as each is joined to the last two vertices.
 */
#include "gameplay/tiles/Strips.h"

namespace gameplay {

void AddStripRow(Mesh& mesh, Vector2 left, Vector2 right, float v) {
    // Index of the previous row's left corner: -2 for the first row, which gets no triangles, and
    // 0 for the second, which gets 0, 2, 1 and 1, 2, 3.
    const int k = static_cast<int>(mesh.vertices.size()) - 2;
    mesh.vertices.insert(mesh.vertices.end(), {WithZ(left, 0), WithZ(right, 0)});
    mesh.uvs.insert(mesh.uvs.end(), {{0, v}, {1, v}});
    if (k >= 0) mesh.triangles.insert(mesh.triangles.end(), {k, k + 2, k + 1, k + 1, k + 2, k + 3});
}

Ref<MeshRenderer> SetupStrokeObject(const MeshRenderer& body, const Asset<Material>& material) {
    auto object = body.Object()->FindChild("Stroke");
    if (!object) object = SceneObject::Make("Stroke", body.Object());
    object->SetLocalPosition(Vector3{0, 0, 0.01f});
    const auto stroke = object->GetOrAddComponent<MeshRenderer>();
    stroke->mesh = Mesh::Make();
    stroke->material = material;
    stroke->sortingLayer = body.sortingLayer;
    stroke->sortingOrder = body.sortingOrder - 1;
    return stroke;
}

}  // namespace gameplay
