/*
 * Leads the song scene from loading to the first touch. The song and the theme load side by side,
 * and where the tutorial has a song of its own, that follows the chosen one. Whichever is finished
 * calls UpdateComplete, which goes on only when nothing is missing, so their order does not
 * matter. SetupGame then makes the tiles, hands the notes to GamePlayCore and fades the loading
 * screen. Listen must come before Initialize, because the loaders report through the events it
 * ties. Once the start tile is touched, late results no longer change the board.
 */
#include "gameplay/core/scene/GamePlaySceneController.h"

#include "ads/AdHelper.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/SentryTransactionLogger.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/MessagePayloads.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "assets/download/PreDownloadSongManager.h"
#include "config/ABTestManager.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/LazyConfigLoader.h"
#include "config/MultiplierSystem.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "config/flags/MenuFlags.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "config/tables/ConfigABThemeSelection.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Container.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ElementTweens.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touches.h"
#include "gameplay/core/FeverModeController.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/GameplayTutorialManager.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/revive/older/ReviveTile.h"
#include "gameplay/core/scene/MusicalizationTut.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/effects/SliceAnim.h"
#include "gameplay/effects/StarCrownManager.h"
#include "gameplay/effects/rivals/ProgessFriendPointInTile.h"
#include "gameplay/effects/shows/SongTitleManager.h"
#include "gameplay/tiles/TileSetItem.h"
#include "gameplay/tiles/start/TileStart.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "rankings/songs/SongRankingReport.h"
#include "songs/audio/CantivoNativeAudio.h"
#include "songs/catalogue/ConfigSongData.h"
#include "songs/catalogue/SongManager.h"
#include "songs/level/LevelLoader2.h"
#include "themes/ThemeShop.h"
#include "themes/core/CosmeticController.h"
#include "ui/home/UIBoost.h"
#include "ui/home/loading/ChangeLoadingSong.h"
#include "ui/home/settings/PerfectAreaEventTracking.h"
#include "ui/home/splash/SplashSceneUGUI.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/loading/LoadingBarController.h"
#include "ui/navigation/stack/SSSceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace gameplay {

using analytics::AnalyticsHelper;
using analytics::SentryTransactionLogger;
using app::MessageBus;
using app::MessageBusType;
using config::ABName;
using config::AbtestController;
using config::ConfigABThemeSelection;
using config::ConfigManager;
using player::GlobalService;
using player::PlayerDataService;
using songs::LevelLoader2;

namespace {

constexpr float FadeSeconds = 1;
constexpr float SongStaysSeconds = 0.35f;  // of these: however quickly it has been loaded, its cover can be seen
constexpr float SongFadeSeconds = 0.2f;

// The flow may be missing from the remote configuration, and then there are no phases.
bool HasTutorialPhases() {
    const auto& flow = ConfigManager::Instance()->configsFrb->TutorialFlow;
    return flow && flow->phases;
}

bool IsTutorialDone() { return PlayerDataService::Instance()->isTutorialDone(); }
bool IsNewInTutorial() { return GlobalService::Instance()->IsNewUser() && !IsTutorialDone(); }

// Null without a song, and the player may have no record for one either, so callers have to test
// the answer.
Shared<player::PlayerSongModel> RecordOf(const Shared<songs::ConfigSongDataItem>& song) {
    return song ? PlayerDataService::Instance()->GetPlayerData()->GetPlayerSongData(song->GetCorrectSongId()) : nullptr;
}

}  // namespace

// --- the scene opens

void GamePlaySceneController::OnCreate() {
    // A board already set in the scene goes before the shared instance. The core gets a pointer
    // back, so that it can reach this controller.
    if (!gamePlay) gamePlay = GamePlayCore::Instance();
    if (gamePlay) gamePlay->gamePlaySceneController = this;
    if (_signalBus)
        _signalBus->Subscribe<app::TriggerOldReviveVisualSignal>(
            {this, &GamePlaySceneController::ProcessReviveOldVisual});
}

void GamePlaySceneController::OnDestroy() {
    // The same object and method as in OnCreate, or the bus would go on calling a controller that
    // is gone.
    if (_signalBus)
        _signalBus->Unsubscribe<app::TriggerOldReviveVisualSignal>(
            {this, &GamePlaySceneController::ProcessReviveOldVisual});
}

