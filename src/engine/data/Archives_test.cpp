/*
 * Packs and unpacks Zip and LZMA and holds the results against two other programs, unzip and xz,
 * which must be installed. Each test gets a folder of its own, where Through writes the input,
 * runs a shell command and reads back what it printed. The damage tests cut archives or change
 * single bytes and expect none, except where the changed field has no say in the result.
 */
#include "engine/data/Files.h"
#include "engine/data/Lzma.h"
#include "engine/data/Zip.h"

namespace engine {
namespace {

class Archives : public testing::Test {
protected:
    // The folder's name is a member and so is ready before this body runs.
    Archives() { Files::MakeFolder(folder); }
    ~Archives() override { Files::Delete(folder); }

    // What another program makes of the file "in".
    std::string Through(const std::string& command, std::string_view input) {
        Files::Write(folder + "/in", input);
        EXPECT_EQ(std::system(("cd '" + folder + "' && " + command + " > out").c_str()), 0) << command;
        return Files::Read(folder + "/out").bytes;
    }
    // The numbers repeat after 1000 lines, so the 177,800 bytes pack well without being one single
    // run.
    static std::string Verses() {
        std::string text;
        for (int line = 0; line < 20'000; ++line) text += "lamp " + std::to_string(line * 7919 % 1000) + "\n";
        return text;
    }

    // The process number keeps test runs side by side out of each other's files.
    const std::string folder = testing::TempDir() + "archives-" + std::to_string(getpid());
};

TEST_F(Archives, ZipIsTheSameForTheSameFilesAndOthersReadIt) {
    const std::vector<ZipEntry> files{{"a/empty", ""}, {"b.txt", Verses()}};
    const auto archive = WriteZip(files);
    // The same files in another order must give the same bytes.
    EXPECT_EQ(archive, WriteZip({files[1], files[0]}));
    EXPECT_EQ(ReadZip(archive, 1 << 20), files);
    EXPECT_EQ(Through("unzip -p in b.txt", archive), Verses());
}

TEST_F(Archives, ZipThatIsDamagedOrTooLargeGivesNothing) {
    const auto archive = WriteZip({{"a", Verses()}, {"b", Verses()}});
    auto flipped = archive;
    flipped[1000] ^= 1;
    // Cutting 30 bytes takes away the zip's end record, 22 bytes long, by which a reader finds the
    // directory.
    for (const auto& bad : {std::string(), archive.substr(0, archive.size() - 30), flipped})
        EXPECT_FALSE(ReadZip(bad, 1 << 20));
    // The limit counts both files together, and exactly reaching it is still allowed.
    EXPECT_TRUE(ReadZip(archive, Verses().size() * 2));
    EXPECT_FALSE(ReadZip(archive, Verses().size() * 2 - 1));
}

// Its header has 8 bytes for the length, and all ones for an unknown one.
TEST_F(Archives, LzmaIsWhatXzReadsAndWrites) {
    const auto packed = PackLzma(Verses());
    EXPECT_LT(packed.size(), Verses().size() / 10);
    const auto theirs = Through("xz --format=lzma -c < in", Verses());
    // Both headers start with 1 byte of properties and 4 of dictionary size. Ours has 4 bytes of
    // length after them, so its stream starts at 9 and that of xz at 13.
    EXPECT_EQ(UnpackLzma(theirs.substr(0, 5) + packed.substr(5, 4) + theirs.substr(13)), Verses());
    // With an unknown length, xz relies on the end mark inside the stream.
    const auto forXz = packed.substr(0, 1) + theirs.substr(1, 4) + std::string(8, '\xFF') + packed.substr(9);
    EXPECT_EQ(Through("xz --format=lzma -dc < in", forXz), Verses());
    EXPECT_EQ(UnpackLzma(PackLzma("")), "");
}

TEST_F(Archives, LzmaBelievesNoHeader) {
    const auto packed = PackLzma(Verses());
    const auto with = [&](size_t at, std::string bytes) {
        return std::string(packed).replace(at, bytes.size(), bytes);
    };
    EXPECT_FALSE(UnpackLzma(packed.substr(0, 8)));
    EXPECT_FALSE(UnpackLzma(packed.substr(0, packed.size() / 2)));
    EXPECT_FALSE(UnpackLzma(with(0, "\xFF"))) << "no such properties";
    // Byte 7 is the third of the length, lowest first: 177,800 becomes 8,369,800.
    EXPECT_FALSE(UnpackLzma(with(7, "\x7F"))) << "longer than the stream";
    // The highest byte of the length: 0x0D alone stands for 218,103,808 bytes.
    EXPECT_FALSE(UnpackLzma(with(8, "\x0D"))) << "beyond 200 MB";
    EXPECT_EQ(UnpackLzma(with(1, "\xFF\xFF\xFF\xFF")), Verses()) << "a dictionary of 4 GB is not made";
}

}  // namespace
}  // namespace engine
