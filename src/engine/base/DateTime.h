// Days and times of day, and the spans between them, counted in ticks of 100 nanoseconds since year 1, as saved
// games and servers have them. What lies outside the years 1 to 9999 stays at their ends.
//
// A DateTime is a clock reading. Comparing and subtracting looks at the readings alone; where two may come from
// clocks of different zones, compare their ToUtc().
#pragma once
#include <compare>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct Span {
    int64_t ticks = 0;

    static constexpr int64_t PerMs = 10'000, PerSecond = 1000 * PerMs, PerMinute = 60 * PerSecond,
                             PerHour = 60 * PerMinute, PerDay = 24 * PerHour;

    static Span Days(double n);
    static Span Hours(double n);
    static Span Minutes(double n);
    static Span Seconds(double n);
    static Span Ms(double n);
    // "[-][d.]hh:mm[:ss[.fraction]]", or whole days.
    static std::optional<Span> Parse(std::string_view text);

    constexpr double TotalDays() const { return static_cast<double>(ticks) / PerDay; }
    constexpr double TotalHours() const { return static_cast<double>(ticks) / PerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(ticks) / PerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / PerSecond; }
    constexpr double TotalMs() const { return static_cast<double>(ticks) / PerMs; }

    // The parts of the text form: 1.02:03:04.005 has day 1, hour 2, and so on; all below 0 in a negative span.
    constexpr int Day() const { return static_cast<int>(ticks / PerDay); }
    constexpr int Hour() const { return static_cast<int>(ticks / PerHour % 24); }
    constexpr int Minute() const { return static_cast<int>(ticks / PerMinute % 60); }
    constexpr int Second() const { return static_cast<int>(ticks / PerSecond % 60); }
    constexpr int Millisecond() const { return static_cast<int>(ticks / PerMs % 1000); }

    auto operator<=>(const Span&) const = default;
};

Span operator+(Span a, Span b);
Span operator-(Span a, Span b);
constexpr Span operator-(Span a) { return {-a.ticks}; }
Span operator*(Span a, double factor);
// "1.02:03:04.0050000"; days and fraction are left out when they are 0.
std::string ToText(Span span);
// Patterns like "hh\:mm\:ss" or "d\:hh\:mm\:ss", where every sign that is no letter of the span has a "\" before it.
std::string ToText(Span span, std::string_view pattern);

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
std::string ToText(Weekday day);

class DateTime {
public:
    enum class Kind : uint8_t {
        None,  // a reading of no particular clock
        Utc,
        Local,   // of the device's zone
        Offset,  // with its own distance from UTC
    };

    // What becomes of "Z" or "+02:00" behind a text.
    enum class Zoned {
        ToLocal,     // converted to the device's zone
        KeepUtc,     // "Z" keeps the reading and marks it as UTC; others are converted to the device's zone
        KeepOffset,  // all keep the reading and their offset; a text without one gets the device's
    };

    DateTime() = default;  // 1 January of year 1: what "never" is stored as
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int ms = 0,
             Kind kind = Kind::None);
    static DateTime FromTicks(int64_t ticks, Kind kind = Kind::None);
    // Since 1970, in UTC.
    static DateTime FromUnixSeconds(double seconds);
    static DateTime FromUnixMs(int64_t ms);
    static DateTime WithOffset(DateTime reading, Span offset);

    static DateTime Now();  // local
    static DateTime UtcNow();
    static DateTime Today();  // local, at midnight
    static DateTime Latest();

    // ISO 8601, "6/2/2025 12:00:00 AM" (month first), "2025/6/2", "Mon, 02 Jun 2025 10:00:00 GMT" and the like.
    static std::optional<DateTime> Parse(std::string_view text, Zoned zoned = Zoned::ToLocal);

    int64_t Ticks() const { return ticks; }
    Kind GetKind() const { return kind; }
    int Year() const;
    int Month() const;  // 1..12
    int Day() const;    // 1..31
    int Hour() const;
    int Minute() const;
    int Second() const;
    int Millisecond() const;
    int DayOfYear() const;  // 1..366
    Weekday DayOfWeek() const;
    DateTime Date() const;  // at midnight
    Span TimeOfDay() const;

    // A day that the new month lacks becomes its last one.
    DateTime AddMonths(int months) const;
    DateTime AddYears(int years) const;
    DateTime AddDays(double days) const { return *this + Span::Days(days); }
    DateTime AddHours(double hours) const { return *this + Span::Hours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + Span::Minutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + Span::Seconds(seconds); }

    // The same moment on another clock. A reading of no particular clock counts as local, but for ToLocal as UTC.
    DateTime ToUtc() const;
    DateTime ToLocal() const;
    DateTime ToOffset(Span offset) const;
    // The same reading, said to be of another clock.
    DateTime As(Kind kind) const;

    // How far this reading's clock is ahead of UTC; that of the device's zone changes with summer time.
    Span UtcOffset() const;
    // Since 1970, of ToUtc().
    int64_t UnixMs() const;
    double UnixSeconds() const;

    friend DateTime operator+(DateTime date, Span span);
    friend DateTime operator-(DateTime date, Span span) { return date + -span; }
    friend Span operator-(DateTime a, DateTime b) { return {a.ticks - b.ticks}; }
    friend bool operator==(const DateTime& a, const DateTime& b) { return a.ticks == b.ticks; }
    friend auto operator<=>(const DateTime& a, const DateTime& b) { return a.ticks <=> b.ticks; }

private:
    int64_t ticks = 0;
    int16_t offset = 0;  // minutes
    Kind kind = Kind::None;
};

int DaysInMonth(int year, int month);

// "6/2/2025 12:00:00 AM"
std::string ToText(DateTime date);
// Patterns of the letters y M d H h m s f t z, as "yyyy-MM-dd HH:mm:ss.fff"; texts between quotes stand for
// themselves. One letter alone is a whole pattern: "o" ISO 8601 with all digits and the zone, "s" without them,
// "d" 6/2/2025, "D" Monday, June 2, 2025, "t" 12:00 AM, "T" 12:00:00 AM.
std::string ToText(DateTime date, std::string_view pattern);

// The clock on the wall and the zone it hangs in. Tests put their own in place; an empty one is the device's.
struct WallClock {
    std::function<DateTime()> utcNow;
    std::function<Span(DateTime utc)> offset;  // of the zone at a moment

    static void Use(WallClock clock);
    // An offset with the summer time of a zone such as "Europe/Berlin".
    static std::function<Span(DateTime utc)> Zone(const std::string& name);
};

}  // namespace engine
