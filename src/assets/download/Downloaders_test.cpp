/*
 * Checks the versioned file cache, the timeout and the downloads by file name against a server
 * whose delays and stalls are set by the tests. Callbacks write into one string, heard, so its
 * content shows which of them ran and in what order. The number of downloads tells a cached answer
 * from a fetched one.
 */
#include "app/registry/Singleton.h"
#include "assets/download/AssetDownloader.h"
#include "assets/download/Downloader.h"
#include "assets/testing/LoadingForTests.h"
#include "engine/base/DeviceClock.h"

namespace assets {
namespace {

class Downloaders : public testing::Test, public LoadingForTests {
protected:
    Callback<std::string> Hear() {
        return {app->Owner(), [this](std::string text) { heard += text + " "; }};
    }
    // A success replaces heard with the text and a failure adds "failed ", so the result tells
    // which callback ran.
    std::string Fetch(int version) {
        heard.clear();
        AssetDownloader::Instance()->DownloadAndCacheAsset(
            Media("texts"), version, {}, Note<std::string>("failed"),
            {app->Owner(), [this](WWW request) { heard = request.text(); }}, 15);
        app->RunSeconds(0.2);
        return heard;
    }
    static std::vector<std::string> CachedFiles() {
        auto names = Files::List(Files::Persistent());
        // Cached files have decimal names. DB_FILE begins with a digit too, so it is left out by
        // its name.
        std::erase_if(names,
                      [](const auto& name) { return name == AssetDownloader::DB_FILE || !std::isdigit(name[0]); });
        return names;
    }
};

TEST_F(Downloaders, AFileIsKeptForItsVersion) {
    Serve("texts", "three");
    EXPECT_EQ(Fetch(3), "three");
    Serve("texts", "four");
    // The server has other text by now, so after the restart version 3 has to be found through the
    // saved database.
    Restart();
    EXPECT_EQ(Fetch(3), "three");
    EXPECT_EQ(Downloads("media"), 0u);
    EXPECT_EQ(Files::Read(Files::Persistent(AssetDownloader::DB_FILE)).bytes.find("localPath"), std::string::npos);
    EXPECT_EQ(Fetch(4), "four");

    ASSERT_EQ(CachedFiles().size(), 1u);
    // The entry is still there but the file is not, which must lead to a new download.
    Files::Delete(Files::Persistent(CachedFiles()[0]));
    EXPECT_EQ(Fetch(4), "four");
    AssetDownloader::Instance()->RemoveAsset(Media("texts"));
    EXPECT_TRUE(CachedFiles().empty());
    GoOffline();
    EXPECT_EQ(Fetch(4), "failed ");
}

TEST_F(Downloaders, ADownloadThatStandsStillTimesOutAndAFinishedOneIsDisposedOf) {
    const auto link = Serve("texts", "lamps");
    WWW kept;
    AssetDownloader::Instance()->DownloadAsset<std::string>(
        link, {}, Hear(), {app->Owner(), [&](WWW request) { heard = (kept = request).text() + " "; }}, 15);
    app->RunSeconds(0.2);
    // The request was disposed of after the callback, so this copy has no text left, while heard
    // has what was read in time.
    EXPECT_EQ(kept.text(), "");

    servers.Fault("media", {.delay = 10, .stall = 2});
    float progress = 0;
    AssetDownloader::Instance()->DownloadAssetWebRequest(link, {app->Owner(), [&](float now) { progress = now; }},
                                                         Hear(), Note<WebRequest>("finished"), 15);
    app->RunSeconds(10.1);
    // Frames wait for whole answers only; the first bytes of this one take their real time.
    for (const double end = HostTime() + 20; progress == 0 && HostTime() < end;) app->Step(0);
    // At about 24 s the download is older than its timeout of 15, but the bytes at about 10 s have
    // moved its end to about 25. The two seconds after that go past it.
    app->RunSeconds(14);
    EXPECT_EQ(heard, "lamps ") << "the first bytes have set the clock back";
    app->RunSeconds(2);
    EXPECT_EQ(heard, "lamps Request timed out ");
}

TEST_F(Downloaders, ANamedFileIsFetchedOnceAndCanBeCancelled) {
    if (!app::Singleton::Downloader) app::Singleton::Instantiate();
    const auto downloader = *app::Singleton::Downloader;
    const auto link = Serve("texts", "lamps");
    servers.Fault("media", {.stall = 1, .times = 1});
    downloader->DownloadFile(link, "kept/a", Hear(), Note<std::string>("error"));
    downloader->DownloadFile(link, "kept/a", Hear(), Note<std::string>("error"));
    app->RunSeconds(1);
    // The second order waits for the first and has not asked the server yet.
    EXPECT_EQ(Downloads("media"), 1u);
    downloader->CancelDownload(link);
    app->RunSeconds(1);
    EXPECT_FALSE(downloader->IsDownloading(link));
    // The file exists by now, so the other address is not asked: the answer comes inside the call
    // and the count stays at 2.
    downloader->DownloadFile(Media("other"), "kept/a", Hear());
    EXPECT_EQ(heard, "error lamps lamps ");
    EXPECT_EQ(Downloads("media"), 2u);
}

}  // namespace
}  // namespace assets
