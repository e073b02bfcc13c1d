/*
 * Shows the challenge's welcome popup with an opening animation and a running countdown. OnEnable
 * starts the animation, and OnSet finds the timer and starts the countdown. OnDisable stops both,
 * and either button closes the popup.
 */
#include "events/challenge/SongChallengeOnBoardPopupView.h"

#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Container.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/navigation/widgets/effects/UITweener.h"

namespace events {

REGISTER_COMPONENT(SongChallengeOnBoardPopupView);

void SongChallengeOnBoardPopupView::Describe(TypeBuilder<SongChallengeOnBoardPopupView>& t) {
    using V = SongChallengeOnBoardPopupView;
    t.Base<SVView>();
    t.Fields<&V::_tweenAnimations, &V::_timerText, &V::_ctaButton, &V::_closeButton>();
}

void SongChallengeOnBoardPopupView::OnCreate() {
    for (const auto& button : {_ctaButton, _closeButton}) button->OnClick.Add(this, [this] { OnClose(); });
}

void SongChallengeOnBoardPopupView::OnEnable() {
    SVView::OnEnable();
    _openSequence = Sequence(this);
    for (const auto& part : _tweenAnimations) {
        // The parts shrink to nothing here, before the sequence has played, so a later part stays
        // hidden until its turn.
        part->Object()->SetLocalScale(0);
        _openSequence.Append(ScaleTo(part->Object(), part->to, part->duration).With(part->ease));
    }
}

void SongChallengeOnBoardPopupView::OnDisable() {
    _openSequence.Kill();
    _timerCancellationToken.Cancel();
}

void SongChallengeOnBoardPopupView::OnSet(const Value& opened) {
    const auto resolver = opened.Get<Ref<Container>>();
    const auto timer =
        resolver ? resolver->TryResolve<IEventChallengeTimer>(EventChallengeType::SongChallenge) : nullptr;
    // OnSet may come again while a countdown runs; without this, two loops would write to the same
    // label. The new source hangs on the view's life as well.
    _timerCancellationToken.Cancel();
    _timerCancellationToken = CancelSource(LifeToken());
    CountDown(timer, _timerCancellationToken.Token());
}

Task<> SongChallengeOnBoardPopupView::CountDown(Ref<IEventChallengeTimer> timer, CancelToken token) {
    // The timer is asked anew each second, so the text cannot drift from the schedule. Without a
    // timer the label goes straight to "0".
    const auto now = [&] { return timer ? timer->GetDuration() : Span(); };
    for (auto left = now(); left > Span(); left = now()) {
        _timerText->SetText(TimeText(left));
        co_await Seconds(1, token);
    }
    _timerText->SetText("0");
}

std::string SongChallengeOnBoardPopupView::TimeText(Span left) {
    // Days are tested first because Hour is just the part beyond whole days: 24 hours and 5
    // minutes has Hour 0 and must read "1d 0h 5m", not "5m 0s".
    if (left.Day() >= 1) return Format("{0}d {1}h {2}m", left.Day(), left.Hour(), left.Minute());
    if (left.Hour() == 0) return Format("{0}m {1}s", left.Minute(), left.Second());
    return Format("{0}h {1}m", left.Hour(), left.Minute());
}

}  // namespace events
