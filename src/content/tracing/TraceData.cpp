/*
 * Holds the parts of a span's record that need code: its corrected clock, what a child takes from
 * its parent, how it ends, and how it becomes one flat set of attributes. A child takes over its
 * parent's values before its own start is set, and the duration is worked out from that start at
 * the end. The two Describe methods name the fields that ToJson writes, so a field without an
 * entry there is missing from the attributes.
 */
#include "content/tracing/TraceData.h"

#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "engine/data/Record.h"

namespace content {

// Device time moved onto the server's clock. Start and end times must both be on this clock, or
// the duration is off by the correction.
int64_t TraceData::CurrentTime() const { return Utils::NowMs() + deltaTimestamp; }

// A copy taken once: what changes on the parent afterwards does not reach the child through here.
// Results, errors and status codes are not taken over, as they belong to each span.
void TraceData::SetParent(const TraceData& parent) {
    trace_id = parent.trace_id;
    // The link upwards: the parent's span id becomes this record's parent id. A root never comes
    // through here and has none.
    parent_id = parent.span_id;
    deltaTimestamp = parent.deltaTimestamp;
    samplingStatus = parent.samplingStatus;
    samplingValue = parent.samplingValue;
    download_method = parent.download_method;
    download_cdn_name = parent.download_cdn_name;
    lib_honeycomb_name = parent.lib_honeycomb_name;
}

void TraceData::FinishTrace(int64_t manualEndTime) {
    // 0 stands for now, so it cannot be given as a real end time. Any other value is used as it
    // is, without the correction.
    endTime = manualEndTime != 0 ? manualEndTime : CurrentTime();
    // Subtracted first and made a float after: a float is exact for whole numbers up to 16777216,
    // about four and a half hours in milliseconds, while full clock times would be rounded. A
    // start at 1250 and an end at 1600 give 350.
    duration_ms = float(endTime - startTime);
    // Only a warning; the span still ends. Children copy the value, so a root without sampling
    // brings a warning for those made under it as well.
    LykDebug::WarningIf(samplingValue == 0, name + " not set sampling value");
}

Json TraceData::Attributes() const {
    // Four sources end up side by side in one object, so their keys have to differ. Facts of the
    // device and the application get a prefix, as "identifier" becomes "app.identifier", but the
    // dynamic ones go in last and bare. Choose their names so that they do not meet a key listed
    // below.
    auto attributes = ToJson(*this);
    const auto device = ToJson(DeviceInfoExtend::GetDeviceInfoExtend());
    const auto application = ToJson(ApplicationInfoExtend::GetApplicationInfoExtend());
    for (const auto& [key, value] : device.Members()) attributes.Set("device." + key, value);
    for (const auto& [key, value] : application.Members()) attributes.Set("app." + key, value);
    for (const auto& [key, value] : dynamicAttributes) attributes.Set(key, value);
    return attributes;
}

void BaseDataHoneyComb::Describe(TypeBuilder<BaseDataHoneyComb>& t) {
    using S = BaseDataHoneyComb;
    t.Field<&S::device_ts>();
    // Where an entry has a Json text, that text is the key that readers see. The member can be
    // renamed freely, but the text cannot.
    t.Field<&S::result_code>().Json("result.code");
    t.Field<&S::result_message>().Json("result.message");
    t.Field<&S::request_base_url>().Json("request.base_url");
    t.Field<&S::request_method>().Json("request.method");
    t.Field<&S::request_path>().Json("request.path");
    t.Field<&S::response_code>().Json("response.code");
    t.Field<&S::response_message>().Json("response.message");
    t.Field<&S::response_detail>().Json("response.detail");
    // Not the same as "response.code": this one is a text, and SetStatusCode also writes it to the
    // spans above.
    t.Field<&S::status_code>().Json("response.status_code");
    t.Field<&S::song_id>();
    t.Field<&S::slot_id>();
    // These come from the SDK when the span is made, yet share the "app." prefix with the
    // application's facts that Attributes adds. A new field on either side must not use a key of
    // the other.
    t.Field<&S::lyk_initialized_time>().Json("app.lyk_initialized_time");
    t.Field<&S::lyk_first_initialized_time>().Json("app.lyk_first_initialized_time");
    t.Field<&S::lyk_session_time>().Json("app.lyk_session_time");
    t.Field<&S::app_lyk_id>().Json("app.lyk_id");
    t.Field<&S::app_product_code>().Json("app.product_code");
    t.Field<&S::app_product_code_full>().Json("app.product_full_code");
    t.Field<&S::lyk_version>().Json("app.lyk_version");
    t.Field<&S::lyk_version_meta>().Json("app.lyk_version_meta");
}

void TraceData::Describe(TypeBuilder<TraceData>& t) {
    using S = TraceData;
    // Brings in the common fields above; without it results, responses and song ids would be
    // missing.
    t.Base<BaseDataHoneyComb>();
    t.Field<&S::lib_honeycomb_name>().Json("honeycomb.lib_name");
    t.Field<&S::lib_honeycomb_version>().Json("honeycomb.lib_version");
    t.Field<&S::event_name>();
    t.Field<&S::endpoint>();
    // These three rebuild the tree: spans with the same trace id belong together, and each parent
    // id is the span id of another.
    t.Field<&S::span_id>().Json("trace.span_id");
    t.Field<&S::parent_id>().Json("trace.parent_id");
    t.Field<&S::trace_id>().Json("trace.trace_id");
    t.Field<&S::name>();
    t.Field<&S::service_name>().Json("service.name");
    // Worked out in FinishTrace, so it means nothing while the span is open.
    t.Field<&S::duration_ms>();
    t.Field<&S::deltaTimestamp>();
    t.Field<&S::content_length>();
    t.Field<&S::content_encoding>();
    t.Field<&S::firebase_config_fetched>();
    t.Field<&S::region_code>();
    t.Field<&S::limit>().Json("search.limit");
    t.Field<&S::keyword>().Json("search.keyword");
    t.Field<&S::sortBy>().Json("search.sortBy");
    t.Field<&S::sortType>().Json("search.sortType");
    t.Field<&S::type>().Json("search.type");
    t.Field<&S::where>().Json("search.where");
    t.Field<&S::orderBy>().Json("search.orderBy");
    t.Field<&S::endPointPath>().Json("search.endpoint_path");
    t.Field<&S::endPointHostName>().Json("search.endpoint_hostname");
    t.Field<&S::endPointIp>().Json("search.endpoint_ip");
    t.Field<&S::searchPageIndex>().Json("search.search_page_index");
    t.Field<&S::searchToken>().Json("search.search_token");
    // A text and not a number, since it also has to carry "null".
    t.Field<&S::resultCount>().Json("search.result.count");
    t.Field<&S::resultPerPage>().Json("search.result.song_per_page");
    t.Field<&S::resultCacheSucceeded>().Json("search.result.cache_succeeded");
    t.Field<&S::searchResultFromCache>().Json("search.result.from_cache");
    t.Field<&S::searchResultOverridedCount>().Json("search.result.overrided_count");
    t.Field<&S::error>();
    t.Field<&S::errorMessage>().Json("error.message ");  // the service knows it with this blank
    t.Field<&S::errorStackTrace>().Json("error.stacktrace");
    t.Field<&S::download_file_type>().Json("download.file_type");
    t.Field<&S::download_song_id>().Json("download.song_id");
    t.Field<&S::download_song_name>().Json("download.song_name");
    t.Field<&S::download_cdn>().Json("download.cdn");
    t.Field<&S::download_cdn_name>().Json("download.cdn_name");
    t.Field<&S::download_retry_time>().Json("download.retry_time");
    t.Field<&S::download_ttfb>().Json("download.ttfb_ms");
    t.Field<&S::download_link>().Json("download.download_link");
    t.Field<&S::download_complete_time>().Json("download.complete_time_ms");
    t.Field<&S::download_file_size>().Json("download.file_size_bytes");
    // The value is in bytes per second, as SetDownloadSpeed takes it.
    t.Field<&S::download_speed>().Json("download.download_speed_bps");
    t.Field<&S::download_reason>().Json("download.reason");
    t.Field<&S::download_condition>().Json("download.condition");
    t.Field<&S::download_result>().Json("download.result");
    t.Field<&S::download_method>().Json("download.method");
    t.Field<&S::override_data_hash>().Json("override.data_hash");
    t.Field<&S::override_data_size>().Json("override.data_size_byte");
    t.Field<&S::override_song_count>().Json("override.song_count");
    t.Field<&S::override_data_header>().Json("override.data_header");
    // The rate is written but not the decision: samplingStatus has no entry, nor do startTime and
    // endTime.
    t.Field<&S::samplingValue>().Json("sampling_value");
    t.Field<&S::app_pause_system_time_ms>().Json("app.pause_system_time_ms");
    t.Field<&S::app_resume_system_time_ms>().Json("app.resume_system_time_ms");
    t.Field<&S::app_pause_engine_time_ms>().Json("app.pause_engine_time_ms");
    t.Field<&S::app_resume_engine_time_ms>().Json("app.resume_engine_time_ms");
    // The sum of all pauses, unlike the four times above, which are overwritten by each new pause
    // or resume.
    t.Field<&S::app_pause_duration_ms>().Json("app.pause_duration_ms");
    // Set at a pause and left set by the resume, so it tells that the app was away at some time,
    // not that it is now.
    t.Field<&S::app_user_minimized>().Json("app.user_minimized");
}

}  // namespace content
