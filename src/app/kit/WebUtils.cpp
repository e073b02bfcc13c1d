/*
 * Answers false at once when the device is offline, and otherwise judges by a web request.
 */
#include "app/kit/WebUtils.h"

#include "app/Deployment.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"

namespace app {

Routine WebUtils::CheckInternet(Callback<bool> callback, std::string address) {
    if (!Device().IsOnline()) {
        callback(false);
        co_return;
    }
    if (address.empty()) address = ServiceAddress("connectivity", "/generate_204");
    auto request = WebRequest::Get(address);
    request.SetTimeLimit(10);
    co_await request;
    // Status 429 (too many requests) is still a server's answer, so the internet was reached.
    callback(request.Failure() == WebFailure::None || request.Status() == 429);
}

}  // namespace app
