/*
 * Turns pages by a single number, `progress`, where 1.5 is halfway between pages 1 and 2. The
 * finger, a tween and SetPage write it; UpdateChildren compares it with prevProgress and turns it
 * into a visual state for each page. Init has to come first, as OnFrame does nothing before it.
 * isTweening keeps finger and glide apart: while it is set, no drag begins or moves a page.
 */
#include "ui/navigation/widgets/lists/SnapScrollView.h"

#include "engine/base/Time.h"
#include "engine/draw/Screen.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touches.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace navigation {

REGISTER_COMPONENT(SnapScrollView);

void SnapScrollView::Describe(TypeBuilder<SnapScrollView>& t) {
    using S = SnapScrollView;
    t.Base<Component>();
    t.Fields<&S::children, &S::sensitive, &S::amountSwipe, &S::minSnap, &S::snap, &S::allowNext, &S::lockScroll,
             &S::autoScroll, &S::timeAutoScroll, &S::scrollableContent>();
    t.Operation<&S::SetLock>();
}

// ---- pages

void SnapScrollView::Init(const std::vector<std::string>& pageNames) {
    KillAllTween();
    activeChildren.clear();
    for (const auto& name : pageNames) {
        const auto page = std::ranges::find(children, name, [](const auto& child) { return child->Object()->Name(); });
        // Names without a child are passed over, so the pages after them move up by one number.
        if (page == children.end()) continue;
        (*page)->Object()->SetActive(true);
        activeChildren.push_back(*page);
    }
    progress = 0;
    // Progress is never -1, so the pages get their states below even when it was 0 before.
    prevProgress = -1;
    UpdateChildren();
    inited = true;
    autoScrollCountdown = timeAutoScroll;
}

void SnapScrollView::AddChild(const Ref<VisualState>& page) {
    if (!page) return;
    activeChildren.push_back(page);
    prevProgress = -1;  // so that it gets its place
}

void SnapScrollView::UpdateChildren() {
    if (std::exchange(prevProgress, progress) == progress) return;
    // The current page gets 1, those before it 0 and those after it 2. At progress 1.25, page 0 is
    // clamped to 0, page 1 gets 0.75 and page 2 gets 1.75.
    for (int page = 0; page < PageCount(); ++page)
        activeChildren[page]->SetState2(Clamp(static_cast<float>(page) - progress + 1, 0, 2));
    OnProgressChanged.Raise(progress);
}

std::string SnapScrollView::GetCurrentPageName() const {
    const int page = CurrentPage();
    return page >= 0 && page < PageCount() ? activeChildren[page]->Object()->Name() : "";
}

void SnapScrollView::SetPage(int page, float tweenTime) {
    if (page == CurrentPage()) return;
    autoScrollCountdown = timeAutoScroll;
    OnPageChanged.Raise(page);
    KillAllTween();
    // Listeners have been told above, before the move, so the glide does not tell them again at
    // its end.
    if (tweenTime > 0) return GlideTo(static_cast<float>(page), tweenTime, false);
    progress = static_cast<float>(page);
    UpdateChildren();
}

void SnapScrollView::GlideTo(float page, float seconds, bool tellsAtEnd) {
    isTweening = true;
    tweenProgress = TweenTo<&SnapScrollView::progress>(Ref(this), page, seconds).OnComplete(this, [this, tellsAtEnd] {
        isTweening = false;
        if (tellsAtEnd) OnPageChanged.Raise(CurrentPage());
    });
}

void SnapScrollView::KillAllTween() {
    // Also cleared here, so that a glide broken off midway does not go on barring drags.
    isTweening = false;
    tweenProgress.Kill();
}

