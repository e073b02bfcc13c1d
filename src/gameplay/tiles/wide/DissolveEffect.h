// Dissolves a sprite, or brings it back, through "_CutOffAmount" of its material: 0 is whole and 1 is gone.
#pragma once
#include "engine/base/Curve.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/Room.h"

namespace gameplay {

class DissolveEffect : public Component {
public:
    static constexpr const char* CUT_OFF_AMOUNT_SHADER_PROPERTY = "_CutOffAmount";

    void Setup();  // again after the sprite has got another material
    void StartDissolve();
    void ReverseDissolve();
    void Reset();
    bool IsDissolving() const { return _isDissolving; }

    void OnEnable() override;
    void OnFrame() override { HandleDissolve(); }
    static void Describe(TypeBuilder<DissolveEffect>& t);

private:
    Routine StartLater();
    void HandleDissolve();

    Ref<SpriteRenderer> _spriteRenderer;
    bool _dissolveOnEnable = false;
    float _dissolveDelay = 0;        // seconds
    float _dissolveDuration = 0.5f;  // likewise
    Curve _dissolveAmountCurve = Curve::EaseInOut(0, 0, 1, 1);
    Asset<Material> _material;  // the sprite's own copy
    float _currentDissolveAmount = 0;
    bool _isDissolving = false, _isReversing = false;
};

}  // namespace gameplay
