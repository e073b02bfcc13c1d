// The channel between parts of the game that do not know each other.
//
//     MessageBus::Subscribe(MessageBusType::CoinChanged, {this, &CoinBar::OnCoinChanged});
//     MessageBus::Announce({MessageBusType::CoinChanged, ChangedData{100, 150}});
//
// Announced messages wait for the next frame, in their order, and share 1/60 s of it: a burst is spread over frames.
// Who cannot wait uses AnnouceHighPriorityMessage, which overtakes them all. The handler that subscribed last hears
// first; one that throws keeps the message from those behind it, and a sender at high priority learns of it.
#pragma once
#include <deque>
#include <unordered_map>

#include "app/Message.h"
#include "app/Singletons.h"
#include "engine/base/Handler.h"

namespace app {

class MessageBus : public MonoSingleton<MessageBus> {
public:
    using MessageHandler = Handler<void(const Message&)>;

    // Starts delivery; what was announced before is dropped.
    void Initialize();

    // One that is subscribed already moves to the end. A handler ends with its owner. These, and the announcements, do
    // nothing once the game has ended.
    static void Subscribe(MessageBusType type, const MessageHandler& handler);
    static void Unsubscribe(MessageBusType type, const MessageHandler& handler);
    // For those who hear of several messages.
    using Listeners = std::vector<std::pair<MessageBusType, MessageHandler>>;
    static void Subscribe(const Listeners& all);
    static void Unsubscribe(const Listeners& all);

    void SendMessage(Message message, bool immidiately);
    static void Announce(Message message);
    static void AnnouceHighPriorityMessage(const Message& message);

    void OnFrame() override;

    static void Describe(TypeBuilder<MessageBus>& t);

private:
    using Handlers = std::vector<MessageHandler>;

    void DispatchMessage(const Message& message);
    Handlers& Changeable(MessageBusType type);

    // A dispatch walks the list that it found; a change meanwhile makes a new one.
    std::unordered_map<MessageBusType, std::shared_ptr<Handlers>> listeners;
    std::deque<Message> normalMSGs;
    double lastBreakTime = 0;
    float MAX_FRAME_TIME = 1.0f / 60;
    bool isInit = false;
};

}  // namespace app
