/*
 * Offers coins for a rewarded video and logs what the player chose. OnSet readies the popup: it
 * clears the last answer, logs the impression and writes the configured amount. Both buttons, and
 * the back key by way of the close button, then pass through Answer, which lets one choice
 * through.
 */
#include "ui/home/wallet/GetMoreCoinsPopup.h"

#include "ads/AdHelper.h"
#include "analytics/IDFAHelper.h"
#include "app/registry/Singleton.h"
#include "config/flags/EventFlags.h"
#include "config/flags/FeatureConfig.h"
#include "engine/ui/Label.h"
#include "player/wallet/CurrencyServiceAnalytics.h"

namespace home {

using analytics::AnalyticsHelper;
using player::CurrencyServiceAnalytics;

REGISTER_COMPONENT(GetMoreCoinsPopup);

void GetMoreCoinsPopup::Describe(TypeBuilder<GetMoreCoinsPopup>& t) {
    t.Base<SVView>();
    t.Field<&GetMoreCoinsPopup::_receivedCoinAmountText>();
    t.Operations<&GetMoreCoinsPopup::OnGetCoinButtonClicked, &GetMoreCoinsPopup::OnCloseButtonClicked>();
}

void GetMoreCoinsPopup::OnSet(const Value& data) {
    SVView::OnSet(data);
    // Without this, a popup set again after an answer would ignore both buttons.
    isAnswered = false;
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        CurrencyServiceAnalytics::EVENT_CURRENCY_PU_IMPRESSION,
        CurrencyServiceAnalytics::GetPopupImpressionEventParams(POPUP_NAME));
    const auto coins = app::Singleton::FeatureConfig()->CurrencyConfig.Config().CoinConfig;
    _receivedCoinAmountText->SetText(Format("×{0:N0}", coins.GetMoreCoinsAmount));
}

bool GetMoreCoinsPopup::Answer(const std::string& option) {
    // Tests and marks in one step: the first call finds false and goes on, a later one finds true
    // and neither logs nor acts.
    if (std::exchange(isAnswered, true)) return false;
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(
        CurrencyServiceAnalytics::EVENT_CURRENCY_PU_CLICK,
        CurrencyServiceAnalytics::GetPopupClickEventParams(POPUP_NAME, option));
    return true;
}

void GetMoreCoinsPopup::OnGetCoinButtonClicked() {
    if (!Answer("claim")) return;
    // No coins are added here; the request only names the kind of reward, and the popup closes
    // without waiting for the outcome.
    analytics::IDFAHelper::CheckAndShowPopupToPlay(
        {this, [] { ads::AdHelper::ShowRewardedVideoAds(ads::TypeReward::GetMoreCoins, "GetMoreCoinsPopup", ""); }},
        REWARD_AD_PLACEMENT_ID);
    OnClose();
}

void GetMoreCoinsPopup::OnCloseButtonClicked() {
    if (Answer("close")) OnClose();
}

}  // namespace home
