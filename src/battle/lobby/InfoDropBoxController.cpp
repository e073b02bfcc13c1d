/*
 * Opens the menu of one seat and carries out its buttons for the player held by itemView.
 * ShowInfoDropBox first decides which buttons fit the viewer and the seat, then unfolds the sheet;
 * an action that goes through closes it again with ButtonCallBack. Muting is written to the local
 * player data, while kicks and reports are sent on. The seat's view keeps the "reported" mark, so
 * it outlasts the closing of the sheet.
 */
#include "battle/lobby/InfoDropBoxController.h"

#include "app/LogV2.h"
#include "battle/client/RoomBoxes.h"
#include "battle/lobby/MutilItemView.h"
#include "engine/data/Localization.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Label.h"
#include "player/profile/PlayerDataService.h"

namespace battle {

using app::LogV2;

void InfoDropBoxController::ShowInfoDropBox() {
    SetMaster(IsOwner());
    // A scaling still running from an earlier opening is stopped, so that two of them do not work
    // on the same sheet.
    KillTweens(tScale);
    tScale->SetActive(true);
    ScaleYTo(tScale, 1, 0.18f).From(0).With(Ease::OutBack).OnComplete(this, &InfoDropBoxController::OnFinishScale);
}

void InfoDropBoxController::OnFinishScale() { LogV2::Log("Finish"); }

void InfoDropBoxController::ButtonCallBack() {
    KillTweens(tScale);
    tScale->SetActive(false);
}

// On one's own seat the three buttons are hidden. On another's seat anyone gets mute, and report
// until it has been used; kick needs the viewer to be the host as well.
void InfoDropBoxController::SetMaster(bool isMaster) {
    const bool isOther = itemView->M_idPlayer() != Sid();
    btnKick->SetActive(isMaster && isOther);
    btnMute->SetActive(isOther);
    btnReport->SetActive(isOther && !itemView->reported);
    ChangeNameTextMute();
}

void InfoDropBoxController::ChangeNameTextMute() {
    textMute->SetText(Localization::Get(itemView->IsMuted() ? "UNMUTE" : "MUTE"));
}

void InfoDropBoxController::Info() {
    LogV2::Log("info");
    itemView->ShowMeInfo();
    ButtonCallBack();
}

void InfoDropBoxController::Kick() {
    // Asked again at the click, because the button's visibility was settled when the sheet was
    // opened.
    if (!IsOwner()) return;
    KickOut(itemView->M_idPlayer());
    LogV2::Log("kick");
    ButtonCallBack();
}

void InfoDropBoxController::ClickMuteUnMuteBtn() {
    SetMuted(!itemView->IsMuted());
    ButtonCallBack();
}

void InfoDropBoxController::SetMuted(bool on) {
    const auto other = itemView->itemPlayer;
    if (!other) return;
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    // A reference into the local data, so a list created on the next line is stored there and not
    // in a copy.
    auto& muted = profile->SyncLocalData()->muteUser;
    if (!muted) muted = MakeShared<player::MuteUser>();
    // Muting stores one key, the device id or, where that is empty, the user id. Unmuting passes
    // both, so the entry is found whichever of the two it was stored under.
    on ? muted->AddUserMute(other->device_id.empty() ? other->user_id : other->device_id)
       : muted->RemoveUserMute(other->user_id, other->device_id);
    profile->NeedSave();
    itemView->CheckShowMuteIcon();
}

void InfoDropBoxController::Report() {
    const auto other = itemView->itemPlayer;
    // Without a player or a room nothing is sent, and the sheet stays open.
    if (!other || !Room()) return;
    LogV2::Log("Report : " + other->user_id);
    // A guest's id is new with every login.
    ReportUser(other->user_id.starts_with("UserId_") ? other->device_id : other->user_id, Room()->unique_id,
               other->sid);
    // Reporting also mutes the player. The mark set next makes SetMaster hide the report button at
    // later openings.
    SetMuted(true);
    itemView->reported = true;
    btnReport->SetActive(false);
    ButtonCallBack();
    ShowPopupNotifyWhenReport();
}

void InfoDropBoxController::ShowPopupNotifyWhenReport() { ShowNotice("1082", "1083"); }

void InfoDropBoxController::Describe(TypeBuilder<InfoDropBoxController>& t) {
    using I = InfoDropBoxController;
    t.Base<ClientHandler>();
    t.Fields<&I::tScale, &I::btnKick, &I::btnMute, &I::btnReport, &I::textMute, &I::itemView>();
    t.Operations<&I::ShowInfoDropBox, &I::ButtonCallBack, &I::Info, &I::ClickMuteUnMuteBtn, &I::Report, &I::Kick>();
}
REGISTER_COMPONENT(InfoDropBoxController);

}  // namespace battle
