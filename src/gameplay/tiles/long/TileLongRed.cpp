/*
 * Stretches a red tile to the length its note sounds and keeps sprite, hit box and content size at
 * that one length. Setup works it out and passes it through SetNewLength to SetLengthSpriteLong.
 */
#include "gameplay/tiles/long/TileLongRed.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/HitBox.h"

namespace gameplay {

void TileLongRed::Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed,
                        float scale, const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) {
    TileShortRed::Setup(note, x, y, sizeX, sizeY, speed, scale, syncLine, index, 1);
    // 2 s at speed 5 and scale 1, with sizeY 4.8 and a content speed of 1.5, give 10 - 2.4 = 7.6.
    // Below zero it becomes 0.
    const float length = note ? note->durationScaleApplied * speed / scale - sizeY * (manualContentSpeed - 1) : sizeY;
    SetNewLength(std::max(length, 0.f));
}

// The board offers the box of a short tile; this one can be broken all along.
void TileLongRed::SetBoxSize(float sizeX, float, float) {
    // The offset is the middle of the box, so half the height makes it start at the tile's foot.
    TileShortRed::SetBoxSize(sizeX, contentSize.y, contentSize.y / 2);
}

void TileLongRed::SetNewLength(float length) {
    contentSize.y = length;
    SetLengthSpriteLong(length);
}

void TileLongRed::SetLengthSpriteLong(float length) {
    if (sprite) sprite->size = sprite->DrawnSize().WithY(length);
    if (hit_box) {
        hit_box->size.y = length;
        hit_box->offset.y = length / 2;
    }
    TileShortRed::SetLengthSpriteLong(length);
}

REGISTER_COMPONENT(TileLongRed);

}  // namespace gameplay
