/*
 * Loads the session's current song in a chain of steps, each of which starts the next once its own
 * work is done: chart, notes, music, then the signal that the song is ready. Both files go through
 * Fetch, except a chart found in the cache, which is read directly. The steps share
 * currentItemSongPlay, and their download callbacks belong to load. A failure ends the chain
 * through ShowUIInfo, which raises the error event, while a lack of storage opens a popup and
 * raises neither event.
 */
#include "songs/level/LevelLoader.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "assets/download/DownloadFileUtil.h"
#include "assets/download/ResourceLoaderManager.h"
#include "assets/files/FileUtilities.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Files.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/draw/DrawTweens.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "notemode/CantivoGameplayData.h"
#include "player/session/GlobalService.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/charts/CryptoHelper.h"
#include "songs/charts/MidiNoteGenerator.h"
#include "ui/navigation/SceneManager.h"

namespace songs {

using analytics::AnalyticsHelper;
using app::LogV2;
using assets::FileUtilities;
using assets::WWW;
using notemode::CantivoGameplayData;
using player::GlobalService;

namespace {

void LogOnboarding(const char* event) {
    if (GlobalService::Instance()->IsNewUser()) AnalyticsHelper::LogNormalAnalytic(event, "from", "onboarding");
}

}  // namespace

void LevelLoader::Describe(TypeBuilder<LevelLoader>& t) {
    t.Base<Component>();
    t.Fields<&LevelLoader::lblMessage, &LevelLoader::BG, &LevelLoader::progressbar>();
}
REGISTER_COMPONENT(LevelLoader);

void LevelLoader::OnEnable() { Log::OnEntry.AddOnce(this, &LevelLoader::CheckStorage); }
void LevelLoader::OnDisable() { Log::OnEntry.Remove(this, &LevelLoader::CheckStorage); }

void LevelLoader::DownLoadAndCacheSongData(const Shared<ConfigSongDataItem>& songData) {
    LogV2::Log("DownLoadAndCacheSongData: " + (songData ? songData->songName : ""));
    // The callbacks of a download still under way belong to the old object, which dies here. Its
    // late answer therefore can't run a step in the middle of this load.
    load = std::make_unique<Tracked>();
    // Stays false until LoadGame, so a failed load can't pass for the one before it.
    songpased = false;
    const auto session = GlobalService::Instance();
    const auto song = session->CurrentSongPlay();
    if (!song) return ShowUIInfo(false, Localization::Get("142"));
    // PrepareNoteData takes the difficulty from here and not from the song, so it has to be set
    // before the steps begin.
    CantivoGameplayData::difficult = song->difficult;
    // Puts the files of a packaged song into the cache, where the steps below look.
    session->CheckCachedData(song->GetNoteDataName(), song->versionNoteData, song->GetMidiUrl());
    session->CheckCachedData(song->GetAudioFileName(), song->versionAudioFile, song->urlAudioFile);
    PrepareLevelData();
}

void LevelLoader::PrepareLevelData() {
    LogV2::Log("PrepareLevelData");
    if (GlobalService::Instance()->IsNewUser()) AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_LOAD_MP3);
    LogOnboarding(AnalyticsHelper::EVENT_FUNNEL_9_TUTORIAL_CHANGE_TO_GP);
    currentStep = 1;
    OnProgressChanged(0);
    ShowUIInfo(true, Localization::Get("141"));

    // Kept for the later steps, so that they stay with this song even if the session moves on to
    // another during a download.
    const auto song = currentItemSongPlay = GlobalService::Instance()->CurrentSongPlay();
    const auto path = song->GetLocalNoteDataPath();
    const bool isDeviceFile = song->IsLocalFile();
    // The link tells how the file was made; its path on the device may hold anything.
    const bool isCrypto = song->GetMidiUrl().find("encrypted") != std::string::npos;
    LogV2::Log((isDeviceFile ? "load in asset stream " : "pathNoteFile: ") + path);
    // A file of the device's own skips the cache and is fetched by its file address below.
    const auto cached = isDeviceFile ? std::nullopt : FileUtilities::LoadFile(path, true);
    LogOnboarding(AnalyticsHelper::EVENT_FUNNEL_9_TUTORIAL_ENCYPT_FINISH);

