// Rows of bars that stretch and take colour with the song's spectrum. One manager reads it in each frame, rows show it
// later in that frame, and the player's streak chooses their colours. The feature flag AudioVisualizer switches it all
// on, and tells where the bars stand.
#pragma once
#include "engine/base/Curve.h"
#include "engine/base/Gradient.h"
#include "engine/scene/Component.h"
#include "engine/sound/Spectrum.h"
#include "gameplay/core/HitPrecision.h"
#include "themes/Room.h"

namespace engine {
class AudioSource;
class Image;
class SpriteRenderer;
}  // namespace engine

namespace themes {

class AudioVisualizerManager : public Component {
public:
    int _sampleSize = 512;
    float _audioMultiplier = 40;         // before the logarithm
    float _spectrumStartCutoff = 0.05f;  // shares of the bins that are passed over, below
    float _spectrumEndCutoff = 0.2f;     // and above
    Curve _frequencyWeightCurve = Curve::Constant(1);
    Ref<SceneObject> _bottom, _slideWay;  // shown by the flag's mode

    std::vector<float> LoudnessValues;  // 0 to 1, evenly over the bins that count; 0 while no music plays

    void ComputeLoudness(std::span<const float> bins);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    static void Describe(TypeBuilder<AudioVisualizerManager>& t);

private:
    Ref<AudioSource> _audioSource;
    std::unique_ptr<Spectrum> _audioSamples;
};

// One row: its children whose names begin with the prefix, the first for the lowest sounds.
class AudioVisualizerInstance : public Component {
public:
    Ref<AudioVisualizerManager> _manager;
    std::string _visualizerNamePrefix = "Visualizer";
    Vector3 _startingScale = Vector3::One;  // factors of a bar's own scale: in silence,
    Vector3 _targetScaleFirst{1, 10, 1};    // and at the loudest
    Vector3 _targetScaleLast{1, 10, 1};
    Gradient _colorGradient;        // by loudness
    float _smoothSpeed = 15;        // shares of the way a second, downwards
    float _smoothAttackSpeed = 50;  // and upwards
    Curve _loudnessStrengthToMultiplier = Curve::Linear(0, 0, 1, 1);

    void SetColor(const Gradient& gradient) { _colorGradient = gradient; }

    void OnStart() override;
    void OnLateFrame() override;
    static void Describe(TypeBuilder<AudioVisualizerInstance>& t);

private:
    struct VisualizerObject {
        Ref<SceneObject> Transform;
        Vector3 OriginalScale;
        Ref<engine::SpriteRenderer> SpriteRenderer;
        Ref<engine::Image> Image;
    };

    float Step(bool isRising) const;

    std::vector<VisualizerObject> _objectsToVisualize;
};

// Gives the rows a gradient for each threshold of the streak; beyond the last one a rainbow shows.
class AudioVisualizerThreshold : public Component {
public:
    std::vector<int> _threshold;  // ascending; the flag may name others
    std::vector<Gradient> _colorGradients;
    std::vector<Ref<AudioVisualizerInstance>> _visualizerInstances;
    Ref<SceneObject> _rainbow;

    void UpdateColor(int levelIndex);
    void OnTileHit(const gameplay::OnTileHit_PointerDownArgs& args);

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    static void Describe(TypeBuilder<AudioVisualizerThreshold>& t);

private:
    int _currentLevel = -1;
};

}  // namespace themes
