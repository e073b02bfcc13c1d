// How far the chart and the music of each song are on the device, and fetching both ahead of play. Every change by a
// download is announced as DonePredownloadSong, with the song's id and its new state. Nothing here is saved.
#pragma once
#include "app/Singletons.h"
#include "assets/Room.h"

namespace songs {
class ConfigSongDataItem;
}

namespace assets {

class WWW;

enum class PreDownloadState : int { EMPTY = 0, DOWNLOADING = 1, DOWNLOADED_SONG = 2, DOWNLOADED_MIDI = 3, DONE = 4 };
void Describe(EnumBuilder<PreDownloadState>& e);

class PreDownloadSongManager : public app::MonoSingleton<PreDownloadSongManager> {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    // Looks at the device the first time only. Packaged files count.
    PreDownloadState CheckSongState(const Song& song);
    bool IsDownloading(const std::string& id) const { return status.Get(id) == PreDownloadState::DOWNLOADING; }
    void UpdateSongState(const Song& song, PreDownloadState state);
    // What its state says is missing. The player is told when that fails.
    void DownloadSong(const Song& song);
    static bool IsCached(const std::string& path);

    static void Describe(TypeBuilder<PreDownloadSongManager>& t);

private:
    struct Order {
        Song song;
        int missing = 0;  // files
    };

    void Fetch(const Shared<Order>& order, bool isMusic);
    Task<> Keep(Shared<Order> order, bool isMusic, WWW file);
    void Fail(const Song& song);
    void Announce(const Song& song, PreDownloadState state);

    Dictionary<std::string, PreDownloadState> status;  // by GetCorrectSongId
};

}  // namespace assets
