// The switch of a room's automatic start. It shows what the server has confirmed, and waits meanwhile; after 10 s
// without an answer it shows what it showed before.
#pragma once
#include "battle/Room.h"
#include "engine/motion/After.h"
#include "engine/scene/Component.h"

namespace battle {

class AutoStartModeController : public Component {
public:
    Ref<SceneObject> checkboxObj;
    Ref<SceneObject> enableAutoModeObj;  // the mark of "on"
    Ref<SceneObject> loadingSwitchMode;

    bool IsProgressing() const { return isProgressing; }
    void InitMode(bool isAuto);
    void LoadingWhenSwitchMode();
    static void Describe(TypeBuilder<AutoStartModeController>& t);

private:
    void SetProgressing(bool on);

    bool isProgressing = false;
    bool m_auto = true;
    DelayedCall timeOut;
};

}  // namespace battle
