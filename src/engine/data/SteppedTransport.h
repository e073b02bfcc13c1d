// Web requests for frames that are stepped (tests, --picture, --script), where seconds of game time would else pass
// during one request. Each frame sends the new requests one after the other and waits for them, so they end in the
// same frame and order in every run. Time limits count in the frames' time. Main thread only.
#pragma once
#include <memory>
#include <vector>

#include "engine/data/WebTransport.h"

namespace engine {

class SteppedTransport : public WebTransport {
public:
    void Send(std::shared_ptr<WebExchange> exchange) override;
    void Step(double seconds) override;
    // Forgets the requests that are under way; they never end.
    void DropAll();

protected:
    // Returns when a request that has just gone out has ended or will not end soon: here, after 2 real seconds.
    virtual void AwaitAnswer(const WebExchange& exchange);
    // Returns when one that was aborted or has run out of time has ended.
    virtual void AwaitStop(const WebExchange& exchange) { SteppedTransport::AwaitAnswer(exchange); }

private:
    struct Running {
        std::shared_ptr<WebExchange> exchange;
        double age = 0;
    };

    std::shared_ptr<WebTransport> carrier;  // made for the first request
    std::vector<std::shared_ptr<WebExchange>> waiting;
    std::vector<Running> running;
};

// A WebSocket client that stepped frames can wait for. Each one that lives is known here.
class SteppedSocket {
public:
    struct Progress {
        // Busy is connecting or closing.
        enum class State { Closed, Busy, Open } state = State::Closed;
        int localPort = 0, remotePort = 0;
        std::int64_t sent = 0, received = 0;  // messages on this connection: all handed over, all read in
    };

    // Reads and writes what it can without waiting. It calls nobody: messages are delivered by the client's own frame.
    virtual Progress Carry() = 0;

    static const std::vector<SteppedSocket*>& All();

protected:
    SteppedSocket();
    ~SteppedSocket();
    SteppedSocket(const SteppedSocket&) = delete;
    SteppedSocket& operator=(const SteppedSocket&) = delete;
};

}  // namespace engine
