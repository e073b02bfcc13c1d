/*
 * Tests Settings through its public functions: restarts, kinds of values, saving by frame, damaged
 * or cut files, failed writes and killed processes. The fixture gives each of its tests a new
 * folder, and Restart opens the same path again, so what is read afterwards comes from the file.
 * The last test does without the fixture: it forks writers, kills them, and lets a forked reader
 * report through its exit status.
 */
#include "engine/data/Settings.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Saves.h"

namespace engine {
namespace {

using namespace std::string_literals;

class SettingsTest : public testing::Test {
protected:
    SettingsTest() {
        // mkdtemp writes the final name over the X's, so this must be an array that can be
        // changed.
        char name[] = "/tmp/settings-XXXXXX";
        folder = mkdtemp(name);
        path = folder + "/settings.txt";
        Settings::Open(path);
    }
    ~SettingsTest() override {
        // Opening another path waits for what was flushed, so no settings are still being written
        // when the folder is deleted.
        Settings::Open(folder + "/none");
        Files::Delete(folder);
    }
    // Does not flush: changes that were not saved are lost, as they would be when the game is
    // killed.
    void Restart() { Settings::Open(path); }

    std::string folder, path;
};

TEST_F(SettingsTest, ValuesOutliveARestartLetterForLetter) {
    // The s suffix keeps the nul and the blank after it, where a plain literal would end. The
    // escaped backslash before the n checks that the pair does not return as a line break.
    const std::string odd = " tab\t, line\n, back\\slash\\n, \xc3\xa9, nul\0 "s;
    Settings::SetInt("lowest", std::numeric_limits<int>::min());
    Settings::SetFloat("tenth", 0.1f);
    Settings::SetText(" onboading", odd);
    Settings::SetText(odd, "as a key");
    Settings::Flush();
    EXPECT_TRUE(Settings::Wait());
    Restart();
    EXPECT_EQ(Settings::GetInt("lowest"), std::numeric_limits<int>::min());
    EXPECT_EQ(Settings::GetFloat("tenth"), 0.1f);
    EXPECT_EQ(Settings::GetText(" onboading"), odd);
    EXPECT_EQ(Settings::GetText(odd), "as a key");
    EXPECT_FALSE(Settings::Has("onboading"));
}

TEST_F(SettingsTest, AbsentZeroAndEmptyAreThreeThings) {
    Settings::SetInt("zero", 0);
    Settings::SetText("empty", "");
    Settings::SetText("nine", "9");
    Settings::Flush();
    // No Wait is needed before this, since Open waits by itself.
    Restart();
    EXPECT_EQ(Settings::GetInt("zero", 7), 0);
    EXPECT_EQ(Settings::GetText("empty", "x"), "");
    EXPECT_EQ(Settings::GetInt("empty", 7), 7);
    // A text of digits is not converted: its kind is text, so an int reads as absent.
    EXPECT_EQ(Settings::GetInt("nine", 7), 7);
    EXPECT_EQ(Settings::GetInt("absent", 7), 7);
    EXPECT_FALSE(Settings::Has("absent"));

    Settings::Delete("zero");
    Settings::Flush();
    Restart();
    EXPECT_FALSE(Settings::Has("zero"));
    EXPECT_TRUE(Settings::Has("empty"));
    Settings::DeleteAll();
    Settings::SetInt("new", 1);
    Settings::Flush();
    Restart();
    EXPECT_FALSE(Settings::Has("empty"));
    EXPECT_EQ(Settings::GetInt("new"), 1);
}

TEST_F(SettingsTest, ChangesAreSavedWithTheirFrameOrWhenFlushed) {
    Settings::SetInt("gift taken", 1);
    Saves::Put(folder + "/wallet", [] { return std::string("50"); });
    // Settings were not flushed here. The wallet's save takes them along through OnSaving, so 1
    // reaches the disk and the 2 below does not.
    Saves::EndFrame();
    Settings::SetInt("gift taken", 2);  // in a frame that saves nothing
    Restart();
    EXPECT_EQ(Settings::GetInt("gift taken"), 1);
    Settings::SetInt("gift taken", 3);
    Settings::Flush();
    Restart();
    EXPECT_EQ(Settings::GetInt("gift taken"), 3);
}

TEST_F(SettingsTest, ReadableLinesOfADamagedFileCountAndTheFileIsKept) {
    // Only the first line can be read: 5x is no number, the nuls have no tabs, and the last line
    // lacks its line break.
    const std::string damaged = "int\tcoins\t5\nint\tlevel\t5x\n\0\0\0\nfloat\ttext\tname"s;
    Files::Write(path, damaged);
    LogLines log;
    Restart();
    EXPECT_EQ(log.Count("damaged"), 1);
    EXPECT_EQ(Settings::GetInt("coins"), 5);
    EXPECT_FALSE(Settings::Has("level"));
    EXPECT_EQ(Files::Read(path + ".damaged").bytes, damaged);
}

TEST_F(SettingsTest, AFileThatWasCutIsReadFromItsCopy) {
    Settings::SetInt("coins", 5316);
    Settings::Flush();
    Settings::Wait();
    LogLines log;
    // The first cut still looks like a valid number, and only the missing line break gives it
    // away. An empty file does not count as whole either.
    for (const char* cut : {"int\tcoins\t531", ""}) {
        Files::Write(path, cut);
        Restart();
        EXPECT_EQ(Settings::GetInt("coins"), 5316);
    }
    // Without the copy, the cut file is all there is: its complete line counts, the cut one does
    // not.
    Files::Delete(path + ".last");
    Files::Write(path, "int\tlevel\t2\nint\tcoins\t531");
    // The second start reads what the first one put back after the damaged file had been set
    // aside.
    for (const char* start : {"first", "second"}) {
        SCOPED_TRACE(start);
        Restart();
        EXPECT_EQ(Settings::GetInt("level"), 2);
        EXPECT_FALSE(Settings::Has("coins"));
    }
}

TEST_F(SettingsTest, AFailedWriteIsToldAndTriedAgain) {
    const auto blocked = folder + "/folder/settings.txt";
    // A plain file in the folder's place makes each write fail until it is deleted.
    Files::Write(folder + "/folder", "a file where a folder should be");
    Settings::Open(blocked);
    Settings::SetInt("coins", 5);
    LogLines log;
    // Only the first Flush has a change to hand over. The later ones add nothing, yet Wait must go
    // on telling of the failure, while the log mentions it once.
    for (int i = 0; i < 3; ++i) {
        Settings::Flush();
        EXPECT_FALSE(Settings::Wait());
    }
    EXPECT_EQ(log.Count("not saved"), 1);
    Files::Delete(folder + "/folder");
    Settings::Flush();
    EXPECT_TRUE(Settings::Wait());
    Settings::Open(blocked);
    EXPECT_EQ(Settings::GetInt("coins"), 5);
}

// Each flush holds one number under all its keys.
[[noreturn]] void WriteUntilKilled(const std::string& path) {
    Settings::Open(path);
    // Goes on from the number on the disk, so that the numbers grow from one writer to the next.
    for (int number = Settings::GetInt("0") + 1;; ++number) {
        for (int key = 0; key < 300; ++key) Settings::SetInt(std::to_string(key), number);
        Settings::Flush();
        // Waiting only at every eighth number lets a kill also fall where several flushes are
        // still under way.
        if (number % 8 == 0) Settings::Wait();
    }
}

// Whether the file is whole, and newer than at the last look.
bool LooksWhole(const std::string& path) {
    Settings::Open(path);
    const int number = Settings::GetInt("0"), last = std::atoi(Files::Read(path + ".seen").bytes.c_str());
    // Must be greater, not equal: a writer is killed only after the file has changed, so each one
    // leaves a newer number.
    bool whole = number > last && !Files::Exists(path + ".damaged");
    // Two different numbers in one file would mean that half a flush was saved.
    for (int key = 0; key < 300; ++key) whole &= Settings::GetInt(std::to_string(key)) == number;
    return Files::Write(path + ".seen", std::to_string(number)) && whole;
}

void KillWriters(const std::string& path) {
    for (int kill = 0; kill < 300; ++kill) {
        // Taken before the fork, or a quick first write could be missed and the loop below would
        // wait for another.
        const auto before = Files::Info(path).modified;
        const auto writer = fork();
        if (writer == 0) WriteUntilKilled(path);
        // Once it writes, the kill falls on any moment of its work.
        while (Files::Info(path).modified == before) usleep(100);
        // Spreads the pauses over 0 to 2999 microseconds: the second round waits 1919, the third
        // 838. As 7919 and 3000 share no factor, none repeats within the 300 rounds.
        usleep(useconds_t(kill * 7919 % 3'000));
        ::kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);

        // Reading happens in a child as well, so this process never opens a store and can go on
        // forking.
        const auto reader = fork();
        if (reader == 0) _exit(LooksWhole(path) ? 0 : 1);
        int status = 0;
        waitpid(reader, &status, 0);
        if (status != 0) _exit(1);
    }
    _exit(0);
}

TEST(SettingsDeathTest, AKilledGameFindsAWholeFile) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // a fresh process: only one without threads may fork
    // The final 0 leaves an existing value alone. The new process runs this test from its start
    // with another pid, and so still finds the same folder.
    setenv("KILLED_SETTINGS", std::to_string(getpid()).c_str(), 0);  // which that process takes over
    const std::string folder = std::string("/tmp/settings-killed-") + std::getenv("KILLED_SETTINGS");
    Files::Delete(folder);
    EXPECT_EXIT(KillWriters(folder + "/settings.txt"), testing::ExitedWithCode(0), "");
    Files::Delete(folder);
}

}  // namespace
}  // namespace engine
