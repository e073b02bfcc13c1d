// What the player was after when the shop popup was opened; comes with it as its data.
#pragma once
#include "ads/Room.h"

namespace ads {

enum class ShopItemType : int { Lives = 1, Key = 2, Coin = 3, Diamond = 4, SongPack = 9 };
void Describe(EnumBuilder<ShopItemType>& e);

}  // namespace ads
