// Where in Discover the player is. Home ends with each song, so the player's service holds this, and the same page
// opens again when he comes back.
#pragma once
#include "player/Room.h"

namespace player {

enum class DiscoveryKind { ALBUM, ARTIST, GENRE };

// The page with all of a kind.
struct BackupGridDiscovery {
    DiscoveryKind kind = DiscoveryKind::ALBUM;
};

// The page with the songs of one album, artist or genre.
struct BackupSongListDiscovery {
    DiscoveryKind kind = DiscoveryKind::ALBUM;
    std::string id, title;
};

// One step down from the shelves.
struct StateListSuggestion {
    enum class Page { Grid, Songs } page = Page::Grid;
    float scrolled = 0;  // units from the top
};

}  // namespace player
