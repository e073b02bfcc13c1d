// The board: plays one song as tiles on four lanes. It owns the clock of the run, scrolling, the tiles that are out,
// the link to the music, and whether the run goes on, stands still or has ended. Effects, score, themes and tutorials
// hear of everything through its events:
//
//     core = GamePlayCore::Instance();                            // none outside the gameplay scene
//     core->OnTileHit_PointerDown.Add(this, &Sparks::OnPress);    // const Ref<TileBase>& tile, Vector3 position
//
// A run: Setup() puts the first tiles on the board, which stands still. The start tile calls StartGame(). A pass ends
// in Stop() and the next one, at most three; a loss ends in Lose(), and Continue() takes it back: the board then waits
// for a press on the lowest tile. The camera climbs, tiles stay where they were put.
//
// One source file for each duty: GamePlayCore.cpp set-up and start, GamePlayCoreFrame.cpp clock and scrolling,
// GamePlayCoreTiles.cpp spawning and lanes, GamePlayCoreHits.cpp presses and losing, GamePlayCoreMusic.cpp music, pause
// and passes, GamePlayCoreMoods.cpp moods, collecting, watching others, tutorial.
#pragma once
#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Asset.h"
#include "engine/task/Routine.h"
#include "gameplay/Room.h"
#include "gameplay/core/ICheckHitTile.h"
#include "gameplay/core/SceneSingleton.h"

namespace engine {
class AudioClip;
class AudioGroup;
class AudioSource;
class Camera;
class HitBox;
class Label;
class Slider;
class SpriteRenderer;
struct PointerEvent;
}  // namespace engine
namespace app {
class SignalBus;
enum class VfxId : int;
struct SongEndEffectSignal;
}  // namespace app
namespace config {
struct FeatureTileLongHoldTick;
struct TutorialFlowConfig;
}  // namespace config
namespace songs {
class ConfigSongDataItem;
class Session;
}  // namespace songs
namespace battle {
struct ServerPlayerView;
}
namespace events {
class NoteCollectionService;
}

namespace gameplay {

class ChangeSyncLineBaseOnTouch;
class FeverModeController;
class GamePlaySceneController;
class ITileOverlayProvider;
class ITileProvider;
class ShieldActivation;
class TileBase;

using TileEvent = Event<const Ref<TileBase>&>;
using TouchEvent = Event<const Ref<TileBase>&, Vector3>;  // with a place in the world

// How loud the song is around a note at which its mood changes.
struct AudioAverageDecibelData {
    float TimeFrame = 0;  // of the note, seconds
    float AverageDecibel = 0;
    Vector2 TimeSampleRange;  // what was measured, from and to
};

// What the board is doing; only GamePlayCore::Enter changes it.
enum class BoardState {
    Standing,     // a touch on the start tile, or on the lamp that is marked after a loss, goes on
    Playing,      // the clock runs
    Interrupted,  // a touch anywhere goes on
    Asked,        // a question lies over the board: touches do nothing
    Lost,         // nor here, until the loss is taken back
};

class GamePlayCore : public SceneSingleton<GamePlayCore>, public ICheckHitTile {
public:
    using Tile = Ref<TileBase>;
    using Tiles = std::vector<Ref<TileBase>>;
    using Note = Shared<NoteData>;
    using MoodPoints = std::vector<Vector2>;  // from a time on, a mood

    static constexpr int MAX_LANE = 4;
    static constexpr float SCALE_NUMBER = 0.8421f;
    static constexpr float DEFAULT_HIT_SCALE = 1.5f;
    static constexpr float DEFAULT_X_SIZE = 2.46f;
    static constexpr float BIG_TILE_OFFSET = 0.2f;
    static constexpr float Never = std::numeric_limits<float>::max();
    static constexpr float LeadIn = 2.5f;  // seconds in which a pass scrolls in before its first note
    static constexpr int LastLoop = 2;

    // ---- what happens

    Event<> OnGameSetUp;
    Event<> OnGameFirstStart;   // the first start after a set-up
    Event<int> OnGameStart;     // each pass, with its number from 0
    Event<int> OnGameEndRound;  // the last tile of a pass has gone
    Event<> OnContinueGame;     // after a revive
    Event<> OnLoseGame;
    Event<> OnEndGame;  // the board has stopped
    Event<> OnEndTrialTheme;
    TileEvent OnGameEndTileGoOutOfScreen;  // the run is lost because of this tile
    TouchEvent OnGameEndClickWrong;

