// What every scene with a note board does, alone or in a duel: it loads the current song behind a cover with a way home
// and a retry, prepares the run once, and hears of its end. A continue popup gets it as its data, and answers with
// ContinueGame or EndGame.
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

class NoteSceneController : public navigation::SSController {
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
    Ref<songs::LevelLoader> levelLoader;

    UIState CurrentState() const { return currentState; }
    void ChangeState(UIState state);

    virtual void ContinueGame(bool afterPause);
    virtual void EndGame() {}

    void OnRetryButtonClicked() { DownloadAndParseLevel(); }
    virtual void OnHomeButtonClicked();

    void OnEnable() override;
    void OnDisable() override;  // harmless twice
    static void Describe(TypeBuilder<NoteSceneController>& t);

protected:
    virtual void RefreshUI(UIState state);
    void DownloadAndParseLevel();
    virtual void OnSongParsed(bool /*isSucceed*/) {}
    bool PrepareRun();  // false when that has been done
    virtual void OnGameOver() {}
    bool MayContinue() const;
    void OfferToContinue();
    // The session's theme, else the other one, below themesParent.
    Ref<SceneObject> PlaceTheme(const std::string& fallback) const;

    Ref<Slider> progressbar;

private:
    void OnSongDownloading(float progress);
    void OnSongDownloadError(std::string error);

    UIState currentState = UIState::Initialized;
    Ref<Label> lbMessage;
    Ref<SceneObject> backButton, retryButton;
    Ref<SceneObject> themesParent;
};

}  // namespace notemode
