// A gift box that comes down two lanes beside a tile. Tapping it is told to BonusTileManager; missing it costs nothing.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvents.h"
#include "gameplay/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class TileBase;

class TileBonus : public Component, public PointerDownHandler {
public:
    Ref<SpriteRenderer> sprite;       // its lamp, with the hit box
    Ref<SpriteRenderer> bonusSprite;  // the box on it
    bool isSetup = false;             // it has a tile, and can be tapped

    void Setup(const Ref<TileBase>& tile);
    // These two act only on the box of that tile.
    void CheckMeForChangeFos(const Ref<TileBase>& tile);
    void CheckMeRemove(const Ref<TileBase>& tile);
    void ResetTile();
    void Hide();

    void OnFrame() override;
    void OnPointerDown(const PointerEvent& event) override;
    static void Describe(TypeBuilder<TileBonus>& t);

private:
    bool Follows(const Ref<TileBase>& tile) const;
    void Place();

    Ref<TileBase> tileFocus;
};

}  // namespace gameplay
