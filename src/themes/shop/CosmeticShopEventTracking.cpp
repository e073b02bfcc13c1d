/*
 * Passes the shop's taps, previews and reward popup steps on to AnalyticsHelper, and keeps no
 * state of its own.
 */
#include "themes/shop/CosmeticShopEventTracking.h"

#include "analytics/AnalyticsHelper.h"
#include "ui/navigation/SceneManager.h"

namespace themes {

using analytics::AnalyticsHelper;

void CosmeticShopEventTracking::LogBottomClickShopTab() { AnalyticsHelper::LogBottomClickWithAccum("shop"); }

// The record must not be empty, as its fields are read without a check. The progress is looked up
// in the player's shop data at the moment of the call, so the event tells how far the player was
// when the item was previewed.
void CosmeticShopEventTracking::LogShopItemPreview(const Cosmetic& item) {
    if (navigation::SceneManager::Instance()->sceneLocation != navigation::SceneLocationForAnalytics::shop) return;
    AnalyticsHelper::LogEventWithAccummulatedUpdate(
        EVENT_ITEM_PREVIEW, {{"cosmetic_id", item->id},
                             {"unlock_cost", item->amount},
                             {"unlock_progress", static_cast<float>(ProgressOn(ShopDataOfPlayer(), item->id))}});
}

void CosmeticShopEventTracking::LogPopupRewardCosmeticShown() {
    AnalyticsHelper::LogEventWithAccummulatedUpdate(EVENT_COSMETIC_REWARD_POPUP_SHOWN);
}

void CosmeticShopEventTracking::LogPopupRewardCosmeticReceived() {
    AnalyticsHelper::LogEventWithAccummulatedUpdate(EVENT_COSMETIC_REWARD_POPUP_RECEIVED);
}

}  // namespace themes
