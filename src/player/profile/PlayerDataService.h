// Owns the player's profile: loads it lazily, writes it two seconds after a change or at once, and
// offers what many screens do with it: coins and diamonds, buying and unlocking songs, history, the tutorial's state.
//
//     auto profile = PlayerDataService::Instance()->GetPlayerData();
//     profile->SetCountry("de");
//     PlayerDataService::Instance()->Save();
//
// A finished song or a paid one is worth a ForceSave(true): the disk gets it with all else that changes in this frame.
#pragma once
#include "app/Singletons.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/After.h"
#include "player/PlayModes.h"
#include "player/profile/DiscoveryBackup.h"
#include "player/profile/PlayerDataRecords.h"

namespace battle {
struct ServerPlayerView;
}
namespace config {
struct ConfigLevelRewardModel;
struct ItemBaseData;
}  // namespace config
namespace songs {
class ConfigSongPackItem;
namespace Cantivo {
struct NoteData;
}
}  // namespace songs
namespace engine {
class Container;
}

namespace player {

enum class RewardLevelState : int { Lock = 0, Unlock = 1, Claimed = 2 };
void Describe(EnumBuilder<RewardLevelState>& e);

class IPlayerLevelService;

class PlayerDataService : public app::SingletonMono<PlayerDataService> {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    using SongList = std::vector<Song>;
    using Pack = Shared<songs::ConfigSongPackItem>;
    using Notes = std::vector<Shared<songs::Cantivo::NoteData>>;
    template <class Key>
    using Counts = std::vector<std::pair<Key, int>>;  // the highest first

    // ---- the profile and its file

    void Init();
    bool IsInit() const { return isInit; }
    bool IsNewUser() const { return isNewUser; }
    const Shared<PlayerDataModel>& GetPlayerData();
    void Save();                   // two seconds later, when something has changed
    void ForceSave(bool isForce);  // now; unless forced, only when something has changed
    void ForceSaveButNotNeedSync();
    bool IsCheckNeedSave() const { return playerData && playerData->is_need_save; }
    // The cloud's profile takes the place of this one, but for what only this device knows. The caller saves it.
    void SetDataFromServer(Shared<PlayerDataModel> newPlayer);
    void ResetPlayerData(const CloudLoginResult& result);  // takes over the main values only
    std::optional<int> GetPlayerLevelAPI();                // none while the level flag is off

    // ---- the tutorial

    bool isTutorialDone();
    void SetTutorialDone(bool value);
    void RecallTutorial();  // where the settings were lost: who has stars has done it
    int Tutorial2Step();
    void SetTutorial2Step(int step) { GetPlayerData()->tutorial2Step = step; }
    void SetTutorialState(bool isDone);  // true: it runs again
    bool IsInForceTutorial() const { return forceTutorial; }

    // ---- days and sessions since the installation

    void CaculateInstallDay();                     // by periods of 24 hours
    void CalculateInstallDay0h(bool nextSession);  // by calendar days, also when a song starts

    // ---- what was played

    bool IsTapStarted(int songId) const;
    void SetTapStarted(int songId);
    int GetTappedCount() const;
    void AddSongPlayed(int songID, const std::string& lykID);
    // Before AddSongPlayed: counts artist, genre and album of a song that is played for the first time.
    void CaculateCategoryPosition(GAME_PLAY_MODE mode, const Song& song);
    Counts<std::string> GetSortedGenrePlayed();
    Counts<int> GetSortedAlbumPlayed();
    Counts<std::string> GetSortedArtistPlayed();
    int NumPlayedByGenre(const std::string& genre) { return GetPlayerData()->countGenre.Get(genre); }
    int NumPlayedByArtist(const std::string& artistId) { return GetPlayerData()->countArtist.Get(artistId); }
    int NumPlayedByAlbum(int albumId) { return GetPlayerData()->countAlbums.Get(albumId); }
    void AddSongRecommendPlayed(int id);
    void ClearRecommendSongPlayed() { GetPlayerData()->dailyMix_ListSongPlayed.clear(); }
    void ClearRecommendSongPlay() { GetPlayerData()->dailyMix_ListSong.clear(); }

