// The routes of one service. In a pattern "{name}" stands for one segment of the path and a last "{name...}" for all
// that is left, even nothing; Call::Part gives them. Of several routes that fit, the one that is more exact further
// to the left wins. Doubled slashes and one at the end do not matter. The same route twice throws.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Shared.h"
#include "standin/Socket.h"

namespace standin {

class Router {
public:
    using Handler = std::function<Answer(const Call&)>;
    using Join = std::function<void(Shared<standin::Socket>)>;
    using Refuse = std::function<std::optional<Answer>(const Call&)>;

    void Get(std::string_view pattern, Handler handler) { On("GET", pattern, std::move(handler)); }
    void Post(std::string_view pattern, Handler handler) { On("POST", pattern, std::move(handler)); }
    void Put(std::string_view pattern, Handler handler) { On("PUT", pattern, std::move(handler)); }
    void Delete(std::string_view pattern, Handler handler) { On("DELETE", pattern, std::move(handler)); }
    void On(std::string method, std::string_view pattern, Handler handler);
    // `refuse`, if any, is asked first: an answer from it goes out in place of the handshake.
    void Socket(std::string_view pattern, Join join, Refuse refuse = {});

    // ---- for the server

    static constexpr const char* SocketMethod = "SOCKET";

    struct Route {
        std::string method;
        std::vector<std::string> segments;
        Handler handler;
        Join join;
        Refuse refuse;
    };

    // Fills in the call's parts; null when no route fits.
    const Route* Find(std::string_view method, Call& call) const;

private:
    void Add(Route route, std::string_view pattern);

    std::vector<Route> routes;
};

}  // namespace standin
