#include "app/SignalBus.h"

#include "engine/app/TestApp.h"

namespace app {
namespace {

struct Toast {
    std::string text;
};
struct Revive {};

class SignalBusTest : public testing::Test {
protected:
    SignalBusTest() { project.DeclareSignal<Toast>(); }
    SignalBus::Plain<Toast> Hear(std::string name) {
        return {game.Owner(), [this, name](const Toast& toast) { heard += name + toast.text + " "; }};
    }

    TestApp game;
    std::string heard;
    SignalBus project;
    SignalBus scene{&project}, other{&project};
};

TEST_F(SignalBusTest, SignalsOfAScopeAreHeardBelowIt) {
    const auto b = Hear("b");
    project.Subscribe(Hear("a"));
    scene.Subscribe(b);
    other.Fire(Toast{"1"});
    EXPECT_EQ(std::exchange(heard, ""), "a1 b1 ");

    scene.Unsubscribe(b);
    scene.Fire(Toast{"2"});
    EXPECT_EQ(std::exchange(heard, ""), "a2 ");

    scene.DeclareSignal<Toast>();  // from now on this scene has its own
    scene.Fire(Toast{"3"});
    EXPECT_EQ(heard, "");
}

TEST_F(SignalBusTest, WhatNobodyDeclaredIsLoggedOnTheWayUp) {
    LogLines lines;
    scene.Fire(Revive());
    EXPECT_EQ(lines.Count("'Revive' not declared"), 2);
}

TEST_F(SignalBusTest, KeysKeepSignalsApart) {
    scene.DeclareSignal<int, Toast>();
    scene.Subscribe(1, Hear("one"));
    scene.Subscribe(2, Hear("two"));
    scene.Fire(2, Toast{"!"});
    scene.Fire(3, Toast{"!"});
    EXPECT_EQ(heard, "two! ");
}

TEST_F(SignalBusTest, AFailingHandlerCostsTheOthersNothing) {
    LogLines lines;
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
    const auto all = scene.FireAsync(Toast());
    game.RunSeconds(0.9, 0.1);
    EXPECT_FALSE(all.Done());
    game.RunSeconds(0.3, 0.1);
    EXPECT_TRUE(all.Done());
    EXPECT_EQ(a.done + b.done, 2);
    EXPECT_EQ(heard, "");
}

}  // namespace
}  // namespace app
