/*
 * Checks the events as analytics receives them, through the fixture's Events and Parameters. The
 * first test covers the limits, the derived values and the switch that turns analytics off. The
 * other two drive a playback session, once with a player whose position is set by hand and once
 * with an AudioSource, and compare everything told with one line of text. Events are cleared
 * before a part that counts them from the start.
 */
#include "content/reports/LogService.h"

#include "content/reports/Session.h"
#include "content/testing/ContentForTests.h"
#include "engine/sound/AudioSource.h"

namespace content {
namespace {

using ContentReports = ContentTest;

TEST_F(ContentReports, AnEventIsSentAsFarAsItKeepsTheLimits) {
    auto& reports = Sdk()->LogService();
    Sdk()->SetDebuggable(true);
    reports.Log(std::string(41, 'n'), Json::Object({{"fits", std::string(100, 'x')},
                                                    {"long", std::string(101, 'x')},
                                                    {"empty", ""},
                                                    {"none", nullptr},
                                                    {"flag", true},
                                                    {"half", 0.5},
                                                    {"device_name", "mine"}}));
    std::vector<std::string> names;
    for (const auto& parameter : Events().back().parameters) names.push_back(parameter.name);
    // long, empty and none are dropped. The descriptions end at device_name, which the event has
    // already, so app_version is not among them.
    EXPECT_EQ(Join(names, " "),
              "fits flag half device_name lyk_version honeycomb_lib_name honeycomb_lib_version device_model");
    EXPECT_EQ(Parameters(Events().back())["flag"], "True");
    // One message is for the event's name of 41 characters, which is sent all the same, the other
    // for the text of 101.
    EXPECT_EQ(lines.Count("longer than the limit"), 2);

    for (const auto& [ms, speed] : {std::pair{1000, "2.00KB/s"}, {0, "0.00KB/s"}}) {
        reports.SendEvent_DownloadContent_Success("a.ogg", "id", "name", "cdn", ms, 1, 2048);
        EXPECT_EQ(Parameters(Events().back())["download_speed"], speed);
    }
    Sdk()->SendEventSongResult("id", 3, "free", 90);
    const auto result = Parameters(Events().back());
    EXPECT_EQ(
        Format("{0} {1} {2}", result["event_name"].Text(), result["playtime"].Int(), result["app_version"].Text()),
        "lyk_song_result 90 1.0.0");
    // An unset playtime has to be absent, not 0.
    Sdk()->SendEventSongStart("id", 3, "free");
    EXPECT_FALSE(Parameters(Events().back()).Has("playtime"));

    Events().clear();
    Sdk()->SendEventSongEnd("id", 3, "free");
    Sdk()->SendEventSongFail("id", 3, "free");
    EXPECT_EQ(Events().at(0).name + Events().at(1).name, "lyk_song_endlyk_song_fail");
    // A reference, so the check after the switch sees the properties as they are then. The cast
    // throws if the current analytics are of another type.
    const auto& properties = dynamic_cast<AnalyticsStandIn&>(Analytics::Current()).userProperties;
    Sdk()->SetUserCorId("me");

    Events().clear();
    Sdk()->SetEnableFirebaseAnalytics(false);
    Sdk()->SetUserCorId("nobody");
    EXPECT_EQ(properties["cor_id"], "me");
    Sdk()->SendEventSongRequest("id");
    EXPECT_TRUE(Events().empty());
}

struct PlayerByHand : playback::ISuperPowered {
    float clipLength() const override { return 100; }
    bool isPlaying() const override { return true; }
    float time() const override { return position; }
    float position = 0;
};

TEST_F(ContentReports, ASessionTellsOfEachThresholdOnce) {
    const auto manager = app->Owner()->AddComponent<playback::SessionManager>();
    const auto player = MakeShared<PlayerByHand>();
    const auto session = manager->NewSession("id", "url", "name", player, 12.3456f);
    Events().clear();
    session->StartSession("tap");
    // The session starts at 12.3456 s, so 27 is 14 whole seconds in and 28 is 15, the first
    // threshold. The jump to 70 passes 30 and 50 together, but one frame reports one threshold.
    // 70.5 is less than a second further and is skipped, so 50 follows at 71. Going back to 5
    // changes nothing, and the end tells 72000.
    for (const float position : {13.f, 27.f, 28.f, 5.f, 70.f, 70.5f, 71.f, 72.f, 5.f}) {
        player->position = position;
        app->Step();
    }
    session->EndSession("left");

    std::string told;
    for (const auto& event : Events()) {
        const auto all = Parameters(event);
        told += Format("{0} {1} {2}; ", Replace(event.name, "content_playback_session_", ""),
                       all["threshold_level"].Int(), all["playback_position"].Int());
        // 12.3456 s are 12345.6 ms, cut to a whole number.
        EXPECT_EQ(all["playback_start_offset"], 12345);
    }
    EXPECT_EQ(
        told,
        "start 0 0; threshold_hit 15000 28000; threshold_hit 30000 70000; threshold_hit 50000 71000; end 0 72000; ");
}

TEST_F(ContentReports, ASessionFollowsASourceAlsoThroughAPause) {
    const auto source = app->Owner()->AddComponent<AudioSource>();
    source->SetClip(Assets::Load<AudioClip>("sounds/idle"));
    const auto manager = app->Owner()->AddComponent<playback::SessionManager>();
    const auto session = manager->NewSession("id", "url", "name", source, 0);
    EXPECT_EQ(session->AudioLength(), float(source->Clip()->Length()));
    source->Play();
    source->SetTime(2);
    Events().clear();
    session->StartSession("tap");
    // No frame runs after this, and pausing and resuming do not read the player, so both still
    // tell the 2 seconds found at the start.
    source->SetTime(3);
    session->PauseSession("popup");
    session->ResumeSession("back");
    std::string told;
    for (const auto& event : Events()) {
        const auto all = Parameters(event);
        told += Format("{0}{1}{2}{3} ", all["playback_position"].Int() / 1000, all["start_type"].Text(),
                       all["pause_reason"].Text(), all["resume_reason"].Text());
    }
    EXPECT_EQ(told, "2tap 2popup 2back ");
}

}  // namespace
}  // namespace content
