/*
 * Looks up the player's progress records by item id and derives from them what the shop shows as
 * obtained or as a share. A missing record counts as no progress, and here only a forced unlock
 * adds one.
 */
#include "themes/shop/ShopProgress.h"

#include "player/profile/PlayerDataService.h"

namespace themes {

player::ShopData& ShopDataOfPlayer() { return *player::PlayerDataService::Instance()->GetPlayerData()->ShopData(); }

player::ShopItemProgress* GetItemProgress(player::ShopData& data, int itemId) {
    const auto found = std::ranges::find(data.shopItemProgress, itemId, &player::ShopItemProgress::itemId);
    return found == data.shopItemProgress.end() ? nullptr : &*found;
}

int ProgressOn(player::ShopData& data, int itemId) {
    const auto* record = GetItemProgress(data, itemId);
    return record ? record->progressAmount : 0;
}

float GetProgressInPercentage(player::ShopData& data, const Cosmetic& item) {
    const std::int64_t progress = ProgressOn(data, item->id);
    if (progress <= 0 || item->amount <= 0) return 0;
    // Counted in 64 bits, as a forced unlock leaves the largest int, which times 10 would
    // overflow. The division cuts off: 19 of 20 gives 190 / 20 = 9, so 0.9.
    const std::int64_t tenths = progress * 10 / item->amount;
    return static_cast<float>(tenths) / 10;
}

void ForceFullUnlock(player::ShopData& data, int itemId) {
    if (!GetItemProgress(data, itemId)) data.shopItemProgress.push_back({.itemId = itemId});
    GetItemProgress(data, itemId)->progressAmount = std::numeric_limits<int>::max();
    player::PlayerDataService::Instance()->ForceSave(true);
}

}  // namespace themes
