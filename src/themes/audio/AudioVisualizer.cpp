/*
 * Turns the music's spectrum into rows of bars that grow and change colour. The manager fills
 * LoudnessValues on each frame with numbers from 0 to 1, and every row reads them by index in its
 * late frame, so the first bar shows the lowest part of the range in use. A third component
 * listens to tile hits and gives the rows another gradient as the perfect streak passes its
 * thresholds. The feature's config chooses which of two places is shown and may replace the
 * thresholds.
 */
#include "themes/audio/AudioVisualizer.h"

#include "app/LogV2.h"
#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"
#include "gameplay/core/Counter.h"
#include "gameplay/core/NoteHitPrecisionLogic.h"
#include "themes/audio/SpectrumSource.h"
#include "themes/core/Indexed.h"

namespace themes {

// --- the manager

void AudioVisualizerManager::OnCreate() {
    const auto& flag = app::Singleton::FeatureConfig()->AudioVisualizer;
    // With the feature off no spectrum is made, which is why OnFrame checks for one.
    if (!flag.IsEnabled()) return Object()->SetActive(false);
    _audioSamples = std::make_unique<Spectrum>(_sampleSize, SpectrumWindow::BlackmanHarris);
    LoudnessValues.resize(_audioSamples->Bins().size());
    const bool isAtBottom = flag.Config().Mode == config::AudioVisualizerMode::Bottom;
    Show(_bottom, isAtBottom);
    Show(_slideWay, !isAtBottom);
}

void AudioVisualizerManager::OnStart() { _audioSource = MusicSource(); }

void AudioVisualizerManager::OnFrame() {
    if (_audioSamples && TakeSpectrum(_audioSource, *_audioSamples)) return ComputeLoudness(_audioSamples->Bins());
    // Without a reading the bars must sink to rest, not freeze at the last loudness.
    std::ranges::fill(LoudnessValues, 0.0f);
}

void AudioVisualizerManager::ComputeLoudness(std::span<const float> bins) {
    const auto count = static_cast<float>(LoudnessValues.size());
    const int start = static_cast<int>(_spectrumStartCutoff * count);
    const int span = static_cast<int>((1 - _spectrumEndCutoff) * count) - start;
    // Cutoffs that leave no bins between them keep the values as they are.
    if (span < 1) return;
    for (std::size_t i = 0; i < LoudnessValues.size(); ++i) {
        const float share = static_cast<float>(i) / count;
        const auto bin = static_cast<std::size_t>(start + static_cast<int>(share * static_cast<float>(span)));
        const float strength = bin < bins.size() ? bins[bin] : 0;
        // The added 1 makes silence exactly 0; a multiplied strength of 9 gives 1 before the
        // curve's weight, and louder is clamped.
        LoudnessValues[i] = Clamp01(_frequencyWeightCurve.At(share) * std::log10(strength * _audioMultiplier + 1));
    }
}

void AudioVisualizerManager::Describe(TypeBuilder<AudioVisualizerManager>& t) {
    using M = AudioVisualizerManager;
    t.Base<Component>();
    t.Fields<&M::_sampleSize, &M::_audioMultiplier, &M::_spectrumStartCutoff, &M::_spectrumEndCutoff,
             &M::_frequencyWeightCurve, &M::_bottom, &M::_slideWay>();
}
REGISTER_COMPONENT(AudioVisualizerManager);

// --- a row

void AudioVisualizerInstance::OnStart() {
    if (!_manager) {
        app::LogV2::LogError("Manager not assigned! Disabling this instance.");
        return SetEnabled(false);
    }
    // The order of the children decides which loudness a bar shows. The scale at this moment is
    // kept, as later scales are multiples of it.
    for (const auto& child : Object()->Children())
        if (child->Name().starts_with(_visualizerNamePrefix))
            _objectsToVisualize.push_back(
                {child, child->LocalScale(), child->GetComponent<SpriteRenderer>(), child->GetComponent<Image>()});
}

// The share of the way to go in this frame: a speed of 6 at 60 frames a second gives 0.1. The
// clamp keeps a long frame from overshooting.
float AudioVisualizerInstance::Step(bool isRising) const {
    return Clamp01((isRising ? _smoothAttackSpeed : _smoothSpeed) * Time::Delta());
}

void AudioVisualizerInstance::OnLateFrame() {
    if (!_manager) return;
    const std::size_t count = _objectsToVisualize.size();
    for (std::size_t i = 0; i < std::min(count, _manager->LoudnessValues.size()); ++i) {
        const auto& bar = _objectsToVisualize[i];
        const float loudness = _manager->LoudnessValues[i];
        // Runs from 0 at the first bar to 1 at the last, so five bars get 0, 0.25, 0.5, 0.75 and
        // 1. A single bar gets 0, which avoids a division by zero.
        const float place = count < 2 ? 0 : static_cast<float>(i) / static_cast<float>(count - 1);
        const Vector3 loudest = Lerp(_targetScaleFirst, _targetScaleLast, place);
        const Vector3 wanted =
            bar.OriginalScale * Lerp(_startingScale, loudest, _loudnessStrengthToMultiplier.At(loudness));
        const Vector3 now = bar.Transform->LocalScale();
        // Squared lengths tell whether the bar is growing, which picks the attack speed.
        bar.Transform->SetLocalScale(Lerp(now, wanted, Step(Dot(wanted, wanted) > Dot(now, now))));

        const auto tint = [&](Color& color) {
            // Here the current opacity stands for the last loudness when choosing between rising
            // and falling.
            color = Lerp(color, _colorGradient.At(loudness), Step(loudness > color.a));
        };
        if (bar.SpriteRenderer) tint(bar.SpriteRenderer->color);
        if (bar.Image) tint(bar.Image->color);
    }
}

void AudioVisualizerInstance::Describe(TypeBuilder<AudioVisualizerInstance>& t) {
    using I = AudioVisualizerInstance;
    t.Base<Component>();
    t.Fields<&I::_manager, &I::_visualizerNamePrefix, &I::_startingScale, &I::_targetScaleFirst, &I::_targetScaleLast,
             &I::_colorGradient, &I::_smoothSpeed, &I::_smoothAttackSpeed, &I::_loudnessStrengthToMultiplier>();
}
REGISTER_COMPONENT(AudioVisualizerInstance);

// --- colours by the streak

void AudioVisualizerThreshold::OnStart() {
    // Thresholds from the config win; without them the authored ones stay.
    _threshold = app::Singleton::FeatureConfig()->AudioVisualizer.Config().Threshold.value_or(_threshold);
    UpdateColor(0);
}

void AudioVisualizerThreshold::OnEnable() {
    gameplay::NoteHitPrecisionLogic::OnTileHit_PointerDown.Add(this, &AudioVisualizerThreshold::OnTileHit);
}

// The event is static and outlives this component, so it must let go of it here.
void AudioVisualizerThreshold::OnDisable() {
    gameplay::NoteHitPrecisionLogic::OnTileHit_PointerDown.Remove(this, &AudioVisualizerThreshold::OnTileHit);
}

// The level is the place of the last threshold reached, plus one: with 10, 20 and 50, a streak of
// 25 gives 2. The thresholds must therefore rise. A broken streak gives 0 at once.
void AudioVisualizerThreshold::OnTileHit(const gameplay::OnTileHit_PointerDownArgs&) {
    const int streak = gameplay::Counter::current_perfect_streak;
    if (streak != 0 && _threshold.empty()) return;
    int level = 0;
    for (int i = 0; streak != 0 && i < std::ssize(_threshold); ++i)
        if (EntryAt(_threshold, i) <= streak) level = i + 1;
    // Rows are recoloured only when the level changes, not on each hit.
    if (std::exchange(_currentLevel, level) != level) UpdateColor(level);
}

void AudioVisualizerThreshold::UpdateColor(int levelIndex) {
    if (_visualizerInstances.empty() || _colorGradients.empty()) return;
    const int level = std::clamp(levelIndex, 0, static_cast<int>(_colorGradients.size()) - 1);
    for (const auto& row : _visualizerInstances)
        if (row) row->SetColor(EntryAt(_colorGradients, level));
    // The rainbow comes with the top level. As the level is clamped to the gradients, three
    // thresholds need four gradients to reach it.
    Show(_rainbow, level >= std::ssize(_threshold));
}

void AudioVisualizerThreshold::Describe(TypeBuilder<AudioVisualizerThreshold>& t) {
    using T = AudioVisualizerThreshold;
    t.Base<Component>();
    t.Fields<&T::_threshold, &T::_colorGradients, &T::_visualizerInstances, &T::_rainbow>();
}
REGISTER_COMPONENT(AudioVisualizerThreshold);

}  // namespace themes
