// The player's saved profile: currencies, experience and level, one record for each song touched, favourites, history,
// and how far features have come. PlayerDataService owns the one that counts, loads it at start and writes it when it
// says NeedSave; screens read it freely and change it through the operations here, which mark it. Whoever changes a
// field itself calls NeedSave. SetCountry and its like mark it only for another value.
// Fields have the names that saved profiles use. Texts that were never set are none, and written as null.
#pragma once
#include "player/profile/SongRecords.h"
#include "player/profile/SyncLocalData.h"
#include "player/quests/Quest.h"

namespace songs {
class ConfigSongDataItem;
}

namespace player {

class PlayerDataService;

class PlayerDataModel {
public:
    using Text = std::optional<std::string>;
    struct SongPair {
        int id = 0;
        std::string lykId;
    };

    // As it is before a saved one is read into it.
    PlayerDataModel() = default;
    // Of a new player on this device, to whom the first song of the catalogue belongs.
    explicit PlayerDataModel(Ref<PlayerDataService> service);
    void SetService(Ref<PlayerDataService> owner) { service = std::move(owner); }
    static void Describe(TypeBuilder<PlayerDataModel>& t);

    // ---- what has changed since it was written and sent

    bool is_need_save = false;
    bool is_need_sync = false;
    void NeedSave() { is_need_save = is_need_sync = true; }
    void NeedSaveOnly() { is_need_save = true; }

    // ---- who and where

    std::string device_id;
    std::string device_sync_name;
    std::string device_model;
    std::string device_name;
    std::string device_os;
    std::string facebook_id;
    std::string facebook_name;
    std::string facebook_firstName;
    std::string facebook_middleName;
    std::string facebook_lastName;
    std::string facebook_location;
    std::string birth_day;
    std::string email;
    std::string country;
    std::string username;
    std::string avatarId;
    bool isCreated = false;  // a remote user record exists
    Dictionary<std::string, std::string> unlockedAvatars;
    Text account_type;
    Dictionary<std::string, AccountInfo> linked_accounts;  // by type
    int total_friend = 0;
    std::string one_signal;
    Text one_signal_user_id;
    Text push_id;
    int64_t last_login = 0;
    int index_update = 1;  // grows with each change that the cloud accepted
    int kidModeAvatarId = 0;
    std::string kidProfileName;
    Dictionary<int, std::string> demographicData;

    void SetupDeviceInfo();
    std::string DeviceSyncName();
    const std::string& DeviceId() const { return device_id; }
    void SetDeviceId(std::string value) { Change(device_id, std::move(value)); }
    const std::string& DeviceModel() const { return device_model; }
    const std::string& DeviceName() const { return device_name; }
    const std::string& DeviceOS() const { return device_os; }
    const std::string& FacebookId() const { return facebook_id; }
    void SetFacebookId(std::string value) { Change(facebook_id, std::move(value)); }
    const std::string& FacebookName() const { return facebook_name; }
    void SetFacebookName(std::string value) { Change(facebook_name, std::move(value)); }
    const std::string& FacebookFirstName() const { return facebook_firstName; }
    void SetFacebookFirstName(std::string value) { Change(facebook_firstName, std::move(value)); }
    const std::string& FacebookMiddleName() const { return facebook_middleName; }
    void SetFacebookMiddleName(std::string value) { Change(facebook_middleName, std::move(value)); }
    const std::string& FacebookLastName() const { return facebook_lastName; }
    void SetFacebookLastName(std::string value) { Change(facebook_lastName, std::move(value)); }
    const std::string& FacebookLocation() const { return facebook_location; }
    void SetFacebookLocation(std::string value) { Change(facebook_location, std::move(value)); }
    const std::string& Birthday() const { return birth_day; }
    void SetBirthday(std::string value) { Change(birth_day, std::move(value)); }
    const std::string& Email() const { return email; }
    void SetEmail(std::string value) { Change(email, std::move(value)); }
    const std::string& Country() const { return country; }
    void SetCountry(std::string value) { Change(country, std::move(value)); }
    const std::string& Username() const { return username; }
    void SetUsername(std::string value) { Change(username, std::move(value)); }
    const std::string& AvatarId() const { return avatarId; }
    void SetAvatarId(std::string value) { Change(avatarId, std::move(value)); }
    bool IsCreated() const { return isCreated; }
    void SetIsCreated(bool value) { Change(isCreated, value); }
    int TotalFriend() const { return total_friend; }
    void SetTotalFriend(int value) { Change(total_friend, value); }
    const std::string& OneSignal() const { return one_signal; }
    void SetOneSignal(std::string value) { Change(one_signal, std::move(value)); }
    const Text& OneSignalUserID() const { return one_signal_user_id; }
    void SetOneSignalUserID(std::string value) { Change(one_signal_user_id, std::move(value)); }
    const Text& Push_id() const { return push_id; }
    void SetPush_id(std::string value) { Change(push_id, std::move(value)); }
    int64_t LastLogin() const { return last_login; }
    void SetLastLogin(int64_t value) { Change(last_login, value); }
    const Dictionary<std::string, std::string>& UnlockedAvatars() const { return unlockedAvatars; }
    const Dictionary<std::string, AccountInfo>& LinkedAccounts() const { return linked_accounts; }
    void AddUnlockAvatar(const std::string& id);
    bool AddLinkAccount(const AccountInfo& info);  // false when one of that type is linked already
    bool RemoveLinkAccount(const std::string& type, std::string_view id);
    bool CheckLinkAccount(std::string_view, std::string_view) const { return false; }
    bool LinkAccountIfNeed(const AccountInfo&) const { return false; }

