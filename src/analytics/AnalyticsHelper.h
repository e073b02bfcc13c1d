// Every event of the game goes out through here: one operation for each thing worth counting, and some general ones.
//
//     AnalyticsHelper::LogSongClick(song, "normal");
//     AnalyticsHelper::LogNormalAnalyticMultipleKeyValue("quest_opened", {{"quest", id}, {"level", level}});
//
// Nothing comes back, nothing fails, and no instance is needed to log: all that is called here is static, makes no
// service, and describes what is missing by its defaults. Each event is a line in the log and then takes the sink path:
// identity keys, middleware, the mobile sink, personalisation, attribution, and the message AnalyticEvent. Main thread
// only, but for events in the list form, which take that path in the next step for posted actions.
// The component brings the attribution filter, serves the trackers, and keeps the force-close records at a pause.
#pragma once
#include "analytics/EventNames.h"
#include "analytics/Room.h"
#include "engine/base/Static.h"
#include "engine/scene/Component.h"

namespace app {
class AnalyticsMiddlewarePipeline;
}
namespace songs {
class ConfigSongDataItem;
struct AudioDeviceInfo;
}  // namespace songs
namespace player {
enum class GAME_PLAY_MODE : int;
}
namespace ads {
enum class TypeReward : int;
}

namespace analytics {

enum class LoadingType : int {
    first_install_loading = 0,
    initial_loading = 1,
    song_select_loading = 2,
    result_songlist_loading = 3,
    result_retry_loading = 4,
    result_nextsong_loading = 5,
    result_unidentify = 6,
};
void Describe(EnumBuilder<LoadingType>& e);

enum class SearchFinishAction : int {
    close_search_bar_or_navigate_away = 0,
    clear_search_bar = 1,
    interact_with_search_result = 2,
};
void Describe(EnumBuilder<SearchFinishAction>& e);

enum class FeatureScreen : int {
    discover_tab = 0,
    nonstop = 1,
    battle_tab = 2,
    custom_match = 3,
    create_room = 4,
    password_room = 5,
    download = 6,
    play = 7,
    checkpoint = 8,
    quick_match = 9,
    mission_tab = 10,
    home = 11,
    leaderboard = 12,
    profile = 13,
    crown = 14,
    favorite = 15,
    preview = 16,
    see_all = 17,
    search = 18,
};
void Describe(EnumBuilder<FeatureScreen>& e);

// Comes with the message AnalyticEvent, which tells that an event was logged, and never its parameters.
struct AnalyticEventData {
    std::string EventName;
    Dictionary<std::string, Value> Parameters;
};

class IAnalyticConfig;
class SecondTracker;

class AnalyticsHelper : public Component, public EventNames {
public:
    using Text = const std::string&;
    using Song = const Shared<songs::ConfigSongDataItem>&;
    using Parameters = Dictionary<std::string, Value>;

    using List = std::vector<Value>;  // key, value, key, value...
    using LogAs = std::function<void(Text name)>;

    static constexpr const char* tag = "Analytics";
    // Which calls LogEventWithNumber tells one by one.
    static const std::vector<int> LOG_CONTINUE_CLICK_LIST, LOG_SONG_START_LIST, LOG_TAB_CLICK_LIST;

    // The one in the scenes, for those who are injected with it; none is as good.
    static Ref<AnalyticsHelper> Instance();

    // ---- start

    static Task<> Initialize();
    static Task<> InitAppsFlyer();
    static void initCorAnalytic();
    static void InitializeTapStream();
    static void InitFirebaseSegment();

    static inline Static<bool> useEngineAnalytics{true};    // for LogBattlePlayerInfo
    static inline Static<bool> useFirebaseAnalytics{true};  // the mobile sink, its user properties, personalisation
    static inline Static<bool> userAppsFlyer{false};        // the attribution service has been started
    static inline Static<bool> corAnalyticInit{false};      // the collector has been set up
    // Services that the game does without: nothing asks whether they are on.
    static inline Static<bool> useFacebook{true}, useCleverTap{false};

    // ---- any event

