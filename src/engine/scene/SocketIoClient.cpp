/*
 * Speaks Socket.IO over a WebSocket, driven by OnFrame: it moves the line on, takes the messages
 * and hands each packet to Hear, which answers the server or calls listeners. The handshake sets
 * silenceLimit and the connect packet then sets isOpen; only from there on are events passed on
 * and emits sent. One deadline serves the opening and the silence after it. A listener may close,
 * reconnect or destroy the client, so state is settled before listeners are called and checked
 * again afterwards.
 */
#include "engine/scene/SocketIoClient.h"

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/data/SocketIoPacket.h"
#include "engine/data/WebRoutes.h"
#include "engine/data/WebSocket.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

using PacketKind = SocketIoPacket::Kind;
using State = SteppedSocket::Progress::State;

// Keeps a closing socket alive and moving until it is through. The shared runner carries this,
// since the client may be gone or have begun another connection.
Routine SeeOff(std::shared_ptr<WebSocket> socket) {
    while (socket->Carry().state != State::Closed) co_await NextFrame();
}

}  // namespace

void SocketIoClient::Connect() {
    if (socket) return;
    socket = std::make_shared<WebSocket>(WebRoutes::Lead(url));
    deadline = Time::Unscaled() + OpeningSeconds;
    silenceLimit = 0;
    hasComplained = false;
}

void SocketIoClient::Close() {
    const auto leaving = std::exchange(socket, nullptr);
    if (!leaving) return;
    // End clears isOpen beforehand, so the farewell packet goes out only when this side closes.
    if (std::exchange(isOpen, false)) leaving->Send(SocketIoPacket{.kind = PacketKind::Disconnect}.Write());
    awaited.clear();
    leaving->Close();
    if (Playing()) SharedRunner().RunRoutine(SeeOff(leaving));
}

void SocketIoClient::Emit(const std::string& name, Json argument, const Listener& acknowledged) {
    if (!isOpen) return;
    SocketIoPacket packet{.kind = PacketKind::Event, .data = Json::List({name, std::move(argument)})};
    if (acknowledged) {
        packet.id = nextId++;
        // Ids keep growing across connections, so the first entry is the oldest and the expiry in
        // OnFrame need look only there.
        awaited[*packet.id] = {acknowledged, Time::Unscaled()};
    }
    socket->Send(packet.Write());
}

void SocketIoClient::OnFrame() {
    const auto line = socket;  // a listener may close it, or begin another
    if (!line) return;
    const Ref<Component> self(this);
    const bool hasEnded = line->Carry().state == State::Closed;
    for (const auto& message : line->Take()) {
        if (const auto packet = message.isText ? SocketIoPacket::Read(message.bytes) : std::nullopt) {
            Hear(*packet);
            if (!self || socket != line) return;
            if (isOpen) deadline = Time::Unscaled() + silenceLimit;
        } else if (!std::exchange(hasComplained, true)) {
            Log::Warning("Socket.IO: the server sends packets that can't be read");
        }
    }
    // Comes after the messages, so that what arrived together with the end is still heard.
    if (hasEnded) return End(line->Problem());
    if (Time::Unscaled() > deadline) return End(isOpen ? "the server is silent" : "the server does not answer");
    if (!awaited.empty() && Time::Unscaled() - awaited.begin()->second.since > ackExpirationTime)
        awaited.erase(awaited.begin());
}

void SocketIoClient::Hear(const SocketIoPacket& packet) {
    switch (packet.kind) {
        case PacketKind::Handshake: {
            if (silenceLimit > 0) return;
            const double told = (packet.data["pingInterval"].Number() + packet.data["pingTimeout"].Number()) / 1000;
            const double own = std::max(pingInterval + pingTimeout, 1.0f);
            // The server tells milliseconds: 25000 and 20000 give 45 seconds, less than the own 25
            // + 60 = 85, so 45 holds; 90 would be cut to 85. The own sum counts as at least 1, so
            // the limit never stays at 0, which stands for no handshake yet.
            silenceLimit = told > 0 ? std::min(told, own) : own;
            return socket->Send(SocketIoPacket{.kind = PacketKind::Connect}.Write());
        }
        case PacketKind::Connect:
            if (silenceLimit > 0 && !std::exchange(isOpen, true)) Raise("open");
            return;
        case PacketKind::Ping:
            return socket->Send(SocketIoPacket{.kind = PacketKind::Pong}.Write());
        case PacketKind::Pong:
            return;
        case PacketKind::Event: {
            const auto name = packet.data[0].TextView();
            if (isOpen && name != "open" && name != "close" && name != "error") Raise(name, packet.data[1]);
            return;
        }
        case PacketKind::Ack:
            // Taken out before the call, so a second answer with this id finds nothing, and the
            // listener may emit or close without touching its own entry.
            if (const auto asked = awaited.extract(*packet.id)) Guarded([&] { asked.mapped().listener(packet.data); });
            return;
        case PacketKind::Refusal:
            return End("the server refuses the connection");
        case PacketKind::Close:
        case PacketKind::Disconnect:
            return End("");
    }
}

void SocketIoClient::Raise(std::string_view name, const Json& argument) {
    if (const auto event = events.find(name); event != events.end()) event->second.Raise(argument);
}

void SocketIoClient::End(const std::string& problem) {
    const Ref<Component> self(this);
    isOpen = false;
    // Lets go of the socket before anyone is told, so a listener may connect anew at once.
    Close();
    if (!problem.empty()) {
        Log::Info("Socket.IO: " + problem);
        Raise("error", problem);
    }
    if (self) Raise("close");
}

void SocketIoClient::Describe(TypeBuilder<SocketIoClient>& t) {
    using C = SocketIoClient;
    t.Base<Component>();
    t.Fields<&C::url, &C::reconnectDelay, &C::ackExpirationTime, &C::pingInterval, &C::pingTimeout,
             &C::reconnectionAttempts>();
}
REGISTER_COMPONENT(SocketIoClient);

}  // namespace engine
