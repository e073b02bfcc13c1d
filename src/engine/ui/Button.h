// Something to tap. Who listens stands in code (OnClick) or in data (onClick); the latter run first, and
// OnClick.Clear() leaves them alone.
#pragma once
#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public PointerClickHandler {
public:
    Event<> OnClick;
    std::vector<Binding> onClick;

    // As if it had been tapped, for scripts and the back key; nothing happens while it is off.
    void Click();

    void OnPointerClick(const PointerEvent& event) override;
    static void Describe(TypeBuilder<Button>& t);
};

}  // namespace engine
