#include "engine/data/WebRequest.h"

#include <cstdlib>
#include <thread>

#include "engine/data/Compression.h"
#include "engine/data/Files.h"
#include "engine/data/WebRoutes.h"
#include "engine/data/WebTransport.h"
#include "engine/testing/FrameForTests.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"

namespace engine {
namespace {

// Tracked lets a test pass itself as the owner of its handlers.
class WebTest : public testing::Test, public Tracked {
protected:
    // The body runs after `server` is built, so this has the last word on the transport, and the
    // next request makes a fresh one.
    WebTest() { WebTransport::Use(nullptr); }  // frames don't wait for the server

    // Frames pass until the test holds, ten seconds at most.
    template <class Test>
    bool Until(Test test) {
        // A steady clock, so that a change of the system's time neither cuts the wait short nor
        // draws it out.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!test()) {
            if (std::chrono::steady_clock::now() > end) return false;
            Frame();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return true;
    }
    void Frame() {
        FrameDriver::FinishJobs();
        frame.Step();
    }
    // Takes a copy, but copies share the exchange, so the caller's own request is done afterwards
    // too. The first check holds every test to the rule that nothing finishes inside Send.
    WebRequest Answered(WebRequest request) {
        request.Send();
        EXPECT_FALSE(request.IsDone());
        EXPECT_TRUE(Until([&] { return request.IsDone(); })) << request.Address();
        return request;
    }