    TileEvent OnTile_Setup;  // placed on the board
    TileEvent OnFirstTileHit;
    TouchEvent OnTileHit_PointerDown;
    TouchEvent OnTileHit_PointerUp;
    TouchEvent OnTileHoldEvent;  // each tick of a held tile
    TileEvent OnTileHit_Completed;
    TouchEvent OnShieldHit_Completed;
    TouchEvent OnRedTile_OutScreen;
    TileEvent OnRemoveTileForSync;  // the hit line has moved, and the tiles with it
    TileEvent OnChangePosTileForSync;

    Event<float> OnChangeCurrentScale;
    Event<> OnLaneSizeCalculated;
    Event<float> OnAudioStart;  // with the time in the song
    Event<> OnAudioResume;
    Event<> OnAudioPause;
    Event<float> OnAudioSeek;

    // ---- the scene's parts

    Ref<ITileProvider> TileProvider;
    Ref<ITileOverlayProvider> TileOverlayProvider;
    Ref<GamePlaySceneController> gamePlaySceneController;  // enters itself
    Ref<Camera> cam;
    Ref<SceneObject> trans;        // the camera's object
    Ref<SceneObject> perfectLine;  // where presses are graded
    Ref<SceneObject> syncLine;     // where tiles meet their time
    Ref<SceneObject> left, right, top, bottom;
    Ref<HitBox> backCollider;  // hears the taps that hit no tile
    Ref<AudioSource> source;
    Ref<SpriteRenderer> noteResume;  // "tap to go on"; its parent is shown and hidden
    Ref<ShieldActivation> shield;
    Ref<FeverModeController> fever;
    Ref<ChangeSyncLineBaseOnTouch> changeSyncLine;
    Ref<SceneObject> tutorialObj;
    Ref<SceneObject> uiBoost;
    Ref<Slider> sliderBar;
    Ref<Label> txtSlider;
    Tiles tiles;  // one for each lane, laid out by AlignTiles

    // ---- the run

    Tiles activeTiles;  // on the board, the oldest first
    NoteList noteDatas;
    NoteList curListNote;  // the one that is played: the song's or the tutorial's
    Shared<songs::Session> session;
    MoodPoints moodMap;

    bool isPlaying = false;  // both follow from State(): Playing,
    bool isEnded = false;    // and Asked or Lost
    bool _isAutoPlay = false;
    bool lockTap = false;
    bool noteStartClicked = false;
    Tile lastDieTile;  // ended the run
    float timeDie = 0;
    int currentLoop = 0;
    int countMaxActiveTiles = 18;
    double elapsedTime = 0;  // play clock, which DueTime() of a note is told in

    float tileSizeX = 0;  // a lane's width
    float tileSizeY = 4.8f;
    float speedBegin = 1.03125f;          // world units per second, before the factors of section and pass
    float currentCameraSpeed = 1.03125f;  // with them
    bool useMusicalization = false;
    bool removeTileSameLane = false;
    bool showBannerWhenStart = false;
    bool IsSkipping = false;
    bool correctTimeError = false;

    Shared<config::FeatureTileLongHoldTick> featureTileLongHoldTickConfig;
    bool featureTileLongHoldTickEnalbe = false;
    std::map<app::VfxId, bool> VFXStates;

    // Watching another player's run: the board plays by itself.
    bool isInSpectatorMode = false;
    bool spectatorReady = false;
    Shared<battle::ServerPlayerView> inspectedPlayer;
    int lastInspectedPlayerScore = 0;

    // ---- set-up and start

    void Setup(const std::string& trackDuration, const std::string& trackScale, bool isChangePitch,
               const NoteList& notes, const Asset<AudioClip>& clip, const Asset<AudioClip>& clipTut,
               const NoteList& notesTut, float speed, float scaleBegin,
               const Shared<songs::ConfigSongDataItem>& tutSongData);
    bool StartGame();  // false while a pass runs, and without notes or music
    void CreateSession();
    void SetTilePrefabs(const Tiles& prefabs);
    void ReloadTileSet();
    void ReloadTileBase();
    void OnSliderChange(float value);
    void CheckShieldGameplay();

