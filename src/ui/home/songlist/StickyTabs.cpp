#include "ui/home/songlist/StickyTabs.h"

#include "engine/ui/Mask.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"

namespace home {

REGISTER_COMPONENT(StickyTabs);

namespace {
constexpr float farewell = 120;  // how far the tabs still have to go when the header begins to go out
constexpr float seam = 15;       // below the tabs, in which songs fade; none shows between them
}  // namespace

void StickyTabs::Describe(TypeBuilder<StickyTabs>& t) {
    t.Base<Component>();
    t.Fields<&StickyTabs::list, &StickyTabs::clip, &StickyTabs::view, &StickyTabs::belowHeader>();
}

float StickyTabs::Height() const { return GetComponent<RectTransform>()->Height(); }

void StickyTabs::OnEnable() {
    if (list) list->covered = Height();
}

void StickyTabs::OnDisable() {
    if (list) list->covered = 0;
}

void StickyTabs::OnStart() {
    if (!list || !list->scrollRect) return;
    clipTop = clip->OffsetMax().y;
    softTop = clip->GetComponent<RectMask>()->softTop;
    list->scrollRect->OnScrolled.Add(this, [this](Vector2) { Place(); });
    Place();
}

void StickyTabs::Place() {
    if (softTop == 0) return;  // not started yet
    const float way = list->HeaderSize() + belowHeader - list->scrollRect->content->AnchoredPosition().y;
    isAtTop = way <= 0;
    GetComponent<RectTransform>()->SetAnchoredPosition({0, -std::max(way, 0.0f)});
    // The header has gone out before they arrive, for no edge of it may be left over them.
    const float near = Clamp01(1 - way / farewell);
    const float top = Lerp(clipTop, seam - Height(), near);
    clip->SetOffsetMax(clip->OffsetMax().WithY(top));
    view->SetOffsetMax(view->OffsetMax().WithY(-top));
    clip->GetComponent<RectMask>()->softTop = Lerp(softTop, seam, near) + 4 * near * (1 - near) * softTop;
}

}  // namespace home
