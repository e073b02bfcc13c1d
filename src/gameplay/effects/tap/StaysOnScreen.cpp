/*
 * Moves its object each late frame by the change in height since cameraY was stored; OnEnable
 * stores it afresh, so time spent hidden causes no jump.
 */
#include "gameplay/effects/tap/StaysOnScreen.h"

#include "app/kit/CorHelpers.h"
#include "gameplay/core/GamePlayCore.h"

namespace gameplay {

void StaysOnScreen::OnEnable() {
    if (const auto core = GamePlayCore::Instance()) cameraY = core->trans->Position().y;
}

void StaysOnScreen::OnLateFrame() {
    const auto core = GamePlayCore::Instance();
    if (!core) return;
    const float y = core->trans->Position().y;
    // From 10 to 10.5 the object rises by 0.5.
    app::CorHelpers::AddY(Object(), y - std::exchange(cameraY, y));
}

REGISTER_COMPONENT(StaysOnScreen);

}  // namespace gameplay
