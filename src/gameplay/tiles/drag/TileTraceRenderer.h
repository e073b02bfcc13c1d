// The body of a trace tile: a ribbon of even width, laid square to a line whose corners are rounded. Its height is
// the length of that line, and the picture keeps its place on it while the ribbon shrinks.
#pragma once
#include "gameplay/tiles/drag/TileDragBaseRenderer.h"

namespace gameplay {

class TileTraceRenderer : public TileDragBaseRenderer, public IShapeProvider {
public:
    std::vector<Vector2> Points;  // the corners, from below; UpdateMesh takes them

    void SetCornerRadius(float radius) { SetProperty(_cornerRadius, radius); }
    void SetCornerSegments(int segments) { SetProperty(_cornerSegments, segments); }

    Vector2 GetPositionAtHeight(float normalizedHeight) const override;
    Shape GetShapeAt(float normalizedHeight) const override {
        return {GetPositionAtHeight(normalizedHeight), NoteWidth()};
    }
    void UpdateMesh() override;
    static void Describe(TypeBuilder<TileTraceRenderer>& t);

private:
    void GenerateMeshInternal(Mesh& into, float width, float visibleHeight) const override;

    float _cornerRadius = 0.2f;
    int _cornerSegments = 4;
    std::vector<Vector2> _smoothedPoints;
};

// What has been played is wiped away.
class TileTraceDissolveRenderer : public TileTraceRenderer {
public:
    void UpdateMaterial() override { UpdateDissolveMaterial(); }
    static void Describe(TypeBuilder<TileTraceDissolveRenderer>& t) { t.Base<TileTraceRenderer>(); }
};

}  // namespace gameplay
