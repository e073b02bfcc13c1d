#include "notemode/themes/ActionPhaseBGMainGameController.h"

namespace notemode {

REGISTER_COMPONENT(ActionPhaseBGMainGameController);

void ActionPhaseBGMainGameController::Describe(TypeBuilder<ActionPhaseBGMainGameController>& t) {
    using A = ActionPhaseBGMainGameController;
    t.Base<Component>();
    t.Fields<&A::perfectImg, &A::notes, &A::noteStart>();
}

void ActionPhaseBGMainGameController::OnEnable() {
    app::MessageBus::Subscribe(app::MessageBusType::ActionPhaseBG,
                               {this, &ActionPhaseBGMainGameController::OnChangeActionPhase});
}

void ActionPhaseBGMainGameController::OnDisable() {
    app::MessageBus::Unsubscribe(app::MessageBusType::ActionPhaseBG,
                                 {this, &ActionPhaseBGMainGameController::OnChangeActionPhase});
}

}  // namespace notemode
