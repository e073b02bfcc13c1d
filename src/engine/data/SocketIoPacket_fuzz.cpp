// Whatever reads as a packet has to survive being written and read again.
#include "engine/data/SocketIoPacket.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    using engine::SocketIoPacket;
    const auto packet = SocketIoPacket::Read({reinterpret_cast<const char*>(data), size});
    if (!packet) return 0;
    const auto text = packet->Write();
    const auto again = SocketIoPacket::Read(text);
    if (!again || again->kind != packet->kind || again->id != packet->id || again->Write() != text) __builtin_trap();
    return 0;
}
