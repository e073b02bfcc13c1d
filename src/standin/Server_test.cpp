/*
 * Tries the server through Probe, a small service of its own, and reaches it in four ways: by the
 * game's WebRequest, by sockets past the wire, by a bare TCP client, and by curl and Python as
 * outside programs. The server has no thread, so in most tests requests move on only when the app
 * is stepped. That lets a test count the frames a fault costs and say in which of them a message
 * arrives.
 */
#include "standin/Server.h"
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/data/SteppedTransport.h"
#include "engine/data/WebRequest.h"
#include "engine/device/Device.h"
#include "engine/testing/TestApp.h"
#include "standin/testing/StandInForTests.h"

namespace standin {
namespace {

using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;

// Its routes overlap, so an answer tells which of them was chosen; `heard` and `closed` record
// what the handlers of its sockets saw.
class Probe : public Service {
public:
    std::vector<std::string> heard;
    int closed = 0;

private:
    void Prepare(Database& db) override { db.Run("CREATE TABLE IF NOT EXISTS visits (name TEXT)"); }

    void Routes(Router& r) override {
        // Fits every GET and stands first, yet the routes below win where they fit too: /top/all
        // goes to the third, while /top/1/2 ends here.
        r.Get("/{rest...}", [](const Call& call) { return Answer::Text("rest " + call.Part("rest")); });
        r.Get("/top/{song}", [](const Call& call) { return Answer::Text(call.Part("song") + "," + call.Query("q")); });
        r.Get("/top/all", [](const Call&) { return Answer::Text("0123456789"); });
        r.Get("/broken", [](const Call&) -> Answer { throw std::runtime_error("out of order"); });
        // Returns all visits so far, the new one last. A missing header adds nothing to the name.
        r.Post("/visit", [this](const Call& call) {
            Db().Run("INSERT INTO visits VALUES (?)", {call.Form("name") + call.Header("x-suffix")});
            return Answer::Of(Db().Query("SELECT name FROM visits").ToJson());
        });
        r.Socket(
            "/live", [this](Shared<Socket> socket) { Greet(socket); },
            [](const Call& call) {
                return call.Query("v") == "0" ? std::optional(Answer{.status = 400}) : std::nullopt;
            });
    }

