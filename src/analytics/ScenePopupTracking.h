// Remembers which screen is shown and which popups lie over it, under the names that analytics use.
// Stub: it remembers nothing.
#pragma once
#include "analytics/Room.h"

namespace analytics {

class ScenePopupTracking {
public:
    static void StoreCurrentScene(const std::string&) {}
    static void StoreCurrentPopup(const std::string&) {}
    static void RemoveCurrentPopup(const std::string&) {}
    static std::string GetCurrentScenePopup() { return ""; }
};

}  // namespace analytics
