/*
 * Brings the player to a logged-in connection in the wanted mode and then runs the caller's
 * action. ConnectBattleMode checks connection, mode and login in that order and starts the first
 * step that is lacking; OnConnected and OnLoginReply carry the request on from there.
 * callInThisScript marks a request of this component as pending: without it, new connections are
 * not logged in from here and errors show no box.
 */
#include "battle/client/BattleModeLogin.h"

#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/client/RoomBoxes.h"
#include "config/ConfigManager.h"
#include "config/remote/DefaultConfig.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/base/Time.h"
#include "engine/data/Localization.h"
#include "engine/device/Device.h"
#include "player/profile/PlayerDataService.h"

namespace battle {

using player::PlayerDataService;

void BattleModeLogin::ConnectBattleMode(MutiplayerMode gameMode, Callback<> action) {
    callInThisScript = true;
    cbAction = action;
    if (!IsConnected()) return Connect(gameMode);
    // A connection in another mode is closed, and the whole request runs again after 0.15 seconds
    // with the same action.
    if (mode() != gameMode) {
        Close();
        RunRoutine(ConnectAgain(gameMode, action));
        return;
    }
    if (!isLogin()) return StartLogin();

    const auto service = PlayerDataService::Instance();
    // No new login is made on this path, so the current user's results are refreshed by hand.
    if (const auto user = service->CurrentBattleUser) {
        user->win = service->GetOnlineWin();
        user->lose = service->GetOnlineLose();
        user->elo = service->GetEloSystem();
    }
    callInThisScript = false;  // else it would log in on the next connection, whoever opens that
    action();
}

Routine BattleModeLogin::ConnectAgain(MutiplayerMode gameMode, Callback<> action) {
    co_await Seconds(0.15);
    ConnectBattleMode(gameMode, action);
}

void BattleModeLogin::OnDisable() {
    ClientHandler::OnDisable();
    // Drops the pending request: a login reply that still arrives stores its data but no longer
    // runs the action.
    callInThisScript = false;
}

void BattleModeLogin::OnConnected() {
    if (callInThisScript) StartLogin();
}

void BattleModeLogin::StartLogin() {
    const int connection = SocketIOManager::Instance()->ConnectionNumber();
    // Allows one login at a time per connection. On connection 3 the first call stores 3 and goes
    // on, and a second returns; connection 4 would pass. OnLoginReply clears the number, so a
    // failed login can be tried again.
    if (std::exchange(loginConnection, connection) == connection) return;

    const auto user = MakeShared<ServerPlayerView>(OwnProfile());
    // A profile without an id gets a random one. Id and name are drawn separately, so their
    // numbers will normally differ.
    if (user->user_id.empty()) {
        user->user_id = Format("UserId_{0}", rand.Int(0, std::numeric_limits<int>::max()));
        user->user_name = Format("UserId_{0}", rand.Int(0, std::numeric_limits<int>::max()));
    }
    user->device_id = Device().id;
    user->version = 1;
    const auto remote = config::ConfigManager::Instance()->configsFrb;
    // Falls back to the built-in default if either the remote configuration or its defaultConfig
    // is absent.
    user->maxReport =
        remote && remote->defaultConfig ? remote->defaultConfig->maxReportBR : config::DefaultConfig().maxReportBR;
    // Must be set before the reply comes, because OnLoginReply writes sid and banTime into this
    // object.
    PlayerDataService::Instance()->CurrentBattleUser = user;
    Login(user, {this, &BattleModeLogin::OnLoginReply});
}

void BattleModeLogin::OnLoginReply(ResponseType result, const Shared<ServerPlayerView>& reply) {
    loginConnection.reset();
    if (result != ResponseType::Ok) {
        return OnConnectionError(Localization::Get(result == ResponseType::LogIn_Fail ? "884" : "193"),
                                 {this, &BattleModeLogin::SwitchSceneWithAB_MoveOnlineTo_MM});
    }
    const auto service = PlayerDataService::Instance();
    service->CurrentBattleUser->sid = reply->sid;
    service->CurrentBattleUser->banTime = reply->banTime;
    service->timeSinceLoginBM = float(Time::Real());
    // The flag is cleared before the action runs, so an action that calls ConnectBattleMode again
    // keeps the flag it sets.
    if (std::exchange(callInThisScript, false)) cbAction();
}

void BattleModeLogin::OnConnectionError(const std::string& message, Callback<> action) {
    // Each request shows at most one error box, and its failure ends the request.
    if (std::exchange(callInThisScript, false)) ShowErrorBox(message, action);
}

void BattleModeLogin::ShowErrorBox(std::string message, Callback<> action) {
    // Without internet this text replaces whatever the caller passed, while the action stays the
    // same.
    if (!OnlineAnalyticHelper::HasInternet()) message = Localization::Get("849") + "\n{-150}";
    ShowRoomBox(std::move(message), std::move(action));
}

void BattleModeLogin::SwitchSceneWithAB_MoveOnlineTo_MM() {
    Close();
    OpenHome();
}

void BattleModeLogin::Describe(TypeBuilder<BattleModeLogin>& t) {
    t.Base<ClientHandler>();
    t.Operation<&BattleModeLogin::SwitchSceneWithAB_MoveOnlineTo_MM>();
}
REGISTER_COMPONENT(BattleModeLogin);

}  // namespace battle