    // The sink path. A map that may be changed keeps the identity keys.
    static void LogNormalAnalyticMultipleKeyValue(Text name, Parameters& map);
    static void LogNormalAnalyticMultipleKeyValue(Text name, const Parameters& map = {});
    // The list form, from any thread: List{"quest", id, "level", level}. A lone key, an empty key and a missing value
    // are left out; a key that is repeated or no text is logged as an error, and ends the list.
    static void LogNormalAnalyticMultipleKeyValue(Text name, const std::same_as<List> auto& list) {
        PostList(name, list);
    }
    // In the list form; without a parameter when the key is "".
    static void LogNormalAnalytic(Text name, Text key = "", Text value = "");
    static void LogNormalAnalyticParamInt(Text name, Text key, int value);
    static void LogOpenGameError(Text name, Parameters pairs);
    static void LogOnlyDevMode(Text name, Parameters pairs);
    static void LogDevError(Text info);
    static void DelayLog(Text name);  // in the next frame
    // The sink path by other names.
    static void LogAnalyticDic(Text name, Parameters map);
    static void LogIntAnalyticDic(Text name, Parameters map);
    // For the trackers: straight to the mobile sink.
    static void LogRegisteredEvents(Text name, const Parameters& map);
    static app::AnalyticsMiddlewarePipeline& MiddleWarePipeline();

    // How often an event was counted on this device, beginning with 1.
    static int GetAccumulatedCount(Text name, int otherwise);
    static void SetAccummulatedCount(Text name, int count);
    // With that number, which then grows.
    static void LogWithAccumulatedCount(Text name);
    static void LogNormal(Text name);
    static void LogEventWithAccummulatedUpdate(Text name, Parameters map = {});  // unless the map has its own
    static void LogEventPer2Times(Text name);                                    // only every second call is an event
    // Only the calls whose number stands in the list; it becomes part of the name.
    static void LogEventWithNumber(Text name, Text prefKey, const std::vector<int>& list, Parameters pairs);

    // Which forms of an event are logged: 0 the legacy one, 1 the standardized one, 2 both in this order.
    static int AnalyticOption();
    static inline Static<std::optional<int>> forcedAnalyticOption;  // for tests, in place of the remote config's
    // Each form is called with its name; either may be missing.
    static void LogStandardizedEvent(Text name, const LogAs& onLogOldEvent, const LogAs& onLogStandardizedEvent);
    static std::string ConvertToOldEventName(Text name);  // by the packaged table "OldEvents"

    // To the attribution service alone, once it has been started and if its filter lets the name through.
    static void LogAFAnalyticDicInternal(Text name, const Parameters& map);
    static void LogAFAnalyticDic(Text name, const Parameters& map);
    static void LogAFAnalytic(Text name, Text key, Text value);
    static void LogAFAnalyticNotDic(Text name);
    static std::string GetAppsFlyerId();

    static void AddFirebaseUserProperties(Text name, Text value);
    static void AddFirebaseSegmentTimeStart();
    static void AddFirebaseSegmentTimeEnd();
    static void SetCrashlyticsKey(Text key, Text value);

    // ---- labels

    static std::string OnlineStatus();  // "online" or "offline"
    static std::string ConvertSongUnlockType(Song song);
    static std::string GetTypeStringAdsVideo(ads::TypeReward type);
    static void LogAdsRewardStateEvent(bool isStart, ads::TypeReward adsFor);

    // ---- what events tell of a song; each description counts its event once more, unless getParamsOnly

    // The song, how it was unlocked and where it was started.
    static Parameters InitProductParams(Text name, Song song, Text songMode, Text detailedLoc = "",
                                        bool getParamsOnly = false);
    static Parameters BuildSongAnalyticsParams(Text name, Song song, Text songMode,
                                               bool getParamsOnly = false);  // without the place
    static Parameters GetSongResultParams(Song song, Text songMode, Text baseEvent,
                                          bool getParamsOnly = false);  // with the figures of the run
    static std::string GetSongUnlockType(Song song);
    static std::string GetModeLog(Song song);
    static float GetSongProgress();  // percent, rounded up
    static int GetTotalNotes();
    static float GetSongPlayTimeMidi();  // the progress in seconds of the music
    static std::string GetAccuracy();    // "[perfect, great, good, bad]"
    static void AppendThemeId(Parameters& map);
    static float GetPct(int value, int total);  // cut off after two decimals
    static bool IsPlayed3Stars(Song song);
    static std::string GetAudioDeviceInfo();
    static bool IsInGameplay();

    // ---- a song from card to result; songMode is "normal", "battle_mode" and the like

