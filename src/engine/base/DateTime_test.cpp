/*
 * Checks reading, writing and arithmetic of DateTime and Span against fixed texts and values. The
 * Dates fixture stops the clock shortly before Berlin changes to summer time, so local results do
 * not hang on the machine's zone. DateTimes are compared by their ticks alone; where kind or
 * offset matters, a test looks at the "o" text or converts to UTC. The Span test needs no clock
 * and goes without the fixture.
 */
#include "engine/base/DateTime.h"

#include "engine/base/Format.h"

namespace engine {
namespace {

using Kind = DateTime::Kind;

class Dates : public testing::Test {
protected:
    Dates() {
        // In Berlin this is 00:30 on 30 March, still UTC+1; an hour and a half later the clocks
        // jump from 2:00 to 3:00.
        WallClock::Use({[] { return DateTime(2025, 3, 29, 23, 30); }, WallClock::Zone("Europe/Berlin")});
    }
    // The clock is shared by the whole program, so the device's is put back for the tests that
    // follow.
    ~Dates() override { WallClock::Use({}); }
};

TEST_F(Dates, SavedTextsAndTicks) {
    const DateTime date(2025, 6, 2);
    // 739403 days since year 1, times 864,000,000,000 ticks a day.
    EXPECT_EQ(date.Ticks(), 638844192000000000);
    EXPECT_EQ(ToText(date), "6/2/2025 12:00:00 AM");
    EXPECT_EQ(DateTime::Parse(ToText(date)), date);
    EXPECT_EQ(ToText(DateTime()), "1/1/0001 12:00:00 AM");
    EXPECT_EQ(date.DayOfWeek(), Weekday::Monday);
    EXPECT_EQ(DateTime(2024, 12, 31).DayOfYear(), 366);
    EXPECT_EQ(DateTime::FromUnixMs(1999).UnixMs(), 1999);
    EXPECT_EQ(DateTime::FromUnixSeconds(-0.5).Ticks(), DateTime(1969, 12, 31, 23, 59, 59, 500).Ticks());
}

TEST_F(Dates, Patterns) {
    // Local in June, so zz and K write Berlin's +02. T and Z are no pattern letters and stand for
    // themselves; F drops zeros at the end, .0600000 becoming .06; "%d" is the day alone, where
    // "d" would be the whole date. An open quote or a last backslash writes nothing.
    const DateTime date = DateTime(2025, 6, 2, 15, 4, 5, 60, Kind::Local);
    const struct {
        const char *pattern, *text;
    } cases[] = {
        {"yyyyMMddTHHmmssZ", "20250602T150405Z"},
        {"yyyy'-'MM'-'dd'T'HH':'mm':'ss'.'fff'Z'", "2025-06-02T15:04:05.060Z"},
        {"yyyy/MM/dd", "2025/06/02"},
        {"dd/MM/yy hh:mm", "02/06/25 03:04"},
        {"dd/MM/yyyy HH:mm zz", "02/06/2025 15:04 +02"},
        {"ddd d MMM, h tt", "Mon 2 Jun, 3 PM"},
        {"yyyy-MM-ddTHH:mm:ss.FFFFFFFK", "2025-06-02T15:04:05.06+02:00"},
        {"o", "2025-06-02T15:04:05.0600000+02:00"},
        {"D", "Monday, June 2, 2025"},
        {"%d", "2"},
        {"yyyy'", "2025"},
        {"yyyy\\", "2025"},
    };
    for (const auto& c : cases) EXPECT_EQ(ToText(date, c.pattern), c.text) << c.pattern;
    EXPECT_EQ(Format("{0:HH:mm} {1:hh\\:mm\\:ss}", date, Span::Seconds(3661)), "15:04 01:01:01");
}

TEST_F(Dates, ReadsWhatServersAndPeopleWrite) {
    // Texts without a zone keep their reading; 07:00Z and 10:30+03:30 are both 9:00 on Berlin's
    // summer clock.
    const DateTime day(2025, 6, 2), nine = day + Span::Hours(9);
    const struct {
        const char* text;
        DateTime date;
    } cases[] = {
        {"2025-06-02T09:00:00", nine},
        {"2025-06-02 09:00", nine},
        {"2025-06-02T09:00:00.1234567", nine + Span{1234567}},
        {"2025-06-02T07:00:00Z", nine},
        {"2025-06-02T10:30:00+03:30", nine},
        {"2025-06-02", day},
        {"2025/6/2", day},
        {"6/2/2025 9:00:00 AM", nine},
        {"6/2/25 9:00 pm", day + Span::Hours(21)},
        {"06/2025/02 10:00:00 +03", nine},
        {"Mon, 02 Jun 2025 07:00:00 GMT", nine},
        {"June 2, 2025", day},
        {"6/2/2025 12:00:00 AM", day},
    };
    for (const auto& c : cases) {
        const auto date = DateTime::Parse(c.text);
        ASSERT_TRUE(date) << c.text;
        EXPECT_EQ(*date, c.date) << c.text << " became " << ToText(*date);
    }
    // Days that do not exist are refused here, though the constructor moves 31 February to the
    // 28th.
    for (const char* bad : {"", "abc", "2025-02-29", "2025-13-01", "1/2", "2025-06-02T25:00", "2025-06-02T9:0", "12:30",
                            "6/2/2025 13:00 PM", "2025-06-02T09:00:00ZZ", "2025-06-02T09:00:00+99:00", "1/2/3/4",
                            "99999999999-1-1", "2025-06-02 and more", "2025-06-02T09:00:00."})
        EXPECT_FALSE(DateTime::Parse(bad)) << bad;
}

TEST_F(Dates, TheCallerSaysWhatAZoneMeans) {
    // The "o" text shows the zone, which == does not compare.
    const auto parse = [](const char* text, DateTime::Zoned zoned) {
        return ToText(*DateTime::Parse(text, zoned), "o");
    };
    using enum DateTime::Zoned;
    EXPECT_EQ(parse("2025-06-02T09:00:00Z", KeepUtc), "2025-06-02T09:00:00.0000000Z");
    EXPECT_EQ(parse("2025-06-02T09:00:00Z", ToLocal), "2025-06-02T11:00:00.0000000+02:00");
    // Midnight in UTC, so 2:00 in Berlin.
    EXPECT_EQ(parse("2025-06-02T09:00:00+09:00", KeepUtc), "2025-06-02T02:00:00.0000000+02:00");
    EXPECT_EQ(parse("2025-06-02T09:00:00+09:00", KeepOffset), "2025-06-02T09:00:00.0000000+09:00");
    EXPECT_EQ(parse("2025-01-02T09:00:00", KeepOffset), "2025-01-02T09:00:00.0000000+01:00");
    EXPECT_EQ(parse("2025-01-02T09:00:00", ToLocal), "2025-01-02T09:00:00.0000000");
}

TEST_F(Dates, SummerTime) {
    EXPECT_EQ(DateTime::Now(), DateTime(2025, 3, 30, 0, 30));
    EXPECT_EQ(DateTime::Now().AddHours(12).ToUtc(),
              DateTime(2025, 3, 30, 10, 30));  // read on the wall: an hour was skipped
    EXPECT_EQ(DateTime(2025, 3, 30, 1, 59, 0, 0, Kind::Local).ToUtc(), DateTime(2025, 3, 30, 0, 59));
    EXPECT_EQ(DateTime(2025, 3, 30, 3, 0, 0, 0, Kind::Local).ToUtc(), DateTime(2025, 3, 30, 1, 0));
    // 2:30 comes twice this night, at 00:30 and 01:30 UTC; the second, in winter time, is taken.
    // The way back from 00:30 UTC gives the same reading.
    EXPECT_EQ(DateTime(2025, 10, 26, 2, 30, 0, 0, Kind::Local).ToUtc(), DateTime(2025, 10, 26, 1, 30));
    EXPECT_EQ(DateTime(2025, 10, 26, 0, 30, 0, 0, Kind::Utc).ToLocal(), DateTime(2025, 10, 26, 2, 30));
}

TEST_F(Dates, CalendarStaysInItsYears) {
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(1), DateTime(2024, 2, 29));
    EXPECT_EQ(DateTime(2024, 2, 29).AddYears(-1), DateTime(2023, 2, 28));
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(-2), DateTime(2023, 11, 30));
    EXPECT_EQ(DateTime::Latest().AddDays(1e9), DateTime::Latest());
    EXPECT_EQ(DateTime().AddMonths(-1), DateTime());
    EXPECT_EQ(DateTime::Latest().AddYears(1), DateTime::Latest());
    EXPECT_EQ(DateTime(2025, 2, 31), DateTime(2025, 2, 28));
    // Ticks below 0 start at 0, and taking off the zone's offset does not go below that either.
    EXPECT_EQ(ToText(DateTime::FromTicks(-5).ToUtc()), "1/1/0001 12:00:00 AM");
}

TEST(Span, Texts) {
    // The last one is the largest int64_t in ticks, so nothing may overflow or be rounded on the
    // way.
    for (const char* text :
         {"00:00:00", "-01:02:03", "1.02:03:04.0050000", "-12.00:00:00", "10675198.02:48:05.4775807"})
        EXPECT_EQ(ToText(Span::Parse(text).value_or(Span{})), text);
    EXPECT_EQ(Span::Parse("2:05"), Span::Minutes(125));
    EXPECT_EQ(Span::Parse("3"), Span::Days(3));
    for (const char* bad : {"", "-", "24:00", "1:60", "1:2:3:4", "1.5", "a:b", "1:-2", "0:0:0.12345678"})
        EXPECT_FALSE(Span::Parse(bad)) << bad;
    EXPECT_EQ(ToText(Span::Hours(49.5), "d\\:hh\\:mm\\:ss"), "2:01:30:00");
    EXPECT_EQ(Span::Days(1e300), Span{std::numeric_limits<int64_t>::max()});
}

}  // namespace
}  // namespace engine
