// The questions to the content service: songs, one song, artists, and whose rights hold.
#include "content/client/GameService.h"
#include "content/client/LykConstant.h"
#include "content/client/LykDebug.h"
#include "content/client/Utils.h"
#include "content/reports/LogService.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/data/Record.h"
#include "engine/data/WebRequest.h"

namespace content {

namespace {

using Key = APIQueryKey;

// Logged for an empty answer that is not treated as unreadable text.
constexpr auto emptyAnswer = "Json return should not be null or empty, please double check API params.";

// The end of an operation whose record has come, or has not.
template <class Record>
void ReportRecord(Record record, Activity& operation, const Reply<Record>& callback, const std::string& failure) {
    // The span is ended before the callback runs, so the callback's own work is not counted in it.
    if (record.IsGood()) {
        operation.SetResultCode(ResultCode::Success).FinishSpan();
        return Utils::InvokeCallback(callback, SdkResponse<Record>(ResultCode::Success, std::move(record)));
    }
    // The service's code and message go to the span. The callback gets NullResponseData and the
    // text in failure, so a caller cannot tell from the code what the service answered.
    operation.SetResponseCode(record.ResponseCode).SetResultCode(ResultCode::NullResponseData);
    operation.FinishSpan(record.ErrorMessage);
    Utils::InvokeCallback(callback, SdkResponse<Record>(ResultCode::NullResponseData, failure));
}

// Leaves the span alone, since RefuseWithoutKey has already ended it.
template <class Record>
void ReportNoKey(const Reply<Record>& callback, std::string message = "AccessKey is empty.") {
    Utils::InvokeCallback(callback, SdkResponse<Record>(ResultCode::InvalidAccessKey, std::move(message)));
}

// The type decides which fields of the request count. Genre sends the keyword as the value of the
// type genres; Popularity ignores the keyword and sends its range with both ends included, so 40
// to 60 becomes popularity>=40,popularity<=60. Other types search by the keyword.
LykExtensionMethods::Fields ArtistQuery(const SearchArtistRequest& request) {
    switch (request.type) {
        case SearchArtistType::Genre:
            return {{Key::TYPE, "genres"}, {Key::KEY_VALUE, request.keyword}};
        case SearchArtistType::Popularity:
            return {{Key::POPULARITY,
                     Format("popularity>={0},popularity<={1}", request.popularityFrom, request.popularityTo)}};
        default:
            return {{Key::KEYWORD, request.keyword}};
    }
}

// Divides the types as ArtistQuery does; a type that gets a query of its own there would be traced
// as a plain search until it is named here too.
const char* ArtistSpanName(SearchArtistType type) {
    if (type == SearchArtistType::Genre) return HoneycombEvents::LYK_SEARCH_ARTIST_BY_ARTIST_GENRE;
    if (type == SearchArtistType::Popularity) return HoneycombEvents::LYK_SEARCH_ARTIST_BY_ARTIST_POPULARITY;
    return HoneycombEvents::LYK_SEARCH_ARTIST;
}

}  // namespace

// True means that the operation is over and its span ended: the caller has to answer the callback
// and return without calling the service.
bool GameService::RefuseWithoutKey(Activity& operation, Text spanMessage) const {
    if (!HasAccessKey()) operation.SetResultCode(ResultCode::InvalidAccessKey).FinishSpan(spanMessage);
    return !HasAccessKey();
}

// Makes one call and reads its answer into a Record. Failed calls and unreadable answers come back
// as a record with a code and a message, so callers ask IsGood instead of catching. The texts are
// taken by value because the coroutine goes on after the caller's arguments may be gone. traceRoot
// must not be null, and answered, if given, must live until the call is over.
template <class Record>
Task<Record> GameService::ExecuteQuery(std::string url, RestType type, std::string json, CallSpans spans, Sampled kind,
                                       ActivityPtr traceRoot, HttpResponse* answered) {
    // Artists and rights may be answered with nothing; for songs that is a failure.
    const bool isOfSongs = kind == SamplingValue_Search || kind == SamplingValue_Content;
    auto reply = co_await ExecuteApi(std::move(url), type, spans.call, std::move(json));
    spans.call->SetStatusCode(reply.StatusCode).SetContentData(reply.Size, reply.ContentEncoding);
    Record record;
    // Set before the body is read, so the record has a code and a message even when there is no
    // body to read.
    record.ResponseCode = reply.ResponseCode;
    record.ErrorMessage = reply.ErrorMessage;
    if (reply.HasError) {
        // A reply can fail and still carry a code that counts as good. Without this, ReportRecord
        // would tell the caller of a success.
        if (record.IsGood()) record.ResponseCode = int(ResultCode::ServerUnknownError);  // whatever its body says
        spans.call->SetResponseCode(reply.ResponseCode, reply.ErrorMessage, reply.ErrorDetail);
        spans.call->FinishSpan(reply.ErrorMessage);
        LykDebug::Error("Response has error. " + reply.ErrorMessage);
        if (reply.StatusCode == 401)
            spans.operation->SetResultCode(ResultCode::HttpIsUnauthorized)
                .FinishSpan(isOfSongs ? "Http is unauthorized" : reply.ErrorMessage);
    } else {
        GetObservability(reply.observability, *traceRoot, *spans.call, kind, spans.request);
        try {
            // An empty answer about artists or rights is logged and leaves the record as it is, so
            // the reply's code decides. For songs the empty text goes to ReadReply like any other.
            reply.Data.empty() && !isOfSongs ? LykDebug::Error(emptyAnswer) : ReadReply(reply.Data, record);
        } catch (const std::exception& failure) {
            // The reply itself had no error, so its code is replaced; otherwise a record that
            // could not be read would be judged by it.
            record.ResponseCode = 0;
            record.ErrorMessage = failure.what();
            if (kind == SamplingValue_Search) spans.call->SetResultCode(ResultCode::ExceptionFlow);
            if (isOfSongs) spans.call->FinishSpan(record.ErrorMessage);
            LykDebug::Error(record.ErrorMessage);
        }
    }
    // Comes last, because the steps above still read the reply and this empties it.
    if (answered) *answered = std::move(reply);
    co_return record;
}

// ---- songs

Task<> GameService::GetSearchSong(SearchSongRequest request, std::string pageToken, int limit,
                                  Reply<SearchSongResponse> callback) {
    const auto span = StartOperation(HoneycombEvents::LYK_GET_SEARCH_SONG, SamplingValue_Search);
    constexpr auto noKey = "No AccessKey to calling API";
    if (RefuseWithoutKey(*span, noKey)) co_return ReportNoKey(callback, noKey);

    // Kept apart from the full address, since the search event and the span name the path and host
    // without the query.
    const auto path = _endpoint + API::SEARCH;
    const auto url = LykExtensionMethods::AddQuery(
        path, {{Key::KEYWORD, request.keyword},
               {Key::TYPE, request.type},
               {Key::SONG_PARAMS_KEY, request.songParamKey},
               {Key::SONG_PARAMS_VALUE, request.songParamValue},
               {Key::PAGE_TOKEN, pageToken},
               {Key::SORT_BY, request.sortBy},
               {Key::SORT_TYPE, request.sortType == Sort_Type::None ? "" : ToText(request.sortType)},
               {Key::ID_LIST, Join(request.songIds, ",")},
               {Key::INCLUDE_CONTENTS, Join(request.contentIds, ",")},
               {Key::LANGUAGE, Language},
               {Key::LIMIT, ToText(limit)},
               {Key::WHERE, request.where},
               {Key::ORDER_BY, request.orderBy},
               {Key::EXTRA_FIELDS, request.extraFields}});
    // Set before the call, so a search that fails can be told by its request as well.
    span->SetSearchSongProperties(url, request, limit);
    const auto spans = BeginCall(span, RestType::GET, API::SEARCH, url);
    auto found =
        co_await ExecuteQuery<SearchSongResponse>(url, RestType::GET, "", spans, SamplingValue_Search, span, {});

    if (found.IsGood()) {
        if (_songReader) OverrideSongParam(found, *span);
        const int count = int(found.data.size());
        // The count is that of the songs in this answer, while found.total is what the service
        // states: 20 songs out of 300 are sent as a resultCount of 300 and a resultPerPage of 20.
        _logService.SendEvent_Search(path, Utils::GetHost(path), pageToken, found.total, count, false);
        SortSongsBySongIds(found, request.songIds);
        LykDebug::WarningIf(count == 0, "Song response data is empty");
        // front needs at least one song, and the test for debugging saves writing the whole song
        // out when it would not be shown.
        if (count > 0 && LykDebug::IsDebuggable())
            LykDebug::Log("Song response, first song data: " + WriteRecord(found.data.front(), {.indented = true}));
        // Has to come before ReportRecord, which ends the span.
        span->SetSearchSongParams(path, Utils::GetHost(path), pageToken, found.total, count, false);
    } else {
        const auto error = span->CreateChild(HoneycombEvents::LYK_CALL_API_ERROR);
        error->SetResponseCode(found.ResponseCode).SetResultCode(ResultCode::NullResponseData).FinishSpan();
    }
    // Copied first, because found is moved in the same call that needs its message, and the order
    // in which arguments are made is not fixed.
    const auto failure = found.ErrorMessage;
    ReportRecord(std::move(found), *span, callback, failure);
}

void GameService::SortSongsBySongIds(SearchSongResponse& response, const std::vector<std::string>& songIds) {
    if (songIds.empty()) return;
    // Songs go in the order in which they were asked for, and those not asked for come first with
    // -1. With the ids b, a and the answer a, x, b the keys are 1, -1, 0, which gives x, b, a.
    // Being stable, the sort keeps songs with equal keys in the service's order.
    std::ranges::stable_sort(response.data, {}, [&](const SongData& song) {
        const auto found = std::ranges::find(songIds, song.id);
        return found == songIds.end() ? -1 : found - songIds.begin();
    });
}

// The id is part of the path and is escaped, so a slash or question mark in it cannot change the
// address.
std::string GameService::SongUrl(Text songId) const {
    return LykExtensionMethods::AddQuery(_endpoint + API::GET_SONG + EscapeUrl(songId), Key::LANGUAGE, Language);
}

// Fetches one song and reports the download, whether it went well or not; ErrorMessage becomes the
// failure_reason. It ends neither the operation nor calls anybody back, which is left to the
// caller.
Task<SingleSongResponse> GameService::ExecuteGetSongApi(std::string url, std::string songId, ActivityPtr acGetSong,
                                                        ActivityPtr outer) {
    DataRequest_Download event{
        .data_type = "get_song", .start_time = Utils::NowMs(), .link = url, .lyk_song_id = songId};
    const auto spans = BeginCall(acGetSong, RestType::GET, API::GET_SONG, url);
    HttpResponse reply;
    // outer, if given, is the root of the trace; GetSong gives none, so its own span serves.
    auto song = co_await ExecuteQuery<SingleSongResponse>(url, RestType::GET, "", spans, SamplingValue_Content,
                                                          outer ? outer : acGetSong, &reply);
    event.end_time = Utils::NowMs();
    // At least 1 ms, because the speed divides by it and a quick answer may begin and end in the
    // same millisecond.
    event.duration = std::max<int64_t>(event.end_time - event.start_time, 1);
    event.size = reply.Size;
    // Size per second: 2048 in 500 ms give 2048 * 1000 / 500 = 4096. The time includes reading the
    // answer, not just the transfer.
    event.speed = ToInt(double(event.size) * 1000 / double(event.duration));
    event.failure_reason = song.ErrorMessage;
    _logService.SendEvent_Download(event);
    co_return song;
}

Task<> GameService::GetSong(std::string songId, Reply<SingleSongResponse> callback, std::string extraFields) {
    const auto span = StartOperation(HoneycombEvents::LYK_GET_SONG, SamplingValue_Content);
    span->SetSongId(songId);
    if (RefuseWithoutKey(*span, "AccessKey is empty")) co_return ReportNoKey(callback);
    // SongUrl already carries the language in its query, so this adds to a query that has begun.
    const auto url = LykExtensionMethods::AddQuery(SongUrl(songId), Key::EXTRA_FIELDS, extraFields);
    auto song = co_await ExecuteGetSongApi(url, songId, span, {});
    // Done before ReportRecord, which moves the song on to the callback.
    if (song.IsGood()) OverrideSongParam(song, *span);
    ReportRecord(std::move(song), *span, callback, "SingleSongResponse is null");
}

// Unlike GetSong, this starts no operation, asks for no key and sends no download event. It works
// under the caller's activity and returns the record, which the caller has to judge.
Task<SingleSongResponse> GameService::SongContent_Download(std::string songId, ActivityPtr activity) {
    LykDebug::Log("[FLOW] SongContent_Download");
    const auto reply = co_await ExecuteApi(SongUrl(songId), RestType::GET, activity);
    SingleSongResponse song;
    song.ResponseCode = reply.ResponseCode;
    song.ErrorMessage = reply.ErrorMessage;
    try {
        reply.Data.empty() ? LykDebug::Error(emptyAnswer) : ReadReply(reply.Data, song);
    } catch (const std::exception& failure) {
        // Replaces the reply's code, so that an answer that could not be read is told apart from
        // one that was.
        song.ResponseCode = int(ResultCode::ExceptionFlow);
        song.ErrorMessage = failure.what();
        LykDebug::Error("Download song has exception: " + song.ErrorMessage);
    }
    co_return song;
}

bool GameService::SongList_SaveTo_FileCache(Activity& acGetSearchSong) {
    acGetSearchSong.CreateChild(HoneycombEvents::LYK_SAVE_SONG_LIST_TO_FILE_CACHE)
        ->FinishSpan("Cannot cache song list");
    return false;
}

std::optional<SearchSongResponse> GameService::SongList_LoadFrom_FileCache(Activity& acParent) {
    acParent.CreateChild(HoneycombEvents::LYK_LOAD_SONG_LIST_FROM_FILE_CACHE)->FinishSpan();
    return {};
}

// ---- artists and rights

Task<> GameService::SearchArtist(SearchArtistRequest request, Reply<ArtistResponse> callback) {
    const auto span = StartOperation(ArtistSpanName(request.type), SamplingValue_Artist);
    if (RefuseWithoutKey(*span, "AccessKey is empty")) co_return ReportNoKey(callback);
    auto query = ArtistQuery(request);
    // Paging, language and order are the same for all types, so they are added after the part that
    // depends on the type.
    query.insert(query.end(), {{Key::PAGE_TOKEN, request.pageToken},
                               {Key::LANGUAGE, Language},
                               {Key::LIMIT, ToText(request.limit)},
                               {Key::ORDER_BY, request.orderBy}});
    const auto url = LykExtensionMethods::AddQuery(_endpoint + API::GET_ARTISTS, query);
    const auto spans = BeginCall(span, RestType::GET, API::GET_ARTISTS, url);
    auto found = co_await ExecuteQuery<ArtistResponse>(url, RestType::GET, "", spans, SamplingValue_Artist, span, {});
    if (found.IsGood()) span->SetSearchResultCount(found.total);
    ReportRecord(std::move(found), *span, callback, "ArtistResponse is null");
}

// The ids travel in the body of a POST, not in the address, so a long list does not lengthen the
// address.
Task<> GameService::CheckLicenseBySongIds(std::vector<std::string> songIds, Reply<LicenseCheckResponse> callback) {
    const auto span = StartOperation(HoneycombEvents::LYK_LICENSE_CHECK, SamplingValue_License);
    if (RefuseWithoutKey(*span, "AccessKey is empty")) co_return ReportNoKey(callback);
    const auto url = _endpoint + API::LICENSE, body = WriteRecord(LicenseCheckRequest{std::move(songIds)});
    const auto spans = BeginCall(span, RestType::POST, API::LICENSE, url);
    const auto held =
        co_await ExecuteQuery<LicenseCheckResponse>(url, RestType::POST, body, spans, SamplingValue_License, span, {});
    // held is const and is copied here, so its message can be passed in the same call.
    ReportRecord(held, *span, callback, held.ErrorMessage);
}

}  // namespace content
