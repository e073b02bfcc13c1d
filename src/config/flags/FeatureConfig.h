// All feature flags of the game: what is on, and how it is set up.
//
//     const auto& flags = *Singleton::FeatureConfig();
//     if (flags.EndlessMode.IsEnabled()) CountDown(flags.EndlessMode.Config().CountDownDuration);      // EffectFlags.h
//
// The records that they hold stand in the headers beside this one, so that a change to one of them concerns only those
// who read it. "data/settings/FeatureConfig.json" sets the values of the build; those that follow remote values can be
// changed without a new release.
#pragma once
#include "config/flags/Feature.h"
#include "engine/scene/Assets.h"

namespace config {

struct AccuracyTextConfig;
struct ActionPhaseSoundConfig;
struct ActionPhaseVFXConfig;
struct AllLaneFlickNoteConfig;
struct AllLaneStrongConfig;
struct AppShortcutsReturnConfig;
struct AudioVisualizerConfig;
struct AvatarSetConfig;
struct BannerConfig;
struct BtnPlayConfig;
struct CallOutTextConfig;
struct CameraShakeConfig;
struct ChallengePromoteConfig;
struct ComboVFXConfig;
struct CurrencyConfig;
struct CustomAssetVersionConfig;
struct CustomSongCategoryConfig;
struct CustomUIKpopConfig;
struct DailySongChoiceSOTDConfig;
struct DefaultThemeSwitchConfig;
struct DynamicCategoryTabConfig;
struct EndlessModeConfig;
struct ExampleNewFeatureConfig;
struct ExcludedThemesConfig;
struct FeatureHapticFeedback;
struct FeatureTileLongHoldTick;
struct FeverModeConfig;
struct ForcedThemeConfig;
struct GameplayStartingScreenConfig;
struct GiveAwayRewardsConfig;
struct GlobalRewardPopupConfig;
struct HideHomeConfig;
struct LaneTapEffectConfig;
struct LeaderboardConfig;
struct LoadingScreenVFXConfig;
struct MoodChangeVFXConfig;
struct MultiDifficultyConfig;
struct NativeAdsConfig;
struct NewProgressBarUIConfig;
struct NewSongsDiscoveryConfig;
struct NewUIXLongNoteConfig;
struct NoteCollectionConfig;
struct OnboardingHintConfig;
struct PerfectZoneConfig;
struct PlayCountConfig;
struct PlayerLevelConfig;
struct PopupRatingConfig;
struct PostGameplayMode;
struct ProgressiveVFXConfig;
struct PromoteNewSongsConfig;
struct ReplayConfig;
struct ResultMascotConfig;
struct ReviveVisualConfig;
struct ScoreMultiplierConfig;
struct SeasonalUIConfig;
struct SentryConfig;
struct SlideTileConfig;
struct SongCardEffectConfig;
struct SongChallengeConfig;
struct SongDifficultyConfig;
struct SongEndEffectConfig;
struct SongPackRewardConfig;
struct SongPromotionConfig;
struct SongRequestConfig;
struct SongResultConfig;
struct SpamNoteConfig;
struct SplashScreenConfig;
struct StartExplodeConfig;
struct StrongNoteConfig;
struct TapAccuracyVFX;
struct TapBarVisualizerConfig;
struct ThemeOtaConfig;
struct TileColliderSizeConfig;
struct TraceNoteConfig;
struct TutorialConfig;
struct WavyAndFlickNoteConfig;
struct WeeklyChallengeConfig;

class FeatureConfig : public SettingsAsset {
public:
    FeatureConfig();
    ~FeatureConfig() override;
    static void Describe(TypeBuilder<FeatureConfig>& t);

