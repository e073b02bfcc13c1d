#pragma once
#include "engine/motion/After.h"
#include "themes/core/ThemeController.h"

namespace themes {

// Plays a clip again and again, after pauses of random length in real time.
class ThemeWithLoop : public ThemeController {
protected:
    void PlayAtRandom(const Ref<ClipPlayer>& clip, float shortest, float longest);  // in place of the loop before

private:
    DelayedCall next;
};

}  // namespace themes
