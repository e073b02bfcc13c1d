// Short pulses that the player feels in the hand.
#pragma once
#include "engine/base/Type.h"
#include "engine/device/PlatformService.h"

namespace engine {

// Stored settings hold these names.
enum class HapticTypes {
    Selection,
    Success,
    Warning,
    Failure,
    LightImpact,
    MediumImpact,
    HeavyImpact,
    RigidImpact,
    SoftImpact,
    None,
};
void Describe(EnumBuilder<HapticTypes>& e);

class Haptics : public PlatformService<Haptics> {
public:
    virtual void Play(HapticTypes type) = 0;
    virtual void Pulse(float intensity, float sharpness) = 0;  // both 0 to 1
    virtual void Stop() = 0;

    static std::shared_ptr<Haptics> MakeStandIn();
};

class HapticsStandIn : public Haptics, public StandIn {
public:
    void Play(HapticTypes type) override;
    void Pulse(float intensity, float sharpness) override;
    void Stop() override;
};

}  // namespace engine
