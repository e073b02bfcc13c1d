/*
 * Sends a cloud function's parameters as a POST and hands back either an error text or the
 * "result" part of the answer.
 */
#include "player/cloud/HttpCloudFunctions.h"

#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/data/WebRequest.h"

namespace player {

Task<CloudAnswer> HttpCloudFunctions::Call(std::string name, Json parameters) {
    constexpr double TimeLimit = 60;
    auto address = config::ConfigManager::Instance()->configsFrb->newParseUrl;
    // The configured address may come with or without its final slash.
    if (!address.ends_with('/')) address += '/';
    auto request = WebRequest::PostJson(address + "functions/" + EscapeUrl(name), parameters.Write());
    request.SetTimeLimit(TimeLimit);
    co_await request;
    if (request.Failure() != WebFailure::None) co_return CloudAnswer{"NetworkError : " + request.Error(), {}};
    // A body that cannot be parsed becomes an empty Json, and the error text stays empty.
    const auto answer = ReadJson(request.Body()).value_or(Json());
    co_return CloudAnswer{"", answer["result"]};
}

}  // namespace player
