// The stand-in's connections: HTTP and WebSocket on the loopback address, on the thread that calls Turn.
// It only carries bytes; what they mean is the Server's. Its source takes long to compile, so this header includes
// nothing of ours and should rarely change.
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace standin {

class Wire {
public:
    using Connection = std::int64_t;  // never used twice; one that has ended is ignored

    static constexpr std::size_t LargestBody = 16 << 20, LargestMessage = 1 << 20;

    struct Request {
        std::string method, target, body;
        std::vector<std::pair<std::string, std::string>> headers;
        bool wantsSocket = false;
        int clientPort = 0;
    };

    // Called only from within Turn.
    class Listener {
    public:
        // A connection carries one request.
        virtual void OnRequest(Connection connection, Request request) = 0;
        virtual void OnMessage(Connection connection, std::string text) = 0;
        virtual void OnEnd(Connection connection) = 0;

    protected:
        ~Listener() = default;
    };

    // Listens on a free port; throws when it cannot.
    explicit Wire(Listener& listener);
    ~Wire();

    int Port() const;
    // Does what can be done now; when that is nothing, waits for something for so many seconds at most.
    void Turn(double seconds);

    // Agrees to a request that wants a socket.
    void Upgrade(Connection connection);
    // Bytes of the answer as they are or, after Upgrade, one text message.
    void Write(Connection connection, std::string bytes);
    // Once all that was written has gone out.
    void Close(Connection connection);

private:
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace standin
