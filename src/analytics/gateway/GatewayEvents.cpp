/*
 * Builds the gateway's records and hands them on. Song and video calls turn their arguments into
 * ep_ fields through LogGroups, while session and login calls go through LogOfSession, which adds
 * session and identity. Both end in Forward, which adds the common fields and gives the record to
 * the IFirebaseAnalytics service, if enabled and listed, and then to the gateway. EGHelper goes
 * its own way and reaches the gateway alone. Pauses are kept in Settings, so a later run can log
 * the close of an earlier one.
 */
#include "analytics/gateway/GatewayEvents.h"

#include "analytics/gateway/EventGateway.h"
#include "app/sdk/ICorPassport.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/data/Settings.h"
#include "engine/device/Attribution.h"

namespace analytics {

namespace {

using Record = app::IAnalytics::Parameters;

constexpr auto PauseTimeKey = "cor_pause_ms";  // microseconds, in spite of its name
constexpr auto PausedSessionKey = "cor_last_session_id";
constexpr auto FirstOpenKey = "FIRST_OPEN_KEY";

Static<std::string> _sessionId;

// Copies the groups in turn, so on an equal key the value of the later group stands.
Record Joined(std::initializer_list<Record> groups) {
    Record all;
    for (const auto& group : groups)
        for (const auto& [key, value] : group) all.Set(key, value);
    return all;
}

Record FieldsOf(const app::gateway::Song& song) {
    return {{"ep_song_lyk_id", song.songLykId},
            {"ep_song_name", song.songName},
            {"ep_song_mode", song.songMode},
            {"ep_song_order", song.songOrder},
            {"ep_song_unlock_type", song.songUnlockType},
            {"ep_song_play_type", song.songPlayType},
            {"ep_connection", song.connection}};
}

Record FieldsOf(const app::gateway::Place& place) {
    return {{"ep_location", place.location}, {"ep_accumulated_count", place.accumulatedCount}};
}

Record FieldsOf(const app::gateway::Result& result) {
    return {{"ep_song_progress", result.songProgress},          {"ep_song_score", result.songScore},
            {"ep_song_playtime", result.songPlayTime},          {"ep_song_last_note", result.songLastNote},
            {"ep_song_playtime_midi", result.songPlayTimeMIDI}, {"ep_currency_earned", result.currencyEarned}};
}

Record FieldsOf(const app::gateway::Video& video) {
    return {{"ep_connection", video.connection},
            {"ep_location", video.location},
            {"ep_accumulated_count", video.accumulatedCount},
            {"ep_song_lyk_id", video.songLykId},
            {"ep_song_name", video.songName},
            {"ep_song_unlock_type", video.songUnlockType},
            {"ep_reward", video.reward}};
}

// Lets LogGroups take loose fields beside the typed groups, as LogSongEnd does with its play time.
Record FieldsOf(const Record& fields) { return fields; }

// Made anew for each event: the date follows the local clock, the timestamp is UTC microseconds as
// a text, and the id is a fresh GUID.
Record CommonFields(const std::string& name) {
    return {{"event_name", name},
            {"event_date", EventGateway::ChangeDateFormat(DateTime::Now())},
            {"event_timestamp", EventGateway::GetMicrosecond()},
            {"ep_cor_device_id", Settings::GetText("cor_device_id")},
            {"ep_cor_id", Settings::GetText("COR_ID_GENERATE_MAPPING")},
            {"ep_event_id", Random::Guid()}};
}

// The keys are present in any case, with an empty Value where the passport service, the location
// or the instance id is missing, so a record has these 11 fields whatever is known.
Record IdentityFields() {
    using Passport = app::ICorPassport;
    const auto passport = app::CorSDK::GetService<Passport>();
    const auto ask = [&](std::string (Passport::*fact)() const) {
        return passport ? Value((passport.Get()->*fact)()) : Value();
    };
    const auto location = passport ? passport->LOCATION() : std::nullopt;
    const auto& instanceId = *EventGateway::FirebaseAppInstanceId;
    return {{"ep_idfv", ask(&Passport::IDFV)},
            {"ep_idfa", ask(&Passport::IDFA)},
            {"ep_android_id", ask(&Passport::ANDROID_ID)},
            {"ep_gaid", ask(&Passport::GAID)},
            {"ep_appsflyer_id", Attribution::Current().InstallId()},
            {"ep_firebase_instance_id", instanceId ? Value(*instanceId) : Value()},
            {"ep_firebase_app_id", EventGateway::AnalyticsAppId()},
            {"ep_ip_address", ask(&Passport::IPADDRESS)},
            {"ep_country", ask(&Passport::COUNTRY)},
            {"ep_lat", location ? Value(location->lat) : Value()},
            {"ep_lon", location ? Value(location->lon) : Value()}};
}

// Without a gateway the event is dropped. The order own, common, behind sets the order of the
// fields, and as Joined lets later groups win, a custom parameter also replaces a common field of
// the same key.
void Forward(const std::string& name, const Record& own, const Record& behind) {
    const auto gateway = *EventGateway::Instance;
    if (!gateway) return;
    const auto record = Joined({own, CommonFields(name), behind});
    if (gateway->configuration->EnableFirebaseEvent)
        if (const auto adapter = app::CorSDK::GetService<app::IFirebaseAnalytics>()) adapter->LogEvent(name, record);
    gateway->LogEvent(name, record);
}

// Turns each group into fields through the FieldsOf overload of its type, in the order of the
// arguments. A song and a place give 7 + 2 = 9 own fields before the 6 common ones; custom comes
// last, with its keys as given.
template <class... Groups>
void LogGroups(const std::string& name, const Record& custom, const Groups&... groups) {
    Forward(name, Joined({FieldsOf(groups)...}), custom);
}

// The id is the moment of the first request in whole seconds since 1970, and is then kept:
// 1767241800250 ms gives 1767241800.
const std::string& SessionId() {
    if (_sessionId->empty()) _sessionId = ToText(DateTime::UtcNow().UnixMs() / 1000);
    return *_sessionId;
}

// Default arguments are evaluated at each call, so an event gets the current session and time
// unless the caller passes stored ones, as LogAppClose does.
void LogOfSession(const std::string& name, const Record& custom, const std::string& session = SessionId(),
                  std::int64_t micros = EventGateway::Microseconds()) {
    Forward(name, {{"ep_session_id", session}, {"ep_timestamp_micros", micros}}, Joined({IdentityFields(), custom}));
}

}  // namespace

// ---- songs

void EngagementEvents::LogSongStart(Song song, Place place, Custom custom) {
    LogGroups("song_start", custom, song, place);
}
void EngagementEvents::LogSongEnd(Song song, Place place, int songPlayTime, Custom custom) {
    LogGroups("song_end", custom, song, place, Record{{"ep_song_playtime", songPlayTime}});
}
void EngagementEvents::LogSongResult(Song song, Place place, Result result, Custom custom) {
    LogGroups("song_result", custom, song, place, result);
}
void EngagementEvents::LogSongFailed(Song song, Place place, Result result, const std::string& obstacleType,
                                     const std::string& ableToRevive, Custom custom) {
    LogGroups("song_fail", custom, song, place, result,
              Record{{"ep_obstacle_type", obstacleType}, {"ep_able_to_revive", ableToRevive}});
}
void EngagementEvents::LogSongRevive(Song song, Custom custom) { LogGroups("song_revive", custom, song); }
void EngagementEvents::LogSongReviveImpression(Song song, Custom custom) {
    LogGroups("song_revive_impression", custom, song);
}
void EngagementEvents::LogSongImpression(Song song, Place place, Custom custom) {
    LogGroups("song_impression", custom, song, place);
}
void EngagementEvents::LogSongClick(Song song, Place place, Custom custom) {
    LogGroups("song_click", custom, song, place);
}
void EngagementEvents::LogSongAP(Song song, Place place, Custom custom) { LogGroups("song_ap", custom, song, place); }
void EngagementEvents::LogSongUnlock(Song song, Place place, Custom custom) {
    LogGroups("song_unlock", custom, song, place);
}
void EngagementEvents::LogMeStart(Song song, Place place, Custom custom) { LogGroups("me_start", custom, song, place); }
void EngagementEvents::LogMeResult(Song song, Place place, Result result, Custom custom) {
    LogGroups("me_result", custom, song, place, result);
}

// ---- rewarded videos

void AdsEvents::LogVideoAdsShowReady(Video video, Custom custom) { LogGroups("videoads_show_ready", custom, video); }
void AdsEvents::LogVideoAdsShowNotReady(Video video, Custom custom) {
    LogGroups("videoads_show_notready", custom, video);
}
void AdsEvents::LogVideoAdsShow(Video video, Custom custom) { LogGroups("videoads_show", custom, video); }
void AdsEvents::LogVideoAdsShowFailed(Video video, Custom custom) { LogGroups("videoads_show_failed", custom, video); }
void AdsEvents::LogVideoAdsFinish(Video video, Custom custom) { LogGroups("videoads_finish", custom, video); }
void AdsEvents::LogVideoAdsClick(Video video, Custom custom) { LogGroups("videoads_click", custom, video); }

// ---- sessions and logins

void CorPassportEvents::LogFirstTimeOpen(Custom custom) {
    if (Settings::Has(FirstOpenKey)) return;
    LogOfSession("first_time_open", custom);
    Settings::SetText(FirstOpenKey, "FIRST_OPEN");
}

void CorPassportEvents::LogAppOpen(Custom custom) { LogOfSession("app_open", custom); }

// Logs the close of an earlier session after the fact: PauseApp stored its id and time, and a
// stored id that differs from the current one means that session is over. ep_timestamp_micros then
// tells the pause, while event_timestamp tells the moment of logging.
void CorPassportEvents::LogAppClose(Custom custom) {
    const auto session = Settings::GetText(PausedSessionKey);
    if (session == SessionId()) return;
    // Without a readable pause time, as before the first pause, nothing is logged.
    if (const auto paused = ParseLong(Settings::GetText(PauseTimeKey)))
        LogOfSession("app_close", custom, session, *paused);
}

void CorPassportEvents::LogLoginSocial(Custom custom) { LogOfSession("login_social", custom); }
void CorPassportEvents::LogLogoutSocial(Custom custom) { LogOfSession("logout_social", custom); }

// May run many times in a session; each pause overwrites the one before, so the final one counts
// as the close.
void CorPassportEvents::PauseApp() {
    Settings::SetText(PauseTimeKey, EventGateway::GetMicrosecond());
    Settings::SetText(PausedSessionKey, SessionId());
}

// ---- any other

void EGHelper::LogEvent(const std::string& eventName, const Record& param) {
    auto record = CommonFields(eventName);
    for (const auto& [key, value] : param)
        if (!record.Has("ep_" + key)) record.Set("ep_" + key, value);
    if (const auto gateway = app::CorSDK::GetService<app::IEventGateway>()) gateway->LogEvent(eventName, record);
}

}  // namespace analytics
