// What follows a loss, the first pass, the back key, and the end of a run.
#include "analytics/AnalyticsHelper.h"
#include "analytics/SentryTransactionLogger.h"
#include "app/MessageBus.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Localization.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Assets.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/revive/LoseProcesses.h"
#include "gameplay/core/revive/older/ContinuePopUpAB_Apr1.h"
#include "gameplay/core/revive/older/ReviveTile.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "gameplay/core/scene/UIEndLessModePopup.h"
#include "gameplay/core/shield/ShieldActivation.h"
#include "gameplay/tiles/TileBase.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "player/session/FinishedPass.h"
#include "player/session/GlobalService.h"
#include "results/card/SongResultController.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/Session.h"
#include "ui/navigation/MergeSceneType.h"
#include "ui/navigation/MessageBoxDataModel.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/cover/SmoothSwichScene.h"
#include "ui/navigation/widgets/pictures/ImageFactory.h"

namespace gameplay {

using analytics::AnalyticsHelper;
using navigation::SceneManager;
using player::GlobalService;
using player::PlayerDataService;

namespace {

constexpr float LongEnoughToReport = 15;  // seconds played

Shared<songs::ConfigSongDataItem> CurrentSong() { return GlobalService::Instance()->CurrentSongPlay(); }

// Gives 0 while there is no board or no session, so the limit check and the offer need no null
// checks of their own.
int RevivesUsed(const Ref<GamePlayCore>& core) { return core && core->session ? core->session->NumContinue : 0; }

}  // namespace

// --- a loss

void GamePlaySceneController::ProgressWhenGameLose(const OnLoseContext& context) {
    // Asked once, before anything else happens, so that the log, the choice below and the context
    // handed to the processes agree on the same answer. The reason then tells the two endings
    // apart: "saga_failed" when no revive was possible, "user_failed" when one was possible but
    // not taken up or not offered.
    const bool canContinue = CanContinue();
    AnalyticsHelper::LogSongFail(CurrentSong(), canContinue, *reasonGameLose, "normal",
                                 IsReviveFree() ? "free" : "single");
    if (!canContinue) return EndGame("saga_failed", false);
    const OnLoseProcessContext loss{context.TileFailed, context.LowestTile, canContinue, *reasonGameLose};
    // Without an offer the board would stand still for ever.
    if (!_onLoseProcessHandler || !_onLoseProcessHandler->Execute(loss)) EndGame("user_failed", false);
}

bool GamePlaySceneController::CanContinue() const {
    // A free revive comes before the checks below, so neither a shield nor the limit for each game
    // can refuse it.
    if (IsReviveFree()) return true;
    // A shield object with charges left, or the shield test being on, rules out the revive.
    // Without such an object in the scene the test flag has no effect here.
    const auto shield = Scenes::FindFirst<ShieldActivation>();
    if (shield && (shield->realremainShield > 0 || abtestShield)) return false;
    // Until the tutorial is done there is no limit. After that the count of revives already used
    // must be below it: with a limit of 2, a loss after 0 or 1 revives gets an offer and a loss
    // after 2 does not.
    return !PlayerDataService::Instance()->isTutorialDone() ||
           RevivesUsed(gamePlay) < config::ConfigManager::Instance()->configsFrb->maxContinuePerGame;
}

// --- the older offer to go on

void GamePlaySceneController::ProcessReviveOldVisual(const app::TriggerOldReviveVisualSignal&) {
    // The impression is logged here and not in ShowReviveBtn, so a direct call of that method
    // shows the offer without counting it.
    AnalyticsHelper::LogEventSongReviveImpression(CurrentSong(), "normal", "ads");
    ShowReviveBtn();
}

void GamePlaySceneController::ShowReviveBtn() {
    const bool hasTile = ContinuePopUpAB_Apr1::IsActiveABReviveTile();
    constexpr auto Opened = config::GameConst::FORCE_SHOW_REWARD_REVIVE_COUNT;
    // Counts offers shown, not accepted, and is kept in the settings, so the number goes on from
    // one run to the next.
    Settings::SetInt(Opened, Settings::GetInt(Opened) + 1);
    // Set before the popup opens, so that code run by the opening already finds the offer marked
    // as showing.
    bIsReviveTileShowing = true;
    // The answer comes back through OnCallBackWhenContinueGame, true for a revive and false for
    // giving up. NumContinue rises only after a yes, so the first offer of a session carries 0 and
    // the second 1.
    const ProgressLose offer{.callback = {this, &GamePlaySceneController::OnCallBackWhenContinueGame},
                             .restartGameCallback = {},
                             .numContinue = RevivesUsed(gamePlay),
                             .reviveTile = hasTile ? reviveTile : nullptr,
                             .extraReviveTile = {}};
    if (hasTile) {
        SceneManager::Instance()->OpenPopupNoShield(navigation::Scenes::ContinuePopupABApr1, offer);
        UpdateReviveTile();
    } else {
        SceneManager::Instance()->OpenPopup(navigation::Scenes::ContinuePopupABApr1, offer);
    }
    // Raised last, after UpdateReviveTile has refreshed the tile whose position is sent. In the
    // variant without a tile, offer.reviveTile is null and nothing is raised.
    if (offer.reviveTile && cam)
        ContinuePopUpAB_Apr1::OnShowPopup.Raise(offer.reviveTile->Object()->Position().XY(),
                                                cam->Object()->Position().XY());
}

void GamePlaySceneController::UpdateReviveTile() {
    // Having no board or no lose logic is treated like having no lowest tile: the method returns
    // and leaves the revive objects as they are.
    const auto lowest = gamePlay && loseLogic ? loseLogic->GetDualLowestTile() : std::vector<Ref<TileBase>>();
    if (lowest.empty()) return;
    Show(reviveParent, true);
    // The lowest tiles come as a list because two can matter at once; the first one decides the
    // lane of the offer.
    if (reviveTile)
        reviveTile->Refresh(ReviveType::Normal, LaneOfOffer(lowest.front()), cam, true,
                            config::ConfigManager::Instance()->configsFrb->FreeReviveCount());
    // The backdrop keeps its own x and takes the camera's y, so it stands level with the view
    // however far the camera has travelled.
    if (tileBG && cam) tileBG->SetPosition(tileBG->Position().XY().WithY(cam->Object()->Position().y));
}

void GamePlaySceneController::OnCallBackWhenContinueGame(bool isContinue) {
    // Giving up goes straight to EndGame: no revive signal is fired and no count rises.
    if (!isContinue) return EndGame("user_failed", false);
    if (_signalBus) _signalBus->Fire(app::ReviveSignal());
    if (!gamePlay) return;
    gamePlay->Continue();
    // Takes back what UpdateReviveTile has shown. The other variant has put nothing on the board,
    // so there is nothing to hide.
    if (ContinuePopUpAB_Apr1::IsActiveABReviveTile()) {
        if (reviveTile) reviveTile->Object()->SetActive(false);
        Show(reviveParent, false);
    }
    bIsReviveTileShowing = false;
    ++*Counter::continue_count;
    // This is the count that CanContinue compares with the limit. With a limit of 1 and the
    // tutorial done, the first yes takes it from 0 to 1, and the next loss gets no offer unless
    // revives are free. Counter::continue_count is a separate tally and plays no part in that
    // check.
    if (gamePlay->session) ++gamePlay->session->NumContinue;
}

// --- the first pass is over

void GamePlaySceneController::ShowEndlessPopup(Callback<> onFinishShowAds, Callback<> onYes, Callback<> onNo,
                                               Callback<> onTimeOut) {
    // The callbacks are moved into the routine, which has to keep them beyond this call: it waits
    // for the end of the frame before using them.
    RunRoutine(AskToPlayOn(std::move(onFinishShowAds), std::move(onYes), std::move(onNo), std::move(onTimeOut)));
}

Routine GamePlaySceneController::AskToPlayOn(Callback<> onFinishShowAds, Callback<> onYes, Callback<> onNo,
                                             Callback<> onTimeOut) {
    co_await FrameEnd();
    // The run may have ended during the wait. Then none of the callbacks is called, as an answer
    // would act on a board that has already been stopped.
    if (isRunOver) co_return;
    onFinishShowAds();
    // Without a popup in the scene nobody could answer, so the run simply goes on as after a yes.
    if (!uiEndLessModePopup) {
        onYes();
        co_return;
    }
    uiEndLessModePopup->Object()->SetActive(true);
    uiEndLessModePopup->Show(std::move(onYes), std::move(onNo), std::move(onTimeOut));
}

bool GamePlaySceneController::IsEndLessPopupShowing() const {
    return uiEndLessModePopup && uiEndLessModePopup->Object()->IsActiveInScene();
}

// --- the end

void GamePlaySceneController::OnEndGame(const app::Message& message) {
    // A message that carries no text ends the run under the reason "no_reason".
    EndGame(message.data.Get<std::string>("no_reason"), false);
}

void GamePlaySceneController::EndGame(const std::string& reason, bool isRestartFlow) {
    // Tests and marks in one step: the first call ends the run, and later ones return here, even
    // one set off by the Stop below. Without a board the left side is already true, so the flag
    // stays untouched.
    if (!gamePlay || std::exchange(isRunOver, true)) return;
    navigation::ImageFactory::FlushMemory();
    Assets::Trim();
    gamePlay->Stop();
    // A forced tutorial leaves early: no quests, no log and no result. The setting is flushed at
    // once so that the reset is stored before the scene goes away.
    if (PlayerDataService::Instance()->forceTutorial) {
        Settings::SetInt(config::GameConst::PREF_FORCE_TUTORIAL_STATE, 0);
        Settings::Flush();
        return BackToMainMenu();
    }
    const auto quests = player::QuestManager::Instance();
    quests->CountQuest(player::QuestType::AchieveScore, Counter::score, false);
    quests->CountQuest(player::QuestType::PerfectStreak, Counter::perfect_streak, false);
    // The session is stopped with its reason before LogEnd reports the run, and OpenResult comes
    // last because it leaves this scene.
    if (gamePlay->session) gamePlay->session->Stop(reason);
    LogEnd();
    if (PlayerDataService::Instance()->isTutorialDone()) PlayerDataService::Instance()->ArrangeSongBasedOnData();
    const auto session = GlobalService::Instance();
    session->isRestartSession = isRestartFlow;
    session->actionPhaseThemes.clear();
    OpenResult();
}

void GamePlaySceneController::LogEnd() {
    const auto session = GlobalService::Instance();
    const bool isTutorialDone = PlayerDataService::Instance()->isTutorialDone();
    // A new user in the tutorial sends two events, step 13 and then step 15 with "Tutorial". Once
    // the tutorial is done only step 15 goes out, with "ChartList" or "Single". The tutorial takes
    // precedence even if the song was opened from a chart.
    if (session->IsNewUser()) {
        if (!isTutorialDone) AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_13_SONG_END_TUTORIAL);
        const char* from = !isTutorialDone ? "Tutorial" : session->isInChartList ? "ChartList" : "Single";
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_15_SONG_END_ALL, "From", from);
    }
    if (!isTutorialDone) {
        analytics::SentryTransactionLogger::LogFunnelStep("tutorial", "result");
        // Switches the counting of play time off (-1) and drops the marks still waiting, so the
        // tutorial song reports no further play times.
        songPlayTime = -1;
        timeEventQueue.clear();
    }
    const auto song = CurrentSong();
    AnalyticsHelper::AddFirebaseSegmentTimeEnd();
    AnalyticsHelper::LogSongResult(song, "normal");
    // The check for an empty note list also protects the division below from a zero. Because of
    // this early return, anything that must be logged for short runs has to stand above it.
    if (Counter::time_played <= LongEnoughToReport || gamePlay->noteDatas.empty()) return;
    // Both sides are cast because a division of integers would give 0 for nearly all runs. With
    // 150 tiles hit out of 200 notes this is 0.75, and 75 is sent.
    const float played = static_cast<float>(Counter::tile_hit) / static_cast<float>(gamePlay->noteDatas.size());
    AnalyticsHelper::Log_Me_Result(song, Counter::GetQuantity(Counter::KeyScore), played * 100, 0, "normal");
}

