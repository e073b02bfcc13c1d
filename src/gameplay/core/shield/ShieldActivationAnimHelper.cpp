/*
 * Gives animation clips a few switches on the shield's parts. The particle ones set a flag for the
 * next time the object is enabled and do not call play or stop themselves.
 */
#include "gameplay/core/shield/ShieldActivationAnimHelper.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"

namespace gameplay {

void ShieldActivationAnimHelper::ActivateParticle() { particle->playOnEnable = true; }
void ShieldActivationAnimHelper::DisableParticle() { particle->playOnEnable = false; }
// Makes the sprite transparent and leaves its object active, so a clip can fade it in again.
void ShieldActivationAnimHelper::EnsureHideMiss() { missSprite->SetAlpha(0); }

void ShieldActivationAnimHelper::Describe(TypeBuilder<ShieldActivationAnimHelper>& t) {
    using S = ShieldActivationAnimHelper;
    t.Base<Component>();
    t.Fields<&S::particle, &S::missSprite>();
    t.Operations<&S::ActivateParticle, &S::DisableParticle, &S::EnsureHideMiss>();
}
REGISTER_COMPONENT(ShieldActivationAnimHelper);

}  // namespace gameplay
