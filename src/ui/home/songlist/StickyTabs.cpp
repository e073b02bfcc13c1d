#include "ui/home/songlist/StickyTabs.h"

#include "engine/ui/Mask.h"
#include "ui/navigation/widgets/ScrollerController.h"

namespace home {

REGISTER_COMPONENT(StickyTabs);

void StickyTabs::Describe(TypeBuilder<StickyTabs>& t) {
    t.Base<Component>();
    t.Fields<&StickyTabs::list, &StickyTabs::clip, &StickyTabs::view>();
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
    belowHeader = -GetComponent<RectTransform>()->AnchoredPosition().y - list->HeaderSize();
    clipTop = clip->OffsetMax().y;
    list->scrollRect->OnScrolled.Add(this, [this](Vector2) { Place(); });
    Place();
}

void StickyTabs::Place() {
    const auto content = list->scrollRect->content;
    const float below = list->HeaderSize() + belowHeader;
    const bool wasAtTop = std::exchange(isAtTop, content->AnchoredPosition().y > below);
    const auto rect = GetComponent<RectTransform>();
    if (wasAtTop != isAtTop) {
        Object()->SetParent(isAtTop ? list->Object() : content->Object(), Keep::Local);
        const auto mask = clip->GetComponent<RectMask>();
        const float top = isAtTop ? (mask ? mask->softTop : 0) - Height() : clipTop;
        clip->SetOffsetMax(clip->OffsetMax().WithY(top));
        view->SetOffsetMax(view->OffsetMax().WithY(-top));
    }
    rect->SetAnchoredPosition({0, isAtTop ? 0 : -below});
}

}  // namespace home
