/*
 * Picks the first style that lists the difficulty, puts its material, particle colour and special
 * effect on the bar, and plays the sparks at the head of the fill. Dressing anew replaces the
 * earlier effect and switches the endless look off, so that look has to be switched on afterwards.
 */
#include "gameplay/effects/hud/StarCrownBarVisualizer.h"

#include "engine/draw/Material.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Element.h"

namespace gameplay {

Asset<ProgressBarStyleConfig> StarCrownBarVisualizer::StyleOf(const std::string& tag) const {
    // Both sides are lowered, so HARD finds a style that lists hard.
    const auto isWanted = [wanted = Lower(tag)](const std::string& listed) { return Lower(listed) == wanted; };
    for (const auto& style : _styleConfigs)
        if (style && std::ranges::any_of(style->DifficultyTags, isWanted)) return style;
    return nullptr;
}

void StarCrownBarVisualizer::ApplyDifficultyStyle(const std::string& currentDifficultyTag) {
    if (_currentSpecialEffect) Destroy(_currentSpecialEffect);
    ToggleEndlessModeVisuals(false);
    auto style = StyleOf(currentDifficultyTag);
    if (!style) style = StyleOf("normal");
    // By now the old effect is given up, but material and colour stay as they were.
    if (!style) return;
    if (_barUIFX && style->BarPreset) _barUIFX->material = style->BarPreset;
    if (_bodyProgressVFX) _bodyProgressVFX->startColor = _bodyProgressVFX->startColorTo = style->VfxColor;
    if (style->SpecialEffectPrefab)
        _currentSpecialEffect = Instantiate(style->SpecialEffectPrefab, _specialEffectContainer);
}

void StarCrownBarVisualizer::PlayHeadParticle() {
    if (!_headProgressVFX) return;
    // Stopping first lets a burst that is still playing begin again, where TriggerUpdateParticle
    // would leave it alone.
    _headProgressVFX->Stop();
    _headProgressVFX->Play();
}

void StarCrownBarVisualizer::TriggerUpdateParticle() {
    if (_headProgressVFX && !_headProgressVFX->IsPlaying()) _headProgressVFX->Play();
}

void StarCrownBarVisualizer::Describe(TypeBuilder<StarCrownBarVisualizer>& t) {
    using S = StarCrownBarVisualizer;
    t.Base<Component>();
    // _currentSpecialEffect is not listed, as it is made at run time.
    t.Fields<&S::_barUIFX, &S::_headProgressVFX, &S::_bodyProgressVFX, &S::_endlessModeBarEffect,
             &S::_specialEffectContainer, &S::_styleConfigs>();
}
REGISTER_COMPONENT(StarCrownBarVisualizer);

void ProgressBarStyleConfig::Describe(TypeBuilder<ProgressBarStyleConfig>& t) {
    using P = ProgressBarStyleConfig;
    t.Base<SettingsAsset>();
    t.Fields<&P::DifficultyTags, &P::BarPreset, &P::VfxColor, &P::SpecialEffectPrefab>();
}
REGISTER_TYPE(ProgressBarStyleConfig);

}  // namespace gameplay
