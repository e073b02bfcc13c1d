// How the panels of the older menus slide, and what all of them know of it.
// Stub: panels jump to their place.
#pragma once
#include "app/Singletons.h"
#include "ui/navigation/MergeSceneType.h"

namespace navigation {

// The tab or overlay in front, and whether it has arrived.
class StateSwichAnimControl : public app::plain::Singleton<StateSwichAnimControl> {
public:
    bool docRunning = false;    // something slides up or down
    bool ngangRunning = false;  // or sideways
    bool activeInScene = true;

    static inline Static<MergeSceneType> curent;
    static inline Static<MergeSceneType> before;
    static void SetCurrentSceneSwitchActive(MergeSceneType type) {
        if (type != *curent) *before = std::exchange(*curent, type);
    }
};

class AnimSwichTabControll : public Component {
public:
    MergeSceneType tabtype = MergeSceneType::NONE;
    bool activeInScene = false;

    // To this local x, 0 being in view; SwichAnim leaves to the left, SwichAnimRight to the right.
    void SwichAnim(float xNext, const Ref<SceneObject>& tranParent) { Jump(xNext, tranParent); }
    void SwichAnimRight(float xNext, const Ref<SceneObject>& tranParent) { Jump(xNext, tranParent); }

    static void Describe(TypeBuilder<AnimSwichTabControll>& t);

private:
    void Jump(float x, const Ref<SceneObject>& panel);
};

}  // namespace navigation
