/*
 * Turns the platform's messages about audio devices into a known current output, analytics and
 * events. AudioDeviceAndroid reads each description; OnChange then renews currentDeviceInfo, tells
 * analytics and listeners of devices that are not built in, and has the output looked at once more
 * a second later. GetInfo and HasHeadset answer from currentDeviceInfo when it is filled, so they
 * are as recent as the last Refresh.
 */
#include "songs/audio/AudioDeviceDetector.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/device/AudioDevices.h"
#include "engine/device/Device.h"

namespace songs {

REGISTER_COMPONENT(AudioDeviceDetector);

namespace {

void TellOfDevice(const std::string& text) { app::LogV2::Log("[AudioDeviceInfo] " + text); }

void PlugHeadset(bool isIn) {
    const std::string headset = "Headset;TYPE_WIRED_HEADSET";
    // Only an AudioDevicesStandIn can be plugged by hand; with another kind of AudioDevices the
    // cast gives null and the entry does nothing.
    if (const auto devices = dynamic_cast<AudioDevicesStandIn*>(&AudioDevices::Current()))
        isIn ? devices->PlugIn(headset) : devices->Unplug(headset);
}

}  // namespace

DEVELOPER_ENTRY("Songs/Plug a headset in", From::Anywhere, [] { PlugHeadset(true); });
DEVELOPER_ENTRY("Songs/Unplug the headset", From::Anywhere, [] { PlugHeadset(false); });

void Describe(EnumBuilder<AudioDeviceType>& e) {
    using enum AudioDeviceType;
    e.Values<Unknown, Internal, Wire, Wireless, Bluetooth>();
}

std::string ToEventString(AudioDeviceType type) { return Lower(ToText(type)); }

std::string AudioDeviceInfo::ToString() const {
    if (deviceRawType.empty() || deviceName.empty()) return "AudioDeviceInfo";
    return "type: " + ToEventString(deviceType) + " rawType:" + deviceRawType + " name:" + deviceName;
}

// ---- the platform's side

void AudioDeviceAndroid::RegisterEvents() {
    TellOfDevice("registering for device events");
    const auto detector = AudioDeviceDetector::Instance();
    AudioDevices::Current().Watch({detector, &AudioDeviceDetector::OnAudioDeviceAddedAndroid},
                                  {detector, &AudioDeviceDetector::OnAudioDeviceRemovedAndroid});
}

std::optional<AudioDeviceInfo> AudioDeviceAndroid::GetInfo() {
    const auto description = AudioDevices::Current().Output();
    TellOfDevice(description);
    return ParseStringInfo(description);
}

// Needs exactly one semicolon: "Buds;TYPE_BLE_HEADSET" becomes a Bluetooth device named Buds,
// while "A;B;TYPE_WIRED_HEADSET" has three parts, is logged as an error and gives none. An empty
// text gives none without an error.
std::optional<AudioDeviceInfo> AudioDeviceAndroid::ParseStringInfo(const std::string& param) {
    if (param.empty()) return std::nullopt;
    const auto parts = Split(param, ';');
    if (parts.size() != 2) {
        app::LogV2::LogError("[AudioDeviceInfo] cant parse param: " + param);
        return std::nullopt;
    }
    const auto type = MapDeviceType(parts[1]);
    const bool isBuiltIn = type == AudioDeviceType::Internal;
    return AudioDeviceInfo{type, parts[1],
                           isBuiltIn ? Device().model : AudioDeviceDetector::RemoveSurrogatePairs(parts[0], "?")};
}

// Names are compared exactly, so "type_wired_headset" is Unknown. HasHeadset then says no, because
// it compares numbers and Unknown, 0, lies below Internal, 1; the order of AudioDeviceType matters
// for that.
AudioDeviceType AudioDeviceAndroid::MapDeviceType(std::string_view rawType) {
    using enum AudioDeviceType;
    static const std::pair<AudioDeviceType, std::vector<std::string_view>> kinds[] = {
        {Internal, {"TYPE_BUILTIN_SPEAKER", "TYPE_BUILTIN_EARPIECE", "TYPE_BUILTIN_MIC", "TYPE_BUILTIN_SPEAKER_SAFE"}},
        {Wire,
         {"TYPE_WIRED_HEADSET", "TYPE_WIRED_HEADPHONES", "TYPE_LINE_ANALOG", "TYPE_LINE_DIGITAL", "TYPE_AUX_LINE",
          "TYPE_HDMI", "TYPE_HDMI_ARC", "TYPE_HDMI_EARC", "TYPE_USB_DEVICE", "TYPE_USB_ACCESSORY", "TYPE_USB_HEADSET",
          "TYPE_DOCK", "TYPE_TELEPHONY"}},
        {Wireless, {"TYPE_FM", "TYPE_FM_TUNER", "TYPE_IP"}},
        {Bluetooth,
         {"TYPE_BLUETOOTH_A2DP", "TYPE_BLUETOOTH_SCO", "TYPE_BLE_HEADSET", "TYPE_BLE_SPEAKER", "TYPE_BLE_BROADCAST"}},
    };
    for (const auto& [type, names] : kinds)
        if (std::ranges::count(names, rawType)) return type;
    return Unknown;
}

// ---- the detector

void AudioDeviceDetector::Describe(TypeBuilder<AudioDeviceDetector>& t) { t.Base<MonoSingleton>(); }

void AudioDeviceDetector::OnCreate() { RegisterAudioDeviceEvents(); }

void AudioDeviceDetector::RegisterAudioDeviceEvents() {
    // The flag is set before the call, so the platform is asked to watch once, however often this
    // is called.
    if (!std::exchange(isRegistered, true)) audioDevice->RegisterEvents();
}

std::optional<AudioDeviceInfo> AudioDeviceDetector::GetInfo() {
    // A missing answer is not remembered: the platform is asked again at the next call.
    if (!currentDeviceInfo) currentDeviceInfo = audioDevice->GetInfo();
    return currentDeviceInfo;
}

void AudioDeviceDetector::OnChange(const std::string& param, bool isAdded) {
    using analytics::AnalyticsHelper;
    TellOfDevice((isAdded ? "On Audio device added native:" : "On Audio device removed native:") + param);
    if (const auto info = audioDevice->ParseStringInfo(param)) {
        // Comes before the events, so that a listener who asks HasHeadset gets the new state.
        Refresh();
        if (info->deviceType != AudioDeviceType::Internal) {
            isAdded ? AnalyticsHelper::LogAudioDeviceConnect(*info) : AnalyticsHelper::LogAudioDeviceDisconnect(*info);
            (isAdded ? OnAudioDeviceAdded : OnAudioDeviceRemoved).Raise(*info);
        }
    }
    // Done for unreadable messages too. Stopping the earlier wait leaves a single late Refresh,
    // one second after the last of several messages.
    delayUdpate.Stop();
    delayUdpate = RunRoutine(RefreshLater());
}

// The system may change the way of the sound only after it has told of the device.
Routine AudioDeviceDetector::RefreshLater() {
    co_await Seconds(1);
    Refresh();
}

void AudioDeviceDetector::Refresh() {
    currentDeviceInfo = audioDevice->GetInfo();
    // Raised at each look, even if the device is the same as before.
    OnOutputChanged.Raise();
}

std::string AudioDeviceDetector::RemoveSurrogatePairs(std::string_view str, std::string_view replacementCharacter) {
    std::string plain;
    for (size_t at = 0; at < str.size();) {
        const size_t begin = at;
        const char32_t code = NextCodePoint(str, at);
        // A real U+FFFD takes three bytes in UTF-8 and is kept; the same code from another number
        // of bytes counts as damage. In "Buds 🎧é" the headphones are 0x1F3A7, above 0xFFFF, and
        // are replaced, while é stays: "Buds ?é".
        const bool isDamaged = code == 0xFFFD && at - begin != 3;  // as half of a pair is
        plain += code > 0xFFFF || isDamaged ? replacementCharacter : str.substr(begin, at - begin);
    }
    return plain;
}

}  // namespace songs
