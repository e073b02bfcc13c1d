// The analytics events of the content client. Each field is a parameter of that name.
#pragma once
#include "content/client/Utils.h"

namespace content {

struct BaseData {
    int64_t device_ts = Utils::NowMs();
};

struct DataRequest_Init : BaseData {
    std::string event_name = "lyk_init";
    std::string honeycomb_version, endpoint_path, endpoint_hostname, game_id, game_name, product_code, media_base_url,
        cdn_provider;
    bool use_engine_downloader = false;
    std::string failure_reason;
    static void Describe(TypeBuilder<DataRequest_Init>& t);
};

struct DataRequest_Search : BaseData {
    std::string event_name = "lyk_search";
    std::string endpoint_path, endpoint_hostname, endpoint_ip;
    int search_page_index = 0;
    std::string search_token;
    int result_count = 0, result_per_page = 0;
    bool result_cache_succeeded = false;
    static void Describe(TypeBuilder<DataRequest_Search>& t);
};

struct DataRequest_Download : BaseData {
    std::string event_name = "lyk_download";
    std::string data_type;
    int64_t start_time = 0, end_time = 0, duration = 0, ttfb = 0, size = 0;
    int speed = 0;  // bytes a second
    std::string link, hostname, host_ip, cdn_name, lyk_song_id, failure_reason;
    static void Describe(TypeBuilder<DataRequest_Download>& t);
};

// "lyk_song_start", "lyk_song_end" and "lyk_song_fail"; with a play time "lyk_song_result".
struct DataSongPlay : BaseData {
    std::vector<std::string> content_id;
    std::string event_name;
    int level = 0;
    std::string play_type;
    std::optional<int> playtime;
    std::string song_id, song_name, unlock;
    static void Describe(TypeBuilder<DataSongPlay>& t);
};

struct DataSongRequest : BaseData {
    std::string event_name = "lyk_song_request";
    std::string song_id, song_name;
    static void Describe(TypeBuilder<DataSongRequest>& t);
};

// The events about one file of a song; each has the optional fields that belong to it.
struct DataDownloadContent : BaseData {
    std::string event_name, file_type;
    std::optional<int64_t> complete_time;
    std::optional<int> retry_time;
    std::optional<std::string> reason;
    std::string song_id, song_name, download_CDN;
    std::optional<int64_t> file_size;
    std::optional<std::string> download_speed, download_condition, result;
    static void Describe(TypeBuilder<DataDownloadContent>& t);
};

// Each event of a playback session adds one parameter of its own.
struct Data_SessionBase : BaseData {
    std::string playback_session_GUID, lyk_song_id, content_URL;
    int playback_position = 0, playback_start_offset = 0;  // milliseconds
    std::string event_name;
    static void Describe(TypeBuilder<Data_SessionBase>& t);
};

}  // namespace content
