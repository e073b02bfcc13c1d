/*
 * Turns an AnimType into the matching pair of virtual calls: start the movement, then ask how long
 * it takes. A subclass has to override both halves of a pair; the base moves nothing and gives 0.
 */
#include "ui/navigation/stack/SSMotion.h"

namespace navigation {

void Describe(EnumBuilder<AnimType>& e) {
    using enum AnimType;
    e.Values<NO_ANIM, SHOW, SHOW_BACK, HIDE, HIDE_BACK>();
}

void SSMotion::Describe(TypeBuilder<SSMotion>& t) { t.Base<Component>(); }

float SSMotion::Play(AnimType type) {
    switch (type) {
        case AnimType::SHOW:
            return PlayShow(), TimeShow();
        case AnimType::SHOW_BACK:
            return PlayShowBack(), TimeShowBack();
        case AnimType::HIDE:
            return PlayHide(), TimeHide();
        case AnimType::HIDE_BACK:
            return PlayHideBack(), TimeHideBack();
        case AnimType::NO_ANIM:
            break;
    }
    return 0;
}

}  // namespace navigation
