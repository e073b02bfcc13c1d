// A client's WebSocket for text messages, plain (ws, http) or over TLS (wss, https), where the server's certificate
// and name are checked. It has no thread: nothing moves but in Carry, which its owner calls each frame.
// The address is used as it is, so lead it first (WebRoutes.h). Main thread only.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/SteppedTransport.h"

namespace engine {

class WebSocket final : public SteppedSocket {
public:
    static constexpr std::size_t LargestMessage = 1 << 20;  // bytes; a larger one ends the connection

    struct Message {
        std::string bytes;
        bool isText = true;
    };

    // Begins to connect. With an address that is none, it is closed from the start.
    explicit WebSocket(const std::string& address);
    // Waits for what is still queued to go out, but not beyond a second after Close.
    ~WebSocket();

    void Send(std::string text);
    // Behind what is queued. It takes a second at most.
    void Close();

    Progress Carry() override;
    // What Carry has read since the last time; also after the end.
    std::vector<Message> Take();
    // Why it has ended; "" while it has not, or when this side has closed it.
    const std::string& Problem() const;

    class Line;

private:
    std::shared_ptr<Line> line;
};

}  // namespace engine
