/*
 * Answers web calls on a loopback port, so that transport code can be tested against real sockets.
 * An accept thread starts one thread per connection, which reads a single call, notes it, looks up
 * the answer by path and sends it, perhaps holding part of it back. While the server lives, its
 * Transport is the one in use; it waits until an exchange has ended, has received all that is sent
 * before a hold, or has used up a time limit. The threads share State, and the destructor joins
 * them before State goes.
 */
#include "engine/testing/LocalServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <condition_variable>
#include <thread>

#include "engine/base/DeviceClock.h"
#include "engine/base/Text.h"
#include "engine/data/SteppedTransport.h"

namespace engine {
namespace {

// Bytes up to the end of the headers, then as many as "Content-Length" tells.
bool ReadCall(int connection, LocalCall& call) {
    std::string text;
    size_t headersEnd = text.npos, length = 0;
    // The 4 stands for the bytes that end the headers: with headersEnd 60 and length 10, reading
    // goes on until 74 bytes are there.
    while (headersEnd == text.npos || text.size() < headersEnd + 4 + length) {
        char part[16384];
        const auto count = recv(connection, part, sizeof part, 0);
        if (count <= 0) return false;
        text.append(part, size_t(count));
        if (headersEnd != text.npos) continue;
        headersEnd = text.find("\r\n\r\n");
        if (headersEnd == text.npos) continue;

        const auto lineEnd = text.find("\r\n");
        const auto first = text.find(' '), second = text.find(' ', first + 1);
        // Method and path need two spaces in the first line; without even one, first + 1 wraps to
        // 0 and second is npos as well.
        if (second == text.npos || second > lineEnd) return false;
        call.method = text.substr(0, first);
        call.path = text.substr(first + 1, second - first - 1);
        for (auto at = lineEnd + 2; at < headersEnd;) {
            const auto end = text.find("\r\n", at), colon = text.find(':', at);
            if (colon < end)
                call.headers.emplace_back(text.substr(at, colon - at), text.substr(colon + 2, end - colon - 2));
            at = end + 2;
        }
        length = size_t(std::atoll(call.Header("Content-Length").c_str()));
    }
    call.body = text.substr(headersEnd + 4, length);
    return true;
}

// send may take less than it was given, so the rest is tried again. MSG_NOSIGNAL turns a write to
// a closed connection into an error, where SIGPIPE would end the process.
void SendText(int connection, std::string_view text) {
    while (!text.empty()) {
        const auto count = send(connection, text.data(), text.size(), MSG_NOSIGNAL);
        if (count <= 0) return;
        text.remove_prefix(size_t(count));
    }
}

}  // namespace

std::string LocalCall::Header(std::string_view name) const {
    for (const auto& [some, value] : headers)
        if (EqualIgnoringCase(some, name)) return value;
    return {};
}

struct LocalServer::State {
    int socket = -1, port = 0;
    mutable std::mutex mutex;
    std::condition_variable changed;
    std::map<std::string, std::function<LocalAnswer(const LocalCall&)>> answers;
    std::vector<LocalCall> calls;
    int continues = 0;
    std::atomic<int> heldAfter = -1;  // bytes of the latest answer, if the rest is held back
    bool closing = false;
    std::set<int> connections;
    std::vector<std::thread> threads;

    void Accept() {
        for (;;) {
            const int connection = accept4(socket, nullptr, nullptr, SOCK_CLOEXEC);
            std::lock_guard lock(mutex);
            if (closing || connection < 0) {
                if (connection >= 0) close(connection);
                return;
            }
            connections.insert(connection);
            threads.emplace_back([this, connection] {
                Serve(connection);
                // Erased and closed under one lock: the destructor shuts down what is in the set,
                // and a closed number may by then belong to another socket.
                std::lock_guard lock(mutex);
                connections.erase(connection);
                close(connection);
            });
        }
    }

