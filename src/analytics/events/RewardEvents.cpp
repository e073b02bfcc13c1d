// Events of rewards, purchases, quests, levels, live events and rewarded videos.
#include "ads/TypeReward.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/events/GameState.h"
#include "config/ABTestManager.h"
#include "engine/data/Settings.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "player/quests/QuestRules.h"
#include "player/session/GlobalService.h"
#include "rankings/seasons/APIRankingController.h"
#include "songs/ConfigSongDataItem.h"

namespace analytics {

// ---- songs that are bought or won

void AnalyticsHelper::LogNormalSongPurchase(Text songName, bool isDiscountSong, Text from, bool byRuby) {
    // The price type decides first: a song paid for with coins is "Coin" even when isDiscountSong
    // is true. The discount flag matters only for a ruby purchase.
    const char* source = !byRuby ? "Coin" : isDiscountSong ? "discount" : "fullprice";
    *parameters = {{SONG_NAME, songName}, {"source", source}};
    // The assignment above replaces what an earlier event left in the shared parameters, so a
    // "from" of that event can't leak into this one when from is empty.
    if (!from.empty()) parameters->Set("from", from);
    LogNormalAnalyticMultipleKeyValue(EVENT_NORMAL_SONG_PURCHASE, *parameters);
}

void AnalyticsHelper::LogSongShardReceived(int amount, Text source) {
    PostPairs(EVENT_SONG_SHARD_RECEIVED, {{"amount", amount}, {"source", source}});
}

void AnalyticsHelper::LogSongShardUnlock() { LogNormalAnalytic(EVENT_SONG_SHARD_UNLOCK); }
void AnalyticsHelper::LogSongShardClick() { LogNormalAnalytic(EVENT_SONG_SHARD_CLICK); }

// With the test enabled the event carries progress alone. Otherwise it also names the song being
// played and the song offered as a reward.
void AnalyticsHelper::LogRewardSongShown(Text rewardSongName, Text progress) {
    Parameters map;
    if (!config::ABTestManager::Instance()->IsABISAdsRewardSong4Enabled()) {
        const auto session = RunningSession();
        // Without a running session a null song goes to RowOf, so the key is set in either case.
        map.Set(SONG_NAME, RowOf(session ? session->CurrentSongPlay() : nullptr).songName);
        map.Set("reward_song_name", rewardSongName);
    }
    map.Set("progress", progress);
    // The map is moved out here, so anything that still has to be added must be set before this
    // call.
    LogEventWithAccummulatedUpdate(IS_REWARD_SONG_SHOWN, std::move(map));
}

void AnalyticsHelper::LogRewardSongClose() { LogNormalAnalytic(IS_REWARD_SONG_CLOSE); }

void AnalyticsHelper::LogRewardSongReceived(Text songName, Text dailySongProgress, int ads) {
    LogEventWithAccummulatedUpdate(
        IS_REWARD_SONG_RECEIVED,
        {{SONG_NAME, songName}, {"is_reward_song_progress", dailySongProgress}, {"is_ad_unlock_song", ads}});
}

void AnalyticsHelper::LogSongPackRewardAnalyticDic(Text name, Parameters data) {
    LogAnalyticDic(name, std::move(data));
}
void AnalyticsHelper::LogRewardUnlockEvent(Parameters pairs) { PostPairs("reward_unlock", std::move(pairs)); }

void AnalyticsHelper::LogOpenShopPopup(Text location) {
    // Returns before TakeCount, so no count is taken for a popup event that isn't sent.
    if (location.empty()) return;
    LogAnalyticDic(SHOP_POPUP_SHOW, {{ACCUMULATED_COUNT, TakeCount(SHOP_POPUP_SHOW)}, {LOCATION, location}});
}

// ---- quests and levels

void AnalyticsHelper::LogQuestClick(int quest_id, int packId, Text category, float progression) {
    LogAnalyticDic(EVENT_QUEST_CLICK, {{"quest_id", quest_id},
                                       {"reward_pack_no", packId},
                                       {"category", category},
                                       {"progression", progression},
                                       {"accummulated_count", TakeCount(EVENT_QUEST_CLICK)}});
}

// Every source may be absent and has its own fallback: no quest manager or no quest list gives 0
// completed quests, and no profile counts as cycle 0.
void AnalyticsHelper::LogQuestCompleted(int quest_id) {
    const auto profile = LoadedProfile();
    const auto quests = Existing<player::QuestManager>();
    const auto pack = quests ? quests->ListPlayerQuests() : nullptr;
    // questCycle counts from 0 and the reported pack from 1, so cycle 0 is sent as pack 1 and
    // cycle 4 as pack 5. A missing profile also gives pack 1.
    LogAnalyticDic(EVENT_QUEST_COMPLETED, {{"quest_id", quest_id},
                                           {"reward_pack_no", (profile ? profile->questCycle : 0) + 1},
                                           {"quest_completed_no", pack ? player::NumCompleted(*pack) : 0},
                                           {"accummulated_count", TakeCount(EVENT_QUEST_COMPLETED)}});
}

// Sends three events: the ordinary one, one with the level, country and time in game as
// parameters, and one with the level in its name.
void AnalyticsHelper::LogLevelUp(Text level) {
    LogNormalAnalytic(EVENT_LEVEL_UP, "Level", level);
    const auto profile = LoadedProfile();
    LogAFAnalyticDic(EVENT_APPF_LEVEL, {{EVENT_APPF_LEVEL, level},
                                        {"af_country", profile ? profile->country : ""},
                                        {"af_time_in_game", ToText(Settings::GetFloat("INC_TIME_IN_GAME", 1))}});
    // The level becomes part of the event name, so level "5" ends in "_5" and needs no parameters.
    // Each level therefore counts as an event of its own.
    LogAFAnalyticDic(Format("{0}_{1}", EVENT_APPF_LEVEL_UP, level), {});
}

// ---- live events

void AnalyticsHelper::CrossPromo_Click(Text party_id) {
    LogEventWithAccummulatedUpdate("crosspromo_click", {{"party_id", party_id}});
}

// Any mode other than CHALLENGE_BEGINNER is logged as the skilled challenge, so callers must not
// pass modes that aren't challenges.
void AnalyticsHelper::LogEventChallenge(player::GAME_PLAY_MODE btnMode) {
    LogNormalAnalytic(btnMode == player::GAME_PLAY_MODE::CHALLENGE_BEGINNER ? EVENT_CHALLENGE_BEGINER
                                                                            : EVENT_CHALLENGE_SKILLED);
}

void AnalyticsHelper::LogTourReward(int score, int rank, Text reward) {
    const auto tournament = Settings::GetText(rankings::APIRankingController::OLD_TOUR_ID);
    const auto profile = LoadedProfile();
    // The season is what follows the last '|' of the stored id: "abc|7" gives "7". Without a '|',
    // rfind returns npos, npos + 1 wraps to 0 and the whole id is sent.
    LogAnalyticDic(EVENT_TOUR_REWARD, {{"season", tournament.substr(tournament.rfind('|') + 1)},
                                       {"highscore", score},
                                       {"crown_no", profile ? profile->crownsOldTournament : 0},
                                       {"rank", rank},
                                       {"reward_received", reward},
                                       {"accummulated_count", TakeCount(EVENT_TOUR_REWARD)}});
}

void AnalyticsHelper::LogTourPopupShown() { LogNormalAnalytic(EVENT_TOUR_POPUP_SHOWN); }
void AnalyticsHelper::LogTourPopupConfirm() { LogNormalAnalytic(EVENT_TOUR_POPUP_CONFIRMED); }
void AnalyticsHelper::LogTourPopupInfo() { LogNormalAnalytic(EVENT_TOUR_POPUP_INFO); }

// ---- rewarded videos

std::string AnalyticsHelper::GetTypeStringAdsVideo(ads::TypeReward type) {
    // The texts are what the event reports, and they needn't match the enumerator: Ruby is sent as
    // "Diamonds". Renaming an enumerator leaves these cases as they are, but changing a text
    // splits the reported data.
    switch (type) {
        case ads::TypeReward::Ruby:
            return "Diamonds";
        case ads::TypeReward::UnlockSong:
            return "Special song";
        case ads::TypeReward::DubbleCoin:
            return "DoubleCoin";
        case ads::TypeReward::AbTrialSong:
            return trial_popular_pack;
        default:
            // A type without a case of its own still gets a label, so a new enumerator needs a
            // case only if its ToText form is not the wanted one.
            return ToText(type);
    }
}

void AnalyticsHelper::LogAdsRewardStateEvent(bool isStart, ads::TypeReward adsFor) {
    // The end of a video sends nothing from here; a call with isStart false has no effect.
    if (isStart) LogNormalAnalytic("rewarded_started", "for", GetTypeStringAdsVideo(adsFor));
}

}  // namespace analytics
