/*
 * Fills a one-button box from a MessageBoxDataModel and runs its callbacks. OnSet keeps the data,
 * which both the button and the back key use later.
 */
#include "ui/navigation/MessageInviteFriends.h"

#include "engine/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/navigation/stack/SSSceneManager.h"

namespace navigation {

REGISTER_COMPONENT(MessageInviteFriends);

void MessageInviteFriends::Describe(TypeBuilder<MessageInviteFriends>& t) {
    using M = MessageInviteFriends;
    t.Base<SSController>();
    t.Fields<&M::lblTitle, &M::lblMessage, &M::lblYes>();
    t.Operation<&M::OnYesButtonClicked>();
}

void MessageInviteFriends::OnSet(const Value& data) {
    // Data of another kind gives an empty model: no title, no message, and the standard answer.
    messageData = data.Get<MessageBoxDataModel>().value_or(MessageBoxDataModel());
    lblTitle->SetText(messageData.title);
    lblTitle->Object()->SetActive(!messageData.title.empty());
    lblMessage->SetText(messageData.message);
    lblYes->SetText(messageData.messageYes.empty() ? Localization::Get("answer.ok") : messageData.messageYes);
}

void MessageInviteFriends::OnYesButtonClicked() {
    const Ref<SSSceneManager> stack = *SSSceneManager::m_Instance;
    if (stack && stack->M_IsBusy()) return;  // a second tap would close what lies below
    // A copy, because the first callback may close the box or open it with other data, and
    // OnYesButtonComplete must still be the one that belongs to this answer.
    const auto box = messageData;
    box.OnYesButtonClicked ? box.OnYesButtonClicked() : OnClose();
    box.OnYesButtonComplete();
}

void MessageInviteFriends::OnKeyBack() { messageData.keyBack ? messageData.keyBack() : OnYesButtonClicked(); }

}  // namespace navigation