// The result shows on a screen of its own, or on a card at home.
void GamePlaySceneController::OpenResult() {
    const auto& flag = app::Singleton::FeatureConfig()->SongResult;
    if (PlayerDataService::Instance()->isTutorialDone() && flag.IsEnabled() &&
        flag.Config().ResultCardLocation == config::ResultCardLocation::Home) {
        // Scene type and waiting flag are set before the way home starts, so that they are in
        // place when the home scene comes up.
        config::ConfigManager::Instance()->SetCurrentSceneType(navigation::MergeSceneType::HOME);
        results::SongResultController::isRunWaiting = true;
        return BackToMainMenu();
    }
    if (navigation::SmoothSwichScene::IsInstanceValid()) navigation::SmoothSwichScene::Instance()->Show(true, 0.2f);
    // A null screen means that the result did not open. Going home then keeps the player from
    // being left on a board that has stopped.
    const SceneManager::Opened opened(this, [this](const Ref<SSController>& screen) {
        if (!screen) BackToMainMenu();
    });
    SceneManager::Instance()->OpenScene(navigation::Scenes::ResultUI, {}, false, false, opened);
}

// --- leaving

// A notification or an invitation leads away from the board. What was played to its end counts without a result.
void GamePlaySceneController::OnChangeScene(const app::Message&) {
    // If there is no finished pass to book, the run stays unmarked and can still end normally. If
    // one was booked, the flag makes later calls of EndGame, AskToPlayOn and OnKeyBack do nothing.
    if (isRunOver || !player::FinishedPass::BookLeftOver()) return;
    isRunOver = true;
    gamePlay->Stop();  // else the rest of the music would end another run, an empty one
}

