/*
 * Drives the camera's orthographic size as the sum of a base size and a shake offset, written in
 * each late frame. Zoom signals tween the base, while moods, streaks and strong hits tween the
 * offset, so a pulse can play on top of a zoom. _originalOrthographicSize holds the size to return
 * to and is negative when no zoom is under way. A size that other code gives the camera in the
 * meantime is overwritten.
 */
#include "gameplay/effects/camera/CameraOrthographicSizeShaker.h"

#include "app/Message.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "gameplay/effects/streak/NewComboEffect.h"
#include "themes/IThemeManager.h"

namespace gameplay {

using app::MessageBus;
using app::MessageBusType;

void CameraOrthographicSizeShaker::OnCreate() {
    const auto flags = app::Singleton::FeatureConfig();
    if (flags->CameraShake.IsEnabled()) _cameraShakeFeature = flags->CameraShake.Config();
    if (flags->AllLaneStrongConfig.IsEnabled()) _allLaneStrongFeature = flags->AllLaneStrongConfig.Config();
}

void CameraOrthographicSizeShaker::OnEnable() {
    _currentShakeOffset = 0;
    if (_camera) _currentBaseSize = _camera->orthographicSize;
    // Decided once per enabling, so that OnDisable removes what was added even if the flag changes
    // in between.
    hearsZooms = _signalBus && app::Singleton::FeatureConfig()->NewUIXLongNote.IsEnabled();
    Listen(true);
}

void CameraOrthographicSizeShaker::OnStart() {
    if (_camera) _currentBaseSize = _camera->orthographicSize;
    if (!_cameraShakeFeature) return;
    _intensity = Clamp(_cameraShakeFeature->Intensity, 0, 2);
    _duration = _cameraShakeFeature->Duration;
}

void CameraOrthographicSizeShaker::OnLateFrame() {
    if (_camera) _camera->orthographicSize = _currentBaseSize + _currentShakeOffset;
}

// A zoom or pulse that is cut off here must not become the camera's new size.
void CameraOrthographicSizeShaker::OnDisable() {
    Listen(false);
    _shakeTween.Kill();
    _zoomTween.Kill();
    if (_originalOrthographicSize >= 0) _currentBaseSize = std::exchange(_originalOrthographicSize, -1);
    _zoomCounter = 0;
    _currentShakeOffset = 0;
    // No late frame follows once this is disabled, so the resting size is written here.
    OnLateFrame();
}

void CameraOrthographicSizeShaker::Listen(bool on) {
    using C = CameraOrthographicSizeShaker;
    // Strong hits are heard only with CameraShake on, so their pulse needs both flags. The
    // handlers read _cameraShakeFeature without a check because of this one.
    if (_cameraShakeFeature) {
        const MessageBus::Listeners messages = {{MessageBusType::MoodChange, {this, &C::OnMoodChange}},
                                                {MessageBusType::AllLaneStrongHit, {this, &C::OnAllLaneStrongHit}}};
        on ? MessageBus::Subscribe(messages) : MessageBus::Unsubscribe(messages);
        auto& milestone = NewComboEffect::OnStreakMilestoneAchieved;
        on ? milestone.AddOnce(this, &C::OnStreakMilestone) : milestone.Remove(this, &C::OnStreakMilestone);
    }
    if (!hearsZooms || !_signalBus) return;
    if (on) {
        _signalBus->Subscribe<app::StartCameraZoomSignal>({this, &C::OnStartZoom});
        _signalBus->Subscribe<app::StopCameraZoomSignal>({this, &C::OnStopZoom});
    } else {
        _signalBus->Unsubscribe<app::StartCameraZoomSignal>({this, &C::OnStartZoom});
        _signalBus->Unsubscribe<app::StopCameraZoomSignal>({this, &C::OnStopZoom});
    }
}

// --- pulses

// A background that moves by itself is motion enough.
bool CameraOrthographicSizeShaker::MayPulse() const {
    return !(_themeManager && _themeManager->IsDynamicBackgroundTheme() &&
             app::Singleton::FeatureConfig()->SwitchBackgroundAnim.IsEnabled());
}

void CameraOrthographicSizeShaker::OnMoodChange(const app::Message& message) {
    if (MayPulse() && _cameraShakeFeature->MoodChangeEnabled && message.data.Get<int>(0) != 0)
        Pulse(_intensity, _duration);
}

void CameraOrthographicSizeShaker::OnStreakMilestone() {
    if (MayPulse() && _cameraShakeFeature->StreakEnabled) Pulse(_intensity, _duration);
}

void CameraOrthographicSizeShaker::OnAllLaneStrongHit(const app::Message&) {
    if (!MayPulse() || !_allLaneStrongFeature || !_allLaneStrongFeature->CameraShakeEnabled) return;
    // Holds an unfinished zoom-in where it is. The base stays part-way until a later zoom signal
    // moves it.
    if (_zoomCounter > 0) _zoomTween.Kill();  // one that is on its way back has to arrive
    Pulse(_allLaneStrongFeature->CameraShakeIntensity, _allLaneStrongFeature->CameraShakeDuration);
}

// Dips the size and brings it back, each in half the time: with a base of 5 and an intensity of
// 0.5 it goes to 4.5, which looks closer, and returns to 5. A new pulse replaces a running one,
// and a duration of 0 or less just clears the offset.
void CameraOrthographicSizeShaker::Pulse(float intensity, float seconds) {
    _shakeTween.Kill();
    _currentShakeOffset = 0;
    if (!(seconds > 0)) return;
    // Relies on the elastic eases standing together in the enum. They get the period, the others
    // the overshoot.
    const bool isElastic = _ease >= Ease::InElastic && _ease <= Ease::InOutElastic;
    const auto half = [&](float from, float to) -> Tween {
        const auto step = [this](double offset) { _currentShakeOffset = static_cast<float>(offset); };
        return TweenValue(this, from, to, seconds / 2, step).With(_ease, isElastic ? _period : _overshoot);
    };
    _shakeTween = Sequence(this).Append(half(0, -intensity)).Append(half(-intensity, 0));
}

// --- zooms

Tween CameraOrthographicSizeShaker::ZoomBaseTo(float size, float seconds) {
    // The new tween starts at the current base, so a zoom that replaces another goes on without a
    // jump.
    _zoomTween.Kill();
    _zoomTween = TweenValue(this, _currentBaseSize, size, seconds,
                            [this](double now) { _currentBaseSize = static_cast<float>(now); });
    return _zoomTween;
}

void CameraOrthographicSizeShaker::OnStartZoom(const app::StartCameraZoomSignal& signal) {
    if (!_camera) return;
    ++_zoomCounter;
    // Kept from the first zoom on, so overlapping zooms do not compound: from 5, a zoom to 0.9 and
    // then one to 0.8 end at 4, not at 3.6.
    if (_originalOrthographicSize < 0) _originalOrthographicSize = _currentBaseSize;
    ZoomBaseTo(signal.ZoomInPercentage * _originalOrthographicSize, signal.Duration).With(Ease::OutQuad);
}

void CameraOrthographicSizeShaker::OnStopZoom(const app::StopCameraZoomSignal& signal) {
    if (!_camera || _originalOrthographicSize < 0) return;
    // Zooms can overlap, and the way back begins when the last open one stops. Surplus stops
    // cannot push the count below 0.
    _zoomCounter = std::max(_zoomCounter - 1, 0);
    if (_zoomCounter > 0) return;
    ZoomBaseTo(_originalOrthographicSize, signal.Duration).With(Ease::InQuad).OnComplete(this, [this] {
        // Cleared on arrival and not before, so a zoom that starts during the way back still
        // measures from the true size.
        _originalOrthographicSize = -1;
    });
}

void CameraOrthographicSizeShaker::Describe(TypeBuilder<CameraOrthographicSizeShaker>& t) {
    using C = CameraOrthographicSizeShaker;
    t.Base<Component>();
    t.Fields<&C::_camera, &C::_intensity, &C::_duration, &C::_ease, &C::_overshoot, &C::_period>();
    t.InjectOptional<&C::_signalBus>();
    t.InjectOptional<&C::_themeManager>();
}
REGISTER_COMPONENT(CameraOrthographicSizeShaker);

}  // namespace gameplay