    void Greet(const Shared<Socket>& socket) {
        socket->Send("hello");
        socket->OnClose = [this] { ++closed; };
        socket->OnMessage = [this, socket](const std::string& text) {
            heard.push_back(text);
            // No echo, but "now" two seconds later; if the socket is closed by then, Send does
            // nothing.
            if (text == "later") return After(2, [socket] { socket->Send("now"); });
            socket->Send(text);
            if (text == "bye") socket->Close();
        };
    }
};

// The least of a client: messages of under 126 bytes, masked with zeros.
class SmallSocket final : public SteppedSocket {
public:
    explicit SmallSocket(int port) {
        sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        // Succeeds before the server has taken a turn, as the system itself completes connections
        // to a listening port.
        EXPECT_EQ(connect(file, reinterpret_cast<sockaddr*>(&address), size), 0);
        getsockname(file, reinterpret_cast<sockaddr*>(&address), &size);
        progress = {Progress::State::Busy, ntohs(address.sin_port), port};
        Write(
            "GET /probe/live HTTP/1.1\r\nHost: here\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
            "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
    }
    ~SmallSocket() { close(file); }

    void Send(const std::string& text) {
        ++progress.sent;
        // 0x81 marks a whole text message; the next byte is the mask bit with the length, 0x84 for
        // "echo". A mask of zeros leaves the text as it is.
        Write(std::string{'\x81', char(0x80 | text.size()), 0, 0, 0, 0} + text);
    }

    Progress Carry() override {
        char bytes[512];
        if (const auto count = recv(file, bytes, sizeof bytes, MSG_DONTWAIT); count > 0) unread.append(bytes, count);
        if (const auto end = unread.find("\r\n\r\n"); progress.state == Progress::State::Busy && end != unread.npos) {
            // What follows the head stays, as the first message may have come in the same read.
            unread.erase(0, end + 4);
            progress.state = Progress::State::Open;
        }
        // A server's messages are unmasked, so two bytes precede the text: "hello" is complete at
        // 7. Part of a message waits for the next call.
        while (progress.state == Progress::State::Open && unread.size() >= 2 && unread.size() >= 2u + unread[1]) {
            received.push_back(unread.substr(2, unread[1]));
            ++progress.received;
            unread.erase(0, 2 + unread[1]);
        }
        return progress;
    }

    std::vector<std::string> received;

private:
    // Without the flag, writing to a connection that the server has closed could end the test
    // program by SIGPIPE.
    void Write(const std::string& bytes) { send(file, bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    const int file = socket(AF_INET, SOCK_STREAM, 0);
    Progress progress;
    std::string unread;
};

class StandInTest : public ::testing::Test {
protected:
    // Sends it, and counts the frames until it is done.
    int Frames(WebRequest request) {
        request.Send();
        int frames = 0;
        // The frame that finishes the request counts too. The bound, 1000 frames or 125 seconds,
        // ends the loop if the request does not.
        for (; !request.IsDone() && frames < 1000; ++frames) app.Step(0.125);
        return frames;
    }

    // Made before the app and destroyed after it, so the game does not outlive its servers.
    StandInForTests servers{{ServiceEntry::Of<Probe>("probe")}};
    TestApp app{{.game = false}};
    const std::string digits = "https://probe.invalid/top/all";
};

TEST_F(StandInTest, RequestsFindTheirRoutes) {
    EXPECT_TRUE(Device().IsOnline());
    const LogLines lines;
    // The second address shows that doubled and trailing slashes do not matter, and that %26
    // becomes & only after the query has been split. In the last two, %2F and %5C are a slash and
    // a backslash, which must not lead out of the service's folder.
    const std::tuple<std::string, int, std::string> cases[] = {
        {"probe.invalid/top/all", 200, "0123456789"},
        {"probe.invalid//top/F%C3%BCr%20Elise/?q=a+b%26c", 200, "Für Elise,a b&c"},
        {"probe.invalid/top/1/2", 200, "rest top/1/2"},
        {"probe.invalid", 200, "rest "},
        {"probe.invalid/broken", 500, "failed"},
        {"nobody.invalid/there", 404, ""},
        {"media.invalid/..%2F..%2Fsettings/deployment.json", 404, ""},
        {"media.invalid/..%5C..%5Csettings/deployment.json", 404, ""},
    };
    for (const auto& [address, status, body] : cases) {
        const auto request = WebRequest::Get("https://" + address);
        EXPECT_EQ(Frames(request), 1) << address;
        EXPECT_EQ(request.Status(), status) << address;
        EXPECT_THAT(request.Body(), HasSubstr(body)) << address;
        EXPECT_EQ(request.Address(), "https://" + address);
    }
    EXPECT_EQ(lines.Count("out of order"), 1);
    EXPECT_EQ(servers.Calls("probe/top").size(), 2u);
}

TEST_F(StandInTest, RequestsOfOneFrameAreServedAndAnsweredInTheirOrder) {
    std::string order;
    for (char name = 'a'; name <= 'z'; ++name) {
        auto request = WebRequest::PostForm("https://probe.invalid/visit", {{"name", {name}}});
        request.SetHeader("X-Suffix", "!");
        request.OnDone(app.Owner(), [&](WebRequest done) {
            const auto visits = ReadJson(done.Body()).value();
            // The last visit is the one this request has inserted, so `order` shows in which order
            // the answers come back.
            order += visits.At(visits.Size() - 1)["name"].Text();
        });
        request.Send();
    }
    app.Step();
    EXPECT_EQ(order, "a!b!c!d!e!f!g!h!i!j!k!l!m!n!o!p!q!r!s!t!u!v!w!x!y!z!");
}

TEST_F(StandInTest, EachFaultTakesItsTimeInFramesAndEndsAfterItsTimes) {
    using enum WebFailure;
    // A frame is 0.125 seconds: a delay of 3 takes 24 frames and one more, and the time limit of
    // 60 ends a request in frame 481. The body has 10 bytes, of which a cut of 400 still withholds
    // one; the text sent with the 503 has 23.
    const struct {
        Fault fault;
        int frames;
        WebFailure failure;
        std::size_t bytes;
    } cases[] = {
        {{.delay = 3}, 25, None, 10},
        {{.delay = 100}, 481, Connection, 0},
        {{.status = 503}, 1, Status, 23},
        {{.cut = 4}, 1, Connection, 4},
        {{.cut = 400}, 1, Connection, 9},
        {{.stall = 0}, 481, Connection, 0},
        {{.garbage = true}, 1, None, 2048},
        {{.drop = true}, 1, Connection, 0},
        {{.delay = 1, .drop = true}, 9, Connection, 0},
    };
    for (auto [fault, frames, failure, bytes] : cases) {
        SCOPED_TRACE(testing::PrintToString(fault));
        fault.times = 1;
        servers.Fault("probe/top", fault);
        // Another path neither meets the fault nor uses it up.
        EXPECT_EQ(Frames(WebRequest::Get("https://probe.invalid/other")), 1);
        auto request = WebRequest::Get(digits);
        request.SetTimeLimit(60);
        EXPECT_EQ(Frames(request), frames);
        EXPECT_EQ(std::pair(request.Failure(), request.Body().size()), std::pair(failure, bytes));
        const auto next = WebRequest::Get(digits);
        EXPECT_EQ(Frames(next), 1);
        EXPECT_EQ(next.Body(), "0123456789");
    }
}

TEST_F(StandInTest, StalledRequestsCanBeAbortedAndHealed) {
    // An empty place fits every request. Three bytes of each body go out, the rest is held.
    servers.Fault("", {.stall = 3});
    auto first = WebRequest::Get(digits), second = WebRequest::Get(digits), unsent = WebRequest::Get(digits);
    first.Send();
    second.Send();
    unsent.Send();
    unsent.Abort();
    app.RunSeconds(1);
    first.Abort();
    app.Step();
    EXPECT_EQ(first.Error(), "Request aborted");
    EXPECT_EQ(unsent.Error(), "Request aborted");
    EXPECT_FALSE(second.IsDone());
    servers.Heal();
    app.Step();
    EXPECT_EQ(second.Body(), "0123456789");
}

TEST_F(StandInTest, AFileIsUnchangedOnlyForItsVeryDate) {
    const auto cover = servers.Ask("GET", "songs/default.png");
    EXPECT_EQ(cover.Header("content-type"), "image/png");
    const auto date = cover.Header("Last-Modified");
    EXPECT_THAT(date, testing::MatchesRegex("..., [0-9]{2} ... [0-9]{4} [0-9:]{8} GMT"));
    // The year 2100 is later than the file's date, yet only the very same text may give 304.
    for (const auto& [since, status] : Fields{{date, "304"}, {"Fri, 01 Jan 2100 00:00:00 GMT", "200"}}) {
        auto request = WebRequest::Get("https://songs.invalid/default.png");
        request.SetHeader("If-Modified-Since", since);
        Frames(request);
        EXPECT_EQ(ToText(request.Status()), status);
    }
}

TEST_F(StandInTest, FaultsActOnTheMessagesOfASocketAndKeepTheirOrder) {
    EXPECT_EQ(servers.Connect("probe/live?v=0")->refusal, 400);
    servers.Fault("probe/live", {.status = 503, .times = 1});
    EXPECT_EQ(servers.Connect("probe/live")->refusal, 503);
    const auto socket = servers.Connect("probe/live");
    EXPECT_THAT(socket->Take(), ElementsAre("hello"));

    // The newer rule is taken first: "lost" is dropped, then "late" is delayed. "behind" meets no
    // rule but waits its turn after "late".
    servers.Fault("probe", {.delay = 1, .times = 1});
    servers.Fault("probe", {.drop = true, .times = 1});
    for (const char* text : {"lost", "late", "behind", "later"}) socket->Send(text);
    app.RunSeconds(0.9);
    EXPECT_THAT(socket->Take(), IsEmpty());
    app.RunSeconds(0.2);
    EXPECT_THAT(socket->Take(), ElementsAre("late", "behind"));

    // "now" falls due during the stall and comes out with Heal, ahead of the message that is cut
    // to three letters.
    servers.Fault("probe", {.stall = 0});
    app.RunSeconds(2);
    EXPECT_THAT(socket->Take(), IsEmpty());
    servers.Heal();
    servers.Fault("probe", {.cut = 3});
    socket->Send("cut off");
    app.Step();
    EXPECT_THAT(socket->Take(), ElementsAre("now", "cut"));
    EXPECT_FALSE(socket->IsOpen());
    EXPECT_EQ(servers.Get<Probe>().closed, 1);
}

TEST_F(StandInTest, AFrameWaitsForTheMessagesOfTheGamesSocket) {
    // The port follows the last colon, as the scheme has one too.
    std::optional<SmallSocket> socket(std::stoi(servers.Address().substr(servers.Address().rfind(':') + 1)));
    app.Step();
    EXPECT_THAT(socket->received, ElementsAre("hello"));
    socket->Send("later");
    socket->Send("echo");
    // The echo is back within this frame, while the answer to "later" is due only after 0.5 + 1.5
    // = 2 seconds.
    app.Step(0.5);
    EXPECT_THAT(socket->received, ElementsAre("hello", "echo"));
    app.Step(1.5);
    EXPECT_THAT(socket->received, ElementsAre("hello", "echo", "now"));
    socket.reset();
    app.Step();
    EXPECT_EQ(servers.Get<Probe>().closed, 1);
}

TEST_F(StandInTest, CurlIsServedAndCanSwitchFaults) {
    const auto curl = [&](const std::string& rest, const std::string& before = "") {
        return servers.Serve(before + "curl -s -w ' %{http_code}' " + servers.Address() + rest);
    };
    EXPECT_THAT(curl("/"), AllOf(HasSubstr("stand-in"), HasSubstr("geolocation"), HasSubstr(" 200")));
    EXPECT_EQ(curl("/probe/visit -d 'name=a+b'"), R"([{"name":"a b"}] 200)");
    EXPECT_THAT(curl("/probe/top/all --head"), HasSubstr("Content-Length: 10"));
    // The empty Expect header keeps curl from waiting for leave to send so large a body.
    EXPECT_EQ(curl("/probe/visit -H Expect: --data-binary @-", "head -c 17000000 /dev/zero | "), " 413");
    for (const char* rule : {"", "probe", "probe delay=x", "probe times=2", "a b drop", "probe status=99"})
        EXPECT_THAT(curl(Format("/-/fault -d '{0}'", rule)), HasSubstr(" 400")) << rule;
    EXPECT_THAT(curl("/-/fault -H 'Origin: https://page' -d 'probe drop'"), HasSubstr(" 403"));
    EXPECT_THAT(curl("/-/fault -d 'probe/top status=418 delay=0.01'"), HasSubstr(" 200"));
    EXPECT_THAT(curl("/probe/top/all"), HasSubstr(" 418"));
    // The empty -d makes it a POST, the only method that heals.
    curl("/-/heal -d ''");
    EXPECT_EQ(curl("/probe/top/all"), "0123456789 200");
}

TEST_F(StandInTest, AnotherLibrarysSocketIsServed) {
    // Cuts "http" off the address and puts "ws" in its place. The quoted END keeps the shell from
    // expanding the script.
    const auto printed =
        servers.Serve("/usr/bin/python3 -X utf8 - ws" + servers.Address().substr(4) + R"(/probe/live <<'END'
import asyncio, sys, websockets
async def talk(*texts):
    async with websockets.connect(sys.argv[1]) as socket:
        print(await socket.recv())
        try:
            for text in texts:
                await socket.send(text)
                print((await socket.recv())[:9])
        except websockets.ConnectionClosed:
            print("closed")
async def main():
    await talk("Für 音楽", "x" * 900000)
    await talk("bye", "unheard")
    await talk("x" * 1100000)
    try:
        await websockets.connect(sys.argv[1] + "?v=0")
    except websockets.InvalidHandshake as refusal:
        print(str(refusal)[-3:])
asyncio.run(asyncio.wait_for(main(), 60))
END
)");
    // Three talks, each begun by "hello": two echoes, the second shown by its first 9 letters; an
    // echo of "bye", after which the service closes; and a message that is too long, which ends
    // the connection unheard. The last client, with v=0, is refused and never joins. Hence 3 heard
    // and 3 closed.
    EXPECT_EQ(printed, "hello\nFür 音楽\nxxxxxxxxx\nhello\nbye\nclosed\nhello\nclosed\n400\n");
    EXPECT_EQ(servers.Get<Probe>().heard.size(), 3u);
    EXPECT_EQ(servers.Get<Probe>().closed, 3);
}

TEST_F(StandInTest, PagesThatTheGameOpensAreTheStandIns) {
    std::vector<std::string> opened;
    OpenAddressesWith([&](const std::string& address) { return opened.push_back(address), true; });
    OpenAddress("market://details?id=a");
    OpenAddress("mailto:help@support.invalid");
    // Only the store's link is led to the server; the mail address stays as it was.
    EXPECT_THAT(opened,
                ElementsAre(servers.Address() + "/store/store/apps/details?id=a", "mailto:help@support.invalid"));
}

TEST(StandInRoutes, TheSameRouteTwiceStopsTheServerAtItsStart) {
    class Twin : public Service {
        // The same route as Probe's /top/{song}: neither the name in braces nor the last slash
        // sets it apart.
        void Routes(Router& r) override { r.Get("/top/{id}/", {}); }
    };
    const auto start = [](const char* name) {
        const Server server({.services = {ServiceEntry::Of<Probe>("probe"), ServiceEntry::Of<Twin>(name)}});
    };
    EXPECT_NO_THROW(start("other"));
    // Under one name both classes share a router; under two, each has its own.
    EXPECT_THROW(start("probe"), std::runtime_error);
}

}  // namespace
}  // namespace standin
