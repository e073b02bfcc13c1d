// Writes the content client's analytics events: each is merged with the descriptions of client, device and app, and
// goes to the platform's analytics directly, past the game's own whitelist. What breaks a limit there is logged, and
// the event is sent as far as it can be.
#pragma once
#include "content/reports/EventRecords.h"
#include "engine/data/Json.h"

namespace content {

namespace playback {
class Session;
}

class LogService {
public:
    using Text = const std::string&;

    void SetEnable_FirebaseAnalytics(bool enable) { _enableFirebaseAnalytics = enable; }
    void SetFireBaseProperty_UserCorId(Text userId) const;

    void SendEvent_Init(const DataRequest_Init& record) const;
    void SendEvent_Search(Text endPointPath, Text endPointHostName, Text searchToken, int resultCount,
                          int resultPerPage, bool resultIsCached) const;
    void SendEvent_Download(const DataRequest_Download& record) const;

    void SendEvent_DownloadContent_Start(Text fileType, Text songId, Text songName, Text downloadCDN) const;
    void SendEvent_DownloadContent_Success(Text fileType, Text songId, Text songName, Text downloadCDN,
                                           int64_t completeTimeMs, int retryTime, int64_t fileSize) const;
    void SendEvent_DownloadContent_Fail(Text fileType, Text songId, Text songName, Text downloadCDN, Text reason) const;
    void SendEvent_GetSongContent_Condition(Text fileType, Text songId, Text downloadCDN, Text condition) const;
    void SendEvent_GetSongContent_Result(Text fileType, Text songId, Text downloadCDN, Text result) const;

    void SendEventSongRequest(Text songId) const;
    void SendEventSongStart(Text songId, int level, Text unlock) const;
    void SendEventSongEnd(Text songId, int level, Text unlock) const;
    void SendEventSongFail(Text songId, int level, Text unlock) const;
    void SendEventSongResult(Text songId, int level, Text unlock, int playtime) const;

    void SendEvent_Session_Start(const playback::Session& session, Text startType) const;
    void SendEvent_Session_End(const playback::Session& session, Text reason) const;
    void SendEvent_Session_Pause(const playback::Session& session, Text reason) const;
    void SendEvent_Session_Resume(const playback::Session& session, Text reason) const;
    void SendEvent_Session_ThresholdHit(const playback::Session& session, int threshold) const;

    void Log(Text eventName, Json parameters) const;

private:
    template <class Record>
    void Send(const Record& record) const;
    void SendOfSession(const playback::Session& session, std::string_view what, const char* name, Json value) const;

    bool _enableFirebaseAnalytics = true;
};

}  // namespace content
