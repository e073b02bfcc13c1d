// The rapid-tap tile. It spans the board, stops at the line and takes taps until its note is over, each of them a hit;
// then it bursts, and counts as hit however few they were. While it stands it hangs on the camera, and comes back
// under the board when it bursts, when the run is lost, and when it returns to its pool.
#pragma once
#include "engine/motion/Tween.h"
#include "gameplay/effects/TapEffects.h"
#include "gameplay/tiles/TileBase.h"

namespace engine {
class ParticleSystem;
}
namespace app {
class SignalBus;
struct ReplaySignal;
}  // namespace app

namespace gameplay {

class TileSpam : public TileBase {
public:
    enum class VisualVariantType : int { Default = 0, Fire = 1, ZOD = 2 };
    static constexpr int MINIMUM_REQUIRED_TAP = 0;

    VisualVariantType VisualVariant() const { return _visualVariant; }
    bool IsInTapPhase() const { return _isInTapPhase; }
    // While the hit of its first tap is told: the star bar takes only that one.
    bool ShouldBeCountedForProgress() const { return _currentTapCount == 0; }
    int TapsLeft() const { return std::max(_maxTapCount - _currentTapCount, 0); }
    float TapInterval() const;  // real seconds between the taps that it asks for

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void Setup(const Shared<NoteData>& note, float x, float y, float sizeX, float sizeY, float speed, float scale,
               const Ref<SceneObject>& syncLine, int index, float manualContentSpeed) override;
    void SetSize(float sizeX, float sizeY) override;
    void SetBoxSize(float, float, float) override {}
    void UpdateLanePos(int, float) override {}
    void Hit(Vector3 position) override;
    float GetYTop() const override;
    void OnUnused() override;
    static void Describe(TypeBuilder<TileSpam>& t);

private:
    void TryTriggerIdleVFX();
    void StopIdleVFX();
    void EnterTapPhase();
    void LeaveTapPhase();
    void Lift(int orders);
    Routine TriggerAutoTap();
    void TrackTapCount();
    void CheckLifeTime();
    void TriggerFinalHitEffect();
    Routine TryKillingTile();
    void OnLose(const Tile& loseTile);
    void OnContinue();
    void OnReplay(const app::ReplaySignal& signal);

    VisualVariantType _visualVariant = VisualVariantType::Default;
    Ref<WorldText> _tapCountText;
    Ref<SceneObject> _mainVisualGameObject;
    Ref<ParticleSystem> _idleVFX, _onTapVFX, _finalExplosionVFX;
    MoodChangeTapAudioData _tapSFX, _explosionSFX;
    float _scaleX = 4;  // in lanes
    float _autoTapIntervalMultiplier = 1;
    int _noteTimeUnitCutoffCount = 1;  // by which it ends before its note does
    Ref<app::SignalBus> _signalBus;

    int _maxTapCount = 0, _currentTapCount = 0;
    float _maxDuration = 0, _currentElapsedTime = 0;  // seconds of the song
    bool _isInTapPhase = false, _isDurationExpired = false;
    Ref<SceneObject> board;  // its parent, while it hangs on the camera
    Tween _idleTween;
    Subscriptions subscriptions;
};
void Describe(EnumBuilder<TileSpam::VisualVariantType>& e);

}  // namespace gameplay
