/*
 * Shows a long list with few row objects. Init fills the pool and keeps the binder, SetCount sets
 * the height of the parent, and both end in ShowFrom, as does scrolling; it gives the pool
 * consecutive indices from the first row on. A row's place follows from its index alone, and
 * prevIndex tells whether scrolling has changed the first row.
 */
#include "ui/navigation/widgets/lists/SimpleLoopListView.h"

#include "engine/base/Number.h"
#include "engine/scene/Scenes.h"

namespace navigation {

using SimpleLoopListItem = SimpleLoopListView::SItem;
REGISTER_COMPONENT(SimpleLoopListItem);
REGISTER_COMPONENT(SimpleLoopListView);

void SimpleLoopListView::SItem::Describe(TypeBuilder<SItem>& t) { t.Base<Component>(); }

const Ref<RectTransform>& SimpleLoopListView::SItem::rectTransform() {
    if (!rect) rect = GetComponent<RectTransform>();
    return rect;
}

void SimpleLoopListView::SItem::Init(int index, float itemHeight) {
    Index = index;
    rectTransform()->SetAnchoredPosition({rectTransform()->AnchoredPosition().x, -float(index) * itemHeight});
    DoInit(index);
}

void SimpleLoopListView::Describe(TypeBuilder<SimpleLoopListView>& t) {
    using L = SimpleLoopListView;
    t.Base<Component>();
    t.Fields<&L::scrollRect, &L::viewport, &L::content, &L::itemParent, &L::itemPrefab, &L::poolObjectNumber,
             &L::itemHeight>();
}

void SimpleLoopListView::OnEnable() { scrollRect->OnScrolled.AddOnce(this, &SimpleLoopListView::OnScrolled); }

void SimpleLoopListView::OnDisable() {
    if (scrollRect) scrollRect->OnScrolled.Remove(this, &SimpleLoopListView::OnScrolled);
}

void SimpleLoopListView::Init(int itemCount, Binder onGetItemByIndex) {
    OnGetItemByIndex = std::move(onGetItemByIndex);
    // The pool only grows: a second Init uses the same rows again.
    while (int(poolObjects.size()) < poolObjectNumber)
        poolObjects.push_back(Instantiate(itemPrefab, itemParent->Object())->GetComponent<SItem>());
    // Has to come before SetCount, which shows the rows from here on.
    prevIndex = 0;
    SetCount(itemCount);
    scrollRect->StopMovement();
    scrollRect->SetVerticalPosition(1);
}

void SimpleLoopListView::SetCount(int itemCount) {
    totalItem = itemCount;
    itemParent->SetHeight(itemHeight * float(itemCount));
    ShowFrom(prevIndex);
}

void SimpleLoopListView::OnScrolled(Vector2) {
    // One row above the view stays bound.
    const int first = std::max(0, ToInt((content->AnchoredPosition().y - itemHeight) / itemHeight));
    // With rows of 150, an offset of 299 still gives 0 and 300 gives 1, so rows are bound again
    // once per row height and not at each event.
    if (first != prevIndex) ShowFrom(first);
}

void SimpleLoopListView::ShowFrom(int first) {
    prevIndex = first;
    for (int index = first; const auto& row : poolObjects) {
        row->Object()->SetActive(index < totalItem);
        if (index >= totalItem) continue;
        // Runs before Init, so the binder still finds the row's former Index and place, while
        // DoInit already finds what the binder has set.
        OnGetItemByIndex(index, row);
        row->Init(index++, itemHeight);
    }
}

}  // namespace navigation
