/*
 * Keeps the schedule as a JSON list in memory and writes the whole list to a file after a change.
 * Scheduling and cancelling both go through Forget and then Store, and Together holds Store back
 * for a group of changes. Taps come the other way, from LaunchFile through OpeningData to the
 * event.
 */
#include "engine/device/LocalNotifications.h"

#include "engine/base/Guard.h"
#include "engine/data/Files.h"
#include "engine/device/LaunchFile.h"

namespace engine {

std::shared_ptr<LocalNotifications> LocalNotifications::MakeStandIn() {
    return std::make_shared<LocalNotificationsStandIn>();
}

void LocalNotificationsStandIn::Schedule(const LocalNotification& notification) {
    // Without this, scheduling id 5 twice would leave two entries with id 5.
    Forget(notification.id);
    scheduled.Add(Json::Object({{"id", notification.id},
                                {"channel", notification.channel},
                                {"title", notification.title},
                                {"text", notification.text},
                                {"fireTime", ToText(notification.fireTime, "s")},
                                {"repeatSeconds", notification.repeatInterval.TotalSeconds()},
                                {"data", notification.data}}));
    Store();
}

void LocalNotificationsStandIn::Cancel(int id) {
    Forget(id);
    Store();
}

void LocalNotificationsStandIn::CancelAllScheduled() {
    // The exchange empties the list and gives the old one, so nothing is written if it was empty
    // already.
    if (std::exchange(scheduled, Json::List()).Size() > 0) Store();
}

void LocalNotificationsStandIn::Together(const std::function<void()>& changes) {
    const bool wasHeld = std::exchange(isHeld, true);
    Guarded(changes);
    // Restoring the old value, not false, lets calls nest: an inner Together stays held, and the
    // outermost one writes once.
    isHeld = wasHeld;
    Store();
}

void LocalNotificationsStandIn::Forget(int id) {
    std::erase_if(scheduled.EditItems(), [id](const Json& one) { return one["id"].Int() == id; });
}

void LocalNotificationsStandIn::Store() {
    if (!isHeld) Files::Write(Files::Persistent("platform/notifications.json"), scheduled.WriteIndented());
}

std::string LocalNotificationsStandIn::OpeningData() {
    const auto data = LaunchFile::Take("notification");
    return data.IsNull() ? "" : data.ToText();
}

void LocalNotificationsStandIn::Deliver() {
    if (const auto data = OpeningData(); !data.empty()) OnOpened.Raise(data);
}

}  // namespace engine
