// The lobby, where players wait until their match begins. Its scene is opened with a ROOM_TYPE:
//
//     RANK (or nothing)   a quick match: it logs in, asks for a seat and shows the time of the search
//     NORMAL              the custom room that the player has just made or joined, with the host's controls and the
//     chat
//
// When the room moves to play it opens the scene GamePlayOnline with the room's song. Whatever goes wrong ends in one
// box that leads out. LobbySceneHandler.cpp has what is shown, LobbySceneHandlerRoom.cpp the room's events and leaving.
#pragma once
#include "battle/client/ClientHandler.h"
#include "engine/motion/After.h"
#include "ui/navigation/SSController.h"

namespace engine {
class Button;
class ClipPlayer;
class Label;
}  // namespace engine
namespace navigation {
class BtnStyleLoader;
class VisualState;
}  // namespace navigation

namespace battle {

class AutoStartModeController;
class BattleModeLogin;
class ChatCharController;
class MutilItemView;
class SongItemChoose;

class LobbySceneHandler : public ClientHandler {
public:
    static constexpr int TIME_TO_OFF_AUTO_MODE = 3;  // seconds before the automatic start, when its switch goes
    static constexpr const char *activeID = "playonlineactive", *deActiveID = "playonlinedeactive";

    std::vector<Ref<MutilItemView>> listItemView;
    Ref<SceneObject> layOut;  // around the seats
    Ref<SceneObject> customBaner, normalBaner;
    Ref<SceneObject> backNoMaking, backMaking;  // the way back before the search, and during it
    Ref<Label> lbShowRubyForOnline, lbRoomId, lbCountDownTour;
    Ref<ClipPlayer> animation_starting_making;
    Ref<SceneObject> playBtn;  // the host's start in the layout without a choice of songs
    Ref<Label> startTxt;
    Ref<navigation::VisualState> songChoiceLayoutState;  // 1 with the choice of songs
    Ref<Button> playOnlineBtn;                           // the host's start there
    Ref<navigation::BtnStyleLoader> playOnlineStyle;
    Ref<SongItemChoose> songItem;
    Ref<SceneObject> changeBtn, changeTxtObj, changeTxt1Obj;
    Ref<BattleModeLogin> modeLogin;
    Ref<AutoStartModeController> autoModeController;
    Ref<ChatCharController> chatCharacter;

    void SetupUI(ROOM_TYPE roomType);
    void ShowUIWithRomMaster();  // once a second
    void MasterUI(bool isMaster);
    void SetUpTextMessage(bool isMaster);
    void OnPlayBtnClicked();
    void SetAutoPlayGame();
    void SetOnOffAutoMode();

    // While it is set, neither start nor the ways back do anything. It clears itself after five seconds.
    bool IsPlay() const { return unlocking.IsPending(); }
    void SetIsPlay(bool on);

    void OnConnectionError(const std::string& message, Callback<> action);
    void OnBackKeyAndroid();
    void GoBackToRoomList();
    void GoBackToMainMenu();

    void OnFrame() override;
    void OnRoomInfoStatus(const Shared<RoomServerData>& room) override;
    void OnRoomChangedMode(const Shared<RoomServerData>& room) override;
    void OnRoomMove2GamePlay(const Shared<RoomServerData>& room) override;
    void OnRoomChat(const std::string& sid, const std::string& content) override;
    void OnPlayerWasKicked(ReasonKickOut reason) override;
    void OnRoomErrorToPlay() override;
    void OnDisconnected() override;
    void OnServerMaintain() override;
    void OnRoomResetSong() override;
    void OnReported() override;
    static void Describe(TypeBuilder<LobbySceneHandler>& t);

private:
    void ShowCustomLobby();
    void ShowQuickLobby();
    void StartSearch();
    void UpdatePlayerLobbyStatus();
    void ShowSeats(const std::vector<Shared<ServerPlayerView>>& players, bool isCustomRoom);
    void SetPlayOnlineActive(bool on);
    void OnAutoModeChanged(ResponseType result);
    void CheckAutoStart(const RoomServerData& room);
    void GoToGameplayScene();
    // The error box; it logs the reason and leads home.
    void Fail(const std::string& message, const std::string& reason);
    // False when a box leads out already. Else nothing that was about to start does so any more.
    bool BeginLeaving();

    ROOM_TYPE type{};
    bool auto_play = false;
    int countSecond = 0;    // ticks since the set-up
    double lastUpdate = 0;  // the last one, by Time::Real
    DelayedCall unlocking, starting;
    bool isLeaving = false;
};

class LobbySceneController : public navigation::SSController {
public:
    Ref<LobbySceneHandler> handler;

    void OnSet(const Value& data) override { handler->SetupUI(data.Get<ROOM_TYPE>(ROOM_TYPE::RANK)); }
    void OnKeyBack() override;
    static void Describe(TypeBuilder<LobbySceneController>& t);
};

}  // namespace battle
