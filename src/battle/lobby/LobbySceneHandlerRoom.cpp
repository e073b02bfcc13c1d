// What the lobby makes of the room's events: the start of play, errors and the ways back.
#include "app/registry/Singleton.h"
#include "battle/chat/ChatCharController.h"
#include "battle/choice/SongItemChoose.h"
#include "battle/client/BattleModeLogin.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "battle/client/RoomSong.h"
#include "battle/lobby/LobbySceneHandler.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "notemode/scenes/NoteModeSong.h"
#include "player/session/GlobalService.h"
#include "songs/ConfigSongDataItem.h"
#include "ui/navigation/SceneManager.h"
#include "ui/navigation/viewstack/SV_Root.h"
#include "ui/navigation/widgets/buttons/Button_BGStyle.h"

namespace battle {

using analytics::AnalyticsHelper;
using navigation::SceneManager;

void LobbySceneHandler::OnRoomInfoStatus(const Shared<RoomServerData>& room) {
    if (type == ROOM_TYPE::NORMAL) {
        // The host can't start alone: with just himself in the list, size 1, the button is off,
        // and a second player turns it on.
        const bool hasCompany = room->list_player_view.size() != 1;
        playOnlineBtn->SetEnabled(hasCompany);
        SetPlayOnlineActive(hasCompany);
    } else {
        backMaking->SetActive(false);
    }
    UpdatePlayerLobbyStatus();
}

void LobbySceneHandler::OnRoomResetSong() {
    // Cleared before songItem looks again, so that it can't find the old song in the room. Until
    // another is set, GoToGameplayScene ends in the error box.
    if (const auto room = Room()) room->songData = nullptr;
    songItem->CheckCurrentSong();
}

void LobbySceneHandler::OnReported() { chatCharacter->HideChatHistory(); }

// ---- the start

void LobbySceneHandler::OnRoomMove2GamePlay(const Shared<RoomServerData>& room) {
    // A repeated message must not start the 3.1 seconds anew, and none may start play once the
    // player is on his way out.
    if (isLeaving || starting.IsPending()) return;
    // Keeps the ways back shut during the wait below: the lock lasts five seconds, the wait 3.1.
    // On failure BeginLeaving opens it again for the box.
    SetIsPlay(true);
    if (!room) return Fail("Error while moving to gameplay", "Room null while moving to gameplay");
    if (room->RoomType() == ROOM_TYPE::NORMAL) {
        const auto event = Format("MP start {0}", room->list_player_view.size());
        AnalyticsHelper::LogOnline(event, "");
        return GoToGameplayScene();
    }
    using O = OnlineAnalyticHelper;
    O::location = O::LOCATION::in_room_qm;
    backMaking->SetActive(false);
    lbCountDownTour->SetText(Localization::Get("502"));
    O::LogEventOnlineWithResult(O::ONLINEMODE_QM_SEARCHINGPLAYER, O::STATE_EVENT::successful);
    animation_starting_making->Play();
    // Time for the clip; BeginLeaving cancels the call. Connection and room may change in the
    // meantime, which is why GoToGameplayScene checks both itself.
    starting = After(this, 3.1, [this] {
        GoToGameplayScene();
        AnalyticsHelper::LogNormalAnalytic("MP_quickmatch_start");
    });
}

void LobbySceneHandler::GoToGameplayScene() {
    if (!IsConnected()) return Fail(Localization::Get("871"), "lost connection GoToGameplayScene");
    const auto room = Room();
    if (!room || !room->songData) return Fail("Error while trying loading gameplay", "Room null GoToGameplayScene1");

    const auto session = player::GlobalService::Instance();
    const int position = room->RoomType() == ROOM_TYPE::NORMAL ? songItem->CheckPosSong() : -1;
    session->detailedSongLocation = session->GetDetailSongLoc(position, "");
    session->SetPlayMode(player::GAME_PLAY_MODE::ONLINE);
    const auto row = RowOfRoomSong(*room->songData);
    const auto theme =
        IsBlank(row->ActionPhase) ? app::Singleton::GameConfigManager()->GameInfo()->DefaultTheme() : row->ActionPhase;
    const navigation::Scenes board = notemode::NoteModeChoices::battleScene;
    // GamePlayOnline takes the row as it is, with the theme worked out above. Any other board
    // takes a song converted by ForNoteBoard, with the battle theme instead.
    if (board == navigation::Scenes::GamePlayOnline)
        session->SetSongToPlay(row, theme, player::GAME_PLAY_MODE::ONLINE, "", "");
    else
        notemode::ChooseNoteSong(notemode::ForNoteBoard(*row, notemode::NoteModeChoices::BattleTheme()),
                                 player::GAME_PLAY_MODE::ONLINE);
    // What befalls the room from here on is the board's to tell: a box would be left behind with this scene.
    BeginLeaving();
    // BeginLeaving has just released the lock. Set again, it keeps start and the ways back dead
    // while the board opens.
    SetIsPlay(true);
    SceneManager::Instance()->OpenScene(board);
    AnalyticsHelper::LogOnline("MP MoveTo Gameplay", "");
    OnlineAnalyticHelper::SetTimer();
    AnalyticsHelper::LogTimeBeginToMovetoGP();
}

// ---- what goes wrong

bool LobbySceneHandler::BeginLeaving() {
    // The first caller gets true and later ones false, so two troubles at once make one box.
    // Without the cancel below, a pending start would still open the game behind that box.
    if (std::exchange(isLeaving, true)) return false;
    starting.Cancel();
    navigation::SV_Root::Instance()->CloseAllPopup();  // songs, a profile: they would hide the box or the board
    // Actions such as GoBackToMainMenu return at once while IsPlay holds, and the box would lead
    // nowhere.
    SetIsPlay(false);
    return true;
}

void LobbySceneHandler::OnConnectionError(const std::string& message, Callback<> action) {
    if (BeginLeaving()) BattleModeLogin::ShowErrorBox(message, std::move(action));
}

void LobbySceneHandler::Fail(const std::string& message, const std::string& reason) {
    // The reason is logged when the box runs its action, not when it opens. If another box came
    // first, neither message nor reason appears.
    OnConnectionError(message, {this, [this, reason] {
                                    OnlineAnalyticHelper::LogUnknownError(reason);
                                    GoBackToMainMenu();
                                }});
}

void LobbySceneHandler::OnPlayerWasKicked(ReasonKickOut reason) {
    using enum ReasonKickOut;
    static const std::map<ReasonKickOut, const char*> keys{
        {OwnerKicked, "869"}, {TimeOutReady, "871"}, {RoomClosed, "870"}, {TimeOutSyncScore, "872"}};
    if (reason == RoomClosed) OnlineAnalyticHelper::LogUnknownError("Room closed msg, lobby scene");
    // A reason without a key gives a box with an empty text. The way out depends on the room: a
    // custom one leads to the list, a quick match to the menu.
    OnConnectionError(keys.contains(reason) ? Localization::Get(keys.at(reason)) : "",
                      {this, &LobbySceneHandler::OnBackKeyAndroid});
}

// The server has no room for a quick match; the search would go on for ever.
void LobbySceneHandler::OnRoomErrorToPlay() {
    OnConnectionError(Localization::Get("189"), {this, &LobbySceneHandler::OnBackKeyAndroid});
}

void LobbySceneHandler::OnDisconnected() {
    // Comes before the check, so the events are dropped even when another box leads out already.
    // The box itself waits for the answer of CheckInternet.
    UnregisterEvent();
    if (!BeginLeaving()) return;
    CheckInternet({this, [](bool hasInternet) { ShowBoxAndGoHome(Localization::Get(hasInternet ? "312" : "142")); }});
}

void LobbySceneHandler::OnServerMaintain() {
    UnregisterEvent();
    Close();
    if (BeginLeaving()) ShowBoxAndGoHome(Localization::Get("193"));
}

// ---- the ways back

void LobbySceneHandler::OnBackKeyAndroid() { type == ROOM_TYPE::NORMAL ? GoBackToRoomList() : GoBackToMainMenu(); }

// At once: a silent server hears of it when it can. What the room sends until then is no longer for him.
void LobbySceneHandler::GoBackToRoomList() {
    if (IsPlay()) return;
    // The result doesn't count here: after an error box isLeaving is already set, and its action
    // must still get through.
    BeginLeaving();
    AnalyticsHelper::LogOnline("MP Player Leave Room", "");
    if (Room()) LeaveRoom();
    SceneManager::Instance()->OpenScene(navigation::Scenes::RoomPlayer);
}

void LobbySceneHandler::GoBackToMainMenu() {
    if (IsPlay()) return;
    AnalyticsHelper::LogOnline("MP Player Leave Room", "");
    Close();
    OpenHome();
}

}  // namespace battle
