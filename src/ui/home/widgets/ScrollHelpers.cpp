/*
 * Helps scroll views and lists with a hint that follows the scroll position, a view that scrolls
 * by itself and a column that places its own children. The parts share no state; each works on the
 * objects set on it.
 */
#include "ui/home/widgets/ScrollHelpers.h"

#include "engine/base/Number.h"
#include "engine/base/Time.h"

namespace home {

REGISTER_COMPONENT(ScrollViewHint);

void ScrollViewHint::Describe(TypeBuilder<ScrollViewHint>& t) {
    t.Base<Component>();
    t.Fields<&ScrollViewHint::scroll, &ScrollViewHint::anmtor>();
}

REGISTER_COMPONENT(AutoScroll);

void AutoScroll::Describe(TypeBuilder<AutoScroll>& t) {
    t.Base<Component>();
    t.Fields<&AutoScroll::scrollView, &AutoScroll::scrollSpeed>();
}

REGISTER_COMPONENT(MyContent);

void MyContent::Describe(TypeBuilder<MyContent>& t) {
    using M = MyContent;
    t.Base<Component>();
    t.Fields<&M::padding, &M::rectContent>();
    t.Operation<&M::RefreshUI>();
}

REGISTER_COMPONENT(ContentGMShow);

void ContentGMShow::Describe(TypeBuilder<ContentGMShow>& t) {
    t.Base<Component>();
    t.Field<&ContentGMShow::content>();
    t.Operation<&ContentGMShow::InitGMSetting>();
}

void ScrollViewHint::OnScroll(Vector2 position) {
    const std::string state = position.y <= 0.1f ? "hide" : "show";
    // Fires on a change only: with "show" current, going from 0.5 to 0.3 and then 0.05 sets one
    // trigger, "hide", at the last.
    if (std::exchange(curr_state, state) != state) anmtor->SetTrigger(state);
}

void AutoScroll::OnFrame() {
    constexpr float wheelStep = 20;  // units
    const float way = scrollView->content->Height() - scrollView->View()->Height();
    // Content no taller than its view has nowhere to go, and way is the divisor below. A drag by
    // the player goes first.
    if (way <= 0 || scrollView->IsDragged()) return;
    // Dividing by way turns units into a share of the path: at speed 1 that is 1200 units a
    // second, so a way of 2400 takes two seconds. The clamp holds it at the end.
    scrollView->SetVerticalPosition(
        Clamp01(scrollView->VerticalPosition() - scrollSpeed * wheelStep * 60 * Time::Delta() / way));
}

void MyContent::RefreshUI() {
    float total = 0;
    for (const auto& child : Object()->Children()) {
        if (!child->IsActiveInScene()) continue;
        const float height = child->GetComponent<RectTransform>()->Height();
        // Half the height is taken off because the position is that of the child's middle. Two
        // children 100 high with padding 10 sit at -50 and -160, and the content becomes 220 high,
        // padding after the last included.
        child->SetLocalPosition(Vector3{child->LocalPosition().x, -total - height / 2, 0});
        total += height + static_cast<float>(padding);
    }
    if (rectContent) rectContent->SetHeight(total);
}

}  // namespace home
