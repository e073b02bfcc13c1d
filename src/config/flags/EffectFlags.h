// What the flags of effects, sounds and displays during a run set. Each can come from remote config while the game
// is out.
#pragma once
#include "config/Room.h"

namespace config {

enum class AudioVisualizerMode { Bottom, SlideWay };
void Describe(EnumBuilder<AudioVisualizerMode>& e);
enum class PerfectZoneType { Button, Area };
void Describe(EnumBuilder<PerfectZoneType>& e);
enum class StartExplosionType { Default = 1, Instant = 2 };
void Describe(EnumBuilder<StartExplosionType>& e);
enum class TopLayerVFX { None, Random, Triangle, Wave, Star, MusicNote, Reflective };
void Describe(EnumBuilder<TopLayerVFX>& e);
enum class MiddleLayerVFX { None, Random, DotFadeV1, DotFadeV2, Mesh, Grid, Bokeh, Geometric };
void Describe(EnumBuilder<MiddleLayerVFX>& e);
enum class BottomLayerVFX { None, Random, Fire, Aurora, Bubble, Water, Spotlight };
void Describe(EnumBuilder<BottomLayerVFX>& e);
enum class SideLayerVFX { None, Random, DotFadeSide };
void Describe(EnumBuilder<SideLayerVFX>& e);
enum class ProgressBarVariant { Old, New_DefaultPosition, New_TopBar };
void Describe(EnumBuilder<ProgressBarVariant>& e);
enum class StartingScreenType { Old, CardVFX };
void Describe(EnumBuilder<StartingScreenType>& e);
enum class ReviveVisual { Old, Mascot };
void Describe(EnumBuilder<ReviveVisual>& e);

struct ThresholdData {
    int threshold = 0;
    int bonusPoints = 0;
    bool skip = false;
    static void Describe(TypeBuilder<ThresholdData>& t);
};

// Combo call-out visual effects and their thresholds.
struct ComboVFXConfig {
    std::vector<ThresholdData> ThresholdDatas = {{10, 5},  {20, 10}, {30, 15}, {40, 20},
                                                 {50, 25}, {60, 30}, {80, 40}, {100, 50}};
    static void Describe(TypeBuilder<ComboVFXConfig>& t);
};

// Call-out texts with score thresholds and bonus points.
struct CallOutTextConfig {
    bool SfxEnabled = true;
    std::vector<ThresholdData> ThresholdDatas = {{10, 5},  {20, 10}, {30, 15}, {40, 20},
                                                 {50, 25}, {60, 30}, {80, 40}, {100, 50}};
    bool UseProgressBar = false;
    float HitAfterMaxThreshold = 50;
    static void Describe(TypeBuilder<CallOutTextConfig>& t);
};

// Hit-accuracy text and perfect-streak steps.
struct AccuracyTextConfig {
    std::string TypeUI = "old";
    std::vector<int> StreakPerfect;
    int StreakPerfectLast = 20;

    bool IsNewUI() const { return TypeUI == "new"; }
    std::vector<int> GetStreakPerfectValidated() const;
    static void Describe(TypeBuilder<AccuracyTextConfig>& t);
};

// Tap-accuracy effect size.
struct TapAccuracyVFX {
    float Scale = 0.6;
    static void Describe(TypeBuilder<TapAccuracyVFX>& t);
};

// Tap-bar visualiser.
struct TapBarVisualizerConfig {
    bool IsWave = true;
    int WaveRange = 20;
    float WaveMaxHeight = 7;
    float WaveMinHeight = 1;
    bool EnableBottomBar = true;
    float IdleOpacity = 0;
    static void Describe(TypeBuilder<TapBarVisualizerConfig>& t);
};

// Audio visualiser mode and thresholds.
struct AudioVisualizerConfig {
    AudioVisualizerMode Mode = AudioVisualizerMode::Bottom;
    std::optional<std::vector<int>> Threshold;  // none keeps those of the scene
    static void Describe(TypeBuilder<AudioVisualizerConfig>& t);
};

struct ButtonConfig {
    float Opacity = 0.6;
    static void Describe(TypeBuilder<ButtonConfig>& t);
};

// Perfect-zone look (button or area).
struct PerfectZoneConfig {
    PerfectZoneType Type = PerfectZoneType::Button;
    ButtonConfig Button;
    static void Describe(TypeBuilder<PerfectZoneConfig>& t);
};

// Lane tap effect, lane separators.
struct LaneTapEffectConfig {
    bool LaneSeparatorsHidden = false;
    static void Describe(TypeBuilder<LaneTapEffectConfig>& t);
};

// Fever-mode effects, overlay, sound, background.
struct FeverModeConfig {
    bool IsEnableEffect = false;
    bool IsEnableOverlay = false;
    bool IsEnableSFX = false;
    bool IsEnableShort = false;
    bool IsEnableLong = false;
    bool IsEnableBackground = false;
    std::vector<std::string> ExcludedThemeIds;

