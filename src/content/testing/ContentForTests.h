// The content client against the stand-in server, in a game without screens.
#pragma once
#include <gtest/gtest.h>

#include "app/Deployment.h"
#include "content/LykHelper.h"
#include "content/client/GameService.h"
#include "content/client/LykSDK.h"
#include "content/client/Utils.h"
#include "content/tracing/HoneycombManager.h"
#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/device/Analytics.h"
#include "engine/testing/TestApp.h"
#include "standin/content/ContentService.h"
#include "standin/testing/StandInForTests.h"

namespace content {

// Each test gets its own game on an empty folder of saves. Sdk and Session look up the current
// client at every call, so use them afresh after Restart and keep no reference across it.
class ContentTest : public testing::Test {
protected:
    // The members are built before this body runs, so the servers already stand when the first
    // game starts. A derived fixture can pass further services.
    explicit ContentTest(const std::vector<standin::ServiceEntry>& more = {}) : servers(more) {
        Files::Delete(saves);
        Restart();
    }
    ~ContentTest() override {
        // The game goes first, while its folder is still there.
        app.reset();
        Files::Delete(saves);
    }

    // Memory is lost and files stay, as when a player quits and comes back.
    void Restart() {
        app.reset();
        app.emplace(TestApp::Options{.saves = saves});
    }
    static Ref<LykSDK> Sdk() { return LykHelper::Sdk(); }
    static GameService& Session() { return Sdk()->GameService(); }
    standin::ContentService& Service() { return servers.Get<standin::ContentService>(); }

    void SignIn() {
        Sdk()->Initialize();
        // A failed ASSERT leaves only this function; the test itself goes on.
        ASSERT_TRUE(app->RunUntil([] { return Sdk()->CurrentInitState == InitState::Successful; }));
        servers.ForgetCalls();
    }

    // Begins an operation with a reply, and gives what that hears: once, and with all spans finished.
    template <class T>
    SdkResponse<T> Await(const std::function<void(Reply<T>)>& begin, double frame = 1.0 / 60) {
        // Shared with the callback, so a reply that comes after Await has returned still has
        // somewhere to go.
        const auto heard = MakeShared<std::vector<SdkResponse<T>>>();
        begin([heard](const SdkResponse<T>& response) { heard->push_back(response); });
        app->RunUntil([&] { return !heard->empty(); }, 600, frame);
        // One more frame gives a second reply, or a span left open, the chance to show up in the
        // checks below.
        app->Step();
        EXPECT_EQ(heard->size(), 1u);
        EXPECT_EQ(Sdk()->HoneycombManager()->OpenActivities().size(), 0u);
        return heard->at(0);
    }
    SdkResponse<SingleSongResponse> AskFor(const std::string& id, double frame = 1.0 / 60) {
        return Await<SingleSongResponse>([&](auto reply) { Session().GetSong(id, reply); }, frame);
    }

    // The paths that the client has asked since the last time.
    std::string TakeCalls() {
        std::vector<std::string> paths;
        // Calls to other services are left out of the answer.
        for (const auto& call : servers.Calls())
            if (call.service == "songs" || call.service == "canned" || call.service.starts_with("content"))
                paths.push_back(call.path);
        servers.ForgetCalls();
        return Join(paths, " ");
    }

    static std::vector<AnalyticsEvent>& Events() {
        return dynamic_cast<AnalyticsStandIn&>(Analytics::Current()).events;
    }
    static Json Parameters(const AnalyticsEvent& event) {
        Json all;
        for (const auto& [name, value] : event.parameters) std::visit([&](auto any) { all.Set(name, any); }, value);
        return all;
    }

    standin::StandInForTests servers;
    // The process id keeps test programs that run side by side out of each other's folders.
    const std::string saves = "/tmp/lampfall-content-" + std::to_string(getpid());
    std::optional<TestApp> app;
    LogLines lines;
};

}  // namespace content
