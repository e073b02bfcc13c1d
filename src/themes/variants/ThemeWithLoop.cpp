/*
 * Each delayed call plays the clip and then books its successor in next, so a null clip or a new
 * call ends the old loop.
 */
#include "themes/variants/ThemeWithLoop.h"

#include "engine/base/Random.h"
#include "engine/motion/ClipPlayer.h"

namespace themes {

void ThemeWithLoop::PlayAtRandom(const Ref<ClipPlayer>& clip, float shortest, float longest) {
    next.Cancel();
    if (!clip) return;
    next = AfterReal(this, Random::Float(shortest, longest), [=, this] {
        if (clip) clip->Play();
        PlayAtRandom(clip, shortest, longest);
    });
}

}  // namespace themes
