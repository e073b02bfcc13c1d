// A tile was thrown: its arrow flies on.
#pragma once
#include "engine/base/Dictionary.h"
#include "gameplay/effects/tap/GamePlayTapEffect.h"
#include "gameplay/tiles/flick/SwipeDetector.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class FlickArrowsScaling;

// Begins at the flame, turned so that up is where the tile was thrown; the template moves by itself. The tile sinks on
// without it.
class SimpleFlickEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void OnLateFrame() override;
    void PlayEffect(float seconds) override { RunRoutine(CompleteAfter(seconds, false)); }
    static void Describe(TypeBuilder<SimpleFlickEffect>& t) { t.Base<GamePlayTapEffect>(); }

private:
    float heightOnScreen = 0;  // above its middle
};

// Of a tile as wide as the board, with particles for each direction.
class AllLaneFlickEffect : public GamePlayTapEffect {
public:
    void SetUp(const TapEffectSubject& subject) override;
    void PlayEffect(float) override { RunRoutine(Burst()); }
    void ResetState() override;
    static void Describe(TypeBuilder<AllLaneFlickEffect>& t);

private:
    Routine Burst();

    Dictionary<FlickDirection, Ref<ParticleSystem>> _flickEffects;
    Ref<FlickArrowsScaling> _flickArrowsScaling;
    FlickDirection _currentDirection{};
};

}  // namespace gameplay
