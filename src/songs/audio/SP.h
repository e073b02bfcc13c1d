// The one song that is open for play. CantivoNativeAudio plays it for the board; level preparation asks here whether
// its file has really been opened.
#pragma once
#include <optional>
#include <string>

namespace songs {

class SP {
public:
    // A path that is open already, or that can't be read, changes nothing: close first, and look at the duration.
    static void OpenAudio(const std::string& path, std::optional<float> setSpeed = {},
                          std::optional<bool> setPreservePitch = {});
    static void CloseAudio();

    static float duration();  // seconds; 0 while no song is open

    static void Play();
    static void Pause();
    static void SetPlayPause(bool play) { play ? Play() : Pause(); }
    static bool isPlaying();

    static float playingPosition();  // what is heard, in seconds of the song at any speed
    static void SetPlayingPosition(float seconds);

    // These three stay from song to song.
    static float volume();
    static void SetVolume(float volume);       // 0 to 1
    static void SetPlayingSpeed(float speed);  // 1 to 4
    static void SetPreservePitch(bool preserve);
};

}  // namespace songs
