/*
 * Keeps a tab's flag and its two looks in step: a press selects the tab and then calls the owner's
 * action.
 */
#include "ui/navigation/widgets/buttons/Tab.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace navigation {

REGISTER_COMPONENT(Tab);

void Tab::Describe(TypeBuilder<Tab>& t) {
    t.Base<Component>();
    t.Fields<&Tab::imgBackground, &Tab::normalColor, &Tab::selectedColor, &Tab::txtName, &Tab::normalTextColor,
             &Tab::selectedTextColor, &Tab::isSelected>();
    t.Operations<&Tab::PressButton, &Tab::SetSelected>();
}

void Tab::SetUp(std::string text, Callback<> callback) {
    tabContext = std::move(text);
    selectAction = std::move(callback);
}

void Tab::PressButton() {
    SetSelected(true);
    // Called last, so the owner finds this tab already selected and may still deselect it from
    // inside the action.
    selectAction();
}

void Tab::SetSelected(bool selected) {
    isSelected = selected;
    imgBackground->sprite = selected ? selectedColor : normalColor;
    txtName->color = selected ? selectedTextColor : normalTextColor;
}

}  // namespace navigation
