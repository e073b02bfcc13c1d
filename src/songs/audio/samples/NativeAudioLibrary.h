// The second music player, which only the sample screen uses: one file at a time, beside the song of a run.
#pragma once
#include "songs/Room.h"

namespace songs {

class NativeAudioLibrary {
public:
    static std::shared_ptr<NativeAudioLibrary> Make();
    virtual ~NativeAudioLibrary() = default;

    virtual void SetUp(int sampleRate, int bufferSize) = 0;
    virtual bool Load(const std::string& filePath) = 0;
    virtual void ReleaseData() = 0;
    virtual void BeginFrame() = 0;

    virtual void PlayPause(bool play) = 0;
    virtual void Seek(double milliseconds) = 0;
    virtual void ChangeVolume(float volume) = 0;
    virtual void ChangePitch(float pitch) = 0;       // the speed, 1 to 4
    virtual void SetChangePitch(bool noChange) = 0;  // true: only the speed changes

    virtual bool IsPlay() const = 0;
    virtual int ClipLength() const = 0;  // milliseconds, as is the time
    virtual float CurrentTimeInClip() const = 0;
    virtual float CurrentVolume() const = 0;
};

}  // namespace songs
