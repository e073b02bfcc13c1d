// The music genres that discovery shows, in their configured order, and the songs of each. The genres come with the
// remote settings (genreConfig) and are read once.
#pragma once
#include "songs/ConfigSongDataItem.h"

namespace config {
struct GenreConfig;
struct GenreConfigInfo;
}  // namespace config

namespace songs {

class GenreController {
public:
    using Genres = std::vector<Shared<config::GenreConfigInfo>>;
    using Songs = std::vector<Shared<ConfigSongDataItem>>;

    static Shared<config::GenreConfig> CurrentGenreConfig();
    static void ClearGenreData();  // the settings are read anew
    static std::vector<std::string> GetActiveGenre();
    static Shared<config::GenreConfigInfo> GetGenreConfigInfo(std::string_view genre);
    static int GetGenreOrder(std::string_view genreName);  // 1000 for one that is not configured
    static const Genres& SortedGenre();
    // Counts them, too: each song knows its place among them. Letter case does not matter.
    static const Songs& GetAndCacheSongsByGenre(std::string_view genre);

private:
    static inline Static<Shared<config::GenreConfig>> currentGenreConfig;
    static inline Static<Genres> sortedGenre;
    static inline Static<Dictionary<std::string, Songs>> cachedSongsGenre;
};

}  // namespace songs