void GamePlaySceneController::OnEnable() {
    navigation::SceneManager::Instance()->SetSceneLocation(navigation::SceneLocationForAnalytics::gameplay);
    SSController::OnEnable();
    // The test groups are asked for once per enabling and kept, so a change of configuration
    // during the song does not alter its rules.
    abtestPredownload = AbtestController::IsIn(ABName::AB_PREDOWNLOAD_SONG);
    abtestShield = AbtestController::IsIn(ABName::AB_GAMEPLAY_SHIELD_V2);
    // The two flags are opposites: a variant with the slice animation does not ignore the fever
    // message, one without it does. With no variant both stay as they are.
    if (const auto fever = FeverModeController::VariantOfPlayer()) {
        abtestFeverMode = fever->needSliceAnim;
        ignoreFeverMess = !fever->needSliceAnim;
    }
    // Listening comes first, since Initialize starts the loading whose results arrive through
    // these events.
    Listen(true);
    Initialize();
}

void GamePlaySceneController::OnDisable() {
    SSController::OnDisable();
    Listen(false);
    // The session may already be gone when the scene is disabled, so it is tested here, unlike in
    // Initialize.
    if (const auto session = GlobalService::Instance()) session->isGamePlay = false;
}

// One list serves both ways, so what is tied on enabling is untied on disabling. A new event
// belongs here and nowhere else.
void GamePlaySceneController::Listen(bool on) {
    using S = GamePlaySceneController;
    // Removes before it adds, so that calling Listen(true) twice still leaves one listener and no
    // result is handled twice.
    const auto hear = [&](auto& event, auto method) {
        event.Remove(this, method);
        if (on) event.Add(this, method);
    };
    // These three events belong to their classes and outlive the scene. Left tied, they would call
    // a controller that no longer exists.
    hear(GamePlayLoseLogic::OnGameLose, &S::ProgressWhenGameLose);
    hear(TileStart::onBeginStartInCheckpoint, &S::HideStartTile);
    hear(StarCrownManager::onStarChange, &S::onStarChanged);
    if (gamePlay) hear(gamePlay->OnGameStart, &S::OnGameStarted);
    if (levelLoader) {
        hear(levelLoader->OnSongParsed, &S::LoadSong_OnComplete);
        hear(levelLoader->OnDownloadSongError, &S::LoadSong_OnError);
        hear(levelLoader->OnUpdateStatus, &S::LoadSong_UpdateStatus);
        hear(levelLoader->OnDownloadSongProgress, &S::LoadSong_OnProgress);
    }
    if (cosmeticController) {
        if (levelLoader) {
            // The parsed notes go straight to the cosmetic controller and not through this class,
            // so hear cannot be used; removing first has the same reason as there.
            levelLoader->OnMidiParsed.Remove(cosmeticController, &themes::CosmeticController::OnParsedMidiCompleted);
            if (on)
                levelLoader->OnMidiParsed.Add(cosmeticController, &themes::CosmeticController::OnParsedMidiCompleted);
        }
        hear(cosmeticController->OnError, &S::UpdateError);
        hear(cosmeticController->OnProgress, &S::UpdateProgress);
        hear(cosmeticController->OnFinish, &S::UpdateComplete);
        hear(cosmeticController->OnLoadedSliceAnim, &S::SetAnimSlice);
    }
    const MessageBus::Listeners messages = {{MessageBusType::FeverModeColor, {this, &S::OnFeverModeActivate}},
                                            {MessageBusType::EndGame, {this, &S::OnEndGame}},
                                            {MessageBusType::OnChangeScene, {this, &S::OnChangeScene}},
                                            {MessageBusType::OnChangeBGGreen, {this, &S::OnChangeBGGreen}}};
    on ? MessageBus::Subscribe(messages) : MessageBus::Unsubscribe(messages);
}

