// The classes of cor_kx_transfer.proto, under the name that others know them by. They are a library of their own,
// room_schema, which the game does not link.
#pragma once
#include <string_view>

#include "cor_kx_transfer.pb.h"

namespace Corvelle::server::protobuf::KX::Dataclass {

using namespace ::cor_server_proto_kx_package;

// As ParseFromString, but fields that the schema does not know are not kept.
inline bool Parse(std::string_view bytes, google::protobuf::Message& message) {
    const bool isRead = message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()));
    message.DiscardUnknownFields();
    return isRead;
}

}  // namespace Corvelle::server::protobuf::KX::Dataclass
