// How a screen or popup comes and goes. The scene stack looks for one below the scene's root, tells it which way to
// move, and waits as long as that takes, in real time. Without one a scene is simply there, or gone. It moves its own
// object about the middle of the screen: what has another place lies below that.
#pragma once
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

enum class AnimType : int {
    NO_ANIM = 0,
    SHOW = 1,       // opens
    SHOW_BACK = 2,  // is in front again, since what lay over it has gone
    HIDE = 3,       // closes
    HIDE_BACK = 4,  // another one comes over it
};
void Describe(EnumBuilder<AnimType>& e);

class SSMotion : public Component {
public:
    AnimType m_State = AnimType::NO_ANIM;

    // As it has to look when this animation begins; NO_ANIM: as it looks at rest.
    virtual void Reset(AnimType) {}

    virtual float TimeShow() { return 0; }
    virtual float TimeHide() { return 0; }
    virtual void PlayShow() {}
    virtual void PlayHide() {}
    virtual float TimeShowBack() { return 0; }
    virtual float TimeHideBack() { return 0; }
    virtual void PlayShowBack() {}
    virtual void PlayHideBack() {}

    // Gives the time that it takes.
    float Play(AnimType type);

    static void Describe(TypeBuilder<SSMotion>& t);
};

}  // namespace navigation
