/*
 * Fills the popup from the player it is opened with. OnSet has to run before OnAfterShow: it notes
 * whether there was a player, and OnAfterShow closes the popup again if there was none.
 */
#include "battle/lobby/InfoPopUp.h"

#include "battle/players/PlayerPictures.h"
#include "engine/ui/Label.h"

namespace battle {

void InfoPopUp::OnSet(const Value& data) {
    const auto player = data.Get<Shared<ServerPlayerView>>();
    // Set on each call, so a popup used again does not keep the answer of its last opening.
    hasPlayer = bool(player);
    if (!player) return;
    lbName->SetText(player->user_name);
    lbLevel->SetText(player->level);
    lbWin->SetText(player->win);
    lbLose->SetText(player->lose);
    lbCrow->SetText(player->crown);
    pictures->ShowSocialPicture(*player);
}

void InfoPopUp::OnAfterShow() {
    SVView::OnAfterShow();
    if (!hasPlayer) OnClose();
}

void InfoPopUp::Describe(TypeBuilder<InfoPopUp>& t) {
    using I = InfoPopUp;
    t.Base<SVView>();
    t.Fields<&I::lbName, &I::lbLevel, &I::lbWin, &I::lbLose, &I::lbCrow, &I::pictures>();
}
REGISTER_COMPONENT(InfoPopUp);

}  // namespace battle
