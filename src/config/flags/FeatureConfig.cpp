#include "config/flags/FeatureConfig.h"

#include "config/flags/EffectFlags.h"
#include "config/flags/EventFlags.h"
#include "config/flags/MenuFlags.h"
#include "config/flags/ReportFlags.h"
#include "config/flags/TileFlags.h"

namespace config {

FeatureConfig::FeatureConfig() = default;
FeatureConfig::~FeatureConfig() = default;

void FeatureConfig::Describe(TypeBuilder<FeatureConfig>& t) {
    using F = FeatureConfig;
    t.Base<SettingsAsset>();
    t.Fields<&F::ComboVFXConfig, &F::ExampleNewFeature, &F::SeasonalUIConfig, &F::WavyAndFlickNote, &F::SongPackReward,
             &F::NativeAd, &F::SongDifficulty, &F::DefaultTextEffect, &F::SongPromotion, &F::ActionPhaseSound,
             &F::WeeklyChallenge, &F::SongCardEffect, &F::SongRequest, &F::NewSongsDiscovery, &F::FreeSongTutorial,
             &F::SimpleTapEffect, &F::LaneTapEffect, &F::ChallengePromoteConfig, &F::BattleMode, &F::AccuracyText,
             &F::LevelUpUI, &F::RatingPopupFeature, &F::TutorialConfig, &F::SplashScreenConfig,
             &F::TileColliderSizeConfig, &F::OnboardingHint, &F::ActionPhaseVFX, &F::StartExplode, &F::PromoteNewSongs,
             &F::LoadingScreenVFX, &F::ForcedTheme, &F::MoodChangeVFX, &F::WaitForSongListOTA, &F::RewardAdPopupVFX,
             &F::Banner, &F::DynamicCategoryTab, &F::NoteHapticFeedBack, &F::LongNoteHoldTick, &F::BtnPlayType,
             &F::CameraShake, &F::StrongNote, &F::TraceNote, &F::SlideTile, &F::AppShortcutsReturn, &F::GiveAwayRewards,
             &F::HideHome, &F::FeverMode, &F::ProgressiveVFX, &F::MultiDifficultyConfig, &F::Leaderboard,
             &F::NoteCollection, &F::AllLaneStrongConfig, &F::CustomAssetVersion, &F::AvatarSet, &F::CallOutTextConfig,
             &F::PerfectZone, &F::NewDefaultTheme, &F::CustomUIKpop, &F::AudioVisualizer, &F::SpamNote,
             &F::TapAccuracyVFX, &F::PlayCount, &F::SongChallengeConfig, &F::NewUIXLongNote, &F::DefaultThemeSwitch,
             &F::SnapPerfectZone, &F::ScoreMultiplier, &F::TapBarVisualizer, &F::Sentry, &F::ExcludedThemes,
             &F::SongEndEffect, &F::ThemeOta, &F::SongResult, &F::CustomSongCategory, &F::EndlessMode, &F::ResultMascot,
             &F::DynamicMoodchangeSound, &F::Replay, &F::NewProgressBar, &F::CurrencyConfig, &F::SwitchBackgroundAnim,
             &F::PlayerLevelConfig, &F::ReviveVisual, &F::GameplayStartingScreen, &F::DailySongChoiceSOTDConfig,
             &F::GlobalRewardPopup, &F::PostGameplayMode, &F::AllLaneFlickNote>();
}
REGISTER_TYPE(FeatureConfig);

}  // namespace config
