/*
 * Builds a ribbon from level rows, each placed and widened by two curves that are read at its
 * phase in the wave. The mesh and GetShapeAt share one shape function, so what is drawn and what
 * is asked for agree. The material is refreshed after the mesh.
 */
#include "gameplay/tiles/drag/TileWavyRenderer.h"

#include "gameplay/tiles/Strips.h"

namespace gameplay {

IShapeProvider::Shape TileWavyRenderer::GetPositionAndWidthAtHeight(float height, float baseWidth) const {
    // Only the wave is held within the tile: beyond its ends the phase stays, while the position
    // goes on.
    const float waves = _waveLength == 0 ? 0 : Clamp(height, 0, _height) / _waveLength;
    const float phase = std::fmod(waves + std::fmod(_waveOffset, 1.f), 1.f);
    return {{_waveCurve.At(phase) * _bendFactor + (_widthOffset - _pivot.x) * baseWidth,
             height + (_heightOffset - _pivot.y) * _height},
            _widthCurve.At(phase) * baseWidth};
}

void TileWavyRenderer::UpdateMesh() {
    GenerateShrinkingMesh(_height);
    UpdateMaterial();
}

void TileWavyRenderer::GenerateMeshInternal(Mesh& into, float width, float visibleHeight) const {
    constexpr int MostRows = 2000;  // whatever a chart says
    if (width <= 0 || _segmentsPerWave <= 0 || _height <= 0) return;
    // A height of 10 with waves of 5 and 20 segments gives 40 rows; an infinite wave gives 0,
    // raised to 1.
    const int rows = Clamp(RoundToInt(_height / _waveLength * static_cast<float>(_segmentsPerWave)), 1, MostRows);
    const auto add = [&](float y) {
        const auto [middle, wide] = GetPositionAndWidthAtHeight(y, width);
        AddStripRow(into, middle - Vector2{wide / 2, 0}, middle + Vector2{wide / 2, 0}, y / _height);
    };
    const float cut = std::max(_height - visibleHeight, 0.f);
    add(cut);
    // Rows keep their places on the full height while the cut climbs: height 10 in 4 rows with 6
    // visible has rows at 4, 5, 7.5 and 10.
    for (int i = 1; i <= rows; ++i)
        if (const float y = _height * static_cast<float>(i) / static_cast<float>(rows); y > cut) add(y);
}

void TileWavyRenderer::UpdateMaterial() {
    TileDragBaseRenderer::UpdateMaterial();
    values.SetFloat("_BlendFactor", _blendFactor);
}

void TileWavyRenderer::Describe(TypeBuilder<TileWavyRenderer>& t) {
    using R = TileWavyRenderer;
    t.Base<TileDragBaseRenderer>();
    t.Fields<&R::_bendFactor, &R::_waveLength, &R::_segmentsPerWave, &R::_waveOffset, &R::_widthOffset,
             &R::_heightOffset, &R::_pivot, &R::_waveCurve, &R::_widthCurve, &R::_blendFactor>();
}
REGISTER_COMPONENT(TileWavyRenderer);
REGISTER_COMPONENT(TileWavyDissolveRenderer);

}  // namespace gameplay
