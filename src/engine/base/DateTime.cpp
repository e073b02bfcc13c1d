/*
 * Counts dates in ticks of 100 nanoseconds from the start of year 1, and leaves the calendar to
 * std::chrono. Sums of spans stop at the ends of their range, sums of dates at the ends of the
 * years 1 to 9999. Zone offsets come from the replaceable clock or else from the device's zone
 * through ICU, and the clock is shared behind a lock. Reading a date goes through DateReader;
 * writing dates and spans goes through ByPattern, which cuts the pattern and asks its caller to
 * write each run of letters.
 */
#include "engine/base/DateTime.h"

#include <unicode/timezone.h>

#include <mutex>

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

// The days from the start of year 1 to the start of 1970, the zero of Unix time and of sys_days.
constexpr int64_t UnixStart = 719'162 * Span::PerDay;
// The last tick of the year 9999: the years 1 to 9999 have 3'652'059 days.
constexpr int64_t LastTick = 3'652'059 * Span::PerDay - 1;

constexpr std::string_view MonthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                           "July",    "August",   "September", "October", "November", "December"};
constexpr std::string_view DayNames[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

// Stops at the largest or smallest number instead of overflowing. Only two numbers of the same
// sign can overflow, so the sign of b tells which end was passed.
int64_t Sum(int64_t a, int64_t b) {
    int64_t sum;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b > 0 ? std::numeric_limits<int64_t>::max() : std::numeric_limits<int64_t>::min();
}

// Rounds to whole ticks: 1.5 seconds become 15'000'000. The largest int64_t has no exact double
// and would round up to 2^63, so the test is against that number, with "or equal".
Span FromUnits(double units, int64_t ticks) {
    const double exact = std::nearbyint(units * static_cast<double>(ticks));
    if (exact >= 0x1p63) return {std::numeric_limits<int64_t>::max()};
    return {ToLong(exact)};
}

// The time of day is cut off before the shift to 1970. Division rounds towards zero, so noon on
// the last day of 1969, half a day before the start, would otherwise count as the first day of
// 1970.
std::chrono::year_month_day Calendar(int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days((ticks - ticks % Span::PerDay - UnixStart) / Span::PerDay));
}

// The way back from Calendar. It takes a date that exists; callers clamp or check theirs first.
int64_t Midnight(int year, int month, int day) {
    const std::chrono::sys_days date = std::chrono::year(year) / month / day;
    return date.time_since_epoch().count() * Span::PerDay + UnixStart;
}

// The clock is read from every thread, by the log for one.
std::mutex clockLock;
// Made at first use, so it is there for code that runs before main too. Both callers hold
// clockLock while they touch it.
Static<WallClock>& Clock() {
    static Static<WallClock> clock;
    return clock;
}

// Hands out a copy so that the clock's functions run after the lock is released. One that asked
// for the time itself would otherwise wait for its own thread for good.
WallClock CurrentClock() {
    std::lock_guard guard(clockLock);
    return *Clock();
}

// The function holds the zone, which therefore lives as long as any copy of the function. ICU
// wants milliseconds since 1970; the false says they are UTC and not a local reading. It gives the
// standard offset and the summer addition apart, and their sum is what counts.
std::function<Span(DateTime)> ZoneFrom(std::shared_ptr<const icu::TimeZone> zone) {
    return [zone](DateTime utc) {
        int32_t raw = 0, summer = 0;
        UErrorCode error = U_ZERO_ERROR;
        zone->getOffset(static_cast<double>((utc.Ticks() - UnixStart) / Span::PerMs), false, raw, summer, error);
        return Span{(int64_t{raw} + summer) * Span::PerMs};
    };
}

// Needs a UTC moment. The device's zone is asked for once and kept, so a later change of the
// setting is not noticed while the program runs.
Span OffsetAt(DateTime utc) {
    static const auto device = ZoneFrom(std::shared_ptr<const icu::TimeZone>(icu::TimeZone::createDefault()));
    const WallClock clock = CurrentClock();
    return clock.offset ? clock.offset(utc) : device(utc);
}

