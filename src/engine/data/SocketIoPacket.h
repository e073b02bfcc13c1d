// One text message of Socket.IO (Engine.IO 4), in the default namespace. Client and stand-in server both read and
// write theirs here; what is binary, of another namespace or of the polling transport is not known.
//
//     427["request",{"type":2}]      an Event that wants acknowledgement 7
//     437[{"result_code":1}]         and that Ack
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Json.h"

namespace engine {

struct SocketIoPacket {
    enum class Kind {
        Handshake,   // "0" and an object with the transport's id and the times of its pings
        Close,       // "1"
        Ping,        // "2", always the server's
        Pong,        // "3"
        Connect,     // "40": the client asks, and the server answers with the socket's id
        Disconnect,  // "41"
        Event,       // "42" and a list: a name, then the arguments
        Ack,         // "43", an id and the list of arguments
        Refusal,     // "44"
    };

    Kind kind = Kind::Close;
    std::optional<std::int64_t> id;  // of the acknowledgement
    Json data;

    // None for what is unknown or malformed.
    static std::optional<SocketIoPacket> Read(std::string_view text);
    std::string Write() const;

    friend bool operator==(const SocketIoPacket&, const SocketIoPacket&) = default;
};

}  // namespace engine
