// A phone with the stand-in beside it, at home and ready for duels:
//
//     phone.OpenQuickMatch();
//     phone.WaitForCountdown();
//     phone.WaitForStart();
//     while (!phone.match->result->isFinishRoom) phone.player->Frame();
//
// LOOK=folder makes Look write pictures.
#pragma once
#include "battle/client/BattleModeLogin.h"
#include "battle/client/RoomSong.h"
#include "battle/lobby/LobbySceneHandler.h"
#include "battle/match/CountDownController.h"
#include "battle/match/OnlineHandleManager.h"
#include "battle/results/ResultOnlineControllerSyncOp3.h"
#include "battle/testing/ScriptedRival.h"
#include "config/ConfigManager.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"
#include "ui/navigation/MessageInviteFriends.h"
#include "ui/navigation/SceneManager.h"

namespace app {

// A base, so that it outlives the phone.
struct DuelServers {
    standin::StandInForTests servers;
};

class DuelPhone : public DuelServers, public Phone {
public:
    explicit DuelPhone(bool draws = std::getenv("LOOK") != nullptr) {
        isDrawing = draws;
        KnowTheGame();
        TurnOn();
        WaitFor("MergeSceneUI_3", 20);
        app->RunSeconds(1);
    }

    bool OpenLobby(Value type) {
        navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::Lobby, std::move(type));
        const bool isThere = WaitFor("Lobby");
        lobby = Scenes::FindFirst<battle::LobbySceneHandler>();
        return isThere;
    }
    bool OpenQuickMatch() { return OpenLobby({}); }

    // As the list of rooms does it. Without a number he is the host of a new one, which no practice player joins.
    bool OpenRoom(const std::string& number = {}) {
        const auto client = SceneObject::Make("Client", app->Owner())->AddComponent<battle::BattleModeLogin>();
        const auto enter = [=] {
            number.empty() ? client->CreateRoom("Dusk", "key") : client->JoinRoom(number, "key");
        };
        client->ConnectBattleMode(battle::MutiplayerMode::CustomMatch, {client, enter});
        const bool isIn = app->RunUntil([&] { return bool(client->Room()); }, 5);
        Destroy(client->Object());
        return isIn && OpenLobby(battle::ROOM_TYPE::NORMAL);
    }
    void Seat(battle::ScriptedRival& rival) {
        rival.Ask(battle::RequestType::JoinRoom,
                  Json::Object({{"unique_id", lobby->Room()->unique_id}, {"password", "key"}}));
        app->RunSeconds(0.1);
    }
    static battle::DataSongInfor Song(const std::string& contentId) {
        for (const auto& row : config::ConfigManager::Instance()->configSongData()->GetAllSongInRecord())
            if (row->lykID == contentId) return battle::RoomSongOfRow(*row);
        return {};
    }

    bool WaitForBoard() {
        if (!WaitFor("GamePlayOnline", 20)) return false;
        match = Scenes::FindFirst<battle::OnlineHandleManager>();
        core = gameplay::GamePlayCore::Instance();
        player.emplace(*app, core);
        return true;
    }
    bool WaitForCountdown() {
        return WaitForBoard() && app->RunUntil([&] { return match->countdown->Object()->IsActive(); }, 10);
    }
    bool WaitForStart() {
        return app->RunUntil([&] { return IsPlaying(); }, 10);
    }
    bool PlayUntil(const std::function<bool()>& test, double seconds) {
        for (int frame = 0; frame < seconds * 60 && !test(); ++frame) player->Frame();
        return test();
    }

    // The text of the one box that is open or opens soon, after which it is confirmed.
    std::string ConfirmBox() {
        if (!WaitFor("MessageInviteFriends", 8)) return "no box";
        app->RunSeconds(1);
        Look("box");
        const auto box = Scenes::FindFirst<navigation::MessageInviteFriends>();
        const auto text = box->lblMessage->Text();
        Tap(box->lblYes->Object());
        app->RunSeconds(3);
        return IsAt("MessageInviteFriends") ? "a second box after: " + text : text;
    }

    Ref<battle::LobbySceneHandler> lobby;
    Ref<battle::OnlineHandleManager> match;
};

}  // namespace app
