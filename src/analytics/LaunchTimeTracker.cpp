#include "analytics/LaunchTimeTracker.h"

#include "engine/base/Time.h"
#include "engine/device/Device.h"

namespace analytics {

void LaunchTimeTracker::LogLaunchTime() {
    const auto tracker = Instance();
    if (!tracker || std::exchange(tracker->isLog, true)) return;
    tracker->LogEvent(EVENT_APP_LAUNCH_TIME, {{PARAM_TIME, static_cast<float>(Time::Real())},
                                              {PARAM_DEVICE_NAME, Device().model},
                                              {PARAM_DEVICE_OS_VERSION, Device().system}});
}

void LaunchTimeTracker::Describe(TypeBuilder<LaunchTimeTracker>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(LaunchTimeTracker);

}  // namespace analytics
