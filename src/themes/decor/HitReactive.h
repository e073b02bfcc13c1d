// Decorations that answer the play: particles that hurry while a tile is pressed, and the gloss on tiles in the colour
// of the mood.
#pragma once
#include "app/MessageBus.h"
#include "engine/base/Gradient.h"
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"
#include "themes/Room.h"

namespace engine {
class ParticleSystem;
}

namespace themes {

class ParticleSystemModifierOnHit : public Component {
public:
    Ref<ParticleSystem> particleSystemToModify;  // its material takes the tint as "_BaseColor"
    float decayRate = 5;                         // shares of the way back, a second
    float idleSimulationSpeed = 1;
    float hitSimulationSpeed = 5;
    float emissionRateMultiplier = 5;
    Gradient HitColorGradient;  // a press shows its end; a release runs through it from the beginning

    void OnHitPress();
    void OnHitRelease();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override { heard.End(); }
    static void Describe(TypeBuilder<ParticleSystemModifierOnHit>& t);

private:
    void Calm(float share, float colorAt);
    Routine EaseBack();

    float originalEmissionRate = 0;
    Subscriptions heard;
};

// All tiles that share the material change at once.
class TileGlossMaterialController : public Component {
public:
    Asset<Material> tileGlossMaterial;

    void OnMoodColorChange(const app::Message& message);

    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<TileGlossMaterialController>& t);
};

}  // namespace themes
