/*
 * Runs the server and the app's requests in turns on the test's own thread, so that a frame ends
 * only when both sides are level. The transport does the waiting: it keeps the open requests and
 * compares the sockets of both ends, turning the server until nothing is on its way. The clock is
 * a plain number that the server reads through a closure; Step moves it by the frame, Serve by
 * real time. Scripted sockets skip the wire and call the served socket directly.
 */
#include "standin/testing/StandInForTests.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "engine/base/DeviceClock.h"
#include "engine/data/Files.h"
#include "engine/data/SteppedTransport.h"
#include "engine/data/WebRoutes.h"
#include "standin/Server.h"

namespace standin {

// Requests go out one at a time, so it is enough to count: all is settled when no more of them are open than the
// server holds back.
class StandInForTests::Transport final : public SteppedTransport {
public:
    explicit Transport(StandInForTests& owner) : owner(&owner) {}

    // The order matters: what was asked earlier is settled at the old time, and only then does the
    // clock move. After each timer the server settles again, so that what one timer sends has
    // arrived before the next one runs.
    void Step(double seconds) override {
        if (!owner) return;
        Settle();
        owner->now += seconds;
        while (TheServer().RunTimer()) Settle();
        SteppedTransport::Step(seconds);
    }

    // Requests may hold their transport longer than the test its server.
    void Leave() {
        owner = nullptr;
        open.clear();
        DropAll();
    }

private:
    Server& TheServer() const { return *owner->server; }

    void AwaitAnswer(const WebExchange& exchange) override {
        // The slash keeps ports apart: without it, an address that ends in :4012 would also match
        // a route to :40123.
        if (!exchange.route.starts_with(owner->Address() + "/")) return SteppedTransport::AwaitAnswer(exchange);
        open.push_back(exchange.shared_from_this());
        Settle();
    }

    // A stopped request leaves `open` at once, but the server may still count it as held. With
    // that stale count of 1, a new request would pass as settled unanswered, since 1 <= 1. So this
    // also waits for the count to fall.
    void AwaitStop(const WebExchange& exchange) override {
        const bool isHeld = std::ranges::count(open, exchange.shared_from_this()) > 0;
        const auto heldBefore = TheServer().HeldCount();
        TurnUntil([&] { return exchange.ended && (!isHeld || TheServer().HeldCount() < heldBefore); });
        Settle();
    }

    void Settle() {
        TurnUntil([this] {
            std::erase_if(open, [](const auto& exchange) { return exchange->ended.load(); });
            return AreSocketsLevel() && open.size() <= TheServer().HeldCount();
        });
    }

    // Carry moves each client's traffic on, so this has to run on every turn, and for all clients
    // even when one is already known to lag.
    bool AreSocketsLevel() {
        using State = SteppedSocket::Progress::State;
        bool areLevel = true;
        std::set<int> openPorts;
        for (auto* client : std::vector(SteppedSocket::All())) {
            const auto progress = client->Carry();
            if (progress.state == State::Closed || progress.remotePort != TheServer().Port()) continue;
            openPorts.insert(progress.localPort);
            areLevel &= progress.state == State::Open && std::ranges::any_of(TheServer().Sockets(), [&](auto& socket) {
                            return socket->ClientPort() == progress.localPort &&
                                   socket->IsLevelWith(progress.sent, progress.received);
                        });
        }
        // Ports are remembered beyond the life of their clients. A server socket on a remembered
        // port without an open client has not yet noticed the leaving; one on a port that was
        // never seen here belongs to someone else and holds nothing up.
        socketPorts.insert(openPorts.begin(), openPorts.end());
        // A client that has left must have been missed.
        return areLevel && std::ranges::none_of(TheServer().Sockets(), [&](auto& socket) {
                   return socketPorts.contains(socket->ClientPort()) && !openPorts.contains(socket->ClientPort());
               });
    }

    void TurnUntil(const std::function<bool()>& isSettled) {
        constexpr double patience = 30;  // real seconds: the machine may have much else to do
        for (const double end = HostTime() + patience; !hasGivenUp && !isSettled();) {
            TheServer().Turn(0.0002);
            // Asked once more after the time is up, because the last turn may have settled it.
            // Once set, the flag ends all later waits at once, so the failure is reported a single
            // time.
            hasGivenUp = HostTime() > end && !isSettled();
            if (hasGivenUp) ADD_FAILURE() << "A request or a socket message has not arrived in time";
        }
    }

