#include "engine/device/Haptics.h"

namespace engine {

void Describe(EnumBuilder<HapticTypes>& e) {
    using enum HapticTypes;
    e.Values<Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact, SoftImpact,
             None>();
}

std::shared_ptr<Haptics> Haptics::MakeStandIn() { return std::make_shared<HapticsStandIn>(); }

void HapticsStandIn::Play(HapticTypes type) { Note("Play " + ToText(type)); }
void HapticsStandIn::Pulse(float intensity, float sharpness) {
    Note("Pulse " + ToText(intensity) + " " + ToText(sharpness));
}

void HapticsStandIn::Stop() { Note("Stop"); }

}  // namespace engine
