// Events of battles, sign-in, the profile and leaderboards.
#include "analytics/AnalyticsHelper.h"
#include "analytics/events/GameState.h"
#include "engine/base/Time.h"
#include "player/profile/PlayerDataService.h"
#include "songs/catalogue/ConfigSongData.h"

namespace analytics {

namespace {

// Starts at 0, so LogTimeBeginBattle must run before the first step; otherwise that step is
// measured from time 0 and not from the start of a battle.
Static<float> mPTimeBeginBattle{0.0f};       // when the last step towards a battle was reached
// Set by LogFBLoginClick and read by the failure, success and data sync events. It isn't cleared
// after any of them, as a sync popup can follow a successful sign-in and still needs the place.
Static<std::string> placementFacebookLogin;  // where the last sign-in began

void LogBattleStep(const char* name) {
    const auto now = static_cast<float>(Time::Real());
    // The exchange reads the old time and stores the new one at once, so every step is measured
    // from the one before. With the start at 10 s and steps at 14 s and 26 s, the spans are 4 and
    // 12 seconds, sent as 5 and 15.
    const float seconds = now - std::exchange(*mPTimeBeginBattle, now);
    AnalyticsHelper::LogNormalAnalyticParamInt(name, "Time_Range", AnalyticsHelper::GetRangeTime(seconds));
}

// An upper bound belongs to the range it closes: 100 gives "50-100" and 101 gives "100-200".
// Scores up to and including 50 share the first label, and from 3001 on it is "3000+".
std::string ScoreRange(int score) {
    int from = 50;
    if (score <= from) return "<50";
    for (const int to : {100, 200, 500, 1000, 2000, 3000}) {
        if (score <= to) return Format("{0}-{1}", from, to);
        // The bound just passed becomes the lower end of the next label, so the list must stay in
        // ascending order.
        from = to;
    }
    return "3000+";
}

}  // namespace

// ---- battles

void AnalyticsHelper::LogOnline(Text logEvent, Text paramEvent) { LogNormalAnalytic(logEvent, logEvent, paramEvent); }

// Mind the order of the arguments: keyword is the event's name, while key names its parameter.
void AnalyticsHelper::LogEventOnline(Text key, int data, Text keyword) {
    LogNormalAnalyticParamInt(keyword, key, data);
}

// Rounds up to the next bucket: 3.2 seconds give 5, and exactly 5 give 5 as well. The result 60
// stands for everything above 50, however long it took.
int AnalyticsHelper::GetRangeTime(float seconds) {
    for (const int bucket : {3, 5, 10, 15, 20, 30, 40, 50})
        if (seconds <= static_cast<float>(bucket)) return bucket;
    return 60;
}

// Sets the starting time and sends nothing. The three steps below then have to follow in the order
// in which they stand, since each one moves the time on for the next.
void AnalyticsHelper::LogTimeBeginBattle() { mPTimeBeginBattle = static_cast<float>(Time::Real()); }
void AnalyticsHelper::LogTimeBeginToMovetoGP() { LogBattleStep(EVENT_ONLINE_TIME_BEGIN_TO_MOVETO); }
void AnalyticsHelper::LogTimeMoveToGPToReadySong() { LogBattleStep(EVENT_ONLINE_TIME_MOVETO_TO_READYSONG); }
void AnalyticsHelper::LogTimeReadySongToBattleReady() { LogBattleStep(EVENT_ONLINE_TIME_READYSONG_TO_BATTLESTART); }

void AnalyticsHelper::LogBattlePlayerInfo(int userLevel, int songId) {
    if (!useEngineAnalytics) return;
    // The shared parameters are emptied before the checks below, so they are cleared even when no
    // event follows.
    parameters->Clear();
    const auto settings = Existing<config::ConfigManager>();
    // The song table may not be there yet; without it the unlock level can't be looked up and the
    // event is dropped. An unknown song id ends the same way.
    if (!settings || !settings->configSongData()) return;
    if (const auto song = settings->configSongData()->GetSongDataItemById(songId))
        LogNormalAnalyticParamInt(EVENT_ONLINE_ROOM_RANGE_SONG, EVENT_ONLINE_ROOM_RANGE_SONG,
                                  std::max(0, song->levelUnlock - userLevel));
}

// The second number is accepted but not used.
void AnalyticsHelper::LogBattlePointRange(int score, int) {
    LogNormalAnalyticMultipleKeyValue(EVENT_ONLINE_SCORE_RANGE, {{"Song", ScoreRange(score)}});
}

void AnalyticsHelper::LogFinish(Text finishTime) {
    LogNormalAnalytic(EVENT_ONLINE_BATTLE_FINISH, "Finish_Time", finishTime);
    // Comes on top of the finish event, so battles of new users are counted in both.
    if (const auto service = ProfileService(); service && service->IsNewUser())
        LogNormalAnalytic(EVENT_ONLINE_NEW_USER);
}

// Sends the total and the outcome separately, so every finish comes with exactly one win or lose
// event.
void AnalyticsHelper::LogBattleModeFinish(bool win) {
    LogNormalAnalytic(EVENT_BATTLE_MODE_FINISH);
    LogNormalAnalytic(win ? EVENT_BATTLE_MODE_WIN : EVENT_BATTLE_MODE_LOSE);
    LogAFAnalyticNotDic(EVENT_APPF_BATTLE_MODE_FINISH);
}

void AnalyticsHelper::LogEmoSent(Text emo) {
    PostPairs(EVENT_EMO_SENT, {{"accummulated_count", TakeCount(EVENT_EMO_SENT)}, {"emo_type", emo}});
}

void AnalyticsHelper::LogSpectatorModeSwitch() { LogNormalAnalytic(EVENT_SPEC_MODE_SWITCH); }
void AnalyticsHelper::LogSpectatorModeClick() { LogNormalAnalytic(EVENT_SPEC_MODE_CLICK); }

// ---- signing in

void AnalyticsHelper::LogFBLoginClick(Text location) {
    // An empty location leaves the stored placement untouched, so later outcomes would still
    // report the previous one.
    if (location.empty()) return;
    placementFacebookLogin = location;
    LogAnalyticDic(FB_LOGIN_CLICK, {{ACCUMULATED_COUNT, TakeCount(FB_LOGIN_CLICK)}, {LOCATION, location}});
}

void AnalyticsHelper::LogFBLoginFailed() {
    // Without a sign-in begun through LogFBLoginClick since the program started, there is no place
    // to report and the event is dropped.
    if (placementFacebookLogin->empty()) return;
    LogAnalyticDic(LOGIN_FAIL_POPUP_SHOW,
                   {{ACCUMULATED_COUNT, TakeCount(LOGIN_FAIL_POPUP_SHOW)}, {LOCATION, *placementFacebookLogin}});
}

void AnalyticsHelper::LogFBLoginSuccess() {
    if (placementFacebookLogin->empty()) return;
    LogAnalyticDic(FB_LOGIN_SUCCESS,
                   {{ACCUMULATED_COUNT, TakeCount(FB_LOGIN_SUCCESS)}, {LOCATION, *placementFacebookLogin}});
}

// Relies on the placement of the last sign-in, like the two events above, and is dropped without
// one.
void AnalyticsHelper::LogDataSyncPopupShow(bool usingServerData) {
    if (placementFacebookLogin->empty()) return;
    LogAnalyticDic(DATA_SYNC_POPUP_SHOW, {{ACCUMULATED_COUNT, TakeCount(DATA_SYNC_POPUP_SHOW)},
                                          {OPTION, usingServerData ? "server" : "local"},
                                          {LOCATION, *placementFacebookLogin}});
}

// The suffix goes into the event name, so clicks from the settings form an event of their own. The
// std::string is needed because two C strings can't be joined with +.
void AnalyticsHelper::LogFBInviteClick(bool setting) {
    LogNormalAnalytic(std::string(EVENT_FB_INVITE_FRIEND_CLICK) + (setting ? " setting" : ""));
}

void AnalyticsHelper::LogFBInviteSuccess(bool setting) {
    LogNormalAnalytic(std::string(EVENT_FB_INVITE_SUCCESS) + (setting ? " setting" : ""));
}

void AnalyticsHelper::LogNewUserInstallation(MaybeText appsflyerId, MaybeText mediaSource, MaybeText installTime,
                                             MaybeText afMessage) {
    // Keeps a missing text apart from an empty one: null becomes an empty Value, while "" stays a
    // text. All four keys are sent either way.
    const auto known = [](MaybeText text) { return text ? Value(*text) : Value(); };
    PostPairs(EVENT_NEW_USER_INSTALLATION, {{PARAM_APPSFLYER_ID, known(appsflyerId)},
                                            {PARAM_MEDIA_SOURCE, known(mediaSource)},
                                            {PARAM_INSTALL_TIME, known(installTime)},
                                            {PARAM_AF_MESSAGE, known(afMessage)}});
}

// ---- profile and leaderboards

void AnalyticsHelper::LogAvatarChangeClosed(int ownAvatars, Text currentAvatarId) {
    // Checked before TakeCount, so a dropped event takes no count.
    if (currentAvatarId.empty()) return;
    LogAnalyticDic(AVT_CHANGE_CLOSE,
                   {{ACCUMULATED_COUNT, TakeCount(AVT_CHANGE_CLOSE)}, {ID, currentAvatarId}, {OWN_NUMBER, ownAvatars}});
}

void AnalyticsHelper::LogOpenLeaderBoardClick(Text location) {
    if (!location.empty()) LogAnalyticDic(LDB_CLICK, {{ACCUMULATED_COUNT, TakeCount(LDB_CLICK)}, {LOCATION, location}});
}

// The impression and engagement events pass no parameters of their own.
void AnalyticsHelper::LogProfileImpression() { LogEventWithAccummulatedUpdate(profileImpression); }
void AnalyticsHelper::LogProfileEngagement() { LogEventWithAccummulatedUpdate(profileEngagement); }
void AnalyticsHelper::LogLeaderboardImpression() { LogEventWithAccummulatedUpdate(leaderboardImpression); }
void AnalyticsHelper::LogLeaderboardEngagement() { LogEventWithAccummulatedUpdate(leaderboardEngagement); }
void AnalyticsHelper::LogBattleImpression() { LogEventWithAccummulatedUpdate(battleImpression); }
void AnalyticsHelper::LogBattleEngagement() { LogEventWithAccummulatedUpdate(battleEngagement); }

}  // namespace analytics
