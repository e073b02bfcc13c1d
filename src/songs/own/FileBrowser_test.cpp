/*
 * Drives the browser over a storage made for the test: a settings file names the roots, and the
 * files lie in a temporary home. A test calls the browser, then Shown lets the frames pass and
 * gives the list back as one line of text, which is compared whole, order included. Scans report
 * through a counter. Some tests put a slower storage or chosen permission answers in place, or
 * look at the storage of the real machine.
 */
#include "songs/own/FileBrowser.h"

#include <sys/stat.h>

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/data/Files.h"
#include "engine/device/Permissions.h"
#include "engine/testing/TestApp.h"

namespace songs {
namespace {

class FileBrowserTest : public ::testing::Test {
protected:
    FileBrowserTest() {
        // A second browser would destroy itself, so one that is there already is used.
        if (!FileBrowser::Api()) game.Owner()->AddComponent<FileBrowser>();
        browser = FileBrowser::Api();
        SetRoots({home});
    }

    // The browser sees new roots at its next Init, so this has to come before the first GoToRoot
    // or scan of a test.
    static void SetRoots(std::initializer_list<Json> roots) {
        Files::Write(Files::Persistent("platform/storage.json"), Json::Object({{"roots", Json::List(roots)}}).Write());
    }
    void Put(const std::string& name, double megabytes = 2) {
        Files::Write(home + "/" + name, "");
        // Gives the file its size without any music in it; the browser goes by name and size
        // alone. 0.99 megabytes make 1,038,090 bytes.
        std::filesystem::resize_file(home + "/" + name, std::uintmax_t(megabytes * (1 << 20)));
    }
    std::string Shown() {
        // Listing takes a frame for each entry shown, so a long list would need more time than
        // this.
        game.RunSeconds(0.5);
        std::string names;
        for (const auto& entry : browser->ListFileData())
            names += entry.name + (entry.fileType == FileBrowser::Type::FOLDER ? "/ " : " ");
        return names;
    }
    void Scan() {
        browser->StartSearch({this->game.Owner(), [this] { ++scans; }});
    }

