#include "ui/home/songlist/StickyTabs.h"

#include "engine/ui/Mask.h"
#include "ui/navigation/widgets/lists/ScrollerController.h"

namespace home {

REGISTER_COMPONENT(StickyTabs);

namespace {
constexpr float farewell = 120;  // how far the tabs still have to go when the header begins to go out
constexpr float seam = 15;       // below the tabs, in which songs fade; none shows between them
constexpr float doors = 165;     // above the tabs: what can be seen then ends with the row of doors
constexpr float strip = 120;     // less than that of the card above them is not worth a look
constexpr float top = -1;        // surely there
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
    list->scrollRect->OnDragEnded.Add(this, [this] { isLetGo = true; });
    Place();
}

void StickyTabs::OnLateFrame() {
    constexpr float slow = 60;
    if (!isLetGo || list->scrollRect->IsDragged() || std::abs(list->scrollRect->Velocity().y) > slow) return;
    isLetGo = false;
    ComeToRest();
}

void StickyTabs::ComeToRest() {
    const float way = Way();
    if (way > 0 && way < doors + strip) GoTo(way < doors / 2 ? top : doors, 0.25f);
}

void StickyTabs::ClearHeader() {
    if (Way() > 0 && list->scrollRect->content->AnchoredPosition().y > 0) GoTo(top);
    Place();  // the list doesn't tell when it is back where it was a frame ago
}

void StickyTabs::GoTo(float way, float seconds) {
    list->scroller->GoTo(0, way - list->HeaderSize() - belowHeader, seconds);
}

float StickyTabs::Way() const {
    return list->HeaderSize() + belowHeader - list->scrollRect->content->AnchoredPosition().y;
}

void StickyTabs::Place() {
    if (softTop == 0) return;  // not started yet
    const float way = Way();
    isAtTop = way <= 0;
    GetComponent<RectTransform>()->SetAnchoredPosition({0, -std::max(way, 0.0f)});
    // The header has gone out before they arrive, for no edge of it may be left over them.
    const float near = Clamp01(1 - way / farewell);
    const float edge = Lerp(clipTop, seam - Height(), near);
    clip->SetOffsetMax(clip->OffsetMax().WithY(edge));
    view->SetOffsetMax(view->OffsetMax().WithY(-edge));
    clip->GetComponent<RectMask>()->softTop = Lerp(softTop, seam, near) + 4 * near * (1 - near) * softTop;
}

}  // namespace home
