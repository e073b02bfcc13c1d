/*
 * Forwards a combo's picture, particles and animation to the call-out text, and brings the list of
 * stages into line with the config. Without a call-out text the forwarding calls do nothing.
 */
#include "gameplay/core/combo/ComboVisualHandler.h"

#include "engine/draw/ParticleSystem.h"
#include "gameplay/core/combo/CallOutText.h"

namespace gameplay {

void ComboVisualHandler::SetComboParticle(const Ref<ParticleSystem>& particle, int score) {
    if (_callOutText) _callOutText->SetComboParticle(particle, score);
}

void ComboVisualHandler::SetCombo(const Asset<Sprite>& sprite, int score) {
    if (_callOutText) _callOutText->SetCombo(sprite, score);
}

void ComboVisualHandler::PlayAnimation() {
    if (_callOutText) _callOutText->PlayAnimation();
}

void ComboVisualHandler::StopAllParticles() {
    // Stages added by UpdateThresholdData hold the same particle system as the last authored one,
    // so it may be told more than once.
    for (const auto& stage : _thresholds)
        if (stage.Particle) stage.Particle->StopAndClear();
}

void ComboVisualHandler::UpdateThresholdData(const std::vector<config::ThresholdData>& configThresholds) {
    // New stages are copies of the last authored one, so an empty list has nothing to copy and
    // stays empty. With three authored and five configured, stages 3 and 4 (counted from 0) take
    // the looks and sound of stage 2, and then their own ThresholdData below.
    if (_thresholds.empty()) return;
    if (_thresholds.size() < configThresholds.size()) {
        const auto last = _thresholds.back();
        _thresholds.resize(configThresholds.size(), last);
    }
    for (std::size_t i = 0; i < configThresholds.size(); ++i) _thresholds[i].ThresholdData = configThresholds[i];
}

void AdaptiveAudioData::Describe(TypeBuilder<AdaptiveAudioData>& t) {
    t.Fields<&AdaptiveAudioData::Clip, &AdaptiveAudioData::Average_dBs>();
}

void ComboThreshold::Describe(TypeBuilder<ComboThreshold>& t) {
    t.Fields<&ComboThreshold::Sprite, &ComboThreshold::Particle, &ComboThreshold::AudioData,
             &ComboThreshold::ThresholdData>();
}

void ComboVisualHandler::Describe(TypeBuilder<ComboVisualHandler>& t) {
    t.Base<Component>();
    t.Fields<&ComboVisualHandler::_callOutText, &ComboVisualHandler::_thresholds>();
}
REGISTER_COMPONENT(ComboVisualHandler);

}  // namespace gameplay
