#include "engine/device/PlatformService.h"

#include <cstdlib>

#include "engine/data/Files.h"
#include "engine/device/Analytics.h"
#include "engine/device/Attribution.h"
#include "engine/device/CloudFunctions.h"
#include "engine/device/Consent.h"
#include "engine/device/CrashReports.h"
#include "engine/device/Haptics.h"
#include "engine/device/Permissions.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/testing/FrameForTests.h"

namespace engine {
namespace {

class PlatformTest : public testing::Test, public Tracked {
protected:
    PlatformTest() {
        // mkdtemp fills in the six X in place, so the name has to be a writable array.
        char name[] = "/tmp/platform-XXXXXX";
        Files::KeepIn(folder = mkdtemp(name));
        StaticBase::ResetAll();
    }
    ~PlatformTest() override {
        // The statics go first, while their save folder is still in use; then the folder is let go
        // and deleted.
        StaticBase::ResetAll();
        Files::KeepIn("");
        Files::Delete(folder);
    }

    void Frame() {
        FrameDriver::FinishJobs();
        frame.Step();
    }
    template <class T>
    auto After(const Task<T>& task) {
        // Ten frames at most, so that a task that never ends cannot hang the test; a finished task
        // costs no frame.
        for (int i = 0; i < 10 && !task.Done(); ++i) Frame();
        return task.Result();
    }
    template <class Service, class Local>
    static Local& Use() {
        auto local = std::make_shared<Local>();
        // The service's static shares the ownership, which keeps the returned reference valid
        // until another Use or a reset.
        Service::Use(local);
        return *local;
    }

