/*
 * Builds the song lists behind the tabs from the catalogue and the player's records. The default
 * filter asks the catalogue on each call, while the two that go by the records keep the rows of
 * Find until they are cleared. Find has Ranked turn the records into places, and Sort brings the
 * catalogue's rows into that order. A star won later therefore changes nothing in a list that is
 * already kept.
 */
#include "ui/home/songlist/SongFilters.h"

#include <unordered_set>

#include "config/ConfigManager.h"
#include "events/SOTDService.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace home {

namespace {

using Record = Shared<player::PlayerSongModel>;

// The place of each song among the player's records, the lowest first; of two records of one song the first counts.
template <class Rank>
std::unordered_map<int, size_t> Ranked(std::vector<Record> records, Rank rank) {
    std::ranges::stable_sort(records, {}, rank);
    std::unordered_map<int, size_t> places;
    // The size is read before the song goes in, and a second record of a song adds nothing, so the
    // places run 0, 1, 2 without a gap.
    for (const auto& record : records) places.try_emplace(record->id, places.size());
    return places;
}

void Sort(SongRows& rows, const std::unordered_map<int, size_t>& places) {
    std::ranges::stable_sort(rows, {}, [&](const auto& row) {
        const auto place = places.find(row->id);
        // Songs without a record share the place after the last, and the stable sort leaves them
        // in catalogue order there.
        return place == places.end() ? places.size() : place->second;
    });
}

void PutSongOfTheDay(SongRows& rows, songs::ConfigSongData& catalogue) {
    const auto session = player::GlobalService::Instance();
    if (const auto service = session->SOTDService()) service->GetSOTD();  // draws anew when its day is over
    const auto today = session->songOfTheDayID();
    const auto row = today ? catalogue.GetSongDataItemById(today->id) : nullptr;
    if (!row) return;
    // Taken out first, or it could stand twice. A song that was filtered out for its stars comes
    // back in here, and a list of one row gets it second.
    std::erase(rows, row);
    rows.insert(rows.begin() + static_cast<int>(std::min<size_t>(2, rows.size())), row);
}

}  // namespace

SongRows DefaultSongFilterStrategy::GetSongConfigs(const SongFilterContext& context) {
    const auto& songs = config::ConfigManager::Instance()->configSongData();
    return songs ? songs->GetSongListFilter2(context.Key.empty() ? "All" : context.Key) : SongRows();
}

SongRows CachedSongFilter::GetSongConfigs(const SongFilterContext& context) {
    // An empty result looks like none at all, so Find runs again on the next call.
    if (cache.empty() && context.ConfigSongData) cache = Find(*context.ConfigSongData);
    return cache;
}

SongRows SuggestedSongFilterStrategy::Find(songs::ConfigSongData& catalogue) {
    const auto records = player::PlayerDataService::Instance()->GetPlayerData()->PlayerSongs();
    std::unordered_set<int> withStar;
    for (const auto& record : records)
        if (record->star > 0) withStar.insert(record->id);
    auto rows = catalogue.GetAllSong();
    std::erase_if(rows, [&](const auto& row) { return withStar.contains(row->id); });
    Sort(rows, Ranked(records, [](const Record& record) { return record->star; }));
    PutSongOfTheDay(rows, catalogue);
    return rows;
}

SongRows YourSongFilterStrategy::Find(songs::ConfigSongData& catalogue) {
    const auto records = player::PlayerDataService::Instance()->GetPlayerData()->PlayerSongs();
    const auto places = Ranked(records, [](const Record& record) { return record->star + record->crown; });
    auto rows = catalogue.GetAllSong();
    std::erase_if(rows, [&](const auto& row) { return !places.contains(row->id); });
    Sort(rows, places);
    return rows;
}

}  // namespace home
