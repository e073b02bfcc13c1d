// Tells once how long it took from the start of the program to the home screen, which calls LogLaunchTime whenever it
// appears. AnalyticsHelper listens; where it does not yet, the time of this run is never told.
#pragma once
#include "analytics/Room.h"
#include "app/Singletons.h"
#include "engine/base/Value.h"

namespace analytics {

class LaunchTimeTracker : public app::MonoSingleton<LaunchTimeTracker> {
public:
    using Parameters = Dictionary<std::string, Value>;

    static constexpr const char* EVENT_APP_LAUNCH_TIME = "app_launch_time";
    static constexpr const char* PARAM_TIME = "time";
    static constexpr const char* PARAM_DEVICE_NAME = "device_name";
    static constexpr const char* PARAM_DEVICE_OS_VERSION = "device_os_version";

    Event<const std::string&, const Parameters&> logEventFunction;

    static void LogLaunchTime();
    void LogEvent(const std::string& eventName, const Parameters& parameters) {
        logEventFunction.Raise(eventName, parameters);
    }
    static void Describe(TypeBuilder<LaunchTimeTracker>& t);

private:
    bool isLog = false;
};

}  // namespace analytics
