// What the whole game tells and asks beside the play: its rows, the collector, consent and the storage permission.
#include "analytics/AnalyticsHelper.h"
#include "analytics/consent/CMPWrapper.h"
#include "analytics/testing/SentEvents.h"
#include "app/registry/Singleton.h"
#include "config/flags/GameConfigManager.h"
#include "config/flags/GameInfo.h"
#include "devtools/DeveloperEntry.h"
#include "devtools/sandboxes/CorSDKExample.h"
#include "devtools/sandboxes/ServicesSandbox.h"
#include "engine/app/App.h"
#include "engine/base/Time.h"
#include "engine/device/Analytics.h"
#include "engine/device/Consent.h"
#include "engine/device/Permissions.h"
#include "engine/ui/InputField.h"
#include "social/FacebookSDKHelper.h"
#include "standin/testing/StandInForTests.h"
#include "start/testing/Phone.h"
#include "ui/navigation/SceneManager.h"

namespace app {
namespace {

using testing::Contains;
using testing::HasSubstr;

// Base classes are built in the order they are listed and torn down in reverse. As the first base
// of the fixture, the servers are there before the phone and outlive it, so the game can call them
// from its first moment to its last.
struct BeforeThePhone {
    standin::StandInForTests servers;
};

// Each test drives the game through the screen, then reads what left it: requests kept by the
// servers, lines in the log, or calls on a service object that the test itself has put in with
// Use.
class Telemetry : public testing::Test, protected BeforeThePhone, protected Phone {
protected:
    // The ASSERT in here ends only this helper, not the test. Callers wrap it in
    // ASSERT_NO_FATAL_FAILURE so that they stop as well.
    void ComeHome() {
        KnowTheGame();
        TurnOn();
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        app->RunSeconds(2);
    }
    // The second runs whether or not the text was found, so a caller may also use it just to let
    // the last step take effect. The result tells of the tap alone.
    bool Answer(const std::string& key) {
        const bool isThere = TapText(key);
        app->RunSeconds(1);
        return isThere;
    }
    void Try(const std::string& button) {
        devtools::ServicesSandbox::Open();
        app->RunSeconds(1);
        EXPECT_TRUE(Scenes::FindFirst<devtools::ServicesSandbox>()->Try(button));
        app->RunSeconds(1);
    }
};

// The log is opened before the game starts, so the count of zero below covers the start too.
TEST_F(Telemetry, AnotherProgramFindsTheRowsOfASong) {
    LogLines log;
    TurnOn();
    const auto service = std::make_shared<AnalyticsStandIn>();
    // Put in after TurnOn but before the first wait, so the rows of loading are still to come and
    // reach this service.
    Analytics::Use(service);
    ASSERT_TRUE(WaitForSong());
    TapStartTile();
    ASSERT_TRUE(PlayPass());
    app->RunSeconds(2);
    TapText("endless.no");
    ASSERT_TRUE(WaitFor("ResultUI"));
    app->RunSeconds(1);
    // sqlite3 joins columns with a bar and prints one row per line, so the text also proves that
    // there is exactly one start and one result. It is another process and sees only committed
    // rows, while the game is still running.
    EXPECT_EQ(servers.Serve("sqlite3 " + Files::Persistent("KX_DB") +
                            " 'SELECT song_id, song_name FROM song_start; SELECT count(*) FROM song_result;"
                            " SELECT name FROM OtherEvents LIMIT 1'"),
              "1|First Light\n1\nFN_After_Splash_Screen\n");
    EXPECT_EQ(log.Count("SQLiteService") + log.Count("DBAction"), 0);
    // A superset check: other calls may lie between these, and their order does not matter.
    EXPECT_THAT(service->calls, testing::IsSupersetOf(
                                    {"LogEvent FN_loading_step1", "LogEvent song_start", "SetUserProperty Session 1"}));
    EXPECT_TRUE(service->userProperties.Has("appsflyer_id"));
}

TEST_F(Telemetry, TheCollectorsQueueOutlastsAKill) {
    // Asks the servers afresh at each use, so it counts only calls since the last ForgetCalls.
    // Requests without user_details are other events and are left out.
    const auto profiles = [&] {
        const auto calls = servers.Calls("collector/i");
        return std::ranges::count_if(calls, [](const auto& call) { return !call.Query("user_details").empty(); });
    };
    // With every delivery refused, the profile has to stay in the queue. One attempt in seven
    // seconds shows that it is not sent over and over.
    servers.Fault("collector", {.status = 500});
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    app->RunSeconds(7, 0.1);
    EXPECT_EQ(profiles(), 1);
    Kill();

    // Before TurnOn, or the new start would still meet the fault. Without ForgetCalls the refused
    // attempt would be counted too, and the sum would be 3 instead of 2.
    servers.Heal();
    servers.ForgetCalls();
    TurnOn();
    ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
    app->RunSeconds(9, 0.1);
    // One profile is left over from the killed run and one belongs to this start. It is an ASSERT
    // because the next line takes the first call by its index.
    ASSERT_EQ(profiles(), 2);
    EXPECT_EQ(servers.Calls("collector/i")[0].Query("user_details"),
              R"({"name":"","facebook_id":"","country":"us","level":"0"})");
    // Once all is delivered the queue file must be gone, or the next start would send it again.
    EXPECT_FALSE(Files::Exists(Files::Persistent("CorAnalytics_Queue.dat")));
}

TEST_F(Telemetry, TheStartGoesOnWhateverBecomesOfConsent) {
    // An unset `closing` keeps the form's usual course. A set one ends the form at once with that
    // error, and a default ConsentError is still a set value, which is how "refused" differs from
    // "given now".
    struct Form : ConsentStandIn {
        Task<ConsentError> ShowForm() override {
            if (!closing) return ConsentStandIn::ShowForm();
            return ReadyTask(*closing);
        }
        std::optional<ConsentError> closing;
    };
    // The last three columns are the outcome: consent check passed, attribution and collector
    // started, form shown. They do not move together: "not known" fails the check but still starts
    // attribution, while "the form breaks" stops both although the form was shown.
    const struct {
        const char* name;
        ConsentStatus status;
        bool isFailing;
        std::optional<ConsentError> closing;
        bool isPassed, isAttributed, isShown;
    } cases[] = {
        {"given long ago", ConsentStatus::Obtained, false, {}, true, true, false},
        {"given now", ConsentStatus::Required, false, {}, true, true, true},
        {"refused", ConsentStatus::Required, false, ConsentError(), true, true, true},
        {"no form to be had", ConsentStatus::Required, true, {}, true, true, false},
        {"the form breaks", ConsentStatus::Required, false, ConsentError{1, "broken"}, false, false, true},
        {"not known", ConsentStatus::Unknown, false, {}, false, true, false},
    };
    KnowTheGame();
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        LogLines log;
        // Each case is a start of its own, closed by TurnOff at the end of the loop. The form is
        // put in right after, before any wait lets the game ask for consent.
        TurnOn();
        const auto form = std::make_shared<Form>();
        form->status = one.status;
        form->hasForm = true;
        form->failing = one.isFailing;
        form->closing = one.closing;
        form->delay = 0.5;
        Consent::Use(form);
        // All six cases must get here, also those in which consent is not passed.
        ASSERT_TRUE(WaitFor("MergeSceneUI_3"));
        EXPECT_EQ(analytics::CMPWrapper::ConsentCheckPassed(), one.isPassed);
        EXPECT_EQ(*analytics::AnalyticsHelper::userAppsFlyer, one.isAttributed);
        EXPECT_EQ(*analytics::AnalyticsHelper::corAnalyticInit, one.isAttributed);
        EXPECT_EQ(log.Count("showing form") > 0, one.isShown);
        TurnOff();
    }
}

TEST_F(Telemetry, EveryWayThroughThePermissionEndsAtHomeWithOneCall) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    const auto system = std::make_shared<PermissionsStandIn>();
    Permissions::Use(system);
    using enum PermissionAnswer;
    // The system's answer, then what the player taps, as text keys or "back" for the back key.
    // RefusedForGood is the one way through the settings, hence the single OpenSystemSettings
    // counted after the loop.
    const std::pair<PermissionAnswer, std::vector<std::string>> ways[] = {
        {Granted, {"permission.continue"}},
        {Refused, {"permission.continue", "264", "265"}},
        {Refused, {"back", "back"}},
        {RefusedForGood, {"permission.continue", "permission.settings", "265"}},
        {Failed, {"permission.continue", "back", "265"}},
    };
    for (const auto& [answer, taps] : ways) {
        SCOPED_TRACE(Join(taps, " "));
        system->answer = answer;
        int calls = 0;
        navigation::SceneManager::Instance()->OpenPopup(navigation::Scenes::ConfirmPermission,
                                                        Callback<>(app->Owner(), [&] { ++calls; }));
        app->RunSeconds(1);
        for (const auto& tap : taps) {
            // Checked before each tap, so the callback may come only after the last one, and then
            // exactly once.
            EXPECT_EQ(calls, 0);
            if (tap == "back") app->Back();
            if (tap != "back") Look("before-" + tap);
            // No text is called "back", so Answer gives false there, but it must be evaluated
            // first: it lets the second pass in which the popup reacts.
            ASSERT_TRUE(Answer(tap) || tap == "back") << tap;
        }
        EXPECT_EQ(calls, 1);
        EXPECT_TRUE(IsAt("MergeSceneUI_3") && !navigation::SceneManager::Instance()->HasPopup());
    }
    EXPECT_EQ(std::ranges::count(system->calls, "OpenSystemSettings"), 1);
    EXPECT_THAT(system->calls, Contains("MarkAsked android.permission.WRITE_EXTERNAL_STORAGE"));

