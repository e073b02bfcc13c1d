// Every event of the game goes out through here: one operation for each thing worth counting, and some general ones.
//
//     AnalyticsHelper::LogSongClick(song, "normal");
//     AnalyticsHelper::LogNormalAnalyticMultipleKeyValue("quest_opened", {{"quest", id}, {"level", level}});
//
// Nothing comes back, nothing fails, and no instance is needed to log: all that is called here is static.
// Stub: each event is one line in the log, with what the caller has told; descriptions of the song, counters behind
// milestones and the services that receive events come later.
#pragma once
#include "analytics/EventNames.h"
#include "analytics/Room.h"
#include "engine/scene/Component.h"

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

class AnalyticsHelper : public Component, public EventNames {
public:
    using Text = const std::string&;
    using Song = const Shared<songs::ConfigSongDataItem>&;
    using Parameters = Dictionary<std::string, Value>;

    static const std::vector<int> LOG_CONTINUE_CLICK_LIST;  // the revives that are told one by one

    // The one in the scenes, for those who are injected with it; none is as good.
    static Ref<AnalyticsHelper> Instance();

    // ---- start

    static Task<> Initialize() { return ReadyTask(); }
    static void InitializeTapStream() {}
    static void InitFirebaseSegment() {}

    // ---- any event

    // All others end here.
    static void LogNormalAnalyticMultipleKeyValue(Text name, Parameters parameters = {});
    // Without a parameter when the key is "".
    static void LogNormalAnalytic(Text name, Text key = "", Text value = "");
    static void LogNormalAnalyticParamInt(Text name, Text key, int value);
    static void LogAnalyticDic(Text name, Parameters parameters);
    static void LogIntAnalyticDic(Text name, Parameters parameters);
    static void LogOpenGameError(Text name, Parameters parameters);
    static void DelayLog(Text name);  // in the next frame
    static void LogDevError(Text info);

    // How often an event was counted on this device, beginning with 1.
    static int GetAccumulatedCount(Text name, int otherwise);
    static void SetAccummulatedCount(Text name, int count);
    // With that number, which then grows.
    static void LogWithAccumulatedCount(Text name);
    static void LogNormal(Text name);
    static void LogEventWithAccummulatedUpdate(Text name, Parameters parameters = {});
    static void LogEventPer2Times(Text name);  // only every second call is an event
    // Only the calls whose number stands in the list; it becomes part of the name.
    static void LogEventWithNumber(Text name, Text prefKey, const std::vector<int>& list, Parameters parameters);

    // To the attribution service alone.
    static void LogAFAnalyticDic(Text name, Parameters parameters) { (void)name, (void)parameters; }
    static void LogAFAnalytic(Text name, Text key, Text value) { (void)name, (void)key, (void)value; }
    static void LogAFAnalyticNotDic(Text name) { (void)name; }
    static std::string GetAppsFlyerId() { return ""; }

    static void AddFirebaseUserProperties(Text name, Text value) { (void)name, (void)value; }
    static void AddFirebaseSegmentTimeStart() {}
    static void AddFirebaseSegmentTimeEnd() {}
    static void SetCrashlyticsKey(Text key, Text value) { (void)key, (void)value; }

    // ---- labels

    static std::string OnlineStatus();  // "online" or "offline"
    static std::string ConvertSongUnlockType(Song song);
    static std::string GetTypeStringAdsVideo(ads::TypeReward type);
    static void LogAdsRewardStateEvent(bool isStart, ads::TypeReward adsFor);

    // ---- a song from card to result; songMode is "normal", "battle_mode" and the like

    static void LogSongClick(Song song, Text songMode);
    static void LogSongCardClick(Song song, Text songMode);
    static void LogSongImpression(const Ref<SceneObject>& songCard, Song song, Text detailedLoc, Text songMode);
    static void LogSongPreview(Song song);
    static void LogSongStart(Song song, Text songMode);  // the board is set up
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
    static void LogFeverEvent(float timeStart);
    static void LogLoadingSongResultTimeOut(Song song, Text popupInfo, Text failReason);
    static void LogSongNextOnboarding(Song song);
    static void LogSongStartUnique(bool isNormal, Song song);
    static void LogSongReplayMM(bool isNormal, int indexSong, Song song);
    static void LogSongReplay3StarsMM(Song song);
    static void LogSongReplayResult(bool isNormal, int indexSong, Song song);
    static void LogSongReplay3StarsResult(Song song);
    // What was going on when the system takes the game away.
    static void StoreSongForceCloseParams() {}
    static void StoreSceneForceClose() {}
    static void LogSongForceClose() {}
    static void LogSceneForceClose() {}

    // ---- battles, sign-in, profile

    static void LogOnline(Text logEvent, Text paramEvent);
    static void LogEventOnline(Text key, int data, Text keyword);
    static void LogTimeBeginBattle() {}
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
    static void LogNewUserInstallation(Text appsflyerId, Text mediaSource, Text installTime, Text afMessage);
    static void LogClickItem(Text itemID) { (void)itemID; }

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
    static void LogRewardUnlockEvent(Parameters parameters);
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
    static void LogGameSessionLoadingEvent(Text name, Parameters parameters = {});
    static void ResetGameSessionLoadingEvent() {}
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
    static void LogSearchEvent(Parameters parameters);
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

    static void Describe(TypeBuilder<AnalyticsHelper>& t);

private:
    static void LogSong(Text name, Song song, Text songMode, Parameters more = {});
};

}  // namespace analytics
