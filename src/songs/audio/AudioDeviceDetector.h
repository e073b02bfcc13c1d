// Which speaker or headphones play the game. It tells analytics and its listeners of each device that is plugged in or
// out; the board and the calibration ask it whether there is a headset.
#pragma once
#include "app/Singletons.h"
#include "songs/Room.h"

namespace songs {

enum class AudioDeviceType : int { Unknown = 0, Internal = 1, Wire = 2, Wireless = 3, Bluetooth = 4 };
void Describe(EnumBuilder<AudioDeviceType>& e);
std::string ToEventString(AudioDeviceType type);  // "bluetooth"

struct AudioDeviceInfo {
    AudioDeviceType deviceType = AudioDeviceType::Unknown;
    std::string deviceRawType;  // "TYPE_WIRED_HEADSET"
    std::string deviceName;     // of a built-in one the phone's model

    std::string ToString() const;
};

class IAudioDevice {
public:
    virtual ~IAudioDevice() = default;
    virtual void RegisterEvents() = 0;
    virtual std::optional<AudioDeviceInfo> GetInfo() = 0;
    virtual std::optional<AudioDeviceInfo> ParseStringInfo(const std::string& param) = 0;
};

// Asks the platform's AudioDevices, and reads its descriptions.
class AudioDeviceAndroid : public IAudioDevice {
public:
    void RegisterEvents() override;
    std::optional<AudioDeviceInfo> GetInfo() override;
    std::optional<AudioDeviceInfo> ParseStringInfo(const std::string& param) override;
    static AudioDeviceType MapDeviceType(std::string_view rawType);
};

class AudioDeviceDetector : public app::MonoSingleton<AudioDeviceDetector> {
public:
    // Not for built-in devices.
    Event<AudioDeviceInfo> OnAudioDeviceAdded;
    Event<AudioDeviceInfo> OnAudioDeviceRemoved;
    Event<> OnOutputChanged;  // the sound may go another way now

    void RegisterAudioDeviceEvents();
    std::optional<AudioDeviceInfo> GetInfo();  // none where the platform does not tell
    static bool HasHeadset() {
        const auto device = Instance()->GetInfo();
        return device && device->deviceType > AudioDeviceType::Internal;
    }

    // What the platform sends: the description of a device.
    void OnAudioDeviceAddedAndroid(std::string param) { OnChange(param, true); }
    void OnAudioDeviceRemovedAndroid(std::string param) { OnChange(param, false); }

    // Replaces each character that takes two 16-bit units, as emoji do.
    static std::string RemoveSurrogatePairs(std::string_view str, std::string_view replacementCharacter);

    void OnCreate() override;
    static void Describe(TypeBuilder<AudioDeviceDetector>& t);

private:
    void OnChange(const std::string& param, bool isAdded);
    void Refresh();
    Routine RefreshLater();

    Shared<IAudioDevice> audioDevice = MakeShared<AudioDeviceAndroid>();
    std::optional<AudioDeviceInfo> currentDeviceInfo;
    bool isRegistered = false;
    RoutineHandle delayUdpate;
};

}  // namespace songs
