#include "engine/data/Settings.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/data/Files.h"

namespace engine {
namespace {

using namespace std::string_literals;

class SettingsTest : public testing::Test {
protected:
    SettingsTest() {
        char name[] = "/tmp/settings-XXXXXX";
        folder = mkdtemp(name);
        path = folder + "/settings.txt";
        Settings::Open(path);
    }
    ~SettingsTest() override {
        Settings::Open(folder + "/none");
        Files::Delete(folder);
    }
    void Restart() { Settings::Open(path); }

    std::string folder, path;
};

TEST_F(SettingsTest, ValuesOutliveARestartLetterForLetter) {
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
    Restart();
    EXPECT_EQ(Settings::GetInt("zero", 7), 0);
    EXPECT_EQ(Settings::GetText("empty", "x"), "");
    EXPECT_EQ(Settings::GetInt("empty", 7), 7);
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

TEST_F(SettingsTest, OnlyFlushedChangesStay) {
    Settings::SetInt("coins", 5);
    Settings::Flush();
    Settings::SetInt("coins", 6);
    Restart();
    EXPECT_EQ(Settings::GetInt("coins"), 5);
}

TEST_F(SettingsTest, ReadableLinesOfADamagedFileCountAndTheFileIsKept) {
    const std::string damaged = "int\tcoins\t5\nint\tlevel\t5x\n\0\0\0\nfloat\ttext\tname"s;
    Files::Write(path, damaged);
    Restart();
    EXPECT_EQ(Settings::GetInt("coins"), 5);
    EXPECT_FALSE(Settings::Has("level"));
    EXPECT_EQ(Files::Read(path + ".damaged").bytes, damaged);
}

TEST_F(SettingsTest, AFailedWriteIsToldAndTriedAgain) {
    const auto blocked = folder + "/folder/settings.txt";
    Files::Write(folder + "/folder", "a file where a folder should be");
    Settings::Open(blocked);
    Settings::SetInt("coins", 5);
    Settings::Flush();
    EXPECT_FALSE(Settings::Wait());
    Files::Delete(folder + "/folder");
    Settings::Flush();
    EXPECT_TRUE(Settings::Wait());
    Settings::Open(blocked);
    EXPECT_EQ(Settings::GetInt("coins"), 5);
}

// The program that the next test kills. Each flush holds one number under all its keys.
TEST(SettingsWriter, DISABLED_WritesUntilKilled) {
    const char* path = std::getenv("SETTINGS_TO_WRITE");
    if (!path) return;
    Settings::Open(path);
    for (int number = Settings::GetInt("0") + 1;; ++number) {
        for (int key = 0; key < 300; ++key) Settings::SetInt(std::to_string(key), number);
        Settings::Flush();
        if (number % 8 == 0) Settings::Wait();
    }
}

TEST_F(SettingsTest, AKilledGameFindsAWholeFile) {
    setenv("SETTINGS_TO_WRITE", path.c_str(), 1);
    for (int kill = 0, last = 0; kill < 200; ++kill) {
        const auto child = fork();
        if (child == 0) {
            execl("/proc/self/exe", "tests", "--gtest_also_run_disabled_tests", "--gtest_brief=1",
                  "--gtest_filter=SettingsWriter.DISABLED_WritesUntilKilled", nullptr);
            _exit(1);
        }
        // It writes now, and goes on: the kill falls on any moment of its work.
        const auto before = Files::Info(path).modified;
        while (Files::Info(path).modified == before) usleep(200);
        usleep(useconds_t(kill * 7919 % 3'000));
        ::kill(child, SIGKILL);
        int status = 0;
        waitpid(child, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status));

        Restart();
        const int number = Settings::GetInt("0");
        ASSERT_GT(number, last);
        for (int key = 0; key < 300; ++key) ASSERT_EQ(Settings::GetInt(std::to_string(key)), number);
        ASSERT_FALSE(Files::Exists(path + ".damaged"));
        last = number;
    }
    unsetenv("SETTINGS_TO_WRITE");
}

}  // namespace
}  // namespace engine