    // Combo call-out visual effects and their thresholds.
    Feature<config::ComboVFXConfig> ComboVFXConfig{"feature_combo_vfx"};
    Feature<ExampleNewFeatureConfig> ExampleNewFeature{"feature_example_new"};  // example entry of the flag template
    // Seasonal look of the menus: season, theme, background, particles, avatar frame, banner.
    Feature<config::SeasonalUIConfig> SeasonalUIConfig{"feature_seasonal_ui"};
    // Wavy and flick tiles: flick distance, revive during their tutorial.
    Feature<WavyAndFlickNoteConfig> WavyAndFlickNote{"feature_wavy_and_flick_note", Prefers::Default};
    // Song-pack reward offers after free songs.
    Feature<SongPackRewardConfig> SongPackReward{"feature_song_pack_reward"};
    Feature<NativeAdsConfig> NativeAd{"feature_native_ad"};  // native ad placements
    // Difficulty tags of song cards: titles, colours, font style.
    Feature<SongDifficultyConfig> SongDifficulty{"feature_song_difficulty", Prefers::Default};
    // In-game hit text on short and flick tiles.
    Feature<EmptyFeatureConfig> DefaultTextEffect{"feature_in_game_text", Prefers::Default};
    // Promoted songs in the result screen's suggestions.
    Feature<SongPromotionConfig> SongPromotion{"feature_song_promotion", Prefers::Default};
    Feature<ActionPhaseSoundConfig> ActionPhaseSound{"feature_action_phase_sound", Prefers::Default};
    Feature<WeeklyChallengeConfig> WeeklyChallenge{"feature_weekly_challenge", Prefers::Default};
    // Song-card effects, tutorial card highlight.
    Feature<SongCardEffectConfig> SongCardEffect{"feature_song_card_effect", Prefers::Default};
    // Song-request entry of the search screen.
    Feature<SongRequestConfig> SongRequest{"feature_song_request", Prefers::Default};
    // New-songs banner of the discovery screen.
    Feature<NewSongsDiscoveryConfig> NewSongsDiscovery{"feature_new_songs_discovery", Prefers::Default};
    // Free song after the tutorial song.
    Feature<EmptyFeatureConfig> FreeSongTutorial{"feature_free_song_tutorial", Prefers::Default, true};
    Feature<EmptyFeatureConfig> SimpleTapEffect{"feature_simple_tap_effect", Prefers::Default};
    // Lane tap effect, lane separators.
    Feature<LaneTapEffectConfig> LaneTapEffect{"feature_lane_tap_effect", Prefers::Default};
    // Challenge promotion on the result screen.
    Feature<config::ChallengePromoteConfig> ChallengePromoteConfig{"feature_challenge_promote", Prefers::Default};
    Feature<EmptyFeatureConfig> BattleMode{"feature_battle_mode", Prefers::Default};
    // Hit-accuracy text and perfect-streak steps.
    Feature<AccuracyTextConfig> AccuracyText{"feature_accuracy_text", Prefers::Default};
    // Level-up popup on the result screen.
    Feature<EmptyFeatureConfig> LevelUpUI{"feature_level_up_ui", Prefers::Default};
    // Rating popup: show condition and maximum shows.
    Feature<PopupRatingConfig> RatingPopupFeature{"feature_popup_rating", Prefers::Default};
    Feature<config::TutorialConfig> TutorialConfig{"feature_tutorial"};  // auto-played tutorial song
    Feature<config::SplashScreenConfig> SplashScreenConfig{"feature_splash_screen", Prefers::Default};
    // Tile hit-box size.
    Feature<config::TileColliderSizeConfig> TileColliderSizeConfig{"feature_tile_collider_size", Prefers::Default};
    Feature<OnboardingHintConfig> OnboardingHint{"feature_onboarding_hint", Prefers::Default};
    // Action-phase visual effects.
    Feature<ActionPhaseVFXConfig> ActionPhaseVFX{"feature_action_phase_vfx", Prefers::Default};
    Feature<StartExplodeConfig> StartExplode{"feature_start_explode", Prefers::Default};  // start-note explosion
    // Position of promoted new songs.
    Feature<PromoteNewSongsConfig> PromoteNewSongs{"feature_promote_new_songs", Prefers::Default};
    Feature<LoadingScreenVFXConfig> LoadingScreenVFX{"feature_loading_screen_vfx", Prefers::Default};
    Feature<ForcedThemeConfig> ForcedTheme{"feature_forced_theme", Prefers::Default};  // theme forced for listed songs
    // Mood-change effects and their sounds.
    Feature<MoodChangeVFXConfig> MoodChangeVFX{"feature_moodchange_vfx", Prefers::Default};
    // Waiting for the downloaded song list in the tutorial flow.
    Feature<EmptyFeatureConfig> WaitForSongListOTA{"feature_songlist_ota_tutorial"};
    Feature<EmptyFeatureConfig> RewardAdPopupVFX{"feature_reward_ad_popup_vfx", Prefers::Default};
    Feature<BannerConfig> Banner{"feature_banner", Prefers::Default};  // banner ad placements
    // Remote category tabs of the song list.
    Feature<DynamicCategoryTabConfig> DynamicCategoryTab{"feature_dynamic_category_tab", Prefers::Default};
    // Haptic feedback on notes.
    Feature<FeatureHapticFeedback> NoteHapticFeedBack{"feature_note_haptic_feedback", Prefers::Default};
    // Ticks while a long tile is held.
    Feature<FeatureTileLongHoldTick> LongNoteHoldTick{"feature_long_note_hold_tick", Prefers::Default};
    Feature<BtnPlayConfig> BtnPlayType{"feature_btn_play", Prefers::Default};  // look of the play button
    // Camera shake on mood change and streaks.
    Feature<CameraShakeConfig> CameraShake{"feature_camera_shake", Prefers::Default};
    // Strong-note effect, overlay and sound.
    Feature<StrongNoteConfig> StrongNote{"feature_strong_note", Prefers::Default};
    // Trace tiles: revive during their tutorial.
    Feature<TraceNoteConfig> TraceNote{"feature_trace_note", Prefers::Default};
    // Slide tiles: revive during their tutorial.
    Feature<SlideTileConfig> SlideTile{"feature_slide_tile", Prefers::Default};
    // Rewards for returning through an app shortcut.
    Feature<AppShortcutsReturnConfig> AppShortcutsReturn{"feature_app_shortcuts", Prefers::Default};
    // Give-away reward popups.
    Feature<GiveAwayRewardsConfig> GiveAwayRewards{"feature_giveaway_rewards", Prefers::Default};
    Feature<HideHomeConfig> HideHome{"feature_hide_home"};  // home screen hidden until a number of song starts
    // Fever-mode effects, overlay, sound, background.
    Feature<FeverModeConfig> FeverMode{"feature_fever_mode", Prefers::Default, true};
    // Progressive mood effects by mood level.
    Feature<ProgressiveVFXConfig> ProgressiveVFX{"feature_progressive_vfx", Prefers::Default};
    // Unlocking of further difficulties of a song.
    Feature<config::MultiDifficultyConfig> MultiDifficultyConfig{"feature_multi_difficulty", Prefers::Default};
    Feature<LeaderboardConfig> Leaderboard{"feature_leaderboard"};  // leaderboard popup and tabs
    // Note-collection event and its milestones.
    Feature<NoteCollectionConfig> NoteCollection{"feature_note_collection"};
    // All-lane strong notes.
    Feature<config::AllLaneStrongConfig> AllLaneStrongConfig{"feature_all_lane_strong", Prefers::Default};
    Feature<CustomAssetVersionConfig> CustomAssetVersion{"feature_custom_asset_version"};
    Feature<AvatarSetConfig> AvatarSet{"feature_avatar_set", Prefers::Default};
    // Call-out texts with score thresholds and bonus points.
    Feature<config::CallOutTextConfig> CallOutTextConfig{"feature_call_out_text"};
    // Perfect-zone look (button or area).
    Feature<PerfectZoneConfig> PerfectZone{"feature_perfect_zone", Prefers::Default};
    // New look of the default theme's tiles.
    Feature<EmptyFeatureConfig> NewDefaultTheme{"feature_new_default_theme", Prefers::Default};
    Feature<CustomUIKpopConfig> CustomUIKpop{"feature_custom_ui_kpop"};          // custom top bar of a themed edition
    Feature<AudioVisualizerConfig> AudioVisualizer{"feature_audio_visualizer"};  // audio visualiser mode and thresholds
    Feature<SpamNoteConfig> SpamNote{"feature_spam_note", Prefers::Default};     // rapid-tap notes
    Feature<config::TapAccuracyVFX> TapAccuracyVFX{"feature_tap_accuracy_vfx"};  // tap-accuracy effect size
    Feature<PlayCountConfig> PlayCount{"feature_play_count"};                    // play counts shown on songs
    Feature<config::SongChallengeConfig> SongChallengeConfig{"feature_song_challenge", Prefers::Default};
    // New long-tile look and camera shake.
    Feature<NewUIXLongNoteConfig> NewUIXLongNote{"feature_new_uix_long_note", Prefers::Default};
    // Default theme chosen at start-up.
    Feature<DefaultThemeSwitchConfig> DefaultThemeSwitch{"feature_default_theme_switch", Prefers::Default};
    // Perfect-zone snapping of tap effects.
    Feature<EmptyFeatureConfig> SnapPerfectZone{"feature_snap_perfect_zone", Prefers::Default};
    Feature<ScoreMultiplierConfig> ScoreMultiplier{"feature_score_multiplier"};
    // Tap-bar visualiser.
    Feature<TapBarVisualizerConfig> TapBarVisualizer{"feature_tap_bar_visualizer", Prefers::Default};
    Feature<SentryConfig> Sentry{"feature_sentry", Prefers::Default};  // sampling of crash and trace reports
    // Themes that are not offered.
    Feature<ExcludedThemesConfig> ExcludedThemes{"feature_excluded_themes", Prefers::Default};
    Feature<SongEndEffectConfig> SongEndEffect{"feature_song_end_effect"};    // song-end sound effect
    Feature<ThemeOtaConfig> ThemeOta{"feature_theme_ota", Prefers::Default};  // over-the-air themes of the theme shop
    Feature<SongResultConfig> SongResult{"feature_song_result"};              // where the song-result card is shown
    Feature<CustomSongCategoryConfig> CustomSongCategory{"feature_custom_song_category"};  // extra song categories
    Feature<EndlessModeConfig> EndlessMode{"feature_endless_mode"};                        // endless-mode countdown
    Feature<ResultMascotConfig> ResultMascot{"feature_result_mascot"};  // mascot messages on the result screen
    Feature<EmptyFeatureConfig> DynamicMoodchangeSound{"feature_dynamic_moodchange_sound"};
    Feature<ReplayConfig> Replay{"feature_replay"};  // replay limits
    // Progress-bar variant of the gameplay HUD.
    Feature<NewProgressBarUIConfig> NewProgressBar{"feature_new_progress_bar", Prefers::Default};
    Feature<config::CurrencyConfig> CurrencyConfig{"feature_currency_config"};           // coin economy and revive cost
    Feature<EmptyFeatureConfig> SwitchBackgroundAnim{"feature_switch_background_anim"};  // background switch animations
    // Player-level experience and level rewards.
    Feature<config::PlayerLevelConfig> PlayerLevelConfig{"feature_player_level_config"};
    Feature<ReviveVisualConfig> ReviveVisual{"feature_revive_visual"};  // look of the revive screen
    Feature<GameplayStartingScreenConfig> GameplayStartingScreen{"feature_gameplay_starting_screen_config"};
    // Daily song choice for the song of the day.
    Feature<config::DailySongChoiceSOTDConfig> DailySongChoiceSOTDConfig{"feature_song_choice_config"};
    // Look of the global reward popup.
    Feature<GlobalRewardPopupConfig> GlobalRewardPopup{"feature_global_reward_popup"};
    Feature<config::PostGameplayMode> PostGameplayMode{"feature_post_gameplay_mode_config"};
    Feature<AllLaneFlickNoteConfig> AllLaneFlickNote{"feature_all_lane_flick_note", Prefers::Default};
};

}  // namespace config
