/*
 * Records analytics calls in memory instead of sending them, so that they can be read back.
 */
#include "engine/device/Analytics.h"

namespace engine {

std::shared_ptr<Analytics> Analytics::MakeStandIn() { return std::make_shared<AnalyticsStandIn>(); }

Task<bool> AnalyticsStandIn::CheckAvailable() {
    Note("CheckAvailable");
    co_await Delay();
    co_return !failing;
}

void AnalyticsStandIn::LogEvent(AnalyticsEvent event) {
    constexpr size_t most = 10'000;
    // Bounds the list: at 10,000 events the oldest 5,000 go at once, and the newest stay in order.
    if (events.size() >= most) events.erase(events.begin(), events.begin() + most / 2);
    Note("LogEvent " + event.name);
    events.push_back(std::move(event));
}

void AnalyticsStandIn::SetUserProperty(const std::string& name, const std::string& value) {
    Note("SetUserProperty " + name + " " + value);
    userProperties.Set(name, value);
}

}  // namespace engine
