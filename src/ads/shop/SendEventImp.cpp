/*
 * Checks the item's corner against the viewport on each frame until the event has gone out, then
 * rests on isSent. With ReActive, the hiding of targetReactive clears that flag and the watch
 * begins anew. Nothing is checked before setViewPort has supplied a viewport.
 */
#include "ads/shop/SendEventImp.h"

#include "analytics/AnalyticsHelper.h"

namespace ads {

void TargetReActiveAction::Describe(TypeBuilder<TargetReActiveAction>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(TargetReActiveAction);

void Describe(EnumBuilder<ResetSendType>& e) { e.Values<ResetSendType::Never, ResetSendType::ReActive>(); }

void SendEventImp::Describe(TypeBuilder<SendEventImp>& t) {
    using S = SendEventImp;
    t.Base<Component>();
    t.Fields<&S::evt, &S::param, &S::val, &S::isInorgFirstFrame, &S::resetSendEventType, &S::targetReactive,
             &S::targetRect>();
}
REGISTER_COMPONENT(SendEventImp);

void SendEventImp::initTargetReactive() {
    // OnCreate calls this, and so does the page's OnStart once it has set targetReactive.
    if (resetSendEventType != ResetSendType::ReActive || !targetReactive) return;
    targetReactive->GetOrAddComponent<TargetReActiveAction>()->OnDisableAction.AddOnce(this,
                                                                                       &SendEventImp::onResetTarget);
}

void SendEventImp::OnFrame() {
    if (isSent || !targetRect) return;
    const auto view = targetRect->Corners();
    const auto corner = GetComponent<RectTransform>()->Corners()[1];
    // The left and lower edges count as inside, the right and upper ones as outside.
    if (corner.x < view[0].x || corner.x >= view[2].x || corner.y < view[0].y || corner.y >= view[2].y) return;
    // The exchange returns the old flag, so one frame is skipped and the next passes. A reset
    // leaves this flag alone: the skip happens once in the component's life.
    if (isInorgFirstFrame && !std::exchange(isDoneInorg, true)) return;
    // Set even when evt is empty, which ends the checks for such an item too.
    isSent = true;
    if (!evt.empty()) analytics::AnalyticsHelper::LogNormalAnalytic(evt, param, val);
}

}  // namespace ads
