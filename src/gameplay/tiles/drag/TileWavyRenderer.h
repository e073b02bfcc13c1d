// The body of a wavy tile: level rows whose middle and width follow two curves, once in each wave. The curves come from
// the template; without them nothing is seen. Each change of a property builds the mesh anew.
#pragma once
#include "engine/base/Curve.h"
#include "gameplay/tiles/drag/TileDragBaseRenderer.h"

namespace gameplay {

class TileWavyRenderer : public TileDragBaseRenderer, public IShapeProvider {
public:
    float BendFactor() const { return _bendFactor; }  // how far it swings, to the right
    void SetBendFactor(float factor) { SetProperty(_bendFactor, factor); }
    float WaveLength() const { return _waveLength; }  // infinite or negative: it is straight
    void SetWaveLength(float length) { SetProperty(_waveLength, length); }
    void SetSegmentsPerWave(int rows) { SetProperty(_segmentsPerWave, rows); }
    void SetWaveOffset(float waves) { SetProperty(_waveOffset, waves); }
    void SetWidthOffset(float widths) { SetProperty(_widthOffset, widths); }
    void SetPivot(Vector2 pivot) { SetProperty(_pivot, pivot); }
    void SetBlendFactor(float factor) { SetProperty(_blendFactor, factor); }

    Shape GetPositionAndWidthAtHeight(float height, float baseWidth) const;
    Shape GetShapeAt(float normalizedHeight) const override {
        return GetPositionAndWidthAtHeight(normalizedHeight * _height, NoteWidth());
    }
    Vector2 GetPositionAtHeight(float normalizedHeight) const override { return GetShapeAt(normalizedHeight).position; }
    void UpdateMesh() override;
    void UpdateMaterial() override;
    static void Describe(TypeBuilder<TileWavyRenderer>& t);

private:
    void OnPropertyChanged() override { UpdateMesh(); }
    void GenerateMeshInternal(Mesh& into, float width, float visibleHeight) const override;

    float _bendFactor = 0;
    float _waveLength = 50;
    int _segmentsPerWave = 20;
    float _waveOffset = 0;
    float _widthOffset = 0, _heightOffset = 0;  // in widths and heights, as the pivot is
    Vector2 _pivot;
    Curve _waveCurve, _widthCurve;  // over 0 to 1
    float _blendFactor = 0.5f;      // how softly the held part ends
};

// What has been played is wiped away.
class TileWavyDissolveRenderer : public TileWavyRenderer {
public:
    void UpdateMaterial() override { UpdateDissolveMaterial(); }
    static void Describe(TypeBuilder<TileWavyDissolveRenderer>& t) { t.Base<TileWavyRenderer>(); }
};

}  // namespace gameplay
