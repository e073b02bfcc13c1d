// Dates as they are stored: ticks of 100 ns since year 1, or seconds since 1970, and how far they lie from now. "Now"
// of the server's clock is that of the session.
#pragma once
#include "config/Room.h"
#include "engine/base/DateTime.h"

namespace config {

class TimeHelper {
public:
    static DateTime UnixTimeStampToDateTime(double unixTimeStamp) { return DateTime::FromUnixSeconds(unixTimeStamp); }
    static double DateTimeToUnixTimeStamp(DateTime dt);
    static DateTime ParseLongToDateTime(std::int64_t time) { return DateTime::FromTicks(time); }

    // Whole days since then, by the device's clock; 0 for a text that is no number.
    static int GetDifferenceDayBetweenTimestampsWithNow(std::int64_t longDay);
    static int GetDifferenceDayBetweenTimestampsWithNow(const std::string& oldstring);
    static Span GetDifferenceTimeSpanBetweenTimestampsWithNow(std::int64_t longDay);

    // What is left until some time after a date; negative once that has passed.
    static Span GetTimeSpanUTCInServer(std::int64_t date, double addMoreHours);
    static Span GetTimeSpanCountDownLocal(std::int64_t date, double addMoreMin);
    static bool IsClosingDate(std::int64_t date);  // whether it is still to come

    static DateTime ConvertStringToDate(std::string_view s, char c);  // year, month, day; else 1970
    static bool IsNextDay(DateTime prev, DateTime next);

    // Whatever waits for a saved date asks these two, or keeps to their rule. The device's clock may have been wrong as
    // it was saved: an end that lies further ahead than the thing can last is over, and so is a day that is still to
    // come. Otherwise one start with a wrong date would hold things up until that date.
    static bool Lasts(DateTime end, Span longest, DateTime now = DateTime::Now()) {
        return now < end && end - now <= longest;
    }
    static bool IsToday(DateTime saved, DateTime now = DateTime::Now()) { return saved.Date() == now.Date(); }
};

}  // namespace config
