// What the flags of events, rewards and coins set. Each can come from remote config without a new release.
#pragma once
#include "app/Deployment.h"
#include "config/Room.h"

namespace config {

enum class GlobalRewardVisualType { Main, Simplified };
void Describe(EnumBuilder<GlobalRewardVisualType>& e);
// Numbering starts at 1, so a value-initialised LevelRewardType is 0 and equals neither name.
enum class LevelRewardType { Coin = 1, Song = 2 };
void Describe(EnumBuilder<LevelRewardType>& e);
enum class ReviveCostType { Fixed, Progressive };
void Describe(EnumBuilder<ReviveCostType>& e);
enum class ResultCardLocation { Home, Result };
void Describe(EnumBuilder<ResultCardLocation>& e);

// Close to SongFilter but without Star. The weekly challenge and the challenge promotion use this
// one, the song challenge uses SongFilter.
struct SongDifficultyFilter {
    std::string DifficultyTag;
    int Amount = 0;
    static void Describe(TypeBuilder<SongDifficultyFilter>& t);
};

// Weekly challenge event.
struct WeeklyChallengeConfig {
    int EventDuration = 7;
    std::string SongCountry = "GL";
    bool ReplayRewardAds = true;
    // Worked out whenever a record is built from its defaults, not once for the program; a value
    // from config takes its place.
    std::string LeaderBoardDataURL = app::ServiceAddress("media", "/spinoff/weekly-challenge-leaderboard.csv");
    int NumberOfUserShowOnLeaderBoard = 100;
    int LevelUnlockWeeklyChallenge = 4;
    std::vector<SongDifficultyFilter> WeeklyChallengeDifficultyFilters;
    static void Describe(TypeBuilder<WeeklyChallengeConfig>& t);
};

struct SongFilter {
    int Amount = 0;
    std::string DifficultyTag;
    int Star = 0;
    static void Describe(TypeBuilder<SongFilter>& t);
};

struct SongChallengeRewardMilestone {
    int StarRequirement = 0;
    // The type is qualified because the member has the same name and hides it inside this struct.
    config::SongFilter SongFilter;
    std::vector<int> SongIds;
    static void Describe(TypeBuilder<SongChallengeRewardMilestone>& t);
};

// Song challenge event.
struct SongChallengeConfig {
    // Holds SongFilter, not SongDifficultyFilter as the name suggests, so an entry can also carry
    // a Star value.
    std::vector<SongFilter> SongDifficultyFilters;
    std::vector<SongFilter> ChallengeUnlockCondition;
    std::vector<SongChallengeRewardMilestone> SongMilestone;
    int StartHour = 0;
    int Duration = 0;
    static void Describe(TypeBuilder<SongChallengeConfig>& t);
};

// Challenge promotion on the result screen.
struct ChallengePromoteConfig {
    std::vector<SongDifficultyFilter> SongDifficultyHistory;
    std::string BannerURL;
    std::vector<std::string> PositionBannerUnderTag;
    static void Describe(TypeBuilder<ChallengePromoteConfig>& t);
};

// Type is free text, unlike the enum in PlayerLevelReward, so code that grants the reward has to
// cope with a word it doesn't know.
struct NoteColelctionReward {
    std::string Type;
    std::string Id;
    int Duration = 0;
    static void Describe(TypeBuilder<NoteColelctionReward>& t);
};

struct NoteCollectionMileStone {
    int NoteCount = 0;
    NoteColelctionReward RewardData;
    static void Describe(TypeBuilder<NoteCollectionMileStone>& t);
};

// Note-collection event and its milestones.
struct NoteCollectionConfig {
    bool SpecialNotes = false;
    bool HapticFeedback = false;
    bool ClaimButton = false;
    int MaximumNotes = 0;
    std::vector<NoteCollectionMileStone> MileStones;
    static void Describe(TypeBuilder<NoteCollectionConfig>& t);
};

// Give-away reward popups.
struct GiveAwayRewardsConfig {
    int TriggerPoint = 3;
    int Repeat = 3;
    int MaxDeclinesPerday = 0;
    int MaxDeclineDays = 0;
    // Plain text as well, not a LevelRewardType, although "song" resembles one of its names.
    std::string RewardType = "song";
    bool IsFree = true;
    bool ShowNotification = false;
    bool RewardChangeOnDecline = false;
    bool UseNewPopupText = false;
    static void Describe(TypeBuilder<GiveAwayRewardsConfig>& t);
};

// Look of the global reward popup.
struct GlobalRewardPopupConfig {
    float AnimationSpeedScale = 0;
    bool SimplifiedButton = false;
    GlobalRewardVisualType VisualType = GlobalRewardVisualType::Main;
    static void Describe(TypeBuilder<GlobalRewardPopupConfig>& t);
};

// Song-pack reward offers after free songs.
struct SongPackRewardConfig {
    int afterNumFreeSong = 0;
    // One entry by default, so a day number is no valid index in general: day 5 has no entry of
    // its own. Ask GetAmountSongOffer for the amount of a day.
    std::vector<int> amountSongsOffer = {2};
    bool dailyOfferSong = true;
    bool bannerClick = true;
    bool bannerColor = true;

