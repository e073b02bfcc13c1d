// The board of the note mode: four lanes of notes, over which a camera climbs. It pools and places the notes, turns
// touches into presses, ends the run at a fault, shifts coming notes to where the player presses, and counts his way
// through the chart. The game state (DarezUzadidedaGamePlaySyncOp3) drives it.
//
// "Board units" are those of lineRoot: on every screen 1080 of them are seen across and 1920 in height, and a tap note
// is 480 high. For that the lanes are stretched by `scale`; the camera's own units are not.
//
// One class in four sources: notes and scrolling, ...Input, ...Sync and ...Progress.
#pragma once
#include "app/MessageBus.h"
#include "notemode/CantivoGameplayData.h"
#include "notemode/effects/NoteTouchEffect.h"
#include "notemode/notes/NoteBase.h"

namespace engine {
class Camera;
class ParticleSystem;
}  // namespace engine
namespace gameplay {
class EventBoxInGameController;
}

namespace notemode {

class CantivoSoundControlSyncOp3;
class DarezUzadidedaGamePlaySyncOp3;
class NoteBonus;
class NoteDie;
class NoteMultiSyncOp3;
class NoteSimpleSyncOp3;
class ProgessFriendPoint;

class InGameUIControllerSyncOp3 : public Component {
public:
    using Finger = Shared<TouchCover>;
    using Note = Ref<NoteBase>;

    static constexpr float screenRatioDefault = 0.5625f;
    static constexpr int fixStartHeight = 1140;
    static constexpr int maxCacheDefault = 6;  // notes of each kind that are made ahead

    static inline Static<Ref<InGameUIControllerSyncOp3>> Instance;
    static inline Static<float> scale{1.0f};
    static inline Static<Event<int>> onTappedNote;  // with the grade
    static inline Static<Event<>> onMiss;

    // ---- set by the scene

    Ref<Camera> noteCamera;
    Ref<SceneObject> lineRoot, poolRoot;
    Ref<SceneObject> perfectRoot, perfectImage;  // the first hangs on the camera, the second on the first
    Ref<SceneObject> startObj;
    Ref<DarezUzadidedaGamePlaySyncOp3> gameplay;
    Ref<CantivoSoundControlSyncOp3> audio1;

    // ---- state that others read and set

    bool gameStarted = false, canTouch = false;  // both must be on for touches to count
    std::vector<Note> listNoteActive;            // in the order of the chart
    Vector3 cacheDeltaMove;                      // of the camera, in the last frame
    float cacheLastPosLimit = 0;                 // no new note lies lower, after a shift downwards
    float distanTouchFalse = 0;                  // all shifts since the line was anchored
    bool cacheForContinue = false;               // the next press anchors the line and starts the music

    // ---- notes and scrolling

    void Setup(const Ref<DarezUzadidedaGamePlaySyncOp3>& _gameplay);
    void ResetForNewGame();
    void SetupInGameData();
    void FollowScreen();
    void CreateNewNote(const Shared<NoteData>& data, Vector3 spawnPos, int coffLoop, int tileIndex, int column);
    void PushToPool(const Note& objNote);
    void ProcessUpdate();
    void MoveCamera(float delta);
    void CheckNoteFinished(Vector3 vecBottom);

    float tileWidth() const;
    float HeightOf(const NoteData& data, float spawnY) const;  // without any shift
    float GetTopPositionY() const;
    Vector3 GetBottomPosition() const;
    Note GetLastNoteActive() const { return listNoteActive.empty() ? nullptr : listNoteActive.back(); }
    Note GetLastNoteGenerate() const;
    int GetCountNoteActive() const { return static_cast<int>(listNoteActive.size()); }
    void SetEntryInActiveListNoteActive(int n) const;

    void ActiveBonusBoxEvent();
    void PlayAnimGetBoxEvent(Vector3 pos) const;
    void CanAddAvatarToNextNotes(NoteBase& notesCheck) const;
    void UpdateNewPointInProgressShowFriend() const;

    // ---- touches, and the end of a run

    void OnProcessInputControl();
    void ProcessControlTouch(const Finger& touch);
    bool CanTouchNote(const NoteBase& note) const;
    Note GetLastNoteCanTouch() const;  // the first that waits; may be none
    void CacheTouchForNote(const Finger& touch, const Ref<NoteMultiSyncOp3>& multi);
    void ClearCacheTouchForNote(const Finger& touch, const Ref<NoteMultiSyncOp3>& multi);
    void LetGoOfHolds();
    Vector3 GetPerfectLocation() const { return OnBoard(perfectRoot->Position()); }
    Vector3 GetRootPositionHit(const Finger& touch) const;
    void PlayAutoGame();  // the song is only listened to
    void CallMeDieOnline() const;
    void SetEffectPerfect(const NoteBase& parent, int mode) const;

    // ---- keeping in step with the player

    void IncreasePressSuccessSync(const NoteData& ndata, Vector3 touchPos);  // a place in the world
    int GetIndexSync(float disfalse) const;                                  // the level of a drift; -1: none

    // ---- the way through the chart, and its music

