// The song table, the main list and the albums, which the game asks for at every start once the tutorial is done;
// and the sheet of songs that testers can choose in their place, which here is the same table.
#include "standin/Service.h"
#include "standin/Songs.h"

namespace standin {

class SongListsOverTheAir : public Service {
    void Routes(Router& r) override {
        r.Get("/ota/song-metadata.tsv", [](const Call&) { return Answer::Text(Songs::TableText()); });
        r.Get("/ota/songs.tsv", [](const Call&) { return Answer::Text(Songs::ListText()); });
        r.Get("/ota/albums.tsv", [](const Call&) { return Answer::File("albums.tsv"); });
    }
};
REGISTER_SERVICE("media", SongListsOverTheAir);

class TestSongSheet : public Service {
    void Routes(Router& r) override {
        r.Get("/songs.tsv", [](const Call&) { return Answer::Text(Songs::TableText()); });
    }
};
REGISTER_SERVICE("test_songs", TestSongSheet);

}  // namespace standin
