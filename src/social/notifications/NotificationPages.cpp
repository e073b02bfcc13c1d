/*
 * Gives developers menu entries and two pages for trying out local notifications, pushes and
 * shortcuts. The test page tidies and checks a typed definition, keeps it in Settings and quits
 * the game, so that the next start picks it up. The other page builds one text from what is
 * scheduled now and what LocalPushRemoteConfig would add on leaving. Its buttons each write an
 * entry to LaunchFile and then draw that text again with a note on top.
 */
#include "social/notifications/NotificationPages.h"

#include "devtools/DeveloperEntry.h"
#include "engine/app/App.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/device/LaunchFile.h"
#include "engine/device/LocalNotifications.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "social/notifications/FirebaseMessageService.h"
#include "social/notifications/LocalPushRemoteConfig.h"
#include "social/notifications/NotificationsSettingHandler.h"

namespace social {

REGISTER_COMPONENT(TestLocalNotification);
REGISTER_COMPONENT(ScheduledNotificationsPage);

DEVELOPER_ENTRY("Notifications/Scheduled", From::Anywhere, [] { devtools::ShowPage("developer/scheduled"); });
DEVELOPER_ENTRY("Notifications/Test definition", From::Anywhere, [] {
    if (const auto page = devtools::ShowPage("developer/test_notification"))
        page->GetComponent<TestLocalNotification>()->Show();
});
DEVELOPER_ENTRY("Notifications/Send push token", From::Anywhere,
                [] { FirebaseMessageService::Instance()->SendTokenToServer(FirebaseMessageService::GetToken()); });
DEVELOPER_ENTRY("Notifications/Permission refused", From::Home, [] {
    auto& system = dynamic_cast<PermissionsStandIn&>(Permissions::Current());
    const auto before = std::exchange(system.answer, PermissionAnswer::Refused);
    NotificationsSettingHandler::CheckShowNotificationsSettingPopup();
    system.answer = before;
});

// ---- the test definition

void TestLocalNotification::Describe(TypeBuilder<TestLocalNotification>& t) {
    using T = TestLocalNotification;
    t.Base<Component>();
    t.Fields<&T::inputField, &T::message>();
    t.Operations<&T::Show, &T::Hide, &T::CopyConfigToClipboard, &T::ClearConfig, &T::RunTest>();
}

void TestLocalNotification::Show() {
    message->SetText("");
    const auto stored = Settings::GetText(LocalPushRemoteConfig::PREF_TEST_LOCAL_NOTI_CONFIG);
    // With nothing stored, whatever is already in the field stays.
    if (!stored.empty()) inputField->SetText(stored);
    Object()->SetActive(true);
}

void TestLocalNotification::CopyConfigToClipboard() { CopyToClipboard(inputField->Text()); }
void TestLocalNotification::ClearConfig() { inputField->Clear(); }

void TestLocalNotification::RunTest() {
    auto text = inputField->Text();
    // JSON accepts only straight quotes, so curly ones from keyboards or chat programs are turned
    // back before parsing: {“type”: 1} becomes {"type": 1}. Quotes inside the message texts change
    // as well.
    for (const auto& [typographic, plain] : {std::pair{"‘", "'"}, {"’", "'"}, {"“", "\""}, {"”", "\""}})
        text = Replace(text, typographic, plain);
    // An empty text skips the check, since it is the way to drop the stored definition. A faulty
    // one returns before anything is stored, so the earlier definition stays.
    if (std::string problem; !text.empty() && !CorNotificationData::FromJson(text, problem))
        return message->SetText("config syntax error");
    Settings::SetText(LocalPushRemoteConfig::PREF_TEST_LOCAL_NOTI_CONFIG, text);
    // Has to come before App::Quit, or the new definition might not outlive the process. An
    // emptied one is flushed too, but the game then goes on running.
    Settings::Flush();
    if (text.empty()) return;
    message->SetText("config ok");
    App::Quit();
}

// ---- what is scheduled

void ScheduledNotificationsPage::Describe(TypeBuilder<ScheduledNotificationsPage>& t) {
    using S = ScheduledNotificationsPage;
    t.Base<Component>();
    t.Field<&S::list>();
    t.Operations<&S::LaunchByNotification, &S::LaunchByPush, &S::LaunchByShortcut>();
}

void ScheduledNotificationsPage::Refresh(const std::string& news) {
    auto text = news + "Scheduled now:\n";
    if (const auto* standIn = dynamic_cast<LocalNotificationsStandIn*>(&LocalNotifications::Current()))
        for (const auto& one : standIn->Scheduled().Items())
            text += Format("{0}   {1}\n", one["fireTime"].Text(), one["title"].Text());
    text += "\nOn leaving:\n";
    // Copies whose time has passed are left out here. LaunchByNotification takes the first copy
    // without this test, so it may use one that the list does not show.
    for (const auto& copy : LocalPushRemoteConfig::Instance()->GetTargetedPushes())
        if (copy.fireTime > DateTime::Now())
            text += Format("{0}   {1}\n", ToText(copy.fireTime, "s"), copy.notification_id);
    list->SetText(text);
}

namespace {

constexpr const char* LaunchWritten = "Leave the window and come back, or start again.\n\n";
constexpr const char* SampleAction = R"({"type": "PlaySong", "param": {"songID": "2"}})";

}  // namespace

void ScheduledNotificationsPage::LaunchByNotification() {
    // Without a targeted push a made-up one is written, so the button has something to launch with
    // in either case.
    const auto copies = LocalPushRemoteConfig::Instance()->GetTargetedPushes();
    LaunchFile::Write("notification", copies.empty()
                                          ? Json::Object({{"notification_id", "sample"}, {"action_data", SampleAction}})
                                          : ToJson(copies.front()));
    Refresh(LaunchWritten);
}

void ScheduledNotificationsPage::LaunchByPush() {
    LaunchFile::Write("push", Json::Object({{"action_data", SampleAction}}));
    Refresh(LaunchWritten);
}

void ScheduledNotificationsPage::LaunchByShortcut() {
    LaunchFile::Write("shortcut", "get_free_songs");
    Refresh(LaunchWritten);
}

}  // namespace social
