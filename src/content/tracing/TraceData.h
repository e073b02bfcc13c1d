// What one tracing span knows: its place in a trace, its times, and attributes of the request, the answer or the
// download. Written as a record, it has the names under which the tracing service knows them. Times are Unix
// milliseconds.
#pragma once
#include "content/client/Descriptions.h"
#include "engine/base/Dictionary.h"
#include "engine/data/Json.h"

namespace content {

// Under auto these literals decay to const char*, which is why texts of different lengths can
// share one declaration. Comparing two such names with == compares addresses; to compare the text,
// go through std::string or std::string_view.
struct HoneycombEvents {
    static constexpr auto LYK_INIT = "lyk_init", LYK_REFRESH = "lyk_refresh",
                          LYK_SET_OVERRIDE_DATA = "lyk_set_override_data", LYK_LICENSE_CHECK = "lyk_license_check";
    static constexpr auto LYK_CALL_API = "lyk_call_api", LYK_API_REQUEST = "lyk_api_request",
                          LYK_API_RESPONSE = "lyk_api_response", LYK_RESPONSE_HANDLER = "lyk_response_handler",
                          LYK_CALL_API_ERROR = "lyk_call_api_error";
    static constexpr auto LYK_GET_SONG = "lyk_get_song", LYK_GET_SEARCH_SONG = "lyk_get_search_song",
                          LYK_SEARCH_ARTIST = "lyk_search_artist",
                          LYK_SEARCH_ARTIST_BY_ARTIST_GENRE = "lyk_search_artist_by_artist_genre",
                          LYK_SEARCH_ARTIST_BY_ARTIST_POPULARITY = "lyk_search_artist_by_artist_popularity",
                          LYK_LOAD_SONG_LIST_FROM_FILE_CACHE = "lyk_load_song_list_from_file_cache",
                          LYK_SAVE_SONG_LIST_TO_FILE_CACHE = "lyk_save_song_list_to_file_cache";
    static constexpr auto LYK_DOWNLOAD_CONTENT = "lyk_download_content",
                          LYK_GET_SONG_CONTENTS = "lyk_get_song_contents",
                          LYK_GET_SONG_CONTENT_FROM_MEMORY_CACHE = "lyk_get_song_content_from_memory_cache",
                          LYK_LOAD_SONG_CONTENT_FROM_STREAMING_ASSET = "lyk_load_song_content_from_streaming_asset",
                          LYK_LOAD_SONG_CONTENT_FROM_FILE_CACHE = "lyk_load_song_content_from_file_cache",
                          LYK_DOWNLOAD_ARTIST_CONTENT = "lyk_download_artist_content",
                          LYK_DOWNLOAD_FILE = "lyk_download_file";
    // Use the constants and do not derive a text from a constant's name:
    // LYK_DOWNLOADER_ENGINE_WEB_REQUEST stands for a text that ends in "enginewebrequest", without
    // underscores.
    static constexpr auto LYK_DOWNLOADER_WEBCLIENT = "lyk_downloader_webclient",
                          LYK_WEBCLIENT_DOWNLOAD = "lyk_webclient_download",
                          LYK_WEBCLIENT_DOWNLOAD_BACKUP = "lyk_webclient_download_backup",
                          LYK_DOWNLOADER_ENGINE_WEB_REQUEST = "lyk_downloader_enginewebrequest",
                          LYK_ENGINEWEBREQUEST_DOWNLOAD = "lyk_enginewebrequest_download",
                          LYK_ENGINEWEBREQUEST_DOWNLOAD_BACKUP = "lyk_enginewebrequest_download_backup";
    // Known to the service, and opened by nobody.
    static constexpr auto LYK_GET_SEARCH_SONG_SUCCESS = "lyk_get_search_song_success",
                          LYK_NETWORK_TIME = "lyk_network_time", LYK_LOAD_FROM_CACHE = "lyk_load_from_cache",
                          LYK_PAUSE_TIME = "lyk_pause_time";
};

// Numbers start at 0 and texts empty, so a response_code of 0 cannot be told from one that was not
// set.
struct BaseDataHoneyComb {
    // Needs 64 bits: Unix milliseconds have passed 1,700,000,000,000, while a 32-bit int ends at
    // 2,147,483,647.
    int64_t device_ts = 0;
    int result_code = 0;
    std::string result_message, request_base_url, request_method, request_path;
    int response_code = 0;
    std::string response_message, response_detail, status_code, song_id, slot_id;
    int64_t lyk_initialized_time = 0, lyk_first_initialized_time = 0, lyk_session_time = 0;
    std::string app_lyk_id, app_product_code, app_product_code_full, lyk_version, lyk_version_meta;

