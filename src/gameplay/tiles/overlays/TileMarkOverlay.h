// Base of the overlays that lie over a tile's picture with a copy of it; their material decides what is seen of that
// copy, usually a rim. Some have a sign in the middle of the tile's slot.
#pragma once
#include <vector>

#include "gameplay/effects/TapEffects.h"
#include "gameplay/tiles/TileOverlay.h"

namespace engine {
class SpriteRenderer;
}

namespace gameplay {

class TileMarkOverlay : public TileOverlay {
public:
    void SetUp(const Ref<TileBase>& tile) override;  // hangs it on the tile
    static void Describe(TypeBuilder<TileMarkOverlay>& t);

protected:
    // The picture of a short tile, the body of a long one; none for all other kinds.
    static Ref<SpriteRenderer> PictureOf(const Ref<TileBase>& tile);
    void Cover(const Ref<SpriteRenderer>& picture);  // one order in front of it; without one nothing is drawn
    void SetSize(float sizeX, float sizeY);
    void SetupCenterSprite();
    // One of them, by chance, and a tenth as loud as that level.
    static void PlayOneOf(std::vector<MoodChangeTapAudioData>& sounds, float aboveSongDB);

    Ref<SpriteRenderer> _sprite;
    Ref<SpriteRenderer> _frame;         // as high as the slot; optional
    Ref<SpriteRenderer> _centerSprite;  // hangs on `_sprite`

private:
    float slotHeight = 0;
};

}  // namespace gameplay
