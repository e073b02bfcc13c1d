// A start tile that is a character: it is squashed when it is tapped, and makes another face.
#pragma once
#include "engine/motion/Sequence.h"
#include "gameplay/tiles/start/TileStart.h"

namespace gameplay {

class TileCharacterStart : public TileStart {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override { hitSequence.Kill(); }
    void OnPointerClick(const PointerEvent& event) override;
    void ShowAtLane(int newLane) override;
    void SetLane(int newLane) override;
    static void Describe(TypeBuilder<TileCharacterStart>& t);

private:
    void PlayHit();

    Ref<SpriteRenderer> headRenderer, bodyRenderer;
    Asset<Sprite> headNormal, bodyNormal, headTappedSprite, bodyTappedSprite;
    float yOffset = 0.5f;  // below the place of others
    float effectDuration = 0.3f;
    float squashScaleMultiplier = 0.8f;
    float stretchScaleMultiplier = 1.1f;
    Color flashColor = Color::White;
    Vector3 originalHeadScale = Vector3::One;
    Sequence hitSequence;
};

}  // namespace gameplay
