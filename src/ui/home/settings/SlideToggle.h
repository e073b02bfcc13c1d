// The look of a switch: a knob that slides from one end to the other.
#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"
#include "ui/home/Room.h"

namespace home {

class SlideToggle : public Component {
public:
    void SetState(bool on);
    bool IsOn() const { return isOn; }

    void OnCreate() override { SetState(isOn); }
    static void Describe(TypeBuilder<SlideToggle>& t);

private:
    void MoveToggle() const;

    bool isOn = false;
    Ref<SceneObject> BGOn;
    Ref<RectTransform> handle;
};

}  // namespace home