    if (cached) return PrepareNoteData(*cached, true, isCrypto);
    // Being offline matters only now, when the chart is neither cached nor on the device.
    if (!isDeviceFile && !Device().IsOnline()) return ShowUIInfo(false, Localization::Get("140"));
    if (!isDeviceFile) Show(progressbar, true);
    // What comes from the link is passed on as not local, so PrepareNoteData saves it; a device
    // file is not copied into the cache.
    Fetch(isDeviceFile ? config::GameConst::FILE_PATH + path : song->GetMidiUrl(), 5, 2, "142",
          [=, this](const WWW& request) { PrepareNoteData(request.bytes(), isDeviceFile, isCrypto); });
}

// isLocal means that the bytes were already on the device, be it in the cache or as the song's own
// file. It decides whether they are saved on success and whether a cached copy is dropped on
// failure.
void LevelLoader::PrepareNoteData(const std::string& data, bool isLocal, bool isCrypto) {
    LogV2::Log(Format("PrepareNoteData: isLocal: {0}\tisCrypto: {1}", isLocal, isCrypto));
    const auto song = currentItemSongPlay;
    // Bytes fresh from the link need no deletion, since keep saves them only after they have been
    // parsed. The song's own device file is left alone.
    const auto fail = [&](const std::string& why) {
        // So that the next try fetches it anew.
        if (isLocal && !song->IsLocalFile()) FileUtilities::DeleteFile(song->GetNoteDataName());
        ShowUIInfo(false, Localization::Get("143") + why);
    };
    std::string chart;
    try {
        chart = isCrypto ? CryptoHelper::DeCryptMidiFile(data) : data;
    } catch (const std::runtime_error& error) {
        LogV2::LogError(std::string("Loi khi decrypt file mini: ") + error.what());
        return fail(std::string("error while decrypt midi file, ") + error.what());
    }

    const auto& settings = *config::ConfigManager::Instance()->configs;
    const float latency = Settings::GetFloat(settings.KEY_AUDIO_LATENCY, settings.DEFAULT_AUDIO_LATENCY);
    const Difficulty difficulty = *CantivoGameplayData::difficult;
    const auto keep = [&](NoteList notes) {
        LogV2::Log(Format("Notes count: {0} difficult: {1}", int(notes.size()), difficulty));
        // Moves the notes by the player's audio latency: one due at 0.5 s with a latency of 0.25
        // is now due at 0.75.
        for (const auto& note : notes) note->timeAppear += latency;
        CantivoGameplayData::notesData = std::move(notes);
        // Saves the bytes as they came, still enciphered if they were. The next load can thus
        // treat cached and downloaded bytes alike, going by the link.
        if (!isLocal) FileUtilities::SaveFile(data, song->GetNoteDataName());
        PrepareSoundTrack();
    };
    const auto complain = [&](const std::string& why) {
        Log::Info(why);
        fail(why);
    };
    // keep and complain hold references to locals of this method, so they may run only before
    // GenerateNotes returns. keep also starts the next step, which makes the music's download
    // begin inside this call.
    Cantivo::MidiNoteGenerator().GenerateNotes(
        chart, difficulty, {this, [this](float value, const NoteList&) { OnProgressChanged(value); }}, {this, keep},
        {this, complain});
}

void LevelLoader::PrepareSoundTrack() {
    LogV2::Log("PrepareSoundTrack");
    LogOnboarding(AnalyticsHelper::EVENT_FUNNEL_9_TUTORIAL_LOAD_MIDI);
    currentStep = 2;
    OnProgressChanged(0);

    const auto song = currentItemSongPlay;
    const bool isLocal = song->IsLocalFile() || FileUtilities::IsFileExist(song->GetAudioFileName());
    // Music on the device goes through Fetch as well, by a file address, so that both cases end in
    // OpenSoundTrack.
    const auto url = isLocal ? config::GameConst::FILE_PATH + song->GetLocalAudioFilePath() : song->urlAudioFile;
    ShowUIInfo(true, Localization::Get("144"));
    if (!isLocal && !Device().IsOnline()) return ShowUIInfo(false, Localization::Get("140"));
    LogV2::LogWarning(url);
    Fetch(url, 10, 3, "145", [=, this](WWW request) { OpenSoundTrack(std::move(request), isLocal); });
}

