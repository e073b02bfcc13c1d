/*
 * Runs FileLoader against a server within the test and files at persistent paths, and compares one
 * string per load that holds the outcome and its origin. Chain builds a row of server, kept copy
 * and packaged table; each place's callback notes its name, which Load appends to the bytes or to
 * the code and error. The kept copy carries over from one load to the next, so the order of the
 * expectations within a test matters.
 */
#include "assets/loading/FileLoader.h"

#include "engine/base/DateTime.h"
#include "engine/data/Compression.h"
#include "engine/data/Files.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"

namespace assets {
namespace {

class FileLoaderTest : public ::testing::Test, public Tracked {
protected:
    // "table, server": what came, and from where.
    std::string Load(FileLoader loader) {
        std::string result;
        loader.WithSuccessCallback({this, [&](std::string bytes) { result = bytes; }})
            .WithErrorCallback(
                {this, [&](std::string error, std::int64_t code) { result = std::to_string(code) + " " + error; }})
            .Load();
        // An empty file delivered as a success would not end this wait, so the files expected here
        // have content.
        app.RunUntil([&] { return !result.empty(); });
        // The place is emptied as it is read, so that a later load without place callbacks does
        // not show an earlier name.
        return result + std::exchange(place, "");
    }
    Callback<> From(std::string name) {
        return {this, [this, name] { place = " from " + name; }};
    }
    FileLoader Chain() {
        return FileLoader::Create()
            .AddUrlSource(server.Address("/songs"), cache, From("server"))
            .AddFileSource(cache, From("copy"))
            .AddResourceSource("albums", From("package"));
    }