    void Serve(int connection) {
        LocalCall call;
        if (!ReadCall(connection, call)) return;
        heldAfter = -1;
        std::function<LocalAnswer(const LocalCall&)> make;
        {
            std::lock_guard lock(mutex);
            calls.push_back(call);
            // "/chart?id=7" is looked up as "/chart"; without a question mark npos takes the whole
            // path.
            const auto found = answers.find(call.path.substr(0, call.path.find('?')));
            // Copied, so that it runs without the lock and may itself call Answer or Calls.
            if (found != answers.end()) make = found->second;
        }
        const auto answer = make ? make(call) : LocalAnswer{.status = 404, .body = "no such path", .headers = {}};

        std::string head = "HTTP/1.1 " + std::to_string(answer.status) + " Answer\r\nConnection: close\r\n";
        if (answer.tellsLength && answer.status != 304)
            head += "Content-Length: " + std::to_string(answer.body.size()) + "\r\n";
        for (const auto& [name, value] : answer.headers) head += name + ": " + value + "\r\n";
        SendText(connection, head + "\r\n");

        std::string_view body = answer.body;
        if (answer.pausesAfter >= 0) {
            // With 10 bytes and pausesAfter 4, four go out, heldAfter tells the Transport so, and
            // the other six follow after Continue.
            SendText(connection, body.substr(0, size_t(answer.pausesAfter)));
            heldAfter = answer.pausesAfter;
            body.remove_prefix(size_t(answer.pausesAfter));
            std::unique_lock lock(mutex);
            changed.wait(lock, [&] { return continues > 0 || closing; });
            // Each Continue lets one paused answer go on, even when it came before the pause.
            --continues;
        }
        if (answer.stallsAfter < 0) return SendText(connection, body);
        SendText(connection, body.substr(0, size_t(answer.stallsAfter)));
        heldAfter = answer.stallsAfter;
        std::unique_lock lock(mutex);
        // Keeps the connection open and silent until the destructor sets closing.
        changed.wait(lock, [&] { return closing; });
    }
};

class LocalServer::Transport final : public SteppedTransport {
public:
    explicit Transport(const State& server) : server(server) {}

private:
    void AwaitAnswer(const WebExchange& exchange) override {
        for (const double end = HostTime() + 20; !exchange.ended && HostTime() < end;) {
            // What was sent before the hold has come in; the rest needs a Continue or will not
            // come, so waiting on would just use up the time limit.
            if (exchange.received == server.heldAfter) return;
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }

    const State& server;
};

LocalServer::LocalServer() : state(std::make_unique<State>()), transport(std::make_shared<Transport>(*state)) {
    state->socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    // The port was left at 0, so the system picks a free one, which getsockname then writes into
    // address.
    if (bind(state->socket, plain, size) != 0 || listen(state->socket, 64) != 0 ||
        getsockname(state->socket, plain, &size) != 0)
        throw std::runtime_error("the test server finds no port");
    state->port = ntohs(address.sin_port);
    state->threads.emplace_back([state = state.get()] { state->Accept(); });
    former = WebTransport::Use(transport);
}

LocalServer::~LocalServer() {
    // The former transport returns first, so that no new exchange comes here while the threads are
    // being ended.
    WebTransport::Use(former);
    transport->DropAll();
    {
        std::lock_guard lock(state->mutex);
        state->closing = true;
        // Wakes threads that hang in recv or send; notify_all wakes those in a wait.
        for (const int connection : state->connections) shutdown(connection, SHUT_RDWR);
    }
    state->changed.notify_all();
    shutdown(state->socket, SHUT_RDWR);
    // Accept adds to threads, so it must have ended before the others are walked through.
    state->threads.front().join();
    for (size_t i = 1; i < state->threads.size(); ++i) state->threads[i].join();
    close(state->socket);
}

std::string LocalServer::Address(std::string_view path) const {
    return "http://127.0.0.1:" + std::to_string(state->port) + std::string(path);
}

void LocalServer::Answer(std::string path, LocalAnswer answer) {
    Answer(std::move(path), [answer = std::move(answer)](const LocalCall&) { return answer; });
}

void LocalServer::Answer(std::string path, std::function<LocalAnswer(const LocalCall&)> make) {
    std::lock_guard lock(state->mutex);
    state->answers[std::move(path)] = std::move(make);
}

void LocalServer::Continue() {
    {
        std::lock_guard lock(state->mutex);
        ++state->continues;
    }
    state->changed.notify_all();
}

std::vector<LocalCall> LocalServer::Calls() const {
    std::lock_guard lock(state->mutex);
    return state->calls;
}

}  // namespace engine
