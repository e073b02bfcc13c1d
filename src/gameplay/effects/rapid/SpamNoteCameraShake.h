// Shakes its object by smooth noise, at each tap on a rapid-tap tile while the feature flag CameraShake is on. It
// writes the object's local place in every frame, so it sits beside a CameraOffset on an empty child of the camera,
// never on the camera, which climbs.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

struct OnTileHit_PointerDownArgs;

class SpamNoteCameraShake : public Component {
public:
    void DoCameraShake(float shakeAmount) { currentShakeAmount = Clamp01(shakeAmount); }  // in place of the last one
    float SmoothShakeToApply() const { return std::pow(currentShakeAmount, shakeSmoothingExponent); }

    void OnCreate() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SpamNoteCameraShake>& t);

private:
    void OnTileHit(const OnTileHit_PointerDownArgs& args);

    Vector3 maximumTranslationShake{0.2f, 0.2f, 0.2f};
    Vector3 maximumAngularShake{5, 5, 5};  // degrees
    float shakeFrequency = 20;
    float shakeSmoothingExponent = 2;
    float shakeRecoverPerSecond = 1;
    float shakeOfTap = 0.4f;
    float currentShakeAmount = 0;
    float seed = 0;
};

}  // namespace gameplay
