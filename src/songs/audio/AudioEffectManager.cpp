/*
 * Plays the game's short sounds over a pool of AudioSources that grows when none is idle. The
 * named methods choose a clip and a volume and go through PlaySound, PlaySoundOneShot or
 * PlayEntry, for which SourceFor finds a source. No handle is given out, so methods that change or
 * stop a sound look for its clip among the playing sources. A later group asks the configuration
 * first and starts a sound only if the feature and that sound's own switch are on.
 */
#include "songs/audio/AudioEffectManager.h"

#include "app/Message.h"
#include "app/registry/Singleton.h"
#include "config/flags/ActionPhraseSoundSO.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "engine/sound/SoundTweens.h"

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
    t.Operations<&A::NeedActivate, &A::CheckAudioSession>();
}

// A source counts as idle until it plays, so a caller must start it before asking for another, or
// both get the same one. Entries whose source is gone are passed over.
Ref<AudioSource> AudioEffectManager::SourceFor(const Clip& clip) {
    const auto isIdle = [](const Ref<AudioSource>& source) { return source && !source->IsPlaying(); };
    const auto found = std::ranges::find_if(_audioSourcesPool, isIdle);
    const auto source = found != _audioSourcesPool.end()
                            ? *found
                            : _audioSourcesPool.emplace_back(Object()->AddComponent<AudioSource>());
    // A fade left over from the source's last sound would otherwise go on and change the volume of
    // the new one.
    KillTweens(source);
    source->SetClip(clip);
    return source;
}

void AudioEffectManager::PlaySound(const Clip& clip, float volume, bool isLoop) {
    if (!clip) return;
    const auto source = SourceFor(clip);
    source->SetVolume(forceEffect ? forceEffectVolume : volume);
    // A pooled source still has the settings of its last sound, such as the pitch of a hurried
    // revive countdown, so pitch and loop are written each time.
    source->SetPitch(1);
    source->SetLoop(isLoop);
    source->Play();
}

// The one-shot way takes the volume as given, even while SetVolumeEffect forces one on PlaySound.
void AudioEffectManager::PlaySound2(const Clip& clip, float volume) { PlaySoundOneShot(clip, volume); }

void AudioEffectManager::PlaySoundOneShot(const Clip& clip, float volume, float pitch,
                                          const std::optional<FadeAudioData>& fadeAudioData) {
    if (!clip) return;
    const auto source = SourceFor(clip);
    // The sound's volume goes to PlayOneShot instead, which leaves the source's own free to be
    // faded from 1.
    source->SetVolume(1);
    source->SetPitch(pitch);
    source->PlayOneShot(clip, volume);
    if (!fadeAudioData) return;
    const float start = fadeAudioData->FadeStartTime;
    // The fade is timed to end with the clip: with a length of 3 seconds and a FadeStartTime of 2
    // it waits 2 seconds and takes 1. A start beyond the end would give a negative time, which
    // becomes 0.
    VolumeTo(source, fadeAudioData->FadeFinalValue, std::max(float(clip->Length()) - start, 0.f)).Delay(start);
}

// Silent for an index outside the list, negative ones included; the methods that take an index
// lean on this.
void AudioEffectManager::PlayEntry(const std::vector<Clip>& clips, int index) {
    if (index >= 0 && index < int(clips.size())) PlaySound(clips[index]);
}

std::vector<Ref<AudioSource>> AudioEffectManager::PlayingSources() const {
    auto sources = _audioSourcesPool;
    std::erase_if(sources, [](const auto& source) { return !source || !source->IsPlaying(); });
    return sources;
}

std::vector<Ref<AudioSource>> AudioEffectManager::PlayingSources(const Clip& clip) const {
    auto sources = PlayingSources();
    // SourceFor sets the clip for one-shots as well, so they can be found here too.
    std::erase_if(sources, [&](const auto& source) { return source->Clip() != clip; });
    return sources;
}

void AudioEffectManager::StopClip(const Clip& clip) {
    for (const auto& source : PlayingSources(clip)) source->Stop();
}

void AudioEffectManager::SetVolumeOfPlaying(float volume) {
    for (const auto& source : PlayingSources()) source->SetVolume(volume);
}

