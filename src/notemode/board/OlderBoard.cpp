/*
 * Builds the older game and board on top of the current classes, changing score, star rows,
 * continues and start-up. Each OnCreate runs its base and then publishes the object in a static
 * instance, through which the developers' commands reach the game. The score passes from
 * Counter::score through RenderScore into the named count that CanContinue reads, so it must be
 * rendered before a continue is decided.
 */
#include "notemode/board/OlderBoard.h"

#include "engine/motion/After.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "gameplay/core/Counter.h"
#include "notemode/board/Surroundings.h"
#include "notemode/effects/RecordView.h"

namespace notemode {

using gameplay::Counter;
using OlderGame = DarezUzadidedaGamePlay;

REGISTER_COMPONENT(DarezUzadidedaGamePlay);
REGISTER_COMPONENT(InGameUIController);
REGISTER_COMPONENT(CantivoSoundControl);

void OlderGame::Describe(TypeBuilder<OlderGame>& t) {
    using O = OlderGame;
    t.Base<DarezUzadidedaGamePlaySyncOp3>();
    t.Fields<&O::recordviewStars, &O::recordviewCrowns, &O::lbScoreDisplay, &O::bgAnimator>();
}

void OlderGame::OnCreate() {
    DarezUzadidedaGamePlaySyncOp3::OnCreate();
    m_Instance = Ref<OlderGame>(this);
    uiCamera = nullptr;
}

void OlderGame::ResetGame() {
    for (const auto& row : {recordviewStars, recordviewCrowns}) {
        row->ShowNumRecord(0, true);
        row->SetVisible(false, 0);
    }
    bgAnimator->SetTrigger("Reset");
    DarezUzadidedaGamePlaySyncOp3::ResetGame();
}

bool OlderGame::CanContinue() const {
    return AllowsContinue(Config().valueContinue, Counter::Count(Counter::KeyScore, 0));
}

void OlderGame::ContinueGame(bool afterPausing) {
    // Coming back from a pause does not use up a continue.
    if (!afterPausing) ++numContinue;
    After(this, 0.5, [this] { SetCurrentState(GameState::Continue); });
}

void OlderGame::ShowRecordProgress(int stars) {
    DarezUzadidedaGamePlaySyncOp3::ShowRecordProgress(stars);
    // Stars 1 to 3 fill the first row; from 4 on the crowns replace it, so 5 shows two crowns.
    const bool isCrown = stars > 3;
    (isCrown ? recordviewCrowns : recordviewStars)->ShowNumRecord(isCrown ? stars - 3 : stars, false);
    recordviewStars->SetVisible(!isCrown, 0.3f);
    recordviewCrowns->SetVisible(isCrown, 0.3f);
}

void OlderGame::ShowScore(bool isShown) { lbScoreDisplay->Object()->SetActive(isShown); }

// Its rule for continues reads the count by name, which has to follow the score.
void OlderGame::RenderScore() {
    // Only the difference is added: a score of 150 against a count of 120 adds 30, and rendering
    // again adds nothing.
    if (const int gained = Counter::score - (*Counter::countData)[Counter::KeyScore])
        Counter::Count(Counter::KeyScore, gained);
    lbScoreDisplay->SetText(*Counter::score);
}

const char* OlderGame::StartOrigin(bool isOnline) const {
    return Session().isInTutorialNewUser ? "Option_Smooth" : isOnline ? "Online" : "Single";
}

void OlderGame::GMPauseGame() {
    if (const auto game = *m_Instance) game->PauseGame();
}

void OlderGame::GMContinueGame() {
    if (const auto game = *m_Instance) game->SetCurrentState(GameState::Continue);
}

void InGameUIController::OnCreate() {
    InGameUIControllerSyncOp3::OnCreate();
    Instance = Ref<InGameUIController>(this);
    canTouch = true;
}

}  // namespace notemode
