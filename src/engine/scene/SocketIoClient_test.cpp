// Against a server that shares no code with the client, in real time.
#include "engine/scene/SocketIoClient.h"

#include <arpa/inet.h>
#include <signal.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "engine/base/DeviceClock.h"
#include "engine/data/Files.h"
#include "engine/testing/TestApp.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Runs the Python server as a child process, which first prints its process id and its port.
class ForeignServer {
public:
    explicit ForeignServer(const std::string& arguments = "") {
        const auto script = std::filesystem::path(__FILE__).parent_path() / "../testing/socketio_server.py";
        // With exec the script takes the shell's place, so no shell is left in between.
        output = popen(("exec /usr/bin/python3 '" + script.string() + "' " + arguments).c_str(), "r");
        EXPECT_EQ(fscanf(output, "%d %d", &process, &port), 2);
    }
    ~ForeignServer() {
        // pclose waits for the child to end, so the kill must come first.
        Kill();
        pclose(output);
    }
    void Kill() const {
        // If the id could not be read it is 0, and kill with 0 would signal the test's own process
        // group.
        if (process > 0) kill(process, SIGKILL);
    }

    int port = 0;

private:
    FILE* output = nullptr;
    int process = 0;
};

class SocketIoClientTest : public testing::Test {
protected:
    SocketIoClientTest() {
        // "error" is not listened to, so a failed connection leaves just "close" in heard.
        for (const std::string name : {"open", "close"})
            client->On(name, {app.Owner(), [this, name](const Json&) { heard.push_back(name); }});
        client->On("message", {app.Owner(), [this](const Json& text) { heard.push_back(text.ToText()); }});
    }

    void Connect(const std::string& host, int port, const std::string& more = "") {
        heard.clear();
        client->url = host + ":" + std::to_string(port) + "/socket.io/?EIO=4&transport=websocket" + more;
        client->Connect();
        Await(1);
    }
    void Ask(const std::string& text) {
        client->Emit("request", text, {app.Owner(), [this](const Json& reply) { heard.push_back(reply[0].ToText()); }});
    }
    // Frames are never longer than the real time, so a slow machine does not look like a silent server.
    void Await(std::size_t count, double atMost = 20) {
        // Running out of time is no failure here: some tests ask for one entry too many to show
        // that it never comes.
        for (const double end = HostTime() + atMost; heard.size() < count && HostTime() < end;) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            app.Step(0.001);
        }
    }

    TestApp app{{.game = false}};
    // Must stay below app, because members are built in this order and the client is added to
    // app's owner.
    const Ref<SocketIoClient> client = app.Owner()->AddComponent<SocketIoClient>();
    std::vector<std::string> heard;
    LogLines lines;
};

TEST_F(SocketIoClientTest, TalksToAServerThatIsNotOurs) {
    const ForeignServer server;
    Connect("ws://127.0.0.1", server.port);
    Ask("first");
    // The server answers this one before the first, which shows that answers are matched by id and
    // not by order.
    Ask("second");
    Await(3);
    Ask("oddities");
    Await(5);
    EXPECT_THAT(heard, ElementsAre("open", "second", "first", "Für 音楽", "oddities"));
    EXPECT_EQ(lines.Count("can't be read"), 1);

    Await(6, 2.6);  // longer than the server waits for a pong
    // Closed right after being sent, yet the server's list in the last reply contains it, so it
    // did go out.
    client->Emit("request", "Für 音楽");
    client->Close();
    Await(6, 0.1);
    EXPECT_EQ(heard.size(), 5u);
    Connect("http://localhost", server.port);
    Ask("heard");
    Await(2);
    EXPECT_THAT(heard, ElementsAre("open", R"(["first","second","oddities","Für 音楽","heard"])"));
}

TEST_F(SocketIoClientTest, EveryEndIsOneClose) {
    const ForeignServer server;
    Connect("ws://127.0.0.1", server.port, "&refuse");
    Await(2, 0.1);
    EXPECT_THAT(heard, ElementsAre("close"));
    for (const std::string end : {"disconnect", "flood", "kill"}) {
        Connect("ws://127.0.0.1", server.port);
        // The kill comes last because the server is gone after it; the first address in the loop
        // below then finds nobody at the port.
        end == "kill" ? server.Kill() : client->Emit("request", end);
        Await(2);
        // 100 seconds outlast the 85 of pingInterval and pingTimeout together, so a leftover
        // deadline would show as a second close.
        app.RunSeconds(100, 1);
        EXPECT_THAT(heard, ElementsAre("open", "close")) << end;
        EXPECT_FALSE(client->IsConnected());
    }
    for (const char* host : {"ws://127.0.0.1", "ftp://127.0.0.1", "wss://nobody.invalid", "ws://a b"}) {
        Connect(host, server.port);
        EXPECT_THAT(heard, ElementsAre("close")) << host;
    }
}

TEST_F(SocketIoClientTest, GivesUpAServerThatNeverAnswers) {
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    // Both calls return 0 or -1, so a sum of 0 means that both worked. The port was left at 0, so
    // the system picks one and getsockname reads it back. The system completes connections to a
    // listening socket by itself, but nobody here ever answers the request.
    ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), size) + listen(listener, 1), 0);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    client->url = "ws://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    client->Connect();
    // OpeningSeconds is 10: the client is still connecting at 9.5 and has ended by 10.5.
    app.RunSeconds(9.5);
    EXPECT_TRUE(client->IsConnecting());
    app.RunSeconds(1);
    EXPECT_THAT(heard, ElementsAre("close"));
    close(listener);
}

TEST_F(SocketIoClientTest, ChecksCertificateAndName) {
    const auto certificate = Files::Temporary("certificate.pem"), key = Files::Temporary("key.pem");
    Files::Write(key, "");
    const auto make =
        "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -subj /CN=localhost "
        "-addext subjectAltName=DNS:localhost -out '" +
        certificate + "' -keyout '" + key + "' 2>/dev/null";
    ASSERT_EQ(std::system(make.c_str()), 0);
    const ForeignServer server("'" + certificate + "' '" + key + "' 2>/dev/null");
    // The certificate is self-signed and not yet named in SSL_CERT_FILE, so the connection must
    // fail.
    Connect("wss://localhost", server.port);
    EXPECT_THAT(heard, ElementsAre("close"));

    setenv("SSL_CERT_FILE", certificate.c_str(), 1);
    // The certificate is now known, but it is made out to localhost and not to this address.
    Connect("wss://127.0.0.1", server.port);
    EXPECT_THAT(heard, ElementsAre("close"));
    Connect("https://localhost", server.port);
    // May go already, because Connect has waited for the first event and the certificate is
    // checked before that.
    unsetenv("SSL_CERT_FILE");
    Ask("secret");
    Await(2);
    EXPECT_THAT(heard, ElementsAre("open", "secret"));
}

}  // namespace
}  // namespace engine
