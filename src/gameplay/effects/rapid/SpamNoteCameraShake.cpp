/*
 * Turns a tap on a TileSpam into a shake that dies away. The tap sets an amount between 0 and 1,
 * and OnFrame raises it to a power, moves and turns the object by noise of that strength, then
 * lowers the amount for the next frame.
 */
#include "gameplay/effects/rapid/SpamNoteCameraShake.h"

#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "gameplay/tiles/wide/TileSpam.h"

namespace gameplay {

void SpamNoteCameraShake::OnCreate() {
    // Shifts the noise, so that separate objects do not swing alike.
    seed = Random::Float01();
    NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &SpamNoteCameraShake::OnTileHit);
}

void SpamNoteCameraShake::OnTileHit(const OnTileHit_PointerDownArgs& args) {
    if (args.Tile.As<TileSpam>() && app::Singleton::FeatureConfig()->CameraShake.IsEnabled()) DoCameraShake(shakeOfTap);
}

void SpamNoteCameraShake::OnFrame() {
    const float strength = SmoothShakeToApply(), time = static_cast<float>(Time::Game()) * shakeFrequency;
    const auto swing = [&](float row) {
        if (strength == 0) return Vector3::Zero;
        const Vector3 noise{Noise(seed + row, time), Noise(seed + row + 1, time), Noise(seed + row + 2, time)};
        // Maps noise from 0..1 to -1..1. By default a tap's 0.4 squared is 0.16, so the turn is at
        // most 0.8 degrees per axis.
        return (2 * noise - Vector3::One) * strength;
    };
    Object()->SetLocalPosition(maximumTranslationShake * swing(0));
    // Rows 3 to 5 keep the turn independent of the movement, which uses 0 to 2.
    Object()->SetLocalRotation(maximumAngularShake * swing(3));
    // At the default rate a tap's 0.4 is used up after 0.4 seconds.
    currentShakeAmount = Clamp01(currentShakeAmount - shakeRecoverPerSecond * Time::Delta());
}

void SpamNoteCameraShake::Describe(TypeBuilder<SpamNoteCameraShake>& t) {
    using S = SpamNoteCameraShake;
    t.Base<Component>();
    t.Fields<&S::maximumTranslationShake, &S::maximumAngularShake, &S::shakeFrequency, &S::shakeSmoothingExponent,
             &S::shakeRecoverPerSecond, &S::shakeOfTap>();
    t.Operation<&S::DoCameraShake>();
}
REGISTER_COMPONENT(SpamNoteCameraShake);

}  // namespace gameplay
