// What lies over everything while the player has to wait. Several may ask for it at once: each showing has a time-out
// of its own, and the overlay goes with the last of them.
#pragma once
#include "engine/motion/After.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace navigation {

// On the root of the overlay's scene: its two looks.
class LoadingSceneState : public Component {
public:
    Ref<SceneObject> circleLoading;
    Ref<SceneObject> blurBG;
    Ref<SceneObject> lockBG;  // only keeps fingers away

    void SetLocked(bool isLocked);
    static void Describe(TypeBuilder<LoadingSceneState>& t);
};

class LoadingOverlay : public Tracked {
public:
    // May come late, or never: waiting and time-outs work without it.
    void SetRoot(const Ref<SceneObject>& root);
    const Ref<SceneObject>& Root() const { return root; }

    // 0: no time-out. The callback comes after this showing has gone.
    void Show(float timeOut, const Callback<>& onTimeOut, bool isLocked);
    void Hide(bool all);  // the newest showing
    bool IsShown() const { return !showings.empty(); }
    Callback<> onGone;

private:
    struct Showing {
        int number = 0;
        DelayedCall timeOut;
        bool isLocked = false;
    };
    void TimeOut(int number, const Callback<>& callback);
    void Refresh();

    Ref<SceneObject> root;
    std::vector<Showing> showings;
    int lastNumber = 0;
};

}  // namespace navigation