    void IncreasePressSuccess(const Shared<NoteData>& noteData);
    void ResetForNewLoop();
    void ResetPosContinue();
    void PlaySound(const Shared<NoteData>& noteData, float fromTime, float timeKeepSong, float speed) const;
    void PlaySoundStart() const;
    void ForceStopSound() const;
    void FadeOutSound() const;
    float GetFormTime(const NoteData& data) const;
    // Counts these notes as the music reaches them.
    Routine WaitForPressSilentTiles(std::vector<Shared<NoteData>> obj);

    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    void OnPauseApp(bool) override { ForceStopSound(); }
    static void Describe(TypeBuilder<InGameUIControllerSyncOp3>& t);

private:
    static constexpr size_t Levels = 4;
    using PerLevel = std::array<int, Levels>;

    Vector3 OnBoard(Vector3 world) const { return WithZ(lineRoot->ToLocal(world.XY()), 0); }
    void FitToScreen() const;
    bool IsGraded() const;
    void PlacePerfectLine() const;
    void MakeTouchEffects();
    void AdoptPerfectImage();
    void CreateTilesInStart();
    Ref<NoteSimpleSyncOp3> CreateNoteSimple(const std::string& name) const;
    Ref<NoteMultiSyncOp3> CreateNoteMulti(const std::string& name) const;
    Note PopSimple(const std::string& name);
    Note PopMulti(const std::string& name);
    void AddBonusBox(const Note& note, Vector3 spawnPos);
    bool ShowsFriends() const;
    void OnChangeTilesThems(const app::Message&);

    Finger RecordOf(int fingerId);
    void HitTest(const Finger& touch);
    Ref<SceneObject> ObjectInStrip(Vector2 world) const;
    void StartButtonHit(const Finger& touch, const Ref<SceneObject>& hit) const;
    bool NoteHit(const Finger& touch, const Note& note) const;
    void SimpleNoteHit(const Finger& touch, const Ref<SceneObject>& hit) const;
    void MultiNoteHit(const Finger& touch, const Ref<SceneObject>& hit) const;
    void BackGroundHit(const Finger& touch);
    void GoOnAfterContinue();
    void OnHoldTouch(const Finger& touch);
    void ResetTouch(const Finger& touch);
    bool CheckGameOver(Vector3 vecBottom);
    bool CheckGameOver(const Finger& touch) const;
    void GameOverByPressWrong(const Finger& touch);
    void GenerateNoteDie(const Finger& touch) const;
    void BeginGameOver() const;
    void EndGameOver() const;
    Routine ShowWrongTap();
    Routine ShowMissedNote(Note missed);
    Routine EffectDieByMissing(Note noteDie);

    void ReadSyncLevels(int option);
    void Anchor(Vector3 touchPos) const;
    void ProgressSyncLoanxangau(int indexFalse);
    void ProgressSync1(float _delta, int indexFalse, Vector3 touchPos);
    void ShiftUp(float drift) const;
    void ShiftDown(float drift);
    float LimitAbove(const Note& lastStaying, float drift) const;
    void ResetListUp() { listUp = {}; }
    void ResetListDown() { listDown = {}; }

    void CountNote(const Shared<NoteData>& noteData);
    void EndSection(const Shared<NoteData>& noteData);
    Routine StopAudioSong(Shared<NoteData> ntdata);
    Routine waitForLoopGame();
    float ResetPosListNotes();

    // ---- set by the scene; from touchEffect on they may be none

    Ref<NoteSimpleSyncOp3> noteSimple;  // templates
    Ref<NoteMultiSyncOp3> noteMulti;
    Ref<NoteBonus> noteBonus;
    Ref<NoteDie> noteDie;
    Ref<SceneObject> bottomRightLocation, topRightLocation, pointStart;  // hang on the camera
    Ref<SpriteRenderer> pointStartLine;
    Ref<SceneObject> touchEffect;
    Ref<ProgessFriendPoint> friendPoint;
    Ref<::gameplay::EventBoxInGameController> boxController;
    std::vector<Ref<ParticleSystem>> effectPerfect;  // by lane

    std::deque<Note> poolNoteSimple, poolNoteMulti;
    int globalIndexNote = -1;
    bool offPerfect = false;  // every hit is perfect
    bool isSetupperfectImg = false;
    Shared<NoteTouchEffectManagement> touchEffects;

    bool isActiveBonusBox = false;
    int boxSpawnwed = 0;
    std::array<int, 3> cacheIndexRandom{};  // the notes from which on each box comes
    std::vector<Ref<NoteBonus>> boxes;

    std::map<int, Finger> dicTouchCover;
    std::map<int, Ref<NoteMultiSyncOp3>> dicTouch;  // what each finger holds
    float overlapValue = 0.2f;                      // how far below itself a finger hits, in the world

    int smoothOption = 0;
    PerLevel listDistanSyncConfig{}, listlimitTouchFalseUp{}, listlimitTouchFalseDown{};
    bool hasSyncLevels = false;
    PerLevel listUp{}, listDown{};   // presses in a row that have drifted so far
    int cacheSyncFalseMaxCount = 0;  // recent ones of the last level
    int tileOderSync = 0;            // the last note that was measured

    std::vector<int> LProgressNoteEvent;  // the notes that have been counted in this pass
};

}  // namespace notemode
