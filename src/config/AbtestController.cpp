/*
 * Assigns a player to A/B tests and answers which option holds. RunAbSystem drops tests with
 * unknown names, then either draws a RUN test or restores the saved one, and adds the FOCUS tests;
 * the result collects in listAllAbtestModel, which the option queries search. Settings carry the
 * assignment from one start to the next, while the configuration's list decides whether a saved
 * test still runs. The joining steps append without clearing, so a second run on the same object
 * would enter tests twice.
 */
#include "config/AbtestController.h"

#include <numeric>

#include "analytics/AnalyticsHelper.h"
#include "app/Helpers.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace config {

using analytics::AnalyticsHelper;

namespace {

// These keys live in the player's stored settings: renaming the first would make known players
// count as new, and renaming the second would lose their drawn test.
constexpr const char* HasRunAbSystem = "CHECK_NEW_USER_FOR_AB_TEST";
constexpr const char* DrawnTest = "MODEL_ABTEST";
constexpr const char* WasNewForFocus = "NEWUSERFOCUS";

Shared<AbTestModel> FindTest(const AbtestController::Tests& tests, ABName name) {
    const auto found = std::ranges::find(tests, name, [](const auto& test) { return test->GetAbName(); });
    return found == tests.end() ? Shared<AbTestModel>() : *found;
}

// Weights come from remote config, and may be anything.
int SumOfWeights(const std::vector<int>& weights) {
    // Added up in 64 bits so that large weights cannot overflow. A negative total becomes 0 and
    // one above INT32_MAX is cut, to give Random::Int a usable upper bound.
    return static_cast<int>(Clamp(std::accumulate(weights.begin(), weights.end(), std::int64_t{0}), 0, INT32_MAX));
}

std::string DescribeOption(const AbTestModel& test) {
    // Unreadable option data counts as empty, so the line is still written, just without data.
    const auto options = ReadJson(test.dataJsonStr).value_or(Json());
    const auto line = Format("{0} Options: {1}", test.abName, test.focusOp);
    const auto& data = options[test.focusOp];
    return data.IsNull() ? line : line + " data:" + app::GameUtils::ToStringHide(data.ToText());
}

}  // namespace

void AbtestController::RunAbSystem(bool fetched) {
    RemoveABUndefined();
    const bool isFirst = Settings::GetInt(HasRunAbSystem, -1) == -1;
    if (isFirst) Settings::SetInt(HasRunAbSystem, 1);
    if (isFirst && !fetched)
        AnalyticsHelper::LogNormalAnalytic(Device().IsOnline() ? "fetchmissing_online" : "fetchmissing_offline");

    // Comes before the FOCUS tests because a lookup takes the first match, and so prefers the RUN
    // test if both have the same name.
    isFirst&& fetched ? DrawTest() : RestoreTest();
    JoinFocusTests(isFirst);
    // DrawTest flushes by itself just when a test was drawn; this also covers the mark of the
    // first start and that of the FOCUS tests.
    if (isFirst) Settings::Flush();

    auto line = Format("isNewUser {0} allAbtest ", isFirst);
    for (const auto& test : listAllAbtestModel) line += Format("{0} focus {1} -- ", test->abName, test->focusOp);
    DebugInfo(line);
    init = true;
}

void AbtestController::DrawTest() {
    Tests running;
    std::vector<int> weights = {0};  // the first is of those who join no test
    for (const auto& test : lAllAbTest()) {
        if (test->GetState() != AbTestState::RUN) continue;
        running.push_back(test);
        weights.push_back(test->percentUserAb);
    }
    if (running.empty()) return AnalyticsHelper::LogNormalAnalytic("Ab_test", "name", "Ab_null");
    // What the tests leave of 100 goes to players without a test: 30 and 20 leave 50, whereas 70
    // and 50 leave 0 and divide the players 70 to 50.
    weights[0] = std::max(100 - SumOfWeights(weights), 0);

    const int drawn = GetIndexRandom(weights);
    if (drawn == 0) {
        AnalyticsHelper::LogNormalAnalytic("Ab_Current");
        AnalyticsHelper::LogNormalAnalytic("Ab_Current_total");
        AnalyticsHelper::LogNormalAnalytic("Ab_test", "name", "Ab_Current");
        return DebugInfo("Ab_Current");
    }
    // Place 0 of the weights stands for no test, so place 1 belongs to running[0]. The object is
    // shared with the configuration's list, so the option chosen next is visible there too.
    const auto& test = running[drawn - 1];
    listAllAbtestModel.push_back(test);
    AbtestOptionChoosed(*test);
    if (test->GetAbName() == ABName::AB_NULL) AnalyticsHelper::LogNormalAnalytic("Ab_Current_total");
}

void AbtestController::AbtestOptionChoosed(AbTestModel& model) {
    model.focusOp = GetIndexRandom(model.percentOps);
    // Weights and event names are separate lists and may differ in length; without a matching name
    // the test is still saved.
    if (model.focusOp < std::ssize(model.eventName)) {
        const auto& event = model.eventName[model.focusOp];
        AnalyticsHelper::LogNormalAnalytic(event);
        AnalyticsHelper::LogNormalAnalytic("Ab_test", "name", event);
    } else {
        DebugInfo("eventName error");
    }
    // Saves the whole model and not just the option number, because later starts take the option's
    // data from this text as well.
    Settings::SetText(DrawnTest, WriteRecord(model));
    Settings::Flush();
}

