/*
 * Hands the collected lists to one mesh, which the first build makes and later ones fill again.
 * Clear empties both, ClearLists only the lists.
 */
#include "gameplay/tiles/slide/SimpleMeshBuilder.h"

namespace gameplay {

void SimpleMeshBuilder::ClearLists() {
    vertices.clear();
    colors.clear();
    uvs.clear();
    triangles.clear();
}

void SimpleMeshBuilder::Clear() {
    if (mesh) mesh->Clear();
    ClearLists();
}

void SimpleMeshBuilder::Internal_Build() {
    if (!mesh) NewMesh();
    mesh->vertices = vertices;
    mesh->triangles = triangles;
    mesh->colors = colors;
    mesh->uvs = uvs;
}

void RectMesh::Build() {
    // Corners run clockwise from the upper left; the two triangles share the diagonal between
    // corners 1 and 3.
    vertices = {{-w / 2, h / 2, 0}, {w / 2, h / 2, 0}, {w / 2, -h / 2, 0}, {-w / 2, -h / 2, 0}};
    colors.assign(4, Color::White);
    uvs.assign(4, Vector2::Zero);
    triangles = {0, 1, 3, 1, 2, 3};
    Internal_Build();
}

}  // namespace gameplay