void GamePlaySceneController::Initialize() {
    songRetryLoadCount = 0;
    _songProgress = 0;
    // Back to Idle, because LoadSong turns away any call while the state is Loading, and a scene
    // enabled again would never load its song.
    songLdState = LoadingStatus::Idle;
    if (ConfigManager::Instance()->configs->USING_CODE_ONOFF_MULTI_TOUCH) Touches::multiTouch = true;
    const auto session = GlobalService::Instance();
    session->currentGameDifficulty = player::GameDifficulty::Normal;
    session->isGamePlay = true;
    Show(loadingBtnPanel, false);
    Show(reviveParent, false);
    if (levelLoader) {
        LoadSong();
        // A theme that is not valid is replaced by the default one before the cosmetics start to
        // load. While the seasonal look is on, the asked theme is left alone.
        const auto asked = session->actionPhaseThemes;
        const auto& season = app::Singleton::FeatureConfig()->SeasonalUIConfig;
        const bool isSeasonal = season.IsEnabled() && season.Config().EnableSeasonalUI;
        if (cosmeticController && !isSeasonal && !cosmeticController->IsThemeValid(asked))
            session->actionPhaseThemes = app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme();
        themes::ThemeShop::themeSelected = asked;
        if (cosmeticController) cosmeticController->StartLoadCosmetic();
    }
    OnInitialized.Raise();
}

// Takes away what led here, each part only if it is there: the cover, inactive scenes, the splash
// screen and the reward popup.
void GamePlaySceneController::OnSet(const Value& data) {
    SSController::OnSet(data);
    const auto session = GlobalService::Instance();
    session->AddSongPlayedInDay();
    if (navigation::SmoothSwichScene::IsInstanceValid()) navigation::SmoothSwichScene::Instance()->Show(false, 0.2f);
    if (const Ref<navigation::SSSceneManager> stack = *navigation::SSSceneManager::m_Instance)
        stack->DestroyInactiveScenes({"GamePlay"});
    if (const Ref<home::SplashSceneUGUI> splash = *home::SplashSceneUGUI::me) Destroy(splash->Object());
    // A record with no multiplied score yet takes over its plain one: score 1200 and scoreMult 0
    // become 1200 and 1200. Otherwise OnStart, which reads scoreMult while the multiplier is in
    // use, would find a highscore of 0.
    if (const auto record = RecordOf(session->CurrentSongPlay()); record && record->scoreMult == 0)
        record->scoreMult = record->score;
    const auto views = Scenes::FindFirst<navigation::SV_Root>();
    if (views && views->CurrentPopup() == "RewardSongPopup2") views->Close();
}

void GamePlaySceneController::OnStart() {
    SSController::OnStart();
    // Where the tutorial has phases, the first start of the board belongs to it. OnGameStarted
    // lets that one pass without counting it as the song's start.
    ignoreFirstCb = HasTutorialPhases() && !IsTutorialDone();
    home::ChangeLoadingSong::SetCountIndexLoadingNormal();
    home::ChangeLoadingSong::SetCountLoadingChangeSong();
    const auto session = GlobalService::Instance();
    const auto record = RecordOf(session->CurrentSongPlay());
    const bool isMultiplied = config::MultiplierSystem::Instance()->IsUsingMultiplier();
    session->lastHighscore = !record ? 0 : isMultiplied ? record->scoreMult : record->score;
    session->lastFriendRank = -1;
    OfferPerfectArea();
}

// The first song of the list, where no other was asked for.
void GamePlaySceneController::OnStartWithoutSceneManager() {
    // A song that was already chosen is left alone.
    if (!levelLoader || GlobalService::Instance()->CurrentSongPlay()) return;
    songs::SongManager::LoadMainSongList({this, [this] {
                                              // The list can come back missing or empty, and then
                                              // no song is chosen.
                                              const auto& songs = ConfigManager::Instance()->configSongData();
                                              if (!songs || songs->GetAllSongInRecord().empty()) return;
                                              GlobalService::Instance()->SetCurrentSongPlay(
                                                  songs->GetAllSongInRecord().front());
                                              OnClick_Retry();
                                          }});
}

