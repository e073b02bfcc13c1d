/*
 * Fills the waiting panel's seats from the room's player list and runs a countdown beside them.
 * RefreshSyncUI brings the seats up to date and has to be called again after a change in the room,
 * while Count runs on its own from the moment the panel is enabled. Without a room the refresh
 * ends in a box that leads home.
 */
#include "battle/match/WaittingPanelControll.h"

#include "battle/client/RoomBoxes.h"
#include "battle/players/PlayerPictures.h"
#include "battle/players/SeatNames.h"
#include "engine/data/Localization.h"
#include "engine/ui/Label.h"

namespace battle {

void PlayerItemView::InitUI(const std::string& meSid, const Shared<ServerPlayerView>& player) {
    if (!player) return Object()->SetActive(false);
    playerName->SetText(InTwoLines(player->user_name));
    // Any status but WAIT counts as ready, so a player who is already running shows as ready too.
    ShowUIState(player->Status() != PLAYER_VIEW_STATUS::WAIT);
    pictures->Show(*player, player->sid == meSid);
}

void PlayerItemView::ShowUIState(bool isReady) {
    for (const auto& object : stateWait) object->SetActive(!isReady);
    for (const auto& object : stateReady) object->SetActive(isReady);
}

// The seconds live in waitTime, not in the routine, so a panel that is hidden and shown again goes
// on from where it stopped. At 0 the routine simply ends.
Routine WaittingPanelControll::Count() {
    timerTxt->SetText(waitTime);
    while (waitTime > 0) {
        co_await Seconds(1);
        timerTxt->SetText(--waitTime);
    }
}

void WaittingPanelControll::RefreshSyncUI() {
    // Comes before the room check, so the panel is switched on even when there is no room to show.
    Object()->SetActive(true);
    if (CheckRoomNull()) return;
    const auto room = Room();
    for (std::size_t i = 0; i < listPlayerOnline.size(); ++i) {
        const bool isTaken = i < room->list_player_view.size();
        if (isTaken) listPlayerOnline[i]->InitUI(Sid(), room->list_player_view[i]);
        listPlayerOnline[i]->Object()->SetActive(isTaken);
    }
}

// True means that the box has been opened and the caller must stop, as Room() is null.
bool WaittingPanelControll::CheckRoomNull() {
    if (Room()) return false;
    ShowBoxAndGoHome(Localization::Get("188"));
    return true;
}

void PlayerItemView::Describe(TypeBuilder<PlayerItemView>& t) {
    using P = PlayerItemView;
    t.Base<Component>();
    t.Fields<&P::stateWait, &P::stateReady, &P::pictures, &P::playerName>();
}
REGISTER_COMPONENT(PlayerItemView);

void WaittingPanelControll::Describe(TypeBuilder<WaittingPanelControll>& t) {
    t.Base<ClientHandler>();
    t.Fields<&WaittingPanelControll::listPlayerOnline, &WaittingPanelControll::timerTxt>();
}
REGISTER_COMPONENT(WaittingPanelControll);

}  // namespace battle
