/*
 * Keeps a list of plugged devices, from which the output follows, and tells the watcher when it
 * changes.
 */
#include "engine/device/AudioDevices.h"

namespace engine {

std::shared_ptr<AudioDevices> AudioDevices::MakeStandIn() { return std::make_shared<AudioDevicesStandIn>(); }

void AudioDevicesStandIn::Watch(Callback<std::string> onAdded, Callback<std::string> onRemoved) {
    Note("Watch");
    added = std::move(onAdded);
    removed = std::move(onRemoved);
}

std::string AudioDevicesStandIn::Output() const {
    if (failing) return "";
    return plugged.empty() ? "Speaker;TYPE_BUILTIN_SPEAKER" : plugged.back();
}

void AudioDevicesStandIn::PlugIn(const std::string& device) {
    plugged.push_back(device);
    added(device);
}

void AudioDevicesStandIn::Unplug(const std::string& device) {
    // Takes out every equal entry but tells of it once; a device that is not in the list tells
    // nothing.
    if (std::erase(plugged, device) > 0) removed(device);
}

}  // namespace engine
