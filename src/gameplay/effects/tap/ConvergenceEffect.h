// Sparks that fly to where a long tile, slide or ribbon is held, and follow that place. Let go, they stop; when the
// tile is complete they end in a burst that stays on the screen.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"

namespace engine {
class ParticleSystem;
}  // namespace engine
namespace navigation {
class SpriteAspect;
}  // namespace navigation

namespace gameplay {

class TileBase;

class ConvergenceEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void PlayEffect(float seconds) override;
    void ResetState() override;
    void StopEffect(bool immediate);  // immediate: it also completes, without its burst
    void TriggerEndEffect();

    void OnCreate() override;
    void OnLateFrame() override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<ConvergenceEffect>& t);

private:
    void FitToTile();
    void Follow();
    void LeaveTile();
    void ResetEndEffect();
    void OnTileReleased(const Ref<TileBase>& tile, Vector3 position);
    void OnTileCompleted(const Ref<TileBase>& tile);

    Ref<ParticleSystem> _convergenceParticle;  // else the first one below it
    Ref<ParticleSystem> _endEffect;
    float _yOffset = 1;
    Ref<navigation::SpriteAspect> _spriteAspect;  // else its own

    Ref<TileBase> _currentTile;  // until the end begins
    int tileIndex = 0;           // tiles are handed out again
    bool _isPlaying = false;
    bool _shouldFollowTile = false;
    bool _isPlayingEndEffect = false;
};

}  // namespace gameplay
