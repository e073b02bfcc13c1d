// Remembers which screen is shown and which popups lie over it, under the names that analytics use. Screens, tabs and
// popups report themselves as they come and go; the force-close record asks where the player is. Nothing is saved.
#pragma once
#include "analytics/Room.h"

namespace analytics {

class ScenePopupTracking {
public:
    // What those report who are no scene and no view. A see-all list adds a blank and its title.
    static constexpr const char* SEE_ALL = "see_all";
    static constexpr const char* SEARCH = "search";
    static constexpr const char* SETTINGS = "settings";
    static constexpr const char* INGAMEPOPUP = "ingamepopup";
    static constexpr const char* INTROSCENE = "introscene";

    static void StoreCurrentScene(const std::string& sceneName);
    static void StoreCurrentPopup(const std::string& popupName);
    // Any popup but a see-all list also ends all see-all lists.
    static void RemoveCurrentPopup(const std::string& popupName);
    static std::string GetCurrentScenePopup();  // the topmost popup, else the screen
    static std::string StandardizeName(const std::string& name);
};

}  // namespace analytics