    TestApp app;
    LocalServer server;
    const std::string cache = Files::Persistent("songs.tsv");
    std::string place;
};

TEST_F(FileLoaderTest, TheFirstPlaceThatHasTheFileGivesIt) {
    const std::string date = "Mon, 02 Jun 2025 10:00:00 GMT";
    server.Answer("/songs", [&](const LocalCall& call) {
        // 304 comes only when the date sent earlier comes back, so the second load also proves
        // that the date was remembered with the copy.
        if (call.Header("If-Modified-Since") == date) return LocalAnswer{.status = 304, .body = "", .headers = {}};
        return LocalAnswer{.body = Gzip("moon"), .headers = {{"Content-Encoding", "gzip"}, {"Last-Modified", date}}};
    });
    EXPECT_EQ(Load(Chain()), "moon from server");
    EXPECT_EQ(Load(Chain()), "moon from copy");
    // The date alone is no reason to ask for less.
    Files::Delete(cache);
    EXPECT_EQ(Load(Chain()), "moon from server");

    // Where the file cannot be kept, it comes all the same, and again the next time.
    const auto blocked = Files::Persistent("folder");
    // A folder stands where the copy should go, so it cannot be written. Had the date been
    // remembered all the same, the second round would get 304 and no file.
    Files::MakeFolder(blocked);
    for (int load = 0; load < 2; ++load)
        EXPECT_EQ(Load(FileLoader::Create().AddUrlSource(server.Address("/songs"), blocked)), "moon");

    Files::Delete(cache);
    server.Answer("/songs", {.status = 500, .body = "", .headers = {}});
    EXPECT_TRUE(Load(Chain()).ends_with(" from package"));

    // The very first call had no copy to date from, so it asked for a year back: between 364.9 and
    // 367.1 days ago passes.
    const auto first = DateTime::Parse(server.Calls()[0].Header("If-Modified-Since"), DateTime::Zoned::KeepUtc);
    ASSERT_TRUE(first);
    EXPECT_NEAR((DateTime::UtcNow() - *first).TotalDays(), 366, 1.1);
}

TEST_F(FileLoaderTest, OnlyTheLastFailureIsToldAndNothingDamagedIsKept) {
    const auto packed = Gzip("moon");
    // The first body is cut after 12 bytes. The second is whole, but unpacks to 17 << 20, or
    // 17825792, bytes and is refused with the same message. The third names an encoding that is
    // not supported.
    const std::tuple<std::string, std::string, std::string> cases[] = {
        {"gzip", packed.substr(0, 12), "200 The data is damaged"},
        {"gzip", Gzip(std::string(17 << 20, '\n')), "200 The data is damaged"},
        {"zstd", packed, "200 Unsupported compression format: zstd"},
    };
    for (const auto& [encoding, body, error] : cases) {
        server.Answer("/songs", {.body = body, .headers = {{"Content-Encoding", encoding}}});
        EXPECT_EQ(Load(FileLoader::Create().AddUrlSource(server.Address("/songs"), cache)), error);
        // The file's error replaces the server's as the last one, and its code 3 shows that
        // neither load left anything at the cache path.
        EXPECT_EQ(Load(FileLoader::Create().AddUrlSource(server.Address("/songs"), cache).AddFileSource(cache)),
                  "3 Locally cached file not found.");
    }
    server.Answer("/songs", {.body = packed, .headers = {{"Content-Encoding", "gzip"}}});
    EXPECT_EQ(Load(FileLoader::Create().AddUrlSource(server.Address("/songs"), "", {}, true)), packed);
    EXPECT_EQ(Load(FileLoader::Create().AddResourceSource("no such table")),
              "4 Always-included resource file not found");

    Files::Write(Files::Persistent("secret"), "moon");
    // An address on this device must not be read as if a server had sent it. Which error comes
    // instead is left open.
    EXPECT_NE(Load(FileLoader::Create().AddUrlSource("file://" + Files::Persistent("secret"), cache)), "moon");
}

// A network's page to sign in must not cost the good copy, and a damaged copy must not outlast its server's good file.
TEST_F(FileLoaderTest, KeepsOnlyWhatItsReaderCouldUse) {
    const auto load = [&] {
        return Load(Chain().WithReader([](const std::string& bytes) { return ReadyTask(bytes == "moon"); }));
    };
    const std::string date = "Mon, 02 Jun 2025 10:00:00 GMT";
    server.Answer("/songs", [&](const LocalCall& call) {
        return call.Header("If-Modified-Since") == date
                   ? LocalAnswer{.status = 304, .body = ""}
                   : LocalAnswer{.body = "moon", .headers = {{"Last-Modified", date}}};
    });
    EXPECT_EQ(load(), "moon from server");
    // The server would answer 304 to the remembered date, so the first load passes only if a
    // refused copy is not taken as a reason to send it. The second shows that the good file has
    // replaced the damaged one.
    for (const std::string damaged : {"", "mo"}) {
        Files::Write(cache, damaged);
        EXPECT_EQ(load(), "moon from server");
        EXPECT_EQ(load(), "moon from copy");
    }
    server.Answer("/songs", {.body = "<html></html>"});
    EXPECT_EQ(load(), "moon from copy");

    // Now all three places are refused: the page, the cut copy and the packaged table, which is
    // not "moon" either. Code 0 is the reader's refusal, and the damaged copy is deleted.
    Files::Write(cache, "mo");
    EXPECT_EQ(load(), "0 The data is damaged");
    EXPECT_FALSE(Files::Exists(cache));
}

TEST_F(FileLoaderTest, ALoadEndsWithItsHost) {
    int calls = 0;
    const auto host = SceneObject::Make("Host")->AddComponent<Component>();
    auto loader = FileLoader::Create().WithErrorCallback({this, [&](std::string, std::int64_t) { ++calls; }});
    // Without places the error comes inside Load itself: the count is 1 before a frame has run.
    loader.Load();
    EXPECT_EQ(calls, 1);
    loader.AddFileSource(cache).Load(host);
    // The host goes before the next frame, and the second that follows gives a surviving load time
    // to report.
    Destroy(host->Object());
    app.RunSeconds(1);
    EXPECT_EQ(calls, 1);
}

}  // namespace
}  // namespace assets