    bool IsThemeExcluded(std::string_view themeId) const;
    static void Describe(TypeBuilder<FeverModeConfig>& t);
};

// Camera shake on mood change and streaks.
struct CameraShakeConfig {
    bool MoodChangeEnabled = false;
    bool StreakEnabled = false;
    float Intensity = 0;
    float Duration = 0;
    static void Describe(TypeBuilder<CameraShakeConfig>& t);
};

// Mood-change effects and their sounds.
struct MoodChangeVFXConfig {
    bool UseOldSFX = false;
    static void Describe(TypeBuilder<MoodChangeVFXConfig>& t);
};

// Action-phase visual effects.
struct ActionPhaseVFXConfig {
    bool IsByDifficultyEnabled = false;
    static void Describe(TypeBuilder<ActionPhaseVFXConfig>& t);
};

// Start-note explosion.
struct StartExplodeConfig {
    StartExplosionType ExplosionType{};
    static void Describe(TypeBuilder<StartExplodeConfig>& t);
};

struct ProgressiveMoodLevelSettings {
    TopLayerVFX topLayerVFX{};
    MiddleLayerVFX middleLayerVFX{};
    BottomLayerVFX bottomLayerVFX{};
    SideLayerVFX sideLayerVFX{};
    static void Describe(TypeBuilder<ProgressiveMoodLevelSettings>& t);
};

// Progressive mood effects by mood level.
struct ProgressiveVFXConfig {
    Dictionary<int, ProgressiveMoodLevelSettings> MoodLevelSettings;
    static void Describe(TypeBuilder<ProgressiveVFXConfig>& t);
};

// Progress-bar variant of the gameplay HUD.
struct NewProgressBarUIConfig {
    ProgressBarVariant Variant{};
    bool enableFillBarParticle = false;
    bool enableStarsAnimation = false;
    static void Describe(TypeBuilder<NewProgressBarUIConfig>& t);
};

// Score multiplier.
struct ScoreMultiplierConfig {
    float Multiplier = 10;
    static void Describe(TypeBuilder<ScoreMultiplierConfig>& t);
};

// Song-end sound effect.
struct SongEndEffectConfig {
    bool EnableSFX = false;
    static void Describe(TypeBuilder<SongEndEffectConfig>& t);
};

// Action-phase sound effects.
struct ActionPhaseSoundConfig {
    bool EnableSfxStartBtn = false;
    bool EnableSfxMoodChange = false;
    bool EnableSfxSongFinish = false;
    bool EnableSfxReviveCountDown = false;
    bool EnableSfxEndlessCountDown = false;
    bool EnableSfxBottomTap = false;
    bool EnableSfxScreenTap = false;
    static void Describe(TypeBuilder<ActionPhaseSoundConfig>& t);
};

// Gameplay starting screen.
struct GameplayStartingScreenConfig {
    StartingScreenType Type{};
    bool SkipIntroAnimation = false;
    static void Describe(TypeBuilder<GameplayStartingScreenConfig>& t);
};

// Endless-mode countdown.
struct EndlessModeConfig {
    float CountDownDuration = 6;
    float TimeSkipPerPress = 2;
    static void Describe(TypeBuilder<EndlessModeConfig>& t);
};

// Look of the revive screen.
struct ReviveVisualConfig {
    config::ReviveVisual ReviveVisual{};
    static void Describe(TypeBuilder<ReviveVisualConfig>& t);
};

// Splash-screen effect.
struct SplashScreenConfig {
    bool EnableEffect = false;
    static void Describe(TypeBuilder<SplashScreenConfig>& t);
};

// Further passes after the first; a feature flag alone.
struct PostGameplayMode {
    static void Describe(TypeBuilder<PostGameplayMode>&) {}
};

}  // namespace config
