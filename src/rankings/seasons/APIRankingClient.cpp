/*
 * Posts a form and hands the callback one JSON object: the body where it parses as an object,
 * otherwise a record with nothing but a detail.
 */
#include "rankings/seasons/APIRankingClient.h"

#include "config/GameConst.h"
#include "engine/data/WebRequest.h"

namespace rankings {

void APIRankingClient::SetUserRankingData(Shared<UserRankingModel> data) {
    userRankingData = std::move(data);
    needUpdate = true;
}

Routine APIRankingClient::IESendRequest(std::string url, Json data, Callback<Json> callback) {
    WebFields form{{"accessKey", accessKey}, {"version", config::GameConst::VERSION}};
    if (!data.IsNull()) form.emplace_back("data", data.Write());
    auto request = WebRequest::PostForm(url, form);
    request.SetHeader("accesskey", accessKey);
    request.SetTimeLimit(10);
    co_await request;

    // An answer with an error status still has its body read, so the service's own JSON reaches
    // the caller in place of the request's error text.
    const bool hasBody = request.Failure() == WebFailure::None || request.Failure() == WebFailure::Status;
    const auto answer = hasBody ? ReadJson(request.Body()) : std::nullopt;
    if (answer && answer->IsObject()) co_return callback(*answer);
    const auto error = request.Error().empty() ? "Error! data couldn't get." : request.Error();
    Log::Info(error);
    callback(Json::Object({{"detail", error}}));
}

}  // namespace rankings
