/*
 * Passes on the engine's device id and keeps an advertising id in the settings.
 */
#include "content/stores/DeviceService.h"

#include "engine/data/Settings.h"
#include "engine/device/Device.h"

namespace content {

std::string DeviceService::DeviceUniqueId() { return Device().id; }

std::string DeviceService::GetAdvertisingID() { return Settings::GetText(AdsIdKey); }

bool DeviceService::SaveAdvertisingID(std::string_view id) {
    if (id.empty()) return false;
    Settings::SetText(AdsIdKey, id);
    // Flushed at once, so the id does not wait for a later flush.
    Settings::Flush();
    return true;
}

}  // namespace content