// Once, to players who may choose how wide the perfect area is.
void GamePlaySceneController::OfferPerfectArea() {
    constexpr auto Shown = config::GameConst::PREF_PERFECT_AREA_AP_ONBOARDING_SHOWN;
    const auto tests = config::ABTestManager::Instance();
    // With numSongsToOnboardingAP at 3, a count of 2 goes home here and a count of 3 gets the
    // popup.
    if (!AbtestController::IsIn(ABName::AB_PERFECT_LINE_OPTIMIZATION2) || Settings::GetInt(Shown) == 1 ||
        AnalyticsHelper::GetAccumulatedCount(AnalyticsHelper::EVENT_SONG_AP, 1) <
            tests->abPerfectLineOptimization().numSongsToOnboardingAP)
        return;
    // Written and flushed before the popup opens, so that it does not come a second time even if
    // the app is closed while it shows.
    Settings::SetInt(Shown, 1);
    Settings::Flush();
    home::PerfectAreaEventTracking::LogPerfectZonePopupShown();
    navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::PerfectAreaOnboardingPopup,
                                                    navigation::MessageBoxDataModel());
}

Ref<Camera> GamePlaySceneController::GetCamera() const { return cam; }

// --- the song is loaded

void GamePlaySceneController::LoadSong() {
    // A second call during loading does nothing, so the song is not fetched twice and its progress
    // does not jump back.
    if (songLdState == LoadingStatus::Loading || !levelLoader) return;
    _songProgress = 0;
    songLdState = LoadingStatus::Loading;
    // Set anew with each attempt: the time that LogLoading reports is that of the last attempt,
    // without the failed ones before it.
    startLoadingTime = Time::Real();
    if (app::Singleton::FeatureConfig()->TutorialConfig.IsEnabled()) {
        RunRoutine(LoadAfterFirstFrame());
    } else {
        levelLoader->DownLoadAndCacheSongData(GlobalService::Instance()->CurrentSongPlay(), songRetryLoadCount);
    }
}

// Shows a first bit of progress and gives the screen a frame before the loader starts its work.
Routine GamePlaySceneController::LoadAfterFirstFrame() {
    levelLoader->Object()->SetActive(true);
    _songProgress = 0.1f;
    UpdateProgress();
    co_await NextFrame();
    levelLoader->DownLoadAndCacheSongData(GlobalService::Instance()->CurrentSongPlay(), songRetryLoadCount);
}

void GamePlaySceneController::LoadSong_OnComplete(NoteList notes, Song song, Asset<AudioClip> music) {
    const auto current = GlobalService::Instance()->CurrentSongPlay();
    // Such a song is a piece of a longer one, so its notes are moved to begin with the piece: with
    // startTime 30, a note at 35 comes at 5. Both times must move together, or a note's two times
    // would no longer agree.
    if (current && current->IsHaveStartEndTime()) {
        for (const auto& note : notes) {
            note->timeAppear -= current->startTime;
            note->timeAppearScaleApplied -= current->startTime;
        }
    }
    notesData = std::move(notes);
    clip = std::move(music);
    songItem = std::move(song);
    songLdState = LoadingStatus::Loaded;
    _songProgress = 1;
    // The tutorial's song is loaded once, after the chosen one; a loader that already exists means
    // it is on its way or there. LoadTutorial and its callbacks call UpdateComplete themselves, so
    // it is not called here as well.
    if (HasTutorialPhases() && !IsTutorialDone() && !levelLoaderTut) {
        LoadTutorial();
    } else {
        UpdateComplete();
    }
    LogLoading("success");
}

void GamePlaySceneController::LoadSong_OnError(std::string error) {
    _songProgress = 0;
    // Only this state lets OnClick_Retry load the song again.
    songLdState = LoadingStatus::Error;
    UpdateError(error);
    LogLoading("fail");
}

void GamePlaySceneController::LoadSong_UpdateStatus(bool isProcessing, std::string info) {
    // Messages that come outside the processing are dropped, so they cannot overwrite an error or
    // the last words on the screen.
    if (!isProcessing) return;
    _currentMessage = std::move(info);
    OnLoadingInfoUpdated.Raise(_currentPercent, _currentMessage, false);
}

void GamePlaySceneController::LoadSong_OnProgress(float progress) {
    _songProgress = progress;
    UpdateProgress();
}

void GamePlaySceneController::LogLoading(const std::string& result) const {
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    if (!song) return;
    AnalyticsHelper::LogLoadingResult(analytics::LoadingType::song_select_loading, ToText(song->id), song->songName,
                                      static_cast<float>(Time::Real() - startLoadingTime), result);
}

