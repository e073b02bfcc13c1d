// Whether the player lets the game post notifications, and the way to the page of the system where he can allow it.
#pragma once
#include "social/Room.h"

namespace social {

class NotificationsSettingHandler {
public:
    static constexpr const char* PERMISSION = "android.permission.POST_NOTIFICATIONS";

    static bool IsNotificationOn();
    static void CheckShowNotificationsSettingPopup();  // only while they are off
};

class OpenNotificationsSetting {
public:
    static void GoToNotificationsSetting();
};

}  // namespace social
