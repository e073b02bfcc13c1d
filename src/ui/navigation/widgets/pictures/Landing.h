// How what a player has earned arrives: a little larger than it is, and with a ring of light that opens around it.
#pragma once
#include "engine/scene/SceneObject.h"
#include "ui/navigation/Room.h"

namespace navigation {

// The ring, if there is one, is a part of a screen like parts/star_ring, of which a copy is used up.
void Land(const Ref<SceneObject>& part, const Ref<Component>& ring = nullptr);

}  // namespace navigation
