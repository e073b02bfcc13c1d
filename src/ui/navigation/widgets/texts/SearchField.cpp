/*
 * Opens and closes a search field by moving its VisualState between 0 and 1, and passes each
 * change of the text on to listeners.
 */
#include "ui/navigation/widgets/texts/SearchField.h"

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace navigation {

void SearchField::Unfold(double from, double to) {
    // Stops a movement still under way, so that two tweens do not set the state at once.
    unfolding.Kill();
    unfolding = TweenValue(this, from, to, 0.1f, [this](double share) { state->SetState2(static_cast<float>(share)); });
}

void SearchField::OnSelect() {
    Unfold(0, 1);
    // The field takes the focus only when it is fully unfolded.
    unfolding.OnComplete(this, [this] { inputField->Focus(); });
}

void SearchField::OnCancel() {
    inputField->Clear();
    Unfold(1, 0);
}

void SearchField::OnClear() {
    // Unlike OnCancel(), this keeps the field open and focused for a new search.
    inputField->Clear();
    inputField->Focus();
}

void SearchField::OnValueChanged(const std::string& value) {
    onValueChanged.Raise(value);
    buttonClear->Object()->SetActive(!value.empty());
}

void SearchField::Describe(TypeBuilder<SearchField>& t) {
    using S = SearchField;
    t.Base<Component>();
    t.Fields<&S::inputField, &S::state, &S::buttonClear>();
    t.Operations<&S::OnSelect, &S::OnCancel, &S::OnClear, &S::OnValueChanged>();
}
REGISTER_COMPONENT(SearchField);

}  // namespace navigation
