// How far the player is with the items of the cosmetic shop, as kept in the profile's ShopData.
#pragma once
#include "config/tables/ConfigCosmeticsShop.h"
#include "player/profile/FeatureRecords.h"
#include "themes/Room.h"

namespace themes {

using Cosmetic = Shared<config::ConfigCosmeticsShopModel>;

player::ShopData& ShopDataOfPlayer();

player::ShopItemProgress* GetItemProgress(player::ShopData& data, int itemId);  // null without a record
int ProgressOn(player::ShopData& data, int itemId);                             // 0 without one
inline bool IsObtained(player::ShopData& data, const Cosmetic& item) {
    return ProgressOn(data, item->id) >= item->amount;
}
float GetProgressInPercentage(player::ShopData& data, const Cosmetic& item);  // in whole tenths: 7 of 20 is 0.3
void ForceFullUnlock(player::ShopData& data, int itemId);                     // and saves the profile

}  // namespace themes
