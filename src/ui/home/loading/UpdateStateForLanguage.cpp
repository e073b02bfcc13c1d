/*
 * Sets the state when the component is enabled and again when the language changes.
 */
#include "ui/home/loading/UpdateStateForLanguage.h"

#include "engine/data/Localization.h"

namespace home {

REGISTER_COMPONENT(UpdateStateForLanguage);

void UpdateStateForLanguage::Describe(TypeBuilder<UpdateStateForLanguage>& t) {
    t.Base<Component>();
    t.Field<&UpdateStateForLanguage::state>();
}

void UpdateStateForLanguage::OnEnable() {
    UpdateState();
    Localization::OnChanged.AddOnce(this, &UpdateStateForLanguage::UpdateState);
}

void UpdateStateForLanguage::UpdateState() {
    if (!state) return;
    const auto language = Localization::Language();
    // With the states "DEFAULT" and "ja", the language "fr" is not among the names and gives
    // "DEFAULT".
    state->SetState(std::ranges::count(state->stateNames, language) ? language : "DEFAULT");
}

}  // namespace home
