// One timed span in the tree that describes an operation of the content client.
//
//     const auto root = Activity::Start(HoneycombEvents::LYK_GET_SONG);
//     root->CreateChild(HoneycombEvents::LYK_CALL_API)->SetEndpoint(url);
//     root->SetResultCode(ResultCode::Success).FinishSpan();      // ends the child too
//
// A parent owns its children, and HoneycombManager holds the spans that are open. Nothing here fails an operation.
#pragma once
#include <source_location>

#include "content/client/RestAPIHandlerAsync.h"
#include "content/tracing/TraceData.h"

namespace content {

class Activity;
class HoneycombManager;
using ActivityPtr = std::shared_ptr<Activity>;

class Activity : public std::enable_shared_from_this<Activity> {
public:
    // A root. The correction is the server's clock less ours, in milliseconds.
    static ActivityPtr Start(std::string name, int64_t deltaTimestamp = 0);
    // The child of a finished span is born finished.
    ActivityPtr CreateChild(std::string name) { return CreateChild(std::move(name), _traceData.CurrentTime()); }
    ActivityPtr CreateChild(std::string name, int64_t startTime);
    ActivityPtr CreateChildWithServiceName(std::string name, std::string serviceName);

    const TraceData& Trace() const { return _traceData; }
    const std::string& TraceId() const { return _traceData.trace_id; }
    bool IsFinished() const { return _isFinished; }

    // ---- attributes

    Activity& SetServiceName(std::string name) { return Set(_traceData.service_name, name); }
    Activity& SetEndpoint(std::string url) { return Set(_traceData.endpoint, url); }
    Activity& SetSongId(std::string id) { return Set(_traceData.song_id, id); }
    Activity& SetSlotId(std::string id) { return Set(_traceData.slot_id, id); }
    Activity& SetRegionCode(std::string code) { return Set(_traceData.region_code, code); }
    Activity& SetFileType(std::string type) { return Set(_traceData.download_file_type, type); }
    Activity& SetSongName(std::string name) { return Set(_traceData.download_song_name, name); }
    Activity& SetDownloadMethod(std::string method) { return Set(_traceData.download_method, method); }
    Activity& SetDownloadLink(std::string link) { return Set(_traceData.download_link, link); }
    Activity& SetDownloadCDN(std::string host) { return Set(_traceData.download_cdn, host); }
    Activity& SetDownloadCondition(std::string condition) { return Set(_traceData.download_condition, condition); }
    Activity& SetDownloadResult(std::string result) { return Set(_traceData.download_result, result); }
    Activity& SetReason(std::string reason) { return Set(_traceData.download_reason, reason); }
    Activity& SetCompleteTime(int ms) { return Set(_traceData.download_complete_time, ms); }
    Activity& SetFileSize(int bytes) { return Set(_traceData.download_file_size, bytes); }
    Activity& SetDownloadSpeed(int bytesPerSecond) { return Set(_traceData.download_speed, bytesPerSecond); }
    Activity& SetDownloadRetryTime(int retries) { return Set(_traceData.download_retry_time, retries); }
    Activity& SetTimeToFirstByte_Milisec(int ms) { return Set(_traceData.download_ttfb, ms); }
    Activity& SetOverrideData_Hash(std::string hash) { return Set(_traceData.override_data_hash, hash); }
    Activity& SetOverrideData_Size(int size) { return Set(_traceData.override_data_size, size); }
    Activity& SetOverrideData_SongCount(int count) { return Set(_traceData.override_song_count, count); }
    Activity& SetOverrideData_Header(std::string header) { return Set(_traceData.override_data_header, header); }
    Activity& SetSearchResultFromCache(bool isCached) { return Set(_traceData.searchResultFromCache, isCached); }
    Activity& SetSearchResultOverideCount(int count) { return Set(_traceData.searchResultOverridedCount, count); }

    Activity& SetAttribute(const std::string& key, std::string value);  // the first value stays
    Activity& SetSearchSongProperties(std::string endpoint, const SearchSongRequest& request, int limit);
    Activity& SetSearchSongParams(std::string endPointPath, std::string endPointHostName, std::string searchToken,
                                  int resultCount, int resultPerPage, bool resultCacheSucceeded);
    Activity& SetSearchResultCount(int count);
    Activity& SetCDNName(const std::string& name);  // of the whole trace
    Activity& SetStatusCode(int code);              // of its ancestors too
    Activity& SetResultCode(ResultCode code);
    Activity& SetResponseCode(int code, std::string message = {}, std::string detail = {});
    Activity& SetRequestData(RestType method, std::string path);
    Activity& SetContentData(int64_t length, std::string_view encoding);
    Activity& SetAppPauseTime(int64_t systemMs, int64_t engineMs);
    Activity& SetAppResumeTime(int64_t systemMs, int64_t engineMs, int64_t pauseMs);

    // ---- time and sampling, each for all spans below too

    Activity& SetDeltaTime(int64_t ms);
    Activity& SetRootSampling(bool status, int value);
    Activity& PresamplingWithValue(int value);
    // Whether this trace is the one in `rate` that is kept.
    static bool PreSampling(int rate, std::string_view id);

    // ---- ends

    // With its children. A message makes it a failure; an end time of 0 is now.
    void FinishSpan(const std::string& errorMessage = {}, int64_t manualEndTime = 0,
                    std::source_location caller = std::source_location::current());
    void Finish(bool isError, const std::string& errorMessage, int64_t manualEndTime = 0);
    void KillEvent();  // it and its children are never handed over

private:
    explicit Activity(std::string name);
    template <class T>
    Activity& Set(T& field, T& value) {
        field = std::move(value);
        return *this;
    }
    Activity& Root();
    void ForAllBelow(const std::function<void(TraceData&)>& change);
    Activity& SetSampling(bool status, int value);

    TraceData _traceData;
    bool _isFinished = false;
    bool _hasStackTrack = false;  // the place of a failure is told here or above
    std::weak_ptr<Activity> _parent;
    std::vector<ActivityPtr> _children;
    Ref<HoneycombManager> manager;
};

}  // namespace content
