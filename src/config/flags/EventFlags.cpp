/*
 * Describes the event, reward and coin records so that config values can be matched to their
 * fields, some of them under JSON keys of their own. An enum has a free Describe that lists its
 * values; a record has a static one that hands the builder pointers to its members. Records nest:
 * a note collection holds milestones and a milestone holds a reward, each with its own
 * description. DescribeEventFlags stands on top and adds the flags that carry these records to the
 * description of FeatureConfig, whose own Describe calls it. Nothing here stores a setting;
 * defaults stand in the header.
 */
#include "config/flags/EventFlags.h"

#include "config/flags/FlagLists.h"

namespace config {

// A free function, since an enum can have no members. The builder's type selects the overload, and
// it can be found through the namespace of the enum, so it has to stay in config.
void Describe(EnumBuilder<GlobalRewardVisualType>& e) {
    using enum GlobalRewardVisualType;
    e.Values<Main, Simplified>();
}
void Describe(EnumBuilder<LevelRewardType>& e) {
    using enum LevelRewardType;
    // The template arguments carry the numbers of the header, Coin as 1 and Song as 2. No entry
    // exists for 0.
    e.Values<Coin, Song>();
}
void Describe(EnumBuilder<ReviveCostType>& e) {
    using enum ReviveCostType;
    e.Values<Fixed, Progressive>();
}
void Describe(EnumBuilder<ResultCardLocation>& e) {
    using enum ResultCardLocation;
    e.Values<Home, Result>();
}

void SongDifficultyFilter::Describe(TypeBuilder<SongDifficultyFilter>& t) {
    t.Fields<&SongDifficultyFilter::DifficultyTag, &SongDifficultyFilter::Amount>();
}

void WeeklyChallengeConfig::Describe(TypeBuilder<WeeklyChallengeConfig>& t) {
    // Members are passed as template arguments, so renaming or removing one breaks the build here.
    // Adding one does not: a new member that is missing from this list simply stays out of the
    // description.
    t.Fields<&WeeklyChallengeConfig::EventDuration, &WeeklyChallengeConfig::SongCountry,
             &WeeklyChallengeConfig::ReplayRewardAds, &WeeklyChallengeConfig::LeaderBoardDataURL,
             &WeeklyChallengeConfig::NumberOfUserShowOnLeaderBoard, &WeeklyChallengeConfig::LevelUnlockWeeklyChallenge,
             &WeeklyChallengeConfig::WeeklyChallengeDifficultyFilters>();
}

void SongFilter::Describe(TypeBuilder<SongFilter>& t) {
    t.Fields<&SongFilter::Amount, &SongFilter::DifficultyTag, &SongFilter::Star>();
}

void SongChallengeRewardMilestone::Describe(TypeBuilder<SongChallengeRewardMilestone>& t) {
    // SongFilter after the scope names the member, not the type of the same name; what is inside
    // it comes from SongFilter::Describe.
    t.Fields<&SongChallengeRewardMilestone::StarRequirement, &SongChallengeRewardMilestone::SongFilter,
             &SongChallengeRewardMilestone::SongIds>();
}

void SongChallengeConfig::Describe(TypeBuilder<SongChallengeConfig>& t) {
    t.Fields<&SongChallengeConfig::SongDifficultyFilters, &SongChallengeConfig::ChallengeUnlockCondition>();
    // Stands apart from the lists around it because Json sets the key of a single field. Splitting
    // the list in two keeps the fields in the order of the header.
    t.Field<&SongChallengeConfig::SongMilestone>().Json("songMilestone");
    t.Fields<&SongChallengeConfig::StartHour, &SongChallengeConfig::Duration>();
}

void ChallengePromoteConfig::Describe(TypeBuilder<ChallengePromoteConfig>& t) {
    t.Fields<&ChallengePromoteConfig::SongDifficultyHistory, &ChallengePromoteConfig::BannerURL>();
    t.Field<&ChallengePromoteConfig::PositionBannerUnderTag>().Replaced();
}

void NoteColelctionReward::Describe(TypeBuilder<NoteColelctionReward>& t) {
    t.Fields<&NoteColelctionReward::Type, &NoteColelctionReward::Id, &NoteColelctionReward::Duration>();
}

void NoteCollectionMileStone::Describe(TypeBuilder<NoteCollectionMileStone>& t) {
    t.Fields<&NoteCollectionMileStone::NoteCount, &NoteCollectionMileStone::RewardData>();
}

void NoteCollectionConfig::Describe(TypeBuilder<NoteCollectionConfig>& t) {
    t.Fields<&NoteCollectionConfig::SpecialNotes, &NoteCollectionConfig::HapticFeedback,
             &NoteCollectionConfig::ClaimButton, &NoteCollectionConfig::MaximumNotes,
             &NoteCollectionConfig::MileStones>();
}

void GiveAwayRewardsConfig::Describe(TypeBuilder<GiveAwayRewardsConfig>& t) {
    // With the keys written out, a member can be renamed without touching existing config. They
    // need not follow the member's spelling either: MaxDeclinesPerday is read as
    // "max_declines_per_day".
    t.Field<&GiveAwayRewardsConfig::TriggerPoint>().Json("trigger_point");
    t.Field<&GiveAwayRewardsConfig::Repeat>().Json("repeat");
    t.Field<&GiveAwayRewardsConfig::MaxDeclinesPerday>().Json("max_declines_per_day");
    t.Field<&GiveAwayRewardsConfig::MaxDeclineDays>().Json("max_decline_days");
    t.Field<&GiveAwayRewardsConfig::RewardType>().Json("reward_type");
    t.Field<&GiveAwayRewardsConfig::IsFree>().Json("is_free");
    t.Field<&GiveAwayRewardsConfig::ShowNotification>().Json("show_notification");
    t.Field<&GiveAwayRewardsConfig::RewardChangeOnDecline>().Json("reward_change_on_decline");
    t.Field<&GiveAwayRewardsConfig::UseNewPopupText>().Json("use_new_popup_text");
}

void GlobalRewardPopupConfig::Describe(TypeBuilder<GlobalRewardPopupConfig>& t) {
    t.Fields<&GlobalRewardPopupConfig::AnimationSpeedScale, &GlobalRewardPopupConfig::SimplifiedButton,
             &GlobalRewardPopupConfig::VisualType>();
}

void SongPackRewardConfig::Describe(TypeBuilder<SongPackRewardConfig>& t) {
    t.Field<&SongPackRewardConfig::afterNumFreeSong>();
    t.Field<&SongPackRewardConfig::amountSongsOffer>().Replaced();
    t.Fields<&SongPackRewardConfig::dailyOfferSong, &SongPackRewardConfig::bannerClick,
             &SongPackRewardConfig::bannerColor>();
}

void AppShortcutsReturnConfig::Describe(TypeBuilder<AppShortcutsReturnConfig>& t) {
    t.Field<&AppShortcutsReturnConfig::PopupType>().Json("popup_type");
    t.Field<&AppShortcutsReturnConfig::MissionSongCount>().Json("mission_song_count");
}

void BeatCoinConfig::Describe(TypeBuilder<BeatCoinConfig>& t) {
    t.Fields<&BeatCoinConfig::BasePay, &BeatCoinConfig::StarRepeatMultiplier, &BeatCoinConfig::StarNewMultiplier,
             &BeatCoinConfig::SongCoinCost, &BeatCoinConfig::FixedReviveCost, &BeatCoinConfig::GetMoreCoinsAmount>();
}

void CurrencyConfig::Describe(TypeBuilder<CurrencyConfig>& t) {
    t.Fields<&CurrencyConfig::CoinConfig, &CurrencyConfig::UsingReviveWithCoins>();
    // Among the enum fields in these records only this one is marked AsName; VisualType,
    // RewardType and ResultCardLocation are described without it, so don't assume one form for all
    // of them in config.
    t.Field<&CurrencyConfig::ReviveCostType>().AsName();
}

void PlayerLevelReward::Describe(TypeBuilder<PlayerLevelReward>& t) {
    // The keys shorten the member names unevenly: RewardType is "type" and RewardAmount is
    // "amount", but RewardId keeps its prefix as "reward_id".
    t.Field<&PlayerLevelReward::RewardType>().Json("type");
    t.Field<&PlayerLevelReward::RewardId>().Json("reward_id");
    t.Field<&PlayerLevelReward::RewardAmount>().Json("amount");
}

void PlayerLevelRewardMilestone::Describe(TypeBuilder<PlayerLevelRewardMilestone>& t) {
    t.Fields<&PlayerLevelRewardMilestone::Level, &PlayerLevelRewardMilestone::Rewards>();
}

void PlayerLevelConfig::Describe(TypeBuilder<PlayerLevelConfig>& t) {
    t.Field<&PlayerLevelConfig::BaseNoteExp>().Json("base_note_exp");
    t.Field<&PlayerLevelConfig::ExpLevelScaleMultiplier>().Json("exp_level_scale_multiplier");
    // "base" stands for BaseSongNeeded, so a search of the config for the member's name finds
    // nothing. The same goes for RewardMilestones, which is "level_reward_milestones".
    t.Field<&PlayerLevelConfig::BaseSongNeeded>().Json("base");
    t.Field<&PlayerLevelConfig::Step>().Json("step");
    t.Field<&PlayerLevelConfig::AverageNoteCount>().Json("average_note_count");
    t.Field<&PlayerLevelConfig::RewardMilestones>().Json("level_reward_milestones");
}

void ReplayConfig::Describe(TypeBuilder<ReplayConfig>& t) {
    t.Field<&ReplayConfig::MaximumReplayPerSession>().Json("maximum_replay_per_session");
    t.Field<&ReplayConfig::MaxCompletionPercentageForReplay>().Json("max_completion_percentage_for_replay");
}

void PopupRatingConfig::Describe(TypeBuilder<PopupRatingConfig>& t) {
    t.Fields<&PopupRatingConfig::PopupShowCountCondition, &PopupRatingConfig::MaxShowTime>();
}

void LeaderboardConfig::Describe(TypeBuilder<LeaderboardConfig>& t) {
    t.Field<&LeaderboardConfig::EnablePopup>();
    t.Field<&LeaderboardConfig::EnableTab>().Replaced();
}

void SongResultConfig::Describe(TypeBuilder<SongResultConfig>& t) { t.Field<&SongResultConfig::ResultCardLocation>(); }

void ResultMascotConfig::Describe(TypeBuilder<ResultMascotConfig>& t) {
    // Json and Replaced both act on the one field that Field selects, which is why each list has
    // its own chain instead of sharing a Fields call.
    t.Field<&ResultMascotConfig::TextPerformance_0_1_star>().Json("text_performance_0_1_star").Replaced();
    t.Field<&ResultMascotConfig::TextPerformance_2_3_star>().Json("text_performance_2_3_star").Replaced();
    t.Field<&ResultMascotConfig::TextPerformance_1_2_crown>().Json("text_performance_1_2_crown").Replaced();
    t.Field<&ResultMascotConfig::TextPerformance_3_crown>().Json("text_performance_3_crown").Replaced();
}

// Runs as one step of FeatureConfig::Describe and works on the builder it is given. A new event
// flag needs an entry here as well as its member in FeatureConfig, or it is left out of the
// description.
void DescribeEventFlags(TypeBuilder<FeatureConfig>& t) {
    using F = FeatureConfig;
    // ChallengePromoteConfig, SongChallengeConfig, CurrencyConfig and PlayerLevelConfig are flags
    // here, members of FeatureConfig that share their names with the records they hold. Going
    // through F picks the member.
    t.Fields<&F::SongPackReward, &F::WeeklyChallenge, &F::ChallengePromoteConfig, &F::RatingPopupFeature,
             &F::AppShortcutsReturn, &F::GiveAwayRewards, &F::Leaderboard, &F::NoteCollection, &F::SongChallengeConfig,
             &F::SongResult, &F::ResultMascot, &F::Replay, &F::CurrencyConfig, &F::PlayerLevelConfig,
             &F::GlobalRewardPopup>();
}

}  // namespace config
