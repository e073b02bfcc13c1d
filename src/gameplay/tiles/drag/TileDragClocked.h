// A dragged tile that cannot be hurried: its progress is a clock that starts with the press, and the finger only has to
// stay on the path. It is complete when the clock has run out, or when the board has carried the ring to the height of
// the press, for a finger that rests there would leave the upper end first.
#pragma once
#include "gameplay/tiles/drag/TileDragBase.h"

namespace gameplay {

class TileDragClocked : public TileDragBase {
public:
    void DoHitEffect(Vector3 position) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnUnused() override;
    static void Describe(TypeBuilder<TileDragClocked>& t) { t.Base<TileDragBase>(); }

protected:
    void UpdateRenderer(float progress) override;
    void DoUpdateHitEffect() override;
    void PlayHoldParticleSystem() override;
    float ClockFraction() const;  // 0 before the press

private:
    double _holdStartTime = 0;  // on the play clock, which stands still with the board
    float _noteDuration = 0;    // seconds
    float _originalHeight = 0;
};

}  // namespace gameplay
