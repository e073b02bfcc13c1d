/*
 * Lets a developer try the room server and a plain socket by hand, with the log as the only
 * output. The room client turns each button into one request of its base class and logs the
 * response; pushes from the server go through overridden handlers, which run the base's handling
 * first and log afterwards. The socket component registers its handlers, connects, and starts a
 * timed exchange once the socket opens. A third component listens to the log and shows its latest
 * lines in a label, so the results can be read on the device.
 */
#include "devtools/harnesses/NetworkHarnesses.h"

#include "app/Deployment.h"
#include "app/MainThread.h"
#include "devtools/DeveloperEntry.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"

namespace devtools {

DEVELOPER_ENTRY("Tools/Battle room client", From::Home, [] { ShowPage("developer/room_client"); });
DEVELOPER_ENTRY("Tools/Socket exchange", From::Anywhere, [] { ShowPage("developer/socket_exchange"); });

namespace {

// Without its password.
std::string RoomAsJson(const battle::RoomServerData& room) {
    // The entries are dereferenced unchecked, so the list must hold no null players. A room
    // without a song gets a JSON null under "songData".
    auto players = Json::List();
    for (const auto& player : room.list_player_view) players.Add(player->ToJsonObject());
    return Json::Object({{"unique_id", room.unique_id},
                         {"room_name", room.room_name},
                         {"max_player", room.max_player},
                         {"member_count", room.member_count},
                         {"status", room.status},
                         {"room_type", room.room_type},
                         {"owner", room.owner},
                         {"time_to_start", room.time_to_start},
                         {"auto_mode", room.auto_mode},
                         {"list_player_view", players},
                         {"songData", room.songData ? room.songData->ToJsonObject() : Json()}})
        .Write();
}

void LogReceived(const char* what, const char* name, const Json& data) {
    // Null data is written as an empty text, so an event without a payload still gets its line.
    Log::Info(Format("[SocketIO] {0} received: {1} {2}", what, name, data.IsNull() ? "" : data.ToText()));
}

}  // namespace

// ---- the room server

REGISTER_COMPONENT(MMM);

void MMM::Describe(TypeBuilder<MMM>& t) {
    t.Base<ClientHandler>();
    t.Fields<&MMM::sidKickOut, &MMM::score, &MMM::mode>();
    t.Operations<&MMM::ConnectSS, &MMM::Loginqq, &MMM::CreateRoom, &MMM::LeaveRoom, &MMM::JoinRoom, &MMM::GetRoomList,
                 &MMM::Chatt, &MMM::Ready2PlayM, &MMM::Move2GamePlaysss>();
    t.Operations<&MMM::ChooseSong, &MMM::ChangeAutoMode, &MMM::JoinQuick, &MMM::KickOutMMM, &MMM::SyncScore,
                 &MMM::PlayerDied, &MMM::ClosetSS, &MMM::SetSidKickOut>();
}

// Builds the callback that several requests share. Room() is looked up when the response arrives,
// not when the request is sent, because the room may come into being only with the response.
// LeaveRoom passes false, since a room's name says nothing once it has been left.
MMM::Done MMM::LogResponse(bool withRoom) {
    return {this, [this, withRoom](battle::ResponseType response) {
                Log::Info(ToText(response));
                if (withRoom && Room()) Log::Info(Room()->room_name);
            }};
}

void MMM::Loginqq() {
    const auto player = MakeShared<battle::ServerPlayerView>(battle::ServerPlayerView{.user_id = "12301203810823",
                                                                                      .user_name = "ID_123128952",
                                                                                      .win = 1001,
                                                                                      .lose = 90,
                                                                                      .crown = 90,
                                                                                      .level = 80,
                                                                                      .elo = 1000192,
                                                                                      .country = "us"});
    Login(player, {this, [](battle::ResponseType response, const auto&) { Log::Info(ToText(response)); }});
}

// The base must be named in these calls: the methods without parameters declared in MMM hide the
// base's methods of the same name, so an unqualified call with arguments would not compile.
void MMM::CreateRoom() { ClientHandler::CreateRoom("Test room", "", LogResponse(true)); }
void MMM::LeaveRoom() { ClientHandler::LeaveRoom(LogResponse(false)); }
void MMM::JoinRoom() { ClientHandler::JoinRoom("1", app::PackagedKey("testRoomPassword"), LogResponse(true)); }

void MMM::GetRoomList() {
    GetAvailableRoomList({this, [](const Shared<battle::ListServerRoom>& list) {
                              // Logs only the first room's name; a null or empty list logs
                              // nothing.
                              if (list && !list->room_list.empty()) Log::Info(list->room_list.front()->room_name);
                          }});
}

void MMM::ChooseSong() {
    // No callback is passed here. The choice shows up in the log through OnRoomUpdateSongInfo.
    ClientHandler::ChooseSong({.songId = 552,
                               .songName = "Test song",
                               .author = "Nobody",
                               .midFile = "https://songs.invalid/placeholder.mid",
                               .mp3File = "https://songs.invalid/placeholder.mp3"});
}

void MMM::ChangeAutoMode() {
    // The new value is the opposite of the room's present one, so without a room there is nothing
    // to send.
    if (!Room()) return;
    // The response code is ignored: what gets logged is the room's mode as it stands by then, for
    // example "True" after switching it on. The room is checked again because it may be gone when
    // the callback runs.
    ClientHandler::ChangeAutoMode(!Room()->auto_mode, {this, [this](battle::ResponseType) {
                                                           if (Room()) Log::Info(ToText(Room()->auto_mode));
                                                       }});
}

void MMM::OnRoomChat(const std::string& sid, const std::string& content) {
    // The qualified name calls the base's version directly. Without it this virtual method would
    // call itself without end. The same holds for the handlers below.
    ClientHandler::OnRoomChat(sid, content);
    Log::Info("Message[CHAT] : " + sid + " : " + content);
}

void MMM::OnRoomMove2GamePlay(const Shared<battle::RoomServerData>& room) {
    ClientHandler::OnRoomMove2GamePlay(room);
    if (room) Log::Info(RoomAsJson(*room));
}

void MMM::OnRoomSyncStatus(const Shared<battle::RoomServerData>& room) {
    ClientHandler::OnRoomSyncStatus(room);
    if (room) Log::Info(RoomAsJson(*room));
}

void MMM::OnRoomUpdateSongInfo(const Shared<battle::DataSongInfor>& song) {
    ClientHandler::OnRoomUpdateSongInfo(song);
    // Logs the song held by the room, not the argument, so the line shows the client's own state
    // after the base has handled the message.
    if (Room() && Room()->songData) Log::Info(Room()->songData->ToJsonObject().Write());
}

void MMM::OnPlayerWasKicked(battle::ReasonKickOut reason) {
    ClientHandler::OnPlayerWasKicked(reason);
    Log::Info(ToText(reason));
}

// ---- the bare socket

REGISTER_COMPONENT(TestSocketIO);

void TestSocketIO::Describe(TypeBuilder<TestSocketIO>& t) {
    t.Base<Component>();
    t.Operation<&TestSocketIO::closeWs>();
}

void TestSocketIO::OnStart() {
    // The object needs a child named "SocketIO" that carries the client; both are used without a
    // check.
    socket = Object()->FindChild("SocketIO")->GetComponent<SocketIoClient>();
    socket->On("open", {this, &TestSocketIO::OnOpen});
    socket->On("message", {this, &TestSocketIO::OnBoop});
    socket->On("error", {this, [](const Json& data) { LogReceived("Error", "error", data); }});
    socket->On("close", {this, [](const Json& data) { LogReceived("Close", "close", data); }});
    // Connects only after the four handlers are in place, so that no early event finds nobody
    // listening.
    socket->Connect();
    // A sample of nested JSON that goes only into the log; it is not sent.
    j = Json::Object({{"field1", 0.5}, {"field2", "sampletext"}, {"field3", Json::List({1, 2, 3})}});
    Log::Info(j.Write());
}

void TestSocketIO::OnOpen(const Json& data) {
    // Moves the work to the main thread before the routine is started. The component may be
    // destroyed while the task waits, so it is held by a Ref and tested; the data is copied into
    // the task for the same reason. The opening is logged in either case.
    app::MainThread::Do([self = Ref<TestSocketIO>(this), data] {
        LogReceived("Open", "open", data);
        if (self) self->RunRoutine(self->BeepBoop());
    });
}

void TestSocketIO::OnBoop(const Json& data) {
    LogReceived("Boop", "message", data);
    // A message without data is logged above but has no "rep" to read. With "rep" equal to 1, the
    // middle line of the frame reads "THIS: 1".
    if (data.IsNull()) return;
    const std::string frame(53, '#');
    Log::Info(Format("{0}\nTHIS: {1}\n{0}", frame, data["rep"].Number()));
}

// The request leaves four seconds after the routine starts, and its reply is logged by the
// callback whenever it comes; the routine does not wait for it.
Routine TestSocketIO::BeepBoop() {
    co_await Seconds(1);
    co_await Seconds(3);
    socket->Emit("bop", {}, {this, [](const Json& reply) { Log::Info("response: " + reply.Write()); }});
    co_await Seconds(2);
    co_await NextFrame();
    co_await Seconds(2);
}

// ---- what they say

REGISTER_COMPONENT(LogTail);

void LogTail::Describe(TypeBuilder<LogTail>& t) { t.Base<Component>(); }

void LogTail::OnCreate() { Log::OnEntry.Add(this, &LogTail::Take); }

void LogTail::Take(const LogEntry& entry) {
    constexpr std::size_t MostLines = 20;
    // The newest line goes to the front, cut by Shorten with a limit of 300, so that one long
    // entry cannot fill the label.
    lines.insert(lines.begin(), Shorten(entry.text, 300));
    // Drops the oldest lines from the end. The minimum matters while there are fewer than 20:
    // resizing straight to 20 would pad the list with empty lines.
    lines.resize(std::min(lines.size(), MostLines));
    // The label must sit on the same object as this component.
    GetComponent<Label>()->SetText(Join(lines, "\n"));
}

}  // namespace devtools
