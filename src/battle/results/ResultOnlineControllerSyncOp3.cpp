#include "battle/results/ResultOnlineControllerSyncOp3.h"

#include "battle/client/RoomBoxes.h"
#include "battle/match/OnlineHandleManager.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/navigation/SceneManager.h"

namespace battle {

void ResultOnlineControllerSyncOp3::Setup() {
    if (!Room() || std::exchange(isSetup, true)) return;
    roomType = Room()->RoomType();
    Object()->SetActive(true);
    lbStatusGame->SetText(Localization::Get("191"));
}

void ResultOnlineControllerSyncOp3::OnFinish(int meIndex) {
    Setup();
    isFinishRoom = true;
    position = meIndex + 1;
    Object()->SetActive(true);
    lbStatusGame->SetText(Localization::Get("192"));
}

void ResultOnlineControllerSyncOp3::CloseResult() {
    olnController->CloseConnection();
    if (roomType != ROOM_TYPE::NORMAL) return OpenHome();
    RunRoutine(DelayReconnectSocket(MutiplayerMode::CustomMatch));
}

Routine ResultOnlineControllerSyncOp3::DelayReconnectSocket(MutiplayerMode mode) {
    co_await Seconds(0.5);
    const auto scenes = navigation::SceneManager::Instance();
    if (mode == MutiplayerMode::QuickMatch) {
        scenes->OpenScene(navigation::Scenes::Lobby, ROOM_TYPE::RANK);
    } else {
        scenes->OpenScene(navigation::Scenes::RoomPlayer);
    }
}

void ResultOnlineControllerSyncOp3::Describe(TypeBuilder<ResultOnlineControllerSyncOp3>& t) {
    using R = ResultOnlineControllerSyncOp3;
    t.Base<ClientHandler>();
    t.Fields<&R::lbStatusGame, &R::btnClose, &R::olnController>();
    t.Operation<&R::CloseResult>();
}
REGISTER_COMPONENT(ResultOnlineControllerSyncOp3);

}  // namespace battle