// Of a local reading. Where summer time ends one hour comes twice, where it begins one is missing: both count as
// winter time.
Span OffsetOfLocal(DateTime local) {
    // The offsets a day earlier and a day later are the two candidates. One fits when taking it
    // off the reading leads to a moment at which it really applies.
    const Span before = OffsetAt(local - Span{Span::PerDay}), after = OffsetAt(local + Span{Span::PerDay});
    const bool asBefore = OffsetAt(local - before) == before, asAfter = OffsetAt(local - after) == after;
    if (asBefore != asAfter) return asBefore ? before : after;
    // Both fit or neither does. Where clocks jump from 2:00 at +1 to 3:00 at +2, a reading of 2:30
    // fits neither; on the way back it fits both. The smaller offset, +1, is taken each time.
    return std::min(before, after);
}

// Cuts a pattern into runs of one letter and texts that stand for themselves.
template <class WriteRun>
std::string ByPattern(std::string_view pattern, WriteRun writeRun) {
    std::string text;
    for (size_t at = 0; at < pattern.size();) {
        const char c = pattern[at];
        if (c == '\'' || c == '"') {
            // Without a closing quote the text runs to the end of the pattern.
            const size_t end = std::min(pattern.find(c, at + 1), pattern.size());
            text += pattern.substr(at + 1, end - at - 1);
            at = end + 1;
        } else if (c == '\\') {
            text += pattern.substr(at + 1, 1);
            at += 2;
        } else if (c == '%' && at + 1 < pattern.size()) {
            // Lets a single letter be used on its own: "%d" is the day, while "d" alone is taken
            // by ToText as the name of a whole date pattern.
            ++at;
        } else {
            const size_t end = std::min(pattern.find_first_not_of(c, at), pattern.size());
            // Letters and signs the writer does not know, such as a colon, are copied as they
            // stand.
            if (!writeRun(text, c, static_cast<int>(end - at))) text += pattern.substr(at, end - at);
            at = end;
        }
    }
    return text;
}

// Fills up with zeros on the left but never cuts: 5 with two digits gives "05", 2024 with two
// digits stays "2024".
void AppendNumber(std::string& text, int64_t number, int digits) {
    const std::string written = std::to_string(number);
    text.append(std::max(digits - static_cast<int>(written.size()), 0), '0');
    text += written;
}

// The first digits of a second's fraction; capital letters leave out zeros at the end, and then the point too.
void AppendFraction(std::string& text, int64_t ticks, char letter, int digits) {
    std::string fraction;
    // A tick is the seventh digit, so the fraction is written whole and then cut, not rounded.
    // 1'230'000 ticks give "1230000": "ff" leaves "12", "FFFF" leaves "123". More than seven
    // letters still write seven digits.
    AppendNumber(fraction, ticks % Span::PerSecond, 7);
    fraction.resize(std::min(digits, 7));
    if (letter == 'F') {
        while (!fraction.empty() && fraction.back() == '0') fraction.pop_back();
        if (fraction.empty() && text.ends_with('.')) text.pop_back();
    }
    text += fraction;
}

// One letter gives the bare hour, two pad it, three or more add the minutes: -210 minutes become
// -3, -03 or -03:30.
void AppendOffset(std::string& text, Span offset, int size) {
    const int minutes = static_cast<int>(std::abs(offset.ticks) / Span::PerMinute);
    text += offset.ticks < 0 ? '-' : '+';
    AppendNumber(text, minutes / 60, size == 1 ? 1 : 2);
    if (size < 3) return;
    text += ':';
    AppendNumber(text, minutes % 60, 2);
}

