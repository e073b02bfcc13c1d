/*
 * Builds web requests and wraps them in routines that wait for the end and then hand `res` either
 * data or an error. Get, Post and Put share Exchange, while DownloadImage decodes the body to a
 * picture and makes a texture of it.
 */
#include "app/sdk/WebRequestHelper.h"

#include "engine/data/WebRequest.h"
#include "engine/draw/Texture.h"

namespace app {

namespace {

// Takes its parameters by value, since the routine goes on after the call that made it has
// returned and a reference could dangle by then.
Routine Exchange(WebRequest request, std::string method, WebRequestHelper::Answered res) {
    co_await request;
    ResponseData response;
    if (request.Failure() == WebFailure::None) {
        Log::Info(method + " complete!");
        response.data = request.Body();
    } else {
        response.error = WebRequestHelper::ParseError(request.Body());
        // For POST and PUT the real status replaces what the body said. A GET keeps the statusCode
        // of the body, or 0 if it had none.
        if (method != "GET") response.error->statusCode = request.Status();
    }
    res(response);
}

WebRequest WithBearer(WebRequest request, const std::string& token) {
    request.SetHeader("Authorization", "bearer " + token);
    return request;
}

}  // namespace

Routine WebRequestHelper::Get(std::string uri, std::string token, Answered res) {
    return Exchange(WithBearer(WebRequest::Get(std::move(uri)), token), "GET", std::move(res));
}

Routine WebRequestHelper::Post(std::string uri, std::string data, Answered res) {
    return Exchange(WebRequest::PostJson(std::move(uri), std::move(data)), "POST", std::move(res));
}

Routine WebRequestHelper::Put(std::string uri, std::string token, std::string data, Answered res) {
    return Exchange(WithBearer(WebRequest::PutJson(std::move(uri), std::move(data)), token), "PUT", std::move(res));
}

Routine WebRequestHelper::DownloadImage(std::string imageUrl, Answered res) {
    // Shared by the decoder, which fills it, and this routine, which reads it after the wait.
    const auto picture = std::make_shared<Picture>();
    auto request = WebRequest::Get(std::move(imageUrl));
    // False for a body that is no picture, which makes the request count as failed although the
    // server answered.
    request.DecodeWith([picture](const std::string& body) { return static_cast<bool>(*picture = ReadPicture(body)); });
    co_await request;
    if (request.Failure() != WebFailure::None) co_return res({.error = ParseError(request.Body())});
    Log::Info("Download img complete!");
    res({.data = Texture::Make(*picture)});
}

ErrorResponseData WebRequestHelper::ParseError(std::string_view rawError) {
    ErrorResponseData error;
    // Logs only a body that could be read; the caller gets an error record in both cases.
    if (ReadRecord(rawError, error, {.exactNames = true})) Log::Error(error.message);
    return error;
}

void ErrorResponseData::Describe(TypeBuilder<ErrorResponseData>& t) {
    t.Fields<&ErrorResponseData::error, &ErrorResponseData::message, &ErrorResponseData::statusCode>();
}

}  // namespace app
