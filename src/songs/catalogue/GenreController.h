// The music genres that discovery shows, in their configured order, and the songs of each. A face: no genre is
// configured.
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
    static void ClearGenreData();
    static std::vector<std::string> GetActiveGenre();
    static Shared<config::GenreConfigInfo> GetGenreConfigInfo(std::string_view genre);
    static int GetGenreOrder(std::string_view genreName);  // 1000 for one that is not configured
    static const Genres& SortedGenre();
    static const Songs& GetAndCacheSongsByGenre(std::string_view genre);
};

}  // namespace songs