void LevelLoader::OpenSoundTrack(WWW request, bool isLocal) {
    const auto song = currentItemSongPlay;
    if (!isLocal) {
        const auto& bytes = request.bytes();
        const bool isChecked = config::ConfigManager::Instance()->configs->IS_CHECK_HARDDISK;
        // The size is rounded down to whole megabytes and the free space has to exceed it: a file
        // of 5.5 MB counts as 5, so 5 free megabytes are refused and 6 are enough. The load ends
        // in the popup, without an error text.
        if (isChecked && Files::FreeMegabytes() <= std::int64_t(bytes.size() >> 20)) return ShowPopUpOutOfStorage();
        // The player opens a path, not bytes, so the download has to be on disk first.
        FileUtilities::SaveFile(bytes, song->GetAudioFileName());
    }
    // Comes after the save, because bytes refers into the request.
    request.Dispose();

    const auto player = CantivoNativeAudio::Instance();
    player->CloseAudio();  // else a file that can't be read leaves the song before it open
    player->OpenAudio(song->GetLocalAudioFilePath());
    // Written as a negation so that NaN counts as a failure, too.
    if (!(SP::duration() > 0)) {
        // A cached file that can't be played is removed, or each later try would find it again and
        // fail.
        if (!song->IsLocalFile()) FileUtilities::DeleteFile(song->GetAudioFileName());
        return ShowUIInfo(false, Localization::Get("145"));
    }
    CantivoGameplayData::backgroundTrack = nullptr;
    LoadGame();
}

void LevelLoader::LoadGame() {
    LogV2::Log("LoadGame");
    // Set before the event, so that listeners who ask CheckSongpased get true.
    songpased = true;
    OnSongParsed.Raise(true);
    LogOnboarding(AnalyticsHelper::EVENT_FUNNEL_9_TUTORIAL_LOAD_MP3);
}

void LevelLoader::Fetch(const std::string& url, float secondTimeout, int maxRetry, const char* failureKey,
                        std::function<void(WWW)> done) {
    const auto arrive = [=, this](WWW request) {
        // Cleared before the result is looked at, so that a failed request is taken out as well.
        assets::ResourceLoaderManager::Instance()->ClearWWW(WWW::Secure(url));
        if (!request || !request.error().empty()) {
            LogV2::Log("Fail To downloaded from server");
            return ShowUIInfo(false, Localization::Get(failureKey));
        }
        // Has to come before done, which may start the next step and set the progress back to 0.
        OnProgressChanged(1);
        done(std::move(request));
    };
    // Both callbacks belong to load, so a new load cuts them off together.
    assets::DownloadFileUtil::Instance()->OnDownloadFile(
        url, assets::WWWType::Bytes, {load.get(), arrive},
        {load.get(), [this](float value) { OnProgressChanged(value); }}, secondTimeout, maxRetry);
}

// A false isProcessing means failure: it empties the label and raises OnDownloadSongError with the
// text. After a success the label keeps the text of the last step.
void LevelLoader::ShowUIInfo(bool isProcessing, const std::string& textInfo) {
    LogV2::Log(Format("ShowUIInfo: isProcessing: {0}\ttextInfo: {1}", isProcessing, textInfo));
    if (lblMessage) lblMessage->SetText(isProcessing ? textInfo : "");
    if (!isProcessing) OnError(textInfo);
}

void LevelLoader::Hide() {
    LogV2::Log("Hide");
    // On an inactive object nothing happens, not even the fade.
    if (Object()->IsActiveInScene()) RunRoutine(WaitHide());
}

Routine LevelLoader::WaitHide() {
    constexpr float fading = 1;
    LogV2::Log("waitHide");
    co_await FrameEnd();
    // A group fades all that lies under it at once. Without one, each element and sprite gets a
    // fade of its own, and without BG the object just waits before it goes.
    if (const auto group = BG ? BG->GetComponent<CanvasGroup>() : nullptr) {
        FadeTo(group, 0, fading);
    } else if (BG) {
        for (const auto& element : BG->GetAllInChildren<Element>()) FadeTo(element, 0, fading);
        for (const auto& sprite : BG->GetAllInChildren<SpriteRenderer>()) FadeTo(sprite, 0, fading);
    }
    // The fades run alongside this routine, so it waits as long as they last before it switches
    // the object off.
    co_await Seconds(fading);
    Object()->SetActive(false);
}

void LevelLoader::ShowPopUpOutOfStorage() {
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::OverloadHardDisk);
}

// Full storage shows in all kinds of failures.
void LevelLoader::CheckStorage(const LogEntry& entry) {
    // Entries of other kinds return before the exchange and so don't use up the check. The first
    // exception does, whether or not the storage is full, which limits this loader to one popup
    // from here.
    if (entry.kind != LogKind::Exception || std::exchange(isExceptionHandlingSetup, true)) return;
    if (Files::FreeMegabytes() <= 0) ShowPopUpOutOfStorage();
}

}  // namespace songs
