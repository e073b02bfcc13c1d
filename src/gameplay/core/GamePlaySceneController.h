// The screen in which a song is played. It has song and theme loaded, sets up the board, places the start tile, and
// then deals with what ends a run: a loss goes through the chain of revives, the first pass ends with the question
// whether to play on, and EndGame leads to the result.
// A face: nothing is loaded, the question is always answered with yes, and the end of a run only stops the board.
#pragma once
#include "engine/base/Event.h"
#include "gameplay/core/ISceneController.h"
#include "gameplay/core/LoadingStatus.h"
#include "gameplay/core/TileSet.h"
#include "gameplay/core/revive/GameplayProcess.h"
#include "ui/navigation/SSController.h"

namespace engine {
class AudioClip;
}
namespace app {
class SignalBus;
}
namespace songs {
class ConfigSongDataItem;
}
namespace themes {
class CosmeticController;
class ThemeController;
}  // namespace themes

namespace gameplay {

class GamePlayCore;
class ReviveTile;
class TileSetItem;
class TileStart;

class GamePlaySceneController : public navigation::SSController, public ISceneController {
public:
    // "wrong_note", "red_tile_note" or "tile_go_out_of_screen"
    static inline Static<std::string> reasonGameLose;

    [[clang::no_destroy]] static inline Event<> OnInitialized;
    // Percent, a text, and whether loading has failed.
    [[clang::no_destroy]] static inline Event<float, const std::string&, bool> OnLoadingInfoUpdated;

    Ref<TileStart> startTile;  // the one that the player taps to begin
    bool isInSafetyNet = false;

    // ---- loading

    void LoadSong();
    void OnClick_Retry();
    void OnClick_Home();
    void BackToMainMenu();

    // ---- the board's set-up

    void SetupGame();
    void HideLevelLoaderUI();
    void setLaneDefault(const TileSet& tileSet);  // shows the start tile again
    void ReloadTileSet();
    void ChangeTileSet(const Ref<TileSetItem>& item);
    TileSet GetTileSet() const;
    Ref<themes::ThemeController> GetCurTheme() const;
    float GetCurrentAudioDuration() const;  // seconds
    const Ref<SceneObject>& MaincavasRoot() const { return maincavasRoot; }
    Ref<Camera> GetCamera() const override;

    // ---- the run's end

    void ProgressWhenGameLose(const OnLoseContext& context);
    bool CanContinue() const;
    void OnCallBackWhenContinueGame(bool isContinue);
    void UpdateReviveTile();
    void ShowReviveBtn();
    bool IsReviveTileShowing() const { return bIsReviveTileShowing; }
    // Exactly one of the answers comes; onFinishShowAds just before the question shows.
    void ShowEndlessPopup(Callback<> onFinishShowAds, Callback<> onYes, Callback<> onNo, Callback<> onTimeOut);
    bool IsEndLessPopupShowing() const;
    void EndGame(const std::string& reason, bool isRestartFlow);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<GamePlaySceneController>& t);

private:
    Routine AnswerYes(Callback<> onFinishShowAds, Callback<> onYes);

    Ref<Camera> cam;
    Ref<GamePlayCore> gamePlay;
    Ref<SceneObject> maincavasRoot;
    Ref<themes::CosmeticController> cosmeticController;
    Ref<app::SignalBus> _signalBus;
    Ref<GameplayOnLoseProcessHandler> _onLoseProcessHandler;

    LoadingStatus songLdState = LoadingStatus::Idle;
    NoteList notesData;
    Asset<AudioClip> clip;
    Shared<songs::ConfigSongDataItem> songItem;
    bool bIsReviveTileShowing = false;
};

}  // namespace gameplay
