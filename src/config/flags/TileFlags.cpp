/*
 * Maps the settings of tiles and notes to config data: a Describe lists a struct's members for its
 * TypeBuilder, and DescribeTileFlags attaches these structs to FeatureConfig as sections. Members
 * are given as member pointers, so renaming one breaks the build until its entry here follows.
 * Where Json gives a key, that text is independent of the member's name and has to match the data.
 * Starting values stand in the header.
 */
#include "config/flags/TileFlags.h"

#include "config/flags/FlagLists.h"

namespace config {

// The builder knows just the values it is given, so a new condition has to be added here as well
// as to the enum.
void Describe(EnumBuilder<NoteHapticCondition>& e) {
    using enum NoteHapticCondition;
    e.Values<Off, All, Perfect>();
}
// DefaultConfig::Parse looks up the text of enable_haptic_tile through this description, so
// renaming a value changes which texts are accepted.
void Describe(EnumBuilder<HapticTypeConfig>& e) {
    using enum HapticTypeConfig;
    e.Values<Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact, SoftImpact,
             None>();
}

void WavyAndFlickNoteConfig::Describe(TypeBuilder<WavyAndFlickNoteConfig>& t) {
    // The key has a space and capitals and does not follow from the member's name.
    t.Field<&WavyAndFlickNoteConfig::FlickNoteDistance>().Json("Flick Note");
    t.Fields<&WavyAndFlickNoteConfig::FlickNoteTutSessionRevive, &WavyAndFlickNoteConfig::WavyNoteTutSessionRevive>();
}

void AllLaneFlickNoteConfig::Describe(TypeBuilder<AllLaneFlickNoteConfig>& t) {
    t.Fields<&AllLaneFlickNoteConfig::FlickDistance, &AllLaneFlickNoteConfig::AllLaneFlickNoteTutSessionRevive>();
}

void AllLaneStrongConfig::Describe(TypeBuilder<AllLaneStrongConfig>& t) {
    t.Field<&AllLaneStrongConfig::ReplaceStrongNoteWithSingle>().Json("replace_strong_note_with_single");
    t.Field<&AllLaneStrongConfig::CameraShakeEnabled>().Json("camera_shake_enabled");
    t.Field<&AllLaneStrongConfig::CameraShakeIntensity>().Json("camera_shake_intensity");
    t.Field<&AllLaneStrongConfig::CameraShakeDuration>().Json("camera_shake_duration");
    t.Field<&AllLaneStrongConfig::SfxEnabled>().Json("sfx_enabled");
}

void StrongNoteConfig::Describe(TypeBuilder<StrongNoteConfig>& t) {
    t.Field<&StrongNoteConfig::IsEnableEffect>().Json("is_enable_effect");
    t.Field<&StrongNoteConfig::IsEnableOverlay>().Json("is_enable_overlay");
    t.Field<&StrongNoteConfig::IsEnableSFX>().Json("is_enable_sfx");
}

void SpamNoteConfig::Describe(TypeBuilder<SpamNoteConfig>& t) {
    t.Fields<&SpamNoteConfig::SpamAmount, &SpamNoteConfig::SpamNoteTutSessionRevive>();
}

void TraceNoteConfig::Describe(TypeBuilder<TraceNoteConfig>& t) {
    t.Field<&TraceNoteConfig::TraceNoteTutSessionRevive>().Json("traceNoteTutSessionRevive");
}

void SlideTileConfig::Describe(TypeBuilder<SlideTileConfig>& t) {
    t.Field<&SlideTileConfig::SlideTileTutSessionRevive>().Json("slideTileTutSessionRevive");
}

void NewUIXLongNoteConfig::Describe(TypeBuilder<NewUIXLongNoteConfig>& t) {
    t.Field<&NewUIXLongNoteConfig::BodyObjectEnabled>().Json("body_object_enabled");
    // AllLaneStrongConfig uses the same three camera_shake keys; they stay apart because each
    // struct is a section of its own in FeatureConfig.
    t.Field<&NewUIXLongNoteConfig::CameraShakeEnabled>().Json("camera_shake_enabled");
    t.Field<&NewUIXLongNoteConfig::CameraShakeIntensity>().Json("camera_shake_intensity");
    t.Field<&NewUIXLongNoteConfig::CameraShakeDuration>().Json("camera_shake_duration");
}

void FeatureTileLongHoldTick::Describe(TypeBuilder<FeatureTileLongHoldTick>& t) {
    // Data says note_time_unit_divider for what code calls TimeTickMultiplier, so search for both
    // names when tracing this value.
    t.Field<&FeatureTileLongHoldTick::TimeTickMultiplier>().Json("note_time_unit_divider");
    t.Fields<&FeatureTileLongHoldTick::TapExplosionEnabled, &FeatureTileLongHoldTick::HoldParticleEnabled>();
}

void TileColliderSizeConfig::Describe(TypeBuilder<TileColliderSizeConfig>& t) {
    t.Fields<&TileColliderSizeConfig::SizeYMultiplier, &TileColliderSizeConfig::OffsetYAddition>();
}

void FeatureHapticFeedback::Describe(TypeBuilder<FeatureHapticFeedback>& t) {
    t.Fields<&FeatureHapticFeedback::HapticShortNote, &FeatureHapticFeedback::HapticLongNote,
             &FeatureHapticFeedback::DefaultHapticTypeConfig, &FeatureHapticFeedback::LongTileHoldHapticTypeConfig>();
}

// Adds eleven sections to the builder it is given. A new struct of flags needs a member in
// FeatureConfig and an entry in this list, besides its own Describe. F::TileColliderSizeConfig and
// F::AllLaneStrongConfig are members here, not the types of the same names.
void DescribeTileFlags(TypeBuilder<FeatureConfig>& t) {
    using F = FeatureConfig;
    t.Fields<&F::WavyAndFlickNote, &F::TileColliderSizeConfig, &F::NoteHapticFeedBack, &F::LongNoteHoldTick,
             &F::StrongNote, &F::TraceNote, &F::SlideTile, &F::AllLaneStrongConfig, &F::SpamNote, &F::NewUIXLongNote,
             &F::AllLaneFlickNote>();
}

}  // namespace config
