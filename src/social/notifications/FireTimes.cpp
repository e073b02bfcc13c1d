/*
 * Works out when a notification is due, from the kind of its definition. One-time texts are parsed
 * directly, while periods and weekdays both go through Walk, which steps from the start and keeps
 * the times that fit. FireTimes then turns the results into the device's clock. Limits on times,
 * steps and period keep the work bounded whatever the definition says.
 */
#include "social/notifications/FireTimes.h"

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace social {

namespace {

constexpr size_t TimesWithoutEnd = 20;
constexpr int MostSteps = 100'000;
constexpr double LongestDays = 4'000'000;  // beyond the last date that there is

std::vector<std::string> Pieces(std::string_view text, char separator) {
    // Empty pieces are dropped, so "1,,3" gives "1" and "3", and a text of separators alone gives
    // nothing.
    auto pieces = Split(text, separator);
    std::erase(pieces, "");
    return pieces;
}

// From start in equal steps up to, not with, the end; without one until there are enough.
std::vector<DateTime> Walk(DateTime start, Span step, DateTime end, int leastDaysBetween,
                           const std::function<bool(DateTime)>& isWanted) {
    const size_t most = end == DateTime() ? TimesWithoutEnd : MostFireTimes;
    // The end is brought to the start's offset, so that the loop compares readings of one clock.
    const auto last = end == DateTime() ? DateTime::Latest() : end.ToOffset(start.UtcOffset());
    std::vector<DateTime> times;
    auto time = start;
    // The limit on steps ends a walk that finds too little: steps of one second with 900 days
    // between copies would otherwise run on for millions of rounds.
    for (int steps = 0; steps < MostSteps && time < last && times.size() < most; ++steps, time = time + step)
        if (isWanted(time) && (times.empty() || (time - times.back()).TotalDays() >= leastDaysBetween))
            times.push_back(time);
    return times;
}

std::vector<DateTime> HandleOneTimeNotification(const CorNotificationData& definition) {
    // A single DateTime() means one copy without a set time, unlike an empty list, which means no
    // copy.
    if (definition.fireTimeStr.empty()) return {DateTime()};
    return {DateTime::Parse(definition.fireTimeStr, DateTime::Zoned::KeepOffset).value_or(definition.startTime())};
}

std::vector<DateTime> HandleRecurringNotification(const CorNotificationData& definition, DateTime start) {
    static const std::map<char, double> secondsOf = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}, {'w', 7 * 86400}};
    const auto& text = definition.fireTimeStr;
    const auto unit = text.empty() ? secondsOf.end() : secondsOf.find(text.back());
    if (unit == secondsOf.end()) return {};
    // The last character is the unit and the rest the count: "12h" gives 12 * 3600 = 43200
    // seconds. "d" has no count, and "0d" or "-1d" no positive one, so they give no times.
    const auto pieces = Pieces(text, unit->first);
    const int count = pieces.empty() ? 0 : ParseInt(pieces[0]).value_or(0);
    if (count <= 0) return {};
    // The product is a double and is capped before it becomes a Span, so a huge count cannot
    // overflow; it just leaves the start as the only time.
    const auto period = Span::Seconds(std::min(count * unit->second, LongestDays * 86400));
    return Walk(start, period, definition.endTime(), definition.limitPerNDays, [](DateTime) { return true; });
}

std::vector<DateTime> HandleWeekdayNotification(const CorNotificationData& definition, DateTime start) {
    const auto pieces = Pieces(definition.fireTimeStr, '/');
    if (pieces.size() < 2) return {};
    const auto weekdays = Pieces(pieces[0], ',');
    auto end = definition.endTime();
    if (end != DateTime()) {  // only then do the weeks count, and the end itself with them
        // "3/1" from Wednesday the 6th at ten has its limit on the 13th at ten. The added Span{1}
        // lets that time in, as Walk leaves out its end. Unreadable weeks count as 0 and leave
        // only the start's day; negative ones leave none.
        const auto limit = start.AddDays(std::clamp(7.0 * ParseInt(pieces[1]).value_or(0), -1.0, LongestDays));
        end = (end.ToUtc() < limit.ToUtc() ? end : limit) + Span{1};
    }
    return Walk(start, Span::Days(1), end, definition.limitPerNDays,
                [&](DateTime day) { return std::ranges::count(weekdays, ToText(int(day.DayOfWeek()))) > 0; });
}

}  // namespace

std::vector<DateTime> FireTimes(const CorNotificationData& definition, DateTime now) {
    using enum CorNotificationData::Type;
    const auto offset = now.UtcOffset();
    const auto start =
        definition.startTime() != DateTime() ? definition.startTime() : DateTime::WithOffset(now, offset);
    auto times = definition.Kind() == one_time    ? HandleOneTimeNotification(definition)
                 : definition.Kind() == recurring ? HandleRecurringNotification(definition, start)
                                                  : HandleWeekdayNotification(definition, start);
    // Here the sender's clock reading stays: 19:00+07:00 is due at 19:00 on the device. Otherwise
    // a device at +01:00 gets 13:00.
    if (definition.isRecipientTimeZone) return times;
    for (auto& time : times)
        if (time != DateTime() && time != DateTime::Latest()) time = time.ToOffset(offset);
    return times;
}

}  // namespace social
