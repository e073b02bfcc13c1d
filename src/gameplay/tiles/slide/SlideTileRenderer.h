// Shows a ribbon (LineMesh.h), with an outline behind it if it is wanted. The slide tile gives it the line and shows
// the part between two heights at once. Who wants it cut at a length instead, or a plain zig-zag, begins with one of
// the Init calls; Build then makes the mesh late in the frame.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "gameplay/tiles/slide/LineMesh.h"

namespace gameplay {

class SlideTileRenderer : public MeshRenderer {
public:
    Event<> OnBuildCompleted;

    LineMesh lineMesh;
    Vector2 size{1, 1};  // a lane's width, and the length that is seen
    float scaleWidth = 1;
    bool roundSegment = false;  // a zig-zag drops a last piece of less than a quarter

    void BuildBetween(float fromY, float toY);

    void InitWithPoints(std::vector<Vector2> line, Vector2 newSize);
    // To and fro between the x of both, from the height of the first.
    void Init(Vector2 start, Vector2 end, Vector2 newSize, float segmentSizeY);
    void Build(bool filled);  // with less than two points its object is hidden
    void DoBuild();
    void NewLineMesh();
    void SetSlideTileCutOff(float wipePosY) { values.SetFloat("_WipeYpos", wipePosY); }

    const std::vector<Vector2>& points() const { return lineMesh.meshPoints; }
    const std::vector<Vector2>& limitedPoints() const { return lineMesh.limitedPoints; }
    const std::vector<Vector3>& vertices() const { return lineMesh.vertices; }
    Vector2 EndPosition() const { return lineMesh.endPosition; }

    void OnCreate() override;
    void OnLateFrame() override { DoBuild(); }
    static void Describe(TypeBuilder<SlideTileRenderer>& t);

private:
    void LayZigZag();
    void ShapeStroke();

    bool _hasStroke = true;
    float _strokeWidth = 0.15f;
    Asset<Material> _strokeMaterial;
    Ref<MeshRenderer> strokeMeshRenderer;
    LineMesh strokeLineMesh;

    std::vector<Vector2> allPoints;
    Vector2 startPoint, endPoint;
    float segmentLength = 1;
    bool usePoints = false, shouldBuild = false, fullFilled = false;
};

}  // namespace gameplay
