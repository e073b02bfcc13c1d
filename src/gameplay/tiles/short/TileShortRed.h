// A tile that may be broken and may be left alone: it is never missed. While fever lasts it isn't there.
#pragma once
#include "gameplay/tiles/TileBase.h"

namespace gameplay {

class TileShortRed : public TileBase {
public:
    float scaleTileY = 1;       // how high it is drawn, in tile heights
    Ref<SceneObject> particle;  // shown when it breaks
    bool isFeverMode = false;

    void OnCreate() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void Hit(Vector3 position) override;
    void ShieldHit(Vector3 position) override;
    void DoHitEffect(Vector3 position) override;
    bool IsTouchableAreaOutOfScreen(float) const override { return false; }
    void OnFeverModeActivate(const app::Message& message) override;
    static void Describe(TypeBuilder<TileShortRed>& t);

private:
    void SetCorrectState();
};

}  // namespace gameplay
