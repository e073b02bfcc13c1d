/*
 * Lays the corner points of a trace out of its note, in the tile's own space, and has the renderer
 * build the mesh from them. Progress and completion come from the clocked base.
 */
#include "gameplay/tiles/drag/TileTrace.h"

#include "gameplay/core/GamePlayCore.h"

namespace gameplay {

void TileTrace::SetupNoteMesh() {
    SetPoints();
    _tileTraceRenderer->UpdateMesh();
    // A hold leaves the wipe at its own height, so a new note must start without one.
    _tileTraceRenderer->SetWipeYPos(TileDragBaseRenderer::NoWipe);
}

void TileTrace::SetPoints() {
    constexpr float SlantHeight = 3;
    auto& points = _tileTraceRenderer->Points;
    points = {Vector2::Zero};
    const auto runs = noteData ? std::min(noteData->segmentNoteDuration.size(), noteData->segmentLane.size() + 1) : 0;
    float x = 0, top = 0;
    for (std::size_t i = 0; i < runs; ++i) {
        const float length =
            noteData->segmentNoteDuration[i] * cameraSpeed / currentScale - tileSizeY * (_manualContentSpeed - 1);
        // `top` neither falls nor passes the end of the tile, whatever the parts say.
        const float foot = std::exchange(top, std::min(top + std::max(length, 0.f), contentSize.y));
        if (i > 0) {
            // From lane 1, lanes 2 and 3 give one and two tile widths.
            x = tileSizeX *
                static_cast<float>(Clamp(noteData->segmentLane[i - 1], 0, GamePlayCore::MAX_LANE - 1) - lane);
            // A part shorter than the slant ends with it, so the points never go back down.
            points.push_back({x, std::min(foot + SlantHeight, top)});
        }
        if (i + 1 < runs) points.push_back({x, top});
    }
    points.push_back({x, contentSize.y});
}

float TileTrace::GetCompletePercent() const {
    // A shrinking tile reads the clock afresh, so it can be ahead of the last update.
    return ShrinksWhileHeld() ? std::max(ClockFraction(), _progress) : _progress;
}

void TileTrace::Describe(TypeBuilder<TileTrace>& t) {
    t.Base<TileDragClocked>();
    t.Field<&TileTrace::_tileTraceRenderer>();
}
REGISTER_COMPONENT(TileTrace);

}  // namespace gameplay
