// The one way by which a tapped notification, an opened push message or a link leads into the game: it runs the action
// that they carry. Until the start has called Activate, the first action is held for the home to run and all others are
// ignored; during a song every action is dropped.
#pragma once
#include "app/actions/ActionSystem.h"
#include "engine/task/Task.h"
#include "social/notifications/CorNotificationData.h"

namespace social {

class NotificationDeepLink {
public:
    static void Activate() { isRunning = true; }

    // actionFrom is one of app::ActionFrom.
    static void ProcessNotificationJsonData(const std::string& json, const std::string& actionFrom);
    static void ProcessNotificationData(const CorNotificationData& record, const std::string& actionFrom);
    static void ProcessDeeplinkAction(const std::string& actionData);

    static bool HasDeepLinkAction() { return bool(*deepLinkAction); }
    // Runs what is held; a song that the catalogue lacks is dropped.
    static Task<> HandleDeeplink();
    static bool IsInMiddleOfGame();

private:
    static void HandleActionSystemData(const std::string& actionData, bool fromNoti, const std::string& actionFrom);
    static bool CheckPlaySong();
    static bool CheckStartupScene();
    static void RunAndClearDeeplinkAction();
    static void Run(const Shared<app::IAction>& action, bool fromNoti);

    static inline Static<Shared<app::IAction>> deepLinkAction;
    static inline Static<std::string> notificationID;
    static inline Static<bool> isNotiAction{false}, isRunning{false};
};

}  // namespace social
