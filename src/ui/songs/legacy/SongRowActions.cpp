/*
 * Asks for the storage permission before an action, and sells a single song to the player. A
 * purchase checks the price fields, then ownership, then the balance, and returns at the first
 * that fails, before anything in the profile is changed.
 */
#include "ui/songs/legacy/SongRowActions.h"

#include "ads/MyOfferWall.h"
#include "ads/shop/DiscountSongsService.h"
#include "ads/shop/ShopPopup.h"
#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/device/Permissions.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/LogActionService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/tutorials/welcome/FirstSongStart.h"

namespace songcards {

void WithStoragePermission(Callback<> go) {
    if (Permissions::Current().IsGranted(navigation::FirstSongStart::StoragePermission)) return go();
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ConfirmPermission, go);
}

RowPurchase BuySongOfRow(const Shared<songs::ConfigSongDataItem>& song, const std::string& from, bool opensShop) {
    if (song->priceRuby <= 0 && song->priceCoin <= 0) return RowPurchase::NotForSale;
    const auto profile = player::PlayerDataService::Instance();
    if (profile->IsSongPurchased(song->IdToString())) return RowPurchase::OwnedAlready;

    const auto discounts = ads::DiscountSongsService::Instance();
    // A price in diamonds wins: a song with 50 diamonds and 1000 coins costs diamonds, and its
    // coin price is ignored.
    const bool byRuby = song->priceRuby > 0;
    const int price = byRuby ? discounts->RequestPriceSong(song) : song->GetPriceWithOffer();
    // Having exactly the price is enough: 100 buys a song for 100, while 99 gives TooPoor.
    if ((byRuby ? profile->GetRuby() : profile->GetCoin()) < price) {
        if (opensShop)
            navigation::SceneManager::Instance()->OpenPopup(
                navigation::Scenes::ShopPopup,
                ads::OpenShopData::Create(byRuby ? ads::ShopItemType::Diamond : ads::ShopItemType::Coin,
                                          Localization::Get(byRuby ? "609" : "610")));
        return RowPurchase::TooPoor;
    }

    profile->BuySong(song->IdToString());
    byRuby ? profile->AddRuby(-price) : profile->AddCoin(-price);
    // Saved once the song and the payment are both in the profile, so neither is stored without
    // the other by this save.
    profile->ForceSave(true);
    // Read before CheckSongBuyWithSongDiscount hears of the purchase, so it tells whether this
    // song was the discounted one when it was paid for.
    const bool isDiscounted = byRuby && discounts->IdSongDiscount() == song->id;
    analytics::AnalyticsHelper::LogNormalSongPurchase(song->songName, isDiscounted, from, byRuby);
    app::MessageBus::Announce({app::MessageBusType::OnBuySong});
    if (!byRuby) return RowPurchase::Bought;

    discounts->CheckSongBuyWithSongDiscount(song->id);
    const auto sums = player::LogActionService::Instance();
    sums->logRubySpent(song->priceRuby, player::RubySpendType::To_Purchase_Song);
    sums->LogUserAddPremiumSong(song->songName);
    ads::MyOfferWall::Instance()->CheckShowOfferWall();
    return RowPurchase::Bought;
}

}  // namespace songcards