    static void LogSongClick(Song song, Text songMode);
    static void LogSongCardClick(Song song, Text songMode);
    static void LogSongImpression(const Ref<SceneObject>& songCard, Song song, Text detailedLoc, Text songMode);
    static void LogSongPreview(Song song);
    // The board is set up. Also moves the session's counts of songs, and tells quests whether this one is new.
    static void LogSongStart(Song song, Text songMode);
    static void LogSongStartUnique(Song song, Text songMode);
    static void LogSongStartUniqueRecommend(Song song);
    static void LogSongTapStart(Song song, Text songMode);  // the player has begun
    static void LogSongTapStartUnique(Song song, Text songMode);
    static void Log_Me_Start(Song song, Text songMode);  // 15 s were played
    static void LogSongEndlessMode(Song song, Text enterEndless, Text songMode);
    static void LogSongEnd3Stars(Song song, Text songMode);
    static void LogSongEndUnique3Starts(Song song, Text songMode);
    static void LogSongFail(Song song, bool ableToRevive, Text obstacleType, Text songMode, Text reviveType);
    static void LogSongFailOptionClick(Song song, Text optionType, Text songMode);
    static void LogEventSongReviveImpression(Song song, Text songMode, Text reviveType);
    static void LogEventSongReviveImpressionSafetyNet(Song song, Text songMode);
    static void LogEventSongReviveClick(Song song, int numContinue, bool isClickedSuccess, Text songMode,
                                        Text reviveType);
    static void LogEventSongRevive(Song song, int numContinue, Text songMode, Text reviveType);
    static void LogEventSongReviveSafetyNet(Song song, int numContinue, Text songMode);
    static void LogEventSongAP(Song song, bool isRevivePackageShown);
    static void LogSongResult(Song song, Text songMode);
    static void Log_Me_Result(Song song, int score, float percentComplete, int coinReward, Text songMode);
    static void LogFeverEvent(float timeStart);  // in seconds of Time::Real
    static void LogLoadingSongResultTimeOut(Song song, Text popupInfo, Text failReason);
    static void LogSongNextOnboarding(Song song);
    static void LogSongStartUnique(bool isNormal, Song song);
    static void LogSongReplayMM(bool isNormal, int indexSong, Song song);
    static void LogSongReplay3StarsMM(Song song);
    static void LogSongReplayResult(bool isNormal, int indexSong, Song song);
    static void LogSongReplay3StarsResult(Song song);
    static int CountTotalSongRecommendPlayed();  // one more at every call
    // What was going on when the system takes the game away.
    static void StoreSongForceCloseParams();
    static void StoreSceneForceClose();
    static void LogSongForceClose();
    static void LogSceneForceClose();

    // ---- battles, sign-in, profile

    static void LogOnline(Text logEvent, Text paramEvent);
    static void LogEventOnline(Text key, int data, Text keyword);
    static void LogTimeBeginBattle();
    static void LogTimeBeginToMovetoGP();
    static void LogTimeMoveToGPToReadySong();
    static void LogTimeReadySongToBattleReady();
    static void LogBattlePlayerInfo(int userLevel, int songId);
    static void LogBattlePointRange(int score, int songId);
    static void LogFinish(Text finishTime);
    static void LogBattleModeFinish(bool win);
    static void LogEmoSent(Text emo);
    static void LogSpectatorModeSwitch();
    static void LogSpectatorModeClick();
    static void LogFBLoginClick(Text location);
    static void LogFBLoginFailed();
    static void LogFBLoginSuccess();
    static void LogDataSyncPopupShow(bool usingServerData);
    static void LogAvatarChangeClosed(int ownAvatars, Text currentAvatarId);
    static void LogOpenLeaderBoardClick(Text location);
    static void LogProfileImpression();
    static void LogProfileEngagement();
    static void LogLeaderboardImpression();
    static void LogLeaderboardEngagement();
    static void LogBattleImpression();
    static void LogBattleEngagement();
    static void LogFBInviteClick(bool setting);
    static void LogFBInviteSuccess(bool setting);
    using MaybeText = const std::optional<std::string>&;
    static void LogNewUserInstallation(MaybeText appsflyerId, MaybeText mediaSource, MaybeText installTime,
                                       MaybeText afMessage);
    static int GetRangeTime(float seconds);  // the bucket that the steps towards a battle report
    // These two are no events.
    static void LogFBLoginAll(Text) {}
    static void LogClickItem(Text) {}

    // ---- rewards, purchases, quests, events

