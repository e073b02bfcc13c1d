/*
 * A tap tells the listeners of all buttons first, then runs Click.
 */
#include "engine/ui/Button.h"

namespace engine {

void Button::Click() {
    if (!IsInteractable()) return;
    // A handler may end this button; self is then empty, and its members must not be touched.
    const Ref<Button> self(this);
    RunAll(onClick, self);
    if (self) OnClick.Raise();
}

void Button::OnPointerClick(const PointerEvent& event) {
    const Ref<Button> self(this);
    if (IsInteractable()) OnTapped->Raise(event);
    if (self) Click();
}

void Button::Describe(TypeBuilder<Button>& t) {
    t.Base<Control>();
    t.Field<&Button::onClick>();
    t.Operation<&Button::Click>();
}
REGISTER_COMPONENT(Button);

}  // namespace engine