    // Static, so the Describe of TraceData hides this one and does not override it.
    static void Describe(TypeBuilder<BaseDataHoneyComb>& t);
};

// A span holds values and no pointer to another span. A copy can be changed without touching its
// source, and a child is tied to its parent through the ids alone.
struct TraceData : BaseDataHoneyComb {
    std::string lib_honeycomb_name, lib_honeycomb_version, event_name, endpoint;
    std::string span_id, parent_id, trace_id, name, service_name = "lyk-sdk";
    // A float counts whole milliseconds exactly up to 16,777,216, some 4.6 hours. Subtract the two
    // times as int64_t first and convert the difference: a Unix time turned into a float moves in
    // steps of 131,072 ms.
    float duration_ms = 0;
    // Added to a local time it gives the server's: with 10,000 there and 9,400 here it is 600. It
    // is negative when the device's clock is ahead.
    int64_t deltaTimestamp = 0;  // the server's clock less ours
    int64_t content_length = 0;
    std::string content_encoding;
    bool firebase_config_fetched = false;
    std::string region_code;

    std::string limit, keyword, sortBy, sortType, type, where, orderBy, endPointPath, endPointHostName, endPointIp;
    int searchPageIndex = 0;
    std::string searchToken, resultCount;
    int resultPerPage = 0;
    std::string resultCacheSucceeded;
    bool searchResultFromCache = false;
    int searchResultOverridedCount = 0;

    bool error = false;
    std::string errorMessage, errorStackTrace;

    std::string download_file_type, download_song_id, download_song_name, download_cdn, download_cdn_name;
    int download_retry_time = 0, download_ttfb = 0;
    std::string download_link;
    // These are plain ints, unlike content_length: a length above 2,147,483,647 does not fit into
    // download_file_size.
    int download_complete_time = 0, download_file_size = 0, download_speed = 0;
    std::string download_reason, download_condition, download_result, download_method;

    std::string override_data_hash;
    int override_data_size = 0, override_song_count = 0;
    std::string override_data_header;

    // 20 stands for one trace in twenty, or 5 percent.
    int samplingValue = 0;  // one trace in so many is kept
    // Pause and resume are each held on two clocks. Subtract only within a pair, system from
    // system or engine from engine.
    int64_t app_pause_system_time_ms = 0, app_resume_system_time_ms = 0, app_pause_engine_time_ms = 0,
            app_resume_engine_time_ms = 0, app_pause_duration_ms = 0;
    bool app_user_minimized = false;

    // No attributes.
    int64_t startTime = 0, endTime = 0, timestamp = 0;
    bool samplingStatus = false;
    // For attributes that have no field of their own. Values are texts, so a number has to be
    // formatted before it is put in.
    Dictionary<std::string, std::string> dynamicAttributes;

    int64_t CurrentTime() const;  // by the server's clock
    // Moves both times together but leaves endTime and duration_ms as they are, so a start that is
    // changed after the end was set no longer matches the duration.
    void SetStartTime(int64_t time) { startTime = timestamp = time; }
    void SetParent(const TraceData& parent);
    // Because 0 means now, it cannot be given as a real end time. Pass a time from the same clock
    // as startTime, or the difference between the two clocks ends up in the duration.
    void FinishTrace(int64_t manualEndTime);  // 0 is now

    // The fields, the dynamic attributes, and the descriptions of device and app, which all spans share.
    Json Attributes() const;
    static void Describe(TypeBuilder<TraceData>& t);
};

}  // namespace content
