/*
 * Checks both directions on the same samples, text to packet and packet to exactly that text, and
 * then that malformed texts give no packet.
 */
#include "engine/data/SocketIoPacket.h"

namespace engine {
namespace {

TEST(SocketIoPacket, IsReadAndWrittenAsOnTheWire) {
    using enum SocketIoPacket::Kind;
    // The id 0 in the 420 sample must stay different from having no id.
    const std::pair<std::string, SocketIoPacket> cases[] = {
        {R"(0{"sid":"a"})", {Handshake, {}, Json::Object({{"sid", "a"}})}},
        {"2", {.kind = Ping}},
        {"40", {.kind = Connect}},
        {"41", {.kind = Disconnect}},
        {R"(42["message",1])", {Event, {}, Json::List({"message", 1})}},
        {R"(420["request"])", {Event, 0, Json::List({"request"})}},
        {"4317[]", {Ack, 17, Json::List()}},
    };
    for (const auto& [text, packet] : cases) {
        EXPECT_TRUE(SocketIoPacket::Read(text) == packet) << text;
        EXPECT_EQ(packet.Write(), text);
    }
    // They fail at different steps: 5 has no known prefix, 27 carries an id that a Ping may not
    // have, the long row of nines overflows, and 431 2 leaves a bare number as data.
    for (const char* text : {"", "4", "5", "0", "0[]", "27", "2probe", "42", "42[]", "42[7]", R"(42["cut)", "43[]",
                             R"(42/admin,["x"])", R"(451-["x"])", "4399999999999999999999[]", "431 2"})
        EXPECT_FALSE(SocketIoPacket::Read(text)) << text;
}

}  // namespace
}  // namespace engine