// --- and before it the song of the tutorial, where that has one

void GamePlaySceneController::LoadTutorial() {
    const auto& songs = ConfigManager::Instance()->configTutorialSongData;
    const auto session = GlobalService::Instance();
    session->tutorialSongDataItem = songs ? songs->GetSongDataItemById(-1) : nullptr;
    // Without a table, or without this song in it, the chosen song goes on alone.
    if (!session->tutorialSongDataItem) return UpdateComplete();
    // From here on IsTutorialSongMissing holds back UpdateComplete, even if the theme is finished
    // meanwhile, until the notes have come.
    levelLoaderTut = SceneObject::Make("LevelLoaderTut", Object())->AddComponent<LevelLoader2>();
    levelLoaderTut->OnSongParsed.Add(this, &GamePlaySceneController::LoadTutorial_OnComplete);
    // The chosen song is played without it.
    levelLoaderTut->OnDownloadSongError.Add(this, [this](const std::string&) {
        // The pointer has to be cleared before UpdateComplete is called: as long as it is set with
        // no notes, the board would go on waiting for them.
        Destroy(levelLoaderTut->Object());
        levelLoaderTut = nullptr;
        UpdateComplete();
    });
    levelLoaderTut->DownLoadAndCacheSongData(session->tutorialSongDataItem, songRetryLoadCount);
}

void GamePlaySceneController::LoadTutorial_OnComplete(NoteList notes, Song, Asset<AudioClip> music) {
    notesDataTut = std::move(notes);
    // The board waits until it is touched, and not every kind of chart marks it.
    if (!notesDataTut.empty()) notesDataTut.front()->tutorial2_firstNote = true;
    clipTut = std::move(music);
    UpdateComplete();
}

// No loader means that no tutorial song is awaited, and only a loader without notes holds things
// up.
bool GamePlaySceneController::IsTutorialSongMissing() const { return levelLoaderTut && notesDataTut.empty(); }

// --- what the loading screen shows

void GamePlaySceneController::UpdateProgress() {
    // With no cosmetic controller its two shares count as finished, so that the bar can still
    // reach the end.
    const float theme = cosmeticController ? cosmeticController->themeProgress : 1;
    const float chosen = cosmeticController ? cosmeticController->themeSelectionProgress : 1;
    const bool isThemeChosen =
        ConfigABThemeSelection::RunSelectionThemeTiles() || ConfigABThemeSelection::RunSelectionTheme();
    // Where the player's theme is part of a test, the weights 0.5, 0.3 and 0.2 make up the whole:
    // a half loaded song, a finished theme and no selection yet give 0.25 + 0.3 + 0 = 0.55.
    // Otherwise _loadSongWeight is the song's share: at 0.7, the same song and theme give 1 - 0.5
    // * 0.7 = 0.65.
    const float progress = isThemeChosen ? 0.5f * _songProgress + 0.3f * theme + 0.2f * chosen
                                         : Lerp(theme, _songProgress, _loadSongWeight);
    _currentPercent = Round(progress * 10000) / 100;
    ShowProgress(false);
}

void GamePlaySceneController::ShowProgress(bool isError) {
    // Listeners are told first, for the bar is optional and the method ends without it.
    OnLoadingInfoUpdated.Raise(_currentPercent, _currentMessage, isError);
    if (!loadingBar) return;
    loadingBar->SetMessage(_currentMessage);
    loadingBar->SetProgress(_currentPercent);
}

// From the touch of the start tile on, a late loader may neither put an error over the board nor
// set it up again in the middle of the song.
bool GamePlaySceneController::HasBegun() const { return gamePlay && gamePlay->noteStartClicked; }

void GamePlaySceneController::UpdateError(const std::string& error) {
    if (HasBegun()) return;
    // The panel with the buttons would otherwise come up without a word of explanation.
    _currentMessage = error.empty() ? "Unknown error!" : error;
    Show(loadingBtnPanel, true);
    ShowProgress(true);
}

void GamePlaySceneController::OnClick_Retry() {
    _currentMessage.clear();
    Show(loadingBtnPanel, false);
    // Only a song that failed is loaded again, and the count of attempts goes along to the loader.
    // One that is loading or loaded is kept, while the cosmetics are started in either case,
    // because the error may have been theirs.
    if (songLdState == LoadingStatus::Error) {
        ++songRetryLoadCount;
        LoadSong();
    }
    if (cosmeticController) cosmeticController->StartLoadCosmetic();
}

