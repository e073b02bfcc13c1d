/*
 * Takes a finished run from booking to its card, and from there to a replay. TakeRun is reached
 * from the first start and from later enables; it claims the waiting run, books it, and either
 * replays the song at once or starts Present. Present waits for the song list, swaps the card in
 * and plays it. The fields song and canReplay carry the run over to Replay, which the signal bus
 * can also trigger while the card is up.
 */
#include "results/card/SongResultController.h"

#include "analytics/IDFAHelper.h"
#include "content/rows/SongRowConverter.h"
#include "gameplay/core/Counter.h"
#include "player/session/GlobalService.h"
#include "results/LevelUpVFXPopup.h"
#include "results/ResultSceneController.h"
#include "results/SongBooking.h"
#include "ui/home/songlist/UGUI_Home.h"
#include "ui/navigation/SceneManager.h"

namespace results {

using navigation::SceneManager;
using player::GlobalService;

using gameplay::Counter;

REGISTER_COMPONENT(SongResultController);

void SongResultController::Describe(TypeBuilder<SongResultController>& t) {
    using S = SongResultController;
    t.Base<Component>();
    t.Field<&S::looks>();
    // Optional, so it may be null; TakeRun then skips the subscription and no replay signal
    // arrives here.
    t.InjectOptional<&S::_signalBus>();
}

// The first time its services are there only at its start.
void SongResultController::OnEnable() {
    if (isStarted) TakeRun();
}

void SongResultController::TakeRun() {
    // Runs on the first call only, and sets the flag that lets OnEnable through from then on.
    if (!std::exchange(isStarted, true)) {
        if (_signalBus) _signalBus->Subscribe<app::SongResultReplaySignal>({this, &SongResultController::OnReplay});
        LevelUpVFXPopup::QueueLevelsFor(this);
    }
    // The flag is cleared before booking, so enabling the home again finds false and cannot book
    // the same run twice.
    if (!std::exchange(*isRunWaiting, false)) return;
    const auto booking = SongBooking::Run({}, _signalBus);
    song = booking.song;
    if (!song) return;
    // Has to come before the restart check, because Replay returns at once while this is false.
    canReplay = true;
    if (GlobalService::Instance()->isRestartSession) return Replay();
    const ResultCardStats stats{.Score = booking.booked.FinalScore,
                                .Star = booking.run.Star,
                                .Crown = booking.run.Crown,
                                .PerfectCount = Counter::perfect,
                                .MaxStreakCount = Counter::perfect_streak,
                                .Accuracy = booking.booked.Accuracy,
                                .NoteTappedCount = booking.run.NoteTappedCount};
    content::SongRowConverter::CheckValidSongCover(song);
    RunRoutine(Present({stats, song->squareCover.empty() ? song->coverUrl : song->squareCover, song->songName,
                        song->difficulty, song->singerName}));
}

Routine SongResultController::Present(SongResultCardData data) {
    // The list may not be there yet, so it is looked for once a frame, for as long as it takes.
    Ref<home::UGUI_Home> list;
    while (!(list = Object()->GetInChildren<home::UGUI_Home>())) co_await NextFrame();
    const auto view = list->ReplaceLitCard("home/result_card")->GetInChildren<HomeUISongResultCardView>();
    // Kept in a field because the card goes on after this routine has ended. The callback is set
    // before the animation starts, so even one that ends at once is heard.
    adapter = std::make_shared<HomeUISongResultCardAdapter>(looks->GetResultCardConfig(data.DifficultyTag), view);
    adapter->OnCardAnimationComplete = {this, [] { LevelUpVFXPopup::ShowIfQueued(); }};
    adapter->SetupCardData(data);
    adapter->PlayCardAnimation();
}

void SongResultController::OnReplay(const app::SongResultReplaySignal&) {
    // Asked before Replay clears it: a signal that will not start the song is not logged either. A
    // replay that comes from isRestartSession does not pass here and is not logged.
    if (canReplay) SongBooking::LogReplay(song);
    Replay();
}

void SongResultController::Replay() {
    // One replay for each run: a second tap finds false and does nothing until TakeRun has booked
    // another song.
    if (!std::exchange(canReplay, false)) return;
    analytics::IDFAHelper::CheckAndShowPopupToPlay({this,
                                                    [this] {
                                                        ResultSceneController::OnReplayingSong->Raise();
                                                        const auto session = GlobalService::Instance();
                                                        // The session must hold the song before the scene
                                                        // changes to the game.
                                                        session->SetSongToPlay(song, song->ActionPhase,
                                                                               session->PlayMode(), "");
                                                        SceneManager::Instance()->SetSmoothChangeToMainGame();
                                                    }},
                                                   "replay");
}

}  // namespace results
