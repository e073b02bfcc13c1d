// Guards the second music player: until a file is loaded, each call only warns and gives a harmless answer. Nothing in
// the game plays through it; see NativeAudioSamples.
#pragma once
#include "app/Singletons.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "songs/audio/samples/NativeAudioLibrary.h"

namespace songs {

class CorNativeAudio : public app::MonoSingleton<CorNativeAudio> {
public:
    void Init();
    static int GetSDKLevel();
    void SetActiveLog(bool on) { isLog = on; }

    bool LoadMusicPlayer(const std::string& filePath);
    bool IsLoadedSP() const { return isLoad; }
    void ReleaseOldData();

    float GetClipLength();  // seconds, as is the time
    float GetCurrentTimeInClip();
    float GetCurrentVolume();
    bool IsPlay();

    void SetPlayOrPause(bool isPlay);
    void PlayMuteAtStart();
    void PlayAtPostion(std::int64_t timeMS, float volume, float pitch);
    void PlayChangePitchAndVolume(float volume, float pitch);
    void NativeChangePitch(float pitch);
    void NativeSetOnChangePitch(bool onNoChange);
    void NativeChangeVolume(float volume);
    void Seek(float seekTo);  // seconds

    const NativeAudioLibrary& Library() const { return *library; }
    // Writes the line behind the name of its class.
    static void ShowLog(std::string_view owner, std::string_view log, LogKind logType);

    void OnFrame() override { library->BeginFrame(); }
    static void Describe(TypeBuilder<CorNativeAudio>& t);

private:
    void ShowLog(const std::string& log, LogKind logType = LogKind::Info) const;
    bool HasFileFor(const std::string& call) const;
    void PlayFrom(std::int64_t timeMS, float volume, float pitch);

    std::shared_ptr<NativeAudioLibrary> library = NativeAudioLibrary::Make();
    std::string fullFilePath;
    bool isLoad = false;
    bool hasInited = false;
    bool isLog = Device().debugBuild;
};

}  // namespace songs
