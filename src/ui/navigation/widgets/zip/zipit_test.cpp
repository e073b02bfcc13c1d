// The programs zip and unzip are the peers.
#include "ui/navigation/widgets/zip/zipit.h"

#include "engine/data/Files.h"
#include "engine/data/Zip.h"
#include "engine/testing/TestApp.h"
#include "ui/navigation/Room.h"

namespace navigation {
namespace {

// Each test starts from the same small tree: a long repetitive file that packs well, and one with
// a non-ASCII name in a subfolder. Shell runs inside that tree, so an archive at "../a.zip" is the
// one that In("a.zip") names.
class Zipit : public testing::Test {
protected:
    // Runs after app and song are initialised, although they are declared further down, so both
    // can be used here.
    Zipit() {
        Files::Write(In("tree/song.txt"), song);
        Files::Write(In("tree/deep/für.txt"), "Elise");
    }
    static std::string In(const std::string& name) { return Files::Persistent(name); }
    static bool Shell(const std::string& line) {
        return std::system(("cd '" + In("tree") + "' && " + line).c_str()) == 0;
    }
    static std::string Read(const std::string& name) { return Files::Read(In(name)).bytes; }

    TestApp app{{.game = false}};
    const std::string song = std::string(10000, 'a') + "end";
};

TEST_F(Zipit, OpensWhatZipHasPacked) {
    // The old archive is removed in each round because zip would otherwise update it instead of
    // starting afresh.
    for (const std::string password : {"", "lantern"}) {
        ASSERT_TRUE(Shell("rm -f ../a.zip && zip -qr " + (password.empty() ? "" : "-P " + password) +
                          " ../a.zip song.txt deep"));
        ASSERT_TRUE(zipit::ExtractZipFileAndSave(Read("a.zip"), password, In("out" + password)));
        EXPECT_EQ(Read("out" + password + "/song.txt"), song);
        EXPECT_EQ(Read("out" + password + "/deep/für.txt"), "Elise");
        // UnZip takes no password, so it is tried on the open archive only. song.txt comes first
        // on the command line and so is the archive's first file.
        if (password.empty()) {
            EXPECT_EQ(zipit::UnZip(Read("a.zip")), song);
            zipit::UnZip(In("a.zip"), "first");
            EXPECT_THAT(Files::List(In("first"), true), testing::ElementsAre("song.txt"));
        }
    }
    const LogLines log;
    // a.zip is now the one from the second round, locked with "lantern".
    EXPECT_FALSE(zipit::ExtractZipFileAndSave(Read("a.zip"), "wrong", In("wrong")));
    EXPECT_EQ(log.Count("password"), 1);
    EXPECT_THROW(zipit::UnZip(Read("a.zip")), zipit::Error);
    EXPECT_THROW(zipit::UnZip("no archive"), zipit::Error);
}

TEST_F(Zipit, PacksWhatUnzipOpens) {
    zipit::Zip(In("tree/song.txt"), In("one.zip"));
    // The source has 10003 bytes, so this fails if they are merely stored.
    EXPECT_LT(Read("one.zip").size(), 500u);
    EXPECT_TRUE(Shell("unzip -p ../one.zip song.txt | cmp -s - song.txt"));
    zipit::CreateSample(In("all.zip"), "lantern", In("tree"));
    // The UTF-8 locale lets unzip restore the name with the umlaut, which diff then compares along
    // with the contents.
    EXPECT_TRUE(Shell("LC_ALL=C.UTF-8 unzip -q -P lantern ../all.zip -d ../all && diff -r . ../all"));
    EXPECT_FALSE(Shell("unzip -qq -t -P wrong ../all.zip >/dev/null 2>&1"));
    EXPECT_THROW(zipit::Zip(In("missing"), In("none.zip")), zipit::Error);
}

TEST_F(Zipit, RefusesWaysOutOfTheFolderAndBombs) {
    std::vector<std::string> archives;
    for (const auto& name : std::vector<std::string>{"../evil", "a/../../evil", In("evil"), "..\\evil", "C:evil"})
        archives.push_back(WriteZip({{"!harmless", "x"}, {name, "x"}}));
    // With -y zip stores the link itself rather than what it points to.
    ASSERT_TRUE(Shell("ln -s .. link && zip -qy ../link.zip link"));
    archives.push_back(Read("link.zip"));
    // It says that it unpacks to a gigabyte, or it says too little.
    for (const std::string_view size : {std::string_view("\0\0\0\x40", 4), std::string_view("\1\0\0\0", 4)}) {
        auto bomb = WriteZip({{"zeros", std::string(100000, '\0')}}, {.level = 9});
        // Overwrites the unpacked size both in the file's local header and in the central
        // directory, so that the two agree. A gigabyte is above MostBytes; the other claim is 1
        // byte, where 100000 come out.
        bomb.replace(22, 4, size).replace(bomb.find("PK\1\2") + 24, 4, size);
        EXPECT_THROW(zipit::UnZip(bomb), zipit::Error);
        archives.push_back(bomb);
    }

    const LogLines log;
    for (const auto& archive : archives) EXPECT_FALSE(zipit::ExtractZipFileAndSave(archive, "", In("out")));
    EXPECT_EQ(log.Texts(LogKind::Error).size(), archives.size());
    // The folder must not even exist: the harmless entry beside each bad name may not be written
    // either.
    EXPECT_FALSE(Files::Exists(In("out")) || Files::Exists(In("evil")));
    Files::Write(In("evil.zip"), WriteZip({{"../evil", "x"}}));
    // This way of unpacking checks the path by itself and throws, where the other logs.
    EXPECT_THROW(zipit::UnZip(In("evil.zip"), "out"), zipit::Error);
}

}  // namespace
}  // namespace navigation
