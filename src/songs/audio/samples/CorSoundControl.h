// The music of the sample screen. Files go into CorNativeAudio; all else drives an audio source, which keeps running
// without a sound when it is stopped, so that the next start has no delay.
#pragma once
#include "app/Singletons.h"
#include "engine/base/Log.h"
#include "engine/sound/AudioSource.h"
#include "songs/Room.h"

namespace songs {

enum class CorSoundStatus : int { NOT_READY = 1, READY, PLAYING, PAUSE, PAUSE_BY_BACKGROUND, STOP, UNKNOWN };

class CorSoundControl : public app::MonoSingleton<CorSoundControl> {
public:
    bool isShowLog = false;
    Ref<AudioSource> audioSource;  // none: one is added

    void Init() {}
    CorSoundStatus GetStatus() const { return audioStatus; }

    // A packaged file, "jar:file://" and its path, is first copied into the save folder; any other is looked for there
    // by its name.
    void LoadNativeMusicFromPath(const std::string& path, Callback<bool> action);
    void LoadNativeFromPersistentPath(const std::string& path, Callback<bool> action);
    Routine CacheFromStreammingAssetToPersistent(std::string url, std::string pathCache, Callback<bool> callback);
    void LoadAudioClip(const Asset<AudioClip>& clip);
    void SetupInfo();
    void SetupForReduceLatency();

    void PlaySound(float fromTime, float speed, float volume);
    void StopSound();
    void SetPause(bool isPause);
    bool IsPlaying() const { return audioSource->IsPlaying(); }
    float GetTimeInPlayNow() const { return float(audioSource->Time()); }
    float GetCurrentClipLength() const { return timeClip; }
    void ShowLog(const std::string& log, LogKind logType = LogKind::Info) const;

    void OnCreate() override;
    static void Describe(TypeBuilder<CorSoundControl>& t);

private:
    Asset<AudioClip> mainClip;
    CorSoundStatus audioStatus = CorSoundStatus::UNKNOWN;
    float timeClip = 1;
};

}  // namespace songs
