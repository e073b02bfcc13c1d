// The fixed words of the content service: its addresses, paths, headers, query keys and the values that they take.
#pragma once
#include <array>
#include <string>

namespace content {

struct API {
    static constexpr auto INIT = "/init", REFRESH = "/refresh", SEARCH = "/search", GET_SONG = "/song/",
                          GET_ARTISTS = "/artists", LICENSE = "/license";
};

// The token travels under x-access-token, not under the standard Authorization header, so whatever
// hides secrets in a log must know this name.
struct APIHeader {
    static constexpr auto AUTHORIZATION = "x-access-token", VERSION = "version", COOKIE = "Cookie",
                          CDN_PROVIDER = "cdn-provider", ACCEPT_ENCODING = "Accept-Encoding";
    // Each side stamps both sending and receiving by its own clock. A difference between stamps of
    // the same side is a true duration; one across sides also contains the offset between the
    // clocks.
    static constexpr auto CLIENT_SENT = "x-honeycomb-timestamp-client-sent",
                          SERVER_SENT = "x-honeycomb-timestamp-server-sent",
                          SERVER_RECEIVE = "x-honeycomb-timestamp-server-received",
                          CLIENT_RECEIVE = "x-honeycomb-timestamp-client-received";
    // The header names of the W3C Trace Context standard.
    static constexpr auto TRACE_PARENT = "traceparent", TRACE_STATE = "tracestate";
};

// The values are the names on the wire and do not follow one pattern: KEY_VALUE has no underscore,
// while PAGE_TOKEN has one.
struct APIQueryKey {
    static constexpr auto KEYWORD = "keyword", TYPE = "type", KEY_VALUE = "keyvalue", PAGE_TOKEN = "page_token",
                          SORT_BY = "sort_by", SORT_TYPE = "sort_type", LIMIT = "limit", WHERE = "where",
                          ORDER_BY = "order_by", LANGUAGE = "language", ID_LIST = "id_list",
                          SONG_PARAMS_KEY = "song_params_key", SONG_PARAMS_VALUE = "song_params_value",
                          INCLUDE_CONTENTS = "include_contents", POPULARITY = "popularity",
                          EXTRA_FIELDS = "extra_fields", SONG_IDS = "song_ids";
};

struct TraceConstants {
    // {0} takes the trace id and {1} the parent id, so ids ab and cd give
    // 1;trace_id=ab,parent_id=cd.
    static constexpr auto HEADER_HONEYCOMB_TRACE = "x-honeycomb-trace",
                          HEADER_HONEYCOMB_TRACE_VALUES_FORMAT = "1;trace_id={0},parent_id={1}",
                          HEADER_HONEYCOMB_TIMESTAMP = "x-honeycomb-timestamp";
    static constexpr auto HONEYCOMB_TRACE_ID = "trace_id", HONEYCOMB_PARENT_ID = "parent_id";
    // Quoted parts are copied as they stand, the Z among them. Nothing here converts the time, so
    // it must be in UTC before it is formatted.
    static constexpr auto TIMESTAMP_FORMAT = "yyyy'-'MM'-'dd'T'HH':'mm':'ss'.'fff'Z'",
                          TIMESTAMP_NETWORK_FORMAT = TIMESTAMP_FORMAT;
};

struct APIConstant {
    using Api = API;
    using Header = APIHeader;
    using QueryKey = APIQueryKey;
};

// What the keyword of a search is matched against.
struct LykSearchType {
    // Constant and value differ in places: ARTIST_NAME is sent as artist and GENRE as
    // music_genres.
    static constexpr auto NAME = "name", ARTIST_NAME = "artist", GENRE = "music_genres", TAG = "tag", MOOD = "mood",
                          INSTRUMENT = "instrument", ARTIST_ID = "artist_id";
};

struct LykSortBy {
    static constexpr auto NAME = "name", DURATION = "duration", SPEED = "speed", BIT_RATES = "bit_rates",
                          SONG_PARAMS = "song_params";
};

// The values arrive as text. CDN holds a number, the downloader and legacy keys hold a yes or no,
// and OVERRIDE_SONG_DATA holds a table in Base64.
struct LykRemoteConfig {
    static constexpr auto OVERRIDE_SONG_DATA = "lyk_override_song_data", CDN = "lyk_cdn",
                          USE_ENGINE_DOWNLOADER = "lyk_engine_downloader",
                          USE_LIBHONEY_DOTNET = "lyk_use_libhoney_dotnet",
                          USE_LIBHONEY_CS_LEGACY = "lyk_use_libhoney_cs_legacy";
};

struct LykHoneycombDataSet {
    static constexpr auto PRODUCTION = "ms-rvd", STAGING = "ms-rvd-staging", QC = "ms-rvd-qc", DEVELOP = "ms-rvd-dev";
};

// The names under which the write keys of the tracing service stand in deployment.json.
struct LykHoneycombKey {
    static constexpr auto PRODUCTION = "tracingKeyProduction", STAGING = "tracingKeyStaging", QC = "tracingKeyQc",
                          DEVELOP = "tracingKeyDevelop";
};

struct LykConstant {
    using RemoteConfig = LykRemoteConfig;
    using SearchType = LykSearchType;
    using SortBy = LykSortBy;
    using HCDataSet = LykHoneycombDataSet;
    using HCKey = LykHoneycombKey;
    // LykSDK::SearchArtist sends ARTIST_PER_PAGE as its limit, whereas LykSDK::Search takes the
    // limit from its caller.
    static constexpr int MAX_RETRY = 2, SONG_PER_PAGE = 50, ARTIST_PER_PAGE = 50;
    // The prefix includes its dot, so a parameter's name can follow directly. RVD_VERSION repeats
    // the v4 of the base addresses below, which are written out and do not change with it.
    static constexpr auto EMBEDDED_MUSIC_FOLDER_NAME = "EmbeddedMusicFiles", SONG_PARAM_PREFIX = "song_params.",
                          GENRE_TYPE = "tag", RVD_VERSION = "v4";
    // LykSDK::SubmitSwitching falls back to API_BASE_URL when it gets an empty address. Unlike the
    // service addresses, the backup download address ends in a slash.
    static constexpr auto API_BASE_URL = "https://content.invalid/v4",
                          API_BASE_URL_STAGING = "https://content-staging.invalid/v4",
                          API_BASE_URL_QC = "https://content-qc.invalid/v4",
                          API_BASE_URL_DEV = "https://content-dev.invalid/v4",
                          BACKUP_CDN_DOWNLOAD_BASE_URL =
                              "https://content-backup.invalid/musicsolution/production/media/",
                          DOCUMENT_URL = "https://documents.invalid/content";
    // Type and length are deduced from the list, so another name changes the array's type as well.
    static constexpr std::array GameParams{"path", "name",  "bmp",    "startTime", "diamonds", "type",     "speed",
                                           "tags", "theme", "lyk_id", "midi_line", "midi_tab", "midi_grid"};
};

// Of this client, as the service and the analytics are told.
struct LykVersion {
    static constexpr int MAJOR = 4, MINOR = 2, REVISION = 4;
    // Built from single characters: '0' + 4 is '4', which gives 4.2.4. Each part must therefore
    // stay between 0 and 9, as 10 would give a colon.
    static constexpr char VERSION[] = {'0' + MAJOR, '.', '0' + MINOR, '.', '0' + REVISION, '\0'};
    static constexpr auto META = "";
    // An empty META starts with the terminating zero and adds nothing; a META of beta would give
    // 4.2.4-beta.
    static std::string ToString() { return *META ? std::string(VERSION) + "-" + META : VERSION; }
};

}  // namespace content
