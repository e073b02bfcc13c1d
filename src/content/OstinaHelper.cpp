/*
 * Appends the ids to the address, sends one request as a routine of the host component, and calls
 * back with the ids from the answer; after a failure it ends without a call.
 */
#include "content/OstinaHelper.h"

#include "app/LogV2.h"
#include "engine/data/WebRequest.h"
#include "engine/data/WebRoutes.h"

namespace content {

namespace {

// Both parameters are taken by value, because the routine goes on after a temporary OstinaHelper
// is gone.
Routine AskForRecommendations(std::string url, OstinaHelper::OnComplete onComplete) {
    app::LogV2::Log("Ostina Url: " + url);
    auto request = WebRequest::Get(WebRoutes::Secure(url));  // remote config has named it: never a file
    request.SetTimeLimit(60);
    co_await request;
    // A body that is no JSON becomes an empty value, whose "success" reads as false.
    const auto answer = ReadJson(request.Body()).value_or(Json());
    if (request.Failure() != WebFailure::None || !answer["success"].Bool()) co_return;
    std::vector<std::string> ids;
    for (const auto& id : answer["data"]["song_ids"].Items()) ids.push_back(id.ToText());
    app::LogV2::Log("Ostina response: " + Join(ids, ","));
    onComplete(ids);
}

}  // namespace

void OstinaHelper::Request(const Ref<Component>& host) const {
    std::vector<std::string> ids;
    // Escaped one by one, before the commas are put in: "a&b" becomes "a%26b" and cannot begin
    // another parameter.
    for (const auto& id : recentLykIDs) ids.push_back(EscapeUrl(id));
    host->RunRoutine(AskForRecommendations(api + Join(ids, ","), onComplete));
}

}  // namespace content
