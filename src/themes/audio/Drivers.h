// Things that grow taller with the music's loudness, and jump to a peak when a tile is pressed.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/core/HitPrecision.h"
#include "themes/Room.h"

namespace engine {
class SpriteRenderer;
}

namespace themes {

class SpectrumSource;

class PulseDriver : public Component {
public:
    Ref<SpectrumSource> spectrumSource;  // without one nothing moves
    float strength = 1;                  // the height that a level of 1 adds
    float maxMultiplier = 2.5f;          // of the height, at a press
    float decayRate = 5;

    void OnHit() { currentMultiplier = maxMultiplier; }
    float CurrentMultiplier() const { return currentMultiplier; }

    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<PulseDriver>& t);

protected:
    virtual bool Answers(gameplay::HitPrecision) const { return true; }
    virtual void DoLevel(float level) = 0;

private:
    float currentMultiplier = 1;
};

// By its object's scale, at every press.
class ScaleDriver : public PulseDriver {
public:
    void OnStart() override;

private:
    void DoLevel(float level) override;

    Vector3 localScale;
};

// By the drawn size of the sprite beside it, at perfect and great presses.
class SpriteRendererDriver : public PulseDriver {
public:
    void OnStart() override;

private:
    bool Answers(gameplay::HitPrecision grade) const override;
    void DoLevel(float level) override;

    Ref<SpriteRenderer> spriteRenderer;
    Vector2 baseSize;
};

}  // namespace themes