    // ---- currencies: coins, and diamonds under the name of rubies

    int coin = 0;
    int coin_achive = 0;  // ever received
    int ruby = 0;
    int total_ruby = 0;
    int rubies_achive = 0;
    int rubies_spend = 0;  // a negative sum
    int gacha_key = 0;

    int Coin() const { return coin; }
    void SetCoin(int value) { Change(coin, value); }
    int CoinAchive() const { return coin_achive; }
    void SetCoinAchive(int value) { Change(coin_achive, value); }
    int Ruby() const { return ruby; }
    void SetRuby(int value);
    int TotalRuby() const { return total_ruby; }
    void SetTotalRuby(int value) { Change(total_ruby, value); }
    int RubiesAchive() const { return rubies_achive; }
    void SetRubiesAchive(int value) { Change(rubies_achive, value); }
    int RubiesSpend() const { return rubies_spend; }
    void SetRubiesSpend(int value) { Change(rubies_spend, value); }
    int Gacha_key() const { return gacha_key; }
    void SetGacha_key(int value) { gacha_key = value, NeedSave(); }

    // ---- experience and level

    int level = 1;  // of the older system
    int exp_next_level = 0;
    int levelNew = 1;
    int xp = 0;  // inside the level
    bool IsMigrated = false;
    std::vector<int> level_reward_claimed;

    // Of the profile in use those of the level service, while the level flag is on.
    int Level() const;
    int LevelNew() const;
    void SetLevel(int value) { Change(level, value); }
    int ExpNextLevel() const { return exp_next_level; }
    void SetExpNextLevel(int value) { Change(exp_next_level, value); }
    int XP() const { return xp; }
    int NextLevelXP() const;  // what it takes to leave the level
    float GetXPProgress() const { return float(xp) / float(NextLevelXP()); }
    std::vector<int> AddExpLevel(int, bool, bool) { return {}; }
    const std::vector<int>& Level_reward_claimed() const { return level_reward_claimed; }
    void SetLevel_reward_claimed(std::vector<int> levels) { level_reward_claimed = std::move(levels), NeedSave(); }
    void ClaimedLevelReward(int level) { level_reward_claimed.push_back(level), NeedSave(); }
    // Experience for the songs that were played before there were levels; once.
    void MigrateToNewLevelSystem();

    // What a result is worth to somebody who had some stars and crowns on that song: more for new ones.
    static int CalculateXPForLevel(int previousLevel, int currentLevel, int baseXP, int additionalXP);
    static int CalculateStarXP(int previousStar, int currentStar);
    static int CalculateCrownXP(int previousCrown, int currentCrown);
    static int CalculateXP(int previousStar, int previousCrown, int currentStar, int currentCrown);
    static int GetRequiredXP(int range);

    // ---- battles

    int elo_system = 0;
    int online_win = 0;
    int online_lose = 0;
    int64_t last_time_disconnect = 0;

    int Elo_system();  // 100 or more
    void SetElo_system(int value) { elo_system = std::max(value, 100), NeedSave(); }
    int Online_win() const { return online_win; }
    int Online_lose() const { return online_lose; }
    void UpdateWinLose(bool isWin) { ++(isWin ? online_win : online_lose), NeedSave(); }
    int64_t LastTimeDisconnect() { return last_time_disconnect = std::max<int64_t>(last_time_disconnect, 0); }
    void SetLastTimeDisconnect(int64_t value) { Change(last_time_disconnect, value); }

