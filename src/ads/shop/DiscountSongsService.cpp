/*
 * Chooses between two prices for a song: SafeSong's for the one whose id is that of the discount,
 * the song's own offer for the others. CheckSongBuyWithSongDiscount clears the discount in memory
 * and in the settings together.
 */
#include "ads/shop/DiscountSongsService.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Settings.h"
#include "songs/ConfigSongDataItem.h"

namespace ads {

void DiscountSongsService::Describe(TypeBuilder<DiscountSongsService>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(DiscountSongsService);

// A song that is held takes precedence over the bare id.
int DiscountSongsService::IdSongDiscount() const { return songDiscount ? songDiscount->id : idSongDiscount; }

int DiscountSongsService::SafeSong(int price) {
    // The product is taken in 64 bits, as a high price times the percentage could overflow an int.
    // The division drops the fraction: 99 less 15 percent is 99 - 14 = 85.
    return static_cast<int>(price -
                            std::int64_t{price} * config::ConfigManager::Instance()->configs->percentDiscount / 100);
}

// Songs of the content service have no id of their own and may bear the -1 that stands for none.
int DiscountSongsService::RequestPriceSong(const Song& song) const {
    const bool isDiscounted = song->id != -1 && song->id == IdSongDiscount();
    return isDiscounted ? SafeSong(song->priceRuby) : song->GetPriceWithOffer();
}

void DiscountSongsService::CheckSongBuyWithSongDiscount(int) {
    ListSongPremium.clear();
    songDiscount = nullptr;
    idSongDiscount = -1;
    Settings::SetInt("id352719009277", idSongDiscount);
}

}  // namespace ads
