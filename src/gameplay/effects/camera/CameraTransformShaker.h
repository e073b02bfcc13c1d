// Swings its object to and fro, ever less, when a long tile with marks for its beats ends. It writes the object's local
// place, so it sits beside a CameraOffset on an empty child of the camera, never on the camera, which climbs.
#pragma once
#include "config/flags/TileFlags.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace app {
struct Message;
}  // namespace app

namespace gameplay {

class CameraTransformShaker : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<CameraTransformShaker>& t);

private:
    void OnEndTileLongOverlay(const app::Message& message);
    Routine Shake(float intensity, float seconds);

    Vector2 _speedRange{4, 8};  // units a second, at the end and at the beginning
    float _noiseAngleInfluence = 0.5f;
    float _dampingStrength = 0.5f;

    // As the flags stood at creation.
    bool isShakeOn = false;
    std::optional<config::NewUIXLongNoteConfig> _newUIXLongNoteConfig;
    Vector2 _originalPosition;
    RoutineHandle shaking;
};

}  // namespace gameplay
