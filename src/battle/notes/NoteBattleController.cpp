/*
 * Takes a duel on the note board from the parsed song to its stop. Parsing refreshes the waiting
 * panel, and a ready room has the run prepared and the players' display set up, but the notes
 * start only with CountDownCompleted. From then on room updates refresh that display. StopBoard
 * ends the board's routines, holds and sound together, for a lost line as well as for the end of a
 * match.
 */
#include "battle/notes/NoteBattleController.h"

#include "analytics/AnalyticsHelper.h"
#include "battle/match/CountDownController.h"
#include "battle/match/PlayerInGameController.h"
#include "battle/match/WaittingPanelControll.h"
#include "engine/ui/Slider.h"
#include "notemode/board/Surroundings.h"
#include "songs/level/LevelLoader.h"

namespace battle {

using analytics::AnalyticsHelper;
using app::MessageBus;
using app::MessageBusType;

void NoteBattleController::OnEnable() {
    NoteSceneController::OnEnable();
    // Listeners is virtual, so a scene's own additions are subscribed here, too. It must return
    // the same list in OnDisable, or some of them would stay on the bus.
    MessageBus::Subscribe(Listeners());
    AnalyticsHelper::LogNormalAnalytic("Battle Mode click");
}

// LeaveRoom calls this directly, so the scene can fall silent before its object is really
// disabled.
void NoteBattleController::OnDisable() {
    NoteSceneController::OnDisable();
    MessageBus::Unsubscribe(Listeners());
}

MessageBus::Listeners NoteBattleController::Listeners() {
    return {{MessageBusType::OnMeDieOnline, {this, &NoteBattleController::OnMeDie}},
            {MessageBusType::Evt_Online_Disconnect, {this, &NoteBattleController::OnServerDisconnect}}};
}

// ---- before the first note

void NoteBattleController::RefreshUI(UIState state) {
    NoteSceneController::RefreshUI(state);
    // Hides the bar in both error states, where there is no progress to show, and brings it back
    // in any other.
    progressbar->Object()->SetActive(state != UIState::DownloadError && state != UIState::ParseError);
}

void NoteBattleController::OnSongParsed(bool) {
    levelLoader->Object()->SetActive(false);
    RefreshListPlayer();
}

// Without a room the panel would open a box beside the link's.
void NoteBattleController::RefreshListPlayer() {
    if (waitForPlayer->Room()) waitForPlayer->RefreshSyncUI();
}

void NoteBattleController::OnRoomReadyToPlay() {
    waitForPlayer->Object()->SetActive(false);
    StartNewGame();
    inGamePlayerControll->Setup();
    inGamePlayerControll->Refresh();
    AnalyticsHelper::LogOnline("MP Player Battle Start", "");
}

void NoteBattleController::StartNewGame() {
    // If the preparation is refused, the play is not logged and OnRunPrepared is not called;
    // OnRoomReadyToPlay still goes on to set up the players.
    if (!PrepareRun()) return;
    AnalyticsHelper::LogNormalAnalytic("Battle Mode play");
    OnRunPrepared();
}

void NoteBattleController::CountDownCompleted() {
    countdown->Object()->SetActive(false);
    gamelogic->OnStartGame(true);
}

// ---- the run

void NoteBattleController::OnRoomSyncBehavior() { inGamePlayerControll->Refresh(); }

void NoteBattleController::OnGameOver() {
    // While the run may be continued it does not count as over, so gameStarted is left alone.
    if (MayContinue()) return OfferToContinue();
    notemode::Board().gameStarted = false;
}

void NoteBattleController::EndGame() { notemode::Board().CallMeDieOnline(); }

// The board's routines end too: the pause between two passes would set it going again.
void NoteBattleController::StopBoard() const {
    auto& board = notemode::Board();
    board.StopRoutines();
    board.LetGoOfHolds();
    board.ForceStopSound();
    gamelogic->PauseGame();
}

void NoteBattleController::LogSongEnd() {
    AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_15_SONG_END_ALL, "From", "Online");
    AnalyticsHelper::AddFirebaseSegmentTimeEnd();
}

void NoteBattleController::Describe(TypeBuilder<NoteBattleController>& t) {
    using N = NoteBattleController;
    t.Base<NoteSceneController>();
    t.Fields<&N::waitForPlayer, &N::countdown, &N::inGamePlayerControll, &N::onFinishRom>();
}
REGISTER_COMPONENT(NoteBattleController);

}  // namespace battle
