// How catalogues of songs get into the holder.
#include "config/ConfigManager.h"
#include "config/tables/ArtistTables.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/ConfigSongDataSummary.h"
#include "songs/catalogue/ConfigSongPack.h"
#include "songs/catalogue/ConfigSpecialSong.h"

namespace config {

using songs::SongConfigType;

namespace {
// The kind is written into the shared catalogue itself, so one that is put into two slots ends up
// with the kind of the later call. Null empties the slot.
void Store(ConfigManager::Catalogue& slot, const ConfigManager::Catalogue& catalogue, SongConfigType kind) {
    if (catalogue) catalogue->mSongType = kind;
    slot = catalogue;
}
}  // namespace

void ConfigManager::SetConfigSongData(const Catalogue& catalogue) {
    Store(songData, catalogue, SongConfigType::Main);
    // These steps run on the object that songData already points to, so the holder sees the result
    // without a second assignment.
    if (catalogue) {
        catalogue->SummarySongID();
        catalogue->FixWrongData();
        catalogue->FilterCountry();
        catalogue->FilterOutTutorialSongs();
    }
    // Done for null too, so the shared list does not go on pointing to a catalogue that songData
    // has given up.
    songs::ConfigSongDataItem::cacheSongMainList = catalogue;
}

void ConfigManager::SetConfigGenreSong(const Catalogue& catalogue) {
    Store(configGenreSong, catalogue, SongConfigType::Genre);
}

void ConfigManager::SetConfigOnlineSong(const Catalogue& catalogue) {
    Store(configOnlineSong, catalogue, SongConfigType::Online);
}

void ConfigManager::SetConfigSongShard(const Catalogue& catalogue) {
    Store(configSongShard, catalogue, SongConfigType::SongShard);
}

// Repeats the steps of Store, whose slot has the type Catalogue and cannot bind to this pointer.
void ConfigManager::SetConfigSpecialSong(const Shared<songs::ConfigSpecialSong>& table) {
    if (table) table->mSongType = SongConfigType::Special;
    configSpecialSong = table;
}

void ConfigManager::SetArtistAndGenreConfigData(const Shared<ConfigArtistAndGenreData>& table) {
    artistAndgenreConfigData = table;
    if (table) table->SplitArtistAndGenre();
}

void ConfigManager::ClearSongData() {
    songData = nullptr;
    configOnlineSong = nullptr;
    configSongPack = nullptr;
    // A new object instead of null, so that code reading the summary afterwards still finds one.
    ConfigSongDataSummary = MakeShared<songs::ConfigSongDataSummary>();
}

}  // namespace config
