/*
 * Checks what the facade's log calls hand to the sinks, the attribution service, the message bus
 * and the log. Most tests log through the static calls, then compare the events as one line of
 * text from Sent() or Attributed(), which show only what is new since they were last asked. Calls
 * with a map reach the sink at once, while lists and counted events go out later. The chosen
 * option and the attribution flag are static members of the facade, and counts live in the
 * settings, so the order of calls inside a test matters.
 */
#include "analytics/AnalyticsHelper.h"

#include <thread>

#include "analytics/LaunchTimeTracker.h"
#include "analytics/testing/FacadeTest.h"
#include "app/MessageBus.h"
#include "config/remote/GameConfigFirebase.h"

namespace analytics {
namespace {

using Facade = FacadeTest;

// One map is logged twice under two ids. The sink gets 42 as the text "42", while the caller's map
// keeps the number but has its stale cor_id replaced and cor_device_id added, so a map that is
// reused is stamped afresh by the next call.
TEST_F(Facade, StampsTheIdentityAndTellsTheBusOnlyTheName) {
    app::MessageBus::Instance()->Initialize();
    std::vector<std::string> heard;
    app::MessageBus::Subscribe(app::MessageBusType::AnalyticEvent,
                               {game.Owner(), [&](const app::Message& message) {
                                    const auto data = message.data.Get<AnalyticEventData>();
                                    // Joins the name and the parameter count, so "played0" proves
                                    // that the message carried no parameters.
                                    heard.push_back(data->EventName + ToText(data->Parameters.Count()));
                                }});
    A::Parameters map{{"song_id", 42}, {"cor_id", "stale"}};
    for (const std::string id : {"first", "second"}) {
        Settings::SetText("COR_ID_GENERATE_MAPPING", id);
        Settings::SetText("cor_device_id", "device");
        A::LogNormalAnalyticMultipleKeyValue("played", map);
        EXPECT_EQ(sent.Last("played"), (A::Parameters{{"song_id", "42"}, {"cor_id", id}, {"cor_device_id", "device"}}));
        EXPECT_EQ(map, (A::Parameters{{"song_id", 42}, {"cor_id", id}, {"cor_device_id", "device"}}));
    }
    // The bus delivers on the next step, so both messages are heard only after it.
    game.Step();
    EXPECT_EQ(heard, (std::vector<std::string>{"played0", "played0"}));
}

// A list alternates keys and values. A repeated key or a key that is not text ends the reading
// with one error, so c=3 is lost in both cases; a last key without a value is dropped silently. An
// empty key or a null value skips just its own pair and does not use up the key, which is why b=''
// still gets through.
TEST_F(Facade, ListsGoOutLaterWithThePairsBeforeTheirFirstFault) {
    const struct {
        A::List list;
        std::string pairs;
        int errors;
    } cases[] = {{{"a", 1, "b"}, "a=1", 0},
                 {{"a", 1, "a", 2, "c", 3}, "a=1", 1},
                 {{"a", 1.5f, 7, 2, "c", 3}, "a=1.5f", 1},
                 {{"", 1, "b", Value(), "b", "", "c", int64_t{3}}, "b='' c=3L", 0},
                 {{}, "", 0}};
    for (const auto& one : cases) {
        LogLines lines;
        A::LogNormalAnalyticMultipleKeyValue("listed", one.list);
        EXPECT_TRUE(sent.All().empty());
        EXPECT_EQ(Sent(), "listed(" + one.pairs + ")");
        EXPECT_EQ(lines.Count("Something wrong while parsing parameter: "), one.errors) << one.pairs;
    }
    // Logging from another thread has to work too; the event is collected on this one after the
    // join.
    std::thread([] { A::LogThemeLoadingSuccess("themes/lake", 2, "first"); }).join();
    EXPECT_EQ(Sent(), "theme_loading_success(theme_id='LAKE' duration=2f status='first')");
}

// The count starts at 1 and is kept per event name. GetAccumulatedCount adds its second argument
// to what is stored, 2 + 1 = 3, without storing the sum.
TEST_F(Facade, CountsEvents) {
    A::LogWithAccumulatedCount("tab");
    A::LogNormal("tab");
    EXPECT_EQ(A::GetAccumulatedCount("tab", 1), 3) << "before they have gone out";
    EXPECT_EQ(Sent(), "tab(accumulated_count=1) tab(accumulated_count=2)");
    // A count given by the caller wins and leaves the stored one alone: 9 goes out, and the next
    // call still gets 3.
    A::LogEventWithAccummulatedUpdate("tab", {{"accumulated_count", 9}, {"from", "home"}});
    A::LogEventWithAccummulatedUpdate("tab");
    EXPECT_EQ(Sent(), "tab(accumulated_count=9 from='home') tab(accumulated_count=3)");

    for (int call = 1; call <= 3; ++call) A::LogEventPer2Times("twice");
    // Only numbers on the list send an event, with the number as part of its name. The setting
    // ends one ahead of the calls, 14 after 13.
    for (int call = 1; call <= 13; ++call) A::LogEventWithNumber("revive", "revives", A::LOG_CONTINUE_CLICK_LIST, {});
    EXPECT_EQ(Sent(), "twice() revive_9() revive_12()");
    EXPECT_EQ(Settings::GetInt("revives"), 14);
}

// Option 0 tells only the legacy name, 1 only the standardized one, 2 both with the legacy one
// first, and 3 neither. "song_result" has the legacy name "Song_end"; "other" has none of its own
// and keeps its name. Its second callback is empty, so option 1 tells nothing for it.
TEST_F(Facade, TheOptionChoosesBetweenLegacyAndStandardizedNames) {
    const char* expected[] = {"old:Song_end old:other ", "new:song_result ", "old:Song_end new:song_result old:other ",
                              ""};
    for (int option = 0; option < 4; ++option) {
        A::forcedAnalyticOption = option;
        std::string told;
        const auto old = [&](A::Text name) { told += "old:" + name + " "; };
        A::LogStandardizedEvent("song_result", old, [&](A::Text name) { told += "new:" + name + " "; });
        A::LogStandardizedEvent("other", old, {});
        EXPECT_EQ(told, expected[option]);
    }
}

// The dictionary call turns values into texts, a null into "", and adds the identity; the call
// without a dictionary sends {}. "song_start_5" is not listed and never arrives.
TEST_F(Facade, AttributionGetsListedEventsAsTextsOnceItIsStarted) {
    Settings::SetText("cor_device_id", "d");
    const auto log = [&] {
        A::LogAnalyticDic("imp_rw", {{"quantity", 2}, {"none", Value()}});
        A::LogAFAnalyticNotDic("song_start_5");
        A::LogAFAnalyticNotDic("videoads_show_15");
        return Attributed();
    };
    EXPECT_EQ(log(), "");
    A::userAppsFlyer = true;
    EXPECT_EQ(log(), R"(imp_rw {"quantity":"2","none":"","cor_device_id":"d","cor_id":""} videoads_show_15 {})");
    EXPECT_EQ(A::GetAppsFlyerId(), attribution->InstallId());
    // Switching the remote flag off silences attribution although userAppsFlyer is still true, and
    // the id falls back to the player's device id.
    config::ConfigManager::Instance()->configsFrb->ENABLE_APPFLYER = false;
    EXPECT_EQ(log(), "");
    EXPECT_EQ(A::GetAppsFlyerId(), Player()->GetPlayerData()->device_id);
}

// The first component stays the instance and a later one removes itself. The launch time is a log
// line only, so Sent() has nothing to show.
TEST_F(Facade, TheLaunchTimeIsToldOnceAndPastTheSinkPath) {
    LogLines lines;
    const auto first = A::Instance();
    game.Owner()->AddComponent<AnalyticsHelper>();
    EXPECT_EQ(A::Instance(), first);
    EXPECT_FALSE(game.Owner()->GetComponent<AnalyticsHelper>()) << "a second one goes";
    LaunchTimeTracker::LogLaunchTime();
    LaunchTimeTracker::LogLaunchTime();
    EXPECT_EQ(lines.Count("app_launch_time: time = "), 1);
    EXPECT_EQ(Sent(), "");
}

// Runs without the fixture: null songs must be accepted, and the unchanged number of components
// shows that logging creates no service on the side. Option 2 explains the pairs of names, such as
// Song_ap and song_ap.
TEST(FacadeAlone, LogsWithoutSongOrServicesAndMakesNone) {
    TestApp game;
    SentEvents sent;
    LogLines lines;
    const auto parts = Scenes::FindAll<Component>().size();
    AnalyticsHelper::forcedAnalyticOption = 2;
    AnalyticsHelper::LogSongStart(nullptr, "normal");
    AnalyticsHelper::Log_Me_Start(nullptr, "normal");
    AnalyticsHelper::LogSongFail(nullptr, false, "tile", "normal", "none");
    AnalyticsHelper::LogSongResult(nullptr, "normal");
    AnalyticsHelper::LogQuestCompleted(1);
    AnalyticsHelper::StoreSongForceCloseParams();
    AnalyticsHelper::DelayLog("late");
    game.RunSeconds(0.1);
    EXPECT_EQ(
        Join(sent.Names(), " "),
        "Song_ap song_ap Me_start me_start song_fail song_fail_tutorial Song_end song_result quest_completed late");
    EXPECT_EQ(Scenes::FindAll<Component>().size(), parts);
    EXPECT_TRUE(lines.Texts(LogKind::Exception).empty());
}

}  // namespace
}  // namespace analytics
