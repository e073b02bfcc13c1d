/*
 * Finds the catalogue songs that can still be given away, and books coins where a gift is paid in
 * them. The lists and the yes-or-no questions share the same two conditions, so a list is empty
 * exactly when its question says no.
 */
#include "songs/unlock/SongGift.h"

#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "player/profile/PlayerDataService.h"
#include "player/wallet/CurrencyService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/unlock/SongUtilities.h"

namespace songs {

namespace {

// The static empty list lets a reference be returned also while there is no catalogue.
const std::vector<SongGift::Song>& Catalogue() {
    static const std::vector<SongGift::Song> none;
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    return catalogue ? catalogue->GetAllSongInRecord() : none;
}

bool IsLeft(const SongGift::Song& song) { return !SongUtilities::IsOpenForGood(song); }
bool IsLeftForCoins(const SongGift::Song& song) { return song->levelUnlock == -1 && IsLeft(song); }

std::vector<SongGift::Song> AllThat(bool (*isLeft)(const SongGift::Song&)) {
    std::vector<SongGift::Song> songs;
    std::ranges::copy_if(Catalogue(), std::back_inserter(songs), isLeft);
    // Songs that are open just for now go behind the locked ones, and both groups keep their
    // order: with A open today, A, B, C becomes B, C, A.
    std::ranges::stable_partition(songs, [](const auto& song) { return !SongUtilities::IsSongUnlock(song); });
    return songs;
}

}  // namespace

std::vector<SongGift::Song> SongGift::Left() { return AllThat(IsLeft); }
std::vector<SongGift::Song> SongGift::LeftForCoins() { return AllThat(IsLeftForCoins); }
// Stops at the first hit and builds no list.
bool SongGift::IsAnyLeft() { return std::ranges::any_of(Catalogue(), IsLeft); }
bool SongGift::IsAnyLeftForCoins() { return std::ranges::any_of(Catalogue(), IsLeftForCoins); }

int SongGift::CoinsInstead() {
    const auto& flag = app::Singleton::FeatureConfig()->CurrencyConfig;
    return flag.IsEnabled() && player::CurrencyService::Current() ? flag.Config().CoinConfig.SongCoinCost : 0;
}

int SongGift::Pay(int coins, const std::string& promisedBy) {
    // With 0 coins the wallet is not touched, which matters because CoinsInstead gives 0 when
    // there is none. A positive amount needs a current wallet.
    if (coins > 0)
        player::CurrencyService::Current()->ModifyCurrency(
            player::CurrencyType::Coin, coins,
            {.ModifyReason = "no_song_left", .ModifySourceId = promisedBy, .InstanceUpdate = true});
    return coins;
}

}  // namespace songs
