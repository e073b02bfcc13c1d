// Loads the table of all songs: their names, links and how they play. Which of them are shown, and in what order, says
// the main list (TheNewSongListManager.h). Songs come from a server once the player has finished the tutorial; a table
// that is damaged, too short or lacks what it takes to play falls back to the one that the game is packaged with.
#pragma once
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/TableLink.h"

namespace songs {

class SongMetadataManager {
public:
    static constexpr const char* SONG_META_RESOURCE_PATH = "song-metadata";
    static constexpr const char* SAVED_SONG_METADATA_URL_PLAYER_PREFS_KEY = "saved_song_metadata_url";
    static constexpr const char* EVENT_CHECK_SONG_METADATA_OTA = "check_song_metadata_ota";
    static constexpr const char* EVENT_SONG_METADATA_OTA_LOAD_START = "song_metadata_ota_load_start";
    static constexpr const char* EVENT_SONG_METADATA_OTA_LOAD_END = "song_metadata_ota_load_end";

    // Both throw std::runtime_error when the packaged table cannot be read.
    static Task<Shared<ConfigSongData>> LoadSongMetadata();
    static Task<Shared<ConfigSongData>> LoadPackaged();

private:
    static Task<Shared<ConfigSongData>> LoadRemote(TableLink link);
    static Task<Shared<ConfigSongData>> Parse(std::string table);
    struct Reading {
        Shared<ConfigSongData> songs;
        std::string problem;  // of the last table that could not be used, and its code
        int code = 0;
    };
    static Task<bool> Read(std::string table, std::string url, Shared<Reading> reading);
};

}  // namespace songs
