// The scene "MainGameSyncOp3", in which one player plays the current song in the note mode: it places the theme,
// prepares the run once the song is there, and at its end offers to continue or opens the result. PlayNoteSong leads
// here; in the packaged game only the developers' panel does.
#pragma once
#include "notemode/scenes/NoteSceneController.h"

namespace notemode {

class MainGameSceneControllerSyncOp3 : public NoteSceneController {
public:
    void InitThemes();
    static std::string GMThemesChange();

    void ContinueGame(bool afterPause) override;
    void EndGame() override;
    void EndGameOK();
    void OnFinishlazy();  // the result, and no analytics

    void OnSet(const Value& data) override;
    void OnKeyBack() override {}
    void OnStartWithoutSceneManager() override;
    static void Describe(TypeBuilder<MainGameSceneControllerSyncOp3>& t) { t.Base<NoteSceneController>(); }

private:
    void OnSongParsed(bool isSucceed) override;
    Routine StartSoon();
    void StartNewGame();
    void OnGameOver() override;

    bool hasEnded = false;
};

}  // namespace notemode