// The patterns behind single letters. "G" and unknown letters share the last one. The GMT and the
// Z under "r" and "u" are plain text; nothing here converts the time.
std::string_view WholePattern(char letter) {
    switch (letter) {
        case 'd':
            return "M/d/yyyy";
        case 'D':
            return "dddd, MMMM d, yyyy";
        case 'f':
            return "dddd, MMMM d, yyyy h:mm tt";
        case 'F':
            return "dddd, MMMM d, yyyy h:mm:ss tt";
        case 'g':
            return "M/d/yyyy h:mm tt";
        case 'm':
        case 'M':
            return "MMMM d";
        case 'o':
        case 'O':
            return "yyyy-MM-ddTHH:mm:ss.fffffffK";
        case 'r':
        case 'R':
            return "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
        case 's':
            return "yyyy-MM-ddTHH:mm:ss";
        case 't':
            return "h:mm tt";
        case 'T':
            return "h:mm:ss tt";
        case 'u':
            return "yyyy-MM-dd HH:mm:ssZ";
        case 'y':
        case 'Y':
            return "MMMM yyyy";
        default:
            return "M/d/yyyy h:mm:ss tt";
    }
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetter(char c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; }

// Reads dates as people and programs write them: numbers, names and signs in their usual orders.
class DateReader {
public:
    explicit DateReader(std::string_view text) : rest(text) {}

    bool Read() {
        while (!rest.empty()) {
            const char c = rest[0];
            // Each step takes at least one character or fails, so the loop ends. A minus is an
            // offset only after a time; before it, as in 2024-05-01, it merely separates.
            const bool ok = IsDigit(c)                       ? ReadNumber()
                            : IsLetter(c)                    ? ReadWord()
                            : (c == '+' || c == '-') && time ? ReadOffset()
                                                             : SkipSign();
            if (!ok) return false;
        }
        return Arrange();
    }

    // These hold a valid date only after Read has returned true.
    int year = 0, month = 0, day = 0;
    int64_t timeOfDay = 0;
    std::optional<Span> offset;
    // Tells Z, GMT and UTC apart from a written +00:00, which Parse treats differently under
    // KeepUtc.
    bool zulu = false;

private:
    // The digits are counted because they decide: they mark the year, and minutes must have
    // exactly two.
    struct Number {
        int value, digits;
    };

    Number Take() {
        Number number{0, 0};
        // From the ninth digit on the value stands still, so it cannot overflow. The count goes
        // on, and callers refuse numbers that long.
        for (; !rest.empty() && IsDigit(rest[0]); rest.remove_prefix(1), ++number.digits)
            if (number.digits < 8) number.value = number.value * 10 + (rest[0] - '0');
        return number;
    }

    bool Skip(char sign) {
        if (!rest.starts_with(sign)) return false;
        rest.remove_prefix(1);
        return true;
    }

    bool SkipSign() {
        if (std::string_view(" ,/-.\t").find(rest[0]) == std::string_view::npos) return false;
        rest.remove_prefix(1);
        return true;
    }

    bool ReadNumber() {
        const Number number = Take();
        // A number before a colon is the hour; a second time in the same text is refused.
        if (rest.starts_with(':')) return !time && ReadTime(number);
        if (numbers == 3 || number.digits > 4) return false;
        dates[numbers++] = number;
        return true;
    }

    bool ReadTime(Number hour) {
        time = true;
        rest.remove_prefix(1);
        const Number minute = Take();
        // One digit is claimed in advance so that a time without seconds passes the check below.
        Number second{0, 1};
        int64_t fraction = 0;
        if (Skip(':')) {
            second = Take();
            if (Skip('.')) {
                int64_t unit = Span::PerSecond;
                if (rest.empty() || !IsDigit(rest[0])) return false;
                // Each digit is worth a tenth of the one before: ".5" gives 5 times 1'000'000
                // ticks. After the seventh the unit is 0 and further digits add nothing.
                for (; !rest.empty() && IsDigit(rest[0]); rest.remove_prefix(1))
                    fraction += (rest[0] - '0') * (unit /= 10);
            }
        }
        if (hour.digits > 2 || minute.digits != 2 || second.digits > 2 || second.digits < 1) return false;
        if (hour.value > 23 || minute.value > 59 || second.value > 59) return false;
        timeOfDay =
            hour.value * Span::PerHour + minute.value * Span::PerMinute + second.value * Span::PerSecond + fraction;
        return true;
    }

    bool ReadOffset() {
        const bool behind = rest[0] == '-';
        rest.remove_prefix(1);
        // The two digits claimed for the minutes let a bare "+5" pass.
        Number hours = Take(), minutes{0, 2};
        // Hours and minutes without a colon: "+0530" is read as 530 and split into 5 and 30.
        if (hours.digits == 4) {
            minutes.value = hours.value % 100;
            hours = {hours.value / 100, 2};
        } else if (Skip(':')) {
            minutes = Take();
        }
        if (offset || hours.digits < 1 || hours.digits > 2 || minutes.digits != 2) return false;
        if (hours.value > 14 || minutes.value > 59) return false;
        const Span size{hours.value * Span::PerHour + minutes.value * Span::PerMinute};
        offset = behind ? -size : size;
        return true;
    }

    bool ReadWord() {
        size_t length = 0;
        while (length < rest.size() && IsLetter(rest[length])) ++length;
        const std::string word = Lower(rest.substr(0, length));
        rest.remove_prefix(length);
        // The T between date and time, accepted only once three numbers have been read.
        if (word == "t") return numbers == 3 && !time;
        if (word == "z" || word == "gmt" || word == "utc") {
            if (offset || !time) return false;
            offset = Span{};
            return zulu = true;
        }
        if (word == "am" || word == "pm") {
            const int hour = static_cast<int>(timeOfDay / Span::PerHour);
            if (!time || hour < 1 || hour > 12) return false;
            // Twelve counts as hour 0 of its half: 12:30 am becomes 0:30, 12:30 pm stays, 3 pm
            // becomes 15.
            timeOfDay += ((word == "pm" ? 12 : 0) - (hour == 12 ? 12 : 0)) * Span::PerHour;
            return true;
        }
        // Three letters are enough to tell the months apart; longer beginnings such as "Sept"
        // count too.
        if (length < 3) return false;
        for (int i = 0; i < 12; ++i) {
            if (!Lower(MonthNames[i]).starts_with(word)) continue;
            if (month) return false;
            month = i + 1;
            return true;
        }
        // A weekday is accepted and dropped; whether it fits the date is not checked.
        return std::ranges::any_of(DayNames, [&](std::string_view name) { return Lower(name).starts_with(word); });
    }

    // The year is the number of more than two digits, else the last one; the month comes before the day.
    bool Arrange() {
        // A month given by name takes the place of one number, so "May 5 2024" needs just two.
        if (numbers + (month ? 1 : 0) != 3) return false;
        int yearAt = numbers - 1;
        for (int i = 0; i < numbers; ++i)
            if (dates[i].digits > 2) yearAt = i;
        year = dates[yearAt].value;
        // 0 to 49 fall into the 2000s and 50 to 99 into the 1900s.
        if (dates[yearAt].digits <= 2) year += year < 50 ? 2000 : 1900;
        for (int i = 0; i < numbers; ++i) {
            if (i == yearAt) continue;
            if (dates[i].digits > 2) return false;
            (month ? day : month) = dates[i].value;
        }
        return year >= 1 && month >= 1 && month <= 12 && day >= 1 && day <= DaysInMonth(year, month);
    }

    std::string_view rest;
    Number dates[3]{};
    int numbers = 0;
    bool time = false;
};

}  // namespace

