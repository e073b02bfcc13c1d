/*
 * Runs a lesson in which a note must be tapped with the perfect grade before the song starts.
 * Enabling the panel hooks it to the note's two callbacks and starts stepAnim, which sets the note
 * going. A tap travels from OnPointerDown through onClickNote to PlayAnimation; a lower grade
 * leaves the note to its next reset, a perfect one leads through waitForStartGame to OkStartGame.
 * The flags isTutorialClickAble and okdisablenoteTutorial carry the state from one fall to the
 * next.
 */
#include "notemode/tutorial/TutorialJun2.h"

#include "analytics/AnalyticsHelper.h"
#include "config/GameConst.h"
#include "devtools/DeveloperEntry.h"
#include "engine/data/Settings.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Touches.h"
#include "notemode/board/Surroundings.h"
#include "songs/audio/AudioEffectManager.h"
#include "songs/level/LevelLoader.h"

namespace notemode {

using analytics::AnalyticsHelper;

namespace {

// The highest grade; 1 and 2 are the lower ones, and PlayAnimation ignores anything else.
constexpr int Perfect = 3;

// In the place of the start note, while a song waits for its start.
void ShowLesson() {
    if (!*InGameUIControllerSyncOp3::Instance) return;
    const auto lesson = Instantiate("notemode/tutorial", Board().lineRoot);
    const auto panel = lesson->GetInChildren<TutorialJun2>(true);
    panel->levelLoader = Board().Object()->Parent()->GetInChildren<songs::LevelLoader>(true);
    panel->lineCenter = Board().perfectImage;
    Board().startObj->SetActive(false);
    // Switched on last, when the loader and the line are already set, because stepAnim and OnFrame
    // read them.
    lesson->SetActive(true);
}
DEVELOPER_ENTRY("Note mode/First lesson", From::Anywhere, ShowLesson);

}  // namespace

// ---- the note

void noteTutorialJun2::OnPointerDown(const PointerEvent&) {
    // Takes the permission away as it tests it, so only the first press of a fall counts until
    // ResetnoteTutorial gives it back.
    if (!std::exchange(isTutorialClickAble, false)) return;
    songs::AudioEffectManager::Instance()->PlayTutorialTile();
    Press(nullptr, 0, nullptr);
    onClickNote();
}

void noteTutorialJun2::ResetnoteTutorial() {
    isTutorialClickAble = true;
    Reset();
    // Told last, so that the panel can switch off a note that has already been reset.
    onReset();
}

void noteTutorialJun2::Describe(TypeBuilder<noteTutorialJun2>& t) {
    t.Base<NoteSimple>();
    t.Operations<&noteTutorialJun2::ResetnoteTutorial>();
}
REGISTER_COMPONENT(noteTutorialJun2);

// ---- the panel

void TutorialJun2::OnStart() {
    // Written at the start, not at the end, so a lesson left halfway counts as well.
    Settings::SetInt(config::GameConst::playerPrefsTutorial, 1);
    abTutorial = Settings::GetInt(config::GameConst::CACHE_AB_TEST_TUTORIAL, -1);
    if (abTutorial == 2) Show(letplay, false);
    if (Session().IsNewUser()) AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_10_TUTORIAL_START);
}

void TutorialJun2::OnEnable() {
    noteTutorial->onClickNote = {this, &TutorialJun2::OnNoteTutorialClick};
    noteTutorial->onReset = {this, &TutorialJun2::OnNoteTutorialReset};
    RunRoutine(stepAnim());
}

void TutorialJun2::OnDisable() {
    // The note may already be gone here; if not, it must no longer call a panel that is disabled.
    if (noteTutorial) noteTutorial->onClickNote = noteTutorial->onReset = {};
}

Routine TutorialJun2::stepAnim() {
    // Waits at most 81 times 0.1 s, about 8 s, and then goes on even if the song is not ready or
    // there is no loader.
    for (int waits = 0; waits < 81 && !(levelLoader && levelLoader->CheckSongpased()); ++waits) co_await Seconds(0.1);
    co_await Seconds(1);
    anim2->SetTrigger("intro");
    co_await Seconds(2.5);
    notesimple->SetEnabled(true);
}

