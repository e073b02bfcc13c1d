// The flash of a tile: takes the place of its picture, lights up and fades.
#pragma once
#include "engine/base/Curve.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"

namespace gameplay {

class SimpleTapEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void PlayEffect(float seconds) override;
    void SetFlashColor(Color color);

    static void Describe(TypeBuilder<SimpleTapEffect>& t);

private:
    void CoverSprite(const TapEffectSetupData& data);
    void CoverPlace(const SceneObject& place);
    Routine Flash(float seconds);

    Ref<SpriteRenderer> _spriteRenderer;  // with the material "Sprite/Flash"
    // Over the seconds of the flash.
    Curve _whiteIntensityCurve{{0, 1}};
    Curve _overallAlphaCurve{{0, 1}};
    float _baseAlphaMultiplier = 1;
};

}  // namespace gameplay
