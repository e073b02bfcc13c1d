// How much a song would have to explain before it begins. The game offers songs by it, so that new kinds of tile come
// one by one; what is explained in the end is told by the chart (AMidiParser).
#pragma once
#include "songs/ConfigSongDataItem.h"

namespace songs {

class TileLessons {
public:
    // By the song's name in its links ("canon-in-d"), the numbers of the panels, as GlobalService's music_tut_list has
    // them. Read anew, for it is seldom asked.
    static std::map<std::string, std::vector<int>> BySong();

    // Those that explain more to this player come later, and among these the harder ones. What explains nothing, or is
    // not in the table, keeps its order at the front.
    static void GentlestFirst(std::vector<Shared<ConfigSongDataItem>>& songs);
};

}  // namespace songs
