// The music of a run, played from its file with its own speed and pitch. Level preparation opens the file, the board
// plays, moves and asks for its place. A face: nothing sounds; the song is a minute long, and its place runs on while
// it plays.
#pragma once
#include "app/Singletons.h"
#include "songs/Room.h"

namespace songs {

class CantivoNativeAudio : public app::MonoSingleton<CantivoNativeAudio> {
public:
    // Whether songs are played here and not by an audio source: asked by who loads them and by who plays them.
    static bool IsUsed();

    void Init() {}
    void OnAVRestart() {}
    void OpenAudio(const std::string& filePath);
    void CloseAudio();

    float GetClipLength();  // seconds
    float GetCurrentVolume() const { return volume; }
    float GetCurrentTimeInClip();  // seconds of the song, at any speed
    bool IsPlay() const { return isPlaying; }

    void SetPlayOrPause(bool isPlay);
    void PlayMuteAtStart();  // ready at the beginning, but silent
    void PlayAtPostion(float second, float volume, float speed);
    void PlayChangeSpeedAndVolume(float volume, float speed);
    void SetPlayingSpeed(float speed);  // 1 to 4
    void SetChangePitch(bool value);    // whether the pitch follows the speed
    void SetVolume(float newVolume) { volume = newVolume; }
    void Seek(float second);

    static void Describe(TypeBuilder<CantivoNativeAudio>& t);

private:
    float volume = 1;
    float speed = 1;
    bool isPlaying = false;
    float position = 0;  // when it began to play, or where it stands
    double beganAt = 0;  // real time
};

}  // namespace songs
