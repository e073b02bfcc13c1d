/*
 * Tells whether the game may post notifications and, if not, offers a popup whose button opens the
 * system's page for allowing them. The check only loads the popup; the popup's button calls
 * GoToNotificationsSetting, which picks an intent to suit the Android API level.
 */
#include "social/notifications/NotificationsSettingHandler.h"

#include <unistd.h>

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "engine/device/Permissions.h"
#include "ui/navigation/viewstack/MessagePopup.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace social {

// A message whose button leads to the system's settings.
class NotificationsSettingPopup : public navigation::MessagePopup {
public:
    void OnGoToSettingClicked() { OpenNotificationsSetting::GoToNotificationsSetting(); }

    static void Describe(TypeBuilder<NotificationsSettingPopup>& t) {
        t.Base<MessagePopup>();
        t.Operation<&NotificationsSettingPopup::OnGoToSettingClicked>();
    }
};
REGISTER_COMPONENT(NotificationsSettingPopup);

bool NotificationsSettingHandler::IsNotificationOn() { return Permissions::Current().IsGranted(PERMISSION); }

void NotificationsSettingHandler::CheckShowNotificationsSettingPopup() {
    // The permission is asked for anew at each call, so a player who has since allowed
    // notifications is not bothered.
    if (IsNotificationOn()) return;
    navigation::SV_Root::Instance()->LoadPopup(
        navigation::PopupID::NotificationsSettingPopup,
        navigation::MessagePopup::MessagePopupData{.title = Localization::Get("1169"),
                                                   .content = Localization::Get("1170")});
}

void OpenNotificationsSetting::GoToNotificationsSetting() {
    const auto& app = Device().appId;
    // Takes the number after "API-": "Android OS 11 / API-30 (RQ1A)" gives "30 (RQ1A)", then "30".
    // Without a readable number 26 stands in, which leads to the newest form of the intent below.
    const int apiLevel = ParseInt(Split(Split(Device().system, "API-").back(), ' ').front()).value_or(26);
    SystemIntent intent{.action = "android.settings.APP_NOTIFICATION_SETTINGS"};
    // Before API 21 there is no page for an app's notifications, so the app's general details page
    // is opened, which takes the app as a package: address.
    if (apiLevel < 21) {
        intent = {.action = "android.settings.APPLICATION_DETAILS_SETTINGS",
                  .category = "android.intent.category.DEFAULT",
                  .data = "package:" + app};
    } else if (apiLevel < 26) {
        // From 21 to 25 the page finds the app by these two extras, package and uid together; from
        // 26 on the package alone is enough, under another key.
        intent.extras = Json::Object({{"app_package", app}, {"app_uid", getuid()}});
    } else {
        intent.extras = Json::Object({{"android.provider.extra.APP_PACKAGE", app}});
    }
    Permissions::Current().StartActivity(intent);
}

}  // namespace social
