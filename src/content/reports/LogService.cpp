/*
 * Gathers what the content client has to report into analytics events. Most senders fill a record
 * and pass it to Send, which writes it as Json; the session senders go through SendOfSession,
 * which adds one parameter named after the event. Both ways meet in Log, which merges in the
 * descriptions, turns the members into parameters with ParameterOf and hands over what is left.
 * Log and SetFireBaseProperty_UserCorId both obey the enabling flag, so callers need not ask for
 * it.
 */
#include "content/reports/LogService.h"

#include "content/client/Descriptions.h"
#include "content/client/LykDebug.h"
#include "content/reports/Session.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"
#include "engine/device/Analytics.h"

namespace content {

namespace {

// Breaking these limits has different results: a name that is too long is logged but kept, a text
// that is too long costs the event that parameter, and too many parameters bring a warning. Names
// are measured in bytes, texts in UTF-16 units.
constexpr size_t longestEventName = 40, mostEventParameters = 25;
constexpr int longestEventText = 100;

void CheckNameLength(std::string_view what, const std::string& name) {
    if (name.size() > longestEventName)
        LykDebug::Error(Format("{0} is longer than the limit of {1} characters: {2}, length: {3}", what,
                               longestEventName, name, name.size()));
}

// Ends at a name that the event has already.
void AddDescriptions(Json& parameters) {
    for (const auto& description : {ToJson(SDKInfo()), ToJson(DeviceInfo()), ToJson(ApplicationInfo())})
        for (const auto& [name, value] : description.Members()) {
            // Leaves both loops, so the descriptions after the clash are missing too, while those
            // set before it stay. An event with its own device_name gets device_model but no
            // app_version.
            if (parameters.Has(name)) return LykDebug::Error("The event has a parameter of its own named " + name);
            parameters.Set(name, value);
        }
}

std::optional<AnalyticsParameter> ParameterOf(const std::string& name, const Json& value) {
    if (name.empty() || value.IsNull()) {
        LykDebug::Error(name.empty() ? "Event param is empty" : "Event value is null");
        return {};
    }
    CheckNameLength("Event param", name);
    // Whole numbers are asked for first, so 90 stays an integer and 0.5 falls to the next line.
    if (value.GetKind() == Json::Kind::Whole) return AnalyticsParameter{name, value.Whole()};
    if (value.IsNumber()) return AnalyticsParameter{name, value.Number()};
    auto text = value.IsBool() ? ToText(value.Bool()) : value.ToText();
    const int length = Utf16Length(text);
    if (length > longestEventText)
        LykDebug::Warning(
            Format("Event value is longer than the limit of {0} characters, key: {1}, value: {2}, length: {3}",
                   longestEventText, name, text, length));
    // A text of 100 units passes and one of 101 is dropped, after the warning above. An empty text
    // is dropped without a message.
    if (length == 0 || length > longestEventText) return {};
    return AnalyticsParameter{name, std::move(text)};
}

void ListParameters(const std::vector<AnalyticsParameter>& parameters) {
    // Saves building the text when nobody would read it. The warning about the count is therefore
    // given in debuggable runs alone.
    if (!LykDebug::IsDebuggable()) return;
    auto text = Format("Event params: {0}\n", parameters.size()) + "{\n";
    for (const auto& [name, value] : parameters)
        text += "    " + name + " = " + std::visit([](const auto& any) { return Format("{0}", any); }, value) + ",\n";
    LykDebug::Log(text + "}");
    LykDebug::WarningIf(parameters.size() > mostEventParameters,
                        Format("More than the limit of {0} event params: {1}", mostEventParameters, parameters.size()));
}

}  // namespace

void LogService::Log(Text eventName, Json parameters) const {
    LykDebug::Log("Send analytics log, event name : " + eventName);
    CheckNameLength("Event name", eventName);
    // Stands before the test of the flag, so a clash of names is logged even with analytics off.
    // It must also precede the loop, which puts the descriptions through the same limits as the
    // event's own parameters.
    AddDescriptions(parameters);
    if (!_enableFirebaseAnalytics) return;
    AnalyticsEvent event{eventName, {}};
    // A record's event_name is among these members too, so lyk_song_result is both the name of its
    // event and a parameter of it.
    for (const auto& [name, value] : parameters.Members())
        if (auto parameter = ParameterOf(name, value)) event.parameters.push_back(std::move(*parameter));
    ListParameters(event.parameters);
    Analytics::Current().LogEvent(std::move(event));
}

// Record needs an event_name and a form that ToJson can write. Fields without a value are left
// out, since ParameterOf would log a null as an error: the start of a song has no playtime, for
// instance. The body stands in this source file, so it can be instantiated here alone.
template <class Record>
void LogService::Send(const Record& record) const {
    Log(record.event_name, ToJson(record, {.leaveOutNone = true}));
}

void LogService::SetFireBaseProperty_UserCorId(Text userId) const {
    if (!_enableFirebaseAnalytics) return LykDebug::Warning("Analytics are off, so the user's id is not set");
    Analytics::Current().SetUserProperty("cor_id", userId);
}

// ---- calls

void LogService::SendEvent_Init(const DataRequest_Init& record) const { Send(record); }

// The event's name is not given, so the record's own default serves. GetSearchSong passes
// found.total as resultCount and the number of songs that came as resultPerPage.
void LogService::SendEvent_Search(Text endPointPath, Text endPointHostName, Text searchToken, int resultCount,
                                  int resultPerPage, bool resultIsCached) const {
    Send(DataRequest_Search{.endpoint_path = endPointPath,
                            .endpoint_hostname = endPointHostName,
                            .search_token = searchToken,
                            .result_count = resultCount,
                            .result_per_page = resultPerPage,
                            .result_cache_succeeded = resultIsCached});
}

void LogService::SendEvent_Download(const DataRequest_Download& record) const { Send(record); }

// ---- files

void LogService::SendEvent_DownloadContent_Start(Text fileType, Text songId, Text songName, Text downloadCDN) const {
    Send(DataDownloadContent{.event_name = "lyk_download_content_start",
                             .file_type = fileType,
                             .song_id = songId,
                             .song_name = songName,
                             .download_CDN = downloadCDN});
}

void LogService::SendEvent_DownloadContent_Success(Text fileType, Text songId, Text songName, Text downloadCDN,
                                                   int64_t completeTimeMs, int retryTime, int64_t fileSize) const {
    // 2048 bytes in 1000 ms give 2048 / 1024 / 1 = 2, sent as 2.00KB/s. A time below 1 ms counts
    // as speed 0, which avoids a division by zero. Turning to float first keeps the fraction, so
    // 1500 ms are 1.5 s and not 1.
    const float speed = completeTimeMs < 1 ? 0 : float(fileSize) / 1024 / (float(completeTimeMs) / 1000);
    Send(DataDownloadContent{.event_name = "lyk_download_content_success",
                             .file_type = fileType,
                             .complete_time = completeTimeMs,
                             .retry_time = retryTime,
                             .song_id = songId,
                             .song_name = songName,
                             .download_CDN = downloadCDN,
                             .file_size = fileSize,
                             .download_speed = Format("{0:#0.00}KB/s", speed)});
}

void LogService::SendEvent_DownloadContent_Fail(Text fileType, Text songId, Text songName, Text downloadCDN,
                                                Text reason) const {
    Send(DataDownloadContent{.event_name = "lyk_download_content_fail",
                             .file_type = fileType,
                             .reason = reason,
                             .song_id = songId,
                             .song_name = songName,
                             .download_CDN = downloadCDN});
}

void LogService::SendEvent_GetSongContent_Condition(Text fileType, Text songId, Text downloadCDN,
                                                    Text condition) const {
    Send(DataDownloadContent{.event_name = "lyk_get_content_condition",
                             .file_type = fileType,
                             .song_id = songId,
                             .download_CDN = downloadCDN,
                             .download_condition = condition});
}

void LogService::SendEvent_GetSongContent_Result(Text fileType, Text songId, Text downloadCDN, Text result) const {
    Send(DataDownloadContent{.event_name = "lyk_get_content_result",
                             .file_type = fileType,
                             .song_id = songId,
                             .download_CDN = downloadCDN,
                             .result = result});
}

// ---- songs

void LogService::SendEventSongRequest(Text songId) const { Send(DataSongRequest{.song_id = songId}); }

// Start, end and fail fill the same record under different names. They leave playtime unset, and
// so Send leaves it out.
void LogService::SendEventSongStart(Text songId, int level, Text unlock) const {
    Send(DataSongPlay{.event_name = "lyk_song_start", .level = level, .song_id = songId, .unlock = unlock});
}

void LogService::SendEventSongEnd(Text songId, int level, Text unlock) const {
    Send(DataSongPlay{.event_name = "lyk_song_end", .level = level, .song_id = songId, .unlock = unlock});
}

void LogService::SendEventSongFail(Text songId, int level, Text unlock) const {
    Send(DataSongPlay{.event_name = "lyk_song_fail", .level = level, .song_id = songId, .unlock = unlock});
}

void LogService::SendEventSongResult(Text songId, int level, Text unlock, int playtime) const {
    Send(DataSongPlay{
        .event_name = "lyk_song_result", .level = level, .playtime = playtime, .song_id = songId, .unlock = unlock});
}

// ---- playback

void LogService::SendOfSession(const playback::Session& session, std::string_view what, const char* name,
                               Json value) const {
    // The position is not brought up to date here, so the event tells what the last
    // UpdatePlaybackPosition found. Position and offset are milliseconds. The prefix has 25
    // characters, which leaves 15 for what before the name breaks the limit of 40; threshold_hit
    // makes 38.
    const Data_SessionBase record{.playback_session_GUID = session.Guid(),
                                  .lyk_song_id = session.LykId(),
                                  .content_URL = session.ContentUrl(),
                                  .playback_position = session.PlaybackPosition(),
                                  .playback_start_offset = session.PlaybackOffset(),
                                  .event_name = "content_playback_session_" + std::string(what)};
    auto parameters = ToJson(record);
    parameters.Set(name, std::move(value));
    Log(record.event_name, std::move(parameters));
}

void LogService::SendEvent_Session_Start(const playback::Session& session, Text startType) const {
    SendOfSession(session, "start", "start_type", startType);
}

void LogService::SendEvent_Session_End(const playback::Session& session, Text reason) const {
    SendOfSession(session, "end", "end_reason", reason);
}

void LogService::SendEvent_Session_Pause(const playback::Session& session, Text reason) const {
    SendOfSession(session, "pause", "pause_reason", reason);
}

void LogService::SendEvent_Session_Resume(const playback::Session& session, Text reason) const {
    SendOfSession(session, "resume", "resume_reason", reason);
}

// The threshold comes in milliseconds, so the one of 15 seconds is sent as 15000.
void LogService::SendEvent_Session_ThresholdHit(const playback::Session& session, int threshold) const {
    SendOfSession(session, "threshold_hit", "threshold_level", threshold);
}

}  // namespace content
