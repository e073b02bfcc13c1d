// The rules of a game in the note mode: its state, which note of the chart comes next, the score, and whether the
// player may continue. It drives the board (InGameUIControllerSyncOp3) once a frame. The scene's controller calls
// PrepareNewGame, the start note OnStartGame, and OnGameOver tells the controller when a run has ended.
#pragma once
#include "engine/base/Static.h"
#include "engine/scene/Component.h"
#include "notemode/CantivoGameplayData.h"

namespace engine {
class Animator;
}
namespace gameplay {
class SpriteNumberGeneric;
}

namespace notemode {

class InfoTile;
class NoteBonus;

class DarezUzadidedaGamePlaySyncOp3 : public Component {
public:
    enum class GameState : int {
        Invalid = 0,
        Initialized = 1,
        Playing = 2,
        Paused = 3,
        GameOver = 4,
        Continue = 5,  // the next touch goes on
        AutoPlay = 6,  // the song is listened to
        Tutorial = 7,
    };

    static inline Static<Ref<DarezUzadidedaGamePlaySyncOp3>> m_Instance;
    Event<> OnGameOver;
    bool isListenThisSong = false;
    Vector3 dafaultspawnPos{0, -1140, 0};

    GameState CurrentState() const { return gameState; }
    GameState CurrentGameStage() const { return gameState; }
    void SetCurrentState(GameState state);
    bool IsRunning() const { return gameState == GameState::Playing || gameState == GameState::AutoPlay; }
    void StartGame() { SetCurrentState(GameState::Playing); }
    void PauseGame() { SetCurrentState(GameState::Paused); }
    void TutorialGame() { SetCurrentState(GameState::Tutorial); }

    // ---- a run

    void PrepareNewGame();
    virtual void ResetGame();
    void OnStartGame(bool isOnline);
    void ChangeStatusToGameOver();  // at the moment of the fault
    void ProcessGameOverEvent();    // when it has been shown

    virtual bool CanContinue() const;
    int GetPriceForContinuePlaying() const;  // diamonds
    int GetNumContinue() const { return numContinue; }
    virtual void ContinueGame(bool afterPausing);

    // ---- notes: the chart is repeated without end

    void GenerateNextTile2();
    void SpawnTiles();
    void ResetNumtileGeneratedFlowCoffLoop();

    // ---- score

    // Modes 3, 2 and 1 are grades with points of their own; any other adds `score`.
    void IncreaseAndShowScore(int mode, int score);
    void EffectStar();
    virtual void ShowRecordProgress(int stars);
    void SetAutoPlayUI();
    void ProcessBonusTile(const NoteBonus& tile);

    // ---- for developers

    static void GMSetGameSpeed(float newSpeed);
    static void GMSetAutoPlay(bool shouldAutoPlay);
    static void GMPauseGame();
    static void GMContinueGame();

    void OnCreate() override { m_Instance = Ref<DarezUzadidedaGamePlaySyncOp3>(this); }
    void OnStart() override;
    void OnFrame() override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<DarezUzadidedaGamePlaySyncOp3>& t);

protected:
    // Where the older twin differs.
    virtual int NotesOnBoard() const { return 10; }
    virtual bool IsPassedOver(const NoteData& note, float baseY) const;
    virtual int LaneOf(const NoteData& note) const;
    virtual void ShowScore(bool isShown);
    virtual void RenderScore();
    virtual const char* StartOrigin(bool isOnline) const;

    // Each continue needs its share of the best score.
    bool AllowsContinue(const std::vector<float>& shares, int score) const;
    static int BestScore();
    Routine WaitToContinue();

    GameState gameState = GameState::Invalid;
    int numTileGenerated = 0;  // handed to the board or passed over
    int numContinue = 0;

    // Set by the scene.
    Ref<SceneObject> tilesContainer;  // seen before the start
    Ref<SceneObject> uiCamera;        // optional: seen while the board stands
    Ref<SceneObject> endLessIcon, questFinishIcon;
    std::vector<Ref<SceneObject>> starList, crownList;
    Ref<gameplay::SpriteNumberGeneric> scoreDisplay;
    Ref<Animator> animScoreDisplay;
    Ref<InfoTile> infoTile;  // optional
};

}  // namespace notemode
