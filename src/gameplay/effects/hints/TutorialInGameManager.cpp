/*
 * Leads a player through practice taps and then starts the run. SetupTutorial lays out the tile
 * and the marked place, and the first fall follows a second later. A tap is graded by its distance
 * from the perfect line and the old hint is sent away; ChangeHint then shows the one for the
 * stored grade. A perfect grade stops the loop and leads to StartRun, while others let the tile
 * fall again.
 */
#include "gameplay/effects/hints/TutorialInGameManager.h"

#include "analytics/AnalyticsHelper.h"
#include "app/kit/CorHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/After.h"
#include "engine/motion/Animator.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/HitPrecision.h"
#include "gameplay/effects/hints/TileTutorial.h"
#include "player/session/GlobalService.h"

namespace gameplay {

void TutorialInGameManager::SetupTutorial() {
    Object()->SetActive(true);
    TileTutorial::OnTutorialHit.AddOnce(this, &TutorialInGameManager::OnTutorialHit);
    AfterReal(this, 0.5, [this] {
        tileTur->Setup();
        SetupTapArea();
        ShowHint();
    });
}

void TutorialInGameManager::OnDisable() {
    // The event is static and outlives this object, so the listener has to be taken off.
    TileTutorial::OnTutorialHit.Remove(this, &TutorialInGameManager::OnTutorialHit);
}

void TutorialInGameManager::SetupTapArea() {
    const auto core = GamePlayCore::Instance();
    const float x = core->GetXByLane(0), line = core->perfectLine->Position().y;
    app::CorHelpers::SetSize(tapArea, core->tileSizeX, core->tileSizeY);
    // Read after SetSize, so that the new size counts.
    const auto size = tapArea->Bounds().Size();
    // Lowered by half its height, the area matches a tile whose middle is on the line, which is
    // the perfect tap.
    tapArea->Object()->SetPosition(Vector3{x, line - size.y / 2, 0});
    arrow->SetPosition(Vector3{x + size.x / 2, line, 0});
    AfterReal(this, 1, [this] { arrow->SetActive(true); });
}

void TutorialInGameManager::ShowHint() {
    anim->SetTrigger("phase1");
    AfterReal(tileTur, 1, &TileTutorial::Play);
}

void TutorialInGameManager::OnTutorialHit(float middle) {
    using enum HitPrecision;
    const auto core = GamePlayCore::Instance();
    const float distance = std::abs(middle - core->perfectLine->Position().y);
    // The limits are tried from the narrowest to the widest and the first that fits wins. If they
    // were 1, 2 and 3, a distance of 1.5 would be GREAT and one of exactly 1 still PERFECT.
    hitStatus = distance <= core->getDistantPerfect() ? PERFECT
                : distance <= core->getDistantGreat() ? GREAT
                : distance <= core->getDistantGood()  ? GOOD
                                                      : BAD;
    const bool isPerfect = hitStatus == PERFECT;
    if (isPerfect) tileTur->StopLoop();
    // Without a source or a clip at this index the tap is simply silent.
    if (const std::size_t sound = isPerfect ? 1 : 0; au && sound < clips.size()) {
        au->SetClip(clips[sound]);
        au->Play();
    }
    if (isPerfect && player::GlobalService::Instance()->IsNewUser())
        analytics::AnalyticsHelper::LogNormalAnalytic("FN Tutorial_tap_successfully");
    anim->SetTrigger("phaseHide");
}

void TutorialInGameManager::ChangeHint() {
    const bool isPerfect = hitStatus == HitPrecision::PERFECT;
    // GOOD and BAD share state 1. State 0 belongs to the time before the first try, so it is not
    // chosen here.
    ShowState(isPerfect ? 3 : hitStatus == HitPrecision::GREAT ? 2 : 1);
    if (isPerfect) AfterReal(this, 1.5, &TutorialInGameManager::StartRun);
}

void TutorialInGameManager::ShowState(int state) {
    // A state without a picture keeps the previous one, whereas a state without an object hides
    // them all.
    if (state < std::ssize(stateSprite)) tileHuman->sprite = stateSprite[state];
    for (int i = 0; i < std::ssize(stateObj); ++i) Show(stateObj[i], i == state);
}

void TutorialInGameManager::StartRun() {
    // Switching the practice tile off also kills its fall, through its OnDisable.
    for (const auto& part : {tapArea->Object(), tileTur->Object(), tileHuman->Object(), arrow}) part->SetActive(false);
    GamePlayCore::Instance()->StartGame();
}

void TutorialInGameManager::Describe(TypeBuilder<TutorialInGameManager>& t) {
    using T = TutorialInGameManager;
    t.Base<Component>();
    t.Fields<&T::tapArea, &T::arrow, &T::tileHuman, &T::anim, &T::stateSprite, &T::stateObj, &T::au, &T::clips,
             &T::tileTur>();
    t.Operations<&T::SetupTutorial, &T::ChangeHint>();
}
REGISTER_COMPONENT(TutorialInGameManager);

}  // namespace gameplay
