#include "analytics/collector/CorAnalyticsManager.h"

#include "analytics/telemetry/KX_Analytics.h"
#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "standin/testing/StandInForTests.h"

namespace analytics::CorAnalytics {
namespace {

using testing::ElementsAre;

class CollectorClient : public testing::Test {
protected:
    CollectorClient() {
        // The clock reads the member now, so wall time stands still until Visit moves it, however
        // many frames run. The callback holds this, which is why the destructor takes it out while
        // the members still live.
        WallClock::Use({[this] { return DateTime::FromUnixMs(now); }, {}});
        client->Set("https://collector.invalid", "hush", 60, 10, 1024, 5);
    }
    ~CollectorClient() override { WallClock::Use({}); }

    // One field of each request since the last question.
    std::vector<std::string> Sent(const std::string& field) {
        // Gives one value per request, whether or not it has the field, so an empty list means
        // that the collector got no request at all.
        std::vector<std::string> values;
        for (const auto& call : servers.Calls("collector"))
            values.push_back(field == "path" ? call.path : call.Query(field));
        servers.ForgetCalls();
        return values;
    }
    void Visit(std::int64_t until) {
        now = until;
        App::PauseApp(true);
        App::PauseApp(false);
        app.RunSeconds(0.5);
    }

    std::int64_t now = 100'900;  // milliseconds
    standin::StandInForTests servers;
    TestApp app;
    LogLines log;
    Ref<CorAnalyticsManager> client = CorAnalyticsManager::Instance();
};

TEST_F(CollectorClient, ASessionIsReportedWhenTheNextBeginsUnlessItWasShort) {
    Device().dpi = 160.5f;
    Device().language = "English";
    Device().SetScreen(540, 1170);
    app.RunSeconds(0.5);
    // Times are cut to whole seconds: 100'900 ms becomes _start 100 and 205'200 ms becomes _end
    // 205.
    Visit(205'200);
    ASSERT_EQ(servers.Calls("collector").size(), 1u);
    EXPECT_EQ(
        servers.Calls("collector")[0].query,
        (standin::Fields{{"app_key", "hush"},
                         {"device_id", Device().id},
                         {"timestamp", "205"},
                         {"session", R"({"_start":100,"_end":205})"},
                         {"sdk_version", "1.0"},
                         {"metrics", R"({"_device":"Android","_os":"Android","_os_version":"13","_density":"HDPI",)"
                                     R"("_resolution":"540x1170","_locale":"English","_app_version":"1.0.0"})"}}));
    servers.ForgetCalls();
    // The session from 205 to 206 is the short one. The next ends at 300 with the client disabled:
    // neither it nor the profile is sent, yet the file still records 206 and 300.
    Visit(206'000);
    client->Enabled = false;
    Visit(300'000);
    CorAnalyticsManager::SendProfile(UserProfile("Ada"));
    app.RunSeconds(0.5);
    EXPECT_THAT(Sent("session"), testing::IsEmpty());
    EXPECT_THAT(Files::Read(Files::Persistent(SessionTracking::BASENAME)).bytes, testing::StartsWith("206\n300\n{"));
}

TEST_F(CollectorClient, TenEventsBecomeARequestAndTheTimerTakesFewer) {
    // The limit of ten given to Set cuts the eleven events into counts 1 to 10, sent at once, and
    // count 11, which waits for the later request.
    for (int count = 1; count <= 11; ++count) CorAnalyticsManager::Emit("tap", count);
    app.RunSeconds(1);
    const auto lists = Sent("events");
    ASSERT_EQ(lists.size(), 1u);
    EXPECT_EQ(ReadJson(lists[0])->Size(), 10u);

    app.RunSeconds(31, 0.25);
    client->ProcessConnectionQueue();
    app.RunSeconds(1);
    EXPECT_THAT(Sent("events"), ElementsAre(R"([{"key":"tap","count":11,"timestamp":100,"sum":0}])"));
}

TEST_F(CollectorClient, AFailingRequestIsTriedSixTimesAndHoldsUpTheNext) {
    client->LoggingEnabled = true;
    servers.Fault("collector/i", {.status = 500});
    CorAnalyticsManager::SendProfile(UserProfile("", {{"country", "a b&c"}}));
    client->Attribute("spring/../sale");
    app.RunSeconds(25, 0.05);
    // One first try and five retries make six. Five fall within 25 seconds, and the attribution
    // request is not among them; the next 5 seconds bring the sixth and then, the profile being
    // given up, the "/at/" request.
    EXPECT_THAT(Sent("user_details"),
                testing::AllOf(testing::SizeIs(5), testing::Each(R"({"name":"","country":"a b&c"})")));
    app.RunSeconds(5, 0.05);
    EXPECT_THAT(Sent("path"), ElementsAre("/i", testing::StartsWith("/at/spring")));
    EXPECT_EQ(log.Count("Request failed after 5 retries"), 1);
    EXPECT_EQ(log.Count("hush"), 0);
}

TEST(CollectorQueue, TakesTheLastLinesOfItsFileNewestFirst) {
    TestApp app;
    const auto file = Files::Persistent(Queue::BASENAME);
    Files::Write(file, "A\nB\nC\nD\n");
    // With room for three, A is lost and D, C, B are held in that order. The queue is then full,
    // so "too many" is dropped; after D leaves, E fits behind C and B.
    Queue queue(3, true);
    queue.Enqueue("too many");
    EXPECT_EQ(queue.Peek(), "D");
    queue.Dequeue();
    queue.Enqueue("E");
    EXPECT_EQ(Files::Read(file).bytes, "C\nB\nE\n");
    while (queue.Count() > 0) queue.Dequeue();
    EXPECT_FALSE(Files::Exists(file));
}

TEST(CollectorJson, IsAsciiAndKnowsWhichNumbersAreTexts) {
    const UserRecord record({{"long", std::int64_t(5)},
                             {"int", 5},
                             {"list", std::vector<Value>{2.5, true, Value()}},
                             {"map", Texts{{"text", "\"\\\t\v/é🎵"}}}},
                            {"int"}, {});
    EXPECT_EQ(record.JSONSerialize(),
              R"({"data":{"long":"5","int":5,"list":[2.5,true,null],"map":{"text":"\"\\\t\u000b/\u00e9\ud83c\udfb5"}},)"
              R"("segmentation":{},"increasingFields":["int"]})");
    std::string text;
    Event{.Key = "a", .Count = 1, .Timestamp = 7, .Segmentation = {{"k", "v"}}}.JSONSerialize(text);
    EXPECT_EQ(text, R"({"key":"a","count":1,"timestamp":7,"segmentation":{"k":"v"}})");

    // A name without a number gives "unknown", but Linux gives "0" although a number follows it.
    const std::pair<const char*, const char*> systems[] = {
        {"Mac OS X 10.15", "10.15"}, {"Windows 11 64bit", "11"}, {"Android OS", "unknown"}, {"Linux 6", "0"}};
    for (const auto& [system, version] : systems) EXPECT_EQ(DeviceInfo::GetOsVersion(system), version);
    EXPECT_EQ(DeviceInfo::GetDPIAsStringValue(160), "MDPI");
}

TEST_F(CollectorClient, AFunnelEventIsAFormThatLearnsTheAdvertisingId) {
    for (const auto name : {"first step", "second"}) {
        KX_Analytics::LogEventFunnel(name);
        app.RunSeconds(0.2);
    }
    const auto calls = servers.Calls("funnel/analytics/logEventFN");
    ASSERT_EQ(calls.size(), 2u);
    EXPECT_THAT(calls[0].form, ElementsAre(testing::Pair("event_name", "first step"), testing::Key("version"),
                                           testing::Pair("advertising_id", ""), testing::Pair("device_id", Device().id),
                                           testing::Key("appsflyer_id"), testing::Pair("platform", "android")));
    EXPECT_NE(calls[1].Form("advertising_id"), "");

    using Answer = KX_Analytics::ResultData;
    // A good answer yields 1, an unreadable one -101 and a dropped connection -102. Comparing the
    // whole list also proves that the callback came exactly once.
    const std::pair<standin::Fault, int> cases[] = {{{}, 1}, {{.garbage = true}, -101}, {{.drop = true}, -102}};
    for (const auto& [fault, code] : cases) {
        servers.Heal();
        servers.Fault("funnel", fault);
        std::vector<int> codes;
        KX_Analytics::IESendRequested<Answer>(KX_Analytics::urlLogEventFN, {}, {app.Owner(), [&](Answer answer) {
                                                                                    codes.push_back(answer.result_code);
                                                                                }});
        app.RunSeconds(0.2);
        EXPECT_THAT(codes, ElementsAre(code));
    }
}

}  // namespace
}  // namespace analytics::CorAnalytics
