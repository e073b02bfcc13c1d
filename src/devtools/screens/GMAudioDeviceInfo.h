#pragma once
#include "devtools/Room.h"
#include "engine/ui/Label.h"

namespace songs {
struct AudioDeviceInfo;
}

namespace devtools {

// What plays the sound, and what has been plugged in and out, the newest first.
class GMAudioDeviceInfo : public Component {
public:
    Ref<Label> brandName, model, type, rawType, logs;

    void OnEnable() override;
    void OnDisable() override { subscriptions.End(); }
    static void Describe(TypeBuilder<GMAudioDeviceInfo>& t);

private:
    void Note(const char* what, const songs::AudioDeviceInfo& device);
    void ShowDevice();
    Subscriptions subscriptions;
};

}  // namespace devtools
