// The stand-in for all of the game's servers: it makes the services, leads each request under "/<service>/" to its
// route, and applies the faults. A GET without a route is the packaged file "standin/<service>/<path>".
// Its own pages are "/", "/-/home", and POST "/-/fault" (a rule as Faults reads it) and "/-/heal".
//
// It has no thread: the program `servers` turns it in a loop, tests turn it frame by frame.
#pragma once
#include <map>

#include "standin/Faults.h"
#include "standin/ServedSocket.h"
#include "standin/Service.h"
#include "standin/Wire.h"

namespace standin {

class Server final : Wire::Listener {
public:
    struct Options {
        std::string home;       // the folder of the databases
        bool isLasting = true;  // false: they need not outlive a crash, and are quicker
        std::uint64_t seed = 1;
        std::function<double()> clock;  // seconds, for timers and delays
        std::vector<ServiceEntry> services = ServiceEntry::Registered();
        std::function<void(const Call&)> onCall;  // of every request and handshake
    };

    // Listens from now on. Throws when it cannot, or when a route is there twice.
    explicit Server(Options options);
    ~Server();

    const Options& GetOptions() const { return options; }
    int Port() const { return wire.Port(); }
    std::string Address() const;  // "http://127.0.0.1:40123"
    // Throws when no such class is registered.
    Service& Get(std::type_index type);

    // Serves the connections; waits for them so long at most, and never beyond the next timer.
    void Turn(double seconds);
    // Runs the earliest timer that is due; false when none is.
    bool RunTimer();
    double Seconds() const { return options.clock(); }
    void After(double seconds, std::function<void()> action);

    Faults faults;
    // Ends all faults, and lets out what they have stalled.
    void Heal();

    // ---- for tests

    // The service's answer, past wire and faults.
    Answer Ask(Call call);
    // A socket past the wire, or the answer that refuses it. The caller hands it to Leave when it has ended.
    std::variant<Shared<ServedSocket>, Answer> Connect(Call call, ServedSocket::Client client,
                                                       const std::function<void()>& onAccepted = {});
    void Leave(const Shared<ServedSocket>& socket);

    // Requests whose answers a fault holds back.
    std::size_t HeldCount() const { return held.size(); }
    const std::vector<Shared<ServedSocket>>& Sockets() const { return sockets; }

private:
    using Connection = Wire::Connection;

    void MakeServices();
    void OnRequest(Connection connection, Wire::Request request) override;
    void OnMessage(Connection connection, std::string text) override;
    void OnEnd(Connection connection) override;

    const Router::Route* Find(std::string_view method, Call& call) const;
    Answer AskOwnPage(const Call& call);
    void Serve(Connection connection, const Call& call);
    void Deliver(Connection connection, const Answer& answer, const Fault& fault = {}, bool isHeadOnly = false);

    Options options;
    Wire wire{*this};
    std::map<std::type_index, std::unique_ptr<Service>> services;
    std::map<std::string, Router, std::less<>> routers;
    std::multimap<double, std::function<void()>> timers;
    std::map<Connection, std::string> held;  // with what a stall has kept back; "" during a delay
    std::vector<Shared<ServedSocket>> sockets;
    std::map<Connection, Shared<ServedSocket>> socketsOnWire;
};

}  // namespace standin
