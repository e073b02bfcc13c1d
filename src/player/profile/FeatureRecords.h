// What other parts of the game keep inside the profile: it is saved and synchronised with it, and only they write it.
// Field names are those of saved profiles.
#pragma once
#include "engine/base/DateTime.h"
#include "player/Room.h"

namespace player {

struct AccountInfo {
    std::string type;
    std::string facebook_id;
    std::string account_id;
    std::string name;
    std::string email;
    static void Describe(TypeBuilder<AccountInfo>& t);
};

// Boosts, one for a run each, and seconds of their unlimited use.
struct ItemInventory {
    int boostShield = 0;
    int boostCheckpoint = 0;
    int boostMultiplier = 0;
    float infShield = 0;
    float infCheckpoint = 0;
    float infMultiplier = 0;

    bool IsEmpty() const { return boostShield == 0 && boostCheckpoint == 0 && boostMultiplier == 0; }
    void UseBoostShield() { --boostShield; }
    void UseBoostCheckpoint() { --boostCheckpoint; }
    void UseBoostMultiplier() { --boostMultiplier; }
    void ReduceBuffDuration();  // by this frame
    static void Describe(TypeBuilder<ItemInventory>& t);
};

struct ShopItemProgress {
    int itemId = 0;
    int progressAmount = 0;
    static void Describe(TypeBuilder<ShopItemProgress>& t);
};

// Which tiles and which background the player has chosen. The shop's rules stand in themes/.
struct ShopData {
    int currentTileId = 101;
    int currentThemeId = 201;
    std::vector<ShopItemProgress> shopItemProgress;
    static void Describe(TypeBuilder<ShopData>& t);
};

struct RankingMatchHistory {
    int season = 0;
    int rank = 0;
    bool claimed = false;
    static void Describe(TypeBuilder<RankingMatchHistory>& t);
};

struct BattleRankingTrace {
    bool isPlayed = false;
    int64_t lastTimePlayed = 0;  // ticks of local time
    static void Describe(TypeBuilder<BattleRankingTrace>& t);
};

struct LocalRankBMData {
    int curRank = 0;  // 0: none yet
    int curSeason = 0;
    int curPoints = 0;
    int total_battle = 0;
    int total_win = 0;
    std::string curAvatarType;
    std::string curAvatarFrameType;  // a frame, or a frame and a part of it with a comma between
    std::vector<std::string> allAvatar;
    std::vector<RankingMatchHistory> history;
    BattleRankingTrace battleRankingTrace;
    static void Describe(TypeBuilder<LocalRankBMData>& t);
};

struct GiveAwayRewardsData {
    int CountSongStart = 0;
    int ShowedCount = 0;
    int DeclineDayCount = 0;
    std::optional<DateTime> CooldownDate;
    int LastSongIndex = -1;
    int LastThemeIndex = -1;
    static void Describe(TypeBuilder<GiveAwayRewardsData>& t);
};

// What a start from one of the app's shortcuts has begun.
enum class LaunchedType : int { None = 0, Reward = 1, Mission = 2 };
void Describe(EnumBuilder<LaunchedType>& e);

struct AppShortcutReturnData {
    LaunchedType launchedType = LaunchedType::None;
    bool completed = false;
    int currentSongCount = 0;
    int targetSongToReward = 0;
    int lastSongCountShowInPopup = 0;
    bool adsShowedFirstTime = false;
    bool check2ndTime = false;
    static void Describe(TypeBuilder<AppShortcutReturnData>& t);
};

struct DailyRewardWithAds {
    int64_t timeCache = DateTime::Now().Ticks();
    bool isActive = false;
    bool realActive = false;
    static void Describe(TypeBuilder<DailyRewardWithAds>& t);
};

struct DailyRewardNormalUserClaimed {
    int64_t timeOpen = 0;  // ticks
    int currentClaimed = 0;
    bool claimed = false;
    bool loop = false;
    static void Describe(TypeBuilder<DailyRewardNormalUserClaimed>& t);
};

}  // namespace player
