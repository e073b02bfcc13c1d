// Stays on a tile while it is held, and bursts again with each hit.
// Stub: it shows nothing.
#pragma once
#include "gameplay/effects/tap/ExplosionTileEffect.h"

namespace gameplay {

class LongNoteHoldIdleEffect : public ExplosionTileEffect {
public:
    void PlayAdditionalEffect() {}
    void StopAbruptly() { Object()->SetActive(false); }  // without its end
    void PlayEffect(float) override {}
};

}  // namespace gameplay
