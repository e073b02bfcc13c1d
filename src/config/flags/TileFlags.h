// What the flags of tiles and notes set. Each can come from remote config without a new release.
#pragma once
#include "config/Room.h"

namespace config {

enum class NoteHapticCondition { Off, All, Perfect };
void Describe(EnumBuilder<NoteHapticCondition>& e);
enum class HapticTypeConfig {
    Selection,
    Success,
    Warning,
    Failure,
    LightImpact,
    MediumImpact,
    HeavyImpact,
    RigidImpact,
    SoftImpact,
    None
};
void Describe(EnumBuilder<HapticTypeConfig>& e);

// Wavy and flick tiles: flick distance, revive during their tutorial.
struct WavyAndFlickNoteConfig {
    float FlickNoteDistance = 1;
    bool FlickNoteTutSessionRevive = false;
    bool WavyNoteTutSessionRevive = false;
    static void Describe(TypeBuilder<WavyAndFlickNoteConfig>& t);
};

// All-lane flick notes.
struct AllLaneFlickNoteConfig {
    float FlickDistance = 0.5;
    bool AllLaneFlickNoteTutSessionRevive = false;
    static void Describe(TypeBuilder<AllLaneFlickNoteConfig>& t);
};

// All-lane strong notes.
struct AllLaneStrongConfig {
    bool ReplaceStrongNoteWithSingle = true;
    bool CameraShakeEnabled = true;
    float CameraShakeIntensity = 1;
    float CameraShakeDuration = 0.3;
    bool SfxEnabled = true;
    static void Describe(TypeBuilder<AllLaneStrongConfig>& t);
};

// Strong-note effect, overlay and sound.
struct StrongNoteConfig {
    bool IsEnableEffect = true;
    bool IsEnableOverlay = true;
    bool IsEnableSFX = true;
    static void Describe(TypeBuilder<StrongNoteConfig>& t);
};

// Rapid-tap notes.
struct SpamNoteConfig {
    int SpamAmount = 2;
    bool SpamNoteTutSessionRevive = false;

    static bool IsZODSongs(std::string_view actionPhaseTheme);
    static void Describe(TypeBuilder<SpamNoteConfig>& t);
};

// Trace tiles: revive during their tutorial.
struct TraceNoteConfig {
    bool TraceNoteTutSessionRevive = false;
    static void Describe(TypeBuilder<TraceNoteConfig>& t);
};

// Slide tiles: revive during their tutorial.
struct SlideTileConfig {
    bool SlideTileTutSessionRevive = false;
    static void Describe(TypeBuilder<SlideTileConfig>& t);
};

// New long-tile look and camera shake.
struct NewUIXLongNoteConfig {
    bool BodyObjectEnabled = true;
    bool CameraShakeEnabled = true;
    float CameraShakeIntensity = 1;
    float CameraShakeDuration = 0.3;
    static void Describe(TypeBuilder<NewUIXLongNoteConfig>& t);
};

// Ticks while a long tile is held.
struct FeatureTileLongHoldTick {
    float TimeTickMultiplier = 2;
    bool TapExplosionEnabled = false;
    bool HoldParticleEnabled = false;
    static void Describe(TypeBuilder<FeatureTileLongHoldTick>& t);
};

// Tile hit-box size.
struct TileColliderSizeConfig {
    float SizeYMultiplier = 1;
    float OffsetYAddition = 0;
    static void Describe(TypeBuilder<TileColliderSizeConfig>& t);
};

// Haptic feedback on notes.
struct FeatureHapticFeedback {
    NoteHapticCondition HapticShortNote = NoteHapticCondition::Off;
    NoteHapticCondition HapticLongNote = NoteHapticCondition::Off;
    HapticTypeConfig DefaultHapticTypeConfig = HapticTypeConfig::Selection;
    HapticTypeConfig LongTileHoldHapticTypeConfig = HapticTypeConfig::Selection;
    static void Describe(TypeBuilder<FeatureHapticFeedback>& t);
};

}  // namespace config
