#include "assets/download/PreDownloadSongManager.h"

#include "songs/ConfigSongDataItem.h"

namespace assets {

REGISTER_COMPONENT(PreDownloadSongManager);

void PreDownloadSongManager::Describe(TypeBuilder<PreDownloadSongManager>& t) { t.Base<MonoSingleton>(); }

void Describe(EnumBuilder<PreDownloadState>& e) {
    using enum PreDownloadState;
    e.Values<EMPTY, DOWNLOADING, DOWNLOADED_SONG, DOWNLOADED_MIDI, DONE>();
}

void PreDownloadSongManager::UpdateSongState(const Shared<songs::ConfigSongDataItem>& song, PreDownloadState state) {
    status.Set(song->GetCorrectSongId(), state);
}

PreDownloadState PreDownloadSongManager::GetSongState(const Shared<songs::ConfigSongDataItem>& song) const {
    return status.Get(song->GetCorrectSongId(), PreDownloadState::EMPTY);
}

}  // namespace assets
