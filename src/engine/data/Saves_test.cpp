/*
 * Runs Saves against real files in a folder under /tmp. Saves keeps one state per process, so the
 * fixture points Files at a fresh folder and calls Open, which drops what is in memory and reads
 * that folder as a new start would. The tests with the fixture stage full disks, damaged files and
 * leftover journals. The last test forks processes that keep paying, kills them at varying moments
 * and lets another process check the coins.
 */
#include "engine/data/Saves.h"

#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <thread>

#include "engine/base/Log.h"

namespace engine {
namespace {

void Put(const std::string& name, const std::string& text) {
    // The text is captured by value because the writing thread calls this after Put has returned.
    Saves::Put(Files::Persistent(name), [text] { return text; });
}

// What a new start finds.
std::string Get(const std::string& name) {
    std::string found;
    Saves::Load(Files::Persistent(name), [&](const std::string& text) {
        // Plays a reader that recognises damage: refusing the text makes Load set the file aside
        // and try the copy.
        if (text != "damaged") found = text;
        return text != "damaged";
    });
    return found;
}

class SavesTest : public testing::Test {
protected:
    SavesTest() {
        // An array and not a pointer to a literal, since mkdtemp writes the real name over the
        // X's.
        char name[] = "/tmp/saves-XXXXXX";
        folder = mkdtemp(name);
        // Must come before Open, which looks for the journal in this folder.
        Files::KeepIn(folder);
        Saves::Open();
    }
    ~SavesTest() override {
        Files::PretendFree(-1);
        // Waits for a write in progress and drops the rest, so that nothing is written into the
        // folder while it is deleted.
        Saves::Forget();
        Files::KeepIn("");
        Files::Delete(folder);
    }

