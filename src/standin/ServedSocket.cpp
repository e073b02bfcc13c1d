/*
 * Holds messages in one queue between the service and the client. Send applies the faults and
 * queues, and Flush writes from the front as far as time and stalls allow. Timers, Heal and Close
 * call Flush again.
 */
#include "standin/ServedSocket.h"

#include "engine/base/Guard.h"
#include "engine/base/Text.h"
#include "standin/Server.h"

namespace standin {

void ServedSocket::Send(std::string text) {
    if (!isOpen) return;
    const auto fault = server.faults.Take(call.Where(), Faults::Occasion::Message);
    if (fault.drop) return;
    if (fault.garbage) text = server.faults.Garbage(true);
    // A cut by bytes may split a character, and a text message has to be valid UTF-8.
    if (fault.cut >= 0) text = RepairUtf8(text.substr(0, std::size_t(fault.cut)));
    outgoing.push_back({std::move(text), server.Seconds() + fault.delay, fault.stall >= 0, fault.cut >= 0});
    if (fault.delay > 0) {
        // The timer may outlive the socket, and then `this` must not be touched; `alive` tells.
        server.After(fault.delay, [this, watched = std::weak_ptr(alive)] {
            if (!watched.expired()) Flush();
        });
    }
    Flush();
}

void ServedSocket::Close() {
    if (!std::exchange(isOpen, false)) return;
    // Queued behind what is still waiting, so delayed messages go out before the connection
    // closes.
    outgoing.push_back({.closes = true});
    Flush();
}

void ServedSocket::Flush() {
    // Stops at the first message that has to wait, even if later ones are due, which keeps the
    // order.
    while (!isCut && !outgoing.empty() && !outgoing.front().isStalled && outgoing.front().due <= server.Seconds()) {
        auto message = std::move(outgoing.front());
        outgoing.pop_front();
        if (message.text) {
            ++written;
            client.write(std::move(*message.text));
        }
        isCut = message.closes;
        if (isCut) client.close();
    }
}

void ServedSocket::Hear(const std::string& text) {
    ++heard;
    // A copy, for a handler may put another in its place.
    if (const auto handler = OnMessage; handler && isOpen && !isCut) Guarded([&] { handler(text); });
}

void ServedSocket::End() {
    // Taken out first because Abandon clears it. The handler then finds the socket closed, and a
    // Send from it does nothing.
    const auto handler = OnClose;
    Abandon();
    if (handler) Guarded(handler);
}

void ServedSocket::Heal() {
    for (auto& message : outgoing) message.isStalled = false;
    Flush();
}

void ServedSocket::Abandon() {
    isOpen = false;
    isCut = true;
    outgoing.clear();
    client = {};
    OnMessage = nullptr;
    OnClose = nullptr;
}

}  // namespace standin
