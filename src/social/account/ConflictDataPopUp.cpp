/*
 * Wraps a ConflictChoice in a popup scene: the buttons feed it answers, and an accepted one leads
 * to CloseSync. Data that the choice refuses closes the popup as well.
 */
#include "social/account/ConflictDataPopUp.h"

#include "app/Async.h"
#include "app/MessageBus.h"
#include "ui/navigation/SceneManager.h"

namespace social {

REGISTER_COMPONENT(ConflictDataPopUp);

void ConflictDataPopUp::Describe(TypeBuilder<ConflictDataPopUp>& t) {
    using C = ConflictDataPopUp;
    t.Base<SSController>();
    t.Field<&C::choice>();
    t.Operations<&C::OnYesBtnTap, &C::OnNoBtnTap, &C::OnUsingLocaldata, &C::OnReturnConflictData, &C::CloseSync>();
}

void ConflictDataPopUp::OnSet(const Value& data) {
    if (!choice->Set(data)) app::Async::Call({this, &ConflictDataPopUp::CloseSync});
}

void ConflictDataPopUp::Choose(bool isUsingServer) {
    // Only the answer that counted schedules the closing, so a second tap cannot queue another.
    if (choice->Answer(isUsingServer)) app::Async::Call({this, &ConflictDataPopUp::CloseSync}, 0.5f);
}

void ConflictDataPopUp::CloseSync() {
    // Choosing the cloud's copy leaves an open confirmation as it is, so it is put away here.
    choice->HideConfirmation();
    navigation::SceneManager::Instance()->ClosePopupWithName("ConflictDataPopUp");
    app::MessageBus::Announce({app::MessageBusType::OnConflictDataPopupClosed});
}

// Back only withdraws the confirmation; at the first question it does nothing.
void ConflictDataPopUp::OnKeyBack() {
    if (choice->IsAskingToConfirm()) OnReturnConflictData();
}

}  // namespace social