Span Span::Days(double n) { return FromUnits(n, PerDay); }
Span Span::Hours(double n) { return FromUnits(n, PerHour); }
Span Span::Minutes(double n) { return FromUnits(n, PerMinute); }
Span Span::Seconds(double n) { return FromUnits(n, PerSecond); }
Span Span::Ms(double n) { return FromUnits(n, PerMs); }

Span operator+(Span a, Span b) { return {Sum(a.ticks, b.ticks)}; }
Span operator-(Span a, Span b) { return a + -b; }
Span operator*(Span a, double factor) { return FromUnits(factor, a.ticks); }

// Takes days alone ("5"), hours and minutes, then optional seconds with up to seven decimals, and
// days before a point, as in "1.02:03:04". Each part must stay below its limit; 25 hours are
// refused rather than carried over.
std::optional<Span> Span::Parse(std::string_view text) {
    text = Trim(text);
    const bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    const size_t colon = text.find(':'), point = text.find('.');
    int64_t ticks = 0;
    const auto add = [&](std::string_view part, int64_t unit, int below) {
        // The first character must be a digit, which refuses a sign within the text, as in "1:-5".
        const auto value = !part.empty() && IsDigit(part[0]) ? ParseInt(part) : std::nullopt;
        if (!value || *value >= below) return false;
        ticks += *value * unit;
        return true;
    };

    // An int64_t holds a little more than this many days of ticks. Staying below it leaves room
    // for the clock part, so the sum cannot overflow.
    constexpr int MostDays = 10'675'199;
    std::string_view clock = text;
    if (colon == text.npos) {
        if (!add(text, PerDay, MostDays)) return std::nullopt;
        return Span{negative ? -ticks : ticks};
    }
    // Only a point before the first colon parts off days; a later one belongs to the seconds. A
    // missing point is npos, larger than any position.
    if (point < colon) {
        if (!add(text.substr(0, point), PerDay, MostDays)) return std::nullopt;
        clock.remove_prefix(point + 1);
    }
    const auto parts = Split(clock, ':');
    if (parts.size() > 3 || !add(parts[0], PerHour, 24) || !add(parts[1], PerMinute, 60)) return std::nullopt;
    if (parts.size() == 3) {
        const std::string_view last = parts[2];
        const size_t dot = last.find('.');
        if (!add(last.substr(0, dot), PerSecond, 60)) return std::nullopt;
        if (dot != last.npos) {
            std::string fraction(last.substr(dot + 1));
            if (fraction.empty() || fraction.size() > 7) return std::nullopt;
            // Filled up to seven digits the fraction is a number of ticks: "5" becomes 5'000'000.
            fraction.resize(7, '0');
            if (!add(fraction, 1, static_cast<int>(PerSecond))) return std::nullopt;
        }
    }
    return Span{negative ? -ticks : ticks};
}

