// Loads the main song list: which songs are shown, in what order, and the level that each takes. It may come from a
// server under a link of its own; what cannot be read falls back to the list that the game is packaged with.
#pragma once
#include "songs/catalogue/SongDataItemDTO.h"
#include "songs/catalogue/TableLink.h"

namespace songs {

class TheNewSongListManager {
public:
    using SongList = std::vector<CompactSongItem>;

    static constexpr const char* MainSongListPrefKey = "main_song_list_pref_key";
    static constexpr const char* IS_CUSTOM_SONG_LIST_URL = "IS_CUSTOM_SONG_LIST_URL";
    static constexpr const char* CUSTOM_SONG_LIST_URL = "CUSTOM_SONG_LIST_URL";
    static constexpr const char* EVENT_CHECK_SONG_LIST_OTA = "check_songlist_ota";
    static constexpr const char* EVENT_SONG_LIST_OTA_LOAD_START = "songlist_ota_load_start";
    static constexpr const char* EVENT_SONG_LIST_OTA_LOAD_END = "songlist_ota_load_end";

    // Both throw std::runtime_error when the packaged list cannot be read.
    static Task<SongList> LoadSongList();
    static Task<SongList> LoadPackagedSongList();

    static bool HasCached();  // whether a catalogue has been installed

    // For developers, who see them in their panel; loading does not read them.
    static bool IsUsingCustomSongListURL();
    static std::string CustomSongListURL();
    static void SetUseCustomSongListURL(int use);
    static void SetCustomSongListURL(const std::string& url);

private:
    static Task<SongList> LoadRemote(TableLink link);
    static Task<SongList> Parse(std::string table);  // empty when it cannot be read
    struct Reading {
        SongList songs;
        bool isDamaged = false;  // something came that could not be read
    };
    static Task<bool> Read(std::string table, Shared<Reading> reading);
};

}  // namespace songs
