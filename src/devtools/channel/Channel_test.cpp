/*
 * Plays the developers' channel on a simulated phone whose realtime database, storage and remote
 * config are files, so a test writes a word into a file, lets the app run and checks what has
 * changed. The first two tests start the whole game and check who is admitted, which words act and
 * what the uploaded log holds. The last one drives the storage alone. Work goes on inside
 * RunSeconds, so the helpers call it after a write or a transfer.
 */
#include "config/remote/GameConfigFirebase.h"
#include "devtools/channel/FirebaseDatabaseService.h"
#include "devtools/channel/FirebaseStorageService.h"
#include "devtools/testing/DeveloperPhone.h"
#include "engine/base/Text.h"
#include "engine/device/RealtimeData.h"

namespace devtools {
namespace {

using Channel = FirebaseDatabaseService;
using LogStorage = FirebaseStorageService;

struct RemoteChannel : testing::Test, DeveloperPhone {
    ~RemoteChannel() override { TurnOff(); }
    void Write(const std::string& word, const char* child = "cmd") {
        Files::Write(node + child, word);
        app->RunSeconds(2);
    }
    void StartUnlisted() {
        ASSERT_TRUE(StartAtHome(false));
        id = Channel::myDeviceId();
        node = Files::Persistent("platform/realtime/remoteLogviewerUsers/" + id) + "/";
    }
    static int Coins() { return player::PlayerDataService::Instance()->GetCoin(); }

    std::string id, node;
    LogLines log;
};

TEST_F(RemoteChannel, OnlyAListedDeviceObeysAndOnlyTheWordsOfTheTable) {
    StartUnlisted();
    const int coins = Coins();
    Write("");
    // This word stays in the node across the restart below, where the reset in Initialize must
    // keep it from paying coins.
    Write("c");
    EXPECT_FALSE(Channel::IsInstanceValid() || GMTool::Instance());

    Files::Write(Files::Persistent("platform/remote_configuration.json"),
                 Json::Object({{"remoteLogviewerWhiteList", Json::List({id})}}).Write());
    ASSERT_TRUE(StartAtHome(false));
    ASSERT_TRUE(*Channel::isInit);
    EXPECT_EQ(Coins(), coins) << "a word of an earlier run";
    // A console line, the wrong case, a word that pays nothing, and a megabyte of text: each is
    // cleared from the node, and none may add coins.
    for (const auto& word : {std::string("coin 1"), std::string("C"), std::string("igp"), std::string(1 << 20, 'c')}) {
        Write(word);
        EXPECT_EQ(Files::Read(node + "cmd").bytes, "");
    }
    Write("", "other");
    Write("c", "other");
    EXPECT_EQ(Coins(), coins);
    EXPECT_FALSE(IsOpen());

    // A line break, as echo adds it, must not spoil the word. Two more seconds then show that it
    // pays its 5000 once.
    Write("c\n");
    EXPECT_EQ(Files::Read(node + "cmd").bytes, "");
    app->RunSeconds(2);
    EXPECT_EQ(Coins(), coins + 5000);
    // Switching off and on must leave exactly one subscription: with none the total gain would
    // stay at 5000, with two it would be 15000 instead of 10000.
    Channel::Instance()->SetEnabled(false);
    Channel::Instance()->SetEnabled(true);
    Write("c");
    EXPECT_EQ(Coins(), coins + 10000);

    // More than the log keeps: 100 of the 150 remain, and they hold the stack, not the message.
    for (int i = 0; i < 150; ++i) Log::Error("a secret");
    Log::Warning("left out");
    Write("l");
    auto packed = Files::Read(Files::Persistent("platform/storage/remoteGmtool/" + id + ".json")).bytes;
    const auto text = LogStorage::Decompress(packed);
    EXPECT_THAT(text, testing::AllOf(testing::StartsWith("Error - "), testing::HasSubstr("Channel_test.cpp")));
    EXPECT_THAT(text, testing::Not(testing::AnyOf(testing::HasSubstr("secret"), testing::HasSubstr("Warning - "))));
    EXPECT_EQ((*Channel::logs).size(), 100u);
    // Other programs have 64 bits for the length.
    const auto file = Files::Persistent("log");
    // The length takes bytes 5 to 8 of the packed text. Four zero bytes put in at 9 widen it to 64
    // bits, low bytes first, so that xz can read it.
    Files::Write(file + ".lzma", packed.insert(9, 4, '\0'));
    ASSERT_EQ(std::system(("xz --format=lzma -d " + file + ".lzma").c_str()), 0);
    EXPECT_EQ(Files::Read(file).bytes, text);
}

TEST_F(RemoteChannel, ARefusedSignInIsTriedAgainByALaterCall) {
    StartUnlisted();
    // Listed by hand, without a restart, so that Initialize gets as far as the sign-in.
    config::ConfigManager::Instance()->configsFrb->remoteLogviewerWhiteList = {id};
    for (const bool isRefused : {true, false}) {
        dynamic_cast<StandIn&>(RealtimeData::Current()).failing = isRefused;
        Channel::Instance()->Initialize();
        app->RunSeconds(0.1);
        EXPECT_EQ(*Channel::isInit, !isRefused);
    }
    Write("opt");
    EXPECT_TRUE(IsOpen() && Find("Reset"));
}

TEST(ChannelStorage, FailuresReachTheCallbacks) {
    TestApp app({.game = false});
    LogLines log;
    std::string told;
    const auto upload = [&](const std::string& path, const std::string& bytes) {
        LogStorage::Upload(path, bytes, {app.Owner(), [&](bool hasWorked) { told = ToText(hasWorked); }});
        app.RunSeconds(0.1);
        return told;
    };
    const auto download = [&](const std::string& device) {
        LogStorage::DownloadRemoteLogs(device, {app.Owner(), [&](std::string text) { told = text; }});
        app.RunSeconds(0.1);
        return told;
    };
    EXPECT_EQ(upload("early", "abc"), "False");
    LogStorage::Initialize();
    app.RunSeconds(0.1);
    // A path that climbs out of the storage has to fail.
    EXPECT_EQ(upload("../../settings.txt", "abc"), "False");
    EXPECT_EQ(upload("remoteGmtool/a.json", "abc"), "True");
    EXPECT_EQ(log.Count("md5 hash = kAFQmDzST7DWlj99KOF/cg=="), 1);
    EXPECT_EQ(download("a"), "abc");
    // One byte above the limit of 1048576: the upload works, the download yields nothing.
    EXPECT_EQ(upload("remoteGmtool/b.json", std::string((1 << 20) + 1, 'b')), "True");
    EXPECT_EQ(download("b"), "");
    // Four bytes of 0xff claim a length of 4294967295 for three letters, which must throw instead
    // of giving back text.
    EXPECT_THROW(LogStorage::Decompress(LogStorage::Compress("abc").replace(5, 4, 4, '\xff')), std::runtime_error);
}

}  // namespace
}  // namespace devtools
