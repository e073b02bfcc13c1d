/*
 * Turns the lanes of a held note into the swing and the wave length of its renderer, lifts any
 * wipe and then builds the mesh.
 */
#include "gameplay/tiles/drag/TileWavy.h"

#include "gameplay/core/GamePlayCore.h"

namespace gameplay {

void TileWavy::SetupNoteMesh() {
    auto lanes = noteData ? noteData->segmentLane : std::vector<int>();
    for (int& each : lanes) each = Clamp(each, 0, GamePlayCore::MAX_LANE - 1);
    SetBendFactor(lanes);
    UpdateWaveLength(lanes);
    _tileWavyRenderer->SetWipeYPos(TileDragBaseRenderer::NoWipe);
    _tileWavyRenderer->UpdateMesh();
}

void TileWavy::SetBendFactor(const std::vector<int>& lanes) {
    if (lanes.empty()) return _tileWavyRenderer->SetBendFactor(2.4f);
    int farthest = 0;
    for (const int each : lanes) farthest = std::max(farthest, std::abs(each - lane));
    // The first lane alone gives the side: from lane 1, {0, 3} strays by 2 and swings by -2
    // widths.
    if (lanes.front() < lane) farthest = -farthest;
    _tileWavyRenderer->SetBendFactor(_tileWavyRenderer->NoteWidth() * static_cast<float>(farthest));
}

void TileWavy::UpdateWaveLength(const std::vector<int>& lanes) {
    float waves = 0;
    int current = lane;
    // A lane that is kept takes back a quarter of a wave: from lane 1, {2, 2, 1} gives 0.5 - 0.25
    // + 0.5 = 0.75, so a height of 6 has waves 8 long.
    for (const int each : lanes) waves += std::exchange(current, each) == each ? -0.25f : 0.5f;
    _tileWavyRenderer->SetWaveLength(waves == 0 ? Infinity : _tileWavyRenderer->Height() / waves);
}

void TileWavy::Describe(TypeBuilder<TileWavy>& t) {
    t.Base<TileDragClocked>();
    t.Field<&TileWavy::_tileWavyRenderer>();
}
REGISTER_COMPONENT(TileWavy);

}  // namespace gameplay
