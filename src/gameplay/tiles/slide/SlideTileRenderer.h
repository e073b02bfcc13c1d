// Shows a ribbon; see LineMesh.h.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "gameplay/tiles/slide/LineMesh.h"

namespace gameplay {

class SlideTileRenderer : public MeshRenderer {
public:
    LineMesh lineMesh;

    // Shows the part between two heights.
    void Build(float fromY, float toY) { lineMesh.Build(*mesh, fromY, toY); }
    const std::vector<Vector2>& points() const { return lineMesh.meshPoints; }

    void OnCreate() override;
    static void Describe(TypeBuilder<SlideTileRenderer>& t);
};

}  // namespace gameplay
