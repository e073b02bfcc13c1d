// A short tile with a head and a body, from the skin that the SkinManager names; without one it keeps the pictures of
// its template. At its first hit it squashes, stretches and flashes. It is drawn as high as the kind of screen asks,
// but graded by the middle of its slot like every other tile.
#pragma once
#include "engine/motion/Sequence.h"
#include "gameplay/tiles/short/TileShort.h"

namespace gameplay {

class TileCharacter : public TileShort {
public:
    Ref<SpriteRenderer> headRenderer, bodyRenderer;
    float effectDuration = 0.3f;  // seconds
    Color flashColor = Color::White;
    float headSquashMultiplier = 0.8f;
    float headStretchMultiplier = 1.1f;
    float bodySquashMultiplier = 0.9f;
    float bodyStretchMultiplier = 1.05f;
    float bodyFlashOpacity = 0.7f;

    void OnCreate() override;
    void OnStart() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void DoHitEffect(Vector3 position) override;
    static void Describe(TypeBuilder<TileCharacter>& t);

private:
    void ApplySkinFromManager();
    void OnSkinChangedImmediate();
    void Bounce(const Ref<SpriteRenderer>& part, Vector3 rest, float squash, float stretch, Color flash);

    bool hasBeenHit = false;
    Vector3 originalHeadScale, originalBodyScale;
    Sequence hitSequence;
};

}  // namespace gameplay
