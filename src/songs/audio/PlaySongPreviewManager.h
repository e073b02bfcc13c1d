// Plays a part of a song while its card is looked at. Stub: the song counts as playing, but nothing sounds.
#pragma once
#include "app/Singletons.h"
#include "engine/sound/AudioClip.h"
#include "songs/ConfigSongDataItem.h"

namespace songs {

class PlaySongPreviewManager : public app::MonoSingleton<PlaySongPreviewManager> {
public:
    using Song = Shared<ConfigSongDataItem>;
    using OnLoaded = Callback<Song, Asset<AudioClip>>;
    using OnFailed = Callback<Song>;

    void PlayPreview(const Song& song, OnLoaded cbLoadComplete = {}, OnFailed cbLoadFail = {});
    void PlayPreviewStreaming(const Song& song, OnLoaded cbLoadComplete = {}, OnFailed cbLoadFail = {});
    void SetID(int id, std::string lykid);
    bool IsSongPlaying(int id, std::string_view lykid) const { return id < 1 ? lykid == _lykid : id == _idSongPlay; }
    void StopPreview() { SetID(-1, ""); }
    void StopPreviewById(int id, std::string_view lykid);
    void Reset() { StopPreview(); }
    void PlayFirstSongAsPreview() {}
    float SetPreviewVolume(float volume) { return volume; }

    static void Describe(TypeBuilder<PlaySongPreviewManager>& t);

private:
    int _idSongPlay = -1;
    std::string _lykid;
};

}  // namespace songs
