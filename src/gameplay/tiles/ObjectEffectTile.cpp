/*
 * Switches one part of a tile between its waiting and its hit look. Setup brings it into the
 * waiting state and Hit into the other. Both find the object through Target and switch it through
 * Show, so the two have to choose in the same order. With no part set, both do nothing.
 */
#include "gameplay/tiles/ObjectEffectTile.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"

namespace gameplay {

Ref<SceneObject> ObjectEffectTile::Target() const {
    if (spriteRenderer) return spriteRenderer->Object();
    if (animator) return animator->Object();
    if (particle) return particle->Object();
    return gameObject;
}

// Particles on their own are passed over here: Setup hides them and Hit starts them, whatever
// defaultState and hitState say.
void ObjectEffectTile::Show(bool on) const {
    if (spriteRenderer) {
        spriteRenderer->SetEnabled(on);
    } else if (animator) {
        animator->SetEnabled(on);
    } else if (!particle && gameObject) {
        gameObject->SetActive(on);
    }
}

void ObjectEffectTile::Setup(const Ref<SceneObject>& camera) const {
    const auto target = Target();
    if (!target) return;
    Show(defaultState);
    if (spriteRenderer && changeAlpha) spriteRenderer->SetAlpha(1);
    if (particle && target == particle->Object()) {
        // Cleared before it is hidden, so that particles of the last hit don't show up again with
        // the next one.
        particle->StopAndClear();
        target->SetActive(false);
    }
    if (isChildOfCamera && camera) target->SetParent(camera);
}

void ObjectEffectTile::Hit(Vector3 position) const {
    const auto target = Target();
    if (!target) return;
    if (shouldSetPositionWhenHit) target->SetPosition(position);
    Show(hitState);
    if (spriteRenderer) {
        if (changeAlpha) spriteRenderer->SetAlpha(alpha);
    } else if (animator) {
        if (!animationStateName.empty()) animator->Play(animationStateName);
    } else if (particle) {
        target->SetActive(true);
        particle->Play();
    }
}

void ObjectEffectTile::Describe(TypeBuilder<ObjectEffectTile>& t) {
    using E = ObjectEffectTile;
    t.Fields<&E::spriteRenderer, &E::animator, &E::animationStateName, &E::particle, &E::gameObject, &E::defaultState,
             &E::hitState, &E::isChildOfCamera, &E::shouldSetPositionWhenHit, &E::changeAlpha, &E::alpha>();
}

}  // namespace gameplay
