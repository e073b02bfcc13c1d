/*
 * Tells the type system which fields of the two masks are data, and registers both masks as
 * components.
 */
#include "engine/ui/Mask.h"

namespace engine {

void RectMask::Describe(TypeBuilder<RectMask>& t) {
    t.Base<Component>();
    t.Fields<&RectMask::softTop, &RectMask::softRight>();
}
REGISTER_COMPONENT(RectMask);

void Mask::Describe(TypeBuilder<Mask>& t) {
    t.Base<Component>();
    t.Field<&Mask::showMaskGraphic>();
}
REGISTER_COMPONENT(Mask);

}  // namespace engine
