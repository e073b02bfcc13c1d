// A field to search in that unfolds while it is used: its VisualState goes from the first state to the second. The
// scene binds these operations to the field and its buttons.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "ui/navigation/Room.h"

namespace engine {
class Button;
class InputField;
}  // namespace engine

namespace navigation {

class VisualState;

class SearchField : public Component {
public:
    void OnSelect();
    void OnCancel();
    void OnClear();
    void OnValueChanged(const std::string& value);

    Ref<InputField> inputField;
    Ref<VisualState> state;
    Ref<Button> buttonClear;  // seen while there is a text
    Event<std::string> onValueChanged;

    static void Describe(TypeBuilder<SearchField>& t);

private:
    void Unfold(double from, double to);

    Tween unfolding;
};

}  // namespace navigation
