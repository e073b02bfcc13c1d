// Stays on a long tile while it is held, in the colour of its grade, and bursts again with each further hit. Meanwhile
// the tile's own signs of being held are hidden, and a mask in the template cuts its pictures. It never completes: it
// is free again when it has hidden itself.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/effects/tap/ExplosionTileEffect.h"

namespace engine {
class ParticleSystem;
class SpriteRenderer;
}  // namespace engine

namespace gameplay {

class TileLong;

// What is shown for one grade.
class LongNoteHoldEffectContainer : public Component {
public:
    void SetActive(bool on);
    void PlayIdleEffect();
    void PlayAdditionalEffect();
    void StopEffects();
    void StopAbruptly();
    static Routine StoppingSequence(Ref<LongNoteHoldEffectContainer> container);  // with the burst at its end
    static void Describe(TypeBuilder<LongNoteHoldEffectContainer>& t);

private:
    Ref<ParticleSystem> _idleEffect, _onStreakEffect, _endEffect;
};

class LongNoteHoldIdleEffect : public ExplosionTileEffect {
public:
    void SetupEffect(const OnTileHit_PointerDownArgs& args) override;
    void PlayEffect(float seconds) override;
    void PlayAdditionalEffect();
    void StopAbruptly();         // without its end
    void ResetState() override;  // with it

    void OnDestroy() override { RestoreTile(); }
    static void Describe(TypeBuilder<LongNoteHoldIdleEffect>& t);

private:
    Ref<LongNoteHoldEffectContainer> Shown() const;
    void PrepareTile();
    void RestoreTile();
    static Routine End(Ref<LongNoteHoldIdleEffect> effect);

    Dictionary<HitPrecision, Ref<LongNoteHoldEffectContainer>> _precisionBasedEffects;
    Ref<TileLong> _currentTile;
    bool _isStopped = false;
    // Of the tile, to be put back.
    std::vector<Ref<SpriteRenderer>> masked;
    std::vector<Ref<SceneObject>> hidden;
};

}  // namespace gameplay
