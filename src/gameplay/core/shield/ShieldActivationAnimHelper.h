// What the shield's clips call on their way; it stands beside its animator.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class ShieldActivationAnimHelper : public Component {
public:
    // Whether the sparks fly when their object is shown.
    void ActivateParticle();
    void DisableParticle();
    void EnsureHideMiss();
    static void Describe(TypeBuilder<ShieldActivationAnimHelper>& t);

private:
    Ref<ParticleSystem> particle;
    Ref<SpriteRenderer> missSprite;
};

}  // namespace gameplay
