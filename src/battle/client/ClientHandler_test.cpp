// The room client, its login and its analytics, through real sockets against the stand-in.
#include "battle/client/BattleModeLogin.h"
#include "battle/client/OnlineAnalyticHelper.h"
#include "battle/testing/ScriptedRival.h"
#include "config/AbtestController.h"
#include "config/ConfigManager.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "songs/catalogue/ConfigSongData.h"
#include "start/testing/Phone.h"

namespace battle {
namespace {

using player::PlayerDataService;
using Pushed = MessageTypeFromServer;

// A client that writes down each event it hears as a short word, so that a test can compare a
// whole sequence, order included, with one string. As it inherits the requests too, it is also the
// player through whom the tests act.
class EventDiary : public ClientHandler {
public:
    using Current = const Shared<RoomServerData>&;

    // Empties the diary as it reads it, so each call shows only what has come since the last one.
    std::string Take() { return Join(std::exchange(entries, {}), ", "); }
    // Results go into the same list as the events, which lets a test see whether a reply came
    // before or after a push.
    Done NoteResult() {
        return {this, [this](ResponseType result) { entries.push_back(ToText(result)); }};
    }

    void OnConnected() override { entries.push_back("connected"); }
    void OnDisconnected() override { entries.push_back("disconnected"); }
    void OnRoomInfoStatus(Current room) override { entries.push_back(Format("{0} here", room->member_count)); }
    void OnRoomMove2GamePlay(Current) override { entries.push_back("move"); }
    void OnRoomChat(const std::string&, const std::string& content) override { entries.push_back(content); }
    void OnPlayerWasKicked(ReasonKickOut reason) override { entries.push_back(ToText(reason)); }
    void OnRoomChangedMode(Current) override { entries.push_back("mode"); }
    // Expects the winner at the head of the list.
    void OnRoomFinish(Current room) override { entries.push_back(room->list_player_view[0]->user_name + " wins"); }
    void OnRoomEmo(const std::string&, int index) override { entries.push_back(Format("emoticon {0}", index)); }
    void OnRoomErrorToPlay() override { entries.push_back("error"); }
    void OnRoomReadyToPlay() override { entries.push_back("play"); }
    void OnRoomSyncBehavior(Current) override { entries.push_back("scores"); }
    void OnRoomSyncStatus(Current) override { entries.push_back("ready"); }
    void OnRoomUpdateSongInfo(const Shared<DataSongInfor>& song) override { entries.push_back(song->songName); }
    void OnRoomResetSong() override { entries.push_back("no song"); }
    void OnServerMaintain() override { entries.push_back("maintenance"); }
    void OnReported() override { entries.push_back("reported"); }
    static void Describe(TypeBuilder<EventDiary>& t) { t.Base<ClientHandler>(); }

    std::vector<std::string> entries;
};

class RoomClientTest : public testing::Test {
protected:
    RoomClientTest() {
        manager->Initialize({.url = "https://battle.invalid/socket.io/?EIO=4&transport=websocket"});
        manager->Initialize({.url = "https://nobody.invalid/"});
    }

    void Enter(MutiplayerMode mode = MutiplayerMode::CustomMatch) {
        // The callback belongs to the diary and writes "in", so the login shows up among the
        // events.
        login->ConnectBattleMode(mode, {diary, [this] { diary->entries.push_back("in"); }});
    }
    std::string After(double seconds = 0.2) {
        // Long waits take coarser steps: 60 seconds are 600 frames of 0.1 s instead of 3600.
        app.RunSeconds(seconds, seconds > 5 ? 0.1 : 1.0 / 60);
        return diary->Take();
    }

