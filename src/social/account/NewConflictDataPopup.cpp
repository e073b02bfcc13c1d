/*
 * Puts the choice between two copies of a profile to the player, and undoes the login if it is
 * left unanswered. OnSet hands the data to `choice` and keeps its verdict in isOpen, without which
 * no answer is taken. Both answers go through Choose, and every way out ends in OnClose.
 */
#include "social/account/NewConflictDataPopup.h"
#include "player/session/CloudConflict.h"

#include "analytics/AnalyticsHelper.h"
#include "app/MessageBus.h"
#include "player/profile/PlayerDataService.h"

namespace social {

REGISTER_COMPONENT(NewConflictDataPopup);

void NewConflictDataPopup::Describe(TypeBuilder<NewConflictDataPopup>& t) {
    using N = NewConflictDataPopup;
    t.Base<SVView>();
    t.Field<&N::choice>();
    t.Operations<&N::OnYesBtnTap, &N::OnNoBtnTap, &N::OnUsingLocaldata, &N::OnReturnConflictData, &N::CloseSync>();
}

void NewConflictDataPopup::OnSet(const Value& data) {
    SVView::OnSet(data);
    isOpen = choice->Set(data);
}

void NewConflictDataPopup::OnAfterShow() {
    SVView::OnAfterShow();
    if (!isOpen) OnClose();
}

void NewConflictDataPopup::Choose(bool isUsingServer) {
    if (!isOpen || !choice->Answer(isUsingServer)) return;
    analytics::AnalyticsHelper::LogDataSyncPopupShow(isUsingServer);
    CloseSync();
}

void NewConflictDataPopup::OnClose() {
    // Clearing isOpen first makes a second call, or data that OnSet refused, go straight to the
    // base view: no sign-out and no announcement.
    if (!std::exchange(isOpen, false)) return SVView::OnClose();
    if (!choice->IsComplete()) {
        player::PlayerDataService::Instance()->UnlinkFacebook();
        player::CloudConflict::SetOpen(false);
        app::MessageBus::Announce({app::MessageBusType::FacebookLoginFailed});
    }
    choice->HideConfirmation();
    SVView::OnClose();
    app::MessageBus::Announce({app::MessageBusType::OnConflictDataPopupClosed});
}

void NewConflictDataPopup::OnKeyBack() { choice->IsAskingToConfirm() ? OnReturnConflictData() : CloseSync(); }

}  // namespace social