std::string ToText(Span span) {
    // The sign is quoted into the pattern because the other ToText writes the size alone; a
    // caller's own pattern shows none.
    std::string pattern = span.ticks < 0 ? "'-'" : "";
    if (span.Day()) pattern += "d.";
    pattern += "hh:mm:ss";
    if (span.ticks % Span::PerSecond) pattern += ".fffffff";
    return ToText(span, pattern);
}

std::string ToText(Span span, std::string_view pattern) {
    if (pattern.empty() || pattern == "c") return ToText(span);
    // Negated as an unsigned number, since the smallest int64_t has no positive counterpart.
    const uint64_t size = span.ticks < 0 ? 0 - static_cast<uint64_t>(span.ticks) : span.ticks;
    return ByPattern(pattern, [size](std::string& text, char letter, int count) {
        switch (letter) {
            case 'd':
                AppendNumber(text, size / Span::PerDay, count);
                return true;
            case 'h':
                AppendNumber(text, size / Span::PerHour % 24, count);
                return true;
            case 'm':
                AppendNumber(text, size / Span::PerMinute % 60, count);
                return true;
            case 's':
                AppendNumber(text, size / Span::PerSecond % 60, count);
                return true;
            case 'f':
            case 'F':
                AppendFraction(text, size % Span::PerSecond, letter, count);
                return true;
            default:
                return false;
        }
    });
}

std::string ToText(Weekday day) { return std::string(DayNames[static_cast<int>(day) % 7]); }

int DaysInMonth(int year, int month) {
    const auto last = std::chrono::year(year) / std::chrono::month(Clamp(month, 1, 12)) / std::chrono::last;
    return static_cast<int>(static_cast<unsigned>(last.day()));
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int ms, Kind k) : kind(k) {
    year = Clamp(year, 1, 9999);
    month = Clamp(month, 1, 12);
    // Must follow the clamping of year and month, on which the length of the month depends: day 31
    // in April becomes 30.
    day = Clamp(day, 1, DaysInMonth(year, month));
    ticks = Midnight(year, month, day) + Clamp(hour, 0, 23) * Span::PerHour + Clamp(minute, 0, 59) * Span::PerMinute +
            Clamp(second, 0, 59) * Span::PerSecond + Clamp(ms, 0, 999) * Span::PerMs;
}

// Holds the ticks between the start of year 1 and the end of 9999, the range the calendar
// functions rely on.
DateTime DateTime::FromTicks(int64_t ticks, Kind kind) {
    DateTime date;
    date.ticks = Clamp(ticks, 0, LastTick);
    date.kind = kind;
    return date;
}

DateTime DateTime::FromUnixSeconds(double seconds) { return FromTicks(UnixStart, Kind::Utc) + Span::Seconds(seconds); }

