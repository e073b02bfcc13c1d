/*
 * Checks how signals travel between a parent bus and two buses below it, and how subscriptions
 * end. The parent declares Toast, so the lower buses use its channel until one declares its own.
 * Handlers write their name and the toast's text into one string, which the tests compare.
 */
#include "app/SignalBus.h"

#include "engine/testing/TestApp.h"

namespace app {
namespace {

struct Toast {
    std::string text;
};
struct Revive {};

class SignalBusTest : public testing::Test {
protected:
    SignalBusTest() { project.DeclareSignal<Toast>(); }
    // The handler belongs to the game's owner object, so it lasts as long as the test unless it is
    // ended by hand.
    SignalBus::Plain<Toast> Hear(std::string name) {
        return {game.Owner(), [this, name](const Toast& toast) { heard += name + toast.text + " "; }};
    }

    TestApp game;
    std::string heard;
    SignalBus project;
    // Both look up to project, which is declared first and so outlives them.
    SignalBus scene{&project}, other{&project};
};

TEST_F(SignalBusTest, SignalsOfAScopeAreHeardBelowIt) {
    const auto b = Hear("b");
    project.Subscribe(Hear("a"));
    scene.Subscribe(b);
    // Fired in one lower scope, yet heard by a subscriber of the other: both end up at project's
    // channel.
    other.Fire(Toast{"1"});
    EXPECT_EQ(std::exchange(heard, ""), "a1 b1 ");

    scene.Unsubscribe(b);
    scene.Fire(Toast{"2"});
    EXPECT_EQ(std::exchange(heard, ""), "a2 ");

    scene.DeclareSignal<Toast>();  // from now on this scene has its own
    // The scene's own declaration now hides project's. Its channel has no subscribers, and nothing
    // is passed on upwards, so a stays silent.
    scene.Fire(Toast{"3"});
    EXPECT_EQ(heard, "");
}

TEST_F(SignalBusTest, WhatNobodyDeclaredIsLoggedOnTheWayUp) {
    LogLines lines;
    scene.Fire(Revive());
    // One line from the scene and one from its parent.
    EXPECT_EQ(lines.Count("'Revive' not declared"), 2);
}

TEST_F(SignalBusTest, KeysKeepSignalsApart) {
    scene.DeclareSignal<int, Toast>();
    scene.Subscribe(1, Hear("one"));
    scene.Subscribe(2, Hear("two"));
    scene.Fire(2, Toast{"!"});
    // Nobody subscribed for 3, which is no error: the declaration covers each int.
    scene.Fire(3, Toast{"!"});
    EXPECT_EQ(heard, "two! ");

    LogLines lines;
    // A key of type double needs a declaration of its own, so this misses in both buses.
    scene.Fire(2.5, Toast());
    EXPECT_EQ(lines.Count("Keyed signal of type 'Toast'"), 2);
}

TEST_F(SignalBusTest, SubscriptionsEndOneByOne) {
    LogLines lines;
    const auto a = Hear("a");
    project.Subscribe(a);
    // The same handler a second time brings a warning but is added, so toast 1 is heard twice.
    // Ending the second subscription leaves the first, which hears toast 2.
    auto second = scene.Subscribe(a);
    EXPECT_EQ(lines.Count("already exists"), 1);
    scene.Fire(Toast{"1"});
    second.End();
    scene.Fire(Toast{"2"});
    scene.Unsubscribe(a);
    scene.Fire(Toast{"3"});
    EXPECT_EQ(heard, "a1 a1 a2 ");
    // Nothing is left to end by now, and that is logged.
    scene.Unsubscribe(a);
    EXPECT_EQ(lines.Count("No subscription found for Toast"), 1);
}

TEST_F(SignalBusTest, AFailingHandlerCostsTheOthersNothing) {
    LogLines lines;
    // Subscribed first and so run first: its exception must not keep the next handler from its
    // turn.
    project.Subscribe(SignalBus::Plain<Toast>(game.Owner(), [](const Toast&) { throw std::runtime_error("burnt"); }));
    project.Subscribe(Hear("a"));
    project.Fire(Toast{"1"});
    EXPECT_EQ(heard, "a1 ");
    EXPECT_EQ(lines.Count("burnt"), 1);
}

class Waiter : public Tracked {
public:
    Task<> Wait(Toast, CancelToken) {
        co_await Seconds(1);
        ++done;
    }
    int done = 0;
};

TEST_F(SignalBusTest, SlowHandlersRunSideBySide) {
    Waiter a, b;
    for (auto* waiter : {&a, &b}) project.SubscribeAsync(SignalBus::Slow<Toast>(waiter, &Waiter::Wait));
    project.Subscribe(Hear("plain"));
    scene.DeclareSignal<int, Toast>();
    // b now waits on two channels, plain and keyed, and counts both: a once and b twice make the 3
    // below.
    scene.SubscribeAsync(7, SignalBus::Slow<Toast>(&b, &Waiter::Wait));
    const auto keyed = scene.FireAsync(7, Toast());
    const auto all = scene.FireAsync(Toast());
    // Each handler takes a second. At 0.9 s none is done, at 1.2 s all are; one after the other,
    // the two of the plain signal would need 2 s.
    game.RunSeconds(0.9, 0.1);
    EXPECT_FALSE(all.Done());
    game.RunSeconds(0.3, 0.1);
    EXPECT_TRUE(all.Done());
    EXPECT_TRUE(keyed.Done());
    EXPECT_EQ(a.done + b.done, 3);
    // FireAsync passes by handlers that were subscribed with Subscribe.
    EXPECT_EQ(heard, "");
}

}  // namespace
}  // namespace app