    BoardState State() const { return state; }
    float CurrentScale() const { return _currentScale; }  // how much faster than written the song is played
    void SetCurrentScale(float scale);
    void SetCurrentScale(const std::string& text);
    float NoteTimeUnit() const;  // milliseconds
    const Ref<GamePlaySceneController>& SceneController() const { return gamePlaySceneController; }
    const MoodPoints& MoodMap() const { return moodMap; }
    int MaxMoodLevel() const { return static_cast<int>(moodMap.size()); }
    int MaxActiveTiles() const { return countMaxActiveTiles; }
    bool isAutoplay() const { return _isAutoPlay; }
    bool IsUsedSongHaveStartEndTime() const { return bIsUsedSongHaveStartEndTime; }
    bool GetVFXState(app::VfxId id) const;
    float GetXByLane(int lane) const;            // of the lane's middle
    double DueTime(const NoteData& note) const;  // when its tile's middle is on the line
    Tiles GetActiveTilesByType(NoteDataType type) const;
    bool IsFirstLoop() const { return currentLoop < 1; }
    bool IsInFeverMode() const;
    bool IsLastNoteOfSong() const { return indexCurrentNote >= static_cast<int>(curListNote.size()); }
    float GetSongCompletionPercentage() const;

    // ---- clock, speed and sizes

    void SetBeginSpeed(float speed);  // the old measure: 1900 scrolls four tiles a second
    void CalculateSpeed();
    const std::vector<float>& TrackDuration();        // where the sections of the song begin,
    const std::vector<float>& SpeedTracks();          // how fast each is,
    const std::vector<float>& TrackDurationScaled();  // and when they begin as played
    int GetCurrentTrackIndex(float time);
    int GetTrackIndexBaseOnTime(float time) const;
    float GetCameraSpeed(float beginSpeed, float time);
    float GetCameraSpeedWithScale(float beginSpeed, float time, float scale);
    float GetCorrectSpeedByNoteTime(float noteTime) const;
    // How far the board scrolls between two times of the play clock, through all changes of speed. Tiles are placed by
    // it and the camera climbs by it, so a tile comes to the line when it is due, whatever lies between.
    double ScrolledBetween(double from, double to);
    // How far the board went on, after the frame that the player saw, until a finger came down.
    float ScrolledBefore(const PointerEvent& press);
    void AlignTiles();
    void CalculateHitBox();
    void UpdateActiveTiles();
    void RecycleTiles();
    void EndLastTile();
    void TileReachSyncPos(const Tile& tile);
    void CalculateThresholdHit();
    void CounterTime(int seconds);

    // ---- tiles and lanes

    void SpawnNewTiles();
    Tiles GetTile(const Note& note, int& count);  // count 2: the next note is its twin
    void ReuseTile(const Tile& tile);
    // A lane from 0 to 3; 4 more asks to move the tiles before it back to their written lanes.
    int GetLaneForTile(const Tile& tile, const Tile& prevTile, const Note& nextNote);
    int CheckLaneForCompanion(const Tile& tile, bool prevDual);
    void RemapLaneBeforeThisTile(const Tile& check);
    void ReshapeSliderTile(const Tile& tile, int lane);
    float GetMaxYTop(int lane) const;
    bool isDualNote(const Tile& tile) const;
    static void ForceToSingleNote(const Note& note);
    static int GetDualLane(int lane);
    static int RandomLane(int a, int b) { return Random::Int(0, 2) == 0 ? a : b; }
    int GetLaneInHoldTile(int min, int max, int holdLane) const;
    // Puts a tile on the board; the last two are height and offset of its hit box.
    void SetupTile(const Tile& tile, const Note& note, int lane, float startY, const Tile& twin, float sizeY,
                   float offsetY);
    int GetGlobalIndexTile() { return ++indexTile; }
    bool IsItBigTile() const;  // one is being played
    void CleanUpTiles();

    // The hit line moves while tiles are out.
    void SetNewLaneForTile(const Tile& tile, const Tile& prevTile);
    void RemoveTileForSync(const Tile& tile);
    void OnSetNewPosForSync(const Tile& tile, float y);
    void OnChangePosForSync(const Tile& tile, float dy);
    void ReCaculateSync(const Tile& tile);
    bool CheckShouldRemoveDual(const Tile& prevTile) const;
    void OnBeforeChangeNoteFollowSyncLine();
    bool IsInHoldTile(const Tile& tile) const;

    // ---- presses, shield, losing

    bool ShoudBeCountAsHit(const Tile& tile, Vector3 position) override;
    void OnPointerDown_BackCollider(const PointerEvent& event);

    // What tiles call.
    void OnTileHit_Begin(const Tile& tile, Vector3 position);
    void OnTileHit_End(const Tile& tile, Vector3 position);
    void OnTileHit_Finish(const Tile& tile);
    void OnTileHit_Wrong(const Tile& tile, Vector3 position);
    void OnShieldHit(const Tile& tile, Vector3 position);
    void OnTileHold(const Tile& tile, Vector3 position);

