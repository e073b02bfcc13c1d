/*
 * Picks the tutorial's settings: players in the test get those of their option, others get the
 * ones from remote config, or the defaults if it has none.
 */
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/AbTests.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Json.h"

namespace config {

ABDecadeTutorial ABDecadeTutorial::GetCurrent() {
    if (!AbtestController::IsIn(ABName::AB_TUTORIAL_DECADE)) {
        const auto& remote = ConfigManager::Instance()->configsFrb->decadeTutorial;
        return remote ? *remote : ABDecadeTutorial();
    }
    const auto text = AbtestController::Instance()->GetDataOptionAb(ABName::AB_TUTORIAL_DECADE);
    // Text that cannot be read becomes an empty Json, yet enabled is still true, since being in
    // the test alone decides that.
    const Json option = ReadJson(text).value_or(Json());
    return {.enabled = true, .url = option["url"].Text(), .urlVersion = option["urlVersion"].Int()};
}

}  // namespace config
