#include "app/kit/WebUtils.h"

#include "app/Deployment.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"

namespace app {

Routine WebUtils::CheckInternet(Callback<bool> callback) {
    if (Device().reachability == Reachability::None) {
        callback(false);
        co_return;
    }
    auto request = WebRequest::Get(ServiceAddress("connectivity", "/generate_204"));
    request.SetTimeLimit(10);
    co_await request;
    callback(request.Failure() == WebFailure::None || request.Status() == 429);
}

}  // namespace app
