// Keeps the gloss of a tile on its body, and takes it away when the tile is hit.
// A face: tiles have no gloss yet.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileBase;

class TileGlossController : public Component {
public:
    void HandleSetup(const Ref<TileBase>&) {}
    void OnHitCompleted(const Ref<TileBase>&) {}
    void HandleHitEffect(Vector3) {}
    void SyncSizeAndPosition() {}
};

}  // namespace gameplay
