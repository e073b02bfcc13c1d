// Faces of the lists behind tabs, search and rewards.
#include "engine/base/Text.h"
#include "songs/catalogue/ConfigSongData.h"

namespace songs {

const ConfigSongData::Tabs& ConfigSongData::GetFilterSongTab() {
    if (keyValuePairsGerneFilterCountry.IsEmpty()) keyValuePairsGerneFilterCountry.Set("All", "All");
    return keyValuePairsGerneFilterCountry;
}

void ConfigSongData::ParseDynamicCategoryTabs() {}

bool ConfigSongData::IsCountryTab(std::string_view key) {
    return key.size() == 2 && std::ranges::all_of(key, [](char letter) { return letter >= 'A' && letter <= 'Z'; });
}

const ConfigSongData::Rows& ConfigSongData::GetSongListFilter2(const std::string& key) {
    if (!cachedSongListFilter.Has(key)) {
        auto& rows = cachedSongListFilter[key];
        for (const auto& row : records)
            if (key == "All" || std::ranges::count(row->SongGenres(), key)) rows.push_back(row);
    }
    return cachedSongListFilter[key];
}

ConfigSongData::Rows ConfigSongData::GetSongListFilter(SongListTabType, int) { return {}; }
ConfigSongData::Rows ConfigSongData::GetListFavorite() { return {}; }
ConfigSongData::Rows ConfigSongData::GetListChart() { return {}; }
ConfigSongData::Rows ConfigSongData::GetSongsByGenre(std::string_view) { return {}; }
const ConfigSongData::Rows& ConfigSongData::GetPopularSongs() { return listPopularSong; }
ConfigSongData::Rows ConfigSongData::GetSongLockByAds(int) { return {}; }
int ConfigSongData::GetMinimumPriceSong() { return 50; }
ConfigSongData::Rows ConfigSongData::GetAllSongCollected() { return {}; }
ConfigSongData::Rows ConfigSongData::GetAllSongNewCollected() { return {}; }
ConfigSongData::Rows ConfigSongData::GetSongListByCountry(std::string_view) { return records; }

const ConfigSongData::Rows& ConfigSongData::FilterSong(std::string_view query) {
    filterSongData.clear();
    const auto wanted = Lower(Trim(query));
    if (wanted.empty()) return records;
    for (const auto& row : records)
        if (ValidatorItemFilter(row, wanted)) filterSongData.push_back(row);
    return filterSongData;
}

bool ConfigSongData::ValidatorItemFilter(const Row& row, std::string_view query) {
    return row && (Lower(row->songName).find(query) != std::string::npos ||
                   Lower(row->singerName).find(query) != std::string::npos);
}

void ConfigSongData::FilterOutSubSongs() {}
void ConfigSongData::PushUnplayedSongsToTop() {}
void ConfigSongData::SwapFirstSongs() {}

}  // namespace songs
