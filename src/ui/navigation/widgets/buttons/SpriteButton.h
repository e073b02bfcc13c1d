// A button among the sprites of the world: it gives way under the finger. Its object needs a HitBox.
#pragma once
#include "engine/scene/Binding.h"
#include "engine/ui/PointerEvents.h"
#include "ui/navigation/Room.h"

namespace navigation {

class SpriteButton : public Component,
                     public PointerDownHandler,
                     public PointerClickHandler,
                     public PointerExitHandler {
public:
    Ref<SceneObject> objBtnScale;  // its own object where none is set
    Vector3 originScale = Vector3::One;
    Vector3 scaleAdd{-0.1f, -0.1f, 0};
    float duration = 0.2f;
    Event<> OnButtonClicked;

    void Init();  // the present scale is the one at rest

    void OnCreate() override { Init(); }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    static void Describe(TypeBuilder<SpriteButton>& t);

private:
    void Scale(Vector3 scale);
};

}  // namespace navigation
