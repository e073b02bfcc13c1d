/*
 * Stands before a NativeAudioLibrary and remembers whether it holds a file. The calls that play,
 * change or ask about the music pass HasFileFor, which warns when there is none, and then do
 * nothing or answer with a default. LoadMusicPlayer raises that flag and ReleaseOldData clears it.
 * Times are seconds here, except in PlayAtPostion, and milliseconds in the library.
 */
#include "songs/audio/samples/CorNativeAudio.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/data/Files.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundOutput.h"

namespace songs {

REGISTER_COMPONENT(CorNativeAudio);

void CorNativeAudio::Describe(TypeBuilder<CorNativeAudio>& t) {
    using C = CorNativeAudio;
    t.Base<MonoSingleton>();
    t.Operations<&C::Init, &C::SetPlayOrPause, &C::NativeChangePitch, &C::ReleaseOldData>();
}

void CorNativeAudio::Init() {
    // The exchange sets the flag and answers its old value, so a second call ends here and does
    // not set the library up again.
    if (std::exchange(hasInited, true)) return;
    int rate = 44100, size = 512;
    const int level = GetSDKLevel();
    ShowLog("Init() NativeAudio Android SDK version: " + ToText(level));
    // At 16 or below, which includes the 0 for an unreadable version, the defaults of 44100 and
    // 512 stay and no event is sent.
    if (level > 16) {
        rate = Sound::Rate();
        size = SoundOutput::bufferFrames;
        ShowLog("Init() Audio Sample rate: " + ToText(rate));
        ShowLog("Init() Audio Buffer size: " + ToText(size));
        Guarded([&] {
            analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
                "event_audio_device_info", {{"sample_rate", ToText(rate)}, {"buffer_size", ToText(size)}});
        });
    }
    library->SetUp(rate, size);
    // False lets the pitch follow the speed, until NativeSetOnChangePitch says otherwise.
    library->SetChangePitch(false);
}

int CorNativeAudio::GetSDKLevel() {
    const auto& system = Device().system;  // "Android OS 13 / API-33"
    const auto at = system.find("API-");
    // The 4 skips "API-", and atoi stops at the first character that is no digit: "API-33" gives
    // 33. A text without the mark gives 0.
    return at == system.npos ? 0 : std::atoi(system.c_str() + at + 4);
}

bool CorNativeAudio::LoadMusicPlayer(const std::string& filePath) {
    // The path alone proves nothing, since it is kept after a release and also set when Load
    // fails; only with the flag does it mean that this file is loaded.
    if (isLoad && filePath == fullFilePath) {
        ShowLog("LoadMusicPlayer() File is loaded already: " + filePath);
        return true;
    }
    // This comes before the test for the file, so asking for a missing one also ends the music
    // that was loaded.
    ReleaseOldData();
    if (!Files::Exists(filePath)) {
        ShowLog("LoadMusicPlayer() File Not Exists: " + filePath, LogKind::Error);
        return false;
    }
    isLoad = library->Load(filePath);
    fullFilePath = filePath;
    ShowLog("LoadMusicPlayer() File Exists to get Native Audio: " + filePath);
    return isLoad;
}

void CorNativeAudio::ReleaseOldData() {
    library->ReleaseData();
    isLoad = false;
}

bool CorNativeAudio::HasFileFor(const std::string& call) const {
    if (!isLoad) ShowLog(call + " Not load audio file by Native", LogKind::Warning);
    return isLoad;
}

float CorNativeAudio::GetClipLength() {
    // The cast comes before the division to keep the fraction: 2500 ms gives 2.5, where whole
    // numbers would give 2.
    return HasFileFor("GetClipLength()") ? float(library->ClipLength()) / 1000 : 1;
}
float CorNativeAudio::GetCurrentVolume() { return HasFileFor("GetCurrentVolume()") ? library->CurrentVolume() : 1; }
bool CorNativeAudio::IsPlay() { return HasFileFor("IsPlay()") && library->IsPlay(); }

float CorNativeAudio::GetCurrentTimeInClip() {
    return HasFileFor("GetCurrentTimeInClip()") ? library->CurrentTimeInClip() / 1000 : 0;
}

void CorNativeAudio::SetPlayOrPause(bool isPlay) {
    if (HasFileFor("SetPlayOrPause")) library->PlayPause(isPlay);
}

void CorNativeAudio::PlayMuteAtStart() {
    if (!HasFileFor("PlayMuteAtStart")) return;
    ShowLog("PlayMuteAtStart");
    PlayFrom(0, 0, 1);
}

void CorNativeAudio::PlayAtPostion(std::int64_t timeMS, float volume, float pitch) {
    if (!HasFileFor("PlayAtPostion")) return;
    PlayFrom(timeMS, volume, pitch);
    ShowLog(Format("PlayAtPostion: {0} ms, volume {1}, pitch {2}", timeMS, volume, pitch));
}

// Callers have checked for a file. Volume, pitch and position are set before playing starts, so
// that PlayMuteAtStart lets no sound out at the old volume.
void CorNativeAudio::PlayFrom(std::int64_t timeMS, float volume, float pitch) {
    PlayChangePitchAndVolume(volume, pitch);
    library->Seek(double(timeMS));
    library->PlayPause(true);
}

void CorNativeAudio::PlayChangePitchAndVolume(float volume, float pitch) {
    if (!HasFileFor("PlayChangePitchAndVolume")) return;
    library->ChangeVolume(volume);
    library->ChangePitch(pitch);
}

void CorNativeAudio::NativeChangePitch(float pitch) {
    if (HasFileFor("NativeChangePitch")) library->ChangePitch(pitch);
}

void CorNativeAudio::NativeSetOnChangePitch(bool onNoChange) {
    if (HasFileFor("NativeSetOnChangePitch")) library->SetChangePitch(onNoChange);
}

void CorNativeAudio::NativeChangeVolume(float volume) {
    if (HasFileFor("NativeChangeVolume")) library->ChangeVolume(volume);
}

void CorNativeAudio::Seek(float seekTo) {
    if (HasFileFor("Seek")) library->Seek(double(seekTo) * 1000);
}

void CorNativeAudio::ShowLog(const std::string& log, LogKind logType) const {
    // The switch holds back warnings and errors too, not just information; the static overload has
    // no such switch.
    if (isLog) ShowLog("CorNativeAudio", log, logType);
}

void CorNativeAudio::ShowLog(std::string_view owner, std::string_view log, LogKind logType) {
    // An exception "x" of owner "A" becomes "A Exception->x", any other kind "A->x".
    const auto line = std::string(owner).append(logType == LogKind::Exception ? " Exception->" : "->").append(log);
    if (logType == LogKind::Error || logType == LogKind::Exception) app::LogV2::LogError(line);
    if (logType == LogKind::Warning) app::LogV2::LogWarning(line);
    if (logType == LogKind::Info) app::LogV2::Log(line);
}

}  // namespace songs
