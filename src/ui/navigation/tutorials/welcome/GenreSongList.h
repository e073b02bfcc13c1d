// The tutorial's songs by their genres, and the four that suit what a new player says they like.
#pragma once
#include "engine/base/Dictionary.h"
#include "engine/base/Shared.h"
#include "ui/navigation/Room.h"

namespace songs {
class ConfigSongDataItem;
}

namespace navigation {

struct GenreSongList {
    using Song = Shared<songs::ConfigSongDataItem>;

    std::vector<Song> songs;

    // "12;34;": ids of the tutorial's catalogue. An empty text gives its first four.
    static GenreSongList FromText(std::string_view ids);
    std::string SongsIdToString() const;
};

struct SongGenres {
    GenreSongList::Song song;
    std::string genres;  // separated by ";"
};

struct GenreTutorialList {
    // By genre, and songs of several also under all of these, sorted and joined by ";".
    Dictionary<std::string, GenreSongList> genreSongLists;
    Dictionary<int, SongGenres> songsGenreDict;

    void Add(const GenreSongList::Song& song);
    // Up to four, from the chosen genres in turn; from all genres where none of these has a song.
    GenreSongList Pick(const std::vector<std::string>& chosen) const;
};

}  // namespace navigation
