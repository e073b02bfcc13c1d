/*
 * Turns notification definitions into dated copies for the time the player is away. Initialize
 * fills localPushDataList, one definition for each text that ParseConfigToList can read. On a
 * pause or a quit, the definitions that are ready are spread over their fire times, each copy gets
 * an id of its own, and NotificationManager schedules them together with the developers' test
 * list. On focus all of it is cancelled and the numbering starts again.
 */
#include "social/notifications/LocalPushRemoteConfig.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/store/SQLiteService.h"
#include "app/LogV2.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/Settings.h"
#include "engine/device/LocalNotifications.h"
#include "events/news/CSConfigDownloader.h"
#include "social/notifications/FireTimes.h"
#include "social/notifications/LocalPushManager.h"
#include "social/notifications/NotificationManager.h"

namespace social {

REGISTER_COMPONENT(LocalPushRemoteConfig);

namespace {

// The id -1 belongs to the test pushes of LocalPushManager, so the copies begin one below it.
constexpr int FirstCopyId = -2;

}  // namespace

// ---- the definitions

void LocalPushRemoteConfig::Initialize() {
    // A stored test definition ends the method here, so nothing is downloaded beside it.
    if (auto test = Settings::GetText(PREF_TEST_LOCAL_NOTI_CONFIG); !test.empty())
        return ParseConfigToList(std::move(test));
    events::CSConfigDownloader::DownloadConfig(GetConfigs(), {this, &LocalPushRemoteConfig::ParseConfigToList});
}

bool LocalPushRemoteConfig::isInTestMode() { return Settings::GetInt(PREF_TEST_LOCAL_NOTIFICATION) == 1; }

std::vector<std::string> LocalPushRemoteConfig::GetConfigs() {
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    // Without the remote values there are no addresses, and so no definitions.
    if (!remote) return {};
    return isInTestMode() ? remote->LOCAL_NOTI_Test : remote->LOCAL_NOTI;
}

void LocalPushRemoteConfig::ParseConfigToList(std::string text) {
    std::string problem;
    const auto definition = CorNotificationData::FromJson(text, problem);
    // A text that cannot be read is logged and left out; the definitions already in the list stay.
    if (!definition) return app::LogV2::LogError("[LocalPushRemoteConfig] ParseConfigToList error: " + problem);
    // The list only grows, so running Initialize twice would schedule each definition twice.
    localPushDataList.push_back(*definition);
    app::LogV2::Log("[LocalPushRemoteConfig] Added notification notification_id: " + definition->notification_id);
}

// ---- leaving and returning

void LocalPushRemoteConfig::OnPauseApp(bool paused) {
    if (!paused) return;
    LocalNotifications::Current().Together([this] {
        // Cancelling comes first: the ids start again at -2, and anything scheduled before this
        // line would be cancelled with the rest. It also lets a quit that follows a pause replace
        // the earlier copies instead of doubling them.
        UnscheduleAll();
        ResetCloneNotificationId();
        LocalPushManager::Instance()->ScheduleToPushList();
        matchedPushes = GetTargetedPushes();
        Schedule(matchedPushes);
    });
}

void LocalPushRemoteConfig::OnFocusApp(bool focused) {
    if (!focused) return;
    // OnCreate comes through here too, which removes what an earlier run left scheduled.
    UnscheduleAll();
    ResetCloneNotificationId();
    LocalPushManager::Instance()->RemoveAllFromPushList();
}

void LocalPushRemoteConfig::Schedule(const Records& copies) {
    for (const auto& copy : copies) NotificationManager::Instance()->RegisterNotification(copy);
}

void LocalPushRemoteConfig::Unschedule(const Records& copies) {
    for (const auto& copy : copies) NotificationManager::Instance()->CancelNotification(copy.id);
}

void LocalPushRemoteConfig::UnscheduleAll() { NotificationManager::Instance()->ClearAllShowingNotification(); }

// ---- what is due

LocalPushRemoteConfig::Records LocalPushRemoteConfig::GetTargetedPushes() const {
    Records copies;
    for (const auto& definition : localPushDataList)
        if (IsReadyToSchedule(definition)) std::ranges::move(GetFireTimesFromData(definition), back_inserter(copies));
    return copies;
}

bool LocalPushRemoteConfig::IsReadyToSchedule(const CorNotificationData& definition) {
    // The order matters for the work done: the database queries of the last test run only for
    // definitions that have passed the other two.
    return IsPassedTutorial(definition) && IsMatchedTimeToShow(definition) && IsMatchedConditionToShow(definition);
}

bool LocalPushRemoteConfig::IsPassedTutorial(const CorNotificationData& definition) {
    const auto count = [](const char* event) { return analytics::AnalyticsHelper::GetAccumulatedCount(event, 1); };
    // Both limits are exclusive: 4 counted song results are enough and 3 are not; for the discover
    // button it takes 2.
    return !definition.requirePassTutorial || count("song_result") > 3 ||
           count("event_tutorial_discover_button_shown") > 1;
}

bool LocalPushRemoteConfig::IsMatchedTimeToShow(const CorNotificationData& definition) {
    const auto end = definition.endTime();
    // An end time that was not set means that the definition never runs out.
    if (end == DateTime()) return true;
    // The end is a clock reading, either on the player's own clock or in the zone it was written
    // in. With an end of 20:00 at +7 and a device at +9 showing 21:00, the first way is over,
    // while the second reads 19:00 and is still ready.
    return (definition.isRecipientTimeZone ? DateTime::Now() : DateTime::Now().ToOffset(end.UtcOffset())) < end;
}

bool LocalPushRemoteConfig::IsMatchedConditionToShow(const CorNotificationData& definition) {
    const auto gives = [](const std::string& query, int value) {
        return query.empty() || analytics::SQLiteService::ExecuteQuery(query).GetIntValueInRow(0, 0) == value;
    };
    // An empty query holds. Otherwise the first cell of the result has to be 1 for conditionBegin
    // and 0 for conditionEnd, so the definition is ready once the one has come true and as long as
    // the other has not.
    return gives(definition.conditionBegin, 1) && gives(definition.conditionEnd, 0);
}

LocalPushRemoteConfig::Records LocalPushRemoteConfig::GetFireTimesFromData(const CorNotificationData& definition) {
    Records copies;
    // Each fire time becomes a copy with its own id, so that they don't replace one another: three
    // times after a reset get -2, -3 and -4.
    for (const auto time : FireTimes(definition, DateTime::Now()))
        copies.emplace_back(GetCloneNotificationId(), time, definition);
    return copies;
}

// The settings are written when the game has been hidden or has quit: not for each of many copies.
int LocalPushRemoteConfig::GetCloneNotificationId() {
    const int id = Settings::GetInt(PREF_CLONE_NOTIFICATION_ID, FirstCopyId);
    // Stores the id for the next copy: the first call returns -2 and leaves -3.
    Settings::SetInt(PREF_CLONE_NOTIFICATION_ID, id - 1);
    return id;
}

void LocalPushRemoteConfig::ResetCloneNotificationId() {
    // Leaving and returning both reset, so the write to storage is spared when no copy has been
    // numbered since the last time.
    if (Settings::GetInt(PREF_CLONE_NOTIFICATION_ID, FirstCopyId) == FirstCopyId) return;
    Settings::SetInt(PREF_CLONE_NOTIFICATION_ID, FirstCopyId);
    Settings::Flush();
}

}  // namespace social
