// Says what a song costs in diamonds; every purchase with diamonds asks here, and tells of it afterwards. One song of
// the day could be cheaper, but nothing chooses one: so the answer is the catalogue's price with its offer.
#pragma once
#include "ads/Room.h"
#include "app/Singletons.h"

namespace songs {
class ConfigSongDataItem;
}

namespace ads {

class DiscountSongsService : public app::SingletonMono<DiscountSongsService> {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    int IdSongDiscount() const;  // -1: none
    const Song& SongDiscount() const { return songDiscount; }
    static int SafeSong(int price);  // less the discount, which is rounded down
    int RequestPriceSong(const Song& song) const;
    void CheckSongBuyWithSongDiscount(int songId);

    static void Describe(TypeBuilder<DiscountSongsService>& t);

private:
    std::vector<Song> ListSongPremium;  // those that could be chosen
    Song songDiscount;
    int idSongDiscount = -1;
};

}  // namespace ads
