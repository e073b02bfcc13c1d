// The session: which song is being played, how and from where; what has happened since the program began; the login
// and the server's clock. Whoever starts a song calls SetSongToPlay and then opens the gameplay scene; the board, the
// result and analytics read it from here. Many fields are notes that one screen leaves for another.
//
//     GlobalService::Instance()->SetSongToPlay(song, song->ActionPhase, GAME_PLAY_MODE::NORMAL, "home");
//     SceneManager::Instance()->SetSmoothChangeToMainGame();
#pragma once
#include <queue>

#include "app/Singletons.h"
#include "config/tables/GenreDataModel.h"
#include "engine/base/DateTime.h"
#include "engine/base/Static.h"
#include "engine/device/Haptics.h"
#include "player/PlayModes.h"
#include "player/profile/PlayerDataRecords.h"

namespace config {
struct DiscoveryCateModel;
}  // namespace config
namespace songs {
class Session;
}
namespace navigation {
enum class MergeSceneType : int;
}
namespace notemode {
class ActionPhaseBGMainGameController;
}
namespace events {
class IDailySongChoiceService;
class SOTDService;
}  // namespace events
namespace app {
struct Message;
}
namespace engine {
class Container;
}
namespace ads {
class CrossPromotionsManager;
}

namespace player {

class GlobalService : public app::SingletonMono<GlobalService> {
public:
    using Song = Shared<songs::ConfigSongDataItem>;
    using SongList = std::vector<Song>;
    using SongPair = PlayerDataModel::SongPair;

    // ---- the song being played

    // themes: "DEFAULT" or the id of a theme; from: what analytics call the place where the play began, or "".
    void SetSongToPlay(const Song& song, std::string_view themes, GAME_PLAY_MODE mode, std::string from,
                       std::string customSongPlayType = "");
    // Before the first play: the song of the day, else the one that was played last. May be none.
    Song CurrentSongPlay();
    void SetCurrentSongPlay(const Song& song);
    // Without a label of any kind the play keeps the one of the play before it.
    void SetUpSongPlayType(const Song& song, GAME_PLAY_MODE mode, std::string customSongPlayType, std::string from);
    void SetPlayMode(GAME_PLAY_MODE mode) { playmode = mode; }
    GAME_PLAY_MODE PlayMode() const { return playmode; }
    bool IsChallengeMode() const {
        return playmode >= GAME_PLAY_MODE::CHALLENGE_BEGINNER && playmode <= GAME_PLAY_MODE::CHALLENGE_MASTER;
    }
    void ResetDataForNewGame();
    void SetInGamePlay(bool isPlaying) { isGamePlay = isPlaying; }
    bool IsPlayingScene() const { return isGamePlay; }
    int BoxEventInGame() const { return boxEventInGame; }
    void SetBoxEventInGame(int reward) { boxEventInGame = reward; }
    float TimeInGame() const { return timeInGame; }
    const std::vector<int>& ListIdSongPlayed() const { return listIdSongPlayed; }

    std::string songPlayFrom;
    std::string actionPhaseThemes = "NORMAL";
    GAME_PLAY_MODE playmode = GAME_PLAY_MODE::NORMAL;
    std::string CurrentSongPlayType;
    int bgIdxMoodChange = 0;
    int boxEventInGame = 0;
    std::string currentSessionSongLoading;  // the id of a session
    bool isGamePlay = false;
    std::vector<Vector2> moodMapListNew;  // from a time on, a mood
    bool checkOverlappedNotes = false;
    int music_tut = 0;
    std::queue<int> music_tut_list;
    Ref<notemode::ActionPhaseBGMainGameController> currentThemes;

    const Shared<songs::Session>& CurrentSessionSongPlay() const { return currentSessionSongPlay; }
    const Shared<songs::Session>& PreviousSessionSongPlay() const { return previousSessionSongPlay; }
    void SetCurrentSessionSongPlay(Shared<songs::Session> session);  // keeps the one before
    const std::string& CurrentSessionSongLoading() const { return currentSessionSongLoading; }
    void SetCurrentSessionSongLoading(std::string session) { currentSessionSongLoading = std::move(session); }
    bool IsMoodChangeAvailable() const { return !moodMapListNew.empty(); }

    // ---- the song of the day

    bool IsSongOfTheDay(std::string_view lykId, int id);
    std::optional<SongPair> songOfTheDayID();
    int sotdPosition();
    DateTime endOfSOTD();
    Ref<events::SOTDService> SOTDService() const;  // may be none

