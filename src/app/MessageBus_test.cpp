/*
 * Checks the order, timing and failure rules of the bus by what its listeners write. Each listener
 * appends its name and the message's data to one string shared by the fixture, and Heard() empties
 * that string, so each expectation covers only what came since the last one. High priority
 * messages arrive within the call; announced ones wait for game.Step().
 */
#include "app/MessageBus.h"

#include "engine/testing/TestApp.h"

namespace app {
namespace {

using enum MessageBusType;

class Listener : public Tracked {
public:
    Listener(std::string name, std::string& heard) : name(std::move(name)), heard(heard) {}
    void Hear(const Message& message) {
        heard += name + message.data.ToText() + " ";
        // Runs after the text is written, so a hook that throws still leaves a trace of its
        // listener.
        if (onHear) onHear();
    }
    std::function<void()> onHear;

private:
    std::string name;
    std::string& heard;
};

class MessageBusTest : public testing::Test {
protected:
    void Subscribe(Listener& listener, MessageBusType type = StartSong) {
        bus->Subscribe(type, {&listener, &Listener::Hear});
    }
    std::string Heard() { return std::exchange(heard, ""); }

    TestApp game;
    Ref<MessageBus> bus = MessageBus::Instance();
    // Stands before the listeners, which keep a reference to it, and so outlives them.
    std::string heard;
    Listener a{"a", heard}, b{"b", heard}, c{"c", heard};
};

TEST_F(MessageBusTest, LastSubscribedHearsFirst) {
    // The second subscription of a does not double it but moves it to the front: a, b, c, a is
    // heard as "a c b ".
    for (auto* listener : {&a, &b, &c, &a}) Subscribe(*listener);
    MessageBus::AnnouceHighPriorityMessage(StartSong);
    EXPECT_EQ(Heard(), "a c b ");

    Subscribe(a, EndGame);
    bus->Unsubscribe(StartSong, {&a, &Listener::Hear});
    // Ending a subscription that never was must leave the others of a alone: it still hears
    // EndGame below.
    bus->Unsubscribe(MoodChange, {&a, &Listener::Hear});
    MessageBus::AnnouceHighPriorityMessage(StartSong);
    MessageBus::AnnouceHighPriorityMessage(EndGame);
    EXPECT_EQ(Heard(), "c b a ");
}

TEST_F(MessageBusTest, ChangesDuringAMessageCountFromTheNextOn) {
    Subscribe(a);
    Subscribe(b);
    // As the later subscriber b hears first, so its hook changes the list while a is still to
    // come. Message 1 goes by the old list and reaches a but not c; message 2 goes by the new one.
    b.onHear = [&] {
        bus->Unsubscribe(StartSong, {&a, &Listener::Hear});
        Subscribe(c);
    };
    MessageBus::AnnouceHighPriorityMessage({StartSong, 1});
    MessageBus::AnnouceHighPriorityMessage({StartSong, 2});
    EXPECT_EQ(Heard(), "b1 a1 c2 b2 ");
}

TEST_F(MessageBusTest, OwnersThatAreGoneHearNothing) {
    Subscribe(a);
    {
        // Ends with the block without unsubscribing; its end alone must silence it.
        Listener brief("x", heard);
        Subscribe(brief);
    }
    MessageBus::AnnouceHighPriorityMessage(StartSong);
    EXPECT_EQ(Heard(), "a ");
}

TEST_F(MessageBusTest, AnnouncedMessagesWaitForTheirFrameAndShareIt) {
    Subscribe(a);
    MessageBus::Announce({StartSong, 0});  // before the start: dropped
    bus->Initialize();
    // Hearing one message now takes 10 ms of the frame. After 10 ms the queue still goes on, after
    // 20 ms it leaves the rest for the next step, so five messages take three steps: 2, 2 and 1.
    a.onHear = [&] { game.Spend(0.010); };
    for (int i = 1; i <= 5; ++i) MessageBus::Announce({StartSong, i});
    EXPECT_EQ(Heard(), "");
    MessageBus::AnnouceHighPriorityMessage({StartSong, 9});
    EXPECT_EQ(Heard(), "a9 ");
    game.Step();
    EXPECT_EQ(Heard(), "a1 a2 ");
    game.Step();
    EXPECT_EQ(Heard(), "a3 a4 ");
    game.Step();
    EXPECT_EQ(Heard(), "a5 ");
}

TEST_F(MessageBusTest, AFailureReachesTheSenderAndCostsTheQueueOneFrame) {
    bus->Initialize();
    Subscribe(a);
    Subscribe(b);
    b.onHear = [] { throw std::runtime_error("no song"); };
    // Since b hears first and throws, a is not reached, and the sender gets the exception.
    EXPECT_THROW(MessageBus::AnnouceHighPriorityMessage({StartSong, 1}), std::runtime_error);
    EXPECT_EQ(Heard(), "b1 ");

    LogLines lines;
    for (int i = 2; i <= 3; ++i) MessageBus::Announce({StartSong, i});
    // Here no sender is left to catch it: the step logs the failure and stops, with message 3
    // still queued. Message 2 is not tried again, so a never hears it.
    game.Step();
    EXPECT_EQ(Heard(), "b2 ");
    b.onHear = nullptr;
    game.Step();
    EXPECT_EQ(Heard(), "b3 a3 ");
    EXPECT_EQ(lines.Count("no song"), 1);
}

}  // namespace
}  // namespace app
