// Brings the player from wherever he is to logged in at the room server, for the kind of match that he wants, and then
// lets the screen go on. The lobby and the room list each have one. A refused login shows a message and leads home;
// a connection that fails is the screen's to tell, by OnDisconnected.
#pragma once
#include "battle/client/ClientHandler.h"
#include "engine/base/Random.h"

namespace battle {

class BattleModeLogin : public ClientHandler {
public:
    // `action` runs when he is logged in; at once, if he is.
    void ConnectBattleMode(MutiplayerMode gameMode, Callback<> action);
    // The box for an error, but only while this one waits for its connection or login.
    void OnConnectionError(const std::string& message, Callback<> action);
    // Closes the connection and goes home.
    void SwitchSceneWithAB_MoveOnlineTo_MM();

    // The box of all battle screens; `action` runs once it is confirmed. Without a network it says so instead.
    static void ShowErrorBox(std::string message, Callback<> action);

    void OnDisable() override;
    void OnConnected() override;
    static void Describe(TypeBuilder<BattleModeLogin>& t);

private:
    Routine ConnectAgain(MutiplayerMode gameMode, Callback<> action);
    void StartLogin();
    void OnLoginReply(ResponseType result, const Shared<ServerPlayerView>& reply);

    RandomSource rand{std::uint64_t(Random::Int(0, std::numeric_limits<int>::max()))};
    Callback<> cbAction;
    bool callInThisScript = false;       // it has asked, and waits for the outcome
    std::optional<int> loginConnection;  // on which a login is under way
};

}  // namespace battle
