// A small web server on the loopback address, for tests: what talks to a server is tested against a real one.
//
//     LocalServer server;
//     server.Answer("/moon.mid", {.body = chart, .headers = {{"Last-Modified", date}}});
//     auto request = WebRequest::Get(server.Address("/moon.mid"));
//
// Paths without an answer give 404. It serves each request on a thread of its own and ends with its object. While it
// lives, frames wait for its answers, but not for the rest of one that it holds back.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/WebRequest.h"

namespace engine {

class WebTransport;

struct LocalAnswer {
    int status = 200;
    std::string body;
    WebFields headers;
    bool tellsLength = true;  // else the end of the connection ends the body
    int stallsAfter = -1;     // bytes of the body after which nothing more comes
    int pausesAfter = -1;     // bytes of the body after which it waits for Continue
};

struct LocalCall {
    std::string method, path, body;  // the path with its query
    WebFields headers;

    std::string Header(std::string_view name) const;  // letter case does not matter
};

class LocalServer {
public:
    LocalServer();
    ~LocalServer();

    std::string Address(std::string_view path) const;

    // For a path without its query; a later answer replaces it.
    void Answer(std::string path, LocalAnswer answer);
    // Made for each request, on the server's thread.
    void Answer(std::string path, std::function<LocalAnswer(const LocalCall&)> make);
    void Continue();

    std::vector<LocalCall> Calls() const;

private:
    struct State;
    class Transport;
    std::unique_ptr<State> state;
    std::shared_ptr<Transport> transport;
    std::shared_ptr<WebTransport> former;  // of a server that was there before, and ends later
};

}  // namespace engine
