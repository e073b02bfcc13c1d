/*
 * Holds a copy of the remote genre settings, the genres sorted from it, and the songs already
 * looked up for a genre, all static and filled on first use. The names, orders and infos of genres
 * are derived from CurrentGenreConfig, so they agree with each other while that copy lives.
 * ClearGenreData drops the copy and the sorted list, and the next call builds them anew.
 */
#include "songs/catalogue/GenreController.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/MenuConfig.h"
#include "content/rows/SongRowConverter.h"
#include "engine/base/Text.h"
#include "songs/catalogue/ConfigSongData.h"

namespace songs {

using config::ConfigManager;
using config::GenreConfigInfo;

Shared<config::GenreConfig> GenreController::CurrentGenreConfig() {
    const auto& remote = ConfigManager::Instance()->configsFrb->genreConfig;
    // A copy, for newer settings are read into the same record.
    if (!currentGenreConfig && remote) currentGenreConfig = MakeShared<config::GenreConfig>(*remote);
    // Null as long as the remote settings have no genreConfig; the next call then tries again.
    return currentGenreConfig;
}

void GenreController::ClearGenreData() {
    currentGenreConfig = nullptr;
    sortedGenre->clear();
}

std::vector<std::string> GenreController::GetActiveGenre() {
    std::vector<std::string> genres;
    if (const auto config = CurrentGenreConfig())
        for (const auto& info : config->genreInfos) genres.push_back(info.genre);
    // Stands in when there are no settings or they list no genre.
    if (genres.empty()) genres = {"blue", "dance", "edm", "hiphop", "jazz", "pop", "rnb", "rock"};
    return genres;
}

Shared<GenreConfigInfo> GenreController::GetGenreConfigInfo(std::string_view genre) {
    const auto config = CurrentGenreConfig();
    if (!config) return nullptr;
    const auto info = std::ranges::find(config->genreInfos, genre, &GenreConfigInfo::genre);
    if (info == config->genreInfos.end()) return nullptr;
    return config.Part(*info);
}

int GenreController::GetGenreOrder(std::string_view genreName) {
    if (const auto info = GetGenreConfigInfo(genreName)) return info->GetOrder(0);
    app::LogV2::LogError("Could not found this genre name: " + std::string(genreName));
    return 1000;
}

const GenreController::Genres& GenreController::SortedGenre() {
    const auto config = CurrentGenreConfig();
    // Settings without genres must stop here: GetActiveGenre would give its default names, for
    // which there are no infos.
    if (!sortedGenre->empty() || !config || config->genreInfos.empty()) return sortedGenre;
    static constexpr std::string_view noMusic[] = {"favorite", "battleonline", "history", "get3crown"};
    std::vector<std::pair<int, std::string>> genres;
    for (const auto& genre : GetActiveGenre())
        if (!std::ranges::count(noMusic, genre)) genres.emplace_back(GetGenreOrder(genre), genre);
    // Genres of equal order stay as configured: pop 2, rock 1, jazz 2 become rock, pop, jazz.
    std::ranges::stable_sort(genres, {}, &std::pair<int, std::string>::first);
    for (const auto& [order, genre] : genres) {
        const auto info = GetGenreConfigInfo(genre);
        // A name that is configured twice finds its first entry both times, so the second is left
        // out here.
        if (info && !std::ranges::count(*sortedGenre, info)) sortedGenre->push_back(info);
    }
    content::SongRowConverter::cacheGenre = *sortedGenre;
    return sortedGenre;
}

const GenreController::Songs& GenreController::GetAndCacheSongsByGenre(std::string_view genre) {
    static const Songs none;
    const auto key = Lower(genre);
    if (const auto* songs = cachedSongsGenre->Find(key)) return *songs;
    const auto& catalogue = ConfigManager::Instance()->ConfigGenreSong();
    // Not cached, so that the genre is looked up again once there is a catalogue.
    if (!catalogue) return none;
    const auto& songs = cachedSongsGenre->Set(key, catalogue->GetSongsByGenre(key));
    // Places count from 1 and are given once, when the genre enters the cache.
    for (int i = 0; i < int(songs.size()); ++i) songs[i]->indexInList = i + 1;
    return songs;
}

}  // namespace songs
