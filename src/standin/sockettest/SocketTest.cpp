// The other end of the developers' socket exchange: it greets with one "message", and acknowledges "bop".
#include "engine/data/SocketIoPacket.h"
#include "standin/Service.h"

namespace standin {

// The class itself keeps no state between connections: the sid lives in the closure of its own
// socket, so several clients can talk at once. A Connect is answered twice, first with that same
// sid and then with the greeting.
class SocketTest : public Service {
    using Kind = SocketIoPacket::Kind;
    static constexpr int PingSeconds = 25;

    void Routes(Router& r) override {
        r.Socket("/socket.io", [this](Shared<Socket> socket) {
            const auto sid = Random().Guid();
            socket->OnMessage = [socket, sid](const std::string& text) { Hear(*socket, sid, text); };
            // The client is told milliseconds, while the timer below takes seconds: 25 goes out as
            // 25000. Both come from PingSeconds and so stay in step.
            const auto terms = Json::Object({{"sid", sid},
                                             {"upgrades", Json::List()},
                                             {"pingInterval", PingSeconds * 1000},
                                             {"pingTimeout", 20000}});
            socket->Send(SocketIoPacket{.kind = Kind::Handshake, .data = terms}.Write());
            KeepPinging(socket);
        });
    }

    void KeepPinging(const Shared<Socket>& socket) {
        // Each ping orders the next one. After a close the chain ends at its next turn, and until
        // then the closure holds the socket.
        After(PingSeconds, [this, socket] {
            if (!socket->IsOpen()) return;
            socket->Send(SocketIoPacket{.kind = Kind::Ping}.Write());
            KeepPinging(socket);
        });
    }

    static void Hear(Socket& socket, const std::string& sid, const std::string& text) {
        const auto packet = SocketIoPacket::Read(text);
        if (!packet) return;
        if (packet->kind == Kind::Close || packet->kind == Kind::Disconnect) return socket.Close();
        if (packet->kind == Kind::Connect) {
            socket.Send(SocketIoPacket{.kind = Kind::Connect, .data = Json::Object({{"sid", sid}})}.Write());
            const auto greeting = Json::List({"message", Json::Object({{"rep", 1}})});
            socket.Send(SocketIoPacket{.kind = Kind::Event, .data = greeting}.Write());
        }
        // An Ack goes back under the id of its event, so a "bop" without an id gets no answer.
        if (packet->kind == Kind::Event && packet->id && packet->data[0].TextView() == "bop")
            socket.Send(SocketIoPacket{Kind::Ack, packet->id, Json::List({"boop"})}.Write());
    }
};
REGISTER_SERVICE("socket-test", SocketTest);

}  // namespace standin
