// The screen in which a song is played, on the root of the scene GamePlay. It has song and theme loaded, sets the board
// up, places the start tile and takes the loading screen away. Then it deals with what ends a run: a loss goes through
// the chain of revives, the first pass ends with the question whether to play on, and EndGame leads to the result.
//
// GamePlaySceneController.cpp is the way up to the tap on the start tile, GamePlaySceneControllerTiles.cpp how tiles
// and background change, GamePlaySceneControllerEnd.cpp all that follows a loss or the last pass.
//
// Without a level loader it loads nothing: the board is set up by somebody else, as in tests.
#pragma once
#include <deque>

#include "engine/base/Event.h"
#include "engine/motion/Tween.h"
#include "gameplay/core/ISceneController.h"
#include "gameplay/core/LoadingStatus.h"
#include "gameplay/core/TileSet.h"
#include "gameplay/core/revive/GameplayProcess.h"
#include "ui/navigation/SSController.h"

namespace engine {
class AudioClip;
class CanvasGroup;
class ScrollView;
class SpriteRenderer;
}  // namespace engine
namespace app {
struct Message;
struct TriggerOldReviveVisualSignal;
class SignalBus;
}  // namespace app
namespace songs {
class ConfigSongDataItem;
class LevelLoader2;
}  // namespace songs
namespace navigation {
class LoadingBarController;
}
namespace home {
class UIBoost;
}
namespace themes {
class CosmeticController;
class ThemeController;
class ThemeShop;
}  // namespace themes

namespace gameplay {

class GamePlayCore;
class GamePlayLoseLogic;
class GameplayTutorialManager;
class MusicalizationTut;
class ReviveTile;
class SliceAnim;
class StarCrownManager;
class TileSetItem;
class TileStart;
class UIEndLessModePopup;

class GamePlaySceneController : public navigation::SSController, public ISceneController {
public:
    using Song = Shared<songs::ConfigSongDataItem>;

    // "wrong_note", "red_tile_note" or "tile_go_out_of_screen"
    static inline Static<std::string> reasonGameLose;

    [[clang::no_destroy]] static inline Event<> OnInitialized;
    // Percent, a text, and whether loading has failed.
    [[clang::no_destroy]] static inline Event<float, const std::string&, bool> OnLoadingInfoUpdated;

    Ref<TileStart> startTile;  // the one that the player taps to begin
    bool isInSafetyNet = false;

    // ---- loading

    void LoadSong();  // the current one; ignored while it loads
    void OnClick_Retry();
    void OnClick_Home();
    void BackToMainMenu();

    // ---- the board's set-up

    void SetupGame();
    void SetUpStars();  // by the notes that are played: a tutorial's song has its own
    void HideLevelLoaderUI();
    void setLaneDefault(const TileSet& tileSet);  // shows the start tile again
    void ReloadTileSet();                         // that of the theme, once more
    void ChangeTileSet(const Ref<TileSetItem>& item);
    void ScrollItemSelectTile(const Ref<TileSetItem>& item, bool delay);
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
    void EndGame(const std::string& reason, bool isRestartFlow);  // once for each run
    void OnKeyBack() override;

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnSet(const Value& data) override;
    void OnStartWithoutSceneManager() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnPauseApp(bool paused) override;
    static void Describe(TypeBuilder<GamePlaySceneController>& t);

private:
    static constexpr int StartLane = 2;  // where the start tile waits

    // --- loading
    void Listen(bool on);
    void Initialize();
    Routine LoadAfterFirstFrame();
    void LoadSong_OnComplete(NoteList notes, Song song, Asset<AudioClip> music);
    void LoadSong_OnError(std::string error);
    void LoadSong_UpdateStatus(bool isProcessing, std::string info);
    void LoadSong_OnProgress(float progress);
    void LoadTutorial();
    void LoadTutorial_OnComplete(NoteList notes, Song song, Asset<AudioClip> music);
    void LogLoading(const std::string& result) const;
    bool HasBegun() const;
    void UpdateProgress();
    void UpdateError(const std::string& error);
    void UpdateComplete();
    void ShowProgress(bool isError);
    bool IsTutorialSongMissing() const;
    void OfferPerfectArea();

