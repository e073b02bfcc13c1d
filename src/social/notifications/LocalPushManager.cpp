/*
 * Takes in taps on local notifications and keeps a list of notifications made inside the game.
 * Data of the notification that opened the game comes through CorvellePushAction, later taps
 * through OnOpened, and both end in openFromPushCallBack, which hands the JSON to
 * NotificationDeepLink. Adding to the list schedules nothing: LocalPushRemoteConfig calls
 * ScheduleToPushList when the player leaves and empties the list when he is back. Init has to come
 * first, since it adds the handlers for both kinds of tap.
 */
#include "social/notifications/LocalPushManager.h"

#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Format.h"
#include "engine/device/LocalNotifications.h"
#include "social/notifications/NotificationDeepLink.h"
#include "social/notifications/NotificationManager.h"

namespace social {

using app::LogV2;

REGISTER_COMPONENT(LocalPushManager);

void LocalPushManager::Init() {
    // A second pass would add the handlers again, and one tap would then be handled twice.
    if (std::exchange(isInit, true)) return;
    // Has to be added before CheckFirstTimeComeFrom below, which raises this event at once; the
    // data that opened the game would otherwise find no listener here.
    CorvellePushAction::OpenFromPushCallBack->Add(this, &LocalPushManager::openFromPushCallBack);
    LocalNotifications::Current().OnOpened.Add(this, &LocalPushManager::NotificationClickOnBackground);
    const auto manager = NotificationManager::Instance();
    manager->InitialLocalNotification();
    manager->SetActiveLog(true);
    manager->CheckFirstTimeComeFrom();
}

void LocalPushManager::OnFocusApp(bool focused) {
    // Waits for Init, because until then this class has no handler on OnOpened to receive what is
    // delivered.
    if (focused && isInit) LocalNotifications::Current().Deliver();
}

void LocalPushManager::openFromPushCallBack(std::string json) {
    if (json.empty()) return;
    app::ActionSystemLogs::Log("receive action data from localpush: " + json);
    NotificationDeepLink::ProcessNotificationJsonData(json, app::ActionFrom::LOCAL_NOTIFICATION);
}

void LocalPushManager::NotificationClickOnBackground(std::string notification) {
    LogV2::Log("LocalNotifications NotificationClickOnBackground data: " + notification);
    openFromPushCallBack(std::move(notification));
}

// ---- the list

void LocalPushManager::AddToPushList(int id, std::string title, std::string content, DateTime timePush,
                                     std::string extra_info, std::string action_data) {
    // The id is not compared with those in the list, so the caller chooses whether two records may
    // share one.
    auto& record = toPushList.emplace_back(id, timePush, std::move(title), std::move(content), std::move(extra_info));
    record.app_icon = APP_ICON_URL;
    record.url_image_logo = DEFAULT_IMAGE_URL;
    record.layout_small = PUSH_LAYOUT_SMALL;
    record.sound = PUSH_SOUND;
    record.is_vibrate = true;
    record.action_data = std::move(action_data);
}

void LocalPushManager::RemoveFromPushList(int id) {
    // Takes out the first record with this id only; an id that is not in the list changes nothing.
    const auto first = std::ranges::find(toPushList, id, &CorNotificationData::id);
    if (first != toPushList.end()) toPushList.erase(first);
}

bool LocalPushManager::EnableLocalPush() {
    const auto holder = config::ConfigManager::Instance();
    // As long as the config is not there, local push counts as switched off.
    return holder && holder->configs && holder->configs->ENABLE_LOCALPUSH;
}

void LocalPushManager::Schedule(const CorNotificationData& record) {
    // The switch governs only what passes through this class. LocalPushRemoteConfig gives its
    // copies to NotificationManager directly, so they are scheduled even when it is off.
    if (EnableLocalPush()) NotificationManager::Instance()->RegisterNotification(record);
}

void LocalPushManager::Unschedule(int id) {
    if (EnableLocalPush()) NotificationManager::Instance()->CancelNotification(id);
}

void LocalPushManager::UnscheduleAllNotifications() {
    if (EnableLocalPush()) NotificationManager::Instance()->ClearAllShowingNotification();
}

void LocalPushManager::ScheduleToPushList() const {
    for (const auto& record : toPushList) Schedule(record);
}

void LocalPushManager::UnscheduleToPushList() const {
    for (const auto& record : toPushList) Unschedule(record.id);
}

// ---- the developers' tests

namespace {

// Stays clear of the ids of the remote config copies, which run from -2 downwards.
constexpr int TestPushId = -1;

std::string SampleData(const char* key, const std::string& value) {
    return ", data: " +
           Json::Object({{"type", 1}, {key, value}, {"title", "This is title"}, {"content", "This is content"}})
               .Write();
}

}  // namespace

void LocalPushManager::AddTestPush(std::string content, std::string extraInfo, std::string action,
                                   const std::string& logged) {
    // The player has to leave within this minute, as the list is scheduled only then and past
    // times are skipped. Added at 12:00:00, it is due at 12:01:00: leaving at 12:00:30 schedules
    // it, leaving at 12:01:10 does not.
    const auto time = DateTime::Now().AddMinutes(1);
    Unschedule(TestPushId);
    AddToPushList(TestPushId, "Tessaro 3", std::move(content), time, std::move(extraInfo), std::move(action));
    LogV2::Log("-----> Added local push: " + ToText(time) + logged);
}

void LocalPushManager::GMPush(int minutes) {
    if (!EnableLocalPush()) return;
    Unschedule(TestPushId);
    AddToPushList(TestPushId, "Tessaro3", "demo notify", DateTime::Now().AddMinutes(minutes), "", "");
    LogV2::Log(Format("tat game roi doi {0} phut nha may che", minutes));
}

void LocalPushManager::GMPushSong(int songId) {
    AddTestPush("Test noti with song: " + ToText(songId), ToText(songId), "");
}

void LocalPushManager::GMPushExtraInfo(const std::string& extraInfo) {
    AddTestPush("Test noti: " + extraInfo, extraInfo, "", SampleData("extra_info", extraInfo));
}

void LocalPushManager::GMPushAction(const std::string& action) {
    AddTestPush("Test noti: " + action, "", action, SampleData("action_data", action));
}

void LocalPushManager::GMPushScreen(const std::string& screenName) {
    AddTestPush("Test noti open screen: " + screenName, "screen:" + screenName, "");
}

void LocalPushManager::GMPushRelmo(int id, DateTime time, const std::string& action) {
    // The caller picks the id here; one of -2 or below could meet that of a remote config copy,
    // and the two would replace or cancel each other.
    Unschedule(id);
    AddToPushList(id, "Relmo " + ToText(id), "Relmo " + ToText(time), time, "", action);
    LogV2::LogError("-----> Added GMPushRelmo: " + ToText(time));
}

}  // namespace social
