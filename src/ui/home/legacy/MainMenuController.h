// The bars of the oldest menu.
// Stub: there is no such menu yet; this is what its greeting needs of it.
#pragma once
#include "engine/motion/Animator.h"
#include "ui/home/Room.h"

namespace home {

class MainMenuController : public Component {
public:
    Ref<Animator> menuAnimator;
};

}  // namespace home
