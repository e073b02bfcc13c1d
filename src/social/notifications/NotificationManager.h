// Hands notifications to the platform and takes them back, and notes each in the local database, from where analytics
// later tell whether it was shown. CorvellePushAction passes on the data of the one that has opened the game.
#pragma once
#include "app/Singletons.h"
#include "social/notifications/CorNotificationData.h"

namespace social {

struct NotificationLog {
    static inline Static<bool> isEnabled{false};
};

class NotificationBase {
public:
    virtual ~NotificationBase() = default;
    virtual void InitialLocalNotification() = 0;
    virtual void RegisterNotification(const CorNotificationData& record) = 0;
    virtual void CancelNotification(int notificationId) = 0;
    virtual void SetActiveLog(bool isLog) = 0;
    virtual void ClearAllShowingNotification() = 0;
    virtual std::string CheckFirstTimeAppLaunch() = 0;
};

class NotificationForAndroid : public NotificationBase {
public:
    void InitialLocalNotification() override;
    void RegisterNotification(const CorNotificationData& record) override;
    void CancelNotification(int notificationId) override;
    void SetActiveLog(bool isLog) override { NotificationLog::isEnabled = isLog; }
    void ClearAllShowingNotification() override;
    std::string CheckFirstTimeAppLaunch() override;
};

// Only notes that the permission has been asked for. The manager never chooses it.
class NotificationForIOS : public NotificationBase {
public:
    static constexpr const char* PUSH_PERMISSION_STATUS = "push_permission_status";
    static inline Static<bool> requestedPermission{false};

    void InitialLocalNotification() override;
    void RegisterNotification(const CorNotificationData&) override {}
    void CancelNotification(int) override {}
    void SetActiveLog(bool) override {}
    void ClearAllShowingNotification() override {}
    std::string CheckFirstTimeAppLaunch() override { return ""; }
};

class NotificationManager : public app::plain::Singleton<NotificationManager> {
public:
    void InitialLocalNotification() { notificationBase->InitialLocalNotification(); }
    // One whose fire time, as a reading of the device's clock, is not in the future is passed over in silence.
    void RegisterNotification(const CorNotificationData& record);
    void CancelNotification(int notificationId) { notificationBase->CancelNotification(notificationId); }
    // All that are scheduled; those that are shown already stay.
    void ClearAllShowingNotification() { notificationBase->ClearAllShowingNotification(); }
    void SetActiveLog(bool isLog) { notificationBase->SetActiveLog(isLog); }
    std::string CheckFirstTimeAppLaunch() { return notificationBase->CheckFirstTimeAppLaunch(); }
    void CheckFirstTimeComeFrom();

private:
    static void StoreToDB(const CorNotificationData& record);

    std::unique_ptr<NotificationBase> notificationBase = std::make_unique<NotificationForAndroid>();
};

class CorvellePushAction : public app::push::SingletonMono<CorvellePushAction> {
public:
    static inline Static<Event<std::string>> OpenFromPushCallBack;

    void CheckFirstTimeAppLauchFrom();
    void OnOpenFromNotification(const std::string& jsonData);

    static void Describe(TypeBuilder<CorvellePushAction>& t) { t.Base<SingletonMono>(); }
};

}  // namespace social
