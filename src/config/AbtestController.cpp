#include "config/AbtestController.h"

namespace config {

namespace {
Shared<AbTestModel> Find(const std::vector<Shared<AbTestModel>>& tests, ABName name) {
    const auto found = std::ranges::find(tests, name, [](const auto& test) { return test->GetAbName(); });
    return found == tests.end() ? Shared<AbTestModel>() : *found;
}
}  // namespace

void AbtestController::RunAbSystem(bool) { init = true; }

Shared<AbTestModel> AbtestController::GetModelAb(ABName name) const { return Find(listAllAbtestModel, name); }

Shared<AbTestModel> AbtestController::GetModelAbInAll(ABName name) const { return Find(lAllAbTest, name); }

int AbtestController::GetOptionAb(ABName name) const {
    const auto test = GetModelAb(name);
    return test ? test->focusOp : -1;
}

std::string AbtestController::GetDataOptionAb(ABName name) const {
    const auto test = GetModelAb(name);
    if (!test || test->focusOp < 0 || test->focusOp >= static_cast<int>(test->listData.size())) return "";
    return test->listData[test->focusOp];
}

void AbtestController::RemoveAb(ABName name) { std::erase(lAllAbTest, GetModelAbInAll(name)); }

}  // namespace config
