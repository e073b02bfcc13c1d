/*
 * Keeps a stock of shields and the timed window that a spent one opens, and handles the request to
 * leave the run. Setup fills the stock and works out the length of a window; ActivateShield spends
 * from it, CountDownShield runs the window down, and HideShield closes it from wherever it is
 * called. The animator and the digit are driven from the same timer. A request to leave pauses the
 * board first, and the answer ends either in Quit or in PlayOn, with two flags that keep a
 * repeated tap or a late answer from acting twice.
 */
#include "gameplay/core/shield/ShieldActivation.h"

#include "analytics/AnalyticsHelper.h"
#include "app/SignalBus.h"
#include "app/registry/Singleton.h"
#include "app/signals/GameplaySignals.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/GameConst.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Number.h"
#include "engine/data/Localization.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/motion/Animator.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/GamePlayCore.h"
#include "gameplay/core/revive/LoseProcesses.h"
#include "gameplay/effects/hud/SpriteNumberItem.h"
#include "player/profile/PlayerDataService.h"
#include "songs/Session.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

using config::ABName;
using config::AbtestController;
using player::PlayerDataService;

void ShieldActivation::OnCreate() {
    const auto& accuracy = app::Singleton::FeatureConfig()->AccuracyText;
    if (missTextVisualState) missTextVisualState->SetState(accuracy.IsEnabled() && accuracy.Config().IsNewUI() ? 1 : 0);
    if (!core) core = GamePlayCore::Instance();
    core->OnEndGame.Add(this, &ShieldActivation::HideShield);  // a board that has stopped counts nothing down
    if (_signalBus) _signalBus->Subscribe<app::ReplaySignal>({this, &ShieldActivation::OnReplay});
}

// --- the stock

bool ShieldActivation::IsOffered() const {
    return !isOnlyForAbTest || AbtestController::IsIn(ABName::AB_GAMEPLAY_SHIELD_V2);
}

// The option is read until it has been found once, then kept. Without one, the values set in the
// scene stay in force, and the next call tries again.
void ShieldActivation::CheckShieldData() {
    if (dataShield) return;
    dataShield =
        ReadRecord<ABTestShieldData>(AbtestController::Instance()->GetDataOptionAb(ABName::AB_GAMEPLAY_SHIELD_V2));
    if (!dataShield) return;
    isShowQuit = dataShield->isShowQuitBtn;
    defaultMaxTime = dataShield->countdown;
    _newGameplay = dataShield->newGameplay;
}

// Boosted shields are added to the configured number, so 6 and 1 give 7. When revives are free the
// result is 0, whatever has been boosted.
int ShieldActivation::GetMaxRevive() const {
    return IsReviveFree() ? 0 : config::ConfigManager::Instance()->configsFrb->maxContinuePerGame + BoostedShields;
}

void ShieldActivation::Setup() {
    tapQuit = isQuitGame = isOneTime = false;
    realremainShield = maxShield = GetMaxRevive();
    SetWindow(bufferAnim);
}

// Adds to what is left instead of refilling: with 0 left, both numbers become 1. The window gets
// half the extra time, and Show picks another appearance until the next Setup.
void ShieldActivation::SetupShieldOneTime() {
    maxShield = ++realremainShield;
    isOneTime = true;
    SetWindow(bufferAnim / 2);
}

void ShieldActivation::SetWindow(float buffer) {
    constexpr float OneDigit = 9;
    // Closes a window that a replay may have interrupted. The option has to be read next, because
    // it can change the duration and the quit button used below.
    HideShield();
    CheckShieldData();
    const float seconds = maxTimeInvicible > OneDigit ? OneDigit : std::max(defaultMaxTime, 0.0f);
    maxTimerShown = ToInt(std::min(seconds, OneDigit));
    // The extra time lies on top of the seconds shown. With 3 seconds and a buffer of 0.65 the
    // window lasts 3.65; SetTimer would round that up to 4, but its limit holds the digit at 3
    // until the buffer has passed.
    maxTimeInvicible = seconds + buffer;
    engine::Show(quitButton, isShowQuit);
}

// --- a window

bool ShieldActivation::ActivateShield() {
    // A miss inside an open window costs nothing and still gives true. False means that the window
    // is closed and the stock is empty.
    if (realremainShield > 0 && !_shieldActive) ShowShield();
    return _shieldActive;
}

