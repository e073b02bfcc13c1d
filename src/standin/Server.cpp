/*
 * Turns what arrives on the wire into answers and sockets. OnRequest reads the call and leads it
 * either through Serve, where a fault may replace, delay or shorten the answer that Ask finds, and
 * on to Deliver, or through Connect, which joins a socket to its service. A connection stands in
 * `held` while its answer is owed: with an empty text during a delay, with the unsent bytes after
 * a stall. Timers run only when the owner calls RunTimer; Turn merely keeps the wire from waiting
 * past the next one.
 */
#include "standin/Server.h"

#include "engine/base/Format.h"
#include "engine/base/Guard.h"
#include "engine/base/Text.h"
#include "engine/data/Files.h"

namespace standin {
namespace {

constexpr std::string_view OwnService = "-";

Answer AnswerOfFailure() { return Answer::Text("The service has failed; the stand-in's log tells why.", 500); }
Answer AnswerOfFault(const Fault& fault) {
    return fault.page ? Answer::Page("Welcome", {"Please sign in to use this network."})
                      : Answer::Text("A fault is switched on.", fault.status);
}

std::string HeadOf(const Answer& answer) {
    auto head = Format("HTTP/1.1 {0} {1}\r\n", answer.status, answer.status < 400 ? "OK" : "Failed");
    for (const auto& [name, value] : answer.headers) {
        auto line = name + ": " + value;
        // A line break inside a value would end the header early, and the rest would be read as
        // another header.
        std::erase_if(line, [](char c) { return c == '\r' || c == '\n'; });
        head += line + "\r\n";
    }
    // On a connection that is used again, a client would repeat a dropped request by itself.
    return head + Format("Content-Length: {0}\r\nConnection: close\r\n\r\n", answer.body.size());
}

}  // namespace

Server::Server(Options chosen) : options(std::move(chosen)) { MakeServices(); }

Server::~Server() {
    for (const auto& socket : sockets) socket->Abandon();
}

// Two passes: every object exists before the first Routes runs, so Routes may already ask for
// Other.
void Server::MakeServices() {
    for (const auto& entry : options.services) {
        auto& service = services[entry.type];
        // A class entered under a second name keeps the first, which decides its database file and
        // its random numbers.
        if (service) continue;
        service = entry.make();
        service->server = this;
        service->serviceName = entry.name;
        service->random = RandomSource(options.seed ^ std::hash<std::string>()(entry.name + entry.type.name()));
    }
    for (const auto& entry : options.services) {
        try {
            services[entry.type]->Routes(routers[entry.name]);
        } catch (const std::exception& failure) {
            throw std::runtime_error("The service " + entry.name + ": " + failure.what());
        }
    }
}

std::string Server::Address() const { return Format("http://127.0.0.1:{0}", Port()); }

Service& Server::Get(std::type_index type) {
    const auto found = services.find(type);
    if (found == services.end()) throw std::logic_error(std::string("No service is of the class ") + type.name());
    return *found->second;
}

// ---- time

void Server::Turn(double seconds) {
    wire.Turn(timers.empty() ? seconds : std::min(seconds, timers.begin()->first - Seconds()));
}

void Server::After(double seconds, std::function<void()> action) {
    // A negative delay counts as none. Actions due at the same moment run in the order they were
    // added, as a multimap puts equal keys one behind the other.
    timers.emplace(Seconds() + (seconds > 0 ? seconds : 0), std::move(action));
}

bool Server::RunTimer() {
    if (timers.empty() || timers.begin()->first > Seconds()) return false;
    // Taken out before it runs, so that an action may call After again and is not repeated if it
    // throws.
    const auto timer = timers.extract(timers.begin());
    Guarded(timer.mapped());
    return true;
}

// ---- requests

const Router::Route* Server::Find(std::string_view method, Call& call) const {
    const auto router = routers.find(call.service);
    return router == routers.end() ? nullptr : router->second.Find(method, call);
}

Answer Server::Ask(Call call) {
    if (call.service.empty() || call.service == OwnService) return AskOwnPage(call);
    // A HEAD runs the GET route; Deliver leaves out the body but keeps its length in the head.
    const auto method = call.method == "HEAD" ? "GET" : call.method;
    // Stays as it is when the handler throws, which makes the 500.
    auto answer = AnswerOfFailure();
    if (const auto* route = Find(method, call); route && route->handler) {
        Guarded([&] { answer = route->handler(call); });
    } else if (method == "GET") {
        answer = Answer::File("standin/" + call.Where());
    } else {
        answer = Answer::Text("There is no such route.", 404);
    }
    const auto date = answer.Header("Last-Modified");
    // Dates are compared as text: even a later date than the file's gets the whole file.
    if (answer.status == 200 && !date.empty() && date == call.Header("If-Modified-Since"))
        return {.status = 304, .headers = {{"Last-Modified", date}}};
    return answer;
}

Answer Server::AskOwnPage(const Call& call) {
    if (call.service.empty()) {
        std::set<std::string> names;
        for (const auto& [name, router] : routers) names.insert(name);
        // A path like "standin/songs/a.png" has three parts and names the service songs;
        // "standin/more-songs.tsv" has two and names none.
        for (const auto& file : Files::PackagedBelow("standin"))
            if (const auto folders = Split(file, '/'); folders.size() > 2) names.insert(folders[1]);
        return Answer::Page("Stand-in server", {"It answers in place of these services, each under its name:",
                                                Join(std::vector(names.begin(), names.end()), ", ")});
    }
    if (call.path == "/home") return Answer::Text(options.home);
    if (call.method == "POST" && call.path == "/heal") {
        Heal();
        return Answer::Text("All faults are gone.");
    }
    if (call.method != "POST" || call.path != "/fault") return Answer::Text("There is no such route.", 404);
    return faults.Add(call.body) ? Answer::Text("The fault is on.") : Answer::Text("The rule is not understood.", 400);
}

void Server::OnRequest(Connection connection, Wire::Request request) {
    auto call = Call::Read(request.method, request.target, std::move(request.headers), std::move(request.body));
    // By this header a browser names the page that asks, and any page in the web could find this port.
    if (!call.Header("Origin").empty()) return Deliver(connection, Answer::Text("This is not for web pages.", 403));
    if (!request.wantsSocket) return Serve(connection, call);

    const auto opened =
        Connect(std::move(call),
                {.write = [this, connection](std::string text) { wire.Write(connection, std::move(text)); },
                 .close = [this, connection] { wire.Close(connection); },
                 .port = request.clientPort},
                [&] { wire.Upgrade(connection); });
    if (const auto* refusal = std::get_if<Answer>(&opened)) return Deliver(connection, *refusal);
    // Entered even if the service has closed it meanwhile, so that OnEnd finds it and ends it.
    socketsOnWire[connection] = std::get<Shared<ServedSocket>>(opened);
}

void Server::Serve(Connection connection, const Call& call) {
    const bool isOwn = call.service.empty() || call.service == OwnService;
    if (options.onCall && !isOwn) options.onCall(call);
    // The server's own pages take no fault; otherwise a rule that fits every path would block
    // /-/heal as well.
    const auto fault = isOwn ? Fault() : faults.Take(call.Where(), Faults::Occasion::Request);
    Answer answer;
    if (fault.IsAnswer()) {
        answer = AnswerOfFault(fault);
    } else if (fault.garbage) {
        answer.body = faults.Garbage(false);
    } else if (!fault.drop) {
        // Asked on arrival, not after the delay, so what the handler stores is stored at once.
        // With a drop, garbage or an answering fault the handler does not run.
        answer = Ask(call);
    }
    const bool isHeadOnly = call.method == "HEAD";
    if (fault.delay <= 0) return Deliver(connection, answer, fault, isHeadOnly);
    held[connection] = {};
    After(fault.delay, [this, connection, answer = std::move(answer), fault, isHeadOnly] {
        // OnEnd removes the entry when the client has gone, and then nothing is sent. The entry
        // must be gone before Deliver, which leaves connections in `held` open.
        if (held.erase(connection)) Deliver(connection, answer, fault, isHeadOnly);
    });
}

void Server::Deliver(Connection connection, const Answer& answer, const Fault& fault, bool isHeadOnly) {
    if (fault.drop) return wire.Close(connection);
    auto bytes = HeadOf(answer);
    const auto headSize = bytes.size();
    if (!isHeadOnly) bytes += answer.body;

    // A cut goes before a stall. The limit counts bytes of the body: a cut of 4 sends the head and
    // 4 bytes, a cut of 400 on a body of 10 sends 9. Without a body, or for a HEAD, not even the
    // head goes out.
    if (const int limit = fault.cut >= 0 ? fault.cut : fault.stall; limit >= 0) {
        // Something is always missing, however short the body is.
        const auto size = bytes.size() == headSize ? 0 : std::min(headSize + std::size_t(limit), bytes.size() - 1);
        // The rest has at least one byte, so an empty entry in `held` can only mean a delay.
        if (fault.cut < 0) held[connection] = bytes.substr(size);
        bytes.resize(size);
    }
    wire.Write(connection, std::move(bytes));
    if (!held.contains(connection)) wire.Close(connection);
}

void Server::Heal() {
    faults.Clear();
    std::erase_if(held, [this](const auto& request) {
        const auto& [connection, rest] = request;
        // Only delayed: its timer will deliver it.
        if (rest.empty()) return false;
        wire.Write(connection, rest);
        // Close must not call OnEnd before it returns, since OnEnd erases from the map that is
        // being walked here.
        wire.Close(connection);
        return true;
    });
    for (const auto& socket : sockets) socket->Heal();
}

// ---- sockets

std::variant<Shared<ServedSocket>, Answer> Server::Connect(Call call, ServedSocket::Client client,
                                                           const std::function<void()>& onAccepted) {
    if (options.onCall) options.onCall(call);
    if (const auto fault = faults.Take(call.Where(), Faults::Occasion::Handshake); fault.IsAnswer())
        return AnswerOfFault(fault);
    const auto* route = Find(Router::SocketMethod, call);
    if (!route) return Answer::Text("There is no such socket.", 404);
    if (route->refuse) {
        // Begins as a refusal, so a check that throws refuses with 500; one that returns nothing
        // lets the client in.
        std::optional refusal = AnswerOfFailure();
        Guarded([&] { refusal = route->refuse(call); });
        if (refusal) return *refusal;
    }

    // Has to come before join, as a service may send at once, and its messages make sense only
    // after the upgrade.
    if (onAccepted) onAccepted();
    const auto socket = MakeShared<ServedSocket>(*this, std::move(client));
    socket->call = std::move(call);
    sockets.push_back(socket);
    bool hasJoined = false;
    Guarded([&] {
        route->join(socket);
        hasJoined = true;
    });
    // The client has been accepted by now, so a failed join can only close the socket, not refuse
    // it.
    if (!hasJoined) socket->Close();
    return socket;
}

void Server::Leave(const Shared<ServedSocket>& socket) {
    // Only the call that finds it in the list ends it, so a second Leave does nothing.
    if (std::erase(sockets, socket)) socket->End();
}

void Server::OnMessage(Connection connection, std::string text) { socketsOnWire.at(connection)->Hear(text); }

void Server::OnEnd(Connection connection) {
    held.erase(connection);
    if (const auto socket = socketsOnWire.extract(connection)) Leave(socket.mapped());
}

}  // namespace standin