    analytics::SentEvents sent;
    Try("Permission: before tracking");
    Look("tracking");
    EXPECT_EQ(sent.Last("pre_idfa_popup_shown").Get("order_number"), Value(1));
    EXPECT_TRUE(Answer("answer.ok") && !Find("One question"));
}

TEST_F(Telemetry, DevelopersCanTryTheSharedServices) {
    ASSERT_NO_FATAL_FAILURE(ComeHome());
    {
        // This log lives only in the block, so the demand for no exceptions covers these buttons
        // and not the screen tried afterwards.
        LogLines log;
        Try("Identity: player id to the log");
        EXPECT_THAT(log.Texts(), Contains(Settings::GetText("COR_ID_GENERATE_MAPPING")));
        const auto sandbox = Scenes::FindFirst<devtools::ServicesSandbox>();
        // "measured frames" is pressed twice on purpose: the two presses together must give a
        // single report in the log.
        for (const char* button : {"Analytics: frame rate on or off", "Analytics: measured frames",
                                   "Analytics: measured frames", "Analytics: typed event, record and campaign",
                                   "Social: example event", "Identity: the shared services"}) {
            EXPECT_TRUE(sandbox->Try(button)) << button;
            app->RunSeconds(1);
        }
        EXPECT_EQ(log.Count("full_duration_fps_calculated: avg_fps = 0"), 1);
        EXPECT_THAT(log.Texts(LogKind::Exception), testing::IsEmpty());
    }
    const auto screen = Scenes::FindFirst<devtools::CorSDKExample>();
    ASSERT_TRUE(screen);
    // Blanks count as no key: "Remote: get value" asks for one, and at the end the field reads
    // empty.
    screen->key->SetText("  ");
    const std::pair<const char*, const char*> buttons[] = {
        {"CorPassport: ready?", "[CorPassport] initialized: True"},
        {"EG: ready?", "[EG] initialized: True"},
        {"EG: send", "[EG] send a test event"},
        {"Analytics: ready?", "[Analytics] initialized: True"},
        {"Remote: fetch", "[Remote] Fetch successfully"},
        {"Remote: get value", "<color=yellow>[Remote] Please input key</color>"},
        {"Attribution: source", "[Attribution] install source: Organic"},
        {"Ads: show a video", "[Ads] video_ads_open"},
    };
    for (const auto& [title, answer] : buttons) {
        Look("services");
        ASSERT_TRUE(Find(title)) << title;
        Tap(Find(title)->Object());
        app->RunSeconds(0.3);
        EXPECT_THAT(screen->text->Text(), HasSubstr(answer));
    }
    EXPECT_EQ(screen->key->Text(), "");
}

