/*
 * Shows either the confirmed mode or a waiting state. LoadingWhenSwitchMode starts the wait, and
 * InitMode ends it with a confirmed value or, from the timer, with the old one.
 */
#include "battle/lobby/AutoStartModeController.h"

namespace battle {

void AutoStartModeController::InitMode(bool isAuto) {
    SetProgressing(false);
    m_auto = isAuto;
    enableAutoModeObj->SetActive(isAuto);
}

void AutoStartModeController::LoadingWhenSwitchMode() {
    SetProgressing(true);
    // m_auto is not touched during the wait, so it still holds the last confirmed mode.
    timeOut = After(this, 10, [this] { InitMode(m_auto); });
}

void AutoStartModeController::SetProgressing(bool on) {
    // Cancelled on each change of state; otherwise the timer of an earlier wait could end a later
    // one too soon.
    timeOut.Cancel();
    isProgressing = on;
    checkboxObj->SetActive(!on);
    loadingSwitchMode->SetActive(on);
}

void AutoStartModeController::Describe(TypeBuilder<AutoStartModeController>& t) {
    using A = AutoStartModeController;
    t.Base<Component>();
    t.Fields<&A::checkboxObj, &A::enableAutoModeObj, &A::loadingSwitchMode>();
}
REGISTER_COMPONENT(AutoStartModeController);

}  // namespace battle
