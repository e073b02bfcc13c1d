/*
 * Listens on the bus for changed balances and turns each signal into one analytics event. The
 * builders for popup events are static and only return parameters, so whoever shows the popup
 * sends the event.
 */
#include "player/wallet/CurrencyServiceAnalytics.h"

#include "engine/base/Text.h"
#include "ui/navigation/SceneManager.h"

namespace player {

using analytics::AnalyticsHelper;

namespace {

// Reads the location at the moment of the call, so parameters should be built while the player is
// still in the place they describe.
std::string PresentLocation() { return Lower(Format("{0}", navigation::SceneManager::Instance()->sceneLocation)); }

}  // namespace

CurrencyServiceAnalytics::CurrencyServiceAnalytics(const Ref<app::SignalBus>& signalBus) {
    signalBus->Subscribe<CurrencyBalanceChangedSignal>({this, &CurrencyServiceAnalytics::OnCurrencyBalanceChanged});
}

void CurrencyServiceAnalytics::Describe(TypeBuilder<CurrencyServiceAnalytics>& t) {
    t.Constructor<Ref<app::SignalBus>>();
}

void CurrencyServiceAnalytics::OnCurrencyBalanceChanged(const CurrencyBalanceChangedSignal& signal) {
    AnalyticsHelper::LogNormalAnalyticMultipleKeyValue(EVENT_CURRENCY_BALANCE_CHANGED,
                                                       GetBalanceChangeEventParams(signal));
}

CurrencyServiceAnalytics::Parameters CurrencyServiceAnalytics::GetBalanceChangeEventParams(
    const CurrencyBalanceChangedSignal& change) {
    // A change of 0 is reported as "collect". The amount is sent without its sign, and the lowest
    // int is first raised by one, because std::abs cannot represent its positive: -2147483648
    // becomes 2147483647.
    return {{"type", change.ChangedAmount < 0 ? "spend" : "collect"},
            {"currency_type", Lower(Format("{0}", change.CurrencyType))},
            {"changed_amount", std::abs(std::max(change.ChangedAmount, -std::numeric_limits<int>::max()))},
            {"total_balance", change.FinalBalance},
            {"source", change.ModifyContext.ModifyReason},
            {"source_id", change.ModifyContext.ModifySourceId},
            {"location", PresentLocation()}};
}

CurrencyServiceAnalytics::Parameters CurrencyServiceAnalytics::GetPopupImpressionEventParams(
    const std::string& popupName) {
    // Building these parameters moves the stored count on, so call this once for each impression.
    // The event carries the count as it was read, before the increase.
    const int count = AnalyticsHelper::GetAccumulatedCount(EVENT_CURRENCY_PU_IMPRESSION, 1);
    AnalyticsHelper::SetAccummulatedCount(EVENT_CURRENCY_PU_IMPRESSION, count + 1);
    return {{"accumulated_count", count}, {"pu_name", popupName}, {"location", PresentLocation()}};
}

CurrencyServiceAnalytics::Parameters CurrencyServiceAnalytics::GetPopupClickEventParams(
    const std::string& popupName, const std::string& clickOption) {
    // Unlike an impression, a click neither reads nor changes the accumulated count.
    return {{"pu_name", popupName}, {"location", PresentLocation()}, {"option", clickOption}};
}

}  // namespace player