    static void LogNormalSongPurchase(Text songName, bool isDiscountSong, Text from, bool byRuby);
    static void LogSongShardReceived(int amount, Text source);
    static void LogSongShardUnlock();
    static void LogSongShardClick();
    static void LogQuestClick(int quest_id, int packId, Text category, float progression);
    static void LogQuestCompleted(int quest_id);
    static void LogLevelUp(Text level);
    static void LogRewardSongShown(Text rewardSongName, Text progress);
    static void LogRewardSongClose();
    static void LogRewardSongReceived(Text songName, Text dailySongProgress, int ads);
    static void LogSongPackRewardAnalyticDic(Text name, Parameters data);
    static void LogRewardUnlockEvent(Parameters pairs);
    static void LogOpenShopPopup(Text location);
    static void CrossPromo_Click(Text party_id);
    static void LogEventChallenge(player::GAME_PLAY_MODE btnMode);
    static void LogTourReward(int score, int rank, Text reward);
    static void LogTourPopupShown();
    static void LogTourPopupConfirm();
    static void LogTourPopupInfo();

    // ---- screens, loading, content, first steps

    static void LogOpenScene(Text sceneName);
    static void LogScreenView(Text screenName);
    static void LogScreenShow(Text screenName, Parameters additionalParams = {});
    static void LogBottomClickWithAccum(Text placement);
    static void LogLoadingResult(LoadingType loadingType, Text songID, Text songName, float time, Text result,
                                 Text errorID = "");
    static void LogGameSessionLoadingEvent(Text name, Parameters pairs = {});
    static void ResetGameSessionLoadingEvent();
    static void LogSongListOTACheck(Text eventName, bool hasChanged);
    static void LogSongListOTALoadStart(Text eventName, Text url);
    static void LogSongListOTALoadSuccess(Text eventName, Text url, float duration);
    static void LogSongListFallback(Text failedURL, Text fallbackURL, Text reason, int64_t errorCode);
    static void LogAlbumOTACheck(bool hasChanged);
    static void LogAlbumOTALoadStart(Text url);
    static void LogAlbumOTALoadSuccess(Text url, float duration);
    static void LogThemeLoadingSuccess(Text themeId, float duration, Text status);
    static void LogThemeLoadingFail(Text themeId, float duration, Text reason, float currentPercent);
    static void LogThemePreviewEvent(Text themeId, int order, Text unlockType, Text location,
                                     bool previewSectionLoading);
    static void LogThemeUnlockedEvent(Text themeId, int order, Text unlockType, Text location,
                                      bool previewSectionLoading);
    static void LogSongSearch(Text keyword, SearchFinishAction searchFinishAction, int numOfResults,
                              Parameters top5_name, Parameters top5_id);
    static void LogSearchEvent(Parameters pairs);
    static void LogSongRequest(Text songName, Text artistName);
    static void LogSongRequestPopupImpression();
    static void LogPopupRating(Text type, Text action, std::optional<int> rate, Text feedback);
    static void LogButtonClick(Text eventName, Text btnName);
    static void LogOnBoarding(Text level);
    static void LogTutorialPopupShown(FeatureScreen featureScreen);
    static void LogTutorialButtonClick(FeatureScreen featureScreen);
    static void LogTutorialExitClick(FeatureScreen featureScreen);
    static void LogArtistSelected(Text nameArtist, Text idArtist);
    static void LogGenreSelected(Text nameGenre);
    static void LogArtistDone(int countTotal);
    static void LogGenreDone(int countTotal);
    static void LogNotificationClick(Text data);
    static void LogAudioDeviceConnect(const songs::AudioDeviceInfo& info);
    static void LogAudioDeviceDisconnect(const songs::AudioDeviceInfo& info);

    void OnCreate() override;
    void OnPauseApp(bool paused) override;
    void OnDestroy() override;
    static void Describe(TypeBuilder<AnalyticsHelper>& t);

private:
    static void PostList(Text name, const List& list);
    static void PostPairs(Text name, Parameters pairs);  // the list form of keys that are known to differ
    static void Send(Text name, Parameters map);
    static void InitMiddleWare();
    static void FireTapStreamEvent(Text name);
    // The event's occurrence count, which grows by one.
    static int TakeCount(Text name);
    void OnTrackerEvent(Text name, const Parameters& map) { LogRegisteredEvents(name, map); }

    static inline Static<Ref<AnalyticsHelper>> instance;
    static inline Static<Parameters> parameters;          // of the last song that was bought
    static inline Static<Parameters> parametersApplovin;  // of the last LogAFAnalytic

    Ref<IAnalyticConfig> _appsFlyerAnalyticConfig;
    std::shared_ptr<SecondTracker> tapstream;  // none: all use SecondTracker::Current
};

}  // namespace analytics