// What plays now changes in either case; only with force does PlaySound use the volume for later
// sounds. After SetVolumeEffect(0.2, true) a missed note starts at 0.2 instead of 0.4, until a
// call without force.
void AudioEffectManager::SetVolumeEffect(float volume, bool force) {
    SetVolumeOfPlaying(volume);
    forceEffectVolume = volume;
    forceEffect = force;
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
// Loops, so it goes on until StopActionPhaseBackgroundIdle.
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
// The same clip as in PlayOnlineWinResult, but at volume 1 instead of 0.5.
void AudioEffectManager::PlayOpenChestEffect() { PlaySound(onlineWinResult, 1); }
void AudioEffectManager::PlayOpenChestTap() { PlaySound(chestTapEffect, 1); }
void AudioEffectManager::PlayOpenChestSongPackReward(int index) {
    // An index past the end plays the last clip: with five of them, 7 becomes 4. With an empty
    // list the limit is -1, which PlayEntry passes over; the cast before the subtraction keeps it
    // from wrapping around.
    PlayEntry(listChestOpenSongPackReward, std::min(index, int(listChestOpenSongPackReward.size()) - 1));
}
void AudioEffectManager::PlayStarCrownShow() { PlaySound(starCrownShow, 1); }
void AudioEffectManager::PlayTutorialTile() { PlaySound(tutorialTile, 1); }
void AudioEffectManager::PlayDemographicClicked() { PlaySound(demographicClick, 0.35f); }
void AudioEffectManager::PlayDemographicUnClicked() { PlaySound(demographicUnClick, 0.25f); }
void AudioEffectManager::PlayFSProgressionSound() { PlaySound(fsProgressionIncreaseSound, 0.8f); }
void AudioEffectManager::PlayChestSoundEffect(int index) { PlayEntry(chestSoundEffect, index); }

// ---- sounds that the game can be told to leave out

namespace {

// Without the configured asset a default object is returned, so callers can name a sound without
// checking for the asset first.
const config::SFXSoundClass& Sounds() {
    static const config::SFXSoundClass none;
    const auto& sounds = app::Singleton::GameConfigManager()->ActionPhraseSoundSO();
    return sounds ? sounds->SFXSound : none;
}

// Takes the switch as a pointer to member, so that one test serves all these sounds. The switch
// counts only while the feature as a whole is enabled.
bool IsOn(bool config::ActionPhaseSoundConfig::* sound) {
    const auto& feature = app::Singleton::FeatureConfig()->ActionPhaseSound;
    return feature.IsEnabled() && feature.Config().*sound;
}

}  // namespace

using Switches = config::ActionPhaseSoundConfig;

void AudioEffectManager::PlayStartBtnSound(const Clip& clip, float) {
    // The volume is 0.3 whatever the caller passes. The caller's clip goes before the configured
    // one.
    if (IsOn(&Switches::EnableSfxStartBtn)) PlaySound(clip ? clip : Sounds().StartBtnSound, 0.3f);
}

void AudioEffectManager::PlaySongFinishSound(const Clip& clip, float volume) {
    if (!IsOn(&Switches::EnableSfxSongFinish)) return;
    // The volume passed in belongs to the caller's clip; the configured one plays at PlaySound's
    // default.
    clip ? PlaySound(clip, volume) : PlaySound(Sounds().SongFinishSound);
}

void AudioEffectManager::PlayEndlessCountDownSound() {
    if (IsOn(&Switches::EnableSfxEndlessCountDown)) PlaySound(Sounds().EndlessCountDownSound);
}

void AudioEffectManager::PlayReviveCountDownSound() {
    if (IsOn(&Switches::EnableSfxReviveCountDown)) PlaySound(Sounds().ReviveCountDownSound);
}

void AudioEffectManager::PlayMoodChangeSound(const app::Message& message) {
    // The number 0 is taken as the start of the song, which makes no sound.
    const bool isStartOfSong = message.data.Get<int>(0) == 0;
    if (!isStartOfSong && IsOn(&Switches::EnableSfxMoodChange)) PlaySound(Sounds().MoodChangeOccurSound);
}

void AudioEffectManager::PlayTabChange() {
    if (!IsOn(&Switches::EnableSfxBottomTap)) return;
    // A configured tab sound is joined by the page sliding; without one, changeTab plays alone.
    if (Sounds().BottomTapSound) {
        PlaySound(Sounds().BottomTapSound);
        PlayPageSliding();
    } else {
        PlaySound(changeTab);
    }
}

void AudioEffectManager::PlayButtonClickSound() {
    if (IsOn(&Switches::EnableSfxScreenTap)) PlaySound(Sounds().ScreenTapSound);
}

void AudioEffectManager::UpdateReviveCountDownPitch(float pitch) {
    // Reaches only countdowns that are playing now; the next one begins at pitch 1 again, as
    // PlaySound sets it.
    for (const auto& source : PlayingSources(Sounds().ReviveCountDownSound)) source->SetPitch(pitch);
}

void AudioEffectManager::StopReviveCountDownSound() { StopClip(Sounds().ReviveCountDownSound); }

void AudioEffectManager::FadeActionPhaseBackgroundIdle(float newVolume) {
    // Only the volume moves, over 0.2 seconds. Even at 0 the loop plays on and keeps its source
    // busy until it is stopped.
    for (const auto& source : PlayingSources(actionPhaseBackgroundIdle)) VolumeTo(source, newVolume, 0.2f);
}

void AudioEffectManager::StopActionPhaseBackgroundIdle() { StopClip(actionPhaseBackgroundIdle); }
void AudioEffectManager::StopActionPhaseScoreCounter() { StopClip(actionPhaseScoreCounter); }
void AudioEffectManager::StopActionPhaseStarsCrowns(int index) {
    // The list is read here without PlayEntry, so the range has to be checked on the spot.
    if (index >= 0 && index < int(actionPhaseStarsCrowns.size())) StopClip(actionPhaseStarsCrowns[index]);
}

}  // namespace songs
