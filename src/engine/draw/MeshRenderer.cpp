/*
 * Turns a mesh into corners and indices for the painter, afresh at each Draw. The corners keep the
 * order of the vertices, so the triangles can be copied without renumbering.
 */
#include "engine/draw/MeshRenderer.h"

namespace engine {

Rect MeshRenderer::LocalBounds() const { return mesh ? mesh->Bounds() : Rect(); }

void MeshRenderer::Draw(Painter& painter, const Affine& view) {
    if (!mesh || color.a <= 0) return;
    // A texture of the renderer's own goes before the material's; with neither, no sheet is used.
    const Asset<Texture> shown = texture || !material ? texture : material->GetTexture("_MainTex");
    painter.UseSheet(shown ? shown->OnSheet().Get() : nullptr);
    UseMaterial(painter);

    const Rect part = shown ? shown->Part() : Rect{0, 0, 1, 1};
    const Affine place = view * Object()->Placement();
    const size_t count = mesh->vertices.size();
    corners.clear();
    for (size_t i = 0; i < count; ++i) {
        const Vector2 uv = i < mesh->uvs.size() ? mesh->uvs[i] : Vector2();
        const Color own = i < mesh->colors.size() ? mesh->colors[i] * color : color;
        // Kept within the part: on an atlas the neighbours lie next to it.
        const Vector2 on{part.x + Clamp01(uv.x) * part.width, part.y + (1 - Clamp01(uv.y)) * part.height};
        // Texture places count from below but rows of a sheet from above, hence the 1 - y: a y of
        // 0.25 lies three quarters down the part.
        corners.push_back({place.Point(mesh->vertices[i].XY()), on, uv, TintOf(own)});
    }
    indices.clear();
    // Game code fills the list, and the painter asserts that each index names a corner.
    const auto isVertex = [&](int index) { return index >= 0 && static_cast<size_t>(index) < count; };
    // One or two indices left over at the end make no triangle and are skipped.
    for (size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
        const int* triangle = &mesh->triangles[i];
        if (isVertex(triangle[0]) && isVertex(triangle[1]) && isVertex(triangle[2]))
            indices.insert(indices.end(), triangle, triangle + 3);
    }
    painter.Triangles(corners, indices);
}

void MeshRenderer::Describe(TypeBuilder<MeshRenderer>& t) {
    t.Base<Renderer>();
    t.Fields<&MeshRenderer::texture, &MeshRenderer::color>();
}
REGISTER_COMPONENT(MeshRenderer);

}  // namespace engine
