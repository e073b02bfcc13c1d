// The show before a run, with what the player has reached in this song so far. The start tile can be tapped after it.
// Stub: there is no show, and OnVisualShown never comes.
#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class ActionPhaseVFXHandler : public Component {
public:
    [[clang::no_destroy]] static inline Event<> OnVisualShown;
};

}  // namespace gameplay