void GamePlaySceneController::OnClick_Home() {
    Show(loadingBtnPanel, false);
    const auto tables = config::LazyConfigLoader::Instance();
    if (!tables->IsUsingLazyConfigLoader) return BackToMainMenu();
    // The way back is hung on the event before the flag that starts the loading is set, so that
    // the event cannot pass unheard.
    tables->NextLazyParseConfig.Add(this, &GamePlaySceneController::BackToMainMenu);
    config::LazyConfigLoader::IsStartLazyLoading = true;
}

void GamePlaySceneController::BackToMainMenu() {
    if (navigation::SmoothSwichScene::IsInstanceValid()) navigation::SmoothSwichScene::Instance()->Show(true, 0.2f);
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::MergeSceneUI_3);
}

// --- song and theme are there: the board is set up. Also when one of them comes once more, until the run has begun.

void GamePlaySceneController::UpdateComplete() {
    // Before the conditions below, so that the song is marked as done even while the theme or the
    // tutorial is still awaited.
    if (abtestPredownload && songItem)
        assets::PreDownloadSongManager::Instance()->UpdateSongState(songItem, assets::PreDownloadState::DONE);
    // Each of these just returns: the part that is still missing calls UpdateComplete again when
    // it arrives.
    if (HasBegun() || songLdState != LoadingStatus::Loaded || IsTutorialSongMissing()) return;
    if (cosmeticController && !cosmeticController->IsThemesReady()) return;
    _currentPercent = 100;
    _currentMessage = "Initializing game";
    ShowProgress(false);
    if (loadingBar) loadingBar->SetMessage(Localization::Get("song.loading.begin"));  // in the player's words
    CheckAndChangeBGGreen();
    SetupGame();
    ShowThemeShop();
    ShowTileSets();
}

void GamePlaySceneController::SetUpStars() {
    if (!starCrownManager) return;
    // The board's own list goes first, since it holds what is really played; the loaded notes
    // stand in while it is empty.
    const auto& notes = gamePlay && !gamePlay->curListNote.empty() ? gamePlay->curListNote : notesData;
    starCrownManager->OnGameSetUp(notes, songItem, GetCurrentAudioDuration());
}

// Can run more than once before the start, when a theme arrives anew, so its steps replace what an
// earlier setup left and do not add to it.
void GamePlaySceneController::SetupGame() {
    Show(_initVfx, false);
    if (IsNewInTutorial()) {
        SentryTransactionLogger::TryLogTutorialFirstOpened();
        SentryTransactionLogger::LogFunnelStep("tutorial", "start");
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_10_TUTORIAL_START);
    }
    if (cosmeticController) cosmeticController->ApplyThemes();
    const auto tileSet = GetTileSet();
    // The old tile goes before the new one is made, or a second setup would leave two of them on
    // the board.
    RemoveStartTile();
    MakeStartTile(tileSet);
    ApplyTiles(tileSet);
    if (const auto rivals = Object()->GetInChildren<ProgessFriendPointInTile>()) {
        // Asked for once: a later setup keeps the rivals that were found the first time.
        if (!rivals->listPlayer) rivals->listPlayer = rankings::FriendsToBeat(songItem);
        rivals->OnInitFriendCtrl();
    }
    // Without a tutorial song its clip and notes are simply empty here.
    if (gamePlay && songItem)
        gamePlay->Setup(songItem->str_SongClip, songItem->str_SongSpeed, songItem->isChangePitch, notesData, clip,
                        clipTut, notesDataTut, songItem->beginDistanceBySecond, songItem->gameSpeedBegin,
                        GlobalService::Instance()->tutorialSongDataItem);
    // This only starts the fade, which waits for the end of the frame. What follows is done while
    // the loading screen still covers the board.
    HideLevelLoaderUI();
    StartLogicGame();
    // After the core's Setup, because the stars are reckoned from the list it has filled.
    SetUpStars();
    if (const auto title = Object()->GetInChildren<SongTitleManager>(true)) {
        title->SetCurrentTheme(GetCurTheme());
        title->ApplySongTitle();
    }
    const auto& screen = app::Singleton::FeatureConfig()->GameplayStartingScreen;
    if (uiBoost) {
        // The boosts show when the starting screen is switched off or of the old type, and they
        // are set up only if they show.
        const bool isShown = !screen.IsEnabled() || screen.Config().Type == config::StartingScreenType::Old;
        uiBoost->Object()->SetActive(isShown);
        if (isShown) uiBoost->InitBoostUI();
    }
    if (_signalBus) _signalBus->Fire(app::GameplayReadySignal());
    if (sliceAnim) sliceAnim->Init();
}

