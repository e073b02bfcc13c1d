/*
 * Slides the marker bar to a tab in two steps: it stretches until it covers both places, then
 * draws in to the new one.
 */
#include "ui/navigation/widgets/buttons/ScaleAnimBar.h"

#include "engine/base/Number.h"
#include "engine/motion/Tween.h"

namespace navigation {

REGISTER_COMPONENT(ScaleAnimBar);

void ScaleAnimBar::Describe(TypeBuilder<ScaleAnimBar>& t) {
    t.Base<Component>();
    t.Fields<&ScaleAnimBar::rectTransform, &ScaleAnimBar::cacheFitWidth>();
}

void ScaleAnimBar::Init() { rectTransform->SetWidth(cacheFitWidth->Width()); }

void ScaleAnimBar::SetEnds(float left, float right) const {
    rectTransform->SetWidth(right - left);
    const auto bar = rectTransform->Object();
    // The pivot decides which point the position means: for ends 0 and 100, a pivot of 0.5 gives x
    // 50.
    bar->SetLocalPosition(Vector2{Lerp(left, right, rectTransform->Pivot().x), bar->LocalPosition().y});
}

void ScaleAnimBar::PlayAnim(Vector2 target) {
    // Starts from the bar's present edges, so a call during a slide goes on without a jump.
    const auto now = rectTransform->AreaInParent();
    const float left = now.x, right = now.x + now.width, half = cacheFitWidth->Width() / 2;
    const float newLeft = target.x - half, newRight = target.x + half;
    // For a fit width of 100, a bar from 0 to 100 and a target of 300, the new ends are 250 and
    // 350 and the stretch spans 0 to 350.
    const float wideLeft = std::min(left, newLeft), wideRight = std::max(right, newRight);
    way.Kill();
    way = Sequence(this);
    way.Append(TweenValue(this, 0, 1, TIME_EFFECT, [=, this](double share) {
                   SetEnds(Lerp(left, wideLeft, float(share)), Lerp(right, wideRight, float(share)));
               }).With(Ease::InOutQuad));
    way.Append(TweenValue(this, 0, 1, TIME_EFFECT, [=, this](double share) {
                   SetEnds(Lerp(wideLeft, newLeft, float(share)), Lerp(wideRight, newRight, float(share)));
               }).With(Ease::OutQuart));
}

}  // namespace navigation
