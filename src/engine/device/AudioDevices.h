// Where the sound comes out. A device is described as its name and its type with a ';' between them:
// "Buds;TYPE_BLUETOOTH_A2DP".
#pragma once
#include "engine/base/Event.h"
#include "engine/device/PlatformService.h"

namespace engine {

class AudioDevices : public PlatformService<AudioDevices> {
public:
    // From now on each device that comes or goes is told.
    virtual void Watch(Callback<std::string> onAdded, Callback<std::string> onRemoved) = 0;
    virtual std::string Output() const = 0;

    static std::shared_ptr<AudioDevices> MakeStandIn();
};

// The built-in speaker, or what was plugged in last. The names of this machine's sound cards are not asked: a wrong
// guess at a headset would change the player's calibration.
class AudioDevicesStandIn : public AudioDevices, public StandIn {
public:
    void Watch(Callback<std::string> onAdded, Callback<std::string> onRemoved) override;
    std::string Output() const override;

    void PlugIn(const std::string& device);
    void Unplug(const std::string& device);

    std::vector<std::string> plugged;

private:
    Callback<std::string> added, removed;
};

}  // namespace engine
