/*
 * Decides when a score may go out, where a player stands, what his place pays in shards and how he
 * leaves a room that is lost. RewardShard checks the room and the settings, AddShardsOfPlace works
 * out the amount, and ShardsOfToday starts the day's count afresh before it is compared with the
 * limit. The three hooks of MatchExit share noNeedToCallBackToMM: whichever sets it first opens
 * the box, and the later ones find it set. For a lost line the excuse is picked before the
 * connection closes, and the box waits for the internet check.
 */
#include "battle/match/MatchRules.h"

#include "ads/AdHelper.h"
#include "app/LogV2.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "config/ABTestManager.h"
#include "config/ConfigManager.h"
#include "config/device/TimeHelper.h"
#include "config/remote/AbTestRecords.h"
#include "config/remote/GameConfigModel.h"
#include "engine/data/Localization.h"
#include "player/profile/PlayerDataService.h"
#include "player/quests/QuestManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "ui/navigation/SceneManager.h"

namespace battle {

using analytics::AnalyticsHelper;
using navigation::SceneManager;
using player::PlayerDataService;

// A change marked too early is kept until the time is full, and several changes in between become
// one send. With frames of 0.1 s after a send that left 0, four frames bring lastSync to 0.4 and
// the fifth sends.
bool ScorePace::Step(float seconds) {
    if (!startSendingSync || lastSync < MAX_TIME_SYNC_SCORE) {
        lastSync += seconds;
        return false;
    }
    startSendingSync = false;
    // Subtracting keeps the remainder, 0.05 of 0.4, so late frames do not slow the pace.
    lastSync -= MAX_TIME_SYNC_SCORE;
    return true;
}

// The order of the room's list is taken as the ranking; nothing is sorted here. An empty list
// gives 0, the same as first place, so make sure that the player is in the room before paying for
// the result, as OnRoomFinish does.
int PlaceIn(const RoomServerData& room, std::string_view sid) {
    const auto& players = room.list_player_view;
    return int(std::ranges::find(players, sid, &ServerPlayerView::sid) - players.begin());
}

void CountMatchForMissions(ROOM_TYPE roomType) {
    using player::QuestType;
    const bool isQuick = roomType == ROOM_TYPE::RANK;
    player::QuestManager::Instance()->CountQuest(isQuick ? QuestType::PlayQuickMatch : QuestType::PlayCustomMatch, 1);
}

// The reference points into the profile, so adding to it changes the saved count directly. The
// date is set together with the count; otherwise each call on the new day would clear it again.
int& ShardsOfToday() {
    auto& saved = *PlayerDataService::Instance()->GetPlayerData()->SyncLocalData();
    if (!config::TimeHelper::IsToday(saved.LastDate)) {
        saved.CurrentDailyShard = 0;
        saved.LastDate = DateTime::Now();
    }
    return saved.CurrentDailyShard;
}

// True does not mean that shards were added: a place that pays nothing, or a share cut down to 0,
// also returns true.
bool AddShardsOfPlace(int index) {
    const auto& settings = config::ABTestManager::Instance()->ABTestNextEvolution();
    const auto service = PlayerDataService::Instance();
    auto& saved = *service->GetPlayerData()->SyncLocalData();
    int& today = ShardsOfToday();
    const auto& songs = config::ConfigManager::Instance()->ConfigSongShard();
    const auto isToWin = [&](const auto& song) { return !service->IsSongPurchased(song->IdToString()); };
    // The null check must come before the songs are read. An empty catalogue counts as nothing
    // left to win.
    if (today >= settings.dailyShard || !songs || std::ranges::none_of(songs->GetAllSongInRecord(), isToWin))
        return false;

    // A negative index becomes a huge number in the cast, so it pays 0 just like a place past the
    // end of the list.
    const int ofPlace = std::size_t(index) < settings.shardClaimPerRank.size() ? settings.shardClaimPerRank[index] : 0;
    // The cut is measured from shardClaim, whatever the place pays. With a claim of 4, a limit of
    // 10 and 8 won today it is 2, which turns a share of 3 into 1. The limit holds as long as no
    // place pays more than shardClaim.
    const int overLimit = std::max(settings.shardClaim + today - settings.dailyShard, 0);
    const int amount = std::max(ofPlace - overLimit, 0);
    saved.CurrentSongShard += amount;
    today += amount;
    return true;
}

void RewardShard(ResultOnlineControllerSyncOp3& result, ROOM_TYPE roomType, int index) {
    const auto& settings = config::ABTestManager::Instance()->ABTestNextEvolution();
    if (roomType != ROOM_TYPE::RANK || !settings.isUsingSongShard) return;
    result.Init(index);
    if (!AddShardsOfPlace(index)) return;
    result.SaveSong();
    AnalyticsHelper::LogSongShardReceived(settings.shardClaim, "quickmatch");
}

// ---- the ways out

namespace {

// A custom room is not closed here; the reconnect routine, run by the client, takes over. In other
// rooms the connection is closed before going home.
void LeaveLostRoom(const Ref<ClientHandler>& client, ROOM_TYPE roomType) {
    if (roomType == ROOM_TYPE::NORMAL) {
        client->RunRoutine(ResultOnlineControllerSyncOp3::DelayReconnectSocket(MutiplayerMode::CustomMatch));
        return;
    }
    client->Close();
    OpenHome();
}

}  // namespace

void MatchExit::OnKicked(const Ref<ClientHandler>& client, ROOM_TYPE roomType, ReasonKickOut reason) {
    app::LogV2::LogError("reason: " + ToText(reason));
    OnlineAnalyticHelper::LogServerKick();
    // Only the box depends on the flag; the kick is logged either way. The button's function holds
    // copies of client and roomType, as it runs after this method has returned.
    if (!std::exchange(noNeedToCallBackToMM, true))
        ShowRoomBox(Localization::Get("190"), {client, [=] {
                                                   AnalyticsHelper::LogNormalAnalytic("MP_Disconnect_User");
                                                   LeaveLostRoom(client, roomType);
                                               }});
    AnalyticsHelper::LogEventOnline("Quantity", 1, "OnRoomKickout");
}

void MatchExit::OnErrorToPlay(const Ref<ClientHandler>& client, ROOM_TYPE roomType) {
    if (std::exchange(noNeedToCallBackToMM, true)) return;
    ShowRoomBox(Localization::Get("189"), {client, [=] { LeaveLostRoom(client, roomType); }});
}

void MatchExit::OnDisconnected(const Ref<ClientHandler>& client) {
    const auto showError = ChooseExcuse(*client);  // while there still is a room
    client->Close();
    // The connection is closed by now even if another box is already up.
    if (std::exchange(noNeedToCallBackToMM, true)) return;
    client->CheckInternet({client, [showError](bool hasInternet) { TellLostLine(showError, hasInternet); }});
}

// Without an own player the check ends before the room's list is read.
bool MatchExit::CanBackupRuby(const ClientHandler& client) {
    const auto me = client.GetCurrentPlayer();
    return me && (me == client.Room()->list_player_view.front() || me->Status() != PLAYER_VIEW_STATUS::DIE);
}

MatchExit::Excuse MatchExit::ChooseExcuse(const ClientHandler& client) const {
    if (isRoomFinish) {
        app::LogV2::Log("Room Da finish roi ne");
        return Excuse::None;
    }
    if (!CanBackupRuby(client) || isAppHasPause) return Excuse::Plain;
    constexpr std::int64_t TicksPerSecond = 10'000'000;
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    const auto now = DateTime::Now().Ticks();
    const auto since = now - profile->LastTimeDisconnect();
    // Ticks are 100 ns long: 25'000'000 of them compare as 2.5 s, while the log below shows whole
    // seconds, 2. Only the Rare excuse restarts the span, so losses in quick succession do not
    // push the next one further away.
    if (double(since) / TicksPerSecond > double(config::ConfigManager::Instance()->configs->TIME_DISCONNECT_ALLOW)) {
        profile->SetLastTimeDisconnect(now);
        return Excuse::Rare;
    }
    app::LogV2::LogWarning(Format("Khong thoa dieu kien:{0},{1}", int(Excuse::Plain), since / TicksPerSecond));
    return Excuse::Plain;
}

// A missing internet connection is told even after the room has finished. With internet, a
// finished room needs no box. Being static, this needs no MatchExit when the answer comes in
// later.
void MatchExit::TellLostLine(Excuse showError, bool hasInternet) {
    const auto scenes = SceneManager::Instance();
    const auto toDuels = [scenes] {
        scenes->OpenScene(navigation::Scenes::MergeSceneUI_3, navigation::MergeSceneType::ONLINE);
    };
    if (!hasInternet) return ShowRoomBox(Localization::Get("142"), {scenes, toDuels});
    if (showError == Excuse::None) return;
    const auto leave = [] {
        AnalyticsHelper::LogNormalAnalytic(ads::AdHelper::cacheAdsShowForLogOnline ? "MP_Disconnect_Ads"
                                                                                   : "MP_Disconnect_User");
        OpenHome();
    };
    ShowRoomBox(Localization::Get(showError == Excuse::Rare ? "195" : "188"), {scenes, leave});
}

}  // namespace battle
