// The analytics events of what the game tells its players by itself: news ("igpopup_") and local notifications ("ln_").
// Each ends with its accumulated count.
#pragma once
#include "events/Room.h"

namespace analytics {
struct LocalNotificationEntity;
}

namespace events {

class CommunicationEventTracking {
public:
    using Text = const std::string&;
    using Notification = const analytics::LocalNotificationEntity&;

    static void LogIngamePopupReady(Text popupId);
    static void LogIngamePopupImpression(Text popupId, Text location);
    static void LogIngamePopupClick(Text popupId, Text action);
    static void LogIngamePopupClose(Text popupId);

    static void LogNotificationReceive(Text notificationId);
    static void LogNotificationClick(Text notificationId);
    static void LogNotificationOpen(Text notificationId, Text action);  // nothing for a blank id
    static void LogNotificationReady(Notification notification);
    static void LogNotificationNotShow(Notification notification, Text reason);
    // Reports, once, the notifications whose time has passed without their being shown.
    static void CheckLogNotificationReady();
};

}  // namespace events
