/*
 * Runs the loader, the store of kept requests and WWW against a local server and files on the
 * device. The fixture starts app, server and loader, and collects results and errors as text, so
 * that one string shows what came and in which attempt. What a test expects straight after a call,
 * without a step of the app, must have come inside that call. The number of server calls shows
 * what was fetched and what was already there.
 */
#include "assets/download/DownloadFileUtil.h"
#include "assets/download/ResourceLoaderManager.h"
#include "assets/files/FileUtilities.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/testing/LocalServer.h"
#include "engine/testing/TestApp.h"
#include "engine/testing/TestSounds.h"

namespace assets {
namespace {

class DownloadTest : public ::testing::Test, public Tracked {
protected:
    // Answers are strung together as text and attempt: "notes" from the first attempt is "notes0",
    // a failure after one retry is "none1".
    auto Hear(std::string& heard) {
        return DownloadFileUtil::ResultOfAttempt(this, [&heard](const WWW& request, int attempt) {
            heard += (request ? request.text() : "none") + std::to_string(attempt);
        });
    }
    static std::string PictureOf(int width, int height) {
        Picture picture(width, height);
        std::ranges::fill(picture.pixels, 255);
        return WritePng(picture);
    }

    // Members are built in this order, so the app is there before the loader is asked for.
    TestApp app;
    LocalServer server;
    Ref<DownloadFileUtil> loader = DownloadFileUtil::Instance();
    std::string heard, errors;
    DownloadFileUtil::OnError onError{
        this, [this](int attempt, const std::string& error) { errors += std::to_string(attempt) + error; }};
};

TEST_F(DownloadTest, FilesOfTheDeviceComeLikeThoseOfServers) {
    // In a web address these signs would begin a query, a fragment or an escape; in the path of a
    // file they have to stay part of the name.
    const auto chart = FileUtilities::SaveFile("notes", "moon?#%20 .mid");
    const auto song = Files::Persistent("moon.wav");
    Files::Write(song, engine::test_sounds::WavFile(*engine::test_sounds::Tone(440, 0.5)));
    loader->OnDownloadFile2("file://" + chart, WWWType::Bytes, Hear(heard));
    double length = 0;
    loader->OnDownloadFile2("file://" + song, WWWType::AudioClip,
                            {this, [&](const WWW& request, int) { length = request.GetAudioClip()->Length(); }});
    ASSERT_TRUE(app.RunUntil([&] { return !heard.empty() && length > 0; }, 1));
    EXPECT_EQ(heard, "notes0");
    EXPECT_NEAR(length, 0.5, 0.001);
}

TEST_F(DownloadTest, WhatIsDisposedOfWhileAWorkerReadsItNeverComes) {
    const auto song = Files::Persistent("moon.wav");
    Files::Write(song, engine::test_sounds::WavFile(*engine::test_sounds::Tone(440, 20)));
    WWW file("file://" + song, WWWType::AudioClip);
    app.Step();
    // The sound lasts 20 s so that one step is not enough to read it. Were it done here, the rest
    // would prove nothing.
    ASSERT_FALSE(file.isDone());
    file.Dispose();
    app.Step();
    EXPECT_FALSE(file.GetAudioClip());
}

TEST_F(DownloadTest, AFailedFileIsTriedAgainAfterAPause) {
    const auto begin = Time::Real();
    // Attempts begin at about 0, 2 and 4 seconds. At 3 seconds two have failed, so the file saved
    // then is found by the third, which is number 2.
    loader->OnDownloadFile2("file://" + Files::Persistent("late"), WWWType::Bytes, Hear(heard), {}, 5, 2, 0, onError);
    app.RunSeconds(3);
    EXPECT_EQ(errors.substr(0, 1), "0");
    FileUtilities::SaveFile("here", "late");
    ASSERT_TRUE(app.RunUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "here2");
    EXPECT_GE(Time::Real() - begin, 4);

    loader->OnDownloadFile2("https://songs.invalid/a.mid", WWWType::Bytes, Hear(heard = ""), {}, 5, 1);
    // The empty address is answered at once, before the order above it, whose second and last
    // attempt ends as "none1".
    loader->OnDownloadFile2("", WWWType::Bytes, Hear(heard));
    EXPECT_EQ(heard, "none0");
    ASSERT_TRUE(app.RunUntil([&] { return heard == "none0none1"; }));
}

TEST_F(DownloadTest, ATransferThatStandsStillIsGivenUp) {
    // 40 of 100 bytes arrive, so progress stops at 0.4 and the attempt ends after 0.2 s without a
    // change. Two retries make three calls to the server, while onError hears of attempt 0 alone.
    server.Answer("/song", {.body = std::string(100, 'x'), .headers = {}, .stallsAfter = 40});
    float progress = 0;
    loader->OnDownloadFile(server.Address("/song"), WWWType::Bytes,
                           {this, [&](const WWW& request) { heard = request ? "song" : "none"; }},
                           {this, [&](float now) { progress = std::max(progress, now); }}, 0.2f, 2, 0, onError);
    ASSERT_TRUE(app.RunUntil([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "none");
    EXPECT_EQ(errors, "0timeout");
    EXPECT_EQ(progress, 0.4f);
    EXPECT_EQ(server.Calls().size(), 3u);
}

TEST_F(DownloadTest, APictureIsFetchedOnceAndCutToItsMiddle) {
    const auto manager = ResourceLoaderManager::Instance();
    server.Answer("/wide", {.status = 503, .body = "later", .headers = {}});
    std::vector<Asset<Sprite>> sprites;
    const auto take = [&] {
        return ResourceLoaderManager::OnSprite(this, [&](const Asset<Sprite>& s) { sprites.push_back(s); });
    };
    const auto address = server.Address("/wide");
    manager->DownloadSprite(address, take());
    {
        // The warning is written after the last attempt, so once it is seen the failed download is
        // over and the answer can be changed.
        const LogLines log;
        ASSERT_TRUE(app.RunUntil([&] { return log.Count("Not downloaded") == 1; }));
    }

    server.Answer("/wide", {.body = PictureOf(200, 100), .headers = {}});
    manager->DownloadSprite(address, take());
    manager->DownloadSprite(address, take());
    ASSERT_TRUE(app.RunUntil([&] { return sprites.size() == 2; }));
    EXPECT_EQ(sprites[0], sprites[1]);
    EXPECT_EQ(sprites[0]->PixelSize(), Vector2(100, 100));
    // Of 200 by 100 the middle square is left: it starts at 50 / 200 = 0.25 and is 100 / 200 = 0.5
    // wide.
    EXPECT_EQ(sprites[0]->GetTexture()->Part(), Rect(0.25f, 0, 0.5f, 1));

    // With true the picture comes uncut. It is looked at without a step, so it has to come inside
    // the call.
    manager->DownloadSprite(address, take(), true);
    EXPECT_EQ(sprites.back()->PixelSize(), Vector2(200, 100));
    EXPECT_EQ(server.Calls().size(), 5u);
    manager->FreeMemory();
    EXPECT_TRUE(sprites[0]->GetTexture());
}

TEST_F(DownloadTest, APictureKeptOnTheDeviceNeedsNoServer) {
    const auto manager = ResourceLoaderManager::Instance();
    int shown = 0;
    const ResourceLoaderManager::OnSprite show(this, [&](const Asset<Sprite>& sprite) { shown += bool(sprite); });
    server.Answer("/avatars/ana.jpg", {.body = PictureOf(8, 8), .headers = {}});
    // An empty file under the name of the picture must not pass for the picture; the first round
    // has to replace it.
    FileUtilities::SaveFile("", "downloads/ana.jpg.png");
    for (int start = 1; start <= 2; ++start) {
        manager->DownloadSpriteDefault(server.Address("/avatars/ana.jpg"), show, true);
        ASSERT_TRUE(app.RunUntil([&] { return shown == start; }));
        // With memory emptied, the second round has to be served from the device; the single
        // server call counted below proves it.
        manager->FreeMemory();
    }
    EXPECT_FALSE(FileUtilities::LoadFile("downloads/ana.jpg.png")->empty());
    EXPECT_EQ(server.Calls().size(), 1u);
}

TEST_F(DownloadTest, WhatIsReleasedIsFetchedAgain) {
    const auto manager = ResourceLoaderManager::Instance();
    server.Answer("/moon.mp3", {.body = "music", .headers = {}});
    server.Answer("/moon", {.body = PictureOf(8, 8), .headers = {}});
    const auto song = server.Address("/moon.mp3"), picture = server.Address("/moon");
    loader->OnDownloadFile(song, WWWType::Bytes, {this, [&](const WWW&) { heard += "song "; }});
    loader->OnDownloadFile(picture, WWWType::Texture, {this, [&](const WWW&) { heard += "picture "; }});
    ASSERT_TRUE(app.RunUntil(
        [&] { return manager->GetWWW(song, WWWType::Bytes) && manager->GetWWW(picture, WWWType::Texture); }));
    // The song goes although it was loaded as plain bytes; the picture stays until DisposeWWW.
    manager->FreeAudioAndAssetBundle();
    EXPECT_FALSE(manager->GetWWW(song, WWWType::Bytes));
    const auto kept = manager->GetWWW(picture, WWWType::Texture);
    EXPECT_EQ(kept, manager->GetWWW(picture, WWWType::Texture));
    manager->DisposeWWW(picture, kept);
    EXPECT_FALSE(manager->GetWWW(picture, WWWType::Texture));
}

TEST_F(DownloadTest, AResultIsReadAsWhatItWasAskedFor) {
    server.Answer("/table", {.body = "a\tb", .headers = {}, .tellsLength = false});
    WWW picture(server.Address("/table"), WWWType::Texture), text(server.Address("/table"));
    ASSERT_TRUE(app.RunUntil([&] { return picture.isDone() && text.isDone(); }));
    // Begun after the downloads, so it holds what the reads below write: nothing for the missing
    // texture, then one warning for each of the two text() calls that have no text to give.
    LogLines log;
    EXPECT_NE(picture.error(), "");
    EXPECT_FALSE(picture.texture());
    EXPECT_EQ(text.text(), "a\tb");
    EXPECT_EQ(text.size(), 0u);
    EXPECT_TRUE(log.Texts().empty());
    EXPECT_EQ(picture.text(), "");
    EXPECT_EQ(WWW().text(), "");
    EXPECT_EQ(log.Texts(LogKind::Warning).size(), 2u);
}

// The host decides, not how the link begins: a name that merely starts with the loopback numbers
// is changed to https, and so is a link where they stand before an @ as user and password. A link
// without a scheme gets one, and a scheme in capitals is recognised.
TEST(WWW, LinksAreReadSafelyUnlessTheyStayOnTheDevice) {
    const std::pair<std::string, std::string> cases[] = {
        {"http://songs.example/a.mid", "https://songs.example/a.mid"},
        {"https://songs.example/a.mid", "https://songs.example/a.mid"},
        {"http://127.0.0.1:80/a", "http://127.0.0.1:80/a"},
        {"http://127.0.0.1.example/a", "https://127.0.0.1.example/a"},
        {"HTTP://songs.example/A", "https://songs.example/A"},
        {"songs.example/a?to=http://b", "https://songs.example/a?to=http://b"},
        {"http://127.0.0.1:1@songs.example/", "https://127.0.0.1:1@songs.example/"},
        {"http://a@songs.example@localhost/", "https://a@songs.example@localhost/"},
        {"file:///save/a b", "file:///save/a b"},
    };
    for (const auto& [link, safe] : cases) EXPECT_EQ(WWW::Secure(link), safe);
    EXPECT_EQ(WWW::UnEscapeURL("a%20b"), "a b");
}

}  // namespace
}  // namespace assets
