// A client of Socket.IO (Engine.IO 4 over WebSocket). Its frames read the line and call the handlers, in the order
// in which things have arrived.
//
//     client->url = "https://battle.invalid/socket.io/?EIO=4&transport=websocket";
//     client->On("message", {this, &Rooms::OnPush});
//     client->Connect();
//
// Three names are its own and never a server's: "open", "error" (with a text) and "close". Every connection that
// this side has not closed ends in one "close", also one that never opened; nothing reconnects.
#pragma once
#include <map>
#include <memory>

#include "engine/base/Event.h"
#include "engine/data/Json.h"
#include "engine/scene/Component.h"

namespace engine {

class WebSocket;
struct SocketIoPacket;

class SocketIoClient : public Component {
public:
    using Listener = Handler<void(const Json&)>;
    static constexpr double OpeningSeconds = 10;

    std::string url;                 // it is led by WebRoutes
    float ackExpirationTime = 1800;  // seconds after which an acknowledgement is no longer awaited
    // The server pings. It may be silent for as long as it has announced, but no longer than these two together.
    float pingInterval = 25, pingTimeout = 60;
    int reconnectDelay = 5, reconnectionAttempts = 0;  // only stored

    // A listener is given the event's first argument.
    void On(const std::string& name, const Listener& listener) { events[name].Add(listener); }
    void Off(const std::string& name, const Listener& listener) { events[name].Remove(listener); }

    // Does nothing while there is a connection, open or not yet.
    void Connect();
    // What has been emitted still goes out. Nobody is called any more.
    void Close();
    bool IsConnected() const { return isOpen; }
    bool IsConnecting() const { return socket && !isOpen; }

    // Dropped unless connected. The acknowledgement is given all of its arguments, as a list.
    void Emit(const std::string& name, Json argument, const Listener& acknowledged = {});

    void OnFrame() override;
    void OnDestroy() override { Close(); }
    static void Describe(TypeBuilder<SocketIoClient>& t);

private:
    struct Awaited {
        Listener listener;
        double since = 0;
    };

    void Hear(const SocketIoPacket& packet);
    void Raise(std::string_view name, const Json& argument = {});
    void End(const std::string& problem);

    std::shared_ptr<WebSocket> socket;
    std::map<std::string, Event<const Json&>, std::less<>> events;
    std::map<std::int64_t, Awaited> awaited;  // by id, so the oldest first
    std::int64_t nextId = 0;
    double deadline = 0;      // for the opening, later for the next sign of life
    double silenceLimit = 0;  // 0 before the handshake
    bool isOpen = false;
    bool hasComplained = false;
};

}  // namespace engine
