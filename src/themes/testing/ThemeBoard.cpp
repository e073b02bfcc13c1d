/*
 * Registers an A/B test with the shared controller by appending a model; a repeated name adds a
 * second entry.
 */
#include "themes/testing/ThemeBoard.h"

#include "config/AbtestController.h"

namespace themes {

void ThemeBoard::JoinTest(const std::string& name, const std::string& data) {
    const auto test = MakeShared<config::AbTestModel>();
    test->abName = name;
    test->listData = {data};
    config::AbtestController::Instance()->listAllAbtestModel.push_back(test);
}

}  // namespace themes
