/*
 * Keeps two names for the device in memory, each made when first asked for. The network's name is
 * a copy of the device's at that moment, so a later SetNewDeviceId doesn't change it.
 */
#include "config/device/SystemHelper.h"

#include "config/GameConst.h"
#include "engine/base/Text.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace config {

namespace {
Static<std::string> _deviceUniqueID;
Static<std::string> _networkUniqueID;
}  // namespace

std::string SystemHelper::deviceUniqueID() {
    // An id of "AB-12" becomes "anr_ab12".
    if (_deviceUniqueID->empty()) _deviceUniqueID = Lower("ANR_" + Replace(Device().id, "-", ""));
    return *_deviceUniqueID;
}

// The id is taken as it stands, without prefix or lower case, and replaces the built one at once.
void SystemHelper::SetNewDeviceId(const std::string& deviceId) {
    _deviceUniqueID = deviceId;
    Settings::SetText(GameConst::DEVICE_ID_PREF, deviceId);
}

std::string SystemHelper::deviceNetworkUniqueID() {
    if (_networkUniqueID->empty()) _networkUniqueID = deviceUniqueID();
    return *_networkUniqueID;
}

void SystemHelper::ChangeNetworkIdForTesting(const std::string& testDeviceId) { _networkUniqueID = testDeviceId; }

}  // namespace config
