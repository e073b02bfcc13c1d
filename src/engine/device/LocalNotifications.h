// Notifications that the system shows at a time of the device's clock, also while the game is not running.
#pragma once
#include <functional>

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/device/PlatformService.h"

namespace engine {

struct NotificationChannel {
    enum class Importance { None = 0, Low = 2, Default = 3, High = 4 };
    std::string id, name, description;
    Importance importance = Importance::Default;
    std::string sound;
};

struct LocalNotification {
    int id = 0;  // one with the same id is replaced
    std::string channel, title, text;
    std::string data;  // handed back when it is tapped
    DateTime fireTime;
    Span repeatInterval;  // zero: once
};

class LocalNotifications : public PlatformService<LocalNotifications> {
public:
    virtual void RegisterChannel(const NotificationChannel& channel) = 0;
    virtual void Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(int id) = 0;
    virtual void CancelAllScheduled() = 0;
    // For many changes in a row, which a system may then store at once.
    virtual void Together(const std::function<void()>& changes) { changes(); }

    // Of the notification whose tap has started the game, else "".
    virtual std::string OpeningData() = 0;
    // When the game is in front again: raises OnOpened if a tap has brought it there.
    virtual void Deliver() = 0;
    Event<std::string> OnOpened;

    static std::shared_ptr<LocalNotifications> MakeStandIn();
};

// Shows nothing. What is scheduled stands in "platform/notifications.json" of the save folder; taps come by LaunchFile.
class LocalNotificationsStandIn : public LocalNotifications, public StandIn {
public:
    void RegisterChannel(const NotificationChannel& channel) override { Note("RegisterChannel " + channel.id); }
    void Schedule(const LocalNotification& notification) override;
    void Cancel(int id) override;
    void CancelAllScheduled() override;
    void Together(const std::function<void()>& changes) override;
    std::string OpeningData() override;
    void Deliver() override;

    const Json& Scheduled() const { return scheduled; }

private:
    void Forget(int id);
    void Store();

    Json scheduled = Data("notifications");
    bool isHeld = false;
};

}  // namespace engine
