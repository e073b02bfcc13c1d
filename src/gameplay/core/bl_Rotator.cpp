/*
 * Describes the rotator's direction and speed as fields and registers the component.
 */
#include "gameplay/core/bl_Rotator.h"

namespace gameplay {

void bl_Rotator::Describe(TypeBuilder<bl_Rotator>& t) {
    t.Base<Component>();
    t.Fields<&bl_Rotator::Direction, &bl_Rotator::Speed>();
}
REGISTER_COMPONENT(bl_Rotator);

}  // namespace gameplay