    // ---- songs; the key of a record is its catalogue id, or the content id where it has none

    std::optional<std::vector<RankPlayerSongModel>> song_data;  // of older profiles
    Dictionary<std::string, Shared<PlayerSongModel>> new_song_data;
    Dictionary<std::string, Shared<PlayerSongModel>> song_data_kid;
    Dictionary<std::string, CheckpointDataModel> songCheckpointsMap;
    Dictionary<std::string, CheckpointDataModel> songCheckpointsMapKid;
    Dictionary<std::string, int64_t> song_buy;      // owned songs: when, in ticks
    Dictionary<std::string, int64_t> songpack_buy;  // likewise packs
    Text last_song_played_id;                       // of older profiles
    Text last_song_played_id_new;                   // "17|abc"
    int count_free_song_played_continues = 0;
    bool is_user_in_offer_song_pack_reward = false;
    int64_t lastTimeClaimSongPackReward = 0;
    int numDayClaimSongPackReward = 0;

    Dictionary<std::string, Shared<PlayerSongModel>>& SongData();
    Shared<PlayerSongModel> GetPlayerSongData(const std::string& key);
    Shared<PlayerSongModel> GetPlayerSongData(int id, const std::string& contentId);
    int PlayerSongCount() { return int(SongData().Count()); }
    std::vector<Shared<PlayerSongModel>> PlayerSongs();
    void ClearPlayerSongs() { SongData().Clear(); }
    void SetSongData(const std::string& key, Shared<PlayerSongModel> record) { SongData().Set(key, record); }
    void SetSongData(const Shared<songs::ConfigSongDataItem>& song, bool watchAds, UNLOCK_METHOD unlockMethod);
    void SetUnlockMethod(const Shared<songs::ConfigSongDataItem>& song, UNLOCK_METHOD method,
                         std::string songUnlockType);
    bool SongPlayed(const std::string& key);
    void MarkSongPlayed(const std::string& key);  // once for each finished play
    std::vector<std::string> GetPlayedSongIDs();
    int SongStarAndCrownCount(const std::string& key);
    void UpdateNumAdsCheckPoint(const std::string& key, int count);
    void OnSongDataChanged() {}
    // A finished song: raises its record, and gives experience also where it raises nothing. The score is as played,
    // with the multiplier.
    UpdateSongDataResult UpdateSongDataScore(int id, int crown, int star, int score, bool isWatchRewarded,
                                             const std::string& lykId);
    int GetTotalStar();  // of each song at most 3, and as many crowns
    int GetTotalCrown();
    float GetTotalScore();
    int GetTotalUniqueSongPlayed();
    int64_t GetTotalRanking();

    const Dictionary<std::string, int64_t>& SongBuy() const { return song_buy; }
    void SetSongBuy(Dictionary<std::string, int64_t> songs) { song_buy = std::move(songs), NeedSave(); }
    const Dictionary<std::string, int64_t>& SongPackBuy() const { return songpack_buy; }
    void SetSongPackBuy(Dictionary<std::string, int64_t> packs) { songpack_buy = std::move(packs), NeedSave(); }

    const Text& LastSongPlayId() const { return last_song_played_id; }
    void SetLastSongPlayId(std::string value) { Change(last_song_played_id, std::move(value)); }
    std::optional<SongPair> LastSongPlayNewID() const;
    void SetLastSongPlayNewID(const std::optional<SongPair>& song);
    int TotalFreeSongPlayedContinues() const { return count_free_song_played_continues; }
    void SetTotalFreeSongPlayedContinues(int value) { Change(count_free_song_played_continues, value); }
    void ResetFreeSongPlayedContinues() { count_free_song_played_continues = 0; }
    bool IsUserInOfferSongPackReward() const { return is_user_in_offer_song_pack_reward; }
    void SetIsUserInOfferSongPackReward(bool value) { is_user_in_offer_song_pack_reward = value, NeedSave(); }
    int NumDayClaimSongPackReward() const { return numDayClaimSongPackReward; }
    void ClaimSongPackToday();
    bool IsUnlockSongByRewardAds();

    void SaveSongCheckpoint(const std::string& songId, int score, int star, bool force = false);
    std::optional<CheckpointDataModel> GetSongCheckpoint(const std::string& songId) const;
    bool HasSongCheckpoint(const std::string& songId) const { return songCheckpointsMap.Has(songId); }

    // ---- history and favourites

