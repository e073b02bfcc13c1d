/*
 * Chooses between the two sets of mood sounds by a feature flag, and measures the level of the
 * clips in both, so that either set is ready whichever the flag picks.
 */
#include "themes/core/ThemeConfig.h"

#include "app/registry/Singleton.h"
#include "config/flags/EffectFlags.h"
#include "config/flags/FeatureConfig.h"
#include "gameplay/core/combo/ComboVisualHandler.h"
#include "songs/audio/DSPHelper.h"

namespace themes {

const ThemeConfig::MoodSounds& ThemeConfig::GetActiveSFXDictionary() const {
    return app::Singleton::FeatureConfig()->MoodChangeVFX.Config().UseOldSFX ? _tapSFXDictOld : _tapSFXDict;
}

void ThemeConfig::CacheTapSFXAudioVariables() {
    // The inner loop runs over a copy, because Set writes to the dictionary that is being read. A
    // mood without a clip keeps its entry as it was.
    for (auto* sounds : {&_tapSFXDict, &_tapSFXDictOld})
        for (const auto& [mood, sound] : MoodSounds(*sounds)) {
            if (!sound.Clip) continue;
            const float level =
                songs::DSPHelper::CalculateAverageDB(sound.Clip, _tapSFXSampleRange.x, _tapSFXSampleRange.y);
            sounds->Set(mood, {.Clip = sound.Clip, .Average_dBs = level});
        }
}

void ThemeConfig::Describe(TypeBuilder<ThemeConfig>& t) {
    using C = ThemeConfig;
    t.Base<SettingsAsset>();
    t.Fields<&C::ScoreIngameOffset, &C::_startBtnSound, &C::_songFinishSound, &C::_tapEffectColor, &C::_tapEffectConfig,
             &C::_excludedTapEffectTypes, &C::_tileLongDissolveConfig, &C::_comboVisualHandler, &C::_comboEffect,
             &C::_tapSFXDict, &C::_tapSFXDictOld, &C::_tapSFXSampleRange>();
}
REGISTER_TYPE(ThemeConfig);

}  // namespace themes
