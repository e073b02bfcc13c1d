/*
 * Keeps an audio source running at volume 0 and makes music heard by setting its speed, time and
 * volume. Loading ends in SetupInfo and then SetupForReduceLatency, in this order, because the
 * source needs its clip before it starts. Native loads report through a callback, after a routine
 * has copied the file if it was packaged. Pausing does not change audioStatus.
 */
#include "songs/audio/samples/CorSoundControl.h"

#include "assets/download/WWW.h"
#include "assets/files/FileUtilities.h"
#include "songs/audio/samples/CorNativeAudio.h"

namespace songs {

using assets::FileUtilities;

REGISTER_COMPONENT(CorSoundControl);

void CorSoundControl::Describe(TypeBuilder<CorSoundControl>& t) {
    t.Base<MonoSingleton>();
    t.Fields<&CorSoundControl::isShowLog, &CorSoundControl::audioSource>();
}

void CorSoundControl::OnCreate() {
    if (!audioSource) audioSource = Object()->AddComponent<AudioSource>();
}

void CorSoundControl::LoadNativeMusicFromPath(const std::string& path, Callback<bool> action) {
    audioStatus = CorSoundStatus::UNKNOWN;
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole path is the name.
    const auto name = path.substr(path.rfind('/') + 1);
    if (path.find("jar:file://") == path.npos)
        return LoadNativeFromPersistentPath(FileUtilities::GetWritablePath(name), action);

    // Folders are dropped, so packaged files of the same name share one copy; the prefix keeps it
    // apart from a saved file of that name.
    const auto cacheName = "Cor_Native_" + name, fullPath = FileUtilities::GetWritablePath(cacheName);
    if (FileUtilities::IsFileExist(cacheName)) return LoadNativeFromPersistentPath(fullPath, action);
    const auto done = [=, this](bool isCopied) {
        if (!isCopied) return action(false);
        ShowLog("LoadNativeMusicFromPath From Persistent Path:" + fullPath);
        LoadNativeFromPersistentPath(fullPath, action);
    };
    RunRoutine(CacheFromStreammingAssetToPersistent(path, cacheName, {this, done}));
}

// The texts are taken by value because the routine lives on after its caller has returned;
// references could dangle after the first co_await.
Routine CorSoundControl::CacheFromStreammingAssetToPersistent(std::string url, std::string pathCache,
                                                              Callback<bool> callback) {
    // Here the package is no archive, but plain files.
    const assets::WWW request(url.starts_with("jar:") ? url.substr(4) : url, assets::WWWType::Bytes);
    co_await request;
    // Nothing is saved after a failed request, and an empty answer from SaveFile counts as a
    // failure too.
    const bool isCopied = request.error().empty() && !FileUtilities::SaveFile(request.bytes(), pathCache).empty();
    co_await Seconds(0.1);
    callback(isCopied);
}

void CorSoundControl::LoadNativeFromPersistentPath(const std::string& path, Callback<bool> action) {
    // The file goes to the native player alone; the source below is set up with mainClip. On
    // failure the status stays as it was.
    if (!CorNativeAudio::Instance()->LoadMusicPlayer(path)) return action(false);
    audioStatus = CorSoundStatus::READY;
    SetupInfo();
    SetupForReduceLatency();
    action(true);
}

void CorSoundControl::LoadAudioClip(const Asset<AudioClip>& clip) {
    mainClip = clip;
    SetupInfo();
    SetupForReduceLatency();
}

void CorSoundControl::SetupInfo() {
    audioSource->SetClip(mainClip);
    timeClip = mainClip ? float(mainClip->Length()) : 1;
}

void CorSoundControl::SetupForReduceLatency() {
    // The volume goes down before Play, or the start of the clip would be heard.
    audioSource->SetVolume(0);
    audioSource->Play();
}

void CorSoundControl::PlaySound(float fromTime, float speed, float volume) {
    audioStatus = CorSoundStatus::PLAYING;
    audioSource->SetPitch(speed);
    audioSource->SetTime(fromTime);
    // The volume comes after the jump, so the old position is not heard at the new volume.
    audioSource->SetVolume(volume);
    SetPause(false);
}

void CorSoundControl::StopSound() {
    audioStatus = CorSoundStatus::STOP;
    audioSource->SetVolume(0);
}

void CorSoundControl::SetPause(bool isPause) {
    // Equal means there is something to do: a pause is wanted while it plays, or playing while it
    // does not. Otherwise the call changes nothing.
    if (isPause == IsPlaying()) isPause ? audioSource->Pause() : audioSource->Play();
}

void CorSoundControl::ShowLog(const std::string& log, LogKind logType) const {
    if (isShowLog) CorNativeAudio::ShowLog("CorSoundControl", log, logType);
}

}  // namespace songs