    // ---- currencies; less than 0 takes

    // The profile's own coins. While the flag CurrencyConfig is on, players see and spend those of CurrencyService: pay
    // them by a ModifyCurrencySignal.
    void AddCoin(int value, Callback<> callbackChange = {});
    void AddRuby(int value, bool isDelay = false);
    void AddGachaKey(int value);
    int GetCoin() { return GetPlayerData()->Coin(); }
    int GetOldCoin() const { return oldCoin; }
    int GetRuby() { return GetPlayerData()->Ruby(); }
    int GetGachaKey() { return GetPlayerData()->gacha_key; }

    // ---- battles

    void AddWinLoseOnlineResult(bool isWin);
    int GetOnlineWin() { return GetPlayerData()->online_win; }
    int GetOnlineLose() { return GetPlayerData()->online_lose; }
    int GetTotalOnline() { return GetOnlineWin() + GetOnlineLose(); }
    void AddEloSystem(int elo) { GetPlayerData()->SetElo_system(GetEloSystem() + elo); }
    void MinusEloSystem(int elo) { AddEloSystem(-elo); }
    int GetEloSystem() { return GetPlayerData()->Elo_system(); }
    std::string RecentRoomNum();  // "" ten minutes after it was set
    void SetRecentRoomNum(std::string room);

    // ---- the linked account

    void LinkFacebook(const Json& data);
    void UnlinkFacebook();
    bool IsLoggedIn();
    std::string CheckAccountType() const { return {}; }

    // ---- songs and packs that the player owns

    bool IsSongPurchased(const Song& song);
    bool IsSongPurchased(const std::string& id) { return GetPlayerData()->song_buy.Has(id); }
    bool CanBuySong(const Song& song);
    bool BuySong(const Song& song);           // for diamonds
    bool BuySong(const std::string& songId);  // for nothing
    void UnlockSong(const Song& song);
    bool UnlockWithShard(const Song& song);
    bool BuySongPack(const Pack& pack);
    bool BuySongPackByET(const Pack& pack);
    bool CheckSongPackBought(const Pack& pack);
    bool IsBoughtPack(int packId) { return GetPlayerData()->songpack_buy.Has(ToText(packId)); }
    bool IsSongBought();
    bool IsSongUnlock(const Song& song);
    // Grants them; what is used up only when it is the first time.
    void UpdatePlayerData(const std::vector<Shared<config::ItemBaseData>>& items, bool isFirstBuy);

    // ---- rewards

    RewardLevelState GetStateLevelReward(int level);
    void AddLevelRewardForUser(const config::ConfigLevelRewardModel& reward);
    const Shared<DailyRewardNormalUserClaimed>& GetUserDailyReward();
    void SetLoopForDailyReward() { GetPlayerData()->SetRewardToLoop(); }
    bool CanShowDailyRewardNormalPopUp();
    void ResetDailyRewardState();
    void UpdateDayClaimDailyReward(int day);
    void GMClaimReward(int day);
    void PlaySong(const Song& song);
    const Shared<DailyRewardWithAds>& GetDailyRewardAdsData() { return GetPlayerData()->dailyRewardAds; }
    void UpdateStateDailyRewardAds(bool isActive);
    void UpdateRealRewardAdsWhenPlaySong();
    bool IsActveDailyRewardWithAdsForDoubleExp();
    Span TimeSpanWaitClaimSongPackReward();
    bool CanOfferSongPackReward();
    int GetAmountSongPackReward();
    const SongList& GetListSongPackReward(bool isGenNew);
    void OnClaimSongPackReward();
    const std::string& SongNameUnlockTracking() const { return songNameUnlockTracking; }
    const std::string& SongIdUnlockTracking() const { return songIdUnlockTracking; }
    std::string NumSongUnlockTracking();
    Song GetTodaySOTD();  // of the profile's own list; may be none

