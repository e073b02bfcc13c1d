// The bars of a menu, which slide out of sight and back. Each knows two places, marked by other objects: the one where
// it is shown, and the one where it is hidden.
#pragma once
#include "engine/motion/After.h"
#include "engine/scene/Component.h"
#include "ui/home/Room.h"

namespace home {

// One bar. What it was last asked for holds, whatever it is doing.
class MenuAnimItem : public Component {
public:
    Ref<SceneObject> animIn;
    Ref<SceneObject> animOut;

    // To the height that the place has in the world; at once while the bar is not to be seen.
    void SetActive(bool active);
    // To the height under its parent: in more quickly than out.
    void SetActiveLocal(bool isActive);

    static void Describe(TypeBuilder<MenuAnimItem>& t);

private:
    template <class F>
    void Slide(F move);

    DelayedCall coming;
};

class AnimMenuControll : public Component {
public:
    Ref<MenuAnimItem> top;
    Ref<MenuAnimItem> bot;

    void SetTop(bool active);
    void SetBot(bool active);

    static void Describe(TypeBuilder<AnimMenuControll>& t);
};

}  // namespace home
