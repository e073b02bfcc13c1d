/*
 * Checks the records that the gateway builds by catching them in a component listed as the
 * IFirebaseAnalytics service. The fixture fixes the clock and the stored ids, so whole records can
 * be compared as text. Calls go in through IEventGateway and come out in the records list, which
 * Names empties as it reads. One test puts a subclass in the gateway's place, because free events
 * go to the gateway itself and not to the adapter.
 */
#include "analytics/gateway/EventGateway.h"

#include "analytics/sinks/AppsFlyerCallback.h"
#include "analytics/testing/SentEvents.h"
#include "engine/data/Files.h"
#include "engine/data/PackagedRoots.h"
#include "engine/data/Settings.h"
#include "engine/device/Attribution.h"

namespace analytics {

// Stands behind the gateway as its adapter, and keeps what that is given.
class RecordsForTests : public Component, public app::IFirebaseAnalytics {
public:
    void LogEvent(const std::string&) override {}
    void LogEvent(const std::string&, const Parameters& record) override { all.push_back(record); }
    void SetUserId(const std::string&) override {}
    void SetUserProperty(const std::string&, const std::string&) override {}
    void SetSessionTimeoutDuration(double) override {}
    std::string AppId() const override { return ""; }
    bool IsInitialized() const override { return true; }
    static void Describe(TypeBuilder<RecordsForTests>& t) { t.Base<Component>(); }

    std::vector<Parameters> all;
};
REGISTER_COMPONENT(RecordsForTests);

// EGHelper hands its records to the gateway's own LogEvent, so this subclass overrides that to
// keep the latest one.
class GatewayForTests : public EventGateway {
public:
    using EventGateway::LogEvent;
    void LogEvent(const std::string&, const Parameters& record) override { last = record; }
    // Empty, so that it neither takes over Instance nor destroys its object when one is already
    // set.
    void OnCreate() override {}
    static void Describe(TypeBuilder<GatewayForTests>& t) { t.Base<EventGateway>(); }

    Parameters last;
};
REGISTER_COMPONENT(GatewayForTests);

namespace {

class GatewayRecords : public testing::Test {
protected:
    GatewayRecords() {
        // Half past eleven on the last evening of the year, five hours west.
        WallClock::Use({[] { return DateTime(2026, 1, 1, 4, 30, 0, 250, DateTime::Kind::Utc); },
                        [](DateTime) { return Span::Hours(-5); }});
        // CommonFields reads these two settings; they come back as ep_cor_device_id and ep_cor_id.
        Settings::SetText("cor_device_id", "device");
        Settings::SetText("COR_ID_GENERATE_MAPPING", "player");
        AddService("RecordsForTests");
        records = Scenes::FindFirst<RecordsForTests>();
    }
    ~GatewayRecords() override { WallClock::Use({}); }

    // Makes a component available as a service: writes a template with that single component to a
    // temporary folder, adds the folder as a packaged root, and loads a service list that names
    // it. The root comes before LoadServices, which has to find the template.
    static void AddService(const std::string& component) {
        const auto folder = Files::Temporary(component), file = "templates/" + component + ".json";
        Files::Write(folder + "/" + file, R"({"components": [{"is": ")" + component + R"("}]})");
        AddPackagedRoot(folder, {file});
        app::CorSDK::Instance->LoadServices(R"([{"isEnable": true, "name": ")" + component + R"("}])");
    }
    std::string Names() {
        std::vector<std::string> names;
        // The exchange leaves the list empty, so the next call names just the later records.
        for (const auto& record : std::exchange(records->all, {})) names.push_back(record.Get("event_name").ToText());
        return Join(names, " ");
    }

