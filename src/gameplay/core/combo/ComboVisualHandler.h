// What is called out when a streak reaches its next stage, and the stages with their looks and sounds. The gameplay
// scene has one; a theme may bring its own.
#pragma once
#include <vector>

#include "config/flags/EffectFlags.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/sound/AudioClip.h"
#include "gameplay/Room.h"

namespace engine {
class ParticleSystem;
}

namespace gameplay {

class CallOutText;

struct AdaptiveAudioData {
    Asset<AudioClip> Clip;
    float Average_dBs = 0;  // of all of it; while it is 0, it is measured at the first use
    static void Describe(TypeBuilder<AdaptiveAudioData>& t);
};

struct ComboThreshold {
    Asset<engine::Sprite> Sprite;
    Ref<ParticleSystem> Particle;  // in place of the sprite
    AdaptiveAudioData AudioData;
    config::ThresholdData ThresholdData;
    static void Describe(TypeBuilder<ComboThreshold>& t);
};

class ComboVisualHandler : public Component {
public:
    const Ref<gameplay::CallOutText>& CallOutText() const { return _callOutText; }  // may be none
    std::vector<ComboThreshold>& Thresholds() { return _thresholds; }

    void SetComboParticle(const Ref<ParticleSystem>& particle, int score);
    void SetCombo(const Asset<Sprite>& sprite, int score);
    void PlayAnimation();
    void StopAllParticles();
    // Stage by stage. Those beyond the list stay as they were authored; what the list has more looks like the last one.
    void UpdateThresholdData(const std::vector<config::ThresholdData>& configThresholds);

    static void Describe(TypeBuilder<ComboVisualHandler>& t);

private:
    Ref<gameplay::CallOutText> _callOutText;
    std::vector<ComboThreshold> _thresholds;
};

}  // namespace gameplay
