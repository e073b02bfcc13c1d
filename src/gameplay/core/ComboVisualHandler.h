// What is called out when a streak reaches its next stage; a theme may bring its own.
// Stub: nothing is called out.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class ComboVisualHandler : public Component {
public:
    static void Describe(TypeBuilder<ComboVisualHandler>& t) { t.Base<Component>(); }
};

}  // namespace gameplay