    // ---- counters that outlast the program

    int CountSongStart();
    void SetCountSongStart(int count);
    int GetSongStartTotal(bool addOne);
    int GetSongStartUnique(bool addOne);
    int GetSongStartUniqueRecommend(bool addOne);
    int GetSongStartUniqueNormal();   // one more at every call
    int GetSongStartUniqueSpecial();  // likewise
    int GetSongsPlayedInDay();
    void AddSongPlayedInDay();
    int GetTotalShowPopupSuggestOnline();
    void SetTotalShowPopupSuggestOnline();
    // In this run of the program; a result screen only asks, all others count one more.
    int GetSongPlayedCount_ID(int idSong, bool isResultScreen);
    bool IsNewUser() const;
    bool IsOldUserLogin() const;
    DateTime GetUserFirstSessionTimeOfDay();

    // ---- notes from screen to screen

    bool cacheIsTutorialDone = false;
    bool isInRewardScreen = false;
    bool isInChartList = false;
    bool isRestartSession = false;
    bool onBoardingStep = false;
    bool isInTutorialNewUser = false;
    bool IsInTutorialForNewUser() const { return isInTutorialNewUser; }
    void SetIsInTutorialForNewUser(bool isInTutorial) { isInTutorialNewUser = isInTutorial; }
    bool isPrivateRoomOnboarding = false;
    bool isBlockOnFreeRevive = false;  // taps on tiles change nothing meanwhile
    bool isCurrentMultiplierOnly = false;
    bool cheatt = false;
    Song tutorialSongDataItem;
    Song rewardedSongData;
    Song SongShardPlayCache;
    bool isPlayNewSongShard = false;
    int tournamentRank = 0;
    std::vector<QuestReward> tournamentReward;
    int lastHighscore = 0;  // the record before the run
    int AccumulatedCount = 0;
    std::string boosterUsed;
    bool isPlayingANewSong = false;
    std::string detailedSongLocation;
    std::vector<config::GenreDataModel> genreData;
    Song CurrentHighlightSong;
    SongList ostinaRecommends;
    float timeInGame = 0;  // seconds
    std::string CurrentBGMContentId;
    std::string CurrentLevelDataContentId;

    // ---- notes under names that are fixed, though nothing in the game reads them

    GameDifficulty currentGameDifficulty = GameDifficulty::Normal;
    bool isWatchAdSOTD = false;
    int tournamentTempScore = 0;
    int lastFriendRank = 0;
    int starRate = 0;
    std::optional<bool> themeLoadStatus;
    std::string themeForAnalytic;
    bool bCanShowPopupAfterPlaySong = false;
    Dictionary<std::string, int> cacheSongNameLengh;
    navigation::MergeSceneType PendingNavigation{};
    std::string lastAP_SongPlayType;
    int songStartEachSession = 0;
    Ref<ads::CrossPromotionsManager> crossPM;

    // ---- login and cloud

    static Static<Callback<>> OnConflictDataWhenLogin;

    void Initial();
    void ReadyForSync(bool force);
    bool IsSyncParseDataOK() const { return isReadySync; }
    void SyncLocalData();
    void UploadDataToParse();
    void SyncNewDataToServer(Callback<std::optional<CloudLoginResult>> callback);
    void LoginParseWithFacebook(Callback<std::optional<CloudLoginResult>> callback);
    void ProcessLoginAsFacebookUser(Callback<bool> callback, bool needTimeout = true);
    void LoginAsQuest(Callback<bool> callback);
    void ProgressConflictData(const Shared<PlayerDataModel>& dataServer, const Shared<PlayerDataModel>& datalocal,
                              bool isUsingServer, Callback<bool> callback);
    bool isDataSame(PlayerDataModel& local, PlayerDataModel& server) const;
    void ProcessNewUser();
    void AddOldUserForDoubleExp();
    void LoadingScreen(bool isActive);
    void ShowPopupLoginParseFail(std::string message);

    // ---- the server's clock; the device's own until the server has told its time

    Event<> OnUpdateTimeServer;

    void SyncTimeServerProcess(Callback<bool> callback = {});
    void AutoSyncTime();
    void SaveCurrentTimeServer(int64_t milliseconds);   // since 1970; what can be no date is ignored
    DateTime UnixTimeToDateTime(int64_t milliseconds);  // on the device's clock; also sets that of UTC
    DateTime GetCurrentTimeServer();
    DateTime GetCurrentTime();
    DateTime GetCurrentUTCTime();
    DateTime GetCurrentServerTimeWithTimeZone();
    DateTime GetCurrentUSATimeServer();
    DateTime GetTimeLocal() const { return DateTime::Now(); }
    DateTime GetYesterdayTimeLocal() const { return DateTime::Now().AddDays(-1); }
    bool CanGetTimeServer() const { return isGetTimeServer; }
    void RoutineSaveCurrentTime();
    int64_t secondCheatAdd = 0;  // by which developers move the clock

