/*
 * Puts the question, guards the second confirmation and passes one answer to the callback that
 * came with the data. Set has to come first, as it fills the cards and arms Answer.
 */
#include "social/account/ConflictChoice.h"

#include "app/MessageBus.h"
#include "engine/motion/ObjectTweens.h"

namespace social {

REGISTER_COMPONENT(ConflictChoice);

void ConflictChoice::Describe(TypeBuilder<ConflictChoice>& t) {
    using C = ConflictChoice;
    t.Base<Component>();
    t.Fields<&C::cloudCard, &C::localCard, &C::blur, &C::confirmNo>();
}

bool ConflictChoice::Set(const Value& data) {
    dataServer = data.Get<player::ConflictDataHandle>().value_or(player::ConflictDataHandle());
    // Without data there is nothing to answer, so the choice counts as complete and Answer
    // refuses.
    isComplete = !dataServer.data;
    if (isComplete) return false;
    blur->SetActive(false);
    HideConfirmation();
    cloudCard->ShowCloud(*dataServer.data);
    if (localCard) localCard->ShowLocal();
    app::MessageBus::Announce({app::MessageBusType::UserProfileClose});
    return true;
}

bool ConflictChoice::Answer(bool isUsingServer) {
    if (std::exchange(isComplete, true)) return false;
    if (!isUsingServer) StopAsking();
    dataServer.callbackResult(isUsingServer);
    return true;
}

void ConflictChoice::AskToConfirm() {
    blur->SetActive(true);
    confirmNo->SetActive(true);
    // A shrink still running from StopAsking would otherwise end by hiding the box that has just
    // been opened.
    tweenShow.Kill();
    tweenShow = ScaleTo(confirmNo, 1, 0.25f).From(0.6f).With(Ease::OutBack);
}

void ConflictChoice::StopAsking() {
    // IsAskingToConfirm looks at the blur, so it turns false at once, while the box is still
    // shrinking.
    blur->SetActive(false);
    tweenShow.Kill();
    tweenShow = ScaleTo(confirmNo, 0.05f, 0.12f).OnComplete(this, &ConflictChoice::HideConfirmation);
}

}  // namespace social
