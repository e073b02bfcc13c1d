// Where the player is, the gates before videos, and crash reports.
#include "analytics/IDFAHelper.h"
#include "analytics/ScenePopupTracking.h"
#include "analytics/SentrySDKHelper.h"
#include "analytics/SentryTransactionLogger.h"
#include "analytics/consent/CMPWrapper.h"
#include "app/registry/Singleton.h"
#include "config/flags/FeatureConfig.h"
#include "config/flags/ReportFlags.h"
#include "engine/data/Settings.h"
#include "engine/device/Consent.h"
#include "engine/device/CrashReports.h"
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"

namespace analytics {
namespace {

TEST(ScenePopupTracking, KnowsTheTopmostPlace) {
    TestApp game;
    ScenePopupTracking::StoreCurrentScene("HOME");
    const std::pair<std::string, std::string> steps[] = {{"+QuestNoti", "home"},
                                                         {"+LeaderboardPopup", "leaderboard"},
                                                         {"+OwnPopup", "OwnPopup"},
                                                         {"+LeaderboardPopup", "OwnPopup"},
                                                         {"-OwnPopup", "leaderboard"},
                                                         {"-LeaderboardPopup", "home"},
                                                         {"+see_all genres", "discover.genre_all"},
                                                         {"+see_all albums", "discover.album_all"},
                                                         {"-see_all albums", "discover.genre_all"},
                                                         {"+QuestInfo", "mission_info_first_shown"},
                                                         {"-QuestInfo", "home"}};
    for (const auto& [step, place] : steps) {
        (step[0] == '+' ? ScenePopupTracking::StoreCurrentPopup
                        : ScenePopupTracking::RemoveCurrentPopup)(step.substr(1));
        EXPECT_EQ(ScenePopupTracking::GetCurrentScenePopup(), place) << step;
    }
}

TEST(IDFAHelper, LetsEverybodyThroughAndCountsUnlockedSongs) {
    TestApp game;
    IDFAHelper::CheckAndShowPopupToViewRW({}, "revive");
    for (int song = 0; song < 3; ++song)
        EXPECT_TRUE(
            IDFAHelper::CheckAndShowPopupToPlayRWSong({game.Owner(), [] { IDFAHelper::CountUnlockRWSong(); }}, "list"));
    EXPECT_EQ(Settings::GetInt("idfa_reward_song_count"), 3);
    EXPECT_TRUE(IDFAHelper::HasRequested() && IDFAHelper::AllowedIDFAPermission());
}

TEST(PrivacyOptions, CallBackWhetherOrNotTheFormCanBeShown) {
    TestApp game;
    const auto service = std::make_shared<ConsentStandIn>();
    Consent::Use(service);
    for (const bool isFailing : {false, true}) {
        LogLines log;
        service->failing = isFailing;
        int calls = 0;
        CMPWrapper::ShowPrivacyOptionsForm({game.Owner(), [&](bool) { ++calls; }});
        game.RunSeconds(1);
        EXPECT_EQ(calls, 1);
        EXPECT_EQ(log.Count("Error showing privacy options form with error: "), isFailing);
    }
}

class CrashReporting : public testing::Test {
protected:
    CrashReporting() { CrashReports::Use(reports); }
    static void BeginTutorial() {
        SentryTransactionLogger::TryLogTutorialFirstOpened();
        SentryTransactionLogger::LogFunnelStep("tutorial", "start");
    }

    TestApp game;
    std::shared_ptr<CrashReportsStandIn> reports = std::make_shared<CrashReportsStandIn>();
};

TEST_F(CrashReporting, SendsExceptionsAndEachStepOfTheTutorialOnce) {
    SentrySDKHelper::Initialize();
    SentrySDKHelper::Initialize();
    BeginTutorial();
    BeginTutorial();
    ASSERT_EQ(reports->traces.size(), 2u);
    EXPECT_EQ(reports->traces[0].name, "funnel:tutorial:first_open");
    EXPECT_EQ(reports->traces[1].tags.Get("funnel.step"), "start");
    EXPECT_EQ(reports->User(), Device().id);

    LogLines lines;
    Log::Error("only a line");
    for (const char* text : {"Wrong format of a date", "out of lamps"})
        Guarded([&] { throw std::runtime_error(text); });
    game.Step();
    ASSERT_EQ(reports->faults.size(), 1u);
    EXPECT_NE(reports->faults[0].find("out of lamps"), std::string::npos);
}

TEST_F(CrashReporting, AFirstOpenWhileItIsOffIsNeverTold) {
    const auto flags = app::Singleton::UseCodeDefaults();
    SentrySDKHelper::Initialize();
    BeginTutorial();
    EXPECT_FALSE(SentrySDKHelper::IsEnabled());
    flags->Sentry.Set(true);
    SentrySDKHelper::Initialize();
    BeginTutorial();
    ASSERT_EQ(reports->traces.size(), 1u);
    EXPECT_EQ(reports->traces[0].name, "funnel:tutorial:start");
}

TEST_F(CrashReporting, TheFlagsRecordChoosesAndSamplesTraces) {
    using Names = std::vector<std::string>;
    const struct {
        std::string operation, name;
        Names spans, screens;
        bool isKept;
    } cases[] = {{"funnel.step", "any", {}, {}, false},
                 {"http", "slow", {}, {}, false},
                 {"http", "quick", {}, {}, true},
                 {"scene.load", "", {"Home"}, {"*"}, true},
                 {"scene.load", "", {"Home"}, {"*", "Play"}, false},
                 {"scene.load", "", {"Play", "Home"}, {"Play"}, true},
                 {"scene.load", "", {"Play"}, {}, false},
                 {"scene.load", "", {}, {}, true}};
    config::SentryConfig config{.SampleRate = 0.25f, .TransactionSampleRate = 0.5f};
    config.ExcludedTransactions = {{"funnel.step", {}}, {"http", {"slow"}}};
    CrashTrace trace;
    for (const auto& one : cases) {
        config.PermittedScreenTraces = one.screens;
        trace = {one.name, one.operation, {}, one.spans, {}};
        EXPECT_EQ(SentrySDKHelper::ConfigureSentryOptions(config).keepTrace(trace), one.isKept) << &one - cases;
    }

    const auto options = SentrySDKHelper::ConfigureSentryOptions(config);
    EXPECT_EQ(options.release, "Android@" + Device().appVersion);
    EXPECT_EQ(options.faultShare, 0.25f);
    EXPECT_EQ(options.traceShare(trace), 0.2f);
    EXPECT_EQ(options.traceShare({}), 0.5f);
    trace.isParentSampled = false;
    EXPECT_EQ(options.traceShare(trace), 0);
    Device().debugBuild = true;
    EXPECT_EQ(SentrySDKHelper::ConfigureSentryOptions(config).faultShare, 1);
}

}  // namespace
}  // namespace analytics
