/*
 * Drives the older result panel: Setup shows it while others may still play, OnFinish changes its
 * line and shows the close button, and either way out leaves the room before another scene opens.
 */
#include "battle/results/ResultOnlineController.h"

#include "analytics/AnalyticsHelper.h"
#include "app/LogV2.h"
#include "battle/client/RoomBoxes.h"
#include "battle/notes/OnlMainGameController.h"
#include "engine/ui/Label.h"
#include "ui/navigation/SceneManager.h"

namespace battle {

using analytics::AnalyticsHelper;

void ResultOnlineController::Setup() {
    AnalyticsHelper::LogOnline("MP Player Finish", "");
    Object()->SetActive(true);
    lbStatusGame->SetTextKey("191");
}

// Sets the panel active itself, so it does not depend on an earlier Setup.
void ResultOnlineController::OnFinish() {
    Object()->SetActive(true);
    lbStatusGame->SetTextKey("192");
    btnClose->SetActive(true);
}

void ResultOnlineController::CloseResult() {
    app::LogV2::Log("[ResultOnline][CloseResult] call leave room");
    LeaveRoom();
    OpenHome();
    AnalyticsHelper::LogOnline("MP Result Exit", "");
}

void ResultOnlineController::OnReplay() {
    app::LogV2::Log("[ResultOnline][OnReplay] call leave room");
    LeaveRoom();
    navigation::SceneManager::Instance()->OpenScene(navigation::Scenes::RoomPlayer);
    AnalyticsHelper::LogOnline("MP Result replay", "");
    AnalyticsHelper::LogNormalAnalytic("MP Player Battle", "From", "Battle_From_Replay");
}

void ResultOnlineController::LeaveRoom() {
    // olnController may be unset; the socket is closed in either case, after the controller has
    // been told to leave.
    if (olnController) olnController->LeaveRoom();
    SocketIOManager::Instance()->Close();
}

void ResultOnlineController::Describe(TypeBuilder<ResultOnlineController>& t) {
    using R = ResultOnlineController;
    t.Base<Component>();
    t.Fields<&R::lbStatusGame, &R::btnClose, &R::olnController>();
    t.Operations<&R::CloseResult, &R::OnReplay>();
}
REGISTER_COMPONENT(ResultOnlineController);
// FriendPoolInGame has its whole body in the header, so only its registration stands here.
REGISTER_COMPONENT(FriendPoolInGame);

}  // namespace battle
