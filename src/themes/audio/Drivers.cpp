/*
 * Turns presses and loudness into height. A press sets a multiplier to its peak; each frame the
 * height becomes the base height times the multiplier plus the level, and then the multiplier
 * sinks back to 1. The drivers record their base size once in OnStart and must call the shared
 * OnStart too, since the press is subscribed to there.
 */
#include "themes/audio/Drivers.h"

#include "engine/draw/SpriteRenderer.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "themes/audio/SpectrumSource.h"

namespace themes {

void PulseDriver::OnStart() {
    gameplay::NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this,
                                                               [this](const gameplay::OnTileHit_PointerDownArgs& args) {
                                                                   if (Answers(args.Hit)) OnHit();
                                                               });
}

void PulseDriver::OnFrame() {
    constexpr float AtRest = 1.001f;  // the decay alone would never arrive
    if (spectrumSource) DoLevel(spectrumSource->Level() * strength);
    // Removes a share of what exceeds 1: from 2.5, at rate 5 and a frame of 0.02 s, 1.5 * 0.1 goes
    // and 2.35 stays. It comes after the drawing, so the first frame after a press shows the full
    // peak.
    currentMultiplier -= (currentMultiplier - 1) * decayRate * Time::Delta();
    if (currentMultiplier < AtRest) currentMultiplier = 1;
}

void PulseDriver::Describe(TypeBuilder<PulseDriver>& t) {
    t.Base<Component>();
    t.Fields<&PulseDriver::spectrumSource, &PulseDriver::strength, &PulseDriver::maxMultiplier,
             &PulseDriver::decayRate>();
    t.Operation<&PulseDriver::OnHit>();
}

void ScaleDriver::OnStart() {
    PulseDriver::OnStart();
    localScale = Object()->LocalScale();
}

void ScaleDriver::DoLevel(float level) {
    Object()->SetLocalScale({localScale.x, localScale.y * CurrentMultiplier() + level, localScale.z});
}
REGISTER_COMPONENT(ScaleDriver);

void SpriteRendererDriver::OnStart() {
    PulseDriver::OnStart();
    spriteRenderer = GetComponent<SpriteRenderer>();
    if (!spriteRenderer) return;
    baseSize =
        spriteRenderer->sprite ? spriteRenderer->sprite->Size() * Object()->LocalScale().XY() : spriteRenderer->size;
    spriteRenderer->drawMode = SpriteDrawMode::Sliced;
    spriteRenderer->size = baseSize;
}

bool SpriteRendererDriver::Answers(gameplay::HitPrecision grade) const {
    return gameplay::NoteHitPrecisionLogic::CheckIsPassStreak(grade);
}

void SpriteRendererDriver::DoLevel(float level) {
    if (spriteRenderer) spriteRenderer->size = {baseSize.x, baseSize.y * CurrentMultiplier() + level};
}
REGISTER_COMPONENT(SpriteRendererDriver);

}  // namespace themes
