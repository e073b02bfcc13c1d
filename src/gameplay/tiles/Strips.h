// What all ribbons have in common: a mesh of rows, each a left and a right corner, and an outline behind it.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "gameplay/Room.h"

namespace gameplay {

// Joins the row to the one before. The picture lies across the row, and `v` tells how far up it is shown here.
void AddStripRow(Mesh& mesh, Vector2 left, Vector2 right, float v);

// The renderer of the child "Stroke", which is made where there is none. It has an empty mesh of its own and lies
// directly behind the body.
Ref<MeshRenderer> SetupStrokeObject(const MeshRenderer& body, const Asset<Material>& material);

}  // namespace gameplay
