#include "analytics/MyFireBaseAnalytic.h"

#include "analytics/diagnostics/SDKLogger.h"
#include "analytics/testing/StoreTest.h"
#include "app/LogV2.h"
#include "engine/base/Time.h"
#include "engine/data/Settings.h"
#include "engine/device/Analytics.h"
#include "player/profile/PlayerDataService.h"

namespace analytics {
namespace {

using testing::ElementsAre;

class MobileSink : public StoreTest {
protected:
    using Sink = MyFireBaseAnalytic;

    // Members are initialised before this body runs, so the service exists although it is declared
    // further down. It has to be in use before the sink is first asked for.
    MobileSink() {
        Analytics::Use(service);
        Sink::Instance();
    }

    std::vector<std::string> Sent() const {
        std::vector<std::string> names;
        for (const auto& event : service->events) names.push_back(event.name);
        return names;
    }

    const std::shared_ptr<AnalyticsStandIn> service = std::make_shared<AnalyticsStandIn>();
};

TEST_F(MobileSink, TakesListedNamesAndCleansThemAfterwards) {
    app.Step();
    // " song_start " and "unheard_of" are missing from the sent names below. In the others, spaces
    // and hyphens become underscores: "loading_step-2" arrives as "loading_step_2".
    for (const auto name : {"After Splash Screen", " song_start ", "unheard_of", "FN_loading_step7", "loading_step-2"})
        Sink::LogNormalDic(name, {{"a key", 1}});
    Sink::LogNormalDic("click", {{"nothing", Value()}});
    Sink::LogNormal("FN_loading_step7");
    Sink::LogNormal("click", "key", "", "second", "b");
    Sink::LogNormal("search", "key", "a", "second", "b");
    Sink::LogNormalInt("unlisted", "count", -100);

    EXPECT_THAT(Sent(), ElementsAre("After_Splash_Screen", "FN_loading_step7", "loading_step_2", "click", "search",
                                    "unlisted"));
    // The key is cleaned for the service alone: the row keeps "a key", while the event's name is
    // cleaned in both.
    EXPECT_EQ(service->events[0].parameters.at(0).name, "a_key");
    EXPECT_THAT(
        Rows("SELECT name, paramsJson FROM OtherEvents"),
        ElementsAre(R"(After_Splash_Screen|{"a key":1})", R"(FN_loading_step7|{"a key":1})",
                    R"(loading_step_2|{"a key":1})", "click|", R"(search|{"key":"a","second":"b"})", "unlisted|"));
}

TEST_F(MobileSink, ValuesArriveAsWholeNumbersRealsOrTexts) {
    app.Step();
    using Arrived = decltype(AnalyticsParameter::value);
    // The type matters as well as the value: std::int16_t widens to 64 bits, while std::uint8_t
    // and std::uint64_t arrive as text. 0.1f must become the double 0.1, not the 0.10000000149 of
    // plain widening.
    const std::pair<Value, Arrived> cases[] = {
        {5, std::int64_t(5)},
        {std::int16_t(-5), std::int64_t(-5)},
        {4'000'000'000u, std::int64_t(4'000'000'000)},
        {0.1f, 0.1},
        {true, "True"},
        {std::uint8_t(7), "7"},
        {2.5, 2.5},
        {std::uint64_t(7), "7"},
        {"text", "text"},
    };
    for (const auto& [value, arrived] : cases) {
        Sink::LogNormalDic("click", {{"value", value}});
        EXPECT_EQ(service->events.back().parameters.at(0).value, arrived) << value.ToText();
    }
}

TEST_F(MobileSink, WithoutTheServiceItIsReadyAfterThirtySecondsOfTheGame) {
    app::LogV2::Init();
    service->failing = true;
    Sink::LogNormalDic("click", {});
    Sink::SegmentTimePlayEnd();
    // The property from SegmentTimePlayEnd waits first, so each number is also its place in the
    // queue. The queue keeps 100 entries: 101 to 150 are dropped, and "last" ends as "100".
    for (int number = 2; number <= 150; ++number) Sink::SegmentProperties("last", ToText(number));
    // Ten seconds at scale 0 must not count towards the thirty. The 29.5 that follow are still too
    // few; one more second makes 30.5.
    Time::scale = 0.0f;
    app.RunSeconds(10, 0.1);
    Time::scale = 1.0f;
    app.RunSeconds(29.5, 0.1);
    EXPECT_FALSE(Sink::IsInit());
    // The counter is not written while the call waits; Songend becomes 1 when the queue is worked
    // off.
    EXPECT_FALSE(Settings::Has(Sink::CACHE_TIME_PLAY_SONG_END));

    app.RunSeconds(1, 0.1);
    EXPECT_EQ(service->userProperties.Write(), R"({"Songend":"1","last":"100"})");
    EXPECT_THAT(Sent(), ElementsAre("Send_Queued_Events"));
    EXPECT_THAT(Rows("SELECT name, paramsJson FROM OtherEvents"),
                ElementsAre("click|{}", R"(Send_Queued_Events|{"count":100})"));
    EXPECT_EQ(log.Count("SDK Init: FirebaseSDK -   \"Version: stand-in\",\n  \"status: Unavailable\""), 1);
}

TEST_F(MobileSink, EnteringTheGameDescribesThePlayer) {
    const auto profile = player::PlayerDataService::Instance()->GetPlayerData();
    profile->SetCoin(40);
    profile->coin_achive = 90;
    Settings::SetInt(Sink::CACHE_COUNT_PLAY_SINGLE, 12);
    Settings::SetInt(Sink::CACHE_COUNT_PLAY_CHALLENGE, 3);
    Settings::SetInt(Sink::CACHE_TIME_OPEN, 4);
    Settings::SetInt(Sink::CACHE_TIME_PLAY_SONG_END, 2);
    Settings::SetFloat("INC_TIME_IN_GAME", 12.5f);
    Settings::SetText("KX_REFERER_SOURCE", "poster");
    Sink::InitialSegmentInGame();
    app.Step();

    // "no" is the fallback for a property that was not set. Session is the stored 4 plus one, and
    // Songend stays unset in spite of the stored 2, since entering the game does not send it.
    const std::pair<const char*, const char*> expected[] = {
        {"utype", "090311"}, {"Session", "5"},     {"Cown", "40"},     {"Ccol", "90"},    {"TotalTime", "12.5"},
        {"Songstart", "0"},  {"Source", "poster"}, {"Campaign", "no"}, {"Songend", "no"},
    };
    for (const auto& [name, value] : expected) EXPECT_EQ(service->userProperties[name].Text("no"), value) << name;
    EXPECT_THAT(service->calls, testing::Contains("SetUserId " + profile->device_id));
}

TEST(SdkLog, UnknownServicesKeepTheirNameAndWaitForTheLog) {
    TestApp app;
    LogLines log;
    SDKLogger::Report("Weather", {"a", "b"});
    app.RunSeconds(0.1);
    EXPECT_EQ(log.Count("SDK Init"), 0);
    app::LogV2::Init();
    app.RunSeconds(0.1);
    EXPECT_THAT(log.Texts(), testing::IsSupersetOf({"SDK Init: Weather -   \"a\",\n  \"b\"",
                                                    "SDK Init: AndroidAPI -   \"Version: 33\""}));
}

}  // namespace
}  // namespace analytics