// The saved text stays when its test has been stopped: it holds again once that runs again.
void AbtestController::RestoreTest() {
    const auto text = Settings::GetText(DrawnTest);
    if (text.empty()) return;
    const auto saved = MakeShared<AbTestModel>();
    if (!ReadRecord(text, *saved)) return DebugInfo("parse Json MODEL_ABTEST error");
    for (const auto& test : lAllAbTest()) {
        // The configuration decides whether the test still runs, but the saved model is the one
        // that joins: it has the drawn focusOp and the data from the time of the draw.
        if (test->abName != saved->abName || test->GetState() != AbTestState::RUN) continue;
        listAllAbtestModel.push_back(saved);
        DebugInfo(Format("old user update model {0} focus {1}", saved->abName, saved->focusOp));
    }
}

void AbtestController::JoinFocusTests(bool isFirst) {
    for (const auto& test : lAllAbTest()) {
        if (test->GetState() != AbTestState::FOCUS) continue;
        if (test->applyFor == "newuser") {
            // The mark is set on a first start that has such a test, and admits the player to
            // "newuser" tests on later starts. A player whose first start had none stays out, also
            // of those added later.
            if (!isFirst && Settings::GetInt(WasNewForFocus) != 1) continue;
            Settings::SetInt(WasNewForFocus, 1);
        }
        listAllAbtestModel.push_back(test);
    }
}

int AbtestController::GetIndexRandom(const std::vector<int>& weights) {
    const int drawn = Random::Int(0, SumOfWeights(weights));
    int candidate = 0;
    std::int64_t sum = 0;
    for (int i = 0; i < std::ssize(weights); ++i) {
        if (weights[i] == 101) return i;
        // The last entry whose range starts at or below the draw wins. With 50, 25, 25 the ranges
        // start at 0, 50 and 75, so a draw of 60 gives index 1. A zero weight starts where the
        // next entry does and is passed over for it; an empty list gives 0.
        if (sum <= drawn) candidate = i;
        sum += weights[i];
    }
    return candidate;
}

// ---- questions

Shared<AbTestModel> AbtestController::GetModelAb(ABName name) const { return FindTest(listAllAbtestModel, name); }

int AbtestController::GetOptionAb(ABName name) const {
    const auto test = GetModelAb(name);
    return test ? test->focusOp : -1;
}

std::string AbtestController::GetDataOptionAb(ABName name) const {
    const auto test = GetModelAb(name);
    // focusOp can come from remote or saved text, so it may point outside listData.
    if (!test || test->focusOp < 0 || test->focusOp >= std::ssize(test->listData)) return "";
    return test->listData[test->focusOp];
}

// ---- the configuration's list

AbtestController::Tests& AbtestController::lAllAbTest() {
    if (!record) record = ConfigManager::Instance()->configsFrb;
    return record->GetListAllAbtest();
}

Shared<AbTestModel> AbtestController::GetModelAbInAll(ABName name) { return FindTest(lAllAbTest(), name); }

// Erases by pointer. For an unknown name the lookup gives null, which matches no entry, so nothing
// goes. A test that the player has already joined stays in listAllAbtestModel.
void AbtestController::RemoveAb(ABName name) { std::erase(lAllAbTest(), GetModelAbInAll(name)); }

void AbtestController::RemoveABUndefined() {
    std::erase_if(lAllAbTest(), [](const auto& test) {
        const bool isUnknown = test->GetAbName() == ABName::UNDEFINED;
        if (isUnknown) DebugInfo("*AB test UNDEFINED: " + test->abName);
        return isUnknown;
    });
}

void AbtestController::LogInfo() {
    // Has to come first: it sets record, which the loop below dereferences.
    const auto& all = lAllAbTest();
    int version = -1;
    // Looks for the version whose data holds the very same object as the first test; -1 stays if
    // none does.
    for (const auto& entry : record->listAllAbtest_2019Jan2)
        if (entry && !all.empty() && std::ranges::count(entry->data, all.front())) version = entry->dataVersion;

    auto text = Format("*All AbTest Config: versionAb {0}", version);
    for (const auto& test : all) text += Format("\n--{0} state:{1}", test->abName, test->state);
    text += "\n*AB test RUN choosed:";
    for (const auto& test : listAllAbtestModel)
        if (test->GetState() == AbTestState::RUN) text += "\n" + DescribeOption(*test);
    text += "\n*AB test FOCUS:";
    for (const auto& test : listAllAbtestModel)
        if (test->GetState() == AbTestState::FOCUS)
            text += "\n" + DescribeOption(*test) + " applyFor: " + test->applyFor;
    DebugInfo(text);
}

void AbtestController::DebugInfo(std::string_view message) { app::LogV2::Log(app::LogV2Type::AB_TEST, message); }

}  // namespace config
