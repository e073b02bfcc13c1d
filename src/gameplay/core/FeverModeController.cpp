#include "gameplay/core/FeverModeController.h"

namespace gameplay {

void FeverModeController::Describe(TypeBuilder<FeverModeController>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(FeverModeController);

}  // namespace gameplay
