/*
 * Follows downloads from the session's request to the bytes on disk, against simulated servers
 * that can fail, stall, delay or cut an answer. The ContentDownloads tests run once with
 * DownloaderAsync and once with the engine's downloader; GetParam() is true for the engine's and
 * marks where the two differ in tries or result codes. The ContentFiles tests run once and cover
 * artists' pictures, the slots, a bare DownloaderAsync and the records kept in memory. Calls to
 * the servers are counted and then forgotten, so a count covers what came since the last one.
 */
#include "content/downloads/DownloaderAsync.h"
#include "content/testing/ContentForTests.h"
#include "engine/data/FileLock.h"
#include "engine/data/PackagedRoots.h"
#include "engine/device/Device.h"

namespace content {
namespace {

constexpr auto chartSlot = LykHelper::LEVELDATA_SlotID;

// With each of the two downloaders.
class ContentDownloads : public ContentTest, public testing::WithParamInterface<bool> {
protected:
    void SetUp() override {
        Sdk()->SetUseEngineDownloader(GetParam());
        SignIn();
    }
    SdkResponse<DownloadInfo> Download(const std::string& song = "habanera", const std::string& slot = chartSlot,
                                       const std::string& contentId = {}) {
        // Reset so that a value read afterwards comes from this download.
        progress = 0;
        return Await<DownloadInfo>(
            [&](auto reply) {
                Session().DownloadContent(slot, song, contentId, reply, [&](float p) { progress = p; });
            },
            0.1);
    }
    // Leaves the song a single file with this address. The memory cache has to go, or the session
    // would answer from the record it read before.
    void GiveUrl(const std::string& url) {
        const auto file = Json::Object({{"id", "c"}, {"slot_id", chartSlot}, {"content_url", url}});
        Service().changes["habanera"] = Json::Object({{"contents", Json::List(std::vector{file})}});
        Session().ClearMemoryCache();
    }
    // Gives the calls to the first link and to the backup, such as (3, 1), and forgets them, so
    // the next count starts at zero.
    std::pair<size_t, size_t> TakeTries() {
        const std::pair tries{servers.Calls("songs/").size(), servers.Calls("content-backup/").size()};
        servers.ForgetCalls();
        return tries;
    }
    static std::string Path() { return Files::Persistent("content/habanera.mid"); }
    static std::string Chart() { return Files::Read(Files::Packaged("standin/songs/habanera.mid")).bytes; }

