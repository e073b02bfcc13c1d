/*
 * Gives a sprite a gradient material of its own and passes on its alpha and filled share; until
 * SetupMaterial has found a sprite, both setters do nothing.
 */
#include "gameplay/tiles/long/AlphaGradient.h"

#include "engine/draw/SpriteRenderer.h"

namespace gameplay {

void AlphaGradient::SetupMaterial() {
    if (!spriteRenderer) spriteRenderer = GetComponent<SpriteRenderer>();
    // Further calls keep the material, and with it the values set so far.
    if (material || !spriteRenderer) return;
    material = spriteRenderer->material = Material::Make("Custom/AlphaGradient");
    SetAlpha(0.2f);
}

void AlphaGradient::SetAlpha(float alpha) {
    if (material) material->SetFloat(ALPHA_VAL, alpha);
}

void AlphaGradient::SetPercentage(float percentage) {
    if (material) material->SetFloat(PERCENT_VAL, percentage);
}

void AlphaGradient::Describe(TypeBuilder<AlphaGradient>& t) {
    t.Base<Component>();
    t.Fields<&AlphaGradient::spriteRenderer>();
}
REGISTER_COMPONENT(AlphaGradient);

}  // namespace gameplay