    std::vector<SongHistoryData> listSongPlayed;
    std::vector<SongHistoryData> listSongPlayedKid;
    std::vector<std::string> favorite;
    std::vector<std::string> favoriteKid;
    std::vector<int> dailyMix_ListSongPlayed;
    std::vector<int> dailyMix_ListSong;
    Dictionary<int, int> countAlbums;  // songs begun, by pack
    Dictionary<std::string, int> countArtist;
    Dictionary<std::string, int> countGenre;

    std::vector<int>& DailyMix_ListSongPlayed() { return dailyMix_ListSongPlayed; }
    std::vector<int>& DailyMix_ListSong() { return dailyMix_ListSong; }
    std::vector<SongHistoryData>& ListSongPlayed();  // the newest first
    void SetListSongPlayed(std::vector<SongHistoryData> songs) { listSongPlayed = std::move(songs); }
    // True when the song has become a favourite. `from` is the place that analytics learn of.
    bool SetFavorite(const Shared<songs::ConfigSongDataItem>& song, bool isTrue, std::string_view from);
    bool IsFavorite(std::string_view key) const { return std::ranges::count(favorite, key) > 0; }
    const std::vector<std::string>& GetListIdSongFavourite() const { return favorite; }

    // ---- how far features have come

    player::AppShortcutReturnData AppShortcutReturnData;
    player::GiveAwayRewardsData GiveAwayRewardsData;
    Shared<QuestPack> currentQuests;
    int questCycle = 0;
    Shared<ItemInventory> inventory;
    int multiplier = 0;
    Text huntingWord;
    std::vector<std::string> huntedLetters;
    int countCycleWordHunt = -1;
    std::vector<int> claimedWordHunts;
    Text wordHuntLastCycleTime;
    Dictionary<int, std::string> sotdList;  // days since the first: "17|abc"
    Text firstDateSOTD;
    int tutorial2Step = 0;  // 2: passed
    bool isQuestTutDone = false;
    Text lastNewSongPlayed;
    Text last3StarsPlayed;
    Text userFirstPlayDate;
    Text tournament_id;
    int crownsTournament = 0;
    int crownsOldTournament = 0;
    int claimedPersonalReward = 0;
    int oldClaimedPersonalReward = 0;
    int first_score = 0;
    Text tournamentUsername;
    Text appsflyer_id;
    int cacheRatingPopupCount = 0;
    int ratingPopupShowCount = 0;
    Shared<DailyRewardWithAds> dailyRewardAds;
    Shared<DailyRewardNormalUserClaimed> dailyRewardNormal;
    Shared<player::SyncLocalData> sync_local_data = MakeShared<player::SyncLocalData>();

    // Each is made when it is first asked for.
    const Shared<ItemInventory>& Inventory();
    const Shared<player::SyncLocalData>& SyncLocalData();
    const Shared<player::ShopData>& ShopData();
    const Shared<LocalRankBMData>& BattleModeRanking();

    DateTime WordHuntLastCycleTime() const;
    void SetWordHuntLastCycleTime(DateTime time);
    std::optional<DateTime> FirstDateSOTD() const;
    void SetFirstDateSOTD(std::optional<DateTime> day);
    DateTime UserFirstPlayDate();
    void SetUserFirstPlayDate(DateTime day);
    const Shared<DailyRewardWithAds>& DailyRewardAds() const { return dailyRewardAds; }
    void SetDailyRewardAds(Shared<DailyRewardWithAds> value) { dailyRewardAds = std::move(value), NeedSave(); }
    const Shared<DailyRewardNormalUserClaimed>& DailyRewardNormal() const { return dailyRewardNormal; }
    void SetDailyRewardNormal(Shared<DailyRewardNormalUserClaimed> value) {
        dailyRewardNormal = std::move(value), NeedSave();
    }
    void SetRewardToLoop();
    void ActiveReward(bool isActive);
    void ResetTimeDailyReward(int64_t time);

    // A time without pop-up ads, from now on by the server's clock. A setting holds its end, not the saved profile.
    void ActivateNoInterAds(int minutes);
    float GetTimeNoFs();  // seconds that are left of it

private:
    template <class T>
    void Change(T& field, std::type_identity_t<T> value) {
        if (field == value) return;
        field = std::move(value);
        NeedSave();
    }

    int RatingPopupCount() const;
    void Ignore(const int&) {}  // of a value that is only written
    void AfterRead();
    void AddSongXP(const std::string& key, int star, int crown);
    void CheckForLevelUp();

    Ref<PlayerDataService> service;  // only of the profile in use
};

}  // namespace player
