// Makes the number of a streak lively: each time the streak grows it pops, and stays a little larger and more tilted.
// That fades, ever faster, when no hit follows, and is gone at once when the streak breaks.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

struct OnTileHit_PointerDownArgs;

class StreakTextEffect : public Component {
public:
    void TriggerEffect(int streak);  // pops, also when the streak has not grown

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<StreakTextEffect>& t);

private:
    void OnTileHit(const OnTileHit_PointerDownArgs& args);
    void Grow(float value, float growth);
    void Pop();
    void Reset();

    Ref<SceneObject> _targetTransform;  // its own when unset
    Vector3 _initalScale = Vector3::One;
    Vector3 _scaleMultiplierAddOnValueChange{0.01f, 0.01f, 0.01f};
    Vector3 _maxScaleMultiplier{2, 2, 2};
    float _decayDelay = 2;            // seconds until it fades at full speed,
    float _multiplierDecaySpeed = 1;  // which is this share a second
    float _popUpScaleMultiplier = 1.5f;
    float _popUpDuration = 0.2f;
    Curve _popUpCurve = Curve::EaseInOut(0, 0, 1, 1);
    Curve _popDownCurve = Curve::EaseInOut(0, 0, 1, 1);
    Vector3 _rotationAddOnValueChange{0, 0, 1};  // degrees
    Vector3 _maxRotation{0, 0, 15};
    float _randomAmountPercentage = 0.2f;

    float _lastValue = 0;
    float _timeSinceLastUpdate = 0;
    Vector3 _currentScaleMultiplier;  // added to the scale at rest
    Vector3 _currentRotation;
    Tween _popupSequence;
};

}  // namespace gameplay
