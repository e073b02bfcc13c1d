/*
 * Adapts places and scales to ScreenFactor or to the screen's size. Two components compare the
 * factor in every frame and apply just the change; the others adapt once on creation or whenever
 * they are enabled.
 */
#include "notemode/effects/ScreenFitting.h"

#include "engine/draw/Screen.h"
#include "notemode/board/Surroundings.h"

namespace notemode {

REGISTER_COMPONENT(StretchLikeLanes);
REGISTER_COMPONENT(HangFromTop);
REGISTER_COMPONENT(MoveYByScreenRatio);
REGISTER_COMPONENT(ScaleBGByScreenRatio);
REGISTER_COMPONENT(AutoScaleEffectWithScreenSize);

namespace {

void Lift(const Ref<SceneObject>& object, float by) {
    object->SetLocalPosition(object->LocalPosition() + Vector3{0, by, 0});
}

}  // namespace

void StretchLikeLanes::OnFrame() {
    const float before = std::exchange(factor, CantivoGameplayData::ScreenFactor());
    // The quotient replaces the old factor instead of adding to it: from 1 to 1.2 and then to 0.9
    // the scale ends at 0.9 times its first value.
    if (factor != before) SetScaleY(Object(), Object()->LocalScale().y * factor / before);
}

void HangFromTop::OnFrame() {
    const float before = std::exchange(factor, CantivoGameplayData::ScreenFactor());
    // The factor starts at 0, so the first call lifts by the whole half height, 1200 for 1.25. A
    // later change to 1 lowers it by 240.
    if (factor != before) Lift(Object(), 960 * (factor - before));
}

void MoveYByScreenRatio::OnCreate() {
    // A factor of 0.8 moves the object down by 125.
    if (const float factor = CantivoGameplayData::ScreenFactor(); factor < 0.99f) Lift(Object(), -100 / factor);
}

void ScaleBGByScreenRatio::Describe(TypeBuilder<ScaleBGByScreenRatio>& t) {
    t.Base<Component>();
    t.Fields<&ScaleBGByScreenRatio::width, &ScaleBGByScreenRatio::origin>();
}

void ScaleBGByScreenRatio::OnEnable() {
    const int shownHeight = width * Screen::Height() / Screen::Width();
    // Starting from origin keeps repeated enabling from adding up the shift. On 1080 by 2400 the
    // default width gives a shift of about -2428.
    Object()->SetLocalPosition(origin);
    Lift(Object(), (float(width) * 16 / 9 - float(shownHeight)) / 2);
}

void AutoScaleEffectWithScreenSize::Describe(TypeBuilder<AutoScaleEffectWithScreenSize>& t) {
    using A = AutoScaleEffectWithScreenSize;
    t.Base<Component>();
    t.Fields<&A::scaleX, &A::scaleZ, &A::zFlowX>();
}

void AutoScaleEffectWithScreenSize::OnCreate() {
    const float factor = CantivoGameplayData::ScreenFactor();
    auto scale = Object()->LocalScale();
    if (scaleX) scale.x /= factor;
    // scaleZ wins over zFlowX, and zFlowX copies x after its division: at a factor of 1.25 an x of
    // 100 becomes 80, and z too.
    scale.z = scaleZ ? scale.z * factor : zFlowX ? scale.x : scale.z;
    Object()->SetLocalScale(scale);
}

}  // namespace notemode
