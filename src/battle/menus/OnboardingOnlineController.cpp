/*
 * Asks the player whether he wants to try a duel and hands his answer to the callback that came
 * with the popup. OnSet keeps that callback; a button takes it out, closes the popup and then
 * calls it. After a yes the back key stays blocked until the callback frees it, as the one in
 * OfferDuels does before it announces the online scene type.
 */
#include "battle/menus/OnboardingOnlineController.h"

#include "app/MessageBus.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "devtools/DeveloperEntry.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/SceneManager.h"

namespace battle {
namespace {

void OfferDuels() {
    const auto scenes = navigation::SceneManager::Instance();
    const auto answer = [scenes](bool yes) {
        scenes->blockBackBtn = false;
        if (yes) app::MessageBus::Announce({app::MessageBusType::SetSceneType, navigation::MergeSceneType::ONLINE});
    };
    scenes->OpenPopup(navigation::Scenes::OnboardingOnline, Callback<bool>(scenes, answer));
}

}  // namespace

DEVELOPER_ENTRY("Duels/Invitation", From::Home, OfferDuels);
DEVELOPER_ENTRY("Duels/Widgets", From::Home, [] { devtools::OpenSandbox("BattleWidgets"); });

void OnboardingOnlineController::OnSet(const Value& data) {
    isComplete = data.Get<Callback<bool>>();
    // Without a callback nobody waits for an answer, so the popup closes before it is logged or
    // counted as shown.
    if (!isComplete) return OnClose();
    analytics::AnalyticsHelper::LogNormalAnalytic("MP_Onboarding_Showpopup");
    player::GlobalService::Instance()->SetTotalShowPopupSuggestOnline();
    isClickYesBtn = false;
}

void OnboardingOnlineController::OnYesBtn() {
    // Emptying the member makes a second tap, or a back key after the answer, return below. The
    // local copy keeps the callback alive past OnClose.
    const auto answer = std::exchange(isComplete, {});
    if (!answer) return;
    // Must come before the callback, which clears it; set afterwards, the block would stay.
    navigation::SceneManager::Instance()->blockBackBtn = true;
    isClickYesBtn = true;
    analytics::AnalyticsHelper::LogNormalAnalytic("MP_Onboarding_Showpopup_Yes");
    OnClose();
    (*answer)(true);
    player::GlobalService::Instance()->SetTotalShowPopupSuggestOnline();
    OnlineAnalyticHelper::LogEventOnlineNormal(OnlineAnalyticHelper::ONLINEMODE_CLICK, {{"from", "popup"}});
}

void OnboardingOnlineController::OnNoBtn() {
    const auto answer = std::exchange(isComplete, {});
    if (!answer) return;
    analytics::AnalyticsHelper::LogNormalAnalytic("MP_Onboarding_Showpopup_No");
    OnClose();
    (*answer)(false);
}

void OnboardingOnlineController::Describe(TypeBuilder<OnboardingOnlineController>& t) {
    t.Base<SSController>();
    t.Operations<&OnboardingOnlineController::OnYesBtn, &OnboardingOnlineController::OnNoBtn>();
}
REGISTER_COMPONENT(OnboardingOnlineController);

}  // namespace battle
