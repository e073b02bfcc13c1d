// Lets a held tile dissolve at the finger.
// A face: tiles keep their shape.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace gameplay {

class TileDissolveEffectHandler : public Component {};

}  // namespace gameplay
