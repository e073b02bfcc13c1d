/*
 * Tests Async in a simulated game, along with MainThread and the answers of ParseEngine. Say makes
 * callbacks that append a word to heard, and After runs frames of 0.1 seconds and empties it, so
 * each text it returns holds the words heard since the last look, in the order they ran.
 */
#include "app/Async.h"

#include "app/MainThread.h"
#include "app/ParseEngine.h"
#include "engine/testing/TestApp.h"

namespace app {
namespace {

class AsyncTest : public testing::Test {
protected:
    Callback<> Say(std::string word) {
        return {game.Owner(), [this, word] { heard += word + " "; }};
    }
    std::string After(double seconds) {
        game.RunSeconds(seconds, 0.1);
        return std::exchange(heard, "");
    }

    TestApp game;
    std::string heard;
};

TEST_F(AsyncTest, CallsComeAfterTheirTime) {
    game.RunSeconds(2);
    Async::Call(Say("late"), 0.95f);
    Async::Call(Say("next"));
    Async::Call(Say("thrice"), 0.45f)->Repeat(2, 0.45f);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(After(0.2), "next ");
    EXPECT_EQ(After(0.4), "thrice ");
    // The first "thrice" ran at about 0.5, so its repeat is due at 0.95, as "late" is. Both run in
    // the same frame, the later added first.
    EXPECT_EQ(After(3), "thrice late thrice ");
}

TEST_F(AsyncTest, AnIdHasOneCall) {
    Async::Call(Say("old"), 0.5f, "music");
    Async::Call(Say("new"), 0.5f, "music");
    Async::Call(Say("killed"), 0.5f, "login");
    Async::Call(Say("a"), 0.5f)->SetGroup("menu").SetId("menu-a");
    Async::Call(Say("b"), 0.5f)->SetGroup("menu");
    Async::Kill("login");
    Async::Kill("unknown");
    EXPECT_TRUE(Async::GetById("menu-a"));
    Async::KillGroup("menu");
    EXPECT_EQ(After(1), "new ");

    LogLines lines;
    Async::Kill("");
    // Kill returns before it asks GetById, so just one of the two similar warnings appears.
    EXPECT_EQ(lines.Count("id should not be null or empty"), 1);
}

TEST_F(AsyncTest, WaitsForItsCondition) {
    bool isReady = false;
    Async::Wait({game.Owner(), [&] { return isReady; }}, Say("ready"), 0, "menu");
    LogLines lines;
    EXPECT_EQ(After(10.5), "");
    // About 105 checks at 0.1 seconds pass the 101st once; the next warning would need as many
    // again.
    EXPECT_EQ(lines.Count("Waiting : menu"), 1);
    isReady = true;
    EXPECT_EQ(After(0.2), "ready ");
}

TEST_F(AsyncTest, AFailureOrAnEndOfAnOwnerCostsNobodyElse) {
    LogLines lines;
    // Added first and so run last, after the failures of the others.
    Async::Call(Say("last"));
    Async::Call({game.Owner(), [] { throw std::runtime_error("bad call"); }});
    Async::Wait({game.Owner(), []() -> bool { throw std::runtime_error("bad test"); }}, Say("never"));
    const auto brief = SceneObject::Make("brief");
    Async::Call({brief, [this] { heard += "dead "; }});
    // The action's owner still lives, but that of the condition does not, which is enough to drop
    // the entry.
    Async::Wait({brief, [] { return true; }}, Say("dead"));
    // A call may end others while they are due.
    Async::Call(Say("killed"), 0, "killed");
    // Added after the entry it kills, so it runs before it in the same walk.
    Async::Call({game.Owner(), [] { Async::Kill("killed"); }});
    Destroy(brief);
    EXPECT_EQ(After(0.5), "last ");
    EXPECT_EQ(lines.Count("bad call"), 1);
    EXPECT_EQ(lines.Count("bad test"), 1);
}

TEST_F(AsyncTest, WorkOfOtherThreadsComesWithTheNextFrame) {
    LogLines lines;
    // The join makes sure that all three are handed over before the check that nothing has run
    // yet.
    std::thread([this] {
        MainThread::Do([this] { heard += "first "; });
        MainThread::Do([] { throw std::runtime_error("no answer"); });
        MainThread::Do([this] { heard += "second "; });
    }).join();
    EXPECT_EQ(heard, "");
    game.Step();
    EXPECT_EQ(heard, "first second ");
    EXPECT_EQ(lines.Count("MainThread.Process() - Execute error: no answer"), 1);
}

TEST_F(AsyncTest, CloudFunctionsShareTheirAnswersForAMinute) {
    const auto cloud = std::make_shared<CloudFunctionsStandIn>();
    // Counts real calls, so a repeated number shows a kept answer.
    std::atomic<int> calls = 0;
    for (const auto* name : {"top", "friends"}) cloud->Answer(name, [&](const Json&) { return Json(++calls); });
    CloudFunctions::Use(cloud);
    const auto ask = [&](const std::string& name, bool force = false) {
        const auto task = ParseEngine::CallFunctionAsync<int>(name, Json::Object(), force);
        game.RunUntil([&] { return task.Done(); });
        return task.Result().result;
    };
    EXPECT_EQ(ask("top|5"), 1);
    EXPECT_EQ(ask("top|5"), 1);
    EXPECT_EQ(ask("friends|5"), 2);  // the same key of another function
    EXPECT_EQ(ask("top|5", true), 3);
    game.RunSeconds(61, 1);
    EXPECT_EQ(ask("top|5"), 4);

    const auto lost = ParseEngine::CallFunctionAsync<int>("unknown", Json::Object());
    game.RunUntil([&] { return lost.Done(); });
    EXPECT_NE(lost.Result().error, "");
    EXPECT_EQ(lost.Result().code, -101);
    // The answers refer to calls, which ends with this test.
    CloudFunctions::Use(nullptr);
}

}  // namespace
}  // namespace app