    // --- set-up
    void MakeStartTile(const TileSet& tileSet);
    void RemoveStartTile();
    void ApplyTiles(const TileSet& tileSet);
    void StartLogicGame();
    void RecordSong();
    void ShowThemeShop();
    void ShowTileSets();
    Routine FadeLoadingScreen();
    void HideStartTile(int star, int score);
    void OnGameStarted(int loopCount);
    void EventSongStart();
    void CheckLogEventSongPlayTime();

    // --- tiles and background
    void SetAnimSlice(const Ref<SliceAnim>& anim);
    void onStarChanged(int star, bool manual);
    void OnFeverModeActivate(const app::Message& message);
    void CheckAndChangeBGGreen();
    void OnChangeBGGreen(const app::Message&) { CheckAndChangeBGGreen(); }
    Routine CentreItem(Ref<TileSetItem> item, bool delay);

    // --- the end
    void ProcessReviveOldVisual(const app::TriggerOldReviveVisualSignal& signal);
    Routine AskToPlayOn(Callback<> onFinishShowAds, Callback<> onYes, Callback<> onNo, Callback<> onTimeOut);
    void OnEndGame(const app::Message& message);
    void OnChangeScene(const app::Message& message);
    void AskToLeave();
    void PlayOn();
    void LogEnd();
    void OpenResult();

    // --- parts of the scene
    Ref<Camera> cam;
    Ref<GamePlayCore> gamePlay;
    Ref<SceneObject> maincavasRoot;
    Ref<songs::LevelLoader2> levelLoader;
    Ref<navigation::LoadingBarController> loadingBar;
    Ref<SceneObject> loadingBtnPanel;  // "again" and "home"
    Ref<CanvasGroup> loadingCanvasGroup;
    Ref<CanvasGroup> loadingSong;  // what lies in it over the lake
    Ref<themes::CosmeticController> cosmeticController;
    Ref<StarCrownManager> starCrownManager;
    Ref<GamePlayLoseLogic> loseLogic;
    Ref<UIEndLessModePopup> uiEndLessModePopup;
    Ref<MusicalizationTut> musicTut;
    Ref<home::UIBoost> uiBoost;
    Ref<themes::ThemeShop> themeShop;
    Ref<SliceAnim> sliceAnim;
    Ref<SceneObject> reviveParent;
    Ref<ReviveTile> reviveTile;
    Ref<SceneObject> tileBG;
    Ref<SceneObject> _initVfx;
    Ref<SceneObject> bgGreenForTest;
    Ref<ScrollView> panelSelectTileScrollRect;  // of tile sets

    Ref<Container> _resolver;
    Ref<app::SignalBus> _signalBus;
    Ref<GameplayTutorialManager> _gameplayTutorialManager;
    Ref<GameplayOnLoseProcessHandler> _onLoseProcessHandler;

    // --- loading
    LoadingStatus songLdState = LoadingStatus::Idle;
    float _songProgress = 0;
    float _loadSongWeight = 0.4f;  // the song's share of the whole
    float _currentPercent = 0;
    std::string _currentMessage;
    double startLoadingTime = 0;  // by Time::Real
    int songRetryLoadCount = 0;
    NoteList notesData, notesDataTut;
    Asset<AudioClip> clip, clipTut;
    Song songItem;
    Ref<songs::LevelLoader2> levelLoaderTut;
    Tween fading;

    // --- the run
    Ref<SpriteRenderer> loseMark;
    bool isRunOver = false;  // booked, or the result is on its way
    bool ignoreFirstCb = false;
    float songPlayTime = -1;  // seconds; -1: not counted
    std::deque<float> timeEventQueue;
    double _startPlayTime = 0;
    bool bIsReviveTileShowing = false;
    Ref<TileSetItem> previousTileSet;

    bool abtestPredownload = false;
    bool abtestShield = false;
    bool abtestFeverMode = false;
    bool ignoreFeverMess = false;
};

}  // namespace gameplay
