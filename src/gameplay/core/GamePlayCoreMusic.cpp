// The music in step with the board, pauses, and what follows a pass.
#include "gameplay/core/GamePlayCore.h"

#include "app/MessageBus.h"
#include "engine/sound/AudioSource.h"
#include "gameplay/core/Counter.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace gameplay {

using songs::CantivoNativeAudio;

double GamePlayCore::MusicTime() const {
    return (elapsedTime + delaySync) * _currentScale + (bIsUsedSongHaveStartEndTime ? SongRow()->startTime : 0);
}

double GamePlayCore::MusicPosition() const {
    if (useSuperpowered) return CantivoNativeAudio::Instance()->GetCurrentTimeInClip();
    return source ? source->Time() : 0;
}

float GamePlayCore::MusicEnd() const {
    const float length = useSuperpowered ? CantivoNativeAudio::Instance()->GetClipLength() : GetAudioLength();
    const auto song = SongRow();
    return bIsUsedSongHaveStartEndTime && song->endTime > song->startTime ? std::min(song->endTime, length) : length;
}

void GamePlayCore::Pause() {
    isPlaying = false;
    needSyncAudio = abtestSyncAudio;
    OnAudioPause.Raise();
}

void GamePlayCore::Resume(const Tile&) {
    isPlaying = true;
    OnAudioResume.Raise();
}

void GamePlayCore::Continue() {
    isEnded = false;
    OnContinueGame.Raise();
}

void GamePlayCore::Stop() {
    isPlaying = false;
    CleanUpTiles();
    OnAudioPause.Raise();
    OnEndGame.Raise();
}

void GamePlayCore::ForcePause() {
    Pause();
    isEnded = true;
}

void GamePlayCore::QuitGame() { app::MessageBus::Announce({app::MessageBusType::EndGame, "user_quit"}); }

// --- still to come

void GamePlayCore::OnPauseApp(bool) {}
void GamePlayCore::ActivateAudio(float time) { OnAudioStart.Raise(time); }
void GamePlayCore::PlayAudioFirstNote() {}
void GamePlayCore::SetAudioTime(float time) { OnAudioSeek.Raise(time); }
double GamePlayCore::GetAudioTime() const { return MusicPosition() / _currentScale; }
void GamePlayCore::SetAudioVolume(float volume) {
    if (source) source->SetVolume(volume);
}
float GamePlayCore::GetAudioLength() const { return source && source->Clip() ? source->Clip()->Length() : 0; }
void GamePlayCore::CorrectPitch() {}
void GamePlayCore::SyncAudioTime(const Tile&) { needSyncAudio = false; }
Routine GamePlayCore::SeekAudioToFirstNote(float wait) { co_await Seconds(wait); }
void GamePlayCore::BackupClip(const Asset<AudioClip>&) {}
void GamePlayCore::ReloadAudioClip() {}
bool GamePlayCore::IsClipLostData() const { return GetAudioLength() < 0.1f; }
void GamePlayCore::TestUnpause() {
    if (source) source->Unpause();
}
void GamePlayCore::FadeOutMusicAndForcePause() { ForcePause(); }
void GamePlayCore::UnPauseInterup() { isPausedByInterupt = false; }
void GamePlayCore::EndTrialTheme() { OnEndTrialTheme.Raise(); }
void GamePlayCore::ShowResumeNote() {}

Task<> GamePlayCore::WaitEffectThenNextLoop() { return ReadyTask(); }
void GamePlayCore::NextLoop() { QuitGame(); }
void GamePlayCore::StartNextLoop() {}
void GamePlayCore::ProcessFirstStart() { OnGameFirstStart.Raise(); }
bool GamePlayCore::SkipOneLoop() { return false; }
void GamePlayCore::PlaySkipEffect() {}

void GamePlayCore::ReplayGame() {
    Stop();
    Counter::Clear();
}
void GamePlayCore::ResetGameplayFlags() {}
void GamePlayCore::ResetTimingAndLoop() {}
void GamePlayCore::ResetScaleAndTracks() {}
void GamePlayCore::ResetProgressCounters() {}
void GamePlayCore::ResetSyncAndAudio() {}
void GamePlayCore::ResetVisualAndUI() {}
void GamePlayCore::RestartSession() {}

}  // namespace gameplay
