// What is sent to the content service and what it answers, and SdkResponse, in which every operation of the client
// ends. The fields bear the names of the JSON members.
#pragma once
#include "content/SongData.h"

namespace content {

// Below UnknownError is success. From 3000 on the service has said no.
enum class ResultCode : int {
    Success = 1000,
    UnknownError = 2000,
    ExceptionFlow = 2001,
    InvalidAccessKey = 2002,
    DownloadFailure = 2003,
    TaskIsCanceled = 2004,
    TaskIsFaulted = 2005,
    InvalidUrl = 2006,
    DownloadTimeOut = 2007,
    DownloadFullDisk = 2008,
    DownloadSharingViolation = 2009,
    DownloadFileAlreadyExist = 2010,
    LicenseOfflineRestriction = 3001,
    ContentNotFound = 3002,
    HttpResponseError = 3003,
    HttpIsUnauthorized = 3004,
    NullResponseData = 3005,
    SongNotFound = 3006,
    ServerUnknownError = 3007,
};
void Describe(EnumBuilder<ResultCode>& e);

// Whether the code means success; one that does not fit the form in which it is given is logged.
bool CheckResultCode(ResultCode code, bool isGivenAsSuccess);

template <class T>
struct SdkResponse {
    SdkResponse(content::ResultCode code, std::string message)
        : ResultCode(code), IsSuccess(CheckResultCode(code, false)), ErrorMessage(std::move(message)) {}
    SdkResponse(content::ResultCode code, T data)
        : ResultCode(code), IsSuccess(CheckResultCode(code, true)), Data(std::move(data)) {}

    content::ResultCode ResultCode;
    bool IsSuccess;
    std::string ErrorMessage;
    T Data;
};

// Called once, on the main thread; it may be empty.
template <class T>
using Reply = std::function<void(const SdkResponse<T>&)>;

// ---- requests

struct InitRequest {
    std::string access_key, device_id, region;
    static void Describe(TypeBuilder<InitRequest>& t);
};

struct RefreshRequest {
    std::string refresh_token;
    static void Describe(TypeBuilder<RefreshRequest>& t);
};

struct LicenseCheckRequest {
    std::vector<std::string> song_ids;
    static void Describe(TypeBuilder<LicenseCheckRequest>& t);
};

enum class Sort_Type { None = 0, ASC = 1, DESC = 2 };
void Describe(EnumBuilder<Sort_Type>& e);

enum class SearchArtistType { Name = 0, Genre = 1, Popularity = 2 };
void Describe(EnumBuilder<SearchArtistType>& e);

// Becomes the query of a search; what is empty is left out.
struct SearchSongRequest {
    std::string keyword;
    std::string type;  // what the keyword is matched against: LykSearchType
    std::string songParamKey, songParamValue;
    std::vector<std::string> songIds;  // also the order of the answer
    std::string where;
    std::vector<std::string> contentIds;  // of files that the answer is to include
    std::string extraFields, sortBy;
    Sort_Type sortType = Sort_Type::None;
    std::string orderBy;
};

// ---- answers

// How the call went. No part of the JSON.
struct IResponse {
    int ResponseCode = 0;
    std::string ErrorMessage;

    bool IsGood() const { return ResponseCode == int(ResultCode::Success); }
};

struct RefreshResponse : IResponse {
    std::string game, media, refresh_token, token;
    static void Describe(TypeBuilder<RefreshResponse>& t);
};

struct InitResponse : RefreshResponse {
    std::string game_id, product_code;
    static void Describe(TypeBuilder<InitResponse>& t);
};

struct Paging {
    struct Cursor {
        std::string after, before;
        static void Describe(TypeBuilder<Cursor>& t);
    } cursors;
    std::string next, previous;
    static void Describe(TypeBuilder<Paging>& t);
};

struct SearchSongResponse : IResponse {
    std::vector<SongData> data;
    Paging paging;
    int total = 0;  // on all pages
    static void Describe(TypeBuilder<SearchSongResponse>& t);
};

struct ArtistResponse : IResponse {
    std::vector<Artist> data;
    Paging paging;
    int total = 0;
    static void Describe(TypeBuilder<ArtistResponse>& t);
};

struct LicenseCheckResponse : IResponse {
    int total = 0;
    std::vector<std::string> data;  // the songs whose rights hold
    static void Describe(TypeBuilder<LicenseCheckResponse>& t);
};

// A song that was asked for by its id. The service spells three members otherwise than in SongData.
struct SingleSongResponse : IResponse {
    std::vector<Artist> artists;
    std::vector<Content> contents;
    std::string duration, id, name;
    SongName song_name;
    int bitRates = 0;
    int speed = 0;
    std::string version, length;
    std::vector<std::string> genres;
    std::string fileType, thumbnailUrl;
    bool disable_offline_cache = false;
    std::vector<SongParam> song_params;
    static void Describe(TypeBuilder<SingleSongResponse>& t);
};

struct ErrorResponse {
    struct Error {
        int code = 0;
        std::string message, detail;
        static void Describe(TypeBuilder<Error>& t);
    } error;
    static void Describe(TypeBuilder<ErrorResponse>& t);
};

// From the headers of an answer. The three last are Unix times in milliseconds.
struct Observability {
    std::string current_timestamp, x_honeycomb_process_timestamp;
    bool x_honeycomb_sampling_status = false;
    int x_honeycomb_sampling_value = 0;
    std::string client_sent_time, server_receive_time, server_sent_time;
};

// Answers that the service has, and no operation asks for yet.
struct TopicResponse {
    std::vector<std::string> data;
    static void Describe(TypeBuilder<TopicResponse>& t);
};

struct MusicDataModel {
    std::string songname, mid, bin;
    static void Describe(TypeBuilder<MusicDataModel>& t);
};

struct NoteBotApiResponse {
    int code = 0;
    std::string msg;
    std::vector<MusicDataModel> data;
    static void Describe(TypeBuilder<NoteBotApiResponse>& t);
};

// Throws for a text that is no JSON object. The message never quotes the text, which may hold tokens.
void ReadReply(std::string_view text, const ValueType& type, void* record);
template <class T>
void ReadReply(std::string_view text, T& record) {
    ReadReply(text, ValueTypeOf<T>(), &record);
}

}  // namespace content
