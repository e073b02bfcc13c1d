/*
 * Describes the requests and answers of the content service to the type system, checks result
 * codes and reads the text of an answer into a record. ReadReply is given a record together with
 * its type and fills it by the fields listed here, so one function serves all the kinds of answer.
 * The lists must keep step with the structs.
 */
#include "content/client/ApiRecords.h"

#include "engine/base/Log.h"
#include "engine/data/Record.h"

namespace content {

void Describe(EnumBuilder<ResultCode>& e) {
    using enum ResultCode;
    e.Values<Success, UnknownError, ExceptionFlow, InvalidAccessKey, DownloadFailure, TaskIsCanceled, TaskIsFaulted,
             InvalidUrl, DownloadTimeOut, DownloadFullDisk, DownloadSharingViolation, DownloadFileAlreadyExist,
             LicenseOfflineRestriction, ContentNotFound, HttpResponseError, HttpIsUnauthorized, NullResponseData,
             SongNotFound, ServerUnknownError>();
}

void Describe(EnumBuilder<Sort_Type>& e) { e.Values<Sort_Type::None, Sort_Type::ASC, Sort_Type::DESC>(); }

void Describe(EnumBuilder<SearchArtistType>& e) {
    using enum SearchArtistType;
    e.Values<Name, Genre, Popularity>();
}

// Tells whether a code means success, and logs when that does not fit the kind of response it was
// given for. A mismatch neither throws nor changes the result. UnknownError is itself not below
// the bound, so given as success it logs an error and returns false. The place of a new code in
// the enum therefore decides how it counts.
bool CheckResultCode(ResultCode code, bool isGivenAsSuccess) {
    const bool isSuccess = code < ResultCode::UnknownError;
    if (isSuccess && !isGivenAsSuccess)
        Log::Warning(
            "Something wrong. This constructor is designed for error response. The statusCode must be larger than "
            "ResultCode.UnknownError(UnknownError)");
    if (!isSuccess && isGivenAsSuccess)
        Log::Error(
            "Something wrong. This constructor is designed for success response. The statusCode must be lass than "
            "ResultCode.UnknownError(UnknownError)");
    return isSuccess;
}

// The record must be of the type that is passed along, since the pointer itself says nothing about
// it. Throws when the record cannot be filled, so callers have to be ready for an exception.
void ReadReply(std::string_view text, const ValueType& type, void* record) {
    const auto json = ReadJson(text);
    // The order of the tests matters: json may only be looked into once it is known to hold a
    // value. The text "[]" parses but is no object, so it throws just as broken text does.
    if (!json || !json->IsObject() || !ReadValue(*json, type, record, {.exactNames = true}))
        throw std::runtime_error("The answer is no JSON object");
}

void InitRequest::Describe(TypeBuilder<InitRequest>& t) {
    t.Fields<&InitRequest::access_key, &InitRequest::device_id, &InitRequest::region>();
}

void RefreshRequest::Describe(TypeBuilder<RefreshRequest>& t) { t.Field<&RefreshRequest::refresh_token>(); }

void LicenseCheckRequest::Describe(TypeBuilder<LicenseCheckRequest>& t) { t.Field<&LicenseCheckRequest::song_ids>(); }

void RefreshResponse::Describe(TypeBuilder<RefreshResponse>& t) {
    using S = RefreshResponse;
    t.Fields<&S::game, &S::media, &S::refresh_token, &S::token>();
}

void InitResponse::Describe(TypeBuilder<InitResponse>& t) {
    // The game, the media and both tokens come from the base, so a field added to the refresh
    // answer is read at the first sign-in too.
    t.Base<RefreshResponse>();
    t.Fields<&InitResponse::game_id, &InitResponse::product_code>();
}

void Paging::Cursor::Describe(TypeBuilder<Cursor>& t) { t.Fields<&Cursor::after, &Cursor::before>(); }

void Paging::Describe(TypeBuilder<Paging>& t) { t.Fields<&Paging::cursors, &Paging::next, &Paging::previous>(); }

void SearchSongResponse::Describe(TypeBuilder<SearchSongResponse>& t) {
    t.Fields<&SearchSongResponse::data, &SearchSongResponse::paging, &SearchSongResponse::total>();
}

void ArtistResponse::Describe(TypeBuilder<ArtistResponse>& t) {
    t.Fields<&ArtistResponse::data, &ArtistResponse::paging, &ArtistResponse::total>();
}

// Unlike the two answers above it has no paging, so it carries no cursor to a next page.
void LicenseCheckResponse::Describe(TypeBuilder<LicenseCheckResponse>& t) {
    t.Fields<&LicenseCheckResponse::total, &LicenseCheckResponse::data>();
}

void SingleSongResponse::Describe(TypeBuilder<SingleSongResponse>& t) {
    using S = SingleSongResponse;
    // Names are matched exactly, and here it is fileType, bitRates and thumbnailUrl where SongData
    // has file_type, bit_rates and thumbnail_url. Renaming either to suit the other would change
    // which members are read.
    t.Fields<&S::artists, &S::contents, &S::duration, &S::id, &S::name, &S::song_name, &S::bitRates, &S::speed,
             &S::version, &S::length, &S::genres, &S::fileType, &S::thumbnailUrl, &S::disable_offline_cache,
             &S::song_params>();
}

void ErrorResponse::Error::Describe(TypeBuilder<Error>& t) {
    t.Fields<&Error::code, &Error::message, &Error::detail>();
}

// The details lie one level down, as in {"error": {"message": "..."}}.
void ErrorResponse::Describe(TypeBuilder<ErrorResponse>& t) { t.Field<&ErrorResponse::error>(); }

void TopicResponse::Describe(TypeBuilder<TopicResponse>& t) { t.Field<&TopicResponse::data>(); }

void MusicDataModel::Describe(TypeBuilder<MusicDataModel>& t) {
    t.Fields<&MusicDataModel::songname, &MusicDataModel::mid, &MusicDataModel::bin>();
}

// Here the code and the message stand beside the data, not inside an error object as in
// ErrorResponse.
void NoteBotApiResponse::Describe(TypeBuilder<NoteBotApiResponse>& t) {
    t.Fields<&NoteBotApiResponse::code, &NoteBotApiResponse::msg, &NoteBotApiResponse::data>();
}

}  // namespace content
