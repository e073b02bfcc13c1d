// The songs of Songs.h and their composers, in the form of the content service. A song's id there is its "lyk_id_v3",
// and it has a file for every slot that the game knows.
#pragma once
#include <vector>

#include "standin/Songs.h"

namespace standin {

class ContentRecords {
public:
    static const std::vector<Json>& Songs();  // those of the main list
    static const Json& IntroSong();           // the music of the menus, which no search finds
    static std::vector<Json> Artists();       // the more songs, the more popular
    // The other songs that share a genre with one of these.
    static std::vector<std::string> Recommended(const std::vector<std::string>& ids);
};

}  // namespace standin
