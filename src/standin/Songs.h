// The songs that all services know: the packaged ones, and behind them those of "standin/more-songs.tsv", which only
// the stand-in has. That table has columns of the song table and of the main list, in any order.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "standin/Call.h"

namespace standin {

struct Song {
    std::map<std::string, std::string, std::less<>> cells;  // by the names of the columns

    // "" for a column that it lacks.
    std::string operator[](std::string_view column) const;
    int Id() const;
};

class Songs {
public:
    // Every row of "song-metadata".
    static const std::vector<Song>& All();
    // Those of the main list, in its order, and with its cells laid over their own.
    static const std::vector<Song>& Listed();
    // Null when there is none. A listed song is given as Listed has it.
    static const Song* Find(int id);

    // The two tables as the game reads them.
    static const std::string& TableText();
    static const std::string& ListText();
    // Its 51 cells in the older catalogues, which are read by position; each under a name of its own.
    static Fields FixedCells(const Song& song);
    static std::string FixedTableText();  // the listed songs in that form, under a header

    // A chart, music or cover by its bare name, "fur-elise.ogg", or the menus' "idle.ogg"; else 404.
    static Answer File(const std::string& name);
};

}  // namespace standin