void SnapScrollView::OnFrame() {
    if (!inited) return;
    ReadTouch();
    UpdateChildren();
    if (!autoScroll || autoScrollCountdown <= 0) return;
    autoScrollCountdown -= Time::Delta();
    // SetPage winds the countdown up again, which keeps the pages turning. On the last page it is
    // not called, and the countdown rests until the next SetPage.
    if (autoScrollCountdown <= 0 && CurrentPage() + 1 < PageCount()) SetPage(CurrentPage() + 1, 0.5f);
}

void SnapScrollView::OnDisable() {
    KillAllTween();
    EndSwipe();
    beginDrag = false;
}

// ---- the finger

void SnapScrollView::ReadTouch() {
    // A drag whose end was never reported is finished here, at the last position known.
    if (Touches::All().empty()) return LetGo();
    const Touch touch = Touches::All().front();
    if (touch.phase == TouchPhase::Began) {
        BeginDrag(touch.position);
    } else if (beginDrag && touch.phase == TouchPhase::Moved) {
        OnDrag(touch.position);
    } else if (beginDrag && touch.phase == TouchPhase::Ended) {
        beginDrag = false;
        OnEndDrag(touch.position);
    }
}

void SnapScrollView::OnFocusApp(bool focused) {
    if (!focused) LetGo();
}

void SnapScrollView::LetGo() {
    if (std::exchange(beginDrag, false)) OnEndDrag(prevPosition);
}

bool SnapScrollView::BeginDrag(Vector2 position) {
    // A finger that comes down during a glide is ignored until it touches anew.
    beginDrag = !isTweening;
    if (beginDrag) prevPositionBegan = prevPosition = position;
    return beginDrag;
}

void SnapScrollView::OnDrag(Vector2 position) {
    if (isTweening) return;
    // `horz` is an optional, so this asks whether the direction is still open, not whether it is
    // vertical. 3 across and 10 down ends the drag; 10 across and 3 down makes it a swipe and
    // switches scrollableContent off; 5 and 4 leaves it open.
    if (!horz) {
        const float dx = std::abs(position.x - prevPosition.x), dy = std::abs(position.y - prevPosition.y);
        if (dy > 1 && dy > 2 * dx) {
            horz = false;
            return LetGo();
        }
        if (dx > 1 && dx > 2 * dy) {
            horz = true;
            if (scrollableContent) scrollableContent->SetEnabled(false);
        }
    }
    // Positive when the finger moves left, which leads to later pages: 108 units on a screen 1080
    // wide give 0.1. Without allowNext only the way back is open.
    const float delta = (std::exchange(prevPosition, position).x - position.x) / static_cast<float>(Screen::Width());
    if (!lockScroll && (allowNext || delta <= 0))
        progress += delta * amountSwipe * Clamp01(Time::Delta() * 100 * sensitive);
    progress = Clamp(progress, 0, static_cast<float>(PageCount() - 1));
    OnDragging.Raise(std::abs(position.x - prevPositionBegan.x) > 10);
}

void SnapScrollView::EndSwipe() {
    // Only a swipe found to be horizontal has switched the content off, so only that one switches
    // it on again.
    if (std::exchange(horz, std::nullopt).value_or(false) && scrollableContent) scrollableContent->SetEnabled(true);
}

void SnapScrollView::OnEndDrag(Vector2 position) {
    EndSwipe();  // also when a page has begun to turn by itself meanwhile
    if (isTweening) return;
    KillAllTween();
    if (snap) {
        // From progress 1.3 the glide goes on to 2, unless the finger ended more than minSnap to
        // the right of where it began; then it goes back to 1.
        const float page = position.x <= prevPositionBegan.x + minSnap ? std::ceil(progress) : std::floor(progress);
        // Half a second per page within limits: 0.7 of a page takes 0.35 s, 0.1 is raised to 0.15
        // s.
        GlideTo(page, Clamp(std::abs(page - progress) * 0.5f, 0.15f, 0.4f), true);
    } else {
        GlideTo(static_cast<float>(CurrentPage()), 0.15f, false);
        OnPageChanged.Raise(CurrentPage());
    }
}

}  // namespace navigation
