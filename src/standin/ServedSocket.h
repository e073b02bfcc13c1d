// The server's side of a socket. What the service sends passes the faults here and keeps its order; then it goes to
// the wire, or to a test's scripted client.
#pragma once
#include <cstdint>
#include <deque>
#include <memory>

#include "standin/Socket.h"

namespace standin {

class Server;

class ServedSocket final : public Socket {
public:
    struct Client {
        std::function<void(std::string text)> write;
        std::function<void()> close;  // End follows, but not within this call
        int port = 0;
    };

    ServedSocket(Server& server, Client client) : server(server), client(std::move(client)) {}

    void Send(std::string text) override;
    void Close() override;
    bool IsOpen() const override { return isOpen; }

    void Hear(const std::string& text);
    // The connection is gone.
    void End();
    // Lets out what a fault has stalled.
    void Heal();
    // The server ends: nobody is told.
    void Abandon();

    int ClientPort() const { return client.port; }
    // Whether all that either side has sent has arrived, but for what faults hold back.
    bool IsLevelWith(std::int64_t clientSent, std::int64_t clientReceived) const {
        return !isCut && heard == clientSent && written == clientReceived;
    }

private:
    struct Message {
        std::optional<std::string> text;
        double due = 0;
        bool isStalled = false;
        bool closes = false;
    };

    void Flush();

    Server& server;
    Client client;
    std::deque<Message> outgoing;
    std::int64_t heard = 0, written = 0;
    bool isOpen = true;                                            // to the service
    bool isCut = false;                                            // to the client
    const std::shared_ptr<bool> alive = std::make_shared<bool>();  // watched by its timers
};

}  // namespace standin
