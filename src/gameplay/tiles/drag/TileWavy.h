// A held tile that swings from side to side: as far as the parts of its note stray from its lane, and half a wave for
// each change of lane. A note that never changes gives a straight one.
#pragma once
#include "gameplay/tiles/drag/TileDragClocked.h"
#include "gameplay/tiles/drag/TileWavyRenderer.h"

namespace gameplay {

class TileWavy : public TileDragClocked {
public:
    Ref<TileDragBaseRenderer> Renderer() const override { return _tileWavyRenderer; }
    static void Describe(TypeBuilder<TileWavy>& t);

private:
    void SetupNoteMesh() override;
    void SetBendFactor(const std::vector<int>& lanes);
    void UpdateWaveLength(const std::vector<int>& lanes);

    Ref<TileWavyRenderer> _tileWavyRenderer;
};

}  // namespace gameplay
