#include "ui/home/songlist/SongFilters.h"

#include "config/ConfigManager.h"

namespace home {

SongRows DefaultSongFilterStrategy::GetSongConfigs(const SongFilterContext& context) {
    const auto& songs = config::ConfigManager::Instance()->configSongData();
    return songs ? songs->GetSongListFilter2(context.Key.empty() ? "All" : context.Key) : SongRows();
}

SongRows SuggestedSongFilterStrategy::GetSongConfigs(const SongFilterContext& context) {
    if (cache.empty() && context.ConfigSongData) cache = context.ConfigSongData->GetAllSong();
    return cache;
}

}  // namespace home
