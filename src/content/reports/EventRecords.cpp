/*
 * Tells the type builder which members make up each analytics record. The members are template
 * arguments, so a renamed one stops the build, but a new one that is not added here is left out
 * without an error. BaseData has no Describe of its own, so each list names the inherited
 * device_ts itself.
 */
#include "content/reports/EventRecords.h"

namespace content {

void DataRequest_Init::Describe(TypeBuilder<DataRequest_Init>& t) {
    using S = DataRequest_Init;
    t.Fields<&S::device_ts, &S::event_name, &S::honeycomb_version, &S::endpoint_path, &S::endpoint_hostname,
             &S::game_id, &S::game_name, &S::product_code, &S::media_base_url, &S::cdn_provider,
             &S::use_engine_downloader, &S::failure_reason>();
}

void DataRequest_Search::Describe(TypeBuilder<DataRequest_Search>& t) {
    using S = DataRequest_Search;
    t.Fields<&S::device_ts, &S::event_name, &S::endpoint_path, &S::endpoint_hostname, &S::endpoint_ip,
             &S::search_page_index, &S::search_token, &S::result_count, &S::result_per_page,
             &S::result_cache_succeeded>();
}

void DataRequest_Download::Describe(TypeBuilder<DataRequest_Download>& t) {
    using S = DataRequest_Download;
    t.Fields<&S::device_ts, &S::event_name, &S::data_type, &S::start_time, &S::end_time, &S::duration, &S::ttfb,
             &S::size, &S::speed, &S::link, &S::hostname, &S::host_ip, &S::cdn_name, &S::lyk_song_id,
             &S::failure_reason>();
}

// The event_name has no default in this record, so whoever fills it must set the name.
void DataSongPlay::Describe(TypeBuilder<DataSongPlay>& t) {
    using S = DataSongPlay;
    t.Fields<&S::device_ts, &S::content_id, &S::event_name, &S::level, &S::play_type, &S::playtime, &S::song_id,
             &S::song_name, &S::unlock>();
}

void DataSongRequest::Describe(TypeBuilder<DataSongRequest>& t) {
    using S = DataSongRequest;
    t.Fields<&S::device_ts, &S::event_name, &S::song_id, &S::song_name>();
}

// Optional members are listed whether or not an event sets them, so one list serves all the events
// about a file.
void DataDownloadContent::Describe(TypeBuilder<DataDownloadContent>& t) {
    using S = DataDownloadContent;
    t.Fields<&S::device_ts, &S::event_name, &S::file_type, &S::complete_time, &S::retry_time, &S::reason, &S::song_id,
             &S::song_name, &S::download_CDN, &S::file_size, &S::download_speed, &S::download_condition, &S::result>();
}

// Holds just the fields that the session's events share; the parameter an event adds is not in
// this list.
void Data_SessionBase::Describe(TypeBuilder<Data_SessionBase>& t) {
    using S = Data_SessionBase;
    t.Fields<&S::device_ts, &S::playback_session_GUID, &S::lyk_song_id, &S::content_URL, &S::playback_position,
             &S::playback_start_offset, &S::event_name>();
}

}  // namespace content
