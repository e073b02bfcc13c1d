/*
 * Loads the song of a card and hands its clip to the preview channel, unless the player has moved
 * on. Begin marks the song, counts the load and finds out whether the file is cached. Either
 * loader then ends in Finish, which lowers the count, stores a downloaded file and picks the
 * callback. The mark links it all: a clip is passed on if its song still holds the mark when the
 * file arrives.
 */
#include "songs/audio/PlaySongPreviewManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "assets/download/DownloadFileUtil.h"
#include "assets/files/FileUtilities.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "engine/base/Text.h"
#include "engine/task/Worker.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"

namespace songs {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using config::ConfigManager;
using navigation::SceneManager;
using player::GlobalService;

REGISTER_COMPONENT(PlaySongPreviewManager);

void PlaySongPreviewManager::Describe(TypeBuilder<PlaySongPreviewManager>& t) { t.Base<MonoSingleton>(); }

namespace {

void TellPreviewProgress(int id, float progress) {
    MessageBus::Announce({MessageBusType::OnProgressPreview, PreviewTypeCallBack{id, progress}});
}

}  // namespace

// ---- loading

void PlaySongPreviewManager::PlayPreview(const Song& song, OnLoaded cbLoadComplete, OnFailed cbLoadFail) {
    if (const auto load = Begin(song, cbLoadComplete, cbLoadFail)) LoadAndPlayPreview(*load);
}

void PlaySongPreviewManager::PlayPreviewStreaming(const Song& song, OnLoaded cbLoadComplete, OnFailed cbLoadFail) {
    if (const auto load = Begin(song, cbLoadComplete, cbLoadFail)) RunRoutine(LoadAndPlayPreviewStreaming(*load));
}

void PlaySongPreviewManager::PlayFirstSongAsPreview() {
    const auto& catalogue = ConfigManager::Instance()->configSongData();
    if (catalogue && !catalogue->GetAllSongInRecord().empty()) PlayPreview(catalogue->GetAllSongInRecord().front());
}

std::optional<PlaySongPreviewManager::Load> PlaySongPreviewManager::Begin(const Song& song, OnLoaded onLoaded,
                                                                          OnFailed onFailed) {
    if (!song) return {};
    // Filled in before the checks below, so that onFailed can be called there without a test.
    if (!onLoaded) onLoaded = {this, &PlaySongPreviewManager::defaultLoadComplete};
    if (!onFailed) onFailed = {this, &PlaySongPreviewManager::defaultLoadFail};
    // Goes out before the checks, so a second request for the marked song, which starts no load,
    // also tells the cards to stop.
    MessageBus::Announce({MessageBusType::OnStopPreview});
    if (currSource > MAX_SOURCE_FOR_DOWNLOAD || IsSongPlaying(song->id, song->lykID)) {
        // With the mark gone, a load of this song that is still under way ends in onFailed and
        // does not start to play.
        SetID(-1, "");
        onFailed(song);
        return {};
    }
    SetID(song->id, song->lykID);
    // Finish takes this back, so each Load that Begin returns must reach Finish once. One that did
    // not would use up a place for good.
    ++currSource;
    const auto file = GlobalService::Instance()->CheckCachedData(song->GetAudioFileName(), song->versionAudioFile,
                                                                 song->urlAudioFile);
    return Load{song, onLoaded, onFailed, file.url, file.isLocal};
}

void PlaySongPreviewManager::LoadAndPlayPreview(const Load& load) {
    assets::DownloadFileUtil::Instance()->OnDownloadFile2(
        load.url, assets::WWWType::AudioClip, {this, [this, load](assets::WWW file, int) { Finish(load, file); }},
        {this, [id = load.song->id](float progress) { TellPreviewProgress(id, progress); }});
}

// Takes the load by value: the routine goes on after PlayPreviewStreaming has returned, and a
// reference would then point to nothing.
Routine PlaySongPreviewManager::LoadAndPlayPreviewStreaming(Load load) {
    if (load.isLocal && !load.url.starts_with("file://")) load.url.insert(0, "file://");
    const assets::WWW file(load.url, assets::WWWType::AudioClip);
    // Leaving the menus ends the wait too. Finish asks the same question again and drops the
    // unfinished file.
    while (!file.isDone() && !IsValidForPreviewPlaying()) {
        TellPreviewProgress(load.song->id, file.progress());
        co_await NextFrame();
    }
    Finish(load, file);
}

// Say B is asked for while A loads. When A arrives, its clip is stored for later but the mark is
// B's, so A goes to onFailed and B's load is untouched.
void PlaySongPreviewManager::Finish(const Load& load, assets::WWW file) {
    --currSource;
    const auto& song = load.song;
    const bool hasLeft = IsValidForPreviewPlaying();
    const auto clip = !hasLeft && file && file.error().empty() ? file.GetAudioClip() : Asset<AudioClip>();
    // Asks for a good clip but not for the mark, so a download that came too late to play still
    // saves the next one. The writing is left to a worker, to keep it out of the frame.
    if (clip && !load.isLocal)
        OnWorker(
            [bytes = file.bytes(), name = song->GetAudioFileName()] { assets::FileUtilities::SaveFile(bytes, name); });
    // Comes after the clip and the bytes have been taken from the file, and before the callbacks,
    // which get the clip alone.
    if (file) file.Dispose();
    // If a failed song kept its mark, the next request for it would count as a second one and stop
    // instead of loading.
    if (!clip) ClearMarkOf(song);
    if (clip && IsSongPlaying(song->id, song->lykID)) return load.onLoaded(song, clip);
    // No song is passed when the player has left, and defaultLoadFail then announces nothing.
    load.onFailed(hasLeft ? nullptr : song);
}

// Another song may have been asked for meanwhile, and keeps its mark.
void PlaySongPreviewManager::ClearMarkOf(const Song& song) {
    if (IsSongPlaying(song->id, song->lykID)) SetID(-1, "");
}

void PlaySongPreviewManager::defaultLoadComplete(Song song, Asset<AudioClip> clip) {
    MessageBus::Announce({MessageBusType::OnPlayPreview});
    AnalyticsHelper::LogSongPreview(song);
    // The volume is read when playing starts, so a change made during the load counts.
    AudioEffectManager::Instance()->PlayPreviewSong(clip, _previewVolume);
}

void PlaySongPreviewManager::defaultLoadFail(Song song) {
    if (song) MessageBus::Announce({MessageBusType::FailToLoadPreview, song->id});
}

// ---- the song that plays

void PlaySongPreviewManager::SetID(int id, std::string lykid) {
    // Both parts change together, because IsSongPlaying compares the id from 1 upwards and the
    // lykid below that.
    _idSongPlay = id;
    _lykid = std::move(lykid);
}

void PlaySongPreviewManager::StopPreview() {
    const auto audio = AudioEffectManager::Instance();
    const auto menuSong = audio->abtestSongClipBg;
    // Worked out before SetID clears the mark, as afterwards the song of the menus could no longer
    // be recognised.
    const bool isMenuMusic = menuSong && IsSongPlaying(menuSong->id, menuSong->lykID);
    SetID(-1, "");
    audio->ForceStopPreviewSong();
    if (isMenuMusic) audio->MuteBGSound(true);
}

void PlaySongPreviewManager::StopPreviewById(int id, std::string_view lykid) {
    // A card may call this late: if another song has the mark by then, that song plays on.
    if (!IsSongPlaying(id, lykid)) return;
    SetID(-1, "");
    AudioEffectManager::Instance()->ForceStopPreviewSong();
}

void PlaySongPreviewManager::Reset() {
    SetID(-1, "");
    AudioEffectManager::Instance()->StopPreviewSong();
}

// Acts on the channel if there is one, and is kept for previews that start later.
float PlaySongPreviewManager::SetPreviewVolume(float volume) {
    if (const auto channel = AudioEffectManager::Instance()->previewAu) channel->SetVolume(volume);
    return _previewVolume = volume;
}

// Looks for parts of the scene's name. The lobby is decided first, by the running test; elsewhere
// a name with one of the listed parts gives false, and other names give true.
bool PlaySongPreviewManager::IsValidForPreviewPlaying() {
    const auto scene = GetName(SceneManager::Instance()->CurrentScene);
    const auto has = [&](const char* part) { return scene.find(part) != std::string::npos; };
    if (has("Lobby")) return !config::ABTestManager::Instance()->ABTestNextEvolution().isUsingCustomMatch;
    return std::ranges::none_of(std::array{"SongList", "MergeSceneUI", "SettingUI", "ResultUI", "OnBoarding"}, has);
}

AudioType PlaySongPreviewManager::GetAudioType(std::string_view url) {
    const auto link = Lower(url);
    // Goes by the ending alone, in any case of letters: "A.OGG" is OggVorbis, while "a.ogg?v=1"
    // falls through to MPEG.
    if (link.ends_with(".ogg")) return AudioType::OggVorbis;
    if (link.ends_with(".wav")) return AudioType::WAV;
    return link.ends_with(".aiff") || link.ends_with(".aif") ? AudioType::AIFF : AudioType::MPEG;
}

}  // namespace songs
