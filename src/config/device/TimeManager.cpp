/*
 * Keeps local and UTC time as pairs of a starting time and the reading of Time::Real when it was
 * set; the getters add the real time gone by since. Whoever changes one half of a pair must renew
 * the other. The check of the connection is left to WebUtils.
 */
#include "config/device/TimeManager.h"

#include "app/kit/WebUtils.h"

namespace config {

void TimeManager::OnCreate() {
    // Read once, so that both times start from the same instant.
    const auto now = DateTime::UtcNow();
    utcGameTime = now;
    gameTime = now.ToLocal();
    timeSinceGotUserTime = timeSinceGotUserUtcTime = Time::Real();
}

void TimeManager::SetGameTime(DateTime time) {
    gameTime = time;
    // Without this, time already gone by would be added to the new one: set to 10:15:00 ten
    // seconds after creation, the clock would read 10:15:10.
    timeSinceGotUserTime = Time::Real();
}

void TimeManager::SetUtcGameTime(DateTime time) {
    utcGameTime = time;
    timeSinceGotUserUtcTime = Time::Real();
}

// From 3 March 10:15 it goes to midnight of 4 March and back one millisecond.
DateTime TimeManager::GetEndOfDay() const { return GameTime().Date().AddDays(1) - Span::Ms(1); }

void TimeManager::Describe(TypeBuilder<TimeManager>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(TimeManager);

void GetTimeServer::Describe(TypeBuilder<GetTimeServer>& t) {
    t.Fields<&GetTimeServer::result_code, &GetTimeServer::server_time>();
}

Routine PingInternetConnected::CheckInternetConnection(Callback<bool> result) {
    return app::WebUtils::CheckInternet(std::move(result));
}

void PingInternetConnected::Describe(TypeBuilder<PingInternetConnected>& t) { t.Base<Component>(); }
REGISTER_COMPONENT(PingInternetConnected);

}  // namespace config
