/*
 * Slides a page's items sideways and scrolls its list. A move runs from Move through MoveTab,
 * which readies the layout, to Slide, which starts one tween for each item, and ends in
 * onMoveDone. There the layouts come back on, and the page is either switched off or scrolled to
 * the position that the popup holds for it. cacheIsActive carries the direction, in or out,
 * through all these steps.
 */
#include "ads/shop/TabScrollBase.h"

#include "ads/shop/SendEventImp.h"
#include "ads/shop/ShopPopup.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace ads {

namespace {

constexpr float TimeTweenItem = 0.24f, MaxDelayTweenItem = 0.15f;

void PutAt(const Ref<RectTransform>& item, float x) { item->SetAnchoredPosition({x, item->AnchoredPosition().y}); }

}  // namespace

void TabScrollBase::Describe(TypeBuilder<TabScrollBase>& t) {
    using T = TabScrollBase;
    t.Base<Component>();
    t.Fields<&T::shopPopup, &T::itemsMove, &T::verticalLayouts, &T::contentSizeFilters>();
}
REGISTER_COMPONENT(TabScrollBase);

void TabCurrenciesShop::Describe(TypeBuilder<TabCurrenciesShop>& t) { t.Base<TabScrollBase>(); }
REGISTER_COMPONENT(TabCurrenciesShop);

// Its items tell once for each showing of this page that they were seen.
void TabScrollBase::OnStart() {
    for (const auto& item : Object()->GetAllInChildren<SendEventImp>(true)) {
        item->setViewPort(GetComponent<RectTransform>());
        item->targetReactive = Object();
        // Called only now that targetReactive is set; without it the call does nothing.
        item->initTargetReactive();
    }
}

void TabScrollBase::LayoutNow() {
    for (const auto& layout : verticalLayouts) layout->GetComponent<RectTransform>()->LayoutNow();
}

void TabScrollBase::SetLayoutsEnabled(bool on) {
    for (const auto& fitter : contentSizeFilters)
        if (fitter) fitter->SetEnabled(on);
    for (const auto& layout : verticalLayouts)
        if (layout) layout->SetEnabled(on);
}

void TabScrollBase::resetItemsMovePos() {
    for (const auto& item : itemsMove) {
        // Killed first, or a running tween would carry the item away from 0 again.
        KillAllTweens(item->Object());
        PutAt(item, 0);
    }
}

void TabScrollBase::Move(bool isLeft, int curPos, bool isActive) {
    // Kept in a field because MoveTab's signature, given by ITabScroll, has no room for it.
    cacheIsActive = isActive;
    MoveTab(isLeft, curPos);
}

void TabScrollBase::MoveTab(bool isLeft, int curPos) {
    Object()->SetActive(true);
    // The order matters: the page must be active and freshly laid out before its layouts are
    // switched off. Left on, they could put the items back during the slide.
    LayoutNow();
    SetLayoutsEnabled(false);
    // An earlier slide must not reach onMoveDone, where it would act on the new cacheIsActive and
    // end this move early.
    moving.Stop();
    moving = RunRoutine(Slide(isLeft, curPos));
}

Routine TabScrollBase::Slide(bool isLeft, int curPos) {
    const float middle = Object()->Position().y;
    for (const auto& item : itemsMove) {
        // For a width of 800, curPos 1 and a move to the left, the item goes from 800 to 0; with
        // curPos 0 it goes from 0 to -800.
        const float width = item->Width(), start = static_cast<float>(Clamp(curPos, -1, 1)) * width;
        // Runs from -1, at 5 units or more above the page's middle, to 1, as far below. The delay
        // follows: 0 at the top, 0.075 seconds in the middle, 0.15 at the bottom.
        const float below = Clamp((middle - item->Object()->Position().y) / 5, -1.0f, 1.0f);
        KillAllTweens(item->Object());
        // Only a page coming in is put at its start; one going out leaves from wherever its items
        // are.
        if (cacheIsActive) PutAt(item, start);
        MoveAnchoredXTo(item, isLeft ? start - width : start + width, TimeTweenItem)
            .Delay(MaxDelayTweenItem / 2 * (1 + below));
    }
    // The longest delay plus one tween, 0.39 seconds, covers the last item.
    co_await Seconds(TimeTweenItem + MaxDelayTweenItem);
    onMoveDone();
}

void TabScrollBase::onMoveDone() {
    SetLayoutsEnabled(true);
    if (!cacheIsActive) return Object()->SetActive(false);
    // The popup may have turned to another page meanwhile, and a negative position means that none
    // is pending.
    if (shopPopup->CurTabShopType() == type() && shopPopup->CachePosScrollTabDisplay >= 0)
        scrollTo(shopPopup->CachePosScrollTabDisplay);
}

void TabScrollBase::scrollTo(float pos) {
    ScrollTo(GetComponent<ScrollView>(), {0, pos}, 0.2f).OnComplete(this, [this] {
        shopPopup->CachePosScrollTabDisplay = -1;
    });
}

bool TabScrollBase::HasMoreBelow() const {
    const auto list = GetComponent<ScrollView>();
    // The hidden height times the position, 1 at the top and 0 at the bottom, is what lies below.
    // With 1000 of content in a view of 600, that is 400 at the top and 40 at position 0.1, too
    // little for the hint. Content shorter than the view gives a negative number and no hint.
    return (list->content->Height() - list->View()->Height()) * Clamp01(list->VerticalPosition()) > 60;
}

}  // namespace ads
