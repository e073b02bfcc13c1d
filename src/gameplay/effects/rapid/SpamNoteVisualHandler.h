// Lets the picture of a rapid-tap tile, which hangs on its object, grow, pop and tilt with each tap that lengthens the
// streak. Both ebb away while the tile takes taps, ever faster the longer none has come.
#pragma once
#include "engine/motion/Sequence.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileSpam;
struct OnTileHit_PointerDownArgs;

class SpamNoteVisualHandler : public Component {
public:
    void ResetScaleAndRotation();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<SpamNoteVisualHandler>& t);

private:
    void OnTileHit(const OnTileHit_PointerDownArgs& args);
    void StartScalePopSequence();
    void StopScalePopSequence() { _popupSequence.Kill(true); }
    void DecayScaleAndRotation();

    Ref<TileSpam> _tileSpam;
    Vector3 _initalScale = Vector3::One;
    Vector3 _scaleMultiplierAddOnValueChange{0.01f, 0.01f, 0.01f};  // for each step of the streak
    Vector3 _maxScaleMultiplier{2, 2, 2};
    Vector3 _rotationAddOnValueChange{0, 0, 1};  // degrees
    Vector3 _maxRotation{0, 0, 15};
    float _randomAmountPercentage = 0.2f;
    float _decayDelay = 2;  // seconds until it ebbs at full speed
    float _multiplierDecaySpeed = 1;
    float _popUpScaleMultiplier = 1.5f;
    float _popUpDuration = 0.2f;

    float _lastValue = 0;  // the streak at the last step
    float _timeSinceLastUpdate = 0;
    Vector3 _currentScaleMultiplier, _currentRotation;
    Sequence _popupSequence;
};

}  // namespace gameplay
