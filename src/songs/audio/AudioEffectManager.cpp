#include "songs/audio/AudioEffectManager.h"

namespace songs {

REGISTER_COMPONENT(AudioEffectManager);

void AudioEffectManager::Describe(TypeBuilder<AudioEffectManager>& t) {
    using A = AudioEffectManager;
    t.Base<MonoSingleton>();
    t.Fields<&A::_audioSourcesPool, &A::bgAu, &A::previewAu, &A::missNote, &A::breakNote, &A::newBestScore,
             &A::levelPopUp, &A::effectEndless, &A::onlineWin, &A::onlineWinResult, &A::onlineDeath,
             &A::effectAddFriend, &A::badge, &A::newRecord, &A::scoreCount, &A::actionPhaseBackgroundIdle,
             &A::actionPhaseHandHint, &A::actionPhaseScoreCounter, &A::actionPhaseSongDiscReveal,
             &A::actionPhaseExplosionBuildup, &A::actionPhaseExplosionExplode, &A::playGame, &A::pageSliding,
             &A::scrollSound, &A::rubyEffect, &A::openBox, &A::chestTapEffect, &A::starCrownShow, &A::tutorialTile,
             &A::demographicClick, &A::demographicUnClick, &A::fsProgressionIncreaseSound, &A::changeTab,
             &A::starAndCrowEffect, &A::actionPhaseStarsCrowns, &A::listChestOpenSongPackReward,
             &A::chestSoundEffect>();
}

Ref<AudioSource> AudioEffectManager::IdleSource() {
    for (const auto& source : _audioSourcesPool)
        if (source && !source->IsPlaying()) return source;
    return _audioSourcesPool.emplace_back(Object()->AddComponent<AudioSource>());
}

void AudioEffectManager::PlaySound(const Clip& clip, float volume, bool isLoop) {
    if (!clip) return;
    const auto source = IdleSource();
    source->SetVolume(forceEffect ? forceEffectVolume : volume);
    source->SetClip(clip);
    source->SetPitch(1);
    source->SetLoop(isLoop);
    source->Play();
}

void AudioEffectManager::PlaySound2(const Clip& clip, float volume) { PlaySoundOneShot(clip, volume); }

void AudioEffectManager::PlaySoundOneShot(const Clip& clip, float volume, float pitch,
                                          const std::optional<FadeAudioData>&) {
    if (!clip) return;
    const auto source = IdleSource();
    source->SetVolume(1);
    source->SetPitch(pitch);
    source->PlayOneShot(clip, volume);
}

void AudioEffectManager::PlayEntry(const std::vector<Clip>& clips, int index) {
    if (index >= 0 && index < int(clips.size())) PlaySound(clips[index]);
}

void AudioEffectManager::StopClip(const Clip& clip) {
    for (const auto& source : _audioSourcesPool)
        if (source && source->IsPlaying() && source->Clip() == clip) source->Stop();
}

void AudioEffectManager::SetVolumeEffect(float volume, bool force) {
    for (const auto& source : _audioSourcesPool)
        if (source && source->IsPlaying()) source->SetVolume(volume);
    forceEffectVolume = volume;
    forceEffect = force;
}

void AudioEffectManager::MuteBGSound(bool onMute) { mute = onMute; }
void AudioEffectManager::ResetIntro() { InIntro = false; }
void AudioEffectManager::StopActionPhaseBackgroundIdle() { StopClip(actionPhaseBackgroundIdle); }
void AudioEffectManager::StopActionPhaseScoreCounter() { StopClip(actionPhaseScoreCounter); }
void AudioEffectManager::StopActionPhaseStarsCrowns(int index) {
    if (index >= 0 && index < int(actionPhaseStarsCrowns.size())) StopClip(actionPhaseStarsCrowns[index]);
}

void AudioEffectManager::PlayMissNote() { PlaySound(missNote, 0.4f); }
void AudioEffectManager::PlayBreakNote() { PlaySound(breakNote, 0.4f); }
void AudioEffectManager::PlayNewBestScore() { PlaySound(newBestScore, 1); }
void AudioEffectManager::PlayLevelPopup() { PlaySound(levelPopUp, 1); }
void AudioEffectManager::PlayEndLess() { PlaySound(effectEndless, 1); }
void AudioEffectManager::PlayOnlineWin() { PlaySound(onlineWin, 1); }
void AudioEffectManager::PlayOnlineWinResult() { PlaySound2(onlineWinResult, 0.5f); }
void AudioEffectManager::PlayOnlineDeath() { PlaySound2(onlineDeath, 0.65f); }
void AudioEffectManager::PlayEffectAddAvatar() { PlaySound(effectAddFriend, 0.5f); }
void AudioEffectManager::PlayStarAndCrowSound(int index) { PlayEntry(starAndCrowEffect, index); }
void AudioEffectManager::PlayBadgeSound() { PlaySound(badge, 1); }
void AudioEffectManager::PlayNewRecordSound() { PlaySound(newRecord, 1); }
void AudioEffectManager::PlayScoreCountSound() { PlaySound(scoreCount, 1); }
void AudioEffectManager::PlayActionPhaseBackgroundIdle() { PlaySound(actionPhaseBackgroundIdle, 0.7f, true); }
void AudioEffectManager::PlayActionPhaseHandHint() { PlaySound(actionPhaseHandHint, 0.2f); }
void AudioEffectManager::PlayActionPhaseScoreCounter() { PlaySound(actionPhaseScoreCounter, 1); }
void AudioEffectManager::PlayActionPhaseSongDiscReveal() { PlaySound(actionPhaseSongDiscReveal, 0.88f); }
void AudioEffectManager::PlayActionPhaseExplosionBuildup() { PlaySound(actionPhaseExplosionBuildup, 1); }
void AudioEffectManager::PlayActionPhaseExplosionExplode() { PlaySound(actionPhaseExplosionExplode, 1); }
void AudioEffectManager::PlayActionPhaseStarsCrowns(int index) { PlayEntry(actionPhaseStarsCrowns, index); }
void AudioEffectManager::PlayGoToGame() { PlaySound(playGame, 1); }
void AudioEffectManager::PlayPageSliding() { PlaySound(pageSliding, 0.7f); }
void AudioEffectManager::PlayScrollSound() { PlaySound(scrollSound, 1); }
void AudioEffectManager::PlayRubyEffect() { PlaySound(rubyEffect, 1); }
void AudioEffectManager::PlayOpenBoxEffect() { PlaySound(openBox, 1); }
void AudioEffectManager::PlayOpenChestEffect() { PlaySound(onlineWinResult, 1); }
void AudioEffectManager::PlayOpenChestTap() { PlaySound(chestTapEffect, 1); }
void AudioEffectManager::PlayOpenChestSongPackReward(int index) { PlayEntry(listChestOpenSongPackReward, index); }
void AudioEffectManager::PlayStarCrownShow() { PlaySound(starCrownShow, 1); }
void AudioEffectManager::PlayTutorialTile() { PlaySound(tutorialTile, 1); }
void AudioEffectManager::PlayDemographicClicked() { PlaySound(demographicClick, 0.35f); }
void AudioEffectManager::PlayDemographicUnClicked() { PlaySound(demographicUnClick, 0.25f); }
void AudioEffectManager::PlayFSProgressionSound() { PlaySound(fsProgressionIncreaseSound, 0.8f); }
void AudioEffectManager::PlayChestSoundEffect(int index) { PlayEntry(chestSoundEffect, index); }

void AudioEffectManager::PlayBGwithCache(const Shared<ConfigSongDataItem>&, float) {}
void AudioEffectManager::PlayBG(const Shared<ConfigSongDataItem>&, float) {}
void AudioEffectManager::PlayDelayBG(const Shared<ConfigSongDataItem>&) {}
void AudioEffectManager::PlayWithFullSong(const Shared<ConfigSongDataItem>&, bool) {}
void AudioEffectManager::PlayBGWithSong(const Clip&) {}
void AudioEffectManager::StopBG(bool, bool) {}
void AudioEffectManager::KillDelayBG() {}
void AudioEffectManager::ResetBGMusic() {}
void AudioEffectManager::WaitForPlayBGSong() {}
void AudioEffectManager::SetVolumBGmusic(float, bool) {}
void AudioEffectManager::FadeVolumeBGMusic(float, float, bool, float) {}
void AudioEffectManager::PreloadIntroSong() {}
void AudioEffectManager::PlaySoundIntro() {}
void AudioEffectManager::PrepareLykAudio(const std::string&, const Shared<ConfigSongDataItem>&, bool) {}
void AudioEffectManager::PlayPreviewSong(const Clip&, float) {}
void AudioEffectManager::StopPreviewSong() {}
void AudioEffectManager::ForceStopPreviewSong() {}
void AudioEffectManager::NeedActivate(std::string_view) {}
void AudioEffectManager::CheckAudioSession() {}
void AudioEffectManager::PlayStartBtnSound(const Clip&, float) {}
void AudioEffectManager::PlaySongFinishSound(const Clip&, float) {}
void AudioEffectManager::PlayEndlessCountDownSound() {}
void AudioEffectManager::PlayReviveCountDownSound() {}
void AudioEffectManager::PlayMoodChangeSound(const app::Message&) {}
void AudioEffectManager::PlayTabChange() {}
void AudioEffectManager::PlayButtonClickSound() {}
void AudioEffectManager::UpdateReviveCountDownPitch(float) {}
void AudioEffectManager::StopReviveCountDownSound() {}
void AudioEffectManager::FadeActionPhaseBackgroundIdle(float) {}

}  // namespace songs
