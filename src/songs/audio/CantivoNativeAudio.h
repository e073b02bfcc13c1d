// The music of a run, played from its file with its own speed and pitch. Level preparation opens the file; the board
// plays it, moves it and asks for its place. All of it is about the one song that SP holds.
#pragma once
#include "app/Singletons.h"
#include "engine/sound/AudioClip.h"
#include "songs/Room.h"
#include "songs/audio/SP.h"

namespace songs {

class CantivoNativeAudio : public app::MonoSingleton<CantivoNativeAudio> {
public:
    // Whether songs are played here and not by an audio source: asked by who loads them and by who plays them.
    static bool IsUsed();

    void Init() {}
    void OnAVRestart() {}
    void OpenAudio(const std::string& filePath) { SP::OpenAudio(filePath, 1); }
    void CloseAudio() { SP::CloseAudio(); }

    // In seconds. Never 0, for callers divide by it: next to nothing while no song is open.
    float GetClipLength() const;
    Asset<AudioClip> GetClip() const;  // the open song's samples, not copied; none until they are decoded
    float GetCurrentVolume() const { return SP::volume(); }
    float GetCurrentTimeInClip() const { return SP::playingPosition(); }  // seconds of the song, at any speed
    bool IsPlay() const { return SP::isPlaying(); }

    void SetPlayOrPause(bool isPlay) { SP::SetPlayPause(isPlay); }
    void PlayMuteAtStart();  // stands at the beginning
    void PlayAtPostion(float second, float volume, float speed);
    void PlayChangeSpeedAndVolume(float volume, float speed);
    void SetPlayingSpeed(float speed) { SP::SetPlayingSpeed(speed); }  // 1 to 4
    void SetChangePitch(bool value) { SP::SetPreservePitch(!value); }  // whether the pitch follows the speed
    void SetVolume(float volume) { SP::SetVolume(volume); }
    void Seek(float second) { SP::SetPlayingPosition(second); }

    static void Describe(TypeBuilder<CantivoNativeAudio>& t);
};

}  // namespace songs
