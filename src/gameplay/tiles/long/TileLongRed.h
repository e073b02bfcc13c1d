// A red tile with a length, but no hold: one press breaks it, it is never missed, and while fever lasts it isn't there.
// Its main sprite is sliced, and is the whole tile.
#pragma once
#include "gameplay/tiles/short/TileShortRed.h"

namespace gameplay {

class TileLongRed : public TileShortRed {
public:
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetBoxSize(float sizeX, float sizeY, float offsetY) override;
    void SetNewLength(float length) override;
    void SetLengthSpriteLong(float length) override;
    static void Describe(TypeBuilder<TileLongRed>& t) { t.Base<TileShortRed>(); }
};

}  // namespace gameplay
