/*
 * Turns the data of a tapped notification or a link into an action, and decides whether to run,
 * hold or drop it. The public Process methods lead to HandleActionSystemData, which holds the
 * action until isRunning is set and later runs it at once unless a song is being played.
 * HandleDeeplink runs the held one. The state is static and has room for one action and one
 * notification id; whether the action came from a notification decides if its outcome is logged.
 */
#include "social/notifications/NotificationDeepLink.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "app/MessageBus.h"
#include "app/actions/Actions.h"
#include "events/news/CommunicationEventTracking.h"
#include "events/news/IngamePopupSystem.h"
#include "player/session/GlobalService.h"
#include "ui/navigation/SceneManager.h"

namespace social {

using app::LogV2;
using events::CommunicationEventTracking;

void NotificationDeepLink::ProcessNotificationJsonData(const std::string& json, const std::string& actionFrom) {
    // Tested before anything is parsed or logged, so a tap that is ignored because an action is
    // held leaves no PN_click either.
    if (HasDeepLinkAction()) return;
    std::string problem;
    const auto record = CorNotificationData::FromJson(json, problem);
    // A problem alone does not stop the method; only a missing record does.
    if (!problem.empty()) LogV2::LogError("[DeepLink] ProcessNotificationData error: " + json + " ---> " + problem);
    if (!record) return;
    LogV2::Log("ProcessNotificationJsonData - json: " + json);
    analytics::AnalyticsHelper::LogNormalAnalytic("PN_click", "from", record->notification_id);
    ProcessNotificationData(*record, actionFrom);
}

void NotificationDeepLink::ProcessNotificationData(const CorNotificationData& record, const std::string& actionFrom) {
    // Asked again, since callers may come straight here with a record of their own.
    if (HasDeepLinkAction()) return;
    // Has to be set before the action is handled, because Run and the drop during a song both log
    // under this id.
    notificationID = record.notification_id;
    // Without an action the tap merely opens the game, which is logged as "home".
    if (record.action_data.empty()) return CommunicationEventTracking::LogNotificationOpen(*notificationID, "home");
    HandleActionSystemData(record.action_data, true, actionFrom);
}

void NotificationDeepLink::ProcessDeeplinkAction(const std::string& actionData) {
    if (!HasDeepLinkAction()) HandleActionSystemData(actionData, false, app::ActionFrom::DEEPLINK);
}

void NotificationDeepLink::HandleActionSystemData(const std::string& actionData, bool fromNoti,
                                                  const std::string& actionFrom) {
    const auto action = app::ActionSystem::GenerateAction(actionData, actionFrom);
    if (!action) return;
    // The news would cover where the player wanted to go.
    if (fromNoti && !*events::IngamePopupSystem::HasShownThisSession) events::IngamePopupSystem::IsReserved = true;
    if (!*isRunning) {
        // From here on HasDeepLinkAction is true, so later taps and links are turned away until
        // the held action has been run or dropped.
        deepLinkAction = action;
        isNotiAction = fromNoti;
    } else if (!IsInMiddleOfGame()) {
        Run(action, fromNoti);
    } else if (fromNoti) {
        // Only a notification leaves a trace when it is dropped during a song; a link goes
        // silently.
        CommunicationEventTracking::LogNotificationOpen(*notificationID, "action_fail_ap");
    }
}

bool NotificationDeepLink::IsInMiddleOfGame() {
    using enum navigation::Scenes;
    const auto scenes = Scenes::FindFirst<navigation::SceneManager>();
    // Without a SceneManager no song can be running, so the action is let through.
    return scenes && (scenes->CurrentScene == GamePlay || scenes->CurrentScene == GamePlayOnline);
}

// ---- the action that is held

Task<> NotificationDeepLink::HandleDeeplink() {
    // Both checks run the action themselves when they return true. What neither claims is run
    // here, and after a dropped song there is nothing left to run.
    if (!CheckPlaySong() && !CheckStartupScene()) RunAndClearDeeplinkAction();
    return ReadyTask();
}

bool NotificationDeepLink::CheckPlaySong() {
    const auto play = (*deepLinkAction).As<app::APlaySong>();
    if (!play) return false;
    if (!play->IsParamValid()) {
        *deepLinkAction = nullptr;
        // The mark goes with the action, or the next one held could be taken for a notification's.
        isNotiAction = false;
        return false;
    }
    // Set before the action runs, so that it is in place when the song starts.
    player::GlobalService::Instance()->CurrentSongPlayType = "notisong";
    RunAndClearDeeplinkAction();
    return true;
}

bool NotificationDeepLink::CheckStartupScene() {
    const auto navigate = (*deepLinkAction).As<app::ANavigate>();
    if (!navigate || !navigate->CheckParam()) return false;
    RunAndClearDeeplinkAction();
    return true;
}

void NotificationDeepLink::RunAndClearDeeplinkAction() {
    // Both fields are emptied before Run, so the action is not run a second time and a tap that
    // arrives while it runs is not turned away.
    if (const auto action = std::exchange(*deepLinkAction, {})) Run(action, std::exchange(*isNotiAction, false));
}

// It may end much later, when another notification has come.
void NotificationDeepLink::Run(const Shared<app::IAction>& action, bool fromNoti) {
    if (!fromNoti) return action->Run();
    const auto log = [id = *notificationID](std::string outcome) -> Callback<> {
        return {app::MessageBus::Instance(), [=] { CommunicationEventTracking::LogNotificationOpen(id, outcome); }};
    };
    // Each outcome has its own callback: success logs the description, read before the action
    // starts, and failure logs "action_fail".
    action->Run(log(action->GetDescription()), log("action_fail"));
}

}  // namespace social
