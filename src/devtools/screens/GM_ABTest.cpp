/*
 * Edits the A/B tests of the loaded config in place. OnEnable fills the name dropdown from GetData
 * and picks the first test; OnAbChange then puts the picked one in model, and the buttons and rows
 * change it through that shared pointer. The dropdown's index is used as an index into the list,
 * so both rely on the same sorted order. The screen itself stores nothing until an apply operation
 * saves the config and sets the flag that IsManualSetConfigFB reads; the reload sets that flag
 * back.
 */
#include "devtools/screens/GM_ABTest.h"

#include "app/LogV2.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/FireBaseConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigFirebase.h"
#include "devtools/GMTool.h"
#include "engine/app/LastAction.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/ui/Image.h"

namespace devtools {

using app::LogV2;

REGISTER_COMPONENT(GM_InputData);
REGISTER_COMPONENT(GM_ABTest);

namespace {

// Of the test of that name in the list that is saved.
void LogStoredFocus(const char* when, const std::string& name) {
    // Only lists of the current data version are searched. The first test of that name ends the
    // search, and without a match nothing is logged.
    for (const auto& version : config::ConfigManager::Instance()->configsFrb->listAllAbtest_2019Jan2)
        if (version && version->dataVersion == config::GameConst::AB_TEST_DATA_MODEL_VERSION)
            for (const auto& test : version->data)
                if (test && test->abName == name) return LogV2::Log(when + ToText(test->focusOp));
}

}  // namespace

void GM_InputData::Describe(TypeBuilder<GM_InputData>& t) {
    t.Base<Component>();
    t.Fields<&GM_InputData::field>();
}

void GM_InputData::Init(const std::string& text, const Handler<void(std::string)>& onChange) {
    // The old handler goes first: rows are reused for different lists, and a handler left in place
    // could write the new text into the list shown before.
    field->OnChanged.Clear();
    field->SetText(text);
    field->OnChanged.Add(onChange);
}

void GM_ABTest::Describe(TypeBuilder<GM_ABTest>& t) {
    using G = GM_ABTest;
    t.Base<Component>();
    t.Fields<&G::txtPercentUser, &G::abName, &G::state, &G::btnOps, &G::fields, &G::focusOn, &G::focusOff>();
    t.Operations<&G::OnListData_Click, &G::OnListEvent_Click, &G::OnListPercent_Click, &G::OnDataJson_Click,
                 &G::OnApply_Click, &G::OnApplyAndClear_Click, &G::OnReloadFireBase>();
}

// A key that was never set reads as -1, the same value that OnReloadFireBase stores, so both count
// as not manual.
bool GM_ABTest::IsManualSetConfigFB() { return Settings::GetInt(MANUAL_SET_CONFIG, -1) == 1; }

GM_ABTest::Tests& GM_ABTest::GetData() {
    auto& tests = config::ConfigManager::Instance()->configsFrb->GetListAllAbtest();
    // The reference makes this reorder the config's own list. The sort is stable, so tests of
    // equal name keep their order and an index from the dropdown still fits at the next call.
    std::ranges::stable_sort(tests, [](auto& a, auto& b) { return CompareForReading(a->abName, b->abName) < 0; });
    return tests;
}

void GM_ABTest::OnCreate() {
    // Options are numbered from -1, so the first button stands for -1 and the third for 1. Each
    // handler captures its own copy of op, since the variable moves on.
    for (int op = -1; const auto& button : btnOps) {
        button->Object()->GetInChildren<Label>(true)->SetText(op);
        button->OnClick.Assign(this, [this, op] { OnBtnFocusOp_Click(op); });
        ++op;
    }
}

void GM_ABTest::OnEnable() {
    state->SetOptions(Ab_State);
    state->OnChanged.Assign(this, &GM_ABTest::OnStateChange);
    RefreshAbName(GetData());
    // Loads the first test explicitly; the options of state must be there already, because Refresh
    // selects one of them.
    OnAbChange(0);
}

void GM_ABTest::RefreshAbName(const Tests& tests) {
    std::vector<std::string> abNames;
    for (const auto& test : tests) abNames.push_back(test->abName);
    abName->SetOptions(std::move(abNames));
    abName->SetQuiet(0);
    abName->OnChanged.Assign(this, &GM_ABTest::OnAbChange);
}

void GM_ABTest::OnAbChange(int index) {
    const auto& tests = GetData();
    // With an empty list the model stays what it was, at first the blank one made with the
    // component, so the other methods always have a test to work on.
    if (index < 0 || index >= std::ssize(tests)) return;
    model = tests[index];
    Refresh();
}

void GM_ABTest::OnStateChange(int index) { model->state = Ab_State.at(index); }

void GM_ABTest::Refresh() {
    RefreshOpsBtn(false);
    OnListData_Click();
    txtPercentUser->SetText(Format("{0}%", model->percentUserAb));
    const auto found = std::ranges::find(Ab_State, model->state);
    // "STOP" gives 1; a state that is not in Ab_State gives -1.
    const int index = found == Ab_State.end() ? -1 : int(found - Ab_State.begin());
    LogV2::Log(Format("index: {0}  {1}  {2}", index, model->state, model->abName));
    state->SetQuiet(index);
}

// At first the player's own option is lit, after a press the edited one.
void GM_ABTest::RefreshOpsBtn(bool wasChange) {
    const int chosen = config::AbtestController::Instance()->GetOptionAb(model->GetAbName());
    LogV2::Log(Format("chooseOp {0}", chosen));
    for (int op = -1; const auto& button : btnOps) {
        // The signed size matters: with -1 the comparison holds even for an empty list, so the
        // first button always stays. Two shares show the buttons for -1, 0 and 1.
        button->Object()->SetActive(op < std::ssize(model->percentOps));
        button->Object()->GetInChildren<Label>(true)->color =
            op == (wasChange ? model->focusOp : chosen) ? focusOn : focusOff;
        ++op;
    }
}

void GM_ABTest::OnBtnFocusOp_Click(int op) {
    // The two log lines can differ only if model is the very object that the saved list holds.
    LogStoredFocus("Before: ", model->abName);
    model->focusOp = op;
    LogStoredFocus("After: ", model->abName);
    RefreshOpsBtn(true);
}

// ---- rows

void GM_ABTest::ShowRows(const std::vector<std::string>& texts,
                         const std::function<void(int, const std::string&)>& store) {
    // Walks the fields, not the texts: with five fields and three texts, 0 to 2 are filled and 3
    // and 4 are hidden.
    for (int i = 0; i < std::ssize(fields); ++i) {
        fields[i]->Object()->SetActive(i < std::ssize(texts));
        if (i < std::ssize(texts)) fields[i]->Init(texts[i], {this, [store, i](std::string text) { store(i, text); }});
    }
}

void GM_ABTest::OnListData_Click() {
    // The lambda holds its own pointer to the test, so a row keeps writing to the test it was
    // filled from, even if model changes.
    ShowRows(model->listData, [test = model](int i, const std::string& text) { test->listData[i] = text; });
}

void GM_ABTest::OnListEvent_Click() {
    ShowRows(model->eventName, [test = model](int i, const std::string& text) { test->eventName[i] = text; });
}

void GM_ABTest::OnListPercent_Click() {
    std::vector<std::string> texts;
    for (const int share : model->percentOps) texts.push_back(ToText(share));
    ShowRows(texts, [test = model](int i, const std::string& text) {
        // Text that is no number leaves the old share: "ab" typed over 50 keeps 50.
        test->percentOps[i] = ParseInt(text).value_or(test->percentOps[i]);
    });
}

void GM_ABTest::OnDataJson_Click() {
    // There is a single row here, so the index is not needed.
    ShowRows({model->dataJsonStr}, [test = model](int, const std::string& text) { test->dataJsonStr = text; });
}

// ---- applying. A downloaded template can name these, too, so they wait until somebody has been let into the panel.

void GM_ABTest::OnApply_Click() {
    if (!GMTool::Instance()) return;
    config::FireBaseConfigManager::Instance()->GM_SaveCurrentConfig();
    GMTool::SaveInt(MANUAL_SET_CONFIG, 1);
    QuitThen(App::Leave::Save, GMTool::ClearDB);
}

void GM_ABTest::OnApplyAndClear_Click() {
    if (!GMTool::Instance()) return;
    config::FireBaseConfigManager::Instance()->GM_SaveCurrentConfig();
    // The texts are copied out before the wipe and captured by value, as the callback may run
    // after this method has returned.
    std::map<std::string, std::string> kept;
    for (const auto* key : {"CONFIG_FIREBASE_LOCAL", config::GameConst::LAST_GAME_VERSION, GMTool::FORCE_COUNTRY})
        kept[key] = Settings::GetText(key);
    GMTool::WipeAndQuit([kept] {
        // A key that read as empty is not written back.
        for (const auto& [key, text] : kept)
            if (!text.empty()) Settings::SetText(key, text);
        // Set in the callback, after the wipe, so that the flag is not wiped with the other
        // settings.
        Settings::SetInt(MANUAL_SET_CONFIG, 1);
    });
}

void GM_ABTest::OnReloadFireBase() {
    if (!GMTool::Instance()) return;
    GMTool::SaveInt(MANUAL_SET_CONFIG, -1);
    ExitGame();
}

void GM_ABTest::ExitGame() { App::Quit(); }

}  // namespace devtools
