/*
 * Checks FireTimes against a fixed clock, with definitions written as JSON members and read by
 * FromJson as real ones are. One test compares the exact days and hours of each kind, the other
 * the number of times where a limit applies.
 */
#include "social/notifications/FireTimes.h"

#include "engine/base/Text.h"

namespace social {
namespace {

class NotificationTimes : public testing::Test {
protected:
    // A Wednesday at ten, an hour ahead of UTC.
    NotificationTimes() {
        // Nine o'clock UTC with an offset of one hour makes ten local, the hour at which cases
        // without a start begin.
        WallClock::Use(
            {[] { return DateTime(2027, 1, 6, 9).As(DateTime::Kind::Utc); }, [](DateTime) { return Span::Hours(1); }});
    }
    // Takes the fixed clock away again, so that it does not reach other tests.
    ~NotificationTimes() override { WallClock::Use({}); }

    static std::vector<DateTime> Of(const std::string& members) {
        std::string problem;
        // value() throws when the text is no record, so a slip in a case fails instead of passing
        // as "no times".
        return FireTimes(CorNotificationData::FromJson("{" + members + "}", problem).value(), DateTime::Now());
    }
};

TEST_F(NotificationTimes, EachKindGivesItsTimesOnTheDevicesClock) {
    // Expected times are day and hour. The end is excluded: 21:00Z on the 7th is 22:00 here, so
    // the 12h case stops at "07 10". With three days between copies, 1d gives the 6th, 9th and
    // 12th.
    const std::pair<const char*, const char*> cases[] = {
        {R"("type": "one_time", "fireTimeStr": "2027-01-09T19:00:00+07:00")", "09 13"},
        {R"("type": "one_time", "fireTimeStr": "2027-01-09T19:00:00+07:00", "isRecipientTimeZone": true)", "09 19"},
        {R"("type": "one_time", "fireTimeStr": "soon", "startTimeStr": "2027-01-08T08:00:00")", "08 08"},
        {R"("type": "recurring", "fireTimeStr": "12h", "endTimeStr": "2027-01-07T21:00:00Z")", "06 10,06 22,07 10"},
        {R"("type": "recurring", "fireTimeStr": "1d", "limitPerNDays": 3, "endTimeStr": "2027-01-14")",
         "06 10,09 10,12 10"},
        {R"("type": "recurring", "fireTimeStr": "2147483647w")", "06 10"},
        {R"("type": "recurring", "fireTimeStr": "0d")", ""},
        {R"("type": "recurring", "fireTimeStr": "-1d")", ""},
        {R"("type": "recurring", "fireTimeStr": "1x")", ""},
        {R"("type": "recurring", "fireTimeStr": "d")", ""},
        {R"("type": "recurring")", ""},
        {R"("fireTimeStr": "0,6/1", "endTimeStr": "2027-01-17T12:00:00")", "09 10,10 10"},
        {R"("fireTimeStr": "3/1", "endTimeStr": "2027-02-01")", "06 10,13 10"},
        {R"("fireTimeStr": "3/abc", "endTimeStr": "2027-02-01")", "06 10"},
        {R"("fireTimeStr": "2/abc", "endTimeStr": "2027-02-01")", ""},
        {R"("fireTimeStr": "3")", ""},
        {R"("fireTimeStr": "9/1")", ""},
    };
    for (const auto& [definition, expected] : cases) {
        std::vector<std::string> times;
        for (const auto time : Of(definition)) times.push_back(ToText(time, "dd HH"));
        EXPECT_EQ(Join(times, ","), expected) << definition;
    }
}

TEST_F(NotificationTimes, ThereAreTwentyWithoutAnEndAndNeverTooMany) {
    EXPECT_EQ(Of(R"("type": "recurring", "fireTimeStr": "1d")").size(), 20);
    // Without an end the number of weeks is ignored, so "1/1" gives twenty Mondays rather than
    // one.
    EXPECT_EQ(Of(R"("fireTimeStr": "1/1")").size(), 20);
    EXPECT_EQ(Of(R"("type": "recurring", "fireTimeStr": "1s", "endTimeStr": "9000-01-01")").size(), MostFireTimes);
    // 100,000 steps of a second cover little more than a day, far less than 900 days, so only the
    // start is found.
    EXPECT_EQ(Of(R"("type": "recurring", "fireTimeStr": "1s", "limitPerNDays": 900)").size(), 1);
}

}  // namespace
}  // namespace social
