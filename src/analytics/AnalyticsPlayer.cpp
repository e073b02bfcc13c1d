// Events of battles, sign-in, profile, rewards and purchases.
#include "analytics/AnalyticsHelper.h"
#include "player/PlayModes.h"

namespace analytics {

// The event name serves as the parameter's key as well, so the value is found under the name of
// its own event.
void AnalyticsHelper::LogOnline(Text logEvent, Text paramEvent) { LogNormalAnalytic(logEvent, logEvent, paramEvent); }
// The arguments are not in the order they are passed on: keyword becomes the event name and key
// the name of its number. LogEventOnline("wins", 3, "online") sends the event "online" with wins =
// 3.
void AnalyticsHelper::LogEventOnline(Text key, int data, Text keyword) {
    LogNormalAnalyticParamInt(keyword, key, data);
}
// This event and the next two mark moments on the way into a battle. No duration is passed along,
// so the time spent in a stage can only be seen from the distance between the events.
void AnalyticsHelper::LogTimeBeginToMovetoGP() { LogNormalAnalytic(EVENT_ONLINE_TIME_BEGIN_TO_MOVETO); }
void AnalyticsHelper::LogTimeMoveToGPToReadySong() { LogNormalAnalytic(EVENT_ONLINE_TIME_MOVETO_TO_READYSONG); }
void AnalyticsHelper::LogTimeReadySongToBattleReady() { LogNormalAnalytic(EVENT_ONLINE_TIME_READYSONG_TO_BATTLESTART); }
// The level goes out as the exact number, not as a range, so any grouping has to happen where the
// events are read.
void AnalyticsHelper::LogBattlePlayerInfo(int userLevel, int songId) {
    LogNormalAnalyticMultipleKeyValue(EVENT_ONLINE_ROOM_RANGE_SONG, {{"level", userLevel}, {SONG_ID, songId}});
}
// As with the level above, the score is sent unrounded, together with the song it was reached in.
void AnalyticsHelper::LogBattlePointRange(int score, int songId) {
    LogNormalAnalyticMultipleKeyValue(EVENT_ONLINE_SCORE_RANGE, {{"score", score}, {SONG_ID, songId}});
}
// The time arrives as text and is passed on as it is, so its format is up to the caller.
void AnalyticsHelper::LogFinish(Text finishTime) {
    LogNormalAnalytic(EVENT_ONLINE_BATTLE_FINISH, "Finish_Time", finishTime);
}
// Each battle gives two events, the finish first and then the win or the loss. A won battle adds
// one to the finishes and one to the wins; counting all three names together would count battles
// twice.
void AnalyticsHelper::LogBattleModeFinish(bool win) {
    LogNormalAnalytic(EVENT_BATTLE_MODE_FINISH);
    LogNormalAnalytic(win ? EVENT_BATTLE_MODE_WIN : EVENT_BATTLE_MODE_LOSE);
}
void AnalyticsHelper::LogEmoSent(Text emo) { LogNormalAnalytic(EVENT_EMO_SENT, "emo_type", emo); }
void AnalyticsHelper::LogSpectatorModeSwitch() { LogNormalAnalytic(EVENT_SPEC_MODE_SWITCH); }
void AnalyticsHelper::LogSpectatorModeClick() { LogNormalAnalytic(EVENT_SPEC_MODE_CLICK); }
void AnalyticsHelper::LogFBLoginClick(Text location) { LogNormalAnalytic(FB_LOGIN_CLICK, LOCATION, location); }
void AnalyticsHelper::LogFBLoginFailed() { LogNormalAnalytic(LOGIN_FAIL_POPUP_SHOW); }
void AnalyticsHelper::LogFBLoginSuccess() { LogNormalAnalytic(FB_LOGIN_SUCCESS); }
// The flag becomes a readable word: true gives "server", false gives "local".
void AnalyticsHelper::LogDataSyncPopupShow(bool usingServerData) {
    LogNormalAnalytic(DATA_SYNC_POPUP_SHOW, OPTION, usingServerData ? "server" : "local");
}
void AnalyticsHelper::LogAvatarChangeClosed(int ownAvatars, Text currentAvatarId) {
    LogNormalAnalyticMultipleKeyValue(AVT_CHANGE_CLOSE, {{ID, currentAvatarId}, {OWN_NUMBER, ownAvatars}});
}
void AnalyticsHelper::LogOpenLeaderBoardClick(Text location) { LogNormalAnalytic(LDB_CLICK, LOCATION, location); }
// Impressions and engagements of the profile, the leaderboard and the battle differ in the event
// name alone. They have no parameters, so a new screen of this kind needs a name of its own.
void AnalyticsHelper::LogProfileImpression() { LogNormalAnalytic(profileImpression); }
void AnalyticsHelper::LogProfileEngagement() { LogNormalAnalytic(profileEngagement); }
void AnalyticsHelper::LogLeaderboardImpression() { LogNormalAnalytic(leaderboardImpression); }
void AnalyticsHelper::LogLeaderboardEngagement() { LogNormalAnalytic(leaderboardEngagement); }
void AnalyticsHelper::LogBattleImpression() { LogNormalAnalytic(battleImpression); }
void AnalyticsHelper::LogBattleEngagement() { LogNormalAnalytic(battleEngagement); }
// The place becomes part of the event name and not a parameter: from the settings the name ends in
// " setting", with the space. The two places are therefore counted as separate events, and a
// report on all invites has to add both.
void AnalyticsHelper::LogFBInviteClick(bool setting) {
    LogNormalAnalytic(std::string(EVENT_FB_INVITE_FRIEND_CLICK) + (setting ? " setting" : ""));
}
// Uses the same ending as the click, so clicks and successes can be compared place by place.
void AnalyticsHelper::LogFBInviteSuccess(bool setting) {
    LogNormalAnalytic(std::string(EVENT_FB_INVITE_SUCCESS) + (setting ? " setting" : ""));
}
// All four values are texts that the caller has already gathered; none is looked up or checked
// here.
void AnalyticsHelper::LogNewUserInstallation(Text appsflyerId, Text mediaSource, Text installTime, Text afMessage) {
    LogNormalAnalyticMultipleKeyValue(EVENT_NEW_USER_INSTALLATION, {{PARAM_APPSFLYER_ID, appsflyerId},
                                                                    {PARAM_MEDIA_SOURCE, mediaSource},
                                                                    {PARAM_INSTALL_TIME, installTime},
                                                                    {PARAM_AF_MESSAGE, afMessage}});
}

// The discount matters only for a purchase by ruby. With byRuby false the source is "Coin" even
// for a discounted song; with byRuby true it is "discount" or "fullprice".
void AnalyticsHelper::LogNormalSongPurchase(Text songName, bool isDiscountSong, Text from, bool byRuby) {
    const char* source = !byRuby ? "Coin" : isDiscountSong ? "discount" : "fullprice";
    LogNormalAnalyticMultipleKeyValue(EVENT_NORMAL_SONG_PURCHASE,
                                      {{SONG_NAME, songName}, {"source", source}, {"from", from}});
}
void AnalyticsHelper::LogSongShardReceived(int amount, Text source) {
    LogNormalAnalyticMultipleKeyValue(EVENT_SONG_SHARD_RECEIVED, {{"amount", amount}, {"source", source}});
}
void AnalyticsHelper::LogSongShardUnlock() { LogNormalAnalytic(EVENT_SONG_SHARD_UNLOCK); }
void AnalyticsHelper::LogSongShardClick() { LogNormalAnalytic(EVENT_SONG_SHARD_CLICK); }
// packId is reported as "reward_pack_no", so look for that key and not for the argument's name.
void AnalyticsHelper::LogQuestClick(int quest_id, int packId, Text category, float progression) {
    LogNormalAnalyticMultipleKeyValue(
        EVENT_QUEST_CLICK,
        {{"quest_id", quest_id}, {"reward_pack_no", packId}, {"category", category}, {"progression", progression}});
}
void AnalyticsHelper::LogQuestCompleted(int quest_id) {
    LogNormalAnalyticParamInt(EVENT_QUEST_COMPLETED, "quest_id", quest_id);
}
// The key is written with a capital, "Level", unlike the "level" of LogBattlePlayerInfo. Reports
// that use both have to know the two spellings.
void AnalyticsHelper::LogLevelUp(Text level) { LogNormalAnalytic(EVENT_LEVEL_UP, "Level", level); }
void AnalyticsHelper::LogRewardSongShown(Text rewardSongName, Text progress) {
    LogNormalAnalyticMultipleKeyValue(IS_REWARD_SONG_SHOWN,
                                      {{"reward_song_name", rewardSongName}, {"progress", progress}});
}
void AnalyticsHelper::LogRewardSongClose() { LogNormalAnalytic(IS_REWARD_SONG_CLOSE); }
// ads is sent as the number it is, although its key reads like a yes or no.
void AnalyticsHelper::LogRewardSongReceived(Text songName, Text dailySongProgress, int ads) {
    LogNormalAnalyticMultipleKeyValue(
        IS_REWARD_SONG_RECEIVED,
        {{SONG_NAME, songName}, {"is_reward_song_progress", dailySongProgress}, {"is_ad_unlock_song", ads}});
}
// The caller picks the event name as well as the parameters, so nothing here ties this call to one
// event. The data is moved on and is not to be read in here afterwards.
void AnalyticsHelper::LogSongPackRewardAnalyticDic(Text name, Parameters data) {
    LogNormalAnalyticMultipleKeyValue(name, std::move(data));
}
// The event name is fixed, unlike in the call above, but the keys are still the caller's choice.
void AnalyticsHelper::LogRewardUnlockEvent(Parameters parameters) {
    LogNormalAnalyticMultipleKeyValue("reward_unlock", std::move(parameters));
}
void AnalyticsHelper::LogOpenShopPopup(Text location) { LogNormalAnalytic(SHOP_POPUP_SHOW, LOCATION, location); }
void AnalyticsHelper::CrossPromo_Click(Text party_id) { LogNormalAnalytic("crosspromo_click", "party_id", party_id); }
// Every mode other than CHALLENGE_BEGINNER is reported as skilled, including modes that are no
// challenge at all. Call it only for the two challenge buttons, and extend the choice when a third
// is added.
void AnalyticsHelper::LogEventChallenge(player::GAME_PLAY_MODE btnMode) {
    LogNormalAnalytic(btnMode == player::GAME_PLAY_MODE::CHALLENGE_BEGINNER ? EVENT_CHALLENGE_BEGINER
                                                                            : EVENT_CHALLENGE_SKILLED);
}
// The score is reported under "highscore"; no comparison with an earlier one takes place here.
void AnalyticsHelper::LogTourReward(int score, int rank, Text reward) {
    LogNormalAnalyticMultipleKeyValue(EVENT_TOUR_REWARD,
                                      {{"highscore", score}, {"rank", rank}, {"reward_received", reward}});
}
void AnalyticsHelper::LogTourPopupShown() { LogNormalAnalytic(EVENT_TOUR_POPUP_SHOWN); }
void AnalyticsHelper::LogTourPopupConfirm() { LogNormalAnalytic(EVENT_TOUR_POPUP_CONFIRMED); }
void AnalyticsHelper::LogTourPopupInfo() { LogNormalAnalytic(EVENT_TOUR_POPUP_INFO); }

}  // namespace analytics
