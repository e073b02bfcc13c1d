/*
 * Runs one player's match from the loaded song to the result, as the room's client. The variable
 * run leads the way: OnSongParsed reports ready and waits, OnRoomReadyToPlay counts down,
 * StartPlay starts the board, and a loss or the end of the song goes through ReportEnd to the room
 * and over the message bus to OnMeDie. OnRoomFinish can come at any of these stages; it pays
 * shards and shows the win or the result. When the room is lost, HaltMatch stops the board first,
 * then exit chooses the way out.
 */
#include "battle/match/OnlineHandleManager.h"

#include "app/MessageBus.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/match/CountDownController.h"
#include "battle/match/PlayerInGameController.h"
#include "battle/match/WaittingPanelControll.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "config/ABTestManager.h"
#include "config/GameConst.h"
#include "config/remote/AbTestRecords.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/IncreaseScoreInGame.h"
#include "gameplay/core/revive/GamePlayLoseLogic.h"
#include "gameplay/core/scene/GamePlaySceneController.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "songs/audio/AudioEffectManager.h"

namespace battle {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;
using gameplay::Counter;
using gameplay::GamePlayCore;
using player::GlobalService;
using player::PlayerDataService;

void OnlineHandleManager::OnEnable() {
    ClientHandler::OnEnable();
    SubscribeMessage();
    exit.isAppHasPause = false;
    // A new pace starts with its time full, so the first score of the match goes out without a
    // wait.
    pace = {};
    AnalyticsHelper::LogNormalAnalytic("Battle Mode click");
    Settings::SetInt(config::GameConst::PLAY_ONLINE_MODE, 0);
    // The type is kept in a member, so the boxes of exit can still use it once the room is gone.
    // Without a room the old value stays.
    if (const auto room = Room()) roomType = room->RoomType();
}

void OnlineHandleManager::OnDisable() {
    ClientHandler::OnDisable();
    UnsubscribeMessage();
    // ShowWin clears this only at its very end, so it is cleared here as well.
    isWinning = false;
}

void OnlineHandleManager::SubscribeMessage() {
    // Removing first keeps a second call from registering the handlers twice, which would run each
    // of them twice for one event.
    UnsubscribeMessage();
    MessageBus::Subscribe(MessageBusType::OnMeDieOnline, {this, &OnlineHandleManager::OnMeDie});
    MessageBus::Subscribe(MessageBusType::EndGame, {this, &OnlineHandleManager::OnSongEnd});
    gameplay::IncreaseScoreInGame::OnScoreChange.Add(this, &OnlineHandleManager::OnScoreChange);
    gameplay::GamePlayLoseLogic::OnGameLose.Add(this, &OnlineHandleManager::ProgressWhenGameLose);
}

// Must name the same pairs as SubscribeMessage. It is called from several places in one match, for
// instance in OnMeDie and again in OnDisable, so it often finds nothing left to remove.
void OnlineHandleManager::UnsubscribeMessage() {
    MessageBus::Unsubscribe(MessageBusType::OnMeDieOnline, {this, &OnlineHandleManager::OnMeDie});
    MessageBus::Unsubscribe(MessageBusType::EndGame, {this, &OnlineHandleManager::OnSongEnd});
    gameplay::IncreaseScoreInGame::OnScoreChange.Remove(this, &OnlineHandleManager::OnScoreChange);
    gameplay::GamePlayLoseLogic::OnGameLose.Remove(this, &OnlineHandleManager::ProgressWhenGameLose);
}

void OnlineHandleManager::CloseConnection() {
    UnsubscribeMessage();
    Close();
}

// ---- before the first tile

void OnlineHandleManager::OnSongParsed() {
    if (exit.noNeedToCallBackToMM) return;  // the room was lost while the song loaded
    // Set before the room is told, because OnRoomSyncStatus and OnRoomReadyToPlay ignore whatever
    // comes in outside this state.
    run = Run::Waiting;
    for (const char* event : {"MP Player Song Ready", "MP Player Ready Play"}) AnalyticsHelper::LogOnline(event, "");
    Ready2Play();
    AnalyticsHelper::LogTimeMoveToGPToReadySong();
    // Without a room this closes the way for the boxes of exit, so that only the panel's own
    // appears.
    exit.noNeedToCallBackToMM = !Room();  // the panel then opens a box
    waittingPlayerCtrl->RefreshSyncUI();
}

void OnlineHandleManager::OnRoomSyncStatus(const Shared<RoomServerData>&) {
    if (run == Run::Waiting) waittingPlayerCtrl->RefreshSyncUI();
}

void OnlineHandleManager::OnRoomReadyToPlay() {
    // A repeated ready message stops here, since run has already moved on. Otherwise the match
    // would count twice for the missions and a second countdown would begin.
    if (run != Run::Waiting || exit.noNeedToCallBackToMM) return;
    run = Run::CountingDown;
    CountMatchForMissions(roomType);
    ingameCtrl->Setup();
    ingameCtrl->Refresh();
    waittingPlayerCtrl->Object()->SetActive(false);
    countdown->StartCountDown({this, &OnlineHandleManager::StartPlay}, true);
    OnlineAnalyticHelper::location = OnlineAnalyticHelper::LOCATION::actionphase;
    OnlineAnalyticHelper::LogWaitingTime();
    AnalyticsHelper::LogOnline("MP Player Battle Start", "");
    if (const auto room = Room(); room && room->songData)
        AnalyticsHelper::LogBattlePlayerInfo(PlayerDataService::Instance()->GetPlayerData()->Level(),
                                             room->songData->songId);
}

void OnlineHandleManager::StartPlay() {
    // Must come before StartGame: a loss or an end of the song counts only in this state.
    run = Run::Playing;
    const auto profile = PlayerDataService::Instance();
    // The profile remembers the song, so this event is logged once for each song and not again in
    // later matches.
    if (const auto song = GlobalService::Instance()->CurrentSongPlay(); song && !profile->IsTapStarted(song->id)) {
        profile->SetTapStarted(song->id);
        AnalyticsHelper::LogSongTapStartUnique(song, "normal");
    }
    if (const auto core = GamePlayCore::Instance()) core->StartGame();
    countdown->Object()->SetActive(false);
    OnlineAnalyticHelper::LogEventOnlineWithType(OnlineAnalyticHelper::ONLINEMODE_SONGSTART, IsCustomRoom());
    LogCountSongStartOnline();
}

void OnlineHandleManager::LogCountSongStartOnline() { OnlineAnalyticHelper::CountSongStart(IsCustomRoom()); }

// ---- the run

void OnlineHandleManager::OnFrame() {
    // The score is read at the moment of sending. If it goes from 10 over 12 to 15 during the
    // wait, only 15 is sent.
    if (pace.Step(Time::Delta())) SyncScore(Counter::score);
}

// The end of a run goes out at once with the final score. Any other status just marks a change and
// leaves the moment to the pace.
void OnlineHandleManager::CallSync(int gameStatus) {
    gameStatus == int(PLAYER_VIEW_STATUS::DIE) ? PlayerDie(Counter::score) : pace.MarkChanged();
}

void OnlineHandleManager::OnRoomSyncBehavior(const Shared<RoomServerData>& room) {
    if (!room) return;
    // Only the list in view is refreshed; ShowResult refreshes the other when it comes back.
    result->isSetup && result->Object()->IsActive() ? result->RefreshUI() : ingameCtrl->Refresh();
}

void OnlineHandleManager::ProgressWhenGameLose(const gameplay::OnLoseContext&) {
    // Once the run is lost or completed, a further loss is ignored. In the same way OnSongEnd
    // ignores a song that ends after a loss.
    if (run != Run::Playing) return;
    run = Run::Lost;
    AnalyticsHelper::LogSongFail(GlobalService::Instance()->CurrentSongPlay(), false,
                                 *gameplay::GamePlaySceneController::reasonGameLose, "battle_mode", "single");
    // The handle is kept so that OnRoomFinish can cancel the report if this player turns out to be
    // the winner within the half second.
    dying = AfterReal(this, 0.5, &OnlineHandleManager::ReportEnd);
}

// The last pass has been played to its end. To the room that is the end of the run, like any other.
void OnlineHandleManager::OnSongEnd(const app::Message&) {
    if (run != Run::Playing || exit.isRoomFinish) return;
    run = Run::Completed;
    ReportEnd();
}

// The room gets the final score before the message leads to the result. OnMeDie is reached over
// the bus alone, so it does not run once the handlers are removed.
void OnlineHandleManager::ReportEnd() {
    CallSync(int(PLAYER_VIEW_STATUS::DIE));
    MessageBus::Announce(MessageBusType::OnMeDieOnline);
}

void OnlineHandleManager::OnMeDie(const app::Message&) {
    MessageBus::Announce(MessageBusType::StopAllEmotes);
    // A result that is already set up is left alone, and nothing below is logged a second time.
    if (result->isSetup) return;
    // Before the result, whose rows offer to watch only in this mode.
    if (const auto core = GamePlayCore::Instance(); core && run == Run::Lost && !exit.isRoomFinish)
        core->StartSpectatorMode();
    if (!onFinishRom) result->Setup();
    AnalyticsHelper::LogOnline("MP Player die", "");
    if (GlobalService::Instance()->IsNewUser()) AnalyticsHelper::LogNormalAnalytic("FN Song End All", "From", "Online");
    if (IsCustomRoom()) AnalyticsHelper::LogNormalAnalytic("MP_Custom_finish");
    AnalyticsHelper::AddFirebaseSegmentTimeEnd();
    // The run is over for this player, so later scores and losses on the board are no longer his.
    UnsubscribeMessage();
    ShowButtons();
}

void OnlineHandleManager::ShowButtons() {
    emoticonBtn->SetActive(true);
    backBtn->SetActive(true);
}

// ---- the end of the room

void OnlineHandleManager::OnRoomFinish(const Shared<RoomServerData>& room) {
    // The exchange lets the first finish through and drops repeats, so shards are paid once. It
    // also sets the flag before the calls below, and from here ShowResult refuses to go back to
    // watching.
    if (!room || std::exchange(exit.isRoomFinish, true)) return;
    result->KeepFinalScores(*room);
    MessageBus::Announce(MessageBusType::StopAllEmotes);
    ingameCtrl->Refresh();
    waittingPlayerCtrl->Object()->SetActive(false);
    countdown->Object()->SetActive(false);
    // preventClick is active while the player watches from the result, so this brings him back to
    // it.
    if (preventClick->IsActive()) ShowResult(true);

    const int index = PlaceIn(*room, Sid());
    // A score of 0 earns neither shards nor the win effect, even at the top of the list; that
    // player goes straight to the result.
    if (const auto me = room->GetPlayer(Sid()); me && me->score >= 1) {
        RewardShard(*result, roomType, index);
        if (index == 0) {
            Counter::score = me->score;  // as all others read it
            gameplay::IncreaseScoreInGame::OnScoreChange.Raise(me->score);
            // The winner's board may run on during the effect. Neither a loss in those seconds nor
            // one still waiting in dying may end his run now.
            gameplay::GamePlayLoseLogic::OnGameLose.Remove(this, &OnlineHandleManager::ProgressWhenGameLose);
            dying.Cancel();
            RunRoutine(ShowWin());
            return;
        }
    }
    StopBoard();
    result->OnFinish(index);
}

// The board is stopped after the three seconds and not before. The handlers and buttons are dealt
// with here because a winner who was still playing has not been through OnMeDie.
Routine OnlineHandleManager::ShowWin() {
    isWinning = true;
    songs::AudioEffectManager::Instance()->PlayOnlineWin();
    winEffect->SetActive(true);
    co_await Seconds(3);
    winEffect->SetActive(false);
    StopBoard();
    result->OnFinish(0);
    UnsubscribeMessage();
    ShowButtons();
    isWinning = false;
}

void OnlineHandleManager::OnPauseApp(bool isPause) {
    // Once set, this stays until the next OnEnable: coming back to the app does not clear it, and
    // a line lost later gets the plain excuse.
    exit.isAppHasPause |= isPause;
    if (isPause && isWinning) StopBoard();  // else it would ask the winner to go on
}

void OnlineHandleManager::StopBoard() {
    if (const auto core = GamePlayCore::Instance()) core->Stop();
}

// ---- watching, emoticons, the back key

void OnlineHandleManager::ShowResult(bool show) {
    if (!show && exit.isRoomFinish) return;  // asked for in the frame of the finish: there is nothing left to watch
    if (show) {
        if (const auto core = GamePlayCore::Instance()) core->StartFakeLoading(2, false);
        MessageBus::Announce({MessageBusType::FakeLoadingSpectator, std::string()});  // the banner may still be up
        ResultOnlineControllerSyncOp3::OnResultUIShow.Raise("ResultOnlineControllerSyncOp3");
    }
    result->Object()->SetActive(show);
    // The opposite of the result's own state; OnRoomFinish reads it to tell whether the player is
    // watching.
    preventClick->SetActive(!show);
    // Whichever comes back has heard no scores meanwhile.
    show ? result->RefreshUI() : ingameCtrl->Refresh();
}

void OnlineHandleManager::ShowEmoticon() { emoChoices->SetActive(!emoChoices->IsActive()); }

void OnlineHandleManager::SendEmoticon(int emo) {
    emoChoices->SetActive(false);
    ShowEmo(emo);
}

void OnlineHandleManager::OnKeyBack() {
    // The key closes a result that allows it. During the run it does nothing here.
    if (result->Object()->IsActive() && result->CanBack()) result->CloseResult();
}

// ---- the room is lost

// Nothing starts, sounds or is lost behind the box.
void OnlineHandleManager::HaltMatch() {
    countdown->Object()->SetActive(false);
    // Paused and not stopped, unlike at the end of a room.
    if (const auto core = GamePlayCore::Instance()) core->Pause();
    UnsubscribeMessage();
}

void OnlineHandleManager::OnPlayerWasKicked(ReasonKickOut reason) {
    // The match is halted even if another box is already up and exit opens none.
    HaltMatch();
    exit.OnKicked(this, roomType, reason);
}

void OnlineHandleManager::OnRoomErrorToPlay() {
    HaltMatch();
    exit.OnErrorToPlay(this, roomType);
}

void OnlineHandleManager::OnDisconnected() {
    // Comes first because exit closes the connection and then waits for the internet check before
    // it shows a box; the board must not run on meanwhile.
    HaltMatch();
    exit.OnDisconnected(this);
}

void OnlineHandleManager::Describe(TypeBuilder<OnlineHandleManager>& t) {
    using O = OnlineHandleManager;
    t.Base<ClientHandler>();
    t.Fields<&O::waittingPlayerCtrl, &O::countdown, &O::ingameCtrl, &O::result, &O::winEffect, &O::backBtn,
             &O::emoticonBtn, &O::emoChoices, &O::preventClick, &O::onFinishRom>();
    t.Operations<&O::ShowResult, &O::ShowEmoticon, &O::SendEmoticon>();
}
REGISTER_COMPONENT(OnlineHandleManager);

}  // namespace battle
