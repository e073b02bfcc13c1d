/*
 * Runs the file operations against the real disk and checks contents, kinds of failure and
 * listings. Every test works in a new folder below /tmp that the fixture makes and deletes, so no
 * test meets the files of another. Some state belongs to the whole process: the folder set by
 * KeepIn, the list of packaged files and the environment. The fixture resets the first, and the
 * tests that change the others put them back themselves.
 */
#include "engine/data/Files.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <thread>

namespace engine {
namespace {

class FilesTest : public testing::Test {
protected:
    FilesTest() {
        // mkdtemp writes over the X's in place, so this has to be an array and not a pointer to a
        // literal.
        char name[] = "/tmp/files-XXXXXX";
        folder = mkdtemp(name);
    }
    ~FilesTest() override {
        // Runs after a failed ASSERT too, so a folder that one test has set does not reach the
        // next.
        Files::KeepIn("");
        Files::Delete(folder);
    }
    std::string At(std::string_view name) const { return folder + "/" + std::string(name); }

    std::string folder;
};

using Names = std::vector<std::string>;

TEST_F(FilesTest, WholeFilesComeBackAsWritten) {
    // The length keeps the zero byte; without it the string would end behind "a".
    const std::string bytes("a\0\r\n\xff", 5);
    ASSERT_TRUE(Files::Write(At("new/folder/a b%#?.bin"), bytes));
    EXPECT_EQ(Files::Read(At("new/folder/a b%#?.bin")).bytes, bytes);
    ASSERT_TRUE(Files::Append(At("new/folder/a b%#?.bin"), "more"));
    ASSERT_TRUE(Files::Save(At("empty"), ""));
    EXPECT_TRUE(Files::Settle(At("empty")));
    EXPECT_EQ(Files::Read(At("new/folder/a b%#?.bin")).bytes, bytes + "more");
    EXPECT_TRUE(Files::Read(At("empty")));
    // Five bytes from Write and four from Append.
    EXPECT_EQ(Files::Info(At("new/folder/a b%#?.bin")).size, 9);
    EXPECT_EQ(Files::List(folder, true), (Names{"empty", "new/folder/a b%#?.bin"}));
    EXPECT_EQ(Files::Folders(folder), Names{"new"});
}

TEST_F(FilesTest, FailuresHaveAKind) {
    Files::Write(At("file"), "1");
    Files::Write(At("full/file"), "2");
    EXPECT_EQ(Files::Read(At("absent")).failure, FileFailure::Missing);
    // A folder is there, so reading it is not Missing.
    EXPECT_EQ(Files::Read(At("full")).failure, FileFailure::Other);
    EXPECT_EQ(Files::Copy(At("file"), At("full/file")).failure, FileFailure::Exists);
    EXPECT_EQ(Files::Move(At("file"), At("full")).failure, FileFailure::Exists);
    // A folder copied into itself would keep meeting its own copy.
    EXPECT_EQ(Files::Copy(At("full"), At("full/inner")).failure, FileFailure::Other);
    EXPECT_EQ(Files::Write("/dev/full/x", "1").failure, FileFailure::Missing);
    // On Linux this device answers every write with "no space left", so no disk has to be filled.
    EXPECT_EQ(Files::Append("/dev/full", "1").failure, FileFailure::Full);
    EXPECT_EQ(Files::Read(At("full/file")).bytes, "2");
    EXPECT_TRUE(Files::Delete(At("absent")));
}

TEST_F(FilesTest, FoldersAreCopiedMovedAndDeletedWhole) {
    Files::Write(At("from/a"), "1");
    Files::Write(At("from/deep/b"), "2");
    ASSERT_TRUE(Files::Copy(At("from"), At("copy")));
    ASSERT_TRUE(Files::Move(At("from"), At("far/moved")));
    EXPECT_EQ(Files::List(folder, true), (Names{"copy/a", "copy/deep/b", "far/moved/a", "far/moved/deep/b"}));

    // A link is deleted, never what it leads to.
    ASSERT_EQ(symlink(At("copy").c_str(), At("far/link").c_str()), 0);
    ASSERT_TRUE(Files::Delete(At("far")));
    EXPECT_EQ(Files::List(folder, true), (Names{"copy/a", "copy/deep/b"}));
}

TEST_F(FilesTest, ReadersNeverSeeHalfAFile) {
    // Length and letter both differ, so a cut or mixed file equals neither text.
    const std::string texts[] = {std::string(300'000, 'a'), std::string(200'000, 'b')};
    ASSERT_TRUE(Files::Write(At("shared"), texts[0]));
    std::atomic<int> running = 2;
    std::vector<std::thread> writers;
    // `text` refers to an element of `texts`, which outlives the threads, so capturing it by
    // reference holds.
    for (const auto& text : texts)
        writers.emplace_back([&] {
            // EXPECT goes on after a failure. ASSERT would leave the lambda before the count goes
            // down, and the loop below would not end.
            for (int i = 0; i < 100; ++i) EXPECT_TRUE(Files::Write(At("shared"), text));
            --running;
        });
    while (running > 0) {
        const auto content = Files::Read(At("shared"));
        ASSERT_TRUE(content.bytes == texts[0] || content.bytes == texts[1]) << content.message << content.bytes.size();
    }
    for (auto& writer : writers) writer.join();
    EXPECT_EQ(Files::List(folder), Names{"shared"});
    // List leaves out files that are being written, so this name is asked for directly.
    EXPECT_FALSE(Files::Exists(At("shared~")));
}

TEST_F(FilesTest, NamesFromOutsideStayInside) {
    // Going up is allowed while the result stays inside: "a/../b" does, "a/../../x" ends one
    // folder too high. The folder itself does not count as inside, so "" and "." give nothing.
    const std::pair<std::string, std::string> cases[] = {
        {"a.mid", "/save/a.mid"},
        {"a/../b", "/save/b"},
        {"..a", "/save/..a"},
        {"a//b", "/save/a/b"},
        {"", ""},
        {".", ""},
        {"..", ""},
        {"../x", ""},
        {"a/../../x", ""},
        {"/etc/passwd", ""},
        {std::string("a\0b", 3), ""},
    };
    for (const auto& [name, path] : cases) EXPECT_EQ(Files::Inside("/save", name), path) << name;
}

TEST_F(FilesTest, PackagedFilesAreFoundByAnyCaseAndWithoutExtension) {
    Files::Write(At("built/songs/Moon.ogg"), "built");
    Files::Write(At("source/Songs/moon.mid"), "notes");
    Files::Write(At("source/songs/moon.OGG"), "source");
    Files::Write(At("source/songs/moon.light.txt"), "text");
    setenv("GAME_DATA", (At("built") + ":" + At("source")).c_str(), 1);
    // An earlier call may have made the list already, so it has to be made anew once GAME_DATA is
    // set.
    Files::FindPackagedAgain();

    const auto read = [](std::string_view name, const Names& kinds = {}) {
        return Files::Read(Files::Packaged(name, kinds)).bytes;
    };
    // Both folders have a file that fits; the one named first in GAME_DATA wins.
    EXPECT_EQ(read("SONGS/moon"), "built");
    EXPECT_EQ(read("songs/moon.mid"), "notes");
    // ".txt" is preferred, but moon.light.txt without its extension is "moon.light" and not
    // "moon", so ".mid" is taken.
    EXPECT_EQ(read("songs/moon", {".txt", ".mid"}), "notes");
    EXPECT_EQ(read("songs/moon.light"), "text");
    EXPECT_EQ(read("/songs//MOON.ogg"), "built");
    EXPECT_EQ(Files::Packaged("songs/moo"), "");
    EXPECT_EQ(Files::Packaged("songs/moon.mid", {".ogg"}), "");
    // The two Moon.ogg files count as one, and the order ignores case: otherwise "Songs" would
    // come before "songs".
    EXPECT_EQ(Files::PackagedBelow("songs"), (Names{"songs/moon.light.txt", "Songs/moon.mid", "songs/Moon.ogg"}));

    unsetenv("GAME_DATA");
    Files::FindPackagedAgain();
}

TEST_F(FilesTest, SaveFolderCanLieElsewhere) {
    // GAME_SAVES must be set when the tests start, as a string cannot be made from null. It is
    // copied because setenv may invalidate what getenv gave.
    const std::string ofAllTests = std::getenv("GAME_SAVES");
    setenv("GAME_SAVES", "/saves", 1);
    EXPECT_EQ(Files::Persistent("a"), "/saves/persistent/a");
    unsetenv("GAME_SAVES");
    setenv("XDG_DATA_HOME", "/data", 1);
    EXPECT_EQ(Files::Persistent("a"), "/data/lampfall/a");
    unsetenv("XDG_DATA_HOME");
    setenv("GAME_SAVES", ofAllTests.c_str(), 1);
    // GAME_SAVES is set again by now, so this also shows that KeepIn goes before it.
    Files::KeepIn(folder);
    EXPECT_TRUE(Files::Persistent().starts_with(folder));
    EXPECT_NE(Files::Persistent("a"), Files::Temporary("a"));
    EXPECT_GT(Files::FreeMegabytes(), 0);
    Files::KeepIn("no/such");  // a relative one, which cannot be made everywhere
    EXPECT_GT(Files::FreeMegabytes(), 0);
}

}  // namespace
}  // namespace engine