    // ---- the catalogue in the order of what the player likes

    void BuildCacheCategoryPosition();  // PopularPos, OnlinePos, TotalSongArtist
    // Opens the songs that the player began with and puts them on top of the catalogue, once in a run.
    void ArrangeSongBasedOnData();
    std::vector<PlayerDataModel::SongPair> GetMostProgressSong();  // the most stars first
    // The most that a chart can give by the time of that star; speeds and sizes are those of the board.
    int GetTotalScoreAtStar(int star, const Notes& notes, float scale, float beginSpeed, float tileSizeY);

    // ---- questions about a song, the developer's switches, and the rest

    Shared<PlayerSongModel> GetSongData(const Song& song);
    int GetNumberOfStars(const Song& song);  // -1 without a record
    int GetTotalStarWithSongId(const Song& song) { return std::max(GetNumberOfStars(song), 0); }
    void ClearSongData() { GetPlayerData()->ClearPlayerSongs(); }
    void SetCurrentGameTimeSyncData(int64_t time) { GetPlayerData()->SyncLocalData()->SetCurrentTime(time); }
    bool GetDevMode() const;
    bool IsUseTestSongList() const;
    bool IsHideBottomBar();
    Song GetRandomSongUserCollected();
    void ResetCommonVar() { genreSelectRearrange = false; }

    // ---- kept here for screens, which come and go

    bool forceTutorial = false;
    int tempTutorial2Step = 0;
    int install_day = 0;
    int session_in_day = 0;
    int install_day_0h = 0;  // by calendar days
    int session_in_day_0h = 0;
    Asset<Sprite> CurrentAvatarSprite;
    Shared<battle::ServerPlayerView> CurrentBattleUser;  // as he has last logged in to the room server
    float timeSinceLoginBM = 0;
    std::string CurrentRoomBattlePass;
    SongList PopularPos;  // what was played lately stands at the end
    SongList OnlinePos;   // likewise
    Dictionary<std::string, SongList> TotalSongArtist;
    float BigScrollY = -99999;
    Vector2 PosHomeTab;
    std::optional<BackupSongListDiscovery> BackupSong;
    std::optional<BackupGridDiscovery> BackupGrid;
    std::vector<StateListSuggestion> BackUpStack;
    std::string SearchText;
    Vector2 PosSearch;
    int Suggestion = 0;
    std::string DiscoverySection;
    bool genreSelectRearrange = false;
    bool initDiscovery = false;

    void Construct(const Ref<Container>& resolver) { _resolver = resolver; }
    void OnCreate() override;
    void OnPauseApp(bool paused) override;
    void OnQuitApp() override { ForceSave(false); }
    static void Describe(TypeBuilder<PlayerDataService>& t);

private:
    void LoadPlayerData();
    void InitNewData();
    void Write(bool isEncoded);
    void Own(const std::string& songId, DateTime since);
    void GrantPack(int packId);
    void GiveDailySong();
    SongHistoryData* FindPlayed(int songID, std::string_view lykID);

    Shared<PlayerDataModel> playerData;
    DelayedCall laterSave;
    Ref<Container> _resolver;
    Ref<IPlayerLevelService> _playerLevelService;
    bool isInit = false;
    bool isNewUser = false;
    bool _isTurorialDone = false;
    bool from_yesterday = false;  // the days were counted before in this run
    int oldCoin = 0;
    std::vector<int> tapped;
    std::string recentRoomNum;
    DateTime updateRoomRecent;
    SongList listSongPackReward;
    int numSongClaimedReward = 0;
    int numDayUnlockSongPackageReward = 0;
    std::string songNameUnlockTracking;
    std::string songIdUnlockTracking;
};

}  // namespace player
