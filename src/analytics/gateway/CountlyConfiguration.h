// The settings of the event gateway, "settings/CountlyConfiguration.json", and the typed shape in which its events are
// exported. The gateway reads only the last two settings; the others are for a delivery.
#pragma once
#include "analytics/Room.h"
#include "engine/scene/Assets.h"

namespace analytics {

class CountlyConfiguration : public SettingsAsset {
public:
    std::string ServerUrl = "https://gateway.invalid";
    std::string AppKey, Salt;
    bool EnablePost = false;
    bool EnableTestMode = false;
    bool EnableConsoleErrorLogging = false;
    bool IgnoreSessionCooldown = false;
    int NotificationMode = 0;  // a test mode; 0 is none
    int SessionDuration = 0;
    bool EnableManualSessionHandling = false;
    int EventQueueThreshold = 30;
    int StoredRequestLimit = 1000;
    int TotalBreadcrumbsAllowed = 100;
    bool EnableAutomaticCrashReporting = false;
    bool EnableSendEvent = true;
    bool EnableFirebaseEvent = true;

    static void Describe(TypeBuilder<CountlyConfiguration>& t);
};

// One of the four carries the value.
struct EventValue {
    std::string string_value;
    int int_value = 0;
    float float_value = 0;
    double double_value = 0;
};

struct EventParam {
    std::string key;
    EventValue value;
};

struct EventRoot {
    std::string event_date;
    std::int64_t event_timestamp = 0;
    std::string event_name;
    std::vector<EventParam> event_params;
};

}  // namespace analytics
