#include "songs/catalogue/GenreController.h"

namespace songs {

Shared<config::GenreConfig> GenreController::CurrentGenreConfig() { return nullptr; }
void GenreController::ClearGenreData() {}

std::vector<std::string> GenreController::GetActiveGenre() {
    return {"blue", "dance", "edm", "hiphop", "jazz", "pop", "rnb", "rock"};
}

Shared<config::GenreConfigInfo> GenreController::GetGenreConfigInfo(std::string_view) { return nullptr; }
int GenreController::GetGenreOrder(std::string_view) { return 1000; }

const GenreController::Genres& GenreController::SortedGenre() {
    static const Genres none;
    return none;
}

const GenreController::Songs& GenreController::GetAndCacheSongsByGenre(std::string_view) {
    static const Songs none;
    return none;
}

}  // namespace songs
