// The tables that the game loads anew when its mode is switched: the catalogues in their older form, whose cells have
// fixed places, and albums and artists as they are packaged.
#include "standin/Router.h"
#include "standin/Service.h"
#include "standin/Songs.h"

namespace standin {

class ConfigTables : public Service {
    void Routes(Router& r) override {
        for (const char* name : {"Cantivo_SongData_2019_Jan2.txt", "BM_custommatch_NEW_songdata.txt"})
            r.Get(std::string("/ConfigGenenal/") + name,
                  [](const Call&) { return Answer::Text(Songs::FixedTableText()); });
        r.Get("/ConfigGenenal/Cantivo_Songpack_2019_Apr1.csv", [](const Call&) { return Answer::File("albums.tsv"); });
        r.Get("/ConfigGenenal/Discovery_mapping_artist.txt",
              [](const Call&) { return Answer::File("GameCachedData/Discovery_mapping_artist.tsv"); });
    }
};
REGISTER_SERVICE("media", ConfigTables);

}  // namespace standin
