// By which name services know this device.
#pragma once
#include <string>

namespace config {

class SystemHelper {
public:
    // "anr_" and the device's own id. Stays the same as long as the installation, unless an account brings another.
    static std::string deviceUniqueID();
    static void SetNewDeviceId(const std::string& deviceId);
    static std::string deviceNetworkUniqueID();
    static void ChangeNetworkIdForTesting(const std::string& testDeviceId);
};

}  // namespace config
