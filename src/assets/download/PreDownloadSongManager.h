// How far the files of each song are on the device.
// Stub: it remembers what it is told, and fetches nothing ahead.
#pragma once
#include "app/Singletons.h"
#include "assets/Room.h"

namespace songs {
class ConfigSongDataItem;
}

namespace assets {

enum class PreDownloadState : int { EMPTY = 0, DOWNLOADING = 1, DOWNLOADED_SONG = 2, DOWNLOADED_MIDI = 3, DONE = 4 };
void Describe(EnumBuilder<PreDownloadState>& e);

class PreDownloadSongManager : public app::MonoSingleton<PreDownloadSongManager> {
public:
    void UpdateSongState(const Shared<songs::ConfigSongDataItem>& song, PreDownloadState state);
    PreDownloadState GetSongState(const Shared<songs::ConfigSongDataItem>& song) const;
    static void Describe(TypeBuilder<PreDownloadSongManager>& t);

private:
    Dictionary<std::string, PreDownloadState> status;  // by the song's id
};

}  // namespace assets
