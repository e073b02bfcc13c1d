/*
 * Plays the opening of a gift and then hands over to the reward popup. The data given to the popup
 * is kept, a delayed call starts the animation, and a component beside the animator watches its
 * progress and announces the end over the message bus. That message brings up the rewards and
 * closes the gift.
 */
#include "ui/home/quests/OpenMissionGiftBox.h"

#include "app/Async.h"
#include "app/MessageBus.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/viewstack/SV_Root.h"

namespace home {

using app::MessageBus;
using app::MessageBusType;

REGISTER_COMPONENT(OpenMissionGiftBox);
REGISTER_COMPONENT(RewardBoxAnimatorState);

void OpenMissionGiftBox::Describe(TypeBuilder<OpenMissionGiftBox>& t) {
    t.Base<SVView>();
    t.Field<&OpenMissionGiftBox::animator>();
}

void OpenMissionGiftBox::OnSet(const Value& newData) {
    SVView::OnSet(newData);
    data = newData;
    app::Async::Call({this, &OpenMissionGiftBox::OpenGiftBox}, 1);
}

void OpenMissionGiftBox::OnEnable() {
    SVView::OnEnable();
    MessageBus::Subscribe(MessageBusType::RewardBoxAnimFinished, {this, &OpenMissionGiftBox::FinishOpen});
}

void OpenMissionGiftBox::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::RewardBoxAnimFinished, {this, &OpenMissionGiftBox::FinishOpen});
}

void OpenMissionGiftBox::OpenGiftBox() {
    animator->SetTrigger("open");
    songs::AudioEffectManager::Instance()->PlayOpenBoxEffect();
}

void OpenMissionGiftBox::FinishOpen(const app::Message&) {
    // The rewards are asked for before this popup closes, with the same data it was given.
    navigation::SV_Root::Instance()->LoadPopup(navigation::PopupID::TournamentRewardPopup, data, true, 0);
    OnClose();
}

void RewardBoxAnimatorState::OnLateFrame() {
    const auto animator = GetComponent<Animator>();
    // The flag is exchanged last, so it is set only when the first two conditions hold. It is
    // never reset, so one instance announces once, at 80 percent of the "Open" state or later.
    if (animator->IsIn("Open") && animator->NormalizedTime() >= 0.8f && !std::exchange(isCalled, true))
        MessageBus::Announce({MessageBusType::RewardBoxAnimFinished});
}

}  // namespace home