    float progress = 0;
};
INSTANTIATE_TEST_SUITE_P(ByEngine, ContentDownloads, testing::Bool());

TEST_P(ContentDownloads, ASlotComesFromTheLinkThenTheCacheAndThePackageFirst) {
    // Drops the events of signing in, which would stand before those of the download.
    Events().clear();
    const auto remote = Download().Data;
    EXPECT_EQ(remote.url + " " + remote.localPath, "https://songs.invalid/habanera.mid " + Path());
    EXPECT_EQ(*remote.bytes, Chart());
    EXPECT_EQ(progress, 1);
    EXPECT_EQ(servers.Calls("songs").at(0).Header("Cookie"), "bundleID=com.lampfall.game");
    EXPECT_EQ(TakeCalls(), "/v4/song/habanera /habanera.mid");
    std::string events;
    for (const auto& event : Events()) events += event.name.substr(3);
    EXPECT_EQ(events,
              "_download_get_content_condition_get_content_condition_download_content_start"
              "_download_content_success_get_content_result");

    // The second request makes no call at all: the song's record and its file are both on the
    // device.
    const auto cached = Download().Data;
    EXPECT_EQ(cached.url, "LocalCache - NA");
    EXPECT_EQ(*cached.bytes, Chart());
    EXPECT_EQ(TakeCalls(), "");

    const auto name = Format("EmbeddedMusicFiles/habanera&{0}.raw", chartSlot);
    // A packaged file is found by song and slot in its name. The cached copy still exists here, so
    // the answer "packaged" proves that the package is asked first.
    Files::Write(Files::Temporary("package/" + name), "packaged");
    AddPackagedRoot(Files::Temporary("package"), {name});
    const auto embedded = Download().Data;
    EXPECT_EQ(embedded.url + *embedded.bytes, "Embed Filepackaged");

    // With this flag neither the package nor the cache may answer, though both hold the file: the
    // link is used again, and without a network the request is refused.
    Service().changes["habanera"] = Json::Object({{"disable_offline_cache", true}});
    Session().ClearMemoryCache();
    EXPECT_EQ(Download().Data.url, remote.url);
    Device().reachability = Reachability::None;
    EXPECT_EQ(Download().ResultCode, ResultCode::LicenseOfflineRestriction);
}

TEST_P(ContentDownloads, ALinkThatFailsThreeTimesGivesWayToTheBackup) {
    // DownloaderAsync gives its backup one retry, hence two tries; the engine's downloader makes
    // three.
    const size_t backupTries = GetParam() ? 3 : 2;
    // The first two faults fail at once. The last two deliver no byte, so a try runs into the
    // limit of 15 s.
    const struct {
        standin::Fault fault;
        double seconds;  // of each try
    } cases[] = {{{.status = 503}, 0}, {{.cut = 100}, 0}, {{.delay = 100}, 15}, {{.stall = 0}, 15}};
    for (const auto& [fault, seconds] : cases) {
        SCOPED_TRACE(seconds);
        // Also lifts the fault that the previous round put on the backup.
        servers.Heal();
        servers.Fault("songs", fault);
        const auto saved = Download().Data;
        EXPECT_THAT(saved.url, testing::StartsWith("https://content-backup.invalid/musicsolution/production/media/"));
        EXPECT_EQ(*saved.bytes, Chart());
        // For the silent faults three tries of 15 s make 45 s; the backup then answers almost at
        // once.
        EXPECT_NEAR(saved.downloadedTime / 1000.0, 3 * seconds, 3);
        EXPECT_EQ(TakeTries(), std::pair(size_t(3), size_t(1)));

        // Otherwise the saved file would answer the next request from the cache and no link would
        // be tried.
        Files::Delete(Path());
        servers.Fault("content-backup", fault);
        // The engine's downloader reports a time-out as a plain DownloadFailure.
        const bool isTimeOut = seconds > 0 && !GetParam();
        EXPECT_EQ(Download().ResultCode, isTimeOut ? ResultCode::DownloadTimeOut : ResultCode::DownloadFailure);
        EXPECT_EQ(TakeTries(), std::pair(size_t(3), backupTries));
        EXPECT_THAT(Files::List(Utils::GetDataPath(), true), testing::IsEmpty());
    }

    servers.Heal();
    Files::PretendFree(0);
    EXPECT_EQ(Download().ResultCode, GetParam() ? ResultCode::DownloadFailure : ResultCode::DownloadFullDisk);
    // DownloaderAsync repeats whatever fails on the first link, so a full disk costs three tries
    // there, but its backup gives up after one.
    EXPECT_EQ(TakeTries(), std::pair(size_t(3), size_t(GetParam() ? 3 : 1)));
    Files::PretendFree(100);
}

TEST_P(ContentDownloads, AKillInTheMiddleLeavesNoFalseHit) {
    // The answer stops after three quarters of the file. DownloaderAsync needs the fault twice,
    // because its first try ends after 45 s and the second has to hang as well.
    servers.Fault("songs", {.stall = int(Chart().size() * 3 / 4), .times = GetParam() ? 1 : 2});
    Session().DownloadContent(chartSlot, "habanera", "", {}, [&](float p) { progress = p; });
    // No frame waits for the bytes of a stalled answer.
    ASSERT_TRUE(app->RunUntil([&] { return usleep(500), progress > 0.5f; }, 5, 0.0005));
    // Saves the cache's index while the file is incomplete, as a game killed at this moment would
    // leave it. The index must not promise the file after the restart.
    Session().GetCache().SaveData();
    // Longer than the 45 s of one try and shorter than two of them, so DownloaderAsync is now in
    // the middle of its second.
    app->RunSeconds(55, 0.25);
    EXPECT_EQ(TakeTries().first, GetParam() ? 1u : 2u) << "the engine's waits longer for what is nearly there";
    EXPECT_FALSE(Files::Exists(Path()));
    // Waits until that second try has put a file on disk; without it the restart would have
    // nothing to clear away.
    ASSERT_TRUE(
        GetParam() ||
        app->RunUntil([&] { return usleep(500), !Files::List(Utils::UnfinishedDownloadsPath()).empty(); }, 5, 0.0005));

    Restart();
    SignIn();
    EXPECT_EQ(*Download().Data.bytes, Chart());
    // The fault has been used up, so one call is enough, and that call shows that the partial file
    // wasn't taken for a hit.
    EXPECT_EQ(TakeTries().first, 1u);
    EXPECT_THAT(Files::List(Utils::UnfinishedDownloadsPath()), testing::IsEmpty());
}

TEST_P(ContentDownloads, WhatCannotBeDownloadedIsToldApart) {
    EXPECT_EQ(Download("nobody").ResultCode, ResultCode::SongNotFound);
    EXPECT_EQ(Download("../artists").ResultCode, ResultCode::SongNotFound);
    EXPECT_EQ(Download("habanera", "other slot").ResultCode, ResultCode::ContentNotFound);
    // A content id has to belong to the slot that is asked for; it doesn't override the slot.
    EXPECT_EQ(Download("habanera", chartSlot, "habanera/music").ResultCode, ResultCode::ContentNotFound);
    EXPECT_EQ(Download("habanera", LykHelper::LEVELDATA_SlotID_Test, "habanera/chart-draft-2").Data.content.name,
              "chart-draft-2");
    // A song record that doesn't arrive in time is reported like a song that doesn't exist.
    servers.Fault("content/v4/song", {.delay = 100, .times = 1});
    EXPECT_EQ(Download("jingle-bells").ResultCode, ResultCode::SongNotFound);

    servers.ForgetCalls();
    // What follows the last slash would be the file's name: here it is empty, "..", a path with a
    // backslash or the client's own mapping file. These are refused before a request goes out,
    // which the count of 0 below confirms.
    for (const char* url : {"", "a/..", "a/", "..\\settings.txt", "SongIdSlotIdLocalName.maping"}) {
        GiveUrl(url);
        EXPECT_EQ(Download().ResultCode, ResultCode::InvalidUrl) << url;
    }
    EXPECT_EQ(TakeTries().first, 0u);
    // The last part is a plain name, but the address climbs out of the folder. As a failed
    // download deletes its target, the file of that name outside the content folder must still be
    // there.
    GiveUrl("../../device-id");
    EXPECT_FALSE(Download().IsSuccess);
    EXPECT_TRUE(Files::Exists(Files::Persistent("device-id")));
}

TEST_P(ContentDownloads, APauseIsNotCountedAndASceneChangeEndsNothing) {
    // Eight seconds stay below the limit of 15 s. If the pause of five counted, the measured time
    // would be near 13000 ms instead of 8000.
    servers.Fault("songs", {.delay = 8});
    const auto file = Await<DownloadInfo>([&](auto reply) {
        Session().DownloadContent(chartSlot, "habanera", "", reply);
        app->RunSeconds(1);
        App::PauseApp(true);
        app->Spend(5);
        App::PauseApp(false);
        Scenes::Load("HomeWidgets");
    });
    EXPECT_NEAR(file.Data.downloadedTime, 8000, 300);
}

using ContentFiles = ContentTest;

TEST_F(ContentFiles, AnArtistsPictureNeedsNoSongAndALockedFileSurvivesAFailure) {
    SignIn();
    const auto picture = [&] {
        return Await<DownloadInfo>([](auto reply) { Session().ContentFile_DownloadArtist("habanera.png", reply); });
    };
    const auto path = picture().Data.localPath;
    // The picture is requested anew although it lies on disk, so this makes a download fail while
    // the earlier file is in place.
    servers.Fault("", {.status = 404});
    {
        // While the lock is held, the failure must leave the file alone. The block ends before the
        // next request, which is then free to delete it.
        FileLock lock(path);
        ASSERT_TRUE(lock.Take());
        EXPECT_FALSE(picture().IsSuccess);
        EXPECT_TRUE(Files::Exists(path));
    }
    EXPECT_FALSE(picture().IsSuccess);
    EXPECT_FALSE(Files::Exists(path));
}

TEST_F(ContentFiles, EachKindOfFileHasItsSlot) {
    // Selects the "-rvd" variant of a slot where there is one; the card comes back under its usual
    // name.
    Settings::SetInt("PREF_USE_RVD", 1);
    SignIn();
    std::string kinds;
    const LykHelper::OnError fail(app->Owner(), [&](std::string why) { kinds += why + " "; });
    const Callback<DownloadInfo> take(app->Owner(), [&](DownloadInfo file) {
        kinds += file.content.name + " ";
        EXPECT_THAT(file.ToString(), testing::HasSubstr(file.url));
    });
    for (const auto download : {&LykHelper::DownloadMp3, &LykHelper::DownloadPreviewMp3, &LykHelper::DownloadLevelData,
                                &LykHelper::DownloadSongImage, &LykHelper::DownloadSongCardImage}) {
        download("habanera", "", fail, {}, take);
        // Lets one download finish before the next begins, so that the names arrive in a fixed
        // order.
        app->RunSeconds(0.5);
    }
    EXPECT_EQ(kinds, "music-rvd preview-rvd chart-rvd cover-rvd card ");
    Sdk()->DownloadArtistImage("missing.png", fail, {});
    app->RunSeconds(0.5);
    EXPECT_THAT(kinds, testing::EndsWith("404 "));
}

TEST_F(ContentFiles, ASingleLinkIsTriedThreeTimes) {
    std::string told;
    DownloaderAsync::Create()
        ->OnRetryDownload([&] { told += "again "; })
        .OnDownloadFailure([&](ResultCode code, std::string) { told += ToText(code); })
        .DownloadFileAsyncWithRetry("https://songs.invalid/missing", "missing");
    app->RunSeconds(0.5);
    // Three tries mean two announced retries. A missing file counts as DownloadFailure, one of the
    // results that a single link repeats.
    EXPECT_EQ(told, "again again DownloadFailure");
}

TEST_F(ContentFiles, TheFortiethRecordInMemoryCostsTheTenOldest) {
    const auto keep = [](int id) { Session().SongContent_SetTo_MemCache({.id = ToText(id)}); };
    for (int id = 0; id < 39; ++id) keep(id);
    // Storing 0 again adds no record but makes it the newest, so 1 is now the oldest of the 39.
    keep(0);
    // Reading doesn't renew a record: 1 is found here and still goes with the next one stored.
    EXPECT_TRUE(Session().SongContent_GetFrom_MemCache("1"));
    // The fortieth record pushes out 1 to 10; what stays is 0 and 11 to 39, thirty in all.
    keep(39);
    for (int id = 0; id < 40; ++id)
        EXPECT_EQ(bool(Session().SongContent_GetFrom_MemCache(ToText(id))), id == 0 || id > 10) << id;
}

}  // namespace
}  // namespace content
