// The panel's screen on which the A/B tests of the remote config are edited by hand. Edits last for the run; applied,
// they are what every later start uses in place of a fetch, until the reload.
#pragma once
#include "config/remote/AbTests.h"
#include "devtools/Room.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"

namespace devtools {

// One row of a list.
class GM_InputData : public Component {
public:
    Ref<InputField> field;

    void Init(const std::string& text, const Handler<void(std::string)>& onChange);

    static void Describe(TypeBuilder<GM_InputData>& t);
};

class GM_ABTest : public Component {
public:
    using Tests = std::vector<Shared<config::AbTestModel>>;
    static constexpr const char* MANUAL_SET_CONFIG = "Manual_set_config_ab_test";
    static inline const std::vector<std::string> Ab_State = {"FOCUS", "STOP", "RUN"};

    Ref<Label> txtPercentUser;
    Ref<Dropdown> abName, state;
    std::vector<Ref<Button>> btnOps;  // the first is "no option"
    std::vector<Ref<GM_InputData>> fields;
    Color focusOn, focusOff;

    static bool IsManualSetConfigFB();
    static Tests& GetData();  // the record's own list, sorted by name

    void OnAbChange(int index);
    void OnStateChange(int index);
    void OnBtnFocusOp_Click(int op);
    void OnListData_Click();
    void OnListEvent_Click();
    void OnListPercent_Click();
    void OnDataJson_Click();

    // Each ends the game.
    void OnApply_Click();
    void OnApplyAndClear_Click();  // as a new player
    void OnReloadFireBase();
    void ExitGame();

    void OnCreate() override;
    void OnEnable() override;
    static void Describe(TypeBuilder<GM_ABTest>& t);

private:
    void RefreshAbName(const Tests& tests);
    void Refresh();
    void RefreshOpsBtn(bool wasChange);
    void ShowRows(const std::vector<std::string>& texts, const std::function<void(int, const std::string&)>& store);

    Shared<config::AbTestModel> model = MakeShared<config::AbTestModel>();  // the one that is shown
};

}  // namespace devtools