DateTime DateTime::FromUnixMs(int64_t ms) {
    // Limits the milliseconds before they are multiplied, so neither product nor sum can overflow;
    // FromTicks then clamps the date itself.
    constexpr int64_t most = LastTick / Span::PerMs;
    return FromTicks(UnixStart + Clamp(ms, -most, most) * Span::PerMs, Kind::Utc);
}

// The reading stays as it is and only gains an offset, kept in whole minutes within 14 hours
// either way. To show the same moment elsewhere, use ToOffset.
DateTime DateTime::WithOffset(DateTime reading, Span offset) {
    reading.kind = Kind::Offset;
    reading.offset = static_cast<int16_t>(Clamp<int64_t>(offset.ticks / Span::PerMinute, -14 * 60, 14 * 60));
    return reading;
}

DateTime DateTime::Now() { return UtcNow().ToLocal(); }

DateTime DateTime::UtcNow() {
    // A replaced clock goes first, and its answer counts as UTC whatever kind it carries.
    if (const WallClock clock = CurrentClock(); clock.utcNow) return clock.utcNow().As(Kind::Utc);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return FromTicks(UnixStart + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100, Kind::Utc);
}

DateTime DateTime::Today() { return Now().Date(); }
DateTime DateTime::Latest() { return FromTicks(LastTick); }

std::optional<DateTime> DateTime::Parse(std::string_view text, Zoned zoned) {
    DateReader reader(Trim(text));
    if (!reader.Read()) return std::nullopt;
    const DateTime reading = FromTicks(Midnight(reader.year, reader.month, reader.day) + reader.timeOfDay);
    // Without an offset in the text, the one that the zone has at that reading is used.
    if (zoned == Zoned::KeepOffset) return WithOffset(reading, reader.offset ? *reader.offset : OffsetOfLocal(reading));
    if (!reader.offset) return reading;
    if (zoned == Zoned::KeepUtc && reader.zulu) return reading.As(Kind::Utc);
    // 12:00+02:00 is 10:00 UTC, and so 11:00 where local time is at +1.
    return WithOffset(reading, *reader.offset).ToLocal();
}

int DateTime::Year() const { return static_cast<int>(Calendar(ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(ticks).day())); }
int DateTime::Hour() const { return TimeOfDay().Hour(); }
int DateTime::Minute() const { return TimeOfDay().Minute(); }
int DateTime::Second() const { return TimeOfDay().Second(); }
int DateTime::Millisecond() const { return TimeOfDay().Millisecond(); }
int DateTime::DayOfYear() const { return static_cast<int>((ticks - Midnight(Year(), 1, 1)) / Span::PerDay) + 1; }
// The first day of year 1 was a Monday; adding one makes Sunday 0, as in DayNames.
Weekday DateTime::DayOfWeek() const { return static_cast<Weekday>((ticks / Span::PerDay + 1) % 7); }
DateTime DateTime::Date() const { return *this - TimeOfDay(); }
Span DateTime::TimeOfDay() const { return {ticks % Span::PerDay}; }

