/*
 * Answers the end of a long tile with a routine that moves the object between waypoints around its
 * resting place, ever closer to it. The flags and the resting place are taken once at creation;
 * enabling and disabling both go by that copy, so subscribing and unsubscribing stay paired.
 */
#include "gameplay/effects/camera/CameraTransformShaker.h"

#include "app/Message.h"
#include "app/MessageBus.h"
#include "app/Singletons.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"

namespace gameplay {

void CameraTransformShaker::OnCreate() {
    const auto flags = app::Singleton::FeatureConfig();
    isShakeOn = flags->CameraShake.IsEnabled();
    if (flags->NewUIXLongNote.IsEnabled()) _newUIXLongNoteConfig = flags->NewUIXLongNote.Config();
    // Taken here and not when a swing starts, because a swing that replaces another begins away
    // from rest.
    _originalPosition = Object()->LocalPosition().XY();
}

void CameraTransformShaker::OnEnable() {
    if (isShakeOn)
        app::MessageBus::Subscribe(app::MessageBusType::EndTileLongOverlay,
                                   {this, &CameraTransformShaker::OnEndTileLongOverlay});
}

void CameraTransformShaker::OnDisable() {
    if (!isShakeOn) return;
    app::MessageBus::Unsubscribe(app::MessageBusType::EndTileLongOverlay,
                                 {this, &CameraTransformShaker::OnEndTileLongOverlay});
    // The routine is stopped before the place is reset, or it could write a waypoint afterwards.
    shaking.Stop();
    Object()->SetLocalPosition(_originalPosition);
}

void CameraTransformShaker::OnEndTileLongOverlay(const app::Message& message) {
    if (!_newUIXLongNoteConfig || !_newUIXLongNoteConfig->CameraShakeEnabled) return;
    shaking.Stop();
    shaking = RunRoutine(Shake(_newUIXLongNoteConfig->CameraShakeIntensity * message.data.Get<float>(0),
                               _newUIXLongNoteConfig->CameraShakeDuration));
}

// From waypoint to waypoint, each roughly across from the last one. Once the time is over, the next is where it rests.
Routine CameraTransformShaker::Shake(float intensity, float seconds) {
    // A greater strength makes the swing die sooner. At 0.5 the exponent is 1.125, and halfway
    // through the time the damping is (1 - 0.46)^3, about 0.16; at strength 0 it would be 0.42.
    const float exponent = _dampingStrength < 0 ? 2 : 2 - 1.75f * std::min(_dampingStrength, 1.0f);
    // Without a duration the time counts as over from the start, which also keeps it out of the
    // division below.
    float done = seconds > 0 ? 0 : 1;
    float angle = Random::Float(-180, 180);
    while (true) {
        const float damping = std::pow(1 - std::pow(Clamp01(done), exponent), 3.0f);
        // With an influence of 0.5 the turn is 180 degrees give or take 45.
        angle += 180 + _noiseAngleInfluence * (Random::Float01() - 0.5f) * 180;
        const Vector2 from = Object()->LocalPosition().XY();
        const Vector2 to = _originalPosition + Rotate(Vector2::Right, angle) * (intensity * damping);
        const float length = Distance(from, to);
        // Once damping is 0, one leg leads to the resting place and the next has no length, which
        // ends the loop before anything is divided by it.
        if (!(length > 0)) break;
        const float speed = Lerp(_speedRange.x, _speedRange.y, damping);
        for (float share = 0; share < 1;) {
            if (seconds > 0) done += Time::Delta() / seconds;
            share += Time::Delta() / length * speed;
            // The last step lands exactly on the waypoint; an approximate landing would keep the
            // next length above 0.
            Object()->SetLocalPosition(share < 1 ? Lerp(from, to, share) : to);
            co_await NextFrame();
        }
    }
    Object()->SetLocalPosition(_originalPosition);
}

void CameraTransformShaker::Describe(TypeBuilder<CameraTransformShaker>& t) {
    t.Base<Component>();
    t.Fields<&CameraTransformShaker::_noiseAngleInfluence, &CameraTransformShaker::_dampingStrength>();
}
REGISTER_COMPONENT(CameraTransformShaker);

}  // namespace gameplay
