// "+N" with a picture or a burst of sparks: slides in when a streak reaches a stage, stays a moment and leaves.
// Its object has the picture's renderer, and a WorldText somewhere below it.
#pragma once
#include "engine/draw/Sprite.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
class WorldText;
}  // namespace engine

namespace gameplay {

class CallOutText : public Component {
public:
    void SetAlpha(float alpha);
    // A bonus of 0 is not written.
    void SetCombo(const Asset<Sprite>& sprite, int bonusPoint);
    void SetComboParticle(const Ref<ParticleSystem>& particle, int bonusPoint);
    void PlayAnimation();  // from its beginning

    void OnCreate() override;
    void OnEnable() override { SetAlpha(0); }
    static void Describe(TypeBuilder<CallOutText>& t);

private:
    void SetBonus(int bonusPoint);
    Routine FadeInAndOut();
    Routine Fade(float from, float to, float duration);

    Vector3 startPos{5, 0, 0};
    Vector3 endPos{-2, 0, 0};
    float effectDuration = 1;  // seconds

    Ref<WorldText> _countComboText;
    Ref<SpriteRenderer> _spriteRenderer;
    Ref<ParticleSystem> currentActiveParticle;
    RoutineHandle fadeRoutine;
    Sequence moveSeq;
};

}  // namespace gameplay
