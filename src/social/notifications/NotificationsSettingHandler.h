// Whether the player lets the game post notifications.
// Stub: the system is not asked; they count as switched on.
#pragma once
#include "social/Room.h"

namespace social {

class NotificationsSettingHandler {
public:
    static bool IsNotificationOn() { return true; }
};

}  // namespace social
