/*
 * Chooses the songs suggested after a run. The catalogue is divided into open songs and songs for
 * coins, each group is put in order, and up to three places are filled from both. Promotions come
 * last and replace songs without making the list longer.
 */
#include "results/ResultSongListController.h"

#include "app/registry/Singleton.h"
#include "config/ConfigManager.h"
#include "config/device/GeoLocationManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/MenuFlags.h"
#include "engine/base/Text.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/charts/TileLessons.h"
#include "songs/unlock/SongUtilities.h"

namespace results {

using SongList = std::vector<Shared<songs::ConfigSongDataItem>>;

namespace {

// Songs that are promoted in the player's country take places of others, beginning with the one that the flag names.
void Promote(SongList& list, const Shared<songs::ConfigSongDataItem>& played) {
    const auto& flag = app::Singleton::FeatureConfig()->SongPromotion;
    if (!flag.IsEnabled()) return;
    const auto promotion = flag.Config();
    const auto length = list.size();
    const auto country = config::GeoLocationManager::Instance()->GetCountryCode();
    // Places count from 0, and a negative position is taken as 0.
    auto place = static_cast<std::size_t>(std::max(promotion.Position, 0));
    for (const auto& data : promotion.SongPromoteDatas) {
        if (!EqualIgnoringCase(data.CountryCode, country)) continue;
        for (const auto& id : data.SongIds) {
            const auto song = config::ConfigManager::Instance()->configSongData()->GetSongDataItemById(id);
            if (!song || song == played || place >= length) continue;
            // Taken out first, so that a song already suggested moves instead of standing there
            // twice. With 2, 6, 3 and a promotion of 5 and 3 from place 1, the list becomes 2, 5,
            // 6, 3, then 2, 5, 3, 6.
            std::erase(list, song);
            list.insert(list.begin() + static_cast<std::ptrdiff_t>(std::min(place++, list.size())), song);
        }
    }
    // Cuts off what the promoted songs have pushed beyond the old length; in that example 6 goes.
    list.resize(length);
}

}  // namespace

bool ResultSongListController::CanGetSongList() { return bool(config::ConfigManager::Instance()->configSongData()); }

std::vector<Shared<songs::ConfigSongDataItem>> ResultSongListController::GetSongList() {
    using Song = Shared<songs::ConfigSongDataItem>;
    constexpr std::size_t Suggested = 3;
    const auto played = player::GlobalService::Instance()->CurrentSongPlay();
    std::vector<std::pair<int, Song>> open;  // with what was reached on it
    std::vector<Song> forSale;
    for (const auto& song : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord()) {
        if (played && song->GetCorrectSongId() == played->GetCorrectSongId()) continue;
        if (songs::SongUtilities::IsSongUnlock(song)) {
            const auto record = player::PlayerDataService::Instance()->GetSongData(song);
            // A song without a record counts as 0 and so comes before those that have earned
            // something.
            open.emplace_back(record ? record->star + record->crown : 0, song);
        } else if (songs::SongUtilities::IsForCoins(*song)) {
            forSale.push_back(song);
        }
    }
    // Stable, so songs with equal sums keep the order of the catalogue.
    std::ranges::stable_sort(open, {}, &std::pair<int, Song>::first);
    songs::TileLessons::GentlestFirst(forSale);

    std::vector<Song> list;
    // One of the three places is kept for a song that costs coins, if there is one. Too few open
    // songs make a shorter list, as no second song for sale fills the gap.
    for (std::size_t i = 0; i < std::min(open.size(), Suggested - !forSale.empty()); ++i)
        list.push_back(open[i].second);
    // Second place, or first when no song is open: open 2, 3, 4 and 6 for sale give 2, 6, 3.
    if (!forSale.empty()) list.insert(list.begin() + !list.empty(), forSale.front());
    Promote(list, played);
    return list;
}

}  // namespace results
