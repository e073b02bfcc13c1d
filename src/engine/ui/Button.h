// Something to tap. Who listens stands in code (OnClick) or in data (onClick); the latter run first, and
// OnClick.Clear() leaves them alone.
#pragma once
#include "engine/base/Static.h"
#include "engine/ui/Control.h"

namespace engine {

class Button : public Control, public PointerClickHandler {
public:
    Event<> OnClick;
    std::vector<Binding> onClick;

    // Any button, by a finger; just before it does what it does.
    static inline Static<Event<const PointerEvent&>> OnTapped;

    // As if it had been tapped, for scripts and the back key; nothing happens while it is off.
    void Click();

    void OnPointerClick(const PointerEvent& event) override;
    static void Describe(TypeBuilder<Button>& t);
};

}  // namespace engine
