/*
 * Shows or hides a row of toggles, at once or by a fade, and lights the first of them.
 */
#include "notemode/effects/RecordView.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Toggle.h"

namespace notemode {

REGISTER_COMPONENT(RecordView);

void RecordView::Describe(TypeBuilder<RecordView>& t) {
    t.Base<Component>();
    t.Fields<&RecordView::recordItem, &RecordView::widget>();
}

void RecordView::SetVisible(bool visible, float fadeDuration) {
    if (!widget) widget = GetComponent<CanvasGroup>();  // it may never have started
    const float alpha = visible ? 1 : 0;
    // An older fade must not go on, or its end could set the object's activity against the newer
    // call.
    fade.Kill();
    // To fade in, the object must be active from the start; to fade out, it stays active until the
    // fade completes.
    if (visible || fadeDuration <= 0) widget->Object()->SetActive(visible);
    if (fadeDuration <= 0) {
        widget->alpha = alpha;
        return;
    }
    fade = FadeTo(widget, alpha, fadeDuration).OnComplete(this, [=, this] { widget->Object()->SetActive(visible); });
}

void RecordView::ShowNumRecord(int num, bool hideInactive) const {
    if (num > std::ssize(recordItem)) return;
    for (int index = 0; const auto& mark : recordItem) {
        // For num 2 the marks 0 and 1 are lit; zero or less lights none.
        const bool isLit = index++ < num;
        mark->Object()->SetActive(isLit || !hideInactive);
        mark->Set(isLit);
    }
}

}  // namespace notemode
