/*
 * Drives the tracker and the overlay inside a test app. Reports listens on the tracker's static
 * event, runs the given steps and returns what was raised as one text, so a case can compare a
 * whole report at once. The tracker takes no samples, so the tests write its figures by hand.
 */
#include "analytics/telemetry/FPSTracker.h"

#include "analytics/telemetry/FPS.h"
#include "analytics/testing/SentEvents.h"
#include "engine/app/App.h"
#include "engine/data/Settings.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"

namespace analytics {
namespace {

// What a tracker reports while it is told these things.
std::string Reports(const std::function<void(TestApp&, FPSTracker&)>& tell) {
    TestApp app;
    LogLines log;
    std::string reports;
    FPSTracker::logEventFunction.Add(app.Owner(), [&](const std::string&, AnalyticsHelper::Parameters report) {
        // Model and system depend on the machine, so they are left out of the comparison.
        report.RemoveIf([](const std::string& key) { return key.starts_with("device_"); });
        reports += SentEvents::Show(report);
    });
    tell(app, *FPSTracker::Instance().Get());
    // Holds for every caller: whether the record was reported or rejected, nothing may stay
    // stored.
    EXPECT_EQ(FPSTracker::GetData(), "");
    return reports;
}

TEST(FrameRateTracker, AStoredRecordIsReportedAsFarAsItCanBeRead) {
    // The second and third records break off before the context and give no report. In the last
    // one only the drop count is unreadable, so it is reported with 0 drops and no list of times.
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"45.5;60;20", ""},
        {"45.5;fast;20;30;Result;0", ""},
        {"45.5;60;20;30;Action Phase;2;3.1;12.4",
         "avg_fps=45.5f highest_fps=60f lowest_fps=20f fps_drop_count=2 fps_times_dropped='3.1;12.4' duration=30f "
         "game_context='Action Phase'"},
        {"1;2;3;4;Result;many",
         "avg_fps=1f highest_fps=2f lowest_fps=3f fps_drop_count=0 duration=4f game_context='Result'"},
    };
    for (const auto& [stored, report] : cases) {
        const auto start = [&](TestApp&, FPSTracker& tracker) {
            Settings::SetText(FPSTracker::PREF_FPS_TRACKER_DATA, stored);
            tracker.Init();
        };
        EXPECT_EQ(Reports(start), report);
    }
}

TEST(FrameRateTracker, AMeasurementIsStoredAtAPauseAndReportedAtItsEnd) {
    const auto measure = [](TestApp& app, FPSTracker& tracker) {
        tracker.EnableTracker(FPSTracker::GAMECONTEXT_MAIN_MENU);
        // The fall between the averages is 44.5 - 29.5 = 15, which is not above the threshold; the
        // 45 below makes it 15.5.
        tracker.instFPS = 14, tracker.avgFPS = 29.5f, tracker.cacheAvgFPS = 44.5f;
        EXPECT_FALSE(tracker.IsFPSDropped());
        tracker.cacheAvgFPS = 45;
        EXPECT_TRUE(tracker.IsFPSDropped());
        tracker.OnInstantFPSDropped(29.5f, 14, 1.25f);
        // Ignored, because the trigger flag is still set from the call before; the count stays at
        // 1 and the time 2 is not listed.
        tracker.OnInstantFPSDropped(29.5f, 14, 2);
        tracker.ShowTracker();
        app.Step();
        EXPECT_THAT(tracker.Object()->GetInChildren<Label>()->Text(), testing::EndsWith("\nDrop count: 1"));
        App::PauseApp(true);
        // The four leading zeros are the figures that are filled only at the end.
        EXPECT_EQ(FPSTracker::GetData(), "0;0;0;0;Main Menu;1;1.2");
        App::PauseApp(false);
        // maxFPS is left alone, so the report shows the 0 that EnableTracker set.
        tracker.minFPS = 14, tracker.fullDurationFrames = 101, tracker.fullDurationTime = 2;
        tracker.DisableTracker();
    };
    EXPECT_EQ(Reports(measure),
              "avg_fps=51f highest_fps=0f lowest_fps=14f fps_drop_count=1 fps_times_dropped='1.2' "
              "duration=2f game_context='Main Menu'");
}

TEST(FrameRateOverlay, IsThereOnlyWhileItIsWanted) {
    TestApp app;
    Device().screenHeight = 1920;
    EXPECT_FALSE(Scenes::FindFirst<Label>());
    FPS::SetVisible(true);
    // 150 frames of 20 ms, enough for the smoothed value to climb from 0 to 20.0.
    app.RunSeconds(3, 0.02);
    EXPECT_EQ(Scenes::FindFirst<Label>()->Text(), "20.0 ms (50 fps)");
    // 2 percent of 1920 in whole numbers: 3840 / 100 = 38.
    EXPECT_EQ(Scenes::FindFirst<Label>()->fontSize, 38);
    FPS::SetVisible(false);
    EXPECT_FALSE(Scenes::FindFirst<Label>());
}

}  // namespace
}  // namespace analytics
