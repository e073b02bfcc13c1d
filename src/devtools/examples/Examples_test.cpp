/*
 * Runs the example scenes and checks them by their log: a test presses a key or calls a method,
 * then counts the lines this brought. A new LogLines is made before each measured action, so that
 * earlier lines don't count. The test without a game builds its objects by hand instead.
 */
#include "devtools/examples/ChildContainers.h"
#include "devtools/examples/ExampleInstallers.h"
#include "devtools/examples/SignalExamples.h"
#include "engine/base/Log.h"
#include "engine/ui/Touches.h"

namespace devtools {
namespace {

// Down and up get a frame each, so code that asks WasKeyPressed in OnFrame can see the press. The
// time after that lets newly built objects start.
void PressKey(TestApp& game, Key key) {
    for (const bool isDown : {true, false}) {
        Touches::FeedKey(key, isDown);
        game.Step();
    }
    game.RunSeconds(0.1);
}

TEST(InjectionExample, EachInstallerGivesItsServicesAndTheSpaceKeyLeavesNothingBehind) {
    TestApp game({.scene = "InjectionExample"});
    game.RunSeconds(0.1);
    const auto installer = Assets::Load<app::ScriptableObjectInstaller>("examples/installer_c");
    auto* third = dynamic_cast<injection::ExampleSOInstallerC*>(installer.Get());
    std::map<std::string, size_t> objects;
    for (int round = 0; round < 24; ++round) {
        // Set before the key press, because the build it sets off is to use it. Alternating covers
        // both ways of installer C.
        third->_usingFactoryWithContext = round % 2 == 0;
        LogLines log;
        PressKey(game, Key::Space);
        // The counts become flags, so a sum of 1 means that one installer's service has spoken,
        // however many lines it wrote.
        const bool isA = log.Count("MonoServiceA"), isB = log.Count("MonoServiceB"), isC = log.Count("MonoServiceC");
        ASSERT_EQ(isA + isB + isC, 1);
        EXPECT_EQ(log.Count(isC ? "Injected service: ExampleClassServiceC" : "Injected service: ExampleClassServiceB"),
                  1);
        EXPECT_EQ(log.Count("service name: ExampleClassServiceC"), isA ? 3 : isB ? 0 : 4);
        EXPECT_EQ(log.Count("created using MovingObjectFactory"), isC && third->_usingFactoryWithContext ? 3 : 0);
        // The lambda way writes one line in all, the factory way one for each of three objects;
        // both must end with 4 MovingObjects.
        EXPECT_EQ(log.Count("using lambda factory"), isC && !third->_usingFactoryWithContext);
        EXPECT_EQ(log.Count("from : ParentContainerService") + log.Count("from: ChildContainerService"), 2);
        EXPECT_EQ(Scenes::FindAll<injection::MovingObject>().size(), isC ? 4u : 1u);
        const auto count = Scenes::FindAll<Component>().size();
        // emplace keeps the first count for each installer and hands it back in later rounds, so
        // objects left over from an earlier build would show as a difference.
        EXPECT_EQ(objects.emplace(isA ? "A" : isB ? "B" : "C", count).first->second, count);
    }
    EXPECT_EQ(objects.size(), 3u);

    const auto lamp = Scenes::FindFirst<injection::MovingObject>()->Object();
    // The end of a move must fall between the two position checks.
    game.RunSeconds(1.9);
    EXPECT_GT(lamp->Position().x, 2.4f);
    game.RunSeconds(0.3);
    EXPECT_LT(lamp->Position().x, -2.5f) << "it has jumped back";
}

TEST(InjectionExample, AUserWithoutItsServicesSaysSo) {
    TestApp game({.game = false});
    LogLines log;
    const auto kept = MakeShared<injection::ExampleLogger>();
    const Ref<injection::ILogger> logger = Ref(kept.Get());
    const auto user = game.Owner()->AddComponent<injection::ChildContainerMono>();
    user->Construct(nullptr, nullptr, logger);
    game.Step();
    EXPECT_EQ(log.Count("service is not injected properly."), 2);
    // This class draws from 100 upwards, so a number such as 137 matches the text "Number: 1"
    // below.
    injection::ExampleClassServiceB::ExampleClassServiceC(logger).LogClassServiceName();
    EXPECT_EQ(log.Count("service name: ExampleClassServiceC | Number: 1"), 1);
}

TEST(SignalExample, SignalsReachWhoHasSubscribedAboveOrInTheirContainer) {
    TestApp game({.scene = "SignalExample"});
    game.RunSeconds(0.1);
    // The first count depends on the capital R and small s: "ExampleSignalSubscriber Received
    // Signal" and "SubContainerSignalSubscriberA received signal" are left to the other counts.
    const auto heard = [&](const std::function<void()>& fire) {
        LogLines log;
        fire();
        return std::vector{log.Count("Received signal") + log.Count("Received keyed"),
                           log.Count("ExampleSignalSubscriber"), log.Count("SubscriberA"), log.Count("SubscriberB")};
    };
    using testing::ElementsAre;
    const auto below = Scenes::FindFirst<signals::ExampleSubContainer>();
    const auto pressA = [&] { PressKey(game, Key{'a'}); };
    EXPECT_THAT(heard(pressA), ElementsAre(2, 1, 1, 1));
    EXPECT_THAT(heard(pressA), ElementsAre(2, 1, 1, 0));
    EXPECT_THAT(heard([&] { below->FireSignal(); }), ElementsAre(1, 1, 0, 0));
    EXPECT_THAT(heard([&] { below->FireKeyedSignal1(); }), ElementsAre(1, 0, 1, 1));
    EXPECT_THAT(heard([&] { below->FireKeyedSignal1(); }), ElementsAre(1, 0, 1, 0));
    EXPECT_THAT(heard([&] { below->FireKeyedSignal2(); }), ElementsAre(1, 0, 1, 1));
    EXPECT_THAT(heard([&] { PressKey(game, Key::Space); }), ElementsAre(1, 0, 0, 0));
    // Ends only the container's own subscriptions, so the first count drops from 2 to 1 while the
    // scope still hears the key.
    app::DisposeSubscriptions(below.Get());
    EXPECT_THAT(heard(pressA), ElementsAre(1, 1, 1, 0));
}

}  // namespace
}  // namespace devtools
