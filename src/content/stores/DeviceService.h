// By what the content service knows this device.
#pragma once
#include "content/Room.h"

namespace content {

class DeviceService {
public:
    static constexpr auto AdsIdKey = "@Lyk_AdsId_key@";

    static std::string DeviceUniqueId();
    static std::string GetAdvertisingID();
    static bool SaveAdvertisingID(std::string_view id);  // false for an empty one
};

}  // namespace content