    TestApp game;
    const std::string home = Files::Temporary("home");
    Ref<FileBrowser> browser;
    int scans = 0;
};

TEST_F(FileBrowserTest, FoldersAreWalkedFromTheRoots) {
    // Those in "com.a.b" and ".hidden" must stay unseen, as must "c.wav" and the name with the
    // byte ff, which is never valid in UTF-8. The last two folders have dots but belong to music.
    for (const char* name :
         {"com.a.b/x.mp3", ".hidden/y.mp3", "a.mp3", "c.wav", "bad\xff.mp3", "J.S. Bach/z.mp3", "R.E.M/z.mp3"})
        Put(name);
    // Fractions are dropped: 0.99 counts as 0 and 11 is over the limit, while 10.9 counts as 10
    // and is shown. The blank at the end of "Empty " is part of the name.
    Put("b.MP3", 0.99), Put("d.mp3", 11), Put("E.MP3", 10.9), Put("Music/Empty /note.txt");
    // A pipe has a fitting name but is no music, and opening one for reading would wait for a
    // writer.
    mkfifo((home + "/pipe.mp3").c_str(), 0600);
    // The empty root isn't counted, the second "/b" is counted but not listed, so "/c" becomes
    // number 3.
    SetRoots({home + "/", "", "/b", "/b", "/c"});
    browser->GoToRoot();
    const auto roots = "Internal Storage/ External Storage/ External Storage 3/ ";
    EXPECT_EQ(Shown(), roots);

    browser->SetCurrentPath(" " + home + "/ ");
    EXPECT_EQ(browser->ListFileData().size(), 1u) << "one entry in each frame";
    // Not heard, since the home is still being listed; hence its entries are expected next.
    browser->SetCurrentPath(home + "/Music");
    const auto top = "a.mp3 E.MP3 J.S. Bach/ Music/ R.E.M/ ";
    EXPECT_EQ(Shown(), top);
    EXPECT_FALSE(browser->IsRoot());
    browser->SetCurrentPath(home + "/gone");
    EXPECT_EQ(Shown(), top);
    EXPECT_TRUE(browser->HasFilterFiles(home) && !browser->HasFilterFiles(home + "/Music"));

    browser->SetCurrentPath(home + "/Music/Empty ");
    EXPECT_EQ(Shown(), "");
    // Up from "Empty " to "Music", to the home, and from there, as it is a root, to the list of
    // roots.
    for (const char* above : {"Empty / ", top, roots}) {
        browser->OnUpButtonPressed();
        EXPECT_EQ(Shown(), above);
    }
    EXPECT_TRUE(browser->IsRoot());

    browser->SetCurrentPath(home);
    // Ends the listing begun one line before, after which the next path must be heard again.
    browser->GoToRoot();
    browser->SetCurrentPath(home + "/Music");
    EXPECT_EQ(Shown(), "Empty / ") << "a listing that was stopped keeps no other waiting";
}

TEST_F(FileBrowserTest, BeginsInAFolderThatExistsAndMayLeaveKindsOut) {
    Put("a.mp3"), Files::MakeFolder(home + "/Empty");
    // GetInitialPath doesn't read the roots itself; without this its default would be empty.
    browser->Init();
    EXPECT_EQ(browser->GetInitialPath(home + "/Empty"), home + "/Empty");
    EXPECT_EQ(browser->GetInitialPath(home + "/gone"), home);
    browser->UpdateCurrentPath("/last");
    EXPECT_EQ(browser->GetInitialPath(""), "/last");
    EXPECT_EQ(browser->CurrentPath(), "");
    EXPECT_TRUE(FileBrowser::IsDirectoryEmpty(home + "/Empty"));
    EXPECT_FALSE(FileBrowser::IsDirectoryEmpty(home) || FileBrowser::IsDirectoryEmpty(home + "/gone"));
    browser->SetExcludedExtensions({".MP3"});
    EXPECT_FALSE(browser->HasFilterFiles(home));
}

TEST_F(FileBrowserTest, TheFoldersBeginWhereMusicIs) {
    // The first two folders have nothing to show, a hidden folder and a picture, so the third is
    // chosen.
    Put("Music/.hidden/a.mp3"), Put("Download/cover.jpg"), Put("Downloads/b.mp3");
    browser->GoToRoot();
    browser->GoToMusic();
    EXPECT_EQ(Shown(), "b.mp3 ");
    browser->OnUpButtonPressed();
    EXPECT_EQ(Shown(), "Download/ Downloads/ Music/ ");

    // Now no folder for music has anything to show, and GoToMusic must leave the roots on view.
    Files::Delete(home + "/Downloads");
    browser->GoToRoot();
    browser->GoToMusic();
    EXPECT_EQ(Shown(), "Internal Storage/ ");
}

TEST_F(FileBrowserTest, MusicFoldersAreCalledAsTheSystemCallsThem) {
    Files::Delete(Files::Persistent("platform/storage.json"));
    // The music folder is expected first although the file names it last, and $HOME has to be
    // filled in.
    Files::Write(home + "/user-dirs.dirs", "# a note\nXDG_DOWNLOAD_DIR=\"/d/Neues\"\nXDG_MUSIC_DIR=\"$HOME/Musik\"\n");
    const auto before = [](const char* name) { return std::string(std::getenv(name) ? std::getenv(name) : ""); };
    // The environment belongs to the whole process, so it is put back below. A variable that was
    // not set is kept as an empty text and unset again.
    const std::pair<const char*, std::string> kept[] = {{"HOME", before("HOME")},
                                                        {"XDG_CONFIG_HOME", before("XDG_CONFIG_HOME")}};
    setenv("HOME", "/h", 1), setenv("XDG_CONFIG_HOME", home.c_str(), 1);
    EXPECT_THAT(Storage::OfThisMachine()->MusicFolders(), ::testing::ElementsAre("/h/Musik", "/d/Neues"));
    for (const auto& [name, value] : kept) value.empty() ? unsetenv(name) : setenv(name, value.c_str(), 1);
}

TEST_F(FileBrowserTest, AScanFindsEachFileOnceAndMusicFoldersFirst) {
    for (const char* name : {"a.mp3", "Albums/x/deep.mp3", "Downloads/d.mp3", "Elsewhere/m.mp3", "com.a.b/no.mp3",
                             ".hidden/no.mp3", "Some.app/x/no.mp3"})
        Put(name);
    // Music is searched first, so "m.mp3" is found through the link; Elsewhere has the same real
    // path and is passed over later. The other link leads back to the home and must not be
    // followed.
    std::filesystem::create_directory_symlink(home + "/Elsewhere", home + "/Music");
    std::filesystem::create_directory_symlink(home, home + "/Albums/circle");
    // The second round finds the same again only if the scan forgets which folders it has read.
    for (const int round : {1, 2}) {
        Scan();
        EXPECT_EQ(Shown(), "m.mp3 d.mp3 a.mp3 deep.mp3 ");
        EXPECT_FALSE(browser->IsSearching());
        // A lower bound, as handlers of earlier scans may still be there and count too.
        EXPECT_GE(scans, round);
    }
}

TEST_F(FileBrowserTest, AScanThatFindsNothingStillGivesWayToFrames) {
    // Each folder takes 10 ms.
    struct SlowStorage : Storage {
        std::vector<std::string> Roots() const override { return real->Roots(); }
        std::string RealPath(const std::string& path) const override { return path; }
        std::optional<std::vector<StorageEntry>> Entries(const std::string& folder) const override {
            Time::Spend(0.01);
            ++read;
            return real->Entries(folder);
        }
        std::shared_ptr<Storage> real = MakeStandIn();
        // Counts folders read; mutable because Entries is const.
        mutable int read = 0;
    };
    const auto storage = std::make_shared<SlowStorage>();
    Storage::Use(storage);
    for (int i = 0; i < 40; ++i) Files::MakeFolder(home + "/" + std::to_string(i));
    Scan();
    // The home and three folders take 40 ms. After the third reading, at 30 ms, the limit of 33.3
    // isn't passed yet, so one more is begun. The next frame starts its count afresh and reads
    // four again.
    EXPECT_EQ(storage->read, 4);
    game.Step();
    EXPECT_EQ(storage->read, 8);
    browser->StopSearchFiles();
    game.RunSeconds(1);
    EXPECT_EQ(storage->read, 8);
    EXPECT_EQ(scans, 0) << "nobody may be told that there is no music";
}

TEST_F(FileBrowserTest, ATestHasNoRealHome) {
    Files::Delete(Files::Persistent("platform/storage.json"));
    Scan();
    EXPECT_EQ(Shown(), "");
    // A scan without any roots still has to report its end.
    EXPECT_EQ(scans, 1);
    EXPECT_EQ(Storage::OfThisMachine()->Roots().empty(), !std::getenv("HOME"));
}

TEST_F(FileBrowserTest, OnlyARefusalForGoodIsRemembered) {
    using enum FileBrowser::Permission;
    auto& system = dynamic_cast<PermissionsStandIn&>(Permissions::Current());
    // The order matters: a refusal for good is stored, and CheckPermission would then give Denied
    // where the plain refusal expects ShouldAsk. Granted can follow, since the system's word comes
    // first.
    const std::pair<PermissionAnswer, FileBrowser::Permission> cases[] = {{PermissionAnswer::Refused, ShouldAsk},
                                                                          {PermissionAnswer::RefusedForGood, Denied},
                                                                          {PermissionAnswer::Granted, Granted}};
    for (const auto& [answer, permission] : cases) {
        system.answer = answer;
        const auto asking = FileBrowser::RequestPermission();
        ASSERT_TRUE(game.RunUntil([&] { return asking.Done(); }));
        EXPECT_EQ(asking.Result(), permission);
        EXPECT_EQ(FileBrowser::CheckPermission(), permission);
    }
}

}  // namespace
}  // namespace songs
