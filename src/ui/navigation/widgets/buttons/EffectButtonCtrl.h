// Gives way a little under the finger. For things of the world; controls of screens do it by themselves.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/PointerEvents.h"
#include "ui/navigation/Room.h"

namespace navigation {

class EffectButtonCtrl : public Component, public PointerDownHandler, public PointerUpHandler {
public:
    static constexpr float PressedScale = 0.95f;
    static constexpr float Duration = 0.1f;  // seconds, each way

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDisable() override;
    static void Describe(TypeBuilder<EffectButtonCtrl>& t);

private:
    std::optional<Vector3> restScale;  // while it is pressed or on its way back
    Tween motion;
};

}  // namespace navigation
