#include "songs/audio/AudioDeviceDetector.h"

#include "engine/base/Text.h"

namespace songs {

REGISTER_COMPONENT(AudioDeviceDetector);

void AudioDeviceDetector::Describe(TypeBuilder<AudioDeviceDetector>& t) { t.Base<MonoSingleton>(); }

void Describe(EnumBuilder<AudioDeviceType>& e) {
    using enum AudioDeviceType;
    e.Values<Unknown, Internal, Wire, Wireless, Bluetooth>();
}

std::string ToEventString(AudioDeviceType type) { return Lower(ToText(type)); }

}  // namespace songs
