// Effects as large as the tile that they lie on.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/draw/Sprite.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class TileShort;

class ExplosionTileEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    virtual void SetupEffect(const OnTileHit_PointerDownArgs&) {}
    static void Describe(TypeBuilder<ExplosionTileEffect>& t);

protected:
    HitPrecision _currentHitPrecision = HitPrecision::NONE;

private:
    Asset<Sprite> _tapSprite;  // what it is drawn for: as large as a tile
    float _scaleMultiplier = 1;
};

// The lamp bursts, and its grade says how.
class ShortNoteExplosionTapEffect : public ExplosionTileEffect {
public:
    void SetupEffect(const OnTileHit_PointerDownArgs& args) override;
    void PlayEffect(float seconds) override;
    void ResetState() override;
    static void Describe(TypeBuilder<ShortNoteExplosionTapEffect>& t);

private:
    Ref<ParticleSystem> Burst() const;
    Routine Explode();

    Dictionary<HitPrecision, Ref<ParticleSystem>> _precisionBasedEffects;
    Ref<TileShort> _currentTile;
};

}  // namespace gameplay