    // ---- help around the start of a song

    void SetDiscoverySubLoc(Shared<config::DiscoveryCateModel> model, std::string sub, int pos);
    void ResetDiscoveryCache();
    void AddSuggestionItem(std::string_view name, int pos);
    void RemoveSuggestionItem();
    bool IsShowingDiscoveryList();
    // Where a song was started from, as analytics write it: "home.4".
    std::string GetDetailSongLoc(int tempPos, std::string_view location);
    bool discoverySeeAllClicked = false;

    Song GetSongDataItemFromId(const std::string& lykId, int id);
    Song GetSongByID(int id, const std::string& lykId);
    Song GetSongByLykID(const std::string& lykId);

    // Whether tiles have the look of the theme that is played (1) or the plain one (0); kept for each theme.
    int GetStylesTiles();
    void SetStylesTiles(int style);
    bool OffStyleTile() const;
    bool IsFixedPerfectLine();
    bool IsLargeScreenDevice() const;
    bool bIsIpadRatio() const { return IsLargeScreenDevice(); }
    float GetScaleOptimizedForPortrait() const;
    // How fast the background moves with a song of so many beats in a minute.
    void CalcSpeedAnimBG(int bpm);
    int SongBPM = 0;
    float speedChangeBG = 0;
    void CheckRandomLoadingIcon();  // RandomLoadingIcon, once in a run
    void RandomLoadingIcon();
    int GetLoadingIcon(int pos) const;

    struct SongFile {
        std::string url;
        bool isLocal = false;
    };
    // Where to read a song's file that is kept under this name: from the save folder, into which a packaged one is
    // copied first, else from its link.
    SongFile CheckCachedData(const std::string& fileName, float version, std::string dataURL);
    static std::string GetTimeText(int64_t ticks);
    static std::string InterpolateRankToString(int rank);
    void LoadGenreData();

    // ---- the rest

    HapticTypes UserHapticSetting() const;  // how hits are felt; None until the player chooses
    HapticTypes ConfigHaptic() const { return HapticTypes::None; }
    void SetUserHapticSetting(HapticTypes type);
    void FetchOstinaRecommend(std::string_view api, int limit);
    bool CheckConditionPlaySongWithJapan() const { return false; }
    // Nobody collects where on the screen notes are hit.
    void SetSongHeatMap(int) {}
    void LogEventHitMap(int, float, float, float, float) {}
    void LogEventHitMapTut(int, float, float, float, float) {}
    bool isShowFSAdsEndGameMode() const { return false; }

    void Construct(const Ref<Container>& resolver) { _resolver = resolver; }
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnPauseApp(bool paused) override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<GlobalService>& t);

private:
    std::string ThemeOf(const Song& song, std::string_view asked) const;
    void RecommendSongs();
    Ref<events::IDailySongChoiceService> DailySongChoice() const;
    void OnHighlightSongCard(const app::Message& message);
    void OnFinishInitThemes(const app::Message& message);
    Task<> AskServerTime(Callback<bool> callback);
    Span SinceSync() const;

    Song currentSongPlay;
    std::vector<int> listIdSongPlayed;
    Shared<songs::Session> currentSessionSongPlay;
    Shared<songs::Session> previousSessionSongPlay;
    Dictionary<int, int> songPlayedCounts;
    Shared<config::DiscoveryCateModel> disModel;  // where in discovery the player is
    std::string subCatName;
    int subPos = 0;
    std::vector<std::string> suggestStack;
    Dictionary<std::string, int> cacheTilesStyles;  // by theme
    std::vector<int> listLoadingIconId;
    std::optional<int> _countSongStart;
    float updateTimeInGame = 0;  // seconds that the total lacks
    float cacheTimeInGame = 0;
    Ref<Container> _resolver;
    bool isInitial = false;
    bool isReadySync = false;

    bool isGetTimeServer = false;
    DateTime utcTime;              // the last that the server has told
    DateTime serverTime;           // the same on the device's clock
    double realTimeSinceSync = 0;  // when it came
    double lastAutoSyncTime = 0;
};

}  // namespace player
