/*
 * Ties an arrow to the vertical position of a scroll view. Enabling stores the arrow's place,
 * subscribes and starts an endless bob; each scroll event then shows or hides the arrow, and
 * disabling takes all of this back.
 */
#include "ui/navigation/widgets/lists/ScrollViewArrow.h"

#include "engine/ui/ElementTweens.h"
#include "engine/ui/ScrollView.h"

namespace navigation {

REGISTER_COMPONENT(ScrollViewArrow);

void ScrollViewArrow::Describe(TypeBuilder<ScrollViewArrow>& t) {
    t.Base<Component>();
    t.Fields<&ScrollViewArrow::arrow, &ScrollViewArrow::scrollView>();
    t.Operation<&ScrollViewArrow::SetVerticalNormalizedPosition>();
}

void ScrollViewArrow::OnEnable() {
    originPosition = arrow->AnchoredPosition();
    scrollView->OnScrolled.AddOnce(this, &ScrollViewArrow::OnScrollValueChanged);
    arrowTween = MoveAnchoredYTo(arrow, originPosition.y - 5, 0.5f).Loop(-1, Loops::BackAndForth);
    SetVerticalNormalizedPosition(1);
    // Gives the arrow its first state without relying on the line above to raise an event.
    OnScrollValueChanged({});
}

void ScrollViewArrow::OnDisable() {
    if (scrollView) scrollView->OnScrolled.Remove(this, &ScrollViewArrow::OnScrollValueChanged);
    arrowTween.Kill();
    // The bob may stop midway; left there, the next OnEnable would take the shifted place for the
    // origin.
    if (arrow) arrow->SetAnchoredPosition(originPosition);
}

void ScrollViewArrow::SetVerticalNormalizedPosition(float value) { scrollView->SetVerticalPosition(value); }

void ScrollViewArrow::OnScrollValueChanged(Vector2) {
    if (!arrow || !scrollView->Object()->IsActiveInScene() || !scrollView->content->Object()->IsActiveInScene()) return;
    // 1 is the top and 0 the bottom; the last hundredth already counts as the end.
    arrow->Object()->SetActive(scrollView->VerticalPosition() > 0.01f);
}

}  // namespace navigation
