// Dresses the canvas bar (StarCrownBarUI) for the song's difficulty, and has its sparks and its look in later passes.
#pragma once
#include "engine/draw/Material.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Component.h"
#include "gameplay/Room.h"

namespace engine {
class Element;
class ParticleSystem;
}  // namespace engine

namespace gameplay {

// The look for some difficulties.
class ProgressBarStyleConfig : public SettingsAsset {
public:
    std::vector<std::string> DifficultyTags;
    Asset<Material> BarPreset;
    Color VfxColor = Color::White;
    Ref<SceneObject> SpecialEffectPrefab;  // a template; may be none
    static void Describe(TypeBuilder<ProgressBarStyleConfig>& t);
};

class StarCrownBarVisualizer : public Component {
public:
    // A tag that no style lists counts as "normal".
    void ApplyDifficultyStyle(const std::string& currentDifficultyTag);
    void ToggleEndlessModeVisuals(bool isActive) { Show(_endlessModeBarEffect, isActive); }
    void PlayHeadParticle();       // anew
    void TriggerUpdateParticle();  // unless it plays
    static void Describe(TypeBuilder<StarCrownBarVisualizer>& t);

private:
    Asset<ProgressBarStyleConfig> StyleOf(const std::string& tag) const;

    Ref<Element> _barUIFX;
    Ref<ParticleSystem> _headProgressVFX;
    Ref<ParticleSystem> _bodyProgressVFX;
    Ref<SceneObject> _endlessModeBarEffect;
    Ref<SceneObject> _specialEffectContainer;
    std::vector<Asset<ProgressBarStyleConfig>> _styleConfigs;
    Ref<SceneObject> _currentSpecialEffect;
};

}  // namespace gameplay