// The older shields ask by themselves. After a loss and at the end of a pass there is another question.
void GamePlaySceneController::OnKeyBack() {
    if (!gamePlay || isRunOver || IsEndLessPopupShowing()) return;
    // Before the run has begun there is nothing to lose, so the player goes home without a
    // question.
    if (!HasBegun()) return BackToMainMenu();
    if (gamePlay->isActiveShield()) return gamePlay->ShowQuitShield();
    // In the state Asked the board is already held, so it is not paused a second time and the
    // question just opens again. Otherwise the run must be playing or still have a next tile; an
    // ended or exhausted board ignores the key.
    if (gamePlay->State() != BoardState::Asked) {
        const bool canGoOn = gamePlay->isPlaying || gamePlay->NextTile();
        if (gamePlay->isEnded || !canGoOn) return;
        gamePlay->ForcePause();  // the thumbs may still be at it
        if (gamePlay->session) gamePlay->session->Pause("app_pause_popup");
    }
    AskToLeave();
}

void GamePlaySceneController::AskToLeave() {
    navigation::MessageBoxDataModel box;
    box.title = Localization::Get("song.leave.title");
    box.message = Localization::Get("song.leave.question");
    box.messageYes = Localization::Get("song.leave.yes");
    box.messageNo = Localization::Get("song.leave.no");
    box.yesLeaves = true;
    // Yes goes straight to the board, whose QuitGame takes over; no comes back here to undo the
    // pause.
    box.OnYesButtonClicked = {gamePlay, &GamePlayCore::QuitGame};
    box.OnNoButtonComplete = {this, &GamePlaySceneController::PlayOn};
    SceneManager::Instance()->OpenPopup(navigation::Scenes::MessageBoxPopupNew, box);
}

void GamePlaySceneController::PlayOn() {
    // The box can outlive the pause it was opened for. If the run is over or the board is no
    // longer waiting, there is nothing to resume.
    if (isRunOver || gamePlay->State() != BoardState::Asked) return;
    // Undoes OnKeyBack in reverse order: there the board was held first and the session paused
    // second.
    if (gamePlay->session) gamePlay->session->Resume("app_resume_popup");
    gamePlay->EndForcePause();
}

void GamePlaySceneController::OnPauseApp(bool paused) {
    // Acts only on the return to the app. This Continue costs no revive, as the counts rise in
    // OnCallBackWhenContinueGame alone.
    if (!paused && gamePlay && !gamePlay->isEnded) gamePlay->Continue();
}

}  // namespace gameplay
