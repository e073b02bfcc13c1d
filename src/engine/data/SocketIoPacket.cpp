/*
 * Turns a text message into a SocketIoPacket and back. Read takes off the prefix, then the digits
 * of an id, and parses the rest as JSON, after which IsWellFormed decides whether kind, id and
 * data go together. Write joins the same three parts, using the same prefix table.
 */
#include "engine/data/SocketIoPacket.h"

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

using PacketKind = SocketIoPacket::Kind;

// None of these begins another, so the order of the search does not matter, and a bare 4 matches
// nothing.
constexpr std::string_view Prefixes[] = {"0", "1", "2", "3", "40", "41", "42", "43", "44"};  // by Kind

bool IsWellFormed(const SocketIoPacket& packet) {
    if (packet.kind == PacketKind::Event) return packet.data.IsList() && packet.data[0].IsText();
    if (packet.kind == PacketKind::Ack) return packet.id.has_value();
    // Only Event and Ack get past this with an id, so 27 is no Ping.
    if (packet.id) return false;
    if (packet.kind == PacketKind::Handshake) return packet.data.IsObject();
    if (packet.kind == PacketKind::Connect) return packet.data.IsNull() || packet.data.IsObject();
    return packet.kind == PacketKind::Refusal || packet.data.IsNull();
}

}  // namespace

std::optional<SocketIoPacket> SocketIoPacket::Read(std::string_view text) {
    const auto prefix = std::ranges::find_if(Prefixes, [&](std::string_view some) { return text.starts_with(some); });
    if (prefix == std::end(Prefixes)) return std::nullopt;
    SocketIoPacket packet{.kind = PacketKind(prefix - std::begin(Prefixes))};
    text.remove_prefix(prefix->size());
    if (prefix->size() == 2 && text.starts_with("/,")) text.remove_prefix(2);  // the default namespace, spelled out

    const auto digits = text.substr(0, text.find_first_not_of("0123456789"));
    // In 4317[] the prefix is 43 and the id 17. An id too large for 64 bits refuses the whole
    // packet.
    if (!digits.empty() && std::from_chars(digits.begin(), digits.end(), packet.id.emplace()).ec != std::errc())
        return std::nullopt;
    text.remove_prefix(digits.size());

    if (!text.empty()) {
        auto data = ReadJson(text);
        if (!data || data->IsNumber()) return std::nullopt;  // a number could not be told from an id
        packet.data = std::move(*data);
    }
    if (!IsWellFormed(packet)) return std::nullopt;
    return packet;
}

std::string SocketIoPacket::Write() const {
    std::string text(Prefixes[int(kind)]);
    if (id) text += std::to_string(*id);
    if (!data.IsNull()) text += data.Write();
    return text;
}

}  // namespace engine
