/*
 * Draws a challenge's card and keeps it current. Init stores the kind and, for the song challenge
 * alone, looks up a controller and a timer. Refresh reads both, and runs again when the card is
 * enabled or the controller reports a start or an end. Other kinds leave both empty and get no
 * countdown.
 */
#include "events/hub/EventChallengeCard.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace events {

REGISTER_COMPONENT(EventChallengeCard);

void EventChallengeCardView::Describe(TypeBuilder<EventChallengeCardView>& t) {
    t.Base<Component>();
    t.Field<&EventChallengeCardView::CardButton>();
}

void EventChallengeCardView::OnCreate() {
    CardButton->OnClick.Add(this, [this] { OnClick.Raise(EventChallengeType); });
}

void EventChallengeCard::Describe(TypeBuilder<EventChallengeCard>& t) {
    using C = EventChallengeCard;
    t.Base<EventChallengeCardView>();
    t.Fields<&C::background, &C::look, &C::timerContainer, &C::timeText, &C::timerTitle>();
    t.InjectOptional<&C::_resolver>();
}

void EventChallengeCard::Init(events::EventChallengeType type) {
    EventChallengeCardView::Init(type);
    if (type == EventChallengeType::SongChallenge && _resolver) {
        controller = _resolver->TryResolve<IEventChallengeController>(type);
        timer = _resolver->TryResolve<IEventChallengeTimer>(type);
    }
    Refresh();
    if (!controller) return;
    controller->OnEventStart.AddOnce(this, &EventChallengeCard::Refresh);
    controller->OnEventEnd.AddOnce(this, &EventChallengeCard::Refresh);
}

void EventChallengeCard::Refresh() {
    using enum EventChallengeCardState;
    look->SetState(static_cast<int>(EventChallengeType));
    // Without a controller the state is Unlocked, so such a card is not greyed.
    const auto state = controller ? controller->GetEventCardState() : Unlocked;
    background->OwnMaterial()->SetFloat("_EffectAmount", state == TimeLocked || state == Locked ? 0.85f : 0);

    if (EventChallengeType != EventChallengeType::SongChallenge) return;
    timerContainer->SetActive(static_cast<bool>(timer));
    if (!timer) return;
    const bool isRunning = timer->GetTimeStatus() == EventTimeStatus::InProgress;
    timerTitle->SetTextKey(isRunning ? "events.ends_in" : "events.starts_in");
    // The old routine has to stop before the next one starts, or two would write to the same
    // label. An inactive card starts none; OnEnable leads back here.
    countdown.Stop();
    if (!IsActiveAndEnabled()) return;
    countdown = RunRoutine(CountDown(isRunning));
}

Routine EventChallengeCard::CountDown(bool isRunning) {
    const auto now = [this, isRunning] { return isRunning ? timer->GetDuration() : timer->GetStartDuration(); };
    // The time is asked for anew each turn, so delays do not add up. With 2.4 seconds left it
    // shows 2.4, then 1.4, and ends at 0.4; the last text stays until something else sets it.
    for (auto left = now(); left.TotalSeconds() >= 1; left = now()) {
        timeText->SetText(EventChallengeHelper::ClockText(left));
        co_await Seconds(1);
    }
}

}  // namespace events
