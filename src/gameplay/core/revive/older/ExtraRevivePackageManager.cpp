/*
 * Turns a tap into a request for a rewarded video, hands the reward to the host through
 * OnRewarded, and draws a count as a row of hearts. The listener for the reward lives as long as
 * the button is enabled, while the listeners for failures are set at a tap and dropped at the
 * first failure. The button and the hearts do not know each other; a host joins them through the
 * callback.
 */
#include "gameplay/core/revive/older/ExtraRevivePackageManager.h"

#include "ads/AdHelper.h"
#include "ads/front/AdsEvent.h"
#include "ads/front/AdsV2.h"
#include "analytics/IDFAHelper.h"
#include "config/ConfigManager.h"
#include "config/remote/GameConfigFirebase.h"
#include "engine/ui/Label.h"
#include "ui/navigation/visualstate/VisualState.h"

namespace gameplay {

using app::MessageBus;
using app::MessageBusType;
using Manager = ExtraRevivePackageManager;

bool IsVideoFailure(const ads::AdsEvent& event) {
    using enum ads::AdsEventType;
    return event.type == REWARD_ADS_LOAD_FAILED || event.type == REWARD_ADS_SHOW_FAILED ||
           event.type == REWARD_ADS_SHOW_NOTREADY;
}

// --- the button

void Manager::OnCreate() {
    _extraReviveCount->SetText(Format("+ {0}", config::ConfigManager::Instance()->configsFrb->FreeReviveCount()));
}

void Manager::OnEnable() {
    MessageBus::Subscribe(MessageBusType::RewardForExtraRevivePackage, {this, &Manager::OnReward});
}

void Manager::OnDisable() {
    MessageBus::Unsubscribe(MessageBusType::RewardForExtraRevivePackage, {this, &Manager::OnReward});
}

void Manager::OnClick() {
    // Drops what an earlier tap may have left, so that repeated taps do not pile up listeners.
    StopListening();
    // Listening begins before the video is asked for, so a failure that is told at once is not
    // missed.
    for (const auto type : VideoFailures) MessageBus::Subscribe(type, {this, &Manager::OnFailure});
    (*ads::AdsV2::eventHook).Add(this, &Manager::OnAdsEvent);
    const auto show = [] {
        ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::ExtraRevivePackage, "ActionPhrase", "action_phrase");
    };
    analytics::IDFAHelper::CheckAndShowPopupToViewRW({this, show}, "multi_revive");
}

void Manager::OnAdsEvent(const ads::AdsEvent& event) {
    // A failure can come as a message or as an ads event; whichever comes first ends both kinds of
    // listening.
    if (IsVideoFailure(event)) StopListening();
}

void Manager::StopListening() {
    for (const auto type : VideoFailures) MessageBus::Unsubscribe(type, {this, &Manager::OnFailure});
    (*ads::AdsV2::eventHook).Remove(this, &Manager::OnAdsEvent);
}

void Manager::Describe(TypeBuilder<Manager>& t) {
    t.Base<Component>();
    t.Field<&Manager::_extraReviveCount>();
    t.Operations<&Manager::OnClick>();
}
REGISTER_COMPONENT(ExtraRevivePackageManager);

// --- the hearts

bool ReviveHeart::IsActive() const { return _state->state() == 1; }
void ReviveHeart::SetActive(bool isFull) { _state->SetState(isFull ? 1 : 0); }

void ReviveHeart::Describe(TypeBuilder<ReviveHeart>& t) {
    t.Base<Component>();
    t.Field<&ReviveHeart::_state>();
}
REGISTER_COMPONENT(ReviveHeart);

void HeartGroup::SetMax(int value) {
    // The member is emptied before the old hearts are destroyed, so the list never holds one that
    // is on its way out.
    for (const auto& heart : std::exchange(_hearts, {})) Destroy(heart->Object());
    for (int i = 0; i < value; ++i) {
        const auto heart = _hearts.emplace_back(Instantiate(_heartTemplate, Object()));
        // This switches on the copied object, the next line fills the heart; the template itself
        // may therefore stand inactive.
        heart->Object()->SetActive(true);
        heart->SetActive(true);
    }
}

void HeartGroup::SetValue(int value) {
    int fromTheEnd = static_cast<int>(_hearts.size());
    // The counter runs down from the number of hearts: with 3 hearts and a value of 1 it reads 3,
    // 2, 1, and the last heart alone is full. Zero or less empties the row, and a value above the
    // size fills it.
    for (const auto& heart : _hearts) heart->SetActive(fromTheEnd-- <= value);
}

void HeartGroup::Describe(TypeBuilder<HeartGroup>& t) {
    t.Base<Component>();
    t.Field<&HeartGroup::_heartTemplate>();
}
REGISTER_COMPONENT(HeartGroup);

}  // namespace gameplay
