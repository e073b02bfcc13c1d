// Turns the records of the content service into rows of a catalogue, for searches and the lists of genres.
#pragma once
#include "config/remote/MenuConfig.h"
#include "content/Room.h"
#include "content/SongData.h"
#include "engine/base/Static.h"
#include "songs/ConfigSongDataItem.h"

namespace content {

class SongRowConverter {
public:
    using Row = Shared<songs::ConfigSongDataItem>;

    // The main catalogue's row of that song, else a new one. A damaged record throws std::invalid_argument.
    static Row FromSongData(const SongData& record);
    static Row ConvertFromLykDataForGenre(const SongData& record, const std::string& genre);
    // A row without a cover gets that of the genre.
    static void CheckValidSongCover(const Row& row, const std::string& genre);
    // Likewise with the first of its own genres that has one: for whoever is about to show it.
    static void CheckValidSongCover(const Row& row);

    static inline Static<std::vector<Shared<config::GenreConfigInfo>>> cacheGenre;  // set by GenreController
};

}  // namespace content
