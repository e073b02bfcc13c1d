// All switches of the game: what is on, and how it is set up.
//
//     const auto& flags = *Singleton::FeatureConfig();
//     if (flags.EndlessMode.IsEnabled()) CountDown(flags.EndlessMode.Config().CountDownDuration);      // EffectFlags.h
//
// The records that they hold stand in the headers beside this one, so that a change to one of them concerns only those
// who read it. "data/settings/FeatureConfig.json" sets the values of the build; those that follow remote values can be
// changed while the game is out.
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

    Feature<config::ComboVFXConfig> ComboVFXConfig{
        "feature_combo_vfx"};  // combo call-out visual effects and their thresholds
    Feature<ExampleNewFeatureConfig> ExampleNewFeature{"feature_example_new"};  // example entry of the flag template
    Feature<config::SeasonalUIConfig> SeasonalUIConfig{
        "feature_seasonal_ui"};  // seasonal look of the menus: season, theme, background, particles, avatar frame,
                                 // banner
    Feature<WavyAndFlickNoteConfig> WavyAndFlickNote{
        "feature_wavy_and_flick_note",
        Prefers::Default};  // wavy and flick tiles: flick distance, revive during their tutorial
    Feature<SongPackRewardConfig> SongPackReward{
        "feature_song_pack_reward"};                         // song-pack reward offers after free songs
    Feature<NativeAdsConfig> NativeAd{"feature_native_ad"};  // native ad placements
    Feature<SongDifficultyConfig> SongDifficulty{
        "feature_song_difficulty", Prefers::Default};  // difficulty tags of song cards: titles, colours, font style
    Feature<EmptyFeatureConfig> DefaultTextEffect{"feature_in_game_text",
                                                  Prefers::Default};  // in-game hit text on short and flick tiles
    Feature<SongPromotionConfig> SongPromotion{"feature_song_promotion",
                                               Prefers::Default};  // promoted songs in the result screen's suggestions
    Feature<ActionPhaseSoundConfig> ActionPhaseSound{"feature_action_phase_sound",
                                                     Prefers::Default};  // action-phase sound effects
    Feature<WeeklyChallengeConfig> WeeklyChallenge{"feature_weekly_challenge",
                                                   Prefers::Default};  // weekly challenge event
    Feature<SongCardEffectConfig> SongCardEffect{"feature_song_card_effect",
                                                 Prefers::Default};  // song-card effects, tutorial card highlight
    Feature<SongRequestConfig> SongRequest{"feature_song_request",
                                           Prefers::Default};  // song-request entry of the search screen
    Feature<NewSongsDiscoveryConfig> NewSongsDiscovery{"feature_new_songs_discovery",
                                                       Prefers::Default};  // new-songs banner of the discovery screen
    Feature<EmptyFeatureConfig> FreeSongTutorial{"feature_free_song_tutorial", Prefers::Default,
                                                 true};  // free song after the tutorial song
    Feature<EmptyFeatureConfig> SimpleTapEffect{"feature_simple_tap_effect", Prefers::Default};  // simple tap effect
    Feature<LaneTapEffectConfig> LaneTapEffect{"feature_lane_tap_effect",
                                               Prefers::Default};  // lane tap effect, lane separators
    Feature<config::ChallengePromoteConfig> ChallengePromoteConfig{
        "feature_challenge_promote", Prefers::Default};  // challenge promotion on the result screen
    Feature<EmptyFeatureConfig> BattleMode{"feature_battle_mode", Prefers::Default};  // battle mode entry
    Feature<AccuracyTextConfig> AccuracyText{"feature_accuracy_text",
                                             Prefers::Default};  // hit-accuracy text and perfect-streak steps
    Feature<EmptyFeatureConfig> LevelUpUI{"feature_level_up_ui",
                                          Prefers::Default};  // level-up popup on the result screen
    Feature<PopupRatingConfig> RatingPopupFeature{"feature_popup_rating",
                                                  Prefers::Default};  // rating popup: show condition and maximum shows
    Feature<config::TutorialConfig> TutorialConfig{"feature_tutorial"};  // auto-played tutorial song
    Feature<config::SplashScreenConfig> SplashScreenConfig{"feature_splash_screen",
                                                           Prefers::Default};  // splash-screen effect
    Feature<config::TileColliderSizeConfig> TileColliderSizeConfig{"feature_tile_collider_size",
                                                                   Prefers::Default};           // tile hit-box size
    Feature<OnboardingHintConfig> OnboardingHint{"feature_onboarding_hint", Prefers::Default};  // onboarding hint
    Feature<ActionPhaseVFXConfig> ActionPhaseVFX{"feature_action_phase_vfx",
                                                 Prefers::Default};                       // action-phase visual effects
    Feature<StartExplodeConfig> StartExplode{"feature_start_explode", Prefers::Default};  // start-note explosion
    Feature<PromoteNewSongsConfig> PromoteNewSongs{"feature_promote_new_songs",
                                                   Prefers::Default};  // position of promoted new songs
    Feature<LoadingScreenVFXConfig> LoadingScreenVFX{"feature_loading_screen_vfx",
                                                     Prefers::Default};                // loading-screen effects
    Feature<ForcedThemeConfig> ForcedTheme{"feature_forced_theme", Prefers::Default};  // theme forced for listed songs
    Feature<MoodChangeVFXConfig> MoodChangeVFX{"feature_moodchange_vfx",
                                               Prefers::Default};  // mood-change effects and their sounds
    Feature<EmptyFeatureConfig> WaitForSongListOTA{
        "feature_songlist_ota_tutorial"};  // waiting for the downloaded song list in the tutorial flow
    Feature<EmptyFeatureConfig> RewardAdPopupVFX{"feature_reward_ad_popup_vfx",
                                                 Prefers::Default};    // effects of the reward popup
    Feature<BannerConfig> Banner{"feature_banner", Prefers::Default};  // banner ad placements
    Feature<DynamicCategoryTabConfig> DynamicCategoryTab{"feature_dynamic_category_tab",
                                                         Prefers::Default};  // remote category tabs of the song list
    Feature<FeatureHapticFeedback> NoteHapticFeedBack{"feature_note_haptic_feedback",
                                                      Prefers::Default};  // haptic feedback on notes
    Feature<FeatureTileLongHoldTick> LongNoteHoldTick{"feature_long_note_hold_tick",
                                                      Prefers::Default};       // ticks while a long tile is held
    Feature<BtnPlayConfig> BtnPlayType{"feature_btn_play", Prefers::Default};  // look of the play button
    Feature<CameraShakeConfig> CameraShake{"feature_camera_shake",
                                           Prefers::Default};  // camera shake on mood change and streaks
    Feature<StrongNoteConfig> StrongNote{"feature_strong_note",
                                         Prefers::Default};  // strong-note effect, overlay and sound
    Feature<TraceNoteConfig> TraceNote{"feature_trace_note",
                                       Prefers::Default};  // trace tiles: revive during their tutorial
    Feature<SlideTileConfig> SlideTile{"feature_slide_tile",
                                       Prefers::Default};  // slide tiles: revive during their tutorial
    Feature<AppShortcutsReturnConfig> AppShortcutsReturn{
        "feature_app_shortcuts", Prefers::Default};  // rewards for returning through an app shortcut
    Feature<GiveAwayRewardsConfig> GiveAwayRewards{"feature_giveaway_rewards",
                                                   Prefers::Default};  // give-away reward popups
    Feature<HideHomeConfig> HideHome{"feature_hide_home"};  // home screen hidden until a number of song starts
    Feature<FeverModeConfig> FeverMode{"feature_fever_mode", Prefers::Default,
                                       true};  // fever-mode effects, overlay, sound, background
    Feature<ProgressiveVFXConfig> ProgressiveVFX{"feature_progressive_vfx",
                                                 Prefers::Default};  // progressive mood effects by mood level
    Feature<config::MultiDifficultyConfig> MultiDifficultyConfig{
        "feature_multi_difficulty", Prefers::Default};              // unlocking of further difficulties of a song
    Feature<LeaderboardConfig> Leaderboard{"feature_leaderboard"};  // leaderboard popup and tabs
    Feature<NoteCollectionConfig> NoteCollection{
        "feature_note_collection"};  // note-collection event and its milestones
    Feature<config::AllLaneStrongConfig> AllLaneStrongConfig{"feature_all_lane_strong",
                                                             Prefers::Default};  // all-lane strong notes
    Feature<CustomAssetVersionConfig> CustomAssetVersion{
        "feature_custom_asset_version"};                                         // version of the custom assets
    Feature<AvatarSetConfig> AvatarSet{"feature_avatar_set", Prefers::Default};  // avatar set offered to the player
    Feature<config::CallOutTextConfig> CallOutTextConfig{
        "feature_call_out_text"};  // call-out texts with score thresholds and bonus points
    Feature<PerfectZoneConfig> PerfectZone{"feature_perfect_zone",
                                           Prefers::Default};  // perfect-zone look (button or area)
    Feature<EmptyFeatureConfig> NewDefaultTheme{"feature_new_default_theme",
                                                Prefers::Default};       // new look of the default theme's tiles
    Feature<CustomUIKpopConfig> CustomUIKpop{"feature_custom_ui_kpop"};  // custom top bar of a themed edition
    Feature<AudioVisualizerConfig> AudioVisualizer{"feature_audio_visualizer"};  // audio visualiser mode and thresholds
    Feature<SpamNoteConfig> SpamNote{"feature_spam_note", Prefers::Default};     // rapid-tap notes
    Feature<config::TapAccuracyVFX> TapAccuracyVFX{"feature_tap_accuracy_vfx"};  // tap-accuracy effect size
    Feature<PlayCountConfig> PlayCount{"feature_play_count"};                    // play counts shown on songs
    Feature<config::SongChallengeConfig> SongChallengeConfig{"feature_song_challenge",
                                                             Prefers::Default};  // song challenge event
    Feature<NewUIXLongNoteConfig> NewUIXLongNote{"feature_new_uix_long_note",
                                                 Prefers::Default};  // new long-tile look and camera shake
    Feature<DefaultThemeSwitchConfig> DefaultThemeSwitch{"feature_default_theme_switch",
                                                         Prefers::Default};  // default theme chosen at start-up
    Feature<EmptyFeatureConfig> SnapPerfectZone{"feature_snap_perfect_zone",
                                                Prefers::Default};               // perfect-zone snapping of tap effects
    Feature<ScoreMultiplierConfig> ScoreMultiplier{"feature_score_multiplier"};  // score multiplier
    Feature<TapBarVisualizerConfig> TapBarVisualizer{"feature_tap_bar_visualizer",
                                                     Prefers::Default};  // tap-bar visualiser
    Feature<SentryConfig> Sentry{"feature_sentry", Prefers::Default};    // sampling of crash and trace reports
    Feature<ExcludedThemesConfig> ExcludedThemes{"feature_excluded_themes",
                                                 Prefers::Default};           // themes that are not offered
    Feature<SongEndEffectConfig> SongEndEffect{"feature_song_end_effect"};    // song-end sound effect
    Feature<ThemeOtaConfig> ThemeOta{"feature_theme_ota", Prefers::Default};  // over-the-air themes of the theme shop
    Feature<SongResultConfig> SongResult{"feature_song_result"};              // where the song-result card is shown
    Feature<CustomSongCategoryConfig> CustomSongCategory{"feature_custom_song_category"};  // extra song categories
    Feature<EndlessModeConfig> EndlessMode{"feature_endless_mode"};                        // endless-mode countdown
    Feature<ResultMascotConfig> ResultMascot{"feature_result_mascot"};  // mascot messages on the result screen
    Feature<EmptyFeatureConfig> DynamicMoodchangeSound{
        "feature_dynamic_moodchange_sound"};         // dynamic mood-change sound
    Feature<ReplayConfig> Replay{"feature_replay"};  // replay limits
    Feature<NewProgressBarUIConfig> NewProgressBar{"feature_new_progress_bar",
                                                   Prefers::Default};  // progress-bar variant of the gameplay HUD
    Feature<config::CurrencyConfig> CurrencyConfig{"feature_currency_config"};           // coin economy and revive cost
    Feature<EmptyFeatureConfig> SwitchBackgroundAnim{"feature_switch_background_anim"};  // background switch animations
    Feature<config::PlayerLevelConfig> PlayerLevelConfig{
        "feature_player_level_config"};                                 // player-level experience and level rewards
    Feature<ReviveVisualConfig> ReviveVisual{"feature_revive_visual"};  // look of the revive screen
    Feature<GameplayStartingScreenConfig> GameplayStartingScreen{
        "feature_gameplay_starting_screen_config"};  // gameplay starting screen
    Feature<config::DailySongChoiceSOTDConfig> DailySongChoiceSOTDConfig{
        "feature_song_choice_config"};  // daily song choice for the song of the day
    Feature<GlobalRewardPopupConfig> GlobalRewardPopup{
        "feature_global_reward_popup"};  // look of the global reward popup
    Feature<config::PostGameplayMode> PostGameplayMode{"feature_post_gameplay_mode_config"};  // post-gameplay mode
    Feature<AllLaneFlickNoteConfig> AllLaneFlickNote{"feature_all_lane_flick_note",
                                                     Prefers::Default};  // all-lane flick notes
};

}  // namespace config
