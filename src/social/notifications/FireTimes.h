// When the copies of a notification are due, in their order; those in the past are among them.
#pragma once
#include "social/notifications/CorNotificationData.h"

namespace social {

// Definitions come from a server: whatever they say, there are no more times than this.
inline constexpr size_t MostFireTimes = 500;

// `now` is the device's local time. Each time is what the device's clock will read; a text that fits no rule gives
// none.
std::vector<DateTime> FireTimes(const CorNotificationData& definition, DateTime now);

}  // namespace social
