/*
 * Runs the downloader against a local server through one scenario in which each step builds on the
 * cache that the step before has left.
 */
#include "events/news/CSConfigDownloader.h"

#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"

namespace events {
namespace {

TEST(Definitions, AreKeptForGoodOnceTheyAreWhole) {
    TestApp app;
    LocalServer server;
    std::string text;
    const auto ask = [&] {
        // Each call gets its own log, so that the refusal of an earlier answer cannot end this
        // wait. A refused answer brings no callback, and the log line is the only sign of it.
        const LogLines log;
        text.clear();
        CSConfigDownloader::DownloadConfig({server.Address("/news/spring.json")},
                                           {app.Owner(), [&](std::string answer) { text = answer; }});
        app.RunUntil([&] { return !text.empty() || log.Count("It is no JSON object"); });
        return text;
    };
    // A network's page to sign in is none.
    server.Answer("/news/spring.json", {.body = "<html>Please sign in.</html>"});
    EXPECT_EQ(ask(), "");
    const std::string spring = R"({"popupId": "spring"})";
    server.Answer("/news/spring.json", {.body = spring});
    EXPECT_EQ(ask(), spring);
    // Nor is what a loss of power has left.
    for (const std::string damaged : {"", R"({"popupId": "spr)", "<html>"}) {
        // This overwrites the kept copy directly; "spring" is the name that the address yields.
        CSConfigDownloader::SaveFileToCache("spring", damaged);
        EXPECT_EQ(ask(), spring);
    }
    // The last round has put a whole copy back, so the server's new text is not asked for.
    server.Answer("/news/spring.json", {.body = R"({"popupId": "other"})"});
    EXPECT_EQ(ask(), spring) << "a changed file needs a new name";
}

}  // namespace
}  // namespace events
