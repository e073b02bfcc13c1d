/*
 * Shows or hides a button according to how each drag of a scroll view ended, and scrolls to the
 * top when it is pressed. The start of a drag stores the position that its end is compared with;
 * scrolling near the top hides the button in between.
 */
#include "ui/navigation/widgets/lists/BackToTopController.h"

#include "engine/ui/ScrollView.h"

namespace navigation {

REGISTER_COMPONENT(BackToTopController);

void BackToTopController::Describe(TypeBuilder<BackToTopController>& t) {
    using B = BackToTopController;
    t.Base<Component>();
    t.Fields<&B::scrollRect, &B::backToTopButton, &B::scrollToTopDuration>();
    t.Operation<&B::OnBackToTop>();
}

void BackToTopController::OnStart() {
    ShowButton(false);
    if (!scrollRect) return;
    scrollRect->OnScrolled.Add(this, &BackToTopController::OnScrolled);
    scrollRect->OnDragBegun.Add(this, &BackToTopController::OnBeginDrag);
    scrollRect->OnDragEnded.Add(this, &BackToTopController::OnEndDrag);
}

void BackToTopController::ShowButton(bool isVisible) {
    isButtonVisible = isVisible;
    if (backToTopButton) backToTopButton->SetActive(isVisible);
}

void BackToTopController::OnScrolled(Vector2 position) {
    if (position.y > 0.99f) ShowButton(false);
}

void BackToTopController::OnBeginDrag() { beginDragPosition = scrollRect->NormalizedPosition(); }

// The vertical position is 1 at the top. From 0.5 to 0.4 hides the button, from 0.5 to 0.6 shows
// it, and from 0.85 to 0.95 leaves it as it was.
void BackToTopController::OnEndDrag() {
    const float now = scrollRect->VerticalPosition();
    if (now < beginDragPosition.y)
        ShowButton(false);
    else if (now < 0.9f)
        ShowButton(true);
}

void BackToTopController::OnBackToTop() {
    if (scrollRect) scrollRect->ScrollTo({0, 1}, scrollToTopDuration);
    ShowButton(false);
}

}  // namespace navigation
