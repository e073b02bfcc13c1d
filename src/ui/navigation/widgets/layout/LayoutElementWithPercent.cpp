/*
 * Works out two minimum sizes from the parent's present size in each late frame, so they follow
 * when it changes.
 */
#include "ui/navigation/widgets/layout/LayoutElementWithPercent.h"

namespace navigation {

REGISTER_COMPONENT(LayoutElementWithPercent);

void LayoutElementWithPercent::Describe(TypeBuilder<LayoutElementWithPercent>& t) {
    t.Base<LayoutElement>();
    t.Fields<&LayoutElementWithPercent::minWidthShare, &LayoutElementWithPercent::minHeightShare>();
}

void LayoutElementWithPercent::OnLateFrame() {
    // rectParrent goes through the parent without a check, so an object at the root is sorted out
    // first.
    const auto parent = Object()->Parent() ? rectParrent() : nullptr;
    if (!parent) return;
    minWidth = minWidthShare < 0 ? -1 : minWidthShare * parent->Width();
    minHeight = minHeightShare < 0 ? -1 : minHeightShare * parent->Height();
}

}  // namespace navigation
