// Pays a run of good presses in stages.
// Stub: no scene has one, so ask before use.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/tiles/IComboProgress.h"

namespace gameplay {

class ComboManager : public Component, public IComboProgress {
public:
    float CurrentProgress() const override { return 0; }
};

}  // namespace gameplay
