// What the lobby shows, its clock and the host's controls.
#include "battle/lobby/LobbySceneHandler.h"

#include "analytics/AnalyticsHelper.h"
#include "battle/chat/ChatCharController.h"
#include "battle/choice/SongItemChoose.h"
#include "battle/client/BattleModeLogin.h"
#include "battle/client/RoomBoxes.h"
#include "battle/lobby/AutoStartModeController.h"
#include "battle/lobby/MutilItemView.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "config/remote/GameConfigModel.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/visualstate/VisualState.h"
#include "ui/navigation/widgets/buttons/Button_BGStyle.h"

namespace battle {

using analytics::AnalyticsHelper;
using config::ABName;
using config::AbtestController;
using config::ConfigManager;

namespace {

bool HasSongChoice() { return AbtestController::IsIn(ABName::AB_LOBBY_SONG_CHOICE); }

std::string RubyLine() {
    return Localization::Get("182") + ToText(ConfigManager::Instance()->configsFrb->rubyForOnline) +
           Localization::Get("183");
}

}  // namespace

// Puts the lobby back to a neutral state, then branches: a RANK lobby connects and searches, while
// any other type shows the room already joined and fails without one. The resets come first
// because the scene check below may end the method early.
void LobbySceneHandler::SetupUI(ROOM_TYPE roomType) {
    type = roomType;
    chatCharacter->Object()->SetActive(AbtestController::IsIn(ABName::AB_CUSTOM_MATCH_CHAT));
    lbCountDownTour->SetText("");
    SetUpTextMessage(false);
    countSecond = 0;
    lastUpdate = Time::Real();
    animation_starting_making->Stop();
    // Cancels a lock left by an earlier press, so that the play button reacts again.
    SetIsPlay(false);
    auto_play = false;
    songChoiceLayoutState->SetState(type != ROOM_TYPE::RANK && HasSongChoice() ? 1 : 0, true);
    playBtn->SetActive(false);
    // Hidden for now; SetOnOffAutoMode shows it again where the switch is offered.
    autoModeController->Object()->SetActive(false);
    changeBtn->SetActive(true);
    changeTxt1Obj->SetActive(true);
    changeTxtObj->SetActive(false);

    // He is on his way elsewhere already, and has left the room: no search may begin, and no box is due.
    if (navigation::SceneManager::Instance()->CurrentScene != navigation::Scenes::Lobby) return;
    if (type == ROOM_TYPE::RANK) {
        AnalyticsHelper::LogOnline("MP Open Online", "");
        ShowQuickLobby();
        // StartSearch is handed over as a callback, so the search waits until ConnectBattleMode
        // calls it.
        return modeLogin->ConnectBattleMode(MutiplayerMode::QuickMatch, {this, &LobbySceneHandler::StartSearch});
    }
    // Tested here because ShowCustomLobby uses Room() without asking again.
    if (!Room()) return Fail(Localization::Get("870"), "Room null setup");
    try {
        ShowCustomLobby();
    } catch (const std::exception& error) {
        Fail(Localization::Get("870"), std::string("Join: ") + error.what());
    }
}

void LobbySceneHandler::ShowCustomLobby() {
    normalBaner->SetActive(false);
    customBaner->SetActive(true);
    // Has to be read before SetOnOffAutoMode at the end, which hands this value to the switch.
    auto_play = Room()->auto_mode;
    lbRoomId->SetText(Room()->unique_id);
    lbShowRubyForOnline->SetText(ConfigManager::Instance()->configs->onAutoModeOnline ? "" : RubyLine());
    UpdatePlayerLobbyStatus();
    songItem->CheckCurrentSong();
    SetOnOffAutoMode();
}

void LobbySceneHandler::ShowQuickLobby() {
    for (const auto& seat : listItemView) seat->Object()->SetActive(false);
    customBaner->SetActive(false);
    normalBaner->SetActive(true);
    lbShowRubyForOnline->SetText("");
    // The seats' layout stays hidden until StartSearch shows it, which it does only with
    // isEnableMakingOnline.
    layOut->SetActive(false);
}

// Chooses how the search looks, and joins the queue in both cases. With isEnableMakingOnline the
// player sees a seat and a running clock, otherwise the line about rubies.
void LobbySceneHandler::StartSearch() {
    if (ConfigManager::Instance()->configs->isEnableMakingOnline) {
        chatCharacter->Object()->SetActive(false);
        SetPlayOnlineActive(false);
        backMaking->SetActive(true);
        backNoMaking->SetActive(false);
        AnalyticsHelper::LogNormalAnalytic("MP_quickmatch_Click");
        layOut->SetActive(true);
        // A list of one: the player himself takes seat 0, and the other seats are refreshed as
        // empty.
        ShowSeats({player::PlayerDataService::Instance()->CurrentBattleUser}, false);
    } else {
        lbShowRubyForOnline->SetText(RubyLine());
    }
    JoinQuickMatch();
}

void LobbySceneHandler::UpdatePlayerLobbyStatus() {
    layOut->SetActive(true);
    const auto room = Room();
    if (!room) return Fail(Localization::Get("870"), "Room null updating");
    try {
        ShowSeats(room->list_player_view, room->RoomType() == ROOM_TYPE::NORMAL);
        // What follows belongs to the song choice variant; without it, the button's visibility and
        // the recent room number are left alone.
        if (!HasSongChoice()) return;
        playOnlineBtn->Object()->SetActive(IsOwner());
        player::PlayerDataService::Instance()->SetRecentRoomNum(room->unique_id);
    } catch (const std::exception& error) {
        Fail(Localization::Get("870"), std::string("Room update status: ") + error.what());
    }
}

// Refreshes each seat, also those beyond the list, so that a player who has left disappears. With
// four seats and two players, seats 2 and 3 get nullptr; players beyond the number of seats are
// not shown.
void LobbySceneHandler::ShowSeats(const std::vector<Shared<ServerPlayerView>>& players, bool isCustomRoom) {
    for (std::size_t i = 0; i < listItemView.size(); ++i)
        listItemView[i]->RefeshUI(Sid(), i < players.size() ? players[i] : nullptr, isCustomRoom, int(i));
}

void LobbySceneHandler::OnRoomChat(const std::string& sid, const std::string& content) {
    // Matches the sender to a seat. Empty seats are passed over before their id is asked for, and
    // a line from someone without a seat is dropped below, like an empty or a muted one.
    const auto found = std::ranges::find_if(
        listItemView, [&](const Ref<MutilItemView>& seat) { return seat->itemPlayer && seat->M_idPlayer() == sid; });
    if (content.empty() || found == listItemView.end() || (*found)->IsMuted()) return;
    (*found)->ShowChat(content);
    chatCharacter->AddChatItemToBox(Sid(), (*found)->itemPlayer, content);
}

// ---- the clock

void LobbySceneHandler::OnFrame() {
    // At 60 frames a second, 59 frames take about 0.983 s and are not enough; the 60th brings it
    // to 1.0 and counts.
    if (Time::Real() - lastUpdate < 0.985) return;
    // Set to the present time, not moved on by one second, so lost time is not made up: a pause of
    // 10 s adds 1 to countSecond.
    lastUpdate = Time::Real();
    ++countSecond;
    ShowUIWithRomMaster();
}

// Runs once per tick and does what the type needs: the search clock for RANK, the host's controls
// and the automatic start for NORMAL. For another type the clock is held at 0.
void LobbySceneHandler::ShowUIWithRomMaster() {
    if (type == ROOM_TYPE::RANK) {
        // 125 seconds read 02:05. The minutes wrap after an hour, so 3600 reads 00:00 again.
        if (backMaking->IsActive())
            lbCountDownTour->SetText(Format("{0:00}:{1:00}", countSecond / 60 % 60, countSecond % 60));
    } else if (type != ROOM_TYPE::NORMAL) {
        countSecond = 0;
        lastUpdate = Time::Real();
    } else if (const auto room = Room()) {
        const bool hasCompany = room->list_player_view.size() >= 2;
        // Worked out anew at each tick, so a change of host or a guest who leaves shows in the
        // controls about a second later.
        const bool mayStart = hasCompany && IsOwner();
        MasterUI(mayStart);
        SetUpTextMessage(mayStart);
        if (hasCompany) CheckAutoStart(*room);  // the server would refuse a lonely host, and nobody asks again
    }
}

void LobbySceneHandler::CheckAutoStart(const RoomServerData& room) {
    const auto panel = autoModeController->Object();
    // The hidden panel doubles as the sign that a start is already under way, which keeps the next
    // ticks from adding a second timer. If TIME_TO_OFF_AUTO_MODE were 5 and time_to_start 30, the
    // panel would go at second 25 and the start would follow at about 30.
    if (!auto_play || room.time_to_start > countSecond + TIME_TO_OFF_AUTO_MODE || !panel->IsActive()) return;
    panel->SetActive(false);
    After(this, TIME_TO_OFF_AUTO_MODE, [this, panel] {
        // The player may have begun to leave during the delay; then neither the panel nor the
        // start is wanted.
        if (isLeaving) return;
        panel->SetActive(true);  // where the last guest has left meanwhile, it begins with the next one
        Move2GamePlay();
    });
}

// ---- the host's controls

void LobbySceneHandler::MasterUI(bool isMaster) { playBtn->SetActive(isMaster && !HasSongChoice()); }

// The text is the same for everyone; isMaster decides just whether the button can be pressed and
// how it looks.
void LobbySceneHandler::SetUpTextMessage(bool isMaster) {
    startTxt->SetText(Localization::Get("31"));
    SetPlayOnlineActive(isMaster);
}

void LobbySceneHandler::SetPlayOnlineActive(bool on) {
    playOnlineBtn->interactable = on;
    playOnlineStyle->SetId(on ? activeID : deActiveID);
}

void LobbySceneHandler::SetIsPlay(bool on) {
    if (!on) return unlocking.Cancel();
    // The delayed call does nothing when due; what counts is the 5 s until then. While IsPlay()
    // holds, another call does not start them anew.
    if (!IsPlay()) unlocking = After(this, 5, [] {});
}

void LobbySceneHandler::OnPlayBtnClicked() {
    if (IsPlay()) return;
    AnalyticsHelper::LogOnline("MP Play Click", "");
    if (!Room()) return Fail("Room error while try to connect to gameplay", "Room null click play");
    // Locked before the request goes out, so a second press within the 5 s ends at the first line.
    SetIsPlay(true);
    Move2GamePlay();
}

void LobbySceneHandler::SetOnOffAutoMode() {
    const bool isOffered = type == ROOM_TYPE::NORMAL && ConfigManager::Instance()->configs->onAutoModeOnline;
    autoModeController->Object()->SetActive(isOffered);
    // InitMode also ends a wait that may still be showing, so the switch starts from the room's
    // own value.
    if (isOffered) autoModeController->InitMode(auto_play);
}

// Asks for the opposite of auto_play but does not change it. The switch waits meanwhile, and a
// further press is ignored until the wait has ended.
void LobbySceneHandler::SetAutoPlayGame() {
    if (!IsOwner()) return ShowRoomBox(Localization::Get("506"));
    if (autoModeController->IsProgressing()) return;
    autoModeController->LoadingWhenSwitchMode();
    ChangeAutoMode(!auto_play, {this, &LobbySceneHandler::OnAutoModeChanged});
}

void LobbySceneHandler::OnAutoModeChanged(ResponseType result) {
    // After a refusal nothing is changed here; the switch's own 10 s timer brings back the old
    // mode.
    if (result != ResponseType::Ok || !Room()) return;
    UpdatePlayerLobbyStatus();
    // Takes the same way as a push from the server, so the mode is read from the room and not
    // assumed from the request.
    OnRoomChangedMode(Room());
}

void LobbySceneHandler::OnRoomChangedMode(const Shared<RoomServerData>& room) {
    // The value and the switch are set together, as SetAutoPlayGame derives its next request from
    // auto_play.
    auto_play = room->auto_mode;
    autoModeController->InitMode(auto_play);
}

void LobbySceneHandler::Describe(TypeBuilder<LobbySceneHandler>& t) {
    using L = LobbySceneHandler;
    t.Base<ClientHandler>();
    t.Fields<&L::listItemView, &L::playBtn, &L::layOut, &L::lbShowRubyForOnline, &L::lbRoomId, &L::customBaner,
             &L::normalBaner, &L::backNoMaking, &L::backMaking, &L::animation_starting_making, &L::lbCountDownTour,
             &L::startTxt>();
    t.Fields<&L::songChoiceLayoutState, &L::playOnlineBtn, &L::playOnlineStyle, &L::songItem, &L::modeLogin,
             &L::autoModeController, &L::chatCharacter, &L::changeBtn, &L::changeTxtObj, &L::changeTxt1Obj>();
    t.Operations<&L::OnPlayBtnClicked, &L::SetAutoPlayGame, &L::GoBackToRoomList, &L::GoBackToMainMenu>();
}
REGISTER_COMPONENT(LobbySceneHandler);

// Hands the back key to the handler, which is used without a check and so has to be set in the
// scene.
void LobbySceneController::OnKeyBack() { handler->OnBackKeyAndroid(); }

void LobbySceneController::Describe(TypeBuilder<LobbySceneController>& t) {
    t.Base<SSController>();
    t.Field<&LobbySceneController::handler>();
}
REGISTER_COMPONENT(LobbySceneController);

}  // namespace battle
