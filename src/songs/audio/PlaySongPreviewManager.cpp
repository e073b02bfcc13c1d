#include "songs/audio/PlaySongPreviewManager.h"

namespace songs {

REGISTER_COMPONENT(PlaySongPreviewManager);

void PlaySongPreviewManager::Describe(TypeBuilder<PlaySongPreviewManager>& t) { t.Base<MonoSingleton>(); }

void PlaySongPreviewManager::PlayPreview(const Song& song, OnLoaded, OnFailed) {
    if (song) SetID(song->id, song->lykID);
}

void PlaySongPreviewManager::PlayPreviewStreaming(const Song& song, OnLoaded cbLoadComplete, OnFailed cbLoadFail) {
    PlayPreview(song, cbLoadComplete, cbLoadFail);
}

void PlaySongPreviewManager::SetID(int id, std::string lykid) {
    _idSongPlay = id;
    _lykid = std::move(lykid);
}

void PlaySongPreviewManager::StopPreviewById(int id, std::string_view lykid) {
    if (IsSongPlaying(id, lykid)) StopPreview();
}

}  // namespace songs
