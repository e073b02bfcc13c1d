// The server's clock: its last answer and the time that has passed since, which no change of the device's clock moves.
#include "config/ConfigManager.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Time.h"
#include "engine/data/Record.h"
#include "engine/data/Settings.h"
#include "engine/device/CloudFunctions.h"
#include "player/profile/PlayerDataService.h"
#include "player/session/GlobalService.h"

namespace player {

using config::ConfigManager;

// ---- fed

void GlobalService::SyncTimeServerProcess(Callback<bool> callback) { AskServerTime(std::move(callback)); }

// The callback hears false when the call brings an error and true for any other answer. True
// therefore means that the server replied, not that the clock was set: an answer that cannot be
// read, or whose result_code is not 1, leaves the clock as it was.
Task<> GlobalService::AskServerTime(Callback<bool> callback) {
    const auto answer = co_await CloudFunctions::Current().Call("GetTimeServer", Json::Object()).With(LifeToken());
    if (!answer.error.empty()) {
        callback(false);
        co_return;
    }
    SyncTimeResult result;
    if (ReadRecord(answer.result, result) && result.result_code == 1) SaveCurrentTimeServer(result.server_time);
    lastAutoSyncTime = Time::Real();
    callback(true);
}

void GlobalService::AutoSyncTime() {
    if (!isInitial || Time::Real() - lastAutoSyncTime <= ConfigManager::Instance()->configs->COFF_UPDATE_TIME_SERVER)
        return;
    // Stamped before the request, so calls made while the answer is pending send no second one,
    // and a failed request waits a full interval before the next try.
    lastAutoSyncTime = Time::Real();
    SyncTimeServerProcess();
}

// Pausing restarts the interval, so coming back asks the server only if more than
// COFF_UPDATE_TIME_SERVER has passed since the pause.
void GlobalService::OnPauseApp(bool paused) {
    if (paused)
        lastAutoSyncTime = Time::Real();
    else
        AutoSyncTime();
}

void GlobalService::SaveCurrentTimeServer(int64_t milliseconds) {
    // Zero stands for a time missing from the answer, so callers may pass server_time on
    // unchecked.
    if (milliseconds < 1 || milliseconds > DateTime::Latest().As(DateTime::Kind::Utc).UnixMs()) return;
    serverTime = UnixTimeToDateTime(milliseconds);
    // SinceSync counts from here, so this must change together with serverTime and utcTime.
    realTimeSinceSync = Time::Real();
    isGetTimeServer = true;
    const auto service = PlayerDataService::Instance();
    service->SetCurrentGameTimeSyncData(serverTime.Ticks());
    service->GetPlayerData()->NeedSaveOnly();
    OnUpdateTimeServer.Raise();
}

// A device's distance from UTC is found out once, west of it each time.
DateTime GlobalService::UnixTimeToDateTime(int64_t milliseconds) {
    constexpr auto key = "time_zone";
    // Cut to whole seconds: 1500999 becomes 1500000.
    utcTime = DateTime::FromUnixMs(milliseconds / 1000 * 1000);
    int offset = Settings::GetInt(key, -1);
    if (offset < 0) {
        offset = int(DateTime::Now().UtcOffset().TotalSeconds());
        Settings::SetInt(key, offset);
    }
    return utcTime.AddSeconds(offset).As(DateTime::Kind::Local);
}

// ---- asked

Span GlobalService::SinceSync() const { return Span::Seconds(Time::Real() - realTimeSinceSync); }

DateTime GlobalService::GetCurrentTimeServer() {
    if (!isGetTimeServer || Settings::GetInt("gm_tool_set_localtime") == 1) return DateTime::Now();
    // The developers' shift counts here and in GetCurrentUSATimeServer, but not in
    // GetCurrentUTCTime.
    return serverTime + SinceSync() + Span::Seconds(double(secondCheatAdd));
}

DateTime GlobalService::GetCurrentTime() {
    return ConfigManager::Instance()->configs->IS_SERVER_TIME ? GetCurrentTimeServer() : DateTime::Now();
}

DateTime GlobalService::GetCurrentUTCTime() {
    return isGetTimeServer && utcTime.Year() > 1970 ? utcTime + SinceSync() : DateTime::UtcNow();
}

DateTime GlobalService::GetCurrentServerTimeWithTimeZone() {
    // Uses the offset the device has now, not the one kept under "time_zone".
    return (GetCurrentUTCTime() + DateTime::Now().UtcOffset()).As(DateTime::Kind::Local);
}

// Five hours behind UTC. Until the server has told its time it is 1970, so that nothing dated by it has begun.
DateTime GlobalService::GetCurrentUSATimeServer() {
    if (!isGetTimeServer || utcTime.Year() <= 1970) return DateTime(1970, 1, 1);
    // The five hours are fixed, with no summer time: 03:00 UTC is 22:00 of the day before.
    return utcTime + SinceSync() + Span::Seconds(double(secondCheatAdd)) - Span::Hours(5);
}

void GlobalService::RoutineSaveCurrentTime() {
    PlayerDataService::Instance()->SetCurrentGameTimeSyncData(GetCurrentTimeServer().Ticks());
}

}  // namespace player
