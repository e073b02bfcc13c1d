// Runs all tests, or with --file=NAME those of one source file, which is how ctest shares them out. Each run has a
// folder of its own for what it saves, so that any number can go on side by side, and takes it away at the end.
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

#include "engine/data/Files.h"
#include "engine/data/Settings.h"
#include "engine/task/FrameDriver.h"

namespace {

// Jobs that tests leave behind end before the statics that they use.
int RunTests() {
    const int result = RUN_ALL_TESTS();
    engine::FrameDriver::FinishJobs();
    return result;
}

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    std::string file;
    for (int i = 1; i < argc; ++i)
        if (std::string argument = argv[i]; argument.starts_with("--file=")) file = argument.substr(7);

    const auto* all = testing::UnitTest::GetInstance();
    if (!file.empty()) {
        std::string filter;
        for (int s = 0; s < all->total_test_suite_count(); ++s) {
            const auto* suite = all->GetTestSuite(s);
            for (int t = 0; t < suite->total_test_count(); ++t) {
                const auto* test = suite->GetTestInfo(t);
                if (std::string(test->file()).ends_with(file))
                    filter += std::string(suite->name()) + "." + test->name() + ":";
            }
        }
        if (filter.empty()) {
            std::printf("no test in a file named %s\n", file.c_str());
            return 1;
        }
        testing::GTEST_FLAG(filter) = filter;
    }
    if (std::getenv("GAME_SAVES")) return RunTests();  // begun by a test
    const auto saves = "/tmp/lampfall-tests-" + std::to_string(getpid());
    setenv("GAME_SAVES", saves.c_str(), 1);
    const int result = RunTests();
    engine::Settings::Wait();
    engine::Files::Delete(saves);
    return result;
}