// The first that is known counts: for a piece from 30 to 75 s that is 45, however long its file
// is. Then come the clip and the native player, and with none of them it is 0.
float GamePlaySceneController::GetCurrentAudioDuration() const {
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    if (song && song->IsHaveStartEndTime()) return song->endTime - song->startTime;
    if (clip) return static_cast<float>(clip->Length());
    return songs::CantivoNativeAudio::IsUsed() ? songs::CantivoNativeAudio::Instance()->GetClipLength() : 0;
}

void GamePlaySceneController::HideLevelLoaderUI() {
    // Once the loading screen is hidden, a further setup has nothing to fade.
    if (!levelLoader || !levelLoader->Object()->IsActive()) return;
    // A fade still under way is stopped first, so that two do not pull at the same screen.
    fading.Kill();
    RunRoutine(FadeLoadingScreen());
}

Routine GamePlaySceneController::FadeLoadingScreen() {
    co_await FrameEnd();
    // Used at once when there is nothing to fade, and otherwise when the fade is complete; until
    // then the loader's object stays active.
    const auto hide = [this] {
        levelLoader->Object()->SetActive(false);
        if (loadingCanvasGroup) loadingCanvasGroup->Object()->SetActive(false);
    };
    if (!loadingCanvasGroup) {
        hide();
        co_return;
    }
    // What the song takes for staying and fading is subtracted, so the fade ends after about the
    // same time with or without a cover.
    float left = FadeSeconds;
    if (loadingSong) {
        co_await Seconds(SongStaysSeconds);
        co_await FadeTo(loadingSong, 0, SongFadeSeconds);
        left -= SongStaysSeconds + SongFadeSeconds;
    }
    // Fingers reach the board as soon as it can be seen.
    loadingCanvasGroup->blocksRaycasts = false;
    // Kept so that HideLevelLoaderUI can stop it.
    fading = FadeTo(loadingCanvasGroup, 0, left).OnComplete(this, hide);
}

// --- the player may begin

void GamePlaySceneController::StartLogicGame() {
    if (startTile) startTile->ShowAtLane(StartLane);
    RecordSong();
    // A queue can be read only by emptying it, so the loop empties a copy. The original must stay
    // whole, for ShowTuts gets it afterwards.
    auto& waiting = GlobalService::Instance()->music_tut_list;
    std::vector<MusicTut> lessons;
    for (auto rest = waiting; !rest.empty(); rest.pop()) lessons.push_back(static_cast<MusicTut>(rest.front()));
    if (_gameplayTutorialManager) _gameplayTutorialManager->InitializeTutorials(lessons);
    if (musicTut) musicTut->ShowTuts(waiting, {});
}

// From now on the player has a record for the song, which keeps in mind that a video has opened it.
void GamePlaySceneController::RecordSong() {
    const auto song = GlobalService::Instance()->CurrentSongPlay();
    if (!song) return;
    const auto& [id, contentId] = *ads::AdHelper::songIdToUnlock;
    const auto record = RecordOf(song);
    // Any one of three signs will do: the record says so already, or the content id or the number
    // is the one last unlocked. Blank content ids and numbers below 1 are ruled out, since two
    // that are not set would be equal and every such song would count as unlocked.
    const bool isUnlockedByVideo = (record && record->isWatchRewarded) ||
                                   (!Trim(song->lykID).empty() && song->lykID == contentId) ||
                                   (song->id >= 1 && song->id == id);
    const auto profile = PlayerDataService::Instance();
    profile->GetPlayerData()->UpdateSongDataScore(song->id, 0, 0, 0, isUnlockedByVideo, song->lykID);
    profile->Save();
}

