// Calls of functions in the cloud whose answers are shared: who asks for the same within a minute gets the same answer.
//
//     auto top = co_await ParseEngine::CallFunctionAsync<TopHundred>("GetEachSongTop100|" + songId, parameters);
//     if (top.error.empty()) Show(top.result);
//
// Behind the bar stands a name for the answer; function and name together tell what is the same.
#pragma once
#include "app/CloudResultData.h"
#include "app/Room.h"
#include "engine/base/Static.h"
#include "engine/data/Record.h"
#include "engine/device/CloudFunctions.h"

namespace app {

class ParseEngine {
public:
    template <class T>
    static Task<CloudResultData<T>> CallFunctionAsync(std::string name, Json parameters, bool isForceRequest = false) {
        const auto answer = co_await Call(std::move(name), std::move(parameters), isForceRequest);
        CloudResultData<T> data{answer.error.empty() ? 0 : NetworkError, answer.error, {}};
        if (answer.error.empty() && !ReadRecord(answer.result, data.result)) data.error = "unreadable answer";
        co_return data;
    }

    static inline Static<float> timeOut{60.0f};  // seconds for which an answer is shared

private:
    static constexpr int NetworkError = -101;
    static Task<CloudAnswer> Call(std::string name, Json parameters, bool isForceRequest);
};

}  // namespace app
