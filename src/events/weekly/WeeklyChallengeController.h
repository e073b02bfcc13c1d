// The weekly challenge: a few songs, locked ones too, whose best scores add up against a board of bots from Monday to
// Monday, by the server's clock. The first thirty places win songs.
//
// The hub calls Init each time it is made. At a challenge's end the controller pays, forgets the week and disposes of
// itself, so nobody keeps it: ask Instance(). Without the time or the bots it stays uninitialised until the next Init
// or TryAgain.
#pragma once
#include "app/MessageBus.h"
#include "app/Singletons.h"
#include "config/flags/EventFlags.h"
#include "engine/scene/Assets.h"
#include "events/ChallengeSongs.h"
#include "events/weekly/WeeklyChallengeInfo.h"
#include "rankings/boards/LeaderboardItem.h"

namespace events {

class WeeklyChallengeAssetsConfig : public SettingsAsset {
public:
    std::vector<Asset<Sprite>> RewardChestSprites;       // from the least to the winner's
    std::vector<Asset<Sprite>> DifficultyBorderSprites;  // by ChallengeSongs::DifficultyIndex
    static void Describe(TypeBuilder<WeeklyChallengeAssetsConfig>& t);
};

struct WeeklyChallengeSongData {
    ChallengeSongs::Song SongData;  // none when the catalogue has lost it
    bool Locked = false;
};

struct WeeklyChallengeRewardData {
    std::vector<ChallengeSongs::Song> Songs;
    int PlayerRank = 0;
    int Coins = 0;  // for a player who had all songs
};

class WeeklyChallengeController : public app::kit::SingletonBase<WeeklyChallengeController> {
public:
    static constexpr const char* WeeklyChallengeDataKey = "WEEKLY_CHALLENGE";
    static constexpr const char* FirstTimeOpenCheck = "WEEKLY_CHALLENGE_FIRST_TIME_OPEN";
    static constexpr const char* SOURCE = "weekly-challenge";  // of its songs, for analytics
    using Row = rankings::LeaderboardItemViewModel;
    struct Rank {
        int rank = -1;        // from 1
        float fraction = -1;  // 0.1 is the top tenth
    };

    static config::WeeklyChallengeConfig Config();
    static Asset<WeeklyChallengeAssetsConfig> AssetsConfig();
    static bool CheckFirstOpen();  // the player is far enough, and has never looked

    // Who hands in a callback is told once the challenge runs.
    void Init(Callback<Shared<WeeklyChallengeInfo>> callBack = {});
    void TryAgain();  // where a server has not answered; for who looks at an empty challenge
    bool Initialized = false;
    const Shared<WeeklyChallengeInfo>& CurrentInfo() const { return info; }  // may be none
    void OnDispose() override;

    // ---- songs
    std::vector<WeeklyChallengeSongData> GetWeeklyChallengeSongListData() const;
    Shared<player::PlayerSongModel> GetPlayerSongData(int id) const;
    bool IsSongPlayed(int id) const { return static_cast<bool>(GetPlayerSongData(id)); }
    bool IsSongReplayAds(int id) const { return IsSongPlayed(id) && Config().ReplayRewardAds; }
    std::pair<int, int> GetSongScore(int id) const;  // without and with the multiplier; -1 before the first run
    // True when the run has raised anything.
    bool UpdateSongDataScore(int id, int crown, int star, int score, bool isWatchRewarded, const std::string& lykId);

    // ---- the board
    Rank GetPlayerRank() const;  // none without a challenge or its bots
    static Asset<Sprite> GetRewardChestIcon(int rank);
    Row GetSelfLeaderBoardItemViewModel(bool isWeeklyChallenge) const;
    std::vector<Row> GetLeaderboardItemViewModels(bool isWeeklyChallenge) const;
    // Beyond the rows of the board his rank is a percentage.
    void ShowOwnRow(const Ref<rankings::LeaderboardItem>& row, bool isWeeklyChallenge) const;

private:
    Task<> Start(CancelToken token);
    Task<std::optional<DateTime>> FetchServerTime(CancelToken token);
    bool CreateChallenge(DateTime now);
    static std::vector<int> PickSongs();
    Task<> FetchBots(CancelToken token);
    static Task<> EndAfter(Span left, CancelToken token);
    static Task<> EndAtHome(CancelToken token);
    void Load();
    void Save() const;
    app::MessageBus::Listeners Listeners();
    void EndEvent(const app::Message&);
    std::vector<ChallengeSongs::Song> GetRewardItems() const;
    void OnReplayVideoWatched(const app::Message& message);

    Shared<WeeklyChallengeInfo> info;
    CancelSource starting, endTimer;
    Callback<Shared<WeeklyChallengeInfo>> onStarted;
    Task<> start;
};

}  // namespace events
