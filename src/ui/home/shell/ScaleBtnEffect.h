// A button that swells a little while a finger is on it.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/PointerEvents.h"
#include "ui/home/Room.h"

namespace home {

class ScaleBtnEffect : public Component,
                       public PointerDownHandler,
                       public PointerUpHandler,
                       public PointerEnterHandler,
                       public PointerExitHandler {
public:
    Ref<SceneObject> objBtnScale;  // what swells; none: its own object

    void OnStart() override;
    void OnPointerDown(const PointerEvent&) override { Swell(0.05f); }
    void OnPointerEnter(const PointerEvent&) override { Swell(0.05f); }
    void OnPointerUp(const PointerEvent&) override { Swell(0); }
    void OnPointerExit(const PointerEvent&) override { Swell(0); }
    static void Describe(TypeBuilder<ScaleBtnEffect>& t);

private:
    void Swell(float by);

    Vector3 currentScale = Vector3::One;  // at rest
    Tween swelling;
};

}  // namespace home
