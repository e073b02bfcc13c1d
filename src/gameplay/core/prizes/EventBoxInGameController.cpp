/*
 * Flies a box from the place where it was collected and shows the number held; each flight takes a
 * BoxAnimation whose canPlay marks it as free, if there is one.
 */
#include "gameplay/core/prizes/EventBoxInGameController.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ObjectTweens.h"
#include "gameplay/effects/streak/Digits.h"
#include "player/session/GlobalService.h"

namespace gameplay {

void BoxAnimation::PlayAnm() {
    canPlay = false;
    KillTweens(Object());
    MoveLocalTo(Object(), endPosition, duration);
    ScaleTo(Object(), endScale, duration).From(startScale);
    // A box may be started again while it still flies; the old delayed call would then end the new
    // flight early.
    ending.Cancel();
    // Outlasts the default flight of 1 second by 0.2.
    ending = After(this, 1.2, &BoxAnimation::EndAnim);
}

void BoxAnimation::EndAnim() {
    canPlay = true;
    KillTweens(Object());
    // Hidden by its scale alone; the next PlayAnm grows it back to startScale.
    Object()->SetLocalScale(0);
}

void BoxAnimation::Describe(TypeBuilder<BoxAnimation>& t) {
    t.Base<Component>();
    t.Fields<&BoxAnimation::endPosition, &BoxAnimation::startScale, &BoxAnimation::endScale, &BoxAnimation::duration>();
}
REGISTER_COMPONENT(BoxAnimation);

void EventBoxInGameController::PlayAnimation(Vector3 startPos) {
    if (!listAnm.empty()) {
        const auto idle = std::ranges::find_if(listAnm, [](const auto& box) { return box->canPlay; });
        // With none free, the first box breaks off its flight and starts anew.
        const auto& box = idle == listAnm.end() ? listAnm.front() : *idle;
        box->Object()->SetPosition(startPos);
        box->PlayAnm();
    }
    showBoxCollected->Play();
    const int held = player::GlobalService::Instance()->boxEventInGame;
    text->sprite = SpriteAt(sps, held < std::ssize(sps) ? held : 1);
}

void EventBoxInGameController::Describe(TypeBuilder<EventBoxInGameController>& t) {
    using E = EventBoxInGameController;
    t.Base<Component>();
    t.Fields<&E::listAnm, &E::showBoxCollected, &E::text, &E::sps>();
    t.Operation<&E::PlayAnimation>();
}
REGISTER_COMPONENT(EventBoxInGameController);

}  // namespace gameplay
