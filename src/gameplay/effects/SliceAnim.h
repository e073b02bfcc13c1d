// A background that changes in a wave, slice by slice, from one phase of the song to the next.
// Stub: it keeps the phase and shows nothing.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class SliceAnim : public Component {
public:
    int phaseBkup = -1;  // to come back to after fever
    int curPhase = -1;

    void Init() { bInitialized = true; }
    void RunPhase(int indexPhase) { phaseBkup = curPhase = indexPhase; }
    void RunBgFeverMode(bool) {}
    bool Initialized() const { return bInitialized; }

private:
    bool bInitialized = false;
};

}  // namespace gameplay
