// The entries that the launcher shows under the game's icon.
#pragma once
#include "engine/device/PlatformService.h"

namespace engine {

class Shortcuts : public PlatformService<Shortcuts> {
public:
    // The id of the one by which the player has come, once; else "".
    virtual std::string GetPendingShortcut() = 0;
    virtual void AddDynamicShortcut() = 0;
    virtual void RemoveAllDynamicShortcut() = 0;

    static std::shared_ptr<Shortcuts> MakeStandIn();
};

// Publishes nothing; launches come by LaunchFile.
class ShortcutsStandIn : public Shortcuts, public StandIn {
public:
    std::string GetPendingShortcut() override;
    void AddDynamicShortcut() override { Note("AddDynamicShortcut"); }
    void RemoveAllDynamicShortcut() override { Note("RemoveAllDynamicShortcut"); }
};

}  // namespace engine