    int GetAmountSongOffer(int numDay) const;
    // The limit itself counts: with afterNumFreeSong at 3, two songs give false and three give
    // true. With the default of 0 the offer is open before the first free song.
    bool CanOfferSongPackReward(int numSongFreePlayed) const { return numSongFreePlayed >= afterNumFreeSong; }
    static void Describe(TypeBuilder<SongPackRewardConfig>& t);
};

// Rewards for returning through an app shortcut.
struct AppShortcutsReturnConfig {
    std::string PopupType = "reward";
    int MissionSongCount = 3;
    static void Describe(TypeBuilder<AppShortcutsReturnConfig>& t);
};

// All amounts, prices and multipliers are 0 until config sets them, so a default record pays
// nothing and has a song cost of 0.
struct BeatCoinConfig {
    int BasePay = 0;
    int StarRepeatMultiplier = 0;
    int StarNewMultiplier = 0;
    int SongCoinCost = 0;
    int FixedReviveCost = 0;
    int GetMoreCoinsAmount = 0;
    static void Describe(TypeBuilder<BeatCoinConfig>& t);
};

// Coin economy and revive cost.
struct CurrencyConfig {
    BeatCoinConfig CoinConfig;
    bool UsingReviveWithCoins = false;
    // Qualified in both places, because the member hides the enum of the same name.
    config::ReviveCostType ReviveCostType = config::ReviveCostType::Fixed;
    static void Describe(TypeBuilder<CurrencyConfig>& t);
};

struct PlayerLevelReward {
    // Starts at 0, which is neither Coin nor Song; code that branches on the type needs a path for
    // a reward whose type was never set.
    LevelRewardType RewardType{};
    std::string RewardId;
    int RewardAmount = 0;
    static void Describe(TypeBuilder<PlayerLevelReward>& t);
};

struct PlayerLevelRewardMilestone {
    int Level = 0;
    std::vector<PlayerLevelReward> Rewards;
    static void Describe(TypeBuilder<PlayerLevelRewardMilestone>& t);
};

// Player-level experience and level rewards.
struct PlayerLevelConfig {
    // The numbers of this record are 0 by default. Code that divides by one of them, such as
    // AverageNoteCount, must deal with 0 first.
    int BaseNoteExp = 0;
    float ExpLevelScaleMultiplier = 0;
    int BaseSongNeeded = 0;
    int Step = 0;
    int AverageNoteCount = 0;
    // A plain list: nothing here sorts it by Level or stops two entries from naming the same
    // level.
    std::vector<PlayerLevelRewardMilestone> RewardMilestones;
    static void Describe(TypeBuilder<PlayerLevelConfig>& t);
};

// Replay limits.
struct ReplayConfig {
    // A float although it counts replays, so a fractional limit such as 2.5 can be held.
    float MaximumReplayPerSession = 10;
    float MaxCompletionPercentageForReplay = 10;
    static void Describe(TypeBuilder<ReplayConfig>& t);
};

// Rating popup: show condition and maximum shows.
struct PopupRatingConfig {
    int PopupShowCountCondition = 0;
    int MaxShowTime = 0;
    static void Describe(TypeBuilder<PopupRatingConfig>& t);
};

// Leaderboard popup and tabs.
struct LeaderboardConfig {
    bool EnablePopup = false;
    // Names in whatever case config gives them. Compare against ActiveTab, not against this list.
    std::vector<std::string> EnableTab;

    // Names in lower case.
    std::vector<std::string> ActiveTab() const;
    bool IsTabActive(std::string_view tabName) const;
    static void Describe(TypeBuilder<LeaderboardConfig>& t);
};

// Where the song-result card is shown.
struct SongResultConfig {
    config::ResultCardLocation ResultCardLocation = config::ResultCardLocation::Home;
    static void Describe(TypeBuilder<SongResultConfig>& t);
};

// Mascot messages on the result screen.
struct ResultMascotConfig {
    // Config can change the number of texts, even to none, so check the size before picking one.
    std::vector<std::string> TextPerformance_0_1_star = {"Nice try!", "Try again!", "You'll make it!"};
    std::vector<std::string> TextPerformance_2_3_star = {"You did it!", "Keep it up!", "Sweet finish!"};
    std::vector<std::string> TextPerformance_1_2_crown = {"Awesome!", "Epic play!", "You rock!"};
    std::vector<std::string> TextPerformance_3_crown = {"Perfection!", "You're a legend!", "You smashed it!"};
    static void Describe(TypeBuilder<ResultMascotConfig>& t);
};

}  // namespace config