    StandInForTests* owner;
    std::vector<std::shared_ptr<const WebExchange>> open;
    std::set<int> socketPorts;  // of all clients that this process has had
    bool hasGivenUp = false;    // else every later frame would wait as long
};

// The process id in the name keeps test programs that run side by side out of each other's files.
// An old home is deleted first, as ids come round again. The server must exist before the
// transport and the route, which need its address.
StandInForTests::StandInForTests(const std::vector<ServiceEntry>& more)
    : home(std::filesystem::temp_directory_path() / ("lampfall-standin-" + std::to_string(getpid()))) {
    Files::Delete(home);
    Server::Options options{.home = home,
                            .isLasting = false,
                            .clock = [this] { return now; },
                            .onCall = [this](const Call& call) { calls.push_back(call); }};
    options.services.insert(options.services.end(), more.begin(), more.end());
    server = std::make_shared<Server>(std::move(options));
    transport = std::make_shared<Transport>(*this);
    WebTransport::Use(transport);
    WebRoutes::Use({.standIn = Address()});
}

StandInForTests::~StandInForTests() {
    WebRoutes::Use({});
    WebTransport::Use(nullptr);
    // The transport may outlive this object, so it has to let go of its owner before the server
    // goes.
    transport->Leave();
    server.reset();
    Files::Delete(home);
}

std::vector<Call> StandInForTests::Calls(std::string_view beginning) const {
    auto some = calls;
    std::erase_if(some, [&](const Call& call) { return !call.Where().starts_with(beginning); });
    return some;
}

void StandInForTests::Fault(std::string beginning, const standin::Fault& fault) {
    server->faults.Add(std::move(beginning), fault);
}

void StandInForTests::Heal() { server->Heal(); }
Service& StandInForTests::Get(std::type_index type) { return server->Get(type); }
void StandInForTests::Step(double seconds) { transport->Step(seconds); }
std::string StandInForTests::Address() const { return server->Address(); }

Answer StandInForTests::Ask(std::string method, std::string_view target, std::string body, Fields headers) {
    return server->Ask(Call::Read(std::move(method), target, std::move(headers), std::move(body)));
}

Shared<ScriptedSocket> StandInForTests::Connect(std::string_view target) {
    const auto client = MakeShared<ScriptedSocket>();
    client->server = server;
    // The service's close is put off to a server timer, so that the client does not call Leave
    // from inside the service's own call. Until that timer runs, IsOpen still says true.
    const auto opened =
        server->Connect(Call::Read("GET", target),
                        {.write = [client](std::string text) { client->received.push_back(std::move(text)); },
                         .close = [this, client] { server->After(0, [client] { client->Close(); }); }});
    if (const auto* refusal = std::get_if<Answer>(&opened)) {
        client->refusal = refusal->status;
    } else {
        client->served = std::get<Shared<ServedSocket>>(opened);
        client->isOpen = true;
    }
    return client;
}

std::string StandInForTests::Serve(const std::string& command) {
    auto* pipe = popen(("export no_proxy=127.0.0.1; " + command).c_str(), "r");
    if (!pipe) throw std::runtime_error("No shell starts for " + command);
    // Without this, read would block while the command itself waits for the server. Now it gives
    // -1 when nothing is there, and 0 only at the end of the output. The command must keep its
    // output open as long as it needs answers, because pclose waits without turning the server.
    fcntl(fileno(pipe), F_SETFL, O_NONBLOCK);
    std::string printed;
    for (double last = HostTime();;) {
        char bytes[4096];
        const auto count = read(fileno(pipe), bytes, sizeof bytes);
        if (count == 0) break;
        if (count > 0) printed.append(bytes, std::size_t(count));
        server->Turn(count > 0 ? 0 : 0.002);
        // Adds the real time since the last round: from 10.0 to 10.25, `now` grows by 0.25.
        const double before = std::exchange(last, HostTime());
        now += last - before;
        while (server->RunTimer()) continue;
    }
    EXPECT_EQ(pclose(pipe), 0) << command << "\n" << printed;
    return printed;
}

void ScriptedSocket::Send(const std::string& text) {
    if (isOpen) served->Hear(text);
}

void ScriptedSocket::Close() {
    isOpen = false;
    // Emptied before Leave, so a second Close finds nothing to do.
    const auto socket = std::exchange(served, nullptr);
    if (const auto living = server.lock(); living && socket) living->Leave(socket);
}

}  // namespace standin