DateTime DateTime::AddMonths(int months) const {
    const auto date = Calendar(ticks);
    // Months counted from year 0, so 12 is January of year 1 and 120'000 would be year 10000.
    // December 2023 plus two gives 24'289, which is 2024 with remainder 1: February.
    const int64_t count =
        int64_t{static_cast<int>(date.year())} * 12 + static_cast<unsigned>(date.month()) - 1 + months;
    // The huge step is clamped by operator+ and lands on the first or last tick.
    if (count < 12 || count >= 120'000) return *this + Span{months < 0 ? -LastTick : LastTick};
    const int year = static_cast<int>(count / 12), month = static_cast<int>(count % 12) + 1;
    DateTime result = *this;
    // A day the new month lacks becomes its last: 31 January plus one month is 28 or 29 February.
    result.ticks = Midnight(year, month, std::min(Day(), DaysInMonth(year, month))) + ticks % Span::PerDay;
    return result;
}

// Clamped first so that the product fits an int; 10'000 years lead past either end anyway.
DateTime DateTime::AddYears(int years) const { return AddMonths(Clamp(years, -10'000, 10'000) * 12); }

DateTime operator+(DateTime date, Span span) {
    date.ticks = Clamp(Sum(date.ticks, span.ticks), 0, LastTick);
    return date;
}

// A date of kind None counts as local here, and so in ToUtc as well.
Span DateTime::UtcOffset() const {
    if (kind == Kind::Utc) return {};
    return kind == Kind::Offset ? Span{offset * Span::PerMinute} : OffsetOfLocal(*this);
}

DateTime DateTime::ToUtc() const { return (*this - UtcOffset()).As(Kind::Utc); }

DateTime DateTime::ToLocal() const {
    if (kind == Kind::Local) return *this;
    // Here, unlike in UtcOffset, a date of kind None is taken for UTC.
    const DateTime utc = kind == Kind::None ? *this : ToUtc();
    return (utc + OffsetAt(utc)).As(Kind::Local);
}

// Keeps the moment and moves the reading by the wanted offset.
DateTime DateTime::ToOffset(Span wanted) const { return WithOffset(ToUtc() + wanted, wanted); }

DateTime DateTime::As(Kind wanted) const {
    DateTime result = *this;
    result.kind = wanted;
    return result;
}

int64_t DateTime::UnixMs() const { return (ToUtc().ticks - UnixStart) / Span::PerMs; }
double DateTime::UnixSeconds() const { return Span{ToUtc().ticks - UnixStart}.TotalSeconds(); }

std::string ToText(DateTime date) {
    return ToText(date, date.GetKind() == DateTime::Kind::Offset ? "M/d/yyyy h:mm:ss tt zzz" : "G");
}

std::string ToText(DateTime date, std::string_view pattern) {
    if (pattern.empty()) return ToText(date);
    if (pattern.size() == 1) pattern = WholePattern(pattern[0]);
    return ByPattern(pattern, [date](std::string& text, char letter, int count) {
        switch (letter) {
            case 'y':
                // Up to two letters write the year within its century, 2005 as "05"; more write it
                // whole.
                AppendNumber(text, count > 2 ? date.Year() : date.Year() % 100, count);
                return true;
            case 'M':
                if (count < 3)
                    AppendNumber(text, date.Month(), count);
                else
                    text += MonthNames[date.Month() - 1].substr(0, count == 3 ? 3 : std::string_view::npos);
                return true;
            case 'd':
                if (count < 3)
                    AppendNumber(text, date.Day(), count);
                else
                    text += ToText(date.DayOfWeek()).substr(0, count == 3 ? 3 : std::string::npos);
                return true;
            case 'H':
                AppendNumber(text, date.Hour(), count);
                return true;
            case 'h':
                // Hours on a twelve-hour clock: 0 gives 12, and 13 gives 24 % 12 + 1, which is 1.
                AppendNumber(text, (date.Hour() + 11) % 12 + 1, count);
                return true;
            case 'm':
                AppendNumber(text, date.Minute(), count);
                return true;
            case 's':
                AppendNumber(text, date.Second(), count);
                return true;
            case 'f':
            case 'F':
                AppendFraction(text, date.Ticks(), letter, count);
                return true;
            case 't':
                text += std::string_view(date.Hour() < 12 ? "AM" : "PM").substr(0, count);
                return true;
            case 'z':
                AppendOffset(text, date.UtcOffset(), count);
                return true;
            case 'K':
                // UTC writes a Z, kind None nothing, and the others their offset with minutes.
                if (date.GetKind() == DateTime::Kind::Utc)
                    text += 'Z';
                else if (date.GetKind() != DateTime::Kind::None)
                    AppendOffset(text, date.UtcOffset(), 3);
                return true;
            default:
                return false;
        }
    });
}

// A clock whose functions are empty brings back the system's time and the device's zone.
void WallClock::Use(WallClock clock) {
    std::lock_guard guard(clockLock);
    Clock() = std::move(clock);
}

// For a name it does not know ICU gives a zone without offset, not null.
std::function<Span(DateTime utc)> WallClock::Zone(const std::string& name) {
    return ZoneFrom(std::shared_ptr<const icu::TimeZone>(icu::TimeZone::createTimeZone(name.c_str())));
}

}  // namespace engine
