/*
 * Runs the battle server and plays its clients against it. Each test starts its own servers; in
 * most of them scripted rivals log in, send requests and read back what was pushed to them. Time
 * is moved by hand, through Step for the sockets and through a replaced WallClock for bans, so
 * that long waits cost none.
 */
#include <filesystem>

#include "battle/testing/ScriptedRival.h"

namespace standin {
namespace {

using battle::RequestType;
using battle::ScriptedRival;
using Pushed = battle::MessageTypeFromServer;

TEST(BattleService, ServesClientsThatAreNotOurs) {
    StandInForTests servers;
    // The script is found from the path of this source file, so the test needs the source tree
    // where it was compiled.
    const auto script = std::filesystem::path(__FILE__).parent_path() / "../testing/socketio_players.py";
    EXPECT_EQ(servers.Serve(Format("/usr/bin/python3 '{0}' {1}", script.string(), servers.Address())), "played\n");
}

TEST(BattleService, SpeaksOnlyItsVersionAndDropsWhoIsSilent) {
    StandInForTests servers;
    EXPECT_EQ(servers.Connect("battle/socket.io/?EIO=3&transport=websocket")->refusal, 400);
    EXPECT_EQ(servers.Ask("GET", "battle/socket.io/?EIO=4&transport=polling").status, 400);
    ScriptedRival awake(servers, "Ada");
    const auto silent = servers.Connect("battle/socket.io/?transport=websocket&EIO=4");
    // Step 430 is at 43.43 and step 460 at 46.46, so the silent socket must be dropped between the
    // two. The rival who listens after each step must outlast all 121.2.
    for (int tenth = 1; tenth <= 1200; ++tenth) {
        servers.Step(0.101);
        awake.Listen();
        if (tenth == 430 || tenth == 460) EXPECT_EQ(silent->IsOpen(), tenth == 430);
    }
    EXPECT_TRUE(awake.socket->IsOpen());
}

TEST(BattleService, MaintenanceIsToldAndRefusesLogins) {
    StandInForTests servers;
    ScriptedRival inside(servers, "Ada");
    servers.Ask("POST", "battle/maintenance", "on");
    EXPECT_EQ(inside.Pushes(Pushed::OnServerMaintain).size(), 1u);
    EXPECT_EQ(ScriptedRival(servers, "Bob").login["result_code"].Int(), 2);
    servers.Ask("POST", "battle/maintenance", "off");
    EXPECT_EQ(ScriptedRival(servers, "Bob").login["result_code"].Int(), 1);
    EXPECT_EQ(ScriptedRival(servers, "").login["result_code"].Int(), 7);
}

TEST(BattleService, ReportsOfDifferentDevicesBanFromTheChatForTenMinutes) {
    auto now = DateTime::FromUnixSeconds(1.8e9);
    // The clock reads `now` by reference: moving `now` below moves the time that the servers see.
    WallClock::Use({.utcNow = [&] { return now; }, .offset = [](DateTime) { return Span(); }});
    StandInForTests servers;
    ScriptedRival rude(servers, "Rude", Json::Object({{"maxReport", 2}})), ada(servers, "Ada"), bob(servers, "Bob");
    const auto room = rude.Ask(RequestType::CreateRoom, Json::Object({{"room_name", "Here"}}));
    const auto report = Json::Object({{"user_id", "Rude"}, {"room_id", room["unique_id"]}, {"sid", rude.sid}});
    ada.Ask(RequestType::JoinRoom, room);
    // These four together must stay below the limit of 2: Ada's second report comes from the same
    // device, Rude reports himself, and Bob is not in the room yet.
    for (auto* reporter : {&ada, &ada, &rude, &bob}) reporter->Ask(RequestType::ReportUser, report);
    EXPECT_TRUE(rude.Pushes(Pushed::OnReported).empty());
    bob.Ask(RequestType::JoinRoom, room);
    bob.Ask(RequestType::ReportUser, report);
    EXPECT_EQ(rude.Pushes(Pushed::OnReported).at(0)["banTime"].Int(), 600);

    // 500 of the 600 seconds have passed, so the first line of chat is swallowed, and another
    // account on the same device is told of the 100 that remain.
    now = now + Span::Seconds(500);
    const auto line = Json::Object({{"content", std::string(300, 'x')}});
    rude.Ask(RequestType::Chat, line);
    EXPECT_EQ(ScriptedRival(servers, "Other", Json::Object({{"device_id", "Rude"}})).login["banTime"].Int(), 100);
    now = now + Span::Seconds(100);
    rude.Ask(RequestType::Chat, line);
    // One push proves that the line sent during the ban was not delivered later. It arrives cut
    // from 300 to 200 characters.
    ASSERT_EQ(ada.Pushes(Pushed::OnRoomChat).size(), 1u);
    EXPECT_EQ(ada.Pushes(Pushed::OnRoomChat)[0]["content"].Text().size(), 200u);
    WallClock::Use({});
}

}  // namespace
}  // namespace standin
