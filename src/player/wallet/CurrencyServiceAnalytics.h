// Tells analytics of every change of the wallet, and builds the parameters for the events of its popups.
#pragma once
#include "analytics/AnalyticsHelper.h"
#include "player/wallet/CurrencyService.h"

namespace player {

class CurrencyServiceAnalytics : public Tracked {
public:
    using Parameters = analytics::AnalyticsHelper::Parameters;

    static constexpr const char* EVENT_CURRENCY_BALANCE_CHANGED = "currency_balance_changed";
    static constexpr const char* EVENT_CURRENCY_PU_IMPRESSION = "currency_pu_impression";
    static constexpr const char* EVENT_CURRENCY_PU_CLICK = "currency_pu_click";

    explicit CurrencyServiceAnalytics(const Ref<app::SignalBus>& signalBus);

    static Parameters GetBalanceChangeEventParams(const CurrencyBalanceChangedSignal& change);
    static Parameters GetPopupImpressionEventParams(const std::string& popupName);  // counts it
    static Parameters GetPopupClickEventParams(const std::string& popupName, const std::string& clickOption);

    static void Describe(TypeBuilder<CurrencyServiceAnalytics>& t);

private:
    void OnCurrencyBalanceChanged(const CurrencyBalanceChangedSignal& signal);
};

}  // namespace player
