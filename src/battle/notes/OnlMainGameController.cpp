/*
 * Gives the older duel scene its ending. A fall opens the result while the others play on. The
 * room's end marks the match as over and either runs the winner's show or goes straight to Finish,
 * which stops the board and completes the result.
 */
#include "battle/notes/OnlMainGameController.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/VAKTAnalytics.h"
#include "battle/results/ResultOnlineController.h"
#include "engine/draw/ParticleSystem.h"
#include "songs/audio/AudioEffectManager.h"

namespace battle {

void OnlMainGameController::OnEnable() {
    result->Object()->SetActive(false);
    NoteBattleController::OnEnable();
}

void OnlMainGameController::OnRunPrepared() { analytics::VAKTAnalytics::SetBattleModePlay(); }

void OnlMainGameController::CountDownCompleted() {
    NoteBattleController::CountDownCompleted();
    analytics::AnalyticsHelper::LogTimeReadySongToBattleReady();
}

// Not once the room has ended: the panel would say that the others still play.
void OnlMainGameController::OnMeDie(const app::Message&) {
    if (!onFinishRom && !isOver) result->Setup();
    LogSongEnd();
}

void OnlMainGameController::ShowFinalResult(const RoomServerData&, int place) {
    // Set before the show, during which the board still runs: a fall in those three seconds must
    // not set the result up again as unfinished.
    isOver = true;
    // Places count from 0, so this is the winner; place 1 is the second and gets no show.
    if (place == 0)
        RunRoutine(IEFinishGame());
    else
        Finish();
}

Routine OnlMainGameController::IEFinishGame() {
    winnerPanel->SetActive(true);
    effectwin->Play();
    songs::AudioEffectManager::Instance()->PlayOnlineWin();
    co_await Seconds(3);
    winnerPanel->SetActive(false);
    Finish();
}

void OnlMainGameController::Finish() {
    StopBoard();
    result->OnFinish();
}

void OnlMainGameController::Describe(TypeBuilder<OnlMainGameController>& t) {
    using O = OnlMainGameController;
    t.Base<NoteBattleController>();
    t.Fields<&O::result, &O::winnerPanel, &O::effectwin>();
}
REGISTER_COMPONENT(OnlMainGameController);

}  // namespace battle