// Does not look at the stock itself; ActivateShield does that before it calls.
void ShieldActivation::ShowShield() {
    ++*Counter::continue_count;
    --realremainShield;
    _shieldActive = true;
    invicibleTimer = maxTimeInvicible;
    SetTimer(invicibleTimer);
    Show();
}

void ShieldActivation::CountDownShield(float deltaTime) {
    if (!_shieldActive) return;
    invicibleTimer -= deltaTime;
    SetTimer(invicibleTimer);
    if (invicibleTimer <= 0) HideShield();
}

void ShieldActivation::HideShield() {
    // The trigger is set only if a window was open. Setup and the end of a run come here as well
    // when there is none, and would otherwise leave a Disappear waiting for the next shield.
    if (std::exchange(_shieldActive, false)) Hide();
    invicibleTimer = 0;
}

void ShieldActivation::SetTimer(float timeRemain) {
    animator->SetFloat("Timer", timeRemain);
    // Rounded up, so the digit reads 1 until the time is really over: 0.2 seconds left still show
    // 1.
    numberItem->SetNumber(std::clamp(CeilToInt(timeRemain), 0, maxTimerShown));
}

// The next window may open in the frame in which one has closed.
void ShieldActivation::Show() {
    // A trigger from the close that is still pending could hide the new shield at once.
    animator->ResetTrigger("Disappear");
    animator->SetTrigger(isOneTime ? "AppearNoMiss" : "Appear");
}

void ShieldActivation::Hide() { animator->SetTrigger("Disappear"); }

// --- leaving

void ShieldActivation::QuitGameplay() {
    if (core->isEnded || std::exchange(tapQuit, true)) return;  // a lost run has its own question
    core->ForcePause();  // else a thumb that is still at it would resume the run behind the question
    if (core->session) core->session->Pause("app_pause_popup");
    // Read while the question is put, so that its text and the later Quit go by the same state.
    const bool isForced = PlayerDataService::Instance()->IsInForceTutorial();
    navigation::MessagePopup::MessagePopupData question;
    question.title = Localization::Get("325");
    question.content = Localization::Get(isForced ? "1285" : "873");
    question.OnYes = {this, [this, isForced] { Quit(isForced); }};
    question.OnNo = question.OnClose = {this, &ShieldActivation::PlayOn};
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::MessagePopup, question);
}

void ShieldActivation::Quit(bool isInForcedTutorial) {
    // Set before the board is told, so that a PlayOn arriving during or after this returns without
    // resuming the run. Setup clears it.
    isQuitGame = true;
    core->QuitGame();
    if (!isInForcedTutorial) return;
    analytics::AnalyticsHelper::LogWithAccumulatedCount(analytics::AnalyticsHelper::TUTORIAL_EXIT);
    Settings::SetInt(config::GameConst::PREF_FORCE_TUTORIAL_STATE, 0);
}

void ShieldActivation::PlayOn() {
    // Clearing the flag here lets one answer through: if both No and Close report, the second
    // finds it false and does nothing. Afterwards the player can ask again.
    if (isQuitGame || !std::exchange(tapQuit, false)) return;
    core->EndForcePause();
    core->UnPauseInterup();
    if (core->session) core->session->Resume("app_resume_popup");
}

void ABTestShieldData::Describe(TypeBuilder<ABTestShieldData>& t) {
    t.Fields<&ABTestShieldData::isShowQuitBtn, &ABTestShieldData::newGameplay, &ABTestShieldData::countdown>();
}

void ShieldActivation::Describe(TypeBuilder<ShieldActivation>& t) {
    using S = ShieldActivation;
    t.Base<Component>();
    t.Fields<&S::animator, &S::numberItem, &S::core, &S::missTextVisualState, &S::quitButton, &S::defaultMaxTime,
             &S::bufferAnim, &S::_newGameplay, &S::isShowQuit, &S::isOnlyForAbTest>();
    t.Operation<&S::QuitGameplay>();
    // The bus may be absent; OnCreate then subscribes to nothing, and a replay has to call Setup
    // by another way.
    t.InjectOptional<&S::_signalBus>();
}
REGISTER_COMPONENT(ShieldActivation);

}  // namespace gameplay
