// Lets the board's camera pulse at a change of mood, a wide tap or a milestone of the streak, and zoom in slowly while
// a ribbon is held; each by its feature flag. The camera's size is a base, which zooms move, plus an offset, which
// pulses move, so the two never fight.
#pragma once
#include "config/flags/EffectFlags.h"
#include "config/flags/TileFlags.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Camera;
}  // namespace engine
namespace app {
class SignalBus;
struct Message;
struct StartCameraZoomSignal;
struct StopCameraZoomSignal;
}  // namespace app
namespace themes {
class IThemeManager;
}  // namespace themes

namespace gameplay {

class CameraOrthographicSizeShaker : public Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnLateFrame() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<CameraOrthographicSizeShaker>& t);

private:
    void Listen(bool on);
    bool MayPulse() const;
    void OnMoodChange(const app::Message& message);
    void OnAllLaneStrongHit(const app::Message& message);
    void OnStreakMilestone();
    void Pulse(float intensity, float seconds);
    void OnStartZoom(const app::StartCameraZoomSignal& signal);
    void OnStopZoom(const app::StopCameraZoomSignal& signal);
    Tween ZoomBaseTo(float size, float seconds);

    Ref<app::SignalBus> _signalBus;
    Ref<themes::IThemeManager> _themeManager;
    Ref<Camera> _camera;
    float _intensity = 0.15f;  // by how much the size shrinks
    float _duration = 0.2f;    // seconds
    Ease _ease = Ease::InOutSine;
    float _overshoot = 1.70158f;
    float _period = 0;

    // As the flags stood at creation; none for one that was off.
    std::optional<config::CameraShakeConfig> _cameraShakeFeature;
    std::optional<config::AllLaneStrongConfig> _allLaneStrongFeature;
    bool hearsZooms = false;
    Tween _shakeTween;
    Tween _zoomTween;
    float _originalOrthographicSize = -1;  // below 0 outside a zoom
    float _currentBaseSize = 0;
    float _currentShakeOffset = 0;
    int _zoomCounter = 0;
};

}  // namespace gameplay
