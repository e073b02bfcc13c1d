// Plays the music of a song while its card is looked at, from its beginning and in a loop:
//
//     PlaySongPreviewManager::Instance()->PlayPreviewStreaming(song);
//
// One song is marked as the one that plays, from the moment it is asked for; asking for it again ends that. Cards hear
// of loading, playing and failing over the bus. A file that comes after the player has left the menus is dropped.
#pragma once
#include "app/Singletons.h"
#include "assets/download/WWW.h"
#include "engine/base/Event.h"
#include "engine/sound/AudioClip.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Room.h"

namespace songs {

// Comes with the message OnProgressPreview.
struct PreviewTypeCallBack {
    int id = -1;
    float progress = 0;
};

enum class AudioType { MPEG, OggVorbis, WAV, AIFF };

class PlaySongPreviewManager : public app::MonoSingleton<PlaySongPreviewManager> {
public:
    using Song = Shared<ConfigSongDataItem>;
    using OnLoaded = Callback<Song, Asset<AudioClip>>;
    using OnFailed = Callback<Song>;  // with none when the player has left

    static constexpr int MAX_SOURCE_FOR_DOWNLOAD = 10;

    // Without callbacks the clip is played, and a failure announced. The first tries a download again, the second
    // gives up at once, and as soon as the player leaves.
    void PlayPreview(const Song& song, OnLoaded cbLoadComplete = {}, OnFailed cbLoadFail = {});
    void PlayPreviewStreaming(const Song& song, OnLoaded cbLoadComplete = {}, OnFailed cbLoadFail = {});
    void PlayFirstSongAsPreview();

    void SetID(int id, std::string lykid);  // only marks it
    int idSongPlay() const { return _idSongPlay; }
    bool IsSongPlaying(int id, std::string_view lykid) const { return id < 1 ? lykid == _lykid : id == _idSongPlay; }
    void StopPreview();
    void StopPreviewById(int id, std::string_view lykid);
    void Reset();  // the music of the menus comes back
    float SetPreviewVolume(float volume);

    static bool IsValidForPreviewPlaying();  // true on screens that play no previews
    static AudioType GetAudioType(std::string_view url);

    static void Describe(TypeBuilder<PlaySongPreviewManager>& t);

private:
    struct Load {
        Song song;
        OnLoaded onLoaded;
        OnFailed onFailed;
        std::string url{};
        bool isLocal = false;
    };

    std::optional<Load> Begin(const Song& song, OnLoaded onLoaded, OnFailed onFailed);
    void LoadAndPlayPreview(const Load& load);
    Routine LoadAndPlayPreviewStreaming(Load load);
    void Finish(const Load& load, assets::WWW file);
    void ClearMarkOf(const Song& song);
    void defaultLoadComplete(Song song, Asset<AudioClip> clip);
    void defaultLoadFail(Song song);

    int _idSongPlay = -1;
    std::string _lykid;
    float _previewVolume = 1;
    int currSource = 0;  // loads under way
};

}  // namespace songs
