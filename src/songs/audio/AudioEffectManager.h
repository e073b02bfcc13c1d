// All sounds but the music of a run: the music of the menus, previews of songs, and the effects of screens and play.
// A face: effects sound once their clips are set, music and previews are silent.
#pragma once
#include "app/Singletons.h"
#include "engine/base/Value.h"
#include "engine/sound/AudioSource.h"
#include "songs/ConfigSongDataItem.h"

namespace app {
struct Message;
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

    // ---- music of the menus

    // Nothing in the intro, nor when the player has switched music off. Without a song the idle music plays.
    void PlayBGwithCache(const Shared<ConfigSongDataItem>& song, float delay);
    void PlayBG(const Shared<ConfigSongDataItem>& song, float delay);
    void PlayDelayBG(const Shared<ConfigSongDataItem>& song);
    void PlayWithFullSong(const Shared<ConfigSongDataItem>& song, bool forceS3);
    void PlayBGWithSong(const Clip& clip);
    void StopBG(bool isStop, bool fade);
    void MuteBGSound(bool onMute);
    void KillDelayBG();
    void ResetBGMusic();
    void WaitForPlayBGSong();
    void SetVolumBGmusic(float volume, bool forceMute);
    void FadeVolumeBGMusic(float volume, float duration, bool forceMute, float forceV);
    void SetVolumeEffect(float volume, bool force);

    // ---- the intro's song

    void PreloadIntroSong();
    void PlaySoundIntro();
    void SetInIntro(bool value) { InIntro = value; }
    void ResetIntro();
    void PrepareLykAudio(const std::string& path, const Shared<ConfigSongDataItem>& song, bool shouldPlay);

    // ---- previews

    void PlayPreviewSong(const Clip& clipPreview, float volume);
    void StopPreviewSong();
    void ForceStopPreviewSong();  // the music of the menu stays silent

    void NeedActivate(std::string_view message);
    void CheckAudioSession();

    // ---- effects

    void PlaySound(const Clip& clip, float volume = 1, bool isLoop = false);
    void PlaySound2(const Clip& clip, float volume = 1);  // at this volume, whatever SetVolumeEffect has said
    void PlaySoundOneShot(const Clip& clip, float volume = 1, float pitch = 1,
                          const std::optional<FadeAudioData>& fadeAudioData = {});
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

    static void Describe(TypeBuilder<AudioEffectManager>& t);

    // ---- set by its scene

    std::vector<Ref<AudioSource>> _audioSourcesPool;  // grows when all are busy
    Ref<AudioSource> bgAu;
    Ref<AudioSource> previewAu;
    Clip missNote, breakNote, newBestScore, levelPopUp, effectEndless, onlineWin, onlineWinResult, onlineDeath,
        effectAddFriend, badge, newRecord, scoreCount, actionPhaseBackgroundIdle, actionPhaseHandHint,
        actionPhaseScoreCounter, actionPhaseSongDiscReveal, actionPhaseExplosionBuildup, actionPhaseExplosionExplode,
        playGame, pageSliding, scrollSound, rubyEffect, openBox, chestTapEffect, starCrownShow, tutorialTile,
        demographicClick, demographicUnClick, fsProgressionIncreaseSound, changeTab;
    std::vector<Clip> starAndCrowEffect, actionPhaseStarsCrowns, listChestOpenSongPackReward, chestSoundEffect;

    bool InIntro = false;
    bool stopping = false;
    bool mute = false;
    bool volumForceMute = false;
    float forceVolume = 0.5f;
    float forceEffectVolume = 0;
    bool forceEffect = false;
    Shared<ConfigSongDataItem> abtestWantLoading;
    Shared<ConfigSongDataItem> abtestSongClipBg;

private:
    Ref<AudioSource> IdleSource();
    void PlayEntry(const std::vector<Clip>& clips, int index);
    void StopClip(const Clip& clip);
};

}  // namespace songs
