// What buttons, toggles and sliders have in common: they can be switched off, and give way a little under the finger.
#pragma once
#include "engine/scene/Binding.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

class Control : public Component {
public:
    bool interactable = true;
    // How large it is drawn while it is pressed; 1 for no change. Nothing but the drawing changes.
    float pressedScale = 0.96f;

    // Also asks the groups around it.
    bool IsInteractable() const;
    static void Describe(TypeBuilder<Control>& t);

private:
    friend class CanvasTree;
    float shownScale = 1;
};

}  // namespace engine
