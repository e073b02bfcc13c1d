// Schedules the notifications that remote config defines. Whenever the player leaves, by hiding the game or by quitting
// it, their copies are worked out anew and handed to the platform; when he is back, all are cancelled. So they only
// reach somebody who is away.
#pragma once
#include "app/Singletons.h"
#include "social/notifications/CorNotificationData.h"

namespace social {

class LocalPushRemoteConfig : public app::MonoSingleton<LocalPushRemoteConfig> {
public:
    using Records = std::vector<CorNotificationData>;
    static constexpr const char *PREF_CLONE_NOTIFICATION_ID = "PREF_CLONE_NOTIFICATION_ID",
                                *PREF_TEST_LOCAL_NOTIFICATION = "PREF_TEST_LOCAL_NOTIFICATION",
                                *PREF_TEST_LOCAL_NOTI_CONFIG = "PREF_TEST_LOCAL_NOTI_CONFIG";

    // Once a run, when remote config is there. A developer's test definition takes the place of all others.
    void Initialize();
    static bool isInTestMode();
    static std::vector<std::string> GetConfigs();  // the addresses of the definitions
    void ParseConfigToList(std::string text);

    Records GetTargetedPushes() const;  // the copies of every definition that is ready
    static void Schedule(const Records& copies);
    static void Unschedule(const Records& copies);
    static void UnscheduleAll();

    // Copies are numbered from -2 downwards, anew at each departure.
    static int GetCloneNotificationId();
    static void ResetCloneNotificationId();

    void OnCreate() override { OnFocusApp(true); }
    void OnFocusApp(bool focused) override;
    void OnPauseApp(bool paused) override;
    void OnQuitApp() override { OnPauseApp(true); }  // a window that is closed sends no pause
    static void Describe(TypeBuilder<LocalPushRemoteConfig>& t) { t.Base<MonoSingleton>(); }

private:
    static bool IsReadyToSchedule(const CorNotificationData& definition);
    static bool IsPassedTutorial(const CorNotificationData& definition);
    static bool IsMatchedTimeToShow(const CorNotificationData& definition);
    static bool IsMatchedConditionToShow(const CorNotificationData& definition);
    static Records GetFireTimesFromData(const CorNotificationData& definition);

    Records localPushDataList, matchedPushes;
};

}  // namespace social