    std::string folder;
};

TEST_F(SavesTest, WhatTheDiskRefusesStaysAndComesTogether) {
    LogLines log;
    Put("wallet", "150");
    Put("songs", "");
    EXPECT_TRUE(Saves::Wait());
    // Two files make a group that is journalled, and the journal has to go once both are written.
    EXPECT_FALSE(Files::Exists(Files::Persistent("saving")));

    Files::PretendFree(0);
    Put("wallet", "0");
    Put("songs", "moon");
    EXPECT_FALSE(Saves::Wait());
    Put("level", "2");
    EXPECT_FALSE(Saves::Wait());
    EXPECT_EQ(Saves::Problem(), FileFailure::Full);
    // Only the first refusal is logged: at the second, the problem is already known.
    EXPECT_EQ(log.Count("not saved"), 1);
    EXPECT_EQ(Get("wallet") + Get("songs"), "0moon") << "the game goes on with what it has";
    // The journal is written first, so its refusal leaves the files themselves untouched.
    EXPECT_EQ(Files::Read(Files::Persistent("wallet")).bytes, "150");

    Files::PretendFree(-1);
    EXPECT_TRUE(Saves::Wait());
    EXPECT_EQ(Saves::Problem(), FileFailure::None);
    // Empties the memory, so the texts below can only come from the disk.
    Saves::Open();
    EXPECT_EQ(Get("wallet") + Get("songs") + Get("level"), "0moon2");
}

TEST_F(SavesTest, ADamagedOrMissingFileIsReadFromItsCopy) {
    LogLines log;
    Put("wallet", "92");
    Saves::Wait();
    Files::Delete(Files::Persistent("wallet"));
    EXPECT_EQ(Get("wallet"), "92");
    // The second round finds "wallet.damaged" taken and has to count on to 2.
    for (const char* aside : {"wallet.damaged", "wallet.damaged2"}) {
        Files::Write(Files::Persistent("wallet"), "damaged");
        EXPECT_EQ(Get("wallet"), "92");
        EXPECT_EQ(Files::Read(Files::Persistent(aside)).bytes, "damaged");
    }
    EXPECT_EQ(Get("never saved"), "");
}

TEST_F(SavesTest, AStartFinishesOnlyWhatLiesInTheSaveFolder) {
    // One bad entry voids the whole journal, even behind a good one. In the second case 5 bytes
    // are announced and 4 are left, so the wallet stays "old" although its own 150 is readable. A
    // path that leads out of the folder has the same effect.
    const struct {
        std::string saving;
        std::string wallet;
    } cases[] = {
        {"wallet\t3\n150songs\t4\nmoon", "150"},
        {"wallet\t3\n150songs\t5\nmoon", "old"},  // cut
        {"wallet\t3\n150songs", "old"},
        {"wallet\t-3\n150", "old"},
        {"wallet\t3\n150../../songs\t4\nmoon", "old"},
        {"", "old"},
    };
    for (const auto& [saving, wallet] : cases) {
        SCOPED_TRACE(saving);
        LogLines log;
        Files::Write(Files::Persistent("wallet"), "old");
        Files::Write(Files::Persistent("saving"), saving);
        Saves::Open();
        EXPECT_EQ(Get("wallet"), wallet);
        EXPECT_TRUE(Saves::Wait());
        EXPECT_EQ(Files::Read(Files::Persistent("wallet")).bytes, wallet);
        Saves::Open();
    }
}

// ---- kills

constexpr int AllCoins = 1000;

// Each frame moves a coin from the wallet to the shop; the disk is full now and then.
[[noreturn]] void PayUntilKilled() {
    std::thread([] {
        // Alternates between -1, no limit, and 0, a full disk: -1 - -1 is 0, and -1 - 0 is -1.
        for (int free = -1;; free = -1 - free) {
            Files::PretendFree(free);
            usleep(3000);
        }
    }).detach();
    const LogLines log;
    // Goes on from what the killed payer before it had saved; with no file yet, the empty text
    // counts as 0.
    int shop = std::atoi(Get("shop").c_str());
    for (;; ++shop) {
        Put("wallet", std::to_string(AllCoins - shop));
        Put("shop", std::to_string(shop));
        Saves::EndFrame();
        // The frames between are not waited for, so several may be merged into one write.
        if (shop % 8 == 0) Saves::Wait();
    }
}

// Whether no coin is lost or made, and nothing that an earlier start has seen is undone.
bool LooksWhole(const std::string& folder) {
    const int shop = std::atoi(Get("shop").c_str()), wallet = std::atoi(Get("wallet").c_str());
    const int last = std::atoi(Files::Read(folder + "/last").bytes.c_str());
    return Files::Write(folder + "/last", std::to_string(shop)) && shop + wallet == AllCoins && shop >= last;
}

// Uses Files but never Saves: a fork copies only the calling thread, so a Writer made here would
// reach the children without its thread.
void KillPayers(const std::string& folder) {
    Files::KeepIn(folder);
    const auto shop = Files::Persistent("shop");
    for (int kill = 0; kill < 100; ++kill) {
        // Waiting for a newer time below makes sure that each payer has written the shop before it
        // is killed.
        const auto before = Files::Info(shop).modified;
        const auto payer = fork();
        if (payer == 0) PayUntilKilled();
        while (Files::Info(shop).modified == before) usleep(100);
        // Spreads the kills over 0 to 9999 microseconds: 0, 7919, 5838, 3757 and so on.
        usleep(useconds_t(kill * 7919 % 10'000));
        ::kill(payer, SIGKILL);
        waitpid(payer, nullptr, 0);

        // The next start may be killed, too, while it finishes what it has found.
        const auto reader = fork();
        if (reader == 0) _exit(LooksWhole(folder) ? 0 : 1);
        int status = 0;
        waitpid(reader, &status, 0);
        if (status != 0) _exit(1);
    }
    // 2 stands for too little progress: with 100 coins or fewer moved, the checks would prove
    // little.
    _exit(std::atoi(Files::Read(folder + "/last").bytes.c_str()) > 100 ? 0 : 2);
}

TEST(SavesDeathTest, AKilledGameLosesAndMakesNoCoin) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");               // a fresh process: only one without threads may fork
    // The 0 keeps a value that is already set, so both processes arrive at the same folder.
    setenv("KILLED_SAVES", std::to_string(getpid()).c_str(), 0);  // which that process takes over
    const std::string folder = std::string("/tmp/saves-killed-") + std::getenv("KILLED_SAVES");
    Files::Delete(folder);
    EXPECT_EXIT(KillPayers(folder), testing::ExitedWithCode(0), "");
    Files::Delete(folder);
}

}  // namespace
}  // namespace engine
