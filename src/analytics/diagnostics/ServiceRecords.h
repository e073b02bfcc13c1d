// The shape in which the keys of the platform's services are described, service by service. The game neither reads nor
// writes it: its own keys stand in deployment.json.
#pragma once
#include "analytics/Room.h"

namespace analytics::diagnostics {

struct AdUnit {
    std::string id, format;
};

// One service on one platform.
struct PlatformEntry {
    std::string platform, bundleId;
    std::map<std::string, std::string> keys;
    std::vector<AdUnit> adUnits;
};
struct Android : PlatformEntry {};
struct Ios : PlatformEntry {};

struct FirebaseConfig {
    Android android;
    Ios ios;
};

struct PMPServiceConfig {
    FirebaseConfig analytics;
    std::map<std::string, std::vector<PlatformEntry>> others;  // by the service's name
};

struct PMP {
    PMPServiceConfig service_config;
};

struct AppTrackingTransparency {};

}  // namespace analytics::diagnostics
