/*
 * Sets the image's alpha from the scroll position, once at creation and again on each scroll: with
 * way at 150, 75 units give 0.5.
 */
#include "results/ScrolledDusk.h"

namespace results {

REGISTER_COMPONENT(ScrolledDusk);

void ScrolledDusk::Describe(TypeBuilder<ScrolledDusk>& t) {
    t.Base<Component>();
    t.Fields<&ScrolledDusk::page, &ScrolledDusk::dusk, &ScrolledDusk::way>();
}

void ScrolledDusk::OnCreate() {
    page->OnScrolled.Add(this, [this](Vector2) { Place(); });
    Place();
}

void ScrolledDusk::Place() { dusk->SetAlpha(Clamp01(page->content->AnchoredPosition().y / way)); }

}  // namespace results
