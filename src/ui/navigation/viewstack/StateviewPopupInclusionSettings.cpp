/*
 * Sets every popup already in the table to one value and describes the table as a field of the
 * asset; no popup is added to it.
 */
#include "ui/navigation/viewstack/StateviewPopupInclusionSettings.h"

namespace navigation {

void StateviewPopupInclusionSettings::SetInclusionStatusAll(bool isIncluded) {
    for (std::size_t i = 0; i < _inclusionSettings.Count(); ++i) _inclusionSettings.ValueAt(i) = isIncluded;
}

void StateviewPopupInclusionSettings::Describe(TypeBuilder<StateviewPopupInclusionSettings>& t) {
    t.Base<SettingsAsset>();
    t.Field<&StateviewPopupInclusionSettings::_inclusionSettings>();
}
REGISTER_TYPE(StateviewPopupInclusionSettings);

}  // namespace navigation
