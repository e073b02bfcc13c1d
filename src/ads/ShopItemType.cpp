/*
 * Lists the values of ShopItemType for the engine's enum description.
 */
#include "ads/ShopItemType.h"

namespace ads {

void Describe(EnumBuilder<ShopItemType>& e) {
    using enum ShopItemType;
    e.Values<Lives, Key, Coin, Diamond, SongPack>();
}

}  // namespace ads
