// The scene "MainGameSyncOp3", in which one player plays the current song in the note mode: it places the theme, loads
// the song, prepares the run, and at its end offers to continue or opens the result. PlayNoteSong leads here; in the
// packaged game only the developers' panel does.
#pragma once
#include "notemode/Room.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Label;
class Slider;
}  // namespace engine
namespace songs {
class LevelLoader;
}

namespace notemode {

class DarezUzadidedaGamePlaySyncOp3;

class MainGameSceneControllerSyncOp3 : public navigation::SSController {
public:
    enum class UIState : int {
        Initialized = 0,
        Downloading = 1,
        DownloadError = 2,
        ParsingLevelData = 3,
        ParseError = 4,
        TransitioningToGamePlay = 5,
    };

    Ref<DarezUzadidedaGamePlaySyncOp3> gamelogic;

    UIState CurrentState() const { return currentState; }
    void ChangeState(UIState state);
    void InitThemes();
    static std::string GMThemesChange();

    // What a continue popup answers.
    void ContinueGame(bool afterPause);
    void EndGame();
    void EndGameOK();
    void OnFinishlazy();  // the result, and no analytics

    void OnRetryButtonClicked() { DownloadAndParseLevel(); }
    void OnHomeButtonClicked();

    void OnSet(const Value& data) override;
    void OnKeyBack() override {}
    void OnStartWithoutSceneManager() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<MainGameSceneControllerSyncOp3>& t);

protected:
    void DownloadAndParseLevel();
    void OnSongDownloading(float progress);
    void OnSongDownloadError(std::string error);
    void OnSongParsed(bool isSucceed);
    Routine StartSoon();
    void StartNewGame();
    virtual void OnGameOver();

    UIState currentState = UIState::Initialized;
    bool hasEnded = false;

    // Set by the scene.
    Ref<songs::LevelLoader> levelLoader;
    Ref<Slider> progressbar;
    Ref<Label> lbMessage;
    Ref<SceneObject> backButton, retryButton;
    Ref<SceneObject> themesParent;
};

}  // namespace notemode
