// Which speaker or headphones play the game.
// Stub: no other device is ever plugged in.
#pragma once
#include "app/Singletons.h"
#include "songs/Room.h"

namespace songs {

enum class AudioDeviceType : int { Unknown = 0, Internal = 1, Wire = 2, Wireless = 3, Bluetooth = 4 };
void Describe(EnumBuilder<AudioDeviceType>& e);
std::string ToEventString(AudioDeviceType type);  // "bluetooth"

struct AudioDeviceInfo {
    AudioDeviceType deviceType = AudioDeviceType::Unknown;
    std::string deviceRawType;
    std::string deviceName;
};

class AudioDeviceDetector : public app::MonoSingleton<AudioDeviceDetector> {
public:
    Event<AudioDeviceInfo> OnAudioDeviceAdded;
    Event<AudioDeviceInfo> OnAudioDeviceRemoved;

    void RegisterAudioDeviceEvents() {}
    std::optional<AudioDeviceInfo> GetInfo() const { return std::nullopt; }
    static bool HasHeadset() {
        const auto device = Instance()->GetInfo();
        return device && device->deviceType > AudioDeviceType::Internal;
    }
    static void Describe(TypeBuilder<AudioDeviceDetector>& t);
};

}  // namespace songs
