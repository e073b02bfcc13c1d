/*
 * Three separate components that each put a layout right when they start or are enabled: one gives
 * the children a common x, one forces a layout pass, and one fits a width to a text after a short
 * delay.
 */
#include "ui/navigation/widgets/layout/LayoutHelpers.h"

#include "engine/ui/Label.h"

namespace navigation {

void AlignChildrenLeft::OnEnable() {
    for (const auto& child : Object()->Children())
        if (const auto rect = child->GetComponent<RectTransform>())
            rect->SetAnchoredPosition(rect->AnchoredPosition().WithX(leftOffset));
}

void AlignChildrenLeft::Describe(TypeBuilder<AlignChildrenLeft>& t) {
    t.Base<Component>();
    t.Field<&AlignChildrenLeft::leftOffset>();
}
REGISTER_COMPONENT(AlignChildrenLeft);

void ForceUpdateRectTransform::OnStart() { GetComponent<RectTransform>()->LayoutNow(); }
REGISTER_COMPONENT(ForceUpdateRectTransform);

void PreferredImageToText::OnEnable() { After(this, 0.2, &PreferredImageToText::Fit); }

void PreferredImageToText::Fit() {
    if (!textFolow) return;
    if (!rectImg) rectImg = GetComponent<RectTransform>();
    // Set before the measuring below, since the preferred width depends on the font size.
    if (textFolow->smallestSize > 0) textFolow->fontSize = static_cast<float>(preferredFont);
    // A text 90 wide makes the image 100 wide.
    rectImg->SetWidth(textFolow->PreferredWidth() + 10);
}

void PreferredImageToText::Describe(TypeBuilder<PreferredImageToText>& t) {
    using P = PreferredImageToText;
    t.Base<Component>();
    t.Fields<&P::textFolow, &P::rectImg, &P::preferredFont>();
}
REGISTER_COMPONENT(PreferredImageToText);

}  // namespace navigation