    void OnTileHit(const Tile& tile, Vector3 position);
    void LoseClickWrong(const Tile& tile, Vector3 clickedPos);
    void WrongClickWithShield(const Tile& tile, Vector3 position);
    void LoseTileGoOutOfScreen(const Tile& tile);
    void Lose();

    bool CheckShieldStatus(const Tile& tile);  // true: the shield takes this miss
    void StartOnetimeShield();
    void ActivateShield() { justFinishContinue = true; }  // for the first press after a revive
    bool isActiveShield() const;
    void ShowQuitShield();
    void CheckFeverModeCond();

    // How far from the line a press may be for its grade, in world units.
    float getDistantPerfect() const;
    float getDistantGreat() const;
    float getDistantGood() const;

    // ---- music, pause, passes

    // Begins the music where the clock says; listeners are told the time of the note.
    void ActivateAudio(float time);
    void PlayAudioFirstNote();
    void SetAudioTime(float time);
    double GetAudioTime() const;
    void SetAudioVolume(float volume);
    float GetAudioLength() const;
    void CorrectPitch();
    // After a loss, when the camera goes back to this tile: the clock goes with it.
    void SyncAudioTime(const Tile& tile);
    Routine SeekAudioToFirstNote(float wait);
    void BackupClip(const Asset<AudioClip>& original);
    void ReloadAudioClip();
    bool IsClipLostData() const;
    void TestUnpause();

    void Pause();
    void Resume(const Tile& tile = nullptr);  // from where it stands, music and all
    void Continue();                          // takes a loss back; the next press on a tile resumes
    void Stop();
    void WaitForTouch();   // anywhere, after an interruption; it then resumes
    void ForcePause();     // for a question
    void EndForcePause();  // as before it, but a board that was playing waits for a touch
    void FadeOutMusicAndForcePause();
    void UnPauseInterup();
    bool IsPausedByInterupt() const { return state == BoardState::Interrupted; }
    void QuitGame();
    void EndTrialTheme();
    void ShowResumeNote(const Tile& over = nullptr);  // else in any lane, at the line
    const Tile& MarkedTile() const { return markedTile; }
    Tile NextTile() const;  // the oldest that has to be played, or none

    Routine WaitEffectThenNextLoop();
    void NextLoop();
    void ProcessFirstStart();
    bool SkipOneLoop();
    void PlaySkipEffect();

    void ReplayGame();  // from the start, in the same scene
    void ResetGameplayFlags();
    void ResetTimingAndLoop();
    void ResetScaleAndTracks();
    void ResetProgressCounters();
    void ResetSyncAndAudio();
    void ResetVisualAndUI();
    void RestartSession();

    // ---- moods, collecting, watching others, tutorial

    void SetupMoodChangeNotes();
    void CheckPlayMoodChangeAutomatically();
    int GetNextMoodValue() const;
    std::vector<Vector2> FindMoodRange(int moodId) const;  // from and to, in seconds
    // Decibels, and 0 until the music has been decoded: around the first change of mood, else of the whole song.
    float CurrengSongAVGdB() const;
    float GetBGMCurrentAvgdB() const;  // around the change of mood that is nearest now; 0 without one
    void SetUpCollectNotes();

    void StartSpectatorMode();
    void StartFakeLoading(float seconds, bool withSound);
    int GetLastSpectatorScore();
    void FakeDieOnline(int status);

    bool IsTutorial2_Step1() const;
    bool IsTutorial2_Step2(Note& note) const;
    void SkipTutorial();
    bool IsTutScreenShowing() const { return false; }

    Routine DelayedAnalytics();
    void LogEventSongPlayed(bool isNormal);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<GamePlayCore>& t);

private:
    // The song of a new player's tutorial, before the one that was chosen.
    bool IsInTutorialSong() const;
    void LeaveTutorialSong();
    Shared<songs::ConfigSongDataItem> SongRow() const;  // of what is played; may be none
    void RewindClock();                                 // to before the first note
    void BringLinesTogether();
    void CueMusic();        // silent, at the first note
    void ForgetSections();  // they are read anew from the texts
    void OnSongEndEffectSignal(const app::SongEndEffectSignal& signal);

    void Enter(BoardState next);
    bool HasPassEnded() const;
    void Climb(double distance);

    void FollowWindow();
    std::pair<float, float> HitBoxFor(const NoteData& note) const;
    void SpawnTile(const Note& note);
    void SpawnSingle(const Tile& tile, float startY, float sizeY, float offsetY);
    void SpawnPair(const Tile& tile, float startY, float sizeY, float offsetY);
    bool IsOverlapped(const NoteData& note, float startY) const;

