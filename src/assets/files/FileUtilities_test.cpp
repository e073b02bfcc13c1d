/*
 * Checks, in a save folder of the tests' own, how names are resolved, how files and records are
 * written, read and deleted, and what is left after damage, a wrong password or a sudden kill. The
 * fixture points Files at that folder before a test's body runs and deletes it afterwards, so no
 * test meets another's saves. Records go out through GenericSaveLoad or the password functions and
 * come back as Progress, whose defaults tell a fresh record from a stored one.
 */
#include "assets/files/FileUtilities.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/data/Files.h"

namespace assets {
namespace {

struct Progress {
    std::string name = "new";
    std::vector<int> songs{1, 2};
    static void Describe(TypeBuilder<Progress>& t) { t.Fields<&Progress::name, &Progress::songs>(); }
};

class FileUtilitiesTest : public testing::Test {
protected:
    FileUtilitiesTest() { Files::KeepIn(folder); }
    ~FileUtilitiesTest() override {
        Files::KeepIn("");
        Files::Delete(folder);
    }

    // The process id keeps test programs that run side by side apart. Within one program each test
    // gets the same path again, which is why the destructor has to delete it.
    const std::string folder = testing::TempDir() + "save-" + std::to_string(getpid());
    LogLines log;
};

TEST_F(FileUtilitiesTest, NamesNeverLeadOutOfTheSaveFolder) {
    // A neighbour of the save folder, there to be hit by any name that gets out. The read after
    // the loop shows that it was neither overwritten nor deleted.
    const auto outside = Files::Persistent() + "/../outside";
    Files::Write(outside, "precious");
    for (const std::string name : {"../outside", "songs/../../outside", "..", "/etc/hostname", ""}) {
        EXPECT_EQ(FileUtilities::GetWritablePath(name), "") << name;
        EXPECT_EQ(FileUtilities::SaveFile("x", name), "") << name;
        EXPECT_EQ(FileUtilities::LoadFile(name), std::nullopt) << name;
        EXPECT_FALSE(FileUtilities::IsFileExist(name)) << name;
        EXPECT_FALSE(FileUtilities::IsDirectoryExist(name)) << name;
        EXPECT_TRUE(FileUtilities::GetFilesInDirectory(name).empty()) << name;
        FileUtilities::DeleteFile(name);
    }
    EXPECT_EQ(Files::Read(outside).bytes, "precious");
    EXPECT_EQ(FileUtilities::GetWritablePathFromUrl("https://songs.invalid/.."), "");
    EXPECT_EQ(FileUtilities::GetWritablePathFromUrl("https://songs.invalid/ProfileService.last"),
              Files::Persistent("downloads/ProfileService.last"));
    // Here .txt is dropped and ?, = and & each become an underscore, while .last above is kept.
    EXPECT_EQ(FileUtilities::GetWritablePathFromUrl("https://songs.invalid/song_1.txt?v=2&t=5"),
              Files::Persistent("downloads/song_1_v_2_t_5"));
}

TEST_F(FileUtilitiesTest, FilesAreKeptWholeAndDeletedOneByOne) {
    const auto path = FileUtilities::SaveFile("one", "charts/moon.mid");
    EXPECT_EQ(path, Files::Persistent("charts/moon.mid"));
    // The path is a full one, as SaveFile returned it, hence the third argument. The new text
    // replaces the old one.
    FileUtilities::SaveFile("other", path, true);
    EXPECT_EQ(FileUtilities::LoadFile("charts/moon.mid"), "other");
    EXPECT_EQ(FileUtilities::GetFilesInDirectory("charts"), std::vector{path});
    FileUtilities::DeleteFile("charts");  // a folder is no file
    EXPECT_TRUE(FileUtilities::IsFileExist("charts/moon.mid"));
    FileUtilities::DeleteFile("charts/moon.mid");
    EXPECT_EQ(FileUtilities::LoadFile("charts/moon.mid"), std::nullopt);
    EXPECT_TRUE(log.Texts().empty());
    // The folder outlives its last file, so its name cannot be written as a file. That failure is
    // logged once; the calls before it logged nothing.
    EXPECT_EQ(FileUtilities::SaveFile("x", "charts"), "");
    EXPECT_EQ(log.Count("Loi khi save file: "), 1);
}

TEST_F(FileUtilitiesTest, RecordsComeBackUnlessTheirFileIsDamaged) {
    const auto load = [] { return GenericSaveLoad::LoadObjectFromFile<Progress>("progress"); };
    EXPECT_EQ(load()->name, "new");

    GenericSaveLoad::SaveObjectToFile(Progress{"Ana", {7}}, "progress");
    EXPECT_EQ(FileUtilities::LoadFile("progress")->find("Ana"), std::string::npos);
    EXPECT_EQ(load()->name, "Ana");
    EXPECT_EQ(load()->songs, std::vector{7});

    // From before files were enciphered, cut short, emptied by a full disk.
    FileUtilities::SaveFile(R"({"name": "Bo"})", "progress");
    EXPECT_EQ(load()->name, "Bo");
    const auto whole = FileUtilities::EncodeData(R"({"name": "Cleo", "songs": [1, 2, 3]})");
    FileUtilities::SaveFile(whole.substr(0, whole.size() / 2), "progress");
    // Half a text gives no record at all, whereas a missing or empty file gives one with defaults,
    // so a caller can tell damage from a first start.
    EXPECT_FALSE(load());
    FileUtilities::SaveFile("", "progress");
    EXPECT_EQ(load()->name, "new");
}

TEST_F(FileUtilitiesTest, TextsAndFirstCopiesAreKeptLikeRecords) {
    GenericSaveLoad::SaveTextToFile(R"("Ana")", "text");
    // The missing text adds nothing, so one comparison checks both calls. The quotes belonged to
    // the JSON and do not come back.
    EXPECT_EQ(GenericSaveLoad::LoadTextFromFile("text") + GenericSaveLoad::LoadTextFromFile("missing"), "Ana");
    GenericSaveLoad::SaveTextToFile("{damaged", "text");
    EXPECT_EQ(GenericSaveLoad::LoadTextFromFile("text"), "");

    for (const char* name : {"54320958", "missing"}) FileUtilities::SaveFileFromResources(name);
    EXPECT_TRUE(FileUtilities::IsFileExist("54320958"));
    EXPECT_FALSE(FileUtilities::IsFileExist("missing"));
}

TEST_F(FileUtilitiesTest, APasswordOpensWhatItClosed) {
    FileUtilities::SerializeObjectToFile(Progress{"Ana", {}}, "closed", "lamp");
    const auto name = [](std::string_view password) {
        const auto read = FileUtilities::DeserializeObjectFromFile<Progress>("closed", password);
        return read ? read->name : "none";
    };
    EXPECT_EQ(name("lamp"), "Ana");
    EXPECT_EQ(name("lamq"), "none");
    EXPECT_EQ(name(""), "none");
    FileUtilities::SerializeObjectToFile(Progress{"Bo", {}}, "closed");
    EXPECT_EQ(name("lamp"), "Bo");
}

// What other versions of the game have written: the key is also the vector, and filled up with zeros.
TEST_F(FileUtilitiesTest, ProtectedTextsHaveTheirKnownForm) {
    EXPECT_EQ(FileUtilities::LoadFileWithPassword("absent", "lamp"), std::nullopt);
    FileUtilities::SaveFileWithPassword("{}", "text", "lamp");
    // Compared letter by letter: a changed cipher that still reads its own files would pass the
    // other tests and fail here.
    EXPECT_EQ(FileUtilities::LoadFile("text"), "SbnTiCaaJiYkk9LHrRsCqw==");
}

TEST_F(FileUtilitiesTest, NamesOfPlacesBecomeNamesOfFiles) {
    // A run such as /.. shrinks to one underscore, while the single dot in moon.mid stays. Đ has
    // no decomposition in Unicode, so stripping accents alone would not make it a D.
    const std::pair<std::string, std::string> cases[] = {
        {"Đà Nẵng", "Da Nang"}, {"a//b", "a_b"}, {"a/..", "a_"}, {"..", "_"}, {"moon.mid", "moon.mid"},
    };
    for (const auto& [name, clean] : cases) EXPECT_EQ(FileUtilities::SanitizeFileName(name), clean);
}

// Killed at any moment, the game finds the last save or the one before it.
TEST_F(FileUtilitiesTest, ASaveSurvivesTheEndOfTheGame) {
    // One letter repeated 300,000 times makes a mixture of two saves, or a shortened one, easy to
    // see.
    const auto saved = [](char mark) { return Progress{std::string(300'000, mark), {}}; };
    GenericSaveLoad::SaveObjectToFile(saved('a'), "progress");
    for (int kill = 0; kill < 25; ++kill) {
        const auto game = fork();
        if (game == 0)
            for (char mark = 'a';; mark = mark == 'z' ? 'a' : char(mark + 1))
                GenericSaveLoad::SaveObjectToFile(saved(mark), "progress");
        // The waits grow from 1,000 to 17,800 microseconds, so that the kills fall at different
        // points of a save.
        usleep(1000 + kill * 700);
        ::kill(game, SIGKILL);
        // The child must be gone before the read, or it could still be writing during it and into
        // the next round.
        waitpid(game, nullptr, 0);

        const auto found = GenericSaveLoad::LoadObjectFromFile<Progress>("progress");
        ASSERT_TRUE(found);
        ASSERT_EQ(found->name, std::string(300'000, found->name[0]));
    }
}

}  // namespace
}  // namespace assets
