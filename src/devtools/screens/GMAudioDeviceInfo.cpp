/*
 * Shows the current audio device and logs changes while the panel is enabled. OnEnable subscribes
 * to the detector and shows the device at once; each event then goes through Note, which logs it
 * and asks the detector anew. OnDisable ends the subscriptions, so enabling again does not log an
 * event twice.
 */
#include "devtools/screens/GMAudioDeviceInfo.h"

#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "songs/audio/AudioDeviceDetector.h"

namespace devtools {

void GMAudioDeviceInfo::Describe(TypeBuilder<GMAudioDeviceInfo>& t) {
    using G = GMAudioDeviceInfo;
    t.Base<Component>();
    t.Fields<&G::brandName, &G::model, &G::type, &G::rawType, &G::logs>();
}

void GMAudioDeviceInfo::OnEnable() {
    using songs::AudioDeviceInfo;
    const auto detector = songs::AudioDeviceDetector::Instance();
    subscriptions.Add(
        detector->OnAudioDeviceAdded.Add(this, [this](AudioDeviceInfo device) { Note("Added", device); }));
    subscriptions.Add(
        detector->OnAudioDeviceRemoved.Add(this, [this](AudioDeviceInfo device) { Note("Removed", device); }));
    ShowDevice();
}

void GMAudioDeviceInfo::Note(const char* what, const songs::AudioDeviceInfo& device) {
    // The old log is the last argument, which puts the new line above it.
    logs->SetText(Format("\n-Device {0}: {1}{2}", what, device.ToString(), logs->Text()));
    ShowDevice();
}

void GMAudioDeviceInfo::ShowDevice() {
    const auto device = songs::AudioDeviceDetector::Instance()->GetInfo();
    // Without a current device the labels keep the last one.
    if (!device) return;
    model->SetText(device->deviceName);
    brandName->SetText("");
    type->SetText(ToEventString(device->deviceType));
    rawType->SetText(device->deviceRawType);
}
REGISTER_COMPONENT(GMAudioDeviceInfo);

}  // namespace devtools
