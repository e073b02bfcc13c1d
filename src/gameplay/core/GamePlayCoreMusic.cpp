// The music in step with the board, pauses, and what follows a pass.
//
// The board never asks where the music is. It places the music by its own clock, whenever play begins, goes on after a
// stop, or the two have parted in a frame that was cut short; between these moments both keep the sound device's pace.
#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/signals/GameplaySignals.h"
#include "config/MultiplierSystem.h"
#include "devtools/screens/GMGameplay.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/sound/AudioGroup.h"
#include "engine/sound/AudioSource.h"
#include "gameplay/core/ChangeSyncLineBaseOnTouch.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/effects/SkipTileEffect.h"
#include "gameplay/tiles/TileBase.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataModel.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "songs/audio/CantivoNativeAudio.h"

namespace gameplay {

using analytics::AnalyticsHelper;
using player::GlobalService;
using player::PlayerDataService;
using songs::CantivoNativeAudio;

// --- the place of the music

double GamePlayCore::MusicTime() const {
    // Where the music should be, in seconds of the clip. With the clock at 10, no delay, scale
    // 1.25 and a song cut to start at 30, that is 10 * 1.25 + 30 = 42.5.
    return (elapsedTime + delaySync) * _currentScale + (bIsUsedSongHaveStartEndTime ? SongRow()->startTime : 0);
}

// Where the player really is, in seconds of the clip; MusicTime tells where it ought to be.
double GamePlayCore::MusicPosition() const {
    if (useSuperpowered) return CantivoNativeAudio::Instance()->GetCurrentTimeInClip();
    return source ? source->Time() : 0;
}

// Counted from the start of the clip, not of the cut. An endTime that is not after startTime is
// ignored, and one beyond the clip is held to its length.
float GamePlayCore::MusicEnd() const {
    const float length = useSuperpowered ? CantivoNativeAudio::Instance()->GetClipLength() : GetAudioLength();
    const auto song = SongRow();
    return bIsUsedSongHaveStartEndTime && song->endTime > song->startTime ? std::min(song->endTime, length) : length;
}

// In a frame's own step only, when the clock tells what that frame shows.
void GamePlayCore::PlaceMusic() {
    // Nothing is pending any more, which Resume checks. The first placing of a run is told as a
    // start through OnAudioStart, and later ones as a seek through OnAudioSeek.
    playAudioPoint = Never;
    if (!std::exchange(hasMusicBegun, true)) return PlayAudioFirstNote();
    SetAudioTime(static_cast<float>(MusicTime()));
    LetMusicPlay(true);
}

// A running fade is ended first, as it would go on lowering the volume. Playing brings the volume
// back to full, except for a spectator whose loading is not over.
void GamePlayCore::LetMusicPlay(bool on) {
    fading.Kill();
    if (on) SetAudioVolume(isInSpectatorMode && !spectatorReady ? 0 : 1);
    const auto player = CantivoNativeAudio::Instance();
    if (useSuperpowered) {
        if (player) player->SetPlayOrPause(on);  // none when the game ends
    } else if (source) {
        on ? source->Unpause() : source->Pause();
    }
}

void GamePlayCore::PlayAudioFirstNote() { ActivateAudio(curListNote[firstOrderNode]->timeAppearScaleApplied); }

// The time given here is only passed on to the listeners. The music itself goes to MusicTime, so
// that it agrees with the clock.
void GamePlayCore::ActivateAudio(float time) {
    MoveMusic(static_cast<float>(MusicTime()));
    LetMusicPlay(true);
    OnAudioStart.Raise(time);
}

// Moves the music and tells the listeners. ActivateAudio uses MoveMusic instead, so that a start
// is not told as a seek as well.
void GamePlayCore::SetAudioTime(float time) {
    MoveMusic(time);
    OnAudioSeek.Raise(time);
}

void GamePlayCore::MoveMusic(float time) {
    if (useSuperpowered) {
        CantivoNativeAudio::Instance()->Seek(time);
    } else if (source) {
        source->SetTime(time);
    }
}

// The board has been moved to this tile, so the clock goes there, too; the music follows when play goes on.
void GamePlayCore::SyncAudioTime(const Tile& tile) {
    if (state == BoardState::Lost && tile) ReCaculateSync(tile);
}

// In board seconds, to be compared with elapsedTime: 12.5 s into the clip at scale 1.25 is 10.
double GamePlayCore::GetAudioTime() const { return MusicPosition() / _currentScale; }

void GamePlayCore::SetAudioVolume(float volume) {
    if (useSuperpowered) {
        CantivoNativeAudio::Instance()->SetVolume(volume);
    } else if (source) {
        source->SetVolume(volume);
    }
}

// 0 without a source or a clip, which IsClipLostData then takes as lost.
float GamePlayCore::GetAudioLength() const {
    return source && source->Clip() ? static_cast<float>(source->Clip()->Length()) : 0;
}

// A source plays faster by its pitch; its group brings that back.
void GamePlayCore::CorrectPitch() {
    // At scale 1.25 the group gets 1 / 1.25 = 0.8, and 1.25 * 0.8 = 1 keeps the tone. At scale 1
    // the source goes without the group. A source must exist here.
    if (!pitchGroup) pitchGroup = source->Group();
    if (!pitchGroup) pitchGroup = source->Object()->AddComponent<AudioGroup>();
    pitchGroup->SetPitch(1 / _currentScale);
    source->SetGroup(_currentScale == 1 ? nullptr : pitchGroup);
}

Routine GamePlayCore::SeekAudioToFirstNote(float wait) {
    co_await Seconds(wait);
    // Looked up after the wait, so it is the first note as of then.
    const float time = curListNote[firstOrderNode]->timeAppearScaleApplied;
    CantivoNativeAudio::Instance()->Seek(time);
    app::LogV2::Log(Format("SeekAudioToFirstNote: {0}", time));
}

// Keeps a copy of all samples, from which ReloadAudioClip can build the clip again. One frame
// holds a sample for each channel, hence the product, widened first so that it cannot overflow an
// int.
void GamePlayCore::BackupClip(const Asset<AudioClip>& original) {
    clipSample = original->Frames();
    clipChannel = original->Channels();
    clipFrequency = original->Rate();
    clipData.resize(static_cast<std::size_t>(clipSample) * clipChannel);
    original->Read(clipData, 0);
}

// Does nothing unless BackupClip has run. The new clip keeps the old name and is played at once.
void GamePlayCore::ReloadAudioClip() {
    if (clipData.empty() || !source) return;
    const auto name = source->Clip() ? source->Clip()->Name() : "";
    source->SetClip(AudioClip::FromSamples(name, clipData, clipChannel, clipFrequency));
    source->Play();
}

bool GamePlayCore::IsClipLostData() const { return GetAudioLength() < 0.1f; }

void GamePlayCore::TestUnpause() {
    if (source) source->Unpause();
}

// --- standing still and going on

void GamePlayCore::Enter(BoardState next) {
    state = next;
    isPlaying = next == BoardState::Playing;
    isEnded = next == BoardState::Asked || next == BoardState::Lost;
    if (isPlaying) HideResumeNote();
}

// Goes to Standing only from play. ForcePause and OnPauseApp enter their own state first and count
// on it being left alone here.
void GamePlayCore::Pause() {
    LetMusicPlay(false);
    if (isPlaying) Enter(BoardState::Standing);
    OnAudioPause.Raise();
}

// Without a click on the start note there is nothing to resume, except online. The tile is given
// only after a revival, and its place goes out with the signal.
void GamePlayCore::Resume(const Tile& tile) {
    if (!noteStartClicked && GlobalService::Instance()->PlayMode() != player::GAME_PLAY_MODE::ONLINE) return;
    Enter(BoardState::Playing);
    isResuming = true;
    OnAudioResume.Raise();
    if (playAudioPoint == Never) PlaceMusicSoon();  // else it has yet to begin
    if (tile && _signalBus) _signalBus->Fire(app::ReviveContinueSignal{tile->trans->Position()});
}

// Takes back a loss without starting play: the board stands, the next tile is marked, and a touch
// sets it going. Without a loss only the event is raised.
void GamePlayCore::Continue() {
    const bool wasLost = isEnded;
    if (wasLost) Enter(BoardState::Standing);
    OnContinueGame.Raise();
    // The tile is looked up after the listeners have run, so it is the one that is next once they
    // are done.
    if (const Tile next = NextTile(); wasLost && next) ShowResumeNote(next);
}

void GamePlayCore::Stop() {
    // Stopped first, so that a pass that has just ended cannot start the next one on a stopped
    // board.
    endOfPass.Stop();
    LetMusicPlay(false);
    if (!isEnded) Enter(BoardState::Standing);  // a loss may still be taken back
    HideResumeNote();
    CleanUpTiles();
    OnAudioPause.Raise();
    OnEndGame.Raise();
}

void GamePlayCore::ForcePause() {
    // A second call would store Asked as the state to go back to, and the question could never be
    // left.
    if (state == BoardState::Asked) return;
    stateBeforeQuestion = state;
    Enter(BoardState::Asked);
    Pause();
}

void GamePlayCore::EndForcePause() {
    if (state != BoardState::Asked) return;
    // Play does not go on by itself after the question; the player gets a marker and time to find
    // the board again. Other states are simply restored.
    if (stateBeforeQuestion == BoardState::Playing) return WaitForTouch();
    Enter(stateBeforeQuestion);
}

// The volume sinks over 10 seconds while the board already counts as lost. LetMusicPlay ends the
// fade.
void GamePlayCore::FadeOutMusicAndForcePause() {
    fading = TweenValue(this, 1, 0, 10, [this](double volume) { SetAudioVolume(static_cast<float>(volume)); });
    Enter(BoardState::Lost);
}

void GamePlayCore::UnPauseInterup() {
    if (IsPausedByInterupt()) Resume();
}

void GamePlayCore::OnPauseApp(bool paused) {
    // The session follows the focus of the app even while the board is not playing, but not for a
    // spectator.
    if (session && !isInSpectatorMode) paused ? session->Pause("app_lost_focus") : session->Resume("app_focus");
    if (isEnded) return;
    if (paused && isPlaying) {
        // Entered before Pause, which would otherwise leave the board Standing, and the return to
        // the app would not be recognised as the end of an interruption.
        Enter(BoardState::Interrupted);
        // StartSpectatorMode counts the time away from here.
        timeDie = static_cast<float>(Time::Real());
        Pause();
    } else if (!paused && IsPausedByInterupt()) {
        // A player goes on with a touch. A spectator has nothing to touch, so the board is brought
        // up to date and goes on at once.
        if (!isInSpectatorMode) return WaitForTouch();
        StartSpectatorMode();
        Resume();
    }
}

void GamePlayCore::WaitForTouch() {
    // A tile can be seen once its foot is a full tile below the top edge: with the top at 10 and
    // tiles 4 high, from 6 downwards. Higher tiles, or none at all before the last note, leave the
    // marker at the line.
    Enter(BoardState::Interrupted);
    const Tile next = NextTile();
    if (!next && IsLastNoteOfSong()) return Resume();  // the song rings out by itself
    // The board would look frozen: the next tile asks for a tap, or the line while there is none to be seen.
    const bool isSeen = next && top->Position().y - next->trans->Position().y >= tileSizeY;
    ShowResumeNote(isSeen ? next : nullptr);
}

// The first tile in the list that still has to be taken, so the list must be in playing order.
// Gaps, tiles already hit or saved by a shield, and optional ones are passed over.
GamePlayCore::Tile GamePlayCore::NextTile() const {
    const auto found = std::ranges::find_if(activeTiles, [](const Tile& tile) {
        return tile && !tile->isHit && !tile->isShieldHit && !IsOptional(tile->noteData->type);
    });
    return found == activeTiles.end() ? nullptr : *found;
}

void GamePlayCore::ShowResumeNote(const Tile& over) {
    if (!noteResume) return;
    // The picture is scaled by wanted size over drawn size: drawn 2 high for a tile of 4, it is
    // doubled. A size of 0 leaves the scale alone, as it cannot be divided by.
    const auto drawn = noteResume->DrawnSize();
    // Some themes draw their lamps smaller; of a long one the foot is marked.
    const float height = over ? std::min(over->ContentSize().y, tileSizeY) : tileSizeY;
    if (drawn.x > 0 && drawn.y > 0)
        noteResume->Object()->SetLocalScale({TileBase::PictureWidth(tileSizeX, height) / drawn.x, height / drawn.y, 1});
    // Without a tile the marker is centred on the line, half a tile below and half above, in a
    // random lane.
    const float foot = over ? over->trans->Position().y : perfectLine->Position().y - tileSizeY / 2;
    // A ribbon that slants away would be crossed by the frame; the rings are enough.
    noteResume->SetEnabled(!over || std::abs(over->GetPosXByY(foot + height) - over->GetPosXByY(foot)) < 0.1f);
    const auto marker = noteResume->Object()->Parent();
    marker->SetPosition(Vector2{GetXByLane(over ? over->lane : Random::Int(0, MAX_LANE)), foot});
    marker->SetActive(true);
    // Null when only the line is marked.
    markedTile = over;
}

// The marker and markedTile go together; a tile left here would still count as marked.
void GamePlayCore::HideResumeNote() {
    if (noteResume) noteResume->Object()->Parent()->SetActive(false);
    markedTile = nullptr;
}

bool GamePlayCore::IsResumeNoteShown() const { return noteResume && noteResume->Object()->Parent()->IsActive(); }

// --- passes

void GamePlayCore::ProcessFirstStart() {
    // At step 0 of the tutorial the music begins right away and taps are locked.
    if (IsInTutorialSong() && PlayerDataService::Instance()->Tutorial2Step() == 0) {
        PlaceMusicSoon();
        lockTap = true;
    }
    OnGameFirstStart.Raise();
    if (devtools::GMGameplay::SkipTutorialReviveCheck) PlayerDataService::Instance()->SetTutorialDone(true);
}

Routine GamePlayCore::WaitEffectThenNextLoop() {
    // Waits five seconds of game time at most, so an effect that never reports its end cannot hold
    // up the next pass.
    const double latest = Time::Game() + 5;
    co_await Until([this, latest] { return !_isEffectPlaying || Time::Game() >= latest; });
    NextLoop();
}

// Decides what follows a finished pass: the end of the tutorial, the end of the game, or another
// pass. The player is asked only after the first pass, and only if there is a scene to ask in;
// later passes follow without a question.
void GamePlayCore::NextLoop() {
    if (!HasMorePasses()) {
        const bool isLesson = !PlayerDataService::Instance()->isTutorialDone();
        return isLesson ? app::MessageBus::Announce({app::MessageBusType::EndGame, "end_tutorial"}) : QuitGame();
    }
    // Each pass is a session of its own; StartNextLoop starts the next one.
    if (session) session->Stop("user_complete_song");
    if (currentLoop >= LastLoop) return QuitGame();
    if (currentLoop > 0 || !gamePlaySceneController) return StartNextLoop();

    if (changeSyncLine) changeSyncLine->ResetPerfectLine();
    // Both ways of saying no end the game alike and differ only in the answer that is logged.
    const auto refuse = [this](const char* answer) {
        Counter::user_not_play_endless = true;
        AnalyticsHelper::LogSongEndlessMode(GlobalService::Instance()->CurrentSongPlay(), answer, "normal");
        QuitGame();
    };
    const auto accept = [this] {
        StartNextLoop();
        app::MessageBus::Announce(app::MessageBusType::GameplayEndlessStart);
        AnalyticsHelper::LogSongEndlessMode(GlobalService::Instance()->CurrentSongPlay(), "enter", "normal");
    };
    gamePlaySceneController->ShowEndlessPopup({this, &GamePlayCore::HideResumeNote}, {this, accept},
                                              {this, [refuse] { refuse("end"); }},
                                              {this, [refuse] { refuse("no_option"); }});
}

void GamePlayCore::StartNextLoop() {
    // The tempo entries already used up are dropped, so that the one reached becomes the first:
    // with speedByTempoIdx at 3, two entries go and the index returns to 1.
    ++currentLoop;
    firstOrderNode = indexCurrentNote = moodCounter = 0;
    isEndLastTile = false;
    // The tempo that the song has reached stays.
    if (speedByTempoIdx > 1)
        speedTempo.erase(speedTempo.begin(), speedTempo.begin() + std::exchange(speedByTempoIdx, 1) - 1);
    // Added to the scale of the last pass, so it builds up: with an increase of 0.1, passes run at
    // 1, 1.1, 1.2. It is set before StartGame, which then starts at the new speed.
    SetCurrentScale(_currentScale + SongRow()->gameSpeedIncrease);
    RewindClock();
    BringLinesTogether();
    if (!StartGame()) return QuitGame();
    if (session) session->Start("song_start_endless_loop");
}

void GamePlayCore::QuitGame() { app::MessageBus::Announce({app::MessageBusType::EndGame, "user_quit"}); }

void GamePlayCore::EndTrialTheme() {
    if (const auto song = GlobalService::Instance()->CurrentSongPlay())
        PlayerDataService::Instance()->GetPlayerData()->SetLastSongPlayNewID({{song->id, song->lykID}});
    OnEndTrialTheme.Raise();
}

// The board plays by itself at five times the speed. The result tells whether it could start.
bool GamePlayCore::SkipOneLoop() {
    firstOrderNode = 0;
    IsSkipping = _isAutoPlay = true;
    nextLoop = currentLoop + 1;
    Time::scale = 5;
    return StartGame();
}

void GamePlayCore::PlaySkipEffect() {
    const auto effect = SkipTileEffect::Instance();
    if (!effect) return;
    effect->Setup(30, 100, 3, 1500, TileProvider, currentCameraSpeed, _currentScale);
    effect->Play();
}

// --- once more from the start

void GamePlayCore::ReplayGame() {
    Stop();
    player::FinishedPass::BookLeftOver();
    Counter::Clear();
    ResetGameplayFlags();
    ResetScaleAndTracks();
    ResetProgressCounters();
    ResetTimingAndLoop();
    ResetSyncAndAudio();
    ResetVisualAndUI();
    RestartSession();
}

void GamePlayCore::ResetGameplayFlags() {
    // Stop leaves a loss standing; it is cleared here.
    Enter(BoardState::Standing);
    _firstHit = noteStartClicked = isEndLastTile = false;
    didFirstStartProcessed = meStartDidLogged = false;
}

void GamePlayCore::ResetScaleAndTracks() {
    ForgetSections();
    SetBeginSpeed(speed);
    // Takes back what the passes of endless play have added.
    SetCurrentScale(scaleBegin);
}

void GamePlayCore::ResetProgressCounters() {
    currentLoop = firstOrderNode = indexCurrentNote = moodCounter = 0;
    indexTile = -1;
    config::MultiplierSystem::Instance()->BoostedMultiplier = 0;
}

void GamePlayCore::ResetTimingAndLoop() {
    endLoopTime = 0;
    RewindClock();
}

void GamePlayCore::ResetSyncAndAudio() {
    timerChangeSense = 0;
    BringLinesTogether();
}

void GamePlayCore::ResetVisualAndUI() {
    if (uiBoost) uiBoost->SetActive(false);
    // Undoes both the climb and the steps aside of a spectator.
    if (trans) trans->SetPosition(initialCameraPosition);
}

void GamePlayCore::RestartSession() {
    CreateSession();
    AnalyticsHelper::LogSongStart(GlobalService::Instance()->CurrentSongPlay(), "normal");
    SpawnNewTiles();
    if (gamePlaySceneController && gamePlaySceneController->startTile) gamePlaySceneController->startTile->Reset();
    app::MessageBus::Announce(app::MessageBusType::GameplaySetupCompleted);
    // Listeners may still be in the mood of the last run. The changes of the map follow from its
    // first entry, as moodCounter is 0 again.
    app::MessageBus::Announce({app::MessageBusType::MoodChange, 0});
}

}  // namespace gameplay