    std::string folder;
    FrameForTests frame;
};

TEST_F(PlatformTest, FreshStandInsAreReady) {
    auto& remote = RemoteConfiguration::Current();
    After(remote.SetLimits(10'000, 0));
    After(remote.Fetch(0));
    EXPECT_EQ(remote.LastStatus(), RemoteConfiguration::Status::Success);
    After(remote.Activate());
    EXPECT_TRUE(remote.AllValues().Has("PARTY_EVENT")) << "the packaged file counts";

    EXPECT_FALSE(After(Consent::Current().UpdateInformation({})));
    EXPECT_EQ(Consent::Current().Status(), ConsentStatus::NotRequired);
    EXPECT_TRUE(Permissions::Current().IsGranted("READ_MUSIC"));
    EXPECT_EQ(After(Permissions::Current().Request("READ_MUSIC")), PermissionAnswer::Granted);
    EXPECT_TRUE(After(Analytics::Current().CheckAvailable()));
    EXPECT_NE(Attribution::Current().InstallId(), "");
    CrashReports::Current().Start({});
    EXPECT_TRUE(CrashReports::Current().IsRunning());
}

TEST_F(PlatformTest, RemoteValuesComeFromTheFileAndStayWhenAFetchFails) {
    auto& remote = Use<RemoteConfiguration, RemoteConfigurationStandIn>();
    Files::Write(Files::Persistent("platform/remote_configuration.json"),
                 R"({"feature_fever": {"is_enabled": true}, "speed": 1.5, "name": "moon"})");
    After(remote.Fetch(0));
    EXPECT_TRUE(remote.AllValues().IsEmpty()) << "only what is activated is read";
    After(remote.Activate());
    // Texts come out bare, the number as "1.5", and the object as compact JSON without the spaces
    // of the file.
    EXPECT_EQ(
        remote.AllValues(),
        (RemoteConfiguration::Values{{"feature_fever", R"({"is_enabled":true})"}, {"speed", "1.5"}, {"name", "moon"}}));
    remote.failing = true;
    After(remote.Fetch(0));
    EXPECT_EQ(remote.LastStatus(), RemoteConfiguration::Status::Failure);
    EXPECT_EQ(remote.AllValues().Count(), 3u);
}

TEST_F(PlatformTest, CloudFunctionsAnswerByName) {
    auto& cloud = Use<CloudFunctions, CloudFunctionsStandIn>();
    Files::Write(Files::Persistent("platform/cloud_functions.json"), R"({"GetTimeServer": {"result_code": 1}})");
    // "Login" is answered by code and "GetTimeServer" by the file; an exception in the code
    // becomes the error text of the answer.
    cloud.Answer("Login", [](const Json& parameters) { return Json::Object({{"name", parameters["name"]}}); });
    cloud.Answer("Broken", [](const Json&) -> Json { throw std::runtime_error("no database"); });

    EXPECT_EQ(After(cloud.Call("Login", Json::Object({{"name", "Ada"}}))).result["name"].Text(), "Ada");
    EXPECT_EQ(After(cloud.Call("GetTimeServer", {})).result["result_code"].Int(), 1);
    EXPECT_EQ(After(cloud.Call("Broken", {})).error, "no database");
    EXPECT_NE(After(cloud.Call("Unknown", {})).error, "");
    // Failing goes before a registered answer: "Login" has succeeded a moment ago.
    cloud.failing = true;
    EXPECT_NE(After(cloud.Call("Login", {})).error, "");
}

TEST_F(PlatformTest, ARequiredFormIsAgreedToWhenShown) {
    auto& consent = Use<Consent, ConsentStandIn>();
    consent.status = ConsentStatus::Required;
    consent.failing = true;
    // A failed form answers code 1 and leaves the status at Required; the successful one below
    // moves it to Obtained.
    EXPECT_EQ(After(consent.ShowForm()).code, 1);
    EXPECT_EQ(consent.Status(), ConsentStatus::Required);
    consent.failing = false;
    EXPECT_FALSE(After(consent.ShowForm()));
    EXPECT_EQ(consent.Status(), ConsentStatus::Obtained);
}

TEST_F(PlatformTest, StandInsCanTakeTheirTime) {
    Time::StepReal();
    auto& permissions = Use<Permissions, PermissionsStandIn>();
    permissions.delay = 2;
    const auto answer = permissions.Request("READ_MUSIC");
    // The answer must come after step 118 and by step 122, which brackets two seconds at about 60
    // steps a second.
    frame.Steps(118);
    EXPECT_FALSE(answer.Done());
    frame.Steps(4);
    EXPECT_TRUE(answer.Done());
}

TEST_F(PlatformTest, CallsAreRemembered) {
    auto& analytics = Use<Analytics, AnalyticsStandIn>();
    analytics.LogEvent({"song_start", {{"id", int64_t(5)}, {"speed", 1.25}}});
    analytics.SetUserProperty("lvl", "3");
    ASSERT_EQ(analytics.events.size(), 1u);
    EXPECT_EQ(analytics.events[0].parameters[1], (AnalyticsParameter{"speed", 1.25}));
    EXPECT_EQ(analytics.calls, (std::vector<std::string>{"LogEvent song_start", "SetUserProperty lvl 3"}));

    auto& haptics = Use<Haptics, HapticsStandIn>();
    Haptics::Current().Play(HapticTypes::MediumImpact);
    EXPECT_EQ(haptics.calls, std::vector<std::string>{"Play MediumImpact"});

    auto& crashes = Use<CrashReports, CrashReportsStandIn>();
    // The filter returns false for "known", so one of the two faults sent is kept.
    crashes.Start({.keepFault = [](const std::string& text) { return text != "known"; }});
    crashes.SendFault("known");
    crashes.SendFault("new");
    EXPECT_EQ(crashes.faults, std::vector<std::string>{"new"});
}

TEST_F(PlatformTest, AttributionReportsAfterTheStart) {
    std::string data;
    Attribution::Current().OnConversionData.Add(this, [&](std::string text) { data = text; });
    Attribution::Current().Start();
    EXPECT_EQ(data, "");
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ((*ReadJson(data))["af_status"].Text(), "Organic");
}

}  // namespace
}  // namespace engine
