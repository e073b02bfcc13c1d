/*
 * Gives every configured entry a cell when the popup is created, using the prepared cells before
 * making new ones, and shows a notice instead if no entry turns out usable.
 */
#include "ads/promotion/CrossPromotionPopup.h"

#include "devtools/DeveloperEntry.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "ui/navigation/SceneManager.h"

namespace ads {

DEVELOPER_ENTRY("Shop/More games", From::Home,
                [] { navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::CrossPromotionPopup); });

void CrossPromotionPopup::Describe(TypeBuilder<CrossPromotionPopup>& t) {
    using C = CrossPromotionPopup;
    t.Base<SVView>();
    t.Fields<&C::itemCross, &C::content, &C::arrayItem, &C::empty>();
    t.Operations<&C::OnClickClose>();
}
REGISTER_COMPONENT(CrossPromotionPopup);

void CrossPromotionPopup::OnCreate() {
    const auto entries = CrossPromotionsManager::GetAllData();
    bool hasCell = false;
    for (std::size_t i = 0; i < entries.size(); ++i) {
        // With two prepared cells and three entries, indexes 0 and 1 reuse a cell and index 2 gets
        // a new one under content.
        const auto cell =
            i < arrayItem.size() ? arrayItem[i] : Instantiate(itemCross, content)->GetComponent<ItemCrossPromotion>();
        const bool isUsable = cell->Init(entries[i]);
        // An entry that Init rejects still uses up its cell, which stays hidden.
        cell->Object()->SetActive(isUsable);
        hasCell |= isUsable;
    }
    empty->SetActive(!hasCell);
    Log::Info("CrossPromotionPopup start");
}

}  // namespace ads
