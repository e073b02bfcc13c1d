/*
 * Places effects at a tile or at its edges and plays their particles or the template's motion. In
 * each class SetUp reads the one kind of subject it understands and ignores others, and PlayEffect
 * leads to completion, either after the given seconds or, for CollectTapEffect, when the particles
 * have died. The particle effects clean up in their own ResetState before they pass the call to
 * the base.
 */
#include "gameplay/effects/tap/TileMarkEffects.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/TileFlags.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "gameplay/tiles/TileBase.h"
#include "themes/IThemeManager.h"

namespace gameplay {

namespace {

// Gives null both for a subject of another kind and for an empty tile reference, so callers need a
// single test.
Ref<TileBase> TileOf(const TapEffectSubject& subject) {
    const auto* tile = std::get_if<Ref<TileBase>>(&subject);
    return tile ? *tile : nullptr;
}

}  // namespace

void MoodChangeTapEffect::SetUp(const TapEffectSubject& subject) {
    if (const auto tile = TileOf(subject)) Object()->SetPosition(tile->Object()->Position());
}
REGISTER_COMPONENT(MoodChangeTapEffect);

// Moves to half the tile's height above its position: a tile at y 4 with tileSizeY 3 puts the
// effect at 5.5.
void CollectTapEffect::SetUp(const TapEffectSubject& subject) {
    if (const auto tile = TileOf(subject))
        Object()->SetPosition(tile->Object()->Position() + Vector3{0, tile->tileSizeY / 2, 0});
}

Routine CollectTapEffect::Burst() {
    if (const auto particles = _particleSystem) {
        // ResetState leaves this object inactive, so it has to be switched on before it can play
        // again.
        particles->Object()->SetActive(true);
        particles->Play();
        // The wait holds its own reference and ends if the particles are destroyed, so completion
        // still follows.
        co_await Until([particles] { return !particles || !particles->IsAlive(); });
    }
    Complete();
}

void CollectTapEffect::ResetState() {
    if (_particleSystem) _particleSystem->Object()->SetActive(false);
    GamePlayTapEffect::ResetState();
}

void CollectTapEffect::Describe(TypeBuilder<CollectTapEffect>& t) {
    t.Base<GamePlayTapEffect>();
    t.Field<&CollectTapEffect::_particleSystem>();
}
REGISTER_COMPONENT(CollectTapEffect);

void AllLaneStrongTapEffect::SetUp(const TapEffectSubject& subject) {
    const auto* sprite = std::get_if<Ref<SpriteRenderer>>(&subject);
    // Without a sprite the effect keeps its place, and no tile is made invisible.
    if (!sprite || !*sprite) return;
    const auto& tile = (*sprite)->Object();
    Object()->SetPosition(tile->Position());
    Object()->SetRotation(tile->Rotation());
    Object()->SetLocalScale(tile->LocalScale());
    (*sprite)->SetAlpha(0);
}

void AllLaneStrongTapEffect::PlayEffect(float seconds) {
    if (_particleSystem) _particleSystem->Play();
    // The given seconds alone decide the end here; particles still alive then do not delay it.
    RunRoutine(CompleteAfter(seconds, true));
}

void AllLaneStrongTapEffect::ResetState() {
    // Clears what is left of the burst, so that the next use does not begin with old particles.
    if (_particleSystem) _particleSystem->StopAndClear();
    GamePlayTapEffect::ResetState();
}

void AllLaneStrongTapEffect::Describe(TypeBuilder<AllLaneStrongTapEffect>& t) {
    t.Base<GamePlayTapEffect>();
    t.Field<&AllLaneStrongTapEffect::_particleSystem>();
}
REGISTER_COMPONENT(AllLaneStrongTapEffect);

// Here the subject is the tile's height. The edges are measured from this object's position at the
// time of the call: at y 5 with height 3 they lie at 6.5 and 3.5.
void StrongTapEffect::SetUp(const TapEffectSubject& subject) {
    const auto* height = std::get_if<float>(&subject);
    if (!height) return;
    const Vector3 half{0, *height / 2, 0};
    if (_topEffect) _topEffect->SetPosition(Object()->Position() + half);
    if (_bottomEffect) _bottomEffect->SetPosition(Object()->Position() - half);
}

bool StrongTapEffect::IsWanted() const { return app::Singleton::FeatureConfig()->StrongNote.Config().IsEnableEffect; }

void StrongTapEffect::PlayEffect(float seconds) {
    // Asked at each play, so a changed setting counts from the next one. An unwanted effect
    // completes at once instead of leaving its caller waiting.
    if (!IsWanted()) return Complete();
    for (const auto& particles : _particleSystems) {
        if (!particles) continue;
        particles->Object()->SetActive(true);
        particles->Play();
    }
    RunRoutine(CompleteAfter(seconds, true));
}

void StrongTapEffect::ResetState() {
    for (const auto& particles : _particleSystems)
        if (particles) particles->Object()->SetActive(false);
    GamePlayTapEffect::ResetState();
}

void StrongTapEffect::Describe(TypeBuilder<StrongTapEffect>& t) {
    t.Base<GamePlayTapEffect>();
    t.Fields<&StrongTapEffect::_topEffect, &StrongTapEffect::_bottomEffect, &StrongTapEffect::_particleSystems>();
}
REGISTER_COMPONENT(StrongTapEffect);

// Replaces the test of the base class, so the StrongNote setting has no say here. The theme
// manager is optional; without it no theme is excluded and the FeverMode flag decides alone.
bool FeverTapEffect::IsWanted() const {
    const auto& fever = app::Singleton::FeatureConfig()->FeverMode.Config();
    return fever.IsEnableEffect && !(_themeManager && fever.IsThemeExcluded(_themeManager->GetCurrentThemeID()));
}

void FeverTapEffect::Describe(TypeBuilder<FeverTapEffect>& t) {
    t.Base<StrongTapEffect>();
    t.InjectOptional<&FeverTapEffect::_themeManager>();
}
REGISTER_COMPONENT(FeverTapEffect);

}  // namespace gameplay
