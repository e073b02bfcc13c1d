#include "results/ResultSongListController.h"

#include "config/ConfigManager.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/songs/SongUtilities.h"

namespace results {

bool ResultSongListController::CanGetSongList() { return bool(config::ConfigManager::Instance()->configSongData()); }

std::vector<Shared<songs::ConfigSongDataItem>> ResultSongListController::GetSongList() {
    using Song = Shared<songs::ConfigSongDataItem>;
    constexpr std::size_t Suggested = 3;
    const auto played = player::GlobalService::Instance()->CurrentSongPlay();
    std::vector<std::pair<int, Song>> open;  // with what was reached on it
    Song forSale;
    for (const auto& song : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord()) {
        if (played && song->GetCorrectSongId() == played->GetCorrectSongId()) continue;
        if (songcards::SongUtilities::IsSongUnlock(song)) {
            const auto record = player::PlayerDataService::Instance()->GetSongData(song);
            open.emplace_back(record ? record->star + record->crown : 0, song);
        } else if (!forSale && songcards::SongUtilities::IsForCoins(*song)) {
            forSale = song;
        }
    }
    std::ranges::stable_sort(open, {}, &std::pair<int, Song>::first);

    std::vector<Song> list;
    for (std::size_t i = 0; i < std::min(open.size(), Suggested - bool(forSale)); ++i) list.push_back(open[i].second);
    if (forSale) list.insert(list.begin() + !list.empty(), forSale);
    return list;
}

}  // namespace results
