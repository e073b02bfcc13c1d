/*
 * Checks that exceptions from guarded calls reach the log with the place they came from, and that
 * log lines keep kind, place and order across threads. Most tests read the log through LogLines,
 * one through a listener of its own. ReadLabel is the common thrower, and the stack checks look
 * for its name.
 */
#include "engine/base/Guard.h"

#include <thread>

#include "engine/base/DeadReference.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;

// Kept out of line so that it has a stack frame of its own for the tests to find by name.
[[gnu::noinline]] int ReadLabel(bool there) {
    if (!there) throw DeadReference("no label");
    return 1;
}

TEST(Guard, LogsWhereAnExceptionWasThrownAndGoesOn) {
    LogLines lines;
    // Has to stay directly above the guarded call, whose line number it works out for the stack
    // check.
    int line = __LINE__ + 1;
    bool finished = Guarded([] { ReadLabel(false); });
    EXPECT_FALSE(finished);
    EXPECT_TRUE(Guarded([] { ReadLabel(true); }));
    EXPECT_FALSE(Guarded([] { (void)std::vector<int>().at(3); }));  // thrown inside a shared library
    EXPECT_FALSE(Guarded([] { throw 5; }));

    auto entries = lines.Entries();
    // Four calls but three entries, since ReadLabel(true) comes to its end. The thrown 5 shows
    // that exceptions of other types than std::exception are logged too.
    ASSERT_EQ(entries.size(), 3u);
    EXPECT_EQ(entries[0].kind, LogKind::Exception);
    EXPECT_EQ(entries[0].text, "engine::DeadReference: no label");
    EXPECT_THAT(entries[0].stack.Place(), StartsWith("engine/base/Guard_test.cpp:"));
    EXPECT_THAT(entries[0].stack.Text(), HasSubstr("ReadLabel"));
    EXPECT_THAT(entries[0].stack.Text(), HasSubstr("Guard_test.cpp:" + std::to_string(line)));
    // The throw happens inside the standard library, yet the place names the calling line in this
    // file.
    EXPECT_THAT(entries[1].stack.Place(), StartsWith("engine/base/Guard_test.cpp:"));
}

TEST(Guard, FindsThePlaceOfAnExceptionFromAnotherThread) {
    std::exception_ptr thrown;
    std::thread([&] {
        try {
            ReadLabel(false);
        } catch (...) {
            // The pointer keeps the exception alive after its thread has ended.
            thrown = std::current_exception();
        }
    }).join();
    LogLines lines;
    Log::Exception(thrown);
    // ReadLabel never ran on this thread, so the stack must stem from the throw and not from the
    // logging.
    EXPECT_THAT(lines.Entries().at(0).stack.Text(), HasSubstr("ReadLabel"));
}

TEST(Guard, ForgivesDeadReferencesAfterTheEnd) {
    LogLines lines;
    ForgiveDeadReferences(true);
    Guarded([] { ReadLabel(false); });
    Guarded([] { throw std::runtime_error("disk full"); });
    // The switch holds for the whole program; left on, it would hide dead references from later
    // tests.
    ForgiveDeadReferences(false);
    EXPECT_THAT(lines.Texts(), ElementsAre(EndsWith("disk full")));
}

TEST(Log, LinesOfAllThreadsKeepKindAndPlace) {
    LogLines lines;
    Log::Warning("late");
    std::thread([] { Log::Error("lost"); }).join();
    EXPECT_THAT(lines.Texts(), ElementsAre("late", "lost"));
    EXPECT_THAT(lines.Texts(LogKind::Error), ElementsAre("lost"));
    EXPECT_THAT(lines.Entries()[0].stack.Place(), StartsWith("engine/base/Guard_test.cpp:"));
}

TEST(Log, TheTerminalShowsNoTags) {
    testing::internal::CaptureStderr();
    // Only the known, closed tags go; the lone < and the unclosed <i> stay.
    Log::Info("<b><color=#0000ffff>[dev]</color></b> 3 < 5 <i>");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "[dev] 3 < 5 <i>\n");
}

TEST(Log, ListenersHearOfAllThreadsOnTheMainThread) {
    struct Viewer : Tracked {
        void Take(const LogEntry& entry) {
            texts.push_back(entry.text);
            // A listener may log while it is being called; its own line does not come back to it,
            // or texts would hold more than two.
            Log::Info("a line about a line");
        }
        std::vector<std::string> texts;
    } viewer;
    LogLines quiet;
    Log::DeliverEntries();  // those of earlier tests
    Log::OnEntry.Add(&viewer, &Viewer::Take);
    std::thread([] { Log::Error("from a worker"); }).join();
    // The worker's line waits until the main thread logs, and is then delivered ahead of the newer
    // one.
    EXPECT_THAT(viewer.texts, ElementsAre());
    Log::Info("from the game");
    EXPECT_THAT(viewer.texts, ElementsAre("from a worker", "from the game"));
    Log::OnEntry.Remove(&viewer, &Viewer::Take);
    Log::Info("unheard");
    EXPECT_EQ(viewer.texts.size(), 2u);
}

}  // namespace
}  // namespace engine
