// Single events for our funnel server, each a form that is posted at once. One that fails is lost.
#pragma once
#include "analytics/Room.h"
#include "engine/data/Record.h"
#include "engine/data/WebRequest.h"

namespace analytics {

class KX_Analytics {
public:
    struct ResultData {
        int result_code = -102;  // -101: the answer could not be used
        std::string detail, event_name;
        static void Describe(TypeBuilder<ResultData>& t);
    };

    static Static<std::string> urlLogEventFN;  // deployment.json tells the host of "funnel"

    static void LogEventFunnel(const std::string& name);

    // T is a described record with `detail` and `result_code`.
    template <class T>
    static Task<> IESendRequested(std::string url, WebFields form, Callback<T> callback) {
        if (url.empty()) co_return;
        const auto request = WebRequest::PostForm(url, form);
        co_await request;
        const bool hasAnswer = request.Failure() != WebFailure::Connection;
        Log::Info(hasAnswer ? request.Body() : request.Error());
        if (!callback) co_return;
        T failed;
        failed.detail = request.Error();
        if (hasAnswer) {
            failed.result_code = -101;
            try {
                const auto answer = ReadRecord<T>(request.Body(), {.problem = &failed.detail});
                if (answer) co_return callback(*answer);
            } catch (const std::exception& failure) {
                failed.detail = failure.what();
            }
        }
        callback(failed);
    }

    // "" until the platform has answered, which the first call asks it to.
    static std::string GetAdvertisingID();
    static std::string GetDeviceID();
    static std::string GetAppsflyerID();
    static std::string GetCountryCode();
};

}  // namespace analytics
