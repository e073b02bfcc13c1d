// The music of the menus, of the intro and of previews.
#include "app/Async.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/registry/Singleton.h"
#include "assets/download/DownloadFileUtil.h"
#include "assets/files/FileUtilities.h"
#include "assets/loading/Resources2.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/remote/GameConfigFirebase.h"
#include "content/LykHelper.h"
#include "engine/base/Random.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/sound/SoundTweens.h"
#include "player/session/GlobalService.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/audio/PlaySongPreviewManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"

namespace songs {

using app::Async;
using app::LogV2;
using app::MessageBus;
using app::MessageBusType;
using assets::WWW;
using player::GlobalService;

namespace {

// PlayBG and OnForcePlayBG wait under this one id, so the newer request replaces the waiting one
// and KillDelayBG can cancel it without knowing who asked.
constexpr const char* PLAY_BG_SOUND_ID = "Async_Play_BG_Sound";
constexpr std::string_view DEFAULT_INTRO_SONG_ID = "9bc83367-7f25-45b2-9602-a186ea17f7b9";
constexpr std::string_view ABTEST_DATA_PREVIEW = "preview";

// Where nothing is stored yet the default of 1 counts, so a new player hears music.
bool WantsMusic() { return Settings::GetInt("soundbackground", 1) != 0; }

// There the song itself is heard.
bool IsInPlay() {
    // Without a scene manager this counts as not in play, and music may begin.
    const auto scenes = navigation::SceneManager::Instance();
    return scenes && navigation::IsGamePlay(scenes->CurrentScene);
}

GlobalService::SongFile MusicFile(const ConfigSongDataItem& song) {
    return GlobalService::Instance()->CheckCachedData(song.GetAudioFileName(), song.versionAudioFile,
                                                      song.urlAudioFile);
}

// A missing file and one with an error both give an empty clip, so a caller has one case to test
// before it falls back.
AudioEffectManager::Clip ClipOf(const WWW& file) {
    return file && file.error().empty() ? file.GetAudioClip() : AudioEffectManager::Clip();
}

}  // namespace

void AudioEffectManager::OnCreate() {
    // The rest of the class uses both channels without a null check, so any that the template
    // leaves out is added here.
    if (!bgAu) bgAu = Object()->AddComponent<AudioSource>();
    if (!previewAu) previewAu = Object()->AddComponent<AudioSource>();
    mute = !WantsMusic();
    MessageBus::Subscribe(MessageBusType::ForceBGFromTut, {this, &AudioEffectManager::OnForcePlayBG});
}

void AudioEffectManager::OnStart() {
    MessageBus::Subscribe(MessageBusType::MoodChange, {this, &AudioEffectManager::PlayMoodChangeSound});
    // Set before the download below, so that a failed one still has the idle music to fall back
    // on.
    _bgEffect = app::Singleton::GameConfigManager()->GameInfo()->IdleBGM();
    const auto musicOfParty = Settings::GetText("Party_LoadingBGMUrl");
    if (musicOfParty.empty()) {
        PlayBGWithSong(_bgEffect);
        return;
    }
    assets::Resources2::Load_WebCache<AudioClip>(musicOfParty)
        .Set_OnComplete({this, [this](Clip clip) { PlayBGWithSong(_bgEffect = clip); }})
        .Set_OnError({this, [this](std::string) { PlayBGWithSong(_bgEffect); }});
}

void AudioEffectManager::OnForcePlayBG(const app::Message&) {
    Async::Call({this, [this] { PlayDelayBG(nullptr); }}, 1, PLAY_BG_SOUND_ID);
}

// ---- which music

void AudioEffectManager::PlayBGwithCache(const Song& song, float delay) {
    if (InIntro) return;
    // Read anew from the settings at each request, so mute follows a changed setting even when
    // MuteBGSound has not been called.
    mute = !WantsMusic();
    if (!mute) PlayBG(song, delay);
}

void AudioEffectManager::PlayBG(const Song& song, float delay) {
    // This looks at the moment of the request. The scene can change during the delay, which is why
    // PlayBGWithSong asks again before it starts anything.
    if (InIntro || IsInPlay()) return;
    Async::Call({this, [this, song] { PlayDelayBG(song); }}, delay, PLAY_BG_SOUND_ID);
}

// Picks the song and finds its music: the clip at hand if it has the song's name, else the preview
// where the test option says so, else the full file. Loading ends later, in TakeMusic and
// PlayBGWithSong.
void AudioEffectManager::PlayDelayBG(const Song& asked) {
    if (previewAu->IsPlaying()) return;
    const auto song = asked ? asked : GlobalService::Instance()->CurrentSongPlay();
    if (!song) {
        PlayBGWithSong(introSong ? introSong : _bgEffect);
        return;
    }

    // Has to be set before loading begins, as TakeMusic compares with it. If song A is asked for
    // and then B, the clip of A arrives while B is wanted and is turned away.
    abtestSongClipBg = abtestWantLoading = song;
    const auto previews = PlaySongPreviewManager::Instance();
    // TakeMusic gave the clip this name, so asking again for the same song needs no second load.
    if (abtestClip && abtestClip->Name() == song->songName) {
        PlayBGWithSong(abtestClip);
    } else {
        const auto option = config::AbtestController::Instance()->GetDataOptionAb(config::ABName::AB_REPLACE_BG_MUSIC);
        if (option == ABTEST_DATA_PREVIEW && !song->urlPreview.empty()) {
            previews->PlayPreview(song, {this, &AudioEffectManager::OnPreviewLoaded},
                                  {this, &AudioEffectManager::OnPreviewFailed});
        } else {
            PlayWithFullSong(song);
        }
    }

    // Its card shows that it plays.
    previews->SetID(song->id, song->lykID);
    MessageBus::Announce({MessageBusType::OnPlayPreview});
    if (app::Singleton::FeatureConfig()->SongCardEffect.IsEnabled()) {
        MessageBus::Announce({MessageBusType::HighlightSongCard, song});
    }
}

// Leaves abtestWantLoading as it is. A caller has to have set it to this song, or TakeMusic
// refuses the clip when it arrives.
void AudioEffectManager::PlayWithFullSong(const Song& song, bool) {
    const auto file = MusicFile(*song);
    assets::DownloadFileUtil::Instance()->OnDownloadFile2(
        file.url, assets::WWWType::AudioClip,
        {this, [this, song, file](WWW loaded, int) { OnMusicLoaded(song, file.isLocal, loaded); }}, {}, 5, 2);
}

void AudioEffectManager::OnMusicLoaded(const Song& song, bool isLocal, WWW file) {
    if (!file || !file.error().empty()) {
        LogV2::Log("Fail To downloaded from server");
        return;
    }
    const auto clip = file.GetAudioClip();
    if (!clip) {
        LogV2::LogError("cannot load clip: " + song->songName);
        return;
    }
    if (TakeMusic(song, clip)) PlayBGWithSong(clip);
    // Saved even when TakeMusic has refused the clip, so the next request for that song finds it
    // on the device. The bytes are read before Dispose lets go of the file.
    if (!isLocal) assets::FileUtilities::SaveFile(file.bytes(), song->GetAudioFileName());
    file.Dispose();
}

// False when another song has been chosen meanwhile.
bool AudioEffectManager::TakeMusic(const Song& song, const Clip& clip) {
    // Null equals null here: with no song wanted, a clip that comes without a song is accepted
    // too, and just stays unnamed. The download of the intro relies on this when no song has been
    // chosen yet.
    if (song != abtestWantLoading) {
        LogV2::LogError("trying to load complete another song: " + (song ? song->songName : ""));
        return false;
    }
    if (song) clip->SetName(song->songName);
    abtestClip = clip;
    return true;
}

void AudioEffectManager::OnPreviewLoaded(Song song, Clip clip) {
    // A preview that arrives without a clip counts as failed, which leads to the full file.
    if (!clip) {
        OnPreviewFailed(song);
    } else if (TakeMusic(song, clip)) {
        PlayBGWithSong(clip);
    }
}

void AudioEffectManager::OnPreviewFailed(Song song) {
    if (song) {
        abtestSongClipBg = song;
        PlayWithFullSong(song);
    } else {
        abtestClip = nullptr;
        abtestWantLoading = nullptr;
    }
}

// ---- the channel

void AudioEffectManager::PlayBGWithSong(const Clip& clip) {
    if (!clip || stopping || mute || IsInPlay() || previewAu->IsPlaying()) return;
    // Set at each start, because EndStop and previews leave the volume at 0. With volumForceMute
    // the music runs unheard, and a later change of volume can bring it up.
    bgAu->SetVolume(volumForceMute ? 0 : forceVolume);
    bgAu->SetClip(clip);
    bgAu->SetLoop(true);
    // A source that still plays is not started again, so whoever wants the beginning has to stop
    // it first, as ResetBGMusic does.
    if (!bgAu->IsPlaying()) bgAu->Play();
}

void AudioEffectManager::StopBG(bool, bool fade) {
    // A request that still waits would otherwise start the music again after the stop.
    KillDelayBG();
    previewAu->Stop();
    if (IsInPlay()) LetGoOfMusic();
    // A second request to fade leaves the running one alone, so it still ends after its one
    // second. A request without fade goes on and cuts it short.
    if (stopping && fade) return;
    // Ends a glide of FadeVolumeBGMusic as well, which would otherwise go on changing the volume.
    KillTweens(bgAu);
    if (fade && bgAu->IsPlaying()) {
        stopping = true;
        VolumeTo(bgAu, 0, 1).OnKill(this, &AudioEffectManager::EndStop);  // also when another fade takes over
    } else {
        EndStop();
    }
}

// Each song takes some 20 MB, and the one that is played needs them. The menus will ask for that one next.
void AudioEffectManager::LetGoOfMusic() {
    bgAu->SetClip(nullptr);
    previewAu->SetClip(nullptr);
    // With no clip at hand, the next PlayDelayBG loads its song again instead of finding it by
    // name.
    abtestClip = nullptr;
}

void AudioEffectManager::EndStop() {
    bgAu->Stop();
    bgAu->SetVolume(0);
    // From here on PlayBGWithSong accepts music again. The source keeps its clip, so ResetBGMusic
    // can still start it.
    stopping = false;
}

void AudioEffectManager::MuteBGSound(bool onMute) {
    if (onMute == mute) return;
    mute = onMute;
    // If the player switches music off and on again within the second of the fade, this ends the
    // fade and thereby clears stopping. Otherwise PlayBGWithSong would refuse the music asked for
    // below.
    KillTweens(bgAu, true);
    if (mute) {
        StopBG(true, true);
    } else {
        // Not PlayBGwithCache, which would set mute again from the settings instead of keeping the
        // value given here.
        PlayBG(nullptr, 0);
    }
}

void AudioEffectManager::KillDelayBG() { Async::Kill(PLAY_BG_SOUND_ID); }

void AudioEffectManager::ResetBGMusic() {
    if (mute || !bgAu->Clip()) return;
    // When the song asked for last is no longer the chosen one, starting its clip again would play
    // the wrong music, so the choice is made anew.
    if (!abtestWantLoading || abtestWantLoading != GlobalService::Instance()->CurrentSongPlay()) {
        PlayDelayBG(nullptr);
    } else {
        bgAu->Stop();
        PlayBGWithSong(bgAu->Clip());
    }
}

void AudioEffectManager::SetVolumBGmusic(float volume, bool forceMute) {
    if (mute || IsInPlay()) volume = 0;
    // Before the volume is set, since killing a fade-out runs EndStop, which sets it to 0 and
    // stops the music. forceVolume stays as it is, so the next start goes back to that.
    KillTweens(bgAu);
    bgAu->SetVolume(volume);
    previewAu->SetVolume(volume);
    volumForceMute = forceMute;
}

// Just the menus' music glides over the duration; the effects that sound now and the preview get
// the volume directly. If a StopBG fade is running, killing it completes the stop first.
void AudioEffectManager::FadeVolumeBGMusic(float volume, float duration, bool forceMute, float forceV) {
    if (mute || IsInPlay()) return;
    KillTweens(bgAu);
    VolumeTo(bgAu, volume, duration);
    SetVolumeOfPlaying(volume);
    previewAu->SetVolume(volume);
    volumForceMute = forceMute;
    forceVolume = forceV;
}

// ---- previews

void AudioEffectManager::PlayPreviewSong(const Clip& clipPreview, float volume) {
    previewAu->Stop();
    // Silenced, not stopped: the music runs on unheard, and WaitForPlayBGSong just has to raise
    // its volume.
    bgAu->SetVolume(0);
    previewAu->SetVolume(volume);
    previewAu->SetClip(clipPreview);
    previewAu->SetLoop(true);
    previewAu->Play();
}

void AudioEffectManager::StopPreviewSong() {
    if (!previewAu->IsPlaying()) return;
    previewAu->Stop();
    // This call has no id, so KillDelayBG does not reach it. The checks in WaitForPlayBGSong
    // decide after the two seconds, for instance when another preview has begun by then.
    Async::Call({this, &AudioEffectManager::WaitForPlayBGSong}, 2);
}

void AudioEffectManager::ForceStopPreviewSong() { previewAu->Stop(); }

void AudioEffectManager::WaitForPlayBGSong() {
    if (mute || previewAu->IsPlaying() || IsInPlay()) return;
    bgAu->SetVolume(volumForceMute ? 0 : forceVolume);
    // If the music was stopped in the meantime there is nothing to make louder, and it is asked
    // for like any other.
    if (!bgAu->IsPlaying()) PlayBGwithCache(nullptr, 0.75f);
}

// ---- the intro

void AudioEffectManager::PreloadIntroSong() {
    InIntro = true;
    const auto& choice = config::ConfigManager::Instance()->configsFrb->introSongIds;
    const auto lykId = choice.empty() ? std::string(DEFAULT_INTRO_SONG_ID) : Random::Pick(choice);
    if (Device().IsOnline()) {
        // Offline the order is the picked song, then the default one, then the idle music. Online
        // the result comes through OnLykIntroSuccess or OnLykSoundTrackFailIntro, and introSong
        // stays empty until then.
        content::LykHelper::DownloadMp3(lykId, GlobalService::Instance()->CurrentBGMContentId,
                                        {this, &AudioEffectManager::OnLykSoundTrackFailIntro}, {},
                                        {this, &AudioEffectManager::OnLykIntroSuccess});
    } else if (!LoadIntroSong(lykId) && !LoadIntroSong(DEFAULT_INTRO_SONG_ID)) {
        introSong = _bgEffect;
    }
}

// False when its music is not on this device.
bool AudioEffectManager::LoadIntroSong(std::string_view lykId) {
    const auto& catalogue = config::ConfigManager::Instance()->configSongData();
    const auto song = catalogue ? catalogue->GetSongDataItemById(0, lykId) : nullptr;
    if (!song) return false;
    const auto file = MusicFile(*song);
    if (!file.isLocal) return false;
    const auto onLoaded = [this](WWW loaded, int) {
        const auto clip = ClipOf(loaded);
        introSong = clip ? clip : _bgEffect;
    };
    assets::DownloadFileUtil::Instance()->OnDownloadFile2(file.url, assets::WWWType::AudioClip, {this, onLoaded}, {},
                                                          10, 3);
    return true;
}

void AudioEffectManager::PlaySoundIntro() {
    InIntro = true;
    // InIntro holds off new requests through PlayBG, but one that already waits has to be
    // cancelled.
    KillDelayBG();
    if (!introSong) PreloadIntroSong();
    Async::Call({this, [this] { RunRoutine(PlayIntroWhenLoaded()); }}, 0.5f);
}

// Looks once a frame until the song is there. A failed download clears InIntro, which ends the
// wait without music, so the loop cannot run for ever on a song that will not come.
Routine AudioEffectManager::PlayIntroWhenLoaded() {
    while (!introSong && InIntro) co_await NextFrame();
    if (!introSong) co_return;
    InIntro = false;
    PlayBGWithSong(introSong);
}

void AudioEffectManager::ResetIntro() {
    InIntro = false;
    StopBG(true, true);
}

void AudioEffectManager::PrepareLykAudio(const std::string& path, const Song& song, bool shouldPlay) {
    const auto onError = [this](std::string) {
        StopBG(true, false);
        abtestClip = nullptr;
        abtestWantLoading = nullptr;
        // Gives PlayIntroWhenLoaded a clip, so that a file that cannot be read leads to the idle
        // music.
        if (!introSong) introSong = _bgEffect;
    };
    const auto onSuccess = [this, song, shouldPlay](Clip clip, std::string) {
        if (!clip) {
            LogV2::LogError("cannot load clip: " + (song ? song->songName : ""));
        } else if (TakeMusic(song, clip)) {
            introSong = clip;
            if (shouldPlay) PlayBGWithSong(clip);
        }
    };
    content::LykHelper::GetAudioData(path, {this, onError}, {this, onSuccess});
}

void AudioEffectManager::OnLykSoundTrackSuccess(content::DownloadInfo file) {
    PrepareLykAudio(file.localPath, abtestSongClipBg, true);
}

void AudioEffectManager::OnLykIntroSuccess(content::DownloadInfo file) {
    // Not played here: PlayIntroWhenLoaded starts it once introSong is set.
    PrepareLykAudio(file.localPath, abtestSongClipBg, false);
}

void AudioEffectManager::OnLykSoundTrackFail(std::string error) { LogV2::LogError("xxx preview mp3 fail: " + error); }

void AudioEffectManager::OnLykSoundTrackFailIntro(std::string error) {
    LogV2::LogError("xxx preview intro mp3 fail: " + error);
    InIntro = false;
}

// ---- messages of the system

void AudioEffectManager::NeedActivate(std::string message) {
    if (message == "began" || message == "ended") needActivateAudioSession = true;
}

void AudioEffectManager::CheckAudioSession() {
    if (!Device().IsOnline()) PlayDelayBG(nullptr);
}

}  // namespace songs
