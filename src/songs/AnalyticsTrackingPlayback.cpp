/*
 * Turns the moments of a playback session into analytics events with a common set of fields. The
 * public methods pick the event's name and its one extra field, and two local helpers read the
 * session and send the result. Nothing is kept between calls, so position and offset are those of
 * the moment of the call. A separate check tells whether the player is in Japan.
 */
#include "songs/AnalyticsTrackingPlayback.h"

#include "analytics/AnalyticsHelper.h"
#include "config/device/GeoLocationManager.h"
#include "engine/base/Format.h"
#include "songs/Session.h"

namespace songs {

namespace {

// The places in the music go out as they are given: some tables of the service hold numbers, one holds texts.
void Log(const std::string& event, const Session& session, Value position, Value offset, const std::string& lastKey,
         Value last) {
    // The event's name is joined to a fixed prefix, so "pause" goes out as
    // "content_playback_session_pause".
    analytics::AnalyticsHelper::LogNormalAnalyticMultipleKeyValue("content_playback_session_" + event,
                                                                  {{"playback_session_GUID", session.GUID()},
                                                                   {"content_URL", session.ContentUrl()},
                                                                   {"playback_position", std::move(position)},
                                                                   {"playback_start_offset", std::move(offset)},
                                                                   {"song_name", session.SongName()},
                                                                   {lastKey, std::move(last)}});
}

// Position and offset pass through in the type the session returns, without being turned into
// text.
void Log(const std::string& event, const Session& session, const std::string& lastKey, Value last) {
    Log(event, session, session.PlaybackPosition(), session.PlaybackOffset(), lastKey, std::move(last));
}

}  // namespace

void AnalyticsTrackingPlayback::Log_Session_Start(const Session& session, const std::string& startType) {
    // The start event is the one that sends both places as text. Calling the shorter helper here
    // would change the type its table receives.
    Log("start", session, ToText(session.PlaybackPosition()), ToText(session.PlaybackOffset()), "start_type",
        startType);
}
void AnalyticsTrackingPlayback::Log_Session_End(const Session& session, const std::string& reason) {
    Log("end", session, "end_reason", reason);
}
void AnalyticsTrackingPlayback::Log_SessionPause(const Session& session, const std::string& reason) {
    Log("pause", session, "pause_reason", reason);
}
void AnalyticsTrackingPlayback::Log_SessionResume(const Session& session, const std::string& reason) {
    Log("resume", session, "resume_reason", reason);
}
void AnalyticsTrackingPlayback::Log_ThresholdHit(const Session& session, int thresholdMs) {
    // The threshold goes out as a number, whereas the other events end with a text.
    Log("threshold_hit", session, "threshold_level", thresholdMs);
}

bool AnalyticsTrackingPlayback::isJapan() {
    // Case is ignored, so "JP" and "jp" both count.
    return EqualIgnoringCase(config::GeoLocationManager::Instance()->GetCountryCode(), "jp");
}

}  // namespace songs
