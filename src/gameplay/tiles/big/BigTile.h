// A tile two lanes wide that is tapped as many times as its number says. Each tap counts as a hit, all with the grade
// of the first: by then the tile has left the line.
#pragma once
#include "gameplay/tiles/TileBase.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class BigTile : public TileBase {
public:
    Ref<SpriteRenderer> fillSprite;  // grows from below with the taps
    Ref<WorldText> textTapCount;     // those that are left
    Ref<ParticleSystem> particle;    // bursts at each
    float scaleTileY = 1;            // how high it is drawn

    void OnCreate() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void SetBoxSize(float sizeX, float sizeY, float offsetY) override;
    void UpdateLanePos(int newLane, float newStartX) override;
    void OnHit(const PointerEvent& event) override;
    void Hit(Vector3 position) override;
    void DoHitEffect(Vector3 position) override;
    // It can still be tapped after its picture has sunk.
    bool IsTotallyOutOfScreen(float bottomY) const override;
    void OnFeverModeActivate(const app::Message& message) override;

    static void Describe(TypeBuilder<BigTile>& t);

private:
    void ShowTaps();

    int tapTime = 0;
    int tapsWanted = 1;
    float heightOnHit = 0;  // above the line, at the first tap
};

}  // namespace gameplay
