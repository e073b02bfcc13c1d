/*
 * Shares one cloud call among those who ask for the same thing. A call is known by its function
 * and key, and its task is stored as soon as the request starts, so later callers join it even
 * while the answer is on its way.
 */
#include "app/ParseEngine.h"

#include "app/LogV2.h"
#include "engine/base/Time.h"

namespace app {

namespace {

struct DataParseEngine {
    std::string request;
    std::string key;
    Task<CloudAnswer> data;
    double timeRequest = 0;

    std::string Describe() const {
        return "keyDict: " + key + " request " + request + " timeRequest: " + ToText(Time::Real() - timeRequest);
    }
};
Static<std::vector<DataParseEngine>> listDataParseEngine;

}  // namespace

// Parameters are not compared: calls that differ only in them need different keys behind the bar.
Task<CloudAnswer> ParseEngine::Call(std::string name, Json parameters, bool isForceRequest) {
    const auto bar = name.find('|');
    const auto request = name.substr(0, bar);
    // "GetTop|12" calls "GetTop" with the key "12"; without a bar the function's name is the key
    // as well.
    const auto key = bar == name.npos ? request : name.substr(bar + 1);
    if (request.empty()) {
        Log::Error("CallFunctionAsync: name invalid");
        return ReadyTask(CloudAnswer{.error = "name invalid"});
    }
    auto& calls = *listDataParseEngine;
    const auto found = std::ranges::find_if(
        calls, [&](const DataParseEngine& call) { return call.request == request && call.key == key; });
    if (found != calls.end()) {
        // Age counts from the request, not from the answer. At the limit itself the call is made
        // anew.
        if (!isForceRequest && Time::Real() - found->timeRequest < *timeOut) {
            LogV2::Log("GET ============== " + found->Describe());
            return found->data;
        }
        // The old entry goes first, so that each pair of function and key has one at most.
        calls.erase(found);
    }
    calls.push_back({request, key, CloudFunctions::Current().Call(request, std::move(parameters)), Time::Real()});
    LogV2::Log("REQUEST ============== " + calls.back().Describe());
    return calls.back().data;
}

}  // namespace app