// The event brings two numbers that do not matter here.
void GamePlaySceneController::HideStartTile(int, int) {
    if (startTile) startTile->Hide();
}

void GamePlaySceneController::OnGameStarted(int loopCount) {
    // The exchange reads the flag and clears it in one go. With a tutorial, the first start is
    // passed over, the second, again with loopCount 0, counts as the song's start, and further
    // passes with 1 and more are not announced again.
    if (std::exchange(ignoreFirstCb, false) || loopCount > 0) return;
    isRunOver = false;
    MessageBus::Announce({MessageBusType::StartSong, app::StartSongEvent()});
    EventSongStart();
    if (themeShop) themeShop->Hide();
    if (panelSelectTileScrollRect) panelSelectTileScrollRect->Object()->SetActive(false);
}

void GamePlaySceneController::EventSongStart() {
    _startPlayTime = Time::Real();
    const auto session = GlobalService::Instance();
    if (IsNewInTutorial()) {
        // Only a new player in the tutorial sets this clock going. The queue holds the seconds to
        // be reported and must rise, because only its front is compared.
        songPlayTime = 0;
        timeEventQueue = {15, 30, 45, 60, 90};
    } else if (session->IsNewUser()) {
        const auto& event = AnalyticsHelper::EVENT_FUNNEL_14_SONG_START_ALL;
        if (session->isInChartList) {
            AnalyticsHelper::LogNormalAnalytic(event, "From", "ChartList");
        } else if (session->PlayMode() != player::GAME_PLAY_MODE::TRIALTHEMES) {
            AnalyticsHelper::LogNormalAnalytic(event, "From", "Single");
        }
    }
    if (ConfigABThemeSelection::RunSelectionThemeTiles() || ConfigABThemeSelection::RunSelectionTheme())
        AnalyticsHelper::LogNormalAnalytic(
            "theme_start", "name",
            Lower(previousTileSet ? previousTileSet->_tileSet.name : ConfigABThemeSelection::themePlayedName));
}

void GamePlaySceneController::OnFrame() { CheckLogEventSongPlayTime(); }

void GamePlaySceneController::CheckLogEventSongPlayTime() {
    // A negative time means that the clock was not started, and an empty queue that each mark has
    // been reported.
    if (songPlayTime < 0 || timeEventQueue.empty()) return;
    songPlayTime += Time::Delta();
    // At most one mark is reported in a frame: if a long frame leads from 14 to 31 s, 15 goes out
    // now and 30 in the next one.
    if (songPlayTime < timeEventQueue.front()) return;
    AnalyticsHelper::LogNormalAnalytic(Format(AnalyticsHelper::FN_SONG_XS, timeEventQueue.front()));
    timeEventQueue.pop_front();
}

// What is injected as optional may stay empty, which is why the signal bus and the tutorial
// manager are tested before each use above.
void GamePlaySceneController::Describe(TypeBuilder<GamePlaySceneController>& t) {
    using S = GamePlaySceneController;
    t.Base<SSController>();
    t.Fields<&S::cam, &S::gamePlay, &S::maincavasRoot, &S::levelLoader, &S::loadingBar, &S::loadingBtnPanel,
             &S::loadingCanvasGroup, &S::loadingSong, &S::cosmeticController, &S::starCrownManager, &S::loseLogic,
             &S::uiEndLessModePopup, &S::uiBoost, &S::themeShop, &S::sliceAnim, &S::startTile, &S::_loadSongWeight>();
    t.Fields<&S::reviveParent, &S::reviveTile, &S::tileBG, &S::_initVfx, &S::bgGreenForTest,
             &S::panelSelectTileScrollRect>();
    t.Operations<&S::OnClick_Retry, &S::OnClick_Home, &S::OnKeyBack, &S::ChangeTileSet>();
    t.InjectOptional<&S::_resolver>();
    t.InjectOptional<&S::_signalBus>();
    t.Field<&S::musicTut>();
    t.InjectOptional<&S::_gameplayTutorialManager>();
    t.InjectOptional<&S::_onLoseProcessHandler>();
}
REGISTER_COMPONENT(GamePlaySceneController);

}  // namespace gameplay