    standin::StandInForTests servers;
    TestApp app;
    LogLines lines;
    const Ref<SocketIOManager> manager = SocketIOManager::Instance();
    const Ref<BattleModeLogin> login = app.Owner()->AddComponent<BattleModeLogin>();
    const Ref<EventDiary> diary = app.Owner()->AddComponent<EventDiary>();
};

TEST_F(RoomClientTest, AHostPlaysARoomToItsReplay) {
    // This game has the chat test, and "hello" must be heard. The push with a content in
    // OddPushesDoNoHarm comes without this entry and stays unheard.
    config::AbtestController::Instance()->listAllAbtestModel = {
        MakeShared<config::AbTestModel>(config::AbTestModel{.abName = "AB_CUSTOM_MATCH_CHAT"})};
    // There is no connection yet, so the request is dropped and its result appears nowhere below.
    diary->CreateRoom("Too early", "", diary->NoteResult());
    Enter();
    EXPECT_EQ(After(), "connected, in");
    diary->CreateRoom("Here", "key", diary->NoteResult());
    // The refusal must not cost him the room just created; he is still its owner afterwards.
    diary->JoinRoom("1", "", diary->NoteResult());
    EXPECT_EQ(After(), "Ok, Room_Not_Exist");
    ASSERT_TRUE(diary->IsOwner());
    // Kept to tell later whether the shared room was changed in place or replaced.
    const auto room = diary->Room();

    ScriptedRival ada(servers, "Ada");
    ada.Ask(RequestType::JoinRoom, Json::Object({{"unique_id", room->unique_id}, {"password", "key"}}));
    diary->ChangeAutoMode(true, diary->NoteResult());
    diary->ResetRoomSong();
    diary->ChooseSong({.songId = 2, .songName = "Für Elise"});
    diary->Chat("hello");
    diary->ShowEmo(0);
    diary->Move2GamePlay();
    // The entries follow the requests: "2 here" is Ada's joining, "Ok, mode" the auto mode, and
    // then one entry for each request. "emoticon 0" shows that a zero is not lost as missing data.
    EXPECT_EQ(After(2.5), "2 here, Ok, mode, no song, Für Elise, hello, emoticon 0, move");
    ada.Ask(RequestType::Ready2Play);
    diary->Ready2Play();
    diary->SyncScore(7);
    EXPECT_EQ(After(), "ready, play, scores");
    diary->PlayerDie(9);
    ada.Ask(RequestType::SyncScore, 30);
    // Only the end is compared, so the number of score pushes before it is left open. Ada wins
    // with 30 against 9.
    EXPECT_THAT(After(), testing::EndsWith("scores, Ada wins"));
    // Neither the pushes nor the reply to ChangeAutoMode have replaced the object.
    EXPECT_TRUE(diary->Room() == room && room->auto_mode);
    EXPECT_EQ(diary->GetCurrentPlayer()->Status(), PLAYER_VIEW_STATUS::DIE);

    diary->FetchDataRoom(diary->NoteResult());
    EXPECT_EQ(After(), "Ok, 1 here");
    // The fetch has put a new object in place of the room: the old one stays at FINISH, while the
    // new one is OPEN.
    EXPECT_EQ(room->RoomStatus(), ROOM_STATUS::FINISH);
    EXPECT_EQ(diary->Room()->RoomStatus(), ROOM_STATUS::OPEN);
    // After the game a player counts again once he has fetched the room. The host alone made "1
    // here"; Ada's fetch makes it 2, and the kick takes it back to 1.
    ada.Ask(RequestType::FetchRoom);
    diary->KickOut(ada.sid);
    diary->LeaveRoom(diary->NoteResult());
    EXPECT_EQ(After(), "2 here, 1 here, Ok");
    EXPECT_FALSE(diary->Room());
    EXPECT_EQ(ada.Pushes(Pushed::OnPlayerWasKicked).at(0)["reason"].Int(), 1);
}

TEST_F(RoomClientTest, AGuestCannotRuleAndHisLastWordsArrive) {
    const auto profile = PlayerDataService::Instance()->GetPlayerData();
    // With maxReport 1, the one report that gets through below brings Ada her OnReported push.
    ScriptedRival ada(servers, "Ada", Json::Object({{"maxReport", 1}}));
    const auto number = ada.Ask(RequestType::CreateRoom, Json::Object({{"room_name", "Here"}}))["unique_id"].Text();
    Enter();
    After();
    const auto user = PlayerDataService::Instance()->CurrentBattleUser;
    // Without a social id OwnProfile has neither name nor id, so the login has to come up with
    // both, and they must differ.
    EXPECT_THAT(user->user_name, testing::MatchesRegex("UserId_[0-9]+"));
    EXPECT_TRUE(user->user_id != user->user_name && user->sid == diary->Sid() && user->device_id == Device().id);
    std::size_t rooms = 0;
    // Writes to the local variable when the reply comes, which happens within the After below.
    diary->GetAvailableRoomList({diary, [&](const Shared<ListServerRoom>& list) { rooms = list->room_list.size(); }});
    diary->JoinRoom(number, "", diary->NoteResult());
    EXPECT_EQ(After(), "Ok, 2 here");
    EXPECT_EQ(rooms, 2u);
    diary->KickOut(ada.sid);
    diary->ReportUser("", number, ada.sid);
    // Both calls stopped in the client, the kick for want of ownership and the report for its
    // empty user id, so the last request is still the joining. Only the kick leaves a warning.
    EXPECT_EQ(diary->currentRequestType, RequestType::JoinRoom);
    EXPECT_EQ(lines.Count("HOST only"), 1);

    // With a social id, UpdateProfile sends the name too; the elo that Ada sees is the argument
    // 1234.
    profile->facebook_id = "7";
    profile->facebook_name = "Grace";
    diary->UpdateProfile(1234, 1, 0, true);
    diary->ReportUser("Ada", number, ada.sid);
    diary->ChangeAutoMode(true);
    After();
    // The host is first in the list, so the guest is at index 1.
    const auto seen = ada.Ask(RequestType::FetchRoom)["list_player_view"][1];
    EXPECT_TRUE(seen["user_name"].Text() == "Grace" && seen["elo"].Int() == 1234);
    EXPECT_EQ(ada.Pushes(Pushed::OnReported).size(), 1u);

    diary->Chat("bye");
    // Closing directly after the chat must not swallow it: Ada gets it, while the diary hears
    // nothing more, not even a disconnection. The room, the login and the sid are gone as well.
    diary->Close();
    EXPECT_EQ(After(), "");
    EXPECT_EQ(ada.Pushes(Pushed::OnRoomChat).size(), 1u);
    EXPECT_FALSE(diary->Room() || diary->isLogin() || !diary->Sid().empty());
}

TEST_F(RoomClientTest, OddPushesDoNoHarm) {
    // Nobody logs in here, so the test supplies the user to whom the banTime of the last push is
    // written.
    PlayerDataService::Instance()->CurrentBattleUser = MakeShared<ServerPlayerView>();
    // Each row has the push, what the diary hears, and whether there is a room afterwards. The two
    // are independent: type 99 raises no event but leaves a room, while a push without a type does
    // neither.
    const std::tuple<const char*, const char*, bool> cases[] = {
        {R"({"reason": 1})", "", false},
        {R"({"type": 99})", "", true},
        {R"({"type": 3})", "RoomClosed", false},
        {R"({"type": 2, "sid": "a", "content": "outside the test"})", "", true},
        {R"({"type": 15, "sid": "a"})", "", true},
        {R"({"type": 10})", "error", true},
        {R"({"type": 14, "banTime": 60})", "reported", true},
    };
    for (const auto& [push, heard, hasRoom] : cases) {
        // Cleared for each row, so that a room found afterwards comes from this push.
        SocketIOManager::Room = nullptr;
        // Goes past the socket, and the hooks run within the call, so no frame has to pass before
        // the diary is read.
        manager->Dispatch(*ReadJson(push));
        EXPECT_EQ(diary->Take(), heard) << push;
        EXPECT_EQ(bool(diary->Room()), hasRoom) << push;
    }
    EXPECT_EQ(PlayerDataService::Instance()->CurrentBattleUser->banTime, 60);
    // Of the two pushes only the second is heard, and once: disabling ends the subscriptions, and
    // enabling makes them anew without doubling them.
    for (const bool isOn : {false, true}) {
        diary->SetEnabled(isOn);
        manager->Dispatch(Json::Object({{"type", 12}}));
    }
    EXPECT_EQ(diary->Take(), "maintenance");
}

TEST_F(RoomClientTest, LogsInOnceAndAnewForAnotherKindOfMatch) {
    // Asks again in every frame until he is logged in. The many calls must still end in one
    // connection and one "in".
    for (int frame = 0; frame < 20 && !diary->isLogin(); ++frame, app.Step()) Enter();
    EXPECT_EQ(After(), "connected, in");
    EXPECT_EQ(servers.Calls("battle").size(), 1u);
    const auto first = diary->Sid();
    PlayerDataService::Instance()->AddWinLoseOnlineResult(true);
    Enter();
    // Already logged in, so the action runs within the call, without a frame in between. The user
    // still gets the win added since the login.
    EXPECT_EQ(diary->Take(), "in");
    EXPECT_EQ(PlayerDataService::Instance()->CurrentBattleUser->win, 1);

    // What the old connection has still to say, in whichever frame, reaches nobody.
    for (int frames = 0; frames < 3; ++frames) {
        diary->CreateRoom("Old", "");
        for (int frame = 0; frame < frames; ++frame) app.Step();
        // The kind differs from the one before each time: the first login was for CustomMatch,
        // then come QuickMatch, CustomMatch and QuickMatch. So every round needs a new connection.
        Enter(frames % 2 ? MutiplayerMode::CustomMatch : MutiplayerMode::QuickMatch);
        EXPECT_EQ(After(0.5), "connected, in");
        // The reply to "Old" would have set the shared room if it had still been heard.
        EXPECT_FALSE(diary->Room());
    }
    EXPECT_NE(diary->Sid(), first);
    diary->JoinQuickMatch();
    EXPECT_EQ(After(9.9), "4 here, move");
    EXPECT_TRUE(diary->Room()->RoomType() == ROOM_TYPE::RANK && !diary->IsOwner());
}

TEST_F(RoomClientTest, ADeadStalledOrBabblingServerIsOneDisconnection) {
    const standin::Fault faults[] = {{.status = 503}, {.cut = 1}, {.stall = 0}, {.garbage = true}, {.drop = true}};
    for (const bool isLoggedIn : {false, true}) {
        for (const auto& fault : faults) {
            // A status answers the opening of a connection, so it cannot befall one that is
            // already open. That leaves five faults before the login and four after it.
            if (isLoggedIn && fault.status) continue;
            servers.ForgetCalls();
            if (!isLoggedIn) servers.Fault("battle", fault);
            Enter();
            auto heard = After();
            if (isLoggedIn) servers.Fault("battle", fault);
            // Long enough for a server that has merely gone silent to be given up.
            heard += After(60);
            servers.Heal();
            // Two readings of the diary are joined without a separator, hence "indisconnected".
            // The last After runs with the server healed and would show a second disconnection or
            // an unasked return.
            EXPECT_EQ(heard + After(), isLoggedIn ? "connected, indisconnected" : "disconnected");
            EXPECT_EQ(servers.Calls("battle").size(), 1u);
            EXPECT_FALSE(diary->isLogin() || diary->IsConnected());
        }
    }
    Enter();
    // A quiet but healthy connection must outlast two minutes.
    EXPECT_EQ(After(120), "connected, in");
}

TEST_F(RoomClientTest, FailuresAreReportedWithTheirPlace) {
    using Helper = OnlineAnalyticHelper;
    app.Owner()->AddComponent<Helper>();
    Helper::SetCurrentLocation(Helper::LOCATION::join_room_cm);
    Helper::LogEventOnlineError(ResponseType::Room_Full, RequestType::JoinRoom, "", true);
    // The same error with false as its last argument goes out as no_internet instead of room_full.
    Helper::LogEventOnlineError(ResponseType::Room_Full, RequestType::JoinRoom, "", false);
    Helper::LogEventOnlineWithResult(Helper::ONLINEMODE_CM_JOINROOM, Helper::STATE_EVENT::exit);
    // Eight starts leave one line, that for 7. The bare prefix in the list below matches every
    // such line, so its count of 1 proves that the others log nothing.
    for (int start = 0; start < 8; ++start) Helper::CountSongStart(true);
    Helper::SetTimer();
    app.Spend(2.5);
    Helper::LogWaitingTime();
    Enter();
    After();
    servers.Fault("battle/socket.io", {.cut = 1000});
    servers.Ask("POST", "battle/maintenance", "on");
    // Two events, and each leaves its own onlinemode_server_disconnect line, with servermaintain
    // and socket_error.
    EXPECT_EQ(After(), "maintenance, disconnected");
    for (const char* line :
         {"onlinemode_error: errorcode = room_full, typerequest = joinroom, location = join_room_cm",
          "onlinemode_error: errorcode = no_internet", "onlinemode_cm_joinroom: result = exit", "onlinemode_songstart_",
          "onlinemode_songstart_7: typemode = custommatch", "onlinemode_waiting_time: time = 2.5",
          "onlinemode_server_disconnect: errorcode = servermaintain",
          "onlinemode_server_disconnect: errorcode = socket_error"})
        EXPECT_EQ(lines.Count(line), 1) << line;
}

// Runs the whole game instead of bare components, to see that its start prepares the songs for
// battles and that a refused login ends at home.
TEST(BattleLoginInTheGame, TheStartPreparesItAndARefusalLeadsHome) {
    standin::StandInForTests servers;
    app::Phone phone;
    phone.KnowTheGame();
    phone.TurnOn();
    ASSERT_TRUE(phone.WaitFor("MergeSceneUI_3", 30));
    phone.app->RunSeconds(1);
    const auto holder = config::ConfigManager::Instance();
    EXPECT_EQ(holder->ConfigOnlineSong()->Count(), holder->configSongData()->Count());
    EXPECT_EQ(holder->configSongData()->mSongType, songs::SongConfigType::Main);
    // The start alone must not connect to the battle server.
    EXPECT_TRUE(servers.Calls("battle").empty());

    servers.Ask("POST", "battle/maintenance", "on");
    const auto login = SocketIOManager::Instance()->Object()->AddComponent<BattleModeLogin>();
    // The login is refused, so the action must not run; if it does, the test fails.
    login->ConnectBattleMode(MutiplayerMode::QuickMatch, {login, [] { ADD_FAILURE(); }});
    ASSERT_TRUE(phone.WaitFor("MessageInviteFriends"));
    phone.app->RunSeconds(1);
    EXPECT_TRUE(phone.Find(Localization::Get("193")));
    EXPECT_TRUE(phone.TapText("answer.ok"));
    phone.app->RunSeconds(3);
    // Confirming the box has to close both the connection and the box.
    EXPECT_FALSE(login->IsConnected() || phone.IsAt("MessageInviteFriends"));
    EXPECT_TRUE(phone.IsAt("MergeSceneUI_3"));
    EXPECT_EQ(servers.Ask("GET", "media/Battle_Mode/Avatars/Common/CommonPractice.png").status, 200);
}

}  // namespace
}  // namespace battle
