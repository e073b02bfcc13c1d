// Leads taps on notifications to NotificationDeepLink, and keeps the notifications that are made in the game itself,
// which are only the developers' tests. They are scheduled when the player leaves, and forgotten when he returns.
#pragma once
#include "app/Singletons.h"
#include "social/notifications/CorNotificationData.h"

namespace social {

class LocalPushManager : public app::MonoSingleton<LocalPushManager> {
public:
    static constexpr const char *APP_ICON_URL = "notify_icon_small_s",
                                *DEFAULT_IMAGE_URL = "pushnotification/default.png",
                                *PUSH_LAYOUT_SMALL = "push_layout_small", *PUSH_SOUND = "push_sound";

    // Once a run. A notification that has opened the game is passed on inside the call.
    void Init();
    void openFromPushCallBack(std::string json);
    void NotificationClickOnBackground(std::string notification);

    void AddToPushList(int id, std::string title, std::string content, DateTime timePush, std::string extra_info,
                       std::string action_data);
    void RemoveFromPushList(int id);
    void RemoveAllFromPushList() { toPushList.clear(); }

    // These do nothing while local push is switched off.
    static bool EnableLocalPush();
    static void Schedule(const CorNotificationData& record);
    static void Unschedule(int id);
    static void UnscheduleAllNotifications();
    void ScheduleToPushList() const;
    void UnscheduleToPushList() const;

    // For the developers' console; without a time they are due in a minute.
    void GMPush(int minutes);
    void GMPushSong(int songId);
    void GMPushExtraInfo(const std::string& extraInfo);
    void GMPushAction(const std::string& action);
    void GMPushScreen(const std::string& screenName);
    void GMPushRelmo(int id, DateTime time, const std::string& action);

    void OnFocusApp(bool focused) override;
    static void Describe(TypeBuilder<LocalPushManager>& t) { t.Base<MonoSingleton>(); }

private:
    void AddTestPush(std::string content, std::string extraInfo, std::string action, const std::string& logged = "");

    bool isInit = false;
    std::vector<CorNotificationData> toPushList;
};

}  // namespace social