    double MusicTime() const;      // where in the file the music has to be now, in step with the board
    double MusicPosition() const;  // and where the player is that plays it
    float MusicEnd() const;
    void PlaceMusicSoon() { playAudioPoint = elapsedTime; }
    void PlaceMusic();
    void MoveMusic(float time);
    void LetMusicPlay(bool on);
    void HideResumeNote();
    bool IsResumeNoteShown() const;
    void StartNextLoop();
    Routine MeasureLoudness();
    void MoveViewAside();
    Routine ViewPlayer(float seconds, bool withSound);

    Ref<app::SignalBus> _signalBus;
    Shared<events::NoteCollectionService> _noteCollectionService;
    Shared<config::TutorialFlowConfig> tutorialFlow;

    // ---- the song

    NoteList noteDatasTutorial;
    Asset<AudioClip> clip;
    Shared<songs::ConfigSongDataItem> tutSongData;
    float speed = 0;       // as the song begins
    float scaleBegin = 1;  // likewise
    float _currentScale = 1;
    float contentSpeed = 1;  // the song's own factor
    bool isChangePitch = false;
    bool realSongChangePitch = false;
    bool bIsUsedSongHaveStartEndTime = false;  // only an excerpt of the music is played
    bool checkOverlapped = false;
    bool isTutorialDone = false;

    // ---- clock and sections

    float deltaTime = 0;
    double accumulatedDeltaTimeCurrentLoop = 0;
    float currentAudioLength = 0;  // of this pass, as played
    float endLoopTime = 0;         // added to it
    float oldReferenceSpeed = 1900;
    float speedConvertedFromOldLogic = 1.03125f;
    std::string strTrackDuration, strTrackScale;
    std::vector<float> _trackDuration, _speedTracks, _trackDurationScaled;
    std::vector<Vector2> speedTempo;  // from a time on, a speed; empty for songs without
    int speedByTempoIdx = 0;          // the next one
    Vector3 initialCameraPosition;
    double cameraHeight = 0;  // finer than its position, in which the rounding of each frame would add up

    // ---- tiles

    int firstOrderNode = 0;
    int indexCurrentNote = 0;  // the next note to put on the board
    int indexTile = -1;
    int previousLanes = -1;
    int prevCompLaneSupport = -1;
    int prevCompLaneMain = -1;
    Tile previousHoldTile;
    Tiles recycledTiles;
    std::set<NoteDataType> unknownTypes;  // no tile shows them
    bool autoCalculateAnchors = true;
    float modSizeY = 0;

    int offsetHitboxType = 0;
    float sizeXHitBox = DEFAULT_X_SIZE;
    float sizeYHitboxLong = 7.2f, sizeYHitboxShort = 7.2f;
    float offsetYHitboxLong = 3, offsetYHitboxShort = 3;
    float hitboxLoopIncrease = 0.25f;
    float alignedShape = 0;  // of the view that the tiles were laid out for
    float viewHeight = 0;    // half of it, without the zooms of a moment
    float maxHitBoxLong = 2.5f, maxHitBoxShort = 2;

    // ---- music

    bool useSuperpowered = false;   // the stretching player instead of the source
    float delaySync = 0;            // how far it runs ahead of the board, for it is heard later
    double playAudioPoint = Never;  // on the play clock: when it has to be placed next
    bool hasMusicBegun = false;     // in this pass
    Ref<AudioGroup> pitchGroup;
    Tween fading;
    std::vector<float> clipData;
    int clipSample = 0, clipChannel = 0, clipFrequency = 0;

    // ---- state of the run

    BoardState state = BoardState::Standing, stateBeforeQuestion = BoardState::Standing;
    bool _firstHit = false;   // in this pass
    bool isResuming = false;  // the next frame shows the board as it stood
    Tile markedTile;          // asks to be played; none while the line does
    bool isEndLastTile = false;
    bool didFirstStartProcessed = false;
    bool abtestShield = false;
    bool newShieldGameplay = false;
    bool justFinishContinue = false;
    bool _isEffectPlaying = false;  // that of the song's end
    RoutineHandle endOfPass;
    bool meStartDidLogged = false;
    int nextLoop = 0;
    float timerChangeSense = 0;
    float _length = 0;
    float _startTime = 0;
    std::vector<int> _thresholds{15};  // seconds of music after which a report is sent

    int moodCounter = 0;  // the next mood to announce
    RoutineHandle measuring, viewing;
    bool isPlayerChosen = false;  // to be watched
    std::vector<float> songAveragedBs;
    Dictionary<float, AudioAverageDecibelData> _currentBgmAvgdBs;  // by the note's time
};

}  // namespace gameplay
