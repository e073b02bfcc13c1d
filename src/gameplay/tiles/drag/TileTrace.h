// A held tile that runs straight up its lane, slants over to the next one and runs straight on, once for each part of
// its note. A note whose parts are missing or too few gives what they tell, and is straight from there.
#pragma once
#include "gameplay/tiles/drag/TileDragClocked.h"
#include "gameplay/tiles/drag/TileTraceRenderer.h"

namespace gameplay {

class TileTrace : public TileDragClocked {
public:
    Ref<TileDragBaseRenderer> Renderer() const override { return _tileTraceRenderer; }
    float GetCompletePercent() const override;
    static void Describe(TypeBuilder<TileTrace>& t);

private:
    void SetupNoteMesh() override;
    void SetPoints();

    Ref<TileTraceRenderer> _tileTraceRenderer;
};

}  // namespace gameplay
