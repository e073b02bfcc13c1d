/*
 * Keeps a currency label in step with what the player owns. The base class subscribes, rolls and
 * writes, while the subclasses supply the label, icon, delay, messages and balance through
 * GetParts and Owned. On enable the balance is written at once; later a currency message rolls
 * between the amounts it carries, and UserDataChanged rolls from CurrentValue to the balance.
 */
#include "ui/home/bars/CurrencyTopbar.h"

#include "ads/ShopItemType.h"
#include "analytics/AnalyticsHelper.h"
#include "app/MessagePayloads.h"
#include "engine/base/Format.h"
#include "player/profile/PlayerDataService.h"
#include "songs/audio/AudioEffectManager.h"
#include "ui/navigation/SceneManager.h"
#include "ui/songs/discovery/SearchLayout.h"

namespace home {

using analytics::AnalyticsHelper;
using app::Message;
using app::MessageBus;
using app::MessageBusType;
using navigation::SceneManager;
using player::PlayerDataService;
using songs::AudioEffectManager;

REGISTER_COMPONENT(CoinTopbar);

void CoinTopbar::Describe(TypeBuilder<CoinTopbar>& t) {
    using C = CoinTopbar;
    t.Base<CurrencyTopbar>();
    t.Fields<&C::lbCoin, &C::coinAnm>();
    t.Operation<&C::OnClickCoinIcon>();
}

REGISTER_COMPONENT(DiamondTopbar);

void DiamondTopbar::Describe(TypeBuilder<DiamondTopbar>& t) {
    using D = DiamondTopbar;
    t.Base<CurrencyTopbar>();
    t.Fields<&D::lbDiamond, &D::diamondAnm>();
    t.Operation<&D::OnClickDiamondIcon>();
}

namespace {

void OpenShopAt(ads::ShopItemType section) {
    songcards::SearchLayout::LogSongSearch(analytics::SearchFinishAction::close_search_bar_or_navigate_away);
    SceneManager::Instance()->OpenPopup(navigation::Scenes::ShopPopup, section);
    AnalyticsHelper::LogOpenShopPopup("home");
}

void Write(const Ref<Label>& label, double amount) { label->SetText(Format("{0:N0}", amount)); }

}  // namespace

// Built anew for subscribing and for unsubscribing, so GetParts must name the same messages each
// time, or one would stay subscribed.
MessageBus::Listeners CurrencyTopbar::Listeners() {
    MessageBus::Listeners all = {{MessageBusType::UserDataChanged, {this, &CurrencyTopbar::OnUserDataChanged}}};
    for (const auto change : GetParts().changes) all.push_back({change, {this, &CurrencyTopbar::OnChanged}});
    return all;
}

// It has heard nothing while it was hidden.
void CurrencyTopbar::OnEnable() {
    MessageBus::Subscribe(Listeners());
    // A roll left from before would go on to write its old amounts over the balance.
    roll.Kill();
    CurrentValue = Owned();
    Write(GetParts().label, CurrentValue);
}

void CurrencyTopbar::OnDisable() { MessageBus::Unsubscribe(Listeners()); }

void CurrencyTopbar::OnChanged(const Message& message) {
    if (const auto change = message.data.Get<app::ChangedData>()) Roll(change->OldData, change->NewData);
}

void CurrencyTopbar::Roll(int from, int to) {
    // After a roll from 100 to 150 CurrentValue is 150, so a UserDataChanged that finds 150 owned
    // ends here, without a second sound or roll.
    if (from == to) return;
    const auto parts = GetParts();
    if (parts.icon) parts.icon->Play();
    // Both currencies share this sound.
    AudioEffectManager::Instance()->PlayRubyEffect();
    // Set to the target at once and not when the roll ends, so that the next change is measured
    // from there.
    CurrentValue = to;
    roll.Kill();
    // The lambda keeps its own handle to the label, as parts is gone when the tween runs.
    roll = TweenValue(this, from, to, 1, [label = parts.label](double value) { Write(label, value); });
    roll.Delay(parts.delay);
}

int CoinTopbar::Owned() const { return PlayerDataService::Instance()->GetCoin(); }

void CoinTopbar::OnClickCoinIcon() { OpenShopAt(ads::ShopItemType::Coin); }

CurrencyTopbar::Parts DiamondTopbar::GetParts() const {
    return {
        lbDiamond, diamondAnm, 0.5f, {MessageBusType::DiamondChanged, MessageBusType::DiamondChangedDelayForMenuShow}};
}

// What the bar calls diamonds, the profile calls rubies.
int DiamondTopbar::Owned() const { return PlayerDataService::Instance()->GetRuby(); }

void DiamondTopbar::OnClickDiamondIcon() { OpenShopAt(ads::ShopItemType::Diamond); }

}  // namespace home
