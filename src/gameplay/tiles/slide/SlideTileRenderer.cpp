/*
 * Turns a line of points, or a zig-zag, into a ribbon mesh and, if wanted, a wider one behind it
 * as outline. BuildBetween fills both at once from the points already in lineMesh. The Init calls
 * only store a form: Build makes points of it and sets a flag, and DoBuild fills the meshes late
 * in the frame. Either way the outline copies its form from the ribbon just before it is built,
 * and OnBuildCompleted is raised last.
 */
#include "gameplay/tiles/slide/SlideTileRenderer.h"

#include "gameplay/tiles/Strips.h"

namespace gameplay {

void SlideTileRenderer::OnCreate() {
    if (lineMesh.sprite) texture = lineMesh.sprite->GetTexture();
    if (_hasStroke) strokeMeshRenderer = SetupStrokeObject(*this, _strokeMaterial);
    // Comes after the outline's renderer is set up, because without one NewLineMesh gives the
    // outline no mesh.
    NewLineMesh();
}

void SlideTileRenderer::NewLineMesh() {
    lineMesh.NewMesh();
    mesh = lineMesh.mesh;
    if (!strokeMeshRenderer) return;
    strokeLineMesh.NewMesh();
    strokeMeshRenderer->mesh = strokeLineMesh.mesh;
}

void SlideTileRenderer::ShapeStroke() {
    strokeLineMesh.points = lineMesh.points;
    strokeLineMesh.width = lineMesh.width + _strokeWidth;
    strokeLineMesh.scaleWidth = lineMesh.scaleWidth;
    strokeLineMesh.limitY = lineMesh.limitY;
}

void SlideTileRenderer::BuildBetween(float fromY, float toY) {
    lineMesh.BuildBetween(fromY, toY);
    if (strokeMeshRenderer) {
        ShapeStroke();
        strokeLineMesh.BuildBetween(fromY, toY);
    }
    OnBuildCompleted.Raise();
}

void SlideTileRenderer::InitWithPoints(std::vector<Vector2> line, Vector2 newSize) {
    usePoints = true;
    allPoints = std::move(line);
    size = newSize;
}

void SlideTileRenderer::Init(Vector2 start, Vector2 end, Vector2 newSize, float segmentSizeY) {
    usePoints = false;
    startPoint = start;
    endPoint = end;
    size = newSize;
    segmentLength = segmentSizeY;
}

void SlideTileRenderer::LayZigZag() {
    if (segmentLength <= 0) return;
    const int segments = CeilToInt(size.y / segmentLength);
    for (int i = 0; i <= segments; ++i)
        lineMesh.points.push_back(
            {(i % 2 == 0 ? startPoint : endPoint).x, startPoint.y + segmentLength * static_cast<float>(i)});
    // A length of 8.5 in pieces of 4 gives three pieces, the last only 0.5 long. That is less than
    // 1, so the length becomes 8. Build must therefore read size.y after this.
    const float whole = segmentLength * static_cast<float>(segments - 1);
    if (roundSegment && size.y - whole < segmentLength / 4) size.y = whole;
}

void SlideTileRenderer::Build(bool filled) {
    lineMesh.points.clear();
    if (usePoints) {
        // The first point at or above the length is kept, so that the last piece can be cut inside
        // it: heights 0, 2, 4, 9 and a length of 3 keep 0, 2, 4.
        const auto beyond = std::ranges::find_if(allPoints, [this](Vector2 point) { return point.y >= size.y; });
        lineMesh.points.assign(allPoints.begin(), beyond == allPoints.end() ? beyond : beyond + 1);
    } else {
        LayZigZag();
    }
    lineMesh.width = size.x;
    lineMesh.scaleWidth = scaleWidth;
    lineMesh.limitY = size.y;
    fullFilled = filled;
    shouldBuild = lineMesh.points.size() > 1;
    Object()->SetActive(shouldBuild);
}

void SlideTileRenderer::DoBuild() {
    // Clearing the flag here gives one mesh for each Build, not one for each frame.
    if (!std::exchange(shouldBuild, false)) return;
    fullFilled ? lineMesh.Build2() : lineMesh.Build();
    if (strokeMeshRenderer) {
        ShapeStroke();
        fullFilled ? strokeLineMesh.Build2() : strokeLineMesh.Build();
    }
    OnBuildCompleted.Raise();
}

void SlideTileRenderer::Describe(TypeBuilder<SlideTileRenderer>& t) {
    using R = SlideTileRenderer;
    t.Base<MeshRenderer>();
    t.Fields<&R::lineMesh, &R::scaleWidth, &R::roundSegment, &R::_hasStroke, &R::_strokeWidth, &R::_strokeMaterial>();
}
REGISTER_COMPONENT(SlideTileRenderer);

}  // namespace gameplay
