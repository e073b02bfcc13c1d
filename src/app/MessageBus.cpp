/*
 * Keeps a handler list for each message type and a queue of waiting messages. Announcing only
 * queues; OnFrame takes messages from the front while time is left and dispatches them, but not
 * before Initialize has been called.
 */
#include "app/MessageBus.h"

#include "engine/base/Time.h"

namespace app {

void MessageBus::Initialize() {
    normalMSGs.clear();
    isInit = true;
}

MessageBus::Handlers& MessageBus::Changeable(MessageBusType type) {
    auto& handlers = listeners[type];
    if (!handlers) {
        handlers = std::make_shared<Handlers>();
    } else if (handlers.use_count() > 1) {
        // A dispatch in progress shares the list, so the change goes into a copy: a handler can
        // unsubscribe while it is being called, and that dispatch still walks the old list.
        handlers = std::make_shared<Handlers>(*handlers);
    }
    std::erase_if(*handlers, [](const MessageHandler& handler) { return !handler.Hears(); });
    return *handlers;
}

void MessageBus::Subscribe(MessageBusType type, const MessageHandler& handler) {
    const auto bus = Instance();
    if (!bus) return;
    auto& handlers = bus->Changeable(type);
    std::erase(handlers, handler);
    handlers.push_back(handler);
}

void MessageBus::Unsubscribe(MessageBusType type, const MessageHandler& handler) {
    const auto bus = Instance();
    if (bus && bus->listeners.contains(type)) std::erase(bus->Changeable(type), handler);
}

void MessageBus::Subscribe(const Listeners& all) {
    for (const auto& [type, handler] : all) Subscribe(type, handler);
}

void MessageBus::Unsubscribe(const Listeners& all) {
    for (const auto& [type, handler] : all) Unsubscribe(type, handler);
}

void MessageBus::SendMessage(Message message, bool immidiately) {
    if (immidiately) {
        DispatchMessage(message);
    } else {
        normalMSGs.push_back(std::move(message));
    }
}

void MessageBus::Announce(Message message) {
    if (const auto bus = Instance()) bus->SendMessage(std::move(message), false);
}

void MessageBus::AnnouceHighPriorityMessage(const Message& message) {
    if (const auto bus = Instance()) bus->DispatchMessage(message);
}

void MessageBus::DispatchMessage(const Message& message) {
    const auto found = listeners.find(message.messageType);
    if (found == listeners.end()) return;
    const auto snapshot = found->second;
    for (auto handler = snapshot->rbegin(); handler != snapshot->rend(); ++handler) (*handler)(message);
}

void MessageBus::OnFrame() {
    if (!isInit || normalMSGs.empty()) return;
    lastBreakTime = Time::Real();
    // The time is checked between messages, not within one, so a slow handler can overrun the
    // frame's share. What handlers announce meanwhile joins the end and may still go out in this
    // frame.
    while (!normalMSGs.empty() && Time::Real() - lastBreakTime < MAX_FRAME_TIME) {
        // Taken out first, so that a message whose handler throws does not come again in the next
        // frame.
        const auto message = std::move(normalMSGs.front());
        normalMSGs.pop_front();
        DispatchMessage(message);
    }
}

void MessageBus::Describe(TypeBuilder<MessageBus>& t) { t.Base<MonoSingleton>(); }
REGISTER_COMPONENT(MessageBus);

}  // namespace app
