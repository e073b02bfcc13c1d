/*
 * Turns stored dates into DateTime and back, and measures how far they lie from now. "Now" is the
 * device's clock in some methods and the session's local or UTC time in others, so a date must be
 * passed to a method that goes by the clock it was saved with. Text that can't be read gives a
 * fixed result, not an error.
 */
#include "config/device/TimeHelper.h"

#include <charconv>

#include "engine/base/Text.h"
#include "player/session/GlobalService.h"

namespace config {

namespace {

// The whole text must be a number: "", "12x", " 5" and numbers too large for 64 bits all give
// nothing.
std::optional<std::int64_t> Number(std::string_view text) {
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

DateTime UtcNow() { return player::GlobalService::Instance()->GetCurrentUTCTime(); }

}  // namespace

double TimeHelper::DateTimeToUnixTimeStamp(DateTime dt) { return (dt - DateTime(1970, 1, 1)).TotalSeconds(); }

int TimeHelper::GetDifferenceDayBetweenTimestampsWithNow(std::int64_t longDay) {
    // The cast cuts towards zero: 2.5 days ago gives 2, and a date 1.5 days ahead gives -1.
    return static_cast<int>((DateTime::Now() - DateTime::FromTicks(longDay)).TotalDays());
}

int TimeHelper::GetDifferenceDayBetweenTimestampsWithNow(const std::string& oldstring) {
    const auto day = Number(oldstring);
    return day ? GetDifferenceDayBetweenTimestampsWithNow(*day) : 0;
}

Span TimeHelper::GetDifferenceTimeSpanBetweenTimestampsWithNow(std::int64_t longDay) {
    const auto span = player::GlobalService::Instance()->GetCurrentTime() - DateTime::FromTicks(longDay);
    // The sign is dropped, so four hours ago and four hours ahead both give four hours.
    return span.ticks < 0 ? -span : span;
}

Span TimeHelper::GetTimeSpanUTCInServer(std::int64_t date, double addMoreHours) {
    // A date three hours ago with two hours added gives minus one hour.
    return DateTime::FromTicks(date).AddHours(addMoreHours) - UtcNow();
}

Span TimeHelper::GetTimeSpanCountDownLocal(std::int64_t date, double addMoreMin) {
    return DateTime::FromTicks(date).AddMinutes(addMoreMin) - DateTime::Now();
}

// The very moment of the date still counts as to come.
bool TimeHelper::IsClosingDate(std::int64_t date) { return date >= UtcNow().Ticks(); }

DateTime TimeHelper::ConvertStringToDate(std::string_view s, char c) {
    const auto parts = Split(s, c);
    const DateTime none(1970, 1, 1);
    // Parts after the third are ignored.
    if (parts.size() < 3) return none;
    const auto year = Number(parts[0]), month = Number(parts[1]), day = Number(parts[2]);
    // The order matters: year and month are checked before they are cast and given to DaysInMonth,
    // so a month of 13 never gets there. "2024-2-29" passes, "2025-2-29" doesn't.
    const bool isDate = year && month && day && *year >= 1 && *year <= 9999 && *month >= 1 && *month <= 12 &&
                        *day >= 1 && *day <= DaysInMonth(static_cast<int>(*year), static_cast<int>(*month));
    if (!isDate) return none;
    return DateTime(static_cast<int>(*year), static_cast<int>(*month), static_cast<int>(*day));
}

// Compares calendar days, not 24 hours: from 23:59 to 0:01 is a next day, and so is any later
// date.
bool TimeHelper::IsNextDay(DateTime prev, DateTime next) { return next.Date() > prev.Date(); }

}  // namespace config
