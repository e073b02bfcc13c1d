// Covers the home while the songs are loaded anew for another game mode, and closes itself.
#pragma once
#include "engine/ui/Label.h"
#include "ui/home/Room.h"
#include "ui/navigation/viewstack/SVView.h"

namespace home {

class SwitchModePopup : public navigation::SVView {
public:
    void FilterLyk();

    void OnEnable() override;
    void OnAfterShow() override;
    void OnKeyBack() override {}
    static void Describe(TypeBuilder<SwitchModePopup>& t);

private:
    Routine Reload();

    Ref<Label> loadingTxt;
};

}  // namespace home
