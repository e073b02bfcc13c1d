// Marks a note that can be collected, until its tile is pressed.
#pragma once
#include "gameplay/tiles/overlays/TileMarkOverlay.h"

namespace gameplay {

class TileCollectOverlay : public TileMarkOverlay {
public:
    void SetUp(const Ref<TileBase>& tile) override;
    static void Describe(TypeBuilder<TileCollectOverlay>& t);

private:
    void Leave(TileBase& tile) override;
    void OnTap(const Ref<TileBase>&, Vector3) { Finish(); }

    bool _isCoppySprite = false;  // else it keeps its own picture
};

}  // namespace gameplay
