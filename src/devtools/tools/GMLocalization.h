// The panel's screen for languages: any of the table can be chosen. It also keeps a switch and the address of a test
// table in the settings, which nothing else reads.
#pragma once
#include "devtools/Room.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"

namespace devtools {

class GMLocalization : public Component {
public:
    static constexpr auto DEFAULT_URL = "https://media.invalid/ConfigGenenal/Test_localize.txt";
    static constexpr auto PREF_DEBUG_LOCALIZATION = "PREF_DEBUG_LOCALIZATION",
                          PREF_DEBUG_LOCALIZATION_URL = "PREF_DEBUG_LOCALIZATION_URL";

    Ref<Dropdown> dropdown;
    Ref<InputField> urlLink;
    Ref<Toggle> toggle;
    Ref<Label> updateButtonLabel, hideButtonLabel;
    Ref<SceneObject> cancelButton, resetButton, content;

    void OnToggle(bool isOn);
    void OnSelectLanguage(int index);
    void OnUpdateLinkClick();
    void OnResetLinkClick();
    void OnCancelClick();
    void OnHideButtonClick();

    void OnEnable() override;
    void OnStart() override;
    static void Describe(TypeBuilder<GMLocalization>& t);

private:
    void FillLanguages();
    void SetUpdateMode(bool isOn);

    bool isInit = false;
    bool isUpdateMode = false;
};

}  // namespace devtools