void TutorialJun2::OnFrame() {
    if (lam1lanthoi || !lineCenter) return;
    const Vector3 onLine{Object()->Position().x, lineCenter->Position().y, 0};
    // Leaves the flag unset when the panel already lies on the line, so a line that moves later is
    // still followed, once.
    if (Object()->Position() == onLine) return;
    Object()->SetPosition(onLine);
    lam1lanthoi = true;
}

void TutorialJun2::OnNoteTutorialClick() {
    if (!Touches::WasPointerPressed()) return;
    // The callback carries no event, so the touch is rebuilt from the pointer's present position
    // for the board to measure.
    const auto touch = MakeShared<TouchCover>(0);
    touch->phase = TouchPhase::Began;
    touch->position = WithZ(Touches::PointerPosition(), 0);
    PlayAnimation(noteTutorial->GetModePerfect(Board().GetPerfectLocation(), Board().GetRootPositionHit(touch)));
}

void TutorialJun2::PlayAnimation(int mode) {
    // Also keeps the index below inside its array: grade 1 picks "toofa", grade 3 picks "perfect".
    if (mode < 1 || mode > Perfect) return;
    if (!clip.empty()) audioSource->PlayOneShot(clip.front());
    anim2->SetTrigger(std::array{"toofa", "almostthere", "perfect"}[static_cast<size_t>(mode - 1)]);
    if (mode != Perfect) {
        ++(mode == 1 ? bad : good);
        return;
    }
    RunRoutine(waitForStartGame());
    // The note is not hidden at once; OnNoteTutorialReset does that when the present fall ends.
    okdisablenoteTutorial = true;
    if (Session().IsNewUser())
        AnalyticsHelper::LogNormalAnalytic(AnalyticsHelper::EVENT_FUNNEL_11_TUTORIAL_TAP_SUCCESS);
}

void TutorialJun2::OnNoteTutorialReset() {
    // Until a perfect tap this changes nothing, and the note falls again.
    if (!okdisablenoteTutorial) return;
    notesimple->SetEnabled(false);
    noteTutorial->Object()->SetActive(false);
}

Routine TutorialJun2::waitForStartGame() {
    co_await Seconds(1.5);
    OkStartGame();
}

// Also reached directly from TutorialAb1, without a perfect tap or the wait before it.
void TutorialJun2::OkStartGame() {
    for (const auto& part : {anim2->Object(), khungnote, araw}) Show(part, false);
    // Set before OnStartGame, so that the mark is in place while the game starts.
    if (Session().IsNewUser()) Session().isInTutorialNewUser = true;
    Board().gameplay->OnStartGame(false);
    Board().PlaySoundStart();
    RunRoutine(waitForDisableTutorial());
}

Routine TutorialJun2::waitForDisableTutorial() {
    co_await Seconds(0.1);
    parentPanel->SetActive(false);
}

void TutorialJun2::Otions2() { anim1->SetTrigger("okay"); }

void TutorialJun2::OkayFinish() {
    // Placed before it is shown, so it does not appear at its old position.
    noteStart->SetLocalPosition(Vector3{0, -240, 0});
    noteStart->SetActive(true);
}

void TutorialJun2::Describe(TypeBuilder<TutorialJun2>& t) {
    using T = TutorialJun2;
    t.Base<Component>();
    t.Fields<&T::levelLoader, &T::lineCenter, &T::parentPanel, &T::noteStart, &T::khungnote, &T::letplay, &T::araw,
             &T::anim1, &T::anim2, &T::notesimple, &T::noteTutorial, &T::clip, &T::audioSource>();
    t.Operations<&T::Otions2, &T::OkayFinish>();
}
REGISTER_COMPONENT(TutorialJun2);

void TutorialAb1::Describe(TypeBuilder<TutorialAb1>& t) {
    t.Base<Component>();
    t.Fields<&TutorialAb1::araw, &TutorialAb1::tutorialScript>();
    t.Operations<&TutorialAb1::ActiveAraw, &TutorialAb1::OnStartGame>();
}
REGISTER_COMPONENT(TutorialAb1);

void ABtutorialController::OnEnable() {
    // Does not look at the stored test group; the choice is the same each time.
    Show(ab1, true);
    Show(ab0, false);
}

void ABtutorialController::Describe(TypeBuilder<ABtutorialController>& t) {
    t.Base<Component>();
    t.Fields<&ABtutorialController::ab0, &ABtutorialController::ab1>();
}
REGISTER_COMPONENT(ABtutorialController);

}  // namespace notemode
