/*
 * Describes the settings of effects so that they can be read by name from configuration text. The
 * enums list their values, the structs their fields, and DescribeEffectFlags joins the structs to
 * FeatureConfig, from which reading goes down into them. A field with Json goes by the text given
 * there, any other by its C++ name, so renaming a member without Json also changes the key that
 * configurations must use.
 */
#include "config/flags/EffectFlags.h"

#include "config/flags/FlagLists.h"

namespace config {

// A value added to an enum must be added to its list as well. The using line stays inside each
// function because names such as None, Random and Old occur in several enums and would clash
// outside.
void Describe(EnumBuilder<AudioVisualizerMode>& e) {
    using enum AudioVisualizerMode;
    e.Values<Bottom, SlideWay>();
}
void Describe(EnumBuilder<PerfectZoneType>& e) {
    using enum PerfectZoneType;
    e.Values<Button, Area>();
}
void Describe(EnumBuilder<StartExplosionType>& e) {
    using enum StartExplosionType;
    e.Values<Default, Instant>();
}
// Each layer has an enum of its own, so an effect of one can't be chosen for another; None and
// Random are common to all four.
void Describe(EnumBuilder<TopLayerVFX>& e) {
    using enum TopLayerVFX;
    e.Values<None, Random, Triangle, Wave, Star, MusicNote, Reflective>();
}
void Describe(EnumBuilder<MiddleLayerVFX>& e) {
    using enum MiddleLayerVFX;
    e.Values<None, Random, DotFadeV1, DotFadeV2, Mesh, Grid, Bokeh, Geometric>();
}
void Describe(EnumBuilder<BottomLayerVFX>& e) {
    using enum BottomLayerVFX;
    e.Values<None, Random, Fire, Aurora, Bubble, Water, Spotlight>();
}
void Describe(EnumBuilder<SideLayerVFX>& e) {
    using enum SideLayerVFX;
    e.Values<None, Random, DotFadeSide>();
}
// These are the spellings that a configuration must use, underscores included, as the field
// Variant is read by name.
void Describe(EnumBuilder<ProgressBarVariant>& e) {
    using enum ProgressBarVariant;
    e.Values<Old, New_DefaultPosition, New_TopBar>();
}
void Describe(EnumBuilder<StartingScreenType>& e) {
    using enum StartingScreenType;
    e.Values<Old, CardVFX>();
}
void Describe(EnumBuilder<ReviveVisual>& e) {
    using enum ReviveVisual;
    e.Values<Old, Mascot>();
}

void ThresholdData::Describe(TypeBuilder<ThresholdData>& t) {
    t.Fields<&ThresholdData::threshold, &ThresholdData::bonusPoints, &ThresholdData::skip>();
}

// With Replaced, the thresholds that are read take the place of those already in the list instead
// of being added to them.
void ComboVFXConfig::Describe(TypeBuilder<ComboVFXConfig>& t) { t.Field<&ComboVFXConfig::ThresholdDatas>().Replaced(); }

// Keys of two styles meet here: SfxEnabled and ThresholdDatas go by their C++ names, the other two
// by names with underscores.
void CallOutTextConfig::Describe(TypeBuilder<CallOutTextConfig>& t) {
    t.Field<&CallOutTextConfig::SfxEnabled>();
    t.Field<&CallOutTextConfig::ThresholdDatas>().Replaced();
    t.Field<&CallOutTextConfig::UseProgressBar>().Json("use_progress_bar");
    t.Field<&CallOutTextConfig::HitAfterMaxThreshold>().Json("hit_after_max_threshold");
}

void AccuracyTextConfig::Describe(TypeBuilder<AccuracyTextConfig>& t) {
    // The key is "ui", not a respelling of the member's name, so searching for TypeUI won't find
    // it in a configuration.
    t.Field<&AccuracyTextConfig::TypeUI>().Json("ui");
    t.Field<&AccuracyTextConfig::StreakPerfect>().Json("streak_perfect");
    t.Field<&AccuracyTextConfig::StreakPerfectLast>().Json("streak_perfect_last");
}

void TapAccuracyVFX::Describe(TypeBuilder<TapAccuracyVFX>& t) { t.Field<&TapAccuracyVFX::Scale>().Json("scale"); }

void TapBarVisualizerConfig::Describe(TypeBuilder<TapBarVisualizerConfig>& t) {
    t.Field<&TapBarVisualizerConfig::IsWave>().Json("is_wave");
    t.Field<&TapBarVisualizerConfig::WaveRange>().Json("wave_range");
    t.Field<&TapBarVisualizerConfig::WaveMaxHeight>().Json("wave_max_height");
    t.Field<&TapBarVisualizerConfig::WaveMinHeight>().Json("wave_min_height");
    t.Field<&TapBarVisualizerConfig::EnableBottomBar>().Json("enable_bottom_bar");
    t.Field<&TapBarVisualizerConfig::IdleOpacity>().Json("idle_opacity");
}

// Mode goes without AsName, unlike the enum in PerfectZoneConfig. Threshold is replaced as a
// whole, like the lists of thresholds above.
void AudioVisualizerConfig::Describe(TypeBuilder<AudioVisualizerConfig>& t) {
    t.Field<&AudioVisualizerConfig::Mode>();
    t.Field<&AudioVisualizerConfig::Threshold>().Replaced();
}

void ButtonConfig::Describe(TypeBuilder<ButtonConfig>& t) { t.Field<&ButtonConfig::Opacity>().Json("opacity"); }

void PerfectZoneConfig::Describe(TypeBuilder<PerfectZoneConfig>& t) {
    // AsName has the value written as its name: {"type": "Area"} chooses PerfectZoneType::Area.
    t.Field<&PerfectZoneConfig::Type>().Json("type").AsName();
    // A field, in spite of the enum value of the same name; its key is "Button" with a capital.
    t.Field<&PerfectZoneConfig::Button>();
}

void LaneTapEffectConfig::Describe(TypeBuilder<LaneTapEffectConfig>& t) {
    t.Field<&LaneTapEffectConfig::LaneSeparatorsHidden>();
}

void FeverModeConfig::Describe(TypeBuilder<FeverModeConfig>& t) {
    t.Field<&FeverModeConfig::IsEnableEffect>().Json("is_enable_effect");
    t.Field<&FeverModeConfig::IsEnableOverlay>().Json("is_enable_overlay");
    t.Field<&FeverModeConfig::IsEnableSFX>().Json("is_enable_sfx");
    t.Field<&FeverModeConfig::IsEnableShort>().Json("is_enable_short");
    t.Field<&FeverModeConfig::IsEnableLong>().Json("is_enable_long");
    t.Field<&FeverModeConfig::IsEnableBackground>().Json("is_enable_background");
    // The one key here without underscores: it must be written "ExcludedThemeIds".
    t.Field<&FeverModeConfig::ExcludedThemeIds>();
}

void CameraShakeConfig::Describe(TypeBuilder<CameraShakeConfig>& t) {
    t.Fields<&CameraShakeConfig::MoodChangeEnabled, &CameraShakeConfig::StreakEnabled, &CameraShakeConfig::Intensity,
             &CameraShakeConfig::Duration>();
}

void MoodChangeVFXConfig::Describe(TypeBuilder<MoodChangeVFXConfig>& t) { t.Field<&MoodChangeVFXConfig::UseOldSFX>(); }

void ActionPhaseVFXConfig::Describe(TypeBuilder<ActionPhaseVFXConfig>& t) {
    t.Field<&ActionPhaseVFXConfig::IsByDifficultyEnabled>();
}

void StartExplodeConfig::Describe(TypeBuilder<StartExplodeConfig>& t) { t.Field<&StartExplodeConfig::ExplosionType>(); }

// One choice for each of the four layers, each from that layer's own enum.
void ProgressiveMoodLevelSettings::Describe(TypeBuilder<ProgressiveMoodLevelSettings>& t) {
    t.Fields<&ProgressiveMoodLevelSettings::topLayerVFX, &ProgressiveMoodLevelSettings::middleLayerVFX,
             &ProgressiveMoodLevelSettings::bottomLayerVFX, &ProgressiveMoodLevelSettings::sideLayerVFX>();
}

void ProgressiveVFXConfig::Describe(TypeBuilder<ProgressiveVFXConfig>& t) {
    // The settings of the levels are described by ProgressiveMoodLevelSettings above, so a new
    // layer needs its entry there, not here.
    t.Field<&ProgressiveVFXConfig::MoodLevelSettings>();
}

void NewProgressBarUIConfig::Describe(TypeBuilder<NewProgressBarUIConfig>& t) {
    t.Field<&NewProgressBarUIConfig::Variant>().Json("variant").AsName();
    // Has no Json name, so its key is "enableFillBarParticle", while its neighbour's is
    // "enable_stars_animation".
    t.Field<&NewProgressBarUIConfig::enableFillBarParticle>();
    t.Field<&NewProgressBarUIConfig::enableStarsAnimation>().Json("enable_stars_animation");
}

void ScoreMultiplierConfig::Describe(TypeBuilder<ScoreMultiplierConfig>& t) {
    t.Field<&ScoreMultiplierConfig::Multiplier>().Json("multiplier");
}

void SongEndEffectConfig::Describe(TypeBuilder<SongEndEffectConfig>& t) { t.Field<&SongEndEffectConfig::EnableSFX>(); }

// One switch for each clip of SFXSoundClass, under names of its own: EnableSfxStartBtn stands
// beside StartBtnSound. A new sound needs an entry in both.
void ActionPhaseSoundConfig::Describe(TypeBuilder<ActionPhaseSoundConfig>& t) {
    t.Fields<&ActionPhaseSoundConfig::EnableSfxStartBtn, &ActionPhaseSoundConfig::EnableSfxMoodChange,
             &ActionPhaseSoundConfig::EnableSfxSongFinish, &ActionPhaseSoundConfig::EnableSfxReviveCountDown,
             &ActionPhaseSoundConfig::EnableSfxEndlessCountDown, &ActionPhaseSoundConfig::EnableSfxBottomTap,
             &ActionPhaseSoundConfig::EnableSfxScreenTap>();
}

void GameplayStartingScreenConfig::Describe(TypeBuilder<GameplayStartingScreenConfig>& t) {
    t.Fields<&GameplayStartingScreenConfig::Type, &GameplayStartingScreenConfig::SkipIntroAnimation>();
}

void EndlessModeConfig::Describe(TypeBuilder<EndlessModeConfig>& t) {
    t.Field<&EndlessModeConfig::CountDownDuration>().Json("count_down_duration");
    t.Field<&EndlessModeConfig::TimeSkipPerPress>().Json("time_skip_per_press");
}

void ReviveVisualConfig::Describe(TypeBuilder<ReviveVisualConfig>& t) {
    // The member has the name of its enum; the qualified name picks the member. {"revive_visual":
    // "Mascot"} chooses the second value.
    t.Field<&ReviveVisualConfig::ReviveVisual>().Json("revive_visual").AsName();
}

void SplashScreenConfig::Describe(TypeBuilder<SplashScreenConfig>& t) {
    t.Field<&SplashScreenConfig::EnableEffect>().Json("enable_effect");
}

// A free function that adds to a description of FeatureConfig already begun, so its fields are
// known only once whoever describes FeatureConfig has called it.
void DescribeEffectFlags(TypeBuilder<FeatureConfig>& t) {
    using F = FeatureConfig;
    // The member names are the outer keys, and their endings differ: ComboVFXConfig,
    // SplashScreenConfig and CallOutTextConfig keep "Config", the others go without. Together with
    // the inner keys this gives {"PerfectZone": {"type": "Area"}}.
    t.Fields<&F::ComboVFXConfig, &F::ActionPhaseSound, &F::LaneTapEffect, &F::AccuracyText, &F::SplashScreenConfig,
             &F::ActionPhaseVFX, &F::StartExplode, &F::MoodChangeVFX, &F::CameraShake, &F::FeverMode,
             &F::ProgressiveVFX, &F::CallOutTextConfig, &F::PerfectZone, &F::AudioVisualizer, &F::TapAccuracyVFX,
             &F::ScoreMultiplier, &F::TapBarVisualizer, &F::SongEndEffect, &F::EndlessMode, &F::NewProgressBar,
             &F::ReviveVisual, &F::GameplayStartingScreen, &F::PostGameplayMode>();
}

}  // namespace config
