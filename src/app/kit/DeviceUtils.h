// Whether the game runs on a tablet, which gets other sizes.
#pragma once

namespace app {

class DeviceUtils {
public:
    static bool IsAndroidTablet();
};

}  // namespace app
