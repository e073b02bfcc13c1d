/*
 * Adjusts running particle effects and reacts to what they hit. Pace and trail width are written
 * straight into the engine's objects when OnCreate or a caller asks for it. Collisions are looked
 * for in OnLateFrame instead: particles inside an enabled hit area are ended, and an event is
 * raised for them with the area's object.
 */
#include "app/kit/components/ParticleHelpers.h"

#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/HitBox.h"

namespace app {

void ParticleGroupSpeedScaler::OnCreate() {
    if (!_applyOnStart) return;
    if (_particleSystems.empty()) _particleSystems = Object()->GetAllInChildren<ParticleSystem>(true);
    SetSpeedScale(_speedScale);
}

void ParticleGroupSpeedScaler::SetSpeedScale(float newSpeedScale, bool autoApply) {
    _speedScale = newSpeedScale;
    // Without autoApply the value is only stored, and the effects keep their pace.
    if (!autoApply) return;
    for (const auto& effect : _particleSystems)
        if (effect) effect->simulationSpeed = _speedScale;
}

void ParticleGroupSpeedScaler::Describe(TypeBuilder<ParticleGroupSpeedScaler>& t) {
    using P = ParticleGroupSpeedScaler;
    t.Base<Component>();
    t.Fields<&P::_particleSystems, &P::_speedScale, &P::_applyOnStart>();
}
REGISTER_COMPONENT(ParticleGroupSpeedScaler);

void ParticleScale::ScaleTrailRenderers(float scaleFactor) {
    // Multiplies the present width, so calls build on each other: 2 and then 0.5 bring a line back
    // to where it was.
    for (const auto& trail : Object()->GetAllInChildren<LineRenderer>()) trail->width *= scaleFactor;
}

void ParticleScale::Describe(TypeBuilder<ParticleScale>& t) {
    t.Base<Component>();
    t.Fields<&ParticleScale::particleScale, &ParticleScale::alsoScaleGameobject>();
}
REGISTER_COMPONENT(ParticleScale);

void Describe(EnumBuilder<CollisionQuality>& e) {
    e.Values<CollisionQuality::High, CollisionQuality::Medium, CollisionQuality::Low>();
}

void OnParticleCollisionEventHandler::OnCreate() {
    if (!_particleSystem) _particleSystem = GetComponent<ParticleSystem>();
}

void OnParticleCollisionEventHandler::OnLateFrame() {
    if (!_particleSystem || _particleSystem->ParticleCount() == 0) return;
    if (_collisionQuality == CollisionQuality::Low && Time::Frame() % 3 != 0) return;
    for (const auto& area : Scenes::FindAll<HitArea>(false)) {
        if (!area || !area->IsEnabled() || !_particleSystem) continue;
        const auto object = area->Object();
        const auto bounds = area->Bounds();
        // EndWhere gives the number of particles it ended. The event is raised that many times, or
        // fewer if a handler destroys the object.
        int hits = _particleSystem->EndWhere([&](Vector2 place) {
            // The rectangle is tested first, and only High goes on to the exact shape, which needs
            // the place in the area's own coordinates.
            return bounds.Contains(place) &&
                   (_collisionQuality != CollisionQuality::High || area->Contains(object->ToLocal(place)));
        });
        while (hits-- > 0 && object) OnParticleCollisionEvent.Raise(object);
    }
}

void OnParticleCollisionEventHandler::Describe(TypeBuilder<OnParticleCollisionEventHandler>& t) {
    using H = OnParticleCollisionEventHandler;
    t.Base<Component>();
    t.Fields<&H::_particleSystem, &H::_collisionQuality>();
}
REGISTER_COMPONENT(OnParticleCollisionEventHandler);

}  // namespace app
