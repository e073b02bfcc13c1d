/*
 * Serves the buttons of a test scene. Two of them fetch the same piece through Download, from the
 * package or the server, and give the clip to CorSoundControl, which the playing buttons then
 * drive. LoadNative and LoadNativeAudio take files from the save folder to the native player
 * instead. SetStatus shows the state of a load, and the controls appear only after a success.
 */
#include "songs/audio/samples/NativeAudioSamples.h"

#include "app/Deployment.h"
#include "app/LogV2.h"
#include "assets/download/WWW.h"
#include "assets/files/FileUtilities.h"
#include "config/GameConst.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Format.h"
#include "engine/data/Files.h"
#include "songs/audio/samples/CorNativeAudio.h"
#include "songs/audio/samples/CorSoundControl.h"

namespace songs {

using app::LogV2;
using assets::FileUtilities;
using config::GameConst;

REGISTER_COMPONENT(NativeAudioSamples);

DEVELOPER_ENTRY("Songs/Audio samples", From::Home, [] { devtools::OpenSandbox("NativeAudioSamples"); });

namespace {

const std::string sampleMusic = "first-light.ogg";

// Download saves under this name and LoadNative looks for it, so both must build it here:
// "a/b/first-light.ogg" gives "Data/first-light.ogg".
std::string SampleCacheName(const std::string& url) { return "Data/" + url.substr(url.rfind('/') + 1); }

}  // namespace

void Describe(EnumBuilder<LoadingAudioStatus>& e) {
    using enum LoadingAudioStatus;
    e.Values<Load_StreamingAsset, Load_FromInternet, Load_Success, Load_Fail, None>();
}

void NativeAudioSamples::Describe(TypeBuilder<NativeAudioSamples>& t) {
    using N = NativeAudioSamples;
    t.Base<Component>();
    t.Fields<&N::groupUIControl, &N::textInfo>();
    t.Operations<&N::LoadFileFromAssetSteam, &N::LoadFileFromInternet, &N::LoadNative, &N::LoadNativeAudio, &N::GetInfo,
                 &N::Play, &N::Seek10, &N::Stop, &N::Pause>();
}

void NativeAudioSamples::SetStatus(LoadingAudioStatus value) {
    status = value;
    groupUIControl->SetActive(status == LoadingAudioStatus::Load_Success);
    textInfo->SetText(ToText(status));
}

void NativeAudioSamples::LoadFileFromAssetSteam() {
    // The new clip will be running, so the next press of Pause has to pause it, not resume.
    isPause = false;
    const auto path = GameConst::FILE_PATH + Files::Packaged("cached_songs/" + sampleMusic);
    LogV2::LogWarning("LoadFileFromAssetSteam:" + path);
    SetStatus(LoadingAudioStatus::Load_StreamingAsset);
    // False, because a packaged file is on the device already and needs no copy in the save
    // folder.
    RunRoutine(Download(path, false));
}

void NativeAudioSamples::LoadFileFromInternet() {
    isPause = false;
    const auto url = app::ServiceAddress("songs", "/" + sampleMusic);
    LogV2::LogWarning("LoadFileFromInternet:" + url);
    SetStatus(LoadingAudioStatus::Load_FromInternet);
    RunRoutine(Download(url, true));
}

Routine NativeAudioSamples::Download(std::string url, bool isCached) {
    // The name is taken before url may be replaced by the path of the saved copy.
    const auto cacheName = SampleCacheName(url);
    const bool isAtHand = isCached && FileUtilities::IsFileExist(cacheName);
    if (isAtHand) url = GameConst::FILE_PATH + FileUtilities::GetWritablePath(cacheName);
    const assets::WWW request(url, assets::WWWType::AudioClip);
    co_await request;
    LogV2::Log("Finish www:" + url);
    if (!request.error().empty()) {
        LogV2::LogError(request.error());
        // CorSoundControl has not been touched yet, so it keeps its earlier clip.
        co_return SetStatus(LoadingAudioStatus::Load_Fail);
    }
    // Bytes that were just read from the saved copy are not written back to it.
    if (isCached && !isAtHand) FileUtilities::SaveFile(request.bytes(), cacheName);
    // The clip is handed over before the status changes, so the controls do not appear without it.
    CorSoundControl::Instance()->LoadAudioClip(request.GetAudioClip());
    SetStatus(LoadingAudioStatus::Load_Success);
}

void NativeAudioSamples::LoadNative(std::string url) {
    const auto path = FileUtilities::GetWritablePath(SampleCacheName(url));
    LogV2::LogError("AAA:" + path);
    const auto show = [this](bool isLoaded) {
        SetStatus(isLoaded ? LoadingAudioStatus::Load_Success : LoadingAudioStatus::Load_Fail);
    };
    // Nothing is fetched here: if the file was not saved before, the callback gets false and the
    // status becomes Load_Fail.
    CorSoundControl::Instance()->LoadNativeFromPersistentPath(path, {this, show});
}

void NativeAudioSamples::LoadNativeAudio() {
    const auto path = FileUtilities::GetWritablePath("test.mp3");
    LogV2::LogError("Path:" + path);
    CorNativeAudio::Instance()->LoadMusicPlayer(path);
}

void NativeAudioSamples::GetInfo() {
    // Reading the library directly goes past the test for a loaded file, so no warning is written,
    // and the time is in milliseconds. The text stays on the label until the next SetStatus.
    const auto& player = CorNativeAudio::Instance()->Library();
    const auto text = Format("Info:{0},{1},{2}", player.CurrentTimeInClip(), player.CurrentVolume(), player.IsPlay());
    LogV2::LogError(text);
    textInfo->SetText(text);
}

void NativeAudioSamples::Play() { CorSoundControl::Instance()->PlaySound(0, 1, 1); }
// This also starts the music if it was stopped or paused, at normal speed and full volume.
void NativeAudioSamples::Seek10() { CorSoundControl::Instance()->PlaySound(10, 1, 1); }
void NativeAudioSamples::Stop() { CorSoundControl::Instance()->StopSound(); }
// The flag is flipped and its new value passed on: from false, the first press pauses and the
// second resumes.
void NativeAudioSamples::Pause() { CorSoundControl::Instance()->SetPause(isPause = !isPause); }

}  // namespace songs
