/*
 * Checks the generated message classes from three sides: how many there are, which bytes they
 * write, and whether they read what protoc makes of the same schema. Encode starts protoc through
 * the shell, so the last test needs that program and the schema folder when it runs.
 */
#include "battle/schema/RoomSchema.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

using namespace Corvelle::server::protobuf::KX::Dataclass;

// What the format's own compiler makes of a message in its text form.
std::string Encode(const std::string& type, const std::string& text) {
    // The text stands between single quotes for the shell, so it must not contain one itself.
    const auto command = "echo '" + text +
                         "' | " PROTOC " -I '" SCHEMA_FOLDER "' --encode=cor_server_proto_kx_package." + type +
                         " cor_kx_transfer.proto";
    auto* output = popen(command.c_str(), "r");
    std::string bytes;
    // An int keeps EOF apart from the byte 0xFF, which a char might not.
    for (int byte; (byte = fgetc(output)) != EOF;) bytes += static_cast<char>(byte);
    EXPECT_EQ(pclose(output), 0);
    return bytes;
}

TEST(RoomSchema, IsWhole) {
    const auto& file = *DataChat::descriptor()->file();
    int fields = 0;
    for (int i = 0; i < file.message_type_count(); ++i) fields += file.message_type(i)->field_count();
    // Only top-level messages and their own fields are counted; adding or removing one means
    // adjusting these numbers.
    EXPECT_EQ(file.message_type_count(), 50);
    EXPECT_EQ(fields, 232);
}

TEST(RoomSchema, WritesTheAgreedBytes) {
    DataChat chat;
    EXPECT_EQ(chat.SerializeAsString(), "");
    chat.set_type_chat(DataChat::CHAT_EMOTION);
    EXPECT_EQ(chat.SerializeAsString(), "\x08\x01");

    GeneralRequest request;
    request.mutable_rq_room_info()->set_room_id("x");
    request.set_is_master(true);
    EXPECT_EQ(request.SerializeAsString(), "\x50\x01\xBA\x06\x03\x0A\x01x");

    DataPlayerInfor player;
    player.add_list_song(1);
    player.add_list_song(2);
    EXPECT_EQ(player.SerializeAsString(), "\x4A\x02\x01\x02");
}

TEST(RoomSchema, ReadsWhatOthersWriteAndKeepsNothingUnknown) {
    const auto bytes =
        Encode("GeneralRequest", R"(rq_broadcast_behavior { sync_data { score: -7 notes { key: "a" value: 3 } } })");
    GeneralRequest request;
    ASSERT_TRUE(Parse(bytes, request));
    EXPECT_EQ(request.rq_broadcast_behavior().sync_data().score(), -7);
    EXPECT_EQ(request.rq_broadcast_behavior().sync_data().notes().at("a"), 3);
    // A single map entry keeps this comparison exact; the order of several would not be fixed.
    EXPECT_EQ(request.SerializeAsString(), bytes);

    REQUESTPing empty;
    EXPECT_TRUE(Parse(bytes, empty));
    EXPECT_EQ(empty.SerializeAsString(), "");
    // Five bytes end inside the nested message, short of its stated length, so parsing fails.
    EXPECT_FALSE(Parse(bytes.substr(0, 5), request));
}

}  // namespace
