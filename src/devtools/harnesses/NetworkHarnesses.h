// Two of the panel's screens for trying the network by hand. What happens goes into the log.
#pragma once
#include "battle/client/ClientHandler.h"
#include "devtools/Room.h"
#include "engine/base/Log.h"
#include "engine/scene/SocketIoClient.h"

namespace devtools {

// A client of the room server with a button for each request.
class MMM : public battle::ClientHandler {
public:
    std::string sidKickOut;
    int score = 0;
    battle::MutiplayerMode mode = battle::MutiplayerMode::CustomMatch;

    void ConnectSS() { Connect(mode); }
    void Loginqq();
    void CreateRoom();
    void LeaveRoom();
    void JoinRoom();
    void GetRoomList();
    void Chatt() { Chat("I love Quba!!!!"); }
    void Ready2PlayM() { Ready2Play(); }
    void Move2GamePlaysss() { Move2GamePlay(); }
    void ChooseSong();
    void ChangeAutoMode();
    void JoinQuick() { JoinQuickMatch(); }
    void KickOutMMM() { KickOut(sidKickOut); }
    void SyncScore() { ClientHandler::SyncScore(++score); }
    void PlayerDied() { PlayerDie(++score); }
    void ClosetSS() { Close(); }
    void SetSidKickOut(const std::string& sid) { sidKickOut = sid; }

    void OnConnected() override { ClientHandler::OnConnected(); }
    void OnRoomChat(const std::string& sid, const std::string& content) override;
    void OnRoomMove2GamePlay(const Shared<battle::RoomServerData>& room) override;
    void OnRoomSyncStatus(const Shared<battle::RoomServerData>& room) override;
    void OnRoomUpdateSongInfo(const Shared<battle::DataSongInfor>& song) override;
    void OnPlayerWasKicked(battle::ReasonKickOut reason) override;
    static void Describe(TypeBuilder<MMM>& t);

private:
    Done LogResponse(bool withRoom);
};

// One exchange over the client on the object named "SocketIO".
class TestSocketIO : public Component {
public:
    void closeWs() { socket->Close(); }

    void OnStart() override;
    static void Describe(TypeBuilder<TestSocketIO>& t);

private:
    void OnOpen(const Json& data);
    void OnBoop(const Json& data);
    Routine BeepBoop();

    Ref<SocketIoClient> socket;
    Json j;
};

// Shows in the label of its object what has been logged since it came, the newest line first.
class LogTail : public Component {
public:
    void OnCreate() override;
    static void Describe(TypeBuilder<LogTail>& t);

private:
    void Take(const LogEntry& entry);
    std::vector<std::string> lines;
};

}  // namespace devtools