    LocalServer server;
    FrameForTests frame;
};

TEST_F(WebTest, AnswersComeAsTheServerSentThem) {
    const auto packed = Gzip("a song");
    // The two names differ only in case, and Header has to join them. The body has to stay packed
    // although the header names gzip.
    server.Answer("/song", {.body = packed, .headers = {{"Content-Encoding", "gzip"}, {"X-Two", "1"}, {"x-two", "2"}}});
    server.Answer("/same", [](const LocalCall& call) {
        return LocalAnswer{.status = call.Header("If-None-Match") == "v1" ? 304 : 200, .body = "", .headers = {}};
    });
    server.Answer("/old", {.status = 302, .body = "moved", .headers = {{"Location", "/song?x=1"}}});
    server.Answer("/busy", {.status = 503, .body = "later", .headers = {}});

    const auto song = Answered(WebRequest::Get(server.Address("/song")));
    EXPECT_EQ(song.Failure(), WebFailure::None);
    EXPECT_EQ(song.Status(), 200);
    EXPECT_EQ(song.Body(), packed);
    EXPECT_EQ(song.Header("content-encoding"), "gzip");
    EXPECT_EQ(song.Header("X-TWO"), "1, 2");
    EXPECT_EQ(song.Progress(), 1);
    EXPECT_EQ(song.ReceivedBytes(), int64_t(packed.size()));

    auto same = WebRequest::Get(server.Address("/same"));
    same.SetHeader("If-None-Match", "v1");
    EXPECT_EQ(Answered(same).Status(), 304);
    // 304 lies below 400, so an answer without news is no failure.
    EXPECT_EQ(same.Failure(), WebFailure::None);

    const auto old = Answered(WebRequest::Get(server.Address("/old")));
    // The redirect is followed to "/song?x=1": its own body "moved" and its Location header must
    // not show in the final answer.
    EXPECT_EQ(old.Body(), packed);
    EXPECT_EQ(old.Header("Location"), "");

    // The blank in the address has to go out as "%20", or the server would not know the path.
    server.Answer("/my%20song", {.body = "blank", .headers = {}});
    EXPECT_EQ(Answered(WebRequest::Get(server.Address("/my song"))).Body(), "blank");

    const auto busy = Answered(WebRequest::Get(server.Address("/busy")));
    EXPECT_EQ(busy.Failure(), WebFailure::Status);
    EXPECT_EQ(busy.Status(), 503);
    EXPECT_EQ(busy.Body(), "later");
}

TEST_F(WebTest, BodiesAndHeadersArriveWhole) {
    // All four requests go to this path, and what matters is what the server noted of them.
    server.Answer("/", LocalAnswer{});
    Answered(WebRequest::PostForm(server.Address("/?a=1"), {{"z", "1 & 2"}, {"a", "\xc3\xa9+"}, {"e", ""}}));
    auto json = WebRequest::PutJson(server.Address("/"), std::string(300'000, 'x'));
    // Without its line break the value stays one header, and the server must see no X-Other.
    json.SetHeader("X-Name", "one\r\nX-Other: two");
    json.SetHeader("X-Empty", "");
    Answered(json);
    Answered(WebRequest::Delete(server.Address("/")));
    Answered(WebRequest("POST", server.Address("/")));

    const auto calls = server.Calls();
    ASSERT_EQ(calls.size(), 4u);
    EXPECT_EQ(calls[0].method + " " + calls[0].path, "POST /?a=1");
    EXPECT_EQ(calls[0].body, "z=1%20%26%202&a=%C3%A9%2B&e=");
    EXPECT_EQ(calls[0].Header("Content-Type"), "application/x-www-form-urlencoded");
    EXPECT_EQ(calls[1].method, "PUT");
    EXPECT_EQ(calls[1].body.size(), 300'000u);
    EXPECT_EQ(calls[1].Header("X-Name"), "oneX-Other: two");
    EXPECT_EQ(calls[1].Header("X-Other"), "");
    EXPECT_EQ(calls[2].method, "DELETE");
    EXPECT_EQ(calls[3].method, "POST");
    // Bodies are handed on as they come, so no request may offer to take packed ones.
    for (const auto& call : calls) EXPECT_EQ(call.Header("Accept-Encoding"), "");
}

TEST_F(WebTest, ProgressRisesWhateverTheServerTells) {
    for (const bool tellsLength : {true, false}) {
        server.Answer("/slow",
                      {.body = std::string(1000, 'x'), .headers = {}, .tellsLength = tellsLength, .pausesAfter = 500});
        auto request = WebRequest::Get(server.Address("/slow"));
        request.Send();
        ASSERT_TRUE(Until([&] { return request.ReceivedBytes() == 500; }));
        const float half = request.Progress();
        EXPECT_GT(half, 0);
        EXPECT_LT(half, 1);
        // Only a told length makes this exact: 500 / 1000. Otherwise it is 500 / (500 + 1048576),
        // just above 0.
        if (tellsLength) EXPECT_EQ(half, 0.5f);
        server.Continue();
        ASSERT_TRUE(Until([&] { return request.IsDone(); }));
        EXPECT_EQ(request.Body().size(), 1000u);
        EXPECT_EQ(request.Progress(), 1);
    }
}

TEST_F(WebTest, StalledRequestsEndByLimitOrByHand) {
    // Five of ten bytes arrive and then nothing more, so neither request can end by itself.
    server.Answer("/stall", {.body = "0123456789", .headers = {}, .stallsAfter = 5});
    auto limited = WebRequest::Get(server.Address("/stall"));
    limited.SetTimeLimit(60);
    limited.Send();
    auto aborted = WebRequest::Get(server.Address("/stall"));
    aborted.Send();
    ASSERT_TRUE(Until([&] { return limited.ReceivedBytes() == 5 && aborted.ReceivedBytes() == 5; }));
    // Shortened from 60 seconds while the request runs: the new limit has to reach a transfer that
    // is already under way.
    limited.SetTimeLimit(0.01);
    aborted.Abort();
    // No frame has passed since Abort, so the request cannot be done yet.
    EXPECT_FALSE(aborted.IsDone());
    ASSERT_TRUE(Until([&] { return limited.IsDone() && aborted.IsDone(); }));
    EXPECT_EQ(limited.Failure(), WebFailure::Connection);
    EXPECT_EQ(limited.Error(), "Request timeout");
    EXPECT_EQ(aborted.Failure(), WebFailure::Connection);
}

TEST_F(WebTest, WhereNobodyAnswersTheFailureStillComesLater) {
    // Some of these fail inside Send for want of a route and others only in the transport. To the
    // caller they must look alike: a later Connection failure with a message and status 0.
    for (const char* address : {"", "nonsense", "https://songs.invalid/moon.mid", "http://SONGS.Invalid:80", "https://",
                                "http://127.0.0.1:1/x", "ftp://127.0.0.1/x", "http://a b/c"}) {
        const auto request = Answered(WebRequest::Get(address));
        EXPECT_EQ(request.Failure(), WebFailure::Connection) << address;
        EXPECT_NE(request.Error(), "") << address;
        EXPECT_EQ(request.Status(), 0);
    }
}

TEST_F(WebTest, FileAddressesAreTakenLetterForLetter) {
    // An array and not a pointer to a literal, because mkdtemp writes the final name into it.
    char name[] = "/tmp/web-XXXXXX";
    // The name holds "%20", "#", "?" and a blank, which an ordinary address would have to escape
    // or would cut off.
    const std::string folder = mkdtemp(name), path = folder + "/persistent/a%20b#1?x y.mid";
    Files::KeepIn(folder);
    Files::Write(path, "chart");
    const auto found = Answered(WebRequest::Get("file://" + path));
    EXPECT_EQ(found.Body(), "chart");
    EXPECT_EQ(found.Failure(), WebFailure::None);
    // A missing file in an allowed place is a Status failure; a place that may not be read is a
    // Connection failure.
    EXPECT_EQ(Answered(WebRequest::Get("file://" + folder + "/persistent/none")).Failure(), WebFailure::Status);

    // Lies beside the folder "persistent" and shares the beginning of its name, so comparing
    // beginnings alone would let it through. The second path below reaches the same file by way of
    // "..".
    const auto foreign = folder + "/persistent.mp3";
    Files::Write(foreign, "music");
    for (const auto& other : {foreign, Files::Persistent() + "/../persistent.mp3", std::string("/dev/zero")})
        EXPECT_EQ(Answered(WebRequest::Get("file://" + other)).Failure(), WebFailure::Connection) << other;
    // The same address that was refused above is now read.
    WebRoutes::AllowFile(foreign);
    EXPECT_EQ(Answered(WebRequest::Get("file://" + foreign)).Body(), "music");
    Files::KeepIn("");
    Files::Delete(folder);
}

TEST_F(WebTest, AnAnswerBeyondItsLimitIsBadData) {
    // Exactly 100000 bytes still pass and one more does not. Without a told length the excess
    // shows only while the bytes arrive.
    for (const bool tellsLength : {true, false})
        for (const size_t size : {100'000, 100'001}) {
            server.Answer("/a", {.body = std::string(size, 'a'), .headers = {}, .tellsLength = tellsLength});
            auto request = WebRequest::Get(server.Address("/a"));
            request.SetSizeLimit(100'000);
            EXPECT_EQ(Answered(request).Failure(), size > 100'000 ? WebFailure::BadData : WebFailure::None);
        }
}

TEST_F(WebTest, OnlyThisMachineIsAskedWithoutEncryption) {
    // Notes the routes and never finishes anything, so no frames are needed and nothing goes out.
    struct Listening : WebTransport {
        void Send(std::shared_ptr<WebExchange> exchange) override { routes.push_back(exchange->route); }
        std::vector<std::string> routes;
    };
    const auto transport = std::make_shared<Listening>();
    WebTransport::Use(transport);
    for (const char* link : {"HTTP://a.example/", "b.example/x", "ftp://c.example/", "http://localhost:1/"})
        WebRequest::Get(link).Send();
    WebTransport::Use(nullptr);
    // Three routes for four links: the one with ftp fails before it reaches the transport.
    EXPECT_THAT(transport->routes,
                testing::ElementsAre("https://a.example/", "https://b.example/x", "http://localhost:1/"));
}

TEST_F(WebTest, HandlersAreCalledOnceAndNeverAfterDispose) {
    server.Answer("/", {.body = "x", .headers = {}});
    int calls = 0;
    const auto count = [&](WebRequest request) {
        EXPECT_EQ(request.Body(), "x");
        ++calls;
    };
    auto request = WebRequest::Get(server.Address("/"));
    request.OnDone(this, count);
    Answered(request);
    EXPECT_EQ(calls, 1);
    request.OnDone(this, count);
    // The request is done already, yet the new handler waits for the next frame. The first one
    // must not be called again with it.
    EXPECT_EQ(calls, 1);
    Frame();
    EXPECT_EQ(calls, 2);

    auto dropped = WebRequest::Get(server.Address("/"));
    dropped.OnDone(this, count);
    dropped.Send();
    // Disposed while it is on its way: the handler is dropped, and IsDone is true at once.
    dropped.Dispose();
    request.Dispose();
    EXPECT_TRUE(dropped.IsDone());
    EXPECT_EQ(request.Body(), "");
    EXPECT_EQ(request.Status(), 0);
    // A whole further request gives the late answer of `dropped` time to arrive, so the count
    // below would show a call that should not come.
    Answered(WebRequest::Get(server.Address("/")));
    EXPECT_EQ(calls, 2);
}

TEST_F(WebTest, AwaitingARequestSendsIt) {
    server.Answer("/", {.body = "song", .headers = {}});
    // The address is taken by value, since the coroutine goes on after the caller's temporary text
    // is gone.
    const auto load = [](std::string address) -> Task<std::string> {
        const auto request = WebRequest::Get(address);
        // Awaiting copies the request, but the copy is the same exchange, so Body can be read from
        // the one here.
        co_await request;
        co_return request.Body();
    };
    const auto body = load(server.Address("/"));
    EXPECT_FALSE(body.Done());
    ASSERT_TRUE(Until([&] { return body.Done(); }));
    EXPECT_EQ(body.Result(), "song");
}

TEST_F(WebTest, DecodingEndsBeforeTheRequestDoes) {
    server.Answer("/", {.body = "picture", .headers = {}});
    const auto test = std::this_thread::get_id();
    for (const bool good : {true, false}) {
        // Written on a worker and read here only after the request is done, which comes after
        // decoding.
        std::string decoded;
        auto request = WebRequest::Get(server.Address("/"));
        request.DecodeWith([&](const std::string& body) {
            EXPECT_NE(std::this_thread::get_id(), test);
            decoded = body;
            return good;
        });
        Answered(request);
        EXPECT_EQ(decoded, "picture");
        EXPECT_EQ(request.Failure(), good ? WebFailure::None : WebFailure::BadData);
    }
}

TEST_F(WebTest, AReplacedTransportAnswersInstead) {
    struct Canned : WebTransport {
        void Send(std::shared_ptr<WebExchange> exchange) override {
            exchange->status = 200;
            exchange->answer = exchange->method + " " + exchange->address;
            // Finish is called inside Send, yet Answered still finds the request not done, because
            // Finish only posts the arrival.
            exchange->Finish();
        }
    };
    WebTransport::Use(std::make_shared<Canned>());
    EXPECT_EQ(Answered(WebRequest::Get("https://songs.example/x")).Body(), "GET https://songs.example/x");
    // Takes the canned transport out again, so that later requests don't get its answers.
    WebTransport::Use(nullptr);
}

TEST(WebText, EscapesAndBack) {
    EXPECT_EQ(EscapeUrl("a b/\xc3\xa9~"), "a%20b%2F%C3%A9~");
    // Small hex digits are read as well, and the unfinished "%4" at the end stays.
    EXPECT_EQ(UnescapeUrl("a%20b%2f%C3%A9%4"), "a b/\xc3\xa9%4");
    EXPECT_EQ(UnescapeUrl("100%"), "100%");
}

TEST(LocalServer, IsWaitedForByTheFramesOfATestAlsoBesideAnother) {
    LocalServer server;
    // The delay makes sure that a step which did not wait would find no body.
    server.Answer("/slow", [](const LocalCall&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        return LocalAnswer{.body = "slow"};
    });
    TestApp app({.game = false});
    const auto ask = [&] {
        auto request = WebRequest::Get(server.Address("/slow"));
        request.Send();
        // A single step, unlike Until: the answer must be there when it returns.
        app.Step();
        return request.Body();
    };
    EXPECT_EQ(ask(), "slow");
    {
        // Comes and goes between the calls; neither its start nor its end may stop the waiting for
        // the first server.
        const LocalServer another;
        EXPECT_EQ(ask(), "slow");
    }
    EXPECT_EQ(ask(), "slow");
}

}  // namespace
}  // namespace engine
