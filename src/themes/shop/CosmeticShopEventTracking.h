// What the cosmetic shop tells analytics. Each event carries how often it has been sent.
#pragma once
#include "themes/shop/ShopProgress.h"

namespace themes {

class CosmeticShopEventTracking {
public:
    static constexpr const char* EVENT_ITEM_PREVIEW = "item_preview";
    static constexpr const char* EVENT_COSMETIC_REWARD_POPUP_SHOWN = "cosmetic_reward_popup_shown";
    static constexpr const char* EVENT_COSMETIC_REWARD_POPUP_RECEIVED = "cosmetic_reward_popup_received";

    static void LogBottomClickShopTab();
    static void LogShopItemPreview(const Cosmetic& item);  // only while the player is in the shop
    static void LogPopupRewardCosmeticShown();
    static void LogPopupRewardCosmeticReceived();
};

}  // namespace themes
