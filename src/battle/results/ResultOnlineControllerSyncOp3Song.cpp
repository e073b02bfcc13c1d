// What a duel's result offers of its song: to buy it, to like it, to share the scores.
#include "ads/MyOfferWall.h"
#include "ads/shop/DiscountSongsService.h"
#include "ads/shop/ShopPopup.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/players/PlayerPictures.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "battle/results/ResultOnlineItemView.h"
#include "config/ConfigManager.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "player/session/LogActionService.h"
#include "social/share/SocialPost.h"
#include "songs/catalogue/ConfigSongData.h"

namespace battle {

using player::PlayerDataService;

namespace {

// `source` says how the song was paid for: the callers here pass "discount", "fullprice" or
// "Coin". The "from" value is fixed, so a purchase made on this panel can be told by it.
void LogSongPurchase(const std::string& songName, const std::string& source) {
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        "Normal song purchase",
        analytics::AnalyticsHelper::Parameters{{"song_name", songName}, {"source", source}, {"from", "OnlineResult"}});
}

}  // namespace

// The catalogue's row where it has one, for the room's has no prices.
ResultOnlineControllerSyncOp3::Song ResultOnlineControllerSyncOp3::PlayedSong() {
    // `played` may be null, or carry an id of 0 or less. The lookup is then skipped and `played`
    // goes back as it is, so the result can be null and the users of `song` have to test it.
    const auto played = player::GlobalService::Instance()->CurrentSongPlay();
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    const auto own = played && played->id > 0 && catalogue ? catalogue->GetSongDataItemById(played->id) : nullptr;
    return own ? own : played;
}

void ResultOnlineControllerSyncOp3::InitSongInfo() {
    // A song without a price in either currency hides the whole block, and so does a null song,
    // which also ends the method before the texts are written.
    songObj->SetActive(song && (song->priceRuby > 0 || song->priceCoin > 0));
    if (!song) return;
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    songLable->SetText(Format("{0}. {1}", catalogue ? catalogue->GetIndexSong(song->id) : 0, song->songName));
    ResetStatusSong();
}

// Chooses between the buy button and the play button, and runs again after a purchase. It reads
// `song` without a test, so its callers check for null first.
void ResultOnlineControllerSyncOp3::ResetStatusSong() {
    const auto service = PlayerDataService::Instance();
    const int level = song->levelUnlock;
    // One of four grounds is enough: bought, level reached, a negative unlock level, or a song
    // that a video opens. With levelUnlock 5, a player of level 5 owns it and one of level 4 does
    // not; a levelUnlock of 0 gives nothing by itself.
    const bool isOwned = service->IsSongPurchased(song) || (level > 0 && service->GetPlayerData()->Level() >= level) ||
                         level < 0 || song->UnlockWithVideo();
    buySongObj->SetActive(!isOwned);
    playSongObj->SetActive(isOwned);
    lbTitle->SetText(Localization::Get(isOwned ? "492" : "491"));
    if (isOwned) return;
    // A coin price hides the ruby price. BuySong makes the same test, and the two must change
    // together, or the button would name one currency and take the other.
    const bool costsCoins = song->priceCoin >= 1;
    coin->SetActive(costsCoins);
    ruby->SetActive(!costsCoins);
    // The ruby price is the one with the offer applied, held at 0 from below.
    lbprice->SetText(costsCoins ? song->priceCoin : std::max(song->GetPriceWithOffer(), 0));
}

void ResultOnlineControllerSyncOp3::BuySong() {
    using O = OnlineAnalyticHelper;
    // With what the button has named: coins, for a song that has both prices.
    if (!song || !(song->priceCoin >= 1 ? BuyWithCoins() : BuyWithDiamonds())) return;
    // Reached only when the song has been granted and its price taken, so the save holds both.
    // ResetStatusSong then turns the buy button into the play button.
    PlayerDataService::Instance()->ForceSave(true);
    ResetStatusSong();
    O::LogEventOnlineBuySong(IsCustomRoom() ? O::ONLINEMODE_CM_BUYSONG : O::ONLINEMODE_QM_BUYSONG, song->IdToString());
}

bool ResultOnlineControllerSyncOp3::BuyWithDiamonds() {
    const auto service = PlayerDataService::Instance();
    // Asked once and kept, so the amount compared with the balance is also the amount taken.
    const int price = std::max(ads::DiscountSongsService::Instance()->RequestPriceSong(song), 0);
    if (service->GetRuby() < price) {
        ads::ShopPopup::OpenForLackOf(ads::ShopItemType::Diamond);
        return false;
    }
    // The grant comes before the payment: if it is refused, the method leaves with the rubies
    // untouched.
    if (!service->BuySong(song->IdToString())) return false;
    service->AddRuby(-price);
    ads::DiscountSongsService::Instance()->CheckSongBuyWithSongDiscount(song->id);
    // The label compares what was paid with the list price: 70 paid for a song of 100 is
    // "discount", 100 paid is "fullprice".
    LogSongPurchase(song->songName, price < song->priceRuby ? "discount" : "fullprice");
    const auto sums = player::LogActionService::Instance();
    sums->logRubySpent(song->priceRuby, player::RubySpendType::To_Purchase_Song);
    sums->LogUserAddPremiumSong(song->songName);
    ads::MyOfferWall::Instance()->CheckShowOfferWall();
    return true;
}

// Runs in the same order as BuyWithDiamonds, balance, grant, then payment, but the coin price is
// taken straight from the song, with no discount asked for.
bool ResultOnlineControllerSyncOp3::BuyWithCoins() {
    const auto service = PlayerDataService::Instance();
    if (service->GetCoin() < song->priceCoin) {
        ads::ShopPopup::OpenForLackOf(ads::ShopItemType::Coin);
        return false;
    }
    if (!service->BuySong(song->IdToString())) return false;
    service->AddCoin(-song->priceCoin);
    LogSongPurchase(song->songName, "Coin");
    return true;
}

// The profile hears of it when the panel goes.
void ResultOnlineControllerSyncOp3::ToggleFavorite() {
    cacheFavorite = !cacheFavorite;
    favoriteObj->SetActive(cacheFavorite);
}

void ResultOnlineControllerSyncOp3::ShareScreenShot() {
    using social::SocialPost;
    const auto post = SocialPost::Instance();
    if (!post->CheckNetwork()) return;
    auto request = social::ShareDataRepones::Of(social::TYPESCENESHARE::multiplayerResult);
    for (const auto& row : listItem) {
        // A hidden row counts as having no player. GetManualDataPlayer first writes the row's
        // shown score into the player, so the shared number is the one on the screen.
        const auto player = row->Object()->IsActive() ? row->GetManualDataPlayer() : nullptr;
        if (!player) continue;
        auto& entry = request.rawDataUser.emplace_back();
        entry.score = player->score;
        entry.me = player->sid == ownSid;
        // The own name goes out as it is; the names of others pass through ParseNameUserToShare
        // first. Only the own entry can carry an fbId, and only when the player is not a guest.
        entry.name = entry.me ? player->user_name : SocialPost::ParseNameUserToShare(player->user_name);
        if (entry.me && !PlayerPictures::IsGuest(*player)) entry.fbId = player->user_id;
    }
    // With no visible player there is nothing to share, so a message takes the place of the
    // screenshot.
    if (request.rawDataUser.empty()) return post->ShowpopUpResultShare(Localization::Get("404"));
    request.PadBattle();
    post->ShareScreenshot(request);
}

}  // namespace battle
