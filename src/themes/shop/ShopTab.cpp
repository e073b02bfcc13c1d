/*
 * Switches a tab's icons, label and list together whenever its toggle changes, and tells the
 * listeners when it was switched on.
 */
#include "themes/shop/ShopTab.h"

#include "engine/ui/Label.h"

namespace themes {

void Describe(EnumBuilder<ShopTabName>& e) { e.Values<ShopTabName::TilesTab, ShopTabName::BackgroundTab>(); }

void ShopTab::OnTabToggled(bool isOn) const {
    SetTabUI(isOn);
    // The tab that goes off stays silent, so a change of tabs is heard once. UGUI_Shop compares
    // the name with that of TilesTab and takes any other for the backgrounds.
    if (isOn) onShopTabToggled.Raise(Object()->Name());
}

void ShopTab::SetTabUI(bool isSelected) const {
    Show(iconSelected, isSelected);
    Show(iconUnselected, !isSelected);
    label->fontSize = static_cast<float>(isSelected ? sizeSelected : sizeUnselected);
    label->color = isSelected ? colorSelected : colorUnselected;
    scrollView->SetActive(isSelected);
}

void ShopTab::Describe(TypeBuilder<ShopTab>& t) {
    using S = ShopTab;
    t.Base<Component>();
    t.Fields<&S::scrollView, &S::iconSelected, &S::iconUnselected, &S::label, &S::colorSelected, &S::colorUnselected,
             &S::sizeSelected, &S::sizeUnselected>();
    t.Operation<&S::OnTabToggled>();
}
REGISTER_COMPONENT(ShopTab);

}  // namespace themes
