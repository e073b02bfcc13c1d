/*
 * Stands in for the platform's analytics and attribution by noting each call and answering with
 * local values.
 */
#include "ads/platform/AdReporting.h"

#include "engine/base/Format.h"
#include "engine/device/Device.h"

namespace ads {

std::shared_ptr<AdReporting> AdReporting::MakeStandIn() { return std::make_shared<AdReportingStandIn>(); }

Task<std::optional<std::string>> AdReportingStandIn::AppInstanceId() {
    Note("AppInstanceId");
    // Settled before the wait, so changing failing during the delay does not alter this answer.
    const auto answer = failing ? std::nullopt : std::optional("local-" + Device().id);
    co_await Delay();
    co_return answer;
}

void AdReportingStandIn::LogAdRevenue(const AdRevenue& revenue) {
    Note(Format("LogAdRevenue {0} {1} {2}", revenue.network, revenue.amount, revenue.currency));
}

}  // namespace ads
