// The stand-in server inside a test: real sockets on a free port, a home of its own, and no thread.
//
//     StandInForTests servers;      // before the app, which then is online, also after a restart
//     TestApp app;
//     servers.Fault("content/v4/search", {.status = 500, .times = 2});
//
// Each frame moves the server's clock by its own length, and turns the server until every request is done or held by
// a fault and every socket message has arrived; 5 real seconds without that fail the test. So delays and time limits
// count in stepped time, and every run takes the same frames. The date is WallClock's.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "standin/Faults.h"
#include "standin/Service.h"

namespace standin {

class ServedSocket;

// Another player's end of a socket. It is joined to the service directly, and faults act on it as on any.
class ScriptedSocket {
public:
    // The service has heard it when this returns.
    void Send(const std::string& text);
    void Close();
    bool IsOpen() const { return isOpen; }
    // What has come since the last time.
    std::vector<std::string> Take() { return std::exchange(received, {}); }

    int refusal = 0;  // the status, when the handshake was refused

private:
    friend class StandInForTests;

    std::weak_ptr<Server> server;
    Shared<ServedSocket> served;
    std::vector<std::string> received;
    bool isOpen = false;
};

class StandInForTests {
public:
    // With all registered services and `more`: {ServiceEntry::Of<Echo>("echo")}.
    explicit StandInForTests(const std::vector<ServiceEntry>& more = {});
    ~StandInForTests();
    StandInForTests(const StandInForTests&) = delete;
    StandInForTests& operator=(const StandInForTests&) = delete;

    // What clients have asked, in order; or only the calls whose "service/path" begins so.
    std::vector<Call> Calls(std::string_view beginning = {}) const;
    void ForgetCalls() { calls.clear(); }

    // For all that begins so; "" is every service.
    void Fault(std::string beginning, const standin::Fault& fault);
    // Ends all faults; what they have stalled arrives with the next frame.
    void Heal();

    template <class T>
    T& Get() {
        return static_cast<T&>(Get(typeid(T)));
    }

    // A service's answer to "ranking/top/7?count=3", at once: past wire, faults and Calls.
    Answer Ask(std::string method, std::string_view target, std::string body = {}, Fields headers = {});
    Shared<ScriptedSocket> Connect(std::string_view target);

    // What a frame does, for tests that have no app.
    void Step(double seconds = 1.0 / 60);
    // "http://127.0.0.1:40123", for other programs.
    std::string Address() const;
    // Runs a command of the shell and serves it meanwhile, in real time. Gives what it has printed; a failure of the
    // command fails the test.
    std::string Serve(const std::string& command);

private:
    class Transport;
    Service& Get(std::type_index type);

    std::string home;
    double now = 0;
    std::vector<Call> calls;
    std::shared_ptr<Server> server;
    std::shared_ptr<Transport> transport;
};

}  // namespace standin
