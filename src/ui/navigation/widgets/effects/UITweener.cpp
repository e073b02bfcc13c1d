/*
 * Drives one alpha or scale by a progress between 0 and 1. PlayTo tweens the progress linearly and
 * Show puts the ease and the range on it, so play can turn round midway without a jump.
 */
#include "ui/navigation/widgets/effects/UITweener.h"

#include "engine/ui/Canvas.h"

namespace navigation {

REGISTER_COMPONENT(UITweener);

void Describe(EnumBuilder<TweenerKind>& e) { e.Values<TweenerKind::Alpha, TweenerKind::Scale>(); }

void UITweener::Describe(TypeBuilder<UITweener>& t) {
    using T = UITweener;
    t.Base<Component>();
    t.Fields<&T::kind, &T::from, &T::to, &T::duration, &T::ease>();
    t.Operations<&T::PlayForward, &T::PlayReverse, &T::Restart, &T::ResetToBeginning>();
}

void UITweener::PlayTo(float end) {
    if (!IsEnabled()) return;
    playing.Kill();
    // The time is scaled by the way left: turning back at 0.25 with a duration of 0.4 takes 0.1 s.
    playing = TweenValue(this, progress, end, duration * std::abs(end - progress), &UITweener::Show)
                  .With(Ease::Linear)
                  .OnComplete(this, [this] { OnFinished.Raise(); });
}

void UITweener::Restart() {
    ResetToBeginning();
    PlayForward();
}

void UITweener::ResetToBeginning() {
    playing.Kill();
    Show(0);
}

void UITweener::Show(double share) {
    progress = static_cast<float>(share);
    const float value = LerpBeyond(from, to, Eased(ease, progress));
    if (kind == TweenerKind::Scale) return Object()->SetLocalScale(value);
    Object()->GetOrAddComponent<CanvasGroup>()->alpha = value;
}

}  // namespace navigation
