/*
 * Calls a device a tablet when its smallest width exceeds 599.
 */
#include "app/kit/DeviceUtils.h"

#include "engine/device/Device.h"

namespace app {

bool DeviceUtils::IsAndroidTablet() { return engine::Device().smallestWidth > 599; }

}  // namespace app
