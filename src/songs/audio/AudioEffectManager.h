// All sounds but the music of a run: the music of the menus, previews of songs, and the effects of screens and play.
//
//     AudioEffectManager::Instance()->PlayScoreCountSound();
//
// The menus play the song that was chosen last, and until there is one the idle music. Each screen asks for music when
// it opens; nothing starts while a song is played, a preview sounds or the player has switched music off. Clips come
// from the template "services/audio"; one that is not set is silent.
#pragma once
#include "app/Singletons.h"
#include "engine/sound/AudioSource.h"
#include "songs/ConfigSongDataItem.h"

namespace app {
struct Message;
}
namespace assets {
class WWW;
}
namespace content {
struct DownloadInfo;
}

namespace songs {

// From a moment of the clip to its end, the volume glides to a last value.
struct FadeAudioData {
    float FadeStartTime = 0;  // seconds
    float FadeFinalValue = 0;
};

class AudioEffectManager : public app::MonoSingleton<AudioEffectManager> {
public:
    using Clip = Asset<AudioClip>;
    using Song = Shared<ConfigSongDataItem>;

    // ---- music of the menus

    // What screens call: unless the player has switched music off, and not in the intro. Of two requests that wait the
    // later one counts. Without a song it is the chosen one.
    void PlayBGwithCache(const Song& song, float delay);
    void PlayBG(const Song& song, float delay);
    void PlayDelayBG(const Song& song);
    // Reads the song's file, or downloads and keeps it; plays it if no other song has been asked for meanwhile.
    void PlayWithFullSong(const Song& song, bool forceS3 = false);
    void PlayBGWithSong(const Clip& clip);
    void StopBG(bool isStop, bool fade);  // previews, too
    void MuteBGSound(bool onMute);        // the player's own switch has changed
    void KillDelayBG();
    void ResetBGMusic();       // from its beginning
    void WaitForPlayBGSong();  // goes on where a preview has interrupted it
    void SetVolumBGmusic(float volume, bool forceMute);
    // For popups with music of their own. forceV is the volume of what begins later, unless forceMute keeps it silent.
    void FadeVolumeBGMusic(float volume, float duration, bool forceMute, float forceV);

    // ---- the intro's song, which no other music interrupts

    void PreloadIntroSong();
    void PlaySoundIntro();
    void SetInIntro(bool value) { InIntro = value; }
    void ResetIntro();
    void PrepareLykAudio(const std::string& path, const Song& song, bool shouldPlay);
    void OnLykSoundTrackSuccess(content::DownloadInfo file);
    void OnLykSoundTrackFail(std::string error);
    void OnLykIntroSuccess(content::DownloadInfo file);
    void OnLykSoundTrackFailIntro(std::string error);

    // ---- previews

    void PlayPreviewSong(const Clip& clipPreview, float volume);
    void StopPreviewSong();       // the music of the menu comes back after a while
    void ForceStopPreviewSong();  // the music of the menu stays silent

    // ---- messages of the system

    void NeedActivate(std::string message);
    void CheckAudioSession();

    // ---- effects; many may sound at once, each at its own volume

    void PlaySound(const Clip& clip, float volume = 1, bool isLoop = false);
    void PlaySound2(const Clip& clip, float volume = 1);  // at this volume, whatever SetVolumeEffect has said
    void PlaySoundOneShot(const Clip& clip, float volume = 1, float pitch = 1,
                          const std::optional<FadeAudioData>& fadeAudioData = {});
    // Changes what sounds now; with force also all that PlaySound begins from now on.
    void SetVolumeEffect(float volume, bool force);
    void PlayMissNote();
    void PlayBreakNote();
    void PlayNewBestScore();
    void PlayLevelPopup();
    void PlayEndLess();
    void PlayOnlineWin();
    void PlayOnlineWinResult();
    void PlayOnlineDeath();
    void PlayEffectAddAvatar();
    void PlayBadgeSound();
    void PlayNewRecordSound();
    void PlayScoreCountSound();
    void PlayActionPhaseBackgroundIdle();
    void PlayActionPhaseHandHint();
    void PlayActionPhaseScoreCounter();
    void PlayActionPhaseSongDiscReveal();
    void PlayActionPhaseExplosionBuildup();
    void PlayActionPhaseExplosionExplode();
    void PlayGoToGame();
    void PlayPageSliding();
    void PlayScrollSound();
    void PlayRubyEffect();
    void PlayOpenBoxEffect();
    void PlayOpenChestEffect();
    void PlayOpenChestTap();
    void PlayStarCrownShow();
    void PlayTutorialTile();
    void PlayDemographicClicked();
    void PlayDemographicUnClicked();
    void PlayFSProgressionSound();
    void PlayStarAndCrowSound(int index);
    void PlayActionPhaseStarsCrowns(int index);
    void PlayOpenChestSongPackReward(int index);
    void PlayChestSoundEffect(int index);

