// Which popups of the view stack a build is meant to contain. It is for those who put a build together; the running
// game does not ask it.
#pragma once
#include "engine/scene/Assets.h"
#include "ui/navigation/InfoPrefabs.h"

namespace navigation {

class StateviewPopupInclusionSettings : public SettingsAsset {
public:
    const Dictionary<PopupID, bool>& InclusionSettings() const { return _inclusionSettings; }
    void SetInclusionStatusAll(bool isIncluded);

    static void Describe(TypeBuilder<StateviewPopupInclusionSettings>& t);

private:
    Dictionary<PopupID, bool> _inclusionSettings;
};

}  // namespace navigation
