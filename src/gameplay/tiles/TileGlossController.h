// Keeps a gloss on a tile's body while it waits to be played. It goes when a short tile is hit, and when a long one is
// complete. A component on the tile's object; a long tile tells it of each new size.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class TileBase;

class TileGlossController : public Component {
public:
    Ref<SpriteRenderer> glossRenderer;

    void HandleSetup(const Ref<TileBase>& tile);
    void OnHitCompleted(const Ref<TileBase>& tile);
    void HandleHitEffect(Vector3 position);
    void SyncSizeAndPosition();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TileGlossController>& t);

private:
    Ref<SpriteRenderer> Body() const;  // what the gloss lies on
    void Hide();

    Ref<TileBase> _tileBase;
    bool _isLongTile = false;
};

}  // namespace gameplay