    // ---- sounds that the game can be told to leave out

    void PlayStartBtnSound(const Clip& clip = {}, float volume = 1);
    void PlaySongFinishSound(const Clip& clip = {}, float volume = 1);
    void PlayEndlessCountDownSound();
    void PlayReviveCountDownSound();
    void PlayMoodChangeSound(const app::Message& message);
    void PlayTabChange();
    void PlayButtonClickSound();
    void UpdateReviveCountDownPitch(float pitch);
    void StopReviveCountDownSound();
    void StopActionPhaseBackgroundIdle();
    void StopActionPhaseScoreCounter();
    void StopActionPhaseStarsCrowns(int index);
    void FadeActionPhaseBackgroundIdle(float newVolume);

    void OnCreate() override;
    void OnStart() override;
    static void Describe(TypeBuilder<AudioEffectManager>& t);

    // ---- set by its template

    std::vector<Ref<AudioSource>> _audioSourcesPool;  // grows when all are busy
    Ref<AudioSource> bgAu;
    Ref<AudioSource> previewAu;
    Clip missNote, breakNote, newBestScore, levelPopUp, effectEndless, onlineWin, onlineWinResult, onlineDeath,
        effectAddFriend, badge, newRecord, scoreCount, actionPhaseBackgroundIdle, actionPhaseHandHint,
        actionPhaseScoreCounter, actionPhaseSongDiscReveal, actionPhaseExplosionBuildup, actionPhaseExplosionExplode,
        playGame, pageSliding, scrollSound, rubyEffect, openBox, chestTapEffect, starCrownShow, tutorialTile,
        demographicClick, demographicUnClick, fsProgressionIncreaseSound, changeTab;
    std::vector<Clip> starAndCrowEffect, actionPhaseStarsCrowns, listChestOpenSongPackReward, chestSoundEffect;

    // ---- how things stand

    bool InIntro = false;
    bool stopping = false;  // fades out, and nothing may begin
    bool mute = false;      // the player wants no music
    bool volumForceMute = false;
    float forceVolume = 0.5f;  // of the menus' music
    float forceEffectVolume = 0;
    bool forceEffect = false;
    bool needActivateAudioSession = false;
    Song abtestWantLoading;  // only its music may still arrive
    Song abtestSongClipBg;   // the song of the menus
    Clip abtestClip;         // its music; named like the song
    Clip introSong;

private:
    void OnForcePlayBG(const app::Message& message);
    void EndStop();
    void LetGoOfMusic();
    bool TakeMusic(const Song& song, const Clip& clip);
    void OnMusicLoaded(const Song& song, bool isLocal, assets::WWW file);
    void OnPreviewLoaded(Song song, Clip clip);
    void OnPreviewFailed(Song song);
    bool LoadIntroSong(std::string_view lykId);
    Routine PlayIntroWhenLoaded();

    // An idle source of the pool that has the clip and nothing left of its last one.
    Ref<AudioSource> SourceFor(const Clip& clip);
    std::vector<Ref<AudioSource>> PlayingSources() const;
    std::vector<Ref<AudioSource>> PlayingSources(const Clip& clip) const;
    void SetVolumeOfPlaying(float volume);
    void PlayEntry(const std::vector<Clip>& clips, int index);
    void StopClip(const Clip& clip);

    Clip _bgEffect;  // the idle music
};

}  // namespace songs