    // Declared first, so the app exists before the next member asks CorSDK for the gateway.
    TestApp app;
    Ref<app::IEventGateway> gateway = app::CorSDK::GetService<app::IEventGateway>();
    Ref<RecordsForTests> records;
};

TEST_F(GatewayRecords, HaveTheirOwnParametersAndThenTheCommonOnes) {
    ASSERT_TRUE(records);
    for (int twice = 0; twice < 2; ++twice)
        gateway->LogSongFailed({"moon", "Moon", "normal", 3, "free", "home", "online"}, {"list", 2},
                               {50, 900, 31, 77, 30, 5}, "miss", "yes");
    auto record = records->all.at(0);
    EXPECT_NE(record.Get("ep_event_id"), records->all.at(1).Get("ep_event_id"));
    // The id is random, so it is blanked before the whole text is compared.
    record.Set("ep_event_id", "");
    // The fields stand in the order song, place, result, the call's own two, and then the common
    // ones. The date is the local one, 31 December, though the timestamp already lies in 1 January
    // UTC.
    EXPECT_EQ(SentEvents::Show(record),
              "ep_song_lyk_id='moon' ep_song_name='Moon' ep_song_mode='normal' ep_song_order=3 "
              "ep_song_unlock_type='free' ep_song_play_type='home' ep_connection='online' ep_location='list' "
              "ep_accumulated_count=2 ep_song_progress=50 ep_song_score=900 ep_song_playtime=31 ep_song_last_note=77 "
              "ep_song_playtime_midi=30 ep_currency_earned=5 ep_obstacle_type='miss' ep_able_to_revive='yes' "
              "event_name='song_fail' event_date='20251231' event_timestamp='1767241800250000' "
              "ep_cor_device_id='device' ep_cor_id='player' ep_event_id=''");

    gateway->LogVideoAdsFinish({.reward = "coins"});
    EXPECT_EQ(records->all.back().Get("ep_reward"), Value("coins"));
    // With the switch off, Forward skips the adapter, so app_open is missing from the names below.
    EventGateway::Instance->configuration->EnableFirebaseEvent = false;
    gateway->LogAppOpen();
    EXPECT_EQ(Names(), "song_fail song_fail videoads_finish");
}

TEST_F(GatewayRecords, EachCallHasItsEvent) {
    const app::gateway::Song song{.songLykId = "moon"};
    const app::gateway::Place place{.location = "list"};
    const app::gateway::Result result{.songScore = 9};
    const app::gateway::Video video{.reward = "coins"};
    // Each expected text is the event's name and the number of fields beyond the common ones. A
    // song has 7 and a place 2, so song_start has 9; a result adds 6, which makes 15. A login has
    // 2 of the session and 11 of the identity, together 13.
    const std::pair<std::function<void()>, std::string> calls[] = {
        {[&] { gateway->LogVideoAdsShowReady(video); }, "videoads_show_ready:7"},
        {[&] { gateway->LogVideoAdsShowNotReady(video); }, "videoads_show_notready:7"},
        {[&] { gateway->LogVideoAdsShow(video); }, "videoads_show:7"},
        {[&] { gateway->LogVideoAdsShowFailed(video); }, "videoads_show_failed:7"},
        {[&] { gateway->LogVideoAdsClick(video); }, "videoads_click:7"},
        {[&] { gateway->LogSongStart(song, place); }, "song_start:9"},
        {[&] { gateway->LogSongEnd(song, place, 30); }, "song_end:10"},
        {[&] { gateway->LogSongResult(song, place, result); }, "song_result:15"},
        {[&] { gateway->LogSongRevive(song); }, "song_revive:7"},
        {[&] { gateway->LogSongReviveImpression(song); }, "song_revive_impression:7"},
        {[&] { gateway->LogSongImpression(song, place); }, "song_impression:9"},
        {[&] { gateway->LogSongClick(song, place); }, "song_click:9"},
        {[&] { gateway->LogSongAP(song, place); }, "song_ap:9"},
        {[&] { gateway->LogSongUnlock(song, place); }, "song_unlock:9"},
        {[&] { gateway->LogMeStart(song, place); }, "me_start:9"},
        {[&] { gateway->LogMeResult(song, place, result); }, "me_result:15"},
        {[&] { gateway->LogUserLogin(); }, "login_social:13"},
        {[&] { gateway->LogUserLogout(); }, "logout_social:13"},
    };
    // The six of CommonFields; a field added there changes this number.
    constexpr int Common = 6;
    for (const auto& [call, expected] : calls) {
        records->all.clear();
        call();
        ASSERT_EQ(records->all.size(), 1u) << expected;
        const auto& record = records->all.front();
        EXPECT_EQ(Format("{0}:{1}", record.Get("event_name").ToText(), record.Count() - Common), expected);
    }
    EXPECT_EQ(SentEvents::Shape(EventGateway::Instance->DeviceInfo()),
              "mobile_model_name mobile_os_hardware_model operating_system operating_system_version advertising_id "
              "language is_limited_ad_tracking:? time_zone_offset_seconds:i");
    EXPECT_EQ(EventGateway::Instance->Platform(), "Android");
}

TEST_F(GatewayRecords, APauseOfAnEarlierRunBecomesItsClose) {
    // No pause is stored yet, so there is no time to parse and nothing is logged.
    gateway->LogAppClose();
    gateway->PauseApp();
    // PauseApp has just stored the current session, which is not over, so this call logs nothing
    // either.
    gateway->LogAppClose();
    gateway->LogAppFirstOpen();
    gateway->LogAppFirstOpen();
    EXPECT_EQ(Names(), "first_time_open");

    // Puts another session id in place, as if an earlier run had paused; the pause time stored
    // above stays.
    Settings::SetText("cor_last_session_id", "1767000000");
    gateway->LogAppClose();
    EXPECT_THAT(SentEvents::Show(records->all.at(0)),
                testing::StartsWith("ep_session_id='1767000000' ep_timestamp_micros=1767241800250000L "
                                    "event_name='app_close'"));
    // Index 8 follows 2 session fields and 6 common ones, so the identity fields start there.
    EXPECT_EQ(records->all.at(0).At(8).first, "ep_idfv");
}

TEST_F(GatewayRecords, AFreeEventNeverReplacesTheCommonFields) {
    Destroy(EventGateway::Instance->Object());
    AddService("GatewayForTests");
    // cor_id becomes ep_cor_id, which CommonFields has already set, so the forged value is
    // dropped; word is new and becomes ep_word.
    EGHelper::LogEvent("song_search", {{"cor_id", "forged"}, {"word", "moon"}});
    const auto record = Scenes::FindFirst<GatewayForTests>()->last;
    EXPECT_EQ(SentEvents::Shape(record),
              "event_name event_date event_timestamp ep_cor_device_id ep_cor_id ep_event_id ep_word");
    EXPECT_EQ(record.Get("ep_cor_id"), Value("player"));
}

TEST_F(GatewayRecords, ConversionDataNameTheSourceEachTimeAndTheInstallationOnce) {
    SentEvents sent;
    SceneObject::Make("Listener")->AddComponent<AppsFlyerCallback>();
    // The order matters, since the source carries over: unreadable data leave it empty, an
    // af_status replaces it, and data without one keep the last.
    const std::pair<const char*, const char*> cases[] = {
        {" ", ""},
        {"<html>", ""},
        {R"({"af_status": "Organic", "install_time": "noon"})", "Organic"},
        {R"({"af_status": "Poster"})", "Poster"},
        {"{}", "Poster"},
    };
    for (const auto& [data, source] : cases) {
        Attribution::Current().OnConversionData.Raise(data);
        EXPECT_EQ(EventGateway::Instance->AppInfo().Get("install_source"), Value(source)) << data;
    }
    app.Step();
    // Two reports had a status, but just the first gives an event, so its media source is Organic.
    EXPECT_THAT(sent.Names(), testing::ElementsAre("new_user_installation"));
    EXPECT_EQ(sent.Last("new_user_installation").Get("media_source"), Value("Organic"));

    LogLines log;
    Attribution::Current().OnConversionFailure.Raise("late");
    Attribution::Current().OnOpenedByLinkFailure.Raise("lost");
    Attribution::Current().OnOpenedByLink.Raise("");
    EXPECT_EQ(log.Count("AppsFlyer new user "), 0);
    Attribution::Current().OnOpenedByLink.Raise(R"({"link": "x"})");
    EXPECT_EQ(log.Count("AppsFlyer new user "), 1);
}

}  // namespace
}  // namespace analytics
