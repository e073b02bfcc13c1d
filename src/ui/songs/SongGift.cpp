/*
 * Finds the songs that can still be given to the player, and the coins that can be given instead.
 * Left and IsAnyLeft put the same test to the catalogue, one for a list and one for a yes or no,
 * so a change to one must be made to both.
 */
#include "ui/songs/SongGift.h"

#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "player/profile/PlayerDataService.h"
#include "player/wallet/CurrencyService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/songs/SongUtilities.h"

namespace songcards {

std::vector<SongGift::Song> SongGift::Left() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    // Without a catalogue the list is empty, in line with IsAnyLeft, which then says false.
    auto rows = catalogue ? catalogue->GetAllSongInRecord() : std::vector<Song>();
    std::erase_if(rows, SongUtilities::IsOpenForGood);
    return rows;
}

std::vector<SongGift::Song> SongGift::LeftForCoins() {
    auto rows = Left();
    // Only a levelUnlock of -1 stays; a level such as 5 or another negative key such as -3 drops
    // out.
    std::erase_if(rows, [](const Song& song) { return song->levelUnlock != -1; });
    return rows;
}

bool SongGift::IsAnyLeft() {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    return catalogue && !std::ranges::all_of(catalogue->GetAllSongInRecord(), SongUtilities::IsOpenForGood);
}

int SongGift::CoinsInstead() {
    const auto& flag = app::Singleton::FeatureConfig()->CurrencyConfig;
    return flag.IsEnabled() && player::CurrencyService::Current() ? flag.Config().CoinConfig.SongCoinCost : 0;
}

int SongGift::Pay(int coins, const std::string& promisedBy) {
    // CoinsInstead gives 0 when there is no currency service, and a 0 does not get as far as
    // Current() here.
    if (coins > 0)
        player::CurrencyService::Current()->ModifyCurrency(
            player::CurrencyType::Coin, coins,
            {.ModifyReason = "no_song_left", .ModifySourceId = promisedBy, .InstanceUpdate = true});
    return coins;
}

}  // namespace songcards
