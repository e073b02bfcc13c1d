/*
 * Fills a cell of the shop with the record of one cosmetic, marks it as chosen or not, and reports
 * when it gets chosen. Init has to come first, because the status and the report both read the
 * stored record. Cells share one static event, so a listener tells them apart by the record that
 * comes with it.
 */
#include "themes/shop/ShopItem.h"

#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"
#include "themes/shop/CosmeticShopEventTracking.h"
#include "ui/navigation/widgets/pictures/LoadWebImage.h"

namespace themes {

void ShopItem::Init(const Cosmetic& record) {
    model = record;
    icon->UpdateImageURL(record->urlIcon);
    // This reads the model, so it has to follow the assignment above.
    SetStatus();
}

void ShopItem::SetStatus() const {
    Show(progress, false);
    // An amount of 1 or more hides both the tag and the label. Below that, the label appears if
    // the currency type names the default theme, in whatever case it is written; other records
    // leave the label and the tag as they were.
    if (model->amount >= 1) {
        Show(tag, false);
        status->Object()->SetActive(false);
    } else if (EqualIgnoringCase(model->currencyType,
                                 app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme())) {
        status->SetTextKey("1344");
        status->Object()->SetActive(true);
    }
}

void ShopItem::SetIconSelectedUI(bool isSelected) const {
    isSelected ? rect->SetOffsets(offetMin, offsetMax) : rect->SetOffsets(Vector2::Zero, Vector2::Zero);
    checkmarkIcon->SetActive(isSelected);
}

void ShopItem::SetToggle(bool isOn) const { toggle->Set(isOn); }
void ShopItem::SetToggleWithoutNoti(bool isOn) const { toggle->SetQuiet(isOn); }
void ShopItem::SetToggleGroup(const Ref<ToggleGroup>& group) const { toggle->SetGroup(group); }

void ShopItem::OnItemToggled(bool isOn) const {
    // Turning off is not a choice, so when the selection moves from one cell to another only the
    // new one reports. The preview is logged before the listeners run.
    if (!isOn) return;
    CosmeticShopEventTracking::LogShopItemPreview(model);
    onShopItemSelected.Raise(model);
}

void ShopItem::Describe(TypeBuilder<ShopItem>& t) {
    using S = ShopItem;
    t.Base<Component>();
    t.Fields<&S::rect, &S::icon, &S::checkmarkIcon, &S::status, &S::progress, &S::tag, &S::toggle, &S::offetMin,
             &S::offsetMax>();
    t.Operation<&S::OnItemToggled>();
}
REGISTER_COMPONENT(ShopItem);

}  // namespace themes
