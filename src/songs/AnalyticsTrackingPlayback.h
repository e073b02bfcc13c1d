// What analytics hear of one playback of a song, as a Session tells it.
#pragma once
#include <string>

namespace songs {

class Session;

class AnalyticsTrackingPlayback {
public:
    static void Log_Session_Start(const Session& session, const std::string& startType);
    static void Log_Session_End(const Session& session, const std::string& reason);
    static void Log_SessionPause(const Session& session, const std::string& reason);
    static void Log_SessionResume(const Session& session, const std::string& reason);
    static void Log_ThresholdHit(const Session& session, int thresholdMs);
    static bool isJapan();  // where the player is
};

}  // namespace songs
