// The controller on the root of every screen and popup that is a scene of its own. The scene stack calls its hooks;
// a screen overrides those that it needs.
#pragma once
#include "engine/base/Value.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Camera;
}

namespace navigation {

// Which music a scene wants: none, that of the scene below, its own, or what it plays itself.
enum class Bgm : int { NONE = 0, SAME = 1, PLAY = 2, CUSTOM = 3 };
void Describe(EnumBuilder<Bgm>& e);

class SSController : public Component {
public:
    using Listener = Callback<Ref<SSController>>;

    // Each is called once, when the scene next appears or goes.
    Listener OnActive;
    Listener OnDeactive;

    Bgm BgmType = Bgm::NONE;
    std::string BgmName;
    std::string CurrentBgm;  // what played when the scene was shown
    bool IsCache = true;     // stays loaded, hidden, once it is closed
    bool shouldChangeCanvasOrder = true;
    bool IsStarted = false;
    Vector3 DefaultPosition;
    Ref<Camera> OverrideCamera;  // gets OverrideDepth, whatever the layer
    int OverrideDepth = 0;

    virtual void OnStartWithoutSceneManager() {}  // it is shown on its own, to look at it
    virtual void OnEnableFS() {}                  // each time it is enabled, once it has started
    virtual void OnSet(const Value&) {}           // what the scene was opened with
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnFocus(bool) {}  // front-most, or no longer
    virtual void OnKeyBack();
    virtual void OnClose();
    virtual void OnBackScene();

    void OnStart() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<SSController>& t);
};

}  // namespace navigation