TEST(SocialNetworkStart, NeedsAnAppIdAndCountsEachStart) {
    TestApp app;
    LogLines log;
    const auto network = std::make_shared<social::SocialNetworkStandIn>();
    social::SocialNetwork::Use(network);
    // No app id is known yet, so this call must not reach the network. The list of calls below has
    // no entry for it.
    Singleton::FacebookSDKHelper->Initialize();
    ReadRecord(R"({"_facebookAppID": "77", "_facebookClientToken": "hush"})",
               *Singleton::GameConfigManager()->GameInfo());
    // The failing round gives "Initialize" alone, the second "Initialize" and "ActivateApp". In
    // the third the network is ready, so only "ActivateApp" follows: four calls in all.
    for (const bool isFailing : {true, false, false}) {
        network->failing = isFailing;
        Singleton::FacebookSDKHelper->Initialize();
    }
    EXPECT_THAT(network->calls, testing::ElementsAre("Initialize", "Initialize", "ActivateApp", "ActivateApp"));
    // The client token must not show up in the log.
    EXPECT_EQ(log.Count("hush"), 0);
    // False means that the game is hidden, and its time has to stand still meanwhile.
    network->onGameShown(false);
    EXPECT_EQ(*Time::scale, 0);
}

}  // namespace
}  // namespace app
